#pragma once

#include <cstddef>
#include <string>

namespace engine {

/// The bytes behind a base64 text, with or without blanks and line breaks in it; empty when it is damaged.
std::string decodeBase64(const std::string& text);
/// The content of gzip or zlib data; empty when it is damaged or longer than `mostBytes`.
std::string unpack(const std::string& packed, size_t mostBytes);

}
