#include "levels/Level2/Level2.h"

#include "GVSingleton.h"
#include "actors/BrainsCommon.h"

namespace {

constexpr int dropZ = 36, brainZ = 38;
constexpr int firstBrainAt = 5, secondBrainAt = 8;              // drops in the jar
constexpr int waterStageAt[] = {2, 6, 10, 15, 20};
constexpr float cloudDrift[] = {2, 3, 4, 3, 2};                 // the jar's speed divided by this

}

void Level2::update(float)
{
    if (!isHintActive) {
        worldDetailUpdate();
        updateCupMovement();
    }
    checkingBoundingBoxes();
    if (isRocketActive)
        steerRocket();
    if (isHintActive && !child(tiltCueTag))
        warnOfBadDrop();
    if (dropsInJar >= dropsToWin)
        win();
}

// Tilt

void Level2::onAcceleration(Vec2 gravity)
{
    const float tilt = std::abs(gravity.x);
    if (tilt > 0.15f && child(tiltCueTag))
        disableQuestion();
    if (!isRocketActive)
        jarVelocity = tilt > 0.01f ? gravity.x * size().width / 56.8f : 0;
}

void Level2::updateCupMovement()
{
    jar->setX(std::clamp(jar->position().x + 1.5f * jarVelocity, leftEnd(), rightEnd()));
    jar->setRotation(jarVelocity);
    raft->setRotation(-jarVelocity);
    mox->setRotation(-jarVelocity);
    updateRaftAndMoxPosition();
}

void Level2::worldDetailUpdate()
{
    const float x = jar->position().x;
    if (x <= leftEnd() || x >= rightEnd())
        return;
    for (int i = 0; i < 5; ++i)
        clouds[i]->setX(clouds[i]->position().x - jarVelocity / cloudDrift[i]);
}

// Rain

void Level2::startRain()
{
    every(isRocketActive ? 0.3f : isSlowMotionActive ? 2 : 1, &Level2::rain);
}

void Level2::rain()
{
    const float top = size().height + 50;
    if (dropsInJar >= (brainsDropped == 0 ? firstBrainAt : secondBrainAt) && brainsDropped < 2) {
        ++brainsDropped;
        const float x = getRandomX();
        addBrain({x, top}, act::moveTo(7, {x, 30}));
    }
    const int x = getRandomX();
    addDrop({static_cast<float>(x), top}, isRocketActive || GVSingleton::isOddNumber(x) ? DropGood : DropBad);
}

int Level2::getRandomX() const
{
    const float width = size().width;
    return GVSingleton::getRandomIntegerBetween(std::ceil(0.1f * width), 0.9f * width);
}

Droplet* Level2::addDrop(Vec2 place, DropType type)
{
    Droplet* drop = Droplet::createWithPosition(place, type);
    drop->setFallSpeed(isSlowMotionActive, isRocketActive);
    drop->setScaleOnChildren(0.03f * size().width / drop->size().width);
    add(drop, dropZ);
    return drop;
}

std::vector<Droplet*> Level2::falling(DropType type) const
{
    std::vector<Droplet*> found;
    for (Node* node : children()) {
        auto* drop = dynamic_cast<Droplet*>(node);
        if (drop && drop->type() == type && !drop->isFinished())
            found.push_back(drop);
    }
    return found;
}

void Level2::fadeOutAllActiveDroplets()
{
    for (const DropType type : {DropGood, DropBad})
        for (Droplet* drop : falling(type))
            drop->fadeDroplet();
}

void Level2::addBrain(Vec2 place, Action* way)
{
    BrainsCommon* brain = BrainsCommon::create();
    brain->setPosition(place);
    brain->setupInitialScale(size().width);
    brain->animateBrainIdle();
    const auto splash = [=, this] {
        playEffect("Level2-DropFall.mp3");
        addDrop(brain->position(), DropGood)->playSplashAnimation();
    };
    brain->run(act::sequence(way, act::call(splash), act::removeSelf()));
    add(brain, brainZ, brainTag);
}

// Catching

void Level2::checkingBoundingBoxes()
{
    const Rect box = jar->boundingBox();
    const Rect goodZone{box.x + 0.825f * box.width, box.y + 0.15f * box.height, 0.35f * box.width, 0.7f * box.height};
    const Rect badZone{box.x + 0.85f * box.width, box.y, 0.4f * box.width, box.height};
    for (Droplet* drop : falling(DropGood))
        if (drop->boundingBox().intersects(goodZone))
            catchGoodDrop(drop);
    for (Droplet* drop : falling(DropBad))
        if (drop->boundingBox().intersects(badZone))
            catchBadDrop(drop);
    for (Node* brain : children()) {
        if (brain->tag() != brainTag || !brain->boundingBox().intersects(box))
            continue;
        collectBrain(brain);
        brain->removeFromParent();
    }
}

void Level2::catchGoodDrop(Droplet* drop)
{
    drop->playSplashAnimation();
    playEffect("Level2-DropFallGlass.mp3");
    ++dropsInJar;
    showProgress({255, 255, 0});
    if (isRocketActive && dropsInJar == rocketGoal)
        disableRocket();
}

void Level2::catchBadDrop(Droplet* drop)
{
    if (isPotionActive || isRocketActive)
        return;
    if (isShieldActive) {
        boosterShieldUsed(2);
        return;
    }
    drop->playSplashAnimation();
    playEffect("Level2-BadDopFallGlass.mp3");
    dropsInJar = std::max(0, dropsInJar - 1);
    showProgress({255, 0, 0});

    // The jar shakes, once for several drops.
    jar->stopActions();
    const float way = 0.1f * jar->size().width;
    jar->run(act::sequence(act::moveBy(0.05f, {way, 0}), act::moveBy(0.05f, {-2 * way, 0}), act::moveBy(0.05f, {2 * way, 0})));
}

void Level2::showProgress(Color flash)
{
    percentLabel->setText(std::to_string(dropsInJar * 100 / dropsToWin) + "%");
    percentLabel->setColor(flash);
    percentLabel->stopActions();
    percentLabel->run(act::sequence(act::wait(0.2f), act::call([this] { percentLabel->setColor(black); })));
    if (dropsInJar == 1)
        return;                                 // a puddle may stay
    for (int i = 0; i < 5; ++i) {
        const bool isFull = i < 4 && dropsInJar >= waterStageAt[i + 1];
        waterStages[i]->setOpacity(dropsInJar >= waterStageAt[i] && !isFull ? 255 : 0);
    }
}
