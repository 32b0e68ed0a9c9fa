/*
 * Checks Level85 from its lesson to the win: how blocks are dragged, how birds fall, when brains
 * can be tapped and what the boosters change. Most tests skip the lesson with begin(), which
 * restarts the level and puts the first bird over a chosen column, since the blocks in that column
 * decide what happens to it. They then let time pass and read the bird, the jar and the booster
 * flags. Layout tests create the level by itself in windows of other sizes.
 */
#include "levels/Level85/Level85.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level85Test : public LevelTest<Level85> {
protected:
    // The default window, which shares and heights are counted in. Tests that set another window
    // use their own sizes.
    static constexpr float width = 1334, height = 750;

    /// Without the lesson, and with the first bird at this share of the window.
    void begin(float x)
    {
        // A level that is already there is reused, so cases in a loop can each call this. The
        // restart leaves out the lesson, and the two steps let the bird appear that placeBird
        // needs.
        if (!level)
            enter();
        level->levelRestart();
        driver.steps(2);
        placeBird(x);
    }
    // Only x changes; the bird keeps the height it has fallen to.
    void placeBird(float x) { look::first<Birdie>(level)->setBirdiePosition({x * width, bird().y}); }
    Vec2 bird() const { return level->bird()->birdiePosition(); }
    bool birdGlows() const { return look::tagged(level->bird(), effect::glowTag); }

    /// Numbered from 1.
    Level85Block* block(int number) const { return level->allBlocks()[number - 1]; }
    /// In four moves, the first of which only takes hold. Gives how far it went.
    Vec2 dragBlock(int number, Vec2 step)
    {
        // Three of the four moves count, so a step of {10, 10} takes a vertical block by (0, 30).
        // Rounding removes what floats add to that.
        const Vec2 start = block(number)->position();
        swipe(start, step * 4, 4);
        const Vec2 way = block(number)->position() - start;
        return {std::round(way.x), std::round(way.y)};
    }
    void removeBlocks()
    {
        // The blocks stay in the level and merely stand left of the window, where they cover
        // nothing.
        for (Node* each : level->allBlocks())
            each->setX(-width);
    }
};

TEST_F(Level85Test, NothingFallsUntilTheTwoBlocksOfTheLessonAreDragged)
{
    enter();
    driver.wait(0.3);
    // The lesson has an order: 14 first, then 13. Until it is over, a block whose turn has not
    // come stays where it is, and so does block 4.
    EXPECT_EQ(dragBlock(13, {-10, 0}), Vec2());
    EXPECT_EQ(dragBlock(14, {10, 10}), Vec2(0, 30));
    EXPECT_EQ(dragBlock(4, {10, 0}), Vec2());
    // The jar must ignore this tilt, as the check of its position shows.
    driver.tilt({0.5f, 0});
    driver.wait(2.3);
    picture("second-hand");
    EXPECT_FALSE(level->bird());
    EXPECT_EQ(level->cup().position().x, 0.2f * width);
    EXPECT_EQ(dragBlock(13, {-10, 10}), Vec2(-30, 0));
    EXPECT_TRUE(level->bird());
    EXPECT_EQ(dragBlock(4, {10, 0}), Vec2(30, 0));

    // Entering with a booster leaves out the lesson, so the bird is there at once.
    enter(BoosterShield);
    driver.steps(2);
    EXPECT_TRUE(level->bird() && birdGlows());
}

TEST_F(Level85Test, ABlockStopsAtOthersAndAtItsBoundsAndUnderAScreen)
{
    begin(0.3f);
    // A move that would go too far is dropped whole and not shortened. Three moves of 20 ask for
    // 60; two fit into the 50, and the third does not, which gives 40.
    EXPECT_EQ(dragBlock(13, {20, 0}), Vec2(40, 0)) << "block 14 is 50 away";
    EXPECT_EQ(dragBlock(5, {30, 0}), Vec2(60, 0));
    EXPECT_EQ(dragBlock(11, {0, -50}), Vec2(0, -100));
    // Moves this small do not count, nor do they add up: 3 * 0.9 would have been rounded to 3.
    EXPECT_EQ(dragBlock(4, {0.9f, 0}), Vec2());
    pause();
    EXPECT_EQ(dragBlock(1, {20, 0}), Vec2());
}

TEST_F(Level85Test, NoTwoBlocksOverlapAndEachCoversABrainInAnyWindow)
{
    for (const Size window : {Size{1024, 768}, Size{1334, 750}, Size{960, 640}, Size{2400, 1080}}) {
        // The window has to be set before the level is created, because the layout follows from
        // it.
        setWindow(window);
        const Level85* world = Level85::create();
        const Size brain = fullBoundingBox(look::first<Level85Brain>(world)).size();
        for (const Node* one : world->allBlocks()) {
            const Rect box = one->boundingBox();
            EXPECT_TRUE(box.width >= brain.width && box.height >= brain.height) << window.width;
            // Each block intersects itself, so a count of 1 means that it meets no other.
            EXPECT_EQ(std::ranges::count_if(world->allBlocks(), [&](const Node* other) { return other->boundingBox().intersects(box); }), 1);
        }
    }
}

