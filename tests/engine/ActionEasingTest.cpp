/*
 * Checks eased actions by running them on a node in a shown scene and reading its position after
 * single steps, 60 of which make a second. One table of easings feeds three tests, so a new row is
 * checked for its curve, for its way back and for the calls of a sequence inside it. The rows
 * share one node, so each run has to end at height 0 or be put back there.
 */
#include "StageTest.h"

namespace engine {

namespace {

using namespace act;

class ActionEasing : public StageTest {
protected:
    // Both members have their initializers further down, and these run before this body.
    ActionEasing() { scene->add(node); }

    /// The heights in each step of a way from 0 to 1.
    std::vector<float> way(Action* action)
    {
        std::vector<float> result;
        node->run(action, 1);
        // The height is also taken after the step in which the action ends, so one second gives 60
        // entries and the last is the end position. An action without an end would keep this loop
        // going.
        while (node->isRunning(1)) {
            steps(1);
            result.push_back(node->position().y);
        }
        return result;
    }

    struct Easing {
        const char* what;
        Action* (*ease)(Action* action);
        float at15, at30, at45;                 ///< the way made after so many of 60 steps
    };
    // A rate is an exponent: after 15 of 60 steps, rate 3 inwards gives 0.25³ = 0.015625, and rate
    // 2 outwards gives 0.25 to the power 1/2 = 0.5. The back and elastic rows leave the range from
    // 0 to 1 on the way.
    static constexpr Easing easings[] = {
        {"in, rate 3", [](Action* a) { return easeIn(a, 3); }, 0.015625f, 0.125f, 0.421875f},
        {"in, rate 0.5", [](Action* a) { return easeIn(a, 0.5f); }, 0.5f, 0.707107f, 0.866025f},
        {"out, rate 2", [](Action* a) { return easeOut(a, 2); }, 0.5f, 0.707107f, 0.866025f},
        {"in-out, rate 2", [](Action* a) { return easeInOut(a, 2); }, 0.125f, 0.5f, 0.875f},
        {"in-out, rate 0.6", [](Action* a) { return easeInOut(a, 0.6f); }, 0.329877f, 0.5f, 0.670123f},
        {"sine in-out", easeSineInOut, 0.146447f, 0.5f, 0.853553f},
        {"quadratic in", easeQuadIn, 0.0625f, 0.25f, 0.5625f},
        {"quadratic in-out", easeQuadInOut, 0.125f, 0.5f, 0.875f},
        {"quartic out", easeQuartOut, 0.683594f, 0.9375f, 0.996094f},
        {"back in", easeBackIn, -0.0641366f, -0.0876975f, 0.182590f},
        {"back out", easeBackOut, 0.817410f, 1.0876975f, 1.0641366f},
        {"back in-out", easeBackInOut, -0.0996818f, 0.5f, 1.0996818f},
        {"bounce in", easeBounceIn, 0.0273438f, 0.234375f, 0.527344f},
        {"bounce out", easeBounceOut, 0.472656f, 0.765625f, 0.972656f},
        {"bounce in-out", easeBounceInOut, 0.117188f, 0.5f, 0.882813f},
        {"elastic out, period 0.6", [](Action* a) { return easeElasticOut(a, 0.6f); }, 1.1530927f, 0.984375f, 1.0f},
        {"elastic in-out, period 1", [](Action* a) { return easeElasticInOut(a, 1); }, -0.015625f, 0.5f, 1.015625f},
    };

