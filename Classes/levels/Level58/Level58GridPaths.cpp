#include "levels/Level58/Level58Grid.h"

/// A random staircase, on which no monster will stand.
void Level58Grid::createPath(Vec2 start, Vec2 end)
{
    const Vec2 way = end - start;
    std::vector<Vec2> steps(static_cast<size_t>(std::abs(way.y)), {0, way.y > 0 ? 1.0f : -1.0f});
    steps.insert(steps.end(), static_cast<size_t>(std::abs(way.x)), {way.x > 0 ? 1.0f : -1.0f, 0});
    reservedPathTiles.push_back(start);
    for (size_t i = 0; i < steps.size(); ++i) {
        std::swap(steps[i], steps[i + randomNumber() % (steps.size() - i)]);
        reservedPathTiles.push_back(reservedPathTiles.back() + steps[i]);
    }
}

bool Level58Grid::pathExists(Vec2 cell) const
{
    return std::ranges::count(reservedPathTiles, cell) > 0;
}

/// Mox may have walled himself in by walking over a monster: then he goes back that way.
std::deque<Vec2> Level58Grid::findPath(Vec2 start, Vec2 end)
{
    const std::deque<Vec2> path = search(start, end, false);
    return !path.empty() && path.back() == end ? path : search(start, end, true);
}

/// Steps cost nothing: it always goes on from the cell nearest to the end, and of two such from the one found later.
std::deque<Vec2> Level58Grid::search(Vec2 start, Vec2 end, bool crossesDisarmed)
{
    const auto distanceToEnd = [=](const Level58GridTile* tile) { return std::abs(end.x - tile->gridPos.x) + std::abs(end.y - tile->gridPos.y); };
    const auto mayEnter = [&](Vec2 cell) { return isActive(cell) && (crossesDisarmed ? !monsterExists(cell) : tileAt(cell)->walkable); };

    Level58GridTile* current = tileAt(start);
    std::vector<Level58GridTile*> open{current}, found{current};
    while (!open.empty()) {
        current = *std::ranges::min_element(open.rbegin(), open.rend(), {}, distanceToEnd);
        if (current->gridPos == end)
            break;
        std::erase(open, current);
        for (const Vec2 step : {Vec2{-1, 0}, Vec2{0, -1}, Vec2{0, 1}, Vec2{1, 0}}) {
            const Vec2 cell = current->gridPos + step;
            if (!mayEnter(cell) || std::ranges::count(found, tileAt(cell)) > 0)
                continue;
            tileAt(cell)->parentTile = current;
            open.push_back(tileAt(cell));
            found.push_back(tileAt(cell));
        }
    }

    std::deque<Vec2> path;
    for (; current->gridPos != start; current = current->parentTile)
        path.push_front(current->gridPos);
    return path;
}
