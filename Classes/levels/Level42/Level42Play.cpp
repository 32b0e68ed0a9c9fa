/*
 * Turns drags into slide movements, walks Mox to the right over the slides and settles whether he
 * wins, falls or is hit. A touch picks the lane; onTouchMoved shifts that slide and takes Mox
 * along if he stands in it. An update collects brains, tests the win line, moves slides and Mox,
 * then checks ground, traps and spikes at the new places. checkGround also leaves onPath behind,
 * which sets his speed in the next step.
 */
#include "levels/Level42/Level42.h"

#include "GVSoundManager.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int blastZ = 100, blastTag = 47585;

Rect inLevel(const Node* node)
{
    return node->parent()->toWorld().apply(node->boundingBox());
}

}

// Dragging

bool Level42::onTouchBegan(const Touch& touch)
{
    if (isDecided() || mox->isRunning(flightTag))
        return false;
    removeOpeningHand();
    const int lane = getLaneSlideForPoint(touch.location);
    // finger.press comes last, so a touch beside the slides, or while Mox is carried, takes no
    // finger and leaves draggedLane alone.
    if (lane != noLane && !isMoxCarried() && finger.press(touch))
        draggedLane = lane;
    return true;
}

void Level42::onTouchMoved(const Touch& touch)
{
    if (isDecided() || !finger.move(touch))
        return;
    LaneSlide* slide = laneSlides[draggedLane];
    // Mox must move by what is left of the drag after checkBounds, not by the finger's way: if 12
    // remain of 30, he moves by 12.
    const float before = slide->position().y;
    slide->setY(before + finger.lastMove().y);
    slide->checkBounds();
    if (getLaneSlideForPoint(getMoxCenter()) == draggedLane)
        mox->setY(mox->position().y + slide->position().y - before);
}

int Level42::getLaneSlideForPoint(Vec2 point) const
{
    if (point.x < slidesLeftX || point.x > slidesRightX)
        return noLane;
    // Only x counts. With lanes 100 wide from x = 50, a point at 150 gives ceil(1) - 1 = 0 and one
    // at 151 gives 1, so a border belongs to the lane on its left. The clamp lifts the -1 at x =
    // 50 to 0 and needs at least one slide.
    const int bordersPassed = static_cast<int>(std::ceil((point.x - slidesLeftX) / laneWidth())) - 1;
    return std::clamp(bordersPassed, 0, static_cast<int>(laneSlides.size()) - 1);
}

// Each step

bool Level42::isMoxCarried() const
{
    return mox->isRunning(rescueTag) || mox->isRunning(flightTag) || (isHintActive && hand->isRunning(handActionTag));
}

void Level42::update(float seconds)
{
    if (isDecided() || hand->isRunning(handActionTag) || mox->isRunning(rescueTag))
        return;
    checkBrainCollision();
    // Only a flight can still carry him here, the other cases having returned above, so brains are
    // collected in flight while walking and obstacles wait.
    if (isMoxCarried())
        return;
    if (getMoxCenter().x >= 0.98f * size().width)
        return win();
    worldDetailUpdate(seconds);
    checkForCollisions();
}

/// Slow motion slows the slides, not Mox.
void Level42::worldDetailUpdate(float seconds)
{
    const int moxLane = getLaneSlideForPoint(getMoxCenter());
    Vec2 way{seconds * 100 * unitScale * (onPath ? 1 : 0.33f), 0};
    for (int lane = 0; lane < std::ssize(laneSlides); ++lane) {
        // The finger alone moves a held slide. If Mox stands on it, way.y stays 0 and onTouchMoved
        // moves him.
        if (finger.isDown() && lane == draggedLane)
            continue;
        const float sunk = laneSlides[lane]->updatePosition(isSlowMotionActive ? 0.25f * seconds : seconds);
        if (lane == moxLane)
            way.y = -sunk;
    }
    mox->setPosition(mox->position() + way);
}

// What he walks into

