/*
 * Works out which red diamonds are misplaced and which winning tiles lack one, and lets the rocket
 * and the hint act on these two lists. The rocket sends diamonds through the air and moves their
 * mirrors as they land; the last to land ends it. The hint only shows the first such move with a
 * ghost and a hand, and changes nothing on the grid.
 */
#include "levels/Level21/Level21.h"

#include "actors/HandCommon.h"

// Only the rocket and the hint do anything here. Both work towards the winning tiles.

namespace {

constexpr int boosterZ = 11;
constexpr int ghostTag = 88999, handTag = 88899;

/// Shows a move again and again.
Action* moveLoop(Vec2 start, Vec2 way)
{
    // The way back is made unseen. It goes to a fixed place, so rounds of 1.6 seconds cannot
    // drift.
    return act::forever(act::sequence(act::moveBy(1, way), act::wait(0.5f), act::hide(), act::moveTo(0.1f, start), act::show()));
}

}

std::vector<Sprite*> Level21::emptyWinningTiles() const
{
    std::vector<Sprite*> found = winningTiles;
    std::erase_if(found, [](const Sprite* tile) { return tile->child(redTag); });
    return found;
}

std::vector<Sprite*> Level21::misplacedTiles() const
{
    std::vector<Sprite*> found = tiles;
    std::erase_if(found, [this](const Sprite* tile) { return !tile->child(redTag) || std::ranges::count(winningTiles, tile) > 0; });
    return found;
}

bool Level21::hasMoveToMake() const
{
    return !laserBeam->isInWinningState() && !emptyWinningTiles().empty();
}

bool Level21::acceptsBooster(GVBoosterType type) const
{
    // A hint is refused while another is shown, but a rocket may come during a hint. Other
    // boosters are left alone here.
    return !acts(type) || (hasMoveToMake() && (type == BoosterRocket || !isHintActive));
}

bool Level21::outlasts(GVBoosterType running, GVBoosterType coming) const
{
    // Rocket and hint replace each other, except while diamonds are in the air.
    return !acts(running) || !acts(coming) || flyingDiamonds > 0;
}

// The rocket: Mox rises, and half of the misplaced diamonds fly to their tiles.

void Level21::enableRocket()
{
    GVLevel::enableRocket();
    mox->stopActions();
    const Vec2 top{0.35f * size().width, size().height - 0.65f * fullBoundingBox(mox).height};
    mox->run(act::sequence(act::moveTo(1, top), act::call([this] { sendDiamonds(); })));
}

void Level21::sendDiamonds()
{
    const std::vector<Sprite*> sources = misplacedTiles(), targets = emptyWinningTiles();
    // Half, rounded up: 5 gaps send 3, and a single gap sends 1. There are as many red diamonds as
    // winning tiles, so each gap has a misplaced diamond and sources is long enough.
    flyingDiamonds = (static_cast<int>(targets.size()) + 1) / 2;
    for (int i = 0; i < flyingDiamonds; ++i) {
        Sprite* source = sources[i];
        Sprite* target = targets[i];
        source->removeChild(redTag);
        Sprite* arriving = addDiamond(target, redTag);
        // It is there from the start of the flight, so the target no longer counts as empty, but
        // it is not seen until the loose one arrives.
        arriving->setVisible(false);
        const auto land = [=, this] {
            arriving->setVisible(true);
            // Only now does the beam change. Until the landing it is still reflected by the source
            // tile, though the diamond has left it.
            moveMirror(source, target);
            if (--flyingDiamonds == 0)
                disableRocket();
        };
        addLooseDiamond(source->position(), boosterZ)->run(act::sequence(act::moveTo(1, target->position()), act::call(land), act::removeSelf()));
    }
}

void Level21::disableRocket()
{
    GVLevel::disableRocket();
    mox->stopActions();
    mox->run(act::moveTo(0.5f, moxFloorPosition()));
}

// The hint: a hand takes the ghost of a misplaced diamond to a winning tile, until the next touch.

void Level21::enableQuestion()
{
    GVLevel::enableQuestion();
    removeBoosterButtonAnimation(BoosterHint);

    // At the start of a run there is sure to be such a move: the right grid holds four red
    // diamonds but only three winning tiles.
    const Vec2 source = getTileForDiamondMisplaced()->position();
    const Vec2 target = getCorrectionTile()->position();
    Sprite* ghost = addLooseDiamond(source, boosterZ);
    ghost->setTag(ghostTag);
    ghost->setOpacity(128);
    ghost->run(moveLoop(source, target - source));
    addHintHand(source, target);
}

void Level21::addHintHand(Vec2 source, Vec2 target)
{
    HandCommon* hand = HandCommon::create();
    hand->setupInitialScale(size().width);
    hand->setVisible(true);
    const Size quarter = fullBoundingBox(hand).size() * 0.25f;
    const bool isOnTheRight = source.x > 0.5f * size().width;
    hand->setPosition(source + (isOnTheRight ? Vec2{-quarter.width, -quarter.height} : Vec2{quarter.width, 0}));
    hand->setRotation(isOnTheRight ? -45 : -135);
    // The same way and the same timing as the ghost's, so the two stay together.
    hand->run(moveLoop(hand->position(), target - source));
    room->add(hand, boosterZ, handTag);
}

void Level21::disableQuestion()
{
    GVLevel::disableQuestion();
    room->removeChild(ghostTag);
    room->removeChild(handTag);
}
