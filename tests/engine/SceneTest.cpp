/*
 * Checks the stage: the order of work within a step, the change of scenes, the number of steps for
 * a frame's time, and that replaced scenes leave nothing behind. Place scenes write + and their
 * name on entering and - on leaving into a string of the test, and run hooks in which a test asks
 * for other scenes. A string such as +a-a+b is therefore the whole history of a change. A scene
 * asked for during a step replaces the running one at the end of that step.
 */
#include "StageTest.h"
#include "UsedMemory.h"

#include <thread>

namespace engine {

namespace {

/// Tells when it enters and leaves, counts its steps, and asks for other scenes.
class Place : public Scene {
public:
    // The string is kept by address, so it must outlive the scene.
    static Place* create(const std::string& name, std::string& story) { return make<Place>(name, story); }
    bool init(const std::string& name, std::string& told)
    {
        setName(name);
        story = &told;
        startUpdate();
        return Scene::init();
    }
    std::function<void()> atEnter, atExit, atUpdate;
    int updates = 0;

protected:
    void onEnter() override { tell("+", atEnter); }
    void onExit() override { tell("-", atExit); }
    void update(float) override
    {
        ++updates;
        // The hook is taken out before it runs, so it runs once and may set a new one meanwhile.
        if (atUpdate)
            std::exchange(atUpdate, nullptr)();
    }

private:
    // The sign is written before the hook runs, so whatever the hook causes stands behind it.
    void tell(const char* sign, std::function<void()>& then)
    {
        *story += sign + name();
        if (then)
            std::exchange(then, nullptr)();
    }
    std::string* story = nullptr;
};

class SceneTest : public StageTest {
protected:
    Place* place(const std::string& name) { return Place::create(name, story); }

