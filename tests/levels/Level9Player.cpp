/*
 * Steers the snake by taps, as a player would. Whenever it is on a grid point or a hint is active,
 * the player ranks the possible ways by their distance to the goal and takes the first that a
 * search finds open for 14 more cells. Between grid points it taps pads instead, if there is time.
 * The trail holds the cells of the body and grows and shrinks with the search.
 */
#include "levels/Level9/Level9.h"
#include "tests/levels/Player.h"

namespace {

constexpr float cell = Level9Snake::cell;

/// At each grid point he takes the way that leads nearest to the coin or the brain, among those that go on for a while.
class Level9Player : public PlayerOf<Level9> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr int foresight = 14;        // cells

    void play() override
    {
        if (level.isDecided() || level.isRocketActive)
            return;
        const Level9Snake& snake = *level.snake;
        const bool hasTimeForAPad = snake.headPosition().distance(nextGridPoint(snake.segments().front())) >= cell / 2;
        if (level.isHintActive || snake.isOnGridPoint())
            steer(snake);
        else if (hasTimeForAPad)
            tapPads();
    }

    // Without steering, the snake runs on until it loses. Only a hint needs a tap to go on.
    void playToLose() override
    {
        if (level.isHintActive)
            play();
    }

    void steer(const Level9Snake& snake)
    {
        trail.clear();
        for (const Level9SnakeSegment& segment : snake.segments())
            trail.insert(trail.begin(), nextGridPoint(segment));
        const Vec2 head = trail.back(), goal = target();
        const Vec2 heading = Level9Snake::unit(snake.segments().front().getDirection());

        // The way back isn't among them. Straight on comes first, and the stable sort keeps it
        // there when distances are equal.
        std::vector<Vec2> ways = {heading, {heading.y, heading.x}, {-heading.y, -heading.x}};
        // Going straight on means not to tap, which works only while no other turn is requested
        // and no hint waits for a tap.
        const bool mustTurn = level.isHintActive || Level9Snake::unit(snake.requestedDirection) != heading;
        if (mustTurn)
            ways.erase(ways.begin());
        std::ranges::stable_sort(ways, {}, [&](Vec2 way) { return goal.distance(head + way * cell); });
        const auto safe = std::ranges::find_if(ways, [&](Vec2 way) { return goesOn(way, foresight); });
        const Vec2 way = safe != ways.end() ? *safe : ways.front();
        if (way != heading)                     // where no pad floats
            tap(way.x != 0 ? Vec2{head.x + way.x, 0.75f * window.height} : Vec2{0.75f * window.width, head.y + way.y});
    }

    /// Whether the snake, two segments longer, survives so many cells that begin this way.
    bool goesOn(Vec2 way, int cells)
    {
        const Vec2 head = trail.back() + way * cell;
        if (level.isInEdgeZone(head) && !level.isInEdgeZone(trail.back()))
            return false;
        const int size = std::ssize(trail);
        // The fourth cell behind the head belongs to the fifth segment, the first one that can be
        // hit. Diagonal neighbours, 1.41 cells apart, count as a hit, while two cells are far
        // enough.
        for (int behind = 4; behind <= std::min(size, level.snake->length() + 1); ++behind)
            if (head.distance(trail[size - behind]) < 1.5f * cell)
                return false;
        if (cells == 0)
            return !level.isInEdgeZone(head);
        trail.push_back(head);
        const bool isOpen = goesOn(way, cells - 1) || goesOn({way.y, way.x}, cells - 1) || goesOn({-way.y, -way.x}, cells - 1);
        trail.pop_back();
        return isOpen;
    }

    Vec2 target() const
    {
        if (const Node* brain = level.child(Level9::brainTag))
            return fullBoundingBox(brain).origin();
        return level.coin->isVisible() ? level.coin->position() : Vec2{window.width, window.height} / 2;
    }

    void tapPads()
    {
        for (const Node* pad : level.children())
            if (pad->tag() == Level9::padTag && pad->childCount() > 0 && Rect({}, window).contains(pad->position()))
                tap(pad->position());
    }

    static Vec2 nextGridPoint(const Level9SnakeSegment& segment)
    {
        // Just under half a cell is added, so that a segment on a grid point keeps that point: 3 +
        // 0.49 rounds to 3, but 3.25 + 0.49 to 4.
        const Vec2 cells = (segment.position() - Level9Snake::gridOrigin) / cell + Level9Snake::unit(segment.getDirection()) * 0.49f;
        return Level9Snake::gridOrigin + Vec2{std::round(cells.x), std::round(cells.y)} * cell;
    }

    std::vector<Vec2> trail;                    ///< the grid points of the head's way, the latest last
};

const bool isKnown = addPlayer<Level9Player>(15, {
    .midPlay = 5,
    .takesAllBrains = true,
    .coinsPickedUp = [](const GVLevel& level) { return static_cast<const Level9&>(level).coinsCollected; },
});

}
