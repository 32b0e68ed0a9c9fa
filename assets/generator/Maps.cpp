/*
 * Writes tiled maps as XML from entries of the tables. Each entry becomes a job; when it runs, a
 * MapFile builds the document in memory, command by command, and saves it at the end. run()
 * repeats loops, fills in formulas and chooses between layers, groups and objects. Layers add the
 * tile sets they need on first use, and objects go into the group opened last, so the order of
 * commands matters.
 */
#include "Makers.h"

#include <pugixml.hpp>

namespace {

/// A tiled map in the making.
class MapFile {
public:
    MapFile(const Workplace& place, const Entry& entry) : place(place), entry(entry)
    {
        const auto& words = entry.head.words;
        columns = std::stoi(words[2]), rows = std::stoi(words[3]);
        tileWidth = std::stoi(words[4]), tileHeight = std::stoi(words[5]);
        root = document.append_child("map");
        root.append_attribute("version") = "1.0";
        root.append_attribute("orientation") = "orthogonal";
        root.append_attribute("renderorder") = "right-down";
        setBox(root, columns, rows);
        root.append_attribute("tilewidth") = tileWidth;
        root.append_attribute("tileheight") = tileHeight;
    }

    void make()
    {
        for (const Command& command : entry.body) {
            // Errors that evaluate() throws know only the formula, so they are passed to the
            // command's fail(). A TableError goes through unchanged.
            try {
                run(command, command.words, {});
            } catch (const TableError&) {
                throw;
            } catch (const std::runtime_error& error) {
                command.fail(error.what());
            }
        }
        if (!document.save_file(place.file(unquoted(entry.head.words[1])).c_str(), " "))
            entry.head.fail("cannot write it");
    }

private:
    using Options = std::map<std::string, std::string>;

    void run(const Command& command, std::vector<std::string> words, const Scope& scope)
    {
        // Has to come before the words are filled in, because the repeated words may use names
        // that exist only in the inner scope. Loops within loops come back here through the
        // lambda.
        if (words.front() == "for")
            return repeat(command, words, scope, [&](const auto& repeated, const Scope& inner) { run(command, repeated, inner); });
        for (std::string& word : words)
            word = fillIn(word, scope);
        const Options options = takeOptions(words);
        if (words.size() >= 2 && words[0] == "layer")
            addLayer(command, words);
        else if (words.size() == 2 && words[0] == "objects")
            addGroup(words[1]);
        else if (group && words.size() >= 6 && words.size() % 2 == 0 && words[0] == "polyline")
            addPolyline({words.begin() + 1, words.end()}, options, scope);
        else if (group && (words.size() == 3 || words.size() == 5) && words[0] != "polyline")
            addObject(words, options, scope);
        else
            command.fail("a map holds: layer NAME [PICTURE [FIRST-ROW LAST-ROW]], objects NAME, "
                         "and objects: NAME X Y [WIDTH HEIGHT] or polyline NAME X Y X Y ...");
    }

    static void setBox(pugi::xml_node node, double width, double height)
    {
        node.append_attribute("width") = plain(width).c_str();
        node.append_attribute("height") = plain(height).c_str();
    }

    /// The number of a picture's first tile. Every picture is one set of tiles.
    int firstTile(const Command& command, const std::string& name)
    {
        // A picture used by several layers gets its set of tiles only once.
        if (const auto known = firstTiles.find(name); known != firstTiles.end())
            return known->second;
        const Picture* picture = place.tables.picture(name);
        if (!picture)
            command.fail("unknown picture \"" + name + "\"");
        // Every set therefore holds exactly columns * rows tiles, which the numbering below relies
        // on.
        if (picture->width != columns * tileWidth || picture->height != rows * tileHeight)
            command.fail("\"" + name + "\" must have the size of the map");
        // Numbers start at 1 because 0 stands for an empty cell. On a map of 10 x 5 tiles the
        // first picture starts at 1, the second at 51 and the third at 101.
        const int first = static_cast<int>(firstTiles.size()) * columns * rows + 1;
        // Layers may already be in the document, but the sets have to stand before them and in the
        // order of their numbers: the first goes to the very front, each later one behind its
        // predecessor.
        pugi::xml_node set = lastSet ? root.insert_child_after("tileset", lastSet) : root.prepend_child("tileset");
        set.append_attribute("firstgid") = first;
        set.append_attribute("name") = name.substr(0, name.rfind('.')).c_str();
        set.append_attribute("tilewidth") = tileWidth;
        set.append_attribute("tileheight") = tileHeight;
        const pugi::xml_node image = set.append_child("image");
        // The copy is a second handle to the same node, needed because `image` is const.
        pugi::xml_node(image).append_attribute("source") = name.c_str();
        setBox(image, picture->width, picture->height);
        lastSet = set;
        return firstTiles[name] = first;
    }

