/*
 * Builds the scene of the bonus level and takes it from one run to the next. levelSetup() makes
 * the river, the cup and the clouds once; levelStart() zeroes the counts, renews the panels and
 * sets off the rain, and clearRun() takes away the brains and puts cup and clouds back. A win
 * leaves the number of caught brains for the base class, and going home opens the next level even
 * without one.
 */
#include "levels/LevelBonus1/LevelBonus1.h"

#include "GVSingleton.h"
#include "GVStorage.h"
#include "actors/Cues.h"
#include "levels/shared/Backdrop.h"

namespace {

constexpr int riverZ = 2, cloudZ = 10, moxZ = 33, cupZ = 35, brainsLeftZ = 100, scoreZ = 200;

}

void LevelBonus1::levelSetup()
{
    GVLevel::levelSetup();
    logLine("Speed Factor is %f", Jar::velocityFor(1));
    sheets().add("Level2.plist");
    loadWorldDetails();
}

void LevelBonus1::loadWorldDetails()
{
    Backdrop* background = Backdrop::create("BonusLevelBackground.png");
    background->stretchOverWindow();
    add(background);

    glassCup = Jar::create({.water = pictures("Level2-water%d-pink.png", 0, 4)});
    add(glassCup, cupZ);
    // The cup has to exist by now, as the river is created with it.
    river = River::create(glassCup);
    add(river, riverZ);
    glassCup->addMox(0.67f, moxZ);

    clouds = ParallaxClouds::create("Level2-cloud%d-red.png", {0.02f, 0.1f, 0.3f, 0.5f, 0.7f}, {4, 6, 3, 2, 5});
    add(clouds, cloudZ);
}

/// Anew for each run. The score covers the top bar's row of brains but for the first, which serves as its sign.
void LevelBonus1::addPanels()
{
    // The labels are children of their panels, so removing the parents takes both away before the
    // pointers are set anew.
    if (scoreLabel) {
        brainsLeftLabel->parent()->removeFromParent();
        scoreLabel->parent()->removeFromParent();
    }
    const auto [width, height] = size();
    const float unit = GVInGameTopBar::height() - 10;
    const float leftGap = height >= 1536 ? 15 : height == 1242 ? 10 : 6;
    const float scoreGap = height >= 1536 ? 10 : height == 1242 ? 11 : 5;

    const Rect left{0.5f * width - 2 * unit, height - unit - leftGap, 4 * unit, unit};
    brainsLeftLabel = addPanel(left, brainsLeftZ, "Brains Left: 80", 59, 2 * unit);
    brainsLeftLabel->setScale(0.6f * left.width / brainsLeftLabel->size().width);

    const float scoreX = 0.89f * width - 0.85f * unit;
    const float toEndOfRow = inGameTopBar->getBrainBarRect().maxX() - scoreX;      // more in a long window
    // With a unit of 100 in a window 2000 wide the score starts at 1780 - 85 = 1695. If the row of
    // brains ends at 1900, the panel is 205 wide instead of 170.
    const Rect score{scoreX, height - unit - scoreGap, std::max(1.7f * unit, toEndOfRow), 0.95f * unit};
    scoreLabel = addPanel(score, scoreZ, "00", 0.06f * height, 0.4f * unit);
    scoreLabel->setY(0.5f * unit);
}

Label* LevelBonus1::addPanel(const Rect& box, int z, const std::string& text, float fontSize, float textX)
{
    GVCustomSprite* panel = GVCustomSprite::create();
    panel->setRect(box);
    panel->hasRoundedBackground = true;
    panel->addRoundedCornerBlackBackground();
    add(panel, z);

    Label* label = Label::create(text, "StartlingFont.ttf", fontSize);
    label->setPosition(textX, 0.5f * box.height);
    label->setColor(goldColor);
    panel->add(label);
    return label;
}

// The run

/// The first run begins with a lesson, a restart doesn't.
void LevelBonus1::levelTutorialViewPlayButtonClicked()
{
    startRun();
    showCue(cue::tiltOnce({cue::phone::right, cue::phone::left, cue::phone::normal}));
}

void LevelBonus1::levelStart()
{
    GVLevel::levelStart();
    brainsReleased = 0;
    brainsCaught = 0;
    addPanels();
    river->addMonster([this] { return getRandomX(); });
    every(1, &LevelBonus1::rain);
}

void LevelBonus1::clearRun()
{
    removeBrains();
    river->putJarBack();
    clouds->setShift(0);
}

void LevelBonus1::levelWon()
{
    // Set before the base class deals with the win, so that it finds this run's count.
    bonusLevelBrains = brainsCaught;
    removeBrains();
    GVLevel::levelWon();
}

void LevelBonus1::removeBrains()
{
    // The list is emptied before the loop, so a further call, as from clearRun() after levelWon(),
    // finds nothing left to remove.
    for (BrainsCommon* brain : std::exchange(brains, {}))
        brain->removeFromParent();
}

// Nobody has to play it to get on.

void LevelBonus1::levelTutorialViewHomeButtonClicked()
{
    GVLevel::levelTutorialViewHomeButtonClicked();
    openNextLevel();
}

void LevelBonus1::gamePauseScreenHomeButtonSelected()
{
    openNextLevel();
    GVLevel::gamePauseScreenHomeButtonSelected();
}

void LevelBonus1::openNextLevel()
{
    // The unlocking is asked for with this level's type, while the flag is stored under the id of
    // the level that follows.
    GVStorage::unlockNextLevel(getLevelType());
    GVStorage::setAutoMoveToNextLevel(GVSingleton::getInstance()->nextLevelId(getLevelType()), false);
}
