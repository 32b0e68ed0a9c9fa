#pragma once

#include "CustomSprites/GVConfirmationBox.h"
#include "GVIAPAllPackages.h"

/// The steps in which a screen sells a package. It asks the player, takes his brains or coins and credits the goods,
/// or waits for the store behind a loader. The screen takes no touches until all that is over.
///
/// A selling screen derives from it as well, and calls `endPurchase` on every "ItemBought".
class GVPurchase : public GVConfirmationBoxDelegate {
public:
    void buyIAPWithPackage(const GVIAPPackage* package);
    void confirmationBoxAcceptSelected() override;
    void confirmationBoxDeclineSelected() override;

protected:
    explicit GVPurchase(GVCustomSprite* screen) : screen(screen) {}
    void endPurchase();
    bool isStoreBusy() const;                   ///< and nothing but its loader lies over the screen

private:
    void refuse(const char* reason, const char* advice);

    GVCustomSprite* screen;
    const GVIAPPackage* pendingPackage = nullptr;   ///< that the player is asked about
};
