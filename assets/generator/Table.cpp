/*
 * Reads the .txt tables below a folder and answers questions about their entries. Lines are cut
 * into commands, which become heads and bodies of entries; once all tables are read, enter links
 * the commands to their tables and registers names. Shapes and colours are known by table, while
 * names of output are unique across all tables. Lookups hand out pointers into this data, so it
 * must outlive their users. The free functions at the end write out series, loops and options for
 * callers.
 */
#include "Table.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>

namespace {

// An entry whose first word is not in this list is read as a picture of that name.
constexpr const char* kinds[] = {"color", "shape", "sheet", "sound", "music", "video", "font", "map", "particles"};

bool isKind(const std::string& word)
{
    return std::find(std::begin(kinds), std::end(kinds), word) != std::end(kinds);
}

/// Cuts a line into words. ":" and ";" end a command, as a new line does; "# " starts a comment.
std::vector<std::vector<std::string>> commandsOf(const std::string& line, const Command& place)
{
    std::vector<std::vector<std::string>> commands(1);
    // An empty line or one that starts with # gives one command without words, which readTable
    // skips.
    if (const size_t start = line.find_first_not_of(" \t"); start == std::string::npos || line[start] == '#')
        return commands;
    std::string word;
    const auto endWord = [&] {
        if (!word.empty())
            commands.back().push_back(std::move(word));
        // A moved string may hold anything; clearing it makes it fit for the next word.
        word.clear();
    };
    for (size_t at = 0; at < line.size(); ++at) {
        const char sign = line[at];
        if (sign == '"') {
            const size_t end = line.find('"', at + 1);
            if (end == std::string::npos)
                place.fail("a closing quote is missing");
            // The opening quote stays as a mark and the closing one goes: texture="a b" becomes
            // the single word texture="a b. unquoted and takeOptions look for that mark. Spaces,
            // ":", ";" and "#" between quotes are plain text.
            word += line.substr(at, end - at);
            at = end;
            endWord();
        } else if (std::isspace(static_cast<unsigned char>(sign))) {
            endWord();
        } else if (sign == ':' || sign == ';') {
            endWord();
            commands.emplace_back();
        } else if (sign == '#' && word.empty() && !std::isxdigit(static_cast<unsigned char>(line[at + 1]))) {
            // Not reached when a hex digit follows, so "#f00" stays a word. For a # at the very
            // end, line[at + 1] is the null character, which is no hex digit.
            break;
        } else {
            word += sign;
        }
    }
    endWord();
    return commands;
}

Table readTable(const std::filesystem::path& file)
{
    Table table;
    table.file = file.string();
    table.isCommon = file.filename().string().starts_with("common");
    std::ifstream lines(file);
    std::string text;
    for (int number = 1; std::getline(lines, text); ++number) {
        const Command place = {&table, number, {}};
        const bool isIndented = !text.empty() && std::isspace(static_cast<unsigned char>(text.front()));
        // Only the first command of an unindented line is a head: "sound a: soft C5 1; rest 1"
        // gives the head "sound a" and two commands for its body.
        bool isHead = !isIndented;
        for (auto& words : commandsOf(text, place)) {
            if (words.empty())
                continue;
            if (isHead)
                table.entries.push_back({{nullptr, number, std::move(words)}, {}});
            else if (table.entries.empty())
                place.fail("an indented line needs an entry above it");
            else
                table.entries.back().body.push_back({nullptr, number, std::move(words)});
            isHead = false;
        }
    }
    return table;
}

}

void Command::fail(const std::string& message) const
{
    // Callers count on this not returning: the lines after a failed check use what was checked.
    throw TableError(table->file + ":" + std::to_string(line) + ": " + message);
}

Tables::Tables(const std::string& folder)
{
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.path().extension() == ".txt")
            files.push_back(file.path());
    // A folder is listed in no fixed order. Sorting settles the order of entries and which common
    // table findEntry meets first.
    std::sort(files.begin(), files.end());
    for (const auto& file : files)
        tables.push_back(readTable(file));
    // Pointers to tables and entries are taken only now that the vector has stopped growing;
    // before, adding a table could move the others.
    for (Table& table : tables)
        enter(table);
}

