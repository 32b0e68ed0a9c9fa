#include "Makers.h"

#include <fstream>

/// font NAME: the game's font under another name
void addFonts(Jobs& jobs, const Workplace& place)
{
    for (const Entry* entry : place.tables.entries("font")) {
        if (entry->head.words.size() != 2)
            entry->head.fail("a font is: font NAME");
        jobs.push_back([&place, entry] { std::filesystem::copy_file(GAME_FONT, place.file(unquoted(entry->head.words[1]))); });
    }
}

void addShaders(Jobs& jobs, const Workplace& place)
{
    for (const auto& file : std::filesystem::directory_iterator(place.source / "shaders"))
        jobs.push_back([&place, file] { std::filesystem::copy_file(file, place.target / file.path().filename()); });
}
