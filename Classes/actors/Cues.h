#pragma once

#include "Game.h"
#include "actors/HandCommon.h"

#include <functional>
#include <string>
#include <vector>

/// Pictures that show the player what to do. Each is one node, which the level adds over its world and removes when the
/// move is made. Swipes and phones come in the middle of the window and scaled with it. `setPosition` and `setScale`
/// replace that: at a scale of 1 the pictures have their own size.
namespace cue {

/// Seconds for the four stages of a sweep. The hand is hidden on its way back.
struct SwipePace {
    float wait = 0.1f;
    float sweep = 0.15f;
    float rest = 0.5f;
    float back = 0.15f;
};

struct SwipeLook {
    std::string arrow = "Common-arrow.png";     ///< a picture that points right
    Vec2 arrowScale{1, 1};                      ///< along it and across it
    float handScale = 1;
    float length = 1;                           ///< of the hand's way, in arrows
    SwipePace pace = {};
    bool twoWay = false;                        ///< the way back is a swipe too: the arrow turns round, and the hand rests after it
};

/// A hand that sweeps along an arrow without end, around the node's origin. 0 degrees point right, 90 down.
/// As it comes, an arrow of 200 pixels takes 0.15 of the window's width.
///
///     showCue(cue::swipe(-90, {.pace = {.sweep = 0.35f, .rest = 0.1f}}));
Node* swipe(float degrees, const SwipeLook& look = {});

/// A hand that taps so often and then hides, though it stays a child; one for which the world waits taps without end. It takes 0.12 of the reference width, and a negative one
/// turns it round. The place is the hand's middle: the finger comes down to the right of it and below.
HandCommon* tap(Vec2 place, float referenceWidth, int count = HandCommon::endless);
HandCommon* tapOn(Vec2 target, float referenceWidth, int count = HandCommon::endless);    ///< its box's lower right corner is on the target

/// How the phone is held. Any picture of their size will do as well: "device_tilt0.png" (right), "device_tilt1.png" (left).
namespace phone {
inline constexpr const char* normal = "Common-tilt_normal.png";
inline constexpr const char* left = "Common-tilt_left.png";
inline constexpr const char* right = "Common-tilt_right.png";
inline constexpr const char* up = "Common-tilt_up.png";
inline constexpr const char* down = "Common-tilt_down.png";
}

/// Seconds for the stages of a phone that moves.
struct TiltPace {
    float wait = 0.2f;                          ///< held normally
    float each = 0.3f;                          ///< of its pictures
    float fade = 0.2f;                          ///< 0: the last picture stays
    float rest = 0;
};

// Phones come 0.15 of the window wide. One that has an end removes itself and then calls `ended`; one that is removed
// before its time calls nobody.
Sprite* tilt(const std::string& picture);       ///< stands still
Sprite* tilt(const std::string& picture, float seconds, std::function<void()> ended = {});
Sprite* tiltOnce(const std::vector<std::string>& pictures, TiltPace pace = {}, std::function<void()> ended = {});
Sprite* tiltForever(const std::vector<std::string>& pictures, TiltPace pace = {});  ///< fades in again, if it faded

}
