/*
 * Builds the asset package from a source folder, or saves an overview of chosen pictures. Both
 * ways read the tables under SOURCE/tables first. For a package, one function per kind of asset
 * adds its jobs to a shared list, which then runs as a whole. Messages from the jobs and from
 * exceptions meet in one set, which is printed at the end and decides the exit code.
 */
#include "Makers.h"
#include "Overview.h"

extern "C" {
#include <libavutil/log.h>
}

#include <cstdio>
#include <filesystem>

namespace {

std::set<std::string> makePackage(const Tables& tables, const std::filesystem::path& source, const std::filesystem::path& target)
{
    std::filesystem::create_directories(target);
    Recipes recipes(tables);
    const Workplace place = {tables, recipes, source, target};
    Jobs jobs;
    std::set<std::string> packedPictures;
    addVideos(jobs, place);                 // the longest first
    addSheets(jobs, place, packedPictures);
    addPictures(jobs, place, packedPictures);
    addSounds(jobs, place);
    addMaps(jobs, place);
    addParticles(jobs, place);
    addFonts(jobs, place);
    addShaders(jobs, place);
    // A new generator may draw everything in another way.
    const auto generator = static_cast<uint64_t>(std::filesystem::last_write_time("/proc/self/exe").time_since_epoch().count());
    // Mixing in the write time of the running executable gives the jobs other recipes after each
    // rebuild of the generator.
    for (Job& job : jobs)
        job.recipe = mixed(job.recipe, generator);
    return runJobs(jobs, target);
}

}

/// make_assets SOURCE TARGET makes the package; make_assets SOURCE --show FILE WORD... only an overview of some pictures.
int main(int count, char** arguments)
{
    av_log_set_level(AV_LOG_ERROR);
    const std::vector<std::string> words(arguments + 1, arguments + count);
    // `SOURCE --show FILE` has only three words and ends in the usage text: at least one WORD must
    // follow.
    const bool isOverview = words.size() > 3 && words[1] == "--show";
    if (words.size() != 2 && !isOverview) {
        std::fprintf(stderr, "make_assets SOURCE TARGET, or make_assets SOURCE --show FILE.png WORD...\n");
        return 2;
    }
    // As a set, it prints equal messages once, in sorted order.
    std::set<std::string> errors;
    try {
        const std::filesystem::path source = words[0];
        const Tables tables(source / "tables");
        if (isOverview)
            saveOverview(tables, {words.begin() + 3, words.end()}, words[2]);
        else
            errors = makePackage(tables, source, words[1]);
    } catch (const std::exception& error) {
        errors.insert(error.what());
    }
    for (const std::string& error : errors)
        std::fprintf(stderr, "%s\n", error.c_str());
    return errors.empty() ? 0 : 1;
}
