// What every level must survive. Each check is a test for each level that has a player: "Level4Shared.IsWonAt1024x768".

#include "GVSingleton.h"
#include "LifeManager.h"
#include "SceneTable.h"
#include "tests/levels/LevelFixture.h"
#include "tests/levels/ObedientPlayer.h"

#include <random>
#include <sstream>

namespace {

// Three shapes of window: about 1.78, 1.33 and 2.22 times as wide as high.
constexpr Size phone{1334, 750}, tablet{1024, 768}, longPhone{2400, 1080};
constexpr struct { GVBoosterType type; const char* name; } boosters[] = {
    {BoosterRocket, "Rocket"}, {BoosterShield, "Shield"}, {BoosterPotion, "Potion"}, {BoosterHint, "Hint"}, {BoosterSlowMo, "SlowMo"},
};
// A timed booster that was on for less than this when the run was won need not have ended yet; see
// worksOrIsReturned().
constexpr double longestTimedBooster = 15;      // seconds
constexpr bool isTimed(GVBoosterType booster) { return booster == BoosterPotion || booster == BoosterSlowMo; }

/// All that shows of a node.
std::string describe(const Node* node)
{
    // world() compares these texts, so a property left out here could change in a pause unnoticed.
    // Numbers come out with the stream's default six digits; the plus signs below turn byte-sized
    // values into int, which would otherwise be written as characters.
    std::ostringstream text;
    const Color color = node->color();
    text << desktop::className(node) << ' ' << look::pictureOf(node) << " tag " << node->tag() << " at " << node->position().x << ',' << node->position().y
         << " scale " << node->scaleX() << ',' << node->scaleY() << " turn " << node->rotation() << ',' << node->flipTurn() << " opacity " << +node->opacity()
         << " colour " << +color.red << ',' << +color.green << ',' << +color.blue << (node->isVisible() ? "" : " hidden");
    if (const auto* label = dynamic_cast<const Label*>(node))
        text << " text " << label->text();
    if (const auto* meter = dynamic_cast<const ProgressMeter*>(node))
        text << " percent " << meter->percent();
    if (const auto* particles = dynamic_cast<const Particles*>(node))
        text << " particles " << particles->livingCount();
    return std::move(text).str();
}

/// What a player would recognise again, though it breathes or hovers.
struct Thing {
    explicit Thing(const Node* node)
        : kind(std::string(desktop::className(node)) + ' ' + look::pictureOf(node) + " tag " + std::to_string(node->tag())),
          place(node->position()), scale(node->scaleX(), node->scaleY()), opacity(node->opacity())
    {
    }
    bool isLike(const Thing& other) const
    {
        // The allowance for scale grows with the larger of the two. Scales of 1,1 and 1.2,1.2 lie
        // 0.28 apart and 0.52 is allowed, so they match; 1,1 and 2,2 lie 1.41 apart with 0.86
        // allowed, so they don't. The added 0.01 lets two things of scale zero match, as the
        // comparison is strict.
        return kind == other.kind && place.distance(other.place) < 50 && scale.distance(other.scale) < 0.3f * std::max(scale.length(), other.scale.length()) + 0.01f
            && std::abs(opacity - other.opacity) < 100;
    }

    std::string kind;
    Vec2 place, scale;
    int opacity;
};

/// They breathe, blink and flap, each in its own time.
bool isPartOfAnActor(const Node* node)
{
    // The actor itself doesn't count as a part, only what hangs below it at any depth, so a fresh
    // start is still compared by where its actors stand.
    const Node* parent = node->parent();
    return parent && (dynamic_cast<const CommonNode*>(parent) || isPartOfAnActor(parent));
}

/// Those among some things that others have no match for.
std::vector<Thing> oddOnes(const std::vector<Thing>& things, std::vector<Thing> others)
{
    // Each match is used up, which is why the others come as a copy: three equal coins against two
    // leave one odd. The first match found is taken, not the nearest.
    std::vector<Thing> odd;
    for (const Thing& thing : things) {
        const auto match = std::ranges::find_if(others, [&](const Thing& other) { return thing.isLike(other); });
        match == others.end() ? odd.push_back(thing) : void(others.erase(match));
    }
    return odd;
}

// Serves both for what the player owns and for a level's record. A difference may be negative.
struct Fortune {
    int coins = 0, brains = 0;
    Fortune operator-(Fortune other) const { return {coins - other.coins, brains - other.brains}; }
};

// One object is one check on one level. GoogleTest calls TestBody(), which hands the object to the
// check it was built with: a member function as it stands, or a lambda that adds a window or a
// booster. The checks are public because addSharedTests() names them from outside.
class Shared : public LevelFixture {
public:
    using Check = std::function<void(Shared&)>;

