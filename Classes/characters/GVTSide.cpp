/*
 * Builds the figure seen from the side out of limbs and gives it its moves, boosters and looks.
 * Walk and tug loop between poses of one table, while the jump plays relative steps from the first
 * pose. A potion glows first and then blinks, with separate timers to end the two. The parachute
 * is kept outside bodyParts, so code that blinks or ends a blink names it separately, and
 * helmetShown remembers the helmet while the death face is up.
 */
#include "characters/GVTSide.h"

namespace {

// These index the pose tables below. walk1 is 0 and tug1 is 2, the two starts for which
// getAnimationTag has a tag, so a new order would break the stopping of loops.
enum Pose { walk1, walk2, tug1, tug2 };

constexpr int swayTag = 25359;

}

void GVTSide::setupChildSprites()
{
    // Added before the limbs, which are then drawn in the order of these calls, from the neck up
    // to the helmet.
    addRocket(3.5f);
    addLimb(neck,        "Common-neck",         "Common-neck_white");
    addLimb(leg1,        "Common-leg_bottom",   "Common-leg_bottom_white");
    addLimb(leg2,        "Common-leg_bottom",   "Common-leg_bottom_white");
    addLimb(shoe1,       "Common-shoe",         "Common-shoe_white");
    addLimb(shoe2,       "Common-shoe",         "Common-shoe_white");
    addLimb(pants,       "Common-pants",        "Common-pants_white");
    addLimb(shirt,       "Common-qc_tshirt",    "Common-tshirt_white");
    addLimb(handLeft,    "Common-hand_left",    "Common-hand_left_white");
    addLimb(handRight,   "Common-hand_right",   "Common-hand_right_white");
    addLimb(sleeveLeft,  "Common-tshirt_left",  "Common-tshirt_left_white");
    addLimb(sleeveRight, "Common-tshirt_right", "Common-tshirt_right_white");
    addLimb(head,        "Common-qc_head",      "Common-qc_head_white");
    addLimb(propeller,   "Common-propeler",     "Common-propeler_white");
    addLimb(eyeLeft,     "Common-eye_left",     "Common-eye_left_white");
    addLimb(eyeRight,    "Common-eye_right",    "Common-eye_right_white");
    addLimb(heart,       "Common-heart1",       "Common-heart1_white");
    addLimb(brain,       "",                    "Common-brains_white");
    addLimb(helmet,      "Common_helmet_mox",   "Common_helmet_mox_white");
    // Both shoes share a picture. The second is mirrored, and its twin must be too, or the blink
    // would not cover it.
    shoe2.sprite->setFlippedX(true);
    shoe2.white->setFlippedX(true);
    // stopAnimateShield sets the heart's scale back itself, and the pose loops stay out of it.
    heart.noScale = true;
    helmet.setVisible(false);
    addDeathFace();
}

void GVTSide::setupDefaultPositions()
{
    // x, y, degrees, scale: first and second pose of the walk, first and second of the tug
    neck.setupPositionData({{0, 41.66f}, {0, 41.66f}, {0.3f, 53.52f}, {0.3f, 53.52f}});
    // Left out values mean 0 degrees and a scale of 1. In the walk the legs swap sides: this one
    // goes from x -26.62 to 26.62 while the other goes from 18.82 to -18.82.
    leg1.setupPositionData({{-26.62f, -80.21f, -54}, {26.62f, -80.21f, -54}, {-26.62f, -80.21f, -54}, {-20.45f, -90.5f, -59.28f}});
    leg2.setupPositionData({{18.82f, -79.1f, -32.53f}, {-18.82f, -79.1f, -32.53f}, {31.16f, -80.13f, -77.91f}, {29.16f, -80.13f, -62.97f}});
    shoe1.setupPositionData({{-23.36f, -117.25f}, {30.36f, -115}, {-16.16f, -98.73f, -19.27f}, {-0.74f, -120.34f, -7.41f}});
    shoe2.setupPositionData({{22.93f, -110.05f}, {-28, -120}, {64.08f, -100.79f, -32.05f}, {56.88f, -90.5f, -12.08f}});
    pants.setupPositionData({{-2.79f, -58.61f}, {-2.79f, -58.61f}, {-2.79f, -58.61f}, {-2.79f, -58.61f}});
    shirt.setupPositionData({{0, 0}, {0, 0}, {0, 0}, {0, 0}});
    head.setupPositionData({{47.68f, 228.81f}, {47.68f, 228.81f, 5}, {17.41f, 238.6f, -10.7f}, {61.25f, 210.83f, 10.76f}});
    propeller.setupPositionData({{135.5f, 415, -47.55f}, {180.5f, 390, -47.55f}, {69.5f, 439, -61}, {183.5f, 376, -38.29f}});
    eyeLeft.setupPositionData({{67.17f, 154.34f}, {67.17f, 154.34f, 15}, {50.39f, 169.04f, -10.7f}, {78.84f, 153.58f, 10.76f}});
    eyeRight.setupPositionData({{257.49f, 167.72f}, {257.49f, 167.72f, 15}, {234.92f, 217.52f, -10.7f}, {257, 140.45f, -7.13f}});
    handLeft.setupPositionData({{-92.29f, -20.55f}, {-20, -25, -60}, {-106.83f, 7.22f, 25.39f}, {-87.07f, -21.28f, -3.42f}});
    handRight.setupPositionData({{80.54f, -30.83f}, {5, -30.83f, 45}, {102.13f, -3.66f, -28.42f}, {73.87f, -31.2f, 3.35f}});
    sleeveLeft.setupPositionData({{-52.17f, 5.17f}, {-25, 5.17f, -45}, {-59.55f, 13.25f, 25.39f}, {-48.55f, 6.78f, -3.42f}});
    sleeveRight.setupPositionData({{47.62f, 8.26f}, {25, 8.26f, 45}, {54.58f, 15.06f, -28.42f}, {43.3f, 9.75f, 3.35f}});
    heart.setupPositionData({{1.33f, -0.49f, 0.5f}, {1.33f, -0.49f, 0.5f}, {1.33f, -0.49f, 0.5f}, {1.33f, -0.49f, 0.5f}});
    brain.setupPositionData({{-120.07f, 273.17f, -58.05f, 2}, {-120.07f, 273.17f, -58.05f, 2},
                             {-155.65f, 251.03f, -68.75f, 2}, {-95.27f, 285.72f, -47.29f, 2}});
    helmet.setupPositionData({{47.68f, 368.81f, -7}, {47.68f, 368.81f, -7}, {47.68f, 368.81f, -7}, {47.68f, 368.81f, -7}});
}

