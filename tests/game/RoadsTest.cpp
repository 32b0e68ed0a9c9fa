/*
 * Checks the roads of track sections and the actors on them: slime, trap and slide. The road tests
 * lay a row of sections through TrackCreator and then ask each section for the height and tilt of
 * a cart at a given x. The tilt has no argument of its own and belongs to the x last asked for, so
 * the height must be asked first.
 */
#include "RigTest.h"
#include "actors/BearTrap.h"
#include "actors/GroundSlime.h"
#include "actors/LaneSlide.h"
#include "actors/TrackCreator.h"

namespace {

using Track = MinecartTrack;

class RoadsTest : public RigTest {
protected:
    // Sections and starts are appended, so a second call in one test adds a second road to both
    // lists, with starts that count from 0 again.
    void lay(const std::vector<Track::TrackSectionType>& types, float referenceWidth = 1536)
    {
        TrackCreator().createTrackSequence(scene, referenceWidth, 100, types, startXs, sections);
    }

    std::vector<float> startXs;
    std::vector<Track*> sections;
};

TEST_F(RoadsTest, SectionsOfAllTypesJoin)
{
    std::vector<Track::TrackSectionType> types;
    // Runs through the numbers of the enumeration, so a type takes part only if it stands between
    // flat2w and fall6w3h.
    for (int type = Track::flat2w; type <= Track::fall6w3h; ++type)
        types.push_back(static_cast<Track::TrackSectionType>(type));
    lay(types, 768);
    ASSERT_EQ(sections.size(), types.size());
    // The extra start is the end of the last section, where a next one would join.
    ASSERT_EQ(startXs.size(), types.size() + 1);
    float x = 0;
    float height = 118;
    for (size_t i = 0; i < sections.size(); ++i) {
        SCOPED_TRACE(i);
        Track* section = sections[i];
        EXPECT_FLOAT_EQ(startXs[i], x);
        EXPECT_FLOAT_EQ(section->position().x, x);
        EXPECT_NEAR(section->position().y + section->yPositionForMinecart(0), height, 0.01);
        // A level cart may be reported as just above 0 or just below 360; the remainder turns
        // 359.99 into -0.01, so both pass.
        EXPECT_NEAR(std::remainder(section->rotationForMinecart(), 360), 0, 0.01);
        const Size size = section->getTrackSize();
        height = section->position().y + section->yPositionForMinecart(size.width);
        EXPECT_NEAR(std::remainder(section->rotationForMinecart(), 360), 0, 0.01);
        if (section->getSectionKind() != Track::straight) {
            // The picture is exactly as large as the road on it.
            EXPECT_NEAR(section->getPointOnBezierForT(size.width).x, size.width, 0.01);
            EXPECT_NEAR(std::max(section->yPositionForMinecart(0), section->yPositionForMinecart(size.width)), size.height, 0.01);
        }
        x += size.width;
    }
    EXPECT_FLOAT_EQ(startXs.back(), x);
}

TEST_F(RoadsTest, ACartPointsUpOnARiseAndDownOnAFall)
{
    lay({Track::rise2w2h, Track::fall2w2h});
    const float up = sections[0]->yPositionForMinecart(180);
    EXPECT_NEAR(up, 92.25, 0.01);
    EXPECT_NEAR(sections[0]->rotationForMinecart(), 330.51, 0.01);
    // The fall mirrors the rise: 180 before the end of its 720 points it is as high as the rise at
    // 180. The tilts mirror too, as 330.51 is 360 - 29.49.
    EXPECT_NEAR(sections[1]->yPositionForMinecart(720 - 180), up, 0.01);
    EXPECT_NEAR(sections[1]->rotationForMinecart(), 29.49, 0.01);
}

TEST_F(RoadsTest, ASlopeMayBeScaledTwice)
{
    lay({Track::rise3w3h});
    sections[0]->setupInitialScale(768);
    // The second call must start from the unscaled slope; scaling the scaled one again would
    // change the height below.
    sections[0]->setupInitialScale(768);
    EXPECT_NEAR(sections[0]->yPositionForMinecart(480), 378, 0.01);
}

TEST_F(RoadsTest, AnUnknownSectionIsLeftOut)
{
    for (const int type : {-1, 18}) {
        const auto unknown = static_cast<Track::TrackSectionType>(type);
        EXPECT_FALSE(Track::create(unknown));
        lay({Track::flat2w, unknown, Track::flat2w});
    }
    EXPECT_EQ(sections.size(), 4u);
    // Each pass lays two sections of 720 points, so its starts are 0, 720 and 1440. The unknown
    // type between them takes neither a place in the list nor any width.
    EXPECT_EQ(startXs, (std::vector<float>{0, 720, 1440, 0, 720, 1440}));
}

TEST_F(RoadsTest, SlimeLiesOnTheGround)
{
    auto* slime = enter<GroundSlime>();
    slime->setupInitialScale(768);
    slime->setY(slime->getBottomOffset());
    EXPECT_NEAR(slime->children()[0]->pointToWorld({}).y, 0, 0.01);
}

TEST_F(RoadsTest, AResetOpensATrap)
{
    auto* trap = enter<BearTrap>();
    trap->setTrapOpen(false);
    EXPECT_FALSE(trap->trapOpen());
    // Open or shut, the trap shows one sprite, so each state must hide the picture of the other.
    EXPECT_EQ(shown(trap).size(), 1u);
    trap->reset();
    EXPECT_TRUE(trap->trapOpen());
    EXPECT_EQ(shown(trap).size(), 1u);
}

TEST_F(RoadsTest, ASlideTurnsBehindItsEndsAndStartsAnew)
{
    auto* slide = enter<LaneSlide>("Common-slow.png");
    // The middle 200 and the offset 95 give the start at 295, the reach of 100 gives the ends 100
    // and 300, and a second is worth 10 points. The sign turns on the call after an end was
    // passed, not on the one that passes it: 295 + 10 is beyond 300, so only the next step is
    // reversed.
    slide->setupInitialState({300, 200}, 95, 100, 10, true);
    slide->reset();
    EXPECT_EQ(slide->position(), Vec2(300, 295));
    EXPECT_EQ(slide->updatePosition(0), 0);
    EXPECT_EQ(slide->updatePosition(1), -10);   // beyond its upper end
    EXPECT_EQ(slide->updatePosition(1), 10);
    EXPECT_EQ(slide->updatePosition(20), 200);
    EXPECT_EQ(slide->updatePosition(1), -10);

    // checkBounds brings a slide back to the nearer end, 300 or 100, and leaves one between them
    // where it is.
    for (const auto& [dragged, allowed] : {std::pair{350, 300}, {150, 150}, {20, 100}}) {
        slide->setY(dragged);
        slide->checkBounds();
        EXPECT_EQ(slide->position(), Vec2(300, allowed));
    }

    // Takes the slide away from its start first, so that reset has both a place and a direction to
    // restore.
    slide->updatePosition(100);
    slide->reset();
    EXPECT_EQ(slide->position(), Vec2(300, 295));
    EXPECT_EQ(slide->updatePosition(0.1f), -1);
}

}
