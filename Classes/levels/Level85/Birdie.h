#pragma once

#include "actors/BoosterLooks.h"
#include "actors/CommonNode.h"

/// A baby bird that falls head first. The node stays at its parent's origin: what moves are its body and its flame.
class Birdie : public CommonNode {
public:
    static constexpr float floorY = 30;

    static Birdie* createWithPosition(Vec2 position) { return make<Birdie>(position); }
    bool init(Vec2 position);

    void setBirdiePosition(Vec2 position);
    Vec2 birdiePosition() const { return birdieBody->position(); }
    Rect getBodyBoundingBox() const { return birdieBody->boundingBox(); }
    void setScaleOnChildren(float scale) { setScale(scale); }
    bool isFinished = false;                    ///< it has been noticed on the floor, or counts as if

    // The fall, straight down from where it is. It takes a whole number of seconds between the two, or 16 when slow.
    void setFallSpeed(bool slow, float minSeconds, float maxSeconds);           ///< also ends a slide and a blink
    void setFallSpeedForRocket(bool slow, float minSeconds, float maxSeconds);  ///< unless it falls already
    void stopFall();
    void fadeDroplet();                         ///< finishes it in the air

    // The rocket
    void moveForRocket();                       ///< it slides to the window's middle and falls fast; may be asked again and again
    void stopMoveForRocket();
    void animateRocket() { rocketSprite->light(); }
    void stopAnimateRocket() { rocketSprite->putOut(); }
    void shouldRotate(float degrees);
    void resetRotate() { shouldRotate(0); }

    // Shield and potion
    void addShield();
    void removeShield();                        ///< is heard even without one
    void birdieBlinking(int level);             ///< 6 is faster and 9 fastest; below 0 it stops
    void stopBirdieBlink();

    void setupChildSprites() override;
    virtual void animateEyes();

private:
    void runOnBoth(Action* move, int tag) { runOnAll({birdieBody, rocketSprite}, move, tag); }
    void stopOnBoth(int tag);
    void checkFloor();

    Sprite* birdieBody = nullptr;
    RocketFlame* rocketSprite = nullptr;
    Sprite* eyesSprite = nullptr;               ///< the closed lids
};