    Shared(const PlayedLevel& played, Check check) : LevelFixture(played), check(std::move(check))
    {
        GVStorage::setShopActivation(true);     // or a win that opens it pays its gift as well
    }

    // playWithPictures() stops at the step that decides the run, and playToWin() has to bring it
    // from there to the win. All five lives must be left, and the win must still stand after the
    // three seconds of counting.
    void isWonAt(Size window)
    {
        playWithPictures(window);
        ASSERT_TRUE(playToWin());
        EXPECT_EQ(lives(), 5);
        EXPECT_TRUE(!traits.takesAllBrains || brainsFound() == 3) << brainsFound() << " brains";
        driver.wait(3);                         // the screen counts up
        picture("won");
        EXPECT_TRUE(isWon());
    }

    // The first win is measured against an empty record, the second against the record that the
    // first one left. If the first set 40 coins and the second raises that to 55, the second must
    // pay 15; if the record stays at 40, it must pay nothing.
    void isWonTwiceAndPaysWhatIsDue()
    {
        const Fortune start = fortune();
        // A failed ASSERT leaves just the function it stands in, so without this wrapper the check
        // would go on after a run that wasn't won.
        ASSERT_NO_FATAL_FAILURE(isWonAt(phone));
        expectPay(fortune() - start, {});

        // Both must be read before the second run, which may change them.
        const Fortune afterFirst = fortune(), oldRecord = record();
        traits.isBonusLevel ? enter() : restart();
        EXPECT_EQ(brainsFound(), 0);
        ASSERT_TRUE(playToWin());
        expectPay(fortune() - afterFirst, oldRecord);
        EXPECT_EQ(lives(), 5);
    }

    // No win is asked for, just a start and a way to mid-play. What pictureFolder() gives serves
    // as the flag toTheEnd, so the run goes on to its deciding step when there is a folder.
    void beginsOnALongPhone()
    {
        playWithPictures(longPhone, pictureFolder());
    }

    void standsStillInAPauseAndGoesOn()
    {
        enter();
        playToMidPlay();
        const std::string music = sound().music();
        EXPECT_NE(music, "");
        pause();
        // The pause gets one step to take hold before the world is written down, or its own
        // arrival would count as a change.
        driver.steps(1);
        const std::vector<std::string> before = world();
        // A tilt during the pause must move nothing.
        driver.tilt({0.5f, 0.5f});
        // The short wait shows quick cycles, and the long one, 20 seconds in all, shows what
        // creeps.
        for (const double seconds : {0.35, 19.65}) {        // twice, for what goes round in whole seconds
            driver.wait(seconds);
            ASSERT_TRUE(isAsItWas(before));
        }
        // Level again before the run goes on, or the test itself would steer him.
        driver.tilt({});
        if (!traits.isBonusLevel) {
            choose("Home");
            driver.wait(1);
            choose("No");
            ASSERT_TRUE(isAsItWas(before)) << "after Home and No";
        }
        resume();
        EXPECT_EQ(sound().music(), music);
        EXPECT_TRUE(playToWin());
        EXPECT_EQ(lives(), 5);
    }

