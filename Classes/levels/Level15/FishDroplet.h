#pragma once

#include "Game.h"

enum class FishDropType { goodFish, badFish, brain, rock };

/// What comes down the waterfall. It falls by itself, and goes below the window. The picture's middle stands at its position.
class FishDroplet : public Node {
public:
    static FishDroplet* createWithPosition(Vec2 position, FishDropType type) { return make<FishDroplet>(position, type); }
    bool init(Vec2 position, FishDropType type);

    void setFallSpeed(bool slow);               ///< lets it fall; a slow one takes 3 s longer
    void setScaleOnChildren(float scale);       ///< so fish and rocks are drawn at its square, though `hitBox` takes it once
    void playCollisionAnimation();              ///< it blinks
    void fadeDroplet() { removeFromParent(); }

    Rect hitBox() const;                        ///< in the parent's space
    float fallSpeed() const { return speed; }   ///< points a second

    FishDropType dropType = FishDropType::goodFish;
    bool armed = true;                          ///< no shield has met it

private:
    void addBrain();
    Rect getChildSpriteBoundingBox() const { return picture->boundingBox(); }

    Node* picture = nullptr;
    float speed = 0;
};
