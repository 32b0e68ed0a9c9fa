/*
 * Builds the hero in his cart from limbs and moves him by swinging them between numbered poses.
 * Most limbs hang under bodyNode, while cart, wheels and flame don't, so rocking or bouncing that
 * node moves him and not the cart. The ride is the state he returns to: a duck replaces its loop
 * and a timer brings it back. Wheels, rocking and landing have tags of their own and can be
 * stopped separately.
 */
#include "characters/MoxCart.h"

namespace {

// Indices into a limb's positionData. The first three follow the order of the lists in
// setupDefaultPositions; showSpark fills in `reach` for the second hand.
enum Pose { normal, normal2, duck, reach };

constexpr int wheelTag = 25358;
constexpr int rockTag = 25359;
constexpr int landingTag = 25360;

// The rims stand here, and the wheels get the same points in setupDefaultPositions, so change both
// together.
constexpr Vec2 axles[] = {{-83.5f, 83}, {146.5f, 83}};

}

void MoxCart::setupChildSprites()
{
    addRocket(2.5f);
    rocketSprite->setPosition(-90, 160);
    bodyNode = Node::create();
    add(bodyNode);
    addLimb(neck,        "Common-neck",         "Common-neck_white", bodyNode);
    addLimb(pants,       "Common-pants",        "Common-pants_white", bodyNode);
    addLimb(shirt,       "Common-qc_tshirt",    "Common-tshirt_white", bodyNode);
    addLimb(handLeft,    "Common-hand_left",    "Common-hand_left_white", bodyNode);
    addLimb(handRight,   "Common-hand_right",   "Common-hand_right_white", bodyNode);
    addLimb(sleeveLeft,  "Common-tshirt_left",  "Common-tshirt_left_white", bodyNode);
    addLimb(sleeveRight, "Common-tshirt_right", "Common-tshirt_right_white", bodyNode);
    addLimb(head,        "Common-qc_head",      "Common-qc_head_white", bodyNode);
    addLimb(propeller,   "Common-propeler",     "Common-propeler_white", bodyNode);
    addLimb(eyeLeft,     "Common-eye_left",     "Common-eye_left_white", bodyNode);
    addLimb(eyeRight,    "Common-eye_right",    "Common-eye_right_white", bodyNode);
    addLimb(heart,       "Common-heart1",       "Common-heart1_white", bodyNode);
    addLimb(brain,       "",                    "Common-brains_white", bodyNode);
    addLimb(helmet,      "Common_helmet_mox",   "Common_helmet_mox_white", bodyNode);
    addLimb(cart,        "Common-car1",         "");
    for (const Vec2 axle : axles)               // they stand still: a turning square would widen his full box
        addPart("Common-wheel-rim.png", {0.5f, 0.5f}, axle);
    addLimb(wheelLeft,   "Common-wheel1",       "");
    addLimb(wheelRight,  "Common-wheel1",       "");
    addLimb(secondHand,  "Common-hand_left",    "", bodyNode);
    heart.noScale = true;
    wheelLeft.spins = wheelRight.spins = true;
}

void MoxCart::setupDefaultPositions()
{
    // x, y, degrees, scale: the two poses of the ride, the lowest one of the duck
    neck.setupPositionData({{0, 301.66f}, {0.3f, 313.52f}, {0, 147.66f}});
    // In the duck the pants stay, neck, shirt, head and all that sits on the head sink by 154, and
    // arms and heart by 110.
    pants.setupPositionData({{-2.79f, 201.39f}, {-2.79f, 201.39f}, {-2.79f, 201.39f}});
    shirt.setupPositionData({{0, 260}, {0, 260}, {0, 106}});
    head.setupPositionData({{47.68f, 488.81f}, {19.9f, 475.44f}, {47.68f, 334.81f}});
    propeller.setupPositionData({{135.5f, 675, -47.55f}, {110.16f, 662.53f, -47.55f}, {135.5f, 521, -47.55f}});
    eyeLeft.setupPositionData({{67.17f, 414.34f}, {39.39f, 400.97f}, {67.17f, 260.34f}});
    eyeRight.setupPositionData({{257.49f, 427.72f}, {229.71f, 414.34f}, {257.49f, 273.72f}});
    handLeft.setupPositionData({{-92.29f, 239.45f}, {-69.66f, 228.14f, -20.62f}, {-92.29f, 129.45f}});
    handRight.setupPositionData({{80.54f, 229.17f}, {45.56f, 214.76f, -45.24f}, {80.54f, 119.17f}});
    sleeveLeft.setupPositionData({{-52.17f, 265.17f}, {-41.88f, 264.14f, -21.25f}, {-52.17f, 155.17f}});
    sleeveRight.setupPositionData({{47.62f, 268.26f}, {38.36f, 260.03f, 9.8f}, {47.62f, 158.26f}});
    heart.setupPositionData({{1.33f, 259.51f, 0.5f}, {1.33f, 259.51f, 0.5f}, {1.33f, 149.51f, 0.5f}});
    helmet.setupPositionData({{47.68f, 628.81f, -7}, {19.9f, 615.81f, -7}, {47.68f, 474.81f, -7}});
    brain.setupPositionData({{-120.07f, 533.17f, -58.05f, 2}, {-147.84f, 519.79f, -58.05f, 2}, {-120.07f, 379.17f, -58.05f, 2}});
    cart.setupPositionData({{35.5f, 161.5f}, {35.5f, 161.5f}, {35.5f, 161.5f}});
    wheelLeft.setupPositionData({{-83.5f, 83, 360}, {-83.5f, 83, 1}, {-83.5f, 83, 1}});
    wheelRight.setupPositionData({{146.5f, 83, 360}, {146.5f, 83, 1}, {146.5f, 83, 1}});
    // Three equal poses keep this hand still during ride and duck; showSpark moves it.
    secondHand.setupPositionData({{-92.29f, 239.45f}, {-92.29f, 239.45f}, {-92.29f, 239.45f}});
}

