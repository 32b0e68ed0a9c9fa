#include "engine/settings/Settings.h"

#include "engine/base/Log.h"

#include <sqlite3.h>

#include <algorithm>
#include <filesystem>
#include <limits>
#include <unistd.h>

namespace engine {

namespace {

struct Finalizer { void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); } };
using Statement = std::unique_ptr<sqlite3_stmt, Finalizer>;

Statement prepare(sqlite3* file, const char* text)
{
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(file, text, -1, &statement, nullptr);
    return Statement(statement);
}

int run(sqlite3* file, const char* text)
{
    return sqlite3_exec(file, text, nullptr, nullptr, nullptr);
}

/// Ends what was begun and not committed.
struct Rollback {
    sqlite3* file;
    ~Rollback() { run(file, "ROLLBACK"); }
};

/// Brings the log's changes into the file, and all of it onto the disk itself. The log is then written anew from its start.
void foldLog(sqlite3* file)
{
    run(file, "PRAGMA wal_checkpoint");
}

/// Whether an error tells of the place (locked, unwritable, full) and not of the file's content.
bool blamesPlace(int error)
{
    constexpr int ofPlace[] = {SQLITE_PERM, SQLITE_BUSY, SQLITE_LOCKED, SQLITE_NOMEM, SQLITE_READONLY, SQLITE_IOERR, SQLITE_FULL, SQLITE_CANTOPEN};
    return std::find(std::begin(ofPlace), std::end(ofPlace), error) != std::end(ofPlace);
}

/// Moves the file out of the way, together with its journal, without which it would lose its last changes.
void setAside(const std::string& path)
{
    for (const char* part : {"", "-wal", "-journal"}) {
        std::error_code ignored;
        std::filesystem::rename(path + part, path + ".damaged" + part, ignored);
    }
}

}

void Settings::Closer::operator()(sqlite3* file) const
{
    sqlite3_close(file);
}

bool Settings::boolean(const std::string& key) const
{
    return real(key) != 0;
}

int Settings::integer(const std::string& key) const
{
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<double>(real(key), Limits::min(), Limits::max()));
}

double Settings::real(const std::string& key) const
{
    const auto found = values.find(key);
    return found == values.end() ? 0 : found->second;
}

void Settings::set(const std::string& key, bool value)
{
    set(key, static_cast<double>(value));
}

void Settings::set(const std::string& key, int value)
{
    set(key, static_cast<double>(value));
}

void Settings::set(const std::string& key, double value)
{
    const auto [entry, isNew] = values.try_emplace(key, value);
    if (!isNew && entry->second == value)
        return;
    entry->second = value;
    unsaved.insert(key);
}

void Settings::flush()
{
    if (!file || unsaved.empty())
        return;
    int error = write();
    if (error) {
        // On a full disk the log can't grow, but it can be written anew.
        foldLog(file.get());
        error = write();
    }
    if (error && !failing)
        logError("The settings can't be saved: %s", sqlite3_errstr(error));
    if (!error)
        unsaved.clear();
    failing = error;
}

void Settings::flushToDisk()
{
    flush();
    if (file)
        foldLog(file.get());
}

int Settings::write()
{
    const Rollback unlessCommitted{file.get()};
    if (const int error = run(file.get(), "BEGIN"))
        return error;
    const Statement statement = prepare(file.get(), "REPLACE INTO settings VALUES (?, ?)");
    for (const std::string& key : unsaved) {
        sqlite3_bind_text(statement.get(), 1, key.data(), static_cast<int>(key.size()), SQLITE_STATIC);
        sqlite3_bind_double(statement.get(), 2, values[key]);
        if (const int result = sqlite3_step(statement.get()); result != SQLITE_DONE)
            return result;
        sqlite3_reset(statement.get());
    }
    return run(file.get(), "COMMIT");
}

bool Settings::open(const std::string& path)
{
    close();
    int error = read(path);
    if (error && !blamesPlace(error)) {
        logError("The settings in %s are damaged (%s). They are set aside, new ones begin.", path.c_str(), sqlite3_errstr(error));
        close();
        setAside(path);
        error = read(path);
    }
    if (error) {
        logError("No settings can be kept in %s: %s", path.c_str(), sqlite3_errstr(error));
        close();
    } else {
        foldLog(file.get());
    }
    return !error;
}

int Settings::read(const std::string& path)
{
    sqlite3* opened = nullptr;
    const int error = sqlite3_open(path.c_str(), &opened);
    file.reset(opened);
    if (error)
        return error;
    // Grown at once to more than it needs: on a full disk the log could not be folded back into a file that must grow.
    int room = 1 << 15;
    sqlite3_file_control(opened, "main", SQLITE_FCNTL_CHUNK_SIZE, &room);
    // The log keeps its room, too, when the process ends by itself: the disk may have none for a new one.
    int isKept = 1;
    sqlite3_file_control(opened, "main", SQLITE_FCNTL_PERSIST_WAL, &isKept);
    // With a write-ahead log and this way of synchronising, a flush waits for no disk: it survives the end of the
    // process at once, and a power failure may cost the last flushes but never the file.
    for (const char* preparation : {
        "PRAGMA locking_mode = EXCLUSIVE",
        "PRAGMA journal_mode = WAL",
        "PRAGMA synchronous = NORMAL",
        "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value REAL) WITHOUT ROWID",
    })
        if (const int error = run(opened, preparation))
            return error;
    // A damaged version makes a file that may be written look as if it came from the future: good for reading only.
    if (sqlite3_db_readonly(opened, "main") == 1 && access(path.c_str(), W_OK) == 0)
        return SQLITE_CORRUPT;

    const Statement check = prepare(opened, "PRAGMA quick_check(1)");
    if (const int result = sqlite3_step(check.get()); result != SQLITE_ROW)
        return result;
    if (std::string("ok") != reinterpret_cast<const char*>(sqlite3_column_text(check.get(), 0)))
        return SQLITE_CORRUPT;
    const Statement all = prepare(opened, "SELECT key, value FROM settings");
    int result = SQLITE_OK;
    while ((result = sqlite3_step(all.get())) == SQLITE_ROW) {
        const auto* key = reinterpret_cast<const char*>(sqlite3_column_text(all.get(), 0));
        if (!key)
            return SQLITE_CORRUPT;
        values[key] = sqlite3_column_double(all.get(), 1);
    }
    if (result != SQLITE_DONE)
        return result;
    // What can be read may still refuse every change.
    return run(opened, "BEGIN; REPLACE INTO settings VALUES ('', 0); ROLLBACK");
}

void Settings::close()
{
    file.reset();
    values.clear();
    unsaved.clear();
    failing = false;
}

Settings& settings()
{
    static Settings instance;
    return instance;
}

}
