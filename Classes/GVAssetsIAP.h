#pragma once

#include "StorePackage.h"

/// The shop's packages for money, as goods for a store library.
class GVAssetsIAP : public StoreAssets {
public:
    static GVAssetsIAP* getInstance();
    GVAssetsIAP();
};
