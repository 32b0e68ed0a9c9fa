/*
 * Collects a store good from each package that has one, in the order of the package list; `init`
 * appends, so a second call would list them twice.
 */
#include "GVAssetsIAP.h"

#include "GVIAPAllPackages.h"
#include "OnlyOne.h"

GVAssetsIAP* GVAssetsIAP::getInstance()
{
    return onlyOne<GVAssetsIAP>();
}

bool GVAssetsIAP::init()
{
    for (const GVIAPPackage* package : GVIAPAllPackages::getInstance()->allPackages())
        if (const auto good = package->getVirtualGood())
            goods.push_back(*good);
    return true;
}
