/*
 * Checks what the base of all levels promises: one outcome for a run, pauses and holds, boosters
 * with their stock and time, lives, music and things that fly to a counter. WatchedLevel lets a
 * test decide what the level accepts and counts the calls the base makes to it. The fixture starts
 * such a level, and the tests then press keys or call the level as its screens would. Many of them
 * walk through a table of cases and restart the level for each, so they also depend on a restart
 * leaving nothing behind. Waits lie just before and just after the moment in question.
 */
#include "../level/BareLevel.h"
#include "AppDelegate.h"
#include "BoosterDurationEffect.h"
#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "LifeManager.h"
#include "SceneTable.h"
#include "ScreenTest.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Effects.h"

namespace {

/// Tells what the base asks of it, and answers as the test wants.
class WatchedLevel : public BareLevel {
public:
    static WatchedLevel* create() { return make<WatchedLevel>(); }

    using BareLevel::levelLost;
    void onTouchCancelled(const Touch&) override { ++cancelledTouches; }
    // Adds one refused type to the base's own answer; BoosterNone, the default, refuses none of
    // the real boosters.
    bool acceptsBooster(GVBoosterType type) const override { return type != refused && BareLevel::acceptsBooster(type); }
    // While this is false a booster that has been taken waits.
    bool canBegin(GVBoosterType) const override { return isReady; }
    bool outlasts(GVBoosterType running, GVBoosterType) const override { return running == lasting; }
    void removeOpeningHand() override { ++openingHandsRemoved; }
    void boosterTimeIsUp(GVBoosterType type) override
    {
        // Counts and still passes the call on, so that the level behaves as it would without being
        // watched.
        ++timesUp;
        BareLevel::boosterTimeIsUp(type);
    }

    bool isReady = true;
    GVBoosterType refused = BoosterNone, lasting = BoosterNone;
    int cancelledTouches = 0, openingHandsRemoved = 0, timesUp = 0;
};

constexpr int hintIcon = 8988898;

/// A running level of type 2.
class LevelTest : public ScreenTest {
protected:
    LevelTest()
    {
        // Set before the level is shown, because the level takes its record from the current id.
        GVSingleton::getInstance()->setCurrentLevelId(2);
        stage().show(level);
        pressPlay();
        driver.steps(1);
    }

    // Called through the delegate's interface, as the card does it, so no button has to be found.
    void pressPlay() { static_cast<GVLevelTutorialViewDelegate*>(level.get())->levelTutorialViewPlayButtonClicked(); }

    /// A node that moves by one point a second.
    static Node* walker()
    {
        // At one point a second its x tells for how many seconds it has been allowed to run.
        Node* node = Node::create();
        node->run(act::forever(act::moveBy(1, {1, 0})));
        return node;
    }

    /// Takes a booster as the pause screen does: by how many has the stock shrunk?
    int costOf(GVBoosterType type)
    {
        // The stock goes down before the level is asked, so a level that refuses has to put the
        // booster back: 1 means taken, 0 refused or returned.
        const int stock = GVStorage::getBoosterCountForType(type);
        GVStorage::boosterUsedForType(type);
        static_cast<GVGamePauseScreenDelegate*>(level.get())->gamePauseScreenBoosterSelectedWithType(type);
        return stock - GVStorage::getBoosterCountForType(type);
    }

