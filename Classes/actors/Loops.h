#pragma once

#include "Game.h"

#include <string>
#include <vector>

/// The pictures of a series, its number standing for "%d"; backwards when the last comes before the first.
std::vector<std::string> pictures(const std::string& series, int first, int last);

/// Plays a copy of the action on each node, all in step and under the same tag.
void runOnAll(const std::vector<Node*>& nodes, Action* action, int tag = Node::noTag);

/// Endless motions that actors and rigs share. A period is the time there and back.
namespace loop {

Action* swing(float period, float degrees);     ///< turns by so much and back
Action* bob(float period, Vec2 distance);       ///< moves by so much and back
Action* blink(float seconds);                   ///< shows and hides, each for so long
Action* frames(const std::vector<std::string>& pictures, float secondsPerFrame);

}
