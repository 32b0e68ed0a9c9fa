#pragma once

#include "Game.h"

enum CrystalColor { CrystalColorFirst, CrystalColorSecond, CrystalColorThird };

/// The gem of the shell game, as wide as its box, with a sparkle at the upper right. It stands by its lower-left corner.
class Crystal : public Node {
public:
    static Crystal* createWithColor(CrystalColor color, Size size) { return make<Crystal>(color, size); }
    bool init(CrystalColor color, Size size);

    void blink();                               ///< one sparkle
    void updateFrames();                        ///< stretches the gem over the box

    CrystalColor crystalColor = CrystalColorFirst;

private:
    void addCrystal();
    void createBlink();

    Sprite* gemSprite = nullptr;                ///< null for an unknown colour
    Sprite* blinkSprite = nullptr;
};
