#pragma once

#include <string>

namespace pugi { class xml_document; }

namespace engine {

/// Reads an XML file; false, and a line in the log, when it is missing or damaged.
bool readXml(const std::string& file, pugi::xml_document& document);
/// A text from a file as a number that fits an int, whatever it says.
float toNumber(const char* text);

}
