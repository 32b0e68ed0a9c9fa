#pragma once

#include "Formula.h"

#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

struct Table;

/// A mistake in a table; the message starts with its file and line.
struct TableError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The words of one command of a table, and where it stands. A quoted text keeps its opening quote.
struct Command {
    const Table* table = nullptr;
    int line = 0;
    std::vector<std::string> words;

    [[noreturn]] void fail(const std::string& message) const;
};

/// A line at the left edge of a table with the commands that follow it.
struct Entry {
    Command head;
    std::vector<Command> body;
};

/// One file of tables. Its shapes and colours are its own, unless the file's name starts with "common".
struct Table {
    std::string file;
    bool isCommon = false;
    std::vector<Entry> entries;
    std::unordered_map<std::string, const Entry*> shapes;
    std::unordered_map<std::string, const Entry*> colors;
};

/// A picture, one of a series or single: its size and the values of its drawing.
struct Picture {
    std::string name;
    const Entry* entry = nullptr;
    int width = 0;
    int height = 0;
    Scope scope;
    std::string whiteTwin;              ///< name of the same picture all in white, or empty
};

/// All tables of a folder.
class Tables {
public:
    explicit Tables(const std::string& folder);

    const std::map<std::string, Picture>& pictures() const { return picturesByName; }
    const Picture* picture(const std::string& name) const;
    const Entry* shape(const std::string& name, const Table& from) const;
    const Entry* color(const std::string& name, const Table& from) const;
    /// The entries that start with this word.
    std::vector<const Entry*> entries(const std::string& kind) const;

private:
    void enter(Table& table);
    void addPictures(const Entry& entry, int& width, int& height);
    void claimName(const std::string& name, const Command& place);

    std::vector<Table> tables;
    std::map<std::string, Picture> picturesByName;
    std::unordered_map<std::string, const Command*> names;  ///< of all files and pictures, and who makes them
};

/// One name of a series and its place in it.
struct SeriesName {
    std::string name;
    double number = 0;
    int place = 0;
    double share = 0;                   ///< 0 for the first, just below 1 for the last
};

/// "Mox{0..3}.png" and "Mox{on,off}.png" written out; a name without braces stays alone.
std::vector<SeriesName> writtenOut(const std::string& name, const Command& command);

/// Carries out "for NAME FIRST..LAST COMMAND": calls `run` with the words of COMMAND and a scope in which NAME counts.
void repeat(const Command& command, const std::vector<std::string>& words, const Scope& scope,
            const std::function<void(const std::vector<std::string>&, Scope&)>& run);

/// A word without the quote that marks it as a text.
std::string unquoted(const std::string& word);

/// Takes the words NAME=VALUE and the named flags out of a command's words; a flag has the value "".
std::map<std::string, std::string> takeOptions(std::vector<std::string>& words, const std::vector<std::string>& flags = {});
