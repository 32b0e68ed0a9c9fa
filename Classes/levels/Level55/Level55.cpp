/*
 * Builds the ride and restarts it: the tower stays for the whole level, while rider, brains and
 * birds are layers made on it for each run. levelStart resets the steering state and shows the
 * tilting phone until removeOpeningHand ends it.
 */
#include "levels/Level55/Level55.h"

#include "actors/Cues.h"

bool Level55::init()
{
    if (!GVLevel::init())
        return false;
    add(tower = Level55BGLayer::create());
    addLayers();
    birdsLayer->pauseBirds();                   // until the first tilt
    return true;
}

void Level55::addLayers()
{
    add(rider = Level55MoxRideLayer::create(tower));
    add(brainsLayer = Level55BrainsLayer::create(tower));
    add(birdsLayer = Level55BirdsLayer::create(tower));
    // Set with each new rider, since clearRun removes the one whose rig it pointed to.
    hero = rider->moxRig;
}

void Level55::levelStart()
{
    GVLevel::levelStart();
    shieldHit = false;
    hasSteered = false;
    rocketTilt = 0;
    showInitialTutorial();
    every(1, &Level55::showInitialTutorial);
}

void Level55::clearRun()
{
    tower->setY(0);
    for (Node* layer : std::initializer_list<Node*>{rider, brainsLayer, birdsLayer})
        layer->removeFromParent();
    addLayers();
}

void Level55::levelWon()
{
    disableAllBoosters();
    GVLevel::levelWon();
}

void Level55::levelLost()
{
    disableAllBoosters();
    GVLevel::levelLost();
}

void Level55::showPhone(Sprite* phone)
{
    removeChild(phoneTag);
    phone->setScale(tower->backgroundScale());
    add(phone, 100, phoneTag);
}

void Level55::showInitialTutorial()
{
    showPhone(cue::tiltOnce({cue::phone::normal, "device_tilt0.png", "device_tilt1.png"}));
}

void Level55::removeOpeningHand()
{
    // The timer has to go along with the phone, or it would bring the phone back within a second.
    cancel(&Level55::showInitialTutorial);
    removeChild(phoneTag);
}
