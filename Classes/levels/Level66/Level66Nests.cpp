/*
 * Keeps the nests busy: a repeating timer puts birds, snakes and brains into free nests, and each
 * creature runs one action sequence that shows it, lets it wait and takes it away. nestState says
 * what holds a nest, and the creature's tag is that nest's number. cleanUpEmptyNest() compares the
 * two and gives back nests whose number no creature bears any more. The hand pauses and resumes
 * the traffic, and the rocket shortens its times.
 */
#include "levels/Level66/Level66.h"

#include "actors/BirdFriend.h"
#include "actors/BrainsCommon.h"

namespace {

// The number of used eggs at which each brain falls due. brainsAdded is the index, so the numbers
// have to rise.
constexpr int eggsForBrain[] = {2, 7, 11};

/// Seconds, but for `stay`, which multiplies the level's stay time.
struct BirdPace { float hop, pop, rest, stay; };
constexpr BirdPace usualBird{0.15f, 0.1f, 0.7f, 1.5f}, rocketBird{0.07f, 0.05f, 0.3f, 0.1f};

/// `stay` multiplies the time between two creatures.
struct SnakePace { float beat, stay; };
constexpr SnakePace usualSnake{0.1f, 1.4f}, rocketSnake{0.025f, 0.1f};

Action* popUp(float seconds, float scale)
{
    return act::sequence(act::scaleTo(seconds, 1.2f * scale), act::scaleTo(seconds, scale));
}

// The moves up and down cancel out and the scale returns to `scale`, so repeated hops leave the
// bird on its nest. A usual hop takes 0.15 + 0.15 + 0.075 + 0.7 = 1.075 seconds.
Action* hop(const BirdPace& pace, float scale, float height)
{
    const auto eased = [](Action* action) { return act::easeInOut(action, 2); };
    const auto turn = [&](float degrees) { return eased(act::rotateTo(pace.hop / 2, degrees)); };
    return act::sequence(
        act::together(eased(act::scaleTo(pace.hop, scale, 1.2f * scale)), turn(-5), turn(5), act::moveBy(pace.hop, {0, height})),
        act::together(eased(act::scaleTo(pace.hop, scale)), turn(5), turn(-5), act::moveBy(pace.hop, {0, -height})),
        turn(0),
        act::wait(pace.rest));
}

Action* sway(float beat)
{
    return act::sequence(act::rotateBy(beat, -5), act::rotateBy(beat, 5), act::rotateBy(beat, -5));
}

void snakeHissSound()
{
    GVLevel::playEffect("Level66-SnakeHiss.wav");
}

void sadBirdSound()
{
    GVLevel::playEffect("Level66-SadBird.mp3");
}

}

Vec2 Level66::correctedNestPosition(int nest) const
{
    return background->arrayIndexToNestPositon(nest) + Vec2{0, 0.0565f * size().height};
}

Vec2 Level66::correctedNestPositionBird(int nest) const
{
    return background->arrayIndexToNestPositon(nest) + Vec2{0, 0.08f * size().height};
}

// At least one nest must be empty, or the remainder is taken by zero. The callers of addBirds()
// and addMonster(), and checkAndAddBrain(), ask allNestsFull() first.
int Level66::getEmptyNest() const
{
    std::vector<int> empty;
    for (int nest = 0; nest < Level66BG::nestCount; ++nest)
        if (nestState[nest] == Nest::empty)
            empty.push_back(nest);
    return empty[randomNumber() % empty.size()];
}

// They come

void Level66::scheduleObstacles()
{
    // Replaces the running timer, so that the interval is worked out afresh after each creature
    // and when the rocket starts or ends.
    cancel(&Level66::addObstacles);
    every(obstacleCreationTime(), &Level66::addObstacles);
}

/// Never three of a kind in a row.
void Level66::addObstacles()
{
    // Comes before the test for full nests, because the brain may take the last free one.
    checkAndAddBrain();
    if (allNestsFull())
        return;
    // After two of a kind the other kind is forced: snake, snake gives a bird, and bird, bird
    // gives a snake. Otherwise chance decides. Brains do not count in the row.
    const bool isBird = lastObstacleKind == previousObstacleKind ? lastObstacleKind == Nest::snake : randomNumber() % 2 == 1;
    previousObstacleKind = std::exchange(lastObstacleKind, isBird ? Nest::bird : Nest::snake);
    if (isBird)
        addBirds();
    else
        addMonster();

    birdsHit < birdsToWin ? scheduleObstacles() : cancel(&Level66::addObstacles);
    if (isRocketActive && eggsUsed >= rocketEggTarget && birdsHit >= rocketBirdTarget)
        disableRocket();
}

