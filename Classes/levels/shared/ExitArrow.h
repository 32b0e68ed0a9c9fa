#pragma once

#include "Game.h"

/// The arrow that nudges towards the way out on the right. It is anchored at its tip and begins unseen: scale and
/// place it before it is first shown.
class ExitArrow : public Sprite {
public:
    static ExitArrow* create() { return make<ExitArrow>(); }
    bool init() override;

    void setShown(bool shown);                  ///< fades in or out
    bool isShown() const { return shown; }      ///< or on its way there

private:
    void startNudging();

    bool shown = false;
};
