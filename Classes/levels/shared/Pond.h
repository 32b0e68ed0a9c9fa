#pragma once

#include "Game.h"

#include <vector>

/// What the ponds that are seen from above have in common.
namespace pond {

float pictureScale();                           ///< their pictures are drawn for a window 1050 high
/// The direction of a vector, anticlockwise from the right. A node that is to look that way turns by its negative.
float PointToDegree(Vec2 way);
float degreesApart(float one, float other);     ///< round the circle: 0 to 180

}

/// A stepping stone, turned at random. Its position is the middle of its picture, its size that of the turned picture.
class PondRock : public Node {
public:
    bool init(const std::string& picture, int id, std::vector<int> neighbours);

    void setBlueRock() { rockSprite->setPicture("Level7-rock_blue.png"); }
    void playWaterWaves();                      ///< one ring, for a landing
    void calmWaves();
    Vec2 upperLeft() const { return position() + Vec2{-size().width, size().height} / 2; }     ///< where a hand waits to tap it

    int rockId = 0;
    std::vector<int> neighbours;                ///< ids of the rocks within a jump

protected:
    Sprite* rockSprite = nullptr;

private:
    Sprite* wavesSprite = nullptr;
};
