#pragma once

#include "actors/BrainsCommon.h"

#include <array>

/// What the level and its rock field both need to know of Mox's climb.
struct Level24Climb {
    enum class Flight { none, jump, drop };
    static constexpr int hopTag = 90890;        ///< of Mox's action: under the rocket he is in the air without a flight

    int currentRock = 0;                        ///< the last one he stood on; 0 is the ground
    int skippedRock = 0;                        ///< it doesn't catch him
    Flight flight = Flight::none;
    float moxJumpSpeed = 0;                     ///< points in a step, upwards
    bool moxHasDied = false;
    bool isTextOnScreen = false;                ///< the spikes wait while he reads
};

/// A rock. Its position is the middle of its picture.
class Level24Platform : public Sprite {
public:
    static Level24Platform* create(float scale) { return make<Level24Platform>(scale); }
    bool init(float scale);

    bool catches(Vec2 feet, bool isDrop) const; ///< a drop is caught by a deeper band
};

/// The tall field of 24 rocks with its brains, lights and spikes. It scrolls with Mox, who is its sibling, and only
/// reports what happens to him.
class Level24BG : public Node {
public:
    static constexpr int lastRock = 24;
    static constexpr float normalSpikeFallSpeedValue = 40;      ///< points in a step

    static Level24BG* create() { return make<Level24BG>(); }
    bool init() override;
    void resetPosition();                       ///< all as at the start, but the sliding rocks, which go on from where they are

    // In each step, in this order
    int findLanding(const Node* mox, const Level24Climb& climb) const;  ///< the rock that catches him, or 0
    void step(Node* mox, const Level24Climb& climb);

    // The scroll of the next step only
    void normalSpeed();
    void sloDownSpeed() { scrollSpeed = level24BgScale; }
    void increaseSpeed() { scrollSpeed = 32 * level24BgScale; }
    void stopMovement() { scrollSpeed = 0; }
    void moveBack(float distance) { setY(std::min(0.0f, position().y + distance)); }
    void setPlatformMovementSpeed(bool slow);

    Vec2 placeOf(int rock) const { return position() + platforms[rock - 1]->position(); }   ///< in the parent's space
    float startHeight() const { return 0.0225f * size().height; }       ///< of Mox on the ground
    bool brainWaitsOver(int rock) const;

    float level24BgScale = 1;
    float spikeSpeed = normalSpikeFallSpeedValue;
    bool isFirstTimeUnderSpike = false;         ///< from the first warning on
    // The level clears these two.
    bool brainTouched = false;
    bool spikeHit = false;

private:
    struct Spike {
        enum class State { hanging, falling, collided };

        Sprite* sprite = nullptr;
        Vec2 home;
        State state = State::hanging;
    };

    void addPlatforms();
    void addLights();
    void addSpikes();
    void addBrains();
    void scroll(Node* mox, const Level24Climb& climb);
    void checkBrainCollision(const Rect& mox);
    void checkSpikeCollision(const Rect& mox);
    void checkSpikeTriggers(const Level24Climb& climb);
    void shake(Spike& spike);

    std::array<Level24Platform*, lastRock> platforms{};
    std::array<Spike, 5> spikes;
    std::array<BrainsCommon*, 3> brains{};
    float scrollSpeed = 0;                      ///< downwards
};
