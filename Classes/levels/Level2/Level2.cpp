/*
 * Builds the scene once in levelSetup, and lets every run begin and end on the same nodes. The jar
 * comes first, since the river is made from it and Mox is added through it. levelStart zeroes both
 * counters before it shows the progress and starts the rain. clearRun empties the lists of drops
 * and brains and puts the jar and the clouds back.
 */
#include "levels/Level2/Level2.h"

#include "actors/Cues.h"
#include "levels/shared/Backdrop.h"

namespace {

constexpr int riverZ = 2, moxZ = 33, jarZ = 35;

}

void Level2::levelSetup()
{
    logLine("Speed factor %f", Jar::velocityFor(1));
    GVLevel::levelSetup();
    sheets().add("Level2.plist");
    loadWorldDetails();
}

void Level2::loadWorldDetails()
{
    Backdrop* background = Backdrop::create("Level2Background.png");
    background->stretchOverWindow();
    add(background);

    jar = Jar::create({});
    jar->addLabel(0.4f, {1.5f, 0.9f}, 0.4f);
    add(jar, jarZ);
    river = River::create(jar);
    add(river, riverZ);
    hero = jar->addMox(0.67f, moxZ);

    // Turns 0.7 of the height into a share of the width: at 1000 by 600 points this is 0.42.
    const float lastCloud = 0.7f * size().height / size().width;
    clouds = ParallaxClouds::create("Level2-cloud%d.png", {0.02f, 0.1f, 0.3f, 0.5f, lastCloud}, {2, 3, 4, 3, 2});
    river->add(clouds, River::cloudZ);
}

// The run

/// The first run begins with a lesson, a restart doesn't.
void Level2::levelTutorialViewPlayButtonClicked()
{
    GVLevel::levelTutorialViewPlayButtonClicked();
    showCue(cue::tiltOnce({cue::phone::right, cue::phone::left, cue::phone::normal}));
}

void Level2::levelStart()
{
    GVLevel::levelStart();
    dropsInJar = 0;
    brainsDropped = 0;
    checkingProgress();
    river->addMonster([this] { return getRandomX(); });
    startRain();
}

void Level2::clearRun()
{
    fadeOutAllActiveDroplets();
    brains.clear();                             // what still falls is out of play
    river->putJarBack();
    clouds->setShift(0);
}

void Level2::levelWon()
{
    // Empties the lists first, so that nothing more can be caught once the level is won.
    fadeOutAllActiveDroplets();
    GVLevel::levelWon();
}
