#include "levels/Level8/Level8.h"

namespace {

constexpr int rocketsLastRock = 21;             // from there it goes ashore

// Both routes lead from each rock to its first neighbour, but for these indices.
size_t rocketsNeighbour(int rockId) { return rockId == 2 ? 1 : rockId == 9 ? 3 : 0; }
size_t hintsNeighbour(int rockId) { return rockId == 3 || rockId == 9 ? 1 : rockId == 10 ? 4 : 0; }

/// With the first one, which is on the spot.
int rocketJumpsFrom(int rockId)
{
    constexpr struct { int lastRockId; int jumps; } reaches[] = {{3, 8}, {12, 6}, {14, 5}, {17, 4}, {20, 3}, {22, 2}};
    return std::ranges::find_if(reaches, [=](const auto& reach) { return rockId <= reach.lastRockId; })->jumps;
}

}

bool Level8::acceptsBooster(GVBoosterType type) const
{
    const bool isOnHisWay = phase == Phase::standing || phase == Phase::jumping || phase == Phase::carried;
    return isOnHisWay || type == BoosterShield || type == BoosterPotion;
}

// Back onto his rock

void Level8::save()
{
    boosterShieldUsed();
    if (phase == Phase::bitten)
        grantGrace(scrollSeconds);              // until his rock is under him, he is still between the jaws
    putMoxBack();
}

void Level8::enableRespawn()
{
    mox->animateRespawn();
    GVLevel::enableRespawn();
    if (phase == Phase::bitten) {
        grantGrace(0.7f);
        for (Alligator* alligator : alligators)
            alligator->setRotation(-125);
    } else if (currentRockId == 1) {
        levelRestart();
        return;
    }
    putMoxBack();
}

/// The jump that a bite has ended may have scrolled his rock out of sight.
void Level8::putMoxBack()
{
    Vec2 place = onScreen(currentRock());
    if (phase == Phase::bitten)
        place.x = mox->position().x + adjustBackgroundAndMox(place);
    mox->stopActions();
    mox->setPosition(place);
    mox->setScale(moxScale);
    startRotation();
}

void Level8::disableShield()
{
    GVLevel::disableShield();
    shieldSpent = false;
}

// The rocket

void Level8::enableRocket()
{
    GVLevel::enableRocket();
    hand->stopAnimateTap();
    rocketTargetJumps = jumpCount + rocketJumpsFrom(currentRockId);
    moveMoxToRock(currentRockId);
}

void Level8::rocketOnwards()
{
    if (currentRockId == rocketsLastRock) {
        currentRock()->setRotationRock(0);
        mox->setRotation(Level8Rock::arrowDegrees);
        moveMoxToWater(true);
    } else if (jumpCount == rocketTargetJumps) {
        disableRocket();
    } else {
        jumpToNeighbour(rocketsNeighbour(currentRockId));
    }
}

void Level8::disableRocket()
{
    GVLevel::disableRocket();
    renewRotation();
}

// Slow motion

void Level8::enableSloMo()
{
    GVLevel::enableSloMo();
    renewRotation();
}

void Level8::disableSloMo()
{
    GVLevel::disableSloMo();
    renewRotation();
}

/// As the boosters now have it. In the air the landing sees to that.
void Level8::renewRotation()
{
    if (standsOnRock())
        startRotation();
}

// The hint: his rock keeps still and faces the next one, or the shore.

void Level8::enableQuestion()
{
    GVLevel::enableQuestion();
    stopRotationonRock();
    if (currentRockId >= 21) {
        currentRock()->setRotationRock(0);
        mox->setRotation(Level8Rock::arrowDegrees);
        hand->setPosition(rock(21)->position().x + 0.1f * size().width, 0.5f * size().height);
    } else {
        const Level8Rock* next = rock(currentRock()->neighbours[hintsNeighbour(currentRockId)]);
        currentRock()->setRotationRock(headingTo(next));
        mox->setRotation(headingTo(next));
        hand->setPosition(next->upperLeft());
    }
    currentRock()->showArrow();
    hand->animateTap();
}

void Level8::disableQuestion()
{
    GVLevel::disableQuestion();
    renewRotation();
}
