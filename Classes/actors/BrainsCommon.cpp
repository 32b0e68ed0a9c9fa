/*
 * Runs the life of a collectible brain: idle, taken, and ready again after `reset`. While idle,
 * the body pulses, two rings grow and fade, and a sparkle appears at random spots. The sprites
 * have no noted homes, so this class restores their positions and looks itself.
 */
#include "actors/BrainsCommon.h"

namespace {

constexpr float ringScale = 0.6f;
constexpr float bodyScale = 0.5f;

}

BrainsCommon* BrainsCommon::create(float referenceWidth, Vec2 place)
{
    BrainsCommon* brain = create();
    brain->setupInitialScale(referenceWidth);
    brain->setPosition(place);
    return brain;
}

void BrainsCommon::setupChildSprites()
{
    glow = addPart("Common-brain_glow.png", ringScale);
    outline = addPart("Common-brain_outline.png", ringScale);
    body = addPart("Common-qc_brains.png", bodyScale);
    sparkle = addPart("Common-brain_sparcle.png");
    sparkle->setOpacity(0);
}

void BrainsCommon::resetPositions()
{
    for (Sprite* part : {glow, outline, body})
        part->setPosition(0, 0);
}

void BrainsCommon::setupInitialScale(float referenceWidth)
{
    // The body is measured at its resting scale of 0.5, so the pulse later takes it to twice this
    // share. Call this while the body is at rest.
    scaleToPartWidth(body, referenceWidth * 0.025);
}

void BrainsCommon::reset()
{
    // The loops must stop first, or they would go on changing the values restored below.
    CommonNode::reset();
    missed = false;
    collected = false;
    rest(glow);
    rest(outline);
    outline->setVisible(true);
    body->setScale(bodyScale);
    body->setVisible(true);
    sparkle->setOpacity(0);
    sparkle->setRotation(0);
}

void BrainsCommon::rest(Sprite* ring)
{
    ring->setScale(ringScale);
    ring->setOpacity(255);
}

void BrainsCommon::animateBrainIdle()
{
    body->run(act::forever(act::sequence(act::scaleTo(0.6f, 1), act::scaleTo(0.6f, bodyScale))));
    growAndFade(glow);
    growAndFade(outline);
    animateRandomSparkle();
}

void BrainsCommon::growAndFade(Sprite* ring)
{
    // Both actions take 1.2 seconds; `rest` then brings the ring back small and opaque for the
    // next round.
    ring->run(act::forever(act::together(
        act::scaleTo(1.2f, 2),
        act::sequence(act::fadeOut(1.2f), act::call([=, this] { rest(ring); })))));
}

void BrainsCommon::animateRandomSparkle()
{
    // It starts itself anew rather than using `forever`, so that each round draws a new wait of 2
    // to 8 seconds. A sparkle lasts 0.7 seconds and is over before the next.
    run(act::sequence(act::wait(randomInteger(2, 8)), act::call([this] { showSparkle(); }),
                      act::call([this] { animateRandomSparkle(); })));
}

void BrainsCommon::showSparkle()
{
    // The spot lies within half the unscaled picture on either side of the middle: for a width of
    // 100, x runs from -50 to 50.
    const Size picture = body->size();
    Vec2 spot;
    spot.x = randomInteger(0, static_cast<int>(picture.width * 0.5f));
    spot.y = randomInteger(0, static_cast<int>(picture.height * 0.5f));
    if (randomInteger(1, 2) == 2)
        spot.x = -spot.x;
    if (randomInteger(1, 2) == 2)
        spot.y = -spot.y;
    sparkle->setPosition(spot);
    sparkle->setScale(0.1f);
    sparkle->setOpacity(255);
    sparkle->run(act::together(
        act::sequence(act::scaleTo(0.3f, 1), act::scaleTo(0.3f, 0.1f), act::fadeOut(0.1f)),
        act::rotateBy(0.7f, 360)));
}

void BrainsCommon::animateBrainTap()
{
    // The loops end before anything is hidden, since a ring's `rest` would make it opaque again.
    for (Sprite* part : {glow, outline, body, sparkle})
        part->stopActions();
    glow->setOpacity(0);
    outline->setVisible(false);
    body->setVisible(false);
    sparkle->setOpacity(0);
    animateParticles();
}

void BrainsCommon::animateParticles()
{
    Particles* burst = Particles::create("brain_bonus_1.plist");
    if (!burst)
        return;
    add(burst);
    // Emission ends after 0.8 seconds, which leaves the last particles 1.4 seconds to die out
    // before the node goes.
    burst->run(act::sequence(act::wait(0.8f), act::call([=] { burst->stopEmission(); })));
    burst->run(act::sequence(act::wait(2.2f), act::removeSelf()));
}
