/*
 * Builds a mosquito from a body and a head, and shakes the head in an endless loop timed by the
 * period field.
 */
#include "actors/MosquitoFriend.h"

namespace {

constexpr int bodyTag = 1;                      // by which levels find the body

}

bool MosquitoFriend::init(MosquitoFriendColor color)
{
    // Stored before the base's init, because setupChildSprites picks the head's picture by it.
    this->color = color;
    return CommonNode::init();
}

void MosquitoFriend::setupChildSprites()
{
    body = addPart("Common-misquito_body.png", {0.5f, 0.5f}, {0, 0});
    body->setTag(bodyTag);
    head = addPart(color == first ? "Common-misquito_head1.png" : "Common-misquito_head.png", {1, 1}, {-35, -20});
}

void MosquitoFriend::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body, referenceWidth * 0.05);
}

void MosquitoFriend::animateBobbingHead()
{
    // With a period of 1 the turns take 0.2, 0.3 and 0.4 seconds, so a pass lasts 0.9.
    head->run(act::forever(act::sequence(
        act::rotateTo(period * 0.2f, -10), act::rotateTo(period * 0.3f, 10), act::rotateTo(period * 0.4f, -5))));
}

void MosquitoFriend::animateBobbingHead(float delay, float period)
{
    // The parameter hides the field, which is what the callback's animateBobbingHead reads.
    startLoop(delay, period, this->period, [this] { animateBobbingHead(); });
}
