/*
 * Traces a ray through a list of sprites and draws it as red segments. Each trace starts at the
 * emitter and follows the ray leg by leg: the obstacles are sorted by distance from the leg's
 * start, the first one struck ends the leg, and a mirror sends the trace on recursively. The
 * finished points are then held against the brain tiles. The winning state and the lit tiles are
 * set anew by each trace, so what callers read is the state of the last one.
 */
#include "levels/Level21/LaserBeam.h"

#include <optional>

namespace {

using Direction = LaserBeam::Direction;

bool goesRight(Direction direction) { return direction == LaserBeam::rightDown || direction == LaserBeam::rightUp; }
bool goesUp(Direction direction) { return direction == LaserBeam::rightUp || direction == LaserBeam::leftUp; }

Direction directionOf(bool right, bool up)
{
    if (up)
        return right ? LaserBeam::rightUp : LaserBeam::leftUp;
    return right ? LaserBeam::rightDown : LaserBeam::leftDown;
}

// Must be neither upright nor level: one divides by the difference in x, the other by the slope.
// Traced rays keep to this, as they start with a slope of -1 or -1.1 and go on with 1 or -1.
struct Line {
    Vec2 point;
    float slope;

    static Line through(Vec2 one, Vec2 other) { return {one, (other.y - one.y) / (other.x - one.x)}; }
    Vec2 atX(float x) const { return {x, point.y + slope * (x - point.x)}; }
    Vec2 atY(float y) const { return {point.x + (y - point.y) / slope, y}; }
};

/// As the ray meets it.
struct Obstacle {
    Vec2 middle;
    Size size;
    bool isMirror, isDoor;

    explicit Obstacle(const Sprite* sprite)
        : middle(sprite->position()), size(sprite->boundingBox().size()),
          isMirror(sprite->tag() != LaserBeam::doorTag && sprite->tag() != LaserBeam::wallTag), isDoor(sprite->tag() == LaserBeam::doorTag)
    {
        // With a height of 200, a door at y 30 gets its middle at 130, and a wall at y 700 gets it
        // at 600.
        if (!isMirror)                          // the door stands on its position, the wall hangs from it
            middle.y += (isDoor ? 0.5f : -0.5f) * size.height;
    }

    // The door's face lies inside its picture: at a width of 80 it is 20 left of the middle, not
    // 40.
    float left() const { return middle.x - (isDoor ? 0.25f : 0.5f) * size.width; }
    float right() const { return middle.x + 0.5f * size.width; }
    float top() const { return middle.y + 0.5f * size.height; }
    float bottom() const { return middle.y - 0.5f * size.height; }
    // A little more than half for mirrors, so a ray that just misses a corner is still reflected.
    // On a face 60 long, 33 points to either side count.
    float tolerance() const { return isMirror ? 0.55f : 0.5f; }    ///< to either side of a face's middle, in its lengths
};

struct Strike {
    Vec2 point;
    Direction onward;
};

/// On the side that faces the ray, or else on the top or the bottom. A mirror is touched in the middle of its face.
std::optional<Strike> strike(const Obstacle& obstacle, Direction direction, const Line& ray)
{
    const bool right = goesRight(direction), up = goesUp(direction);
    // Strictly ahead both ways. This also rules out the mirror that the ray has just left: the
    // faces it would be tested against lie behind the start.
    const auto isAhead = [&](Vec2 touch) {
        const Vec2 way = touch - ray.point;
        return (right ? way.x > 0 : way.x < 0) && (up ? way.y > 0 : way.y < 0);
    };

    const Vec2 onSide = ray.atX(right ? obstacle.left() : obstacle.right());
    const Vec2 sideTouch = obstacle.isMirror ? Vec2{onSide.x, obstacle.middle.y} : onSide;
    // The side has precedence when both faces would do. It turns the ray left or right and keeps
    // its way up or down; the end below does the opposite.
    if (std::abs(onSide.y - obstacle.middle.y) <= obstacle.tolerance() * obstacle.size.height && isAhead(sideTouch))
        return Strike{sideTouch, directionOf(!right, up)};

    const Vec2 onEnd = ray.atY(up ? obstacle.bottom() : obstacle.top());
    const Vec2 endTouch = obstacle.isMirror ? Vec2{obstacle.middle.x, onEnd.y} : onEnd;
    if (std::abs(onEnd.x - obstacle.middle.x) <= obstacle.tolerance() * obstacle.size.width && isAhead(endTouch))
        return Strike{endTouch, directionOf(right, !up)};
    return std::nullopt;
}

/// The leg is sampled point by point from its left end; one sample inside only grazes the box.
bool crosses(Vec2 from, Vec2 to, const Rect& box)
{
    const Line leg = Line::through(from, to);
    const float left = std::min(from.x, to.x);
    const float last = std::min(std::max(from.x, to.x), box.maxX());
    int inside = 0;
    // Begins at the last whole step that is not past the box. With the leg's left end at 10 and
    // the box from 25.5, the samples are at 25, 26 and 27; the first is outside, the others can
    // count.
    for (float x = left + std::max(0.0f, std::floor(box.minX() - left)); x <= last && inside < 2; ++x)
        inside += box.contains(leg.atX(x));
    return inside == 2;
}

}

