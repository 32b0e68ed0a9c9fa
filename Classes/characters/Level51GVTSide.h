#pragma once

#include "characters/Grubwick.h"

/// Mox from the side as whole pictures: the runner of the title screen, the map and many levels. While nothing else
/// goes on he fidgets every 3 s. Under his picture lie the same ones for the shield and the potion, which follow unseen.
class Level51GVTSide : public Grubwick {
public:
    static Level51GVTSide* create() { return make<Level51GVTSide>(); }
    Level51GVTSide() : Grubwick({.rocketTag = 25361, .secondsPerFlame = 0.1f}) {}
    bool init() override;

    // Moves. Each ends the one before; `seconds` is the time for the whole of it.
    virtual void animateWalk();
    virtual void stopAnimateWalk();
    virtual void animateDuck(float seconds);
    virtual void stopAnimateDuck();
    virtual void animateDuckSlide(float seconds);
    virtual void stopAnimateDuckSlide() { stopAnimateDuck(); }
    virtual void animateJump();
    virtual void stopAnimateJump(bool walkAfter);   ///< he lands
    virtual void animateIdle();
    virtual void stopAnimateIdle();             ///< and forbids it, until something else has ended

    // Poses
    virtual void animateDeath();                ///< stop his move first
    virtual void stopAnimateDeath();
    virtual void animateBoost();
    virtual void stopAnimateBoost();

    // Boosters
    void animateRocket() override;
    void stopAnimateRocket() override;
    void animateShield() override;
    void stopAnimateShield() override;
    using Grubwick::animatePotion;
    virtual void animatePotion();
    virtual void potionFaster() {}
    void stopAnimatePotion() override;
    void addMoxBackgroundGlow() override;
    virtual void animatePropeller();            ///< the cap with its fan
    virtual void stopAnimatePropeller();

    virtual Rect getBoundingBox() const;        ///< in the parent's space; turns don't count
    virtual void fadeOut(float seconds);
    virtual void fadeIn(float seconds);

    void setupChildSprites() override;
    void setupDefaultPositions() override;
    void resetPositions() override;
    void setupInitialScale(float referenceWidth) override;

private:
    void startMove();
    void endMove();
    void duckOverlays(float seconds);
    void show(const std::string& picture);

    bool idleEnabled = false;
    bool holdsPose = false;                     ///< he is dead or boosted, whatever booster ends meanwhile
    Sprite* characterSprite = nullptr;
    Sprite* shieldSprite = nullptr;
    Sprite* potionSprite = nullptr;
};
