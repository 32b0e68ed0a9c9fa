#pragma once

#include "Game.h"

/// The floor of the mine, with a platform along its lower and its upper edge.
class Level39BG : public Layer {
public:
    static Level39BG* create() { return make<Level39BG>(); }
    bool init() override;

    Vec2 pictureScale() const { return measure; }   ///< the window over the picture, each way; y sizes carts and coins

private:
    void addBackground();
    void addHeader() { addPlatform("Level39-plateform2.png", 0.96f, true); }
    void addFooter() { addPlatform("Level39-plateform1.png", 0.04f, false); }
    void addPlatform(const std::string& picture, float y, bool upsideDown);

    Vec2 measure;
};
