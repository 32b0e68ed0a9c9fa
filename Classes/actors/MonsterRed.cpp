/*
 * Shows a monster of a single sprite whose mouth moves by a change of pictures, at once or frame
 * by frame. Closing and opening run under tags of their own, so each stop method ends just its own
 * animation.
 */
#include "actors/MonsterRed.h"

namespace {

constexpr int closeTag = 88888;
constexpr int headTag = 28762;

constexpr const char* closed = "Common-monster_red0.png";
constexpr const char* open = "Common-monster_red5.png";

/// The mouth's frames: 0 closed, 5 wide open.
Action* frames(int first, int last)
{
    return act::frames(pictures("Common-monster_red%d.png", first, last), 0.1f);
}

}

void MonsterRed::setupChildSprites()
{
    monster = addPart(closed);
}

void MonsterRed::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(monster, referenceWidth * 0.15);
}

void MonsterRed::setupOpenMouth()
{
    monster->setPicture(open);
}

void MonsterRed::setupCloseMouth()
{
    monster->setPicture(closed);
}

void MonsterRed::animateMonsterMouth()
{
    // Counts the frames down from 5 to 0, so the opening pictures also serve to close the mouth.
    monster->run(frames(5, 0), closeTag);
}

void MonsterRed::stopAnimateMonsterMouth()
{
    monster->stopActions(closeTag);
}

void MonsterRed::animateHeadShouldRepeat(bool repeat)
{
    // The pause is part of the sequence, so a repeated opening waits 1.5 seconds before each pass.
    Action* opening = act::sequence(act::wait(1.5f), frames(0, 5));
    monster->run(repeat ? act::forever(opening) : opening, headTag);
}

void MonsterRed::stopHeadAnimation()
{
    monster->stopActions(headTag);
}
