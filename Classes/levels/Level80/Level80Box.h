#pragma once

#include "Game.h"

/// A box of the bumper grid. Its pictures are centred on its position; its bounding box, as any layer's, begins there.
class Level80Box : public Layer {
public:
    static Level80Box* create(float width) { return make<Level80Box>(width); }
    bool init(float width);

    void showNormalBox() { boxSprite->setFrame(SpriteFrame::find("Level80-box_normal.png")); }
    void showSelectedBox() { boxSprite->setFrame(SpriteFrame::find("Level80-box_selected.png")); }
    void showRedBox() { boxSprite->setFrame(SpriteFrame::find("Level80-box_red.png")); }
    Sprite* addGlow();                          ///< of a box on the border
    void addShield();                           ///< a second glow, in yellow
    void removeShield() { removeChild(shieldTag); }

    float pictureScale() const { return boxSprite->scale(); }
    Rect tapArea() const;
    Rect catchSquare() const;                   ///< half its size, around its upper right corner

    static constexpr int shieldTag = 9898989;

private:
    Sprite* boxSprite = nullptr;
};
