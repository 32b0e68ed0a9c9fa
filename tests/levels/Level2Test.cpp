/*
 * Plays the level with a jar moved by tilting and with drops placed by hand, and reads the result
 * from the percentage on the screen. drop() puts drops straight into the jar, so a test can reach
 * an exact score without waiting for the rain; each good one is worth 5%, and twenty win. drops()
 * and brains() search the level's children for what is still in play. Drops and brains of an
 * earlier run can still be falling after a restart, so tests that count them allow for that.
 */
#include "GVLevelData.h"
#include "levels/Level2/Level2.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// The drop catcher.
class Level2Test : public LevelTest<Level2> {
protected:
    static constexpr int shieldIcon = 8898889;

    Sprite* jar() const { return look::showing(level, "Level2-jar.png"); }

    std::vector<Droplet*> drops(DropType type) const
    {
        std::vector<Droplet*> found;
        for (Node* node : level->children())
            if (auto* drop = dynamic_cast<Droplet*>(node); drop && drop->dropType == type && !drop->finished)
                found.push_back(drop);
        return found;
    }

    std::vector<Node*> brains() const           ///< in sight, and not on their way to the top bar
    {
        std::vector<Node*> found;
        for (Node* node : level->children())
            if (dynamic_cast<BrainsCommon*>(node) && node->isVisible() && node->z() == 38)
                found.push_back(node);
        return found;
    }

    /// Into the jar's mouth.
    void drop(DropType type, int count = 1)
    {
        for (; count > 0; --count)
            level->addDrop(jar()->boundingBox().center(), type);
        // Nothing is caught until the level has taken a step. One step is enough for all the drops
        // added at once.
        driver.steps(1);
    }
};

TEST_F(Level2Test, FromTheFirstStartAJarThatFollowsTheDropsWins)
{
    driver.launch();
    // The number is how long to wait after each tap for the next screen to be ready.
    for (const auto& [text, seconds] : {std::pair{"Skip", 1}, {"Play", 1}, {"Skip", 2}, {"1", 4}}) {
        ASSERT_TRUE(driver.tap(text)) << text;
        driver.wait(seconds);
    }
    ASSERT_EQ(desktop::className(stage().scene()), "Level2");
    enter();
    ASSERT_TRUE(playToWin());
    EXPECT_TRUE(shows("100%"));
    EXPECT_TRUE(drops(DropBad).empty());
    EXPECT_GT(settings().real("LevelTypeBestTime1"), 0);

    driver.wait(0.5);
    EXPECT_TRUE(driver.tap("Next Level"));
    driver.wait(1);
    EXPECT_EQ(desktop::className(stage().scene()), "GVMainMenuMap");
    EXPECT_FALSE(GVStorage::isLevelLocked(GVLevelData::bonusLevelId));
}

TEST_F(Level2Test, TheJarFollowsTheTiltToTheEndsOfItsWay)
{
    enter();
    const float width = level->size().width;
    // The lean is the tilt times the width over 56.8, and the jar moves 1.5 times the lean per
    // step. In a window 1136 wide, a tilt of 0.02 gives a lean of 0.4 and 2.4 of way in four
    // steps. A tilt of 0.009 is too small to count.
    const struct { float tilt; float lean; } cases[] = {{-0.5f, -0.5f * width / 56.8f}, {0.009f, 0}, {0.02f, 0.02f * width / 56.8f}};
    for (const auto& [tilt, lean] : cases) {
        driver.tilt({tilt, 0});
        // Lets the new tilt reach the jar first, so that the four steps measured all have the same
        // lean.
        driver.steps(2);
        const float x = jar()->position().x;
        driver.steps(4);
        EXPECT_NEAR(jar()->position().x - x, 4 * 1.5f * lean, 0.01) << tilt;
        EXPECT_NEAR(jar()->rotation(), lean, 0.01) << tilt;
    }
    level->protect(10);                         // from a shake
    // The jar stops half its own width short of 15% and 95% of the window's width.
    for (const auto& [tilt, end] : {std::pair{-1.0f, 0.15f}, {1.0f, 0.95f}}) {
        driver.tilt({tilt, 0});
        driver.wait(1);
        EXPECT_FLOAT_EQ(jar()->position().x, end * width - jar()->size().width / 2);
    }
}

