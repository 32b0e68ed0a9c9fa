/*
 * Puts a giraffe's face together and keeps its eyes and feathers twitching. Each twitch is an
 * endless action made from a list of turns; it runs on the sprites, not on the node, and takes its
 * pace from the shared period.
 */
#include "actors/GiraffeFriend.h"

namespace {

struct Turn {
    float share;                                ///< of the period
    float degrees;
};

/// A pause, then these turns.
Action* twitch(float period, const std::vector<Turn>& turns)
{
    // The pause stays 2 s whatever the period is; only the turns scale with it.
    std::vector<Action*> steps{act::wait(2)};
    for (const Turn& turn : turns)
        steps.push_back(act::rotateBy(period * turn.share, turn.degrees));
    return act::forever(act::sequence(steps));
}

}

void GiraffeFriend::setupChildSprites()
{
    mouth         =  addPart("Common-Giraffe_mouth.png",          {0.5f, 0.5f}, {0, 0});
    leftEye       =  addPart("Common-Giraffe_LeftEye.png",        {0.5f, 0},    {-30, 35});
    leftFeathers  = {addPart("Common-Giraffe_LeftFeather01.png",  {1, 1},       {-40, 20}),
                     addPart("Common-Giraffe_LeftFeather02.png",  {1, 0},       {-28, 10}, 5),
                     addPart("Common-Giraffe_LeftFeather03.png",  {1, 0},       {-38, 50})};
    rightEye      =  addPart("Common-Giraffe_RightEye.png",       {1, 0},       {40, 50});
    rightFeathers = {addPart("Common-Giraffe_RightFeather01.png", {0, 0},       {35, 50}),
                     addPart("Common-Giraffe_RightFeather02.png", {0, 0},       {35, 30}),
                     addPart("Common-Giraffe_RightFeather03.png", {0, 0},       {40, 10})};
    mouth->setZ(10);
    leftEye->setZ(9);
    rightEye->setZ(9);
}

void GiraffeFriend::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(mouth, referenceWidth * 0.05);
}

void GiraffeFriend::animateHead()
{
    // Each list of turns must add up to 0 degrees, as -15 + 15 does, or the part would drift
    // further with every round.
    leftEye->run(twitch(period, {{0.5f, -15}, {0.5f, 15}}));
    rightEye->run(twitch(period, {{0.3f, -10}, {0.4f, 20}, {0.3f, -10}}));
    // These shares add up to 0.9, so at a period of 1 the feathers repeat every 2.9 s and the eyes
    // every 3 s.
    runOnAll(leftFeathers, twitch(period, {{0.3f, -20}, {0.4f, 30}, {0.2f, -10}}));
    runOnAll(rightFeathers, twitch(period, {{0.3f, 20}, {0.4f, -30}, {0.2f, 10}}));
}

void GiraffeFriend::animateHead(float delay, float period)
{
    startLoop(delay, period, this->period, [this] { animateHead(); });
}
