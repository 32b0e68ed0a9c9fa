/*
 * Checks when the timers and updates of a node are called, counted in steps of 1/60 s. A Clock
 * notes the number of the step in each callback, and stepTo raises that number and then runs the
 * stage, so a test compares whole lists of steps. Most tests run a table of cases on the fixture's
 * clock and reset it in between. The last test uses Writer nodes, whose letters on a shared page
 * show the order of updates.
 */
#include "StageTest.h"

namespace engine {

namespace {

/// Notes the steps in which its timers call it.
class Clock : public Node {
public:
    static Clock* create() { return make<Clock>(); }

    void tick()
    {
        // Noted before atTick runs, so a callback that cancels its own timer still counts.
        calls.push_back(steps);
        if (atTick)
            atTick();
    }
    // The minus sign tells these calls from those of tick in the same list.
    void other() { calls.push_back(-steps); }

    std::vector<int> calls;
    std::function<void()> atTick;
    int steps = 0;
};

class TimerTest : public StageTest {
protected:
    // The clock is ready here, since its initializer runs before this body.
    TimerTest() { showScene()->add(clock); }

    void stepTo(int step)
    {
        // The number goes up first, so the first step is 1 and callbacks see the step they run in.
        // It also counts while the clock is paused or off stage. A step already reached runs
        // nothing.
        while (clock->steps < step) {
            ++clock->steps;
            stage().step();
        }
    }

