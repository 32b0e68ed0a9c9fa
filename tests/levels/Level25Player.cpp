/*
 * Finds the taps for a rolling wheel by simulating it. The constructor turns the course into plain
 * boxes; think() then uses search() and step() to look for a chain of taps that hits nothing, and
 * keeps it as a plan with one Ball for each step. play() compares the front of the plan with the
 * real wheel, taps if it says so and removes it, so it has to run once a step. When the wheel
 * strays or the plan runs short, it thinks again from the wheel's real place.
 */
#include "levels/Level25/Level25.h"
#include "tests/levels/Player.h"

#include <set>

namespace {

/// The wheel as a player imagines it: a ball that flies in parabolas.
struct Ball {
    Vec2 place;
    float rise = 0;                             ///< points a second
    // Goes from 0 to 2, a jump from the road and one in the air, and back to 0 on a road.
    int jumps = 0;
    // 0 in the air. It counts on from the first touch, also through small bounces.
    int stepsOnRoad = 0;
    bool taps = false;                          ///< before the next step
};

/// Thinks five seconds ahead for the latest taps that get him through, and again when the wheel goes otherwise.
class Level25Player : public PlayerOf<Level25> {
public:
    Level25Player(desktop::Driver& driver, const Level25& level) : PlayerOf(driver, level)
    {
        for (const Node* node : level.course()->children()) {
            const Rect box = node->boundingBox();
            if (node->tag() == Level25::roadTag || look::pictureOf(node) == "Common-road-2w.png")
                course.push_back({Piece::road, box});
            else if (node->tag() == Level25::rockTag)
                course.push_back({Piece::rock, box});
            else if (node->tag() == Level25::caveTag)
                course.push_back({Piece::road, {box.x, 0, box.width, 0.32f * box.height}});
            else if (node->tag() == Level25::slimeTag)
                course.push_back({Piece::slime, part(fullBoundingBox(node), 0.25f, 0.1f, 0.5f, 1)});
            else if (node->tag() == Level25::monsterTag)
                course.push_back({Piece::monster, part({node->position(), fullBoundingBox(node).size()}, -0.1f, -0.05f, 0.1f, 0.1f)});
        }
    }

private:
    struct Piece {
        enum Kind { road, rock, slime, monster } kind;
        Rect box;
    };
    // All in steps. A tap is considered at every fourth step only, which keeps the search small.
    static constexpr int horizon = 300, stepsPerChoice = 4, stepsToSettle = 7;
    static constexpr float stepTime = Stage::stepTime, gravity = 24.8f * Level25::pointsPerMetre;

    static Rect part(const Rect& box, float x, float y, float width, float height)
    {
        return {box.x + x * box.width, box.y + y * box.height, width * box.width, height * box.height};
    }

    void play() override
    {
        if (level.isHintActive)
            return jump();
        // The rocket moves the wheel in its own way, so the old plan is worthless afterwards.
        if (level.isRocketActive || level.isDecided())
            return plan.clear();
        const bool isOnPlan = !plan.empty() && plan.front().place.distance(wheel->position()) < 0.012f * window.height;
        // Thinks again when fewer than 180 of the 300 steps are left, unless the plan already
        // reaches the goal.
        const bool isAtItsEnd = plan.size() < 0.6f * horizon && (plan.empty() || plan.back().place.x < goal);
        // The counter goes down only when a new plan is needed. After a success it stays below 0,
        // so the next need is met at once; after a failure six such steps are let pass first.
        if ((!isOnPlan || isAtItsEnd) && --stepsToRetry < 0)
            think();
        if (plan.empty())
            return;
        if (plan.front().taps)
            jump();
        plan.pop_front();
    }

    void playToLose() override
    {
        if (level.isHintActive)
            jump();
    }

    void jump() { tap({0.5f * window.width, 0.5f * window.height}); }

    /// With room to spare if there is any. Without a way, he keeps to his old plan or tries a last jump.
    void think()
    {
        // The steps on the road are not known from the level, so they start at 0 and the ball has
        // to settle first.
        const Ball now{wheel->position(), level.wheelVelocity().y, level.jumpsMade()};
        near.clear();
        for (const Piece& piece : course)
            if (piece.box.maxX() > now.place.x - 2 * radius && piece.box.minX() < now.place.x + 3.5f * window.width)
                near.push_back(piece);
        // Shares of the window's height kept free around the wheel: in a window 640 high 16, then
        // about 5, then 0 points. The last one even allows 6.4 points of overlap.
        for (const float share : {0.025f, 0.008f, 0.0f, -0.01f}) {
            margin = share * window.height;
            // A place without a way at a wide margin may have one at a narrower margin, so nothing
            // is carried over.
            deadEnds.clear();
            std::deque<Ball> way;
            if (search(now, way)) {
                plan = way;
                return;
            }
        }
        stepsToRetry = 6;
        if (plan.empty())
            jump();
    }

