#pragma once

#include "actors/BirdMonster.h"

/// A bird that flies in along the top and then dives for the lava; in the tutorial it waits in the middle instead.
/// A `speed` is a factor on the time of its flights: more is slower. The picture's middle stands at its position.
class Level10Bird : public Layer {
public:
    struct Plan {
        bool isBlue = true;                     ///< saved by a tap; a red one by a swipe
        bool fromRight = true;
        bool isTutorial = false;
        float speed = 1;
    };
    enum class State { flying, pointedAt, sentBack, drowning, saved };

    static Level10Bird* create(const Plan& plan) { return make<Level10Bird>(plan); }
    bool init(const Plan& plan);

    bool isBlue() const { return plan.isBlue; }
    State state() const { return now; }
    bool isInDanger() const { return now != State::drowning && now != State::saved; }
    Size birdSize() const { return measured; }
    Rect saveBox() const;                       ///< what the finger must meet, in the parent's space

    void keepSpeed(float speed);                ///< another one begins the leg of its flight anew
    void moveTowardsLava();                     ///< from where it is
    void showHintBooster();                     ///< it stops under the hand
    void moveBackRespawn(float pause);          ///< and flies on after the pause
    void drown();
    void birdSavedSuccessfully();
    void remove();                              ///< at once, with its hand

private:
    void fly(float seconds, Vec2 goal, const std::function<void()>& arrived = [] {});
    void moveTowardsLavaInit();
    void showTippoHand();
    void removeHand();

    Plan plan;
    State now = State::flying;
    bool isDiving = false;                      ///< or waiting in the tutorial: its entry is over
    BirdMonster* bird = nullptr;
    Size measured;                              ///< of the picture, before it was mirrored
    float scaleFactor = 1;
    float startY = 0, hoverX = 0, lavaX = 0;
    Kept<Node> hand;                            ///< with its pointer; it stands in the level, over the lava
};
