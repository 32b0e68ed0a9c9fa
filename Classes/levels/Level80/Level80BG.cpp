/*
 * Puts up the sky and its drifting clouds; init loads the sheet first, then fits the picture to
 * the height, and the scale found there also sizes the clouds and is handed out through
 * pictureScale().
 */
#include "levels/Level80/Level80BG.h"

#include "levels/shared/Backdrop.h"
#include "levels/shared/Clouds.h"

namespace {

constexpr DriftingClouds::Cloud clouds[] = {
    {{-0.3f,  0.85f}, 1,     2},
    {{-0.4f,  0.45f}, 0.8f,  3},
    {{-0.55f, 0.3f},  0.65f, 4},
    {{-0.2f,  0.15f}, 0.5f,  4.5f},
};

}

bool Level80BG::init()
{
    if (!Layer::init())
        return false;
    sheets().add("Level80-Background.plist");
    Backdrop* sky = Backdrop::create("Level80-background.png");
    level80BgScale = sky->fitHeight();
    add(sky);
    addClouds();
    return true;
}

void Level80BG::addClouds()
{
    add(DriftingClouds::create("Level80-cloud.png", clouds, size(), 0.15f, level80BgScale));
}
