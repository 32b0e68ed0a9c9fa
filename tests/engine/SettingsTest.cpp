/*
 * Checks that the settings survive what can happen to a program and its disk: being killed, a
 * power failure, a full disk, a damaged file and a second game. Values are set in memory, flush
 * hands them to the file, and flushToDisk also waits for the disk. SmallDisk and SafeDisk simulate
 * the disk by taking over the system's calls for writing and syncing, and both keep static state,
 * so one of each may live at a time. Child processes are ended without destructors to stand for
 * runs that never closed their settings.
 */
#include "engine/settings/Settings.h"
#include "tests/engine/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <sqlite3.h>

#include <csignal>
#include <fstream>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

/// While it lives, all files of the folder together find room for that many bytes.
class SmallDisk {
public:
    // SQLite lets its system calls be replaced by name. This affects the whole process, and
    // children forked while the object lives inherit it.
    SmallDisk(const std::string& folder, off_t bytes)
    {
        path = folder;
        room = bytes;
        sqlite3_vfs* system = sqlite3_vfs_find(nullptr);
        system->xSetSystemCall(system, "pwrite64", reinterpret_cast<sqlite3_syscall_ptr>(write));
    }
    ~SmallDisk()
    {
        sqlite3_vfs* system = sqlite3_vfs_find(nullptr);
        // Null brings back SQLite's own default for this call.
        system->xSetSystemCall(system, "pwrite64", nullptr);
    }

private:
    // Counts only what makes a file longer. With room for 65,536 bytes and 62,000 in use, a write
    // that appends 4,096 would come to 66,096 and fails as on a full disk, while one that stays
    // within its file always goes through, even with no room at all.
    static ssize_t write(int file, const void* data, size_t size, off_t at)
    {
        struct stat now{};
        fstat(file, &now);
        // The part of the write beyond the present end of the file. The sizes of all files, this
        // one included, are added below.
        off_t used = std::max<off_t>(at + static_cast<off_t>(size) - now.st_size, 0);
        const bool grows = used > 0;
        for (const auto& entry : std::filesystem::directory_iterator(path))
            used += static_cast<off_t>(entry.file_size());
        if (!grows || used <= room)
            return pwrite(file, data, size, at);
        errno = ENOSPC;
        return -1;
    }

    // Static, as SQLite calls a plain function that has no object to ask.
    inline static std::string path;
    inline static off_t room;
};

/// Keeps what a power failure would leave: each file as it was when the disk was last waited for.
struct SafeDisk {
    SafeDisk() { current = this; }
    ~SafeDisk() { current = nullptr; }

    int coinsAfterFailure()
    {
        // Opening the copies may sync them as well, and that must not change them or be counted.
        current = nullptr;
        Settings left;
        left.open(folder / "settings");
        return left.integer("TotalCoinCount");
    }

    const TemporaryFolder folder;
    int waits = 0;
    // The disk that the replaced fdatasync reports to. While it is null, a sync does nothing.
    inline static SafeDisk* current = nullptr;
};

}

/// In the place of the system's.
extern "C" int fdatasync(int file)
{
    // The link under /proc leads from the descriptor to the path, whose last part names the copy.
    // The log is thus copied beside its database under the name SQLite looks for. The check for a
    // regular file leaves out directories.
    const auto path = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file));
    if (SafeDisk::current && std::filesystem::is_regular_file(path)) {
        ++SafeDisk::current->waits;
        std::filesystem::copy_file(path, SafeDisk::current->folder / path.filename(), std::filesystem::copy_options::overwrite_existing);
    }
    return 0;
}

