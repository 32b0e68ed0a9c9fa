/*
 * Lays out a world twelve sky pictures wide and keeps its platforms, monsters and brains moving
 * together. The scenery comes first, because its scale and size measure everything after it. A
 * table describes the course, and resetPosition turns it into platforms with their number as tag.
 * Each step then advances the platforms and sets the riders on them, while the collision queries
 * read the resulting places.
 */
#include "levels/Level82/Level82BG.h"

#include "GVLevel.h"
#include "actors/BirdFriend.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/Clouds.h"

namespace {

constexpr int tiles = 12;
// The place in each list is the index of the rider: monsters[1] sits on platform 6, brains[1] on
// platform 26. The third brain is not listed, as it waits at the end platform.
constexpr int monsterPlatforms[] = {3, 6, 31};
constexpr int brainPlatforms[] = {2, 26};

/// Places and ways: x in halves of the world's width, y in its height. A diagonal's x is in heights too.
enum Move { bounce, straight, diagonal, circle };
// In a world 8000 wide and 700 high, platform 1 goes from (360, 315) to (680, 315). The entries
// are not strictly in order of number, so look a platform up by its number, not by its index.
constexpr struct { int number; Vec2 place; Move move; Vec2 way = {}; float seconds = 0.25f; } course[] = {
    {1,  {0.09f, 0.45f}, straight, {0.08f, 0},      1.25f},
    {2,  {0.24f, 0.3f},  straight, {-0.06f, 0},     1.25f},
    {3,  {0.16f, 0.8f},  bounce},
    {4,  {0.27f, 0.75f}, straight, {0, -0.5f},      1.05f},
    {5,  {0.31f, 0.8f},  diagonal, {0.45f, -0.5f},  1.2f},
    {6,  {0.38f, 0.8f},  bounce},
    {7,  {0.45f, 0.8f},  diagonal, {-0.45f, -0.5f}, 1.2f},
    {8,  {0.46f, 0.5f},  bounce},
    {9,  {0.55f, 0.8f},  circle,   {0, -0.3f}},
    {11, {0.65f, 0.3f},  bounce},
    {10, {0.7f, 0.8f},   straight, {-0.11f, 0},     1.2f},
    {12, {0.69f, 0.5f},  straight, {0.09f, 0},      1.1f},
    {13, {0.82f, 0.25f}, straight, {0, 0.55f},      1},
    {14, {0.91f, 0.25f}, bounce},
    {15, {0.95f, 0.65f}, straight, {-0.09f, 0},     1},
    {16, {0.99f, 0.75f}, straight, {0, -0.55f},     1},
    {17, {1.05f, 0.25f}, straight, {0, 0.55f},      1},
    {18, {1.08f, 0.5f},  straight, {0.06f, 0},      1.25f},
    {19, {1.23f, 0.3f},  straight, {-0.06f, 0},     1.25f},
    {20, {1.16f, 0.8f},  bounce},
    {21, {1.26f, 0.75f}, straight, {0, -0.5f},      1.05f},
    {22, {1.3f, 0.8f},   diagonal, {0.45f, -0.5f},  1.2f},
    {23, {1.4f, 0.8f},   straight, {0, -0.5f},      1.05f},
    {24, {1.44f, 0.8f},  bounce},
    {25, {1.46f, 0.45f}, bounce},
    {26, {1.54f, 0.8f},  circle,   {0, -0.3f}},
    {28, {1.64f, 0.3f},  bounce},
    {27, {1.69f, 0.8f},  straight, {-0.11f, 0},     1.2f},
    {29, {1.68f, 0.5f},  straight, {0.09f, 0},      1.1f},
    {30, {1.81f, 0.25f}, straight, {0, 0.55f},      1},
    {31, {1.9f, 0.25f},  bounce},
};

constexpr DriftingClouds::Cloud cloudTable[] = {
    {{1.019f, 0.75f}, 1, 3.4f}, {{1.015f, 0.35f}, 0.8f, 3.5f}, {{1.022f, 0.65f}, 0.65f, 4}, {{1.025f, 0.2f}, 0.5f, 4.25f},
};

/// On the lower edge; x is in widths of the world.
constexpr struct { const char* picture; float x; float anchorY = 0; } sceneryTable[] = {
    {"Level82-Valcano.png", 0.3f},         {"Level82-Valcano.png", 0.8f, 0.2f},
    {"Level82-Platform_Large.png", 0.06f}, {"Level82-Platform_Large.png", 0.25f},
    {"Level82-Platform_Large.png", 0.55f}, {"Level82-Platform_Large.png", 0.85f},
    {"Level82-Platform_Bone.png", 0.3f},   {"Level82-Platform_Bone.png", 0.9f},
    {"Level82-Platform_Tree.png", 0.6f},
};

}

bool Level82BG::init()
{
    if (!Layer::init())
        return false;
    // The order matters: the platforms at both ends use the scale and size set by the scenery, and
    // resetPosition needs the platform layer and the first two brains.
    addScenery();
    addStartPlatform();
    addEndPlatform();
    add(platformLayer = Node::create());
    // The brains belong to the world and not to platformLayer, so they outlive a rebuilt course.
    brains[0] = addBrain();
    brains[1] = addBrain();
    resetPosition(0);
    return true;
}

