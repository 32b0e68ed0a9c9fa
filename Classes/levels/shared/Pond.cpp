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

bool PondRock::init(const std::string& picture, int id, std::vector<int> neighbours)
{
    rockId = id;
    this->neighbours = std::move(neighbours);
    rockSprite = GVLevel::addPicture(this, picture, 0, {0, 0}, pond::pictureScale());
    rockSprite->setRotation(20 + randomNumber() % 300);
    setSize(rockSprite->boundingBox().size());
    wavesSprite = GVLevel::addPicture(this, "Level7-rock_waves.png", -1, {0, 0});
    calmWaves();
    return true;
}

void PondRock::calmWaves()
{
    wavesSprite->setScale(0.1f * pond::pictureScale());
}

void PondRock::playWaterWaves()
{
    calmWaves();
    wavesSprite->setOpacity(255);
    wavesSprite->run(act::together(act::scaleTo(0.25f, 1.25f * pond::pictureScale()), act::fadeOut(0.35f)));
}
