#pragma once

#include "CustomSprites/GVAllBoostersView.h"
#include "CustomSprites/GVShopPage.h"

class GVBankScreenDelegate {
public:
    virtual void bankScreenBackButtonSelected() {}
    virtual void bankScreenCancelButtonSelected() {}
};

/// The shop's page with everything that the player owns. There is nothing to tap but the way out.
class GVBankScreen : public GVSharedScreen<GVBankScreen, GVBankScreenDelegate, GVShopPage> {
public:
    void show() override;
    void initialize() override;

    void topNavBarLeftButtonSelected() override;
    void topNavBarRightButtonSelected() override;

private:
    GVAllBoostersView* boostersView = nullptr;
};
