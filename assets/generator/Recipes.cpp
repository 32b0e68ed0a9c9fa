/*
 * Boils an entry and the entries it leads to down to one 64-bit number that depends on their
 * words. The walk from entry to entry happens in Recipes::of, while ingredients finds the direct
 * uses of a single entry and remembers them. The order in which numbers are mixed matters to the
 * result.
 */
#include "Makers.h"

#include <algorithm>

namespace {

template <class Use> void eachPart(const std::string& text, const char* signs, const Use& use)
{
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find_first_of(signs, start), text.size());
        use(text.substr(start, end - start));
        start = end + 1;
    }
}

}

uint64_t mixed(uint64_t recipe, uint64_t more)
{
    return (recipe ^ more) * 0x9e3779b97f4a7c15u + (recipe >> 29);
}

uint64_t Recipes::of(const Entry& entry)
{
    uint64_t recipe = 0;
    // An entry counts once, and the walk ends even if entries use each other in a circle.
    std::set<const Entry*> seen;
    std::vector<const Entry*> open = {&entry};
    while (!open.empty()) {
        const Entry* next = open.back();
        open.pop_back();
        if (!seen.insert(next).second)
            continue;
        const Ingredients& parts = ingredients(*next);
        recipe = mixed(recipe, parts.text);
        open.insert(open.end(), parts.used.begin(), parts.used.end());
    }
    return recipe;
}

const Recipes::Ingredients& Recipes::ingredients(const Entry& entry)
{
    const auto [found, isNew] = known.try_emplace(&entry);
    Ingredients& parts = found->second;
    if (!isNew)
        return parts;
    const Table& table = *entry.head.table;
    const auto use = [&](const Entry* used) {
        if (used)
            parts.used.push_back(used);
    };
    const auto useNamed = [&](const std::string& name) {
        use(tables.shape(name, table));
        if (const Picture* picture = tables.picture(name)) {
            // The size counts by itself, since an entry without numbers takes it from the one
            // above.
            parts.text = mixed(parts.text, uint64_t(picture->width) << 32 | picture->height);
            use(picture->entry);
        }
    };
    // The outline colour counts for every entry, even when no word names it.
    use(tables.color("outline", table));
    const auto addCommand = [&](const Command& command) {
        // The word count marks where commands end: "a b" then "c" gives 2, a, b, 1, c, but "a"
        // then "b c" gives 1, a, 2, b, c.
        parts.text = mixed(parts.text, command.words.size());
        for (const std::string& word : command.words) {
            parts.text = mixed(parts.text, std::hash<std::string>()(word));
            const std::string name = unquoted(word);
            if (name.find('{') != std::string::npos)
                for (const SeriesName& member : writtenOut(name, command))
                    useNamed(member.name);
            // Names of shapes and pictures stand between "|" and "=", those of colours also between other signs.
            eachPart(name, "|=", [&](const std::string& part) {
                // "fill=red/blue" arrives here as "fill" and "red/blue"; the second is then split
                // into the colours "red" and "blue". Parts that name nothing are found as null and
                // dropped.
                useNamed(part);
                eachPart(part, "+-/>@()", [&](const std::string& color) { use(tables.color(color, table)); });
            });
        }
    };
    addCommand(entry.head);
    for (const Command& command : entry.body)
        addCommand(command);
    return parts;
}
