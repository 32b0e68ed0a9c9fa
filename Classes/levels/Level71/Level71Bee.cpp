/*
 * Moves one drop from its start above the window to a landing point below it. init sets the place
 * and the kind and starts a slow check for the landing; setFallSpeed, called once the place is
 * known, picks the path. The drop ends in fadeBee, either by landing or by the level's call.
 */
#include "levels/Level71/Level71Bee.h"

#include "actors/BeeMonster.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Boxes.h"

namespace {

constexpr int fallTag = 3674811;
constexpr float landingY = -100;
constexpr float slowFallSeconds = 6, reducedFallSeconds = 5;

float randomHundredths()
{
    return static_cast<float>(randomNumber() % 100) / 100;
}

}

bool Level71Bee::init(Vec2 position, BeeType type)
{
    setPosition(position);
    logLine("Bee Position - X : %f  Y : %f", position.x, position.y);
    beeType = type;
    initialize();
    return true;
}

void Level71Bee::initialize()
{
    // Twice a second is enough, as a landed drop waits out of sight below the window.
    every(0.5f, &Level71Bee::checkEndOfFall);
    if (beeType == BeeTypeBrain) {
        BrainsCommon* brain = BrainsCommon::create();
        brain->setScale(0.25f);
        brain->animateBrainIdle();
        add(brain);
        return;
    }
    BeeMonster* monster = BeeMonster::create();
    monster->setScale(0.22f);
    monster->animateFlying();
    add(bee = monster);
}

void Level71Bee::setFallSpeed(bool slow)
{
    const float width = stage().windowSize().width;
    const float usualSeconds = 2 + randomHundredths();
    // The left half leads to 0.2 to 0.596 of the width, the right half to 0.4 to 0.796. From 700
    // in a window 1000 wide, a draw of 0.5 gives 600.
    const float landingX = (0.4f * randomHundredths() + (position().x >= 0.5f * width ? 0.4f : 0.2f)) * width;
    if (bee)
        leanTowards(landingX);
    run(act::moveTo(slow ? slowFallSeconds : usualSeconds, {landingX, landingY}), fallTag);
}

void Level71Bee::leanTowards(float landingX)
{
    const float drift = landingX - position().x;
    // scaleY is the size without mirroring, so the sign here depends on the drift alone.
    bee->setScaleX(drift > 0 ? -bee->scaleY() : bee->scaleY());
    // A drift of half a window tilts it by 30 degrees; from 700 to 600 of 1000 it is -6.
    bee->setRotation(30 * drift / (0.5f * stage().windowSize().width));
}

void Level71Bee::reduceSpeed()
{
    if (Action* fall = action(fallTag))
        fall->setDuration(reducedFallSeconds);
}

void Level71Bee::checkEndOfFall()
{
    if (position().y <= landingY)
        fadeBee();
}

void Level71Bee::fadeBee()
{
    // The level keeps its own lists of drops, and this flag lets its next update strike the drop
    // off.
    finished = true;
    removeFromParent();
}

Rect Level71Bee::getBoundingBox() const
{
    const Size window = stage().windowSize();
    return boxAround(position(), {30 / 568.0f * window.width, 0.09375f * window.height});
}
