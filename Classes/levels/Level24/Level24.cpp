/*
 * Sets up the rock field and Mox once, and puts them back to their start for each run instead of
 * making new ones. It also works out the coins of a win and shows the hands and the text that
 * teach the player. The current lesson is noted beside its hand, and a flag in the climb's state
 * tells whether an instruction text is still to be faded out.
 */
#include "levels/Level24/Level24.h"

#include "actors/Cues.h"

namespace {

constexpr int moxZ = 5, instructionZ = 199;
constexpr int instructionTag = 84758;

}

bool Level24::init()
{
    if (!GVLevel::init())
        return false;
    add(rockField = Level24BG::create(), -1);
    addMox();
    return true;
}

void Level24::addMox()
{
    hero = moxRig = Level51GVTSide::create();
    moxRig->setupInitialScale(1.5f * size().width);
    // Kept because faceRight() turns him by writing this scale, or its negative, to his x scale.
    moxScale = moxRig->scale();
    moxBox = fullBoundingBox(moxRig).size();
    moxRig->setPosition(0.5f * size().width, rockField->startHeight() + 0.2f * moxBox.height);
    add(moxRig, moxZ);
}

// The run

void Level24::levelStart()
{
    GVLevel::levelStart();
    climb = {};
    tilt = 0;
    neutral.takeAnew();
    finger.cancel();
    rockField->resetPosition();
    // Whatever still moves him from the last run must end before he is placed, or it would carry
    // him off again.
    moxRig->stopActions();
    moxRig->stopAnimateWalk();
    moxRig->stopAnimateDeath();
    moxRig->setPosition(0.5f * size().width, rockField->startHeight());
    faceRight(true);
    // The flag is cleared even if a start booster keeps the hand away, so the hand comes with the
    // scene's first run or not at all.
    if (std::exchange(showTapTutorial, false) && !hasStartBooster())
        addHand();
}

void Level24::clearRun()
{
    removeInstructionText();
}

void Level24::levelWon()
{
    moxRig->stopAnimateWalk();
    // The time is cut to whole seconds, so 55.9 s still counts as 55.
    inGameTopBar->setCoinBonusOverride(calculateCoins(static_cast<int>(inGameTopBar->currentTime)));
    GVLevel::levelWon();
}

/// 40 up to 55 s, and 5 fewer for each 5 s begun.
int Level24::calculateCoins(int seconds)
{
    // Whole division makes the steps: 55 gives 4 / 5 * 5 = 0 and 40 coins, 56 gives 5 and 35
    // coins. The clamp holds quick runs at 40 and gives 0 from 91 s on.
    return std::clamp(40 - (seconds - 51) / 5 * 5, 0, 40);
}

// Hands and text

void Level24::addHand()
{
    lesson = Lesson::tap;
    showCue(cue::tap(rockField->placeOf(1), stage().windowSize().width), 0);
}

void Level24::showTiltTutorial()
{
    lesson = Lesson::tilt;
    showCue(cue::tiltOnce({cue::phone::left, cue::phone::right, cue::phone::normal}, {.wait = 0.1f, .each = 0.2f}));
}

void Level24::addSwipeHand()
{
    lesson = Lesson::drop;
    Node* hand = cue::swipe(90);
    hand->setScale(0.5f * rockField->level24BgScale);
    showCue(hand);
}

void Level24::removeOpeningHand()
{
    lesson = Lesson::none;
}

void Level24::animateInstructionText(const std::string& text)
{
    Label* label = createGoldText(text, 0.18f * size().height, at(0.5f, 0.6f));
    label->setOpacity(0);
    label->setScale(0);
    label->run(act::together(act::scaleTo(0.5f, 0.5f), act::fadeIn(1)));
    add(label, instructionZ, instructionTag);
    climb.isTextOnScreen = true;
}

void Level24::instructionTextAnimation()
{
    // Clearing the flag as the fade begins makes a second call do nothing, though the label stays
    // for another 0.9 s.
    if (std::exchange(climb.isTextOnScreen, false))
        child(instructionTag)->run(act::sequence(act::fadeOut(0.9f), act::removeSelf()));
}

void Level24::removeInstructionText()
{
    // Takes the label away at once, even in the middle of its fade, when the flag is already
    // false.
    removeChild(instructionTag);
    climb.isTextOnScreen = false;
}
