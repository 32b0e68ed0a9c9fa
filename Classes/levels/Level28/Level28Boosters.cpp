#include "levels/Level28/Level28.h"

#include "actors/HandCommon.h"

// What the base doesn't do. Shield, potion and slow motion only matter to the ride and to what the cart touches.

namespace {

constexpr int flightTag = 988989;
constexpr float graceSeconds = 3;               // after a flight or a rescue: monsters do nothing, slime still slows

}

/// On his track, five pieces of road earlier.
void Level28::enableRespawn()
{
    blurColumnSprite->setVisible(true);
    shieldedMonster = nullptr;
    stopJump();
    moxCart->stopActions(crashTag);
    trackLayer->setX(std::min(0.0f, trackLayer->position().x + cartOffsetX + 5 * roadPieceWidth));
    changeMoxYAndAngle();
    calmBoxes();
    grantGrace(graceSeconds);
    GVLevel::enableRespawn();
}

// The rocket flies half of what is left.

void Level28::enableRocket()
{
    logLine("rocket selected");
    GVLevel::enableRocket();
    rocketForward();
}

void Level28::rocketForward()
{
    stopJump();
    const float length = tracks.length();
    const float x = trackLayer->position().x;
    Action* flight = act::moveTo(2 * (length + x + cartOffsetX) / length, {(x + cartOffsetX - length) / 2, 0});
    trackLayer->run(act::sequence(flight, act::call([this] { disableRocket(); })), flightTag);
}

void Level28::disableRocket()
{
    GVLevel::disableRocket();
    trackLayer->stopActions(flightTag);
    grantGrace(graceSeconds);
}

// The hint: the world stands while the hand swipes up and down.

void Level28::enableQuestion()
{
    GVLevel::enableQuestion();
    removeBoosterButtonAnimation(BoosterHint);  // the hand is sign enough
    HandCommonSwipe* hand = HandCommonSwipe::create();
    hand->setupInitialScale(size().height);
    hand->setPosition(at(0.6f, 0.5f));
    showCue(hand);
    hand->run(act::sequence(act::wait(hand->animateSwipe()), act::call([this] { disableQuestion(); })));
}