TEST(Settings, AValueReadsAsEveryType)
{
    // Any number but zero is true, even -0.5, whose integer is 0. Integers are cut towards zero
    // and held at the limits of int: 1e12 reads 2147483647.
    struct { double written; bool boolean; int integer; } const cases[] = {
        {0, false, 0}, {1, true, 1}, {-3, true, -3}, {2.7, true, 2}, {-0.5, true, 0},
        {2147483647.0, true, 2147483647}, {1e12, true, 2147483647}, {-1e12, true, -2147483647 - 1},
    };
    Settings store;
    for (const auto& value : cases) {
        store.set("key", value.written);
        EXPECT_EQ(store.boolean("key"), value.boolean) << value.written;
        EXPECT_EQ(store.integer("key"), value.integer) << value.written;
        EXPECT_EQ(store.real("key"), value.written);
    }
    EXPECT_FALSE(store.boolean("absent"));
    EXPECT_EQ(store.integer("absent"), 0);
    EXPECT_EQ(store.real("absent"), 0.0);
}

TEST(Settings, OnlyWhatWasFlushedIsThereAgain)
{
    const TemporaryFolder folder;
    // The fraction has to come back to the last bit, as the values are compared exactly.
    constexpr double now = 1766736000.123456;
    Settings store;
    store.open(folder / "settings");
    store.set("LastLifeTime", now);
    store.set("TotalCoinCount", -2147483647 - 1);
    store.set("MusicOption", true);
    store.flush();
    // This change and the next are never flushed, so close drops them.
    store.set("MusicOption", false);
    store.set("RemainingLives", 5);
    store.close();
    // A closed store has forgotten its values, so what is read below comes from the file.
    EXPECT_EQ(store.real("LastLifeTime"), 0.0);

    store.open(folder / "settings");
    EXPECT_EQ(store.real("LastLifeTime"), now);
    EXPECT_EQ(store.integer("TotalCoinCount"), -2147483647 - 1);
    EXPECT_TRUE(store.boolean("MusicOption"));
    EXPECT_EQ(store.integer("RemainingLives"), 0);
}

TEST(Settings, AKilledProcessLeavesItsLastFlush)
{
    const TemporaryFolder folder;
    int flushed = 0;
    for (int round = 0; round < 8; ++round) {
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        const pid_t child = fork();
        if (child == 0) {
            Settings store;
            store.open(folder / "settings");
            // Counting goes on from what the last round left, so the numbers rise over all rounds.
            // The child never leaves this loop by itself and so can't run into the rest of the
            // test.
            for (int count = store.integer("first") + 1;; ++count) {
                store.set("first", count);
                store.set("second", count);
                store.flush();
                // The report comes after the flush: a number that the parent has read must be in
                // the file.
                if (write(reports[1], &count, sizeof count) < 0)
                    _exit(1);
            }
        }
        // With this end still open here, the loop that empties the pipe would wait for ever, as it
        // ends once no writer is left.
        close(reports[1]);
        // Dies at a different point of its work each time.
        for (int count = 0; count < 150 * round + 1; ++count)
            ASSERT_EQ(read(reports[0], &flushed, sizeof flushed), ssize_t{sizeof flushed});
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // The child may have reported more before it died. The last report is the one to compare
        // with.
        while (read(reports[0], &flushed, sizeof flushed) > 0) {}
        close(reports[0]);

        Settings store;
        store.open(folder / "settings");
        EXPECT_GE(store.integer("first"), flushed);
        // One more is right if the child died between its flush and its report. Both values come
        // from the same flush, so they must agree even then.
        EXPECT_LE(store.integer("first"), flushed + 1);
        EXPECT_EQ(store.integer("first"), store.integer("second"));
    }
}

TEST(Settings, OnlyWhatWasForcedToTheDiskOutlastsAPowerFailure)
{
    const TemporaryFolder folder;
    Settings store;
    store.open(folder / "settings");
    store.set("TotalBrainCount", 15);
    store.flush();                              // begins a log
    // Made after the first flush, so that the waits for setting up the files aren't counted.
    SafeDisk disk;
    for (int coins = 1; coins <= 100; ++coins) {
        store.set("TotalCoinCount", coins);
        store.flush();
    }
    EXPECT_EQ(disk.waits, 0);
    store.flushToDisk();                        // though nothing is unsaved
    // This reaches the file but not the disk, so a power failure takes it back to 100.
    store.set("TotalCoinCount", 101);
    store.flush();
    EXPECT_EQ(disk.coinsAfterFailure(), 100);
}

