/*
 * Builds the looping or timed hints that show a move. Swipes and phones are first fitted to the
 * window, while tapping hands are scaled by a reference width. Each function starts the animation
 * before it returns the node, which the caller still has to add. Timed phones end with `leave`,
 * which takes them out of their parent.
 */
#include "actors/Cues.h"

#include "FullBoundingBox.h"
#include "GVSingleton.h"

namespace {

constexpr float windowShare = 0.15f;
constexpr float usualArrowWidth = 200;

void fitToWindow(Node* cue, float ownWidth)
{
    const Size window = stage().windowSize();
    cue->setPosition(window.width / 2, window.height / 2);
    // In a window 2000 wide, an arrow of 200 gets a scale of 1.5 and covers 300.
    cue->setScale(windowShare * window.width / ownWidth);
}

Action* leave(Node* cue, std::function<void()> ended)
{
    return act::call([cue, ended = std::move(ended)] {
        cue->removeFromParent();
        if (ended)
            ended();
    });
}

Action* showInTurn(const std::vector<std::string>& pictures, cue::TiltPace pace)
{
    // The wait of 0 only fills the place of the fade in the sequence.
    return act::sequence(act::wait(pace.wait), act::frames(pictures, pace.each),
                         pace.fade > 0 ? act::fadeOut(pace.fade) : act::wait(0), act::wait(pace.rest));
}

}

Node* cue::swipe(float degrees, const SwipeLook& look)
{
    Node* cue = Node::create();
    fitToWindow(cue, usualArrowWidth);

    Sprite* arrow = GVSingleton::createCenteredSprite(look.arrow);
    arrow->setRotation(degrees);
    arrow->setScale(look.arrowScale.x, look.arrowScale.y);
    cue->add(arrow);

    const float way = look.length * look.arrowScale.x * arrow->size().width;
    // The sine is negated because rotation runs clockwise while y points up: 90 degrees gives (0,
    // -1), which is down. With an arrow of 200 and a length of 1, the hand goes from 100 before
    // the middle to 100 beyond it.
    const Vec2 tip = Vec2{std::cos(toRadians(degrees)), -std::sin(toRadians(degrees))} * (way / 2);
    Sprite* hand = GVSingleton::createCenteredSprite("Common-hand.png");
    // This point, near the picture's upper left, is what follows the arrow.
    hand->setAnchor(0.2f, 0.8f);
    hand->setScale(look.handScale);
    hand->setPosition(-tip);
    cue->add(hand);

    const SwipePace& pace = look.pace;
    const auto turn = [=](float arrowDegrees) { return act::call([=] { arrow->setRotation(arrowDegrees); }); };
    Action* back = act::moveTo(pace.back, -tip);
    // For a two-way swipe the hand stays visible and the arrow faces back until the second rest is
    // over. Otherwise the hand returns unseen, so that only one direction is shown.
    if (look.twoWay)
        back = act::sequence(turn(degrees + 180), back, act::wait(pace.rest), turn(degrees));
    else
        back = act::sequence(act::hide(), back, act::show());
    // With the default pace a round takes 0.9 seconds, or 1.4 when it is two-way.
    hand->run(act::forever(act::sequence(act::wait(pace.wait), act::moveTo(pace.sweep, tip), act::wait(pace.rest), back)));
    return cue;
}

HandCommon* cue::tap(Vec2 place, float referenceWidth, int count)
{
    HandCommon* hand = HandCommon::create();
    hand->setupInitialScale(referenceWidth);
    hand->setPosition(place);
    hand->animateTap(count);
    return hand;
}

HandCommon* cue::tapOn(Vec2 target, float referenceWidth, int count)
{
    HandCommon* hand = HandCommon::create();
    hand->setupInitialScale(referenceWidth);
    const Rect box = fullBoundingBox(hand);
    // The box is measured once the scale is set and before the hand moves. If it is 60 by 80, the
    // middle goes 30 left of the target and 40 above it.
    hand->setPosition(target + Vec2{-box.width, box.height} / 2);
    hand->animateTap(count);
    return hand;
}

Sprite* cue::tilt(const std::string& picture)
{
    Sprite* cue = GVSingleton::createCenteredSprite(picture);
    fitToWindow(cue, cue->size().width);
    return cue;
}

Sprite* cue::tilt(const std::string& picture, float seconds, std::function<void()> ended)
{
    Sprite* cue = tilt(picture);
    cue->run(act::sequence(act::wait(seconds), leave(cue, std::move(ended))));
    return cue;
}

Sprite* cue::tiltOnce(const std::vector<std::string>& pictures, TiltPace pace, std::function<void()> ended)
{
    Sprite* cue = tilt(phone::normal);
    cue->run(act::sequence(showInTurn(pictures, pace), leave(cue, std::move(ended))));
    return cue;
}

Sprite* cue::tiltForever(const std::vector<std::string>& pictures, TiltPace pace)
{
    Sprite* cue = tilt(phone::normal);
    Action* round = showInTurn(pictures, pace);
    // The picture changes while the phone is faded out, so the normal pose fades in for the next
    // round. With two pictures and the default pace, a round takes 1.2 seconds.
    if (pace.fade > 0)
        round = act::sequence(round, act::call([cue] { cue->setPicture(phone::normal); }), act::fadeIn(pace.fade));
    cue->run(act::forever(round));
    return cue;
}
