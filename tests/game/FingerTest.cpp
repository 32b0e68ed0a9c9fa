/*
 * Checks how one touch becomes a swipe, a step, a direction or a tap, and how tilt is read against
 * a neutral position. The cases feed made-up touches by hand, so they need neither a driver nor a
 * scene.
 */
#include "levels/shared/Finger.h"
#include "levels/shared/NeutralTilt.h"

#include <gtest/gtest.h>

namespace {

Touch at(Vec2 way, int finger = 0)
{
    Touch touch;
    touch.finger = finger;
    touch.location = Vec2{500, 300} + way;
    return touch;
}

}

TEST(FingerTest, AWayIsASwipeBeyondItsReach)
{
    using enum Swipe;
    // A way must exceed the reach, so exactly 20, 10 is no swipe. Sideways is tried first: -21, 90
    // is left under the first reach, while direction takes the longer side, up. On a tie such as
    // -8, 8 upright wins.
    const struct { Vec2 way; Swipe any, uprightOnly, direction; } cases[] = {
        {{0, 0},     none,  none, none},
        {{20, 10},   none,  none, right},
        {{21, 0},    right, none, right},
        {{-21, 90},  left,  up,   up},
        {{5, -11},   down,  down, down},
        {{-8, 8},    none,  none, up},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.way.x << ", " << one.way.y);
        Finger finger;
        finger.press(at({}));
        finger.lift(at(one.way));
        EXPECT_EQ(finger.swipe({20, 10}), one.any);
        EXPECT_EQ(finger.swipe({.upright = 10}), one.uprightOnly);
        EXPECT_EQ(finger.direction(), one.direction);
    }
}

TEST(FingerTest, ALongDragIsOneSwipeOrManyStepsAndNoTap)
{
    Finger swiping, stepping;
    const auto drag = [](Finger& finger, Swipe (Finger::*take)(Finger::Reach), std::vector<float> heights) {
        std::string taken;
        finger.press(at({}));
        for (float y : heights) {
            finger.move(at({0, y}));
            // The letters follow the order of the Swipe values: none, right, left, up, down.
            taken += "-rlud"[static_cast<int>((finger.*take)({.upright = 10}))];
        }
        finger.lift(at({}));
        return finger.isTap() ? taken + " tap" : taken;
    };
    for (int touch = 0; touch < 2; ++touch) {
        EXPECT_EQ(drag(swiping, &Finger::takeSwipe, {6, 12, 18, 24, 0}), "-u---");
        // Each step is measured from where the last was taken: up at 12, up at 24, then down on
        // the way back to 0.
        EXPECT_EQ(drag(stepping, &Finger::takeStep, {6, 12, 18, 24, 0}), "-u-ud");
        EXPECT_EQ(drag(stepping, &Finger::takeStep, {6, -6}), "-- tap");
    }
}

TEST(FingerTest, OnlyTheFirstFingerPlaysUntilItIsLiftedOrCancelled)
{
    Finger finger;
    EXPECT_TRUE(finger.press(at({}, 1)));
    // Each call must return false, or the rest of the chain would not run.
    EXPECT_FALSE(finger.press(at({90, 0}, 0)) || finger.move(at({99, 0}, 0)) || finger.lift(at({99, 0}, 0)) || finger.cancel(at({}, 0)));
    EXPECT_TRUE(finger.move(at({30, 0}, 1)) && finger.move(at({50, 5}, 1)));
    EXPECT_EQ(finger.way(), Vec2(50, 5));
    EXPECT_EQ(finger.lastMove(), Vec2(20, 5));

    EXPECT_TRUE(finger.cancel(at({50, 5}, 1)));
    EXPECT_EQ(finger.takeSwipe({10, 10}), Swipe::none);
    EXPECT_FALSE(finger.isDown() || finger.isTap() || finger.lift(at({50, 5}, 1)));

    EXPECT_TRUE(finger.press(at({}, 0)));
    EXPECT_TRUE(finger.press(at({}, 0))) << "its end was never heard";
    EXPECT_TRUE(finger.lift(at({}, 0)) && finger.press(at({}, 1)));
}

TEST(NeutralTiltTest, TheFirstReadingIsLevelUntilItIsTakenAnew)
{
    NeutralTilt tilt;
    EXPECT_EQ(tilt.read({0.25f, -0.5f}), Vec2());
    // 0 - 0.25 and -0.25 + 0.5 are exact in binary, so plain equality holds.
    EXPECT_EQ(tilt.read({0, -0.25f}), Vec2(-0.25f, 0.25f));
    tilt.takeAnew();
    EXPECT_EQ(tilt.read({0.5f, 0}), Vec2());
    EXPECT_EQ(tilt.read({0.25f, -0.5f}), Vec2(-0.25f, -0.5f));
}
