#pragma once

#include "CustomSprites/GVButton.h"
#include "GVBoosterType.h"

#include <optional>

/// A square slot with a booster and how many the player owns, or with a treasure. Its screen tests its box and reads
/// its members; after a purchase or a use it calls `showBoosterCount` again.
class GVBoosterButton : public GVCustomSprite {
public:
    static GVBoosterButton* createWithRectAndBoosterType(const Rect& rect, GVBoosterType type);
    static GVBoosterButton* createWithRectAndTreasureType(const Rect& rect, GVTreasureType type);

    void showBoosterCount(bool showCount);      ///< never on treasures and empty slots
    void selectBooster();
    void unSelectBooster();
    void setBoosterAvailable(bool available);
    void notificationUpdate(Node*) { showBoosterCount(showsCount); }

    void addBoosterIcon();
    void addCountIcon();
    void initialize() override;
    void updateFrames() override;

    GVBoosterType boosterType = BoosterNone;
    GVTreasureType treasureType = TreasureNone;
    bool isTreasure = false;
    bool isSelected = false;
    bool showsCount = false;

private:
    static GVBoosterButton* createWithRect(const Rect& rect, GVBoosterType booster, std::optional<GVTreasureType> treasure);

    GVButton* iconButton = nullptr;
    GVButton* countBadge = nullptr;
};
