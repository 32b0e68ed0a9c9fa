/*
 * Loads XML through the engine's file search and pugixml, and picks values and numbers out of it.
 */
#include "engine/file/Xml.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <pugixml.hpp>

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace engine {

bool readXml(const std::string& file, pugi::xml_document& document)
{
    if (!files().exists(file)) {
        files().noteMissing(file);
        return false;
    }
    const std::string text = files().read(file);
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result)
        logError("Damaged file: %s: %s", file.c_str(), result.description());
    return result;
}

pugi::xml_node valueOf(const pugi::xml_node& dictionary, std::string_view key, std::string_view otherName)
{
    // Keys and values are siblings, so the value is the node right after the first key that
    // matches. An empty `otherName` is left out, or it would match a key without text.
    for (const pugi::xml_node& entry : dictionary.children("key"))
        if (const std::string_view name = entry.child_value(); name == key || (name == otherName && !name.empty()))
            return entry.next_sibling();
    return {};
}

float toNumber(const char* text)
{
    const float number = std::strtof(text, nullptr);
    // The bounds lie within an int: 3e9 becomes 1e9, while "nan" and "inf" become 0.
    return std::isfinite(number) ? std::clamp(number, -1e9f, 1e9f) : 0;
}

}
