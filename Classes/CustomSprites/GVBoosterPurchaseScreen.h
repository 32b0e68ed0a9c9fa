#pragma once

#include "CustomSprites/GVBoosterIAPItem.h"
#include "CustomSprites/GVPurchase.h"
#include "CustomSprites/GVScreen.h"

class GVBoosterPurchaseScreenDelegate {
public:
    virtual void purchaseSuccessFull(GVBoosterType) {}
    virtual void purchaseFailed() {}
    virtual void hideBoosterPurchaseScreen() {}     ///< the only one that is called: the screen has closed
};

/// Sells one booster inside a level. It closes with every purchase, also with a failed one.
class GVBoosterPurchaseScreen : public GVSharedScreen<GVBoosterPurchaseScreen, GVBoosterPurchaseScreenDelegate>,
                                public GVPurchase {
public:
    static GVBoosterPurchaseScreen* getInstance() { return onlyOne<GVBoosterPurchaseScreen>(); }
    GVBoosterPurchaseScreen() : GVPurchase(this) {}

    void setLevel(GVBoosterType type);          ///< what it sells; before `show`
    void show() override;
    void hide() override;

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void backKeyReleased() override { hide(); }

private:
    void addStatsBar();
    void itemPurchasedSucces();

    Label* titleLabel = nullptr;
    GVButton* cancelButton = nullptr;
    GVBoosterIAPItem* purchaseCard = nullptr;   ///< between `setLevel` and `hide`
};
