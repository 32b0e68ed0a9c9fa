/*
 * Puts a bird together from a body and a head, which rocks about its off-centre anchor.
 */
#include "actors/BirdFriend.h"

bool BirdFriend::init(BirdFriendColor color)
{
    // The colour has to be stored first: the base `init` calls `setupChildSprites`, which picks
    // the pictures by it.
    this->color = color;
    return CommonNode::init();
}

void BirdFriend::setupChildSprites()
{
    const std::string suffix = color == second ? " 2.png" : ".png";
    body = addPart("Common-bird_body" + suffix, {0.5f, 0.5f}, {0, 0});
    head = addPart("Common-bird_head" + suffix, {0.78f, 0.54f}, {-8.75f, 72.75f}, 11.25f);
}

void BirdFriend::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body, referenceWidth * 0.05);
}

void BirdFriend::animateBobbingHead()
{
    head->run(loop::swing(period, -20));
}

void BirdFriend::animateBobbingHead(float delay, float period)
{
    startLoop(delay, period, this->period, [this] { animateBobbingHead(); });
}