    // Counts nodes, actions and listeners after each of twenty restarts and compares the first
    // four counts with the last four.
    void twentyRestartsCostALifeEachAndLeaveNothingBehind()
    {
        std::vector<int> nodes, actions, listeners;
        enter();
        for (int i = 0; i < 20; ++i) {
            // The runs last the whole, three quarters, a half and a quarter of the time to
            // mid-play, over and over: 8, 6, 4 and 2 seconds if that time is 8. Runs 0 to 3 and 16
            // to 19 thus have the same lengths, and growth() compares like with like.
            playFor(traits.midPlay * (4 - i % 4) / 4);
            // Refilled before each restart, so that 4 lives afterwards mean that this restart
            // alone cost exactly one.
            LifeManager::getInstance()->addAllLives();
            restart();                          // by the back key
            ASSERT_EQ(lives(), traits.isBonusLevel ? 5 : 4);
            playFor(0.5);
            nodes.push_back(desktop::nodeCount());
            actions.push_back(runningActions());
            listeners.push_back(input().listenerCount());
        }
        // Levels that scatter pieces by chance may differ by as many as they declare. Listeners
        // get no such allowance.
        EXPECT_LE(growth(nodes), traits.randomPieces) << testing::PrintToString(nodes);
        EXPECT_LE(growth(actions), traits.randomPieces) << testing::PrintToString(actions);
        EXPECT_LE(growth(listeners), 0) << testing::PrintToString(listeners);
        EXPECT_NE(sound().music(), "");
        EXPECT_TRUE(playToWin());
    }

    void startsOnceThereIsALife()
    {
        // Takes away as many lives as there are, which leaves none. One then comes back with time,
        // and winning with it must not cost it: the check ends with 1.
        LifeManager::getInstance()->incrementLife(-lives());
        openCard();
        driver.wait(3);
        ASSERT_TRUE(shows("You're out of Lives"));
        driver.later(LifeManager::secondsPerLife);
        driver.wait(5);
        pressPlay();
        EXPECT_TRUE(playToWin());
        EXPECT_EQ(lives(), 1);
    }

    void isLostAndGoesOnAfterARespawn()
    {
        enter();
        playToMidPlay();
        const std::string music = sound().music();
        ASSERT_TRUE(playToLose());
        driver.steps(1);
        // Taken one step after the loss. Whatever still moves behind the outcome's screen in the
        // next 3.35 seconds makes the comparison fail.
        const std::vector<std::string> before = world();
        driver.wait(3.35);
        EXPECT_TRUE(isAsItWas(before));
        EXPECT_EQ(lives(), 4);

        // Respawn uses one of the three in stock. The life that the loss took must be back once
        // the run is won: 4 lives before, 5 after.
        take(BoosterRespawn);
        EXPECT_EQ(stock(BoosterRespawn), 2);
        EXPECT_EQ(sound().music(), music);
        EXPECT_TRUE(playToWin());
        EXPECT_EQ(lives(), 5);
    }

    // The shield must not carry over into the next run, and the loss costs one life with no second
    // one for the restart, so 4 are left.
    void isLostInSpiteOfAShieldAndPlayedAgain()
    {
        enter();
        playToMidPlay();
        take(BoosterShield);
        ASSERT_TRUE(playToLose());
        restart();
        EXPECT_FALSE(isOn(BoosterShield));
        playToMidPlay();
        EXPECT_EQ(lives(), 4);
    }

    // Holds that a booster is paid for exactly when it came on, save for the excuses in the
    // level's traits, and that it ends if the run lasts long enough.
    void worksOrIsReturned(GVBoosterType booster, bool isFromTheCard)
    {
        // Some levels need a certain seed for this booster to come into play; it must be set
        // before the run is entered.
        if (traits.seeds.contains(booster))
            seed = traits.seeds.at(booster).seed;
        enter(isFromTheCard ? booster : BoosterNone);
        if (!isFromTheCard) {
            playToMidPlay();
            playUntil([&] { return !isOn(booster); });      // what the level gives for nothing
            take(booster);
        }

        int stepsOn = 0;
        bool hasEnded = false;
        // The condition is there for its side effects. It counts the steps on which the booster is
        // on and notes when it goes out, and it answers false so that play goes on to the end of
        // the run.
        playUntil([&] {
            stepsOn += isOn(booster);
            hasEnded |= stepsOn > 0 && !isOn(booster);
            return false;
        });
        // The run is over by now; playToWin() is called on failure only, for its message.
        ASSERT_TRUE(isWon()) << playToWin().message();

        const int cost = 3 - stock(booster);
        const bool cameOn = stepsOn > 0;
        const bool isExcused = cameOn ? cost == 0 && traits.returnsUnused.contains(booster) : cost == 1 && traits.actsAtOnce.contains(booster);
        // cameOn counts as 1 or 0 here. Paid and on (1 and 1) passes, as does not paid and never
        // on (0 and 0). On for nothing needs returnsUnused as its excuse, and paid without being
        // seen on needs actsAtOnce.
        EXPECT_TRUE(cost == cameOn || isExcused) << "It cost " << cost << " and was on for " << stepsOn << " steps";

        // A potion that came on 6 seconds before the win may still be on; one that was on for 15
        // seconds or more must have gone out at some time.
        const bool hasTimeLeft = isTimed(booster) && stepsOn * Stage::stepTime < longestTimedBooster;
        const bool mayLast = booster == BoosterShield || hasTimeLeft || traits.lastsToTheWin.contains(booster);
        EXPECT_TRUE(!cameOn || hasEnded || mayLast) << "It never ended";
    }

