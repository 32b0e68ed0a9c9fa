#include "DownloadedResources.h"

#include "Game.h"

namespace {

std::string& folder()
{
    static std::string path = "/sdcard/data/data/" GRUBWICK_APPLICATION_ID "/files/resources";
    return path;
}

}

const std::string& downloadedResourcesFolder()
{
    return folder();
}

void setDownloadedResourcesFolder(const std::string& path)
{
    folder() = path;
}

void searchDownloadedResourcesFirst()
{
    files().searchFirst(folder());
    logLine("%s", folder().c_str());
}
