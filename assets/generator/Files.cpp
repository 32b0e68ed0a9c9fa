/*
 * Turns fonts and shaders into jobs that each copy one file into the package, with the original's
 * time of change as the recipe.
 */
#include "Makers.h"

/// A copy, made anew when the original is another one.
static Job copyOf(const std::filesystem::path& original, const std::string& name, const Workplace& place)
{
    // runJobs() compares recipes for equality, so an original with an older time is copied again
    // too.
    const auto changed = static_cast<uint64_t>(std::filesystem::last_write_time(original).time_since_epoch().count());
    // `place` is held by reference and must outlive the job.
    return {{name}, changed, [original, name, &place] {
        std::filesystem::copy_file(original, place.file(name), std::filesystem::copy_options::overwrite_existing);
    }};
}

/// font NAME: the game's font under another name
void addFonts(Jobs& jobs, const Workplace& place)
{
    for (const Entry* entry : place.tables.entries("font")) {
        if (entry->head.words.size() != 2)
            entry->head.fail("a font is: font NAME");
        jobs.push_back(copyOf(GAME_FONT, unquoted(entry->head.words[1]), place));
    }
}

void addShaders(Jobs& jobs, const Workplace& place)
{
    for (const auto& file : std::filesystem::directory_iterator(place.source / "shaders"))
        jobs.push_back(copyOf(file.path(), file.path().filename().string(), place));
}
