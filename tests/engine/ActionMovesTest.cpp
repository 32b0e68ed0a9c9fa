/*
 * Runs actions that change a node's place, turn, size, colour and visibility, and checks where the
 * node stands after a given number of steps of 1/60 s. Moves and turns add their share to the
 * value the node has, so several can work at once and the node may be moved by hand in between.
 * Among actions that head for a value of the same kind, the one started last has its way while it
 * runs.
 */
#include "StageTest.h"

namespace engine {

namespace {

class ActionMoves : public StageTest {
protected:
    ActionMoves() { scene->add(node); }

    static float anyNumber() { return randomFraction() * 2000 - 1000; }
    static Vec2 anyPlace() { return {anyNumber(), anyNumber()}; }

    Scene* scene = showScene();
    Node* node = Node::create();
};

TEST_F(ActionMoves, UndisturbedTheyEndBitForBitOnTheirTarget)
{
    for (int i = 0; i < 300; ++i) {
        const Vec2 target = anyPlace();
        // 0, 0.04 or 0.08 s, which end in step 1, 3 and 5, so the five steps below are enough for
        // the longest.
        const float seconds = i % 3 * 0.04f;
        const Kept<Action> moves[] = {
            act::moveTo(seconds, target),
            act::jumpTo(seconds, target, 70, 3),
            act::bezierTo(seconds, anyPlace(), anyPlace(), target),
            act::easeBackInOut(act::moveTo(seconds, target)),
            act::easeElasticOut(act::together(act::wait(seconds / 2), act::moveTo(seconds, target))),
        };
        for (const Kept<Action>& move : moves) {
            // From a random start, adding up start and way can miss the target in the last bits of
            // a float, which the exact comparison below would catch.
            node->setPosition(anyPlace());
            node->setRotation(anyNumber());
            node->run(move);
            node->run(act::rotateTo(seconds, target.x));
            steps(5);
            ASSERT_EQ(node->position(), target);
            ASSERT_EQ(node->rotation(), target.x);
        }
    }
}

TEST_F(ActionMoves, EachAddsItsShareToWhateverElseMovesTheNode)
{
    using namespace act;
    // `way` and `turn` are what the action adds from the start at (10, 20) and 30 degrees: a move
    // to (110, 70) adds (100, 50), and a turn to 100 adds 70.
    const struct { const char* what; Kept<Action> action; Vec2 way; float turn; } cases[] = {
        {"move by", moveBy(0.5f, {100, 50}), {100, 50}, 0},
        {"move to", moveTo(0.5f, {110, 70}), {100, 50}, 0},
        {"jump by", jumpBy(0.5f, {100, 50}, 300, 2), {100, 50}, 0},
        {"jump to", jumpTo(0.5f, {110, 70}, 300, 2), {100, 50}, 0},
        {"bezier to", bezierTo(0.5f, {0, 500}, {90, 90}, {110, 70}), {100, 50}, 0},
        {"there and back", repeat(sequence(moveBy(0.05f, {0, 33}), moveBy(0.05f, {0, -33})), 5), {0, 0}, 0},
        {"rotate by", rotateBy(0.5f, 720), {0, 0}, 720},
        {"rotate to", rotateTo(0.5f, 100), {0, 0}, 70},
    };
    for (const auto& [what, action, way, turn] : cases) {
        node->setPosition(10, 20);
        node->setRotation(30);
        node->run(action);
        node->run(moveBy(0.3f, {0, -40}));
        node->run(rotateBy(0.4f, 15));
        for (int i = 0; i < 30; ++i) {
            steps(1);
            // Writing by hand between steps adds 30 · 2 = 60 to x, and the line below 30 degrees.
            // An action that set its own place anew in each step would wipe this out.
            node->setX(node->position().x + 2);
            node->setRotation(node->rotation() + 1);
        }
        EXPECT_NEAR(node->position().x, 10 + way.x + 60, 0.001) << what;
        EXPECT_NEAR(node->position().y, 20 + way.y - 40, 0.001) << what;
        EXPECT_NEAR(node->rotation(), 30 + turn + 45, 0.001) << what;
        EXPECT_EQ(node->runningActions(), 0) << what;
    }
}

TEST_F(ActionMoves, TheWaysThere)
{
    using namespace act;
    // A hop of height h stands 4h · t · (1 - t) above the straight line: 80 high gives 60 at a
    // quarter and 80 at half. With two hops the first peaks at the quarter, at 10 + 80 = 90, and
    // half the way is back on the line at 20.
    const struct { const char* what; Kept<Action> action; Vec2 atQuarter, atHalf; } cases[] = {
        {"a hop peaks in the middle", jumpBy(1, {100, 0}, 80, 1), {25, 60}, {50, 80}},
        {"two hops", jumpBy(1, {100, 40}, 80, 2), {25, 90}, {50, 20}},
        {"a hop without height slides", jumpBy(1, {100, 40}, 80, 0), {25, 10}, {50, 20}},
        {"a curve leaves towards its first point", bezierTo(1, {0, 80}, {100, 80}, {100, 0}), {15.625f, 45}, {50, 60}},
    };
    for (const auto& [what, action, atQuarter, atHalf] : cases) {
        node->setPosition(0, 0);
        node->run(action);
        steps(15);
        EXPECT_LT(node->position().distance(atQuarter), 0.001f) << what;
        steps(15);
        EXPECT_LT(node->position().distance(atHalf), 0.001f) << what;
        // Lets the action end, so that it adds nothing to the next case.
        steps(30);
    }
}

TEST_F(ActionMoves, ATurnToAnAngleTakesTheShorterWay)
{
    // The start is shifted by whole turns until it lies within half a turn of the target, which
    // stays as given. From 10 to 350 the node turns from 370 down to 350 and is at 360 halfway;
    // from 750 to 0 it starts at 30 and is at 15.
    const struct { float from, to, halfway; } cases[] = {
        {0, 90, 45}, {350, 10, 0}, {10, 350, 360}, {-170, 170, 180}, {0, 360, 360}, {750, 0, 15}, {-725, 5, 0}, {0, 180, 90},
    };
    for (const auto& [from, to, halfway] : cases) {
        node->setRotation(from);
        node->run(act::rotateTo(0.2f, to));
        steps(6);
        EXPECT_NEAR(node->rotation(), halfway, 0.001) << from << " to " << to;
        steps(6);
        EXPECT_EQ(node->rotation(), to);
    }
}

TEST_F(ActionMoves, AWheelSpinsOnWhileItsPoseIsKept)
{
    // From 1 to 360 degrees the shorter way is one degree back, so this loop only sways by a
    // degree while the other one turns the wheel by 12 a step.
    node->run(act::forever(act::sequence(act::rotateTo(0.5f, 1), act::rotateTo(0.5f, 360))));
    node->run(act::forever(act::rotateBy(0.5f, 360)));
    constexpr float aStepsTurn = 12, thePose = 1;
    for (int halfTurns = 1; halfTurns <= 200; ++halfTurns) {
        steps(15);
        // remainder() gives the distance to the nearest whole turn, so it doesn't matter how many
        // turns the rotation has counted.
        ASSERT_NEAR(std::remainder(node->rotation() - halfTurns * 180.0f, 360.0f), 0, aStepsTurn + thePose + 0.1);
    }
}

TEST_F(ActionMoves, OfTwoThatSetAValueTheLaterStartedWins)
{
    using namespace act;
    const struct { const char* what; Action* (*to)(float seconds, float value); float (*of)(const Node& node); } cases[] = {
        {"turn", rotateTo, [](const Node& node) { return node.rotation(); }},
        {"scale", scaleTo, [](const Node& node) { return node.scaleY(); }},
        {"fade", [](float seconds, float value) { return fadeTo(seconds, static_cast<uint8_t>(value)); },
                 [](const Node& node) { return static_cast<float>(node.opacity()); }},
        {"tint", [](float seconds, float value) { return tintTo(seconds, {0, 0, static_cast<uint8_t>(value)}); },
                 [](const Node& node) { return static_cast<float>(node.color().blue); }},
    };
    for (const auto& [what, to, of] : cases) {
        // The first one ends before, together with or after the second, which takes 12 steps. 20
        // steps outlast even 0.3 s, so an older action that is still under way must not bring back
        // its 40.
        for (const float first : {0.1f, 0.2f, 0.3f}) {
            node->run(to(first, 40));
            node->run(to(0.2f, 80));
            steps(20);
            EXPECT_EQ(of(*node), 80) << what << " for " << first << " s";

            // Inside a group the later part counts as the later started.
            node->run(together(to(0.2f, 30), to(0.2f, 60)));
            steps(12);
            EXPECT_EQ(of(*node), 60) << what;
        }
        // An endless one of before takes over again afterwards.
        Action* loop = forever(sequence(to(0.05f, 10), to(0.05f, 20)));
        node->run(loop);
        node->run(to(0.5f, 90));
        steps(30);
        EXPECT_EQ(of(*node), 90) << what;
        // A round of the loop takes 6 steps, so after 30 + 12 steps it has just ended its seventh,
        // at 20.
        steps(12);
        EXPECT_EQ(of(*node), 20) << what;
        // It has no end of its own and would run on through the following cases.
        node->stopAction(loop);
    }
}

TEST_F(ActionMoves, ChangesOfValue)
{
    using namespace act;
    node->setScale(2, -3);
    node->setOpacity(100);
    node->setColor({100, 150, 200});
    node->run(scaleBy(0.5f, 0.5f, 2));
    node->run(skewBy(0.5f, {0, 7.5f}));
    node->run(fadeIn(0.5f));
    node->run(tintBy(0.5f, 255, -100, -255));
    steps(15);
    EXPECT_EQ(node->scaleY(), -4.5f);
    // Halfway from 100 to 255 is 177.5, which is rounded up.
    EXPECT_EQ(node->opacity(), 178);
    steps(15);
    EXPECT_EQ(node->scaleX(), 1);
    EXPECT_EQ(node->scaleY(), -6);
    EXPECT_EQ(node->skew(), Vec2(0, 7.5f));
    EXPECT_EQ(node->opacity(), 255);
    // Each channel is held within its limits: red 100 + 255 ends at 255, green 150 - 100 at 50,
    // and blue 200 - 255 at 0.
    EXPECT_EQ(node->color(), Color(255, 50, 0));
}

TEST_F(ActionMoves, ABlinkStartsHiddenAndEndsVisible)
{
    // Each of the two blinks takes 12 steps and is hidden in its first half. The step that reaches
    // the end of a half already shows the next: step 6 is visible and step 12 hidden again, which
    // leaves 5 dots at the start and 7 marks at the end.
    node->run(act::blink(0.4f, 2));
    std::string seen;
    for (int i = 0; i < 24; ++i) {
        steps(1);
        seen += node->isVisible() ? '#' : '.';
    }
    EXPECT_EQ(seen, ".....######......#######");
}

TEST_F(ActionMoves, FollowKeepsItsTargetInTheMiddleOfTheWindow)
{
    scene->add(node);
    Node* target = Node::create();
    node->add(target);
    node->run(act::follow(target, {0, 0, 3000, 600}));
    // The window is 1000 by 600 with its middle at (500, 300). A target at x 1500 asks for 500 -
    // 1500 = -1000. At 2900 it would be -2400, but the bounds end at 3000, so the node stops at
    // 1000 - 3000 = -2000.
    const struct { Vec2 target, world; } cases[] = {{{1500, 300}, {-1000, 0}}, {{100, 900}, {0, 0}}, {{2900, 0}, {-2000, 0}}};
    for (const auto& [place, world] : cases) {
        target->setPosition(place);
        steps(1);
        EXPECT_EQ(node->position(), world);
    }
    node->stopActions();
    // Without bounds the target, still at (2900, 0), is brought right to the middle.
    node->run(act::follow(target));
    steps(1);
    EXPECT_EQ(target->pointToWorld({}), Vec2(500, 300));
}

}

}
