/*
 * Builds the pond and runs the rounds of feeding. Each step looks whether all alligators are fed;
 * if so, the old ones swim off to the left, come back hungry from the right, and one more joins
 * them, until six have been fed. A slot in gators stands for an alligator throughout, while its
 * node is replaced each round. roundChange holds back the next check until everybody is back.
 */
#include "levels/Level17/Level17.h"

#include "levels/Level17/Level17Pond.h"

namespace {

// One for each alligator in each round: 2 + 3 + 4 + 5 + 6.
constexpr int fishToGive = 20;
constexpr int firstSpeed = 100, speedPerRound = 25;
constexpr float highestRow = 0.9f;              // of the window: on a long phone the sixth would lie above it

// Measures an actor that is never added to the scene, so sizes are known before the first one
// appears.
template <class Actor>
Size sizeOf(float referenceWidth)
{
    Actor* actor = Actor::create();
    actor->setupInitialScale(referenceWidth);
    return fullBoundingBox(actor).size();
}

}

bool Level17::init()
{
    if (!GVLevel::init())
        return false;
    sheets().add("Level17-Background.plist");

    Backdrop* pond = Backdrop::create("Level17_Background.png");
    pond->stretchOverWindow();
    add(pond, 1, 88);
    Level17Waves* waves = Level17Waves::create();
    waves->setSpeed(5.8f);
    waves->startMovement();
    add(waves, 2, 82);
    add(Level17Shrubbery::create(), 10, 85);
    add(gatorLayer = Layer::create(), 6);
    add(monsterLayer = Layer::create(), 8);
    add(brainLayer = Layer::create(), 9);

    // Read after stretchOverWindow(), which settles the scale that the model below is measured at.
    bgScale = {pond->scaleX(), pond->scaleY()};
    Alligator* model = Alligator::create();
    model->setScale(bgScale.x / 2, bgScale.y / 2);
    probe = fullBoundingBox(model).size();
    monsterSize = sizeOf<MonsterRed>(size().width);
    monsterBrainReach = sizeOf<BrainsCommon>(1.5f * size().width);
    return true;
}

// The run

void Level17::levelStart()
{
    GVLevel::levelStart();
    playStarted = tapsLocked = roundChange = false;
    gatorsLeft = fishToGive;
    gatorSpeed = firstSpeed;
    brainStage = 0;
    addNewGator(0);
    addNewGator(1);
    setCounterText("Gators Left", gatorsLeft);
    // The alligators must be in place by now, because the monster looks for a spot clear of them.
    // As playStarted is still false, its first try stays near the left edge.
    addRedMonsterAtNewLocation();
    after(1, &Level17::showInitialTutorial);
}

void Level17::clearRun()
{
    for (Layer* layer : {gatorLayer, monsterLayer, brainLayer})
        layer->removeChildren();
    // The layers hold the nodes; these are plain pointers to them and must go at the same time.
    gators.clear();
    monster = nullptr;
}

void Level17::levelWon()
{
    disableAllBoosters();
    GVLevel::levelWon();
}

void Level17::levelLost()
{
    playEffect("Common-SFX-LevelLose.mp3");
    disableAllBoosters();
    GVLevel::levelLost();
}

void Level17::update(float)
{
    if (isDecided())
        return;
    checkIfGatorNeedsNewMovement();
    checkIfAllGatorsFed();
    checkForIntroducingNewBrain();
    checkGatorMonsterOverlap();
}

// The rounds

/// Into the next slot, or in place of one that has swum off.
void Level17::addNewGator(int slot)
{
    logLine("Inside, addNewGator()");
    const auto [width, height] = size();
    Alligator* node = Alligator::create();
    node->setupInitialScale(0.8f * width);
    const float y = std::min(0.2f * height + (0.5f + slot) * fullBoundingBox(node).height, highestRow * height);
    node->setPosition(width, y);
    node->setupHeadUnderWater();
    gatorLayer->add(node);
    showBoostersOn(node);
    // This can move the whole vector, so keep a slot number across a call, not a reference to a
    // Gator.
    gators.resize(std::max(gatorCount(), slot + 1));
    gators[slot] = {node};

    // In a window 568 wide x lies from 113 to 498. The swim takes the same time wherever it ends:
    // 284 / 500, or 0.57 seconds, in the first round.
    const float x = static_cast<int>(0.2f * width) + randomNumber() % static_cast<int>(0.68f * width);
    swimTo(slot, {x, y}, dashSeconds(0.5f * width));
    logLine("Exiting, addNewGator()");
}

/// Those that swim off still count as fed: during a round change a fed newcomer would end the next round, too.
void Level17::checkIfAllGatorsFed()
{
    logLine("Inside, checkIfAllGatorsFed()");
    if (!roundChange && std::ranges::count(gators, Belly::fed, &Gator::belly) == gatorCount())
        gatorCount() < mostGators ? changeRound() : win();
    logLine("Exiting, checkIfAllGatorsFed()");
}

void Level17::changeRound()
{
    animateText("Speeding Up!");
    roundChange = true;
    // Raised before anybody leaves, so that the way out and the way back already use the new
    // speed.
    gatorSpeed += speedPerRound;

    float longest = 0;
    for (int slot = 0; slot < gatorCount(); ++slot)
        longest = std::max(longest, swimOff(slot));
    // Added after the loop, or the newcomer would be sent off as well.
    addNewGator(gatorCount());
    // Out and back follow each other, so their times add up, with a tenth to spare. At speed 125
    // and width 568, from x = 400: 1.1 * (0.45 + 0.64) is about 1.2 seconds.
    run(act::sequence(act::wait(1.1f * (dashSeconds(0.5f * size().width) + longest)), act::call([this] { endRoundChange(); })));
}

float Level17::swimOff(int slot)
{
    Alligator* node = gators[slot].node;
    node->stopActions(moveTag);
    // Marks it as leaving, so that the monster no longer turns it round and enableRespawn() gives
    // it no new course.
    node->setTag(leavingTag);
    node->setRotation(0);
    gators[slot].heading = left;

    const auto comeBackHungry = [=, this] {
        // The monster clears the right half before the newcomer enters there. Its search goes
        // through all slots, so it runs while this one still has its node.
        moveMonsterFromRightHalf();
        node->removeFromParent();
        addNewGator(slot);
    };
    const float seconds = dashSeconds(std::max(0.0f, node->position().x));
    node->run(act::sequence(act::moveTo(seconds, {-fullBoundingBox(node).width, node->position().y}), act::call(comeBackHungry)));
    return seconds;
}

void Level17::endRoundChange()
{
    roundChange = false;
    if (!isRocketActive)
        return;
    // With 20 fish left the rocket may toss 10: rounds of 2, 3 and 4 leave 1, too few for the
    // round of 5. At 0 the toss below only schedules the rocket's end.
    if (rocketFishLeft < gatorCount())          // it begins no round that it cannot finish
        rocketFishLeft = 0;
    tossRocketFish();
}
