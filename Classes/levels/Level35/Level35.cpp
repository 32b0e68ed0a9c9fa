/*
 * Sets up the scene, starts and clears its runs, and shows the opening lesson. levelStart puts the
 * cliff and Mox back before the lesson may begin; there a phone tilts, its end calls addHand, and
 * the hand repeats its move until removeOpeningHand takes both away.
 */
#include "levels/Level35/Level35.h"

#include "actors/Cues.h"

bool Level35::init()
{
    if (!GVLevel::init())
        return false;
    add(background = Level35BG::create());
    addMox();
    return true;
}

void Level35::addMox()
{
    hero = moxRig = Level51GVTSide::create();
    moxRig->setupInitialScale(1.5f * size().width);
    add(moxRig, 0, moxTag);
    moxRig->animatePropeller();
    placeMox();
}

void Level35::levelStart()
{
    GVLevel::levelStart();
    background->resetPosition();
    placeMox();
    hasTouched = waitsForTouch = false;
    // The flag is set even if the run starts with the rocket, so the lesson has one chance, at the
    // first run.
    if (!std::exchange(tiltTutorialShown, true) && !startsWith(BoosterRocket))
        showTiltTutorial();
}

void Level35::clearRun()
{
    moxRig->stopAnimateBoost();
    moxRig->stopAnimateDeath();
    background->disableSlowMoOnMonsters();
}

void Level35::showTiltTutorial()
{
    removeChild(phoneTag);
    Sprite* phone = cue::tiltOnce({cue::phone::left, cue::phone::right, cue::phone::normal}, {.rest = 0.7f}, [this] { addHand(); });
    phone->setPosition(at(0.25f, 0.5f));        // beside him, as the hand
    add(phone, 100, phoneTag);
}

void Level35::addHand()
{
    removeChild(handTag);
    const Vec2 low = at(0.25f, 0.2f);
    Sprite* hand = addPicture(this, "Common-hand.png", 0, low, 0.5f * background->level35BgScale);
    hand->setTag(handTag);
    // The way back is almost instant, so the hand seems to push upward again and again.
    hand->run(act::forever(act::sequence(act::moveTo(1.25f, {low.x, 0.25f * size().height}), act::moveTo(0.01f, low))));
}

void Level35::removeOpeningHand()
{
    removeChild(phoneTag);
    removeChild(handTag);
}
