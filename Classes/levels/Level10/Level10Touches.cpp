/*
 * Turns swipes into saves while the finger still moves, and taps into saves or collected brains
 * when it lifts. Both walks share trySaving, which reports a save through someBirdSavedCancelTouch
 * rather than a return value, so the flag has to be cleared when the touch ends.
 */
#include "levels/Level10/Level10Layer.h"

#include "actors/BrainsCommon.h"
#include "levels/shared/Boxes.h"

// A touch goes through the sky in the order in which birds and brains came. After a save, the next bird ends that walk,
// and a brain before it stays where it is.

void Level10Layer::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch) || finger.swipe({0.02f * size().width, 0.02f * size().height}) == Swipe::none)
        return;
    finger.spend();
    for (Level10Bird* bird : birds()) {
        if (std::exchange(someBirdSavedCancelTouch, false))
            return finger.measureAnew();
        trySaving(bird, false);
    }
}

void Level10Layer::onTouchEnded(const Touch& touch)
{
    if (finger.lift(touch) && finger.isTap()) {
        for (Node* child : sky->children()) {
            const bool followsASave = std::exchange(someBirdSavedCancelTouch, false);
            auto* bird = dynamic_cast<Level10Bird*>(child);
            if (bird && followsASave)
                break;
            if (bird)
                trySaving(bird, true);
            else if (!followsASave)
                hideBrainAfterCollected(child);
        }
    }
    // A save of the last child leaves the flag set, and the next touch would then pass over its
    // first one.
    someBirdSavedCancelTouch = false;
}

void Level10Layer::onTouchCancelled(const Touch& touch)
{
    finger.cancel(touch);
    someBirdSavedCancelTouch = false;
}

Rect Level10Layer::fingerBox(float times) const
{
    return boxAround(finger.location(), fingerSize * times);
}

void Level10Layer::trySaving(Level10Bird* bird, bool isTap)
{
    // Blue goes with a tap and red with a swipe. A saved bird is refused, or it would count again
    // while it spins away. During a hint that has no bird yet, none is open.
    const bool isOpenToIt = bird->isBlue() == isTap && bird->state() != Level10Bird::State::saved && (!isHintActive || bird == hintBird);
    if (!isOpenToIt || !bird->saveBox().intersects(fingerBox()))
        return;
    someBirdSavedCancelTouch = true;
    save(bird);
}

void Level10Layer::hideBrainAfterCollected(Node* brain)
{
    if (brain->tag() != fallingBrainTag || !fingerBox(2).contains(brain->position()))
        return;
    // Without the tag a second tap finds nothing to collect.
    brain->setTag(noTag);
    // This also drops the fall's own removal, so a new one follows below.
    brain->stopActions();
    static_cast<BrainsCommon*>(brain)->animateBrainTap();
    brain->run(act::sequence(act::wait(1), act::removeSelf()));
    brainCollectAnimation(brain->position(), brain->rotation());
}