TEST_F(Level2Test, TheRainKeepsOffTheBanksOfAnOddWindowAndItsOddPlacesAreGood)
{
    setWindow({1001, 601});
    enter();
    for (int i = 0; i < 30; ++i) {
        driver.wait(1);
        for (const DropType type : {DropGood, DropBad}) {
            for (const Droplet* drop : drops(type)) {
                const int x = drop->position().x;
                EXPECT_TRUE(x >= 101 && x <= 900) << x;
                // Good drops fall at odd places and bad ones at even places, so the two never
                // share a column. With an odd width this shows whether the rounding keeps to that.
                EXPECT_TRUE(drop->position().y < 100 || x % 2 == (type == DropGood)) << x;  // a brain's splash is good anywhere
            }
        }
    }
}

TEST_F(Level2Test, TheRainBringsABrainAtFiveDropsAndOneAtEight)
{
    enter();
    // The number is of good drops caught in one go. Nineteen is the most that doesn't win, and it
    // still brings no third brain.
    const struct { int drops; size_t brains; } cases[] = {{4, 0}, {5, 1}, {7, 1}, {8, 2}, {19, 2}};
    for (const auto& [count, expected] : cases) {
        level->levelRestart();
        // A restart doesn't remove brains already falling, so only the increase is compared.
        const size_t old = brains().size();     // these fall on
        drop(DropGood, count);
        driver.wait(1.1);
        EXPECT_EQ(brains().size() - old, expected) << count;
    }
}

TEST_F(Level2Test, ADropThatReachesTheWaterSplashesAndGoes)
{
    enter();
    // Both flags together make the fall eight times as long as the fast one alone, 12 s against
    // 1.5 s. The checks lie 0.1 s on either side of the landing.
    const struct { bool slow, fast; double seconds; } cases[] = {{false, true, 1.5}, {true, true, 12}};
    for (const auto& [slow, fast, seconds] : cases) {
        const Kept<Droplet> drop = Droplet::createWithPosition({100, 500}, DropBrain);
        level->add(drop);
        drop->setFallSpeed(slow, fast);
        driver.wait(seconds - 0.1);
        EXPECT_FALSE(drop->finished) << seconds;
        driver.wait(0.2);
        // After landing the drop first stays for its splash and is removed within the next quarter
        // of a second.
        EXPECT_TRUE(drop->finished && drop->parent()) << seconds;
        driver.wait(0.25);
        EXPECT_FALSE(drop->parent()) << seconds;
    }
}

TEST_F(Level2Test, ABadDropTakesOneBackUnlessABoosterHoldsItOff)
{
    enter();
    // Three good drops make 15% and the bad one takes 5% back.
    drop(DropGood, 3);
    drop(DropBad);
    EXPECT_TRUE(shows("10%"));

    // The first drop uses the shield up, however many more come.
    level->addBoosterToLevel(BoosterShield);
    EXPECT_TRUE(level->child(shieldIcon));
    // Each round takes six steps, so 19 rounds last 1.9 s. The icon goes with the first drop, but
    // the protection lasts about 2 s from then and ends in the short wait that follows.
    for (int i = 0; i < 19; ++i) {
        drop(DropBad);
        driver.steps(5);
    }
    EXPECT_FALSE(level->child(shieldIcon));
    EXPECT_TRUE(level->isShieldActive && shows("10%"));
    driver.wait(0.2);
    EXPECT_FALSE(level->isShieldActive);

    level->levelRestart();
    driver.steps(1);
    drop(DropGood, 2);
    level->addBoosterToLevel(BoosterPotion);
    drop(DropBad);
    EXPECT_TRUE(shows("10%"));
    // No further drop is added: the bad one that the potion held off is still there and takes its
    // 5% as soon as the boosters are off.
    level->disableAllBoosters();
    driver.steps(1);
    EXPECT_TRUE(shows("5%"));
}