TEST_F(Level85Test, TheRaftSpansTheWidestWindow)
{
    setWindow({3200, 1440});
    const Level85* world = Level85::create();
    // The raft is made of several pieces, so the one that reaches furthest right decides.
    float end = 0;
    for (const Node* piece : look::where(world, [](const Node* node) { return look::pictureOf(node) == "plaustas.png"; }))
        end = std::max(end, piece->boundingBox().maxX());
    EXPECT_GE(end, 3200);
}

TEST_F(Level85Test, ABrainIsTappedOnceItIsUncoveredAndPulsesOnlyThen)
{
    begin(0.3f);
    const std::vector<Level85Brain*> brains = look::all<Level85Brain>(level);
    std::vector<Vec2> places;
    // The places are kept, because a brain that has been found may be gone when its place is
    // tapped again.
    for (const Node* brain : brains)
        tap(places.emplace_back(brain->position()));
    EXPECT_EQ(look::all<Level85Brain>(level).size(), 3u);
    const Node* art = look::first<BrainsCommon>(brains.front());
    EXPECT_EQ(art->runningActions(), 0);
    removeBlocks();
    // The level needs a step to notice that the blocks are gone.
    driver.steps(1);
    EXPECT_GT(art->runningActions(), 0);
    picture("brains");
    // The second round taps the same places again, and must not add to the three.
    for (int round = 0; round < 2; ++round)
        for (const Vec2 place : places)
            tap(place);
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level85Test, BirdsFallStraightFromTheGapsAndEverFaster)
{
    enter();
    // Only the last entry is compared, so the zero also demands 0.15 from the first bird.
    std::vector<float> starts{0, 0};
    for (int caught = 0; caught < 9; ++caught) {
        ASSERT_TRUE(playUntil([&] { return level->caught() == caught && level->bird(); }));
        playFor(0.1);
        const Vec2 start = bird();
        const float x = start.x / width;
        // The three ranges are the gaps between the blocks, as shares of the width.
        EXPECT_TRUE((x > 0.12f && x < 0.18f) || (x > 0.28f && x < 0.4f) || (x > 0.59f && x < 0.85f)) << x;
        EXPECT_GE(std::abs(x - starts.back()), 0.15f);
        starts.push_back(x);
        playFor(1);
        EXPECT_EQ(bird().x, start.x);
        // The time of a whole fall, reckoned from the way of one second: 77 gives 770 / 77 = 10 s.
        // Three birds fall at about 10 s, three at 7 s and three at 4.5 s.
        const float seconds = (height + 20) / (start.y - bird().y);
        EXPECT_NEAR(seconds, caught < 3 ? 10 : caught < 6 ? 7 : 4.5, caught < 6 ? 1.01 : 0.51) << caught;
        // Each bird adds 11 to the percentage, so four of them show 44%.
        EXPECT_TRUE(shows(std::to_string(11 * caught) + "%"));
    }
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(timesHeard("music_win.mp3"), 1);
    EXPECT_EQ(timesHeard("Common-SFX-music_win.wav"), 0);
}

TEST_F(Level85Test, ABlockOrTheFloorLosesUnlessABoosterSaves)
{
    // One block lies under 0.33, none under 0.3, and two under 0.15.
    const struct { GVBoosterType booster; float x; bool isLost, lasts; } cases[] = {
        {BoosterNone, 0.33f, true, false},    {BoosterNone, 0.3f, true, false},     {BoosterShield, 0.33f, false, false},
        {BoosterShield, 0.3f, false, false},  {BoosterShield, 0.15f, true, false},  {BoosterPotion, 0.15f, false, true},
    };
    for (const auto& [booster, x, isLost, lasts] : cases) {
        begin(x);
        // The bird is held beyond its removal from the level. Its missing parent then tells that
        // it is done with, although the next bird may have come.
        const Kept<Node> first = look::first<Birdie>(level);
        driver.wait(2);
        level->addBoosterToLevel(booster);
        ASSERT_TRUE(waitUntil([&] { return level->isDecided() || !first->parent(); }));
        EXPECT_EQ(level->isDecided(), isLost) << booster << " at " << x;
        EXPECT_EQ(isOn(booster), lasts) << booster << " at " << x;
    }
}

TEST_F(Level85Test, SlowMotionKeepsOnlyAShieldThatIsInUse)
{
    begin(0.33f);
    level->addBoosterToLevel(BoosterShield);
    // A shield that has not yet met a block is replaced by the slow motion.
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_FALSE(level->isShieldActive);
    level->addBoosterToLevel(BoosterShield);
    driver.wait(1.3);
    picture("shield");
    // The glow goes out when the shield starts to work, and from then on a new booster must leave
    // it alone.
    ASSERT_TRUE(waitUntil([&] { return !birdGlows(); }));
    const float y = bird().y;
    level->addBoosterToLevel(BoosterSlowMo);
    driver.wait(8);
    EXPECT_TRUE(level->isShieldActive && !level->isDecided());
    // Slowed down, the way to 30 takes 16 s, so after 8 s the bird is in the middle: from 430 it
    // would be at 230.
    EXPECT_NEAR(bird().y, (y + 30) / 2, 2) << "half of 16 s";
}

