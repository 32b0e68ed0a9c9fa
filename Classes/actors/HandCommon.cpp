/*
 * Drives two hands that stay invisible until they are animated. One dips its whole node diagonally
 * while a mark flashes at the deepest point; the other slides just the hand sprite up and down
 * beside an arrow. Since a tap moves the node itself, it remembers where it set out and goes back
 * there when cut short.
 */
#include "actors/HandCommon.h"

#include "GVSingleton.h"

// HandCommon

namespace {

constexpr float tapDip = 40;                    // to the right and down
constexpr int tapTag = 7001;

}

bool HandCommon::init()
{
    if (!CommonNode::init())
        return false;
    setVisible(false);
    return true;
}

void HandCommon::setupChildSprites()
{
    tapSprite = addPart("Common-point.png");
    tapSprite->setVisible(false);
    hand = addPart("Common-hand.png");
    hand->setRotation(90);
}

void HandCommon::setupDefaultPositions()
{
    tapPosition = {121.5f, 50};
    handPosition = {0, 0};
}

void HandCommon::resetPositions()
{
    tapSprite->setPosition(tapPosition);
    hand->setPosition(handPosition);
}

void HandCommon::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(hand, referenceWidth * 0.12);
}

void HandCommon::animateTap(int count)
{
    constexpr float halfTap = 0.375f;
    // Earlier taps must end first, or a position halfway through a dip would be stored as the
    // resting place.
    endTaps();
    restPosition = position();
    setRotation(30);
    setVisible(true);
    run(act::repeat(act::sequence(act::moveBy(halfTap, {tapDip, -tapDip}), act::moveBy(halfTap, {-tapDip, tapDip})), count), tapTag);
    // A round lasts 0.3 + 0.15 + 0.3 = 0.75 s, as long as two half taps, so the mark shows around
    // the deepest point at 0.375 s.
    tapSprite->run(act::repeat(act::sequence(act::wait(0.3f), act::show(), act::wait(0.15f), act::hide(), act::wait(0.3f)), count), tapTag);
    run(act::sequence(act::repeat(act::sequence(act::rotateBy(halfTap, 30), act::rotateBy(halfTap, -30)), count), act::hide()), tapTag);
}

void HandCommon::stopAnimateTap()
{
    endTaps();
    reset();
    setVisible(false);
}

void HandCommon::endTaps()
{
    stopActions(tapTag);
    tapSprite->stopActions(tapTag);
    tapSprite->setVisible(false);
    if (!restPosition)
        return;
    const Vec2 dip = position() - *restPosition;
    // A tap runs along (d, -d) with d from 0 to 40, so the offset is compared with the point of
    // that line at its own x. (20, -20) fits and is undone; (100, 0) is compared with (40, -40),
    // lies 72 away and is kept.
    const bool isInMidTap = dip.distance(Vec2{1, -1} * std::clamp(dip.x, 0.0f, tapDip)) < 0.1f;
    if (isInMidTap)                             // anywhere else its owner has put it
        setPosition(*restPosition);
    restPosition.reset();
}

// HandCommonSwipe

namespace {

constexpr float swipeLength = 246;

}

bool HandCommonSwipe::init()
{
    if (!CommonNode::init())
        return false;
    setVisible(false);
    return true;
}

void HandCommonSwipe::setupChildSprites()
{
    hand = addPart("Common-hand.png");
    hand->setRotation(90);
    arrow = addPart("Common-hand-arrow.png");
    arrow->setAnchor(0, 1);
}

void HandCommonSwipe::setupDefaultPositions()
{
    const Rect box = hand->boundingBox();
    handPosition = {0, 0};
    arrowPosition = {box.width / 2, box.height / 2};
}

void HandCommonSwipe::resetPositions()
{
    hand->setPosition(handPosition);
    arrow->setPosition(arrowPosition);
}

void HandCommonSwipe::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(hand, referenceWidth * 0.25);
}

float HandCommonSwipe::animateSwipe()
{
    const Vec2 below{handPosition.x, -swipeLength};
    // Ends a swipe under way, whose callbacks would otherwise hide the new one halfway.
    hand->stopActions();
    hand->setPosition(below);
    arrow->setFlippedY(false);
    setVisible(true);
    hand->run(act::sequence(
        act::moveTo(0.6f, {handPosition.x, 0}),
        act::call([this] { hideAtHome(); }),
        act::wait(0.3f),
        act::call([this] { arrow->setFlippedY(true); setVisible(true); }),
        act::moveTo(0.6f, below),
        act::call([this] { hideAtHome(); })));
    // 0.6 s up, 0.3 s hidden and 0.6 s down; it has to follow any change to the sequence above.
    return 1.5f;
}

void HandCommonSwipe::stopAnimateSwipe()
{
    stopAnimations();
    hideAtHome();
}

void HandCommonSwipe::hideAtHome()
{
    setVisible(false);
    resetPositions();
}
