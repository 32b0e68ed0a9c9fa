#include "levels/Level26/Level26.h"

#include "actors/Cues.h"
#include "levels/shared/RocketMox.h"

// What the base doesn't do. Slow motion lets newcomers stay longer; shield and potion only matter when a bird is hit.

bool Level26::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterHint)
        return !monsters().empty() || (!allMonstersCame() && !allHutsFull());
    const bool needsNewcomers = type == BoosterRocket || type == BoosterSlowMo;
    return !needsNewcomers || !allMonstersCame();
}

/// A second bird that was hit before the loss must not lose the rescued run.
void Level26::enableRespawn()
{
    for (Node* bird : birdsLayer->children())
        if (isHit(bird))
            bird->removeFromParent();
    GVLevel::enableRespawn();
}

// The rocket rushes through half of the monsters to come.

void Level26::enableRocket()
{
    GVLevel::enableRocket();
    RocketMox::remove(this);
    RocketMox::flyIn(this, {.shake = 2 * background->pictureScale()});
    rocketEndCount = monstersCreated + (monstersInAll - monstersCreated + 1) / 2;
    restartObstacles();
}

void Level26::disableRocket()
{
    GVLevel::disableRocket();
    RocketMox::flyOut(this);
    restartObstacles();
}

// The hand, at the start and as the hint. It holds monsters, birds and their coming, but no brain.

void Level26::enableQuestion()
{
    GVLevel::enableQuestion();
    if (monsters().empty())
        addMonster();
    restartObstacles();                         // that may have been the last
    addHand();
}

void Level26::addHand()
{
    hintMonster = std::ranges::min(monsters(), {}, &Node::tag);
    const auto [width, height] = size();
    showCue(cue::tap(hintMonster->position() + Vec2{-0.07f * width, 0.05f * height}, 0.7f * width));
    if (hintMonster->scale() > 0)
        pauseActionsMonster();
    else
        after(0.2f, &Level26::pauseActionsMonster);     // when it has risen
}

void Level26::pauseActionsMonster()
{
    scaleMonster(hintMonster);
    hold(monstersLayer);
    hold(birdsLayer);
    cancel(&Level26::addObstacles);
}

void Level26::removeHand()
{
    if (!hintMonster)
        return;
    hintMonster = nullptr;
    cancel(&Level26::pauseActionsMonster);
    resumeEverythingOnScreen();
    restartObstacles();
}
