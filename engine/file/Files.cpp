#include "engine/file/Files.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace engine {

namespace fs = std::filesystem;

namespace {

/// Whether the name stays inside whatever folder it is looked up in.
bool staysInside(const fs::path& name)
{
    if (name.empty() || name.is_absolute())
        return false;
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
        if (fs::is_regular_file(path, error))
            return path.string();
    }
    return {};
}

std::string Files::read(const std::string& name) const
{
    std::ostringstream content;
    content << std::ifstream(find(name), std::ios::binary).rdbuf();
    return std::move(content).str();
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

}