    // Holds the level while another scene is on stage, and is ready before the constructor's body
    // shows it.
    Kept<WatchedLevel> level = WatchedLevel::create();
};

TEST_F(LevelTest, ASetUpBeforeEnteringTheStageChangesNothing)
{
    // Enters with a new level and returns how many listeners and nodes there are afterwards. Equal
    // pairs mean that an early set-up isn't done a second time on stage.
    const auto enter = [&](bool setsUpEarly) {
        level = WatchedLevel::create();
        if (setsUpEarly)
            level->levelSetup();
        stage().show(level);
        driver.wait(1);
        EXPECT_FALSE(GVSingleton::getInstance()->levelActive);
        return std::pair(input().listenerCount(), desktop::nodeCount());
    };
    // The first case leaves no life, so the screen about lives comes up; the second gives one
    // back, and the card does.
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
    // With five lives at the start, a loss leaves 4 and a win or a restart 5. Whatever is decided
    // first stands, even if its screen is still half a second away.
    const struct { const char* what; std::function<void()> play; const char* shown; int lives; } cases[] = {
        {"lost twice in a step", [&] { level->lose(); level->lose(); }, "Play Again?", 4},
        {"lost in every step", [&] { for (int i = 0; i < 40; ++i) { level->lose(0.5f); driver.steps(1); } }, "Play Again?", 4},
        {"won after the loss", [&] { level->lose(0.5f); level->win(); }, "Play Again?", 4},
        {"lost while the win is coming", [&] { level->win(0.5f); level->lose(); }, "Next Level", 5},
        {"a level that goes round the way in", [&] { level->win(0.5f); level->levelLost(); }, "Next Level", 5},
        {"the level ends all that it runs", [&] { level->lose(0.5f); level->stopActions(); level->cancelTimers(); level->holdTimers(); }, "Play Again?", 4},
        {"a fall that nothing saves", [&] { level->loseUnlessSaved(0.5f, [] { FAIL(); }); level->win(); }, "Play Again?", 4},
        {"restarted before the outcome", [&] { level->lose(0.5f); level->levelRestart(); }, "", 5},
    };
    for (const auto& [what, play, shown, lives] : cases) {
        // Full lives and a fresh run for each case, so that no outcome is carried over.
        LifeManager::getInstance()->addAllLives();
        level->levelRestart();
        play();
        driver.wait(1);
        // Checks both screens, so that the wrong one is noticed too; the restart expects neither.
        for (const std::string text : {"Play Again?", "Next Level"})
            EXPECT_EQ(shows(text), text == shown) << what << ": " << text;
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), lives) << what;
        // The screens would otherwise still be there with their texts in the next case.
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
    // Restarts out of a pause, and no step runs before the checks, so the restart itself has to
    // clear the values.
    level->levelPause();
    level->levelRestart();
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
        level = WatchedLevel::create();
        stage().show(level);
        driver.steps(1);
        pressPlay();
        driver.wait(0.1);
        driver.pressBack();
        driver.steps(1);
        driver.tap("Home");
        // Waiting 20 to 25 steps puts the answer on each of the six phases once, including the one
        // in which the top bar looks.
        driver.steps(20 + steps);
        driver.tap("Yes");
        driver.wait(0.2);
        // Reads the flag and resets it, so that each round has to set it again.
        EXPECT_TRUE(std::exchange(LifeManager::getInstance()->lossShowsOnMap, false)) << steps;
    }
}

TEST_F(LevelTest, AFallIsSavedByWhatIsOnWhenItFallsDue)
{
    int saves = 0;
    // The loss is due in a second and decides nothing until then. The rocket is refused meanwhile,
    // while the shield is accepted and saves the fall.
    level->loseUnlessSaved(1, [&] { ++saves; });
    driver.wait(0.5);
    EXPECT_FALSE(level->isDecided());
    EXPECT_EQ(costOf(BoosterRocket), 0);
    EXPECT_EQ(costOf(BoosterShield), 1);
    driver.wait(0.6);
    EXPECT_EQ(saves, 1);
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 5);

    level->addBoosterToLevel(BoosterPotion);
    // The potion has half a second left while the fall takes a whole one, so at the moment that
    // counts there is no protection.
    driver.wait(9.5);
    level->loseUnlessSaved(1, [&] { ++saves; });
    driver.wait(1.1);
    EXPECT_EQ(saves, 1);
    EXPECT_TRUE(shows("Play Again?"));
}

TEST_F(LevelTest, ALevelChoosesWhatIsHeardAtItsEnd)
{
    level->options.keepsMusicAtLoss = true;
    level->lose();
    EXPECT_NE(sound().music(), "");
    // A jingle is played once and the music stops for it; without one there is no sound and the
    // music goes on.
    for (const std::string jingle : {"misc_win.mp3", ""}) {
        level->options.winJingle = jingle;
        level->levelRestart();
        sound().takeEffects();
        level->win();
        EXPECT_EQ(sound().takeEffects(), jingle.empty() ? Told{} : Told{jingle});
        EXPECT_EQ(sound().music() != "", jingle.empty());
    }
}

