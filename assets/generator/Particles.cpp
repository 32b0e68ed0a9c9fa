/*
 * Writes each "particles" entry of the tables as a property list that describes an emitter.
 * Queuing and writing are separate: addParticles adds a job per entry, and the job later calls
 * makeParticles. That takes the options one by one, writes them as pairs of key and value and
 * fills up the remaining keys with zeros. Taken options leave the map, so whatever is left at the
 * end is an unknown name. The file is saved last, so an entry with a mistake writes nothing.
 */
#include "Makers.h"
#include "Paint.h"

#include <pugixml.hpp>

namespace {

/// What a table calls a value, and the names under which the file keeps it and its variation.
struct Value { const char* name; const char* key; const char* variation; double standard; };

// A null variation marks a value that cannot vary. The last column is used when the table does not
// give the value. Width and height are stored under the keys for the variance of the position.
constexpr Value values[] = {
    {"count",    "maxParticles",        nullptr,                      40},
    {"seconds",  "duration",            nullptr,                      -1},
    {"life",     "particleLifespan",    "particleLifespanVariance",   1},
    {"speed",    "speed",               "speedVariance",              100},
    {"angle",    "angle",               "angleVariance",              90},
    {"size",     "startParticleSize",   "startParticleSizeVariance",  20},
    {"endsize",  "finishParticleSize",  "finishParticleSizeVariance", 0},
    {"spin",     "rotationEnd",         "rotationEndVariance",        0},
    {"width",    "sourcePositionVariancex", nullptr,                  0},
    {"height",   "sourcePositionVariancey", nullptr,                  0},
    {"gravity",  "gravityy",            nullptr,                      0},
};

/// Further keys that the format wants.
constexpr const char* zeros[] = {
    "emitterType", "gravityx", "sourcePositionx", "sourcePositiony", "radialAcceleration", "radialAccelVariance",
    "tangentialAcceleration", "tangentialAccelVariance", "rotationStart", "rotationStartVariance", "maxRadius", "maxRadiusVariance",
    "minRadius", "rotatePerSecond", "rotatePerSecondVariance", "startColorVarianceRed", "startColorVarianceGreen",
    "startColorVarianceBlue", "startColorVarianceAlpha", "finishColorVarianceRed", "finishColorVarianceGreen",
    "finishColorVarianceBlue", "finishColorVarianceAlpha",
};

// OpenGL's numbers for its blend factors, which the file stores as they are.
constexpr int oneGl = 1, sourceAlphaGl = 770, oneMinusSourceAlphaGl = 771;

void makeParticles(const Workplace& place, const Command& command)
{
    std::vector<std::string> words = command.words;
    auto options = takeOptions(words, {"glowing"});
    if (words.size() != 2)
        command.fail("particles are: particles NAME.plist NAME=VALUE ...");
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("plist");
    root.append_attribute("version") = "1.0";
    root = root.append_child("dict");
    // In a property list a value belongs to the key right before it, so the two are written
    // together.
    const auto add = [&](const std::string& key, const char* kind, const std::string& value) {
        root.append_child("key").text() = key.c_str();
        root.append_child(kind).text() = value.c_str();
    };
    const auto take = [&](const std::string& name, const std::string& standard) {
        const auto given = options.extract(name);
        return given ? unquoted(given.mapped()) : standard;
    };
    const auto addColor = [&](const std::string& prefix, const std::string& text) {
        // Of a gradient only the first colour counts. The parts are written from 0 to 1.
        const Rgba color = readPaint(text, {}, place.tables, command).first;
        add(prefix + "Red", "real", plain(color.red));
        add(prefix + "Green", "real", plain(color.green));
        add(prefix + "Blue", "real", plain(color.blue));
        add(prefix + "Alpha", "real", plain(color.alpha));
    };

    for (const Value& value : values) {
        const std::string text = take(value.name, plain(value.standard));
        // "100~20" splits into the value 100 and the variation 20. Without "~" the split lies at
        // the end and the variation is 0. Formulas are worked out with an empty scope, so they
        // cannot use names from one.
        const size_t split = std::min(text.find('~'), text.size());
        add(value.key, "real", plain(evaluate(text.substr(0, split), {})));
        if (value.variation)
            add(value.variation, "real", split < text.size() ? plain(evaluate(text.substr(split + 1), {})) : "0");
        else if (split < text.size())
            command.fail(std::string(value.name) + " cannot vary");
    }
    const std::string start = take("color", "#ffffff");
    addColor("startColor", start);
    // Without an end colour the particles keep their colour and fade out: "#ffcc00" ends as
    // "#ffcc00/0".
    addColor("finishColor", take("endcolor", start + "/0"));
    add("blendFuncSource", "integer", plain(sourceAlphaGl));
    // "glowing" adds the particles' light to what lies behind them; otherwise they cover it
    // according to their alpha.
    add("blendFuncDestination", "integer", plain(options.erase("glowing") ? oneGl : oneMinusSourceAlphaGl));
    const std::string texture = take("texture", "");
    // Just the picture's name goes into the file, so this check is what catches a misspelt one.
    if (!place.tables.picture(texture))
        command.fail("particles need texture=PICTURE; there is no picture \"" + texture + "\"");
    add("textureFileName", "string", texture);
    for (const char* key : zeros)
        add(key, "real", "0");
    // Has to come after the last option is taken, or known names would be rejected.
    if (!options.empty())
        command.fail("particles have no option \"" + options.begin()->first + "\"");
    document.save_file(place.file(unquoted(words[1])).c_str(), "  ");
}

}

/// particles NAME.plist texture=PICTURE NAME=VALUE~VARIATION ...
void addParticles(Jobs& jobs, const Workplace& place)
{
    for (const Entry* entry : place.tables.entries("particles")) {
        // Checked here as well, because the job needs the file's name before makeParticles runs.
        if (entry->head.words.size() < 2)
            entry->head.fail("particles are: particles NAME.plist NAME=VALUE ...");
        // The job keeps a reference to the workplace and a pointer to the entry, so both have to
        // live until it has run. The pointer is copied, as the loop's variable is gone by then.
        jobs.push_back({{unquoted(entry->head.words[1])}, place.recipes.of(*entry), [&place, entry] {
            makeParticles(place, entry->head);
        }});
    }
}
