#pragma once

#include "engine/engine.h"

#include <gtest/gtest.h>

namespace engine {

/// Starts each test on an empty stage, with the same random draws and the same time. Afterwards no object may
/// have stayed alive.
class StageTest : public testing::Test {
protected:
    static constexpr int64_t startTime = 1'000'000'000;

    StageTest()
    {
        stage().clear();
        stage().setWindowSize({1000, 600});
        seedRandom(1);
        setWallTime(startTime);
        objectsBefore = liveObjects();
    }

    /// When the test's own members have let go of theirs.
    ~StageTest() override
    {
        sweepObjects();
        EXPECT_EQ(liveObjects(), objectsBefore);
    }

    void TearDown() override { stage().clear(); }

    /// An empty scene that is on stage already.
    static Scene* showScene()
    {
        Scene* scene = Scene::create();
        stage().show(scene);
        return scene;
    }

    static void steps(int count)
    {
        for (int i = 0; i < count; ++i)
            stage().step();
    }

    /// Down and up at one point, a step each.
    static void tap(Vec2 point, int finger = 0)
    {
        input().touchDown(finger, point);
        steps(1);
        input().touchUp(finger, point);
        steps(1);
    }

private:
    int objectsBefore = 0;
};

}
