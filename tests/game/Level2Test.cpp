/*
 * Plays the jar level through the driver, much as a player would, and compares the level's state
 * and the texts on screen with fixed expectations. The fixture launches the game; a test then
 * calls play(), which opens the card if needed, presses Play and stores the level and the jar. The
 * helpers depend on those two pointers, so play() has to come first. Time passes in driver.wait()
 * and driver.steps(), and the exact seconds in the tests are part of what they check. Drops and
 * brains are looked up among the level's children whenever they are needed, because they come and
 * go with the steps.
 */
#include "GVLevelData.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "levels/Level2/Level2.h"
#include "platform/desktop/Screen.h"

namespace {

/// The drop catcher behind its card.
class Level2Test : public GameTest {
protected:
    // A place on the open card, in window coordinates; it has to be tapped before play() presses
    // Play.
    static constexpr Vec2 startSloMo{834, 179};
    static constexpr int tiltCue = 9283;
    static constexpr int shieldIcon = 8898889;

    // Launching is all that is shared: some tests still have to walk through the first start,
    // resize the window or pick a booster on the card before play().
    Level2Test() { driver.launch(); }

    void openCard()
    {
        driver.goToLevel(1);
        driver.wait(0.3);
    }

    void play()
    {
        // The card may be open already, as after openCard() and a pick on it; then it is used as
        // it stands.
        if (!shows("Play"))
            openCard();
        driver.tap("Play");
        driver.wait(0.3);
        // Read after the wait, when the level is the scene on stage. Any other scene gives null
        // here, and the loop below would dereference it.
        level = dynamic_cast<Level2*>(stage().scene());
        // The jar is recognised by the name of its picture, so renaming the frame leaves the
        // pointer null and breaks the helpers that use it.
        for (Node* node : level->children())
            if (auto* sprite = dynamic_cast<Sprite*>(node); sprite && sprite->frame() && sprite->frame()->name() == "Level2-jar.png")
                jar = sprite;
    }

    // Leaves out finished drops, which stay in the level for a moment while they splash. The
    // pointers are borrowed from the level, so fetch a new list after time has passed.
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
        // All the drops are added at the jar's centre before a single step runs, so the level
        // meets them together in that step.
        for (; count > 0; --count)
            level->addDrop(jar->boundingBox().center(), type);
        driver.steps(1);
    }

    /// Leans the phone towards the lowest good drop that can still be reached.
    void follow()
    {
        // Drops below the middle of the jar are lost already and are passed over. Among the rest
        // the lowest wins, since it arrives first.
        const Droplet* target = nullptr;
        for (const Droplet* drop : drops(DropGood))
            if (drop->position().y > jar->boundingBox().midY() && (!target || drop->position().y < target->position().y))
                target = drop;
        // The tilt grows with the distance and is capped at 0.4, which is reached 120 points away;
        // a drop 60 points to the right gives 0.2. Without a target the phone is held level.
        const float way = target ? target->position().x - jar->position().x : 0;
        driver.tilt({std::clamp(way / 300, -0.4f, 0.4f), 0});
        driver.wait(0.2);
    }

    static bool shows(const std::string& text) { return desktop::nodeWithText(text); }

    Level2* level = nullptr;
    Sprite* jar = nullptr;
};

TEST_F(Level2Test, FromTheFirstStartAJarThatFollowsTheDropsWins)
{
    // The way through the first start: each text has to be there to tap, and the number is how
    // many seconds the next screen gets. A missing text ends the test at once.
    for (const auto& [text, seconds] : {std::pair{"Skip", 1}, {"Play", 1}, {"Skip", 2}, {"1", 4}}) {
        ASSERT_TRUE(driver.tap(text)) << text;
        driver.wait(seconds);
    }
    play();
    // The limit of 1000 rounds at 0.2 seconds allows 200 seconds of play, so a level that is never
    // decided fails below and doesn't hang.
    for (int i = 0; i < 1000 && !level->isDecided(); ++i)
        follow();
    EXPECT_TRUE(shows("100%"));
    EXPECT_TRUE(drops(DropBad).empty());
    EXPECT_GT(settings().integer("LevelTypeNumCoins1"), 0);
    EXPECT_GT(settings().real("LevelTypeBestTime1"), 0);
    EXPECT_EQ(GVStorage::getTotalCoinCount(), 30 + settings().integer("LevelTypeNumCoins1"));

    EXPECT_TRUE(driver.tap("Next Level"));
    driver.wait(1);
    EXPECT_EQ(desktop::className(stage().scene()), "GVMainMenuMap");
    EXPECT_FALSE(GVStorage::isLevelLocked(GVLevelData::bonusLevelId));
    EXPECT_EQ(files().missing().size(), 0u);
}

