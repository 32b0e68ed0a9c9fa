// Boosters, and the hands for which the world stands still.

#include "actors/Cues.h"
#include "levels/Level20/Level20.h"

namespace {

constexpr float graceSeconds = 3;               // after the shield and the rocket
constexpr float rocketInterval = 0.5f;
constexpr float rocketTurnBand = 50;            // points before a limit
constexpr int tutorialTag = 43657;

}

void Level20::enableRespawn()
{
    GVLevel::enableRespawn();
    moxRig->animateRespawn();
    moxRig->stopAnimateShield();
    moxRig->stopAnimatePotion();
    // Mox starts again from the middle row, and the next cat is a full usual interval away.
    resetMox();
    scheduleCats(usualInterval);
}

void Level20::disableShield()
{
    GVLevel::disableShield();
    grantGrace(graceSeconds);
}

// The rocket and slow motion. Neither's end undoes exactly what its beginning did to the cats.

void Level20::enableRocket()
{
    GVLevel::enableRocket();
    // Otherwise the tutorial could freeze the world in the middle of the flight.
    cancel(&Level20::showTutorial);
    // Half of the missing cats, rounded up: with 7 eaten it ends at 7 + 14 / 2 = 14, and with 19
    // eaten at 20, so at least one is still to come.
    rocketEndCount = catsEaten + (catsToEat - catsEaten + 1) / 2;
    scheduleCats(rocketInterval);
    changeCatSpeed(6);
    for (Node* cat : cats())
        cat->setRotation(90);
}

void Level20::disableRocket()
{
    GVLevel::disableRocket();
    grantGrace(graceSeconds);
    // A cat that has had both factors is left at 6 * 0.25 = 1.5 times its earlier speed.
    changeCatSpeed(0.25f);
    scheduleCats(usualInterval);
}

void Level20::moveMoxWithRocket(float seconds)
{
    const float y = moxRig->position().y;
    // The direction is set, not flipped, so a second step inside the band can't turn him back. At
    // a height of 600 the limits are 123 and 477, and he turns below 173 and above 427.
    if (y < bottomLimit() + rocketTurnBand)
        rocketVelocity = rocketSpeed();
    else if (y > topLimit() - rocketTurnBand)
        rocketVelocity = -rocketSpeed();
    moxRig->setY(y + rocketVelocity * seconds);
}

void Level20::enableSloMo()
{
    GVLevel::enableSloMo();
    changeCatSpeed(0.5f);
}

void Level20::disableSloMo()
{
    GVLevel::disableSloMo();
    // Doubling takes a halved cat from 0.5 back to 1; one at 0.25 goes straight to 1. Cats whose
    // run has ended are passed over.
    for (const Node* cat : cats())
        if (Speed* run = runOf(cat))
            run->setFactor(run->factor() == 0.25f ? 1 : 2 * run->factor());
}

// Hands

void Level20::showTutorial()
{
    freezeWorld(Hand::tutorial);
    const auto show = [this](Swipe direction) { return act::sequence(act::call([=, this] { showTippoHand(direction); }), act::wait(0.8f)); };
    // The hand changes direction every 0.8 seconds until endHand stops it by this tag.
    run(act::forever(act::sequence(show(Swipe::down), show(Swipe::up))), tutorialTag);
}

void Level20::enableQuestion()
{
    GVLevel::enableQuestion();
    cancel(&Level20::showTutorial);
    freezeWorld(Hand::hint);
    hintDirection = wayOfEscape();
    showTippoHand(hintDirection);
}

void Level20::freezeWorld(Hand coming)
{
    hand = coming;
    // endHand schedules the cats again, so the next one comes a whole interval after the hand has
    // gone.
    cancel(&Level20::addCats);
    pauseEverthingOnScreen(Clock::stands);
}

/// From the nearest cat ahead: outwards if it is close and on his inner side, else towards the half that it is not in.
Swipe Level20::wayOfEscape() const
{
    const Vec2 mox = moxRig->position();
    Vec2 cat;
    float nearest = size().width;
    for (const Node* other : cats()) {
        const float ahead = other->position().x - mox.x;
        if (ahead > 0 && ahead < nearest) {
            nearest = ahead;
            cat = other->position();
        }
    }

    const float middle = size().height / 2;
    const bool isClose = std::abs(cat.y - mox.y) < rowSpacing && cat.x - mox.x < rowSpacing;
    // At a height of 600 with Mox at 390, a close cat at 330 sends him up, as the way down leads
    // past it. A distant cat at 390 sends him down.
    if (isClose && mox.y > cat.y && mox.y > middle)
        return Swipe::up;
    if (isClose && mox.y < cat.y && mox.y < middle)
        return Swipe::down;
    // The exact middle favours neither side, so the last hint's direction is repeated.
    if (mox.y == middle || cat.y == middle)
        return hintDirection;
    return cat.y < middle ? Swipe::up : Swipe::down;
}

void Level20::showTippoHand(Swipe direction)
{
    Node* swipe = cue::swipe(direction == Swipe::up ? -90 : 90);
    swipe->setScale(level20BgScale);
    swipe->setPosition(at(0.3f, 0.5f));
    showCue(swipe, pauseScreen->z() - 1);
}

void Level20::endHand()
{
    // Cleared before anything else, so a further call returns here and neither resumes the world
    // nor reschedules the cats.
    if (std::exchange(hand, Hand::none) == Hand::none)
        return;
    stopActions(tutorialTag);
    resumeEverythingOnScreen();
    scheduleCats(usualInterval);
    disableQuestion();
}
