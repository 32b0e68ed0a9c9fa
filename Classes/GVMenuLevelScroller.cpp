/*
 * Shows the levels as a scrolling grid of two columns and reports a tapped one to the delegate.
 * tiles and the singleton's levels share their indices, which is how a hit tile leads to its
 * level. The dragged flag, cleared when a touch begins, tells a scroll from a tap.
 */
#include "GVMenuLevelScroller.h"

#include "CustomSprites/GVLevelButton.h"
#include "GVSingleton.h"

namespace {

constexpr float spacing = 20;
constexpr float fingerSize = 100;

void logBox(const std::string& name, const Node* node)
{
    const Rect box = node->boundingBox();
    logLine("%s Rect : (%f, %f) (%f, %f)", name.c_str(), box.x, box.y, box.width, box.height);
}

}

bool GVMenuLevelScroller::init(const Rect& rect)
{
    setPosition(rect.origin());
    setSize(rect.size());

    scrollView = ScrollView::create(rect.size(), ScrollView::Direction::vertical);
    scrollView->onScroll = [this] { dragged = true; };
    logBox("ScrollView", scrollView);
    add(scrollView);
    addLevelButtons();

    auto* touches = TouchListener::create();
    touches->swallows = true;
    touches->began = [this](const Touch&) { dragged = false; return true; };
    touches->moved = [this](const Touch& touch) {
        // Once set, it stays for the rest of the touch. The cast drops the fraction, so 3.9 points
        // still count as a tap and 4 as a drag.
        dragged = dragged || static_cast<int>(std::abs(pointFromWorld(touch.location).y - pointFromWorld(touch.start).y)) > 3;
    };
    touches->ended = [this](const Touch& touch) { onTouchEnded(touch); };
    input().add(touches, this);
    return true;
}

/// From the last row up, so that the first levels stand on top.
void GVMenuLevelScroller::addLevelButtons()
{
    const auto& levels = GVSingleton::getInstance()->levels;
    tiles.resize(levels.size());
    logBox(" Menu scroller", scrollView);
    logLine("this->totalLevels %i", GVSingleton::getInstance()->levelCount());
    const float width = size().width / 2 - 3 * spacing;
    const float height = 0.65f * width;
    float y = spacing;
    // Testing before the decrement lets the unsigned index end at 0 without wrapping, also for an
    // empty list.
    for (size_t i = levels.size(); i-- > 0;) {
        const bool isLeft = i % 2 == 0;
        const float x = isLeft ? spacing / 2 : spacing / 2 + spacing + width;
        tiles[i] = GVLevelButton::createWithRectAndLevel({x, y, width, height}, levels[i]->getLevelId());
        scrollView->content()->add(tiles[i]);
        const int place = static_cast<int>(i) + 1;
        logLine(" Item %d Position : (%f, %f)", place, x, y);
        logBox(" Item " + std::to_string(place), tiles[i]);
        // Going backwards, a row's right tile comes before its left one, so the row is finished
        // here. With five levels, index 4 stands alone at the bottom, and 3 and 2 share the row
        // above.
        if (isLeft)
            y += height + spacing;
    }
    scrollView->setContentSize({size().width, y});
    // Lines up the content's top with the view's: a view of 900 and a content of 1500 give -600.
    scrollView->setOffset({0, size().height - y});
}

void GVMenuLevelScroller::onTouchEnded(const Touch& touch)
{
    if (dragged) {
        logLine("Came Here but Cancelled");
        return;
    }
    const Vec2 point = scrollView->content()->pointFromWorld(touch.location);
    const Rect finger{point.x - fingerSize / 2, point.y - fingerSize / 2, fingerSize, fingerSize};
    // When the finger's square touches several tiles, the lowest index wins: a tap in the gap
    // between 0 and 1 picks 0.
    const auto hit = std::find_if(tiles.begin(), tiles.end(), [&](const auto* tile) { return tile->boundingBox().intersects(finger); });
    if (hit != tiles.end() && delegate)
        delegate->menuLevelScrollerSelectedLevel(GVSingleton::getInstance()->levels[hit - tiles.begin()]->getLevelId());
}