    /// Shows a picture of the map's size cut into tiles, or some of its rows; without a picture the layer is empty.
    void addLayer(const Command& command, const std::vector<std::string>& words)
    {
        const int first = words.size() > 2 ? firstTile(command, unquoted(words[2])) : 0;
        // Rows count from 0 and both ends are included: "1 2" fills the second and third row.
        // Without them the picture fills the whole layer.
        const int top = words.size() > 3 ? std::stoi(words[3]) : 0, bottom = words.size() > 4 ? std::stoi(words[4]) : rows - 1;
        std::string tiles = "\n";
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column) {
                const bool isFilled = first && row >= top && row <= bottom;
                // The tile belongs to the cell's own place in the picture, so chosen rows are not
                // shifted. With a first tile of 51 and 10 columns, row 2, column 3 gets 51 + 20 +
                // 3 = 74.
                tiles += std::to_string(isFilled ? first + row * columns + column : 0) + ",";
            }
            tiles += "\n";
        }
        // The text ends in a comma and a line break; this takes away that last comma, since no
        // value follows it.
        tiles.erase(tiles.size() - 2, 1);
        pugi::xml_node layer = root.append_child("layer");
        layer.append_attribute("name") = words[1].c_str();
        setBox(layer, columns, rows);
        pugi::xml_node data = layer.append_child("data");
        data.append_attribute("encoding") = "csv";
        data.text() = tiles.c_str();
    }

    void addGroup(const std::string& name)
    {
        // Later objects go here until the next group is opened.
        group = root.append_child("objectgroup");
        group.append_attribute("name") = name.c_str();
    }

    /// NAME X Y [WIDTH HEIGHT] [type=TYPE] [PROPERTY=VALUE ...], from the map's upper-left corner
    pugi::xml_node addObject(const std::vector<std::string>& words, Options options, const Scope& scope)
    {
        pugi::xml_node object = group.append_child("object");
        // Counted through all groups, so an id is unique within the map.
        object.append_attribute("id") = ++objectCount;
        object.append_attribute("name") = unquoted(words[0]).c_str();
        // extract() also takes the type out of the options, so it isn't repeated among the
        // properties. `options` is a copy, and the caller's stays whole.
        if (const auto type = options.extract("type"))
            object.append_attribute("type") = unquoted(type.mapped()).c_str();
        // The words are evaluated even without braces, so "w/2" works here as well as "{w/2}".
        object.append_attribute("x") = plain(evaluate(words[1], scope)).c_str();
        object.append_attribute("y") = plain(evaluate(words[2], scope)).c_str();
        if (words.size() == 5)
            setBox(object, evaluate(words[3], scope), evaluate(words[4], scope));
        if (options.empty())
            return object;
        pugi::xml_node properties = object.append_child("properties");
        for (const auto& [name, value] : options) {
            pugi::xml_node property = properties.append_child("property");
            property.append_attribute("name") = name.c_str();
            property.append_attribute("value") = unquoted(value).c_str();
        }
        return object;
    }

    /// NAME X Y X Y ...: the object stands at the first point, and the file counts all points from there.
    void addPolyline(const std::vector<std::string>& words, const Options& options, const Scope& scope)
    {
        const double x = evaluate(words[1], scope), y = evaluate(words[2], scope);
        std::string points = "0,0";
        // A line through 10 20 and 30 25 becomes an object at 10, 20 with the points "0,0 20,5".
        for (size_t at = 3; at < words.size(); at += 2)
            points += " " + plain(evaluate(words[at], scope) - x) + "," + plain(evaluate(words[at + 1], scope) - y);
        // Only the name and first point are handed on, so the object gets no width or height.
        pugi::xml_node object = addObject({words.begin(), words.begin() + 3}, options, scope);
        object.append_child("polyline").append_attribute("points") = points.c_str();
    }

    const Workplace& place;
    const Entry& entry;
    pugi::xml_document document;
    pugi::xml_node root;
    // Empty until the first picture is used; it marks where the next set goes.
    pugi::xml_node lastSet;
    pugi::xml_node group;
    std::map<std::string, int> firstTiles;
    int columns = 0, rows = 0, tileWidth = 0, tileHeight = 0;
    int objectCount = 0;
};

}

void addMaps(Jobs& jobs, const Workplace& place)
{
    for (const Entry* entry : place.tables.entries("map")) {
        if (entry->head.words.size() != 6)
            entry->head.fail("a map is: map NAME.tmx COLUMNS ROWS TILE-WIDTH TILE-HEIGHT");
        // The number of words is checked at once, but the map is built only when the job runs.
        // `place` and the entry are not copied and must live until then.
        jobs.push_back({{unquoted(entry->head.words[1])}, place.recipes.of(*entry), [&place, entry] {
            MapFile(place, *entry).make();
        }});
    }
}
