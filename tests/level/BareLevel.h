#pragma once

#include "GVLevel.h"

/// The least that a level can be: a tap at the left loses, one at the right wins, and one in between finds a brain.
class BareLevel : public GVLevel {
public:
    static BareLevel* create() { return make<BareLevel>(); }

    void levelStart() override
    {
        GVLevel::levelStart();
        setCounterText("Taps", taps = 0);
    }

    bool onTouchBegan(const Touch& touch) override
    {
        setCounterText("Taps", ++taps);
        const float share = touch.location.x / stage().windowSize().width;
        if (share < 0.33f)
            lose(0.5f);
        else if (share > 0.67f)
            win(0.5f);
        else
            brainCollectAnimation(touch.location);
        return true;
    }

private:
    int taps = 0;
};
