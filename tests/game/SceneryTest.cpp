/*
 * Checks the scenery that levels share: backdrops, friezes, clouds, the cave, the exit arrow and
 * the lake. Backdrops and friezes are drawn into a small picture and read back as letters, so a
 * test compares short strings instead of pixels. The other tests add a piece to the scene, let
 * time or distance pass and compare positions with values worked out from its speeds.
 */
#include "GameTest.h"
#include "levels/shared/Cave.h"
#include "levels/shared/Clouds.h"
#include "levels/shared/Lake.h"

namespace {

/// An empty scene on stage.
class SceneryTest : public GameTest {
protected:
    SceneryTest()
    {
        driver.launch();
        show({1334, 750});
    }

    // Each call puts up a new scene, so nodes added to the one before are no longer on stage.
    void show(Size window)
    {
        stage().setWindowSize(window);
        stage().show(scene = Scene::create());
        driver.steps(1);
    }

    /// A backdrop of 10 × 10 points a letter, its lower-left corner at (20, 20):   b w
    ///                                                                             r g
    static Backdrop* letters(Backdrop::Beyond sideways, Backdrop::Beyond upAndDown)
    {
        std::vector<uint8_t> pixels;
        for (int i = 0; i < 400; ++i) {
            const bool top = i < 200, right = i % 20 >= 10;
            // Red, green, blue and alpha in this order. Upper left has only blue, upper right all
            // three, lower left only red and lower right only green, which gives the four letters.
            for (bool on : {top == right, right, top, true})
                pixels.push_back(on ? 255 : 0);
        }
        Backdrop* backdrop = Backdrop::create("IconBrain.png", sideways, upAndDown);
        // The picture named above only serves to create the backdrop; its frame is replaced by the
        // 20 × 20 points made here.
        backdrop->setFrame(SpriteFrame::create(Texture::create(20, 20, pixels.data()), {0, 0, 20, 20}));
        backdrop->setPosition(30, 30);
        return backdrop;
    }

    static std::vector<RenderTexture::Pixel> pixelsOf(Node* node, int width, int height)
    {
        RenderTexture* picture = RenderTexture::create(width, height);
        picture->clear();
        picture->draw(node);
        return picture->read(0, 0, width, height);
    }

    /// Six letters from (5, 25) to the right, and six from (25, 5) upwards; a dot where nothing shows.
    static std::string cross(Node* node)
    {
        const auto pixels = pixelsOf(node, 60, 60);
        std::string row, column;
        // White is asked for first, because it would also pass as red or green; whatever shows
        // without either counts as blue.
        const auto letter = [](RenderTexture::Pixel p) { return !p.alpha ? '.' : p.red && p.green ? 'w' : p.red ? 'r' : p.green ? 'g' : 'b'; };
        for (int i = 5; i < 60; i += 10) {
            // The rows are read from the bottom up, so row 25 runs through the lower letters r and
            // g. Samples lie 10 apart in the middle of each letter, away from its edges.
            row += letter(pixels.at(25 * 60 + i));
            column += letter(pixels.at(i * 60 + 25));
        }
        return row + ' ' + column;
    }

    int holes() const
    {
        const auto pixels = pixelsOf(scene, scene->size().width, scene->size().height);
        // A picture that could not be read gives -1, so it can't pass for one without holes.
        return pixels.empty() ? -1 : std::ranges::count_if(pixels, [](RenderTexture::Pixel p) { return p.alpha < 250; });
    }

