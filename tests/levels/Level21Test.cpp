/*
 * Checks a puzzle in which red diamonds are dragged over two grids of tiles to guide a beam. The
 * first fixture drives the whole level: it is played until a wanted number of diamonds is left,
 * and then drags, pauses and boosters are tried on the rest. The last fixture leaves the level out
 * and puts boxes straight in the way of a LaserBeam, which has to be drawn before its points are
 * read.
 */
#include "actors/HandCommon.h"
#include "levels/Level21/Level21.h"
#include "tests/levels/LevelFixture.h"

namespace {

// A tile holds a red diamond exactly when it has a child with this tag, so the tests look for the
// child and not for a picture.
constexpr int redTag = 99999;

class Level21Test : public LevelTest<Level21> {
protected:
    // Each grid has 20 tiles, stored column by column with four rows in each. Grid 1, column 4,
    // row 1 is thus tile 20 + 16 + 1 = 37.
    const Sprite* tile(int grid, int column, int row) const { return level->allTiles()[20 * grid + 4 * column + row]; }
    int misplaced() const { return static_cast<int>(level->misplacedTiles().size()); }
    const Node* hand() const { return look::first<HandCommon>(level); }
    int count(const std::string& picture) const
    {
        return static_cast<int>(look::where(level, [&](const Node* node) { return look::pictureOf(node) == picture; }).size());
    }
    void move(const Node* from, Vec2 to) { swipe(from->position(), to - from->position()); }
    // The finger is lifted before the two steps, so that a test can start its own drag from a
    // level at rest.
    void leaveMisplaced(int diamonds)
    {
        ASSERT_TRUE(playUntil([&] { return misplaced() == diamonds; }));
        letGo();
        driver.steps(2);
    }
};

class Level21Windows : public Level21Test, public testing::WithParamInterface<int> {};

TEST_P(Level21Windows, TheWinningTilesLeadToTheGemByElevenReflectionsOverThreeBrains)
{
    // The suite passes 0 to 4 as the index, so a window added here also needs a longer range
    // there.
    constexpr Size windows[] = {{1334, 750}, {1136, 640}, {1024, 768}, {2048, 1536}, {2400, 1080}};
    setWindow(windows[GetParam()]);
    enter();
    picture("hint");
    leaveMisplaced(0);
    // The beam's start, its eleven reflections and its end make 13 points.
    EXPECT_EQ(level->beam().points().size(), 13u);
    EXPECT_EQ(count("Level21-TileGreen.png"), 3);
    EXPECT_EQ(count("Level21-GemUnlocked.png"), 1);
    driver.wait(6.4);
    picture("cap");
}

INSTANTIATE_TEST_SUITE_P(, Level21Windows, testing::Range(0, 5));

TEST_F(Level21Test, EachRunStartsWithFourDiamondsOnEitherSideAndNoneOnABlockedTile)
{
    enter();
    for (int run = 0; run < 20; ++run) {
        int reds[2] = {};
        // 667 is the middle of a window 1334 wide, and the comparison is itself the index: 0
        // counts the left side, 1 the right.
        for (const Sprite* each : level->allTiles())
            reds[each->position().x > 667] += each->child(redTag) != nullptr;
        EXPECT_TRUE(reds[0] == 4 && reds[1] == 4);
        for (const Sprite* kept : {tile(0, 3, 2), tile(0, 3, 3), tile(0, 4, 3), tile(0, 1, 1), tile(1, 4, 1)})
            EXPECT_FALSE(kept->child(redTag));
        level->levelRestart();
    }
}

TEST_F(Level21Test, ADiamondDropsOnTheNearestFreeTileThatItOverlaps)
{
    enter();
    leaveMisplaced(1);
    const Sprite* from = level->misplacedTiles().front();
    const Sprite* blocked = tile(0, 3, 2);
    // The order counts: the first two drops send the diamond back to where it began, the later
    // ones move it for good. Eighty points below the middle of the blocked tile the one in row 3
    // is nearer, while 30 points to the left the blocked tile still is. It takes a diamond by
    // hand, although no run starts with one there.
    const struct { Vec2 drop; const Sprite* lands; } cases[] = {
        {tile(0, 1, 1)->position(), from},      // on a grey one
        {{1000, 20}, from},
        {blocked->position() + Vec2{0, -80}, tile(0, 3, 3)},
        {blocked->position() + Vec2{-30, 0}, blocked},
        {tile(0, 1, 2)->position(), tile(0, 1, 2)},     // on a brain
    };
    for (const auto& [drop, lands] : cases) {
        move(level->misplacedTiles().front(), drop);
        EXPECT_EQ(level->misplacedTiles().front(), lands) << drop.x << ", " << drop.y;
        // The total stays at eight after each drop, so a diamond is neither lost nor doubled when
        // it goes back.
        EXPECT_EQ(count("Level21-DiamondRed.png"), 8);
    }
}

TEST_F(Level21Test, ADragBelongsToItsFingerAndAPauseDropsIt)
{
    enter();
    const std::vector<Sprite*> before = level->misplacedTiles();
    driver.press(before[0]->position());
    // The second finger presses another diamond while the first still holds its own. Neither its
    // drag nor its release may move anything.
    driver.press(before[1]->position(), 1);
    driver.drag(tile(0, 3, 2)->position());
    driver.drag(tile(0, 3, 3)->position(), 1);
    driver.release(tile(0, 3, 3)->position(), 1);
    driver.wait(0.2);
    // A diamond in the hand still belongs to the tile that it came from, so the list changes only
    // once it is dropped.
    EXPECT_EQ(level->misplacedTiles(), before);
    pause();
    EXPECT_TRUE(tile(0, 3, 2)->child(redTag));
    EXPECT_FALSE(before[0]->child(redTag) || tile(0, 3, 3)->child(redTag));
    EXPECT_EQ(count("Level21-DiamondRed.png"), 8);
}

TEST_F(Level21Test, TheClockStandsOnTheWayOutAlsoAfterAPause)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->isDecided(); }));
    const float solvedAt = clock();
    forgetSounds();
    driver.wait(0.5);
    pause();
    resume();
    // With the half second before the pause this makes 8 s. The win has to come in the 0.3 s after
    // that.
    driver.wait(7.5);
    EXPECT_FALSE(isWon());
    EXPECT_GT(level->hero->position().x, 1200);
    driver.wait(0.3);
    EXPECT_TRUE(isWon());
    EXPECT_NEAR(clock(), solvedAt, 0.02);
    EXPECT_EQ(timesHeard("Level3-DoorOpen.mp3"), 1);
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level21Test, TheHintShowsARealMoveUntilAnyTouch)
{
    enter();
    const Node* ghost = look::tagged(level, 88999);
    EXPECT_LT(ghost->position().distance(level->misplacedTiles().front()->position()), 30);
    driver.wait(1.2);
    EXPECT_LT(ghost->position().distance(level->emptyWinningTiles().front()->position()), 1);
    // The hint is still showing, so this one costs nothing and the stock stays at 3. It falls to 2
    // only when a tap has ended the first hint.
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 3) << "it shows already";
    tap({1000, 20});
    EXPECT_FALSE(hand() || look::tagged(level, 88999));
    take(BoosterHint);
    EXPECT_TRUE(hand());
    EXPECT_EQ(stock(BoosterHint), 2);
}