TEST_F(LevelTest, APauseHoldsEveryDepthAndWakesNothingThatStoodBefore)
{
    // Five walkers, each the child of the one before, so that a pause has to reach down through
    // all the depths.
    Node* layers[5] = {};
    Node* parent = level;
    for (Node*& layer : layers) {
        layer = walker();
        parent->add(layer);
        parent = layer;
    }
    // One layer stands by itself and another is held by the level. Neither may start to move when
    // the pause ends.
    layers[1]->pause();
    level->hold(layers[3]);
    level->inGameTopBar->pauseTime();
    const float time = level->inGameTopBar->currentTime;
    level->levelPause();
    driver.wait(1);
    level->levelResume();
    driver.wait(1);
    level->resumeEverythingOnScreen();
    driver.wait(2);
    // One second after the pause and two after the hold make 3. The held layer and its child get
    // just the last 2, and the one that stood by itself stays at 0.
    const float walked[] = {3, 0, 3, 2, 2};
    for (int depth = 0; depth < 5; ++depth)
        EXPECT_NEAR(layers[depth]->position().x, walked[depth], 0.01f) << depth;
    EXPECT_EQ(level->inGameTopBar->currentTime, time);

    level->hold(layers[3]);
    level->levelRestart();
    EXPECT_FALSE(layers[3]->isPaused());
}

TEST_F(LevelTest, ALevelThatHoldsItsTimersHoldsTheBoostersAndStillHears)
{
    // The potion's time stands while the level holds its timers, over 40 seconds and a pause.
    // After the release it still has its full ten seconds.
    level->addBoosterToLevel(BoosterPotion);
    level->holdTimers();
    level->cancelTimers();
    driver.wait(20);
    // Touches still arrive while the timers are held.
    driver.tap(Vec2{667, 300});
    EXPECT_TRUE(shows("Taps: 1"));
    driver.pressBack();
    driver.steps(1);
    ASSERT_TRUE(driver.tap("Resume"));
    driver.wait(20);
    level->resumeEverythingOnScreen();
    driver.wait(9.9);
    EXPECT_TRUE(level->isPotionActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isPotionActive);
}

TEST_F(LevelTest, MusicComesBackFromTheBackgroundAsItWent)
{
    level->options.pausesMusic = true;
    for (const bool isPaused : {true, false}) {
        isPaused ? level->levelPause() : level->levelResume();
        // In the background the music is paused in either case. Coming back restores what was
        // before and doesn't simply start it.
        appDelegate().enteredBackground();
        EXPECT_TRUE(sound().isMusicPaused());
        appDelegate().enteredForeground();
        EXPECT_EQ(sound().isMusicPaused(), isPaused);
    }
    appDelegate().enteredBackground();
    // The second call finds the music paused already and must not take that for the state to
    // restore.
    appDelegate().enteredBackground();
    appDelegate().enteredForeground();
    EXPECT_FALSE(sound().isMusicPaused()) << "sent there twice";
}

TEST_F(LevelTest, APauseEndsAHeldFingerAndOnlyTheTouchOnResumeIsLost)
{
    driver.wait(0.2);
    // The press counts as the one tap. Its release and the tap on Resume add none, so the count is
    // still 1 below.
    driver.press({667, 300});
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(level->cancelledTouches, 1);
    driver.release({667, 300});
    ASSERT_TRUE(driver.tap("Resume"));
    EXPECT_TRUE(shows("Taps: 1"));

    // Resumed by the key there is no touch to swallow, so the very next tap counts.
    for (int key = 0; key < 2; ++key) {
        driver.wait(0.2);
        driver.pressBack();
    }
    driver.steps(1);
    driver.tap(Vec2{667, 300});
    EXPECT_TRUE(shows("Taps: 2"));
    EXPECT_EQ(level->cancelledTouches, 1);
}

TEST_F(LevelTest, OnlyTheSecondHalfOfADoubleTapOnAButtonIsNoMove)
{
    const Vec2 resume{1067, 75}, near = resume + Vec2{40, 0}, far = resume + Vec2{50, 0};
    // After a button a tap is ignored if it comes soon and near: 40 points away it is lost after
    // 0.3 seconds and counts after 0.45, and 50 points away it counts at once.
    const struct { Vec2 place; double delay; int taps; } cases[] = {{resume, 0.1, 0}, {near, 0.3, 0}, {near, 0.45, 1}, {far, 0.1, 1}};
    for (const auto& [place, delay, taps] : cases) {
        level->levelRestart();
        driver.wait(0.2);
        driver.pressBack();
        driver.steps(1);
        ASSERT_TRUE(shows("Resume"));
        // Tapped by its place, since the second tap goes there when the button is gone.
        driver.tap(resume);
        ASSERT_FALSE(shows("Resume"));
        driver.wait(delay);
        driver.tap(place);
        EXPECT_TRUE(shows("Taps: " + std::to_string(taps))) << delay;
    }
}