bool LaserBeam::init()
{
    if (!Layer::init())
        return false;
    add(drawing = DrawNode::create());
    return true;
}

bool LaserBeam::isTabletWindow()
{
    return stage().windowSize() == Size{1024, 768} || stage().windowSize() == Size{2048, 1536};
}

// A tile that is not in the list changes nothing.
void LaserBeam::removeObstacleTile(const Sprite* tile)
{
    const auto found = std::ranges::find_if(obstacleTiles, [=](const Sprite* obstacle) { return obstacle == tile; });
    if (found != obstacleTiles.end())
        obstacleTiles.erase(found);
}

void LaserBeam::setBrainTile(Sprite* tile)
{
    if (std::ssize(brainTiles) < mostBrainTiles)
        brainTiles.push_back({tile, false});
}

void LaserBeam::drawBeam()
{
    Line ray{{0.105f * size().width, 0.869f * size().height}, -1};
    if (const Node* background = parent() ? parent()->child(backgroundTag) : nullptr) {
        const auto [width, height] = background->boundingBox().size();
        // In fractions of the background's drawn size, so the ray stays on the emitter however the
        // picture is scaled.
        ray = isTabletWindow() ? Line{background->position() + Vec2{-0.394f * width, 0.27f * height}, -1.1f}
                               : Line{background->position() + Vec2{-0.334f * width, 0.369f * height}, -1};
    }
    // Only endAtDoor sets it, so a beam that has left the gem would otherwise still win.
    winningState = false;
    beamPoints = getBeamPoints(rightDown, ray.point, ray.atY(0.1f * size().height), 0);
    setIfBrainCollectable();

    drawing->clear();
    for (size_t i = 1; i < beamPoints.size(); ++i)
        drawing->segment(beamPoints[i - 1], beamPoints[i], 5, {1, 0, 0, 0.2f + 0.6f * randomFraction()});
}

/// This leg and all that follow it.
std::vector<Vec2> LaserBeam::getBeamPoints(Direction direction, Vec2 start, Vec2 end, int depth)
{
    // Ends the recursion when mirrors form a circle. The beam then has 80 legs and 81 points.
    if (depth == mostLegs)
        return {start};
    // The loop takes the first obstacle that is struck, so the nearest must come first, and near
    // is measured from the start of this leg.
    adjustObstacleTiles(start);
    for (const Sprite* sprite : obstacleTiles) {
        const Obstacle obstacle(sprite);
        const std::optional<Strike> struck = strike(obstacle, direction, Line::through(start, end));
        if (!struck)
            continue;
        const auto [touch, onward] = *struck;
        if (!obstacle.isMirror)
            return {start, obstacle.isDoor ? endAtDoor(direction, touch) : touch};

        // Right and up, or left and down, rise with x and have slope 1; the other two directions
        // have -1.
        const Line reflected{touch, goesRight(onward) == goesUp(onward) ? 1.0f : -1.0f};
        // The call sorts the list that this loop walks through. That does no harm, because the
        // loop is left right after it.
        std::vector<Vec2> points = getBeamPoints(onward, touch, reflected.atY((goesUp(onward) ? 1 : 0.05f) * size().height), depth + 1);
        points.insert(points.begin(), start);
        return points;
    }
    return {start, end};
}

void LaserBeam::adjustObstacleTiles(Vec2 origin)
{
    // Stable, so obstacles equally far away keep their order from one trace to the next.
    std::ranges::stable_sort(obstacleTiles, {}, [=](const Sprite* sprite) { return Obstacle(sprite).middle.distance(origin); });
}

/// A ray that comes down from the right near the gem ends on it, and wins.
Vec2 LaserBeam::endAtDoor(Direction direction, Vec2 touch)
{
    if (!targetGem || direction != leftDown || touch.x <= 0.5f * size().width)
        return touch;
    const Size gem = targetGem->boundingBox().size();
    // Near means less than two gem heights: for a gem 60 high, less than 120 points above or below
    // its position.
    if (std::abs(touch.y - targetGem->position().y) >= 2 * gem.height)
        return touch;
    winningState = true;
    return targetGem->position() - Vec2{0, 0.28f * gem.width};
}

void LaserBeam::setIfBrainCollectable()
{
    for (auto& [tile, isLit] : brainTiles) {
        const Rect box = tile->boundingBox();
        isLit = false;
        for (size_t i = 1; i < beamPoints.size() && !isLit; ++i)
            isLit = crosses(beamPoints[i - 1], beamPoints[i], box);
    }
}
