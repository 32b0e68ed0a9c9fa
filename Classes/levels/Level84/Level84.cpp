/*
 * Sets up the slingshot climb and puts each run back to its start. The order in levelStart()
 * matters: jumps stop and the platform number returns to 0 before Mox is placed, and addHand()
 * comes last because it aims from his place and number. The hand and the trail show one and the
 * same drag, computed backwards from the platform to be reached.
 */
#include "levels/Level84/Level84.h"

#include "GVSingleton.h"

namespace {

constexpr int lastPlatformForHand = 21;         // above it the hand aims at the finish

}

bool Level84::init()
{
    if (!GVLevel::init())
        return false;
    options.music = "Level84-BGM.mp3";
    options.boostersSideBySide = true;
    scrollWorld = Level84BG::create();
    add(scrollWorld);
    addMox();
    aimLayer = DrawNode::create();
    add(aimLayer);
    return true;
}

void Level84::addMox()
{
    hero = moxRig = GVTSide::create();
    moxRig->setupInitialScale(1.5f * size().width);
    add(moxRig, 0, moxTag);
    // Kept before the first face(), which builds both directions from it and is called through
    // putMoxOnTheGround().
    moxScaleX = moxRig->scaleX();
    moxBox = fullBoundingBox(moxRig);
    trailSprite = addPicture(this, "Level84-trail.png", 0, {}, scrollWorld->level84BgScale, {-1, 0.5f});
    trailSprite->setTag(trailTag);
    scrollWorld->carry(moxRig, trailSprite);
    putMoxOnTheGround();
}

void Level84::levelStart()
{
    GVLevel::levelStart();
    stopJumps();
    currentMoxRock = 0;
    scrollWorld->resetPosition();
    putMoxOnTheGround();
    addHand();
}

void Level84::putMoxOnTheGround()
{
    moxRig->setPosition(0.5f * size().width, scrollWorld->startHeight);
    face(true);
    trailSprite->setVisible(false);
}

void Level84::stopJumps()
{
    moxRig->stopActions(jumpTag);
    moxRig->stopActions(hopTag);
}

/// It points the way that Mox will fly, against the drag.
void Level84::showTrail(Vec2 drag)
{
    // A drag straight down has the angle -90, which gives a rotation of -90; the half turn makes
    // it point away from the drag.
    trailSprite->setRotation(-(toDegrees(std::atan2(drag.y, drag.x)) + 180));
    trailSprite->stopActions();
    trailSprite->setOpacity(255);
    trailSprite->setVisible(true);
}

void Level84::addHand()
{
    scrollWorld->stopMovement();
    Sprite* hand = GVSingleton::createCenteredSprite("Common-hand.png");
    hand->setScale(0.5f * scrollWorld->level84BgScale);
    showCue(hand, 0);
    const Rect box = fullBoundingBox(hand);
    const Vec2 rest = moxRig->position() + Vec2{0.1f * box.width, -0.5f * box.height};
    hand->setPosition(rest);

    const Vec2 finish{0.65f * size().width, scrollWorld->finishHeight + 0.2f * size().height};
    // From platform 20 the hand aims at 21, and from 21 on at the finish.
    const Vec2 target = currentMoxRock < lastPlatformForHand ? scrollWorld->platform(currentMoxRock + 1)->position() : finish;
    const Vec2 drag = correctedMoxPosition() - scrollWorld->pointToWorld(target);
    // The drag runs from the target to him, so it points down when the target is above. If it
    // isn't, the hand stays at rest and no trail is shown.
    if (drag.y >= 0)
        return;
    trailSprite->setPosition(moxRig->position());
    showTrail(drag);
    // Keeps the direction but fixes the length at a tenth of the window's height: at 1000, a drag
    // of (30, -40) becomes (60, -80).
    const Vec2 end = rest + drag * (0.1f * size().height / std::hypot(drag.x, drag.y));
    hand->run(act::forever(act::sequence(act::moveTo(1.5f, end), act::moveTo(0.01f, rest))));
}