    // Without a touch the booster must stay in waiting and lose none of its time. It has to be on
    // after three seconds of play.
    void waitsForTheFirstMove(GVBoosterType booster)
    {
        enter(booster);
        driver.wait(12);                        // longer than it lasts
        EXPECT_EQ(scene->waitingBooster(), booster);
        playFor(3);
        EXPECT_TRUE(isOn(booster));
    }

    /// One that still waits comes back, and so does one that is refused.
    void aRestartGivesBackWhatHasNotBegun(GVBoosterType booster)
    {
        // Tried twice, right after Play and in mid-play, because the two moments have their own
        // traits for what may still wait.
        for (const bool isInMidPlay : {false, true}) {
            enter();
            if (isInMidPlay) {
                playToMidPlay();
                playUntil([&] { return !isOn(booster); });
            }
            if (isOn(booster))                  // a first hint is free
                continue;
            // With the stock set to 3, 3 minus the stock is the price. Still 3 right after the
            // take means that it was refused.
            GVStorage::updateBoosterCountForType(3, booster);
            take(booster);
            const bool isRefused = stock(booster) == 3;
            driver.steps(1);
            const bool waits = isInMidPlay ? traits.mayWaitInMidPlay.contains(booster) && !isOn(booster) : traits.waitAfterPlay.contains(booster);
            scene->levelRestart();
            // Begun, the booster stays paid: stock 2, price 1. If it was refused or still waits,
            // the restart must leave the stock at 3, price 0.
            EXPECT_EQ(3 - stock(booster), !isRefused && !waits) << (isInMidPlay ? "in mid-play" : "right after Play");
        }
    }

    /// He rests until the cue shows, and then does what it shows.
    void aHintMayBeObeyedAt(Size window)
    {
        takeInGoodRuns(BoosterHint, window, [this] {
            const bool isObeyed = obeyHint();
            // A loss that follows from obeying may come a little later; takeInGoodRuns() looks for
            // it once this returns.
            playFor(1.5);
            return isObeyed;
        });
    }

    /// Neither its beginning nor its end does him harm.
    void leavesHimUnharmedAt(Size window, GVBoosterType booster)
    {
        takeInGoodRuns(booster, window, [=, this] {
            if (stock(booster) == 3)            // refused
                return false;
            // A booster that still waits isn't over either, so both must be gone before the last
            // second in which harm could show.
            playUntil([=, this] { return !isOn(booster) && scene->waitingBooster() != booster; });
            playFor(1);
            return true;
        });
    }

    /// A restart in mid-play leaves the same world as one at once, but for what drifts on through all runs.
    void aRestartIsAFreshStart()
    {
        enter();
        const auto worldAfterARestart = [this](double secondsPlayed) {
            playFor(secondsPlayed);
            // No finger may stay down over the restart, and the seed is set again so that the new
            // run draws the same chances as the ones it is compared with.
            letGo();
            seedRandom(seed);
            scene->levelRestart();
            driver.steps(1);
            std::vector<Thing> things;
            for (const Node* node : look::all(scene.get()))
                if (node->isVisible() && !isPartOfAnActor(node))
                    things.emplace_back(node);
            return things;
        };
        // The first two worlds come after hardly any play, so the kinds in which they differ drift
        // by themselves. The third follows a run to mid-play and may differ from the second in
        // those kinds, or in what the level's driftsOn names.
        const auto first = worldAfterARestart(0.1), second = worldAfterARestart(1.5), late = worldAfterARestart(traits.midPlay);
        std::set<std::string> drifting;
        // Asked in both directions, since oddOnes() finds just what its first argument has too
        // much of.
        for (const auto& things : {oddOnes(first, second), oddOnes(second, first)})
            for (const Thing& thing : things)
                drifting.insert(thing.kind);
        for (const auto& [things, when] : {std::pair(oddOnes(late, second), "only"), {oddOnes(second, late), "gone"}})
            for (const Thing& thing : things)
                EXPECT_TRUE(drifting.contains(thing.kind) || thing.kind.find(traits.driftsOn) != std::string::npos) << when << " after play: " << thing.kind << " at " << thing.place.x << ',' << thing.place.y;
    }

