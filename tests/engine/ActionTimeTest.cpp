/*
 * Checks how actions count time, in steps of 1/60 s. Time that a part leaves over within a step
 * goes to the part after it, so many short parts last as long as their sum and not a step each. A
 * loop whose rounds have no length still goes round just once a step. The tests count steps up to
 * the end, or compare positions with what the passed time should give.
 */
#include "StageTest.h"

namespace engine {

namespace {

class ActionTime : public StageTest {
protected:
    /// The steps after which an action has ended, or -1 when it still runs after ten minutes.
    int stepsOf(Action* action)
    {
        node->run(action, 1);
        for (int count = 1; count <= 36'000; ++count) {
            steps(1);
            if (!node->isRunning(1))
                return count;
        }
        return -1;
    }

    Action* count() { return act::call([this] { ++calls; }); }

    Scene* scene = showScene();
    Node* node = Node::create();
    int calls = 0;

    ActionTime() { scene->add(node); }
};

TEST_F(ActionTime, AnActionTakesItsTimeWhateverItIsMadeOf)
{
    using namespace act;
    // The steps are the whole length times 60, rounded up, but at least 1: twenty times 0.0125 s
    // are 0.25 s, so 15 steps and not 20. A group lasts as long as its longest part, so 40 times
    // 0.025 s are 60 steps. At double pace 0.05 s count as 0.025.
    const struct { const char* what; Kept<Action> action; int steps; } cases[] = {
        {"nothing", wait(0), 1},
        {"less than nothing", wait(-1), 1},
        {"0.1 s", wait(0.1f), 6},
        {"1 s", moveBy(1, {1, 1}), 60},
        {"all but a thousandth of a step", wait(5.9995f / 60), 6},
        {"a hundredth of a step missing", wait(6.01f / 60), 7},
        {"a short step twenty times", repeat(wait(0.0125f), 20), 15},
        {"60 taps", repeat(sequence(moveBy(0.5f, {0, 40}), moveBy(0.25f, {0, -40})), 60), 45 * 60},
        {"eight minutes of tenths", repeat(wait(0.1f), 4800), 480 * 60},
        {"no rounds", repeat(wait(1), 0), 1},
        {"fewer than no rounds", repeat(wait(1), -3), 1},
        {"an empty sequence", sequence(std::vector<Action*>{}), 1},
        {"together with nothing", together(std::vector<Action*>{}), 1},
        {"the longest part", together(wait(0.2f), wait(0.5f), wait(0.1f)), 30},
        {"left-over time after parts", repeat(together(wait(0.01f), wait(0.025f)), 40), 60},
        {"an easing", repeat(easeIn(wait(0.025f), 2), 40), 60},
        {"half the pace", speed(wait(0.5f), 0.5f), 60},
        {"a fast step in a sequence", repeat(sequence(speed(wait(0.05f), 2), wait(0.025f)), 20), 60},
    };
    for (const auto& [what, action, expected] : cases)
        EXPECT_EQ(stepsOf(action), expected) << what;
}

TEST_F(ActionTime, AnEndlessLoopKeepsItsPeriod)
{
    node->run(act::forever(act::moveBy(0.015f, {0, 3})));
    node->run(act::forever(act::sequence(count(), act::wait(0.7f))));
    steps(600);
    // 10 s hold 666.67 rounds of 0.015 s, each shorter than a step, at 3 a round. The other loop
    // calls at 0, 0.7 and so on up to 9.8 s, which is 15 times.
    EXPECT_NEAR(node->position().y, 2000, 0.1);
    EXPECT_EQ(calls, 15);
}

TEST_F(ActionTime, AnEndlessLoopOfInstantStepsRunsOnceAStep)
{
    // These rounds take no time or next to none, so a loop that filled the step with rounds would
    // hardly leave it. Two of the three loops count, which makes 20 calls in 10 steps.
    node->run(act::forever(act::sequence(count(), act::wait(0), act::repeat(act::show(), 3))));
    node->run(act::forever(act::sequence(std::vector<Action*>{})));
    node->run(act::forever(act::sequence(count(), act::moveBy(1e-9f, {1, 0}))));
    steps(10);
    EXPECT_EQ(calls, 20);
}

TEST_F(ActionTime, AStepStartsFromWhereTheNodeIsThen)
{
    node->run(act::sequence(act::wait(0.1f), act::moveBy(0.1f, {10, 0}), act::moveTo(0.1f, {100, 100}), act::moveBy(0, {1, 0})));
    steps(3);
    // Set during the wait, and the move by 10 starts from here: (60, 50) after 12 steps. From
    // there half the way to (100, 100) is (80, 75). The last part, without length, is done in the
    // step that ends the move before it.
    node->setPosition(50, 50);
    steps(9);
    EXPECT_EQ(node->position(), Vec2(60, 50));
    steps(3);
    EXPECT_EQ(node->position(), Vec2(80, 75));
    steps(3);
    EXPECT_EQ(node->position(), Vec2(101, 100));
}

TEST_F(ActionTime, ActionsWaitWhileTheirNodeIsOffStageOrPaused)
{
    Node* late = Node::create();
    const Kept<Node> kept = late;
    late->run(act::moveBy(1, {60, 0}));
    steps(10);
    scene->add(late);
    // An invisible node goes on moving. In the 10 steps before, off stage, no time passed for its
    // action.
    late->setVisible(false);
    steps(10);
    EXPECT_FLOAT_EQ(late->position().x, 10);

    late->pause();
    late->run(act::moveBy(1, {0, 60}));
    steps(10);
    EXPECT_EQ(late->runningActions(), 2);
    EXPECT_FLOAT_EQ(late->position().x, 10);
    late->resume();
    steps(10);
    EXPECT_FLOAT_EQ(late->position().x, 20);
    EXPECT_FLOAT_EQ(late->position().y, 10);

    // Leaving the scene drops both actions, so adding the node again doesn't continue them.
    late->removeFromParent();
    EXPECT_EQ(late->runningActions(), 0);
    scene->add(late);
    steps(10);
    EXPECT_FLOAT_EQ(late->position().x, 20);
}

TEST_F(ActionTime, ThePaceMayChangeOnTheWay)
{
    Speed* fall = act::speed(act::moveBy(1, {0, -60}), 1);
    node->run(act::sequence(fall, count()), 5);
    // Ten steps at factor 1 make 10 of the 60 down. Then 0.5 adds 5, 0 nothing, 2 adds 20 and 2.5
    // adds 25, which reaches 60 and makes the call in the same step.
    const struct { float factor; float y; } legs[] = {{1, -10}, {0.5f, -15}, {0, -15}, {2, -35}, {2.5f, -60}};
    for (const auto& [factor, y] : legs) {
        fall->setFactor(factor);
        EXPECT_EQ(calls, 0);
        steps(10);
        EXPECT_NEAR(node->position().y, y, 0.001);
    }
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(node->isRunning(5));
}

TEST_F(ActionTime, AnActionThatFreezesItselfAsItEndsSkipsNothingAfterIt)
{
    Speed* slowed = nullptr;
    // Captured by reference, because `slowed` gets its value only after the lambda is made. The
    // factor turns 0 when the inner part ends, 0.01 s into the step; the rest of that step must
    // still go to the wait behind it, so that 0.01 + 0.99 s make 60 steps.
    slowed = act::speed(act::sequence(act::wait(0.01f), act::call([&] { slowed->setFactor(0); })), 1);
    EXPECT_EQ(stepsOf(act::sequence(slowed, act::wait(0.99f))), 60);
}

TEST_F(ActionTime, ANewDurationKeepsTheTimeThatHasPassed)
{
    Action* fall = node->run(act::moveBy(1, {0, -60}));
    steps(30);
    fall->setDuration(2);
    steps(1);
    // 31 of now 120 steps are done: 60 · 31 / 120 = 15.5. The node stood at -30 before, so a
    // longer duration sets it back.
    EXPECT_FLOAT_EQ(node->position().y, -15.5f);
    steps(88);
    EXPECT_EQ(node->runningActions(), 1);
    steps(1);
    EXPECT_EQ(node->position().y, -60);
    EXPECT_EQ(node->runningActions(), 0);
}

}

}
