/*
 * Gives flying enemies their booster effects. Each part added here is paired with a hidden white
 * twin, also kept in `twins`, so that a blink can run on all of them at once. The halo is a
 * separate child, found again by its tag.
 */
#include "actors/BoostedFlyer.h"

BoostedFlyer::Part BoostedFlyer::addTwinned(const std::string& picture, Vec2 anchor, Vec2 home, float degrees)
{
    Sprite* part = addPart(picture + ".png", anchor, home, degrees);
    twins.push_back(addTwin(part, picture + "_white.png"));
    return {part, twins.back()};
}

void BoostedFlyer::animateFlying(float delay, float period)
{
    startLoop(delay, period, this->period, [this] { animateFlying(); });
}

void BoostedFlyer::animateShield()
{
    runOnAll(twins, loop::blink(0.3f));
}

void BoostedFlyer::stopAnimateShield()
{
    for (Node* twin : twins) {
        twin->stopActions();
        twin->setVisible(false);
    }
}

void BoostedFlyer::potionFaster()
{
    stopAnimatePotion();
    runOnAll(twins, loop::blink(0.15f));
}

void BoostedFlyer::addBackgroundGlow()
{
    const Rect box = body.front()->boundingBox();
    Sprite* glow = addGlow(glowTag, body.front()->position() + Vec2{glowShift * box.width, 0});
    // This replaces the scale set by `addGlow`: the halo becomes 1.5 times as high as the body.
    glow->setScale(1.5f * box.height / glow->size().height);
}