    Scene* scene = showScene();
    Node* node = Node::create();
};

TEST_F(ActionEasing, Curves)
{
    for (const Easing& easing : easings) {
        const std::vector<float> there = way(easing.ease(moveTo(1, {0, 1})));
        ASSERT_EQ(there.size(), 60u) << easing.what;
        EXPECT_NEAR(there[14], easing.at15, 1e-5) << easing.what;
        EXPECT_NEAR(there[29], easing.at30, 1e-5) << easing.what;
        EXPECT_NEAR(there[44], easing.at45, 1e-5) << easing.what;
        EXPECT_EQ(there[59], 1) << easing.what;
        // moveTo aims at a fixed height, so without this the next easing would start at its target
        // and show no curve.
        node->setPosition(0, 0);
    }
}

TEST_F(ActionEasing, TheWayBackIsTheSameWay)
{
    for (const Easing& easing : easings) {
        // Kept because it is asked for its way back after 60 steps, while an object nobody keeps
        // is gone at the end of a step.
        const Kept<Action> eased = easing.ease(moveBy(1, {0, 1}));
        const std::vector<float> there = way(eased);
        const std::vector<float> back = way(eased->reversed());
        // there[i] is the height after i + 1 steps, where the way back stands with i + 1 steps
        // left: there[0] meets back[58]. The last height is where the way back starts, which has
        // no entry of its own, so it is left out.
        for (size_t i = 0; i + 1 < there.size(); ++i)
            ASSERT_NEAR(there[i], back[there.size() - 2 - i], 1e-5) << easing.what << ' ' << i;
        EXPECT_NEAR(back.back(), 0, 1e-6);
    }
}

TEST_F(ActionEasing, ASequenceInsideMakesEachCallOnceAndInOrder)
{
    for (const Easing& easing : easings) {
        std::string said;
        const auto say = [&](char letter) { return call([&said, letter] { said += letter; }); };
        // One round takes 0.25 + 0.5 + 0.25 s and moves by 10 + 5 - 15 = 0. Easings that swing
        // back can pass a call's moment several times, yet it may be made just once a round.
        Action* jump = sequence(say('a'), moveBy(0.25f, {0, 10}), say('b'), together(moveBy(0.5f, {0, 5}), say('c')),
                                repeat(say('d'), 2), moveBy(0.25f, {0, -15}), say('e'));
        node->run(repeat(easing.ease(jump), 2), 1);
        steps(119);
        EXPECT_TRUE(node->isRunning(1)) << easing.what;
        steps(1);
        EXPECT_EQ(said, "abcddeabcdde") << easing.what;
        EXPECT_FALSE(node->isRunning(1)) << easing.what;
        EXPECT_NEAR(node->position().y, 0, 1e-4) << easing.what;
    }
}

TEST_F(ActionEasing, AnOvershootReachesThePartsOfAGroup)
{
    node->run(easeBackOut(together(moveBy(1, {100, 0}), moveBy(0.5f, {0, 100}))));
    steps(30);
    // Halfway, back out stands at 1.0876975, so the longer move is 8.77 past its 100. The shorter
    // one is over by then and stays exactly on its target.
    EXPECT_NEAR(node->position().x, 108.76975, 1e-3);
    EXPECT_EQ(node->position().y, 100);
    steps(30);
    EXPECT_EQ(node->position(), Vec2(100, 100));
}

TEST_F(ActionEasing, CompoundsHaveAWayBack)
{
    std::string said;
    // Three timed parts of 6 steps each; the moves add up to (10 + 0 + 30, 0 + 20 + 30) = (40,
    // 50). On the way back hide() turns into showing, while the call is made a second time.
    const Kept<Action> there = sequence(moveBy(0.1f, {10, 0}), call([&] { said += 'a'; }), hide(), jumpBy(0.1f, {0, 20}, 50, 1),
                             together(rotateBy(0.1f, 90), scaleBy(0.1f, 4), moveBy(0.1f, {30, 30})));
    node->run(there->copy());
    steps(18);
    EXPECT_EQ(node->position(), Vec2(40, 50));
    EXPECT_FALSE(node->isVisible());
    node->run(there->reversed());
    steps(18);
    EXPECT_EQ(node->position(), Vec2(0, 0));
    EXPECT_EQ(node->rotation(), 0);
    EXPECT_EQ(node->scale(), 1);
    EXPECT_TRUE(node->isVisible());
    EXPECT_EQ(said, "aa");

    // A part that goes to a fixed value has no way back, so the compound around it, sequence or
    // easing, gives null as a whole.
    EXPECT_EQ(sequence(moveBy(1, {}), moveTo(1, {}))->reversed(), nullptr);
    EXPECT_EQ(easeIn(scaleTo(1, 2), 2)->reversed(), nullptr);
}

}

}
