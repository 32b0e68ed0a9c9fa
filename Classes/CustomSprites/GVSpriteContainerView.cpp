/*
 * Lines up its items in one row, as equal squares with equal gaps. Each `addItem` lays out the
 * whole row again.
 */
#include "CustomSprites/GVSpriteContainerView.h"

GVSpriteContainerView* GVSpriteContainerView::createWithRectAndShowBackground(const Rect& rect, bool showBackground)
{
    auto* view = make<GVSpriteContainerView>();
    if (!view)
        return nullptr;
    view->setRect(rect);
    view->hasRoundedBackground = showBackground;
    view->initialize();
    return view;
}

void GVSpriteContainerView::initialize()
{
    addRoundedCornerBlackBackground();
}

void GVSpriteContainerView::addItem(Node* node)
{
    items.emplace_back(node);
    add(node, node->z());
    updateFrames();
}

// With a row 400 by 100 and three items, the margin is 15, the side 70 and the gap (400 - 210) / 4
// = 47.5, so they start at 47.5, 165 and 282.5. Too many items make the gap negative, and they
// overlap.
void GVSpriteContainerView::updateFrames()
{
    if (items.empty())
        return;
    const Size row = boxSize();
    bottomMargin = row.height * 0.15f;
    const float side = row.height - 2 * bottomMargin;
    gap = (row.width - side * items.size()) / (items.size() + 1);
    float x = gap;
    for (const auto& item : items) {
        // The box includes the present scale, so the factor corrects that scale and repeated
        // layouts don't add up. An item without a size keeps its scale, which avoids dividing by
        // zero.
        const Size present = item->boundingBox().size();
        if (present.width > 0 && present.height > 0)
            item->setScale(item->scaleX() * side / present.width, item->scaleY() * side / present.height);
        item->setPosition(x, bottomMargin);
        x += side + gap;
    }
}
