#pragma once

#include <set>
#include <string>
#include <vector>

namespace engine {

/// Finds the application's files by name in an ordered list of folders; the first match wins.
/// A name that leads out of the folders finds nothing.
class Files {
public:
    const std::vector<std::string>& searchFolders() const;
    void setSearchFolders(const std::vector<std::string>& folders);
    /// Puts a folder at the front; it stands in the list once, however often it is asked for.
    void searchFirst(std::string folder);

    std::string find(const std::string& name) const;    ///< the full path, or empty
    bool exists(const std::string& name) const { return !find(name).empty(); }
    std::string read(const std::string& name) const;    ///< the content, or empty

    /// Names that were asked for and found neither as file nor as frame.
    const std::set<std::string>& missing() const;
    void noteMissing(const std::string& name);  ///< logs it, the first time
    void forgetMissing();

private:
    std::vector<std::string> folders;
    std::set<std::string> notFound;
};

Files& files();

/// The content of a file by its full path; empty when it can't be read, or is larger than any that the game reads whole.
std::string contentOf(const std::string& path);

}
