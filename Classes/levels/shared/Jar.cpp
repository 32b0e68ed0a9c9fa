/*
 * Builds the jar from its glass, hidden water pictures and a reflector, and moves it between
 * `leftEnd` and `rightEnd`. `velocityFor` and `steerTo` turn a tilt or a target into a velocity,
 * which `slide` applies for one step. Mox is optional there, but the label must have been added
 * before a percentage is shown or flashed.
 */
#include "levels/shared/Jar.h"

#include "FullBoundingBox.h"
#include "GVLevel.h"
#include "GVSingleton.h"

bool Jar::init(const Look& look)
{
    if (!Sprite::init())
        return false;
    setPicture(look.glass);
    const auto [width, height] = size();
    const float window = stage().windowSize().width;
    setAnchor(0.5f, 0);
    setScale(look.width * window / width);
    leftEnd = 0.15f * window - width / 2;
    rightEnd = 0.95f * window - width / 2;

    for (const std::string& picture : look.water) {
        waterStages.push_back(GVLevel::addPicture(this, picture, 0, {0.5f * width, 0.09f * height}, 0.75f, {0.5f, 0}));
        waterStages.back()->setOpacity(0);
    }
    reflector = GVLevel::addPicture(this, look.reflector, 20, {0.5f * width, 0.5f * height});
    return true;
}

void Jar::addLabel(float fontSize, Size box, float y, Color color)
{
    const auto [width, height] = size();
    labelColor = color;
    percentLabel = GVSingleton::createAppLabel("0%", fontSize * height);
    percentLabel->setAnchor(0.5f, 0.5f);
    percentLabel->setBox(box.width * width, box.height * height);
    percentLabel->setPosition(0.5f * width, y * height);
    percentLabel->setColor(color);
    add(percentLabel, 19);
}

GVTSide* Jar::addMox(float scale, int z)
{
    mox = GVTSide::create();
    mox->setScale(scale * this->scale());
    parent()->add(mox, z);
    mox->setY(position().y - 8 + 0.25f * fullBoundingBox(mox).height);
    mox->showOnlyHead();
    updateMoxPositionWithGlasscup();
    return mox;
}

void Jar::updateMoxPositionWithGlasscup()
{
    mox->setX(position().x - 0.05f * fullBoundingBox(mox).width);
}

// What it holds

void Jar::showWater(int count, const Stages& stages)
{
    // The stages should rise. With {1, 5, 10, 15, 20}, a count of 12 reaches three, so the third
    // picture shows; a count of 0 shows none.
    const size_t reached = std::ranges::count_if(stages, [=](int from) { return count >= from; });
    for (size_t i = 0; i < waterStages.size(); ++i)
        waterStages[i]->setOpacity(i + 1 == reached ? 255 : 0);
}

void Jar::showPercent(int percent)
{
    percentLabel->setText(std::to_string(percent) + "%");
}

void Jar::flashLabel(Color color, float scale)
{
    percentLabel->setColor(color);
    percentLabel->setScale(scale);
    // Drops the reset of an earlier flash, which would cut this one short.
    percentLabel->stopActions();
    percentLabel->run(act::sequence(act::wait(0.2f), act::scaleTo(0, 1), act::call([this] { percentLabel->setColor(labelColor); })));
}

// Steering

float Jar::velocityFor(float tilt)
{
    // In a window 568 wide, a tilt of 0.5 gives a velocity of 5.
    return std::abs(tilt) > 0.01f ? tilt * (stage().windowSize().width / 56.8f) : 0;
}

float Jar::steerTo(float x)
{
    const float way = x - position().x;
    // A velocity of 20 makes `slide` move 30 points, less than the 40 left at least, so the jar
    // can't overshoot.
    if (std::abs(way) > 40)
        return way > 0 ? 20 : -20;
    setX(x);
    return 0;
}

void Jar::slide(float velocity)
{
    setX(std::clamp(position().x + 1.5f * velocity, leftEnd, rightEnd));
    setRotation(velocity);
    if (!mox)
        return;
    // Mox is the jar's sibling and doesn't turn with it, so he gets his own lean, the other way.
    mox->setRotation(-velocity);
    updateMoxPositionWithGlasscup();
}
