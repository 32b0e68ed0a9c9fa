#pragma once

#include "engine/draw/Sprite.h"

#include <map>
#include <string>
#include <vector>

namespace engine {

/// One object of a map's object group. Its place is its lower-left corner in the map's points, y up.
struct MapObject {
    std::string name;
    std::string type;
    Rect box;
    std::vector<Vec2> points;                   ///< a polyline's, relative to the place, y down as stored
    std::map<std::string, std::string> properties;

    /// "name", "type", "x", "y", "width", "height" or a property as a number; a missing one reads 0.
    float number(const std::string& key) const;
    std::string text(const std::string& key) const; ///< a missing one is empty
};

/// A tiled map from a file, its layers drawn in their order. The node has the map's size.
class TiledMap : public Node {
public:
    static TiledMap* create(const std::string& file) { return make<TiledMap>(file); }   ///< null when missing or damaged
    bool init(const std::string& file);

    Size mapSize() const { return tiles; }      ///< in tiles
    Size tileSize() const { return tile; }
    /// In the order stored; empty when there is no such group.
    const std::vector<MapObject>& objects(const std::string& group) const;
    /// A layer of tiles, or null. Its children are the tiles' sprites.
    Node* layer(const std::string& name) const;
    /// A tile's sprite by column and row, counted from the upper-left corner, or null.
    Sprite* tileAt(const std::string& layer, int column, int row) const;

private:
    Size tiles;
    Size tile;
    std::map<std::string, std::vector<MapObject>> groups;
};

}
