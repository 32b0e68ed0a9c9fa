/*
 * Steers the bird by tilt along the level's waypoints to the mother bird. Each call of play finds
 * the leg of the path nearest to the bird, sets a goal 1.8 % of the window's width further on, and
 * leans 0.25 towards it. While the bird is on the branch to a brain, that brain is the goal
 * instead.
 */
#include "levels/Level12/Level12.h"
#include "tests/levels/Player.h"

namespace {

/// Leans towards a point a little further along the path, walks into the dead ends, and taps the pink pad.
class Level12Player : public PlayerOf<Level12> {
public:
    Level12Player(desktop::Driver& driver, const Level12& level) : PlayerOf(driver, level)
    {
        for (int number = 1; number <= 11; ++number)
            path.push_back(level.waypoint(number));
        path.push_back(level.motherBird->position());
    }

private:
    void play() override
    {
        if (level.pinkPad->child(Level12::padBrainTag))
            tap(level.pinkPad->position());
        lean((goal() - level.babyBird->position()).normalized() * 0.25f);
    }

    void playToLose() override { lean({0, 0.3f}); }

    /// He holds the phone level at first, while the level takes its neutral tilt.
    void lean(Vec2 way) { ++steps < 4 ? tilt(0) : tilt(way.x, way.y); }

    Vec2 goal() const
    {
        const Vec2 bird = level.babyBird->position();
        const float reach = 0.018f * window.width;
        // The number is the waypoint where the branch leaves; path[0] is the start, so waypoint n
        // is path[n].
        for (const auto& [tag, fork] : {std::pair{Level12::firstBrainTag, 9}, {Level12::secondBrainTag, 5}}) {
            const Node* brain = level.child(tag);
            if (brain && bird.distance(nearestOn(path[fork], brain->position())) < reach)
                return brain->position();
        }

        size_t leg = 1;
        // At a corner two legs are equally near; <= picks the later one, so the bird moves on.
        for (size_t i = 2; i < path.size(); ++i)
            if (bird.distance(nearestOn(path[i - 1], path[i])) <= bird.distance(nearestOn(path[leg - 1], path[leg])))
                leg = i;
        const Vec2 foot = nearestOn(path[leg - 1], path[leg]);
        // In a window 1334 wide the reach is 24 points: 10 before a corner, the goal lies 14 into
        // the next leg.
        const float beyond = reach - foot.distance(path[leg]);
        if (beyond > 0 && leg + 1 < path.size())
            return path[leg] + (path[leg + 1] - path[leg]).normalized() * beyond;
        return foot + (path[leg] - foot).normalized() * reach;
    }

    /// To the bird, between two points.
    Vec2 nearestOn(Vec2 from, Vec2 to) const
    {
        const Vec2 way = (to - from).normalized(), bird = level.babyBird->position() - from;
        return from + way * std::clamp(bird.x * way.x + bird.y * way.y, 0.0f, from.distance(to));
    }

    std::vector<Vec2> path = {{0.1f * window.width, 0.75f * window.height}};
    int steps = 0;
};

const bool isKnown = addPlayer<Level12Player>(18, {.moreWindows = {{2400, 1080}}, .takesAllBrains = true});

}
