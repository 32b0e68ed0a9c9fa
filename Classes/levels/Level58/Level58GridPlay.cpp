/*
 * Plays a sub-level as a chain of timed actions on the board. startLevel runs a repeated collision
 * check beside the show, in which showMonsters calls itself monster by monster,
 * hideMonstersAndShowMox follows and startPlay opens the play. From then on taps or the rocket
 * move Mox by actions, and checkCollisions looks up his cell and goes to disarm, catchMox,
 * enterHut or the brain. The phase decides what may act: moveMox and the rocket's start and stop
 * do nothing unless it is playing.
 */
#include "levels/Level58/Level58Grid.h"

#include "levels/Level58/Level58.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int collisionCheckTag = 582;
constexpr int blastZ = 200, blastTag = 384749;
constexpr float cellSize = 192, cellGap = 6;    // the measure of Mox's pace, not of the cells

Action* flash(float fadeIn, float wait)
{
    return act::sequence(act::fadeIn(fadeIn), act::wait(wait), act::fadeOut(0.2f));
}

}

// The monsters show themselves and hide

float Level58Grid::seconds(Timing timing) const
{
    // A zero falls through: {1.5f, 0, 4} under the rocket gives 4 in slow motion and 1.5
    // otherwise.
    if (level->isRocketActive && timing.rocket > 0)
        return timing.rocket;
    return level->isSlowMotionActive ? timing.slow : timing.normal;
}

std::vector<Node*> Level58Grid::hiddenPieces() const
{
    std::vector<Node*> pieces = monsters;
    if (brainWaits)
        pieces.push_back(brain);
    return pieces;
}

void Level58Grid::startLevel()
{
    // A cell takes Mox about 0.2 seconds with the rocket and 0.4 on foot, so 0.1 between checks is
    // short enough to meet him in the cells he crosses.
    run(act::forever(act::sequence(act::call([this] { checkCollisions(); }), act::wait(0.1f))), collisionCheckTag);
    run(act::sequence(act::wait(2), act::call([this] {
        showMonsters(0);
        if (brainWaits)
            brain->run(act::fadeIn(seconds({1.5f, 0, 4})));
    })));
}

void Level58Grid::showMonsters(size_t next)
{
    if (next == monsters.size())
        return hideMonstersAndShowMox();
    monsters[next]->run(act::fadeIn(seconds({1.5f, 0.75f, 4})));
    // The times are asked anew for each monster, so a booster begun during the show changes the
    // rest. At normal speed three monsters begin at 2, 3 and 4 seconds, the fade-out at 6 and play
    // at 7.5.
    run(act::sequence(act::wait(seconds({1, 0.5f, 3})), act::call([=, this] { showMonsters(next + 1); })));
}

void Level58Grid::hideMonstersAndShowMox()
{
    phase = Phase::hiding;
    // Kept for both the fade and the wait after it, so that play begins as the fade ends even if a
    // booster changes in between.
    const float fading = seconds({1.5f, 0.75f, 3});
    run(act::sequence(act::wait(seconds({1, 0.5f, 5})), act::call([=, this] { runOnAll(hiddenPieces(), act::fadeOut(fading)); }),
                      act::wait(fading), act::call([this] { startPlay(); })));
}

void Level58Grid::startPlay()
{
    phase = Phase::playing;
    runOnAll({mox, hut}, act::fadeIn(seconds({1, 0, 0.5f})));
    // The rocket's flight leaves the clock stopped and an owed hint owed; stopRocketBooster
    // resumes the clock.
    if (level->isRocketActive)
        return moveMoxAlongPath();
    level->inGameTopBar->resumeTime();
    if (std::exchange(owesFreeHint, false))
        showHint();
}

void Level58Grid::showHint()
{
    const std::deque<Vec2> path = findPath(getMoxGridPos(), getGridPos(hut->position()));
    if (path.empty())                           // he is in the hut
        return;
    hand->setPosition(centerOf(path.front()));
    hand->animateTap(3);
}

// Mox walks and flies

float Level58Grid::pitch() const
{
    return cellSize * size().height / 1536 + cellGap;
}

void Level58Grid::moveMox(Vec2 point)
{
    if (phase != Phase::playing || mox->isAnimateWalk())
        return;
    // Comes before the checks, so a tap that sends him nowhere also takes the hint's hand away.
    level->disableQuestion();
    const Vec2 from = getMoxGridPos(), to = getGridPos(point);
    const bool isInLine = to.x == from.x || to.y == from.y;
    if (!isActive(to) || !isInLine || mox->position().distance(centerOf(to)) <= pitch() / 2)
        return;
    mox->animateWalk();
    goTo(centerOf(to), 0.25f, 0.4f, [this] { mox->stopAnimateWalk(); });
}

