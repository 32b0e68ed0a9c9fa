#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// A folder of its own for one test; gone with it.
class TemporaryFolder {
public:
    TemporaryFolder() : path(std::filesystem::temp_directory_path() / "grubwick-XXXXXX") { path = mkdtemp(path.string().data()); }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    TemporaryFolder(const TemporaryFolder&) = delete;

    std::string operator/(const std::string& name) const { return path / name; }

private:
    std::filesystem::path path;
};
