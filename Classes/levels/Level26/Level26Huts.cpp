/*
 * Fills the huts with monsters, birds and brains, and lets each dweller take itself away again. A
 * dweller goes into its kind's layer under the number of its hut, so the three layers together are
 * the record of which huts are taken, and removing the node is what frees the hut. addObstacles
 * chooses a monster or a bird and then sets the timer anew through restartObstacles; from there
 * the dweller runs its own sequence of appearing, staying and sinking.
 */
#include "levels/Level26/Level26.h"

#include "actors/BirdFriend.h"
#include "actors/BrainsCommon.h"
#include "actors/MonsterMouth.h"

namespace {

/// By hut: those on the left look to the right.
constexpr bool isBirdMirrored[Level26BG::hutCount] = {true, true, false, true, true, false, false, true, true, false};

/// Hides it, and gives the action that brings it out.
Action* popUp(Node* dweller)
{
    // Read before hiding, or the targets would be 0 too. The sign survives: a mirrored bird at x
    // scale -0.5 swells to -0.6 and settles at -0.5.
    const float x = dweller->scaleX(), y = dweller->scaleY();
    dweller->setScale(0);
    return act::sequence(act::scaleTo(0.1f, 1.2f * x, 1.2f * y), act::scaleTo(0.1f, x, y));
}

Action* sinkBack(std::function<void()> gone)
{
    return act::sequence(act::scaleTo(0.1f, 0), act::call(std::move(gone)));
}

Action* hop(const Node* bird)
{
    // Kept as numbers, so the hop returns to this scale whatever the bird's scale is when it runs.
    // The way up and the way down are equal, so repeated hops don't drift.
    const float x = bird->scaleX(), y = bird->scaleY();
    const float height = 0.03f * stage().windowSize().height;
    const auto eased = [](Action* action) { return act::easeInOut(action, 2); };
    const auto turn = [=](float degrees) { return eased(act::rotateTo(0.07f, degrees)); };
    return act::sequence(act::together(eased(act::scaleTo(0.15f, x, 1.2f * y)), turn(-5), turn(5), act::moveBy(0.15f, {0, height})),
                         act::together(eased(act::scaleTo(0.15f, x, y)), turn(5), turn(-5), act::moveBy(0.15f, {0, -height})),
                         turn(0), act::wait(0.7f));
}

}

// Huts

std::vector<Node*> Level26::dwellers(const Layer* layer)
{
    // A copy, so callers can remove dwellers from the layer while they loop over it.
    std::vector<Node*> found = layer->children();
    std::erase_if(found, isHit);
    return found;
}

std::vector<int> Level26::emptyHuts() const
{
    std::vector<int> huts;
    // A dweller that has been hit still holds its hut here until its node is removed, though
    // dwellers() leaves it out.
    for (int hut = 0; hut < Level26BG::hutCount; ++hut)
        if (!monstersLayer->child(hut) && !birdsLayer->child(hut) && !brainsLayer->child(hut))
            huts.push_back(hut);
    return huts;
}

int Level26::getEmptyHut() const
{
    const std::vector<int> huts = emptyHuts();
    // Needs at least one empty hut, since a remainder by zero is undefined. The callers that lead
    // here ask allHutsFull() first.
    return huts[randomNumber() % huts.size()];
}

int Level26::moveIn(Node* dweller, Layer* layer)
{
    const int hut = getEmptyHut();
    dweller->setPosition(correctedHutPosition(hut));
    layer->add(dweller, 0, hut);
    return hut;
}

// Monsters and birds

void Level26::restartObstacles()
{
    // The old timer goes first, so that the next one takes the current obstacleCreationTime(),
    // which gets shorter as hits add up.
    cancel(&Level26::addObstacles);
    if (!allMonstersCame())
        every(obstacleCreationTime(), &Level26::addObstacles);
}

void Level26::addObstacles()
{
    if (allHutsFull())
        return;
    // The first dweller is a monster, and after two birds in a row a monster must follow, which
    // sets birdsInARow back to 0.
    const bool isBird = monstersCreated > 0 && randomNumber() % 2 == 1 && birdsInARow < 2;
    birdsInARow = isBird ? birdsInARow + 1 : 0;
    isBird ? addFriendBird() : addMonster();
    restartObstacles();
    if (isRocketActive && monstersCreated >= rocketEndCount)
        disableRocket();
}

void Level26::addMonster()
{
    ++monstersCreated;
    showMonstersLeft();
    MonsterMouth* monster = MonsterMouth::create();
    scaleMonster(monster);
    monster->animateMouth();
    monster->setHelmetVisibility(true);
    moveIn(monster, monstersLayer);
    // Runs for a monster that was not hit: whack stops this sequence and counts the hit itself.
    const auto gone = [=, this] {
        monster->removeFromParent();
        monsterSank();
    };
    // With a creation time of 1 second it stays for 1.3 seconds plus the extra time, so it is
    // still up when the next one is due.
    monster->run(act::sequence(popUp(monster), act::wait(1.3f * obstacleCreationTime() + extraStayTime()), sinkBack(gone)));
}

void Level26::scaleMonster(Node* monster) const
{
    static_cast<MonsterMouth*>(monster)->setupInitialScale(0.68f * size().width);
}

void Level26::monsterSank()
{
    if (isRocketActive) {
        playEffect("Common-SFX-itemgot.wav");
        countHit();
    }
    checkEndConditions();
}

void Level26::addFriendBird()
{
    BirdFriend* bird = BirdFriend::create(BirdFriend::second);
    bird->setupInitialScale(0.98f * size().width);
    // Has to come after the initial scale is set and before popUp reads the scale, sign included.
    if (isBirdMirrored[moveIn(bird, birdsLayer)])
        bird->setScaleX(-bird->scaleX());
    const auto gone = [=] {
        bird->removeFromParent();
        playEffect("Common-SFX-bird2.mp3");
    };
    // Built in its own statement because C++ leaves open in which order the arguments of one call
    // are evaluated, and popUp sets the scale to 0.
    Action* hops = act::repeat(hop(bird), 3);   // measured before it hides
    bird->run(act::sequence(popUp(bird), act::wait(0.1f), hops, act::wait(extraStayTime()), sinkBack(gone)));
    playEffect("Common-SFX-bird1.wav");
}

// Brains

void Level26::checkAndAddBrain()
{
    // 3 hits make one brain due and 20 make two. If the huts are full, brainsGiven stays as it
    // was, so a later call tries again.
    const int due = monstersHit >= 20 ? 2 : monstersHit >= 3 ? 1 : 0;
    if (due <= brainsGiven || allHutsFull())
        return;
    brainsGiven = due;
    BrainsCommon* brain = BrainsCommon::create(size().width);
    brain->animateBrainIdle();
    moveIn(brain, brainsLayer);
    // A brain that nobody tapped just disappears, but during a rocket, when it leaves by itself,
    // it counts as found.
    const auto gone = [=, this] {
        brain->removeFromParent();
        if (!isRocketActive)
            return;
        inGameTopBar->newBrainFound();
        playEffect("Common-SFX-brainpickup.wav");
    };
    brain->run(act::sequence(act::wait(1.6f * obstacleCreationTime()), act::call(gone)));
}
