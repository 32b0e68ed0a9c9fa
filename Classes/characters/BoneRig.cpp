/*
 * Drives a list of limbs as one figure: poses, loops, visibility and blinking go through
 * bodyParts, which addLimb fills. The blink works on the white twins alone and follows whether
 * their limbs show. The death face takes the place of the limbs, and a rig that uses it must have
 * called addDeathFace.
 */
#include "characters/BoneRig.h"

namespace {

constexpr int blinkTag = 25356;
constexpr float blinkSeconds = 0.15f;

}

void BoneRig::addLimb(GVTBodyPart& part, const std::string& picture, const std::string& whitePicture, Node* parent)
{
    part.setupBodyPart(parent ? parent : this, picture, whitePicture);
    // Keeps a pointer to the caller's part, which therefore has to stay where it is for as long as
    // the rig uses it.
    bodyParts.push_back(&part);
}

void BoneRig::addDeathFace()
{
    deathFace = addPart("Common-mox_dead_side.png");
    deathFace->setVisible(false);
}

void BoneRig::resetPositions()
{
    // Sets the pose but ends no loop; one that still runs goes on moving the limbs.
    for (GVTBodyPart* part : bodyParts)
        part->applyPositionData(0);
}

void BoneRig::loopPoses(int from, int to, float secondsEach)
{
    for (GVTBodyPart* part : bodyParts)
        part->animateLooping(from, to, secondsEach);
}

void BoneRig::stopPoses(int from)
{
    for (GVTBodyPart* part : bodyParts)
        part->stopAnimateLooping(from);
}

void BoneRig::show(const Parts& parts, bool visible)
{
    for (GVTBodyPart* part : parts)
        part->setVisible(visible);
}

void BoneRig::blink(const Parts& parts)
{
    for (const GVTBodyPart* part : parts) {
        if (!part->white)
            continue;
        // Asked anew on each pass of 0.3 seconds, so the twin of a limb hidden meanwhile stays
        // dark from the next pass on. A twin without a limb shows each time.
        Action* show = act::call([part] { part->white->setVisible(!part->sprite || part->sprite->isVisible()); });
        part->white->run(act::forever(act::sequence(show, act::wait(blinkSeconds), act::hide(), act::wait(blinkSeconds))), blinkTag);
    }
}

void BoneRig::endBlink(const Parts& parts)
{
    for (const GVTBodyPart* part : parts) {
        if (!part->white)
            continue;
        part->white->stopActions(blinkTag);
        // The loop may have been cut off in its visible half, so the twin is hidden here.
        part->white->setVisible(false);
    }
}

void BoneRig::stopAnimatePotion()
{
    endBlink(bodyParts);
    removeBackgroundGlow();
}

void BoneRig::showDeathFace()
{
    // Virtual, so a derived rig's own timers and extra parts are dealt with too.
    stopAnimatePotion();
    stopAnimateRocket();
    show(bodyParts, false);
    deathFace->setVisible(true);
}

void BoneRig::hideDeathFace()
{
    stopAnimatePotion();
    stopAnimateRocket();
    // Shows each limb in the list, even one that was hidden before; a rig with such limbs must
    // hide them again.
    show(bodyParts);
    deathFace->setVisible(false);
}