TEST_F(Level2Test, TheJarFollowsTheTiltToTheEndsOfItsWay)
{
    play();
    const float width = level->size().width;
    // Lean is tilt times width over 56.8, and it is both the jar's rotation and, times 1.5, its
    // way per step. In a level 1136 wide a tilt of -0.5 gives a lean of -10 and thus 60 points to
    // the left in four steps. A tilt as small as 0.009 counts as none.
    const struct { float tilt; float lean; } cases[] = {{-0.5f, -0.5f * width / 56.8f}, {0.009f, 0}, {0.02f, 0.02f * width / 56.8f}};
    for (const auto& [tilt, lean] : cases) {
        driver.tilt({tilt, 0});
        // Two steps let the new tilt take hold before the starting place is read; otherwise the
        // old speed would be measured too.
        driver.steps(2);
        const float x = jar->position().x;
        driver.steps(4);
        EXPECT_NEAR(jar->position().x - x, 4 * 1.5f * lean, 0.01) << tilt;
        EXPECT_NEAR(jar->rotation(), lean, 0.01) << tilt;
    }
    level->protect(10);                         // from a shake
    // Both ends are a share of the width less half the jar. At a width of 1000 the jar stops at
    // 150 and at 950, each less that half.
    for (const auto& [tilt, end] : {std::pair{-1.0f, 0.15f}, {1.0f, 0.95f}}) {
        driver.tilt({tilt, 0});
        driver.wait(1);
        EXPECT_FLOAT_EQ(jar->position().x, end * width - jar->size().width / 2);
    }
}

TEST_F(Level2Test, TheRainKeepsOffTheBanksOfAnOddWindowAndItsOddPlacesAreGood)
{
    // Set before play(), so that the level is built for this window. A tenth of 1001 is 100.1 and
    // nine tenths are 900.9, which leaves the whole numbers from 101 to 900 for the rain.
    stage().setWindowSize({1001, 601});
    play();
    for (int i = 0; i < 30; ++i) {
        driver.wait(1);
        for (const DropType type : {DropGood, DropBad}) {
            for (const Droplet* drop : drops(type)) {
                // Cut to a whole number for the parity check: good drops fall at odd places such
                // as 351, bad ones at even places such as 350.
                const int x = drop->position().x;
                EXPECT_TRUE(x >= 101 && x <= 900) << x;
                EXPECT_TRUE(drop->position().y < 100 || x % 2 == (type == DropGood)) << x;  // a brain's splash is good anywhere
            }
        }
    }
}

TEST_F(Level2Test, TheRainBringsABrainAtFiveDropsAndOneAtEight)
{
    play();
    // The counts lie on both sides of the two thresholds. At 5% a drop, 19 is the most that fits
    // without filling the jar and deciding the level.
    const struct { int drops; size_t brains; } cases[] = {{4, 0}, {5, 1}, {7, 1}, {8, 2}, {19, 2}};
    for (const auto& [count, expected] : cases) {
        level->levelRestart();
        const size_t old = brains().size();     // these fall on
        drop(DropGood, count);
        driver.wait(1.1);
        EXPECT_EQ(brains().size() - old, expected) << count;
    }
}

TEST_F(Level2Test, ADropThatReachesTheWaterSplashesAndGoes)
{
    play();
    // With both flags set the fall takes 12 seconds, eight times the 1.5 of a fast one. The end is
    // pinned down to a tenth of a second on either side.
    const struct { bool slow, fast; double seconds; } cases[] = {{false, true, 1.5}, {true, true, 12}};
    for (const auto& [slow, fast, seconds] : cases) {
        // Held here so that its state can still be read after the level has let go of it.
        const Kept<Droplet> drop = Droplet::createWithPosition({100, 500}, DropBrain);
        level->add(drop);
        drop->setFallSpeed(slow, fast);
        driver.wait(seconds - 0.1);
        EXPECT_FALSE(drop->finished) << seconds;
        driver.wait(0.2);
        // At the water the drop is finished but still a child, for its splash; a quarter of a
        // second later it has left the level.
        EXPECT_TRUE(drop->finished && drop->parent()) << seconds;
        driver.wait(0.25);
        EXPECT_FALSE(drop->parent()) << seconds;
    }
}

