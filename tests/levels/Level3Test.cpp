/*
 * Follows the turns of the level: the heads shuffle, a question opens, and a tap on a head finds a
 * crystal or goes wrong. awaitQuestion() brings a test to the next question, while findCrystals()
 * has whole turns played up to a given total. Booster tests depend on when a booster is taken, on
 * the card, during a shuffle or during a question, since that decides which turn it serves. Jumps
 * are counted by their sound, so forgetSounds() has to come before the shuffle in question.
 */
#include "actors/HandCommon.h"
#include "levels/Level3/Head.h"
#include "levels/Level3/Level3.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

#include <set>

namespace {

class Level3Test : public LevelTest<Level3> {
protected:
    // A failed ASSERT leaves only this helper, and the test itself goes on.
    void awaitQuestion() { ASSERT_TRUE(waitUntil([this] { return level->waitsForTap(); }, 10)); }
    void tapHead(const Node* head) { tap(head->position() + Vec2{80, 20}); }
    void tapRight() { tapHead(level->headWithCrystal()); }
    // Wrong only as long as the crystal is not with the front head, which the tests that use it
    // rely on.
    void tapWrong() { tapHead(level->heads().front()); }
    // The count is a total for the level, so 2, 3 and 6 in a row play two, one and three turns.
    void findCrystals(int count) { ASSERT_TRUE(playUntil([=, this] { return level->crystalCount() == count; })); letGo(); }
    bool handShows() const { return look::first<HandCommon>(level); }
    bool headsAreWhite() const { return look::isShown(look::showing(level, "Level3-MonsterHeadWhite.png")); }
    static float mouthOf(const Node* head) { return look::showing(head, "Level4-Monster-Head.png")->position().y; }
};

TEST_F(Level3Test, TheFirstTurnHasAFreeHintUnderWhichWrongTapsDoNothing)
{
    openCard();
    EXPECT_EQ(sound().music(), "Level3-BGM-spookie.mp3");
    sound().pauseMusic();                       // one that begins anew would be heard
    // Before the start a tap must not take the brain from the gear, which is checked after five
    // seconds of play.
    tap(level->gearWithBrain());
    pick(BoosterHint);
    pressPlay();
    EXPECT_TRUE(sound().isMusicPaused());
    driver.wait(5);
    EXPECT_EQ(stock(BoosterHint), 3);
    EXPECT_TRUE(level->gearWithBrain());
    // Too early: no question is open, so even the right head does not count.
    tapRight();
    EXPECT_FALSE(handShows());
    awaitQuestion();
    EXPECT_NEAR(clock(), 8, 0.1);
    tapWrong();
    EXPECT_TRUE(handShows() && level->waitsForTap());
    // The second tap finds the question closed, so one turn cannot give two crystals.
    tapRight();
    tapRight();
    EXPECT_EQ(level->crystalCount(), 1);
    EXPECT_FALSE(handShows() || level->isHintActive);
}

TEST_F(Level3Test, TheShuffleQuickensWithEachColourAndFillsAllSlots)
{
    enter();
    const struct { int found; int jumps; const char* gem; } cases[] = {{2, 6, "Level4-Gem1.png"}, {3, 9, "Level4-Gem3.png"}, {6, 12, "Level4-Gem2.png"}};
    for (const auto& [found, jumps, gem] : cases) {
        findCrystals(found);
        forgetSounds();
        awaitQuestion();
        EXPECT_EQ(timesHeard("Level3-SlideMonster.mp3"), jumps);
        EXPECT_TRUE(look::showing(level->headWithCrystal(), gem));
        // A set drops duplicates, so three entries prove that no two heads ended in the same slot.
        std::set<long> slots;
        for (const Node* head : level->heads())
            slots.insert(std::lround(head->position().x));
        EXPECT_EQ(slots, (std::set<long>{293, 547, 827}));
    }
}

TEST_F(Level3Test, AWrongHeadLosesTwoSecondsLaterAndARespawnPlaysTheTurnAgain)
{
    enter();
    findCrystals(1);
    const float closed = mouthOf(level->heads().front());
    awaitQuestion();
    tapWrong();
    EXPECT_TRUE(look::showing(level, "Level41-redX.png"));
    // The right head no longer helps after a wrong one; the loss still comes, between 1.7 and 2
    // seconds after the mistake.
    tapRight();
    driver.wait(1.7);
    EXPECT_FALSE(isLost());
    driver.wait(0.3);
    take(BoosterRespawn);
    driver.wait(1);
    EXPECT_NEAR(mouthOf(level->heads().front()), closed, 0.1);
    awaitQuestion();
    EXPECT_EQ(level->crystalCount(), 1);
}

TEST_F(Level3Test, TheNinthCrystalOpensTheDoorToTheLastBrainAndReturnsBoosters)
{
    enter();
    const Vec2 doorBrain = level->waitingBrains().back()->position();
    // The door is still shut, so this tap gains nothing: after nine crystals two brains are found,
    // and the third takes the later tap at the same place.
    tap(doorBrain);
    findCrystals(9);
    // No turn is left for either booster to serve, so both go back and the stock stays at 3.
    for (const GVBoosterType booster : {BoosterHint, BoosterRocket}) {
        take(booster);
        EXPECT_EQ(stock(booster), 3);
    }
    EXPECT_EQ(brainsFound(), 2);
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 2));
    driver.wait(7.7);
    picture("open-door");
    tap(doorBrain);
    ASSERT_TRUE(waitUntil([&] { return isWon(); }, 0.4));
    EXPECT_EQ(brainsFound(), 3);
    restart();
    EXPECT_TRUE(look::all<Crystal>(level).empty());
}