TEST_F(LevelTest, ADoubleTapOnRestartAsksBeforeItTakesALife)
{
    // A place that lies on Restart and then on the Yes of the question that follows, so a hasty
    // second tap would answer it.
    const Vec2 restartAndYes{760, 100};
    driver.wait(0.2);
    driver.pressBack();
    driver.steps(1);
    for (int tap = 0; tap < 2; ++tap) {
        driver.tap(restartAndYes);
        driver.wait(0.1);
    }
    driver.wait(0.4);
    EXPECT_TRUE(shows("You will lose a life!"));
    // Now that the question has been up for a while the same tap is taken as an answer, and it
    // costs one life.
    driver.tap(restartAndYes);
    driver.wait(0.3);
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 4);
}

TEST_F(LevelTest, NothingMovesUnderTheLifeScreenOfALevelThatNeverStarted)
{
    LifeManager::getInstance()->incrementLife(-5);
    level = WatchedLevel::create();
    Node* enemy = walker();
    // Added before the level is on stage and out of lives, so it must not take a single step until
    // a restart begins a run.
    level->add(enemy);
    stage().show(level);
    driver.wait(1);
    EXPECT_EQ(enemy->position().x, 0);
    level->levelRestart();
    driver.wait(1);
    EXPECT_NEAR(enemy->position().x, 1, 0.01f);
}

TEST_F(LevelTest, ALevelWithoutARecordPlaysItsMusicAndLeavesTheMapAlone)
{
    GVStorage::setRecentUnlockedLevel(2, true);
    // The current id is still that of level 2. A win here must not be credited to it: no coins are
    // stored and level 3 stays locked.
    GVSceneManager::goToLevelWithoutType([&] { return (level = WatchedLevel::create()).get(); });
    level->options.music = "Level83-BGM.mp3";
    pressPlay();
    EXPECT_EQ(sound().music(), "Level83-BGM.mp3");
    level->win();
    EXPECT_TRUE(shows("Next Level"));
    EXPECT_EQ(GVStorage::getNumCoinsForLevel(2), 0);
    EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), 2);
    EXPECT_TRUE(GVStorage::isLevelLocked(3));
}

TEST_F(LevelTest, ARefusedBoosterIsBackInTheStockAndEndsNoOther)
{
    level->refused = BoosterHint;
    EXPECT_EQ(costOf(BoosterShield), 1);
    EXPECT_EQ(costOf(BoosterHint), 0);
    EXPECT_TRUE(level->isShieldActive);
    // The hand went with the shield; the refused hint didn't ask for its removal again.
    EXPECT_EQ(level->openingHandsRemoved, 1);

    // Later, and once; a free one gains nothing.
    const int hints = GVStorage::getBoosterCountForType(BoosterHint);
    level->refused = BoosterNone;
    EXPECT_EQ(costOf(BoosterHint), 1);
    // Gives back the one just paid for. The question enabled next was never paid for, so returning
    // it leaves the stock unchanged.
    level->returnBooster(BoosterHint);
    EXPECT_FALSE(level->isHintActive);
    level->enableQuestion();
    level->returnBooster(BoosterHint);
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterHint), hints);

    // With a loss on its way the potion is refused and stays in the stock.
    level->lose(5);
    EXPECT_EQ(costOf(BoosterPotion), 0);
}

