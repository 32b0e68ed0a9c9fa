/*
 * Plays the level by a table worked out in advance instead of by watching the screen. The course
 * is cut into short stretches; dangers() tests a cart against the monsters on each track and
 * stretch, and learn() turns that into the cheapest choice for each place, working from the end to
 * the start. During the run, play() only looks up the cart's place and track and swipes if the
 * table says so.
 */
#include "levels/Level28/Level28.h"
#include "tests/levels/Player.h"

namespace {

/// Knows the course by heart: from each place on each track, the way that touches no monster with the fewest swipes.
class Level28Player : public PlayerOf<Level28> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr int tracks = Level28Tracks::trackCount;
    static constexpr int swipeStretches = 2;    ///< from the finger's coming down until the level has heard it
    // One stretch in touch with a monster outweighs up to 99 swipes, so the plan takes detours
    // rather than a touch and saves swipes only among equally harmless ways.
    static constexpr int touchCost = 100;

    struct Choice {
        int cost = 0;
        int swipe = 0;                          ///< 1 up, -1 down
    };
    using Plan = std::vector<std::array<Choice, tracks>>;

    void play() override
    {
        if (level.isDecided() || level.isRocketActive || level.isHintActive)
            return;
        if (const int way = plan()[static_cast<size_t>(level.coursePosition() / stretch)][level.ridesOn()].swipe)
            swipe({0.5f * window.width, 0.5f * window.height}, {0, way * 0.15f * window.height}, 1);
    }

    /// A process has one window, and the course never changes.
    const Plan& plan() const
    {
        // Filled by the first player that asks, with that player's unit and stretch. Later players
        // in the process read the same table.
        static const Plan learnt = learn();
        return learnt;
    }

    Plan learn() const
    {
        const int count = static_cast<int>(level.course().length() / stretch) + 1;
        const std::vector<std::array<int, tracks>> danger = dangers(count + swipeStretches);
        // The extra entries past the end stay zero, so looking one or two stretches ahead of the
        // last place needs no bounds check.
        Plan plan(count + swipeStretches);
        // Backwards, because the cost of a place rests on the finished costs of the next two.
        for (int i = count - 1; i >= 0; --i) {
            for (int track = 0; track < tracks; ++track) {
                Choice& best = plan[i][track];
                best.cost = danger[i][track] + plan[i + 1][track].cost;
                for (const int way : {1, -1}) {
                    const int next = level.trackAfterSwipe(track, i * stretch, way > 0);
                    // The cart moves on while the swipe is made, so a swipe counts only if it
                    // leads to the same track from both ends of that time. Near a crossing the two
                    // answers can differ.
                    if (next == track || next != level.trackAfterSwipe(track, (i + swipeStretches) * stretch, way > 0))
                        continue;
                    const int cost = 1 + danger[i][track] + danger[i + 1][track] + plan[i + swipeStretches][next].cost;
                    // With equal costs the earlier choice stands: riding on before swiping, and up
                    // before down.
                    if (cost < best.cost)
                        best = {cost, way};
                }
            }
        }
        return plan;
    }

    std::vector<std::array<int, tracks>> dangers(int count) const
    {
        std::vector<Rect> monsters;
        for (const Node* box : level.course().monsterBoxes)
            monsters.push_back(fullBoundingBox(box));
        for (const Node* helmet : level.course().monsterHelmets)
            monsters.push_back(fullBoundingBox(helmet));

        // This cart serves as a gauge: it is set on the road at the middle of each stretch, tilted
        // like the road, to get its box there.
        MoxCart* cart = MoxCart::create();
        cart->setupInitialScale(window.height);
        std::vector<std::array<int, tracks>> danger(count);
        for (int i = 0; i < count; ++i) {
            for (int track = 0; track < tracks; ++track) {
                const float x = (i + 0.5f) * stretch;
                const Level28Tracks::Road road = level.course().roadAt(track, x);
                cart->setPosition(250 * unit, road.height);
                cart->setRotation(road.degrees);
                const Rect body = fullBoundingBox(cart);
                // Wider by a stretch on both sides, 10 units lower and 20 higher, so that near
                // misses count as touches too.
                const Rect wide{body.x - stretch, body.y - 10 * unit, body.width + 2 * stretch, body.height + 30 * unit};
                for (const Rect& monster : monsters)
                    danger[i][track] += touchCost * wide.intersects({(monster.origin() + Vec2{250 * unit - x, 0}) * 1.1f, monster.size() * 0.8f});
            }
        }
        return danger;
    }

    // Must stay above stretch, since members are initialised in the order of their declaration.
    const float unit = window.height / 1536;
    const float stretch = 50 * unit;
};

const bool isKnown = addPlayer<Level28Player>(40, {.longestRun = 90, .midPlay = 3.5f, .driftsOn = "Common-light"});

}