void Level42::checkBrainCollision()
{
    const Rect box = getMoxCollisionRect();
    for (BrainsCommon* brain : brains) {
        const Rect body = inLevel(brain->getBody());
        if (brain->collected || !box.intersects(body))
            continue;
        brain->collected = true;
        brain->setVisible(false);
        brainCollectAnimation(body.origin());
    }
}

void Level42::checkForCollisions()
{
    checkBrainCollision();
    // A true from the booster check ends in moxFell, as a true from the trap and spike checks ends
    // in moxHitObstacle.
    if (!checkGround() && checkBoosterSaveFromFall())
        return moxFell();
    if (isMoxCarried())                         // back from a fall: the shield that it cost would not meet the spikes
        return;
    const Rect body = partOf(getMoxCollisionRect(), {0.15f, 0.1f, 0.7f, 0.8f});
    for (BearTrap* trap : bearTraps)
        if (checkTrapCollision(body, trap))
            return moxHitObstacle({0.5f, 0});
    for (const Node* spike : spikes)
        if (checkSpikeCollision(body, spike))
            return moxHitObstacle({spike->position().y > midHeight() ? 0.9f : 0.1f, 0.5f});
}

bool Level42::checkGround()
{
    const Rect box = getMoxCollisionRect();
    const int lane = getLaneSlideForPoint(box.center());
    if (lane == noLane) {
        onPath = !isBeyondSlides() || box.intersects(endPathNode->boundingBox());
        return onPath;
    }
    // Outside the slide's height he falls and onPath keeps its old value; on the slide but off its
    // paths he only slows to 0.33 of his speed.
    if (!checkLaneSlideCollision(box.center(), laneSlides[lane]))
        return false;
    onPath = checkOnPathCollision(box.center(), laneSlides[lane]);
    return true;
}

/// Of a point in its lane: by the height alone, so that rounding opens no crack between two slides.
bool Level42::checkLaneSlideCollision(Vec2 point, const LaneSlide* slide) const
{
    const Rect box = fullBoundingBox(slide);
    return point.y >= box.minY() && point.y <= box.maxY();
}

bool Level42::checkOnPathCollision(Vec2 point, const LaneSlide* slide) const
{
    const auto isOn = [=](const Node* path) { return path && inLevel(path).contains(point); };
    return isOn(slide->pathNodeA) || isOn(slide->pathNodeB);
}

bool Level42::checkTrapCollision(const Rect& body, BearTrap* trap)
{
    if (!trap->trapOpen() || trap == lastSavedObstacle || !body.intersects(partOf(inLevel(trap->hitNode), {0.1f, 0.1f, 0.8f, 0.8f})))
        return false;
    if (!isPotionActive) {
        trap->setTrapOpen(false);
        GVSoundManager::getInstance()->playHitObstacleSound();
    }
    return checkBoosterSaveFromCollision(trap);
}

/// The tips are harmless.
bool Level42::checkSpikeCollision(const Rect& body, const Node* spike)
{
    Rect box = spike->boundingBox();
    // A spike above mid-height loses its lower 0.4: one from 500 to 600 becomes 540 to 600, while
    // one from 0 to 100 becomes 0 to 60. The shift needs the full height, so it comes before the
    // shrinking.
    if (box.y > midHeight())
        box.y += 0.4f * box.height;
    box.height *= 0.6f;
    if (spike == lastSavedObstacle || !body.intersects(box))
        return false;
    if (!isPotionActive)
        GVSoundManager::getInstance()->playHitObstacleSound();
    return checkBoosterSaveFromCollisionForSpike(spike);
}

void Level42::moxFell()
{
    playEffect("Common-SFX-falldown.wav");
    mox->run(act::together(act::rotateBy(1, 360), act::scaleTo(0.85f, 0.1f)));
    lostByHit = false;
    lose(1);
}

void Level42::moxHitObstacle(Vec2 bangAnchor)
{
    effect::blast(mox, {.anchor = bangAnchor, .z = blastZ, .tag = blastTag});
    mox->stopAnimateWalk();
    mox->stopActions();
    lostByHit = true;
    lose(0.5f);
}