TEST_F(Level2Test, ABadDropTakesOneBackUnlessABoosterHoldsItOff)
{
    play();
    drop(DropGood, 3);
    drop(DropBad);
    // Three good drops less one are two, at 5% each.
    EXPECT_TRUE(shows("10%"));

    // The first drop uses the shield up, however many more come.
    level->addBoosterToLevel(BoosterShield);
    EXPECT_TRUE(level->child(shieldIcon));
    // One step in drop() and five more make 0.1 seconds a round, so the 19 drops take 1.9 seconds.
    // The shield ends about two seconds after the first hit; if later hits prolonged it, it would
    // still be on at the last check.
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
    // The potion only puts off the bad drop: it is still in the jar, and in the next step without
    // protection it takes the 10% down to 5%.
    level->disableAllBoosters();
    driver.steps(1);
    EXPECT_TRUE(shows("5%"));
}

TEST_F(Level2Test, SlowMotionFromTheCardSlowsTheRainForTenSeconds)
{
    openCard();
    driver.tap(startSloMo);
    play();
    // A new drop stands exactly 50 points above the level in the step in which it appears and
    // lower in the next, so looking after every single step counts it once.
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
    // Four drops in nine slow seconds against two in the two seconds afterwards: the rain comes at
    // about half its pace.
    EXPECT_EQ(newDrops(9), 4);
    driver.wait(1);
    EXPECT_FALSE(level->isSlowMotionActive);
    EXPECT_EQ(newDrops(2), 2);
}

TEST_F(Level2Test, BoostersChangeThePaceOfDropsInTheAir)
{
    play();
    // High enough to be still falling when the test ends, whatever the pace.
    level->addDrop({100, 10000}, DropBad);
    const Kept<Speed> fall = drops(DropBad).front()->getFallSpeed();
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_EQ(fall->factor(), 0.5f);
    level->addBoosterToLevel(BoosterRocket);
    // The rocket ends the slow motion at once, which brings the factor back to 1, and starts a
    // moment later with 2.
    EXPECT_EQ(fall->factor(), 1);
    driver.wait(0.35);
    EXPECT_EQ(fall->factor(), 2);
}

TEST_F(Level2Test, TheRocketCatchesHalfOfWhatIsMissing)
{
    play();
    // Four drops are 20%. Half of the missing 80% is 40%, so the rocket has to end at 60%.
    drop(DropGood, 4);
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.4);
    EXPECT_TRUE(level->isRocketActive);
    for (int i = 0; i < 600 && level->isRocketActive; ++i)
        driver.steps(3);
    EXPECT_TRUE(shows("60%"));

    // Another booster takes the place of one that is about to start.
    level->addBoosterToLevel(BoosterRocket);
    level->addBoosterToLevel(BoosterShield);
    // Longer than the 0.4 seconds the rocket needed to start above, so one that was still coming
    // would show.
    driver.wait(0.5);
    EXPECT_TRUE(level->isShieldActive && !level->isRocketActive);
}

TEST_F(Level2Test, AHintHoldsTheWorldUntilThePlayerTilts)
{
    play();
    driver.wait(1.5);
    level->addBoosterToLevel(BoosterHint);
    // The hint doesn't begin at once; its cue tells when the world is held. Ten seconds are the
    // limit.
    for (int i = 0; i < 600 && !level->child(tiltCue); ++i)
        driver.steps(1);
    ASSERT_FALSE(drops(DropBad).empty());
    const Vec2 held = drops(DropBad).front()->position();
    const size_t count = drops(DropGood).size() + drops(DropBad).size();
    // Neither a tilt of 0.1 nor a pause entered and left with the back key may end the hold; the
    // tilt of -0.2 further down does.
    driver.tilt({0.1f, 0});
    driver.wait(1);
    driver.pressBack();
    driver.wait(0.5);
    driver.pressBack();
    driver.wait(1.5);
    EXPECT_EQ(drops(DropBad).front()->position(), held);
    EXPECT_EQ(drops(DropGood).size() + drops(DropBad).size(), count);

    driver.tilt({-0.2f, 0});
    driver.wait(0.2);
    EXPECT_LT(drops(DropBad).front()->position().y, held.y);
    EXPECT_FALSE(level->isHintActive || level->child(tiltCue));
}