TEST(Settings, ALaunchForcesToTheDiskWhatTheLastRunHasLeft)
{
    const TemporaryFolder folder;
    Settings store;
    // The store isn't open yet when the process splits, so no open database is shared by parent
    // and child.
    const pid_t child = fork();
    if (child == 0) {
        store.open(folder / "settings");
        store.set("TotalCoinCount", 30);
        store.flush();
        // Ends without destructors, so nothing gets the chance to close the store in an orderly
        // way.
        _exit(0);
    }
    waitpid(child, nullptr, 0);
    SafeDisk disk;
    // Nothing is set or flushed here. Opening alone must force the child's 30 to the disk.
    store.open(folder / "settings");
    EXPECT_EQ(disk.coinsAfterFailure(), 30);
}

TEST(Settings, ANearlyFullDiskHasRoomForEveryFlush)
{
    const TemporaryFolder folder;
    const SmallDisk disk(folder / "", 64 * 1024);
    // If each flush added just one page of 4,096 bytes, 500 would need about 2 MB. With 64 KB the
    // space has to be used again and again.
    constexpr int launches = 3, flushes = 500, levels = 200;
    for (int launch = 0; launch < launches; ++launch) {
        const pid_t child = fork();
        if (child == 0) {
            Settings store;
            store.open(folder / "settings");
            for (int i = 0; i < flushes; ++i) {
                store.set("LevelTypeBestTime" + std::to_string(i % levels), i);
                // Each launch goes on from the stored count. One whose last flush didn't reach the
                // file would make the next start lower, and the sum would miss 1500.
                store.set("TotalCoinCount", store.integer("TotalCoinCount") + 1);
                store.flush();
            }
            _exit(0);
        }
        waitpid(child, nullptr, 0);
    }
    Settings store;
    store.open(folder / "settings");
    EXPECT_EQ(store.integer("TotalCoinCount"), launches * flushes);
}

TEST(Settings, AFullDiskTakesWhatIsBoughtAfterAnOrderlyEnd)
{
    const TemporaryFolder folder;
    Settings store;
    store.open(folder / "settings");
    store.set("TotalCoinCount", 30);
    store.flush();
    store.close();
    // From here on no file can grow. The flush must get by with the room that the files have kept
    // after close.
    const SmallDisk disk(folder / "", 0);
    store.open(folder / "settings");
    store.set("TotalCoinCount", 5030);
    store.flushToDisk();
    store.open(folder / "settings");
    EXPECT_EQ(store.integer("TotalCoinCount"), 5030);
}

TEST(Settings, AFullDiskDelaysAFlushAndDamagesNothing)
{
    const TemporaryFolder folder;
    Settings store;
    store.open(folder / "settings");
    store.set("TotalCoinCount", 30);
    store.flush();
    store.close();
    std::filesystem::remove(folder / "settings-wal");   // its room would do
    {
        const SmallDisk disk(folder / "", 0);
        // A full disk is no damage: the store opens, reads the old value and must not set the file
        // aside.
        EXPECT_TRUE(store.open(folder / "settings"));
        EXPECT_EQ(store.integer("TotalCoinCount"), 30);
        store.set("TotalCoinCount", 5030);
        // Nothing can be written now. The new value stays in memory, still marked as unsaved.
        store.flushToDisk();
        EXPECT_EQ(store.integer("TotalCoinCount"), 5030);
        EXPECT_FALSE(std::filesystem::exists(folder / "settings.damaged"));
    }
    // There is room again, and this flush has to write what the failed one couldn't, without
    // another set.
    store.flush();
    store.open(folder / "settings");
    EXPECT_EQ(store.integer("TotalCoinCount"), 5030);
}

