#pragma once

#include "Game.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// What shows for a moment and removes itself, or goes at a restart. None makes a sound. Places and widths are in the
/// parent's points; a width above 0 decides in place of the scale. Name what differs from the usual:
///
///     effect::blast(this, {.place = hit, .width = 0.1f * size().width, .z = 40, .tag = blastTag});
namespace effect {

struct BlastPace { float grow, turn, shrink; }; ///< seconds; it makes its quarter turn while it grows
constexpr BlastPace quickBlast{0.15f, 0.1f, 0.1f}, slowBlast{0.2f, 0.15f, 0.1f};

struct Blast {
    Vec2 place = {};
    Vec2 anchor = {0.5f, 0.5f};
    float scale = 1;                            ///< at its largest
    float width = 0;
    BlastPace pace = quickBlast;
    float delay = 0;
    int z = 0;
    int tag = Node::noTag;                      ///< with one, there is no second blast while the first shows
};
void blast(Node* parent, const Blast& look);
/// Where two have run into each other: a slow one halfway between them, 0.15 of the window wide.
void blastBetween(Node* parent, Vec2 one, Vec2 other, int z = 0);

struct Cross {
    Vec2 place = {};
    float scale = 1;
    float width = 0;
    float seconds = 0.5f;
    int z = 0;
};
void redCross(Node* parent, const Cross& look); ///< over a wrong choice

struct Splash {
    Vec2 place = {};
    float scale = 0.75f;
    float secondsPerFrame = 0.09f;
    int z = 37;
    int tag = Node::noTag;                      ///< with one, it takes the place of an earlier splash
};
void splash(Node* parent, const Splash& look);  ///< of three pictures: over a jar, or over Mox when he is hit
void splash(Node* parent, const std::vector<std::string>& pictures, const Splash& look);   ///< of a level's own

struct Coin {
    Vec2 place = {};
    Vec2 anchor = {0.5f, 0.5f};
    float scale = 1;                            ///< times that of a `CoinTop` set up for the window
    std::optional<Vec2> via = {};               ///< it first darts there, in 0.1 s
    int z = 0;
};
/// A new coin flies to the counter at the top of the window, and is `counted` there after 0.6 s, unless a restart comes first.
void flyingCoin(Node* level, const Coin& look, std::function<void()> counted);
/// The same flight for a coin of the level's own, whose parent lies as the window does. A restart leaves that one to the level.
Action* coinFlight(std::function<void()> counted);

// An enemy's end. It stops its own actions and timers, though not its parts', and leaves its parent when it is through.
// One that is on its way out already stays on that way.

struct Knock {
    Vec2 way = {};
    float height = 0;                           ///< of the arc
    float seconds = 0.4f;
    float degrees = 0;
    float turnSeconds = 0.15f;
};
void knockAway(Node* enemy, const Knock& knock);
void knockAway(Node* enemy);                    ///< by the window's width, 0.2 of its height up, with a quarter turn
void spinAway(Node* enemy, float delay);        ///< it whirls and shrinks on the spot, and is gone 0.3 s after the delay
bool isBeaten(const Node* enemy);               ///< by one of these

}