    /// The player plays on for a moment, to win or to lose; then somebody meddles, also in a fall or on the way to the win screen.
    void survivesARestlessPlayer()
    {
        constexpr int deeds = 30;
        // One seed gives the same deeds each time, so a failure can be played again.
        dice.seed(seed);
        enter();
        for (int deed = 0; deed < deeds; ++deed) {
            // The fixed lengths reach from at once to far into a run, and up to 5 steps more shift
            // the moment: 60 and 3 make 63.
            int stepsLeft = oneOf({0, 1, 2, 5, 12, 30, 60, 120, 300, 900});
            stepsLeft += below(6);
            // Half of the turns also stop as soon as the run is decided or the loss screen opens,
            // so that the meddling falls into the passage to the outcome. Three turns in four play
            // to win, the fourth to lose.
            const bool stopsAtTheBrink = below(2);
            playUntil([&] { return stepsLeft-- == 0 || (stopsAtTheBrink && (scene->isDecided() || scene->isLossOpen())); },
                      below(4) > 0 ? Player::Aim::win : Player::Aim::lose);
            // The player's fingers must be up before meddle() puts down its own.
            letGo();
            driver.steps(below(2) ? below(20) : 0);
            meddle();
        }
        // Plays on to the end of the run. Below, isWon() is asked a second time because a run that
        // he tries to lose may still turn out won.
        playUntil([] { return false; });
        // A fumble may have left him with an odd neutral tilt: then he can only lose.
        ASSERT_TRUE(isWon() || playToLose() || isWon()) << "The run doesn't end: " << state() << ", after" << story;
        // After all the meddling a new run must be as good as any: it has to be won.
        playAgain();
        EXPECT_TRUE(playToWin()) << ", after" << story;
    }

private:
    void TestBody() override { check(*this); }

    // From 0 to limit - 1; limit must not be 0. The standard fixes the numbers of mt19937 but not
    // those of its distributions, so the plain remainder gives the same deeds with each library.
    int below(size_t limit) { return static_cast<int>(dice() % limit); }
    // Thing is the template's parameter here and hides the struct above.
    template <class Thing, size_t count>
    Thing oneOf(const Thing (&things)[count]) { return things[below(count)]; }

    /// Below the top bar.
    Vec2 anywhere()
    {
        // Braces evaluate from left to right, so x is drawn before y. In a window 1334 wide, a
        // draw of 500 gives x = 667.
        const Size window = stage().windowSize();
        return {window.width * below(1000) / 1000, window.height * below(800) / 1000};
    }

    void meddle()
    {
        // While playing, 0 to 2 fumble. Of the rest, anything below 8 tries a booster, 8 goes
        // straight to a respawn or a resume, and 9 restarts. A won run is restarted whatever the
        // choice.
        const int choice = below(10);
        if (isPlaying() && choice < 3)
            return fumble();
        for (int tries = 0; tries < 10 && isPlaying(); ++tries) {      // a run that ends meanwhile shows its own screen
            driver.pressBack();
            driver.steps(1);
        }
        driver.steps(1);
        const auto [booster, name] = oneOf(boosters);
        if (isWon() || choice == 9) {
            tell("restart");
            playAgain();
        } else if (choice < 8 && isOffered(booster)) {
            tell(name);
            take(booster);
        } else if (isLost()) {
            tell("Respawn");
            take(BoosterRespawn);
        } else {
            tell("pause");
            resume();
        }
        // Refilled after the deed, so that no later one fails for want of lives or boosters. The
        // loop relies on the order of the enumerators, from BoosterRespawn up to but not including
        // BoosterEmpty.
        LifeManager::getInstance()->addAllLives();
        for (int type = BoosterRespawn; type < BoosterEmpty; ++type)
            GVStorage::updateBoosterCountForType(3, GVBoosterType(type));
    }

