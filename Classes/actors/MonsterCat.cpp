/*
 * Assembles a cat from separate parts and moves its head and legs for a walk on the spot. The walk
 * and the mouth have tags of their own, so either can be stopped on the head they share while the
 * other goes on.
 */
#include "actors/MonsterCat.h"

namespace {

constexpr int walkTag = 28761;
constexpr int headTag = 28762;

}

void MonsterCat::setupChildSprites()
{
    backLegs  = addLegs("Common-cat_backLeg.png",  {30, 25});
    frontLegs = addLegs("Common-cat_frontLeg.png", {60, -35});
    body      = addPart("Common-cat_body.png",      {0.5f, 0.5f}, {0, 0});
    head      = addPart("Common-cat_head0.png",     {0.5f, 0.5f}, {0, -30});
    addPart("Common-cat_tail_full.png",             {0.5f, 0},    {0, 30});
}

std::vector<Node*> MonsterCat::addLegs(const std::string& picture, Vec2 right)
{
    Sprite* rightLeg = addPart(picture, {0.5f, 0.5f}, right);
    // Mirrored about the middle of the cat: a right leg at x = 30 gets a left one at -30.
    Sprite* leftLeg = addPart(picture, {0.5f, 0.5f}, {-right.x, right.y});
    leftLeg->setFlippedX(true);
    return {rightLeg, leftLeg};
}

void MonsterCat::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body, referenceWidth * 0.025);
}

void MonsterCat::animateWalk()
{
    head->run(loop::bob(0.3f, {0, -20}), walkTag);
    runOnAll(frontLegs, loop::bob(0.3f, {0, -10}), walkTag);
    // 0.25 + 0.15 s make a round of 0.4 s against 0.3 s for the front legs, so both pairs start a
    // round together only every 1.2 s.
    runOnAll(backLegs, act::forever(act::sequence(act::moveBy(0.25f, {0, -8}), act::moveBy(0.15f, {0, 8}))), walkTag);
}

void MonsterCat::stopWalk()
{
    head->stopActions(walkTag);
    for (const auto& legs : {backLegs, frontLegs})
        for (Node* leg : legs)
            leg->stopActions(walkTag);
}

void MonsterCat::animateHead()
{
    head->run(act::forever(act::sequence(act::wait(0.5f), act::frames(pictures("Common-cat_head%d.png", 0, 2), 0.1f))), headTag);
}

void MonsterCat::stopHead()
{
    head->stopActions(headTag);
}
