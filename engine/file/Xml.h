#pragma once

#include <string>
#include <string_view>

namespace pugi { class xml_document; class xml_node; }

namespace engine {

/// Reads an XML file; false, and a line in the log, when it is missing or damaged.
bool readXml(const std::string& file, pugi::xml_document& document);
/// The value that follows a key in a property list; an empty one when neither name is there.
pugi::xml_node valueOf(const pugi::xml_node& dictionary, std::string_view key, std::string_view otherName = {});
/// A text from a file as a number that fits an int, whatever it says.
float toNumber(const char* text);

}
