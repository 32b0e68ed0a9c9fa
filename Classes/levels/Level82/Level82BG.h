#pragma once

#include "actors/BrainsCommon.h"
#include "levels/Level82/Level82Platform.h"

#include <array>

/// The wide world: start ground, 31 platforms with their monsters and brains, and the end platform. The level scrolls
/// it and makes its steps. All places and boxes are in its own points.
class Level82BG : public Layer {
public:
    static constexpr int lastSlowPlatform = 14;

    static Level82BG* create() { return make<Level82BG>(); }
    bool init() override;

    void resetPosition(float slowMoSeconds);    ///< builds the course anew; the brains stay as they are
    void showBrains();
    void movePlatforms();
    void startRockActions(float slowMoSeconds); ///< only the shuttles up to `lastSlowPlatform` take it up

    Level82Platform* platform(int number) const { return platformLayer->child<Level82Platform>(number); }
    int platformThatTakes(Vec2 mox, int current) const;     ///< a later one; 0 for none
    bool checkMonsterCollision(const Rect& mox) const;
    int checkBrainCollision(const Rect& mox);   ///< hides those that he touches, and gives their number

    std::vector<Level82Platform*> platforms;
    std::array<Sprite*, 3> monsters{};
    float startPlatformWidth = 0;
    float startPlatformTop = 0;
    float endPlatformTop = 0;
    Vec2 endPoint;

private:
    void addScenery();
    void addStartPlatform();
    void addEndPlatform();
    BrainsCommon* addBrain();
    void placeRiders();

    const Size window = stage().windowSize();
    float level82BgScale = 1;
    Node* platformLayer = nullptr;
    std::array<BrainsCommon*, 3> brains{};
};
