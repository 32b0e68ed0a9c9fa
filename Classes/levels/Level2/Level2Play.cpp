/*
 * Runs the catching game. A step clears finished drops from the lists, slides the jar by the last
 * velocity, tests it against drops and brains, and shows the count, which may win. Rain fills the
 * lists on a timer of its own, while tilt or the rocket sets the velocity. A caught drop leaves
 * its list at once, so it counts only once although its splash still plays.
 */
#include "levels/Level2/Level2.h"

#include "GVSingleton.h"
#include "levels/shared/Boxes.h"

namespace {

constexpr int dropZ = 36, brainZ = 38;
constexpr int brainAt[] = {5, 8};                               // drops in the jar
// Also counted in drops; the last stage is the full jar, equal to dropsToWin.
constexpr Jar::Stages waterStageAt = {2, 6, 10, 15, 20};

}

void Level2::update(float)
{
    for (Drops* drops : {&dropsGood, &dropsBad})
        std::erase_if(*drops, [](const Droplet* drop) { return drop->finished; });
    if (!isHintActive) {
        // Goes before the slide, so the clouds judge by where the jar stood after the last step.
        worldDetailUpdate();
        updateCupMovement();
    }
    checkingBoundingBoxes();
    // Sets the velocity for the next step's slide; onAcceleration leaves it alone while the rocket
    // is active.
    if (isRocketActive)
        steerRocket();
    checkingProgress();
}

// Tilt

void Level2::onAcceleration(Vec2 gravity)
{
    // A clear tilt to either side ends the opening lesson as well as the hint, and disableQuestion
    // starts the rain that the hint had cancelled.
    if (std::abs(gravity.x) > 0.15f && shownCue() && !isHintNew())
        disableQuestion();
    if (!isRocketActive)
        jarVelocity = Jar::velocityFor(gravity.x);
}

void Level2::updateCupMovement()
{
    jar->slide(jarVelocity);
    river->updateRaftPositionWithGlasscup();
}

void Level2::worldDetailUpdate()
{
    if (!jar->isAtAnEnd())
        clouds->shiftBy(jarVelocity);
}

// Rain

void Level2::startRain()
{
    // With both boosters on, the rocket's pace wins. The flags must be set before this call, as
    // the booster methods do through their base.
    every(isRocketActive ? 0.3f : isSlowMotionActive ? 2 : 1, &Level2::rain);
}

void Level2::rain()
{
    // The count is tested first, which keeps the index inside brainAt. If the jar already holds 8
    // drops and no brain has fallen, both fall now. A bad drop that takes the jar back below 5
    // brings no second one, as brainsDropped doesn't go down during a run.
    while (brainsDropped < 2 && dropsInJar >= brainAt[brainsDropped])
        addBrain();
    const int x = getRandomX();
    // One random number gives both the place and the kind: an odd x brings a good drop, an even
    // one a bad drop. Under the rocket all are good.
    addDrop({static_cast<float>(x), size().height + 50}, isRocketActive || GVSingleton::isOddNumber(x) ? DropGood : DropBad);
}

int Level2::getRandomX() const
{
    const float width = size().width;
    // Leaves a tenth of the width free at each side. Rounding up keeps the left bound inside: at a
    // width of 375 it is 38, not 37.
    return GVSingleton::getRandomIntegerBetween(std::ceil(0.1f * width), 0.9f * width);
}

void Level2::addDrop(Vec2 place, DropType type)
{
    (type == DropGood ? dropsGood : dropsBad).emplace_back(letFall(place, type));
}

Droplet* Level2::letFall(Vec2 place, DropType type)
{
    Droplet* drop = Droplet::createWithPosition(place, type);
    drop->setFallSpeed(isSlowMotionActive, isRocketActive);
    // Makes the drop 3% of the window's width: one 60 points wide in a window of 1000 gets 0.5.
    drop->setScaleOnChildren(0.03f * size().width / drop->size().width);
    add(drop, dropZ);
    return drop;
}

