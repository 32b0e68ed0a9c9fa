#pragma once

#include "CustomSprites/GVCustomSprite.h"

/// Dims a screen behind a spinning propeller while a purchase is on its way. The screen switches its own touches off,
/// gives the loader its tag, and hides it when the answer arrives: then it is gone.
class GVLoader : public GVCustomSprite {
public:
    static constexpr int loaderTag = 98989881;

    static GVLoader* createForParent(Node* parent);     ///< already added and visible

    bool isOverlay() const override { return true; }
    void initialize() override;
    void hide() override;

private:
    Node* covered = nullptr;
};