    /// Two fingers at once, on a phone that is held anyhow.
    void fumble()
    {
        tell("fumble");
        const Vec2 first = anywhere(), second = anywhere();
        // Half of the fumbles drag the first finger somewhere else, the others hold it where it
        // came down.
        const Vec2 end = below(2) ? anywhere() : first;
        // From -1 to 0.99: a draw of 0 gives -1, and 150 gives 0.5.
        const float sideways = below(200) / 100.0f - 1;
        driver.tilt({sideways, below(200) / 100.0f - 1});
        driver.press(first);
        driver.steps(below(3));
        if (isPlaying())                        // or it might choose on the outcome's screen
            driver.press(second, 1);
        driver.drag(end);
        driver.steps(below(3));
        driver.release(end);
        driver.release(second, 1);
        driver.steps(1);
        driver.tilt({});
    }

    /// From the pause screen, at some moments. `useIt` plays on, by which no run may be lost, and tells whether it was of use.
    void takeInGoodRuns(GVBoosterType booster, Size window, const std::function<bool()>& useIt)
    {
        // Takes the booster at twelve moments spread over one or more runs. A moment counts when
        // useIt() says so, and a loss straight after a take fails the test.
        setWindow(window);
        dice.seed(seed);
        enter();
        int used = 0;
        for (int moment = 0; moment < 12; ++moment) {
            if (!isPlaying())
                playAgain();
            playFor(1 + below(300) * Stage::stepTime);
            // One that is already on, for instance as the level's gift, would blur what this take
            // does.
            playUntil([=, this] { return !isOn(booster); });
            // Once the run is decided, a loss would not be the booster's doing, so the moment is
            // skipped.
            if (!isPlaying() || scene->isDecided())
                continue;
            // Back to 3, by which leavesHimUnharmedAt() can tell a refusal.
            GVStorage::updateBoosterCountForType(3, booster);
            tell("taken");
            take(booster);
            used += useIt();
            ASSERT_FALSE(isLost()) << state() << ", after" << story;
        }
        // If each take had been refused or skipped, the check would have shown nothing.
        EXPECT_GT(used, 0);
    }

    /// False when there was none to obey: it was refused, or waits for something that he must do.
    bool obeyHint()
    {
        ObedientPlayer hand(driver, *scene);
        // In levels whose hint asks nothing there is no cue to look for; there it is enough that
        // the hint is on.
        const auto shows = [&] { return hand.seesCue() || (traits.hintAsksNothing && isOn(BoosterHint)); };
        // Over when the run has ended, or when the hint is neither on, nor waiting, nor showing.
        const auto isOver = [&] { return !isPlaying() || !(isOn(BoosterHint) || scene->waitingBooster() == BoosterHint || shows()); };
        waitUntil([&] { return shows() || isOver(); }, 15);
        if (!isOn(BoosterHint) && !shows())
            return false;
        EXPECT_TRUE(shows()) << "The hint shows nothing: " << state();
        // He takes a moment to react, at least 0.4 seconds and up to 24 steps more.
        driver.wait(0.4 + below(25) * Stage::stepTime);
        // Acts first and then looks whether it is done, on each call of the condition.
        const auto obeyUntil = [&](const Condition& isDone, double seconds) {
            const auto obey = [&] {
                if (!traits.hintAsksNothing)
                    hand.act(Player::Aim::win);
                return isDone();
            };
            return waitUntil(obey, seconds);
        };
        EXPECT_TRUE(obeyUntil(isOver, 20)) << "The hint never ends: " << state();
        obeyUntil([this] { return !isPlaying(); }, 0.3);        // his last swipe goes on
        hand.letGo();
        return true;
    }

    // Lives come first, as a restart may cost one. The bonus level, once won, is entered anew
    // instead of restarted.
    void playAgain()
    {
        LifeManager::getInstance()->addAllLives();
        traits.isBonusLevel && isWon() ? enter() : restart();
    }

    // Collects what was done, whether the run was lost then, and the clock, for the messages of
    // the checks that draw their moments by chance.
    void tell(const std::string& deed) { story += "\n  " + deed + (isLost() ? " when lost" : "") + " at " + std::to_string(clock()); }

