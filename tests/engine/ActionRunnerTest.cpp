/*
 * Tests how running actions cope with callbacks that change what is running. Letters written by
 * callbacks give the order of events, and the count of running actions tells what is left. Within
 * a step, actions take their turn in the order in which they were started, also across nodes, and
 * what a callback starts waits for the next step. Stopping takes effect at once, even for the
 * action whose callback asks for it, while removeSelf() still lets the instant steps behind it
 * happen.
 */
#include "StageTest.h"

namespace engine {

namespace {

using namespace act;

class ActionRunner : public StageTest {
protected:
    ActionRunner() { scene->add(node); }

    /// Writes a letter down.
    Action* say(char letter) { return call([this, letter] { said += letter; }); }

    Scene* scene = showScene();
    Node* node = Node::create();
    std::string said;
};

TEST_F(ActionRunner, ACallbackMayDoAnythingToItsOwnNode)
{
    // `said` is what must be written and `left` how many actions still run after three steps.
    // Undisturbed, a, b and x come in the first step and + in the second, after 0.02 s. A
    // successor starts with the second step, behind the older action, hence "ax+s".
    const struct { const char* what; std::function<void()> deed; const char* said; int left; } cases[] = {
        {"nothing", [] {}, "abx+", 0},
        {"stops its own action", [&] { node->stopAction(7); }, "ax+", 0},
        {"stops all", [&] { node->stopActions(); }, "a", 0},
        {"removes the node", [&] { node->removeFromParent(); }, "a", 0},
        {"starts a successor under its tag", [&] { node->stopAction(7); node->run(say('s'), 7); }, "ax+s", 0},
        {"stops all, then starts a successor", [&] { node->stopActions(); node->run(say('s'), 7); }, "as", 0},
        {"pauses the node", [&] { node->pause(); }, "abx", 1},
        {"replaces the scene", [&] { stage().show(Scene::create()); }, "abx", 0},
    };
    for (const auto& [what, deed, expected, left] : cases) {
        Scene* own = showScene();
        // The deeds read the fixture's `node` when they are called, so this assignment points them
        // to the fresh one. `kept` holds it, since a removed node is still asked for its actions
        // below.
        const Kept<Node> kept = node = Node::create();
        own->add(node);
        said.clear();
        node->run(repeat(sequence(say('a'), call(deed), say('b')), 1), 7);
        node->run(sequence(say('x'), wait(0.02f), say('+')));
        steps(3);
        EXPECT_EQ(said, expected) << what;
        EXPECT_EQ(node->runningActions(), left) << what;
    }
}

TEST_F(ActionRunner, WhatFollowsTheRemovalAtOnceIsStillDone)
{
    int children = -1;
    // Behind removeSelf() instant steps go on in the same step, wait(0) among them, up to the
    // first part that takes time or until the actions are stopped.
    const struct { const char* what; Kept<Action> action; const char* said; } cases[] = {
        {"instant steps", sequence(say('a'), removeSelf(), call([&] { children = static_cast<int>(scene->childCount()); }), say('b')), "ab"},
        {"up to one that takes time", sequence(removeSelf(), wait(0), say('a'), wait(0.01f), say('b')), "a"},
        {"behind an inner sequence", sequence(sequence(wait(0.01f), removeSelf()), sequence(say('a'), wait(0.01f), say('b'))), "a"},
        {"unless stopped", sequence(removeSelf(), say('a'), call([&] { node->stopActions(); }), say('b')), "a"},
        {"in a loop", forever(sequence(removeSelf(), say('a'), wait(0.001f))), "a"},
        {"under an easing", easeIn(sequence(wait(0.01f), removeSelf(), say('a')), 2), "a"},
    };
    for (const auto& [what, action, expected] : cases) {
        scene->add(node = Node::create());
        const Kept<Node> kept = node;
        said.clear();
        node->run(action);
        // Its turn would come after the removal in the first step. No expected text has an x, as
        // the removal ends the node's other actions.
        node->run(say('x'));
        steps(3);
        EXPECT_EQ(said, expected) << what;
        EXPECT_EQ(node->parent(), nullptr) << what;
        EXPECT_EQ(node->runningActions(), 0) << what;
    }
    // Only the constructor's node is left in the scene when the call counts, so the removal was
    // done before it.
    EXPECT_EQ(children, 1);
}

TEST_F(ActionRunner, ASceneThatRemovesItselfStaysAndGoesOn)
{
    // For the scene the removal has no effect, so unlike above the sequence goes on past a part
    // that takes time.
    scene->run(sequence(removeSelf(), wait(0.02f), say('a')));
    steps(2);
    EXPECT_EQ(said, "a");
}

TEST_F(ActionRunner, WhatACallbackStartsBeginsWithTheNextStep)
{
    Node* later = Node::create();
    scene->add(later);
    // The turn of `later` could still come in this step, yet neither node may move before the next
    // one, where 60 a second makes 1.
    node->run(call([&] {
        node->run(moveBy(1, {60, 0}));
        later->run(moveBy(1, {60, 0}));
    }));
    steps(1);
    EXPECT_EQ(node->position().x, 0);
    EXPECT_EQ(later->position().x, 0);
    steps(1);
    EXPECT_FLOAT_EQ(node->position().x, 1);
    EXPECT_FLOAT_EQ(later->position().x, 1);
}

TEST_F(ActionRunner, MovesThatASequenceCallsForAndWaitsOutFollowEachOtherWithoutDrift)
{
    Node* head = Node::create();
    node->add(head);
    constexpr Vec2 rest{3, 20.7f};
    for (const float seconds : {0.1f, 0.11f, 0.125f, 0.3f, 0.02f}) {
        head->setPosition(rest);
        // Aims from where the head is at the call. Had the move before it not ended by then, its
        // rest would add to this one and shift the head in round after round.
        Action* lift = call([=] { head->run(moveTo(seconds, head->position() + Vec2{0, 10})); });
        Action* lower = call([=] { head->run(moveTo(seconds, rest)); });
        node->run(repeat(sequence(lift, wait(seconds), lower, wait(seconds)), 20));
        // Also waits for the last move down, which the sequence starts but doesn't contain.
        while (node->runningActions() + head->runningActions() > 0)
            steps(1);
        EXPECT_EQ(head->position(), rest) << seconds;
    }
}

TEST_F(ActionRunner, APauseHoldsBackAtOnceAllButTheNodeWhoseActionPauses)
{
    Node* other = Node::create();
    scene->add(other);
    other->run(say('1'));
    // Turns go by start: 1, this call, 2, 3. The call comes in time to hold back 2, but its own
    // node's 3 is still written in this step.
    node->run(call([&] {
        node->pause();
        other->pause();
    }));
    other->run(say('2'));
    node->run(sequence(say('3'), wait(0.02f), say('4')));
    steps(2);
    EXPECT_EQ(said, "13");
    node->resume();
    other->resume();
    steps(2);
    EXPECT_EQ(said, "1324");
}

TEST_F(ActionRunner, ATagNamesTheOutermostAction)
{
    Action* inner = wait(0.5f);
    inner->setTag(1);
    // run() tags the outer action 2; the tag inside it can't be found from the node.
    node->run(forever(inner), 2);
    Action* first = node->run(wait(1), 3);
    Action* second = node->run(wait(2), 3);
    Action* tagged = wait(0.1f);
    tagged->setTag(4);
    node->run(tagged);
    node->run(wait(1));
    EXPECT_FALSE(node->isRunning(1));
    EXPECT_TRUE(node->isRunning(2));
    EXPECT_EQ(node->action(3), first);
    EXPECT_EQ(node->action(Node::noTag), nullptr);
    EXPECT_EQ(node->runningActions(), 5);

    // By tag just one action is stopped, the earliest started, while stopActions(3) below takes
    // all that have it.
    node->stopAction(3);
    EXPECT_EQ(node->action(3), second);
    node->stopAction(99);
    node->stopAction(first);
    node->run(wait(1), 3);
    node->stopActions(3);
    EXPECT_FALSE(node->isRunning(3));
    EXPECT_TRUE(node->isRunning(4));
    steps(6);
    EXPECT_FALSE(node->isRunning(4));
    // The endless one and the untagged wait(1) remain.
    EXPECT_EQ(node->runningActions(), 2);
}

TEST_F(ActionRunner, AnActionThatIsTakenIsCopied)
{
    Node* other = Node::create();
    scene->add(other);
    const Kept<Action> hop = sequence(moveBy(0.05f, {10, 0}), say('a'));
    node->run(hop, 5);
    other->run(hop);
    // The kept action is already running, so each further use takes a copy. The node gets 10 from
    // its first run and 20 from the two in the sequence, and with the other node's run that makes
    // four letters.
    node->run(sequence(hop.get(), hop.get()));
    steps(9);
    EXPECT_FLOAT_EQ(node->position().x, 30);
    EXPECT_EQ(other->position(), Vec2(10, 0));
    EXPECT_EQ(said, "aaaa");

    // A kept one begins anew, also when it was stopped on the way.
    node->run(hop);
    steps(1);
    node->stopActions();
    node->setPosition(0, 0);
    // It is free again, so run() takes the action itself and no copy.
    EXPECT_EQ(node->run(hop), hop);
    steps(3);
    EXPECT_EQ(node->position(), Vec2(10, 0));
}

TEST_F(ActionRunner, AKeptActionMayStartItselfAnew)
{
    int rounds = 0;
    Kept<Action> again;
    // Declared before it is made, as the callback names it. The call stops and restarts the very
    // action it is part of, and what it starts begins with the next step, so 5 steps make 5
    // rounds.
    again = together(call([&] {
        ++rounds;
        node->stopActions();
        node->run(again);
    }), wait(1));
    node->run(again);
    steps(5);
    EXPECT_EQ(rounds, 5);
    // The callback refers to this test's locals and must not run after it.
    node->stopActions();
}

}

}
