/*
 * Moves the course past a cart that keeps its x in the window, and decides what swipes and touches
 * lead to. Each frame update scrolls the world, then either starts the exit ride or sets the cart
 * on its road and looks for collisions. A swipe changes currentTrack at once and lets an action
 * carry the cart there; until that is over, update leaves height and collisions alone. Slime found
 * in one frame slows the scrolling of the next.
 */
#include "levels/Level28/Level28.h"

namespace {

constexpr float slowPace = 0.4f;                // on slime, in slow motion, or both
constexpr float swipeLength = 160;              // units, like those below
constexpr float lastStretch = 4000;             // in which no column comes again
constexpr float reach = 1000;                   // what is farther from the cart cannot touch it
constexpr float sameRoad = 0.01f;               // points: tracks that end together differ by their rounding

}

// The ride

void Level28::update(float seconds)
{
    if (isDecided() || isHintActive)
        return;
    // During a rocket flight an action moves trackLayer, and scrolling here as well would add to
    // it.
    if (!isRocketActive)
        worldDetailUpdate(seconds);
    if (coursePosition() >= tracks.length())
        return startExitRide();
    // Setting the cart on its new road now would cut the jump short. A cart in the air also
    // touches nothing, for the 0.2 seconds it takes.
    if (moxCart->isRunning(jumpMoveTag))
        return;
    changeMoxYAndAngle();
    checkForCollisions();
}

void Level28::worldDetailUpdate(float seconds)
{
    // In points: with a scale of 0.5 and a sixtieth of a second it is about 8.3, or 3.3 when
    // slowed.
    const float frameStep = seconds * units(baseSpeed) * (onSlime || isSlowMotionActive ? slowPace : 1);
    trackLayer->setX(trackLayer->position().x - frameStep);
    // Copied and not stepped, so the front falls into line again after a rocket or a respawn has
    // moved trackLayer alone.
    frontLayer->setX(trackLayer->position().x);

    const bool nearEnd = coursePosition() >= tracks.length() - units(lastStretch);
    parallaxLayer->advance(frameStep, !nearEnd);
    const float x = blurColumnSprite->position().x - 2 * frameStep;
    // Two of its own widths past the left, the column goes back to two windows on the right. Near
    // the end it just keeps going.
    blurColumnSprite->setX(!nearEnd && x < -2 * blurColumnSprite->boundingBox().width ? 2 * size().width : x);
}

void Level28::changeMoxYAndAngle()
{
    const Level28Tracks::Road road = tracks.roadAt(currentTrack, coursePosition());
    // The cart takes several frames to cross this part of a curve, so a running animation is not
    // started again.
    const bool meetsCurve = road.isCurve && road.shareOfSection > 0.2f && road.shareOfSection < 0.3f;
    if (meetsCurve && !moxCart->animatingForwardAndBack())
        moxCart->animateCartBackThenForward();
    moxCart->setPosition(cartOffsetX, road.height);
    moxCart->setRotation(road.degrees);
}

// Swipes

void Level28::onTouchEnded(const Touch& touch)
{
    const float way = touch.location.y - touch.start.y;
    // The threshold is cut to whole points: a window 750 high gives 78.125, and a swipe of 78
    // counts.
    if (std::abs(way) >= std::trunc(units(swipeLength)) && !isDecided() && !isRocketActive)
        swiped(way > 0);
}

// Tracks weave, so their heights at x are compared and not their numbers. With the cart at 300 and
// the others at 500 and 250, up gives differences of 200 and -50 and takes the first; down turns
// the signs and takes the second. The cart's own track differs by 0 and drops out, as does one
// that has merged with it.
int Level28::trackAfterSwipe(int track, float x, bool up) const
{
    const float height = tracks.roadAt(track, x).height;
    int chosen = track;
    float nearest = size().height;
    for (int other = 0; other < Level28Tracks::trackCount; ++other) {
        const float way = (tracks.roadAt(other, x).height - height) * (up ? 1 : -1);
        if (way > sameRoad && way < nearest) {
            chosen = other;
            nearest = way;
        }
    }
    return chosen;
}

void Level28::swiped(bool up)
{
    const int chosen = trackAfterSwipe(currentTrack, coursePosition(), up);
    if (chosen == currentTrack)
        return;
    // The jump aims at the road one step ahead. Whatever the course does during the jump is made
    // good by changeMoxYAndAngle in the first frame after it.
    const float ahead = coursePosition() + Stage::stepTime * units(baseSpeed) * (isSlowMotionActive ? slowPace : 1);
    const Level28Tracks::Road landing = tracks.roadAt(chosen, ahead);
    // This has to be worked out before currentTrack changes, or the climb would be measured from
    // the new road to itself.
    const float climb = landing.height - tracks.roadAt(currentTrack, coursePosition()).height;
    currentTrack = chosen;
    stopJump();
    playEffect("Common-SFX-jump2.wav");
    const auto land = [=, this] { up ? moxCart->animateLandingUp() : moxCart->animateLandingDown(); };
    moxCart->run(act::sequence(act::moveBy(0.2f, {0, climb}), act::call(land)), jumpMoveTag);
    moxCart->run(act::rotateTo(0.1f, landing.degrees), jumpTurnTag);
}

