/*
 * Draws the meadow, trees and nests, and turns a nest's number into its place in the window.
 */
#include "levels/Level66/Level66BG.h"

#include "GVLevel.h"
#include "levels/shared/Backdrop.h"

namespace {

/// Places in shares of the window.
constexpr struct { Vec2 place; float scale; } nests[Level66BG::nestCount] = {
    {{0.455f, 0.37f},  1},
    {{0.27f,  0.315f}, 0.85f},
    {{0.645f, 0.315f}, 0.85f},
    {{0.34f,  0.47f},  0.8f},
    {{0.53f,  0.54f},  0.75f},
};

}

bool Level66BG::init()
{
    if (!Layer::init())
        return false;
    Backdrop* meadow = Backdrop::create("Level66-Background.png");
    meadow->setFlippedX(true);
    // Must be set before addTrees and addNests, which scale their pictures by it.
    measure = meadow->fitHeight();
    add(meadow);
    addTrees();
    addNests();
    return true;
}

Vec2 Level66BG::arrayIndexToNestPositon(int nest) const
{
    // `nest` must be from 0 to nestCount - 1. In a window of 1000 by 800, nest 0 lies at (455,
    // 296).
    return {nests[nest].place.x * size().width, nests[nest].place.y * size().height};
}

void Level66BG::addTrees()
{
    GVLevel::addPicture(this, "Level66-Trees_Normal.png", 0, {size().width / 2, size().height / 2}, 0.9f * measure, {0.57f, 0.38f});
}

void Level66BG::addNests()
{
    for (int nest = 0; nest < nestCount; ++nest)
        GVLevel::addPicture(this, "Level66-Nest.png", 0, arrayIndexToNestPositon(nest), nests[nest].scale * measure, {0.5f, 0.18f});
}
