/*
 * Steers the raft by tilting. On each call nextRow() gathers the obstacles and the pickup of the
 * nearest row that still matters, play() turns them into a few candidate heights and strikes out
 * the blocked ones, and steerTo() converts the distance to the chosen height into a tilt. To lose,
 * it aims at the middle of an obstacle instead.
 */
#include "levels/Level11/Level11.h"
#include "tests/levels/Player.h"

namespace {

/// Steers for the coin of the next row, as near to it as that row's obstacles allow.
class Level11Player : public PlayerOf<Level11> {
public:
    using PlayerOf::PlayerOf;

private:
    struct Sight {
        std::vector<Rect> obstacles;
        std::optional<Rect> pickup;
    };

    void play() override
    {
        const Rect raft = level.craftBox();
        const Sight sight = nextRow();
        std::vector<float> ways = {sight.pickup ? sight.pickup->midY() : raft.midY()};
        // Half the raft's height would just touch; for a raft 138.9 high, 0.6 gives 83.3 and so
        // leaves a gap of about 14.
        const float clearance = 0.6f * raft.height;
        for (const Rect& box : sight.obstacles)
            ways.insert(ways.end(), {box.maxY() + clearance, box.minY() - clearance});
        // Copied before the erasing below, which may remove this very entry.
        const float wish = ways.front();

        std::erase_if(ways, [&](float y) {
            const auto blocks = [&](const Rect& box) {
                // With the box less than a tenth of the window ahead, the raft can't get round to
                // its other side in time. A raft already level with the box may still leave either
                // way.
                const bool isTooNearToCross = box.minX() < raft.maxX() + 0.1f * window.width && (y > box.midY()) != (raft.midY() > box.midY())
                    && !isLevelWith(box, raft.midY(), raft.height / 2);
                // The candidates lie exactly one clearance from their own box; the 1 less keeps
                // rounding from striking them out.
                return isLevelWith(box, y, clearance - 1) || isTooNearToCross;
            };
            return std::abs(y - window.height / 2) > window.height / 2 - 0.75f * raft.height || std::ranges::any_of(sight.obstacles, blocks);
        });
        // With every way blocked, it holds its height.
        steerTo(ways.empty() ? raft.midY() : std::ranges::min(ways, {}, [=](float y) { return std::abs(y - wish); }));
    }

    void playToLose() override
    {
        if (const Sight sight = nextRow(); !sight.obstacles.empty())
            steerTo(sight.obstacles.front().midY());
    }

    static bool isLevelWith(const Rect& box, float y, float reach) { return y + reach > box.minY() && y - reach < box.maxY(); }

    /// The first one that still has something ahead of the raft's stern.
    Sight nextRow() const
    {
        const Rect raft = level.craftBox();
        const bool isLongWindow = window.width > 1.9f * window.height;
        Sight sight;
        for (const Level11Obstacles* row : level.rows()) {
            const bool isPast = row->boundingBox().maxX() < raft.minX();
            // In a long window a row behind the raft is still searched, but just for its pickup.
            if (row->isFinishLine || (isPast && !isLongWindow))
                continue;
            for (const Node* piece : row->children()) {
                const Rect box = row->obstacleBoundingBox(piece);
                if (box.maxX() >= raft.minX() && Level11Obstacles::isPickup(piece))
                    sight.pickup = box;
                else if (box.maxX() >= raft.minX() && !isPast)
                    sight.obstacles.push_back(box);
            }
            if (sight.pickup || !sight.obstacles.empty())
                break;
        }
        return sight;
    }

    void steerTo(float y)
    {
        if (++steps < 4)                        // the level takes its neutral tilt
            return;
        // Points moved per reading for a tilt of 1: at speed 0.9 and height 750 about 31.5. A
        // lower speed value means a faster raft.
        const float pointsPerG = 0.68f * 30 / level.Level11MoveSpeed * window.height / 540;
        const float lean = std::clamp((y - level.craftBox().midY()) / pointsPerG, -0.9f, 0.9f);
        // A hint ends with a tilt, so a slight one to the wanted side is enough.
        tilt(0, level.isHintActive ? std::copysign(0.1f, lean) : lean);
    }

    int steps = 0;
};

// Registers the player as the program starts. The cast needs the level under this number to be a
// Level11.
const bool isKnown = addPlayer<Level11Player>(16, {
    .longestRun = 240,
    .midPlay = 8,
    .moreWindows = {{2400, 1080}},
    .takesAllBrains = true,
    .randomPieces = 12,
    .coinsPickedUp = [](const GVLevel& level) { return static_cast<const Level11&>(level).coinsCollected; },
});

}
