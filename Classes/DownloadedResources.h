#pragma once

#include <string>

/// The folder on external storage whose files win over the application's own. Other programs may write there.
const std::string& downloadedResourcesFolder();

/// Puts the folder at the front of the file search.
void searchDownloadedResourcesFirst();