void Tables::enter(Table& table)
{
    // The size handed on from picture to picture within one table. It starts at 0, so a first
    // picture without a size fails the range check.
    int width = 0, height = 0;
    for (Entry& entry : table.entries) {
        // This comes before the checks, as fail reads the file name from the table.
        entry.head.table = &table;
        for (Command& command : entry.body)
            command.table = &table;
        const std::string& kind = entry.head.words.front();
        if (kind == "shape" || kind == "color") {
            if (entry.head.words.size() < 2)
                entry.head.fail(kind + " needs a name");
            auto& names = kind == "shape" ? table.shapes : table.colors;
            const auto [known, isNew] = names.emplace(entry.head.words[1], &entry);
            if (!isNew)
                entry.head.fail(kind + " \"" + known->first + "\" stands already in line " + std::to_string(known->second->head.line));
        } else if (isKind(kind)) {
            if (entry.head.words.size() > 1)
                claimName(unquoted(entry.head.words[1]), entry.head);
        } else {
            addPictures(entry, width, height);
        }
    }
}

void Tables::claimName(const std::string& name, const Command& place)
{
    // The map keeps the command that took the name first, for the message. Only sheets may share a
    // name, because addSheets joins their entries.
    const auto [known, isNew] = names.emplace(name, &place);
    const bool continuesSheet = place.words.front() == "sheet" && known->second->words.front() == "sheet";
    if (!isNew && !continuesSheet)
        place.fail("\"" + name + "\" stands already in " + known->second->table->file + ":" + std::to_string(known->second->line));
}

void Tables::addPictures(const Entry& entry, int& width, int& height)
{
    std::vector<std::string> words = entry.head.words;
    std::string twin;
    if (words.size() > 1 && words.back().starts_with("+white")) {
        // The name starts after the seventh character: "+white=b.png" gives "b.png".
        twin = words.back().size() > 7 ? unquoted(words.back().substr(7)) : "_white";
        words.pop_back();
    }
    if (words.size() != 1 && words.size() != 3)
        entry.head.fail("a picture is: NAME WIDTH HEIGHT, or NAME alone for the size of the one above");
    for (const SeriesName& member : writtenOut(unquoted(words.front()), entry.head)) {
        Picture picture = {member.name, &entry, width, height, {}, {}};
        picture.scope.numbers = {{"i", member.number}, {"n", member.place}, {"t", member.share}};
        if (words.size() == 3) {
            try {
                // width and height belong to the caller, so the size also serves the entries
                // below. w and h join the scope only after this, so a size can use i, n and t but
                // not the other side.
                picture.width = width = static_cast<int>(evaluate(words[1], picture.scope));
                picture.height = height = static_cast<int>(evaluate(words[2], picture.scope));
            } catch (const std::runtime_error& error) {
                entry.head.fail(error.what());
            }
        }
        if (width < 1 || height < 1 || width > 4096 || height > 4096)
            entry.head.fail("\"" + member.name + "\" needs a width and a height from 1 to 4096");
        picture.scope.numbers.insert({{"w", width}, {"h", height}});
        // "a.png" becomes "a_white.png". Without a dot rfind gives the largest number, and min
        // then puts the addition at the end.
        if (twin == "_white")
            picture.whiteTwin = std::string(member.name).insert(std::min(member.name.rfind('.'), member.name.size()), twin);
        else
            picture.whiteTwin = twin;
        claimName(member.name, entry.head);
        picturesByName[member.name] = picture;
    }
}

const Picture* Tables::picture(const std::string& name) const
{
    const auto found = picturesByName.find(name);
    return found == picturesByName.end() ? nullptr : &found->second;
}

static const Entry* findEntry(const std::vector<Table>& tables, std::unordered_map<std::string, const Entry*> Table::* names,
                              const std::string& name, const Table& from)
{
    // A table's own name hides a common one; among common tables the first in file order wins.
    if (const auto own = (from.*names).find(name); own != (from.*names).end())
        return own->second;
    for (const Table& table : tables) {
        if (!table.isCommon)
            continue;
        if (const auto shared = (table.*names).find(name); shared != (table.*names).end())
            return shared->second;
    }
    return nullptr;
}

const Entry* Tables::shape(const std::string& name, const Table& from) const
{
    return findEntry(tables, &Table::shapes, name, from);
}

