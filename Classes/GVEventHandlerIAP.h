#pragma once

#include "StorePackage.h"

/// Logs what a store library reports, and tells the screens about changed goods.
class GVEventHandlerIAP : public StoreEventHandler {
public:
    void happened(StoreEvent event, const std::string& item = "", int balance = 0) override;
};
