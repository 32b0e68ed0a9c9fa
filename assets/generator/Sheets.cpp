/*
 * Packs the pictures of each sheet into one image and writes a property list that says where they
 * lie. Entries are first gathered by sheet name, since several may add to one sheet; then each
 * sheet gets a job that draws its members, trims transparent borders, packs rows and saves both
 * files. Gathering also notes in packedPictures which pictures need no file of their own, so
 * addSheets has to run before addPictures.
 */
#include "Makers.h"
#include "Media.h"

#include <pugixml.hpp>

#include <algorithm>
#include <cmath>

namespace {

constexpr int gap = 2;                  ///< pixels between two pictures
constexpr int largestSide = 4096;

struct Box { int x = 0, y = 0, width = 0, height = 0; };

// The used box keeps its unturned size, while width() and height() give the size as stored, so
// isTurned must be set before either is asked.
struct Packed {
    std::string name;
    Surface surface;
    Box used;                           ///< the part that is not transparent
    bool isTurned = false;              ///< stored a quarter turn clockwise
    int x = 0, y = 0;                   ///< in the sheet

    int width() const { return isTurned ? used.height : used.width; }
    int height() const { return isTurned ? used.width : used.height; }
};

Box usedPart(cairo_surface_t* surface)
{
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    const uint8_t* pixels = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    // The start values make the first visible pixel set all four sides. right and bottom lie one
    // past the last pixel: columns 3 to 7 give left 3, right 8 and width 5.
    int left = width, top = height, right = 0, bottom = 0;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            if (pixels[y * stride + x * 4 + 3]) {
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
    // right stays 0 only when no pixel is visible; a box of 1 by 1 then keeps the picture from
    // having an empty place in the sheet.
    return right ? Box{left, top, right - left, bottom - top} : Box{0, 0, 1, 1};
}

/// Fills rows from the tallest picture on and returns the height that they need.
int packRows(std::vector<Packed>& pictures, int width)
{
    int x = gap, y = gap, rowHeight = 0;
    for (Packed& picture : pictures) {
        // In a sheet 64 wide with two pictures of width 30, the first moves x to 2 + 30 + 2 = 34;
        // the second would need 34 + 30 + 2 = 66 and opens a new row. The caller must pass a width
        // that holds the widest picture and two gaps, as a new row is not checked again.
        if (x + picture.width() + gap > width) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        picture.x = x, picture.y = y;
        x += picture.width() + gap;
        rowHeight = std::max(rowHeight, picture.height());
    }
    return y + rowHeight + gap;
}

Surface drawSheet(const std::vector<Packed>& pictures, int width, int height)
{
    Surface sheet = newSurface(width, height);
    cairo_t* cairo = cairo_create(sheet.get());
    for (const Packed& picture : pictures) {
        cairo_save(cairo);
        cairo_translate(cairo, picture.x, picture.y);
        cairo_rectangle(cairo, 0, 0, picture.width(), picture.height());
        cairo_clip(cairo);
        if (picture.isTurned) {
            // A positive angle turns clockwise in cairo, which would leave the picture to the left
            // of its place; the shift by the stored width makes up for it. A used part 10 wide and
            // 40 high gets its top left corner at (40, 0) and its bottom left one at (0, 0).
            cairo_translate(cairo, picture.width(), 0);
            cairo_rotate(cairo, M_PI / 2);
        }
        cairo_set_source_surface(cairo, picture.surface.get(), -picture.used.x, -picture.used.y);
        // M_PI / 2 is not exact, so a smoothing filter could blend neighbouring pixels; this one
        // copies them.
        cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_NEAREST);
        cairo_paint(cairo);
        cairo_restore(cairo);
    }
    cairo_destroy(cairo);
    return sheet;
}

std::string pair(double x, double y)
{
    return "{" + plain(x) + "," + plain(y) + "}";
}

std::string box(const Box& box)
{
    return "{" + pair(box.x, box.y) + "," + pair(box.width, box.height) + "}";
}

void saveList(const std::vector<Packed>& pictures, const std::string& texture, int width, int height, const std::string& file)
{
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("plist");
    root.append_attribute("version") = "1.0";
    root = root.append_child("dict");
    // In a property list the key and its value are siblings, so the key has to be appended
    // directly before the value.
    const auto add = [](pugi::xml_node parent, const std::string& key, const char* kind, const std::string& value = {}) {
        parent.append_child("key").text() = key.c_str();
        pugi::xml_node node = parent.append_child(kind);
        if (!value.empty())
            node.text() = value.c_str();
        return node;
    };
    const pugi::xml_node frames = add(root, "frames", "dict");
    for (const Packed& picture : pictures) {
        const double fullWidth = cairo_image_surface_get_width(picture.surface.get());
        const double fullHeight = cairo_image_surface_get_height(picture.surface.get());
        const Box& used = picture.used;
        const pugi::xml_node frame = add(frames, picture.name, "dict");
        // The size is written unturned even for a turned picture; "rotated" tells the reader to
        // swap the sides.
        add(frame, "frame", "string", box({picture.x, picture.y, used.width, used.height}));
        // The way from the middle of the full picture to the middle of the used part, with y
        // pointing up. For 100 by 80 with a used part of 40 by 30 at (10, 20) it is 10 + 20 - 50 =
        // -20 and 40 - 20 - 15 = 5.
        add(frame, "offset", "string", pair(used.x + used.width / 2.0 - fullWidth / 2, fullHeight / 2 - used.y - used.height / 2.0));
        add(frame, "rotated", picture.isTurned ? "true" : "false");
        add(frame, "sourceColorRect", "string", box(used));
        add(frame, "sourceSize", "string", pair(fullWidth, fullHeight));
    }
    const pugi::xml_node about = add(root, "metadata", "dict");
    add(about, "format", "integer", "2");
    add(about, "realTextureFileName", "string", texture);
    add(about, "size", "string", pair(width, height));
    add(about, "textureFileName", "string", texture);
    if (!document.save_file(file.c_str(), "  "))
        throw std::runtime_error(file + ": cannot write it");
}

void makeSheet(const Workplace& place, const Entry& entry, const std::vector<const Picture*>& members, const std::string& texture)
{
    std::vector<Packed> pictures;
    double area = 0;
    int widest = 0;
    for (const Picture* member : members) {
        Packed picture = {member->name, drawPicture(place.tables, *member), {}};
        picture.used = usedPart(picture.surface.get());
        // 10 by 16 is turned, as 16 > 15, but 10 by 15 is not. This comes before the sums below,
        // which need the size as stored.
        picture.isTurned = picture.used.height > 1.5 * picture.used.width;
        area += double(picture.width() + gap) * (picture.height() + gap);
        widest = std::max(widest, picture.width());
        pictures.push_back(std::move(picture));
    }
    // Pictures of like height share a row and waste little of it. Equal heights keep their order,
    // so the same members give the same sheet.
    std::stable_sort(pictures.begin(), pictures.end(), [](const Packed& a, const Packed& b) { return a.height() > b.height(); });
    // The width doubles until the widest picture fits and the square holds 1.1 times the area: an
    // area of 5000 asks for 5500, so 64 (4096) is too small and 128 is taken. The height is
    // whatever the rows need.
    int width = 64;
    while (width < widest + 2 * gap || double(width) * width < area * 1.1)
        width *= 2;
    const int height = packRows(pictures, width);
    // Checked before saving, so a sheet that is too large writes neither file.
    if (width > largestSide || height > largestSide)
        entry.head.fail("the sheet would be larger than 4096 pixels; split it");
    savePicture(drawSheet(pictures, width, height).get(), place.file(texture));
    saveList(pictures, texture, width, height, place.file(unquoted(entry.head.words[1])));
}

/// What all entries of one name say of a sheet.
struct Sheet {
    const Entry* first = nullptr;
    std::string texture;                ///< empty: named like the sheet
    std::vector<const Picture*> members;
    uint64_t recipe = 0;
};

/// sheet NAME.plist [texture=NAME] [files=kept]: the names of its pictures
void addEntry(std::map<std::string, Sheet>& sheets, const Entry& entry, const Workplace& place, std::set<std::string>& packedPictures)
{
    std::vector<std::string> head = entry.head.words;
    const auto options = takeOptions(head);
    if (head.size() != 2)
        entry.head.fail("a sheet is: sheet NAME.plist: PICTURES");
    if (entry.body.empty())
        entry.head.fail("the sheet is empty");
    Sheet& sheet = sheets[unquoted(head[1])];
    if (!sheet.first)
        sheet.first = &entry;
    // Each entry of the sheet goes into its recipe, so a change in a later one counts too.
    sheet.recipe = mixed(sheet.recipe, place.recipes.of(entry));

    bool keepsFiles = false;
    for (const auto& [key, value] : options) {
        if (key == "texture" && !sheet.texture.empty() && sheet.texture != unquoted(value))
            entry.head.fail("the sheet has the texture \"" + sheet.texture + "\" already");
        else if (key == "texture")
            sheet.texture = unquoted(value);
        else if (key == "files" && value == "kept")
            keepsFiles = true;
        else
            entry.head.fail("a sheet has no option \"" + key + "=" + value + "\"");
    }
    for (const Command& line : entry.body) {
        for (const std::string& word : line.words) {
            for (const SeriesName& member : writtenOut(unquoted(word), line)) {
                const Picture* picture = place.tables.picture(member.name);
                if (!picture)
                    line.fail("unknown picture \"" + member.name + "\"");
                if (std::ranges::find(sheet.members, picture) == sheet.members.end())
                    sheet.members.push_back(picture);
                // Only a picture's own table knows that nobody asks for the file.
                if (!keepsFiles && picture->entry->head.table == entry.head.table)
                    packedPictures.insert(member.name);
            }
        }
    }
}

}

void addSheets(Jobs& jobs, const Workplace& place, std::set<std::string>& packedPictures)
{
    std::map<std::string, Sheet> sheets;
    for (const Entry* entry : place.tables.entries("sheet"))
        addEntry(sheets, *entry, place, packedPictures);
    for (auto& [name, sheet] : sheets) {
        if (sheet.texture.empty())
            sheet.texture = std::filesystem::path(name).replace_extension(".png").string();
        // The sheet is copied into the job because the map ends with this function; the pointers
        // in it lead into the tables.
        jobs.push_back({{name, sheet.texture}, sheet.recipe, [&place, sheet] {
            makeSheet(place, *sheet.first, sheet.members, sheet.texture);
        }});
    }
}
