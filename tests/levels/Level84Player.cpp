#include "levels/Level84/Level84.h"
#include "tests/levels/Player.h"

namespace {

/// These platforms, and the jumps between them, lie clear of where the birds fly; 6 and 44 have brains.
constexpr int route[] = {1, 2, 4, 6, 7, 9, 10, 12, 14, 16, 18, 20, 21, 22, 23, 25, 27, 28, 30, 31, 33, 35, 37, 39, 41, 43, 44};

class Level84Player : public PlayerOf<Level84> {
    using PlayerOf::PlayerOf;

    void play() override
    {
        const Vec2 mox = level.hero->position();
        const bool waits = mox.y > 0.7f * window.height && level.world().scrollSpeed() > 0;
        if (isBusy() || waits || standsOnABrain() || level.isInTheAir() || level.isRocketActive)
            return;
        const Vec2 grab = fullBoundingBox(level.hero).center();
        swipe(grab, releasePoint() - grab, 1);
    }

    /// It reaches him only at the height of its pulse.
    bool standsOnABrain() const
    {
        const Vec2 mox = level.hero->position();
        const auto isHere = [&](const Node* brain) { return brain->isVisible() && look::middleOf(brain).distance(mox) < 0.05f * window.width; };
        return mox.y > 0.3f * window.height && std::ranges::any_of(brains, isHere);
    }

    /// One jump sets the world going.
    void playToLose() override
    {
        if (level.world().scrollSpeed() == 0)
            play();
    }

    /// For the flattest arc that the window has room for, and that comes down onto the next platform.
    Vec2 releasePoint() const
    {
        const Level84BG& world = level.world();
        const Vec2 mox = level.hero->position();
        const Vec2 feet = world.pointFromWorld({mox.x, fullBoundingBox(level.hero).y});
        const auto next = std::ranges::upper_bound(route, level.moxRock());
        const Vec2 goal = next == std::end(route) ? Vec2{0.65f * window.width, world.finishHeight}
                                                  : world.platform(*next)->position() + Vec2{0, 1.5f * world.platform(*next)->size().height};
        const Vec2 way = goal - feet, sunk{0, 3 * world.scrollSpeed()};
        Vec2 release;
        for (float share = 0.6f; share < 0.95f; share += 0.05f) {       // of the jump, when he gets there
            release = mox - sunk - Vec2{way.x / share, way.y / (4 * share * (1 - share))} / Level84::dragFactor;
            if (release.x > 0 && release.x < window.width)
                break;
        }
        return release;
    }

    const std::vector<BrainsCommon*> brains = look::all<BrainsCommon>(&level.world());
};

const bool isKnown = addPlayer<Level84Player>(84, {
    .moreWindows = {{1136, 640}, {2048, 1536}, {2400, 1080}},
    .hasNoRecord = "The catalogue doesn't know it.",
    .mayWaitInMidPlay = {BoosterHint},
});

}
