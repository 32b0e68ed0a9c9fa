/*
 * Runs the effects the hero's rigs share: flame, flashing, glow and hurt sound. Starting and
 * stopping find each other through the tags in `looks`, and addRocket must have run before the
 * flame is used.
 */
#include "characters/Grubwick.h"

#include "GVSoundManager.h"

void Grubwick::addRocket(float scale, Vec2 anchor)
{
    sheets().add("Common-rocket.plist");
    rocketSprite = addPart("Common-rocket1.png", scale);
    rocketSprite->setAnchor(anchor);
    rocketSprite->setVisible(false);
}

void Grubwick::animateRocket()
{
    rocketSprite->setVisible(true);
    rocketSprite->run(loop::frames(pictures("Common-rocket%d.png", 1, 6), looks.secondsPerFlame), looks.rocketTag);
}

void Grubwick::stopAnimateRocket()
{
    rocketSprite->setVisible(false);
    rocketSprite->stopActions(looks.rocketTag);
}

void Grubwick::animateFlashing()
{
    // One cycle takes 0.2 s, so 8 of them last 1.6 s.
    Action* flash = act::sequence(act::hide(), act::wait(0.1f), act::show(), act::wait(0.1f));
    run(looks.flashesEndlessly ? act::forever(flash) : act::repeat(flash, 8), looks.flashTag);
}

void Grubwick::stopAnimateFlashing()
{
    stopActions(looks.flashTag);
    // The flash may be cut off while he is hidden, which would leave him invisible.
    setVisible(true);
}

void Grubwick::stopAnimateShield()
{
    // Ask for the glow before removing it; it is the only sign that a shield was on.
    if (looks.alwaysHurts || child(looks.glowTag))
        playHurtSound();
    removeBackgroundGlow();
}

void Grubwick::removeBackgroundGlow()
{
    // The time of a potion ends with its own glow: a later shield keeps the one it shows.
    cancel(&Grubwick::removeBackgroundGlow);
    removeChild(looks.glowTag);
}

void Grubwick::playHurtSound()
{
    GVSoundManager::getInstance()->playSoundEffect("misc_soundhurt.mp3");
}
