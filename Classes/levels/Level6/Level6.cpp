/*
 * Builds the scene of a river crossing and starts and ends its runs. init makes what lasts;
 * levelStart resets the counters, has the rocks laid out again, replaces the exit arrow and puts
 * Mox at the start. Mox, his arrow and currentPlatform change together in putMox, where null means
 * that he stands on no platform. The rocks stand still until startRiver, and stopRiver clears the
 * same flag so that they can be started again.
 */
#include "levels/Level6/Level6.h"

#include "GVSoundManager.h"

namespace {

/// Each spans an edge of the window, and stands there by its anchor.
constexpr struct { const char* picture; Vec2 anchor; bool isUpright; int z; } banks[] = {
    {"Level6-ShrubberyLeft.png",   {0, 0.5f}, true,  148},
    {"Level6-ShrubberyRight.png",  {1, 0.5f}, true,  148},
    {"Level6-ShrubberyBottom.png", {0, 0},    false, 149},
    {"Level6-ShrubberyTop.png",    {0, 1},    false, 149},
};

}

bool Level6::init()
{
    if (!GVLevel::init())
        return false;
    options.keepsMusicAtLoss = true;
    background = Backdrop::create("Level6-background.png", Backdrop::nothing, Backdrop::mirrored);
    // Comes first, because the scale it sets sizes the rocks, the start point and the arrow.
    background->stretchOverWindow();
    add(background);
    add(rocks = Level6Rocks::create(background->scaleY()));
    addPicture(this, "Level6-startPoint.png", 0, {}, 0.4f * background->scaleY(), {0, 0});
    addShrubbery();
    addMox();
    addArrow();
    return true;
}

void Level6::addShrubbery()
{
    for (const auto& [picture, anchor, isUpright, z] : banks) {
        Sprite* bank = addPicture(this, picture, z, at(anchor), 1, anchor);
        bank->setScale(isUpright ? size().height / bank->size().height : size().width / bank->size().width);
    }
}

void Level6::addMox()
{
    hero = moxRig = GVTTop::create();
    moxRig->setupInitialScale(0.66f * size().width);
    moxRig->setPosition(startPoint());
    moxBaseScale = moxRig->scale();
    add(moxRig, moxZ);
}

void Level6::addArrow()
{
    // With its anchor half a width left of the picture, the arrow begins half a width away from
    // Mox and circles him as it turns.
    arrow = addPicture(this, "Level6-trail0.png", 0, startPoint(), 0.4f * background->scaleY(), {-0.5f, 0.5f});
    arrow->run(loop::frames(pictures("Level6-trail%d.png", 0, 2), 0.25f));
    arrow->setVisible(false);
}

/// In place of the last run's.
void Level6::addExit()
{
    if (exitArrow)
        exitArrow->removeFromParent();
    exitArrow = ExitArrow::create();
    exitArrow->setScale(0.1f * size().width / exitArrow->size().width);
    exitArrow->setPosition(at(0.9f, 0.825f));
    add(exitArrow, guideZ);
}

void Level6::putMox(const Node* platform)
{
    currentPlatform = platform;
    // A jump or spin still running would move him off the place set below.
    moxRig->stopActions(jumpTag);
    moxRig->stopActions(Level6Rocks::spinTag);
    moxRig->setPosition(platform ? placeOf(platform) : rescuePoint());
    moxRig->setScale(moxBaseScale);
    moxRig->setZ(moxZ);
    arrow->setVisible(true);
    adjustArrow();
}

void Level6::adjustArrow()
{
    arrow->setPosition(moxRig->position());
    arrow->setRotation(moxRig->rotation());
}

void Level6::startRiver()
{
    // A second call finds true and leaves the turning rocks alone.
    if (!std::exchange(riverFlows, true))
        rocks->startRoatateAllRocks();
}

void Level6::stopRiver()
{
    riverFlows = false;
    rocks->stopRoatateAllRocks();
}

// The run

void Level6::levelStart()
{
    GVLevel::levelStart();
    holdClock();                                // until his first jump
    speedDampingFactor = 0.1f;
    speedUpTimer = 0;
    coinsPicked = 0;
    setCounterText("Coins Left", Level6Rocks::totalCoins);
    rocks->addAllRocks();
    stopRiver();
    addExit();
    putMox(nullptr);
    moxRig->setPosition(startPoint());
    moxRig->setRotation(0);

    // With a target he just faces it if there is a start booster, else the hint is shown; with
    // none he begins to turn.
    if (const std::optional<Target> first = getHint())
        hasStartBooster() ? face(*first) : showHint(*first);
    else
        startRotateMox();
    if (startsWith(BoosterSlowMo))
        startRiver();
}

void Level6::levelLost()
{
    // A reachBank still pending must not run after the loss.
    cancel(&Level6::reachBank);
    stopRiver();
    if (isSlowMotionActive)
        disableSloMo();
    arrow->setVisible(false);
    GVSoundManager::getInstance()->playHitObstacleSound();
    GVLevel::levelLost();
}
