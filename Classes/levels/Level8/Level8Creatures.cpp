/*
 * Turns the alligators towards Mox, lets them bite and gives out the brains. These checks run from
 * update, where phase, grace and the active boosters decide which parts apply. Mox is in window
 * coordinates, so what lies in world goes through onScreen before it is compared with him.
 */
#include "levels/Level8/Level8.h"

#include "actors/BrainsCommon.h"
#include "levels/shared/Boxes.h"

namespace {

constexpr struct { int jumpCount; int rockId; } brains[] = {{0, 2}, {5, 10}, {9, 22}};

}

void Level8::update(float)
{
    if (phase == Phase::bitten)
        return;
    if (!hasGrace()) {
        setAligatorsRotation();
        checkGatorCollision();
    }
    checkBrainCollision();
}

// Alligators

void Level8::setAligatorsRotation()
{
    for (Alligator* alligator : alligators) {
        const Vec2 toMox = mox->position() - onScreen(alligator);
        // Mox to the right, at 0 degrees, needs a half turn; straight above, at 90, a clockwise
        // quarter turn.
        alligator->setRotation(180 - pond::PointToDegree(toMox));      // its picture looks to the left
        toMox.length() < 0.3f * size().height ? alligator->setupHeadOpen() : alligator->setupHeadUnderWater();
    }
}

void Level8::checkGatorCollision()
{
    if (isRocketActive || isPotionActive || phase == Phase::carried || phase == Phase::drowning)
        return;
    const Rect moxBox = boxAround(mox->position(), Size{90, 90} * pond::pictureScale());
    for (Alligator* alligator : alligators) {
        if (!moxBox.intersects(boxAround(onScreen(alligator), Size{100, 100} * pond::pictureScale())))
            continue;
        // The shield stays active until startRotation sees shieldSpent, so it covers the rest of
        // this jump.
        if (isShieldActive)
            shieldSpent = true;
        else
            bite(alligator);
        return;
    }
}

void Level8::bite(Alligator* alligator)
{
    // Comes before currentRockId goes back, or the rock that turns now would not be the one
    // stopped.
    stopRotationonRock();
    phase = Phase::bitten;
    currentRockId = previousRockId;
    // Cancels the landing too, so land() cannot set phase back to standing.
    mox->stopActions();
    playEffect("Common-SFX-alligatorgrowl.wav");
    alligator->playBangAnimation();
    lockPauseButton();
    loseUnlessSaved(0.3f, [this] { save(); });
}

// Brains

void Level8::checkAndAddBrain()
{
    for (const auto& [count, rockId] : brains) {
        if (count != jumpCount)
            continue;
        BrainsCommon* brain = BrainsCommon::create();
        brain->setPosition(rock(rockId)->position());
        brain->animateBrainIdle();
        brainsLayer->add(brain, 0, rockId);
    }
}

void Level8::checkBrainCollision()
{
    if (brainsLayer->childCount() == 0)
        return;
    const Rect moxBox = fullBoundingBox(mox);
    const float side = 50 * pond::pictureScale();
    for (Node* brain : brainsLayer->children()) {
        if (moxBox.intersects({onScreen(brain), {side, side}})) {
            // Removal changes the children being walked, so the loop ends here.
            takeBrain(brain);
            return;
        }
    }
}

void Level8::takeBrain(Node* brain)
{
    brainCollectAnimation(onScreen(brain));
    brain->removeFromParent();
}
