#pragma once

#include "CustomSprites/GVCustomSprite.h"

/// A tile with a level's picture, its number and best time, or a lock over it.
class GVLevelButton : public GVCustomSprite {
public:
    static GVLevelButton* createWithRectAndLevel(const Rect& rect, int level);

    void refreshLockStatus();

    void initialize() override;
    void addTopBlackBar();
    void addLockView();
    void addLevelNumberLabel();
    void addBrains() {}

private:
    Sprite* addShade(const Rect& rect);

    Sprite* picture = nullptr;
    Sprite* topBar = nullptr;
    Sprite* lockView = nullptr;
    int level = 0;
};
