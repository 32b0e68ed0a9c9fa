/*
 * Plays the store's answers to a purchase through the driver and checks what is credited, when,
 * and what the game is told. A product goes by its index from 0; the answer credits the goods in
 * the settings first and then sends ItemBought with the index plus one, so that 0 is left to mean
 * a failure. The last two tests look at the lists of packages and goods themselves.
 */
#include "GVAssetsIAP.h"
#include "GVIAPAllPackages.h"
#include "GVStorage.h"
#include "GVStoreManager.h"
#include "GameTest.h"
#include "NativeCallbacks.h"
#include "tests/engine/TemporaryFolder.h"

#include <climits>
#include <thread>

namespace {

class StoreTest : public GameTest {
protected:
    StoreTest()
    {
        GVStorage::initialize();
        listen("ItemBought", "itemID");
    }
};

TEST_F(StoreTest, EveryPurchaseIsCreditedBeforeItIsAnnounced)
{
    GVStorage::updateLivesCount(2);
    // The row's place is the product's index, and a row starts from what the earlier ones left:
    // coins go 30 + 5000 = 5030, then + 12000 = 17030. The second row of lives finds 5, the
    // maximum, and adds nothing.
    const struct { const char* key; int before; int after; } cases[] = {
        {"BoosterType2", 3, 6}, {"BoosterType3", 3, 6}, {"BoosterType7", 3, 6}, {"BoosterType1", 3, 6},
        {"BoosterType6", 3, 6}, {"BoosterType5", 3, 6}, {"BoosterType4", 3, 6}, {"RemainingLives", 2, 5},
        {"RemainingLives", 5, 5}, {"TotalCoinCount", 30, 5030}, {"TotalCoinCount", 5030, 17030},
        {"TotalBrainCount", 15, 215}, {"TotalBrainCount", 215, 715},
    };
    int index = 0;
    for (const auto& [key, before, after] : cases) {
        EXPECT_EQ(settings().integer(key), before);
        int announced = 0;
        // The handler below writes to this round's announced, so it has to be gone before the next
        // round, when that variable no longer exists.
        notifications().forget(observer);
        notifications().observe(observer, "ItemBought", [&, key = key](const Details& details) {
            EXPECT_EQ(number(details, "itemID"), index + 1);
            announced = settings().integer(key);
        });
        GVStoreManager::getInstance()->buyItem("", index);
        EXPECT_EQ(driver.lastRequest(), "purchaseItemAtIndex " + std::to_string(index));
        driver.callBack("onPurchaseSuccess", index);
        EXPECT_EQ(announced, after) << "product " << index;
        ++index;
    }
}

TEST_F(StoreTest, APurchaseIsForcedToTheDisk)
{
    // What is only flushed lies in the log beside the file, which a power failure may take.
    const TemporaryFolder folder;
    settings().open(folder / "settings");
    GVStorage::incrementCoinCount(30);
    driver.callBack("onPurchaseSuccess", 9);
    // Just the main file is copied, while the settings are still open, so a credit that lay in the
    // log alone would be lacking here. The opened store had no coins: 30 + 5000 = 5030.
    std::filesystem::copy_file(folder / "settings", folder / "left");
    Settings left;
    left.open(folder / "left");
    EXPECT_EQ(left.integer("TotalCoinCount"), 5030);
}

TEST_F(StoreTest, ASingleLifeIsAddedBelowTheMaximum)
{
    GVStorage::updateLivesCount(2);
    driver.callBack("onPurchaseSuccess", 8);
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 3);
}

TEST_F(StoreTest, WhatIsNotSoldIsNotCredited)
{
    const auto fortune = [] {
        std::vector<int> stocks{GVStorage::getTotalRemainingLives(), GVStorage::getTotalCoinCount(), GVStorage::getTotalBrainCount()};
        for (int type = BoosterNone; type <= BoosterEmpty; ++type)
            stocks.push_back(GVStorage::getBoosterCountForType(static_cast<GVBoosterType>(type)));
        return stocks;
    };
    GVStorage::updateLivesCount(2);
    const std::vector<int> before = fortune();
    // -1 and 13 lie just outside the 13 products, and INT_MAX cannot be raised by one, so it is
    // announced as 0. 13 is still announced as 14, though nothing is credited.
    for (const int index : {-1, 13, INT_MAX})
        driver.callBack("onPurchaseSuccess", index);
    driver.callBack("onPurchaseFailed", 3);
    EXPECT_EQ(heard, (std::vector<std::string>{"ItemBought 0", "ItemBought 14", "ItemBought 0", "ItemBought 0"}));
    EXPECT_EQ(fortune(), before);
}

TEST_F(StoreTest, WithoutAWrapperThePurchaseFailsInTheNextStep)
{
    setJavaSide(nullptr);
    GVStoreManager::getInstance()->buyItem("", 0);
    EXPECT_TRUE(heard.empty());
    driver.steps(1);
    EXPECT_EQ(heard, std::vector<std::string>{"ItemBought 0"});
}

TEST_F(StoreTest, AnAnswerFromAnotherThreadIsStoredAtOnceAndAnnouncedInTheNextStep)
{
    driver.steps(1);
    // join() returns before a step has run, so the coins below were credited on the other thread.
    // The second look at them shows that the announcement does not credit again.
    std::thread([] { nativeCallbacks().at("onPurchaseSuccess")(9); }).join();
    EXPECT_EQ(GVStorage::getTotalCoinCount(), 5030);
    EXPECT_TRUE(heard.empty());
    driver.steps(1);
    EXPECT_EQ(GVStorage::getTotalCoinCount(), 5030);
    EXPECT_EQ(heard, std::vector<std::string>{"ItemBought 10"});
}

TEST(Packages, EveryGoodIsSoldForMoneyFirst)
{
    const auto* shop = GVIAPAllPackages::getInstance();
    for (int type = 0; type <= 8; ++type) {
        const auto packages = shop->packagesForBoosterType(static_cast<GVBoosterType>(type));
        ASSERT_EQ(packages.size(), type >= 1 && type <= 7 ? 2u : 0u);
        for (const GVIAPPackage* package : packages)
            EXPECT_EQ(package->productId.empty(), package != packages[0]) << type;
    }
    for (int type = 0; type <= 4; ++type)
        EXPECT_EQ(shop->packagesForTreasureType(static_cast<GVTreasureType>(type)).size(), type >= 1 && type <= 3 ? 2u : 0u);
    EXPECT_EQ(shop->packagesForTreasureType(TreasureLives)[0]->productId, GRUBWICK_APPLICATION_ID ".SingleLife");
}

TEST_F(StoreTest, AStoreLibraryIsOfferedThoseForMoney)
{
    const GVAssetsIAP& assets = *GVAssetsIAP::getInstance();
    EXPECT_NE(GVAssetsIAP::create(), &assets);
    // As many as the products that can be bought above, indexes 0 to 12.
    ASSERT_EQ(assets.goods.size(), 13u);
    EXPECT_EQ(assets.goods[5].name, "Live");
    EXPECT_EQ(assets.goods[5].description, "5 For $0.990000");
    EXPECT_EQ(assets.goods[8].itemId, GRUBWICK_APPLICATION_ID ".ThreeShieldsForDollar");
}

}