TEST_F(Level21Test, ARocketMovesHalfTheMisplacedDiamondsRoundedUp)
{
    enter();
    const Vec2 floor = level->hero->position();
    leaveMisplaced(3);
    // The rocket takes two of three, half rounded up, and this one has to be the one it leaves.
    // That is why the drag below tries to move exactly this diamond.
    const Sprite* last = level->misplacedTiles().back();
    take(BoosterRocket);
    move(last, tile(0, 3, 2)->position());
    driver.wait(2.6);
    EXPECT_EQ(level->misplacedTiles().size(), 1u);
    EXPECT_EQ(level->misplacedTiles().front(), last) << "no drag counts meanwhile";
    EXPECT_LT(level->hero->position().distance(floor), 0.1f);
    take(BoosterRocket);
    driver.wait(2.1);
    EXPECT_TRUE(level->isDecided());
}

TEST_F(Level21Test, AHintCallsOffARisingRocketButWaitsForFlyingDiamonds)
{
    enter(BoosterRocket);
    const int atFirst = misplaced();
    EXPECT_FALSE(hand());
    driver.wait(0.5);
    take(BoosterHint);
    driver.wait(2);
    EXPECT_TRUE(hand());
    EXPECT_EQ(misplaced(), atFirst);

    take(BoosterRocket);
    driver.wait(1.3);
    take(BoosterHint);
    EXPECT_FALSE(hand());
    driver.wait(0.9);
    EXPECT_TRUE(hand());
    // The rocket moves half rounded up, so half rounded down is left, which is what the integer
    // division gives: of 7 it moves 4 and leaves 3.
    EXPECT_EQ(misplaced(), atFirst / 2);
}

TEST_F(Level21Test, ADoubleTapOnItsButtonEndsNoHint)
{
    const Vec2 wall{667, 700};
    enter();
    tap(wall);                                  // the first hint is free
    take(BoosterHint);
    // This tap comes right after the button's, like the second half of a double tap, and must not
    // end the hint. The same tap a second later does.
    tap(wall);
    EXPECT_TRUE(hand());
    driver.wait(1);
    tap(wall);
    EXPECT_FALSE(hand());
}

