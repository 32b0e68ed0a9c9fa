#pragma once

#include "tests/levels/Player.h"

/// Knows no level: does what the hand, the arrow or the phone in its scene shows, as a person reads them.
class ObedientPlayer : public Player {
public:
    ObedientPlayer(desktop::Driver& driver, const GVLevel& level) : Player(driver), level(level) {}
    bool seesCue() const;                       ///< a hand or a phone

private:
    void play() override;
    void move();
    void followHand(Vec2 tip);

    const GVLevel& level;
    bool hasMoved = false;
    std::vector<Vec2> stroke;                   ///< of a hand that neither taps nor has an arrow, so far
    bool sawStart = false;                      ///< of the stroke
};