Node* Level66::addBirds()
{
    const int nest = getEmptyNest();
    nestState[nest] = Nest::bird;
    BirdFriend* bird = BirdFriend::create(BirdFriend::second);
    bird->setupInitialScale(size().width);
    bird->setPosition(correctedNestPositionBird(nest));
    bird->animateBobbingHead();
    // The tag is what child(nest) looks for; without it cleanUpEmptyNest() would take the nest for
    // empty.
    birdLayer->add(bird, 0, nest);

    const BirdPace& pace = isRocketActive ? rocketBird : usualBird;
    // Read before the scale is set to 0, as the pop and the hops need the full size.
    const float scale = bird->scale();
    bird->setScale(0);
    bird->run(act::sequence(
        popUp(pace.pop, scale),
        act::wait(pace.pop),
        act::repeat(hop(pace, scale, 0.03f * size().height), 3),
        act::call(sadBirdSound),
        act::wait(stayTime() * pace.stay),
        act::call([bird] { bird->setName({}); }),       // no hand may freeze one that is half gone
        act::scaleTo(pace.pop, 0),
        leave(bird)));
    playEffect("Common-SFX-bird1.wav");
    return bird;
}

void Level66::addMonster()
{
    const int nest = getEmptyNest();
    nestState[nest] = Nest::snake;
    Sprite* snake = addPicture(snakeLayer, "Level66-Snake.png", 0, correctedNestPosition(nest), 0, {0.1f, 0.05f});
    snake->setTag(nest);

    const SnakePace& pace = isRocketActive ? rocketSnake : usualSnake;
    snake->run(act::sequence(
        popUp(pace.beat, measure()),
        sway(pace.beat),
        act::call(snakeHissSound),
        act::wait(obstacleCreationTime() * pace.stay + stayTime()),
        sway(pace.beat),
        act::scaleTo(pace.beat, 0),
        leave(snake)));
}

/// The rocket collects one whose time is up.
void Level66::checkAndAddBrain()
{
    // One brain at most for each tick. If no nest is free, brainsAdded stays as it is and the
    // brain is tried again at the next tick.
    const bool isDue = brainsAdded < std::ssize(eggsForBrain) && eggsUsed >= eggsForBrain[brainsAdded];
    if (!isDue || allNestsFull())
        return;
    const int nest = getEmptyNest();
    nestState[nest] = Nest::brain;
    ++brainsAdded;
    BrainsCommon* brain = BrainsCommon::create(size().width, correctedNestPositionBird(nest));
    brain->animateBrainIdle();
    brainLayer->add(brain, 0, nest);

    const auto collectForRocket = [=, this] {
        // Asked when the brain's time is up, so a rocket started after the brain appeared collects
        // it too.
        if (isRocketActive)
            brainCollectAnimation(correctedNestPosition(nest));
    };
    const float seconds = 1.6f * obstacleCreationTime() + (isRocketActive ? 0.9f : 0.1f);
    brain->run(act::sequence(act::wait(seconds), act::call(collectForRocket), leave(brain)));
}

// They go

Action* Level66::leave(Node* creature, const std::function<void()>& then)
{
    // The creature goes first, so that cleanUpEmptyNest() finds its nest without it. `then` is
    // copied into the action, which runs long after the caller's function object is gone.
    return act::call([=, this] {
        creature->removeFromParent();
        cleanUpEmptyNest();
        if (then)
            then();
    });
}

/// Also those whose creature is hit and still shows.
void Level66::cleanUpEmptyNest()
{
    for (int nest = 0; nest < Level66BG::nestCount; ++nest) {
        if (birdLayer->child(nest) || snakeLayer->child(nest) || brainLayer->child(nest))
            continue;
        // Frees the nest and reads what it held in one step, so each bird gets past this line only
        // once, however often the nests are gone through.
        if (std::exchange(nestState[nest], Nest::empty) != Nest::bird)
            continue;
        playEffect("Common-SFX-not_pos.mp3");
        if (isRocketActive)
            ++eggsUsed;
        if (eggsUsed >= birdsToWin)
            checkEndConditions();
    }
}

/// Brains, eggs and the birds' heads go on.
void Level66::pauseActionsMonster()
{
    for (const Layer* layer : {snakeLayer, birdLayer})
        for (Node* creature : layer->children())
            creature->pause();
    cancel(&Level66::addObstacles);
}

void Level66::resumeActionsMonster()
{
    snakeLayer->resumeAll();
    birdLayer->resumeAll();
    every(obstacleCreationTime(), &Level66::addObstacles);
}
