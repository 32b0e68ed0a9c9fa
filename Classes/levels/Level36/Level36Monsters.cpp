/*
 * Sends the monsters in, moves them, and settles what becomes of each. addObstacles makes one or
 * two and sets its own timer again, and an endless action carries them left. Each frame
 * updateMonsterState picks out those that have crossed a line: the rocket blows them up, otherwise
 * they are marked as gone and dive at the shielded hut, a brain or Mox. The outcome of such a dive
 * falls at its end, in monsterReachedBrain. obstacleCreationTime sets the pace of arrivals and
 * flights, and of much of the dives.
 */
#include "levels/Level36/Level36.h"

#include "GVSingleton.h"
#include "actors/BeeMonster.h"
#include "actors/BirdMonster.h"
#include "levels/shared/Effects.h"

namespace {

// Lets the flight be replaced without stopping the flapping.
constexpr int flightTag = 16001;
constexpr int blastZ = 100, blastTag = 78495;
constexpr float rocketKillLine = 0.7f;          // of the window

/// The way of a quarter interval, in the backdrop's pixels.
int drawStep(int destroyed)
{
    if (destroyed <= 15)
        return 50;
    return destroyed <= 30 ? GVSingleton::getRandomIntegerBetween(50, 57) : GVSingleton::getRandomIntegerBetween(55, 74);
}

void addBlast(Node* monster, float delay)
{
    effect::blast(monster, {.anchor = {0.5f, 0.6f}, .delay = delay, .z = blastZ, .tag = blastTag});
}

}

std::vector<Node*> Level36::liveMonsters() const
{
    // A copy, so that callers can mark or remove monsters while they go through it.
    std::vector<Node*> monsters = monsterLayer->children();
    std::erase_if(monsters, [](const Node* monster) { return monster->tag() == goneTag; });
    return monsters;
}

Node* Level36::leftmostMonster() const
{
    Node* leftmost = nullptr;
    // The search starts from the window's width, so monsters that are still beyond the right edge
    // don't count.
    for (Node* monster : liveMonsters())
        if (monster->position().x < (leftmost ? leftmost->position().x : size().width))
            leftmost = monster;
    return leftmost;
}

// They come

float Level36::obstacleCreationTime() const
{
    // The rocket's pace goes before slow motion when both are on.
    return isRocketActive ? 0.25f : isSlowMotionActive ? 1.5f : 0.75f;
}

void Level36::addObstacles()
{
    // The repeating timer isn't cancelled here, so monsters come again once Mox is free.
    if (moxGrabbed)
        return;
    const bool isBee = randomNumber() % 2 == 1;
    isBee ? addBee(false) : addBird(false);
    // After more than 15 destroyed, about half the time one of the other kind comes along.
    if (monstersDestroyed > 15 && randomNumber() % 200 >= 100)
        isBee ? addBird(true) : addBee(true);

    // At 14 and at 29 destroyed the next one takes three times as long, 2.25 seconds at the normal
    // pace.
    const bool isBreather = monstersDestroyed == 14 || monstersDestroyed == 29;
    // The timer is set anew each time, so a change of pace by a booster is taken up with the next
    // monster.
    cancel(&Level36::addObstacles);
    every((isBreather ? 3 : 1) * obstacleCreationTime(), &Level36::addObstacles);
    if (isRocketActive && monstersDestroyed >= rocketEndCount)
        disableRocket();
}

void Level36::addBee(bool second)
{
    addMonster(BeeMonster::create(), beeTag, second);
    playEffect("Common-SFX-BeeBuzzing2.mp3");
}

void Level36::addBird(bool second)
{
    addMonster(BirdMonster::create(randomNumber() % 2 == 1 ? BirdMonster::red : BirdMonster::blue), birdTag, second);
    playEffect("Common-SFX-bird2-low.mp3");
}

void Level36::addMonster(BoostedFlyer* monster, int tag, bool second)
{
    const auto [width, height] = size();
    monster->setupInitialScale(width);
    // Starts just outside the right edge. The second flies at 0.6, above the range of the first,
    // so the two don't overlap in height by chance.
    monster->setPosition(1.05f * width, second ? 0.6f * height : randomFloat(0.18f * height, 0.5f * height));
    monster->animateFlying();
    monsterLayer->add(monster, 0, tag);
    monsterMoveAction(monster);
}

void Level36::monsterMoveAction(Node* monster)
{
    // A step of 50 at the normal pace takes 0.1875 seconds, about 267 backdrop pixels a second.
    // Slow motion halves that, and the rocket makes it 800.
    const Vec2 step{-drawStep(monstersDestroyed) * levelBG->pictureScale(), 0};
    // Without this the old movement would go on and add to the new one.
    monster->stopAction(flightTag);
    monster->run(act::forever(act::moveBy(0.25f * obstacleCreationTime(), step)), flightTag);
}

void Level36::updateMonsterSpeed()
{
    for (Node* monster : liveMonsters())
        monsterMoveAction(monster);
}

