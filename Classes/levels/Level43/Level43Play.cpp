/*
 * Turns swipes into climbs and taps into leaps, and tests Mox against bees and vines in each step.
 * A climb moves grip and Mox together; a leap scrolls the layers under him or carries him over the
 * gap, and ends in catchVine, which wins on the last vine. Hits by bees, spikes and flowers go to
 * checkLoseConditions: rocket and grace ignore them, shield or potion takes the blow, and
 * otherwise the run is lost.
 */
#include "levels/Level43/Level43.h"

#include "CollisionDetector.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

constexpr float climbStep = 0.18f, highest = 0.8f, lowest = 0.18f;     // in heights of the window

}

void Level43::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch) || isDecided() || isRocketActive)
        return;
    const Swipe step = finger.takeStep({.upright = 0.02f * size().height});
    if (step == Swipe::none)
        return;
    dismissHint();
    step == Swipe::up ? moveMoxUp() : moveMoxDown();
}

void Level43::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch) || !finger.isTap() || isDecided())
        return;
    dismissHint();
    moveMoxForward();
}

// Climbing

void Level43::moveMoxUp()
{
    // grip gives the height, since Mox may be in mid-hop. In a window 1000 high, two climbs from
    // 500 go to 680 and then to 800, where 860 is cut off.
    climbTo(std::min(grip->position().y + climbStep * size().height, highest * size().height), upTag);
}

void Level43::moveMoxDown()
{
    climbTo(std::max(grip->position().y - climbStep * size().height, lowest * size().height), downTag);
}

void Level43::climbTo(float y, int tag)
{
    // Either climb must end first, or the old move would add to the new one.
    stopClimb(upTag);
    stopClimb(downTag);
    const Vec2 way{0, y - grip->position().y};
    grip->run(act::moveBy(0.2f, way), tag);
    mox->startCrawling(0.2f);
    mox->run(act::sequence(act::moveBy(0.2f, way), act::call([this] { restMox(); })), tag);
}

void Level43::stopClimb(int tag)
{
    grip->stopActions(tag);
    mox->stopActions(tag);
    restMox();
}

void Level43::restMox()
{
    mox->stopCrawling();
    mox->resetPositions();
}

// Leaping: the world passes under him, until its end is in the window.

void Level43::moveMoxForward()
{
    if (mox->isRunning(leapTag) || currentVine == lastVine)
        return;
    const Node* from = vines[currentVine];
    const Node* to = vines[++currentVine];
    const float gap = to->position().x - from->position().x;
    const float seconds = isRocketActive ? 0.1f : 0.25f;
    const float hop = isRocketActive ? 0 : 0.1f * size().height;
    // The second test matters after a respawn has moved the layers back to the right: the last
    // vine may then be outside the window again.
    const bool scrolls = !courseEndInView || worldXOf(vines.back()) > size().width;
    if (scrolls)
        runOnAll({background, leafOverlay, vineLayer, beeLayer}, act::moveBy(seconds, {-gap, 0}));
    mox->run(act::sequence(act::jumpBy(seconds, {scrolls ? 0 : gap, 0}, hop, 1), act::call([this] { catchVine(); })), leapTag);
    if (isRocketActive)
        return;
    playEffect("Common-SFX-jump2.wav");
    mox->startJump(0.5f);
    mox->run(act::rotateTo(seconds, to->rotation()));
}

void Level43::catchVine()
{
    if (!isRocketActive)
        playEffect("Common-SFX-Vine.mp3");
    restMox();
    if (currentVine == lastVine)
        win();
}

// What touches him

void Level43::update(float)
{
    extendCourse();
    const Rect moxBox = fullBoundingBox(mox);
    checkMonsterCollision(moxBox);
    checkObstaclesCollision(moxBox);
    if (isRocketActive)
        flyRocket();
}

/// Spares the boxes of all that is far away.
bool Level43::isNearMox(const Node* node) const
{
    return std::abs(worldXOf(node) - mox->position().x) < 0.5f * size().width;
}

void Level43::checkMonsterCollision(const Rect& moxBox)
{
    for (Node* bee : bees()) {
        // Asked for each bee, since the one before may have ended the run.
        if (isDecided() || !isNearMox(bee) || effect::isBeaten(bee))
            continue;
        if (!CollisionDetector::getInstance()->ifNodesCollide(bee, mox, middleOf(fullBoundingBox(bee), 0.6f), middleOf(moxBox, 0.6f)))
            continue;
        // Chosen before checkLoseConditions, which may use up the shield.
        isShieldActive || isPotionActive || hasGrace() ? effect::knockAway(bee) : effect::spinAway(bee, 0.1f);
        if (!isRocketActive && !isRespawnActive)
            effect::blastBetween(this, mox->position(), beeLayer->pointToWorld(bee->position()));
        checkLoseConditions();
    }
}

void Level43::checkObstaclesCollision(const Rect& moxBox)
{
    for (Level43Obstacles* vine : vines) {
        if (!isNearMox(vine))
            continue;
        for (Node* item : vine->children())
            if (!isDecided() && vine->checkObstacleCollsion(item, mox, moxBox))
                touchItem(vine, item);
    }
}

void Level43::touchItem(Level43Obstacles* vine, const Node* item)
{
    const Vec2 place = vine->pointToWorld(item->position());
    if (item->name() == "Brain") {
        brainCollectAnimation(place);
    } else if (item->name() == "BlockObstacle") {
        // Stops only the climb towards the block: with the block at 490 and Mox at 600, down is
        // stopped and up stays open.
        stopClimb(place.y <= mox->position().y ? downTag : upTag);
    } else if (!isRocketActive && !hasGrace()) {
        // The boxes overlap for many steps; without this, one touch could cost a shield in each of
        // them.
        vine->collisionsEnabled = false;
        if (!isPotionActive && !isRespawnActive)
            effect::blastBetween(this, mox->position(), place);
        checkLoseConditions();
    }
}

void Level43::checkLoseConditions()
{
    if (isRocketActive || hasGrace())
        return;
    if (isShieldActive || isPotionActive) {
        boosterShieldUsed(1);
        playEffect("misc_soundhurt.mp3");
        return;
    }
    const float height = size().height;
    playEffect("Common-SFX-hitobstacle.wav");
    // Ends a leap together with its call to catchVine, so that a lost run can't be won. It must
    // come before the fall is started, which it would stop too.
    mox->stopActions();
    mox->run(act::together(act::jumpTo(0.4f, {mox->position().x, -0.15f * height}, 0.08f * height, 1), act::rotateBy(0.9f, -180)));
    mox->showDeathFace();
    lose(0.38f);
}
