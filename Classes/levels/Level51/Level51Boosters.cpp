// Shield and potion matter only in `moxHit`, slow motion in the speeds; the hint stands with the lessons.

#include "levels/Level51/Level51.h"

namespace {

constexpr float graceSeconds = 2;               // after a rocket and a respawn
constexpr float rocketGoal = 25524;             // on the map; it flies half the way there
constexpr float duckMarkers[] = {-300, 1};      // a point of the rocket's line with such a y of its own

}

bool Level51::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterHint)
        return nextMonster() != nullptr;
    return type != BoosterRocket || distanceCovered < rocketGoal * mapScale;
}

void Level51::enableRespawn()
{
    const float restartDistance = std::max(0.0f, distanceCovered - stepBack);
    const float y = mox->position().y;
    levelReset();
    setCurrentPosition(restartDistance);
    mox->setY(y);
    mox->setVisible(true);
    mox->fadeIn(0.5f);
    GVLevel::enableRespawn();
    grantGrace(graceSeconds);
    startUpdate();
}

void Level51::enableRocket()
{
    GVLevel::enableRocket();
    mox->stopAnimateWalk();
    rocketEndDistance = (distanceCovered + rocketGoal * mapScale) / 2;
    if (!tiledMap || tiledMap->object("rocketline", "262").points.empty())
        logLine("Level51's map has no rocket line");
}

/// Draws him to the height of the line's next point.
void Level51::rocketReaction()
{
    if (!tiledMap)
        return;
    const MapObject& line = tiledMap->object("rocketline", "262");
    const float lookAhead = distanceCovered + 0.235f * screenSpan;
    const auto target = std::ranges::find_if(line.points, [&](Vec2 point) { return (line.box.x + point.x) * mapScale > lookAhead; });
    if (target == line.points.end())
        return;
    if (mox->runningActions() == 0 && std::ranges::count(duckMarkers, target->y) > 0)
        moxDuck();
    mox->setY(std::lerp(mox->position().y, (line.box.y - target->y) * mapScaleY, 0.7f));
}

void Level51::disableRocket()
{
    GVLevel::disableRocket();
    mox->animateWalk();
    grantGrace(graceSeconds);
}
