#include "Overview.h"
#include "Media.h"

#include <algorithm>

namespace {

constexpr int sheetWidth = 1800, cellHeight = 190, line = 16, margin = 10, widest = 420;

struct Cell {
    const Picture* picture;
    double scale;
    int x = 0, y = 0;
};

bool isWanted(const Picture& picture, const std::vector<std::string>& words)
{
    return std::any_of(words.begin(), words.end(), [&](const std::string& word) {
        return picture.name.find(word) != std::string::npos || picture.entry->head.table->file.ends_with(word);
    });
}

}

void saveOverview(const Tables& tables, const std::vector<std::string>& words, const std::string& file)
{
    std::vector<Cell> cells;
    int x = margin, y = margin;
    for (const auto& [name, picture] : tables.pictures()) {
        if (!isWanted(picture, words))
            continue;
        const double scale = std::min({1.0, double(cellHeight) / picture.height, double(widest) / picture.width});
        const int width = std::max(int(picture.width * scale), 90) + margin;
        if (x + width > sheetWidth) {
            x = margin;
            y += cellHeight + 2 * line + margin;
        }
        cells.push_back({&picture, scale, x, y});
        x += width;
    }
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
