/*
 * Lays two river pictures side by side and adds shore and bushes over them. The first picture's
 * scaled width decides where both begin and how wide the layer is, and Level8 reads that width as
 * the limit of its scrolling.
 */
#pragma once

#include "GVLevel.h"
#include "levels/shared/Pond.h"

/// The river with the shore at its right end. Its width is the world's: two windows, where each picture covers one.
class Level8BG : public Layer {
public:
    static Level8BG* create() { return make<Level8BG>(); }

    bool init() override
    {
        if (!Layer::init())
            return false;
        const auto [width, height] = size();
        Sprite* firstPicture = addPicture("Level8-background1.png", {0, height / 2}, {0, 0.5f});
        const float half = firstPicture->boundingBox().width;
        // With a window of 1000 and pictures of 1100, the offset is -200 and the end 2000: the
        // surplus hangs out on the left, and the world ends exactly at two windows.
        const float offset = -std::abs(2 * half - 2 * width);
        const float end = 2 * half + offset;
        firstPicture->setX(offset);
        setSize({end, height});

        addPicture("Level8-background2.png", {half + offset, height / 2}, {0, 0.5f});
        addPicture("Level7-shore.png", {end, height / 2}, {0.85f, 0.5f})->setFlippedX(true);
        addPicture("Level7-side_bushes.png", {end, height / 2}, {0.85f, 0.5f})->setFlippedX(true);
        addPicture("Level7-top_bushes.png", {0, height}, {0, 1}, 0.7f);
        addPicture("Level7-top_bushes.png", {half, height}, {0, 1}, 0.7f)->setFlippedX(true);
        addPicture("Level7-bottom_bushes.png", {0, 0}, {0, 0});
        addPicture("Level7-bottom_bushes.png", {half, 0}, {0, 0})->setFlippedX(true);
        return true;
    }

private:
    Sprite* addPicture(const std::string& name, Vec2 place, Vec2 anchor, float scale = 1)
    {
        return GVLevel::addPicture(this, name, 0, place, scale * pond::pictureScale(), anchor);
    }
};
