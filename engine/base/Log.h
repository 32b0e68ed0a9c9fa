#pragma once

namespace engine {

enum class LogLevel { silent, errors, all };

/// The level up to which lines are written; `errors` unless the GRUBWICK_LOG setting says otherwise.
extern LogLevel logLevel;

void writeLog(const char* format, ...) __attribute__((format(printf, 1, 2)));

/// A line on what happens. Costs one comparison when it is filtered, so a level may log in every frame.
#define logLine(...) do { if (engine::logLevel >= engine::LogLevel::all) engine::writeLog(__VA_ARGS__); } while (0)
/// A line on what went wrong. The game goes on.
#define logError(...) do { if (engine::logLevel >= engine::LogLevel::errors) engine::writeLog(__VA_ARGS__); } while (0)

}
