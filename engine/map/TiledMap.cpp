/*
 * Reads a map from XML into a node with one child for each tile layer and plain lists of its
 * objects. `read` checks the map's own attributes and then walks its children in file order,
 * passing them to the helpers for sets, cells and objects. The node's size must be set before
 * objects are read, because their y is turned upwards with it. Damaged cells fail the whole map,
 * while a set without a picture only leaves its tiles empty.
 */
#include "engine/map/TiledMap.h"

#include "engine/base/Log.h"
#include "engine/file/Packed.h"
#include "engine/file/Xml.h"
#include "engine/map/TileLayer.h"

#include <pugixml.hpp>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <string_view>

namespace engine {

namespace {

/// Of all layers together: a small file can claim to be huge.
constexpr size_t mostTiles = 1 << 22;

float numberOf(const pugi::xml_node& element, const char* attribute)
{
    return toNumber(element.attribute(attribute).value());
}

/// A file that another one names, by its place next to that one.
std::string beside(const std::string& file, const char* name)
{
    // "maps/one.tmx" and "../tiles/a.png" give "tiles/a.png". An absolute name replaces the folder
    // altogether.
    return (std::filesystem::path(file).parent_path() / name).lexically_normal().string();
}

/// A layer's tiles, `count` of them; nothing when the data are damaged.
std::optional<std::vector<uint32_t>> readCells(const pugi::xml_node& data, size_t count)
{
    std::vector<uint32_t> cells;
    const std::string_view encoding = data.attribute("encoding").value();
    const std::string_view compression = data.attribute("compression").value();
    // Without an encoding, each tile is an element of its own. An unknown encoding matches no
    // branch, and the empty result then fails the count.
    if (encoding.empty()) {
        for (const pugi::xml_node& tile : data.children("tile"))
            cells.push_back(tile.attribute("gid").as_uint());
    } else if (encoding == "csv") {
        char* next = nullptr;
        // "5,0,\n7\n" gives 5, 0 and 7: `strtoul` skips the space before a number, the inner loop
        // the space after it. A comma at the very end does no harm, since no number follows and
        // the loop stops.
        for (const char* text = data.text().get();; text = next + 1) {
            const unsigned long number = std::strtoul(text, &next, 10);
            if (next == text)
                break;
            cells.push_back(static_cast<uint32_t>(number));
            while (std::isspace(static_cast<unsigned char>(*next)))
                ++next;
            if (*next != ',')
                break;
        }
    } else if (encoding == "base64") {
        std::string bytes = decodeBase64(data.text().get());
        if (compression == "zlib" || compression == "gzip")
            bytes = unpack(bytes, count * 4 + 1);
        for (size_t i = 0; i + 3 < bytes.size(); i += 4) {
            uint32_t number = 0;
            // The lowest byte comes first, whatever the machine's own order: bytes 1, 2, 0, 0 give
            // 513.
            for (size_t byte = 4; byte-- > 0;)
                number = number << 8 | static_cast<uint8_t>(bytes[i + byte]);
            cells.push_back(number);
        }
    }
    // Too many cells are damage just as too few are: the layer derives its number of rows from
    // this length.
    return cells.size() == count ? std::optional(std::move(cells)) : std::nullopt;
}

/// A tileset without usable picture keeps its numbers and draws nothing.
Tileset readTileset(pugi::xml_node element, std::string file)
{
    Tileset set;
    // Taken before `element` may change to the external file's root: the first number stands in
    // the map, not in that file.
    set.first = element.attribute("firstgid").as_uint();
    pugi::xml_document external;
    if (const char* source = element.attribute("source").value(); *source) {
        // `file` changes too, so the picture is looked for next to the tileset's file and not next
        // to the map.
        file = beside(file, source);
        readXml(file, external);
        element = external.child("tileset");
    }
    // At least 1, which keeps the division for the columns below away from zero.
    set.tile = {std::max(numberOf(element, "tilewidth"), 1.0f), std::max(numberOf(element, "tileheight"), 1.0f)};
    set.margin = std::max(numberOf(element, "margin"), 0.0f);
    set.spacing = std::max(numberOf(element, "spacing"), 0.0f);
    if (const pugi::xml_node image = element.child("image"))
        set.texture = Texture::load(beside(file, image.attribute("source").value()));
    // The last tile has no spacing after it, so one spacing is added: a picture 264 wide with
    // margin 1, spacing 2 and tiles of 64 gives 264 / 66 = 4. The layer divides by this count,
    // hence at least 1.
    if (set.texture)
        set.columns = std::max(1, static_cast<int>((set.texture->size().width - 2 * set.margin + set.spacing) / (set.tile.width + set.spacing)));
    return set;
}

}

float MapObject::number(const std::string& key) const
{
    // The built-in keys come first, so a property called "x" is out of reach here.
    if (key == "x")
        return box.x;
    if (key == "y")
        return box.y;
    if (key == "width")
        return box.width;
    if (key == "height")
        return box.height;
    return toNumber(text(key).c_str());
}

std::string MapObject::text(const std::string& key) const
{
    if (key == "name")
        return name;
    if (key == "type")
        return type;
    const auto property = properties.find(key);
    return property != properties.end() ? property->second : std::string();
}

bool TiledMap::init(const std::string& file)
{
    pugi::xml_document document;
    if (!readXml(file, document))
        return false;
    // A document without a map element fails here too, as its width reads 0.
    if (read(document.child("map"), file))
        return true;
    logError("Damaged map: %s", file.c_str());
    return false;
}

bool TiledMap::read(const pugi::xml_node& map, const std::string& file)
{
    const int columns = map.attribute("width").as_int();
    const int rows = map.attribute("height").as_int();
    tile = {numberOf(map, "tilewidth"), numberOf(map, "tileheight")};
    // A map that names no orientation counts as orthogonal. The sizes must be positive before they
    // are cast to unsigned and multiplied.
    if (std::string_view(map.attribute("orientation").as_string("orthogonal")) != "orthogonal"
        || std::min(columns, rows) < 1 || std::min(tile.width, tile.height) < 1)
        return false;
    // Multiplied as `size_t`, since a product such as 70000 by 70000 does not fit an int.
    const size_t count = static_cast<size_t>(columns) * static_cast<size_t>(rows);
    tiles = {static_cast<float>(columns), static_cast<float>(rows)};
    setSize({tiles.width * tile.width, tiles.height * tile.height});

    const auto sets = std::make_shared<std::vector<Tileset>>();
    size_t tilesLeft = mostTiles;
    for (const pugi::xml_node& part : map.children()) {
        const std::string_view kind = part.name();
        if (kind == "tileset") {
            sets->push_back(readTileset(part, file));
        } else if (kind == "layer") {
            // Checked before the cells are decoded. With layers of 3000000 tiles the first one
            // leaves 1194304, so the second is refused.
            if (count > tilesLeft)
                return false;
            tilesLeft -= count;
            auto cells = readCells(part.child("data"), count);
            if (!cells)
                return false;
            TileLayer* layer = TileLayer::create(columns, tile, std::move(*cells), sets);
            layer->setName(part.attribute("name").value());
            layer->setVisible(part.attribute("visible").as_bool(true));
            // Clamped before the cast, as a float outside the byte's range must not be converted.
            // An opacity of 0.5 becomes 127.
            layer->setOpacity(static_cast<uint8_t>(std::clamp(toNumber(part.attribute("opacity").as_string("1")), 0.0f, 1.0f) * 255));
            add(layer);
        } else if (kind == "objectgroup") {
            // The reference holds only until the next group is appended, so it must not outlive
            // this pass.
            MapGroup& group = objectGroups.emplace_back();
            group.name = part.attribute("name").value();
            for (const pugi::xml_node& object : part.children("object"))
                group.objects.push_back(readObject(object));
        }
    }
    return true;
}

MapObject TiledMap::readObject(const pugi::xml_node& element) const
{
    MapObject object;
    object.name = element.attribute("name").value();
    object.type = element.attribute(element.attribute("type") ? "type" : "class").value();
    const Size extent{numberOf(element, "width"), numberOf(element, "height")};
    // Objects hang from their upper-left corner; those that show a tile stand on their lower-left one.
    const float bottom = numberOf(element, "y") + (element.attribute("gid") ? 0 : extent.height);
    // In a map 320 high, an object at y 100 with height 40 ends at 140 from the top, so its box
    // starts at y 180; one that shows a tile starts at 220.
    object.box = {{numberOf(element, "x"), size().height - bottom}, extent};

    char* next = nullptr;
    // Reads pairs such as "0,0 32,-16". The first malformed pair ends the list, and the points
    // before it stay.
    for (const char* text = element.child("polyline").attribute("points").value(); *text; text = next) {
        const float x = std::strtof(text, &next);
        if (next == text || *next != ',')
            break;
        text = next + 1;
        const float y = std::strtof(text, &next);
        if (next == text)
            break;
        object.points.push_back({x, y});
    }
    for (const pugi::xml_node& property : element.child("properties").children("property")) {
        // The value may stand in the attribute or as the element's text. When a name comes twice,
        // the later value wins.
        const pugi::xml_attribute value = property.attribute("value");
        object.properties[property.attribute("name").value()] = value ? value.value() : property.text().get();
    }
    return object;
}

const std::vector<MapObject>& TiledMap::objects(const std::string& name) const
{
    // Static, so that the reference returned for a missing group stays valid.
    static const std::vector<MapObject> none;
    // The first group with the name wins if there are several.
    const auto group = std::find_if(objectGroups.begin(), objectGroups.end(), [&](const MapGroup& group) { return group.name == name; });
    return group != objectGroups.end() ? group->objects : none;
}

const MapObject& TiledMap::object(const std::string& group, const std::string& name) const
{
    static const MapObject none;
    const std::vector<MapObject>& candidates = objects(group);
    const auto object = std::find_if(candidates.begin(), candidates.end(), [&](const MapObject& object) { return object.name == name; });
    return object != candidates.end() ? *object : none;
}

Vec2 TiledMap::tilePlace(int column, int row) const
{
    // With 10 rows of tiles 32 high, row 0 lies at y 288 and row 9 at 0. Places outside the map
    // are worked out the same way, without a check.
    return {static_cast<float>(column) * tile.width, (tiles.height - 1 - static_cast<float>(row)) * tile.height};
}

}