void Level28::stopJump()
{
    moxCart->stopActions(jumpMoveTag);
    moxCart->stopActions(jumpTurnTag);
    moxCart->stopAnimateCartForwardOrBack();
    moxCart->stopAnimateLanding();
}

// What the cart touches

void Level28::checkForCollisions()
{
    const Rect cartBox = fullBoundingBox(moxCart);
    // Brains are compared in the course's coordinates, so the cart's box is shifted there. touches
    // goes the other way and shifts the actor into the window.
    const Rect onCourse{cartBox.origin() - trackLayer->position(), cartBox.size()};
    for (BrainsCommon* brain : tracks.brains)
        if (brain->isVisible() && fullBoundingBox(brain).intersects(onCourse))
            takeBrain(brain);

    // Crossing tracks can bring the cart near slime that lies on another one, hence the test of
    // the index. The value is found anew each time, so leaving the slime ends the slowing.
    onSlime = !isPotionActive && std::ranges::any_of(tracks.groundSlimes, [&](const GroundSlime* slime) {
        return slime->trackIndex == currentTrack && touches(slime, cartBox);
    });
    for (MonsterBox* box : tracks.monsterBoxes)
        if (checkMonsterCollision(box, cartBox))
            return crashIntoBox(box);
    for (const MonsterHelmet* helmet : tracks.monsterHelmets)
        if (checkMonsterCollision(helmet, cartBox))
            return crashIntoHelmet();
}

void Level28::takeBrain(Node* brain)
{
    const Rect cartBox = fullBoundingBox(moxCart);
    brain->setVisible(false);
    brainCollectAnimation(moxCart->position() + Vec2{0.5f * cartBox.width, 0.25f * cartBox.height});
}

/// The box that counts is smaller than the actor, and a tenth farther from the window's corner.
bool Level28::touches(const Node* actor, const Rect& cartBox) const
{
    if (std::abs(actor->position().x - coursePosition()) > units(reach))
        return false;
    const Rect whole = fullBoundingBox(actor);
    // An actor whose box starts at (300, 200) and measures 100 by 100 counts from (330, 220) with
    // 80 by 80. The shift grows with the distance from the corner.
    return cartBox.intersects({(whole.origin() + trackLayer->position()) * 1.1f, whole.size() * 0.8f});
}

bool Level28::checkMonsterCollision(const Node* monster, const Rect& cartBox)
{
    // These tests come before the shield, so potion, rocket and grace don't use it up. A monster
    // that has taken the shield is remembered because the cart overlaps it for several frames and
    // would crash in the next one.
    if (monster == shieldedMonster || isPotionActive || isRocketActive || hasGrace() || !touches(monster, cartBox))
        return false;
    if (!isShieldActive)
        return true;
    shieldedMonster = monster;
    boosterShieldUsed();
    return false;
}

void Level28::crash()
{
    logLine("Monster hit!");
    blurColumnSprite->setVisible(false);
    playEffect("Common-SFX-hitobstacle.wav");
}

/// The cart stands, and the box gloats.
void Level28::crashIntoBox(MonsterBox* box)
{
    box->animateMouth();
    // Without this the tint would stay on the box itself and not reach its child nodes.
    box->setCascadesColor(true);
    box->run(act::sequence(act::scaleTo(0.2f, 1.2f * boxScale), act::scaleTo(0.2f, boxScale)));
    box->run(act::repeat(act::sequence(act::tintTo(0.1f, {255, 0, 0}), act::tintTo(0.1f, {255, 255, 255})), 2));
    playEffect("Level3-MonsterLaugh.mp3");
    crash();
    lose(0.5f);
}

/// The cart is thrown off.
void Level28::crashIntoHelmet()
{
    // The throw keeps the ride's base speed sideways and ends a quarter window below the bottom
    // edge. lose waits just as long, and crashTag lets a respawn break it off.
    const float way = 1.25f * roadPieceWidth;
    const float seconds = way / units(baseSpeed);
    const Vec2 below{moxCart->position().x + way, -0.25f * size().height};
    moxCart->run(act::together(act::moveTo(seconds, below), act::rotateBy(seconds, 270)), crashTag);
    crash();
    lose(seconds);
}
