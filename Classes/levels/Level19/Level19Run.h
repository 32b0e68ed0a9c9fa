#pragma once

#include "Game.h"

#include <optional>

/// What the cart runner, its rows and its background share during one run.
struct Level19Run {
    static constexpr int brainsInARun = 3;

    /// How far the world goes in so many seconds.
    float wayIn(float seconds) const { return 0.25f * stage().windowSize().width / levelMoveSpeed * seconds; }
    bool canSpeedUp() const { return levelMoveSpeed > 0.301f; }     ///< above 0.3, however its steps have rounded

    /// True once for each brain: when the counter stands exactly at its row. One that is skipped ends the run's brains.
    bool takeDueBrain()
    {
        if (obstaclesCreated != addBrainNumber || brainCreated == brainsInARun)
            return false;
        addBrainNumber = obstaclesCreated + 10 + randomNumber() % 15;
        ++brainCreated;
        return true;
    }

    float levelMoveSpeed = 0.9f;                ///< seconds for a quarter of the window: less is faster
    int obstaclesCreated = 0;                   ///< counts rows, but speed-ups, hands and the rocket move it too
    bool boosterSaveFromKill = false;           ///< rows test only their brains

    // How the next row is made
    bool forceSingle = true;                    ///< it is the lesson's first one, which leaves the bottom lane free
    bool forceSecond = false;                   ///< its second one, which leaves the middle
    bool finishLineDisplayed = false;           ///< none follows
    int lastObstaclesLayer = 0;                 ///< obstacles in the row before; 0 before the first
    int lastMatNumber = -1;                     ///< 0 slowed down, 1 sped up
    int addBrainNumber = 0;
    int brainCreated = 0;

    // What rows report, until the level has taken it
    bool collidedWithObstacle = false;
    bool speedMatslow = false;
    bool speedMatFast = false;
    std::optional<Vec2> brainCollected;         ///< where, in the window
    bool gameEndedSuccessfully = false;         ///< the finish row has reached the middle
};