void GVTSide::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(head.sprite, referenceWidth * 0.07);
}

void GVTSide::reset()
{
    BoneRig::reset();
    endPotionBlink();
}

// Moves

void GVTSide::animateWalk()
{
    // 0.75 seconds each way, so a full stride takes 1.5.
    loopPoses(walk1, walk2, 0.75f);
}

void GVTSide::stopAnimateWalk()
{
    stopPoses(walk1);
}

void GVTSide::animateTug()
{
    loopPoses(tug1, tug2, 0.5f);
}

void GVTSide::stopAnimateTug()
{
    stopPoses(tug1);
}

namespace {

struct JumpStep {
    float time;                                 ///< share of the whole jump
    Vec2 scale;
    Vec2 move;
    float degrees = 0;
};

// The moves and turns each add up to zero, so the head comes down where it started: upwards 9.95 -
// 20.95 + 34.6 - 24.5 + 22.65 - 21.75 = 0. An edited step needs its counterpart changed too.
constexpr JumpStep headJump[] = {
    {0.105f, {1.019f, 1.02f}, {37.3f, 9.95f}, -5.3f},
    {0.05f, {0.98f, 0.97f}, {-37.3f, -20.95f}, 5.3f},
    {0.105f, {1, 1}, {0, 0}, 0},
    {0.105f, {1.122f, 1.129f}, {-55.35f, 34.6f}, 8.3f},
    {0.315f, {0.89f, 0.88f}, {55.35f, -24.5f}, -8.3f},
    {0.157f, {1.007f, 1.007f}, {31.45f, 22.65f}, -4.5f},
    {0.157f, {0.99f, 0.99f}, {-31.45f, -21.75f}, 4.5f},
};

// The scales are factors that build on each other, and their product is about 1, which gives the
// arm its size back. The times add up to 1.
constexpr JumpStep armJump[] = {
    {0.105263f, {1.283757f, 1.172316f}, {43.4f, -17.9f}},
    {0.052632f, {0.807317f, 0.875602f}, {-23.95f, 44.3f}},
    {0.105263f, {1, 1}, {0, 0}},
    {0.105263f, {1, 1}, {0, 0}},
    {0.210526f, {1.254532f, 1.141383f}, {31.55f, -80.6f}},
    {0.105263f, {1, 1}, {0, 0}},
    {0.157895f, {0.916014f, 0.965642f}, {-21.65f, 39.1f}},
    {0.157895f, {0.839632f, 0.883895f}, {-9.25f, 15.1f}},
};

// Uses relative actions throughout, so one table serves parts at different places. For a jump of 2
// seconds the head's first step takes 0.105 * 2 = 0.21.
template <size_t count> Action* jump(const JumpStep (&steps)[count], float seconds)
{
    std::vector<Action*> actions;
    for (const JumpStep& step : steps) {
        const float time = step.time * seconds;
        actions.push_back(act::together(act::scaleBy(time, step.scale.x, step.scale.y), act::moveBy(time, step.move),
                                        act::rotateBy(time, step.degrees)));
    }
    return act::sequence(actions);
}

}

void GVTSide::animateJump(float seconds)
{
    // The steps are relative, so a jump begun in the middle of another would otherwise start from
    // a displaced figure.
    resetPositions();
    for (const GVTBodyPart* part : {&head, &propeller, &eyeLeft, &eyeRight})
        runOnAll(part->sprites(), jump(headJump, seconds));
    for (const GVTBodyPart* part : {&handLeft, &sleeveLeft})
        runOnAll(part->sprites(), jump(armJump, seconds));
}

