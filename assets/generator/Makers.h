#pragma once

#include "Table.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

/// Makes one or a few files. Jobs can be done at the same time.
struct Job {
    std::vector<std::string> files;         ///< their names in the package; none for a mere check
    uint64_t recipe = 0;                    ///< the files are made anew when it changes
    std::function<void()> make;
};
using Jobs = std::vector<Job>;

/// Numbers that change with an entry's text and with every shape, colour and picture that it uses.
class Recipes {
public:
    explicit Recipes(const Tables& tables) : tables(tables) {}
    uint64_t of(const Entry& entry);

private:
    struct Ingredients {
        uint64_t text = 0;
        std::vector<const Entry*> used;
    };
    const Ingredients& ingredients(const Entry& entry);

    const Tables& tables;
    std::unordered_map<const Entry*, Ingredients> known;
};
uint64_t mixed(uint64_t recipe, uint64_t more);

/// Where a package is made from and to.
struct Workplace {
    const Tables& tables;
    Recipes& recipes;
    std::filesystem::path source;
    std::filesystem::path target;

    std::string file(const std::string& name) const { return (target / name).string(); }
};

/// Each of these adds the jobs for one kind of file.
void addSheets(Jobs& jobs, const Workplace& place, std::set<std::string>& packedPictures);
void addPictures(Jobs& jobs, const Workplace& place, const std::set<std::string>& packedPictures);
void addVideos(Jobs& jobs, const Workplace& place);
void addSounds(Jobs& jobs, const Workplace& place);
void addMaps(Jobs& jobs, const Workplace& place);
void addParticles(Jobs& jobs, const Workplace& place);
void addFonts(Jobs& jobs, const Workplace& place);
void addShaders(Jobs& jobs, const Workplace& place);

/// Does the jobs whose files are missing or have another recipe than last time, removes the files that no job
/// makes any more, and returns what went wrong.
std::set<std::string> runJobs(const Jobs& jobs, const std::filesystem::path& target);
