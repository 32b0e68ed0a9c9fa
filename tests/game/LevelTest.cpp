#include "../level/BareLevel.h"
#include "BoosterDurationEffect.h"
#include "GVSingleton.h"
#include "LifeManager.h"
#include "SceneTable.h"
#include "ScreenTest.h"
#include "actors/BrainsCommon.h"

namespace {

/// A running level of type 2.
class LevelTest : public ScreenTest {
protected:
    LevelTest()
    {
        GVSingleton::getInstance()->setCurrentLevelId(2);
        stage().show(level);
        level->levelStart();
        driver.steps(1);
    }

    /// A node that moves by one point a second.
    static Node* walker()
    {
        Node* node = Node::create();
        node->run(act::forever(act::moveBy(1, {1, 0})));
        return node;
    }

    Kept<BareLevel> level = BareLevel::create();
};

TEST_F(LevelTest, ASetUpBeforeEnteringTheStageChangesNothing)
{
    const auto enter = [&](bool setsUpEarly) {
        level = BareLevel::create();
        if (setsUpEarly)
            level->levelSetup();
        stage().show(level);
        driver.wait(1);
        EXPECT_TRUE(GVSingleton::getInstance()->levelActive);
        return std::pair(input().listenerCount(), desktop::nodeCount());
    };
    for (const auto& [lives, shown] : {std::pair(-5, "You're out of Lives"), {+1, "Select Booster"}}) {
        LifeManager::getInstance()->incrementLife(lives);
        const auto usual = enter(false);
        EXPECT_EQ(enter(true), usual) << shown;
        EXPECT_TRUE(shows(shown));
    }
    driver.tap("Play");
    driver.wait(0.5);
    driver.pressBack();
    driver.steps(1);
    EXPECT_TRUE(shows("Resume"));
}

TEST_F(LevelTest, ARunHasOneOutcome)
{
    const struct { const char* what; std::function<void()> play; const char* shown; int lives; } cases[] = {
        {"lost twice in a step", [&] { level->lose(); level->lose(); }, "Play Again?", 4},
        {"lost in every step", [&] { for (int i = 0; i < 40; ++i) { level->lose(0.5f); driver.steps(1); } }, "Play Again?", 4},
        {"won after the loss", [&] { level->lose(0.5f); level->win(); }, "Play Again?", 4},
        {"lost while the win is coming", [&] { level->win(0.5f); level->lose(); }, "Next Level", 5},
        {"late timers of the level", [&] { level->levelLost(); level->levelLost(); level->levelWon(); }, "Play Again?", 4},
        {"restarted before the outcome", [&] { level->lose(0.5f); level->levelRestart(); }, "", 5},
    };
    for (const auto& [what, play, shown, lives] : cases) {
        LifeManager::getInstance()->addAllLives();
        level->levelRestart();
        play();
        driver.wait(1);
        for (const std::string text : {"Play Again?", "Next Level"})
            EXPECT_EQ(shows(text), text == shown) << what << ": " << text;
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), lives) << what;
        for (Node* child : level->children())
            if (auto* screen = dynamic_cast<GVCustomSprite*>(child); screen && screen->isOverlay())
                screen->hide();
    }
}

TEST_F(LevelTest, ARestartClearsTheTopBarBeforeTheNewRunStarts)
{
    GVInGameTopBar* bar = level->inGameTopBar;
    bar->newBrainFound();
    bar->setCoinBonusOverride(30);
    level->levelPause();
    level->GVLevel::levelRestart();
    driver.wait(1);
    EXPECT_EQ(bar->currentTime, 0);
    EXPECT_EQ(bar->brainsFound, 0);
    EXPECT_EQ(bar->coinBonusOverride, 0);
}

TEST_F(LevelTest, TheLifeThatQuittingCostsIsLeftForTheMapToShow)
{
    sceneTable().map = Scene::create;
    // The top bar looks at the lives in every sixth step.
    for (int steps = 0; steps < 6; ++steps) {
        LifeManager::getInstance()->addAllLives();
        level = BareLevel::create();
        stage().show(level);
        driver.steps(1);
        level->levelStart();
        driver.wait(0.1);
        driver.pressBack();
        driver.steps(1);
        driver.tap("Home");
        driver.steps(20 + steps);
        driver.tap("Yes");
        driver.wait(0.2);
        EXPECT_TRUE(std::exchange(LifeManager::getInstance()->lossShowsOnMap, false)) << steps;
    }
}