TEST_F(Level2Test, AFullJarHoldsNoMore)
{
    enter();
    // One more than a full jar needs; the score must not pass 100%.
    drop(DropGood, 21);
    EXPECT_TRUE(shows("100%"));
}

TEST_F(Level2Test, SlowMotionFromTheCardSlowsTheRainForTenSeconds)
{
    enter(BoosterSlowMo);
    const auto newDrops = [this](double seconds) {
        int count = 0;
        for (int i = 0; i < seconds * 60; ++i) {
            driver.steps(1);
            for (const DropType type : {DropGood, DropBad})
                for (const Droplet* drop : drops(type))
                    count += drop->position().y == level->size().height + 50;
        }
        return count;
    };
    // The tilt that ends the opening cue changes nothing of that.
    driver.tilt({0.2f, 0});
    // Slow motion lets a drop fall about every two seconds, and afterwards one falls every second
    // again.
    EXPECT_EQ(newDrops(9), 4);
    driver.wait(1);
    EXPECT_FALSE(level->isSlowMotionActive);
    EXPECT_EQ(newDrops(2), 2);
}

TEST_F(Level2Test, BoostersChangeThePaceOfDropsInTheAir)
{
    enter();
    // So high up that the drop stays in the air for the whole test.
    level->addDrop({100, 10000}, DropBad);
    const Kept<Speed> fall = drops(DropBad).front()->getFallSpeed();
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_EQ(fall->factor(), 0.5f);
    level->addBoosterToLevel(BoosterRocket);
    // The rocket ends slow motion at once but starts a moment later itself, so the factor goes
    // from 0.5 to 1 and only then to 2.
    EXPECT_EQ(fall->factor(), 1);
    driver.wait(0.35);
    EXPECT_EQ(fall->factor(), 2);
}

TEST_F(Level2Test, TheRocketCatchesHalfOfWhatIsMissing)
{
    enter();
    drop(DropGood, 4);
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.4);
    EXPECT_TRUE(level->isRocketActive);
    for (int i = 0; i < 600 && level->isRocketActive; ++i)
        driver.steps(3);
    // Four drops make 20%. Half of the missing 80% is 40%, which brings the score to 60%.
    EXPECT_TRUE(shows("60%"));

    // Another booster takes the place of one that is about to start.
    level->addBoosterToLevel(BoosterRocket);
    level->addBoosterToLevel(BoosterShield);
    driver.wait(0.5);
    EXPECT_TRUE(level->isShieldActive && !level->isRocketActive);
}

TEST_F(Level2Test, AHintHoldsTheWorldUntilThePlayerTilts)
{
    enter();
    driver.wait(1.5);
    level->addBoosterToLevel(BoosterHint);
    // The cue comes some time after the booster, so the positions are taken only once it shows.
    for (int i = 0; i < 600 && !level->shownCue(); ++i)
        driver.steps(1);
    ASSERT_FALSE(drops(DropBad).empty());
    const Vec2 held = drops(DropBad).front()->position();
    const size_t count = drops(DropGood).size() + drops(DropBad).size();
    // Too small a tilt to answer the cue, and neither it nor a pause may set the rain going again.
    // The tilt of -0.2 further down does.
    driver.tilt({0.1f, 0});
    driver.wait(1);
    pause();
    resume();
    driver.wait(1.5);
    EXPECT_EQ(drops(DropBad).front()->position(), held);
    EXPECT_EQ(drops(DropGood).size() + drops(DropBad).size(), count);

    driver.tilt({-0.2f, 0});
    driver.wait(0.2);
    EXPECT_LT(drops(DropBad).front()->position().y, held.y);
    EXPECT_FALSE(level->isHintActive || level->shownCue());
}

