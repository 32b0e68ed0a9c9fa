// What comes out of the bushes, and how the cats home in on Mox.

#include "GVSingleton.h"
#include "actors/MonsterCat.h"
#include "levels/Level20/Level20.h"

namespace {

// Two tags, so that a cat's run and its turn can go on at once: runOf looks up the one,
// followTheMox asks after the other.
constexpr int runTag = 5050, turnTag = 1234;
constexpr int runningBrains = 2;

}

void Level20::scheduleCats(float seconds)
{
    cancel(&Level20::addCats);
    every(seconds, &Level20::addCats);
}

void Level20::addCats()
{
    // Cats on their way count as well as eaten ones. With 20 to eat, 15 eaten and 5 running, no
    // more come.
    if (static_cast<int>(catsLayer->childCount()) + catsEaten >= catsToEat)
        return;
    // A touch on Mox clears this, and it stays cleared until the next spawn, whether that brings a
    // cat or a brain.
    shouldKillMox = true;
    playEffect("Common-SFX-catmeow.wav");
    const Vec2 place{size().width + 50, getRandomYForCats() * size().height};
    // The counter goes up for brains too. The spawn whose number is drawn brings a brain in place
    // of a cat.
    ++catsSpawned == level20BrainNumber ? addRunningBrain(place) : addCat(place);
}

int Level20::getRandomNumber()
{
    // From a base of 0 the first number is 5 to 9 and the next 10 to 14. The ranges do not
    // overlap, so a new number lies beyond the one just reached.
    brainSpawnBase += 5;
    return brainSpawnBase + randomNumber() % 5;
}

float Level20::getRandomYForCats() const
{
    return rowHeights[randomNumber() % rows];
}

void Level20::addRunningBrain(Vec2 place)
{
    // The second brain draws no new number. The counter has then reached the old one and only
    // climbs, so no third brain comes.
    if (++level20BrainsFromRight < runningBrains)
        level20BrainNumber = getRandomNumber();
    BrainsCommon* brain = BrainsCommon::create(size().width, place);
    brain->animateBrainIdle();
    brain->run(act::sequence(act::moveTo(10, {-0.15f * size().width, place.y}), act::removeSelf()));
    brainsLayer->add(brain);
}

void Level20::addCat(Vec2 place)
{
    MonsterCat* cat = MonsterCat::create();
    cat->setupInitialScale(1.5f * size().width);
    cat->setPosition(place);
    cat->setRotation(90);
    cat->animateWalk();
    cat->animateHead();
    setMotionSpeed(cat);
    catsLayer->add(cat);
}

// Their run

void Level20::setMotionSpeed(Node* cat)
{
    const bool hasRocket = isRocketActive || (isIntroBoosterSelected && startsWith(BoosterRocket));
    const int usualTime = GVSingleton::getRandomIntegerBetween(10, 13);
    // Seconds for the whole way. Slow motion goes before the rocket: with both, a new cat takes
    // 20, not 2.
    const int catRunTime = isSlowMotionActive ? 20 : hasRocket ? 2 : usualTime;
    const Vec2 end{0.15f * size().height, cat->position().y};
    cat->run(act::speed(act::moveTo(catRunTime, end), 1), runTag);
}

Speed* Level20::runOf(const Node* cat)
{
    return static_cast<Speed*>(cat->action(runTag));
}

// Factors multiply, so 0.5 followed by 2 brings a cat back to its former pace. Cats whose run is
// over are passed by.
void Level20::changeCatSpeed(float times)
{
    for (const Node* cat : cats())
        if (Speed* run = runOf(cat))
            run->setFactor(times * run->factor());
}

// Steering

/// The oldest cat has the say: while it turns or crosses the last column, none behind it begins a turn.
void Level20::followTheMox()
{
    if (isRocketActive)
        return;
    const std::vector<Node*> markers = markersLayer->children();
    for (Node* cat : cats()) {
        if (cat->isRunning(turnTag))
            return;
        const Rect whole = fullBoundingBox(cat);
        const Rect hindQuarter{whole.midX(), whole.y, whole.width / 2, whole.height / 2};
        for (int i = 0; i < std::ssize(markers); ++i) {
            if (!markers[i]->boundingBox().intersects(hindQuarter))
                continue;
            // The first markers are those of the last column. This leaves the whole method, not
            // just this cat, so the younger cats wait too.
            if (i < rows)
                return;
            // One row for each turn: with Mox in row 3 and the cat in row 0, the difference of 3
            // becomes 1.
            moveActionCat(cat, std::clamp(rowOf(moxRig) - rowOf(cat), -1, 1));
        }
    }
}

int Level20::rowOf(const Node* node) const
{
    const auto distance = [&](float row) { return std::abs(row * size().height - node->position().y); };
    // The nearest row counts, so a node between two rows still has one.
    return static_cast<int>(std::ranges::min_element(rowHeights, {}, distance) - rowHeights);
}

/// Without a direction it only keeps the cat from steering for as long.
void Level20::moveActionCat(Node* cat, int direction)
{
    // The pace is 0.12 window heights a second. At a height of 500 that is 60 points, and a
    // spacing of 90 would take 1.5 seconds.
    const float seconds = rowSpacing / (0.12f * size().height);
    Action* cross = act::moveBy(seconds, {0, static_cast<float>(direction * rowSpacing)});
    // The heading is 135 for a higher row, 45 for a lower one and 90 for none. The tag covers the
    // pause and the turn back as well, so no new turn begins before the cat runs straight again.
    cat->run(act::sequence(act::together(cross, act::rotateTo(0, 90 + 45 * direction)), act::wait(0.2f), act::rotateTo(0, 90)), turnTag);
}