TEST_F(LevelTest, APauseHoldsTwoLayersAndWhatTheLevelAdds)
{
    Node* layers[4] = {};
    Node* parent = level;
    for (Node*& layer : layers) {
        layer = walker();
        parent->add(layer);
        parent = layer;
    }
    level->levelPause();
    layers[3]->pauseAll();
    driver.wait(1);
    level->levelResume();
    driver.wait(1);
    for (int depth = 0; depth < 4; ++depth)
        EXPECT_NEAR(layers[depth]->position().x, depth == 2 ? 2 : 1, 0.01f) << depth;
}

TEST_F(LevelTest, AHintHoldsTheWorldAlsoOverAPause)
{
    Node* enemy = walker();
    level->add(enemy);
    level->pauseEverthingOnScreen();
    Node* hand = walker();
    level->add(hand);
    driver.wait(1);
    level->levelPause();
    driver.wait(1);
    level->levelResume();
    driver.wait(1);
    EXPECT_EQ(enemy->position().x, 0);
    EXPECT_NEAR(hand->position().x, 2, 0.01f);

    level->resumeEverythingOnScreen();
    driver.wait(1);
    EXPECT_NEAR(enemy->position().x, 1, 0.01f);
}

TEST_F(LevelTest, ABoosterEndsTheOthersAndItself)
{
    level->addBoosterToLevel(BoosterShield);
    level->addBoosterToLevel(BoosterPotion);
    EXPECT_FALSE(level->isShieldActive);
    driver.wait(5);
    level->addBoosterToLevel(BoosterPotion);
    driver.wait(9.9);
    EXPECT_TRUE(level->isPotionActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isPotionActive);

    // The protection after a rocket can be shorter, and a restart ends it.
    level->protect(2);
    driver.wait(1.9);
    EXPECT_TRUE(level->isPotionActive);
    level->levelRestart();
    EXPECT_FALSE(level->isPotionActive);
}

TEST_F(LevelTest, AShieldGoesWithItsHitOrSomeTimeAfterTheFirst)
{
    level->addBoosterToLevel(BoosterShield);
    level->boosterShieldUsed();
    EXPECT_FALSE(level->isShieldActive || level->child(8898889));

    level->addBoosterToLevel(BoosterShield);
    for (int hit = 0; hit < 2; ++hit) {
        EXPECT_TRUE(level->isShieldActive);
        level->boosterShieldUsed(2);
        driver.wait(1);
    }
    EXPECT_FALSE(level->isShieldActive);
}

TEST_F(LevelTest, EachMeterRunsDownByItself)
{
    const auto percent = [&](int icon) { return level->child(icon)->child<ProgressMeter>(9888989)->percent(); };
    level->addBoosterButtonAnimation(BoosterPotion);
    driver.wait(4);
    level->addBoosterButtonAnimation(BoosterSlowMo);
    driver.wait(4);
    EXPECT_NEAR(percent(8889889), 20, 1);
    EXPECT_NEAR(percent(9888889), 60, 1);
}

TEST_F(LevelTest, ABrainInTheAirCountsInAWinAndNotAfterARestart)
{
    level->brainCollectAnimation({100, 100});
    level->levelRestart();
    driver.wait(2);
    EXPECT_EQ(level->inGameTopBar->brainsFound, 0);

    BrainsCommon* brain = BrainsCommon::create();
    level->add(brain);
    level->collectBrain(brain);
    EXPECT_FALSE(brain->isVisible());
    driver.wait(1.2);
    level->brainCollectAnimation({100, 100});
    level->win();
    EXPECT_EQ(level->inGameTopBar->brainsFound, 2);
}

TEST(BoosterDurationEffect, CountsWholeSecondsFromItsFirstCall)
{
    BoosterDurationEffect effect;
    EXPECT_FALSE(effect.active());
    for (const auto& [now, passed] : {std::pair{3.2f, 1}, {4.1f, 0}, {5.0f, 1}, {7.3f, 3}})
        EXPECT_EQ(effect.secondsPassedForCurrentSeconds(now), passed) << now;
    effect.startTime = 3;
    EXPECT_FALSE(effect.exceedDuration(12.9f, 10));
    EXPECT_TRUE(effect.exceedDuration(13, 10));
}

}
