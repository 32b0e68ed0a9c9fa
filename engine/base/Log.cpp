/*
 * Reads the starting level from the environment and writes printf-style lines to stderr;
 * writeLog() itself filters nothing.
 */
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <string_view>

namespace engine {

namespace {

LogLevel levelFromEnvironment()
{
    const char* setting = std::getenv("GRUBWICK_LOG");
    const std::string_view level = setting ? setting : "";
    if (level == "all")
        return LogLevel::all;
    return level == "silent" ? LogLevel::silent : LogLevel::errors;
}

}

// Until this initialiser has run the level is 0, silent, so constructors of other globals may log
// in vain.
LogLevel logLevel = levelFromEnvironment();

void writeLog(const char* format, ...)
{
    std::va_list arguments;
    va_start(arguments, format);
    std::vfprintf(stderr, format, arguments);
    va_end(arguments);
    std::fputc('\n', stderr);
}

}
