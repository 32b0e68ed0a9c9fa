#pragma once

#include "levels/shared/Boxes.h"
#include "levels/shared/Pond.h"

/// A rock of the memory game: blue under the frog, and it sinks under a wrong hop.
class Level7Rock : public PondRock {
public:
    static Level7Rock* create(int id, std::vector<int> neighbours) { return make<Level7Rock>("Level7-rock.png", id, std::move(neighbours)); }

    Rect touchBox() const { return boxAround(position(), boundingBox().size()); }

    void setNormalRock()
    {
        calmWaves();
        rockSprite->setPicture("Level7-rock.png");
    }

    void squash(float delay) { run(act::sequence(act::wait(delay), act::scaleTo(0.05f, 0.9f), act::scaleTo(0.03f, 1))); }
    void scaleDownRock() { rockSprite->run(act::scaleTo(0.2f, 0)); }

    void scaleUpRock()
    {
        rockSprite->stopActions();
        rockSprite->run(act::scaleTo(0.05f, pond::pictureScale()));
    }
};