    std::string story;
};

TEST_F(SceneTest, AChangeComesAtTheEndOfTheStep)
{
    Place* first = place("a");
    stage().show(first);
    // Of two requests in one step the later one counts: b never enters. Until the step ends, the
    // running scene stays the current one.
    first->atUpdate = [=, this] {
        stage().show(place("b"));
        stage().show(place("c"));
        EXPECT_EQ(stage().scene(), first);
        story += "!";
    };
    steps(1);
    EXPECT_EQ(story, "+a!-a+c");
    // The new scene gets its first update in the step after the one that brought it.
    EXPECT_EQ(static_cast<Place*>(stage().scene())->updates, 0);
    steps(1);
    EXPECT_EQ(static_cast<Place*>(stage().scene())->updates, 1);
}

TEST_F(SceneTest, AStepHasItsOrder)
{
    Place* first = place("a");
    stage().show(first);
    TouchListener* listener = TouchListener::create();
    listener->began = [this](const Touch&) { story += " touch"; return false; };
    input().add(listener, first);
    first->atUpdate = [=, this] { story += " update"; };
    // A node added by an action enters at once, so +late stands right behind the action, but
    // neither its update nor a newly started action runs in this step. On leaving, the scene comes
    // before its child.
    first->run(act::call([=, this] {
        story += " action";
        stage().show(place("b"));
        // These begin with the next step, which this scene doesn't see.
        Place* late = place("late");
        late->atUpdate = [this] { story += " late"; };
        first->add(late);
        first->run(act::call([this] { story += " later"; }));
    }));
    input().touchDown(0, {});
    // The old scene must be released within the step, together with its listener, its actions and
    // its child. What the step made and kept, scene b, weighs less than that.
    const int before = liveObjects();
    steps(1);
    EXPECT_EQ(story, "+a touch action+late update-a-late+b");
    EXPECT_LT(liveObjects(), before);
}

TEST_F(SceneTest, AHookMayAskForAnotherScene)
{
    // Each case asks for b early in the step and lets a hook ask again. A request made while a
    // leaves replaces b before it enters. One made while b enters sends b off again in the same
    // step. Asking for the running scene takes the earlier request back.
    const struct {
        const char* name;
        std::function<void(Place* running, Place* next, Place* other)> prepare;
        const char* story;
        const char* shown;
    } cases[] = {
        {"as the old one leaves", [](Place* a, Place*, Place* c) { a->atExit = [=] { stage().show(c); }; }, "+a-a+c", "c"},
        {"as the new one enters", [](Place*, Place* b, Place* c) { b->atEnter = [=] { stage().show(c); }; }, "+a-a+b-b+c", "c"},
        {"the old one as it leaves", [](Place* a, Place*, Place*) { a->atExit = [=] { stage().show(a); }; }, "+a-a+a", "a"},
        {"itself as it enters", [](Place*, Place* b, Place*) { b->atEnter = [=] { stage().show(b); }; }, "+a-a+b", "b"},
        {"the running one after all", [](Place* a, Place*, Place*) { a->atUpdate = [=] { stage().show(a); }; }, "+a", "a"},
    };
    for (const auto& [name, prepare, expected, shown] : cases) {
        // The stage is emptied before the story, so that whatever the last case's scene writes on
        // leaving is wiped as well.
        stage().clear();
        story.clear();
        Place* running = place("a");
        Place* next = place("b");
        stage().show(running);
        prepare(running, next, place("c"));
        stage().later([=] { stage().show(next); });
        steps(1);
        EXPECT_EQ(story, expected) << name;
        EXPECT_EQ(stage().scene()->name(), shown) << name;
        EXPECT_TRUE(stage().scene()->isOnStage()) << name;
    }
}

TEST_F(SceneTest, DrawingFollowsAsManyStepsAsTheTimeCallsFor)
{
    constexpr double step = 1.0 / 60;
    // Frames close to a step count as one: the second case adds up to 3 ms less than 4 steps and
    // still makes 4. The hiccup of 0.5 s would be 30 steps, but only 6 are made with the frame
    // after it, and the rest of the time is dropped.
    const struct {
        const char* name;
        std::vector<double> frames;             ///< seconds, after the first one of the scene
        int steps;
    } cases[] = {
        {"a frame a step", {step, step, step}, 3},
        {"frames a little early and late", {step - 0.002, step + 0.002, step - 0.003, step}, 4},
        {"a fast screen", {step / 2, step / 2, step / 2, step / 2}, 2},
        {"a slow one", {2 * step, 2 * step}, 4},
        {"a hiccup", {0.5, step}, 6},
    };
    for (const auto& [name, frames, count] : cases) {
        Place* scene = place("a");
        stage().show(scene);
        // However long the first frame of a scene is, it makes one step.
        stage().advance(3);                     // spent on building the scene
        EXPECT_EQ(scene->updates, 1) << name;
        for (const double seconds : frames)
            stage().advance(seconds);
        EXPECT_EQ(scene->updates, 1 + count) << name;
    }
}

TEST_F(SceneTest, TheBackgroundStopsTheSteps)
{
    Place* scene = place("a");
    stage().show(scene);
    stage().halt();
    stage().advance(0.1);
    EXPECT_EQ(scene->updates, 0);
    stage().proceed();
    // The time in the background isn't made up for: 100 s make a single step, like the first frame
    // of a scene.
    stage().advance(100);
    EXPECT_EQ(scene->updates, 1);
}

TEST_F(SceneTest, WorkFromElsewhereRunsInTheNextStepInItsOrder)
{
    // Work that is queued while queued work runs waits for the next step, so 4 comes last.
    stage().later([this] {
        story += "1";
        stage().later([this] { story += "4"; });
    });
    // On the stage's own thread, hand runs the work at once. From another thread it joins the
    // queue.
    stage().hand([this] { story += "0"; });
    // The join makes sure that 2 is queued before 3. Only the queueing happens on the other
    // thread; the string is changed during the step.
    std::thread([this] { stage().hand([this] { story += "2"; }); }).join();
    input().keyUp(Key::back);
    stage().later([this] { story += "3"; });
    EXPECT_EQ(story, "0");
    steps(1);
    EXPECT_EQ(story, "0123");
    steps(1);
    EXPECT_EQ(story, "01234");
}

TEST_F(SceneTest, ASetClockMovesWithTheSteps)
{
    steps(60);
    // A step is no whole number of these units. If each were cut to 16,666, sixty would give
    // 999,960, so the fractions have to be carried along.
    EXPECT_EQ(wallTime(), startTime + 1'000'000);
    passWallTime(5);
    EXPECT_EQ(wallTime(), startTime + 1'000'005);
}

TEST_F(SceneTest, FiftyRoundsOfTwoScenesLeaveEverythingWhereItWas)
{
    // This one node passes from scene to scene and is started anew each time, which must not add
    // up.
    const Kept<Node> overlay = Node::create();
    input().add(KeyListener::create(), overlay);
    const auto showNew = [&](int nodes) {
        Scene* scene = Scene::create();
        for (int i = 0; i < nodes; ++i) {
            constexpr uint8_t pixel[4] = {};
            Sprite* sprite = Sprite::create(SpriteFrame::create(Texture::create(1, 1, pixel), {0, 0, 1, 1}));
            sprite->startUpdate();
            // The action never ends by itself, so it can only go with its sprite.
            sprite->run(act::forever(act::sequence(act::rotateBy(0, 1), act::call([] {}))));
            input().add(TouchListener::create(), sprite);
            notifications().observe(sprite, "news", [](const Details&) {});
            scene->add(sprite);
        }
        scene->add(overlay);
        overlay->startUpdate();
        stage().show(scene);
        tap({});
    };
    // Each round ends with the small scene, so the counts are taken in the same situation however
    // many rounds there were.
    const auto rounds = [&](int count) {
        for (int i = 0; i < count; ++i) {
            showNew(20);
            showNew(5);
        }
        return std::array{liveObjects(), input().listenerCount(), notifications().observerCount(), Texture::loadedCount()};
    };
    // Lists that have grown keep their room.
    const auto first = rounds(3);
    const size_t memory = usedMemory();
    EXPECT_EQ(rounds(50), first);
    // Without the sanitizers, some pieces that the allocator keeps at hand count as used. One that is lost in each round is more.
    constexpr size_t smallestPiece = 16;
    EXPECT_LT(usedMemory(), memory + 50 * smallestPiece);
}

}

}
