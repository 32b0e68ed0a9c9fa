/*
 * Builds a river around a jar that stays outside its children, and runs the monster that peeks out
 * of it. The jar leads: `init` sets it on the back wave and takes the scale of raft and pillars
 * from it. After each slide the caller must let the raft follow with
 * `updateRaftPositionWithGlasscup`. The monster keeps itself going, as each round of `peek` ends
 * by calling `peek` again until a tap has been taken.
 */
#include "levels/shared/River.h"

#include "GVLevel.h"

namespace {

constexpr int backWaveZ = 24, bottleZ = 26, raftZ = 34, pillarZ = 36, frontWaveZ = 40;
constexpr float startX = 0.8f;                  // of the jar, in shares of the window

}

bool River::init(Jar* jar)
{
    this->jar = jar;
    setSize(stage().windowSize());
    addWave("Level2-wave0.png", frontWaveZ, -10, 5);
    const Rect water = addWave("Level2-wave1.png", backWaveZ, -20, 8)->boundingBox();
    jar->setPosition(startX * size().width, water.minY() + 0.9f * water.height);
    raft = GVLevel::addPicture(this, "Level2-plaustas.png", raftZ, {0, 0}, 0.8f * jar->scale(), {0.5f, 1});
    updateRaftPositionWithGlasscup();
    addBottle();

    const Rect pillar = GVLevel::addPicture(this, "Level2-kolona0.png", pillarZ, {0, 0}, jar->scale(), {0, 0})->boundingBox();
    GVLevel::addPicture(this, "Level2-kolona1.png", pillarZ, {size().width - pillar.width * jar->scale(), 0}, jar->scale(), {0, 0});
    return true;
}

Sprite* River::addWave(const std::string& picture, int z, float y, float period)
{
    Sprite* wave = GVLevel::addPicture(this, picture, z, {0, y}, 1, {0, 0});
    wave->setScale(1.2f * size().width / wave->size().width);
    wave->run(loop::bob(period, {-100, 0}));
    return wave;
}

void River::addBottle()
{
    Sprite* bottle = GVLevel::addPicture(this, "Level2-bottle.png", bottleZ, at(0.2f, 0.02f));
    bottle->setScaleY(0.8f);
    // The places are absolute, so each new round begins by drifting back from 0.26 to 0.2.
    bottle->run(act::forever(act::sequence(
        act::moveTo(1.5f, at(0.2f, 0.035f)), act::moveTo(1.5f, at(0.23f, 0.02f)), act::moveTo(1.5f, at(0.26f, 0.035f)))));
}

void River::addMonster(std::function<float()> nextX)
{
    // The old monster goes together with its running round; the new one starts untapped.
    if (monster)
        monster->removeFromParent();
    monster = RiverMonster::create(std::move(nextX));
    add(monster);
}

void River::putJarBack()
{
    jar->setX(startX * size().width);
    // A velocity of 0 takes away the lean, Mox's too. It must come before the raft's update, which
    // reads the jar's rotation.
    jar->slide(0);
    updateRaftPositionWithGlasscup();
}

void River::updateRaftPositionWithGlasscup()
{
    raft->setPosition(jar->position().x, jar->boundingBox().minY() + 15);
    raft->setRotation(-jar->rotation());
}

// The monster

bool RiverMonster::init(std::function<float()> nextX)
{
    if (!Sprite::init())
        return false;
    this->nextX = std::move(nextX);
    setPicture("Level2-monster_2.png");
    setAnchor(0, 0);
    setScale(0.08f * stage().windowSize().width / size().width);
    // Needs `this->`: the parameter of the same name has been moved from. The monster starts below
    // the window's edge.
    setPosition(this->nextX(), -size().height);
    addPart("Level2-monster_0.png", 0.1f);
    addPart("Level2-monster_1.png", 0.85f);
    peek();
    return true;
}

void RiverMonster::addPart(const std::string& picture, float x)
{
    Sprite* part = GVLevel::addPicture(this, picture, -1, {x * size().width, size().height});
    part->setScale(boundingBox().width / part->size().width);
}

void RiverMonster::peek()
{
    // Checked only between rounds: a tapped monster still stays its time, sinks and moves to one
    // more place, and then rises no more.
    if (tapped)
        return;
    const float x = position().x;
    const float depth = -boundingBox().height;
    const auto moveOn = [=, this] {
        isUp = false;
        setPosition(nextX(), depth);
    };
    // `isUp` is set after the rise and cleared once it has sunk, so a tap counts during the 2 s
    // wait and the 1 s way down, but not on the way up.
    run(act::sequence(act::moveTo(2, {x, 10}), act::call([this] { isUp = true; }), act::wait(2), act::moveTo(1, {x, depth}),
                      act::call(moveOn), act::wait(0.5f), act::call([this] { peek(); })));
}

bool RiverMonster::tap(Vec2 touch)
{
    if (tapped || !isUp || !boundingBox().contains(touch))
        return false;
    tapped = true;
    GVLevel::playEffect("Common-SFX-monster_growl.mp3");
    return true;
}

Action* RiverMonster::brainLeap() const
{
    const auto [width, height] = stage().windowSize();
    const bool isLeft = position().x < 0.5f * width;
    // Leaps towards the other side. In a window 1000 by 500, a start at 200 goes 400 to the right
    // and 400 high, a start at 700 goes 400 to the left and 300 high.
    return act::jumpBy(2.5f, {(isLeft ? 0.4f : -0.4f) * width, 40}, (isLeft ? 0.8f : 0.6f) * height, 1);
}
