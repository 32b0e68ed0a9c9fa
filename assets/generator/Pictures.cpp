/*
 * Turns the pictures, shapes and videos of the tables into jobs, each a list of files, a recipe
 * and a function that does the work later. Those functions keep references into the workplace and
 * its tables, so both must outlive the jobs. packedPictures has to be complete before addPictures
 * reads it, and addSheets is what fills it.
 */
#include "Makers.h"
#include "Media.h"

namespace {

constexpr int framesPerSecond = 25;

Surface whiteTwin(cairo_surface_t* surface)
{
    Surface twin = newSurface(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    cairo_t* cairo = cairo_create(twin.get());
    cairo_set_source_rgb(cairo, 1, 1, 1);
    // Only the alpha of the drawing counts: white is painted through it, so the twin keeps the
    // shape and its soft edges.
    cairo_mask_surface(cairo, surface, 0, 0);
    cairo_destroy(cairo);
    return twin;
}

}

void addPictures(Jobs& jobs, const Workplace& place, const std::set<std::string>& packedPictures)
{
    for (const auto& [name, picture] : place.tables.pictures()) {
        const bool isLoose = !packedPictures.contains(name);
        std::vector<std::string> files;
        if (isLoose)
            files.push_back(name);
        if (!picture.whiteTwin.empty())
            files.push_back(picture.whiteTwin);
        if (files.empty())
            continue;
        // A picture can take its size from the entry above, so its own words may stay the same
        // while the size changes; mixing in the size catches that. With the width in the upper 32
        // bits, 100 by 50 differs from 50 by 100.
        const uint64_t recipe = mixed(place.recipes.of(*picture.entry), uint64_t(picture.width) << 32 | picture.height);
        jobs.push_back({std::move(files), recipe, [&place, &picture, isLoose] {
            const Surface surface = drawPicture(place.tables, picture);
            if (isLoose)
                savePicture(surface.get(), place.file(picture.name));
            if (!picture.whiteTwin.empty())
                savePicture(whiteTwin(surface.get()).get(), place.file(picture.whiteTwin));
        }});
    }
    for (const Entry* shape : place.tables.entries("shape"))
        jobs.push_back({{}, 0, [&place, shape] { checkShape(place.tables, *shape); }});
}

/// video NAME WIDTH HEIGHT SECONDS: a drawing in which t runs from 0 to 1 and s counts the seconds
void addVideos(Jobs& jobs, const Workplace& place)
{
    for (const Entry* entry : place.tables.entries("video")) {
        const auto& words = entry->head.words;
        if (words.size() != 5)
            entry->head.fail("a video is: video NAME WIDTH HEIGHT SECONDS");
        jobs.push_back({{unquoted(words[1])}, place.recipes.of(*entry), [&place, entry, &words] {
            // The frame count is cut to a whole number: 2.5 seconds give int(62.5) = 62. The last
            // frame then has t = 61/62; 1 itself is not reached.
            const int width = std::stoi(words[2]), height = std::stoi(words[3]), count = int(std::stod(words[4]) * framesPerSecond);
            const auto draw = [&](int index) {
                const double share = double(index) / count, seconds = double(index) / framesPerSecond;
                Surface surface = newSurface(width, height);
                Painter(place.tables, surface.get()).run(*entry, {{{"i", index}, {"n", index}, {"t", share}, {"s", seconds}, {"w", width}, {"h", height}}, {}});
                cairo_surface_flush(surface.get());
                return surface;
            };
            saveVideo(width, height, framesPerSecond, count, draw, place.file(unquoted(words[1])));
        }});
    }
}
