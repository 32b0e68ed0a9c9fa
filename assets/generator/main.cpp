#include "Makers.h"
#include "Overview.h"

extern "C" {
#include <libavutil/log.h>
}

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <thread>

namespace {

/// Does all jobs on all cores and returns what went wrong.
std::set<std::string> runAll(const Jobs& jobs)
{
    std::set<std::string> errors;
    std::mutex guard;
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers;
    for (unsigned worker = 0; worker < std::max(1u, std::thread::hardware_concurrency()); ++worker)
        workers.emplace_back([&] {
            for (size_t index; (index = next++) < jobs.size();) {
                try {
                    jobs[index]();
                } catch (const std::exception& error) {
                    const std::lock_guard lock(guard);
                    errors.insert(error.what());
                }
            }
        });
    workers.clear();
    return errors;
}

void makePackage(const Tables& tables, const std::filesystem::path& source, const std::filesystem::path& target, std::set<std::string>& errors)
{
    std::filesystem::remove_all(target);
    std::filesystem::create_directories(target);
    const Workplace place = {tables, source, target};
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
    errors = runAll(jobs);
}

}

/// make_assets SOURCE TARGET makes the package; make_assets SOURCE --show FILE WORD... only an overview of some pictures.
int main(int count, char** arguments)
{
    av_log_set_level(AV_LOG_ERROR);
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const bool isOverview = words.size() > 3 && words[1] == "--show";
    if (words.size() != 2 && !isOverview) {
        std::fprintf(stderr, "make_assets SOURCE TARGET, or make_assets SOURCE --show FILE.png WORD...\n");
        return 2;
    }
    std::set<std::string> errors;
    try {
        const std::filesystem::path source = words[0];
        const Tables tables(source / "tables");
        if (isOverview)
            saveOverview(tables, {words.begin() + 3, words.end()}, words[2]);
        else
            makePackage(tables, source, words[1], errors);
    } catch (const std::exception& error) {
        errors.insert(error.what());
    }
    for (const std::string& error : errors)
        std::fprintf(stderr, "%s\n", error.c_str());
    return errors.empty() ? 0 : 1;
}
