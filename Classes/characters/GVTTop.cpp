/*
 * Builds the hero from above out of four limbs, a flame and a laser. Each position method hands
 * the limbs one pose and applies it through resetPositions, so the last one called decides how he
 * stands.
 */
#include "characters/GVTTop.h"

void GVTTop::setupChildSprites()
{
    addRocket(4.5f);
    laserSprite = addPart("Common-mox_top_laser.png", 3.5f);
    // With -0.5 the laser's left edge lies half its width to the right of its position, ahead of
    // him.
    laserSprite->setAnchor(-0.5f, 0.5f);
    hideLaser();
    addLimb(handLeft,  "Common-mox_top_left_hand",  "Common-mox_top_left_hand_white");
    addLimb(handRight, "Common-mox_top_right_hand", "Common-mox_top_right_hand_white");
    addLimb(body,      "Common-mox_top",            "Common-mox_top_white");
    addLimb(brain,     "Common-mox_top_brain",      "Common-mox_top_brain_white");
}

void GVTTop::setupDefaultPositions()
{
    handLeft.setupPositionData({{120, 300.66f, 0.1f}});
    handRight.setupPositionData({{90, -320.21f, 0.1f}});
    body.setupPositionData({{0, 0, 0.1f}});
    brain.setupPositionData({{-80, -200.25f, 0.1f}});
    resetPositions();
}

void GVTTop::setupRightPositions()
{
    handLeft.setupPositionData({{120, 280.66f, 0}});
    handRight.setupPositionData({{90, -320.21f, -10}});
    body.setupPositionData({{0, 0, -10}});
    brain.setupPositionData({{-80, -200.25f, -10}});
    resetPositions();
}

void GVTTop::setupLeftPositions()
{
    handLeft.setupPositionData({{120, 300.66f, -20}});
    handRight.setupPositionData({{90, -310.21f, 0}});
    body.setupPositionData({{0, 0, 20}});
    brain.setupPositionData({{-80, -200.25f, 20}});
    resetPositions();
}

void GVTTop::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body.sprite, referenceWidth * 0.07);
}

void GVTTop::stopAnimatePotion()
{
    playHurtSound();
    BoneRig::stopAnimatePotion();
}

void GVTTop::potionFaster(float)
{
    // Stopping comes first, since afterwards it would end the blinking just begun. The hurt sound
    // is therefore heard here too.
    stopAnimatePotion();
    blink(bodyParts);
}

void GVTTop::addMoxBackgroundGlow()
{
    // The factor follows the body's scale, so scale the rig first: a body at 0.5 gets a glow at 4.
    addGlow(looks.glowTag, body.sprite->position())->setScale(8 * body.sprite->scale());
}

void GVTTop::animateRespawn()
{
    for (Sprite* part : {brain.sprite, handLeft.sprite, handRight.sprite, body.sprite, brain.white}) {
        part->setOpacity(0);
        part->run(act::fadeIn(0.35f));
    }
}