TEST_F(Level85Test, AHintKeepsAShieldThatIsInUse)
{
    begin(0.33f);
    level->addBoosterToLevel(BoosterShield);
    ASSERT_TRUE(waitUntil([&] { return !birdGlows(); }));
    level->addBoosterToLevel(BoosterHint);
    // A hint lasts about 2 s, so after 3 s a hint that had pushed out the shield would have ended
    // in a loss.
    driver.wait(3);
    EXPECT_FALSE(level->isHintActive || level->isDecided());
}

TEST_F(Level85Test, TheRocketSlidesFiveBirdsIntoTheJarAndProtectsTheNext)
{
    begin(0.3f);
    driver.wait(4);
    level->addBoosterToLevel(BoosterRocket);
    // The rocket steers the jar itself; this tilt must not move it from the middle.
    driver.tilt({0.5f, 0});
    const Birdie* last = nullptr;
    float y = 0;
    ASSERT_TRUE(waitUntil([&] {
        // The exchange stores the present bird and gives the one before. A new bird starts higher
        // up, so heights are compared only while it is the same one.
        const bool isTheSame = std::exchange(last, level->bird()) == level->bird();
        if (last) {
            EXPECT_TRUE(!isTheSame || bird().y <= y || bird().y > height) << "it never rises";
            y = bird().y;
        }
        return !level->isRocketActive;
    }));
    EXPECT_EQ(level->caught(), 5);
    EXPECT_EQ(level->cup().position().x, width / 2);
    // The next bird is protected for 2 s: still at 1.9 s, no longer at 2.1 s.
    driver.wait(1.9);
    EXPECT_TRUE(level->isPotionActive && birdGlows());
    driver.wait(0.2);
    EXPECT_FALSE(level->isPotionActive || birdGlows());

    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.3);
    picture("rocket");

    // The hint has to wait until the rocket is done, and then still comes.
    level->addBoosterToLevel(BoosterHint);
    EXPECT_TRUE(level->isRocketActive) << "or it would leave the bird in a block";
    EXPECT_TRUE(waitUntil([this] { return level->isHintActive; }));
}

TEST_F(Level85Test, TheHintHoldsTheBirdAndShowsASwipeOrATilt)
{
    // With a free column the phone shows the way to tilt, one picture for a bird right of the jar
    // and another for one left of it. With a block in the column an arrow shows the swipe, turned
    // to the side that the block should go.
    const struct { float x; const char* picture; float degrees; } cases[] = {
        {0.3f, "device_tilt0.png", 0}, {0.005f, "device_tilt1.png", 0}, {0.33f, "Level73Arrow.png", 180}, {0.85f, "Level73Arrow.png", 0},
    };
    for (const auto& [x, shown, degrees] : cases) {
        begin(x);
        driver.wait(1);
        level->addBoosterToLevel(BoosterHint);
        // The bird must hang at exactly this place until the hint ends after 2 s, and fall on from
        // there.
        const Vec2 held = bird();
        driver.wait(1.9);
        const Node* cue = look::showing(level, shown);
        ASSERT_TRUE(cue) << x;
        EXPECT_EQ(cue->rotation(), degrees) << x;
        EXPECT_EQ(bird(), held);
        picture(std::string("hint-") + shown);
        driver.wait(0.2);
        EXPECT_FALSE(level->isHintActive || look::showing(level, shown));
        EXPECT_LT(bird().y, held.y);
    }
}

TEST_F(Level85Test, TheHintsPhoneIsLevelWhileTheJarStandsUnderTheBird)
{
    begin(0.3f);
    driver.wait(1);
    level->addBoosterToLevel(BoosterHint);
    // A slight tilt lets the jar creep under the bird. As it is never taken back, the jar then
    // leaves on the other side, and the picture has to change again.
    driver.tilt({0.1f, 0});
    ASSERT_TRUE(waitUntil([&] { return look::showing(level, "Common-tilt_normal.png"); }, 1.5));
    EXPECT_NEAR(level->cup().position().x, bird().x, 0.033f * width);
    picture("hint-level");
    ASSERT_TRUE(waitUntil([&] { return look::showing(level, "device_tilt1.png"); }, 0.7)) << "he steers on";
}

TEST_F(Level85Test, AHintBeforeTheFirstBirdIsAboutThatBird)
{
    enter();
    take(BoosterHint);
    driver.wait(1.9);
    // The bird waits 50 above the window for as long as the hint lasts.
    EXPECT_EQ(bird().y, height + 50);
    EXPECT_FALSE(look::showing(level, "device_tilt1.png")) << "each gap left of the jar has a block under it";
    driver.wait(0.5);
    EXPECT_LT(bird().y, height + 50);
}

}
