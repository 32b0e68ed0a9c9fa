#include "actors/Alligator.h"

#include "GVSingleton.h"

namespace {

// Children
constexpr int headTag = 1;
constexpr int blastTag = 46759;

// Actions
constexpr int snapTag = 28762;
constexpr int diveTag = 28763;
constexpr int potionTag = 28764;
constexpr int shieldTag = 28765;
constexpr int wavesTag = 89934;

std::string picture(int frame) { return "Common-alligator" + std::to_string(frame) + ".png"; }
std::string whitePicture(int frame) { return "Common-alligator" + std::to_string(frame) + "_white.png"; }

}

void Alligator::setupChildSprites()
{
    waves = addPart("Level7-rock_waves.png", {0.3f, 0.5f}, {0, 0});
    waves->setScale(0.5f);
    waves->setVisible(false);
    head = addPart(picture(closed), {0.5f, 0.5f}, {0, 0});
    head->setTag(headTag);
    white = addTwin(head, whitePicture(closed));
}

void Alligator::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(head, referenceWidth * 0.15);
}

void Alligator::reset()
{
    CommonNode::reset();
    cancel(&Alligator::potionFaster);
}

void Alligator::showFrame(Frame frame)
{
    head->setPicture(picture(frame));
    white->setPicture(whitePicture(frame));
}

void Alligator::loopFrames(const std::vector<Frame>& frames, int tag)
{
    std::vector<std::string> pictures, whitePictures;
    for (const Frame frame : frames) {
        pictures.push_back(picture(frame));
        whitePictures.push_back(whitePicture(frame));
    }
    head->run(act::forever(act::sequence(act::wait(0.5f), act::frames(pictures, 0.1f))), tag);
    white->run(act::forever(act::sequence(act::wait(0.5f), act::frames(whitePictures, 0.1f))), tag);
}

void Alligator::animateHead()
{
    loopFrames({closed, closed, closed, closed, closed, closed, open}, snapTag);
}

void Alligator::stopHeadAnimation()
{
    head->stopActions(snapTag);
    white->stopActions(snapTag);
}

void Alligator::animateUnderWaterWithHead()
{
    std::vector<Frame> frames(10, underWater);
    frames.insert(frames.end(), {surfacing, surfacing, closed, closed, open});
    loopFrames(frames, diveTag);
}

void Alligator::stopUnderWaterAnimation()
{
    head->stopActions(diveTag);
    white->stopActions(diveTag);
}

void Alligator::playWaterWaves()
{
    stopWaterWaves();
    waves->setVisible(true);
    waves->run(act::forever(act::sequence(
        act::call([this] { waves->setOpacity(255); waves->setScale(0.5f); }),
        act::together(act::scaleTo(0.45f, 1.75f), act::fadeOut(0.5f)),
        act::wait(randomInteger(7, 15) / 10.0f))), wavesTag);
}

void Alligator::stopWaterWaves()
{
    waves->stopActions(wavesTag);
    waves->setVisible(false);
}

void Alligator::playBangAnimation()
{
    if (child(blastTag))
        return;
    Sprite* blast = GVSingleton::createCenteredSprite("Common-BlastEffect.png");
    blast->setScale(0);
    add(blast, 2, blastTag);
    blast->run(act::sequence(
        act::together(act::scaleTo(0.15f, 1.2f), act::rotateTo(0.1f, 90)),
        act::scaleTo(0.1f, 0),
        act::removeSelf()));
}

void Alligator::stopBangAnimation()
{
    removeChild(blastTag);
}

// Boosters

void Alligator::blink(float seconds, int tag)
{
    white->setVisible(true);
    white->run(loop::blink(seconds), tag);
}

void Alligator::animatePotion(float seconds)
{
    stopAnimatePotion();
    blink(0.3f, potionTag);
    after(seconds * 0.75f, &Alligator::potionFaster);
}

void Alligator::potionFaster()
{
    stopAnimatePotion();
    blink(0.15f, potionTag);
}

void Alligator::stopAnimatePotion()
{
    cancel(&Alligator::potionFaster);
    white->stopActions(potionTag);
    white->setVisible(false);
}

void Alligator::animateShield()
{
    stopAnimatePotion();
    blink(0.3f, shieldTag);
}

void Alligator::stopAnimateShield()
{
    white->stopActions(shieldTag);
    white->setVisible(false);
}

Rect Alligator::getGatorBoundingBox() const
{
    Sprite* alone = GVSingleton::createCenteredSprite(picture(closed));
    alone->setScale(scale());
    alone->setRotation(rotation());
    return alone->boundingBox();
}