const Entry* Tables::color(const std::string& name, const Table& from) const
{
    return findEntry(tables, &Table::colors, name, from);
}

std::vector<const Entry*> Tables::entries(const std::string& kind) const
{
    std::vector<const Entry*> found;
    for (const Table& table : tables)
        for (const Entry& entry : table.entries)
            if (entry.head.words.front() == kind)
                found.push_back(&entry);
    return found;
}

std::vector<SeriesName> writtenOut(const std::string& name, const Command& command)
{
    const size_t open = name.find('{');
    if (open == std::string::npos)
        return {{name, 0, 0, 0}};
    const size_t close = name.find('}', open);
    if (close == std::string::npos)
        command.fail("a closing brace is missing in \"" + name + "\"");
    const std::string inner = name.substr(open + 1, close - open - 1);
    const std::string before = name.substr(0, open), after = name.substr(close + 1);
    std::vector<SeriesName> names;
    if (const size_t dots = inner.find(".."); dots != std::string::npos) {
        const std::string from = inner.substr(0, dots);
        const int first = std::atoi(from.c_str()), last = std::atoi(inner.c_str() + dots + 2);
        for (int number = first; number <= last; ++number) {
            std::string digits = std::to_string(number);
            // Zeros are added only when the first number starts with one: 08..10 gives 08, 09, 10,
            // but 8..10 gives 8, 9, 10.
            if (from.front() == '0' && digits.size() < from.size())
                digits.insert(0, from.size() - digits.size(), '0');
            // The share is divided by the count, so it stays below 1: 1..4 gives 0, 0.25, 0.5,
            // 0.75.
            names.push_back({before + digits + after, double(number), number - first, double(number - first) / (last - first + 1)});
        }
    } else {
        const auto count = std::count(inner.begin(), inner.end(), ',') + 1;
        for (size_t start = 0; start <= inner.size();) {
            const size_t end = std::min(inner.find(',', start), inner.size());
            const int place = static_cast<int>(names.size());
            // Names in a list bring no number, so their place serves as one: {red,blue} gives 0
            // and 1 with shares 0 and 0.5.
            names.push_back({before + inner.substr(start, end - start) + after, double(place), place, double(place) / count});
            start = end + 1;
        }
    }
    // This happens when the last number is below the first, as in {3..1}.
    if (names.empty())
        command.fail("the series \"" + name + "\" is empty");
    return names;
}

void repeat(const Command& command, const std::vector<std::string>& words, const Scope& scope,
            const std::function<void(const std::vector<std::string>&, Scope&)>& run)
{
    const size_t dots = words.size() > 3 ? words[2].find("..") : std::string::npos;
    if (dots == std::string::npos)
        command.fail("for is: for NAME FIRST..LAST COMMAND");
    // The end is worked out once, before the first pass. Steps are of 1 from the first value:
    // 0.5..2 runs with 0.5 and 1.5, and 3..1 doesn't run at all.
    const double last = evaluate(words[2].substr(dots + 2), scope);
    for (double number = evaluate(words[2].substr(0, dots), scope); number <= last; ++number) {
        // Each pass gets a fresh copy, so what run changes in the scope ends with the pass. The
        // loop's name hides an outer one that is the same.
        Scope inner = scope;
        inner.numbers[words[1]] = number;
        run({words.begin() + 3, words.end()}, inner);
    }
}

std::string unquoted(const std::string& word)
{
    return word.starts_with('"') ? word.substr(1) : word;
}

std::map<std::string, std::string> takeOptions(std::vector<std::string>& words, const std::vector<std::string>& flags)
{
    std::map<std::string, std::string> options;
    // Words that are options leave the vector, so callers can count and index the rest. A word
    // that starts with a quote stays even if it contains "=". A key given twice keeps its last
    // value.
    std::erase_if(words, [&](const std::string& word) {
        if (word.starts_with('"'))
            return false;
        const size_t equals = word.find('=');
        if (equals != std::string::npos)
            options[word.substr(0, equals)] = word.substr(equals + 1);
        else if (std::find(flags.begin(), flags.end(), word) != flags.end())
            options[word] = "";
        else
            return false;
        return true;
    });
    return options;
}
