/*
 * Turns a drag into a chain and has it judged on release. Touches are mapped to cells by the board
 * and pass through checkIfLocationMissedPreviously and addToSelection into the selection, with
 * chainPoints as its drawn counterpart. The release leads to rewardChain, punishChain or neither,
 * and endDrag then clears the state and lets the monster's timer run again. The hand shares this
 * input: while path holds cells, moves select nothing.
 */
#include "levels/Level54/Level54.h"

namespace {

constexpr int handTag = 12001, handZ = 84;
constexpr int mostBrains = 3;
constexpr ColorF dragged{1, 1, 1, 0.85f};

}

// The finger

bool Level54::onTouchBegan(const Touch& touch)
{
    if (monsterHealth < 1 || !finger.press(touch))
        return false;
    cancel(&Level54::monsterHitMox);
    const bool endsHand = !path.empty() && (!isHintActive || board->boxOf(path.front()).contains(touch.location));
    // This empties path, so the touch that ends the hand can also start a chain just below.
    if (endsHand)
        disableQuestion();
    if (path.empty() && !isRocketActive)
        for (const int cell : board->cellsAt(touch.location, 10))
            addToSelection(cell);
    // Set after the selecting, because adding an alike cell clears the flag.
    lastStepUndone = endsHand;                  // a mere tap at the hand is no chain
    return true;
}

void Level54::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch) || !path.empty() || isRocketActive)
        return;
    const Cells met = board->cellsAt(touch.location, 8);
    if (!met.empty() && (selection.empty() || met.front() != selection.back()))
        checkIfLocationMissedPreviously(met.front());
    // drawLine reads the last point while the finger is down, so it needs at least one.
    if (!chainPoints.empty())
        drawLine(dragged);
}

void Level54::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch))
        return;
    // Judged before endDrag, which empties the selection. A drag that selected nothing is neither
    // rewarded nor punished.
    if (!selection.empty())
        checkWhetherToCommitSequenceSelection();
    endDrag();
}

void Level54::onTouchCancelled(const Touch& touch)
{
    if (!finger.cancel(touch))
        return;
    markLayer->clear();
    endDrag();
}

void Level54::endDrag()
{
    selection.clear();
    chainPoints.clear();
    chainBroken = false;
    // Leaves the red or yellow line up for 0.2 seconds. A new line stops this action in drawLine,
    // or it would be wiped as well.
    markLayer->run(act::sequence(act::wait(0.2f), act::call([this] { markLayer->clear(); })));
    restartAttackTimer();
}

// The chain

/// A jump over a cell drops what was selected.
void Level54::checkIfLocationMissedPreviously(int cell)
{
    // Once the chain is broken, by a jump or another kind, steps are added without a test for
    // nearness until endDrag; the release then looks only at the number and the kinds.
    if (selection.empty() || chainBroken || std::ranges::count(Level54Board::getNeighbours(selection.back()), cell) > 0)
        return addToSelection(cell);
    if (std::ranges::count(selection, cell) > 0)
        return;
    if (std::abs(Level54Board::columnOf(cell) - Level54Board::columnOf(selection.back())) > 1)
        logLine("difX");
    if (std::abs(Level54Board::rowOf(cell) - Level54Board::rowOf(selection.back())) > 1)
        logLine("difY");
    selection.clear();
    markSequence(cell);
    chainBroken = true;
}

/// Another kind is selected too; the release judges.
void Level54::addToSelection(int cell)
{
    // Going back to the last cell but one takes the last off: 0, 1, 2 and then 1 leaves 0, 1. Any
    // other cell that is already selected changes nothing.
    const bool isStepBack = selection.size() >= 2 && cell == selection[selection.size() - 2];
    if (isStepBack) {
        selection.pop_back();
        chainPoints.pop_back();
        lastStepUndone = true;
    } else if (std::ranges::count(selection, cell) == 0) {
        selection.push_back(cell);
        markSequence(cell);
        chainBroken |= !board->areAlike(selection);
        lastStepUndone &= chainBroken;
    }
}

void Level54::markSequence(int cell)
{
    chainPoints.push_back(board->boxOf(cell).center());
    drawLine(dragged);
}

/// Through the chain's points, and on to the finger while that is down.
void Level54::drawLine(ColorF color)
{
    const float radius = 0.2f * board->boxOf(0).width;
    markLayer->stopActions();
    markLayer->clear();
    for (size_t i = 1; i < chainPoints.size(); ++i)
        markLayer->segment(chainPoints[i - 1], chainPoints[i], radius, color);
    if (finger.isDown())
        markLayer->segment(chainPoints.back(), finger.location(), radius, color);
}

void Level54::checkWhetherToCommitSequenceSelection()
{
    // A drag that was taken back to its first cell goes unpunished, while a plain tap on one piece
    // counts as a failed chain.
    const bool isTakenBack = selection.size() == 1 && lastStepUndone;
    if (selection.size() >= 3 && board->areAlike(selection))
        rewardChain();
    else if (!isTakenBack)
        punishChain();
}

void Level54::punishChain()
{
    // A failed chain of four brings two gems and a longer one three; shorter ones keep the stage
    // that was due. Both stages are cleared only after the attack has read them, so a booster
    // taken during the flight brings back 0.
    if (selection.size() >= 4)
        attackStage = selection.size() == 4 ? 1 : 2;
    monsterHitMox();
    attackStage = attackStageBeforeHit = 0;
    markSequenceRed();
}

void Level54::rewardChain()
{
    const int length = static_cast<int>(selection.size());
    if (board->kindAt(selection.front()) == Level54Piece::brain && length >= 4 && brainsFound < mostBrains) {
        ++brainsFound;
        brainCollectAnimation(board->boxOf(selection.back()).center());
    }
    monsterHealthBeforeHit = monsterHealth;
    // Three pieces take 1 health, four take 2, five or more take 3. The bar shows it when the
    // hammer has struck.
    monsterHealth -= std::min(length - 2, 3);
    moxHitMonster(length);
    markSequenceYellow();
    // Kinds must be read before this, as the cells hold other pieces afterwards.
    board->commitSelection(selection);
    attackStage = 0;
    playEffect("Common-SFX-not_pos.mp3");
}

// The hand: for nothing at each start, until any touch, and as the hint, until its first cell is touched. The monster
// waits while it shows.

void Level54::showHint()
{
    path = board->findSequnce();
    if (path.empty())
        return;
    const auto moveTo = [this](int cell) {
        const Rect box = board->boxOf(cell);
        return act::moveTo(0.5f, {box.x + 0.35f * box.width, box.y - 0.5f * box.height});
    };
    std::vector<Action*> steps;
    std::ranges::transform(path, std::back_inserter(steps), moveTo);
    // The hand returns to the first cell unseen, so that it appears to trace the chain in one
    // direction only.
    steps.insert(steps.end(), {act::hide(), moveTo(path.front()), act::show(), act::wait(0.5f)});

    Sprite* hand = addPicture(world, "Common-hand.png", handZ, {}, 0.3f * bgScale, {0, 0});
    hand->setTag(handTag);
    hand->run(act::forever(act::sequence(steps)));
}

void Level54::removeOpeningHand()
{
    world->removeChild(handTag);
    path.clear();
}

void Level54::enableQuestion()
{
    GVLevel::enableQuestion();
    showHint();
    if (path.empty())
        returnBooster(BoosterHint);
}

void Level54::disableQuestion()
{
    GVLevel::disableQuestion();
    removeOpeningHand();
}
