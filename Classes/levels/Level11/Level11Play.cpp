/*
 * Steers the raft by tilt, drifts the rows towards it and settles what they meet. Each update
 * moves a row, checks its pieces against the raft and only then looks at the finish; changes of
 * pace follow after the loop. Level11MoveSpeed, the seconds for a quarter of the window, drives
 * rows, water and steering alike, so a smaller number is faster. Rows come from a timer that has
 * its own interval and must be restarted to follow a new speed.
 */
#include "levels/Level11/Level11.h"

#include "GVSoundManager.h"
#include "GVStorage.h"
#include "levels/shared/Effects.h"

namespace {

constexpr float deadZone = 0.075f;              // g
constexpr int rowsPerSpeedUp = 13;
/// Width over height. In a window longer than this a row has left the raft behind before its combo's coin gets there.
constexpr float longWindow = 1.85f;

}

// Tilt

void Level11::onAcceleration(Vec2 gravity)
{
    const float delta = tilt.read(gravity).y;
    if (std::abs(delta) <= deadZone || isDecided() || isHintNew())
        return;
    // Only a tilt beyond the dead zone ends the hint, and the same reading already moves the raft.
    if (isHintActive)
        disableQuestion();
    moveCraft(0.68 * delta);
}

void Level11::moveCraft(double amount)
{
    const double craftBottomLimit = 0.75 * craftBox().height;
    const double craftTopLimit = size().height - craftBottomLimit;
    // Steering quickens with the river: at picture scale 1 an amount of 0.1 moves the raft 3
    // points at speed 1 and 6 at speed 0.5.
    const double y = deck->position().y + 30 / Level11MoveSpeed * riverBackground->pictureScale() * amount;
    deck->setY(static_cast<float>(std::clamp(y, craftBottomLimit, craftTopLimit)));
}

// Rows

void Level11::update(float seconds)
{
    for (Level11Obstacles* row : rows()) {
        // Asked again for each row, since the row before may have ended the run.
        if (isDecided())
            return;
        row->drift(0.25f * size().width / Level11MoveSpeed * seconds);
        checkRow(row);
        if (!isRocketActive)
            row->removeWhenGone();
        if (row->isFinishLine && row->position().x <= 0.25f * size().width)
            reachFinishLine();
    }
    // Both calls can change the speed; inside the loop, rows of the same step would drift by
    // different distances.
    updateMoveSpeed();
    if (isRocketActive && course.obstaclesCreated >= rocketEndRowCount)
        disableRocket();
}

void Level11::setMoveSpeed(float seconds)
{
    Level11MoveSpeed = seconds;
    riverBackground->setSpeed(seconds);
}

void Level11::restartRowTimer(float speed)
{
    // Without the cancel two timers would add rows. 3.2 * speed seconds at a quarter window per
    // speed seconds keeps rows 0.8 of a window apart at any speed.
    cancel(&Level11::addObstaclesLayer);
    every(3.2f * speed, &Level11::addObstaclesLayer);
}

void Level11::addObstaclesLayer()
{
    if (!course.finishLineDisplayed)
        rowLayer->add(Level11Obstacles::create(course, riverBackground->pictureScale()));
}

void Level11::updateMoveSpeed()
{
    const int count = course.obstaclesCreated;
    // This runs in every step while the count stands at 13, 26 and so on, so the last count used
    // is kept to speed up once. The row timer isn't restarted here: from speed 1 to 0.85 the gap
    // grows from 0.8 to about 0.94 of the window.
    if (count == 0 || count % rowsPerSpeedUp != 0 || count == lastSpeedUpRowCount || Level11MoveSpeed <= 0.3f)
        return;
    lastSpeedUpRowCount = count;
    setMoveSpeed(Level11MoveSpeed - 0.15f);
    animateText("Speeding Up!");
}

void Level11::reachFinishLine()
{
    riverBackground->stopMovement();
    deck->run(act::moveBy(0.5f, {0.65f * size().width, 0}));
    win(0.5f);
}

// What the raft meets

void Level11::checkRow(Level11Obstacles* row)
{
    const Rect raft = craftBox();
    const bool isAlongside = row->boundingBox().intersects(raft);
    const bool offersLate = size().width > longWindow * size().height && row->position().x < raft.minX();
    if (!isAlongside && !offersLate)
        return;
    for (Node* piece : row->children()) {
        // Once the row's box has passed, only a coin or brain that is not yet behind the raft
        // still counts; obstacles no longer hit.
        const bool isStillToCome = Level11Obstacles::isPickup(piece) && row->obstacleBoundingBox(piece).maxX() >= raft.minX();
        if (!isAlongside && !isStillToCome)
            continue;
        if (isRocketActive && piece->tag() != OBSTACLE_BRAIN)
            sweepPiece(piece);
        else
            checkObstacleCollsion(row, piece);
    }
}

void Level11::checkObstacleCollsion(Level11Obstacles* row, Node* piece)
{
    const Rect box = row->obstacleBoundingBox(piece);
    const bool isTouched = box.intersects(craftBox());
    switch (piece->tag()) {
    case OBSTACLE_FINISH_LINE:
        break;
    case OBSTACLE_BRAIN:
        if (isTouched || (isRocketActive && box.x < 0.5f * size().width)) {
            piece->removeFromParent();
            brainCollectAnimation(deck->position());
        }
        break;
    case OBSTACLE_COIN:
        if (isTouched) {
            piece->removeFromParent();
            flyCoin({});
        }
        break;
    default:
        // Combo pieces have no tag and land here too. The first touch disarms the whole row, so
        // neighbouring rocks can't cost a shield and then the run.
        if (isTouched && std::exchange(row->canCollide, false))
            checkLoseBoosters();
    }
}

/// The rocket clears the whole width of the river just ahead of the raft.
void Level11::sweepPiece(Node* piece)
{
    const Vec2 place = piece->parent()->pointToWorld(piece->position());
    const float ahead = place.x - deck->position().x;
    if (ahead <= 0 || ahead >= craftBox().width)
        return;
    // The place was taken before the removal, as the piece needs its parent for it.
    if (piece->tag() == OBSTACLE_COIN)
        flyCoin(place);
    piece->removeFromParent();
}

/// By way of the raft, if it comes from elsewhere.
void Level11::flyCoin(std::optional<Vec2> from)
{
    const Rect raft = craftBox();
    // Halfway from the raft's centre to its upper right corner.
    const Vec2 onRaft = raft.center() + Vec2{raft.width, raft.height} * 0.25f;
    const std::optional<Vec2> via = from ? std::optional(onRaft) : std::nullopt;
    effect::flyingCoin(this, {.place = from.value_or(onRaft), .via = via, .z = craftZ - 1}, onArrival([this] {
        playEffect("Common-SFX-not_pos.mp3");
        GVStorage::incrementCoinCount(1);
        setCounterText("Coins Gained", ++coinsCollected);
    }));
}

void Level11::checkLoseBoosters()
{
    GVSoundManager::getInstance()->playHitObstacleSound();
    // The potion is asked first, so a hit during it doesn't use up the shield.
    if (!isPotionActive)
        isShieldActive ? boosterShieldUsed() : lose();
}
