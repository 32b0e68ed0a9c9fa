#pragma once

#include <string>

namespace engine {

/// Values that survive the process, by name. An absent one reads false, 0 or 0.0. Reading costs a look-up in memory.
class Settings {
public:
    bool boolean(const std::string& key) const;
    int integer(const std::string& key) const;
    double real(const std::string& key) const;
    void set(const std::string& key, bool value);
    void set(const std::string& key, int value);
    void set(const std::string& key, double value);
    /// Makes everything written so far durable, all of it or nothing.
    void flush();

    /// Reads the file's last flushed state. A damaged file is set aside; without a usable one the values live in memory.
    void open(const std::string& path);
    void close();                               ///< without a flush, as if the process had been killed
};

Settings& settings();

}
