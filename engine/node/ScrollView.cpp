/*
 * Slides one inner node, the holder, behind a rectangular clip, along the one axis that init picks
 * through member pointers. Touches grab, pull and drop it, and the moves made here go through
 * place, which tells onScroll. A grab also starts the per-step update, which measures speed while
 * the finger holds, then coasts, springs back and stops itself at rest.
 */
#include "engine/node/ScrollView.h"

#include "engine/draw/Shapes.h"

namespace engine {

bool ScrollView::init(Size size, Direction direction)
{
    const bool isHorizontal = direction == Direction::horizontal;
    along = isHorizontal ? &Vec2::x : &Vec2::y;
    length = isHorizontal ? &Size::width : &Size::height;
    setSize(size);

    Sprite* opening = Sprite::create();
    opening->setAnchor(0, 0);
    opening->setPart({{}, size});
    ClipNode* clip = ClipNode::create(opening);
    holder = Node::create();
    clip->add(holder);
    add(clip);

    listener = TouchListener::create();
    listener->began = [this](const Touch& touch) { return grab(touch); };
    listener->moved = [this](const Touch& touch) { pull(touch); };
    listener->ended = listener->cancelled = [this](const Touch& touch) { drop(touch); };
    input().add(listener, this);
    return true;
}

void ScrollView::setOffset(Vec2 offset)
{
    // Both are cleared, or the finger or an old flick would carry the content away from the new
    // offset.
    held = false;
    speed = 0;
    place(offset);
}

void ScrollView::scrollTo(float position)
{
    Vec2 next = offset();
    next.*along = position;
    place(next);
}

void ScrollView::place(Vec2 next)
{
    if (next == offset())
        return;
    holder->setPosition(next);
    if (onScroll)
        onScroll();
}

void ScrollView::setLocked(bool locked)
{
    listener->setEnabled(!locked);
    held = false;
}

bool ScrollView::grab(const Touch& touch)
{
    for (const Node* node = this; node; node = node->parent())
        if (!node->isVisible())
            return false;
    if (!Rect({}, size()).contains(pointFromWorld(touch.location)))
        return false;
    finger = touch.finger;
    held = true;
    pulled = false;
    speed = 0;
    grabbedAt = before = offset().*along;
    startUpdate();
    return true;
}

void ScrollView::pull(const Touch& touch)
{
    // A finger is never quite still: so much is still a tap.
    constexpr float slack = 5;
    if (!held || touch.finger != finger)
        return;
    const float distance = (pointFromWorld(touch.location) - pointFromWorld(touch.start)).*along;
    // Once past the slack it stays true, so a finger that returns to its start still scrolls.
    pulled = pulled || std::abs(distance) > slack;
    if (pulled)
        scrollTo(grabbedAt + distance);
}

void ScrollView::drop(const Touch& touch)
{
    held = held && touch.finger != finger;
}

void ScrollView::update(float)
{
    const float position = offset().*along;
    if (held) {
        speed = (speed + position - before) / 2;
        before = position;
        return;
    }
    // A window of 300 over a content of 1000 gives -700. Shorter content gives 0, which keeps the
    // bounds of the clamp in order.
    const float farEnd = std::min(0.0f, size().*length - holder->size().*length);
    const float end = std::clamp(position, farEnd, 0.0f);
    const float stretch = position - end;
    speed *= stretch == 0 ? 0.95f : 0.6f;
    if (std::abs(speed) < 0.1f && std::abs(stretch) < 0.5f) {
        stopUpdate();
        scrollTo(end);
    } else {
        // Each step takes back a fifth of the overshoot: at 30 past the end with no speed, the
        // next position is 24.
        scrollTo(position + speed - stretch * 0.2f);
    }
}

}
