/*
 * Puts a folder whose path is fixed at build time in front of the file search and logs it.
 */
#include "DownloadedResources.h"

#include "Game.h"

const std::string& downloadedResourcesFolder()
{
    static const std::string folder = GRUBWICK_RESOURCES;
    return folder;
}

void searchDownloadedResourcesFirst()
{
    files().searchFirst(downloadedResourcesFolder());
    logLine("%s", downloadedResourcesFolder().c_str());
}
