/*
 * Decides on each step whether to let go of a finger that is held down, which makes him jump.
 * play() and playToLose() differ only in the condition they give to jumpWhen(), which does the
 * holding and lifting. Both conditions rest on outcome(), which flies the jump in advance on
 * copies of the platforms' motions, so the level itself isn't touched. Its path has to match the
 * level's own jump, or the forecasts are worthless.
 */
#include "levels/Level82/Level82.h"
#include "levels/shared/Boxes.h"
#include "tests/levels/Player.h"

namespace {

/// Keeps a finger down, and lifts it when the jump would come down on a platform, also if it came a little later.
class Level82Player : public PlayerOf<Level82> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr int jumpSteps = 27, scrollSteps = 12;
    // Platform numbers start at 1, so 0 and below are free for the other outcomes.
    static constexpr int miss = 0, monster = -1;

    void play() override
    {
        jumpWhen([this] {
            if (level.currentMoxPlatformPosition == 0 || level.isHintActive)
                return true;
            if (level.currentMoxPlatformPosition == Level82::lastPlatform)
                return level.moxRig->position().y > 0.75f * window.height;
            // Up to 26 a jump that would go past it is refused, so its brain isn't left behind.
            const int goal = level.currentMoxPlatformPosition < 26 ? 26 : Level82::lastPlatform;    // 26 has a brain
            // The three delays may end on different platforms, as long as each of these is
            // acceptable.
            return std::ranges::all_of(std::array{0, 1, 2}, [&](int delay) {
                const int number = outcome(delay);
                return number > 0 && number != 3 && number != 6 && number <= goal;
            });
        });
    }

    void playToLose() override
    {
        // The limit of 400 steps keeps him from standing for ever where no miss comes up.
        jumpWhen([this] { return level.currentMoxPlatformPosition == 0 || outcome(0) == miss || standingSteps > 400; });
    }

    void jumpWhen(const std::function<bool()>& isTime)
    {
        // Needs one call per step, as it counts the steps since the landing.
        standingSteps = level.isJumping() ? 0 : standingSteps + 1;
        if (!finger())
            hold({window.width / 2, window.height / 3});
        else if (standingSteps > 15 && isTime())
            lift();
    }

    /// Of a jump so many steps from now: the platform's number, a miss or a monster.
    int outcome(int delay) const
    {
        const int current = level.currentMoxPlatformPosition;
        Level82Platform::Motion ridden = world.platform(current)->motion;
        const Vec2 before = ridden.place;
        std::vector<std::pair<const Level82Platform*, Level82Platform::Motion>> ahead;
        for (const Level82Platform* platform : world.platforms)
            if (platform->tag() > current && platform->tag() < current + 7)
                ahead.push_back({platform, platform->motion});
        for (int i = 0; i < delay; ++i) {
            ridden.next();
            for (auto& entry : ahead)
                entry.second.next();
        }

        // While he waits, his platform carries him along, so the jump starts from where it will be
        // by then.
        const Vec2 start = level.moxRig->position() + ridden.place - before;
        const float shift = level.scrollFor(start.x + 0.3f * playWidth());
        // The path ends a tenth of the window below its lower edge. The curve added to it further
        // down rises to 0.4 of the height halfway: from 0.3 he gets to about 0.525, near step 10
        // of 27.
        const Vec2 way{0.3f * playWidth() + shift, -0.1f * window.height - start.y};
        const Rect full = fullBoundingBox(level.moxRig);
        float lastY = start.y;
        bool isFalling = false;
        for (int step = 1; step <= jumpSteps; ++step) {
            const float share = static_cast<float>(step) / jumpSteps;
            // The world has finished scrolling after step 12, while the jump goes on to step 27.
            const float scroll = world.position().x + shift * std::min(step, scrollSteps) / scrollSteps;
            const Vec2 mox = start + way * share + Vec2{-scroll, 1.6f * window.height * share * (1 - share)};
            for (auto& [platform, motion] : ahead)
                if (platform->takes(mox, motion.next()) && isFalling)
                    return platform->tag();
            if (world.checkMonsterCollision(boxAround(mox + full.center() - level.moxRig->position(), full.size() * 0.6f)))
                return monster;
            // Set after the check of the platforms, so a landing is possible from the step after
            // the first one downwards.
            isFalling |= mox.y < std::exchange(lastY, mox.y);
        }
        return miss;
    }

    const Level82BG& world = *level.platformWorld;
    int standingSteps = 0;
};

const bool isKnown = addPlayer<Level82Player>(82, {
    .longestRun = 180,
    .moreWindows = {{1136, 640}, {2048, 1536}, {2400, 1080}},
    .hasNoRecord = "The catalogue doesn't know it.",
    .waitAfterPlay = {BoosterHint},
    .mayWaitInMidPlay = {BoosterHint, BoosterSlowMo},
});

}
