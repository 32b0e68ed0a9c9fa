#include "levels/Level11/Level11.h"

#include "actors/Cues.h"

// What the base doesn't do. Shield and potion only matter when a row hits the raft.

namespace {

constexpr int blinkTag = 9110;

Action* blinking(float seconds, float each)
{
    return act::repeat(act::sequence(act::show(), act::wait(each), act::hide(), act::wait(each)), static_cast<int>(seconds / (2 * each)));
}

}

/// Any booster but a rescue undoes the speed-ups.
void Level11::disableAllBoosters()
{
    GVLevel::disableAllBoosters();
    if (comingBooster == BoosterRespawn)
        return;
    setMoveSpeed(normalSpeed);
    restartRowTimer(normalSpeed);
    armRowsAhead();
}

/// Those that the raft could no longer avoid let it pass.
void Level11::armRowsAhead()
{
    for (Level11Obstacles* row : rows())
        row->canCollide = row->position().x >= 0.5f * size().width;
}

void Level11::enableRespawn()
{
    moxRig->animateRespawn();
    restartRowTimer(Level11MoveSpeed);
    GVLevel::enableRespawn();
}

void Level11::showPotion(bool shown)
{
    showShield(shown);
    whiteCraft->stopActions(blinkTag);
    whiteCraft->setVisible(false);
    if (shown)
        whiteCraft->run(act::sequence(blinking(7, 0.25f), blinking(3, 0.125f)), blinkTag);
}

// With each change of pace the rows keep their distance.

void Level11::enableSloMo()
{
    GVLevel::enableSloMo();
    savedMoveSpeed = Level11MoveSpeed;
    setMoveSpeed(Level11MoveSpeed + 0.5f);
    restartRowTimer(Level11MoveSpeed);
}

void Level11::disableSloMo()
{
    GVLevel::disableSloMo();
    setMoveSpeed(savedMoveSpeed);
    restartRowTimer(Level11MoveSpeed);
}

// The rocket races through half of the rows that are left, and makes the run one row longer.

void Level11::enableRocket()
{
    GVLevel::enableRocket();
    tiltTutorialShown = false;
    savedMoveSpeed = Level11MoveSpeed;
    setMoveSpeed(0.09f * Level11MoveSpeed);
    restartRowTimer(Level11MoveSpeed);
    rocketEndRowCount = course.obstaclesCreated + (Level11Course::finishRow - course.obstaclesCreated + 1) / 2;
    --course.obstaclesCreated;
    if (savedMoveSpeed <= normalSpeed)
        addObstaclesLayer();
    rocketFlame->setVisible(true);
}

void Level11::disableRocket()
{
    GVLevel::disableRocket();
    setMoveSpeed(savedMoveSpeed);
    restartRowTimer(Level11MoveSpeed);
    armRowsAhead();
    rocketFlame->setVisible(false);
}

// The hint: the river stands, and a phone shows the way round the next row until the player tilts.

const Level11Obstacles* Level11::nextRow() const
{
    for (const Level11Obstacles* row : rows()) {
        const float ahead = row->boundingBox().maxX() - deck->position().x;
        if (ahead > 0 && ahead < size().width)
            return row;
    }
    return nullptr;
}

void Level11::enableQuestion()
{
    GVLevel::enableQuestion();
    holdTimers();
    hold(riverBackground);

    const Level11Obstacles* row = nextRow();
    float upwards = 0.5f * size().height - deck->position().y;
    if (row->emptyLane == Level11Obstacles::comboLane)
        upwards = row->comboPlace;
    else if (row->emptyLane != POSITION_MIDDLE)
        upwards = row->emptyLane == POSITION_TOP ? 1 : -1;

    using namespace cue::phone;
    showTiltPicture(upwards == 0 ? cue::tiltForever({up, down, normal}) : cue::tilt(upwards > 0 ? up : down));
}