TEST_F(Level2Test, ATiltThatAnswersTheOpeningCueSpendsNoHint)
{
    play();
    // The opening cue carries the same tag as the hint's, so the tilt below answers the cue that
    // is there and the hint taken meanwhile stays active.
    ASSERT_TRUE(level->child(tiltCue));
    level->addBoosterToLevel(BoosterHint);
    driver.tilt({0.2f, 0});
    driver.wait(0.2);
    EXPECT_TRUE(level->isHintActive);
}

TEST_F(Level2Test, ACaughtBrainIsHeardOnlyWithTheSoundOn)
{
    play();
    for (const bool on : {true, false}) {
        GVStorage::setSoundOption(on);
        level->levelRestart();
        drop(DropGood, 5);
        driver.wait(1.1);
        // Drops the sounds made so far, so that the list read below holds those of the catch
        // alone.
        sound().takeEffects();
        brains().at(0)->setPosition(jar->boundingBox().center());
        driver.wait(0.9);
        EXPECT_EQ(level->inGameTopBar->brainsFound, 1);
        const auto heard = sound().takeEffects();
        // The flag serves as the expected count: exactly one of each with the sound on, none with
        // it off.
        for (const char* effect : {"lvl1_itemPick_half.mp3", "Common-SFX-brain_pickup.wav", "Common-SFX-brainpickup.wav"})
            EXPECT_EQ(std::count(heard.begin(), heard.end(), effect), on) << effect;
    }
}

TEST_F(Level2Test, TheMonsterGivesABrainOnce)
{
    play();
    // The monster is a grandchild of the level, inside one of its layers, so the search goes one
    // level deeper than the one for the jar.
    const auto findMonster = [this]() -> Node* {
        for (Node* layer : level->children())
            for (Node* node : layer->children())
                if (auto* sprite = dynamic_cast<Sprite*>(node); sprite && sprite->frame() && sprite->frame()->name() == "Level2-monster_2.png")
                    return node;
        return nullptr;
    };
    const Node* monster = findMonster();
    // Returns how many growls this very tap caused, as earlier sounds are thrown away first.
    const auto tap = [&] {
        sound().takeEffects();
        driver.tap(monster->boundingBox().center());
        const auto heard = sound().takeEffects();
        return std::count(heard.begin(), heard.end(), "Common-SFX-monster_growl.mp3");
    };
    driver.wait(1);
    EXPECT_EQ(tap(), 0) << "while it comes up";
    driver.wait(1);
    // A pause entered and left before the tap must not keep the monster from answering it.
    driver.pressBack();
    driver.steps(1);
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(tap(), 1);
    EXPECT_EQ(tap(), 0) << "again";

    // The jar catches it on its way down.
    for (int i = 0; i < 50 && level->inGameTopBar->brainsFound == 0; ++i) {
        const Node* brain = brains().empty() ? nullptr : brains().front();
        // Full tilt from 50 points away, and level while no brain is in sight.
        driver.tilt({brain ? std::clamp((brain->position().x - jar->position().x) / 100, -0.5f, 0.5f) : 0, 0});
        driver.steps(5);
    }
    EXPECT_EQ(level->inGameTopBar->brainsFound, 1);
}

TEST_F(Level2Test, ARestartBeginsAnew)
{
    play();
    driver.wait(5);
    // One drop short of full, a rocket about to start and a win due in half a second: the restart
    // has to call off all of it. The checks below come after the moments at which the rocket and
    // the win would have happened.
    drop(DropGood, 19);
    level->addBoosterToLevel(BoosterRocket);
    level->win(0.5f);
    level->levelRestart();
    EXPECT_TRUE(shows("0%"));
    driver.wait(0.3);                           // the splashes in the jar
    EXPECT_TRUE(drops(DropGood).empty() && drops(DropBad).empty());
    driver.wait(0.6);
    EXPECT_FALSE(level->isDecided() || level->isRocketActive);
    driver.wait(0.2);
    // Exactly one drop shows that the new rain has begun and that the old one doesn't run beside
    // it.
    EXPECT_EQ(drops(DropGood).size() + drops(DropBad).size(), 1u);
    driver.pressBack();
    driver.steps(1);
    EXPECT_TRUE(shows("Resume"));
}

TEST_F(Level2Test, TheMapCountsASkippedLevelAsWon)
{
    play();
    level->addBoosterToLevel(BoosterSkip);
    driver.steps(1);
    EXPECT_EQ(desktop::className(stage().scene()), "GVMainMenuMap");
    EXPECT_EQ(settings().integer("LevelTypeNumCoins1"), 1);
}

}
