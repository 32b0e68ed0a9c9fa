#pragma once

#include "CustomSprites/GVBoosterButton.h"
#include "GVIAPAllPackages.h"

/// A card that offers a booster or a treasure in two packages; its info button turns it over to a description.
/// It sells nothing: its screen asks it what a touch has hit, and buys that package.
class GVBoosterIAPItem : public GVCustomSprite {
public:
    static GVBoosterIAPItem* createWithRectAndBoosterType(const Rect& rect, GVBoosterType type);
    static GVBoosterIAPItem* createWithRectAndTreasureType(const Rect& rect, GVTreasureType type);

    // Null for what is not on sale
    const GVIAPPackage* firstPackage = nullptr;     ///< on the top button, which the lives card lacks
    const GVIAPPackage* secondPackage = nullptr;    ///< on the bottom button
    bool touchedFirstButton(const Touch& touch) const;
    bool touchedSecondButton(const Touch& touch) const;
    bool touchedInfoButton(const Touch& touch) const;

    /// Turns the card over when the info button is hit, or in any case when forced.
    void touchInfoButton(const Touch& touch, bool force);
    void show() override;                       ///< the side with the packages, at once
    void hideInfoLabel();
    void showPurchaseButtons();
    void hidePurchaseButtons();

    // Where tutorial hands point: the lower-left corner in the window, and the size on the card
    Vec2 getTopIAPButtonPosition() const;
    Vec2 getBottomIAPButtonPosition() const;
    Vec2 getInfoButtonPosition() const;
    Size getTopIAPButtonSize() const;
    Size getBottomIAPButtonSize() const;
    Rect getInfoButtonSize() const;             ///< its box on the card

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

    GVBoosterType boosterType = BoosterNone;
    GVTreasureType treasureType = TreasureNone;
};