void Level82BG::addScenery()
{
    Backdrop* sky = Backdrop::create("Level82-Background.png", Backdrop::repeated);
    level82BgScale = sky->fitHeight();
    sky->alignLeft();
    add(sky);
    // Must come before the clouds and the scenery, which are spread over this width.
    setSize({tiles * sky->boundingBox().width, window.height});
    add(DriftingClouds::create("level73_Cloud2.png", cloudTable, size(), -0.07f, level82BgScale));
    for (const auto& [picture, x, anchorY] : sceneryTable)
        GVLevel::addPicture(this, picture, 0, {x * size().width, 0}, 0.8f * level82BgScale, {0.5f, anchorY});
}

void Level82BG::addStartPlatform()
{
    Sprite* ground = GVLevel::addPicture(this, "Level82-SideGround.png", 0, {0, 0.5f * window.height}, 1.3f * level82BgScale, {0, 0.5f});
    ground->setFlippedX(true);
    startPlatformWidth = ground->boundingBox().width;
    startPlatformTop = ground->boundingBox().maxY();
}

void Level82BG::addEndPlatform()
{
    const Vec2 place{size().width, 0.75f * window.height};
    // With the anchor at 0.9, a tenth of the platform reaches beyond the world's right edge.
    const Rect box = GVLevel::addPicture(this, "Level83-platform.png", 0, place, level82BgScale, {0.9f, 0.5f})->boundingBox();
    endPlatformTop = box.maxY();
    // A point inside the picture, given as shares of its box; the bird stands there, and the last
    // brain is placed from it by the bird's size.
    endPoint = box.origin() + Vec2{0.22f * box.width, 0.54f * box.height};

    BirdFriend* bird = BirdFriend::create(BirdFriend::second);
    bird->setupInitialScale(window.width);
    bird->setPosition(endPoint);
    add(bird);
    const Rect birdBox = fullBoundingBox(bird);
    brains[2] = addBrain();
    brains[2]->setPosition(endPoint + Vec2{-0.6f * birdBox.width, 0.15f * birdBox.height});
}

BrainsCommon* Level82BG::addBrain()
{
    BrainsCommon* brain = BrainsCommon::create(1.5f * window.width);
    add(brain);
    return brain;
}

// Also the last step of init. It may be called again at any time after that, but pointers to the
// old platforms and monsters must not be kept across it.
void Level82BG::resetPosition(float slowMoSeconds)
{
    using Kind = Level82Platform::Kind;
    // A scroll still running would move the world away from its start again.
    stopActions();
    setPosition(0, 0);
    platformLayer->removeChildren();
    // The removed nodes must leave this list too, or movePlatforms would go on advancing them.
    platforms.clear();
    const float unit = size().width / 2, height = size().height;
    for (const auto& [number, place, move, way, seconds] : course) {
        const Vec2 home{place.x * unit, place.y * height};
        // At a height of 700, platform 5 goes 315 points right and 350 down, whatever the world's
        // width; the other moves measure x in halves of that width.
        const Vec2 away = home + Vec2{way.x * (move == diagonal ? height : unit), way.y * height};
        Level82Platform::Motion motion{move == bounce ? Kind::bounce : move == circle ? Kind::circle : Kind::shuttle, home, away, seconds};
        motion.start(slowMoSeconds);
        platforms.push_back(Level82Platform::create(motion, 1.5f * level82BgScale));
        platformLayer->add(platforms.back(), 0, number);
    }
    // The old monsters went with the layer's children, so each pointer is filled anew before
    // placeRiders uses it.
    for (Sprite*& monster : monsters)
        monster = GVLevel::addPicture(platformLayer, "Level82-Monster.png", 0, {}, level82BgScale, {0.4f, -0.23f});
    placeRiders();
}

void Level82BG::showBrains()
{
    for (Node* brain : brains)
        brain->setVisible(true);
}

void Level82BG::movePlatforms()
{
    for (Level82Platform* moving : platforms)
        moving->advance();
    // The riders follow once all platforms have moved; placed earlier, they would lag a step
    // behind.
    placeRiders();
}

void Level82BG::placeRiders()
{
    for (size_t i = 0; i < monsters.size(); ++i)
        monsters[i]->setPosition(platform(monsterPlatforms[i])->position());
    // The brains float above the platform by 0.08 of the window's height, 56 points at 700.
    for (size_t i = 0; i < std::size(brainPlatforms); ++i)
        brains[i]->setPosition(platform(brainPlatforms[i])->position() + Vec2{0, 0.08f * window.height});
}

void Level82BG::startRockActions(float slowMoSeconds)
{
    // Bouncing and circling platforms keep their motion, and so do the shuttles from 15 on.
    for (Level82Platform* moving : platforms)
        if (moving->tag() <= lastSlowPlatform && moving->motion.kind == Level82Platform::Kind::shuttle)
            moving->motion.start(slowMoSeconds);
}

int Level82BG::platformThatTakes(Vec2 mox, int current) const
{
    // Only higher numbers are tried, so Mox cannot land again on the platform he left or an
    // earlier one. If two would take him, the first in the course table wins. Numbers start at 1,
    // which leaves 0 free for none.
    for (const Level82Platform* candidate : platforms)
        if (candidate->tag() > current && candidate->takes(mox, candidate->position()))
            return candidate->tag();
    return 0;
}

/// The third is harmless.
bool Level82BG::checkMonsterCollision(const Rect& mox) const
{
    return monsters[0]->boundingBox().intersects(mox) || monsters[1]->boundingBox().intersects(mox);
}

int Level82BG::checkBrainCollision(const Rect& mox)
{
    int taken = 0;
    for (Node* brain : brains) {
        // A hidden brain is skipped, so each counts once until showBrains brings it back.
        if (brain->isVisible() && fullBoundingBox(brain).intersects(mox)) {
            brain->setVisible(false);
            ++taken;
        }
    }
    return taken;
}