    /// Up to the step that decides the run, or only to mid-play.
    void playWithPictures(Size window, bool toTheEnd = true)
    {
        setWindow(window);
        openCard();
        driver.wait(1);                         // its picture fades in
        picture("card");
        pressPlay();
        picture("start");
        playToMidPlay();
        picture("mid-play");
        if (!toTheEnd)
            return;
        playUntil([this] { return scene->isDecided(); });
        picture("end");
    }

    static Fortune fortune() { return {GVStorage::getTotalCoinCount(), GVStorage::getTotalBrainCount()}; }
    Fortune record() const { return {GVStorage::getNumCoinsForLevel(played.type), GVStorage::getNumBrainsForLevel(played.type)}; }

    void expectPay(Fortune pay, Fortune oldRecord) const
    {
        // Coins gathered on the way are paid on top of what the win brings, so they are taken off
        // first.
        if (traits.coinsPickedUp)
            pay.coins -= traits.coinsPickedUp(*scene);
        if (traits.isBonusLevel) {
            EXPECT_EQ(pay.coins, 0);
            EXPECT_EQ(pay.brains, scene->bonusLevelBrains);
        } else if (traits.hasNoRecord) {
            EXPECT_GT(pay.coins, 0);
            EXPECT_EQ(pay.brains, brainsFound());
            // A level without a record must not write one for another level or open one: all stay
            // at 0 coins, and all but the first in the catalogue stay locked.
            for (const GVLevelData& other : GVLevelData::catalogue) {
                EXPECT_EQ(GVStorage::getNumCoinsForLevel(other.levelId), 0) << other.levelId;
                EXPECT_EQ(GVStorage::isLevelLocked(other.levelId), &other != &GVLevelData::catalogue.front()) << other.levelId;
            }
        } else {
            EXPECT_GT(record().coins, 0);
            // Only the gain over the old record is paid.
            EXPECT_EQ(pay.coins, record().coins - oldRecord.coins);
            EXPECT_EQ(pay.brains, record().brains - oldRecord.brains);
        }
    }

    std::vector<std::string> world() const
    {
        std::vector<std::string> lines{"clock " + std::to_string(clock()), "brains " + std::to_string(brainsFound())};
        for (const Node* node : look::all(scene.get()))
            lines.push_back(describe(node));
        return lines;
    }

    // Names the first line that differs. If one list is longer, the other side is given as
    // "nothing".
    testing::AssertionResult isAsItWas(const std::vector<std::string>& before) const
    {
        const std::vector<std::string> now = world();
        const auto [was, is] = std::ranges::mismatch(before, now);
        if (was == before.end() && is == now.end())
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << "\nwas: " << (was == before.end() ? "nothing" : *was) << "\nis:  " << (is == now.end() ? "nothing" : *is);
    }

    int runningActions() const
    {
        // The scene's own actions are added to those of the nodes that look::all() gives.
        int count = scene->runningActions();
        for (const Node* node : look::all(scene.get()))
            count += node->runningActions();
        return count;
    }

    /// From the largest of the first four to the smallest of the last four: chance evens out, a leak doesn't.
    static int growth(const std::vector<int>& counts)
    {
        // Needs at least four counts. One node left behind by each of twenty restarts, 100 to 119,
        // gives 116 - 103 = 13; counts that sway between 10 and 12 give 0 or less.
        return *std::min_element(counts.end() - 4, counts.end()) - *std::max_element(counts.begin(), counts.begin() + 4);
    }

