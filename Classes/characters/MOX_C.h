#pragma once

#include "Game.h"

#include <string>
#include <vector>

/// The hero as one sprite with the frames of a sheet. He idles until another loop begins.
class MOX_C : public Sprite {
public:
    /// At the rectangle's origin; the number doesn't matter. Null without his pictures.
    static MOX_C* initWithRect(const Rect& rect, int) { return make<MOX_C>(rect); }
    bool init(const Rect& rect);

    // Seconds for each frame; −1 stands for 0.2
    void ACTION_IDLE_SetDelay(float seconds, bool loops);
    void Action_WALK_SetDelay(float seconds, bool loops);
    void ACTION_JUMP_SetDelay(float seconds, bool loops);
    void reset() { character->stopActions(); }

private:
    bool createBatchNodes();
    void play(const std::vector<std::string>& frames, float seconds, bool loops);

    Sprite* character = nullptr;
};
