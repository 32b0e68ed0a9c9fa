/*
 * Shows a brain picture as a badge that can bob once and give off particles. init fails if the
 * batch, the sheet or the frame can't be had.
 */
#include "characters/GVBrainBonus.h"

bool GVBrainBonus::init(const Rect& rect)
{
    if (!Sprite::init())
        return false;
    setAnchor(0.5f, 0.5f);
    setSize(rect.size());
    setPosition(rect.origin());
    return addBrainBatchNodeWithSprite();
}

bool GVBrainBonus::addBrainBatchNodeWithSprite()
{
    SpriteBatch* batch = SpriteBatch::create("Brains_iPhone.pvr.ccz");
    // The sheet has to be loaded before the frame is asked for by name below.
    if (!batch || !sheets().add("Brains_iPhone.plist"))
        return false;
    Sprite* brain = Sprite::createWithFrame("brains.png");
    if (!brain)
        return false;
    // From here on the badge has the picture's size, by which the brain is centred and the bob
    // measured.
    setSize(brain->size());
    brain->setPosition(size().width / 2, size().height / 2);
    batch->add(brain);
    add(batch);
    return true;
}

void GVBrainBonus::moveUpDownParticles(bool withParticles)
{
    // Both targets are fixed from the position at the call: a badge 100 high rises 5 in half a
    // second and sinks back in another.
    const Vec2 above = position() + Vec2{0, 0.05f * size().height};
    run(act::sequence(act::easeSineInOut(act::moveTo(0.5f, above)), act::easeSineInOut(act::moveTo(0.5f, position()))));
    if (withParticles)
        upDownParticles();
}

void GVBrainBonus::upDownParticles()
{
    Particles* burst = Particles::create("brain_bonus_1.plist");
    if (!burst)
        return;
    burst->setPosition(size().width / 2, size().height / 2);
    // The burst takes itself away when done, so no pointer to it is kept.
    burst->setRemovesItself(true);
    add(burst, -5);
}