void Level58Grid::goTo(Vec2 point, float turnSeconds, float secondsPerCell, std::function<void()> arrived)
{
    const float duration = mox->position().distance(point) / pitch() * secondsPerCell;
    mox->run(act::rotateTo(turnSeconds, rotationTowards(point)));
    mox->run(act::sequence(act::moveTo(duration, point), act::call(std::move(arrived))));
}

/// Where he is. If he was fading in, he now shows in full.
void Level58Grid::stopMox()
{
    mox->stopActions();
    // The move's end, which would have done this, was dropped with the actions; without it moveMox
    // would ignore further taps.
    mox->stopAnimateWalk();
    rocketPath.clear();
    if (phase == Phase::playing)
        mox->setOpacity(255);
}

void Level58Grid::startRocketBooster()
{
    if (phase != Phase::playing)
        return;
    stopMox();
    moveMoxAlongPath();
}

void Level58Grid::moveMoxAlongPath()
{
    if (rocketPath.empty() && brainWaits)
        rocketPath = findPath(getMoxGridPos(), getGridPos(brain->position()));
    // Also reached when he already stands in the brain's cell, where the first search gives
    // nothing.
    if (rocketPath.empty())
        rocketPath = findPath(getMoxGridPos(), getGridPos(hut->position()));
    if (rocketPath.empty())
        return;
    goTo(centerOf(rocketPath.front()), 0.05f, 0.2f, [this] { moveMoxAlongPath(); });
    rocketPath.pop_front();
}

void Level58Grid::stopRocketBooster()
{
    if (phase != Phase::playing)
        return;
    stopMox();
    mox->setPosition(centerOf(getMoxGridPos()));
    level->inGameTopBar->resumeTime();
}

// What he stands on

void Level58Grid::checkCollisions()
{
    const Vec2 cell = getMoxGridPos();
    const auto met = std::ranges::find(monsters, cell, [this](const Node* monster) { return getGridPos(monster->position()); });
    if (met != monsters.end()) {
        playMonsterSound(*met);
        level->isPotionActive || level->isShieldActive ? disarm(*met) : catchMox(*met);
    } else if (hutExists(cell)) {
        enterHut();
    } else if (brainExists(cell)) {
        brainWaits = false;
        level->brainCollectAnimation(brain->position(), brain->rotation(), 0.1f);
    }
}

void Level58Grid::playMonsterSound(const Node* monster)
{
    constexpr const char* birds[] = {"Common-SFX-bird1.wav", "Common-SFX-bird2.mp3", "Common-SFX-bird3.mp3"};
    constexpr const char* bees[] = {"Common-SFX-BeeBuzzing1.mp3", "Common-SFX-BeeBuzzing2.mp3"};
    if (monster->tag() == mouth)
        GVLevel::playEffect("Level3-MonsterLaugh.mp3");
    else
        GVLevel::playEffect(monster->tag() == bee ? bees[randomNumber() % 2] : birds[randomNumber() % 3]);
}

void Level58Grid::addBangAnimation(Vec2 point)
{
    effect::blast(this, {.place = point, .width = 0.1f * size().width, .pace = {0.17f, 0.12f, 0.12f}, .z = blastZ, .tag = blastTag});
}

void Level58Grid::disarm(Node* monster)
{
    if (!level->isPotionActive) {
        addBangAnimation(mox->position());
        level->boosterShieldUsed();
    }
    monster->run(act::sequence(flash(1.3f, 1.5f), act::removeSelf()));
    // Out of the list at once, or the next check would meet it again.
    std::erase(monsters, monster);
    disarmedMonsters.emplace_back(monster);
}

/// Before the loss the player sees where they all were.
void Level58Grid::catchMox(Node* monster)
{
    // Before the phase changes, since stopMox shows him in full only while playing.
    stopMox();
    phase = Phase::caught;
    stopActions(collisionCheckTag);
    addBangAnimation(mox->position());
    level->lockPauseButton();
    monster->run(act::fadeIn(0.2f));
    // 0.5 + 1 + 1.3 + 0.2 make the 3 that is passed to lose.
    runOnAll(hiddenPieces(), act::sequence(act::wait(0.5f), flash(1, 1.3f)));
    level->lose(3);
}

void Level58Grid::enterHut()
{
    stopMox();
    phase = Phase::atHut;
    // Otherwise the check would enter the hut again before the fade is over.
    stopActions(collisionCheckTag);
    level->inGameTopBar->pauseTime();
    brainWaits = false;
    runOnAll({mox, hut}, act::fadeOut(1));
    run(act::sequence(act::wait(1), act::call([this] { level->hutReached(); })));
}
