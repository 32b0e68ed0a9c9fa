/*
 * Reads a script, splits its lines into words and runs them as commands on one Driver. Lines
 * before "start" prepare the game, a stretch that ends in "restart" plays in a child process, and
 * the last stretch plays in this one. A table gives each command its word counts and the moment
 * when it is allowed; print and expect share a second table of questions. A command fails by
 * throwing a Fault, which ends the play with the file and line named and exit status 1.
 */
#include "platform/desktop/PlayScript.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/file/Files.h"
#include "engine/node/Stage.h"
#include "engine/settings/Settings.h"
#include "engine/sound/Sound.h"
#include "platform/desktop/Driver.h"
#include "platform/desktop/Screen.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace desktop {

namespace {

using Words = std::vector<std::string>;
using Fault = std::runtime_error;

// Values

template <class T>
std::optional<T> numberIn(const std::string& word)
{
    T value{};
    const char* end = word.data() + word.size();
    const auto [stop, error] = std::from_chars(word.data(), end, value);
    // The whole word must be used up: "12" is a number, "12px" is not, and neither is a value too
    // large for the type.
    return error == std::errc{} && stop == end ? std::optional(value) : std::nullopt;
}

template <class T = double>
T number(const std::string& word)
{
    if (const auto value = numberIn<T>(word))
        return *value;
    throw Fault('"' + word + "\" is not a number that fits here");
}

// With a % sign the number is a share of the extent, so "50%" of 480 is 240; without one it is
// taken as it stands.
float coordinate(std::string word, float extent)
{
    if (!word.ends_with('%'))
        return number<float>(word);
    word.pop_back();
    return number<float>(word) / 100 * extent;
}

// Needs two words at least, which the word counts in the command table ensure.
engine::Vec2 point(const Words& words)
{
    const engine::Size window = engine::stage().windowSize();
    return {coordinate(words[0], window.width), coordinate(words[1], window.height)};
}

int finger(const Words& words)
{
    return words.size() > 2 ? number<int>(words[2]) : 0;
}

template <class Texts>
std::string joined(const Texts& texts)
{
    std::string result;
    for (const std::string& text : texts)
        result += (result.empty() ? "" : " ") + text;
    return result;
}

// What can be asked

struct Question {
    const char* name;
    // 0 or 1, since an answer is handed a single word at most.
    size_t arguments;
    std::string (*answer)(const Driver& driver, const std::string& argument);
};

const Question questions[] = {
    {"int", 1, [](const Driver&, const std::string& key) { return std::to_string(engine::settings().integer(key)); }},
    {"bool", 1, [](const Driver&, const std::string& key) { return std::string(engine::settings().boolean(key) ? "true" : "false"); }},
    {"double", 1, [](const Driver&, const std::string& key) {
        std::ostringstream text;
        // 15 digits are what a double surely keeps of a decimal number, so 0.1 is printed as 0.1
        // and without trailing zeros.
        text << std::setprecision(15) << engine::settings().real(key);
        return text.str();
    }},
    {"scene", 0, [](const Driver&, const std::string&) { return className(engine::stage().scene()); }},
    {"text", 1, [](const Driver&, const std::string& text) { return std::string(nodeWithText(text) ? "yes" : "no"); }},
    {"nodes", 0, [](const Driver&, const std::string&) { return std::to_string(nodeCount()); }},
    {"music", 0, [](const Driver&, const std::string&) { return engine::sound().music(); }},
    {"sounds", 0, [](const Driver&, const std::string&) { return joined(engine::sound().takeEffects()); }},
    {"java", 0, [](const Driver& driver, const std::string&) { return driver.lastRequest(); }},
    {"missing", 0, [](const Driver&, const std::string&) { return joined(engine::files().missing()); }},
};

/// Answers the question at the front of the words and takes it off.
std::string answer(const Driver& driver, Words& words)
{
    const auto* question = std::find_if(std::begin(questions), std::end(questions), [&](const Question& known) { return words[0] == known.name; });
    // The count includes the question's own name, so a question with one argument needs two words.
    // The first word itself is sure to exist because print and expect demand one.
    if (question == std::end(questions) || words.size() <= question->arguments)
        throw Fault("nothing known is asked");
    const std::string argument = question->arguments ? words[1] : "";
    // What stays behind belongs to the caller: after "int coins 5" that is "5". The argument was
    // copied before, as the erase would take it away.
    words.erase(words.begin(), words.begin() + 1 + static_cast<int>(question->arguments));
    return question->answer(driver, argument);
}

// Takes a copy of the words because answer removes the question from them; a remainder means that
// the line said too much.
void print(Driver& driver, Words words)
{
    const std::string found = answer(driver, words);
    if (!words.empty())
        throw Fault("too many words");
    std::cout << found << '\n';
}

// Compares the answer with the rest of the line. With nothing after the question an empty answer
// is expected, so "expect missing" passes when no file was missed.
void expect(Driver& driver, Words words)
{
    // Must be read before answer takes the question off the words.
    const bool asksForMissing = words[0] == "missing";
    const std::string found = answer(driver, words);
    const std::string wanted = joined(words);
    const auto foundNumber = numberIn<double>(found);
    // A found number is compared by value, so 1.5 matches "1.50", and a wanted text that is no
    // number makes them differ. Other answers are compared as text, where extra blanks do not
    // count.
    const bool same = foundNumber ? foundNumber == numberIn<double>(wanted) : singleSpaced(found) == singleSpaced(wanted);
    if (!same)
        throw Fault((asksForMissing && !found.empty() ? "no such file or frame: " : "found ") + (found.empty() ? "nothing" : found));
}

void store(const Words& words)
{
    const auto& [type, key, value] = std::tie(words[0], words[1], words[2]);
    if (type == "int")
        engine::settings().set(key, number<int>(value));
    else if (type == "double")
        engine::settings().set(key, number(value));
    else if (type == "bool" && (value == "true" || value == "false"))
        engine::settings().set(key, value == "true");
    else
        throw Fault("store takes an int, a double, or a bool that is true or false");
    // A stretch before a restart ends in _exit, so the value is written out now and not left to an
    // orderly end.
    engine::settings().flush();
}

// Commands

enum Moment { beforeLaunch = 1, afterLaunch = 2, always = 3 };

// The moment is a set of bits: always is 3, which has a bit in common with both beforeLaunch, 1,
// and afterLaunch, 2.
struct Command {
    const char* name;
    size_t least, most;                         ///< words that follow
    Moment moment;
    void (*run)(Driver& driver, const Words& words);
};

// In effect no upper limit, for commands whose last words may be a text of some length.
constexpr size_t any = 1000;

// "start" and "restart" are not here because playScript looks for them itself. One in the wrong
// place, such as a second "start", therefore fails as an unknown command.
const Command commands[] = {
    {"window", 2, 2, beforeLaunch, [](Driver&, const Words& words) { engine::stage().setWindowSize({number<float>(words[0]), number<float>(words[1])}); }},
    {"seed", 1, 1, beforeLaunch, [](Driver&, const Words& words) { engine::seedRandom(number<uint64_t>(words[0])); }},
    {"time", 1, 1, beforeLaunch, [](Driver&, const Words& words) { engine::setWallTime(std::llround(number(words[0]) * 1'000'000)); }},
    {"store", 3, 3, always, [](Driver&, const Words& words) { store(words); }},
    {"level", 1, 1, afterLaunch, [](Driver& driver, const Words& words) { driver.goToLevel(number<int>(words[0])); }},
    {"map", 0, 0, afterLaunch, [](Driver& driver, const Words&) { driver.goToMap(); }},
    {"title", 0, 0, afterLaunch, [](Driver& driver, const Words&) { driver.goToTitle(); }},
    {"wait", 1, 1, afterLaunch, [](Driver& driver, const Words& words) { driver.wait(number(words[0])); }},
    {"steps", 1, 1, afterLaunch, [](Driver& driver, const Words& words) { driver.steps(number<int>(words[0])); }},
    {"later", 1, 1, afterLaunch, [](Driver& driver, const Words& words) { driver.later(number(words[0])); }},
    {"tap", 1, 2, afterLaunch, [](Driver& driver, const Words& words) {
        // Two words are read as a point, so a text with blanks has to be quoted to arrive as one
        // word.
        if (words.size() == 2)
            driver.tap(point(words));
        else if (!driver.tap(words[0]))
            throw Fault("no visible text says this");
    }},
    {"press", 2, 3, afterLaunch, [](Driver& driver, const Words& words) { driver.press(point(words), finger(words)); }},
    {"drag", 2, 3, afterLaunch, [](Driver& driver, const Words& words) { driver.drag(point(words), finger(words)); }},
    {"release", 2, 3, afterLaunch, [](Driver& driver, const Words& words) { driver.release(point(words), finger(words)); }},
    {"tilt", 2, 2, afterLaunch, [](Driver& driver, const Words& words) { driver.tilt({number<float>(words[0]), number<float>(words[1])}); }},
    {"back", 0, 0, afterLaunch, [](Driver& driver, const Words&) { driver.pressBack(); }},
    {"background", 0, 0, afterLaunch, [](Driver& driver, const Words&) { driver.enterBackground(); }},
    {"foreground", 0, 0, afterLaunch, [](Driver& driver, const Words&) { driver.enterForeground(); }},
    {"java", 1, 2, afterLaunch, [](Driver& driver, const Words& words) {
        if (!driver.callBack(words[0], words.size() > 1 ? number<int>(words[1]) : 0))
            throw Fault("the Java side has no such callback");
    }},
    {"print", 1, any, always, [](Driver& driver, const Words& words) { print(driver, words); }},
    {"expect", 1, any, always, [](Driver& driver, const Words& words) { expect(driver, words); }},
    {"tree", 0, 0, afterLaunch, [](Driver&, const Words&) { std::cout << sceneTree(); }},
    {"picture", 1, 1, afterLaunch, [](Driver& driver, const Words& words) {
        if (!driver.savePicture(words[0]))
            throw Fault("the picture cannot be written");
    }},
};

// Checks moment and word count before the command runs, so the functions in the table may index up
// to their least count without looking.
void run(Driver& driver, Words words, Moment moment)
{
    const std::string name = words[0];
    words.erase(words.begin());
    const auto* command = std::find_if(std::begin(commands), std::end(commands), [&](const Command& known) { return name == known.name; });
    if (command == std::end(commands) || !(command->moment & moment))
        throw Fault("no such command " + std::string(moment == beforeLaunch ? "before" : "after") + " the start");
    if (words.size() < command->least || words.size() > command->most)
        throw Fault("too many or too few words");
    command->run(driver, words);
}

/// A line with an open quote is one word, which no command has.
Words wordsOf(const std::string& line)
{
    std::istringstream stream(line);
    Words words;
    // A # starts a comment just where a word would begin; inside a word, as in a#b, it is kept.
    while ((stream >> std::ws).peek() != EOF && stream.peek() != '#') {
        std::string word;
        // Reads either a plain word or a quoted one, in which a backslash escapes a quote. It
        // fails when the closing quote is missing.
        if (!(stream >> std::quoted(word)))
            return {line};
        words.push_back(word);
    }
    return words;
}

}

