#pragma once

#include "engine/draw/Renderer.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

/// The tiles of one picture, numbered row by row from `first`.
struct Tileset {
    uint32_t first = 0;
    Size tile;
    float margin = 0;                           ///< around the whole picture
    float spacing = 0;                          ///< between its tiles
    Kept<Texture> texture;                      ///< null when there is none: its tiles stay empty
    int columns = 1;
};

/// A map's layer of tiles. It draws them itself: a map has thousands.
class TileLayer : public Node {
public:
    /// `cells` row by row from the upper-left one; 0 is empty.
    static TileLayer* create(int columns, Size cell, std::vector<uint32_t> cells, std::shared_ptr<std::vector<Tileset>> sets)
    {
        return make<TileLayer>(columns, cell, std::move(cells), std::move(sets));
    }
    bool init(int columns, Size cell, std::vector<uint32_t> cells, std::shared_ptr<std::vector<Tileset>> sets);

protected:
    void draw(Renderer& renderer, const Transform& world) override;

private:
    void drawTile(Renderer& renderer, const Transform& world, int column, int row, Vertex look);

    int columns = 0;
    int rows = 0;
    Size cell;
    std::vector<uint32_t> cells;
    std::shared_ptr<std::vector<Tileset>> sets;
};

}