TEST_F(LevelTest, ABoosterWaitsForTheLevelAndIsReturnedIfItNeverBegins)
{
    const auto stock = [] { return GVStorage::getBoosterCountForType(BoosterPotion); };
    sceneTable().map = Scene::create;
    // What may happen to a waiting potion, the price the player pays in the end and whether it
    // begins. Apart from the first case it has to be returned.
    const struct { const char* what; std::function<void()> end; int cost; bool begins; } cases[] = {
        {"it begins", [&] { level->isReady = true; }, 1, true},
        {"useless by then", [&] { level->refused = BoosterPotion; level->isReady = true; }, 0, false},
        {"another one", [&] { costOf(BoosterShield); }, 0, false},
        {"a restart", [&] { level->levelRestart(); }, 0, false},
        {"lost", [&] { level->lose(); }, 0, false},
        {"a win that is still to come", [&] { level->win(0.5f); level->isReady = true; }, 0, false},
        {"a skipped level", [&] { costOf(BoosterSkip); }, 0, false},
    };
    for (const bool isFromTheCard : {false, true}) {
        for (const auto& [what, end, cost, begins] : cases) {
            level = WatchedLevel::create();
            stage().show(level);
            level->isReady = false;
            const int before = stock();
            // From the card the pick comes before Play, from the pause screen during the run; both
            // have to wait in the same way.
            if (isFromTheCard)
                static_cast<GVLevelTutorialViewDelegate*>(level.get())->levelTutorialViewBoosterSelected(BoosterPotion);
            pressPlay();
            if (!isFromTheCard)
                costOf(BoosterPotion);
            // Twice as long as a potion lasts, to show that waiting uses up none of its time,
            // though it has left the stock already.
            driver.wait(20);
            EXPECT_EQ(level->waitingBooster(), BoosterPotion) << what;
            EXPECT_EQ(stock(), before - 1) << what;
            end();
            driver.wait(1);
            EXPECT_EQ(level->isPotionActive, begins) << what;
            EXPECT_EQ(before - stock(), cost) << what;
            EXPECT_NE(level->waitingBooster(), BoosterPotion) << what;
        }
    }
}

TEST_F(LevelTest, ASkipEndsTheLossThatFallsDueInItsStep)
{
    sceneTable().map = Scene::create;
    // The pause takes a step and the tap follows, so losses due after one, two and three steps
    // cover the step in which the skip arrives and those around it.
    for (int steps = 1; steps <= 3; ++steps) {
        level = WatchedLevel::create();
        stage().show(level);
        pressPlay();
        driver.wait(0.2);
        level->lose(steps * Stage::stepTime);
        driver.pressBack();
        driver.steps(1);
        driver.tap(Vec2{759, 279});
        // The stock isn't refilled between the rounds: 2, 1 and 0 are left.
        EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterSkip), 3 - steps);
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), 5) << steps;
    }
}

TEST_F(LevelTest, AHintThatWaitsShowsItsIconAndLeavesAMomentsGrace)
{
    const auto icons = [&] { return std::ranges::count_if(level->children(), [](const Node* node) { return node->tag() == hintIcon; }); };
    level->isReady = false;
    costOf(BoosterHint);
    // The icon is there while the hint waits and goes when it begins. Counting the icons would
    // reveal a second one too.
    EXPECT_EQ(icons(), 1);
    level->isReady = true;
    driver.steps(2);
    EXPECT_TRUE(level->isHintActive);
    EXPECT_EQ(icons(), 0);
    EXPECT_FALSE(level->hasGrace());

    // A move that answers the hint earns a second of grace, and a longer grace already granted
    // isn't cut short. A grace of 0 means that there must be none at all.
    const struct { const char* what; std::function<void()> end; double grace; } cases[] = {
        {"a move", [&] { level->disableQuestion(); }, 1},
        {"with a longer grace", [&] { level->grantGrace(3); level->disableQuestion(); }, 3},
        {"another booster", [&] { costOf(BoosterShield); }, 0},
        {"a restart", [&] { level->levelRestart(); }, 0},
    };
    for (const auto& [what, end, grace] : cases) {
        level->levelRestart();
        costOf(BoosterHint);
        end();
        EXPECT_EQ(level->hasGrace(), grace > 0) << what;
        driver.wait(grace - 0.1);
        EXPECT_EQ(level->hasGrace(), grace > 0) << what;
        driver.wait(0.2);
        EXPECT_FALSE(level->hasGrace()) << what;
    }
    // A question that no booster has opened gives no grace when it is answered.
    level->enableQuestion();
    level->disableQuestion();
    EXPECT_FALSE(level->hasGrace()) << "one of the level's own";
}