    bool search(const Ball& start, std::deque<Ball>& way)
    {
        const bool isSettled = start.stepsOnRoad >= stepsToSettle;
        // A way may not end in mid-air, since the crash could come right after the last step. It
        // goes on past the horizon until the ball has settled.
        if (start.place.x >= goal || (way.size() >= horizon && isSettled))
            return true;
        const float stride = speedOf(start) * stepsPerChoice * stepTime;
        // Only settled balls are noted, as place and speed say all about them; in the air the rise
        // would count too. The values are cut to whole numbers, so places within half a stride are
        // one: with a stride of 40, x = 100 and x = 119 both give 5. The first visit is noted and
        // goes on, later ones end here.
        if (isSettled && !deadEnds.emplace(stride, 2 * start.place.x / stride, start.place.y / radius).second)
            return false;
        // Trying to wait first is what makes the taps as late as possible.
        for (const bool taps : {false, true}) {
            // No tap after two jumps, none while an air jump is being cancelled by the road, and
            // none right now if the last touch is still going on.
            if (taps && (start.jumps > 1 || (start.jumps == 1 && start.stepsOnRoad > 0) || (way.empty() && isBusy())))
                break;
            const size_t length = way.size();
            Ball ball = start;
            ball.taps = taps;
            bool isAlive = true;
            for (int i = 0; i < stepsPerChoice && isAlive; ++i) {
                // Stored before its step, so each entry says where the wheel should be before the
                // tap. step() clears the tap, so of the four only the first can have one.
                way.push_back(ball);
                isAlive = step(ball);
            }
            if (isAlive && search(ball, way))
                return true;
            // Takes back what this choice and everything after it have added, before the next one
            // is tried.
            way.resize(length);
        }
        return false;
    }

    /// False when it hits something, or falls.
    bool step(Ball& ball) const
    {
        if (std::exchange(ball.taps, false)) {
            const bool leaps = ball.jumps == 1 && isAtARock(ball.place, radius);
            if (ball.jumps == 1 && leaps != isAtARock(ball.place, 1.42f * radius))
                return false;                   // how the wheel is turned would decide
            const float impulse = (leaps ? 2 : 1) * level.jumpImpulse(ball.jumps);
            // A jump from the road starts from rest, but one in the air adds to the present rise,
            // so it gains less the faster the ball is falling.
            ball.rise = (ball.jumps == 0 ? 0 : ball.rise) + impulse / level.wheelMass() * Level25::pointsPerMetre;
            ++ball.jumps;
            ball.stepsOnRoad = 0;
        }
        const float lastY = ball.place.y;
        ball.rise -= gravity * stepTime;
        // Uses the rise that gravity has already changed in this step. Swapping the two lines
        // would shift each flight a little, and the wheel would leave its plan.
        ball.place += Vec2{speedOf(ball), ball.rise} * stepTime;
        if (ball.place.y > window.height - radius) {
            ball.place.y = window.height - radius;
            ball.rise *= -0.2f;
        }

        ball.stepsOnRoad += ball.stepsOnRoad > 0;
        const auto [x, y] = ball.place;
        for (const auto& [kind, box] : near) {
            if (x < box.minX() - 2 * radius || x > box.maxX() + 2 * radius)
                continue;
            if (kind == Piece::road && ball.jumps == 2 && y > box.midY() && box.intersects(around(ball.place, radius)))
                ball.jumps = 0;                 // the box's corner is enough to end an air jump
            const float rest = box.maxY() + radius;
            // It lands only if it was above the road before the step, with 4 points of tolerance.
            // A ball from below or from the front is not lifted up; hits() treats it as a crash.
            if (kind == Piece::road && lastY > rest - 4 && x >= box.minX() && x <= box.maxX() && y <= rest) {
                ball.place.y = rest;
                // Faster than a metre a second it bounces with a fifth of its speed, slower it
                // stays down.
                ball.rise = ball.rise < -Level25::pointsPerMetre ? -0.2f * ball.rise : 0;
                ball.stepsOnRoad = std::max(ball.stepsOnRoad, 1);
            }
        }
        // Falling this fast it has rolled off an edge, so the count starts again at the next road.
        if (ball.rise < -0.35f * window.height)
            ball.stepsOnRoad = 0;
        if (ball.stepsOnRoad >= stepsToSettle)
            ball.jumps = 0;
        // Below half a radius it has fallen through a gap.
        return ball.place.y > 0.5f * radius && std::ranges::none_of(near, [&](const Piece& piece) { return hits(ball, piece); });
    }

