#pragma once

#include "characters/GVTSide.h"

#include <functional>

/// An x on the rocket's way: so many widths of the window, and so many of Mox's full box beyond that.
struct RocketSpot {
    float windows = 0;
    float bodies = 0;
};

struct RocketFlight {
    float height = 0.5f;                        ///< in shares of the window
    RocketSpot from = {-0.75f};
    RocketSpot to = {1.5f};
    float seconds = 0.5f;                       ///< in, and as many out
    float shake = 0;                            ///< points to either side while he hovers
    float size = 1;                             ///< times that of a rig set up for the window
    int z = 0;
};

/// The rocket booster of a level in which Mox has no part to play: he flies in from the left, hovers over the middle
/// while the level plays itself, and leaves to the right. The level keeps no pointer, it names his parent.
/// A restart removes him.
class RocketMox : public GVTSide {
public:
    static void flyIn(Node* parent, const RocketFlight& flight);    ///< one who still hovers there leaves
    /// Nothing happens unless one is there who isn't leaving yet. `gone` is not called when another has come meanwhile.
    static void flyOut(Node* parent, std::function<void()> gone = {});
    static void remove(Node* parent);           ///< at once, also one who is leaving

private:
    static std::vector<RocketMox*> allIn(const Node* parent);
    void enter();
    void leave(std::function<void()> gone);
    Vec2 placeOf(RocketSpot spot) const;

    RocketFlight flight;
    bool leaving = false;
};
