#pragma once

#include "GVLevel.h"

inline float Level4BgScale = 1;                 ///< of all that is drawn to the background's measure
inline float Level4HeightRation = 1;            ///< the window's height over its width

/// One picture of the lake: the background, or a strip of water along the lower edge.
class Level4BG : public Layer {
public:
    static Level4BG* create() { return make<Level4BG>(); }

    /// Comes before all else of the level: it sets the two values above.
    void initWithBG()
    {
        const auto [width, height] = size();
        Sprite* picture = GVLevel::addPicture(this, "Level4-background.jpg", 0, {width / 2, height / 2});
        Level4BgScale = width / picture->size().width;
        Level4HeightRation = height / width;
        picture->setScale(Level4BgScale, std::max(Level4BgScale, height / picture->size().height));
    }
    void addWater1() { addWater("Common-waterwave_1.png", 1.25f, 0.3f); }                   ///< in front
    void addWater2() { addWater("Common-waterwave_2.png", 1, 0.2f)->setOpacity(120); }      ///< behind

private:
    Sprite* addWater(const std::string& picture, float scale, float anchorY)
    {
        return GVLevel::addPicture(this, picture, 0, {size().width / 2, 0}, scale * Level4BgScale, {0.5f, anchorY});
    }
};
