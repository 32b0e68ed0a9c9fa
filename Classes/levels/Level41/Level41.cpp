/*
 * Leads a run from the picture to memorise to the one to search. levelStart() holds the clock and
 * starts the texts and the countdown, then slideDifferenceImage() brings in the second picture,
 * and beginHunt() allows taps and lets the clock go on. The two pictures lie one window's width
 * apart and slide together; pictureReady tells the other methods whether the search has begun.
 */
#include "levels/Level41/Level41.h"

#include "actors/Cues.h"

namespace {

constexpr float slideSeconds = 1.5f;

}

bool Level41::init()
{
    if (!GVLevel::init())
        return false;
    add(differencePicture = Level41BG::create(false));
    add(correctPicture = Level41BG::create(true));
    add(brainLayer = Layer::create());
    add(marksLayer = Layer::create());
    showPicture(true);
    showAttempts();
    return true;
}

// The run

void Level41::levelStart()
{
    GVLevel::levelStart();
    inGameTopBar->pauseTime();
    pictureReady = false;
    foundFlags.reset();
    missCount = tapCount = 0;
    showAttempts();
    addBrain();
    memorise();
}

/// A pause gives no time to search.
void Level41::levelPause()
{
    GVLevel::levelPause();
    // This picture was added after the other and lies above it, so moving it alone covers the one
    // to search. levelResume() sends it back to the left.
    if (pictureReady && !isHintActive)
        correctPicture->setX(0);
}

void Level41::levelResume()
{
    GVLevel::levelResume();
    if (pictureReady && !isHintActive)
        showPicture(false);
}

void Level41::clearRun()
{
    removeTexts();
    marksLayer->removeChildren();
    // Finds move things in this picture, so it is built again for the next run.
    differencePicture->addAllItems();
    showPicture(true);
}

/// Ten taps are a perfect time, and each further one adds two seconds.
void Level41::levelWon()
{
    // Brains still on show count for the player, and must do so before brainsFound is read below.
    // Hidden ones bring nothing.
    for (Node* brain : brainLayer->children()) {
        if (!brain->isVisible())
            continue;
        brain->removeFromParent();
        inGameTopBar->newBrainFound();
    }
    // Up to ten taps give 10 seconds, and 13 taps give 2 * 13 - 10 = 16.
    const int seconds = 2 * std::max(tapCount, 10) - 10;
    levelWonWithModifiedDetails(seconds, inGameTopBar->brainsFound, inGameTopBar->coinBonusOverride, getLevelType(), 10);
}

// From the first picture to the second

void Level41::memorise()
{
    const auto countDown = [this] {
        startCountdown(10);
        // The countdown takes 10 of these seconds, and the other 2.5 leave time for the
        // announcement of the hunt.
        after(12.5f, &Level41::slideDifferenceImage);
    };
    run(act::sequence(act::call([this] { animateInstructionText("Picture Hunt - Spot the differences", 0.81f, 0.18f); }), act::wait(2.1f),
                      act::call([this] { animateInstructionText("Memorize it!", 0.8f, 0.16f, false); }), act::wait(1.1f),
                      act::call(countDown), act::wait(10),
                      act::call([this] { announceHunt(); })),
        scriptTag);
}

void Level41::stopInitialInstructions()
{
    removeTexts();
    // Otherwise the timer would start a second slide, and with it beginHunt(), after this one has
    // ended.
    cancel(&Level41::slideDifferenceImage);
    slideDifferenceImage();
}

void Level41::slideDifferenceImage()
{
    if (differencePicture->runningActions() == 0)
        slide(false, [this] { beginHunt(); });
}

void Level41::slide(bool toCorrectPicture, const std::function<void()>& arrived)
{
    // In a window 1000 wide, the slide to the search takes the correct picture to -1000 and the
    // other to 0.
    const float left = toCorrectPicture ? 0 : -size().width;
    correctPicture->run(act::moveTo(slideSeconds, {left, 0}));
    // The callback is part of this picture's action, so showPicture(), which stops it, ends a
    // slide without calling arrived.
    differencePicture->run(act::sequence(act::moveTo(slideSeconds, {left + size().width, 0}), act::call(arrived)));
}

/// At once; it ends a slide.
void Level41::showPicture(bool correct)
{
    correctPicture->stopActions();
    differencePicture->stopActions();
    correctPicture->setX(correct ? 0 : -size().width);
    differencePicture->setX(correct ? size().width : 0);
}

void Level41::beginHunt()
{
    pictureReady = true;
    inGameTopBar->resumeTime();
    if (waitingBooster() == BoosterNone)
        addHand();
}

void Level41::addHand()
{
    // An earlier hand goes first, so there is one at most. At least one difference must still be
    // open, since getHint() gives -1 otherwise and that is no valid index.
    removeChild(handTag);
    add(cue::tap(differencePicture->getDiffPosition(getHint()) + at(-0.07f, 0.09f), 0.7f * size().width), 0, handTag);
}

int Level41::getHint() const
{
    for (int difference = 0; difference < Level41BG::differenceCount; ++difference)
        if (!foundFlags[difference])
            return difference;
    return -1;
}
