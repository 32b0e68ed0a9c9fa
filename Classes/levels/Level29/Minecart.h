#pragma once

#include "actors/BoosterLooks.h"
#include "levels/Level29/TrackPiece.h"

/// A cart of the rail yard with its cargo, seen from above. The level moves it and keeps its state.
class Minecart : public CommonNode {
public:
    enum Cargo { cat, redMonster, brain };      ///< also the number of its cave
    enum class Ride { onRails, inRocketState, collided };

    static Minecart* create() { return make<Minecart>(); }

    void addMonster(Cargo cargo);
    Rect getCartBounds() const { return cartBody->boundingBox(); }     ///< in its own space

    Vec2 moveVector() const;                    ///< of its heading
    void setSpeed(float pointsPerStep);
    void roll();                                ///< one step, unless it is halted

    void animateRocket() { rocketFlame->light(); }
    void stopAnimateRocket() { rocketFlame->putOut(); }
    void addMoxBackgroundGlow();                ///< the force field of the shield and the potion
    void removeBackgroundGlow() { removeChild(glowTag); }
    bool isForceFieldActive() const { return child(glowTag); }

    // Flickering white, for an owner who calls `shieldDeath` or `potionFlash` in every step
    void beginShieldDeath();                    ///< it stands for good
    void shieldDeath();                         ///< it goes after ten flips
    void potionFlash();
    void endPotionFlash();

    Cargo cargoKind = cat;
    Ride ride = Ride::onRails;
    TrackPiece::Way heading = TrackPiece::right;
    Vec2 cameFrom;                              ///< where it stood before this step
    const TrackPiece* lastPiece = nullptr;      ///< that has turned it; caves wait for the first
    bool halted = false;                        ///< before a junction that is set against it
    bool deliveryHandled = false;               ///< by a cave

    void setupChildSprites() override;
    void resetPositions() override {}
    void setupInitialScale(float width) override { scaleToPartWidth(cartBody, 0.11 * width); }

private:
    static constexpr int glowTag = 8989989;

    bool flipsAfter(int& frames);

    Sprite* cartBody = nullptr;
    Sprite* whiteOverlay = nullptr;
    RocketFlame* rocketFlame = nullptr;
    float speed = 0;
    bool speedLocked = false;
    int shieldFlashFrames = 0;
    int potionFlashFrames = 0;
    int shieldFlashes = 0;
};
