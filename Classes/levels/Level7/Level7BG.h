/*
 * Lays out the still scenery of the pond, with sizes and places derived from the window so that
 * the shore, the bushes and the frog among them keep to their edges and corners.
 */
#pragma once

#include "GVLevel.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/Pond.h"

/// The pond, with the bank on its left and bushes in its right corners.
class Level7BG : public Layer {
public:
    static Level7BG* create() { return make<Level7BG>(); }

    bool init() override
    {
        if (!Layer::init())
            return false;
        const auto [width, height] = size();
        const float scale = pond::pictureScale();
        Backdrop* background = Backdrop::create("Level7-background.png");
        background->setScale(scale);
        background->alignLeft();
        add(background);

        GVLevel::addPicture(this, "Level7-shore.png", 0, {0, height / 2}, scale, {0.15f, 0.5f});
        Sprite* bushes = GVLevel::addPicture(this, "Level7-side_bushes.png", 0, {0, height / 2}, 1, {0, 0.5f});
        // Scaled by height alone: a picture 320 high in a window of 640 gets a scale of 2, and its
        // width follows.
        bushes->setScale(height / bushes->size().height);
        GVLevel::addPicture(this, "Level7-top_bushes.png", 0, {width, height}, 0.7f * scale, {1, 1});
        GVLevel::addPicture(this, "Level7-bottom_bushes.png", 0, {width, 0}, scale, {1, 0});

        // Read after the scaling. The box starts at the window's lower left corner, so shares of
        // its size serve as places too.
        const Rect thicket = bushes->boundingBox();
        Sprite* frog = GVLevel::addPicture(this, "Level7-BushFrog.png", 0, {0.8f * thicket.width, 0.2f * thicket.height});
        frog->setScale(0.45f * thicket.width / frog->size().width);
        return true;
    }
};
