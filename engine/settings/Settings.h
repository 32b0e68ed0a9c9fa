#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>

struct sqlite3;

namespace engine {

/// Values that survive the process, by name. An absent one reads false, 0 or 0.0. Reading costs a look-up in memory.
class Settings {
public:
    // A key holds one value, whichever type it was written as: 2.7 reads as 2 and true, true as 1 and 1.0.
    bool boolean(const std::string& key) const;
    int integer(const std::string& key) const;
    double real(const std::string& key) const;
    void set(const std::string& key, bool value);
    void set(const std::string& key, int value);
    void set(const std::string& key, double value);
    /// Keeps everything written so far, all of it or nothing, even if the process is killed at once. It waits for no disk, so
    /// a power failure may cost the last flushes. On a full disk the values stay in memory, and the next flush tries again.
    void flush();
    /// Flushes, and waits until a power failure can't cost anything either: for what was paid for.
    void flushToDisk();

    /// Reads the file's last flushed state. A damaged file is set aside; without a usable one the values live in memory,
    /// and it answers false.
    bool open(const std::string& path);
    void close();                               ///< without a flush, as if the process had been killed

private:
    struct Closer { void operator()(sqlite3* file) const; };
    using File = std::unique_ptr<sqlite3, Closer>;

    int read(const std::string& path);
    int write();

    std::unordered_map<std::string, double> values;     ///< a double holds every int exactly
    std::unordered_set<std::string> unsaved;
    File file;
    bool failing = false;                       ///< the last flush failed
};

Settings& settings();

}