    Scene* scene = nullptr;
};

TEST_F(SceneryTest, ABackdropGoesOnAsItIsTold)
{
    using enum Backdrop::Beyond;
    EXPECT_EQ(cross(letters(nothing, nothing)), "..rg.. ..rb..");
    EXPECT_EQ(cross(letters(repeated, smeared)), "rgrgrg rrrbbb");
    // Every second copy is turned round: gr, then the picture's own rg, then gr again. Smeared
    // edges instead repeat the outermost letter, as in rrrggg.
    EXPECT_EQ(cross(letters(mirrored, repeated)), "grrggr rbrbrb");
    EXPECT_EQ(cross(letters(smeared, mirrored)), "rrrggg brrbbr");

    Backdrop* flipped = letters(mirrored, smeared);
    flipped->setFlippedX(true);
    // Flipping turns the middle into gr and its mirrored neighbours into rg. The column at x = 25
    // now meets the right half of the picture, g below w.
    EXPECT_EQ(cross(flipped), "rggrrg gggwww");
}

TEST_F(SceneryTest, ScrollingNeitherJumpsNorRunsAway)
{
    for (const float way : {-10.0f, 10.0f}) {
        Backdrop* backdrop = letters(Backdrop::mirrored, Backdrop::smeared);
        // 4001 steps of 10 make 40010 points. A mirrored pattern repeats after 40, so 1000 whole
        // periods drop out and a shift of one letter remains. The position must stay within one
        // such period however far the backdrop has run.
        for (int i = 0; i < 4001; ++i)
            backdrop->scrollBy({way, 0});
        EXPECT_EQ(cross(backdrop).substr(0, 6), way < 0 ? "rrggrr" : "ggrrgg");
        EXPECT_LE(std::abs(backdrop->position().x), 40);
    }
}

TEST_F(SceneryTest, AFriezeShowsItsChildrenInEveryPeriod)
{
    for (const auto& [period, expected] : {std::pair{Vec2{30, 0}, ".rg.rg ..gw.."}, {Vec2{0, 30}, "..bw.. .rb.rb"}}) {
        Frieze* frieze = Frieze::create(period);
        frieze->add(letters(Backdrop::nothing, Backdrop::nothing));
        // 3010 points are 100 periods of 30 and 10 more, so the child ends one letter further left
        // or down. Its next copy follows 30 points on, which leaves one empty letter between them.
        frieze->scrollBy(period.normalized() * -3010);
        EXPECT_EQ(cross(frieze), expected);
    }
}

TEST_F(SceneryTest, NoWindowSeesPastABackdrop)
{
    // In each window one of the two fits leaves the picture too small: 400 × 300 fitted by width
    // is only about 225 high, and 600 × 270 fitted by height only about 479 wide. What lies beyond
    // the picture must fill the rest.
    for (const Size window : {Size{400, 300}, Size{600, 270}}) {
        show(window);
        Backdrop* still = Backdrop::create("Level4-background.jpg");
        scene->add(still);
        EXPECT_FLOAT_EQ(still->fitHeight(), window.height / 640);
        EXPECT_EQ(holes(), 0);
        EXPECT_FLOAT_EQ(still->fitWidth(), window.width / 1136);
        EXPECT_EQ(holes(), 0);

        // Turning and moving the scene brings the window far outside the picture, with its corners
        // at a slant.
        scene->setRotation(10);
        for (const Vec2 place : {Vec2{-7777.7f, 0}, Vec2{5555.5f, -900}}) {
            scene->setPosition(place);
            EXPECT_EQ(holes(), 0) << place.x;
        }
    }
}

TEST_F(SceneryTest, ACloudStartsAgainWhenItIsItsWidthBeyondTheWorld)
{
    for (const float drift : {0.1f, -0.1f}) {
        constexpr DriftingClouds::Cloud table[] = {{{0.5f, 0.25f}, 0.5f, 2}};
        DriftingClouds* clouds = DriftingClouds::create("level73_Cloud2.png", table, {2000, 800}, drift, 0.5f);
        scene->add(clouds);
        const Node* cloud = clouds->children().at(0);   // 100 wide, 100 points a second
        driver.wait(10.9);
        // The cloud starts at half of 2000, so after 10.9 seconds it is at 1000 + 1090 = 2090,
        // just short of 2100, the world and its own width. At 11.1 seconds it has been back at
        // 1000 for a tenth of a second and stands at 1010. Drifting left, the same sum gives -90
        // and then 990.
        EXPECT_NEAR(cloud->position().x, drift > 0 ? 2090 : -90, 2);
        driver.wait(0.2);
        EXPECT_NEAR(cloud->position().x, drift > 0 ? 1010 : 990, 4);
        EXPECT_EQ(cloud->position().y, 200);
    }
}

TEST_F(SceneryTest, TheCavePassesAtThreePacesAndItsColumnMayStayAway)
{
    Cave* cave = Cave::create(Backdrop::create("Level4-background.jpg"), {0.5f, 0.5f, 1, 0, 0.2f, 0.4f, 0.7f});
    scene->add(cave);
    const std::vector<Node*> pieces = cave->children();
    // The wall is the first child, the rock the second and the column the last; another order of
    // children would break these checks.
    const auto expectPlaces = [&](float wall, float rock, float column) {
        EXPECT_NEAR(pieces.front()->position().x, wall, 0.5);
        EXPECT_NEAR(pieces.at(1)->position().x, rock, 0.5);
        EXPECT_NEAR(pieces.back()->position().x, column, 0.5);
    };
    cave->advance(1000);
    // The paces are 0.2, 0.4 and 0.7 of the way: the wall goes from 0 to -200, the rock from 200
    // to -200 and the column from 1601 to 901.
    expectPlaces(-200, -200, 901);
    cave->advance(2000, false);
    // The rock would be at -1000 and comes in again 1534 further right, at 534. The column runs on
    // to 901 - 1400 = -499 and is left there; the next call, without false, brings it back to
    // 1601.
    expectPlaces(-600, 534, -499);
    cave->advance(10);
    expectPlaces(-602, 530, 1601);
    cave->reset();
    expectPlaces(0, 200, 1601);
}

TEST_F(SceneryTest, TheExitArrowNudgesOnceHoweverOftenItIsShown)
{
    ExitArrow* arrow = ExitArrow::create();
    scene->add(arrow);
    // No time passes between the calls, so the nudges must replace each other; if they added up,
    // the arrow would end further than a quarter of its width.
    for (const bool shown : {true, false, true})
        arrow->setShown(shown);
    driver.wait(0.4);
    EXPECT_EQ(arrow->opacity(), 255);
    EXPECT_NEAR(arrow->position().x, arrow->size().width / 4, 0.1);
    arrow->setShown(false);
    driver.wait(0.4);
    EXPECT_EQ(arrow->opacity(), 0);
    EXPECT_NEAR(arrow->position().x, 0, 0.1);
}

TEST_F(SceneryTest, TheLakesBirdIsTappedWhereTheWorldHasTakenIt)
{
    Lake* lake = Lake::create();
    scene->add(lake);
    const Vec2 bird = lake->addBird(3000, {0, 0, 200, 300})->boundingBox().center();
    scene->setX(-2500);
    // The bird has moved 2500 to the left with the scene, so its old place must miss and the
    // shifted one must hit.
    EXPECT_FALSE(lake->tapBird(bird));
    EXPECT_TRUE(lake->tapBird(bird - Vec2{2500, 0}));
}

TEST_F(SceneryTest, TheFirstFourSplashesOfARunAreOnlyHeard)
{
    Lake* lake = Lake::create();
    const size_t still = lake->childCount();
    for (int run = 0; run < 2; ++run) {
        lake->calm();
        for (int i = 0; i < 6; ++i)
            lake->splash(100);
        // Of six splashes the last two add a node each. The second run expects the same number, so
        // calm must both start the count afresh and remove the nodes of the run before.
        EXPECT_EQ(lake->childCount(), still + 2);
    }
}

}