TEST_F(Level21Test, ARocketThatFindsNothingToMoveGoesBackToTheStock)
{
    enter();
    leaveMisplaced(1);
    driver.press(level->misplacedTiles().front()->position());
    driver.drag(level->emptyWinningTiles().front()->position());
    driver.steps(2);
    take(BoosterRocket);                        // the pause drops the last diamond
    EXPECT_FALSE(level->isRocketActive);
    EXPECT_EQ(stock(BoosterRocket), 3);
}

/// A beam without a background: it leaves (140, 652) to the right and down.
class Level21BeamTest : public GameTest {
protected:
    // The anchor says which point of the box lies on the place: with {0.5, 1} the box hangs below
    // it, with {0.5, 0} it stands on it.
    Sprite* addBox(Vec2 place, Size size = {100, 100}, int tag = Node::noTag, Vec2 anchor = {0.5f, 0.5f})
    {
        Sprite* box = Sprite::create();
        box->setSize(size);
        box->setAnchor(anchor);
        box->setPosition(place);
        room->add(box, 0, tag);
        return box;
    }
    // It draws first, so that a box added or removed since the last call counts. A failed
    // assertion leaves this helper, not the test that called it.
    void expectPoint(size_t index, Vec2 expected)
    {
        beam->drawBeam();
        ASSERT_LT(index, beam->points().size());
        EXPECT_LT(beam->points()[index].distance(expected), 0.5f) << beam->points()[index].x << ", " << beam->points()[index].y;
    }

    Kept<Layer> room = Layer::create();
    Kept<LaserBeam> beam = LaserBeam::create();
};

TEST_F(Level21BeamTest, MirrorsReflectFromTheMiddleOfAFaceAndWallsStopItWhereItCrosses)
{
    expectPoint(1, {716.8f, 75});
    // The beam falls at 45 degrees, so x + y stays near 791.8, and it meets x = 400 at y = 391.8.
    // A mirror moves that point to the middle of its face, (400, 400), and the beam leaves from
    // there. A wall stops it at the very crossing, a door 25 points further in, at (425, 366.8).
    const struct { Vec2 place; int tag; Vec2 anchor; Vec2 touch, end; } cases[] = {
        {{450, 400}, Node::noTag,        {0.5f, 0.5f}, {400, 400},    {37.5f, 37.5f}},
        {{400, 360}, Node::noTag,        {0.5f, 0.5f}, {400, 410},    {740, 750}},
        {{450, 450}, LaserBeam::wallTag, {0.5f, 1},    {400, 391.8f}, {400, 391.8f}},
        {{450, 350}, LaserBeam::doorTag, {0.5f, 0},    {425, 366.8f}, {425, 366.8f}},
    };
    for (const auto& [place, tag, anchor, touch, end] : cases) {
        Sprite* box = addBox(place, {100, 100}, tag, anchor);
        beam->addObstacleTile(box);
        expectPoint(1, touch);
        expectPoint(beam->points().size() - 1, end);
        EXPECT_FALSE(beam->isInWinningState());
        beam->removeObstacleTile(box);
    }
}

TEST_F(Level21BeamTest, ABeamThatIsCaughtInACircleEndsAfterEightyLegs)
{
    // The beam runs round through (400, 440), (300, 340), (200, 440) and (300, 540), each the
    // middle of a face. The top box is only 20 wide because one of 100 would begin at x = 250,
    // where the beam coming in is at y = 541.8 and would hit its side.
    for (const Vec2 place : {Vec2{450, 440}, {300, 290}, {150, 440}, {300, 590}})
        beam->addObstacleTile(addBox(place, place.y == 590 ? Size{20, 100} : Size{100, 100}));
    beam->drawBeam();
    EXPECT_EQ(beam->points().size(), 81u);
}

TEST_F(Level21BeamTest, ATileThatItOnlyGrazesStaysUnlit)
{
    // At x = 400.6 the beam is at about y = 391.2. It cuts some 0.7 points into the corner of the
    // first box, which is too little, and 1.7 into that of the second, which lights it.
    beam->setBrainTile(addBox({400.6f, 390.5f}, {100, 100}, Node::noTag, {0, 0}));
    beam->setBrainTile(addBox({400.6f, 389.5f}, {100, 100}, Node::noTag, {0, 0}));
    beam->drawBeam();
    EXPECT_FALSE(beam->isBrainCollectable(0));
    EXPECT_TRUE(beam->isBrainCollectable(1));
}

}
