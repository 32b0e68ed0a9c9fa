#pragma once

#include "Game.h"
#include "StorePackage.h"

/// The shop's packages for money, as goods for a store library.
class GVAssetsIAP : public Object, public StoreAssets {
public:
    static GVAssetsIAP* getInstance();
    static GVAssetsIAP* create() { return make<GVAssetsIAP>(); }
    bool init();
};
