#pragma once

#include "actors/BirdMonster.h"
#include "actors/BrainsCommon.h"
#include "levels/Level84/Level84Platform.h"

/// The world of the slingshot climb: a stack of pictures with clouds, 44 platforms, five birds and three brains. It
/// slides down in each step, takes Mox and his trail along, and raises a flag for what he touches.
class Level84BG : public Layer {
public:
    static constexpr int lastPlatform = 44;

    static Level84BG* create() { return make<Level84BG>(); }
    bool init() override;
    void carry(Node* mox, Node* trail) { this->mox = mox, this->trail = trail; }    ///< nodes beside the world

    void normalSpeed() { pace = Pace::normal; }
    void sloDownSpeed() { pace = Pace::slow; }
    void increaseSpeed() { pace = Pace::rocket; }
    void stopMovement() { pace = Pace::still; }
    void moveBack(float distance) { setY(std::min(position().y + distance, 0.0f)); }
    void resetPosition();
    float scrollSpeed() const;                  ///< points a step; it is also the birds' pace

    const Level84Platform* platform(int number) const { return platforms[number - 1]; }

    float level84BgScale = 1;
    float startHeight = 0;
    float finishHeight = 0;
    bool brainFound = false;                    ///< both until the level clears them
    bool birdHit = false;

private:
    enum class Pace { still, slow, normal, rocket };

    // Level84BG.cpp
    void addPictures();
    void update(float seconds) override;
    void scroll();

    // Level84Course.cpp
    void addPlatforms();
    BirdMonster* addBird(BirdMonster::BirdMonsterColor color, Vec2 shares);
    void addBrains();
    void moveCirclingBird();
    void checkCollisions();
    void moveHorizontalBirds(float share);
    void moveVerticalBirds(float share);

    Pace pace = Pace::still;
    Node* mox = nullptr;
    Node* trail = nullptr;
    std::vector<Level84Platform*> platforms;
    std::vector<BrainsCommon*> brains;
    BirdMonster* horizontalBirds[2] = {};       ///< the lower one leads
    BirdMonster* verticalBirds[2] = {};
    BirdMonster* circlingBird = nullptr;
    float circleAngle = 0;                      ///< degrees
    int verticalDirection = 1;
};
