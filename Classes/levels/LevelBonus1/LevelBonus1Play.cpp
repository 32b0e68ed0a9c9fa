/*
 * Plays a level in which brains rain down and tilting slides a jar to catch them, while a tap on
 * the monster throws up one more. Rained and thrown brains share one list. An update first drops
 * those that have left the scene, then moves the jar and tests the rest against it. Progress is
 * judged before catching, so a catch reaches the water display one update later. A caught brain
 * stays listed, hidden and flagged, until its own action sequence removes it.
 */
#include "levels/LevelBonus1/LevelBonus1.h"

#include "GVSingleton.h"
#include "levels/shared/Droplet.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int dropZ = 36, brainZ = 38, splashZ = 200;
constexpr int thrownBrainTag = 28378, lossSplashTag = 4847523, catchSplashTag = 48475;
constexpr float waterLine = 0.0625f;            // of the window's height
constexpr Jar::Stages waterStageAt = {1, 8, 24, 40, 48};

}

/// It goes on when the win is decided: the last two brains are still in the air then.
void LevelBonus1::update(float)
{
    std::erase_if(brains, [](const BrainsCommon* brain) { return !brain->parent(); });
    worldDetailUpdate();
    updateCupMovement();
    checkingProgress();
    checkingBoundingBoxes();
    brainsLeftLabel->setText("Brains Left: " + std::to_string(brainsInTheRain - brainsReleased));
    scoreLabel->setText(std::to_string(brainsCaught));
}

// Tilt

void LevelBonus1::onAcceleration(Vec2 gravity)
{
    if (std::abs(gravity.x) > 0.15f && shownCue())
        after(0.5f, &LevelBonus1::resumeEverythingOnScreen);
    tiltVelocity = Jar::velocityFor(gravity.x);
}

// Runs before the cup slides, so it goes by where the cup stood after the last update. The clouds
// hold still while the cup is at an end.
void LevelBonus1::worldDetailUpdate()
{
    if (!glassCup->isAtAnEnd())
        clouds->shiftBy(tiltVelocity);
}

void LevelBonus1::updateCupMovement()
{
    glassCup->slide(tiltVelocity);
    river->updateRaftPositionWithGlasscup();
}

// Rain

float LevelBonus1::getRandomX() const
{
    return GVSingleton::getRandomIntegerBetween(std::ceil(0.1f * size().width), 0.9f * size().width);
}

void LevelBonus1::rain()
{
    if (brainsReleased >= brainsInTheRain)
        return;
    ++brainsReleased;
    const float x = getRandomX();
    BrainsCommon* brain = addBrain({x, size().height + 50});
    // This also runs for a caught brain, whose sequence goes on, so the flag has to hold back the
    // splash.
    const auto splash = [=, this] {
        if (brain->collected)
            return;
        playDropSplashAnimation(brain);
        playEffect("Level2-DropFall.mp3");
    };
    brain->run(act::sequence(act::moveTo(1.5f, {x, waterLine * size().height}), act::call(splash), act::removeSelf()));
}

void LevelBonus1::playDropSplashAnimation(const Node* brain)
{
    effect::splash(this, pictures("Level2-splash%d.png", 0, 8),
                   {.place = brain->position(), .scale = 0.5f, .secondsPerFrame = 0.03f, .z = splashZ, .tag = lossSplashTag});
}

BrainsCommon* LevelBonus1::addBrain(Vec2 place)
{
    BrainsCommon* brain = BrainsCommon::create(size().width, place);
    brain->animateBrainIdle();
    add(brain, brainZ);
    brains.emplace_back(brain);
    return brain;
}

void LevelBonus1::checkingProgress()
{
    // Counts brains released, not landed, and thrown ones don't add to it.
    if (brainsReleased >= brainsInTheRain)
        win(2.7f);
    else
        glassCup->showWater(brainsCaught, waterStageAt);
}

// The monster

bool LevelBonus1::onTouchBegan(const Touch& touch)
{
    if (river->monster->tap(touch.location))
        throwBrain();
    return true;
}

void LevelBonus1::throwBrain()
{
    BrainsCommon* brain = addBrain(river->monster->position());
    // Without the tag the brain would count as missed as soon as it is at or below the water line,
    // and could no longer be caught.
    brain->setTag(thrownBrainTag);
    const auto splash = [=, this] {
        playEffect("Level2-DropFall.mp3");
        Droplet* drop = Droplet::createWithPosition(brain->position(), DropGood);
        // Has to come before the scaling: it gives the drop its picture's size, by which the next
        // line divides.
        drop->setFallSpeed(false, false);
        drop->setScaleOnChildren(0.03f * size().width / drop->size().width);
        drop->setName(passingName);
        add(drop, dropZ);
        drop->playSplashAnimation();
    };
    brain->run(act::sequence(river->monster->brainLeap(), act::call(splash), act::removeSelf()));
}

// Catching

void LevelBonus1::checkingBoundingBoxes()
{
    const Rect cup = glassCup->boundingBox();
    for (BrainsCommon* brain : brains) {
        // Missing is decided first, so a brain that has reached the water can't be caught in the
        // same update, even inside the cup's box.
        if (brain->position().y <= waterLine * size().height && brain->tag() != thrownBrainTag)
            brain->missed = true;
        if (!brain->collected && !brain->missed && cup.contains(brain->position()))
            catchBrain(brain);
    }
}

void LevelBonus1::catchBrain(BrainsCommon* brain)
{
    ++brainsCaught;
    playEffect("lvl1_itemPick_half.mp3");
    // Needs the place of the catch, so it comes before the brain is moved away.
    flyToPanel(brain->position());
    brain->collected = true;
    brain->setVisible(false);
    brain->setPosition(-100, -100);             // its way goes on out of sight
    dropletAnimationForBrain();
}

void LevelBonus1::dropletAnimationForBrain()
{
    const Vec2 rim = glassCup->position() + Vec2{0, 1.1f * glassCup->boundingBox().height};
    effect::splash(this, pictures("splashPink-%d.png", 1, 3),
                   {.place = rim, .scale = 0.6f, .secondsPerFrame = 0.05f, .z = splashZ, .tag = catchSplashTag});
}

void LevelBonus1::flyToPanel(Vec2 place)
{
    // Not made by addBrain, which would append to `brains` while checkingBoundingBoxes is looping
    // over it and could invalidate the loop.
    BrainsCommon* brain = BrainsCommon::create();
    brain->setScale(0.6f);
    brain->setPosition(place);
    brain->setName(passingName);
    add(brain, brainZ);
    const auto arrive = [=, this] {
        GVSoundManager::getInstance()->playBrainCollectedSound();
        brain->animateBrainTap();
        playEffect("Common-SFX-brainpickup.wav");
        inGameTopBar->newBrainFound();
    };
    // A scaleTo of 0 seconds sets the scale at once: on arrival the brain jumps to 2.5, stays for
    // 1.25 s and goes.
    brain->run(act::sequence(brainFlight(), act::call(arrive), act::scaleTo(0, 2.5f), act::wait(1.25f), act::removeSelf()));
}
