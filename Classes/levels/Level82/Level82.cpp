/*
 * Builds the scrolling world with Mox on its start ground, and sets both back for each run.
 * levelStart clears the platform numbers, rebuilds the course, shows the brains again and then
 * calls the hand.
 */
#include "levels/Level82/Level82.h"

#include "actors/Cues.h"

bool Level82::init()
{
    if (!GVLevel::init())
        return false;
    options.music = "Level83-BGM.mp3";
    options.boostersSideBySide = true;
    add(platformWorld = Level82BG::create());
    hero = moxRig = GVTSide::create();
    moxRig->setupInitialScale(1.5f * playWidth());
    add(moxRig);
    moxRig->setPosition(standingPoint(0));
    return true;
}

void Level82::levelStart()
{
    GVLevel::levelStart();
    currentMoxPlatformPosition = previousMoxPlatformPosition = 0;
    platformWorld->resetPosition(0);
    platformWorld->showBrains();
    // A jump still running would carry Mox away from the place set next.
    moxRig->stopActions(jumpTag);
    moxRig->setPosition(standingPoint(0));
    addHand();
}

void Level82::addHand()
{
    showCue(cue::tap(moxRig->position() + Vec2{-0.07f * size().width, 0.07f * size().height}, 0.7f * size().width), 0);
}
