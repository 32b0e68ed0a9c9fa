// What a round is made of: bumpers, a monster, and at times a brain.

#include "GVSingleton.h"
#include "actors/BeeMonster.h"
#include "actors/BirdMonster.h"
#include "actors/BrainsCommon.h"
#include "actors/Pterodactyl.h"
#include "levels/Level80/Level80.h"

namespace {

/// The first round in which each brain may come. The last one hangs from the pterodactyl.
constexpr int brainRounds[] = {2, 5, 8};
// Also the index of the pterodactyl's round in brainRounds.
constexpr int gridBrains = 2;

int randomBetween(int low, int high)
{
    return GVSingleton::getRandomIntegerBetween(low, high);
}

}

// The steps build on each other: the count decides whether a brain is due, the direction shapes
// the bumpers, the first bumper gives the monster its height, and the exit gives the brain its
// place.
void Level80::createSequence(std::optional<Kind> replayKind)
{
    // After resetSequence no monster is left, so disableRocket passes no verdict on the round
    // about to begin.
    if (isRocketActive && level80MonstersCreated == rocketEndCount)
        disableRocket();
    if (level80MonstersCreated == monstersToPass)
        return win();

    ++level80MonstersCreated;
    const int count = randomBetween(1, 3);
    monsterDirection = getRandomDirectionForMonster();
    // A grid brain needs the path of a single bumper, since getPositionForBrain looks straight up
    // or down from the first.
    placeBumpers(isGridBrainDue() ? 1 : count);
    addMonster(replayKind);
    checkAndAddBrain();
}

void Level80::resetSequence()
{
    resetAllBoxes();
    bumperLayer->removeChildren();
    if (monster)
        std::exchange(monster, nullptr)->removeFromParent();
    // A grid brain that was not collected goes with its round and does not return, as brainsPlaced
    // has already counted it.
    if (brainsPlaced <= gridBrains)             // the pterodactyl flies on
        brainLayer->removeChildren();
    verdict = Verdict::open;
    bumperHit = false;
}

// Bumpers

/// Each stands somewhere on the way from the one before it. None sends the monster out of its own box.
void Level80::placeBumpers(int count)
{
    // Two columns or more stay free on either side, so a later turn to the left or right has room.
    // With eight columns the choice runs from 2 to 5.
    firstBumper = {randomBetween(0, rows - 1), randomBetween(2, columns - 3)};
    Cell cell = firstBumper;
    MOVE_DIRECTION incoming = monsterDirection;
    // Bumpers 1 and 3 turn the monster up or down, bumper 2 to the side. Each overwrites the exit,
    // so the last one placed decides it.
    for (int bumper = 1; bumper <= count; ++bumper) {
        MOVE_DIRECTION turn;
        if (bumper == 2) {
            cell.row = getRandomRow(cell.row, incoming);
            turn = getRandomDirectionForMonster();
            exit = {cell.row, turn == MOVE_LEFT ? 0 : columns - 1};
        } else {
            if (bumper == 3)
                cell.column = getRandomColumn(cell.column, incoming);
            // Row 0 is the top. From the last row the way goes up, from row 0 down, and in between
            // a coin decides, so at least one box lies ahead.
            const bool goesUp = cell.row == rows - 1 || (cell.row > 0 && randomBetween(0, 1) == 0);
            turn = goesUp ? MOVE_UP : MOVE_DOWN;
            exit = {goesUp ? 0 : rows - 1, cell.column};
        }
        addBumper(turn, incoming, cell);
        incoming = turn;
    }
}

/// The picture slants like "/", and is struck from the upper left.
void Level80::addBumper(MOVE_DIRECTION outgoing, MOVE_DIRECTION incoming, Cell cell)
{
    Sprite* bumper = addPicture(bumperLayer, "Level80-bumper.png", 0, box(cell)->position(), box(cell)->pictureScale());
    bumper->setTag(outgoing);
    // Coming from the left and going up needs no flip. Flying up and leaving to the right needs
    // both: the way out flips x, the way in flips y.
    bumper->setFlippedX(outgoing == MOVE_RIGHT || incoming == MOVE_LEFT);
    bumper->setFlippedY(outgoing == MOVE_DOWN || incoming == MOVE_UP);
}

int Level80::getRandomRow(int row, MOVE_DIRECTION direction)
{
    // The range is never empty, because placeBumpers turns no monster up from row 0 or down from
    // the last row.
    return direction == MOVE_UP ? randomBetween(0, row - 1) : randomBetween(row + 1, rows - 1);
}

