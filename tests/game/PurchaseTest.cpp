/*
 * Buys booster packages through a bare sprite and checks the question, the stock and both
 * balances. The cases share one storage, so each starts from what the one before has left, and
 * their order matters.
 */
#include "CustomSprites/GVPurchase.h"
#include "ScreenTest.h"

namespace {

class Shop : public GVCustomSprite, public GVPurchase {
public:
    // The sprite base is built before GVPurchase, so it can be handed over here.
    Shop() : GVPurchase(this) {}
};

TEST_F(ScreenTest, BoostersCostBrainsOrCoinsAndNeverMoreThanThereAre)
{
    GVStorage::updateBrainCount(30);
    GVStorage::updateCoinCount(1699);
    listen("ItemBought", "itemID");
    auto* shop = make<Shop>();
    scene->add(shop);

    // Of 1699 coins the respawn leaves 799, too few for the potion but enough for the shield,
    // which leaves 99.
    const struct { GVBoosterType type; const char* message; const char* answer; int stock; int brains; int coins; } cases[] = {
        {BoosterRocket, "Buy this package for 30.00 brains", "No", 3, 30, 1699},
        {BoosterRocket, "Buy this package for 30.00 brains", "Yes", 6, 0, 1699},
        {BoosterRocket, "You can buy brains from Treasure shop!", "Ok", 6, 0, 1699},
        {BoosterRespawn, "Buy this package for 900.00 coins", "Yes", 6, 0, 799},
        {BoosterPotion, "You can buy coins from Treasure shop!", "Ok", 3, 0, 799},
        {BoosterShield, "Buy this package for 700.00 coins", "Yes", 6, 0, 99},
    };
    for (const auto& [type, message, answer, stock, brains, coins] : cases) {
        shop->buyIAPWithPackage(GVIAPAllPackages::getInstance()->packagesForBoosterType(type).at(1));
        driver.steps(1);
        EXPECT_TRUE(shows(message)) << message;
        EXPECT_TRUE(driver.tap(answer));
        EXPECT_EQ(GVStorage::getBoosterCountForType(type), stock);
        EXPECT_EQ(GVStorage::getTotalBrainCount(), brains);
        EXPECT_EQ(GVStorage::getTotalCoinCount(), coins);
    }
    // Only the three answers of "Yes" to an offer are announced.
    EXPECT_EQ(heard, (Told{"ItemBought 1", "ItemBought 1", "ItemBought 1"}));
}

}
