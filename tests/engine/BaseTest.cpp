/*
 * Checks three basics of the engine: how long objects live, that random draws repeat with their
 * seed, and that a filtered log line costs nothing.
 */
#include "StageTest.h"

namespace engine {

namespace {

class Thing : public Object {
public:
    bool init(bool works) { return works; }
    Kept<Thing> other;
};

class ObjectTest : public StageTest {};

TEST_F(ObjectTest, WhatNobodyKeepsLivesToTheEndOfTheStep)
{
    const int before = liveObjects();
    EXPECT_EQ(make<Thing>(false), nullptr);
    Thing* loose = make<Thing>(true);
    loose->other = make<Thing>(true);
    Kept<Thing> kept = make<Thing>(true);
    kept->other = make<Thing>(true);
    // The failed make() counts too: it gives null, but its object lives to the end of the step
    // like the two loose ones. Then `kept` and its `other` remain.
    EXPECT_EQ(liveObjects(), before + 5);
    steps(1);
    EXPECT_EQ(liveObjects(), before + 2);

    // Let go and kept again within a step.
    Thing* thing = kept;
    kept = nullptr;
    kept = thing;
    steps(1);
    EXPECT_EQ(liveObjects(), before + 2);
    kept = nullptr;
    steps(1);
    EXPECT_EQ(liveObjects(), before);
}

TEST(Random, ASeedRepeatsTheDraws)
{
    seedRandom(5);
    const uint32_t first = randomNumber();
    const float second = randomFraction();
    seedRandom(5);
    EXPECT_EQ(randomNumber(), first);
    EXPECT_EQ(randomFraction(), second);
    for (int i = 0; i < 1000; ++i)
        ASSERT_LT(randomFraction(), 1);
}

TEST(Log, AFilteredLineIsNotEvenMade)
{
    int made = 0;
    const LogLevel before = std::exchange(logLevel, LogLevel::errors);
    // The argument isn't even evaluated, which a plain function couldn't achieve, so log calls
    // must not carry effects that the program needs.
    logLine("%d", ++made);
    EXPECT_EQ(made, 0);
    testing::internal::CaptureStderr();
    logError("%d%%", ++made);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "1%\n");
    logLevel = before;
}

}

}
