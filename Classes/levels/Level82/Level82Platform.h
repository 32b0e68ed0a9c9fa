#pragma once

#include "Game.h"

/// One of the numbered platforms, with its endless move. Its number is its tag; the world makes its steps.
class Level82Platform : public Sprite {
public:
    enum class Kind { bounce, shuttle, circle };

    /// The move, and how far it has come.
    struct Motion {
        Kind kind = Kind::bounce;
        Vec2 home;
        Vec2 away;                              ///< a shuttle's other end, a circle's centre
        float moveDuration = 0.25f;             ///< seconds for a leg, without slow motion

        Vec2 place = home;
        Vec2 legStart = home;
        float legSteps = 0;
        float stepsDone = 0;                    ///< of this leg; on a circle, the degrees
        int leg = 0;

        void start(float slowMoSeconds);        ///< from where it is
        Vec2 next();
    };

    static Level82Platform* create(const Motion& motion, float scale) { return make<Level82Platform>(motion, scale); }
    bool init(const Motion& motion, float scale);

    void advance() { setPosition(motion.next()); }
    bool takes(Vec2 mox, Vec2 place) const;     ///< if it stood at that place
    float leftEnd() const;                      ///< the farthest that its edge ever gets

    Motion motion;
};
