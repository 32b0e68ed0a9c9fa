/*
 * Steers the bird by tilt and decides in each step what happens to it. onAcceleration() turns the
 * tilt into a velocity, update() moves the bird by it, and checkingBoundingBoxes() then looks for
 * water, mother and brains in that order, acting on the first it finds. A fall keeps the velocity
 * of that moment, since putBadyBirdOnBridge() traces the way back with it. Touches serve just the
 * brain on the pink pad.
 */
#include "levels/Level12/Level12.h"

#include "GVSoundManager.h"
#include "HitDetectHelper.h"
#include "levels/shared/Boxes.h"

namespace {

// In a window 1136 wide, a tilt of 1 g gives 15 points a step.
constexpr float velocityFactor = 3.75f / 284;   // widths of the window a step, for each g
constexpr float scrollStep = 3;
constexpr Vec2 feet[] = {{-6, -6}, {-6, 6}, {6, -6}, {6, 6}};

/// Clockwise from straight up; no way at all points down.
float headingOf(Vec2 way)
{
    // With x and y swapped, atan2 counts clockwise from up: {1, 0} gives 90. Without the special
    // case, no way at all would give 0, which is up.
    return way == Vec2{} ? -180 : toDegrees(std::atan2(way.x, way.y));
}

}

// Tilt

void Level12::onAcceleration(Vec2 gravity)
{
    // Kept for calibrate(), which reads it again.
    acceleration = gravity;
    const float speedFactor = isSlowMotionActive ? 0.5f : 1;
    velocity = tilt.read(gravity) * (velocityFactor * size().width * speedFactor);
}

void Level12::takeNeutralTilt()
{
    tilt.takeAnew();
    // Otherwise the bird would drift on at the old speed until the next reading.
    velocity = {};
}

void Level12::update(float)
{
    if (isLossOpen() || isHintActive)
        return;
    // The river flows on after the run is decided; the bird and the checks stop.
    river->scrollBy({0, -scrollStep});
    if (isDecided())
        return;
    if (!isRocketActive && !babyBird->isRunning(restTag))
        updateBirdMovement();
    checkingBoundingBoxes();
}

Action* Level12::turnTowards(Vec2 way) const
{
    return act::rotateTo(0.25f, headingOf(way));
}

void Level12::updateBirdMovement()
{
    const Vec2 place = babyBird->position(), target = place + velocity;
    // A turn under way is left to finish; started anew in each step it would never get far.
    if (!babyBird->isRunning(turnTag))
        babyBird->run(turnTowards(target - place), turnTag);
    // Too far left, the whole step is dropped, up and down too. At the log just the vertical part
    // is, so the bird can slide along it.
    if (target.x > 0.08f * size().width)
        babyBird->setPosition(target.x, checkCollisionWithLogBorder(target) ? place.y : target.y);
}

bool Level12::checkCollisionWithLogBorder(Vec2 place) const
{
    const Rect bird = babyBird->boundingBox(), log = logBorder->boundingBox();
    const Rect body{place + Vec2{bird.width, bird.height} * 0.15f, bird.size() * 0.7f};
    if (!body.intersects(middleOf(log, 0.8f, 1)))
        return false;
    logLine("collided with log!");
    return true;
}

// What the bird stands on, and what it touches

bool Level12::isOnBridge(Vec2 point) const
{
    // One foot on the bridge is enough; the bird falls when all four points are off it.
    return std::ranges::any_of(feet, [=, this](Vec2 foot) { return HitDetectHelper::hitTest(bridgeLayer, point + foot); });
}

void Level12::checkingBoundingBoxes()
{
    if (!isRocketActive && !isOnBridge(babyBird->position()))
        return fall();
    const Rect bird = babyBird->boundingBox();
    if (bird.intersects(motherBird->boundingBox()))
        return greetMother();
    // A brain already taken is no longer found under its tag, hence the null check.
    for (Node* brain : {child(firstBrainTag), child(secondBrainTag)})
        if (brain && bird.intersects(brain->boundingBox()))
            return takePathBrain(brain);
}

void Level12::fall()
{
    fallVelocity = velocity;
    playEffect("Common-SFX-falldown.wav");
    playEffect("Common-SFX-fish.wav");
    babyBird->stopActions(turnTag);
    babyBird->setRotation(90);
    babyBird->run(act::flipTurnBy(0.3f, fallVelocity.y > 0 ? -80 : 80));
    // The shrinking ends after 0.5 s, when the flip of 0.3 s is over and can be reset unseen.
    babyBird->run(act::sequence(act::wait(0.25f), act::scaleTo(0.25f, 0), act::call([this] { babyBird->setFlipTurn(0); })));
    loseUnlessSaved(1, [this] {
        putBadyBirdOnBridge();
        // Under a potion the rescue doesn't cost the shield.
        if (!isPotionActive)
            boosterShieldUsed();
    });
}

/// As far back along its last move as the path reaches, within so many steps; else at the start.
void Level12::putBadyBirdOnBridge()
{
    // The speed at a tilt of half a g: 7.5 points a step in a window 1136 wide.
    const float brisk = size().width * velocityFactor / 2;
    const int samples = std::abs(fallVelocity.x) > brisk || std::abs(fallVelocity.y) > brisk ? 10 : 24;
    // Read before setBabyBirdInitial() moves the bird to the start.
    const Vec2 sunk = babyBird->position();
    setBabyBirdInitial();
    velocity = {};
    // The farthest sample comes first, so the bird lands well behind the edge. Sunk at x 400 with
    // a velocity of {5, 0}, it tries x 285 first, 23 steps back, then 290 and so on.
    for (int back = samples - 1; back >= 0; --back)
        if (const Vec2 sample = sunk - fallVelocity * back; isOnBridge(sample))
            return babyBird->setPosition(sample);
}

void Level12::greetMother()
{
    if (isRocketActive)
        disableRocket();
    GVSoundManager::getInstance()->playLevelWonSound();
    motherBird->run(act::sequence(act::scaleTo(0.5f, motherScale + 0.25f), act::wait(0.15f), act::scaleTo(0.5f, motherScale),
                                  turnTowards(motherBird->position() - babyBird->position())));
    // The length of the mother's greeting: 0.5 + 0.15 + 0.5 s, and 0.25 s for the turn.
    win(1.4f);
}

// Brains

/// The second one lingers for a moment.
void Level12::takePathBrain(Node* brain)
{
    brainCollectAnimation(brain->position(), brain->rotation());
    if (brain->tag() == firstBrainTag)
        return brain->removeFromParent();
    // Without its tag it isn't found again in the next step, and so not collected twice while it
    // fades.
    brain->setTag(noTag);
    brain->setName(passingName);
    brain->run(act::sequence(act::fadeOut(0.5f), act::removeSelf()));
}

/// One tap on the pink pad shows its brain, the next one takes it.
bool Level12::onTouchBegan(const Touch& touch)
{
    Node* brain = pinkPad->child(padBrainTag);
    if (!brain || !pinkPad->boundingBox().contains(touch.location))
        return true;
    if (brain->isVisible()) {
        // The brain's position is relative to the pad, so it is turned into a place in the world.
        brainCollectAnimation(pinkPad->pointToWorld(brain->position()));
        brain->removeFromParent();
    } else {
        brain->setVisible(true);
        brain->setOpacity(1);
        brain->run(act::fadeIn(0.75f));
        playEffect("Common-SFX-brainpickup.wav");
    }
    return true;
}
