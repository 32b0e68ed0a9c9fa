/*
 * Holds the jointed figure in one of three poses and moves it by looping between two of them. Each
 * limb gets its pictures once, then a place and angle for each pose, and the crawl and the leap
 * differ only in the pair of poses they loop. Both loops start from the first crawling pose, so a
 * single stop serves for both. The potion blinks the limbs through the rig's helper, while the
 * flash switches the visibility of the plain sprites under a tag of its own.
 */
#include "characters/MoxRope.h"

namespace {

// The values count the entries in each limb's list in `setupDefaultPositions`, so both orders must
// change together.
enum Pose { crawl1, crawl2, jump1 };

}

void MoxRope::setupChildSprites()
{
    addRocket(3);
    const struct {
        GVTBodyPart& part;
        const char* picture;
        const char* whitePicture;
        Vec2 anchor;
    } limbs[] = {
        {legRight,  "Common-mox_jump_leg_right",  "Common-mox_jump_leg_right_white",  {0.3f, 0.95f}},
        {legLeft,   "Common-mox_jump_leg_left",   "Common-mox_jump_leg_left_white",   {0.6f, 0.95f}},
        {footLeft,  "Common-mox_jump_left_foot",  "Common-mox_jump_left_foot_white",  {0.1f, 1}},
        {footRight, "Common-mox_jump_right_foot", "Common-mox_jump_right_foot_white", {0.8f, 1}},
        {shorts,    "Common-mox_jump_shorts",     "Common-mox_jump_shorts_white",     {0.5f, 1.1f}},
        {shirt,     "Common-mox_jump_shirt",      "Common-mox_jump_shirt_white",      {0.4f, 0.9f}},
        {armRight,  "Common-mox_jump_right_arm",  "Common-mox_jump_right_arm_white",  {0.1f, 0.9f}},
        {head,      "Common-mox_jump_head",       "Common-mox_jump_head_white",       {0.4f, 0.125f}},
        {fullHead,  "",                           "Common-mox_jump_head_white_full",  {0.4f, 0.125f}},
    };
    // The table holds references, so `addLimb` fills the members themselves. Both pictures of a
    // limb take the same anchor and so turn about the same joint.
    for (const auto& limb : limbs) {
        addLimb(limb.part, limb.picture, limb.whitePicture);
        for (Node* sprite : limb.part.sprites())
            sprite->setAnchor(limb.anchor);
    }
    addDeathFace();
}

void MoxRope::setupDefaultPositions()
{
    // x, y, degrees: two poses of crawling, one of the leap
    legRight.setupPositionData({{10.35f, -89.5f}, {20.35f, -89.5f}, {-94.65f, -89.5f, -90}});
    legLeft.setupPositionData({{45.8f, -71.2f, 143.5f}, {45.8f, -71.2f, 143.5f}, {-79.2f, -94.2f, -6.5f}});
    footLeft.setupPositionData({{-2.9f, -55.95f}, {-2.9f, -55.95f}, {-80.9f, -133.95f}});
    footRight.setupPositionData({{46.25f, -107.85f, -77.2f}, {46.25f, -107.85f, -121.2f}, {-121.75f, -125.85f, 40.2f}});
    shorts.setupPositionData({{23.25f, -84.1f, -24.6f}, {23.25f, -84.1f, -24.6f}, {-89.75f, -97.1f, 27}});
    shirt.setupPositionData({{0, -11, -15.4f}, {0, -11, -15.4f}, {-66, -28, 29.2f}});
    armRight.setupPositionData({{-15, -40.75f, -86.3f}, {-15, -40.75f, -56.3f}, {-89, -33.75f, 73.3f}});
    // The full head shares the head's places, so the two coincide in each pose.
    for (GVTBodyPart* part : {&head, &fullHead})
        part->setupPositionData({{0.3f, 18.8f, -17}, {0.3f, 18.8f, 7.6f}, {-64.7f, -0.2f, 12.7f}});
}

void MoxRope::setupInitialScale(float referenceWidth)
{
    // The head is the measure: for a reference width of 1000 it comes out 70 wide.
    scaleToPartWidth(head.sprite, referenceWidth * 0.07);
}

void MoxRope::startCrawling(float seconds)
{
    loopPoses(crawl1, crawl2, seconds);
}

void MoxRope::stopCrawling()
{
    stopPoses(crawl1);
}

void MoxRope::startJump(float seconds)
{
    loopPoses(crawl1, jump1, seconds);
}

void MoxRope::potionFaster()
{
    // Ends a blink that is still going before the next one starts. The full head stands in for
    // `head` in the list.
    stopAnimatePotion();
    blink({&fullHead, &legRight, &legLeft, &footLeft, &footRight, &shorts, &shirt, &armRight});
}

void MoxRope::addMoxBackgroundGlow()
{
    // A quarter of the head's height up and 10 to the right: a box 80 high gives {10, 20}.
    const Vec2 overNeck{10, 0.25f * head.sprite->boundingBox().height};
    addGlow(looks.glowTag, head.sprite->position() + overNeck)->setScale(4.71f);
}

void MoxRope::animateFlash()
{
    // A second call leaves the running flash alone instead of starting its count again.
    if (isRunning(looks.flashTag))
        return;
    // Eight rounds of 0.2 s, 1.6 s in all.
    run(act::repeat(act::sequence(act::call([this] { setVisibility(true); }), act::wait(0.1f),
                                  act::call([this] { setVisibility(false); }), act::wait(0.1f)), 8), looks.flashTag);
}

void MoxRope::stopAnimateFlash()
{
    // The stop may fall into a hidden half, so the limbs are shown again afterwards.
    stopActions(looks.flashTag);
    setVisibility(true);
}

void MoxRope::setVisibility(bool visible)
{
    // A part may have no plain sprite, hence the test.
    for (const GVTBodyPart* part : bodyParts)
        if (part->sprite)
            part->sprite->setVisible(visible);
}
