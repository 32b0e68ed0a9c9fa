/*
 * Hangs a spider from a thread and lets it bounce, swing or do both, each with a period field of
 * its own.
 */
#include "actors/SpiderFriend.h"

bool SpiderFriend::init(SpiderFriendColor color)
{
    this->color = color;
    return CommonNode::init();
}

void SpiderFriend::setupChildSprites()
{
    // Both turn about the thread's upper end.
    const Vec2 hook{0, 248};
    thread = addPart("Common-spider_web.png", {0.5f, 1}, hook);
    // An anchor of 2 lies one body height above the body's top edge. The spider so hangs below the
    // hook, its centre 1.5 body heights down, and still turns about it.
    body = addPart(color == green ? "Common-spider_green.png" : "Common-spider_no_string.png", {0.5f, 2}, hook);
}

void SpiderFriend::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body, referenceWidth * 0.065);
}

void SpiderFriend::animateBounce()
{
    body->run(loop::bob(bouncePeriod, {0, 20}));
}

void SpiderFriend::animateBounce(float delay, float period)
{
    startLoop(delay, period, bouncePeriod, [this] { animateBounce(); });
}

void SpiderFriend::animateSwing()
{
    // The first turn covers 25 degrees from rest and later ones 50, each in one period, so to and
    // fro takes two.
    runOnAll({thread, body}, act::forever(act::sequence(
        act::easeInOut(act::rotateTo(swingPeriod, -25), 2),
        act::easeInOut(act::rotateTo(swingPeriod, 25), 2))));
}

void SpiderFriend::animateSwing(float delay, float period)
{
    startLoop(delay, period, swingPeriod, [this] { animateSwing(); });
}
