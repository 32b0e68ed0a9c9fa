/*
 * Sends bees and birds against Mox and lets brains drift past for him to collect. A timer calls
 * addMonsters, which puts a flyer beyond the last rope made and gives it an endless drift to the
 * left, at a pace set by slow motion. The level's update then runs the two collision checks,
 * brains before monsters. A hit costs the shield or potion and the flyer is knocked away; without
 * either, knockMoxOff loses the run. The layers scroll, so places are converted to the window's
 * space before they are compared with Mox.
 */
#include "levels/Level65/Level65.h"

#include "CollisionDetector.h"
#include "actors/BeeMonster.h"
#include "actors/BirdMonster.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int beeTag = 89312, birdTag = 89212;

}

// Bees and birds come from beyond the last rope.

/// Or sets their pace anew.
void Level65::startMonsters()
{
    every(isSlowMotionActive ? 3.6f : 1.8f, &Level65::addMonsters);
}

void Level65::addMonsters()
{
    // courseX belongs to the ropes' layer but serves here unconverted, which holds only while both
    // layers share one position. With a height of 1000, y is 300 plus 0 to 399.
    const auto [width, height] = size();
    const bool isBird = randomNumber() % 2 == 1;
    BoostedFlyer* monster = nullptr;
    if (isBird)
        monster = BirdMonster::create(randomNumber() % 2 == 1 ? BirdMonster::red : BirdMonster::blue);
    else
        monster = BeeMonster::create();
    monster->setupInitialScale(width);
    monster->setPosition(courseX + 0.5f * width, static_cast<int>(0.3f * height) + randomNumber() % static_cast<int>(0.4f * height));
    monster->setName("ScheduleSound");
    monsterLayer->add(monster, 0, isBird ? birdTag : beeTag);
    monster->animateFlying();
    monsterAction(monster);
}

void Level65::monsterAction(Node* monster) const
{
    // Without the stop, a change of pace would leave the former endless move running beside the
    // new one. Slow motion cuts the speed to a third but the arrivals only to half, so flyers
    // follow closer: 480 instead of 720 times bgScale.
    monster->stopActions();
    monster->run(act::forever(act::moveBy(isSlowMotionActive ? 0.3f : 0.1f, {-40 * bgScale, 0})));
}

void Level65::updateMonsterSpeed()
{
    startMonsters();
    // Beaten flyers are left out, since monsterAction would stop the actions that carry them away.
    for (Node* monster : monsters())
        if (!effect::isBeaten(monster))
            monsterAction(monster);
}

void Level65::checkMonsterCollision()
{
    const float width = size().width;
    const bool isSafe = isHintActive || hasGrace();
    for (Node* monster : monsters()) {
        const Vec2 place = monsterLayer->pointToWorld(monster->position());
        if (place.x < -width)
            monster->removeFromParent();
        // The name doubles as a flag: renaming it lets each flyer sound just once, on reaching the
        // window's right edge.
        if (place.x < width && monster->name() == "ScheduleSound") {
            monster->setName("Spoken");
            playEffect(monster->tag() == beeTag ? "Common-SFX-BeeBuzzing2.mp3" : "Common-SFX-bird2.mp3");
        }
        const bool isNear = std::abs(place.x - mox->position().x) < 0.5f * width;
        if (!isNear || isSafe || isRocketActive || isDecided() || !hitsMox(monster))
            continue;
        if (isShieldActive || isPotionActive) {
            effect::knockAway(monster);
            hurtMox();
        } else {
            knockMoxOff(place);
        }
    }
}

bool Level65::hitsMox(Node* monster) const
{
    // Both boxes are smaller than the pictures, so grazing edges is no hit.
    const Rect body = partOf(fullBoundingBox(monster), {0.2f, 0.2f, 0.6f, 0.5f});
    return CollisionDetector::getInstance()->ifNodesCollide(monster, mox, body, middleOf(fullBoundingBox(mox), 0.5f));
}

void Level65::knockMoxOff(Vec2 blastPlace)
{
    const auto [width, height] = size();
    stopScrolling();
    // Ends a leap too, so its closing leapMissed is not called and checkCatch cannot put him on a
    // rope as he falls.
    mox->stopActions();
    mox->stopCrawling();
    Action* fall = act::jumpBy(0.4f, {-0.08f * width, -mox->position().y}, 0.125f * height, 1);
    mox->run(act::sequence(act::wait(0.05f), act::together(act::rotateBy(0.15f, -60), fall)));
    playEffect("Common-SFX-hitobstacle.wav");
    effect::blast(this, {.place = blastPlace, .width = 0.15f * width, .pace = effect::slowBlast});
    // The wait of 0.05 and the fall of 0.4 seconds add up to this delay.
    lose(0.45f);
}

// Brains drift by.

void Level65::addBrain()
{
    const auto [width, height] = size();
    BrainsCommon* brain = BrainsCommon::create(1.5f * width);
    // Goes through the world because resetMoxShield moves the ropes' layer back but not the
    // brains'.
    brain->setPosition(brainLayer->pointFromWorld(ropeLayer->pointToWorld({courseX + 0.5f * width, 0.6f * height})));
    brain->run(act::forever(act::moveBy(0.1f, {-30 * bgScale, 0})));
    brainLayer->add(brain);
}

void Level65::checkBrainCollision()
{
    if (brainLayer->childCount() == 0)
        return;
    const Rect moxBox = middleOf(fullBoundingBox(mox), 0.6f);
    for (Node* brain : brains()) {
        const Rect box = middleOf(fullBoundingBox(brain), 0.8f);
        // Only the corner is converted; the size is taken over as it is, so brainLayer must stay
        // unscaled.
        if (!Rect(brainLayer->pointToWorld(box.origin()), box.size()).intersects(moxBox))
            continue;
        brainCollectAnimation(brainLayer->pointToWorld(brain->position()));
        return brain->removeFromParent();
    }
}
