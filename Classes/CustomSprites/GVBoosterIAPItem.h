#pragma once

#include "CustomSprites/GVBoosterButton.h"
#include "CustomSprites/GVInfoCard.h"
#include "GVIAPAllPackages.h"

/// A card that offers a booster or a treasure in two packages; its info button turns it over to a description.
/// It sells nothing: its screen asks it what a touch has hit, and buys that package.
class GVBoosterIAPItem : public GVInfoCard {
public:
    static GVBoosterIAPItem* createWithRectAndBoosterType(const Rect& rect, GVBoosterType type);
    static GVBoosterIAPItem* createWithRectAndTreasureType(const Rect& rect, GVTreasureType type);

    // Null on a card without packages, which shows no buttons
    const GVIAPPackage* firstPackage = nullptr;     ///< on the top button, which the lives card lacks
    const GVIAPPackage* secondPackage = nullptr;    ///< on the bottom button
    bool touchedFirstButton(const Touch& touch) const;
    bool touchedSecondButton(const Touch& touch) const;

    /// Turns the card over when the info button is hit, or in any case when forced. The card does so itself, except
    /// while a shop tutorial is due.
    void touchInfoButton(const Touch& touch, bool force);
    void show() override;                       ///< the side with the packages, at once; the card itself may stay hidden
    void hideInfoLabel() { GVInfoCard::showInfo(false); }
    void showPurchaseButtons() { setPurchaseButtonsVisible(true); }
    void hidePurchaseButtons() { setPurchaseButtonsVisible(false); }

    // Where tutorial hands point: a lower-left corner in the window, a size on the card
    Vec2 getTopIAPButtonPosition() const { return pointToWorld(topIAPButton->position()); }
    Vec2 getBottomIAPButtonPosition() const { return pointToWorld(bottomIAPButton->position()); }
    Size getTopIAPButtonSize() const { return topIAPButton->boundingBox().size(); }
    Size getBottomIAPButtonSize() const { return bottomIAPButton->boundingBox().size(); }

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

    GVBoosterType boosterType = BoosterNone;
    GVTreasureType treasureType = TreasureNone;
    GVBoosterButton* boosterButton = nullptr;   ///< the slot with the picture and the stock

private:
    static GVBoosterIAPItem* createWithRect(const Rect& rect, GVBoosterType booster, GVTreasureType treasure);
    bool isLivesCard() const { return treasureType == TreasureLives; }
    void addPackageInfoToContainer(const GVIAPPackage& package, Sprite* button) const;

    bool isHit(const Sprite* button, const Touch& touch) const;
    void setPurchaseButtonsVisible(bool visible);
    void showInfo(bool visible) override;

    Kept<Sprite> topIAPButton;                  ///< not in the tree on the lives card
    Sprite* bottomIAPButton = nullptr;
    Label* buyMoreLivesLabel = nullptr;         ///< in place of the lives card's top button
};