TEST_F(Level3Test, AShieldForgivesOneTapAlsoUnderAHint)
{
    enter(BoosterShield);
    driver.wait(2.2);
    picture("crystal");
    EXPECT_TRUE(headsAreWhite());
    awaitQuestion();
    picture("hand");
    tapWrong();
    // The shield is spent on the wrong tap and the question closes for a moment. Half a second
    // later the same turn can still be won.
    EXPECT_FALSE(level->isShieldActive || headsAreWhite() || level->waitsForTap());
    driver.wait(0.5);
    tapRight();
    driver.wait(0.3);
    picture("found");
    tapRight();
    EXPECT_EQ(level->crystalCount(), 1);
}

TEST_F(Level3Test, APotionLastsTwoQuestionsAndALittleOfTheThird)
{
    enter();
    take(BoosterPotion);
    for (const float percent : {60, 20}) {
        awaitQuestion();
        tapWrong();
        // These 12 seconds cost only 40 percent, although the last 20 are gone in about 2.5
        // seconds: a long wait at one question does not use up the potion.
        driver.wait(12);
        EXPECT_NEAR(look::first<ProgressMeter>(level)->percent(), percent, 0.1);
        tapRight();
    }
    awaitQuestion();
    driver.wait(2.4);
    EXPECT_TRUE(level->isPotionActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isPotionActive || level->isDecided() || headsAreWhite());
}

TEST_F(Level3Test, AHintWaitsForTheNextQuestion)
{
    enter();
    findCrystals(1);
    take(BoosterHint);
    // Taken between questions, the hint shows no hand until there is something to point at; taken
    // during one, as below, it shows at once.
    EXPECT_FALSE(handShows());
    awaitQuestion();
    driver.steps(2);
    EXPECT_TRUE(handShows());
    tapRight();
    awaitQuestion();
    take(BoosterHint);
    EXPECT_TRUE(handShows());
}

TEST_F(Level3Test, SlowMotionFromTheCardSparesTheTurnWithTheFreeHint)
{
    enter(BoosterSlowMo);
    // The first turn keeps its full 6 jumps, and the second has half as many.
    for (const int jumps : {6, 3}) {
        forgetSounds();
        awaitQuestion();
        EXPECT_EQ(timesHeard("Level3-SlideMonster.mp3"), jumps);
        tapRight();
    }
}

TEST_F(Level3Test, SlowMotionWaitsForTheNextTurn)
{
    enter();
    awaitQuestion();
    take(BoosterSlowMo);
    // The booster's time must not run out while the question stays open: the next shuffle still
    // has only 3 jumps.
    driver.wait(11);
    tapRight();
    forgetSounds();
    awaitQuestion();
    EXPECT_EQ(timesHeard("Level3-SlideMonster.mp3"), 3);
    EXPECT_EQ(stock(BoosterSlowMo), 2);
}

TEST_F(Level3Test, TheRocketPlaysHalfTheTurnsAndNoTapCountsMeanwhile)
{
    enter(BoosterShield);
    awaitQuestion();
    tapWrong();
    take(BoosterRocket);
    EXPECT_FALSE(handShows());
    // Eleven seconds without an open question leave no moment for a tap. The rocket finds 5
    // crystals, half of nine rounded up.
    EXPECT_FALSE(waitUntil([&] { return level->waitsForTap(); }, 11));
    EXPECT_EQ(level->crystalCount(), 5);
    EXPECT_FALSE(level->isRocketActive || look::first<RocketMox>(level));
}

TEST_F(Level3Test, ThePlainHeadPutsItsFaceBack)
{
    enter();
    Head* head = Head::createWithRect({10, 10, 200, 200});
    Node* face = look::showing(head, "cup1.png");
    face->setY(50);
    face->run(act::moveBy(1, {0, 50}));
    head->gameOverSmile();
    // The middle of the bottom edge, 200 / 2 = 100, measured within the head and not from its own
    // place at 10. The running move has to stop too, or it would carry the face off again.
    EXPECT_EQ(face->position(), (Vec2{100, 0}));
    EXPECT_EQ(face->runningActions(), 0);
}

}
