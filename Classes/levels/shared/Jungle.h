#pragma once

#include "levels/shared/Backdrop.h"

/// What the levels in which Mox climbs and leaps along vines or ropes have in common.
namespace jungle {

/// Two rows of palm leaves along the window's upper edge, without end. The anchors' heights say how low they hang.
Frieze* createLeaves(float scale, float darkAnchorY, float lightAnchorY);

enum class Move { tap, swipeUp, swipeDown };
/// The hand that shows it; `tapWidth` is the share of the window that a tapping one is set up for.
Node* createHand(Move move, float tapWidth, float swipeScale);

}
