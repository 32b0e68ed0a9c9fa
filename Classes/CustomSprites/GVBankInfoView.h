#pragma once

#include "CustomSprites/GVSpriteContainerView.h"

/// The player's coins, lives and brains along the lower edge of the shop's pages. It exists once and goes from page
/// to page with `addToParent`.
class GVBankInfoView : public GVCustomSprite {
public:
    static GVBankInfoView* getInstance();
    static GVBankInfoView* create();

    void reloadData();                          ///< shows the stored values

    void initialize() override;

private:
    Label* addPill(int index, Sprite* icon);

    Label* coinsLabel = nullptr;
    Label* livesLabel = nullptr;
    Label* brainsLabel = nullptr;
};
