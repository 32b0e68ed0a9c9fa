#pragma once

#include "Table.h"

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

/// Work that can be done at the same time as any other.
using Jobs = std::vector<std::function<void()>>;

/// Where a package is made from and to.
struct Workplace {
    const Tables& tables;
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
