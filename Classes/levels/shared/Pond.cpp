/*
 * Gives ponds a common picture scale and angle measures, and builds rocks whose wave ring stays
 * hidden except while a landing plays it.
 */
#include "levels/shared/Pond.h"

#include "GVLevel.h"

float pond::pictureScale()
{
    return stage().windowSize().height / 1050;
}

float pond::PointToDegree(Vec2 way)
{
    return static_cast<float>(std::atan2(double{way.y}, double{way.x}) * 57.29577951308232);
}

float pond::degreesApart(float one, float other)
{
    // `remainder` goes to the nearest multiple of 360: for 350 and 10 it turns 340 into -20, so
    // they are 20 apart.
    return std::abs(std::remainder(one - other, 360.0f));
}

bool PondRock::init(const std::string& picture, int id, std::vector<int> neighbours)
{
    rockId = id;
    this->neighbours = std::move(neighbours);
    rockSprite = GVLevel::addPicture(this, picture, 0, {0, 0}, pond::pictureScale());
    rockSprite->setRotation(20 + randomNumber() % 300);
    // Read after the turn, since that changes the box.
    setSize(rockSprite->boundingBox().size());
    wavesSprite = GVLevel::addPicture(this, "Level7-rock_waves.png", -1, {0, 0});
    calmWaves();
    return true;
}

void PondRock::calmWaves()
{
    wavesSprite->stopActions();
    wavesSprite->setVisible(false);
}

void PondRock::playWaterWaves()
{
    // Ends a ring still under way, whose fade and hiding would otherwise act on the new one.
    calmWaves();
    wavesSprite->setVisible(true);
    wavesSprite->setOpacity(255);
    wavesSprite->setScale(0.1f * pond::pictureScale());
    wavesSprite->run(act::sequence(act::together(act::scaleTo(0.25f, 1.25f * pond::pictureScale()), act::fadeOut(0.35f)), act::hide()));
}
