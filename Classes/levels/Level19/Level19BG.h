/*
 * Scrolls the track picture by the distance the run reports for each update. It takes that from
 * the same wayIn as the rows, so ground and obstacles keep step.
 */
#pragma once

#include "levels/Level19/Level19Run.h"
#include "levels/shared/Backdrop.h"

/// The three tracks, which pass at the run's speed.
class Level19BG : public Layer {
public:
    static Level19BG* create(const Level19Run* run) { return make<Level19BG>(run); }

    bool init(const Level19Run* run)
    {
        if (!Layer::init())
            return false;
        state = run;
        tracks = Backdrop::create("Level19-background.png", Backdrop::repeated);
        tracks->fitHeight(1.1f);
        tracks->alignLeft();
        add(tracks);
        return true;
    }

    // Needs init to have made and fitted the tracks.
    float bgScale() const { return tracks->scale(); }       ///< the unit of the level's sizes
    void startMovement() { startUpdate(); }
    void stopMovement() { stopUpdate(); }

private:
    void update(float seconds) override { tracks->scrollBy({-state->wayIn(seconds), 0}); }

    // Not owned; it must outlive the layer.
    const Level19Run* state = nullptr;
    Backdrop* tracks = nullptr;
};