void Level2::fadeOutAllActiveDroplets()
{
    // The lists are emptied before the fading starts, so a fading drop can't be caught.
    for (Drops* drops : {&dropsGood, &dropsBad})
        for (Droplet* drop : std::exchange(*drops, {}))
            drop->fadeDroplet();
}

void Level2::addBrain()
{
    const float x = getRandomX();
    fallBrain({x, size().height + 50}, act::moveTo(7, {x, 30}));
    ++brainsDropped;
}

void Level2::fallBrain(Vec2 place, Action* way)
{
    BrainsCommon* brain = BrainsCommon::create(size().width, place);
    brain->animateBrainIdle();
    const auto splash = [=, this] {
        playEffect("Level2-DropFall.mp3");
        // This drop joins neither list, so it only splashes and never counts.
        letFall(brain->position(), DropGood)->playSplashAnimation();
        std::erase(brains, brain);
    };
    brain->run(act::sequence(way, act::call(splash), act::removeSelf()));
    add(brain, brainZ);
    brains.emplace_back(brain);
}

bool Level2::onTouchBegan(const Touch& touch)
{
    RiverMonster* monster = river->monster;
    if (monster->tap(touch.location))
        fallBrain(monster->position(), monster->brainLeap());
    return true;
}

// Catching

void Level2::checkingBoundingBoxes()
{
    const Rect box = jar->boundingBox();
    const Rect goodZone = partOf(box, {0.825f, 0.15f, 0.35f, 0.7f});
    const Rect badZone = partOf(box, {0.85f, 0, 0.4f, 1});

    // What is caught leaves its list, so each loop walks a copy.
    for (Droplet* drop : Drops(dropsGood))
        if (drop->boundingBox().intersects(goodZone))
            catchDrop(drop);
    for (Droplet* drop : Drops(dropsBad)) {
        if (!drop->boundingBox().intersects(badZone))
            continue;
        boosterShieldUsed(2, {.keepsIcon = false});
        if (isShieldActive || isPotionActive || isRocketActive)
            return;                             // it passes, and nothing else is caught meanwhile
        shakeAnimation();
        catchDrop(drop);
    }
    for (BrainsCommon* brain : std::vector(brains)) {
        if (!brain->boundingBox().intersects(box))
            continue;
        collectBrain(brain);
        brain->setPosition(-100, -100);         // its splash is only heard
        std::erase(brains, brain);
    }
}

void Level2::catchDrop(Droplet* drop)
{
    const bool isGood = drop->dropType == DropGood;
    std::erase(isGood ? dropsGood : dropsBad, drop);
    drop->playSplashAnimation();
    playEffect(isGood ? "Level2-DropFallGlass.mp3" : "Level2-BadDopFallGlass.mp3");
    // A bad drop in an empty jar leaves it at 0.
    dropsInJar = std::clamp(dropsInJar + (isGood ? 1 : -1), 0, dropsToWin);
    jar->flashLabel(isGood ? Color{255, 255, 0} : Color{255, 0, 0});
    rocketTarget = nullptr;                     // it chooses anew
    // A rocket begun with 6 drops has its goal at 6 + 14 / 2 = 13.
    if (isRocketActive && dropsInJar == rocketGoal)
        disableRocket();
}

void Level2::shakeAnimation()
{
    jar->stopActions();                         // once for several drops
    const float way = 0.1f * jar->size().width;
    jar->run(act::sequence(act::moveBy(0.05f, {way, 0}), act::moveBy(0.05f, {-2 * way, 0}), act::moveBy(0.05f, {2 * way, 0})));
}

void Level2::checkingProgress()
{
    // Multiplied first, because 7 / 20 is 0 in whole numbers while 700 / 20 gives 35.
    jar->showPercent(dropsInJar * 100 / dropsToWin);
    if (dropsInJar != 1)                        // a puddle may stay
        jar->showWater(dropsInJar, waterStageAt);
    if (dropsInJar >= dropsToWin)
        win();
}
