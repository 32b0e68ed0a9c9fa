#include "engine/file/Files.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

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
    if (folders == newFolders)
        return;
    folders = newFolders;
    found.clear();
}

void Files::searchFirst(const std::string& folder)
{
    if (!folders.empty() && folders.front() == folder)
        return;
    std::vector<std::string> reordered{folder};
    std::copy_if(folders.begin(), folders.end(), std::back_inserter(reordered), [&](const auto& other) { return other != folder; });
    setSearchFolders(reordered);
}

std::string Files::find(const std::string& name)
{
    if (const auto known = found.find(name); known != found.end())
        return known->second;
    if (!staysInside(name))
        return {};
    for (const std::string& folder : folders) {
        const fs::path path = fs::path(folder) / name;
        std::error_code error;
        if (fs::is_regular_file(path, error))
            return found[name] = path.string();
    }
    return {};
}

std::string Files::read(const std::string& name)
{
    std::ifstream file(find(name), std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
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
