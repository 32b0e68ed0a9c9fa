/*
 * Steers the jar under good fish and brains and away from bad fish and rocks. On every sixth step
 * it rates 25 places by simulating the walk to each while the drops fall, and keeps the best. In
 * between, each step only leans towards the place chosen last.
 */
#include "levels/Level15/Level15.h"
#include "tests/levels/Player.h"

namespace {

using enum FishDropType;

/// Ten times a second he picks the place whose way there catches most and meets no harm, and leans towards it.
class Level15Player : public PlayerOf<Level15> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr float steepest = 0.7f;     // g
    static constexpr int stepsAhead = 60, stride = 2;

    struct Drop { FishDropType type; Rect box; float fall; };

    void play() override
    {
        if (stage().stepCount() % 6 == 0)
            choosePlace();
        tilt(leanFor(place - jar->position().x));
    }

    void playToLose() override
    {
        const std::vector<FishDroplet*> rocks = level.drops(rock);
        tilt(rocks.empty() ? 0 : leanFor(rocks.front()->position().x - level.headBox().midX()));
    }

    // The lean shrinks with the distance, so he doesn't overshoot. In a window 1334 wide it is
    // full from 112 points on, and 0.1 at 16.
    float leanFor(float way) const { return std::clamp(way / (0.12f * window.width), -steepest, steepest); }

    void choosePlace()
    {
        std::vector<Drop> drops;
        for (const FishDropType type : {goodFish, badFish, brain, rock})
            for (const FishDroplet* drop : level.drops(type))
                drops.push_back({type, drop->hitBox(), drop->fallSpeed() / Stage::stepsPerSecond});

        float best = -1e9f;
        for (int i = 0; i <= 24; ++i) {
            const float x = std::lerp(jar->leftEnd, jar->rightEnd, i / 24.0f);
            // The way costs less than 1 in all, and the latest catch still earns more than that.
            // So distance only decides between places that are otherwise alike.
            float worth = -std::abs(x - jar->position().x) / window.width;
            for (const Drop& drop : drops)
                worth += worthOf(drop, x);
            if (worth > best) {
                best = worth;
                place = x;
            }
        }
    }

    /// What is near counts more. He keeps a wide berth, for the jar leans and he is late.
    float worthOf(const Drop& drop, float goal) const
    {
        const bool harms = drop.type == badFish || drop.type == rock;
        // Harmful drops meet a box widened by 3 % of the window's width on each side, good ones a
        // box narrowed by 1 %, so near misses count as hits only where they hurt.
        const float berth = (harms ? 0.03f : -0.01f) * window.width;
        const Size glass = jar->size() * jar->scale();
        const float bottom = drop.type == rock ? level.headBox().minY() : jar->position().y;
        float x = jar->position().x;
        // The first contact settles the drop's worth: 3 when it is immediate, falling to about 1
        // at the end of the 60 steps.
        for (int step = 0; step < stepsAhead; step += stride) {
            const Rect target{x - berth, bottom - berth, glass.width + 2 * berth, glass.height + 2 * berth};
            // A harmful contact weighs 20 times as much, times a factor of 2 at the middle of the
            // jar and 1.5 one jar width away.
            if (target.intersects({drop.box.origin() - Vec2{0, step * drop.fall}, drop.box.size()}))
                return (harms ? -20 : 1) * (3 - 2.0f * step / stepsAhead) * (harms ? nearness(drop, x, glass.width) : 1);
            // The jar's own pace per step, with the lean he would have at that point of the way.
            x += stride * 1.5f * leanFor(goal - x) * window.width / 56.8f;
        }
        return 0;
    }

    /// Where all ways graze something, he takes the one that ends farthest from it.
    float nearness(const Drop& drop, float x, float width) const { return 2 - std::abs(drop.box.midX() - x - width / 2) / width / 2; }

    const Jar* jar = level.getJar();
    // Reads jar, which therefore has to be declared before it.
    float place = jar->position().x;
};

const bool isKnown = addPlayer<Level15Player>(9, {
    .longestRun = 300,
    .midPlay = 6,
    .waitAfterPlay = {BoosterRocket},
    .mayWaitInMidPlay = {BoosterRocket},
});

}
