/*
 * Draws a grid of tiles as a single node. `draw` works out which columns and rows the renderer's
 * view can touch, and `drawTile` makes a textured quad of each cell there that has a picture. A
 * cell's number holds the tile in its low bits and its mirroring in the highest ones. The sets are
 * shared and looked up while drawing, so those appended after `init` count too.
 */
#include "engine/map/TileLayer.h"

#include <algorithm>

namespace engine {

namespace {

// How a single tile is turned stands in its number's highest bits.
constexpr uint32_t mirroredX = 1u << 31;
constexpr uint32_t mirroredY = 1u << 30;
constexpr uint32_t axesSwapped = 1u << 29;
// Covers the three flags and bit 28, which is dropped from the number as well and changes nothing
// in the drawing.
constexpr uint32_t turns = 15u << 28;

/// The set that a tile's number belongs to, or null. Sets stand in the order of their numbers.
const Tileset* setOf(const std::vector<Tileset>& sets, uint32_t number)
{
    // Searched from the end: with sets starting at 1 and 101, number 150 finds the second and
    // number 100 the first.
    const auto set = std::find_if(sets.rbegin(), sets.rend(), [&](const Tileset& set) { return set.first <= number; });
    return set != sets.rend() && set->texture ? &*set : nullptr;
}

}

bool TileLayer::init(int newColumns, Size newCell, std::vector<uint32_t> newCells, std::shared_ptr<std::vector<Tileset>> newSets)
{
    columns = newColumns;
    // `columns` must not be 0. An incomplete last row is not counted.
    rows = static_cast<int>(newCells.size()) / columns;
    cell = newCell;
    cells = std::move(newCells);
    sets = std::move(newSets);
    setSize({cell.width * static_cast<float>(columns), cell.height * static_cast<float>(rows)});
    return true;
}

void TileLayer::draw(Renderer& renderer, const Transform& world)
{
    Vertex look;
    look.alpha = renderer.shownOpacity(*this);
    if (look.alpha == 0)
        return;
    const Color color = renderer.shownColor(*this);
    look.red = color.red;
    look.green = color.green;
    look.blue = color.blue;

    // Only the cells in sight. A set's tiles may be larger than a cell: they reach out to the right and up.
    Size largest = cell;
    for (const Tileset& set : *sets)
        largest = {std::max(largest.width, set.tile.width), std::max(largest.height, set.tile.height)};
    // The view is taken back into the layer's own coordinates, so moving, scaling or turning the
    // map needs no further care.
    const Rect seen = world.inverted().apply(renderer.view());
    const auto cellAt = [](float place, float side, int count) {
        return static_cast<int>(std::max(0.0f, std::min(place / side, static_cast<float>(count - 1))));
    };
    // With cells 32 wide, tiles 64 wide and a view from x 100, this starts at column 1; the tile
    // in column 2 spans 64 to 128 and is still partly seen.
    const int left = cellAt(seen.minX() - largest.width, cell.width, columns);
    const int right = cellAt(seen.maxX(), cell.width, columns);
    // Rows count down from the top while y goes up, so the view's upper edge gives the first row.
    const int top = cellAt(size().height - seen.maxY(), cell.height, rows);
    const int bottom = cellAt(size().height - seen.minY() + largest.height, cell.height, rows);
    for (int row = top; row <= bottom; ++row)
        for (int column = left; column <= right; ++column)
            drawTile(renderer, world, column, row, look);
}

void TileLayer::drawTile(Renderer& renderer, const Transform& world, int column, int row, Vertex look)
{
    const uint32_t number = cells[static_cast<size_t>(row) * columns + column];
    const uint32_t plain = number & ~turns;
    const Tileset* set = plain ? setOf(*sets, plain) : nullptr;
    if (!set)
        return;
    // In a set that starts at 101 with 4 columns, number 107 has index 6: column 2, row 1 of the
    // picture.
    const int index = static_cast<int>(plain - set->first);
    const Size picture = set->texture->size();
    const Vec2 part{set->margin + static_cast<float>(index % set->columns) * (set->tile.width + set->spacing),
                    set->margin + static_cast<float>(index / set->columns) * (set->tile.height + set->spacing)};
    // A number beyond the picture's last full row draws nothing.
    if (part.y + set->tile.height > picture.height)
        return;
    const Vec2 place{static_cast<float>(column) * cell.width, static_cast<float>(rows - 1 - row) * cell.height};
    const auto corner = [&](float right, float down) {
        Vertex vertex = look;
        // The point is fixed before the flags change `right` and `down`, so the quad stays in
        // place and only its picture turns. Mirroring must come before the swap: with `mirroredX`
        // and `axesSwapped`, the upper-left corner (0, 0) becomes (1, 0) and then (0, 1), the
        // picture's lower left, which is a quarter turn clockwise.
        vertex.point = world.apply(place + Vec2{right * set->tile.width, (1 - down) * set->tile.height});
        if (number & mirroredX)
            right = 1 - right;
        if (number & mirroredY)
            down = 1 - down;
        if (number & axesSwapped)
            std::swap(right, down);
        vertex.u = (part.x + right * set->tile.width) / picture.width;
        vertex.v = (part.y + down * set->tile.height) / picture.height;
        return vertex;
    };
    const Vertex corners[4] = {corner(0, 1), corner(1, 1), corner(0, 0), corner(1, 0)};
    renderer.quad({set->texture}, corners);
}

}