// Boosters

void GVTSide::addMoxBackgroundGlow()
{
    removeBackgroundGlow();                     // and a timed potion's end
    // The place is read from the head at this moment; in the first pose it is (57.68, 208.81).
    addGlow(looks.glowTag, head.sprite->position() + Vec2{10, -20})->setScale(4.71f);
}

// Cancels the blink's old timer before setting a new one. If a potion of 10 seconds is taken again
// after 6, the first timer would otherwise end the blink at 10 instead of 16.
void GVTSide::animatePotion(float seconds)
{
    addMoxBackgroundGlow();
    after(seconds, &Grubwick::removeBackgroundGlow);
    // Its blink comes in place of the glow, and so has an end of its own.
    cancel(&GVTSide::endPotionBlink);
    after(seconds, &GVTSide::endPotionBlink);
}

void GVTSide::animatePotionHead(float)
{
    // Clears an earlier potion with its timer. None is set here, so the glow stays until something
    // else removes it.
    stopAnimatePotion();
    addMoxBackgroundGlow();
}

void GVTSide::stopAnimateShield()
{
    heart.sprite->setScale(1);
    BoneRig::stopAnimateShield();
}

void GVTSide::stopAnimatePotion()
{
    // Without this the timer of a stopped potion could still end the blink of a later one.
    cancel(&GVTSide::endPotionBlink);
    endPotionBlink();
    removeBackgroundGlow();
}

void GVTSide::endPotionBlink()
{
    endBlink(bodyParts);
    // If no parachute was ever set up it has no twin, and endBlink passes over it.
    endBlink({&parachute});
}

void GVTSide::potionFaster(float)
{
    // Calls endPotionBlink and not stopAnimatePotion, which would also cancel the timer that is to
    // end this blink. Ending the old blink first keeps two from running on one twin.
    endPotionBlink();
    removeBackgroundGlow();
    blink(bodyParts);
    blink({&parachute});
}

void GVTSide::potionFasterHead(float)
{
    endPotionBlink();
    removeBackgroundGlow();
    // Leaves out the limbs of the body, to go with a figure that shows only its head.
    blink({&neck, &head, &propeller, &eyeLeft, &eyeRight, &brain, &helmet, &parachute});
}

// Looks

void GVTSide::showHelmet()
{
    // Noted apart from the sprite's own visibility, which the death face changes.
    helmetShown = true;
    helmet.setVisible(true);
}

void GVTSide::hideHelmet()
{
    helmetShown = false;
    helmet.setVisible(false);
}

void GVTSide::showParachute()
{
    hideParachute();
    // setupBodyPart overwrites the pointers without removing their sprites, so the old canopy has
    // to leave the tree first.
    for (Node* old : parachute.sprites())
        old->removeFromParent();
    parachute.setupBodyPart(this, "Common-parachute", "Common-parachute_white");
    for (Node* canopy : parachute.sprites()) {
        canopy->setAnchor(0.45f, 0);
        canopy->setScale(3.5f);
        canopy->setPosition(0, 200);
        // Puts the canopy behind the limbs, although it is added after them.
        canopy->setZ(-1);
    }
    animateParachuteSway();
}

void GVTSide::hideParachute()
{
    parachute.setVisible(false);
    stopAnimateParachuteSway();
}

void GVTSide::animateParachuteSway()
{
    // Turns the whole figure, not just the canopy. The turns add up to zero, 3 - 6 + 3, so the
    // endless loop of 1.2 seconds doesn't drift.
    run(act::forever(act::sequence(act::rotateBy(0.3f, 3), act::rotateBy(0.6f, -6), act::rotateBy(0.3f, 3))), swayTag);
}

void GVTSide::stopAnimateParachuteSway()
{
    stopActions(swayTag);
    // A sway cut off midway leaves a tilt, and the next one, being relative, would swing about
    // that.
    setRotation(0);
}

void GVTSide::hideDeathFace()
{
    BoneRig::hideDeathFace();
    // The base shows each limb, the helmet included, so its remembered state is put back.
    helmet.setVisible(helmetShown);
}

void GVTSide::hideDeathFaceForLevel15()
{
    hideDeathFace();
    // Comes second, since hideDeathFace brings back the limbs that are to be hidden.
    showOnlyHeadAndTorso();
}

void GVTSide::showOnlyHead()
{
    // Only hides: the head, propeller, eyes and helmet keep the state they have.
    show({&neck, &leg1, &leg2, &shoe1, &shoe2, &pants, &shirt, &handLeft, &handRight, &sleeveLeft, &sleeveRight, &heart, &brain}, false);
}

void GVTSide::showOnlyHeadAndTorso()
{
    // Unlike showOnlyHead this also turns its parts on, so it can follow that one. Propeller, eyes
    // and helmet are left as they are.
    show({&head, &neck, &shirt, &sleeveLeft, &sleeveRight});
    show({&leg1, &leg2, &shoe1, &shoe2, &pants, &handLeft, &handRight, &heart, &brain}, false);
}
