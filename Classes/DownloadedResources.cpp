#include "DownloadedResources.h"

#include "Game.h"

const std::string& downloadedResourcesFolder()
{
    static const std::string folder = "/sdcard/data/data/" GRUBWICK_APPLICATION_ID "/files/resources";
    return folder;
}

void searchDownloadedResourcesFirst()
{
    files().searchFirst(downloadedResourcesFolder());
    logLine("%s", downloadedResourcesFolder().c_str());
}
