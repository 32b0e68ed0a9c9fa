/*
 * Tests short-lived effects, the health bar, the rocket figure and the upright bounding box. Most
 * cases add something to the scene, advance the driver by steps or seconds, and compare places,
 * the number of children and the number of callbacks with what is expected. Steps are a sixtieth
 * of a second, so durations are checked to the step. The fixture supplies a counting callback and
 * a loop that waits until the scene is empty.
 */
#include "FullBoundingBox.h"
#include "GVLevel.h"
#include "RigTest.h"
#include "actors/BoosterLooks.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Effects.h"
#include "levels/shared/HealthBar.h"
#include "levels/shared/RocketMox.h"

namespace {

class Effects : public RigTest {
protected:
    Effects() { driver.steps(1); }
    // Runs after each test, so each of them also checks that its pictures were found.
    ~Effects() override { EXPECT_TRUE(files().missing().empty()); }

    Node* first() const { return scene->children().at(0); }
    /// Until the scene is empty; at most 600.
    int stepsUntilGone()
    {
        // A scene that never empties gives 600, which fails the comparison instead of hanging the
        // test.
        int steps = 0;
        for (; scene->childCount() > 0 && steps < 600; ++steps)
            driver.steps(1);
        return steps;
    }

    const float width = stage().windowSize().width, height = stage().windowSize().height;
    int calls = 0;
    const std::function<void()> count = [this] { ++calls; };
};

TEST_F(Effects, EachIsGoneAfterItsTime)
{
    // The delay of 0.15 seconds adds 9 steps to the 15 of a plain blast. Each case has to leave
    // the scene empty, as the next one counts from there.
    const struct { const char* name; std::function<void()> show; int steps; } cases[] = {
        {"blast", [&] { effect::blast(scene, {}); }, 15},
        {"late blast", [&] { effect::blast(scene, {.delay = 0.15f}); }, 24},
        {"collision", [&] { effect::blastBetween(scene, {}, {}); }, 18},
        {"cross", [&] { effect::redCross(scene, {}); }, 30},
        {"splash", [&] { effect::splash(scene, {.secondsPerFrame = 0.05f}); }, 9},
        {"coin", [&] { effect::flyingCoin(scene, {}, count); }, 42},
        {"swept coin", [&] { effect::flyingCoin(scene, {.via = Vec2{9, 9}}, count); }, 48},
        {"knocked", [&] { effect::knockAway(enter<Node>()); }, 24},
        {"spun", [&] { effect::spinAway(enter<Node>(), 0.2f); }, 30},
    };
    for (const auto& [name, show, steps] : cases) {
        show();
        EXPECT_EQ(stepsUntilGone(), steps) << name;
    }
}

TEST_F(Effects, ACollisionsBlastGrowsToItsWidthBetweenTheTwo)
{
    effect::blastBetween(scene, {100, 100}, {300, 200});
    EXPECT_EQ(first()->boundingBox().width, 0);
    driver.wait(0.2);
    // Halfway between the two places: (100 + 300) / 2 and (100 + 200) / 2.
    expectNear(first()->position(), {200, 150});
    EXPECT_NEAR(first()->scale() * first()->size().width, 0.15f * width, 0.1);
    EXPECT_NEAR(first()->rotation(), 90, 0.01);
}

TEST_F(Effects, UnderOneTagTheFirstBlastStaysButTheLastSplashAndGlow)
{
    const Node* bystander = enter<Node>();
    for (const float x : {10.0f, 20.0f}) {
        effect::blast(scene, {.place = {x, 0}, .tag = 1});
        effect::splash(scene, {.place = {x, 0}, .tag = 2});
        effect::glow(scene, {.place = {x, 0}, .height = 60});
        effect::blast(scene, {});
        effect::splash(scene, {});
    }
    // The bystander, one tagged blast, one tagged splash, one glow, and two each of the untagged
    // blasts and splashes. Effects without a tag replace nothing, not even other nodes without
    // one.
    EXPECT_EQ(scene->childCount(), 8u);
    EXPECT_EQ(bystander->parent(), scene);
    EXPECT_EQ(scene->child(1)->position().x, 10);
    EXPECT_EQ(scene->child(2)->position().x, 20);
    // The second glow, centred at (20, 0) with a side of 60, starts 30 to the left and below.
    expectNear(scene->child(effect::glowTag)->boundingBox().origin(), {-10, -30});
}

TEST_F(Effects, ACoinCountsOnceWhenItHasReachedTheCounter)
{
    effect::flyingCoin(scene, {.place = {50, 50}}, count);
    // The count comes with step 36, while the coin itself stays until step 42.
    driver.steps(35);
    EXPECT_EQ(calls, 0);
    driver.steps(1);
    EXPECT_EQ(calls, 1);
    expectNear(first()->position(), {0.5f * width, 0.9f * height});
    driver.wait(1);
    EXPECT_EQ(calls, 1);
}

TEST_F(Effects, ARestartTakesWhatPassesAndNothingCallsBack)
{
    driver.launch();
    driver.goToLevel(2);
    driver.wait(2);
    auto* level = dynamic_cast<GVLevel*>(stage().scene());
    ASSERT_TRUE(level);
    level->levelRestart();
    Node* layer = Node::create();
    level->add(layer);
    const Node* glow = effect::glow(layer);
    effect::blast(layer, {});
    effect::redCross(layer, {});
    effect::splash(layer, {});
    effect::flyingCoin(layer, {}, count);
    RocketMox::flyIn(layer, {});
    RocketMox::flyOut(layer, count);
    driver.steps(2);
    level->levelRestart();
    // The passing effects are only two steps old, so it is the restart that took them. The glow
    // does not end by itself and stays.
    ASSERT_EQ(layer->childCount(), 1u);
    EXPECT_EQ(layer->children().front(), glow);
    driver.wait(1);
    // Waits longer than the coin needs to reach its counter, so a callback left behind would show.
    EXPECT_EQ(calls, 0);
}

TEST_F(Effects, ABeatenEnemyLeavesItsOwnWayHoweverOftenItIsHit)
{
    const Kept<Node> enemy = enter<Node>();
    // A move that is already running must not go on pulling at the enemy once it is knocked away.
    enemy->run(loop::bob(10, {0, -900}));
    EXPECT_FALSE(effect::isBeaten(enemy));
    for (int step = 0; step < 12; ++step) {
        effect::knockAway(enemy);
        driver.steps(1);
    }
    EXPECT_TRUE(effect::isBeaten(enemy));
    expectNear(enemy->position(), {0.5f * width, 0.2f * height});
    // Twelve steps with a hit in each plus twelve more make the 24 of a single hit, so later hits
    // do not start the way out again.
    EXPECT_EQ(stepsUntilGone(), 12);
}

TEST_F(Effects, AFlameThatIsLitInEveryStepStillFlickers)
{
    RocketFlame* flame = enter<RocketFlame>(RocketFlame::slow);
    EXPECT_FALSE(flame->isVisible());
    for (int step = 0; step < 15; ++step) {
        // If each call started the flicker anew, the flame would never get past its first picture.
        flame->light();
        driver.steps(1);
    }
    EXPECT_TRUE(flame->isVisible() && shows(flame, "Common-rocket3.png"));
    flame->putOut();
    EXPECT_FALSE(flame->isVisible());
    EXPECT_EQ(flame->runningActions(), 0);
}

TEST_F(Effects, MoxFliesInShakesOverTheMiddleAndLeavesOnce)
{
    RocketMox::flyIn(scene, {.height = 0.8f, .from = {0, -1}, .to = {1, 1}, .seconds = 1, .shake = 3});
    // Held beyond its removal, because its box is read after it has left the scene.
    const Kept<Node> mox = first();
    EXPECT_LT(fullBoundingBox(mox).maxX(), 0);
    driver.wait(1.1);
    expectNear(mox->position(), {0.5f * width - 3, 0.8f * height});
    // After more than 40 seconds of shaking it is still exactly 3 from the middle, so the swings
    // do not add up to a drift.
    driver.wait(40.2);
    expectNear(mox->position(), {0.5f * width + 3, 0.8f * height});

    RocketMox::flyOut(scene, count);
    driver.wait(0.5);
    RocketMox::flyOut(scene, count);
    // Half a second has passed and 30 steps remain, one second in all: the second call neither
    // restarts the flight nor counts again.
    EXPECT_EQ(stepsUntilGone(), 30);
    EXPECT_GT(fullBoundingBox(mox).minX(), width);
    EXPECT_EQ(calls, 1);
}

TEST_F(Effects, TheEndOfAnOldRocketLeavesANewOneAlone)
{
    RocketMox::flyIn(scene, {});
    RocketMox::flyOut(scene, count);
    RocketMox::flyIn(scene, {});
    RocketMox::flyIn(scene, {});
    // Time enough for the flight out to end, had it not been replaced. Its end would take the new
    // figure away and raise the count.
    driver.wait(2);
    ASSERT_EQ(scene->childCount(), 1u);
    expectNear(first()->position(), {0.5f * width, 0.5f * height});
    EXPECT_EQ(calls, 0);

    RocketMox::flyOut(scene, count);
    RocketMox::remove(scene);
    EXPECT_EQ(scene->childCount(), 0u);
}

TEST_F(Effects, ABarIsAsWideAsAskedAroundItsPosition)
{
    HealthBar* bar = enter<HealthBar>(200.0f);
    bar->setPosition(400, 300);
    // The last child is the filled part, and that is what the asked width applies to; the whole
    // bar is wider.
    const Rect filled = boundingBoxConvertedToNodeSpace(bar, bar->children().back());
    expectNear(filled.center(), {400, 300});
    EXPECT_NEAR(filled.width, 200, 0.01);
    EXPECT_GT(bar->boundingBox().width, 200);
}

TEST_F(Effects, TheUprightBoxIsTheFullBoxBeforeAnyTurnOrMirror)
{
    // The glow's anchor is far from its middle, so a turn or mirror that was not undone would move
    // its box visibly.
    Node* const nodes[] = {enter<BrainsCommon>(), enter<GVTSide>(), enter<Layer>(), effect::glow(scene, {.anchor = {0.2f, 0.9f}})};
    for (Node* node : nodes) {
        node->setPosition(300, 200);
        node->setScale(0.5f, 0.7f);
        // Taken while the node is unturned and both scales are positive; each case below has to
        // give this same box.
        const Rect before = fullBoundingBox(node);
        for (const auto& [degrees, scale] : {std::pair{0, Vec2{0.5f, 0.7f}}, {45, {0.5f, 0.7f}}, {0, {-0.5f, 0.7f}}, {200, {-0.5f, -0.7f}}}) {
            node->setRotation(degrees);
            node->setScale(scale.x, scale.y);
            const Rect box = uprightBoundingBox(node);
            expectNear(box.origin(), before.origin());
            expectNear({box.width, box.height}, {before.width, before.height});
        }
    }
}

}
