#pragma once

#include "actors/CommonNode.h"

/// The head of an alligator that lies in the water, seen from above. It looks to the left.
class Alligator : public CommonNode {
public:
    static Alligator* create() { return make<Alligator>(); }

    // What it does now; the loops below change it again
    virtual void setupHeadOpen() { showFrame(open); }
    virtual void setupHeadClose() { showFrame(closed); }
    virtual void setupHeadUnderWater() { showFrame(underWater); }

    virtual void animateHead();                 ///< it snaps
    virtual void stopHeadAnimation();
    virtual void animateUnderWaterWithHead();   ///< it dives and comes up to snap
    virtual void stopUnderWaterAnimation();
    virtual void playWaterWaves();              ///< rings on the water around it
    virtual void stopWaterWaves();
    virtual void playBangAnimation();           ///< one blast
    virtual void stopBangAnimation();

    // Boosters: it blinks white
    virtual void animatePotion(float seconds);  ///< faster in the last quarter, until it is stopped
    virtual void stopAnimatePotion();
    virtual void animateShield();               ///< in place of the potion
    virtual void stopAnimateShield();
    void potionFaster();

    /// How much room the closed head takes in its present scale and turn, around (0, 0).
    virtual Rect getGatorBoundingBox() const;

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;
    void reset() override;

private:
    enum Frame { closed, open, surfacing, underWater };

    void showFrame(Frame frame);
    void loopFrames(const std::vector<Frame>& frames, int tag);
    void blink(float seconds, int tag);

    Sprite* head = nullptr;
    Sprite* white = nullptr;                    ///< its twin
    Sprite* waves = nullptr;
};
