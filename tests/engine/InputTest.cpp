/*
 * Checks in which order touches, keys and tilt readings reach their listeners, and what becomes of
 * a touch when a handler changes listeners or nodes in the middle of it. The tests hang plain
 * nodes below a scene on stage, register listeners with input(), and feed it fingers, keys or
 * gravity by hand. Except for the tilt, what is heard goes into a string, so one comparison covers
 * who heard, in what order and how often.
 */
#include "StageTest.h"

namespace engine {

namespace {

class InputTest : public StageTest {
protected:
    InputTest() : scene(showScene()) {}

    Node* below(Node* parent, int z = 0)
    {
        Node* node = Node::create();
        parent->add(node, z);
        return node;
    }

    /// One that writes its letter, small for down, and great for up; `then` runs when a finger comes down.
    TouchListener* listener(char letter, bool claims = true, std::function<void()> then = nullptr)
    {
        TouchListener* result = TouchListener::create();
        result->began = [=, this](const Touch&) {
            // The letter comes before `then` and the claim after it, so what `then` changes
            // happens while this very touch is being handed out.
            heard += letter;
            if (then)
                then();
            return claims;
        };
        result->moved = [=, this](const Touch&) { heard += '>'; };
        result->ended = [=, this](const Touch&) { heard += static_cast<char>(std::toupper(letter)); };
        return result;
    }

    std::string heardOf(Vec2 point)
    {
        heard.clear();
        tap(point);
        return heard;
    }

