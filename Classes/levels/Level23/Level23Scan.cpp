/*
 * Finds out, once a step, what the moving course does to Mox. The scan starts birds that come
 * near, lets top rocks fall, removes what has passed out on the left, and compares the boxes of
 * the rest with his. Tags hold the state: a touched rock or a taken brain gets a new tag, so it
 * takes effect only once. The tap test and the hint's look ahead read the same layer but leave its
 * scroll position alone.
 */
#include "levels/Level23/Level23BG.h"

#include "GVLevel.h"
#include "levels/shared/Boxes.h"

namespace {

constexpr int fallTag = 9890, flightTag = 98123;    // actions
constexpr Size brainReach{80, 80};

bool isTop(const Node* item) { return item->name() == Level23BG::topRock; }
bool isRock(const Node* item) { return isTop(item) || item->name() == Level23BG::bottomRock; }
bool isMat(const Node* item) { return item->tag() == Level23BG::slowMatTag || item->tag() == Level23BG::fastMatTag; }

/// What a rock must touch: a small box in his middle.
Rect moxBoxFor(const Node* rock, const Node* mox)
{
    // With a full box from y 100 and 200 high, a top rock is tested against y 220 to 260 and a
    // bottom rock against 180 to 220. The box starts at his middle line and reaches to the right,
    // half as far again while the rock is falling.
    const Rect whole = fullBoundingBox(mox);
    return {whole.midX(), whole.y + (isTop(rock) ? 0.6f : 0.4f) * whole.height,
            0.3f * whole.width * (rock->isRunning(fallTag) ? 1.5f : 1), 0.2f * whole.height};
}

}

Level23BG::Scan Level23BG::checkCollision(const Node* mox)
{
    const auto [width, height] = size();
    for (const Bird& pair : birds)
        if (placeOf(pair.bird).x < 1.15f * width && !pair.bird->isRunning(flightTag))
            startMovingBrainAndBird(pair);

    Scan scan;
    Rect moxBox = mox->boundingBox();           // a point at first; what a rock or a brain makes of it holds for all that follow
    for (Node* item : obstacleLayer->children()) {
        const auto [x, y] = placeOf(item);
        // The course was added from left to right, so the first item beyond the right edge ends
        // the search.
        if (x > width)
            break;
        if (x < -0.1f * width) {
            passOut(item);
            continue;
        }
        // The height rules out rocks that have come down; the action's tag rules out one that is
        // still shaking at the top.
        if (isTop(item) && x < 0.85f * width && y > 0.995f * height && !item->isRunning(fallTag))
            animateRock(item);

        if (isRock(item))
            moxBox = moxBoxFor(item, mox);
        else if (item->tag() == brainTag)
            moxBox = {moxBox.origin(), brainReach};
        const Rect box = boxOf(item);
        // Under the rocket a step of 1/60 s covers about 5% of the window, so the line may skip
        // his box; being left of it counts as well.
        const bool isPastFinish = item->tag() == finishTag && box.maxX() < moxBox.minX();
        if (box.intersects(moxBox) || isPastFinish)
            touch(item, scan);
    }
    return scan;
}

bool Level23BG::shouldJump() const
{
    return std::ranges::any_of(obstacleLayer->children(), [this](const Node* item) {
        // He stands at 0.2. At a speed of 0.85 the hint wants a rock between 0.24 and 0.2 + 0.15 /
        // 0.85 = 0.38, and at 0.6 up to 0.45, as the rock then comes faster.
        const float x = placeOf(item).x / size().width;
        return isRock(item) && x > 0.24f && x < 0.2f + 0.15f / speed;
    });
}

