#pragma once

/// Hears from the shop.
class GVShopScreenDelegate {
public:
    virtual void shopScreenCancelButtonPressed() {}
};