    Scene* scene;
    std::string heard;
};

// Listeners on nodes go first, front to back: e on bird (z 3, heard though invisible), c and g on
// roof as added, a on hut, b on cellar behind hut, f on the scene, d on hill behind it. Those with
// a number follow, the lowest first: y with 10, then z and x with 30 as added.
TEST_F(InputTest, TheFrontMostHearsFirst)
{
    Node* hut = below(scene);
    Node* cellar = below(hut, -1);
    Node* roof = below(hut);
    Node* hill = below(scene, -1);
    Node* bird = below(scene, 3);
    bird->setVisible(false);
    input().add(listener('a'), hut);
    input().add(listener('b'), cellar);
    input().add(listener('c'), roof);
    input().add(listener('d'), hill);
    input().add(listener('e'), bird);
    input().add(listener('f'), scene);
    input().add(listener('g'), roof);
    input().add(listener('z'), 30);
    input().add(listener('y'), 10);
    input().add(listener('x'), 30);
    EXPECT_EQ(heardOf({}), "ecgabfdyzxECGABFDYZX");

    // With z 9 hill passes hut, so d moves from seventh place to the first, while e falls silent
    // with bird.
    hill->setZ(9);
    bird->removeFromParent();
    EXPECT_EQ(heardOf({}), "dcgabfyzxDCGABFYZX");
}

// Both nodes have z 0 and front's is added later, so b hears first. A refusal costs b its up but
// lets a hear. Swallowing keeps the touch from a only together with a claim: the last case gives
// "baA" again.
TEST_F(InputTest, ClaimingDecidesWhoGetsTheRest)
{
    const struct {
        const char* name;
        bool claims, swallows;
        const char* heard;
    } cases[] = {
        {"claimed", true, false, "baBA"},
        {"refused", false, false, "baA"},
        {"swallowed", true, true, "bB"},
        {"refused by one that would swallow", false, true, "baA"},
    };
    for (const auto& [name, claims, swallows, expected] : cases) {
        TouchListener* back = listener('a');
        TouchListener* front = listener('b', claims);
        front->swallows = swallows;
        input().add(back, below(scene));
        input().add(front, below(scene));
        EXPECT_EQ(heardOf({}), expected) << name;
        input().remove(back);
        input().remove(front);
    }
}

// The last two are a tap on Resume: it reaches the level that it resumes.
TEST_F(InputTest, HandlersDecideWhoHearsTheSameTouchAfterThem)
{
    struct World {
        Node* level;
        TouchListener* play;                    ///< the level's
        TouchListener* spare;                   ///< not registered yet
    };
    // Taking away works at once: a p that is removed, disabled, paused or off stage misses even
    // the tap in progress ("bB"). One that the handler adds or enables waits for the next touch,
    // and removing and adding again counts as new. A resumed node differs: its p hears the same
    // tap, "bpBP".
    const struct {
        const char* name;
        std::function<void(const World&)> before, handler;
        const char* first;                      ///< what the first tap and the second one bring
        const char* second;
    } cases[] = {
        {"adds one", {}, [](const World& w) { input().add(w.spare, w.level); }, "bpBP", "bpsBPS"},
        {"enables one", [](const World& w) { w.play->setEnabled(false); }, [](const World& w) { w.play->setEnabled(true); }, "bB", "bpBP"},
        {"removes one", {}, [](const World& w) { input().remove(w.play); }, "bB", "bB"},
        {"disables one", {}, [](const World& w) { w.play->setEnabled(false); }, "bB", "bB"},
        {"removes one and adds it again", {}, [](const World& w) { input().remove(w.play); input().add(w.play, w.level); }, "bB", "bpBP"},
        {"takes its node off the stage", {}, [](const World& w) { w.level->removeFromParent(); }, "bB", "bB"},
        {"pauses its node", {}, [](const World& w) { w.level->pause(); }, "bB", "bB"},
        {"resumes its node", [](const World& w) { w.level->pause(); }, [](const World& w) { w.level->resume(); }, "bpBP", "bpBP"},
        {"resumes everything", [](const World& w) { w.level->pause(); }, [](const World& w) { w.level->parent()->resumeAll(); }, "bpBP", "bpBP"},
    };
    for (const auto& [name, before, handler, first, second] : cases) {
        const Kept<Node> level = below(scene);
        const Kept<TouchListener> play = listener('p');
        const Kept<TouchListener> spare = listener('s');
        const World world{level, play, spare};
        bool done = false;
        TouchListener* button = listener('b', true, [&] {
            // Lets the handler run on the first tap alone; otherwise "adds one" would register
            // spare again on the second.
            if (!std::exchange(done, true))
                handler(world);
        });
        input().add(play, level);
        input().add(button, below(scene));
        if (before)
            before(world);
        EXPECT_EQ(heardOf({}), first) << name;
        EXPECT_EQ(heardOf({}), second) << name;
        scene->removeChildren();
        // The button's handler refers to locals of this pass, so the button has to be out of
        // input() before they go.
        for (TouchListener* used : {button, play.get(), spare.get()})
            input().remove(used);
    }
}

// Removing the listener ends its touch although it was claimed: no A follows, and adding it again
// doesn't bring that touch back. A node that leaves and returns within the handler keeps it, hence
// "aA".
TEST_F(InputTest, AListenerThatIsTakenOutByItsOwnHandlerGetsNoMore)
{
    const struct {
        const char* name;
        std::function<void(TouchListener*)> handler;
        const char* first;
        const char* second;
    } cases[] = {
        {"out", [](TouchListener* l) { input().remove(l); }, "a", ""},
        {"out and in again", [this](TouchListener* l) { input().remove(l); input().add(l, scene); }, "a", "a"},
        {"its node out and in again",
         [this](TouchListener*) { Node* node = scene->child(1); node->removeFromParent(); scene->add(node, 0, 1); }, "aA", "aA"},
    };
    for (const auto& [name, handler, first, second] : cases) {
        Kept<TouchListener> own;
        own = listener('a', true, [&] { handler(own); });
        below(scene)->setTag(1);
        input().add(own, scene->child(1));
        EXPECT_EQ(heardOf({}), first) << name;
        EXPECT_EQ(heardOf({}), second) << name;
        input().remove(own);
        scene->removeChildren();
    }
}

// Down writes a, the move to (5, 6) writes > and up writes A. Nothing comes from moves to the same
// place, from finger 1, which never came down, or after the up.
TEST_F(InputTest, OnlyARealMoveIsReported)
{
    input().add(listener('a'), scene);
    input().touchDown(0, {5, 5});
    input().touchMove(0, {5, 5});
    input().touchMove(0, {5, 6});
    input().touchMove(0, {5, 6});
    input().touchMove(1, {9, 9});
    input().touchUp(0, {5, 6});
    input().touchMove(0, {5, 7});
    steps(1);
    EXPECT_EQ(heard, "a>A");
}

// An entry reads finger@now<previous<start, in x: finger 1, down at 10 and moving from 11 to 12,
// gives "move 1@12<11<10". Finger 2 is refused at its down, so its move to 21 goes untold.
TEST_F(InputTest, EachFingerGoesByItself)
{
    std::string story;
    TouchListener* listener = TouchListener::create();
    const auto tell = [&](const char* what) {
        return [&story, what](const Touch& touch) {
            story += what + std::to_string(touch.finger) + "@" + std::to_string(static_cast<int>(touch.location.x)) + "<" +
                     std::to_string(static_cast<int>(touch.previous.x)) + "<" + std::to_string(static_cast<int>(touch.start.x)) + " ";
        };
    };
    listener->began = [&](const Touch& touch) { tell("down ")(touch); return touch.finger != 2; };
    listener->moved = tell("move ");
    listener->ended = tell("up ");
    listener->cancelled = tell("cancel ");
    input().add(listener, scene);
    input().touchDown(1, {10, 0});
    input().touchDown(2, {20, 0});
    input().touchDown(3, {30, 0});
    input().touchMove(2, {21, 0});
    input().touchMove(1, {11, 0});
    input().touchMove(1, {12, 0});
    input().touchUp(1, {13, 0});
    input().touchCancel(3);
    steps(1);
    EXPECT_EQ(story, "down 1@10<10<10 down 2@20<20<20 down 3@30<30<30 move 1@11<10<10 move 1@12<11<10 up 1@13<12<10 cancel 3@30<30<30 ");
}

// b comes before a, which was added first, because its node stands in front of the scene. c is
// paused, d off stage and e disabled.
TEST_F(InputTest, KeysReachAllWhoAreOnStageAndNotPaused)
{
    std::string story;
    const auto add = [&](char letter, Node* node) {
        KeyListener* listener = KeyListener::create();
        listener->released = [=, &story](Key key) { story += key == Key::back ? letter : '?'; };
        input().add(listener, node);
        return listener;
    };
    const Kept<Node> offStage = Node::create();
    Node* paused = below(scene);
    // Has to follow the adding, since entering the stage ends a pause.
    paused->pause();
    add('a', scene);
    add('b', below(scene));
    add('c', paused);
    add('d', offStage);
    add('e', below(scene))->setEnabled(false);
    input().keyUp(Key::back);
    steps(1);
    EXPECT_EQ(story, "ba");
}

// The first two steps bring one reading, still 0. The next four bring two, both 0.5 although
// tilt() was called once.
TEST_F(InputTest, TheTiltComesEverySecondStepAndStays)
{
    std::vector<float> readings;
    TiltListener* listener = TiltListener::create();
    listener->tilted = [&](Vec2 gravity) { readings.push_back(gravity.x); };
    input().add(listener, scene);
    steps(2);
    input().tilt({0.5f, 0});
    steps(4);
    EXPECT_EQ(readings, (std::vector{0.0f, 0.5f, 0.5f}));
}

}

}
