/*
 * Brings the brains into a run of the snake and has them collected. eatCoin calls introduceBrain
 * when the snake is 5, 10, 15 or 20 long, and a counter picks the form of the next brain, so a
 * fourth call brings none. onTouchBegan asks tapBrainPad first, so a tap that takes a brain
 * doesn't steer, while checkCollisions has checkBrain compare the lying brain with the head.
 */
#include "levels/Level9/Level9.h"

#include "actors/BrainsCommon.h"

// Two brains float by on pads and are tapped; the third lies on the field and is eaten.

namespace {

constexpr int padZ = 99;
constexpr float brainSeconds = 5;

}

void Level9::introduceBrain()
{
    const int number = brainsIntroduced++;
    if (number == 0) {
        floatBrainPad({0, 1});
    } else if (number == 1) {
        floatBrainPad({1, 0});
    } else if (number == 2) {
        BrainsCommon* brain = BrainsCommon::create(size().width, at(0.5f, 0.25f));
        brain->run(act::sequence(act::wait(brainSeconds), act::removeSelf()));
        add(brain, 0, brainTag);
    }
}

/// Through the middle of the window, from just outside to just outside.
void Level9::floatBrainPad(Vec2 direction)
{
    Sprite* pad = addPicture(this, "level12-LilyPad_01.png", padZ, {});
    pad->setTag(padTag);
    pad->setScale(0.1f * size().width / pad->size().width);
    const Rect box = pad->boundingBox();
    const Vec2 way{direction.x * (size().width + box.width), direction.y * (size().height + box.height)};
    // In a window 768 high, a pad 100 high has a way of 868 and goes from -50 to 818; on the other
    // axis the way is 0, which leaves the pad in the middle.
    pad->setPosition((Vec2{size().width, size().height} - way) / 2);
    pad->run(act::sequence(act::moveBy(brainSeconds, way), act::removeSelf()));

    // As a child of the scaled pad the brain is placed in the pad's own, unscaled size.
    BrainsCommon* brain = BrainsCommon::create(2 * size().width, {0.5f * pad->size().width, 0.5f * pad->size().height});
    pad->add(brain, 0, brainTag);
}

bool Level9::tapBrainPad(Vec2 touch)
{
    for (const Node* pad : children()) {
        // A pad whose brain is taken floats on to its end and no longer reacts.
        Node* brain = pad->tag() == padTag ? pad->child(brainTag) : nullptr;
        if (!brain || !pad->boundingBox().contains(touch))
            continue;
        brain->removeFromParent();
        brainCollectAnimation(pad->position());
        return true;
    }
    return false;
}

void Level9::checkBrain()
{
    Node* brain = child(brainTag);
    if (!brain)
        return;
    const auto [x, y, width, height] = fullBoundingBox(brain);
    if (!Rect{x - width, y - height, 2 * width, 2 * height}.contains(snake->headPosition()))
        return;
    brain->removeFromParent();
    brainCollectAnimation(brain->position());
}
