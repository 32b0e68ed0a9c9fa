#pragma once

#include "levels/shared/Pond.h"

/// A rock that breathes, and turns while Mox stands on it. Its arrow shows where it faces: at 0 degrees to the right.
class Level8Rock : public PondRock {
public:
    static constexpr float arrowDegrees = -15;  ///< off the way that the rock faces; Mox looks along the arrow

    static Level8Rock* create(int id, std::vector<int> neighbours, bool isBlue) { return make<Level8Rock>(id, std::move(neighbours), isBlue); }
    bool init(int id, std::vector<int> neighbours, bool isBlue);

    /// Clockwise, given a grey rock's seconds for a quarter turn; a blue one is faster. Answers its own seconds.
    float startRotation(float quarterTurn);
    void stopRotation();                        ///< the arrow goes, too
    void setRotationRock(float degrees) { rockSprite->setRotation(degrees); }
    int getRockRotation() const;                ///< 0 to 359

    void showArrow();
    void hideArrow();

private:
    void breathe();

    Sprite* arrowSprite = nullptr;
    bool blueRock = false;
};