    /// With its front over a ground rock and its middle below the peak, an air jump is twice as strong.
    bool isAtARock(Vec2 place, float reach) const
    {
        return std::ranges::any_of(near, [&](const Piece& piece) {
            const Rect& box = piece.box;
            const bool isGroundRock = piece.kind == Piece::rock && box.y < window.height / 2;
            return isGroundRock && place.x + reach >= box.minX() && place.x + reach <= box.maxX() && place.y < box.maxY();
        });
    }

    float speedOf(const Ball& ball) const
    {
        const Rect box = around(ball.place + Vec2{0, 0.25f * radius}, 1.25f * radius);
        const bool isBraked = std::ranges::any_of(near, [&](const Piece& piece) { return piece.kind == Piece::slime && piece.box.intersects(box); });
        // In metres a second, scaled to the window's width. Slime comes before slow motion, which
        // slows the wheel only while it has not jumped.
        return (isBraked ? 2 : level.isSlowMotionActive && ball.jumps == 0 ? 4 : 15) * Level25::pointsPerMetre * window.width / 1136;
    }

    bool hits(const Ball& ball, const Piece& piece) const
    {
        const auto [x, y] = ball.place;
        const Rect& box = piece.box;
        if (piece.kind == Piece::slime || x < box.minX() - 2 * radius || x > box.maxX() + 2 * radius)
            return false;
        if (piece.kind == Piece::monster)
            return box.intersects(around(ball.place, 1.42f * radius + margin));     // the wheel's box at its largest
        if (piece.kind == Piece::rock) {
            const bool hangs = box.y > window.height / 2;
            const Vec2 peak{box.midX(), hangs ? box.minY() : box.maxY()};
            const Vec2 foot{x < peak.x ? box.minX() : box.maxX(), hangs ? box.maxY() : box.minY()};
            const Vec2 side = foot - peak, offset = ball.place - peak;
            // The rock is a triangle, and this is the point of its side nearest to the ball, from
            // 0 at the peak to 1 at the foot. With a side of (50, -100) and an offset of (50, 0)
            // it is 2500 / 12500 = 0.2, so the point is (10, -20) from the peak and about 45
            // points away.
            const float along = std::clamp((offset.x * side.x + offset.y * side.y) / (side.x * side.x + side.y * side.y), 0.0f, 1.0f);
            return offset.distance(side * along) < radius + margin;
        }
        // A ball that rolls at full height towards the next piece of road is already over it, or
        // each joint would count as a wall.
        const bool isOverIt = y > box.maxY() && (x >= box.minX() || (ball.stepsOnRoad > 0 && y > box.maxY() + radius - 1));
        const Vec2 nearest{std::clamp(x, box.minX(), box.maxX()), std::clamp(y, box.minY(), box.maxY())};
        // On a road the margin is left out, because the ball rests exactly one radius above it.
        return !isOverIt && ball.place.distance(nearest) < radius + (ball.stepsOnRoad > 0 ? 0 : margin);
    }

    static Rect around(Vec2 place, float reach) { return {place.x - reach, place.y - reach, 2 * reach, 2 * reach}; }

    const Node* wheel = level.course()->child(Level25::wheelTag);
    // Has to stay before goal, whose initial value needs it: members are set in the order of their
    // declaration.
    const float radius = 0.11f * window.height;
    const float goal = level.course()->child(Level25::caveTag)->position().x - radius;
    std::vector<Piece> course, near;
    std::deque<Ball> plan;                      ///< one for each step from now on
    std::set<std::tuple<int, int, int>> deadEnds;   ///< places on a road from which no way was found
    // Set by think() before each search and read by hits(); below 0 it allows an overlap.
    float margin = 0;
    int stepsToRetry = 0;
};

const bool isKnown = addPlayer<Level25Player>(29, {.longestRun = 150, .moreWindows = {{1136, 640}, {2048, 1536}, {2560, 1600}}});

}