TEST_F(LevelTest, SlowMotionBringsAMomentsGraceAtBothEnds)
{
    const auto expectASecond = [&] {
        // Brackets the end of the grace between 0.9 and 1.1 seconds.
        driver.wait(0.9);
        EXPECT_TRUE(level->hasGrace());
        driver.wait(0.2);
        EXPECT_FALSE(level->hasGrace());
    };
    costOf(BoosterSlowMo);
    expectASecond();
    // Waits for the end by time, so that the second grace is measured from that very step.
    while (level->isSlowMotionActive)
        driver.steps(1);
    expectASecond();
    costOf(BoosterSlowMo);
    // Lets the first grace run out, so that what is seen next could come only from the end of the
    // slow motion.
    driver.wait(1.1);
    costOf(BoosterShield);
    EXPECT_FALSE(level->hasGrace()) << "the next booster is there";
}

TEST_F(LevelTest, AKillCostsALifeOnlyWhileARunIsAtStake)
{
    // A reference, so that each check reads the present value.
    const bool& isAtStake = GVSingleton::getInstance()->levelActive;
    EXPECT_TRUE(isAtStake);
    level->levelPause();
    EXPECT_TRUE(isAtStake);
    level->levelResume();
    // A loss on its way still leaves the life at stake, or ending the game just in time would save
    // it. A win on its way settles the matter at once.
    level->lose(0.5f);
    EXPECT_TRUE(isAtStake);
    driver.wait(1);
    EXPECT_FALSE(isAtStake);
    // A respawn continues the run, and the life is at stake again.
    static_cast<GVGameLostScreenDelegate*>(level.get())->gameLostScreenBoosterSelected(BoosterRespawn);
    EXPECT_TRUE(isAtStake);
    level->win(0.5f);
    EXPECT_FALSE(isAtStake);
    driver.wait(1);
    EXPECT_FALSE(isAtStake);
    level->levelRestart();
    EXPECT_TRUE(isAtStake);

    LifeManager::getInstance()->incrementLife(-5);
    // Without lives the restart can't begin a run, so there is nothing to lose.
    static_cast<GVGamePauseScreenDelegate*>(level.get())->gamePauseScreenRestartButtonSelected();
    EXPECT_FALSE(isAtStake);

    level->levelRestart();
    static_cast<GVLevelQuitScreenDelegate*>(level.get())->levelQuitScreenHomeButtonSelected(true);
    EXPECT_FALSE(isAtStake) << "leaving has taken the life, though the map is still to come";

    // The bonus level stakes no life, even while it runs.
    GVSingleton::getInstance()->setCurrentLevelId(GVLevelData::bonusLevelId);
    level->levelRestart();
    EXPECT_FALSE(isAtStake);
}

TEST_F(LevelTest, AHoldThatStopsTheClockStopsTheTimeOfBoosters)
{
    const GVInGameTopBar* bar = level->inGameTopBar;
    // In twelve seconds of hold a standing clock stays at 0 and the potion keeps its time; with a
    // running clock the potion is over after ten. Nine more seconds then give 9 and 21, and the
    // first potion is still on.
    for (const bool stands : {true, false}) {
        level->levelRestart();
        level->addBoosterToLevel(BoosterPotion);
        level->pauseEverthingOnScreen(stands ? GVLevel::Clock::stands : GVLevel::Clock::runs);
        driver.wait(6);
        // A pause in the middle must not loosen the hold.
        level->levelPause();
        level->levelResume();
        driver.wait(6);
        EXPECT_NEAR(bar->currentTime, stands ? 0 : 12, 0.1f);
        EXPECT_EQ(level->isPotionActive, stands);
        level->resumeEverythingOnScreen();
        driver.wait(9);
        EXPECT_NEAR(bar->currentTime, stands ? 9 : 21, 0.1f);
        EXPECT_EQ(level->isPotionActive, stands);
    }
}

TEST_F(LevelTest, WhatFliesToACounterIsCountedOnceAndAtTheLatestByAWin)
{
    int coins = 0;
    // onArrival() wraps the count so that it happens once, on landing or with a win, whichever is
    // earlier.
    const auto fly = [&] { effect::flyingCoin(level, {}, level->onArrival([&] { ++coins; })); };
    fly();
    driver.wait(0.5);
    fly();
    driver.wait(0.3);
    // The first coin has had 0.8 seconds and has landed; the second has had 0.3 and is in the air
    // until the win counts it.
    EXPECT_EQ(coins, 1);
    level->win();
    EXPECT_EQ(coins, 2);
    level->levelRestart();
    fly();
    // The coin in flight belongs to the old run, so neither the restart nor the later win may
    // count it.
    level->levelRestart();
    level->win();
    EXPECT_EQ(coins, 2);
}

