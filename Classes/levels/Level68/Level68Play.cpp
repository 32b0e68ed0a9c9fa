// Taps, the contest of strength, and the pulls. The balance changes by steps of the game, not by seconds.

#include "levels/Level68/Level68.h"

namespace {

// Slightly more than the monsters gain for each pull: one tap in that time moves the balance by 2
// - 2.35 = -0.35.
constexpr float tapStrength = 2.35f;
constexpr float monstersGain = 2;
constexpr float balanceLimit = 100;
constexpr float evenBalance = 30;               // up to here, either way, nobody gains ground
constexpr float tiringBalance = -10;            // from here down a lead melts without taps
constexpr float rocketBalance = -50;            // the rocket taps until it has this

/// Where the rope frees each brain.
constexpr struct { int from, to; } brainWindows[] = {{-12, -8}, {-20, -16}, {-28, -24}};

}

bool Level68::onTouchBegan(const Touch&)
{
    if (isRocketActive)
        return false;
    // The tap is taken but changes nothing while a team falls or is being saved.
    if (phase == Phase::falling || phase == Phase::rescuing)
        return true;
    if (!isHintNew()) {
        hand->stopAnimateTap();
        disableQuestion();
    }
    if (pullBalance > -balanceLimit) {
        strain();
        // A single tap while the monsters lead starts the catching up, which catchUpOrTire() then
        // carries on by itself.
        catchUpActive = catchUpActive || pullBalance > evenBalance;
    }
    return true;
}

void Level68::strain()
{
    lastTapTime = inGameTopBar->currentTime;
    pullBalance -= tapStrength;
}

void Level68::update(float)
{
    if (std::exchange(isFirstStep, false))
        return;
    // Stands before the test for the end, so a brain still due at -28 is freed before the fall
    // begins.
    checkForBrainDeployment();
    // During a fall ropeSteps still stands at the line; a second test would start the fall again
    // at every step.
    if (phase != Phase::falling) {
        tallyBoosterSeconds();
        checkWinOrLose();
    }
    catchUpOrTire();
    if (isRocketActive)
        pullWithRocket();
    if (phase == Phase::free)
        choosePull();
    updateForceBar();
}

/// One tap ends the monsters' lead; the hero's lasts only while the taps go on.
void Level68::catchUpOrTire()
{
    // From a balance of 60 the lead shrinks by 2.35 a step and is down to 29.45 after 13 steps, if
    // no pull adds to it meanwhile.
    catchUpActive = catchUpActive && !isRocketActive && pullBalance > evenBalance;
    if (catchUpActive)
        pullBalance -= tapStrength;
    else if (pullBalance <= tiringBalance && timeSinceTap() > 0.5f && phase != Phase::falling)
        pullBalance += monstersGain;
}

void Level68::pullWithRocket()
{
    // From the middle the target is (0 - 28) / 2 = -14 steps. Until then strain() also renews
    // lastTapTime, which the hero's pull in choosePull() asks for.
    if (ropeSteps <= rocketTargetSteps)
        disableRocket();
    else if (pullBalance > rocketBalance)
        strain();
}

// Called only between pulls. If the hero leads but the last tap is 0.4 seconds old or more, no
// pull starts, the phase stays free and the monsters gain again at the next step.
void Level68::choosePull()
{
    if (pullBalance < balanceLimit)
        pullBalance += monstersGain;
    if (pullBalance > evenBalance)
        pullRope(Pull::ofMonsters);
    else if (pullBalance >= -evenBalance)
        pullRope(Pull::tension);
    else if (timeSinceTap() < 0.4f)
        pullRope(Pull::ofHero);
}

void Level68::pullRope(Pull pull)
{
    phase = Phase::pulling;
    playEffect("Common-SFX-Swish Impact2.wav");
    // Changed before the figures are animated, as their target comes from ropeOffset().
    ropeSteps += static_cast<int>(pull);
    const float jerk = (pull == Pull::ofHero ? -0.01f : 0.01f) * size().width;
    // Slow motion stretches only the monsters' pulls and the tension, so with the pause of 0.1
    // they take 0.9 seconds instead of 0.4.
    const float duration = pull != Pull::ofHero && isSlowMotionActive ? 0.8f : 0.3f;
    for (const Figure& figure : pulledFigures())
        animateSpritePullToRopeOffset(figure, jerk, duration);
    // Runs on the level under pullTag, so stopPullRopeAction() can cancel it; left running, it
    // would set the phase to free in the middle of a fall.
    run(act::sequence(act::wait(duration + 0.1f), act::call([this] { phase = Phase::free; })), pullTag);
}

void Level68::animateSpritePullToRopeOffset(const Figure& figure, float jerk, float duration)
{
    // Worked out from the base each time, so an interrupted pull leaves no error behind.
    const Vec2 place = figure.base + Vec2{ropeOffset(), 0};
    figure.node->run(act::sequence(act::moveTo(duration / 2, place + Vec2{jerk, 0}), act::moveTo(duration / 2, place)), pullTag);
}

void Level68::stopPullRopeAction()
{
    for (const Figure& figure : pulledFigures())
        figure.node->stopActions(pullTag);
    stopActions(pullTag);
}

void Level68::updateForceBar()
{
    // The bar shows the hero's side: a balance of -100 fills it, 0 gives 50 percent, 30 gives 35
    // and 100 empties it.
    forceBar->setPercent(std::ceil((balanceLimit - std::clamp(pullBalance, -balanceLimit, balanceLimit)) / 2));
}

void Level68::checkForBrainDeployment()
{
    // Starts behind the brains already freed, so each comes once, even if the rope slips back
    // through its window. Pulled steadily from the middle, they come at -8, -16 and -24.
    for (int brain = brainsReleased; brain < std::ssize(brainWindows); ++brain) {
        if (ropeSteps < brainWindows[brain].from || ropeSteps > brainWindows[brain].to)
            continue;
        ++brainsReleased;
        brainCollectAnimation(monsterMouth->boundingBox().origin());
        return;
    }
}

void Level68::checkWinOrLose()
{
    if (std::abs(ropeSteps) < stepsToLine)
        return;
    phase = Phase::falling;
    // Ends the moves of the last pull, which would otherwise work against the flight into the pit.
    stopPullRopeAction();
    ropeSteps < 0 ? animateEnemiesFallingIntoPit() : animatePlayerFallingIntoPit();
}