    Check check;
    // Seeded at the start of each check that draws from it.
    std::mt19937 dice;
    std::string story;                          ///< of the meddling
};

const GVLevelData& dataOf(int type)
{
    return GVSingleton::getInstance()->levelOrNone(type);
}

void addSharedTests(const PlayedLevel& level)
{
    const auto add = [&](const std::string& name, const Shared::Check& check) {
        // The factory runs later, inside RUN_ALL_TESTS(). It holds the level by reference, so the
        // level must live until then, while the check is copied.
        testing::RegisterTest((level.name + "Shared").c_str(), name.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                              [&level, check] { return new Shared(level, check); });
    };
    add("IsWonTwiceAndPaysWhatIsDue", &Shared::isWonTwiceAndPaysWhatIsDue);
    std::vector<Size> windows = level.traits.moreWindows;
    windows.push_back(tablet);
    for (const Size window : windows)
        add("IsWonAt" + nameOf(window), [=](Shared& test) { test.isWonAt(window); });
    add("BeginsOnALongPhone", &Shared::beginsOnALongPhone);
    add("StandsStillInAPauseAndGoesOn", &Shared::standsStillInAPauseAndGoesOn);
    add("TwentyRestartsCostALifeEachAndLeaveNothingBehind", &Shared::twentyRestartsCostALifeEachAndLeaveNothingBehind);
    add("StartsOnceThereIsALife", &Shared::startsOnceThereIsALife);
    add("SurvivesARestlessPlayer", &Shared::survivesARestlessPlayer);
    add("ARestartIsAFreshStart", &Shared::aRestartIsAFreshStart);

    const GVLevelData& data = dataOf(level.type);
    if (!level.traits.cannotBeLost)
        add("IsLostAndGoesOnAfterARespawn", &Shared::isLostAndGoesOnAfterARespawn);
    if (!level.traits.cannotBeLost && !data.isBoosterLocked(BoosterShield))
        add("IsLostInSpiteOfAShieldAndPlayedAgain", &Shared::isLostInSpiteOfAShieldAndPlayedAgain);
    if (!data.isBoosterLocked(BoosterHint)) {
        // The phone joins here and not above, where IsWonTwiceAndPaysWhatIsDue already wins at
        // that size.
        windows.push_back(phone);
        for (const Size window : windows)
            add("AHintMayBeObeyedAt" + nameOf(window), [=](Shared& test) { test.aHintMayBeObeyedAt(window); });
    }
    for (const auto& [booster, name] : boosters) {
        const bool isOnTheCard = std::ranges::count(data.startBoosters, booster) > 0;
        if (isOnTheCard)
            add(std::string(name) + "FromTheCardWorksOrIsReturned", [booster](Shared& test) { test.worksOrIsReturned(booster, true); });
        if (isOnTheCard && isTimed(booster) && level.traits.timedOnesAwaitAMove)
            add(std::string(name) + "FromTheCardWaitsForTheFirstMove", [booster](Shared& test) { test.waitsForTheFirstMove(booster); });
        // The lock rules out just the tests that take the booster during a run; those from the
        // card have been added by now.
        if (data.isBoosterLocked(booster))
            continue;
        add(std::string(name) + "FromThePauseScreenWorksOrIsReturned", [booster](Shared& test) { test.worksOrIsReturned(booster, false); });
        add("ARestartGivesBackA" + std::string(name) + "ThatHasNotBegun", [booster](Shared& test) { test.aRestartGivesBackWhatHasNotBegun(booster); });
        // The hint has its own tests above, which obey it, and where nothing can be lost there is
        // no harm to look for.
        if (booster == BoosterHint || level.traits.cannotBeLost)
            continue;
        for (const Size window : {phone, longPhone})
            add("A" + std::string(name) + "LeavesHimUnharmedAt" + nameOf(window), [=](Shared& test) { test.leavesHimUnharmedAt(window, booster); });
    }
}

TEST(Players, EveryLevelOfTheSceneTableHasOne)
{
    // Exactly one: a level with no player fails here, and so does one with two.
    for (const auto& entry : sceneTable().levels)
        EXPECT_EQ(std::ranges::count(PlayedLevel::all(), entry.first, [](const auto& level) { return level.second.type; }), 1) << "type " << entry.first;
}

TEST(Players, ExcuseOnlyWhatTheCatalogueBearsOut)
{
    for (const auto& [name, level] : PlayedLevel::all()) {
        // An excuse is a pointer, null when the level claims none. It must be claimed exactly
        // where the level data call for it, so one too many fails as well as one too few.
        EXPECT_EQ(level.traits.hasNoRecord != nullptr, !GVSingleton::getInstance()->levelDataWithLevelId(level.type)) << name;
        EXPECT_EQ(level.traits.isBonusLevel != nullptr, level.type == GVLevelData::bonusLevelId) << name;
    }
}

}

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    // Must come before RUN_ALL_TESTS(), since GoogleTest runs what is registered by then.
    for (const auto& [name, level] : PlayedLevel::all())
        addSharedTests(level);
    return RUN_ALL_TESTS();
}
