#include "levels/Level41/Level41.h"

// What the base doesn't do. Under shield and potion taps are not counted; under the potion no miss loses.

/// The rocket never finds the last difference, and here is nothing to slow down.
bool Level41::acceptsBooster(GVBoosterType type) const
{
    return type == BoosterRocket ? foundCount() < Level41BG::differenceCount - 1 : type != BoosterSlowMo;
}

/// Whoever takes one while he memorises has seen enough.
void Level41::addBoosterToLevel(GVBoosterType type)
{
    GVLevel::addBoosterToLevel(type);
    if (!pictureReady && type != BoosterSkip)
        stopInitialInstructions();
}

void Level41::enableRespawn()
{
    removeTexts();
    missCount = 1;
    tapCount -= 2;
    showAttempts();
    GVLevel::enableRespawn();
}

void Level41::showShield(bool shown)
{
    if (shown)
        return differencePicture->enableShield();
    differencePicture->disableShield();
    playEffect("misc_soundhurt.mp3");
}

// The rocket is a hand that finds half of what is left.

void Level41::enableRocket()
{
    GVLevel::enableRocket();
    rocketFindsLeft = (Level41BG::differenceCount - foundCount()) / 2;
    repeat(0.9f, rocketFindsLeft, 0.8f, &Level41::doRocketWork);
}

void Level41::doRocketWork()
{
    if (rocketFindsLeft-- == 0)
        after(1, &Level41::disableRocket);
    else
        addHandForRocket();
}

void Level41::addHandForRocket()
{
    const int difference = getHint();
    const auto findIt = [=, this] { find(difference, differencePicture->getDiffPosition(difference)); };
    addHand();
    child(handTag)->run(act::sequence(act::wait(0.8f), act::call(findIt), act::removeSelf()));
}

void Level41::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level41::doRocketWork);
    cancel(&Level41::disableRocket);
    removeChild(handTag);
}

// The hint shows the correct picture for five seconds, while the clock runs on.

void Level41::enableQuestion()
{
    const auto arrived = [this] {
        lockPauseButton(false);
        animateInstructionText("Hint Booster Activated!", 0.81f, 0.18f);
        startCountdown(5);
        run(act::sequence(act::wait(5), act::call([this] { questionDismissAnimation(); })), scriptTag);
    };
    GVLevel::enableQuestion();
    showPicture(false);
    lockPauseButton();
    slide(true, arrived);
}

void Level41::questionDismissAnimation()
{
    removeCountdownText();
    lockPauseButton();
    slide(false, [this] { disableQuestion(); });
}

void Level41::disableQuestion()
{
    GVLevel::disableQuestion();
    removeTexts();
    showPicture(false);
    lockPauseButton(false);
}