void MoxCart::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(head.sprite, referenceWidth * 0.1);
}

void MoxCart::reset()
{
    BoneRig::reset();
    for (const GVTBodyPart* part : {&shirt, &sleeveLeft, &sleeveRight, &brain})
        part->white->setVisible(false);
}

// The ride

void MoxCart::animateCartNormal()
{
    // Also sets the wheels turning, so nothing more is needed for the ride.
    stopAnimateCartNormal();
    loopPoses(normal, normal2, 0.5f);
}

void MoxCart::stopAnimateCartNormal()
{
    stopPoses(normal);
    // Ending the swing doesn't end the ride: the wheels start again at full speed, even if they
    // were turning slowly before.
    animateCartWheels(true);
}

void MoxCart::animateCartWheels(bool fast)
{
    // The turns are relative, so a second loop on top of the first would add to its speed.
    stopAnimateCartWheels();
    runOnAll({wheelLeft.sprite, wheelRight.sprite}, act::forever(act::rotateBy(fast ? 0.5f : 1.0f, 360)), wheelTag);
}

void MoxCart::stopAnimateCartWheels()
{
    wheelLeft.sprite->stopActions(wheelTag);
    wheelRight.sprite->stopActions(wheelTag);
}

void MoxCart::animateDuck()
{
    stopAnimateCartNormal();
    loopPoses(normal, duck, 0.3f);
    resume();
    // Drops the timer of an earlier duck, which would cut this one short. The new 0.6 s match the
    // glow's 0.3 s down and 0.3 s up.
    cancel(&MoxCart::stopAnimateDuck);
    after(0.6f, &MoxCart::stopAnimateDuck);
    if (Node* glow = child(looks.glowTag)) {
        // The glow is a child of the rig and no limb, so it must be moved separately. In a window
        // 1024 high it dips by 56.
        const Vec2 dip{0, -0.0546875f * stage().windowSize().height};
        glow->run(act::sequence(act::moveBy(0.3f, dip), act::moveBy(0.3f, -dip)));
    }
}

void MoxCart::stopAnimateDuck()
{
    // When called early, this keeps the timer from restarting the ride a second time.
    cancel(&MoxCart::stopAnimateDuck);
    animateCartNormal();
}

void MoxCart::animateCartBackThenForward()
{
    // The turns of -10, 20 and -10 degrees add up to zero, so after 0.6 s he sits as before.
    bodyNode->run(act::sequence(act::rotateBy(0.15f, -10), act::rotateBy(0.3f, 20), act::rotateBy(0.15f, -10)), rockTag);
}

bool MoxCart::animatingForwardAndBack() const
{
    return bodyNode->isRunning(rockTag);
}

void MoxCart::stopAnimateCartForwardOrBack()
{
    bodyNode->stopActions(rockTag);
    // Stopped halfway, the turns don't cancel out and he would stay tilted.
    bodyNode->setRotation(0);
}

void MoxCart::bounce(float direction)
{
    // A direction of 1 goes up first, -1 down. At a scale of 0.5 the way is 100 out and 100 back,
    // in 0.4 s together.
    const Vec2 way{0, direction * 200 * scale()};
    bodyNode->run(act::sequence(act::moveBy(0.2f, way), act::moveBy(0.2f, -way)), landingTag);
}

void MoxCart::stopAnimateLanding()
{
    bodyNode->stopActions(landingTag);
    // Takes back whatever part of the bounce was still open when it was stopped.
    bodyNode->setPosition(0, 0);
}

void MoxCart::showSpark()
{
    // Clears the earlier timer as well, so that a repeated spark gets its full 0.6 s.
    stopSpark();
    // Both poses have to be in place before the loop starts; the hand reaches down by 140.
    secondHand.positionData[normal] = {{-92.29f, 239.17f}};
    secondHand.positionData[reach] = {{-92.29f, 99.17f}};
    secondHand.animateLooping(normal, reach, 0.3f);
    after(0.6f, &MoxCart::stopSpark);
}

void MoxCart::stopSpark()
{
    cancel(&MoxCart::stopSpark);
    secondHand.stopAnimateLooping(normal);
}

// Boosters

void MoxCart::potionFaster(float)
{
    stopAnimatePotion();
    Parts blinking = bodyParts;
    // Works on a copy: the brain is spared the blinking but stays in bodyParts for everything
    // else.
    std::erase(blinking, &brain);
    blink(blinking);
}

void MoxCart::animateFlashing()
{
    // Another hit during the flashing neither restarts it nor lays a second one over it.
    if (!isRunning(looks.flashTag))
        BoneRig::animateFlashing();
}

void MoxCart::addMoxBackgroundGlow()
{
    // The head's position is read once, here; the glow doesn't follow it afterwards, which is why
    // animateDuck moves the glow.
    addGlow(looks.glowTag, head.sprite->position() + Vec2{10, -20})->setScale(4.71f);
}
