/*
 * Builds a bird from one picture and rocks the whole node 20 degrees and back, at once or through
 * startLoop with a delay and a period.
 */
#include "actors/FriendYellowBird.h"

void FriendYellowBird::setupChildSprites()
{
    bird = addPart("Common-qc_bird.png", {0.5f, 0.5f}, {0, 0});
}

void FriendYellowBird::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(bird, referenceWidth * 0.12);
}

void FriendYellowBird::animateRocking()
{
    run(loop::swing(period, 20));
}

void FriendYellowBird::animateRocking(float delay, float period)
{
    startLoop(delay, period, this->period, [this] { animateRocking(); });
}
