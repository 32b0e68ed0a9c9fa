#include "levels/Level10/Level10Layer.h"

#include "levels/shared/RocketMox.h"

// What the base doesn't do. Shield and potion only matter when a bird drowns.

/// Half of one bird is none.
bool Level10Layer::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterRocket || birdsSaved < birdsToSave - 1;
}

/// A potion from the card would run out while its birds wait under the hand.
bool Level10Layer::canBegin(GVBoosterType type) const
{
    return type != BoosterPotion || !startsWith(BoosterPotion) || lesson == Lesson::over;
}

void Level10Layer::addBoosterToLevel(GVBoosterType type)
{
    hintDelay = isRocketActive ? 2.5f : isSlowMotionActive ? 0.5f : 0;      // for new birds to come in
    GVLevel::addBoosterToLevel(type);
}

/// The birds fly back, and come again one after the other.
void Level10Layer::enableRespawn()
{
    GVLevel::enableRespawn();
    cancel(&Level10Layer::createChilds);
    after(2, &Level10Layer::resumeCreatingChilds);
    float respawnPause = 0;
    for (Level10Bird* bird : birds()) {
        const bool getsAnotherChance = lesson == Lesson::over && bird->state() == Level10Bird::State::drowning;
        bird->keepSpeed(birdSpeed());           // slow motion may have ended with the loss
        if (bird->isInDanger() || getsAnotherChance)
            bird->moveBackRespawn(respawnPause += 0.8f);
    }
}

void Level10Layer::enablePotion()
{
    GVLevel::enablePotion();
    lava->enablePotionBooster();
}

void Level10Layer::disablePotion()
{
    GVLevel::disablePotion();
    lava->removeGlow();
}

// The rocket saves half of the birds that are left, and leaves an empty sky.

void Level10Layer::enableRocket()
{
    GVLevel::enableRocket();
    RocketMox::flyIn(this, {.shake = 2 * pictureScale, .z = 100});
    rocketEndCount = birdsSaved + (birdsToSave - birdsSaved) / 2;
    resumeCreatingChilds();
}

void Level10Layer::disableRocket()
{
    GVLevel::disableRocket();
    RocketMox::flyOut(this);
    for (Level10Bird* bird : birds())
        bird->remove();
    resumeCreatingChilds();
}

// Slow motion

void Level10Layer::enableSloMo()
{
    GVLevel::enableSloMo();
    resumeCreatingChilds();
}

void Level10Layer::disableSloMo()
{
    GVLevel::disableSloMo();
    cancel(&Level10Layer::createChilds);
    resumeCreatingChilds();
}

// The hint: lava and birds wait until the lowest bird is saved.

void Level10Layer::enableQuestion()
{
    GVLevel::enableQuestion();
    lava->stopMovingUp();
    hintDelay > 0 ? after(hintDelay, &Level10Layer::holdAndPoint) : holdAndPoint();
}

/// As long as no bird is in full view, the update asks again. Behind the top bar a tap on it could pause.
void Level10Layer::holdAndPoint()
{
    for (Level10Bird* bird : birds()) {
        const auto [x, y] = bird->position();
        const auto [width, height] = bird->birdSize();
        const bool isInView = std::abs(x - size().width / 2) <= (size().width - width) / 2 && y + height / 2 <= size().height - GVInGameTopBar::height();
        if (bird->isInDanger() && isInView && (!hintBird || y < hintBird->position().y))
            hintBird = bird;
    }
    if (!hintBird)
        return;
    cancel(&Level10Layer::createChilds);
    cancel(&Level10Layer::resumeCreatingChilds);
    for (Level10Bird* bird : birds())
        if (bird != hintBird && bird->state() != Level10Bird::State::saved)
            hold(bird);
    hintBird->showHintBooster();
}

void Level10Layer::disableQuestion()
{
    GVLevel::disableQuestion();
    cancel(&Level10Layer::holdAndPoint);
    if (hintBird && hintBird->isInDanger())
        hintBird->moveTowardsLava();
    hintBird = nullptr;
    resumeEverythingOnScreen();
    lava->startMovingUp();
    resumeCreatingChilds();
}
