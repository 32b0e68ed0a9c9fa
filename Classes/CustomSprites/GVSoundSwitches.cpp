/*
 * Keeps the stored music and sound options and their pictures in step. `tapSwitch` finds the
 * visible picture under the point and calls its handler, which stores the option and has
 * `showSwitches` swap the pictures. The derived class supplies the pictures and the music.
 */
#include "CustomSprites/GVSoundSwitches.h"

#include "GVSoundManager.h"
#include "GVStorage.h"

void GVSoundSwitches::showSwitches() const
{
    const auto show = [](const Switch& pair, bool isOn) {
        // Only `on` is tested, so a pair has to be set as a whole or not at all.
        if (!pair.on)                           // the map has the switches, but no pictures of them
            return;
        pair.on->setVisible(isOn);
        pair.off->setVisible(!isOn);
    };
    show(musicSwitch, GVStorage::getMusicOption());
    show(soundSwitch, GVStorage::getSoundOption());
}

// Unlike `showSwitches` it needs all four pictures. The "off" picture leads to the handler that
// switches on, and the other way round.
bool GVSoundSwitches::tapSwitch(Vec2 point)
{
    const struct { const Sprite* picture; void (GVSoundSwitches::*clicked)(); } pictures[] = {
        {musicSwitch.off, &GVSoundSwitches::musicOnButtonClicked},
        {musicSwitch.on, &GVSoundSwitches::musicOffButtonClicked},
        {soundSwitch.off, &GVSoundSwitches::soundOnButtonClicked},
        {soundSwitch.on, &GVSoundSwitches::soundOffButtonClicked},
    };
    for (const auto& [picture, clicked] : pictures)
        if (picture->isVisible() && picture->boundingBox().contains(point)) {
            (this->*clicked)();
            // Must end the loop: the handler has just made the other picture visible in the same
            // place, and the next row would switch it straight back.
            return true;
        }
    return false;
}

void GVSoundSwitches::musicOnButtonClicked()
{
    logLine("Music on button clicked!");
    GVSoundManager::getInstance()->playButtonClickSound();
    GVStorage::setMusicOption(true);
    GVSoundManager::getInstance()->playBackground(ownMusic());
    showSwitches();
}

void GVSoundSwitches::musicOffButtonClicked()
{
    logLine("Music off button clicked!");
    GVSoundManager::getInstance()->playButtonClickSound();
    GVStorage::setMusicOption(false);
    showSwitches();
}

void GVSoundSwitches::soundOnButtonClicked()
{
    logLine("Sound on button clicked!");
    GVStorage::setSoundOption(true);
    GVSoundManager::getInstance()->playButtonClickSound();
    showSwitches();
}

void GVSoundSwitches::soundOffButtonClicked()
{
    logLine("Sound off button clicked!");
    GVStorage::setSoundOption(false);
    showSwitches();
}