int playScript(const Game& game, const std::string& file)
{
    std::ifstream stream(file);
    if (!stream) {
        std::cerr << file << " cannot be read\n";
        return 1;
    }
    // The whole script is read first, since the play has to know where a stretch ends before it
    // starts a process for it.
    std::vector<Words> lines;
    for (std::string line; std::getline(stream, line);)
        lines.push_back(wordsOf(line));
    // Finds a line that consists of this one word, from the given index on, and gives the number
    // of lines when there is none.
    const auto find = [&](size_t from, const char* command) -> size_t {
        return std::find(lines.begin() + static_cast<int>(from), lines.end(), Words{command}) - lines.begin();
    };

    Driver driver(game);
    // Plays the lines from the first index up to, but without, the second, and stops at the first
    // fault. Empty lines and pure comments have no words and are passed over.
    const auto play = [&](size_t from, size_t to, Moment moment) {
        for (size_t i = from; i < to; ++i) {
            try {
                if (!lines[i].empty())
                    run(driver, lines[i], moment);
            } catch (const Fault& fault) {
                // Brings out what the script has printed so far, so that it stands before the
                // message when both go to one terminal.
                std::cout.flush();
                std::cerr << file << ':' << i + 1 << ": " << joined(lines[i]) << ": " << fault.what() << '\n';
                return false;
            }
        }
        return true;
    };

    const size_t start = find(0, "start");
    if (!play(0, start, beforeLaunch))
        return 1;
    // Without a "start" line the script was preparation alone, and it ends well with no launch.
    if (start == lines.size())
        return 0;
    size_t next = start + 1;
    // With "start" at index 0, "restart" at 4 and 9 lines, a child plays 1 to 3, next becomes 5,
    // and the launch below plays 5 to 8.
    for (size_t end; (end = find(next, "restart")) < lines.size(); next = end + 1)
        if (!driver.playUntilKilled([&] { return play(next, end, afterLaunch); }))
            return 1;
    // This process launches after the last restart, so each child is forked from a driver that has
    // not launched and starts the game afresh.
    driver.launch();
    return play(next, lines.size(), afterLaunch) ? 0 : 1;
}

}
