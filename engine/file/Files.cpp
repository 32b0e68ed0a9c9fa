/*
 * Looks names up in an ordered list of folders and reads what it finds. A name is checked first,
 * then the folders are tried in turn until one holds a regular file. Reading uses the same search
 * and ends in `contentOf`, which takes a full path and limits the size.
 */
#include "engine/file/Files.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace engine {

namespace fs = std::filesystem;

namespace {

/// Whether the name stays inside whatever folder it is looked up in.
bool staysInside(const fs::path& name)
{
    if (name.empty() || name.is_absolute())
        return false;
    // Whole parts are compared: "a/../b" is refused although it would stay inside, while "a..b"
    // passes.
    return std::none_of(name.begin(), name.end(), [](const fs::path& part) { return part == ".."; });
}

}

const std::vector<std::string>& Files::searchFolders() const
{
    return folders;
}

void Files::setSearchFolders(const std::vector<std::string>& newFolders)
{
    folders = newFolders;
}

void Files::searchFirst(std::string folder)
{
    std::erase(folders, folder);
    folders.insert(folders.begin(), std::move(folder));
}

std::string Files::find(const std::string& name) const
{
    if (!staysInside(name))
        return {};
    for (const std::string& folder : folders) {
        const fs::path path = fs::path(folder) / name;
        std::error_code error;
        // With an error code nothing is thrown; a path that can't be examined counts as no match,
        // and the next folder is tried.
        if (fs::is_regular_file(path, error))
            return path.string();
    }
    return {};
}

std::string Files::read(const std::string& name) const
{
    return contentOf(find(name));
}

const std::set<std::string>& Files::missing() const
{
    return notFound;
}

void Files::noteMissing(const std::string& name)
{
    if (notFound.insert(name).second)
        logError("Not found: %s", name.c_str());
}

void Files::forgetMissing()
{
    notFound.clear();
}

Files& files()
{
    static Files instance;
    return instance;
}

std::string contentOf(const std::string& path)
{
    // A larger one, put among the downloaded files, could take all memory.
    constexpr uintmax_t mostBytes = 1 << 26;
    std::error_code error;
    const uintmax_t size = fs::file_size(path, error);
    // A file of exactly 67108864 bytes still passes.
    if (error || size > mostBytes)
        return {};
    std::string content(size, '\0');
    std::ifstream(path, std::ios::binary).read(content.data(), static_cast<std::streamsize>(size));
    return content;
}

}
