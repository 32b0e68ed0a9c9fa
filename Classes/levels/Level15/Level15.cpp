/*
 * Builds the waterfall, the jar with Mox and the walker beneath it, and starts, clears and ends
 * the runs. The jar leads: Mox, his spare head and the walker are placed from its box by
 * updateMoxPositionWithGlasscup(), so that has to follow a move of the jar. What falls lives in
 * one layer in front of them, which a new run empties.
 */
#include "levels/Level15/Level15.h"

#include "GVSingleton.h"
#include "actors/Cues.h"
#include "levels/shared/TimeReward.h"

namespace {

// Mox stands behind the walker and the jar, and the drops fall in front of all three.
constexpr int moxZ = 33, walkerZ = 34, jarZ = 35, dropZ = 36;

constexpr TimeReward rewards[] = {{33, 40}, {36, 35}, {39, 30}, {41, 25}, {44, 20}, {50, 15}, {53, 10}, {56, 5}};

}

bool Level15::init()
{
    if (!GVLevel::init())
        return false;
    logLine("SCREEN H is %f, W is %f,", size().height, size().width);
    logLine("Screen BB H is %f, W is %f ", boundingBox().height, boundingBox().width);
    sheets().add("Level15a.plist");
    addWaterfall();
    loadWorldDetails();
    add(dropLayer = Layer::create(), dropZ);
    return true;
}

void Level15::addWaterfall()
{
    const auto [width, height] = size();
    const float left = -0.05f * width;
    // Twice the window's height, as the picture and its flipped copy stand on top of each other.
    add(waterfall = Frieze::create({0, 2 * height}));
    Sprite* background = addPicture(waterfall, "Level15-background.png", 0, {left, 0}, 1, {0, 0});
    Sprite* backgroundFlip = addPicture(waterfall, "Level15-background-flip.png", 0, {left, height}, 1, {0, 0});
    Sprite* platform = addPicture(this, "Level15-background-Platform.png", 0, {0.5f * width, 0}, 1, {0.5f, 0});
    Sprite* rocks = addPicture(this, "Level15-background-rocks.png", 0, {left, 0}, 1, {0, 0});
    // All four are scaled by the size of the first, so they keep fitting together. At 1.1 widths
    // from -0.05 they overhang both sides alike.
    for (Sprite* piece : {background, backgroundFlip, platform, rocks})
        piece->setScale(1.1f * width / background->size().width, height / background->size().height);
}

void Level15::loadWorldDetails()
{
    const auto [width, height] = size();
    jar = Jar::create({.glass = "level15-jar.png", .reflector = "level15-reflector.png", .water = pictures("level15-water_rising_0%d.png", 1, 5)});
    const float glassWidth = jar->size().width;
    jar->setAnchor(0, 0);
    jar->setY(0.06f * height);
    // With a window 1000 wide and a glass of 200, the ends come to 117 and 790.
    jar->leftEnd = 0.135f * width - 0.09f * glassWidth;
    jar->rightEnd = 0.89f * width - 0.5f * glassWidth;
    jar->reflector->setAnchor(0, 0);
    jar->reflector->setPosition(Vec2{15, 40} * jar->scale());
    jar->addLabel(0.49f, {0.7f, 0.7f}, 0.4f, {88, 102, 32});
    add(jar, jarZ);

    hero = mox = GVTSide::create();
    mox->setScale(0.47f * jar->scale());
    mox->showOnlyHeadAndTorso();
    add(mox, moxZ);

    moxHead = GVSingleton::createMoxHead();
    moxHead->setScale(jar->scale());
    moxHead->setVisible(false);
    add(moxHead, dropZ);

    addWalker();
    // Last, as it places the jar, Mox, the head and the walker, which must all exist by now.
    putMoxInTheMiddle();
}

void Level15::putMoxInTheMiddle()
{
    jar->setX(0.5f * (size().width - jar->size().width));
    // A walk still running would go on changing the picture set next.
    walker->stopActions();
    walker->setPicture("level15-walk-01.png");
    updateMoxPositionWithGlasscup();
}

void Level15::addWalker()
{
    const float height = size().height;
    // The shares give 64 points at a height of 640, 61.44 at 768 and 92.16 at 1536.
    const float share = height == 1536 ? 0.06f : height <= 640 ? 0.1f : 0.08f;
    walker = addPicture(this, "level15-walk-01.png", walkerZ, {}, 1, {0.5f, 0});
    walker->setScale(share * height / walker->size().height);
}

void Level15::updateMoxPositionWithGlasscup()
{
    const auto [width, height] = size();
    const Rect glass = jar->boundingBox();
    // In a window of 1136 by 640 this is 15 points left of the glass's middle and 15 below its
    // top; other windows get the same shares.
    mox->setPosition(glass.midX() - width * 15 / 1136, glass.maxY() - height * 15 / 640);
    moxHead->setPosition(glass.midX() - headBox().width / 2, glass.maxY() - 15);
    walker->setPosition(glass.midX(), 0.06f * height - 0.23f * glass.height);
}

// The run

void Level15::levelStart()
{
    GVLevel::levelStart();
    // The counts go back to zero before checkingProgress() and the rain start.
    caughtCount = brainsSpawned = 0;
    checkingProgress();
    every(rainInterval, &Level15::rain);
    // The exchange comes first, so the tutorial counts as shown even when a start booster keeps
    // the cue away.
    if (!std::exchange(tiltTutorialShown, true) && !hasStartBooster())
        showCue(cue::tiltOnce({cue::phone::left, cue::phone::right, cue::phone::normal}));
}

void Level15::clearRun()
{
    mox->hideDeathFaceForLevel15();
    dropLayer->removeChildren();
    putMoxInTheMiddle();
}

void Level15::levelWon()
{
    // Set before the base's levelWon(), so the bonus is in place when that runs.
    inGameTopBar->setCoinBonusOverride(calculateCoins());
    // Brains are not in the list and fall on after the win.
    for (const FishDropType type : {FishDropType::goodFish, FishDropType::badFish, FishDropType::rock})
        removeDroplets(type);
    GVLevel::levelWon();
}

/// 0 leaves it to the win screen.
int Level15::calculateCoins() const
{
    return coinsForTime(inGameTopBar->currentTime, rewards);
}
