#include "levels/Level42/Level42.h"

// What the base doesn't do. Slow motion is asked for where the slides move.

namespace {

constexpr float flightSeconds = 2, rocketSeconds = 2.5f;

}

bool Level42::acceptsBooster(GVBoosterType type) const
{
    if (type != BoosterRocket && type != BoosterHint)
        return true;
    return !isBeyondSlides() && (type == BoosterRocket || hasWayToShow());
}

/// Hint and rocket wait until he is back in his place.
bool Level42::canBegin(GVBoosterType type) const
{
    return (type != BoosterRocket && type != BoosterHint) || !mox->isRunning(rescueTag);
}

// Shield and potion take him back from a fall and from the spikes; over a trap he just walks on.

bool Level42::checkBoosterSaveFromFall()
{
    if (isUntouchable())
        return false;
    if (!isPotionActive && !isShieldActive)
        return true;
    resetMoxAndLane();
    boosterShieldUsed();
    return false;
}

bool Level42::checkBoosterSaveFromCollision(const Node* trap)
{
    if (!isUntouchable() && !isPotionActive && !isShieldActive)
        return true;
    lastSavedObstacle = trap;
    if (!isUntouchable())
        boosterShieldUsed();
    return false;
}

bool Level42::checkBoosterSaveFromCollisionForSpike(const Node* spike)
{
    if (checkBoosterSaveFromFall())
        return true;
    lastSavedObstacle = spike;
    return false;
}

/// To mid-height at the beginning of his lane, whose path comes to meet him; beyond the slides, of the last strip.
void Level42::resetMoxAndLane(float seconds)
{
    mox->stopActions(rescueTag);
    for (LaneSlide* slide : laneSlides)
        slide->stopActions();
    Vec2 entry{slidesRightX, midHeight()};
    if (!isBeyondSlides()) {
        const int lane = std::max(0, getLaneSlideForPoint(getMoxCenter()));
        entry = entryOf(lane);
        centerPath(lane, seconds);
    }
    mox->run(act::moveTo(seconds, entry), rescueTag);
}

void Level42::centerPath(int lane, float seconds)
{
    LaneSlide* slide = laneSlides[lane];
    slide->run(act::moveTo(seconds, {slide->position().x, midHeight() - unitScale * slide->pathNodeA->position().y}));
}

// After a rescue nothing hurts him for half a second.

void Level42::enableRespawn()
{
    mox->stopActions();
    lostByHit ? animateMoxBackFromHitObstacle() : animateMoxBackFromFall();
    GVLevel::enableRespawn();
}

void Level42::animateMoxBackFromFall()
{
    resetMoxAndLane(1);
    mox->run(act::sequence(act::rotateBy(1, -360), act::call([this] { mox->setRotation(0); })));
    mox->run(act::scaleTo(0.85f, moxScale));
    grantGrace(1.5f);
}

void Level42::animateMoxBackFromHitObstacle()
{
    resetMoxAndLane(0.5f);
    mox->animateWalk();
    grantGrace(1);
}

// The rocket flies 0.4 of the window, by way of the brains in between; from the second slide on, to the last strip.

void Level42::enableRocket()
{
    GVLevel::enableRocket();
    logLine("rocket selected");
    const Vec2 from = getMoxCenter();
    const float endX = from.x + 0.4f * size().width;
    const int currentLane = getLaneSlideForPoint(from);
    const int targetLane = std::max(0, getLaneSlideForPoint({endX, from.y}));

    std::vector<Vec2> stops;
    for (const BrainsCommon* brain : {brains[0], brains[1]}) {
        const int lane = getLaneSlideForPoint(brain->position());
        if (!brain->collected && currentLane <= lane && lane <= targetLane)
            stops.push_back(brain->position());
    }
    if (from.x + endX > slidesRightX) {
        stops.push_back({slidesRightX, midHeight()});
    } else {
        stops.push_back(entryOf(targetLane));
        centerPath(targetLane, flightSeconds);
    }

    std::vector<Action*> flight;
    for (const Vec2 stop : stops)
        flight.push_back(act::moveTo(flightSeconds / stops.size(), stop));
    flight.push_back(act::call([this] { mox->stopAnimateRocket(); }));
    mox->run(act::sequence(flight), flightTag);
    after(rocketSeconds, &Level42::endRocket);
}

/// Before its time.
void Level42::disableRocket()
{
    GVLevel::disableRocket();
    if (!isRocketUnderWay())
        return;
    cancel(&Level42::endRocket);
    mox->stopActions(flightTag);
    resetMoxAndLane();
}
