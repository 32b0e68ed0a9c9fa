/*
 * Lays the chosen pictures and shared shapes out in rows on one sheet and saves it as a single
 * image. The first pass only measures: it gives each picture a scale and a place and so finds how
 * tall the sheet must be. The second pass draws the cells with their captions. Cells point to
 * pictures that belong to the tables or to a local container of wrapped shapes, so both have to
 * stay in place until the drawing is done.
 */
#include "Overview.h"
#include "Media.h"

#include <algorithm>
#include <deque>

namespace {

constexpr int sheetWidth = 1800, cellHeight = 190, line = 16, margin = 10, widest = 420;

struct Cell {
    const Picture* picture;
    double scale;
    int x = 0, y = 0;
};

/// A picture that holds a shared shape and nothing else, just as large as it is.
struct ShapePicture {
    Entry entry;
    Picture picture;

    // The picture keeps the address of the entry, so the entry is declared and built first. The
    // shape is drawn at 0, 0 on an unbounded recording to measure its ink, then moved to leave a
    // pixel of border: ink from -20 to 20 gives a width of 42 and an x of 21, so it starts at 1.
    ShapePicture(const Tables& tables, const Entry& shape)
        : entry{shape.head, {{shape.head.table, shape.head.line, {"use", shape.head.words[1], "0", "0"}}}},
          picture{shape.head.words[1], &entry, 1, 1, {{{"i", 0}, {"n", 0}, {"t", 0}}, {}}, {}}
    {
        const Surface drawing(cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr), cairo_surface_destroy);
        Painter(tables, drawing.get()).run(entry, picture.scope);
        double left, top, width, height;
        cairo_recording_surface_ink_extents(drawing.get(), &left, &top, &width, &height);
        picture.width = static_cast<int>(width) + 2;
        picture.height = static_cast<int>(height) + 2;
        entry.body.front().words[2] = plain(1 - left);
        entry.body.front().words[3] = plain(1 - top);
    }
    // A copy's picture would still point to the entry of the object it was copied from.
    ShapePicture(const ShapePicture&) = delete;
};

bool isWanted(const Picture& picture, const std::vector<std::string>& words)
{
    // A word may stand anywhere in the name but must end the table's file name. Without words
    // nothing is wanted.
    return std::any_of(words.begin(), words.end(), [&](const std::string& word) {
        return picture.name.find(word) != std::string::npos || picture.entry->head.table->file.ends_with(word);
    });
}

}

void saveOverview(const Tables& tables, const std::vector<std::string>& words, const std::string& file)
{
    std::vector<Cell> cells;
    int x = margin, y = margin;
    const auto add = [&](const Picture& picture) {
        // Pictures shrink to fit but are not enlarged: 840 x 190 gets 0.5 because of its width.
        // The slot is at least 90 wide to leave room for the caption.
        const double scale = std::min({1.0, double(cellHeight) / picture.height, double(widest) / picture.width});
        const int width = std::max(int(picture.width * scale), 90) + margin;
        if (x + width > sheetWidth) {
            x = margin;
            y += cellHeight + 2 * line + margin;
        }
        cells.push_back({&picture, scale, x, y});
        x += width;
    };
    for (const auto& [name, picture] : tables.pictures())
        if (isWanted(picture, words))
            add(picture);
    // A deque leaves its elements where they are when it grows at the end, which the pointers in
    // the cells rely on.
    std::deque<ShapePicture> shapes;
    if (std::find(words.begin(), words.end(), "shapes") != words.end())
        for (const Entry* shape : tables.entries("shape"))
            if (shape->head.table->isCommon)
                add(shapes.emplace_back(tables, *shape).picture);
    // Here y is the top of the last row, so that row's height is still to be added.
    const Surface sheet = newSurface(sheetWidth, y + cellHeight + 2 * line + margin);
    cairo_t* cairo = cairo_create(sheet.get());
    cairo_set_source_rgb(cairo, 0.55, 0.6, 0.62);
    cairo_paint(cairo);
    cairo_select_font_face(cairo, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cairo, 10);
    for (const Cell& cell : cells) {
        const Picture& picture = *cell.picture;
        cairo_save(cairo);
        cairo_translate(cairo, cell.x, cell.y);
        // The inner save keeps the scale off the captions.
        cairo_save(cairo);
        cairo_scale(cairo, cell.scale, cell.scale);
        cairo_rectangle(cairo, 0, 0, picture.width, picture.height);
        cairo_set_source_rgba(cairo, 1, 1, 1, 0.12);
        cairo_fill(cairo);
        cairo_set_source_surface(cairo, drawPicture(tables, picture).get(), 0, 0);
        cairo_paint(cairo);
        cairo_restore(cairo);
        cairo_set_source_rgb(cairo, 0, 0, 0);
        cairo_move_to(cairo, 0, cellHeight + line - 4);
        cairo_show_text(cairo, picture.name.substr(0, picture.name.rfind('.')).c_str());
        cairo_move_to(cairo, 0, cellHeight + 2 * line - 6);
        cairo_show_text(cairo, (std::to_string(picture.width) + " x " + std::to_string(picture.height)).c_str());
        cairo_restore(cairo);
    }
    cairo_destroy(cairo);
    savePicture(sheet.get(), file);
}
