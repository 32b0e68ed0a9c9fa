/*
 * Turns a tap into a jump and follows it to a rock, the shore or the water. The rock's angle is
 * compared with the headings of its neighbours: a hit goes through moveMoxToRock and jump to land,
 * which starts the next rock turning, and a miss goes through moveMoxToWater to a win or to
 * drowning. The rocket uses the same jumps, since land hands over to rocketOnwards. Taps count
 * only while phase says that Mox stands.
 */
#include "levels/Level8/Level8.h"

namespace {

constexpr int turnTag = 89212;
constexpr int firstRockAtTheShore = 20;
constexpr float shoreTolerance = 55;            // degrees to either side

}

// Where a tap takes him

bool Level8::onTouchBegan(const Touch&)
{
    hand->stopAnimateTap();
    if (standsOnRock() && !isRocketActive)
        checkMoxMovePossibility();
    return true;
}

void Level8::checkMoxMovePossibility()
{
    const float degrees = currentRock()->getRockRotation();
    const std::vector<int>& neighbours = currentRock()->neighbours;
    logLine("ROCK ID :::: %d and rock rotation %f", currentRockId, degrees);
    size_t first = 0;
    while (first < neighbours.size() && pond::degreesApart(degrees, headingTo(rock(neighbours[first]))) >= toleranceFor(first))
        ++first;

    if (first < neighbours.size())
        jumpToNeighbour(first);
    else
        moveMoxToWater(currentRockId >= firstRockAtTheShore && pond::degreesApart(degrees, 0) < shoreTolerance);
    // The jump has already changed phase, so disableQuestion does not set the rock turning again.
    if (isHintActive)
        disableQuestion();
}

float Level8::headingTo(const Level8Rock* other) const
{
    return -pond::PointToDegree(other->position() - currentRock()->position());
}

/// Degrees to either side, for the neighbour at this index. One that lies almost along an axis is easier to hit.
float Level8::toleranceFor(size_t neighbour) const
{
    // Rock 15 to 17 and rock 12 to 15. These are indices into the table's lists, so reordering
    // those moves the exception to another rock.
    if ((currentRockId == 15 && neighbour == 0) || (currentRockId == 12 && neighbour == 1))
        return 55;
    const Vec2 way = rock(currentRock()->neighbours[neighbour])->position() - currentRock()->position();
    const float across = std::abs(way.x), upright = std::abs(way.y);
    // From rock 6, rock 11 is only 0.02 of the height off, which gives 45; rock 10 is 0.31 across
    // and 0.22 up, which gives 30.
    const bool isAlongAnAxis = across >= upright ? upright < 0.1f * size().height : across < 0.15f * size().width;
    return isAlongAnAxis ? 45 : 30;
}

// Jumps

void Level8::jumpToNeighbour(size_t neighbour)
{
    const int id = currentRock()->neighbours[neighbour];
    mox->setRotation(headingTo(rock(id)));
    moveMoxToRock(id);
}

void Level8::moveMoxToRock(int id)
{
    stopRotationonRock();
    phase = isRocketActive ? Phase::carried : Phase::jumping;
    ++jumpCount;
    checkAndAddBrain();
    previousRockId = std::exchange(currentRockId, id);
    const Vec2 target = onScreen(currentRock());
    const float ownWay = adjustBackgroundAndMox(target);
    jump(act::moveTo(isRocketActive ? 0.29f : 0.25f, {mox->position().x + ownWay, target.y}), [this] { land(); });
}

/// Scrolls so that Mox keeps his x on the screen, as far as the world reaches. Answers the rest, which he must go himself.
float Level8::adjustBackgroundAndMox(Vec2 target)
{
    const float way = target.x - mox->position().x;
    const float from = world->position().x;
    // In a window of 1000 with a world of 2000, from -900 and with a way of 300, this stops at
    // -1000: world moves by 100 and Mox goes the other 200.
    const float to = std::min(0.0f, std::max(from - way, size().width - background->size().width));
    world->stopActions();
    world->run(act::easeIn(act::moveTo(isRocketActive ? 0.05f : scrollSeconds, {to, 0}), 1.5f));
    return way + to - from;
}

/// He goes where he looks, which is along the arrow.
void Level8::moveMoxToWater(bool reachedShore)
{
    constexpr float seconds = 0.2f;
    stopRotationonRock();
    phase = Phase::overWater;
    previousRockId = currentRockId;
    // Rotation is clockwise and the angle for cos and sin is counter-clockwise, hence the minus:
    // at 30 he goes right and down.
    const float radians = toRadians(-static_cast<int>(mox->rotation()) % 360);
    const Vec2 way = Vec2{size().width * std::cos(radians), size().height * std::sin(radians)} * (reachedShore ? 0.23f : 0.12f);
    if (reachedShore) {
        jump(act::moveBy(seconds, way), [] {});
        win(seconds);
    } else {
        jump(act::moveBy(seconds, way), [this] { moxDrowning(); });
    }
}

void Level8::jump(Action* move, std::function<void()> landed)
{
    const float half = move->duration() / 2;
    Action* bounce = act::sequence(act::scaleBy(half, 1.25f), act::scaleTo(half, moxScale));
    playEffect("Common-SFX-jump2.wav");
    mox->stopActions();
    mox->run(act::sequence(act::together(move, bounce), act::call(std::move(landed))));
}

void Level8::land()
{
    currentRock()->playWaterWaves();
    currentRock()->setRotationRock(mox->rotation());
    if (Node* brain = brainsLayer->child(currentRockId))
        takeBrain(brain);
    startRotation();
    // Last, because startRotation sets phase to standing and the rocket's next jump must set it to
    // carried again.
    if (isRocketActive)
        rocketOnwards();
}

void Level8::moxDrowning()
{
    phase = Phase::drowning;
    playEffect("Common-SFX-landsinwater.wav");
    mox->run(act::scaleTo(0.25f, 0));
    loseUnlessSaved(0.75f, [this] { save(); });
}

// His rock

/// He stands on it from now on.
void Level8::startRotation()
{
    logLine("CurrentRock id is %d", currentRockId);
    phase = Phase::standing;
    if (shieldSpent)
        disableShield();
    stopRotationonRock();
    // A blue rock answers 0.24 seconds for 0.4; Mox turns at the answered pace, or the two would
    // drift apart.
    const float quarterTurn = currentRock()->startRotation(isRocketActive ? 0.2f : isSlowMotionActive ? 0.9f : 0.4f);
    mox->setRotation(currentRock()->getRockRotation() + Level8Rock::arrowDegrees);
    mox->run(act::forever(act::rotateBy(quarterTurn, 90)), turnTag);
}

void Level8::stopRotationonRock()
{
    currentRock()->stopRotation();
    mox->stopAction(turnTag);
}
