/*
 * Builds a monster's head and makes its upper half chew by two endless loops, one that moves and
 * one that tilts, run on headTop and helmet alike. animateMouth starts them and stopAnimateMouth
 * ends them, and both go through stopLoops, which finds the loops by their tags. setupChildSprites
 * makes the sprites that the other methods use unchecked, so it has to run first.
 */
#include "actors/MonsterMouth.h"

namespace {

constexpr int liftTag = 89881;
constexpr int rockTag = 89882;

/// The upper head chews twice, flies open and snaps shut.
constexpr struct {
    float seconds;
    Vec2 place;
} lifts[] = {
    {0.1716f, {0, 184.9f}},
    {0.1716f, {0.6f, 180.6f}},
    {0.0429f, {0, 166.45f}},
    {0.0858f, {0, 253.5f}},
    {0.0858f, {0, 282.5f}},
    {0.1287f, {0, 253.55f}},
    {0.1716f, {0, 166.45f}},
    {0.0429f, {0, 180.6f}},
    {0.1716f, {0, 184.8f}},
    {0.1716f, {0, 166}},
};

}

void MonsterMouth::setupChildSprites()
{
    addPart("Common-monsterheadblack.png",           {0.5f, 0.5f}, {0, 0});
    headTop = addPart("Common-monsterheadtop.png",   {0.5f, 0.5f}, {14, 166.5f});
    addPart("Common-monsterheadbottom.png",          {0.5f, 0.5f}, {5, -80.5f});
    helmet = addPart("Common-monster_helmet_red.png", {0.5f, 0},   {0, 166});
    setHelmetVisibility(false);
}

void MonsterMouth::resetPositions()
{
    CommonNode::resetPositions();
    headTop->setRotation(0);
}

void MonsterMouth::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(headTop, referenceWidth * 0.115);
}

void MonsterMouth::animateMouth()
{
    // Ends the loops of an earlier call, or old and new ones would pull at the same sprites.
    stopLoops();
    std::vector<Action*> steps;
    for (const auto& [seconds, place] : lifts)
        steps.push_back(act::moveTo(seconds, place));
    // Brings a pass of the lift to 1.2441 + 0.0858 = 1.3299 seconds, which is also the length of
    // the rocking below, so the two loops stay in step.
    steps.push_back(act::wait(0.0858f));
    runOnAll({headTop, helmet}, act::forever(act::sequence(steps)), liftTag);
    runOnAll({headTop, helmet}, act::forever(act::sequence(
        act::rotateTo(0.1716f, 3.2f), act::rotateTo(0.1716f, -3.7f), act::rotateTo(0.0429f, 0), act::wait(0.4719f),
        act::rotateTo(0.0429f, -3.7f), act::rotateTo(0.1716f, 3.2f), act::rotateTo(0.1716f, 0), act::wait(0.0858f))), rockTag);
}

void MonsterMouth::stopAnimateMouth()
{
    // The loops end first, or they would carry the parts off again after the reset.
    stopLoops();
    resetPositions();
}

void MonsterMouth::stopLoops()
{
    for (Sprite* part : {headTop, helmet}) {
        part->stopActions(liftTag);
        part->stopActions(rockTag);
    }
}
