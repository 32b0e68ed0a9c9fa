#include "levels/Level23/Level23.h"
#include "tests/levels/Player.h"

namespace {

/// Jumps so that he is highest over the next rock, and taps the birds' brains while he is in the air.
class Level23Player : public PlayerOf<Level23> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (isBusy() || level.isRocketActive)
            return;
        if (level.isJumping())
            tapBrain();
        else if (level.isHintActive ? level.shownCue() != nullptr : isTimeToJump())
            jump();
    }

    void playToLose() override
    {
        if (level.shownCue())
            jump();
    }

    void jump() { tap({0.5f * window.width, 0.05f * window.height}); }

    void tapBrain()
    {
        for (const Node* item : level.course().items()) {
            const Vec2 place = placeOf(item);
            const bool isInReach = place.x > 0.1f * window.width && place.x < 0.85f * window.width && place.y > 0.5f * window.height;
            if (item->tag() == Level23BG::brainTag && isInReach)
                return tap(place);
        }
    }

    bool isTimeToJump()
    {
        bool brainFloats = false;
        for (const Node* item : level.course().items()) {
            const Vec2 place = placeOf(item);
            const float seconds = (place.x / window.width - 0.2f) * 4 * level.speedValue();
            brainFloats |= item->tag() == Level23BG::brainTag && place.y < 0.5f * window.height && seconds > 0;
            if (item->tag() > Level23BG::positions || seconds < 0.15f)
                continue;
            if (place.y == window.height && place.x < 0.48f * window.width && level.speedValue() < 1)
                fallsBehindHim = item;          // the rocket has brought him too close
            // The brain comes 0.6 s before its rock, however short a long window makes his jump.
            const float lead = brainFloats ? std::max(1.3f * level.riseSeconds(), 0.65f) : 0.95f * level.riseSeconds();
            return item != fallsBehindHim && seconds < 0.1f + lead;
        }
        return false;
    }

    static Vec2 placeOf(const Node* item) { return item->parent()->pointToWorld(item->position()); }

    const Node* fallsBehindHim = nullptr;
};

const bool isKnown = addPlayer<Level23Player>(21, {.midPlay = 4.5f, .moreWindows = {{2400, 1080}}, .takesAllBrains = true, .mayWaitInMidPlay = {BoosterHint}});

}