TEST_F(LevelTest, TheCueGoesWithTheHold)
{
    // Sets up by hand what a hint consists of: the question, the hold and the cue. All three have
    // to be gone after each of the ends below.
    const auto hint = [&] {
        level->enableQuestion();
        level->pauseEverthingOnScreen();
        level->showCue(walker());
        return level->shownCue() != nullptr;
    };
    const std::function<void()> ends[] = {[&] { level->disableQuestion(); }, [&] { level->levelRestart(); }, [&] { costOf(BoosterShield); }};
    for (const auto& end : ends) {
        EXPECT_TRUE(hint());
        end();
        EXPECT_FALSE(level->shownCue() || level->isHolding());
    }
}

TEST_F(LevelTest, APotionLastsAsTheLevelSays)
{
    // If boosters follow the clock, the start is cut to whole seconds: taken at 3.7 it counts from
    // 3 and ends at 13, after 9.3 seconds. Otherwise the option's seconds apply exactly.
    const struct { float seconds; bool followsClock; float lasts; } cases[] = {{5, false, 5}, {12.35f, false, 12.35f}, {10, true, 9.3f}};
    for (const auto& [seconds, followsClock, lasts] : cases) {
        level->options.potionSeconds = seconds;
        level->options.boostersFollowClock = followsClock;
        level->levelRestart();
        level->timesUp = 0;
        driver.wait(3.7);
        level->addBoosterToLevel(BoosterPotion);
        driver.wait(lasts - 0.1);
        EXPECT_TRUE(level->isPotionActive) << seconds;
        driver.wait(0.2);
        EXPECT_FALSE(level->isPotionActive) << seconds;
        EXPECT_EQ(level->timesUp, 1);
    }
    // Zero seconds mean no end by time. The shield ends the potion without boosterTimeIsUp(), so
    // the count stays at 1.
    level->options.potionSeconds = 0;
    level->addBoosterToLevel(BoosterPotion);
    driver.wait(60);
    EXPECT_TRUE(level->isPotionActive);
    level->addBoosterToLevel(BoosterShield);
    EXPECT_EQ(level->timesUp, 1);
}

TEST_F(LevelTest, BoostersMayOutlastOthersOrRunSideBySide)
{
    level->lasting = BoosterSlowMo;
    level->grantGrace(3);
    // Slow motion outlasts what follows, while the potion still gives way to the shield; the grace
    // granted before remains as well.
    for (const GVBoosterType type : {BoosterSlowMo, BoosterPotion, BoosterShield})
        level->addBoosterToLevel(type);
    EXPECT_TRUE(level->isSlowMotionActive && level->isShieldActive && level->hasGrace());
    EXPECT_FALSE(level->isPotionActive);
    level->levelRestart();
    EXPECT_FALSE(level->isSlowMotionActive || level->hasGrace());

    level->options.boostersSideBySide = true;
    // Side by side the boosters run without adding any nodes to the level, so no icons appear.
    const size_t nodes = level->childCount();
    for (const GVBoosterType type : {BoosterPotion, BoosterShield})
        level->addBoosterToLevel(type);
    EXPECT_TRUE(level->isPotionActive && level->isShieldActive);
    EXPECT_EQ(level->childCount(), nodes);
}

TEST_F(LevelTest, ABigTextCanBeginAgainUntilItHasGone)
{
    level->animateText("GO");
    driver.wait(1);
    // Begins again after one second, so the text is still there at two. The call further down
    // comes too late to bring it back.
    level->textAnimation();
    driver.wait(1);
    EXPECT_TRUE(shows("GO"));
    driver.wait(0.3);
    level->textAnimation();
    driver.wait(0.5);
    EXPECT_FALSE(shows("GO"));
}

TEST_F(LevelTest, ASecondCounterBoxReplacesTheFirst)
{
    level->addCounterWithText("Coins", 3);
    EXPECT_TRUE(shows("Coins: 3"));
    EXPECT_FALSE(shows("Taps: 0"));
}

