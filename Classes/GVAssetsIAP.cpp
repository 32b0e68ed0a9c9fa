#include "GVAssetsIAP.h"

#include "GVIAPAllPackages.h"

GVAssetsIAP* GVAssetsIAP::getInstance()
{
    static GVAssetsIAP instance;
    return &instance;
}

GVAssetsIAP::GVAssetsIAP()
{
    for (const GVIAPPackage* package : GVIAPAllPackages::getInstance()->allPackages())
        if (const auto good = package->getVirtualGood())
            goods.push_back(*good);
}
