#pragma once

#include "Game.h"

/// Things that fall due, each under a key of its own. They stand while this node does.
class GVCountdowns : public Node {
public:
    static GVCountdowns* create() { return make<GVCountdowns>(); }

    /// In place of what was waiting under that key; `isRunning` and `stopActions` take the key, too.
    void start(int key, float seconds, std::function<void()> due)
    {
        stopActions(key);
        run(act::sequence(act::wait(seconds), act::call(std::move(due))), key);
    }

    /// Falls due in the first step in which the condition holds.
    void await(int key, std::function<bool()> condition, std::function<void()> due)
    {
        stopActions(key);
        const auto look = [=, this] {
            if (!condition())
                return;
            stopActions(key);
            due();
        };
        run(act::forever(act::sequence(act::wait(Stage::stepTime), act::call(look))), key);
    }
};