/// The part of it that counts, in the window.
Rect Level23BG::boxOf(const Node* item) const
{
    const Rect whole = item->boundingBox();
    Rect box{whole.origin() + obstacleLayer->position(), {0.8f * whole.width, 0.9f * whole.height}};
    // The shift uses the width before a rock's is cut: a picture 100 wide gives a box from 16 to
    // 96, and for a rock from 16 to 71.
    box.x += 0.2f * box.width;
    if (isRock(item))
        box.width *= 0.69f;
    if (isTop(item))
        box = partOf(box, {0.3f, 0, 0.8f, 0.7f});
    if (isMat(item))
        box.height *= 3;
    return item->tag() == brainTag ? Rect{box.origin(), brainReach} : box;
}

void Level23BG::touch(Node* item, Scan& scan)
{
    switch (item->tag()) {
    case slowMatTag:
        scan.mat = Mat::slow;
        break;
    case fastMatTag:
        scan.mat = Mat::fast;
        break;
    case birdTag:
        break;
    case brainTag:
        if (item->position().y < 0.5f * size().height)      // the birds' hang higher
            scan.brain = takeBrain(static_cast<BrainsCommon*>(item));
        break;
    case finishTag:
        item->setTag(takenTag);
        scan.isComplete = true;
        break;
    default:
        // The old tag is read before it is replaced, so a rock does harm at the first touch only
        // and he can run on through it after a shield or a respawn.
        scan.shouldDie |= isRock(item) && item->tag() != touchedTag;
        item->setTag(touchedTag);
    }
}

/// Out to the left. A board or a taken brain that he has touched counts like a rock.
void Level23BG::passOut(Node* item)
{
    const int tag = item->tag();
    // Birds must stay in the layer, because the list of pairs holds plain pointers to them and is
    // walked at every step.
    if (tag == birdTag || tag == brainTag || tag == takenTag || tag == boardTag)
        return;
    // Counted before the removal, which may destroy the item. Mats add 0.
    crossed += !isMat(item);
    item->removeFromParent();
}

void Level23BG::animateRock(Node* rock)
{
    const Vec2 right{5 * measure, 0};
    // Each shake ends where it began, and four take 0.8 s, so with the fall the rock is down after
    // 1.6 s. From 0.85 of the window to Mox it needs 2.2 s at a speed of 0.85 but 1.56 s at 0.6,
    // when it reaches him just before it is down.
    Action* shake = act::sequence(act::moveBy(0.05f, right), act::moveBy(0.1f, right * -2), act::moveBy(0.05f, right));
    rock->run(act::sequence(act::repeat(shake, 4), act::call([] { GVLevel::playEffect("Common-SFX-Slice.wav"); }),
                            act::moveTo(0.8f, {rock->position().x, 0.25f * size().height}), act::rotateTo(0.1f, -40)), fallTag);
    rock->child(blurTag)->run(act::sequence(act::wait(0.5f), act::fadeOut(1.2f), act::removeSelf()));
}

// Birds and brains

void Level23BG::startMovingBrainAndBird(const Bird& pair)
{
    // The goal is a place in the window, turned into the layer's own coordinates as they are now;
    // later scrolling adds to the flight.
    const Vec2 target = Vec2{-size().width, 0.78f * size().height} - obstacleLayer->position();
    pair.bird->run(act::moveTo(17, target), flightTag);
    if (pair.brain->parent())
        pair.brain->run(act::moveTo(17, target));
}

std::optional<Vec2> Level23BG::checkCollisionWithBrain(Vec2 touch)
{
    // The touch is brought into the layer, where the brains' boxes are: with the layer at -900, a
    // touch at x 300 becomes 1200.
    const Rect finger = boxAround(touch - obstacleLayer->position(), Size{100, 100} * measure);
    for (const Bird& pair : birds)
        if (!pair.brain->collected && fullBoundingBox(pair.brain).intersects(finger))
            return takeBrain(pair.brain);
    return std::nullopt;
}

Vec2 Level23BG::takeBrain(BrainsCommon* brain)
{
    // The flag stops a second tap, and the tag stops the scan from taking the brain again.
    brain->collected = true;
    brain->setTag(takenTag);
    brain->animateBrainTap();
    return placeOf(brain);
}
