#pragma once

#include "CustomSprites/GVScreen.h"
#include "CustomSprites/GVTopNavBar.h"

/// What the shop's pages share: a dark backdrop, the title bar, whose right button cancels like the back key, and the
/// bank panel, which goes to the page that shows.
class GVShopPage : public GVScreen, public GVTopNavBarDelegate {
public:
    static constexpr int pageZ = 200;           ///< over the map

    void show() override;
    void hide() override;

protected:
    void addPage(const std::string& leftButton, const std::string& title);
    void backKeyReleased() override { topNavBarRightButtonSelected(); }

    GVTopNavBar* topNavBar = nullptr;
};
