#pragma once

#include "CustomSprites/GVCustomSprite.h"

/// A row of small pictures on a rounded black panel, each stretched to a square, with equal gaps.
class GVSpriteContainerView : public GVCustomSprite {
public:
    static GVSpriteContainerView* createWithRect(const Rect& rect) { return createWithRectAndShowBackground(rect, true); }
    static GVSpriteContainerView* createWithRectAndShowBackground(const Rect& rect, bool showBackground);

    void addItem(Node* node);

    void initialize() override;
    void updateFrames() override;

private:
    std::vector<Kept<Node>> items;
    float gap = 0;
    float bottomMargin = 0;
};
