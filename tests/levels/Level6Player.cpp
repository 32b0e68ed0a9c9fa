/*
 * Plays the river level by itself, to win or to lose on purpose. play() judges the stone that Mox
 * faces, or the bank when he faces none, by its worth and by a forecast of the hop, and taps only
 * when both are good or the hand waits. The forecast works out places, turns and sizes on its own
 * and moves nothing in the level.
 */
#include "levels/Level6/Level6.h"
#include "tests/levels/Player.h"

namespace {

/// Taps when Mox faces a stone with a coin, and no monster is near the way; with enough coins, a stone further right, or the
/// bank. From low down any higher stone will do.
class Level6Player : public PlayerOf<Level6> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        const Node* stone = level.aimedPlatform();
        const bool isGood = stone ? isBetter(stone) && isClear(Level6Rocks::placeOf(stone))
                                  : hasEnough() && level.facesExit() && isClear(level.exitPoint());
        if (level.handWaits() || isGood)
            jump();
    }

    void playToLose() override
    {
        // In column 0 any facing will do, so that he gets away from the start. After that he taps
        // only when neither a stone nor the bank lies ahead, and so ends in the water.
        const bool facesWater = !level.aimedPlatform() && !level.facesExit();
        if (level.handWaits() || level.currentColumn() == 0 || facesWater)
            jump();
    }

    void jump()
    {
        if (!level.isJumping())
            tap({0.5f * window.width, 0.5f * window.height});
    }

    bool hasEnough() const { return level.coinsPicked >= 5; }

    bool isBetter(const Node* stone) const
    {
        const float y = Level6Rocks::placeOf(stone).y, ownY = level.hero->position().y;
        // In a window 750 high, low down means below 262.5; from y 200 a stone above 275 is
        // enough, even without a coin.
        if (ownY < 0.35f * window.height && y > ownY + 0.1f * window.height)
            return true;
        const bool isWanted = stone->child(Level6Rocks::coinTag) || (hasEnough() && Level6Rocks::columnOf(stone) > level.currentColumn());
        return isWanted && y > 0.3f * window.height;
    }

    /// Through the hop: he spins and swells, and the monsters turn to him.
    bool isClear(Vec2 goal) const
    {
        constexpr int steps = 15;
        const Node* mox = level.hero;
        for (int step = 1; step <= steps; ++step) {
            const float share = static_cast<float>(step) / steps;
            const Vec2 place = mox->position() + (goal - mox->position()) * share;
            // The swelling peaks in mid-hop: a share of 0.5 gives 1.25, the last step 1.25 - 0.25
            // = 1.
            const Rect body = boxAt(mox, place, mox->rotation() + 5 * step, 1.25f - std::abs(share - 0.5f) / 2);
            for (const Node* monster : level.rocks->monsters()) {
                const Vec2 away = Level6Rocks::placeOf(monster) - place;
                // The monster stays where it is, since place + away leads back there; only its
                // angle follows Mox from step to step.
                const float degrees = (monster->tag() == Level6Rocks::fishMonster ? 90 : 0) - toDegrees(std::atan2(away.y, away.x));
                if (body.intersects(boxAt(monster, place + away, degrees, 1.05f)))
                    return false;
            }
        }
        return true;
    }

    /// The full box that it would have there, but for a fish's ring.
    static Rect boxAt(const Node* node, Vec2 place, float degrees, float swelling)
    {
        const float cos = swelling * node->scale() * std::cos(toRadians(degrees)), sin = swelling * node->scale() * std::sin(toRadians(degrees));
        const Transform pose{cos, -sin, sin, cos, place.x, place.y};
        Rect box{place, {}};
        for (const Node* part : node->children()) {
            if (node->tag() == Level6Rocks::fishMonster && part->z() < 0)
                continue;
            const Rect own = part->boundingBox();
            const Vec2 low = pose.apply(own.origin()), high = pose.apply(Vec2{own.maxX(), own.maxY()});
            box = box.united({low.x, low.y, high.x - low.x, high.y - low.y});
        }
        return box;
    }
};

// Runs at program start. The cast needs the level to be a Level6.
const bool isKnown = addPlayer<Level6Player>(17, {
    .moreWindows = {{2400, 1080}},
    .coinsPickedUp = [](const GVLevel& level) { return static_cast<const Level6&>(level).coinsPicked; },
    .driftsOn = "Level6-background",
});

}
