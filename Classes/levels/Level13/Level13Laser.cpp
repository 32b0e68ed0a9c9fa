/*
 * Fires the beams, flies them and finds what they meet. A touch shoots at once and then starts
 * bursts that repeat until it ends; the rocket uses the same bursts at a shorter interval. Both
 * run under the same tags, so ceaseFire() ends either.
 */
#include "levels/Level13/Level13.h"

namespace {

constexpr int repeatedFireTag = 989898, burstTag = 898989;

}

bool Level13::onTouchBegan(const Touch&)
{
    if (isRocketActive)
        return false;
    shoot();
    if (!isRunning(repeatedFireTag))
        fireBurstsEvery(0.5f);
    if (isHintActive)
        disableQuestion();
    return true;
}

void Level13::onTouchEnded(const Touch&)
{
    // A finger lifted during the rocket must not stop the rocket's fire.
    if (!isRocketActive)
        ceaseFire();
}

void Level13::shoot()
{
    playEffect("Common-SFX-lazerPick.wav");
    addLaserBeam(moxRig->rotation());
}

/// The three beams of a burst fan out as Mox turns.
void Level13::fireBurstsEvery(float seconds)
{
    const auto burst = [this] {
        const auto shot = [this] { return act::call([this] { shoot(); }); };
        // The shots leave at 0, 0.04 and 0.08 s, each at the angle Mox has by then.
        run(act::sequence(shot(), act::wait(0.04f), shot(), act::wait(0.04f), shot()), burstTag);
    };
    run(act::forever(act::sequence(act::wait(seconds), act::call(burst))), repeatedFireTag);
}

void Level13::ceaseFire()
{
    stopActions(repeatedFireTag);
    // A burst already begun would otherwise still fire its remaining beams.
    stopActions(burstTag);
}

void Level13::addLaserBeam(float angle)
{
    // Rotation runs clockwise, sine and cosine the other way, hence the minus: at 90 the beam
    // flies straight down.
    const float direction = toRadians(-static_cast<int>(angle) % 360);
    Sprite* beam = addPicture(laserLayer, "Level13-laser_beam.png", 0, rock->position(), 4 * pictureScale, {0, 0.5f});
    beam->setRotation(angle);
    beam->run(act::forever(act::moveBy(0.01f, Vec2{std::cos(direction), std::sin(direction)} * 100)));
}

void Level13::clearOutOfScreenLaser()
{
    const Rect window{{}, size()};
    for (Node* beam : beams())
        if (!window.contains(beam->position()))
            beam->removeFromParent();
}

Node* Level13::beamThatMeets(const Rect& box) const
{
    for (Node* beam : beams())
        if (beam->boundingBox().intersects(box))
            return beam;
    return nullptr;
}
