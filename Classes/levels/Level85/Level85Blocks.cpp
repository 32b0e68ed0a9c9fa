/*
 * Passes touches to the blocks and brains, and leads the player through the two-step lesson. A
 * press goes to the first block under the finger, or else to a brain, which is collected. Each
 * move is offered to all blocks, and the one that follows this finger is then tested against the
 * others and put back if it overlaps one. The lesson's step decides which blocks may be pressed,
 * and its end lets the game go on.
 */
#include "levels/Level85/Level85.h"

#include "actors/Cues.h"

/// A block takes the touch from a brain under it, even one that cannot move yet.
bool Level85::onTouchBegan(const Touch& touch)
{
    if (isDecided())
        return false;
    const auto isTouched = [&](const Node* node) { return node->boundingBox().contains(touch.location); };
    if (const auto block = std::ranges::find_if(blocks, isTouched); block != blocks.end())
        return isMovable(*block) && (*block)->touchBeganEvent(touch);

    if (const auto brain = std::ranges::find_if(brains, isTouched); brain != brains.end())
        brainDidTouch(*brain);
    return false;
}

void Level85::onTouchMoved(const Touch& touch)
{
    if (isDecided())
        return;
    for (Level85Block* block : blocks)
        if (block->touchMoveEvent(touch))
            blockMoved(block);
}

void Level85::onTouchEnded(const Touch& touch)
{
    // Not held back by isDecided, so a finger lifted after the outcome still frees its block.
    for (Level85Block* block : blocks)
        block->touchEndEvent(touch);
}

void Level85::brainDidTouch(Level85Brain* brain)
{
    brainCollectAnimation(brain->position());
    brain->removeFromParent();
    std::erase(brains, brain);
}

void Level85::blockMoved(Level85Block* block)
{
    // The step changes before the next move arrives. So as the same drag goes on, its block is no
    // longer the taught one and can't end the second step too.
    if (block == taughtBlock())
        tutorialStep == Tutorial::vertical ? showTippoHandHorizontal() : endTutorial();
    // The block has already moved when this is tested, so undoing returns it to where it stood
    // before this touch event.
    if (overlapsOther(block, block->boundingBox()))
        block->undoMove();
}

void Level85::showUncoveredBrains()
{
    for (Level85Brain* brain : brains)
        brain->setPulsing(std::ranges::none_of(blocks, [=](const Node* block) { return block->boundingBox().intersects(brain->boundingBox()); }));
}

bool Level85::overlapsOther(const Level85Block* block, const Rect& area) const
{
    return std::ranges::any_of(blocks, [&](const Node* other) { return other != block && other->boundingBox().intersects(area); });
}

// The lesson: nothing falls until one block has been dragged up or down, and then one sideways.

const Level85Block* Level85::taughtBlock() const
{
    if (tutorialStep == Tutorial::over)
        return nullptr;
    // The list's order matters here: the last block is taught first, the one before it second. So
    // it must hold at least two while the lesson runs.
    return blocks[blocks.size() - (tutorialStep == Tutorial::vertical ? 1 : 2)];
}

bool Level85::isMovable(const Level85Block* block) const
{
    return tutorialStep == Tutorial::over || block == blocks.back() || block == taughtBlock();
}

void Level85::showTippoHandVertical()
{
    showSwipe(at(0.532f, 0.39f), -90, 0.4f);
}

void Level85::showTippoHandHorizontal()
{
    tutorialStep = Tutorial::horizontal;
    showSwipe(at(0.428f, 0.375f), 0);
}

void Level85::showSwipe(Vec2 place, float degrees, float arrowLength)
{
    Node* hand = cue::swipe(degrees, {
        .arrow = "Level73Arrow.png",
        .arrowScale = {arrowLength, 0.7f},
        .handScale = 0.4f,
        .length = degrees == -90 ? 2.0f : 1.0f,
        .pace = {.sweep = 0.35f, .rest = 0.1f},
    });
    hand->setPosition(place);
    hand->setScale(1);
    showCue(hand, handZ);
}

void Level85::endTutorial()
{
    tutorialStep = Tutorial::over;
    resumeEverythingOnScreen();
}
