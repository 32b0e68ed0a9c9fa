/*
 * Brings a package up to date with a list of jobs, using a file in the package that holds a recipe
 * for each file made. Workers on several threads share one counter and take the next job from it
 * until none is left. Jobs with unchanged recipes and existing files are skipped, the others run,
 * and at the end leftover files are removed and the list is written anew.
 */
#include "Makers.h"

#include <atomic>
#include <fstream>
#include <map>
#include <mutex>
#include <thread>

namespace {

/// Lies in the package and tells how its files were made.
constexpr const char* listName = ".recipes";

std::map<std::string, uint64_t> readList(const std::filesystem::path& target)
{
    std::map<std::string, uint64_t> recipes;
    std::ifstream lines(target / listName);
    uint64_t recipe;
    std::string name;
    // ignore() skips the one blank behind the number; the rest of the line is the name, which may
    // hold blanks itself.
    while (lines >> recipe && lines.ignore() && std::getline(lines, name))
        recipes[name] = recipe;
    return recipes;
}

bool isMade(const Job& job, const std::map<std::string, uint64_t>& recipes, const std::filesystem::path& target)
{
    for (const std::string& file : job.files) {
        const auto known = recipes.find(file);
        if (known == recipes.end() || known->second != job.recipe || !std::filesystem::exists(target / file))
            return false;
    }
    // A job without files is a check and has to run every time.
    return !job.files.empty();
}

}

std::set<std::string> runJobs(const Jobs& jobs, const std::filesystem::path& target)
{
    const auto before = readList(target);
    // Removed before the work starts: if the run breaks off, the next one finds no list and makes
    // everything anew.
    std::filesystem::remove(target / listName);
    std::map<std::string, uint64_t> made;
    std::set<std::string> errors;
    std::mutex guard;
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t index; (index = next++) < jobs.size();) {
            const Job& job = jobs[index];
            std::string error;
            try {
                if (!isMade(job, before, target))
                    job.make();
            } catch (const std::exception& mistake) {
                error = mistake.what();
            }
            // Guards `errors` and `made`; the job itself runs outside the lock.
            const std::lock_guard lock(guard);
            if (!error.empty())
                errors.insert(error);
            else
                for (const std::string& file : job.files)
                    made[file] = job.recipe;
        }
    };
    std::vector<std::jthread> workers;
    for (unsigned worker = 0; worker < std::max(1u, std::thread::hardware_concurrency()); ++worker)
        workers.emplace_back(work);
    // Destroying the threads joins them, so `made` is complete before it is read below.
    workers.clear();

    // A failed job's files are not in `made`, so their earlier versions go too.
    for (const auto& [file, recipe] : before)
        if (!made.contains(file))
            std::filesystem::remove(target / file);
    std::ofstream list(target / listName);
    for (const auto& [file, recipe] : made)
        list << recipe << ' ' << file << '\n';
    return errors;
}
