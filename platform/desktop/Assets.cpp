/*
 * Points the engine's file search at a single folder, taken from the environment or found beside
 * the running program.
 */
#include "platform/desktop/Assets.h"

#include "engine/file/Files.h"

#include <cstdlib>
#include <filesystem>

namespace desktop {

void findAssets()
{
    const char* own = std::getenv("GRUBWICK_ASSETS");
    engine::files().setSearchFolders({own ? own : std::filesystem::read_symlink("/proc/self/exe").replace_filename("assets").string()});
}

}