    Clock* clock = Clock::create();
};

TEST_F(TimerTest, TimersCallInTheStepInWhichTheirTimeIsOver)
{
    using Calls = std::vector<int>;
    const struct {
        const char* name;
        std::function<void(Clock*)> start;
        int steps;
        Calls calls;
    } cases[] = {
        {"once", [](Clock* c) { c->after(0.1f, &Clock::tick); }, 30, {6}},
        {"at once", [](Clock* c) { c->after(0, &Clock::tick); }, 30, {1}},
        {"again and again", [](Clock* c) { c->every(0.1f, &Clock::tick); }, 20, {6, 12, 18}},
        {"every step", [](Clock* c) { c->every(0, &Clock::tick); }, 4, {1, 2, 3, 4}},
        {"between steps, without drift", [](Clock* c) { c->every(0.04f, &Clock::tick); }, 13, {3, 5, 8, 10, 12}},
        {"twice a step", [](Clock* c) { c->every(1 / 120.0f, &Clock::tick); }, 2, {1, 1, 2, 2}},
        {"two repeats are three calls", [](Clock* c) { c->repeat(0.1f, 2, 0.1f, &Clock::tick); }, 60, {6, 12, 18}},
        {"after a delay of its own", [](Clock* c) { c->repeat(0.05f, 2, 0.5f, &Clock::tick); }, 60, {30, 33, 36}},
        {"started by an action, from the next step on",
         [](Clock* c) { c->run(act::call([=] { c->after(0.1f, &Clock::tick); c->every(0, &Clock::other); })); }, 3, {-2, -3}},
        {"cancelled", [](Clock* c) { c->every(0.1f, &Clock::tick); c->cancel(&Clock::tick); c->cancel(&Clock::tick); }, 20, {}},
        {"two operations, as scheduled",
         [](Clock* c) { c->every(0.1f, &Clock::other); c->every(0.1f, &Clock::tick); }, 12, {-6, 6, -12, 12}},
    };
    for (const auto& [name, start, count, calls] : cases) {
        clock->calls.clear();
        clock->steps = 0;
        start(clock);
        stepTo(count);
        EXPECT_EQ(clock->calls, calls) << name;
        // Timers left over from one case would otherwise call into the next.
        clock->cancelTimers();
    }
}

TEST_F(TimerTest, AnHourOfTenthsHasNoDrift)
{
    // 0.1f is not exactly a tenth, and adding it up would let small errors grow. After 216000
    // steps the call number 36000 must still fall on the last one.
    clock->every(0.1f, &Clock::tick);
    stepTo(60 * 3600);
    ASSERT_EQ(clock->calls.size(), 36000u);
    EXPECT_EQ(clock->calls.back(), 60 * 3600);
}

TEST_F(TimerTest, AskingAgainChangesOnlyTheInterval)
{
    using Calls = std::vector<int>;
    const struct {
        const char* name;
        std::function<void(Clock*)> start, again;
        Calls calls;                            ///< asked again after 20 steps, watched for 120
    } cases[] = {
        {"the same", [](Clock* c) { c->after(1, &Clock::tick); }, [](Clock* c) { c->after(1, &Clock::tick); }, {60}},
        {"a longer one", [](Clock* c) { c->after(0.5f, &Clock::tick); }, [](Clock* c) { c->after(1, &Clock::tick); }, {60}},
        {"a shorter one that is over", [](Clock* c) { c->every(1, &Clock::tick); },
         [](Clock* c) { c->every(0.1f, &Clock::tick); }, {21, 27, 33, 39, 45, 51, 57, 63, 69, 75, 81, 87, 93, 99, 105, 111, 117}},
        {"the number of calls stays", [](Clock* c) { c->after(0.5f, &Clock::tick); }, [](Clock* c) { c->every(0.5f, &Clock::tick); }, {30}},
        {"a first delay stays", [](Clock* c) { c->repeat(0.5f, 1, 1, &Clock::tick); },
         [](Clock* c) { c->repeat(0.25f, 9, 1.5f, &Clock::tick); }, {60, 75}},
        {"cancelled first, it starts anew", [](Clock* c) { c->after(1, &Clock::tick); },
         [](Clock* c) { c->cancel(&Clock::tick); c->after(1, &Clock::tick); }, {80}},
    };
    for (const auto& [name, start, again, calls] : cases) {
        clock->calls.clear();
        clock->steps = 0;
        start(clock);
        stepTo(20);
        again(clock);
        stepTo(120);
        EXPECT_EQ(clock->calls, calls) << name;
        clock->cancelTimers();
    }
}

TEST_F(TimerTest, ACallbackMayStopRestartAndReplaceItsOwnTimer)
{
    using Calls = std::vector<int>;
    const struct {
        const char* name;
        std::function<void(Clock*)> atTick;
        Calls calls;                            ///< of a timer of 0.1 s, in 30 steps
    } cases[] = {
        {"stops", [](Clock* c) { c->cancel(&Clock::tick); }, {6}},
        {"stops everything", [](Clock* c) { c->cancelTimers(); }, {6}},
        {"starts anew with another interval",
         [](Clock* c) { c->cancel(&Clock::tick); c->every(0.15f, &Clock::tick); }, {6, 15, 24}},
        {"asks again", [](Clock* c) { c->every(0.1f, &Clock::tick); }, {6, 12, 18, 24, 30}},
        {"starts another", [](Clock* c) { c->after(0, &Clock::other); }, {6, -7, 12, -13, 18, -19, 24, -25, 30}},
        {"pauses its node", [](Clock* c) { c->pause(); }, {6}},
        {"removes its node", [](Clock* c) { c->removeFromParent(); }, {6}},
    };
    for (const auto& [name, atTick, calls] : cases) {
        clock = Clock::create();
        stage().scene()->add(clock);
        clock->atTick = [this, &atTick = atTick] { atTick(clock); };
        clock->every(0.1f, &Clock::tick);
        // Keeps the clock alive when the callback removes it from the scene, as its calls are read
        // afterwards.
        const Kept<Clock> kept = clock;
        stepTo(30);
        EXPECT_EQ(clock->calls, calls) << name;
        clock->removeFromParent();
    }
}

TEST_F(TimerTest, TimersStandStillOffStageAndWhilePaused)
{
    const Kept<Clock> kept = Clock::create();
    clock = kept;
    clock->after(0.1f, &Clock::tick);
    stepTo(10);
    // Of the 6 steps needed, 11 to 13 count after joining the stage and 21 to 23 after resuming,
    // so the call comes in step 23.
    stage().scene()->add(clock);
    stepTo(13);
    clock->pause();
    stepTo(20);
    EXPECT_TRUE(clock->isScheduled(&Clock::tick));
    clock->resume();
    stepTo(30);
    EXPECT_EQ(clock->calls, std::vector{23});
    EXPECT_FALSE(clock->isScheduled(&Clock::tick));

    clock->after(0.1f, &Clock::tick);
    // Leaving the scene drops the timer, while a pause leaves it scheduled.
    clock->removeFromParent();
    EXPECT_FALSE(clock->isScheduled(&Clock::tick));
}

/// Writes a letter at each step.
class Writer : public Node {
public:
    static Writer* create(char letter, std::string& text) { return make<Writer>(letter, text); }
    bool init(char ownLetter, std::string& page)
    {
        letter = ownLetter;
        // Only the address is stored, so the page must outlive the updates.
        text = &page;
        return true;
    }
    std::function<void()> atUpdate;

protected:
    void update(float seconds) override
    {
        EXPECT_FLOAT_EQ(seconds, 1 / 60.0f);
        *text += letter;
        if (atUpdate)
            atUpdate();
    }

private:
    char letter = 0;
    std::string* text = nullptr;
};

TEST_F(TimerTest, UpdatesRunInTheOrderScheduled)
{
    std::string text;
    Node* scene = stage().scene();
    Writer* a = Writer::create('a', text);
    Writer* b = Writer::create('b', text);
    Writer* c = Writer::create('c', text);
    for (Writer* writer : {a, b, c})
        scene->add(writer);

    const struct {
        const char* name;
        std::function<void()> change;
        const char* text;                       ///< of two steps
    } cases[] = {
        {"as scheduled, twice is once", [=] { c->startUpdate(); a->startUpdate(); b->startUpdate(); c->startUpdate(); }, "cabcab"},
        {"one is stopped", [=] { a->stopUpdate(); }, "cbcb"},
        {"started again, it comes last", [=] { a->startUpdate(); }, "cbacba"},
        {"the first pauses the next", [=] { c->atUpdate = [=] { b->pause(); }; }, "caca"},
        {"the first cancels all timers of the last", [=] { c->atUpdate = [=] { a->cancelTimers(); }; }, "cc"},
        {"one starts another, which begins with the next step", [=] { c->atUpdate = [=] { a->startUpdate(); }; }, "cca"},
    };
    for (const auto& [name, change, expected] : cases) {
        text.clear();
        change();
        steps(2);
        EXPECT_EQ(text, expected) << name;
    }
}

}

}
