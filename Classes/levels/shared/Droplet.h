#pragma once

#include "Game.h"

enum DropType : int { DropGood, DropBad, DropBrain };

/// A drop that falls by itself down to the water, splashes there and goes. The picture's middle stands at its
/// position; its box, which counts for catching, reaches from there to the right and up.
class Droplet : public Sprite {
public:
    static Droplet* createWithPosition(Vec2 position, DropType type) { return make<Droplet>(position, type); }
    bool init(Vec2 position, DropType type);

    /// Lets it fall, for 2 to 5 s. A slow one takes 12 s, else a fast one 1.5 s.
    void setFallSpeed(bool slow, bool fast);
    Speed* getFallSpeed() const { return static_cast<Speed*>(action(fallTag)); }   ///< null unless it falls
    void setScaleOnChildren(float scale);
    void playSplashAnimation();                 ///< and goes; meanwhile it falls on
    void fadeDroplet();                         ///< goes at once

    DropType dropType = DropGood;
    bool finished = false;                      ///< it has reached the water, or has gone

protected:
    void update(float seconds) override;

private:
    static constexpr int fallTag = 5050;

    Sprite* picture = nullptr;
};