TEST_F(LevelTest, AHintHoldsTheWorldAlsoOverAPause)
{
    Node* enemy = walker();
    level->add(enemy);
    level->pauseEverthingOnScreen();
    // Added after the hold began, so it isn't held. Of the three seconds it misses just the paused
    // one and ends at 2.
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
    // Taken again after five seconds, the potion starts its ten from the beginning and doesn't add
    // the rest of the first.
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
    // Without a time the first hit ends the shield and removes its icon at once.
    level->boosterShieldUsed();
    EXPECT_FALSE(level->isShieldActive || level->child(8898889));

    level->addBoosterToLevel(BoosterShield);
    // The second hit comes a second after the first and doesn't prolong the shield, which ends two
    // seconds after the first one.
    for (int hit = 0; hit < 2; ++hit) {
        EXPECT_TRUE(level->isShieldActive);
        level->boosterShieldUsed(2);
        driver.wait(1);
    }
    EXPECT_FALSE(level->isShieldActive);

    level->addBoosterToLevel(BoosterShield);
    for (int hit = 0; hit < 4; ++hit) {
        // With renews set, each hit starts the two seconds again, so four hits a second apart keep
        // the shield up until two seconds after the last. The icon goes with the first.
        level->boosterShieldUsed(2, {.keepsIcon = false, .renews = true});
        driver.wait(1);
        EXPECT_TRUE(level->isShieldUsed() && !level->child(8898889));
    }
    driver.wait(1);
    EXPECT_FALSE(level->isShieldActive);
}

TEST_F(LevelTest, EachMeterRunsDownByItself)
{
    // The meter is a child of the booster's icon, so the icon has to be found first.
    const auto percent = [&](int icon) { return level->child(icon)->child<ProgressMeter>(9888989)->percent(); };
    level->addBoosterButtonAnimation(BoosterPotion);
    driver.wait(4);
    level->addBoosterButtonAnimation(BoosterSlowMo);
    driver.wait(4);
    // Both run for ten seconds: eight have passed for the first, leaving 20%, and four for the
    // second, leaving 60%.
    EXPECT_NEAR(percent(8889889), 20, 1);
    EXPECT_NEAR(percent(9888889), 60, 1);
}

TEST_F(LevelTest, ABrainInTheAirCountsInAWinAndNotAfterARestart)
{
    level->brainCollectAnimation({100, 100});
    // The brain is still flying; the restart drops it, and two seconds later nothing may have
    // arrived.
    level->levelRestart();
    driver.wait(2);
    EXPECT_EQ(level->inGameTopBar->brainsFound, 0);

    BrainsCommon* brain = BrainsCommon::create();
    level->add(brain);
    level->collectBrain(brain);
    EXPECT_FALSE(brain->isVisible());
    driver.wait(1.2);
    // The first brain has been counted after 1.2 seconds. This one is still in the air when the
    // win comes and has to be counted by it.
    level->brainCollectAnimation({100, 100});
    level->win();
    EXPECT_EQ(level->inGameTopBar->brainsFound, 2);
}

TEST_F(LevelTest, ALevelThatStandsStillLooksForNoFile)
{
    // With no folder to search, whatever is looked up from here on would be noted as missing, so
    // an empty list means that nothing was asked for.
    files().setSearchFolders({});
    files().forgetMissing();
    const float before = level->inGameTopBar->currentTime;
    driver.wait(1);
    // Makes sure that the level was really running in that second.
    EXPECT_GT(level->inGameTopBar->currentTime, before + 0.9f);
    EXPECT_EQ(files().missing(), std::set<std::string>());
}

TEST(BoosterDurationEffect, CountsWholeSecondsFromItsFirstCall)
{
    BoosterDurationEffect effect;
    EXPECT_FALSE(effect.active());
    // The first call sets the start at 3.2 and reports 1. At 4.1 only 0.9 have passed, so 0; at
    // 5.0 it is 1.8, so 1. At 7.3 it is 4.1, which makes 4 less the 1 reported before.
    for (const auto& [now, passed] : {std::pair{3.2f, 1}, {4.1f, 0}, {5.0f, 1}, {7.3f, 3}})
        EXPECT_EQ(effect.secondsPassedForCurrentSeconds(now), passed) << now;
    effect.startTime = 3;
    // Reaching the duration exactly counts as exceeding it: from 3, ten seconds are over at 13.
    EXPECT_FALSE(effect.exceedDuration(12.9f, 10));
    EXPECT_TRUE(effect.exceedDuration(13, 10));
}

}