/// They flap on the spot, and no more come.
void Level36::pauseActionsMonster()
{
    // Monsters already marked as gone aren't paused, so a dive under way still comes to its end.
    for (Node* monster : liveMonsters())
        monster->pause();
    cancel(&Level36::addObstacles);
}

void Level36::resumeActionsMonster()
{
    // Goes through all children, so one that was marked as gone during the pause is woken too.
    for (Node* monster : monsterLayer->children())
        monster->resume();
    every(obstacleCreationTime(), &Level36::addObstacles);
}

// They go

void Level36::updateMonsterState()
{
    if (moxGrabbed)
        return;
    // Counted after the loop, because countMonsters may start the win sequence.
    int blownUp = 0;
    for (Node* monster : liveMonsters()) {
        const float x = monster->position().x / size().width;
        if (isRocketActive && rocketsThrown > 0 && x < rocketKillLine) {
            playEffect(monster->tag() == birdTag ? "Common-SFX-bird1-low.wav" : "Common-SFX-BeeBuzzing1.mp3");
            monsterDeadAction(monster);
            ++blownUp;
        } else if (x < quarterLine) {
            // Marked at once, so that the next frame doesn't send it off a second time.
            monster->setTag(goneTag);
            monster->stopActions();
            if (isShieldActive || isPotionActive)
                monsterDeadActionForShield(monster);
            else if (brainsLeft() > 0)
                monsterMoveToBrainAction(monster);
            else
                monsterMoveToMoxAction(monster);
        }
    }
    if (blownUp > 0)
        countMonsters(blownUp);
}

void Level36::monsterDeadAction(Node* monster)
{
    monster->setTag(goneTag);
    effect::spinAway(monster, 0.2f);
    addBlast(monster, 0);
}

void Level36::monsterDeadActionForShield(Node* monster)
{
    const auto [width, height] = size();
    monster->run(act::sequence(
        act::moveTo(0.2f * obstacleCreationTime(), levelBG->moxPosition() + Vec2{0.1f * width, 0.06f * height}),
        act::wait(0.1f),
        act::together(act::scaleTo(0.3f, 0.6f), act::moveTo(0.3f, {1.1f * width, monster->position().y})),
        act::wait(0.1f),
        arrival(monster)));
    // At the normal pace the dash takes 0.2 * 0.75 = 0.15 seconds, so the blast comes as the
    // monster arrives.
    addBlast(monster, 0.15f);
}

void Level36::monsterMoveToBrainAction(Node* monster)
{
    const Vec2 pile = levelBG->moxPosition() - Vec2{0, 0.06f * size().height};
    monster->run(act::sequence(act::moveTo(0.1f * obstacleCreationTime(), pile), act::scaleTo(0.1f, 0.1f), act::wait(0.1f), arrival(monster)));
}

void Level36::monsterMoveToMoxAction(Node* monster)
{
    if (std::exchange(moxGrabbed, true))        // another has him, and this one stays where it is
        return;
    const auto [width, height] = size();
    const auto [x, y] = slingMox->position();
    const float swoop = 0.1f * obstacleCreationTime();
    const float grip = levelBG->moxPosition().y + 0.6f * slingMox->boundingBox().height;
    // The tag marks this monster as the carrier. The arrival is part of the tagged sequence, so
    // the tag is still found running when it asks.
    monster->run(act::sequence(act::moveTo(swoop, {x, grip}), act::moveTo(swoop, {-0.1f * width, grip}), act::wait(0.8f), arrival(monster)), grabTag);

    Action* fall = act::sequence(act::moveTo(0.2f, {x - 0.04f * width, y}), act::moveTo(0.3f, {x - 0.03f * width, -0.005f * height}));
    // He waits for the length of the first swoop, so he is grabbed when the monster reaches him.
    slingMox->run(act::sequence(act::wait(swoop), act::call([this] { showGrab(); }), fall), grabTag);
}

void Level36::showGrab()
{
    const float measure = levelBG->pictureScale();
    slingMox->setFrame(SpriteFrame::find("GVTSide_death.png"));
    slingMox->setScale(0.4f * measure);
    effect::blast(this, {.place = levelBG->moxPosition(), .scale = 0.6f * measure, .delay = 0.03f, .z = blastZ, .tag = blastTag});
}

Action* Level36::arrival(Node* monster)
{
    return act::call([=, this] {
        // Has to be asked before the monster is removed, which may end its actions and its life.
        const bool carriesMox = monster->isRunning(grabTag);
        monster->removeFromParent();
        monsterReachedBrain(carriesMox);
    });
}

/// What a monster that got through achieves is decided only now.
void Level36::monsterReachedBrain(bool carriesMox)
{
    // A booster that was started after the grab still saves him.
    if (carriesMox && (isShieldActive || isPotionActive || isRocketActive))
        rescueMox();

    if (isShieldActive || isPotionActive) {
        boosterShieldUsed();
    } else if (brainsLeft() > 0) {
        // Of two monsters diving for the last brain, the later one finds none and, with Mox not
        // grabbed, changes nothing.
        levelBG->removeBrain();
        playEffect("Level36-SFX-bam.mp3");
    } else if (moxGrabbed && !isRocketActive) {
        lose();
    }
}
