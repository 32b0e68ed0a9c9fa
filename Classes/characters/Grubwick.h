#pragma once

#include "actors/CommonNode.h"

/// Mox, the hero: what his rigs share, which show him from the side, from above, in his cart or on a rope. Whoever
/// creates a rig scales it, places it, and starts and stops its moves and looks.
class Grubwick : public CommonNode {
public:
    virtual void animateRocket();               ///< the flame behind him
    virtual void stopAnimateRocket();
    virtual void animateFlashing();             ///< after a hit
    virtual void stopAnimateFlashing();         ///< he is visible then
    virtual void animateShield() { addMoxBackgroundGlow(); }
    virtual void stopAnimateShield();           ///< with the sound of a hit
    virtual void animatePotion(float seconds) { (void)seconds; addMoxBackgroundGlow(); }    ///< whoever shows it ends it
    virtual void stopAnimatePotion() { removeBackgroundGlow(); }
    virtual void addMoxBackgroundGlow() = 0;    ///< the one glow of the shield and the potion
    void removeBackgroundGlow();

protected:
    /// What a rig has of its own in the looks that all rigs share.
    struct Looks {
        int rocketTag = 25358;
        int flashTag = 23357;
        int glowTag = 9899;
        float secondsPerFlame = 0.04167f;
        bool flashesEndlessly = false;          ///< else 8 times
        bool alwaysHurts = false;               ///< is heard at the end of a shield even when no glow showed
    };

    explicit Grubwick(const Looks& looks) : looks(looks) {}
    /// Adds the flame, hidden; by its usual anchor it reaches out behind him.
    void addRocket(float scale, Vec2 anchor = {0.9f, 0.5f});
    void playHurtSound();

    const Looks looks;
    Sprite* rocketSprite = nullptr;
};