TEST_F(Level2Test, AHintShowsForASecondThoughThePhoneLeans)
{
    enter();
    // The phone already leans enough to answer a cue before the hint is taken. The cue must still
    // stay for about a second and then go by itself.
    driver.tilt({0.3f, 0});
    driver.wait(1);
    take(BoosterHint);
    ASSERT_TRUE(waitUntil([&] { return level->shownCue(); }));
    driver.wait(0.9);
    EXPECT_TRUE(level->shownCue());
    driver.wait(0.2);
    EXPECT_FALSE(level->shownCue() || level->isHintActive);
}

TEST_F(Level2Test, ATiltThatAnswersTheOpeningCueSpendsNoHint)
{
    enter();
    ASSERT_TRUE(level->shownCue());
    // Taken while the opening cue is still up. The tilt answers that cue, and the hint must come
    // afterwards all the same.
    level->addBoosterToLevel(BoosterHint);
    driver.tilt({0.2f, 0});
    EXPECT_TRUE(waitUntil([&] { return level->isHintActive; }));
}

TEST_F(Level2Test, ACaughtBrainIsHeardOnlyWithTheSoundOn)
{
    enter();
    for (const bool on : {true, false}) {
        GVStorage::setSoundOption(on);
        level->levelRestart();
        drop(DropGood, 5);
        driver.wait(1.1);
        // Clears the sounds of the five caught drops, so that only the brain's are counted.
        forgetSounds();
        brains().at(0)->setPosition(jar()->boundingBox().center());
        driver.wait(0.9);
        EXPECT_EQ(brainsFound(), 1);
        // The flag compares as 1 or 0: each effect is heard exactly once with the sound on and not
        // at all with it off. The brain counts either way.
        for (const char* effect : {"lvl1_itemPick_half.mp3", "Common-SFX-brain_pickup.wav", "Common-SFX-brainpickup.wav"})
            EXPECT_EQ(timesHeard(effect), on) << effect;
    }
}

TEST_F(Level2Test, TheMonsterGivesABrainOnce)
{
    enter();
    const Node* monster = look::showing(level, "Level2-monster_2.png");
    const auto growls = [&] {
        // Each call counts only the growl of its own tap.
        forgetSounds();
        tap(monster);
        return timesHeard("Common-SFX-monster_growl.mp3");
    };
    driver.wait(1);
    EXPECT_EQ(growls(), 0) << "while it comes up";
    driver.wait(1);
    pause();
    // The back key closes the pause. The step after it lets the level go on before the monster is
    // touched.
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(growls(), 1) << "the first touch after the back key";
    EXPECT_EQ(growls(), 0) << "again";

    // The jar catches it on its way down.
    for (int i = 0; i < 50 && brainsFound() == 0; ++i) {
        const Node* brain = brains().empty() ? nullptr : brains().front();
        // Tilts in proportion to the distance, fully from 50 on, and levels out when no brain is
        // in sight.
        driver.tilt({brain ? std::clamp((brain->position().x - jar()->position().x) / 100, -0.5f, 0.5f) : 0, 0});
        driver.steps(5);
    }
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level2Test, ARestartBeginsAnew)
{
    enter();
    driver.wait(5);
    drop(DropGood, 19);
    level->addBoosterToLevel(BoosterRocket);
    // The restart comes while both the rocket and this win are still pending, at 95%. Neither may
    // take effect in the new run, which the check 0.9 s later would show.
    level->win(0.5f);
    level->levelRestart();
    EXPECT_TRUE(shows("0%"));
    driver.wait(0.3);                           // the splashes in the jar
    EXPECT_TRUE(drops(DropGood).empty() && drops(DropBad).empty());
    driver.wait(0.6);
    EXPECT_FALSE(level->isDecided() || level->isRocketActive);
    driver.wait(0.2);
    // The rain begins anew about a second after the restart, with a single drop.
    EXPECT_EQ(drops(DropGood).size() + drops(DropBad).size(), 1u);
}

TEST_F(Level2Test, TheMapCountsASkippedLevelAsWon)
{
    enter();
    take(BoosterSkip);
    EXPECT_EQ(desktop::className(stage().scene()), "GVMainMenuMap");
    EXPECT_EQ(settings().integer("LevelTypeNumCoins1"), 1);
}

}