TEST(Settings, ADamagedFileIsSetAsideAndANewOneBegins)
{
    const TemporaryFolder folder;
    const std::string path = folder / "settings";
    Settings store;
    store.open(path);
    // So many values make the file longer than the 6,096 bytes that the damage below reaches into.
    for (int level = 0; level < 300; ++level)
        store.set("LevelType" + std::to_string(level), level);
    store.flush();
    store.close();
    std::ifstream file(path, std::ios::binary);
    const std::string sound(std::istreambuf_iterator<char>(file), {});

    // In turn: no database, one cut off in the middle, one with its start intact but 2,000 bytes
    // overwritten further on, and two with a version number in the header that is too high, first
    // for writing and then for reading.
    const std::string damaged[] = {
        "no settings at all",
        sound.substr(0, 6000),
        std::string(sound).replace(4096, 2000, 2000, '\xff'),
        std::string(sound).replace(18, 1, 1, '\x7f'),     // a version that may be read, but not written
        std::string(sound).replace(19, 1, 1, '\x7f'),
    };
    for (const std::string& content : damaged) {
        // The one from the last case would otherwise pass for the one expected now.
        std::filesystem::remove(path + ".damaged");
        std::filesystem::remove(path + "-wal");         // it would mend the file
        std::ofstream(path, std::ios::binary) << content;
        store.open(path);
        // It was 7 in the sound file. Nothing is rescued, even if parts could still be read.
        EXPECT_EQ(store.integer("LevelType7"), 0);
        // The file is moved away whole, not shortened or mended.
        EXPECT_EQ(std::filesystem::file_size(path + ".damaged"), content.size());
        store.set("TotalCoinCount", 30);
        store.flush();
        store.open(path);
        EXPECT_EQ(store.integer("TotalCoinCount"), 30);
        // The next case replaces the file, which must not happen under an open store.
        store.close();
    }
}

TEST(Settings, AFileThatRefusesEveryChangeIsSetAside)
{
    // These are sound databases whose settings can't take a new row: the owner is required but
    // unknown to the store, a view isn't a table, and a trigger aborts each insert. The last two
    // strings form one entry.
    const char* const files[] = {
        "CREATE TABLE settings (key TEXT, value REAL, owner TEXT NOT NULL)",
        "CREATE VIEW settings AS SELECT 'RemainingLives' AS key, 5 AS value",
        "CREATE TABLE settings (key TEXT PRIMARY KEY, value REAL);"
        "CREATE TRIGGER guard BEFORE INSERT ON settings BEGIN SELECT RAISE(ABORT, 'read only'); END",
    };
    for (const char* content : files) {
        const TemporaryFolder folder;
        sqlite3* file = nullptr;
        sqlite3_open((folder / "settings").c_str(), &file);
        ASSERT_EQ(sqlite3_exec(file, content, nullptr, nullptr, nullptr), SQLITE_OK) << content;
        sqlite3_close(file);
        Settings store;
        EXPECT_TRUE(store.open(folder / "settings"));
        // The value has to end up in a new file, though the one found at first refuses it.
        store.set("TotalCoinCount", 30);
        store.flush();
        store.open(folder / "settings");
        EXPECT_EQ(store.integer("TotalCoinCount"), 30) << content;
        EXPECT_TRUE(std::filesystem::exists(folder / "settings.damaged"));
    }
}

TEST(Settings, WithoutAUsablePlaceTheValuesLiveInMemory)
{
    const TemporaryFolder folder;
    Settings store;
    // The folder isn't created on demand. Opening fails, and a flush without a file must leave the
    // values as they are.
    EXPECT_FALSE(store.open(folder / "no such folder/settings"));
    store.set("TotalCoinCount", 30);
    store.flush();
    EXPECT_EQ(store.integer("TotalCoinCount"), 30);
}

TEST(Settings, ASecondGameLeavesTheFileToTheFirst)
{
    const TemporaryFolder folder;
    Settings first, second;
    EXPECT_TRUE(first.open(folder / "settings"));
    first.set("TotalCoinCount", 30);
    first.flush();
    // The file belongs to the first store while that is open. The second one keeps its 1 in
    // memory, and neither its flush nor its close may touch the 30.
    EXPECT_FALSE(second.open(folder / "settings"));
    second.set("TotalCoinCount", 1);
    second.flush();
    second.close();
    first.close();
    first.open(folder / "settings");
    EXPECT_EQ(first.integer("TotalCoinCount"), 30);
}
