#pragma once

#include "engine/node/Node.h"

#include <map>
#include <string>
#include <vector>

namespace pugi { class xml_node; }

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

struct MapGroup {
    std::string name;
    std::vector<MapObject> objects;             ///< in the order stored
};

/// A tiled map from a file, its layers drawn in their order. The node has the map's size.
class TiledMap : public Node {
public:
    static TiledMap* create(const std::string& file) { return make<TiledMap>(file); }   ///< null when missing or damaged
    bool init(const std::string& file);

    Size tileSize() const { return tile; }
    /// All groups, in the order stored.
    const std::vector<MapGroup>& groups() const { return objectGroups; }
    /// A group's objects; none when there is no such group.
    const std::vector<MapObject>& objects(const std::string& group) const;
    /// An object by its name; an empty one when it is missing.
    const MapObject& object(const std::string& group, const std::string& name) const;
    /// A layer of tiles, to show or hide, or null.
    Node* layer(const std::string& name) const { return child(name); }
    /// A tile's lower-left corner in the map's points, by column and row from the upper-left corner.
    Vec2 tilePlace(int column, int row) const;

private:
    bool read(const pugi::xml_node& map, const std::string& file);
    MapObject readObject(const pugi::xml_node& object) const;

    Size tiles;                                 ///< how many across and up
    Size tile;
    std::vector<MapGroup> objectGroups;
};

}
