#pragma once

#include "actors/CommonNode.h"

/// The brain to collect: it pulses and twinkles, and bursts into particles when it is taken. Whoever placed it keeps
/// its two flags. It has no size of its own; `getBody` has the box that counts.
class BrainsCommon : public CommonNode {
public:
    static BrainsCommon* create() { return make<BrainsCommon>(); }
    static BrainsCommon* create(float referenceWidth, Vec2 place = {});     ///< its body is 0.025 of that wide

    virtual void animateBrainIdle();            ///< runs until it is taken or reset
    virtual void animateBrainTap();
    Sprite* getBody() const { return body; }

    bool collected = false;                     ///< the player has it
    bool missed = false;                        ///< it can no longer be taken

    void setupChildSprites() override;
    void resetPositions() override;
    void setupInitialScale(float referenceWidth) override;
    void reset() override;

private:
    void growAndFade(Sprite* ring);
    void rest(Sprite* ring);
    void animateRandomSparkle();
    void showSparkle();
    void animateParticles();

    Sprite* glow = nullptr;
    Sprite* outline = nullptr;
    Sprite* body = nullptr;
    Sprite* sparkle = nullptr;
};