int Level80::getRandomColumn(int column, MOVE_DIRECTION direction)
{
    return direction == MOVE_LEFT ? randomBetween(0, column - 1) : randomBetween(column + 1, columns - 1);
}

Level80::MOVE_DIRECTION Level80::getRandomDirectionForMonster()
{
    return randomBetween(0, 1) == 0 ? MOVE_LEFT : MOVE_RIGHT;
}

// The monster

/// One that was caught comes again at the grid's edge; a new one flies in from outside the window.
void Level80::addMonster(std::optional<Kind> replayKind)
{
    const float width = size().width;
    // The kinds must have consecutive values from blueBird to bee for this draw.
    monsterKind = replayKind ? *replayKind : static_cast<Kind>(randomBetween(blueBird, bee));
    if (monsterKind == bee)
        monster = BeeMonster::create();
    else
        monster = BirdMonster::create(monsterKind == redBird ? BirdMonster::red : BirdMonster::blue);
    monster->setupInitialScale((monsterKind == bee ? 0.6f : 0.8f) * width);
    monster->setName(std::to_string(monsterKind));
    // Measured before the monster is placed or mirrored; checkShieldBirdCollision adds the current
    // position to it.
    monsterShape = fullBoundingBox(monster);
    monster->animateFlying();
    add(monster);

    // In a window 400 wide and flying right, a replayed monster starts at 40 and a new one at -60;
    // flying left, at 360 and 460.
    const float fromEdge = (replayKind ? 0.1f : -0.15f) * width;
    monster->setPosition(monsterDirection == MOVE_RIGHT ? fromEdge : width - fromEdge, box(firstBumper)->position().y);
    if (monsterDirection == MOVE_RIGHT)
        monster->setScaleX(-monster->scaleX());

    if (replayKind) {
        // Built before the scale is set to 0, because it reads the final scales here. The two axes
        // are separate since x is negative for a monster flying right.
        Action* growIn = act::together(act::scaleTo(1, monster->scaleX(), monster->scaleY()), act::rotateBy(1, 360));
        monster->setScale(0);
        // The flight starts only when the monster is fully grown.
        monster->run(act::sequence(growIn, act::call([this] { updateMonsterSpeed(); })));
    } else {
        updateMonsterSpeed();
    }
    if (isShieldActive)
        showShield(true);
    if (isPotionActive)
        showPotion(true);
}

// Brains

bool Level80::isGridBrainDue() const
{
    // The first test also keeps the index inside the table. A replay of round 2 brings no second
    // brain, as the next one waits for round 5.
    return brainsPlaced < gridBrains && level80MonstersCreated >= brainRounds[brainsPlaced];
}

void Level80::checkAndAddBrain()
{
    if (isGridBrainDue()) {
        ++brainsPlaced;
        BrainsCommon* brain = BrainsCommon::create(0.7f * size().width, getPositionForBrain());
        brain->animateBrainIdle();
        brainLayer->add(brain, 0, brainTag);
    } else if (brainsPlaced == gridBrains && level80MonstersCreated >= brainRounds[gridBrains]) {
        ++brainsPlaced;
        addPterodactyl();
    }
}

/// The first box after the only bumper.
Vec2 Level80::getPositionForBrain() const
{
    // A bumper in row 3 with the exit in row 0 puts the brain in row 2, on the monster's way out.
    return box({firstBumper.row + (exit.row <= firstBumper.row ? -1 : 1), exit.column})->position();
}

void Level80::addPterodactyl()
{
    const auto [width, height] = size();
    Pterodactyl* pterodactyl = Pterodactyl::create();
    pterodactyl->setupInitialScale(width);
    pterodactyl->animateFlying();
    pterodactyl->setPosition(1.25f * width, 0.15f * height);
    brainLayer->add(pterodactyl);

    const Rect whole = fullBoundingBox(pterodactyl);
    BrainsCommon* brain = BrainsCommon::create(1.2f * width, pterodactyl->position() + Vec2{0.16f * whole.width, -0.55f * whole.height});
    // The brain is a sibling of the pterodactyl, found by this name when tapped; it has no
    // brainTag, by which the monster's check looks.
    brain->setName(pterodactylBrainName);
    brainLayer->add(brain);

    Action* flight = act::sequence(act::moveTo(17, {-width, 0.15f * height}), act::removeSelf());
    // Each node runs its own action, so that one can be removed early while the other flies on.
    brain->run(flight->copy());
    pterodactyl->run(flight);
}
