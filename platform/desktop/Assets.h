#pragma once

namespace desktop {

/// Makes the application's assets the folder that is searched: the one that GRUBWICK_ASSETS names, or the
/// stand-ins next to the program.
void findAssets();

}
