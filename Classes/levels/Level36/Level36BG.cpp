/*
 * Puts the clearing together from pictures and keeps the pile of brains. The backdrop is fitted to
 * the height first, and the scale that results sizes the trees, leaves, footer and hut. The hut's
 * box then gives both the place of Mox and those of the brains, so it has to stand before either
 * is asked for. The pile is a stack: brains are added from the bottom up and taken from the end.
 */
#include "levels/Level36/Level36BG.h"

#include "GVLevel.h"
#include "actors/BoosterLooks.h"
#include "levels/shared/Backdrop.h"

namespace {

// x in shares of the window
constexpr struct { float x, degrees; } palms[] = {{0.25f, 0}, {0.6f, -10}, {0.75f, 10}};
// An anchor above 1 hangs the leaves below the window's top edge: 1.25 leaves a gap of a quarter
// of their height.
constexpr struct { float x, anchorY; } cornerLeaves[] = {{0, 1.25f}, {0.07f, 1.15f}, {0, 1}, {0.08f, 1}};

/// In shares of the hut, from the bottom up.
constexpr Vec2 pile[] = {{0.44f, 0.2f}, {0.68f, 0.2f}, {0.55f, 0.4f}};

}

bool Level36BG::init()
{
    if (!Layer::init())
        return false;
    sheets().add("Level26-Background.plist");
    Backdrop* backgroundSprite = Backdrop::create("Level26-background.jpg");
    backgroundSprite->setFlippedX(true);
    // Must be set before the other pictures are added, since they are scaled by it.
    measure = backgroundSprite->fitHeight();
    add(backgroundSprite);
    addPalmTrees();
    addDarkLeaves();
    addLightLeaves();
    addHut();
    addBrains();
    return true;
}

void Level36BG::addPalmTrees()
{
    for (const auto& [x, degrees] : palms)
        GVLevel::addPicture(this, "Level26-palm.png", 0, {x * size().width, 0}, 0.5f * measure, {0.5f, 0.05f})->setRotation(degrees);
}

void Level36BG::addDarkLeaves()
{
    for (const auto& [x, anchorY] : cornerLeaves)
        addLeaves("Level26-palm_dark.png", x, anchorY, false);
    // Every second one is flipped, so that neighbours don't look alike.
    for (int i = 0; i < 20; ++i)
        addLeaves("Level26-palm_dark.png", 0.1f * i, 1.45f, i % 2 == 0);
}

void Level36BG::addLightLeaves()
{
    for (int i = 0; i < 6; ++i)
        addLeaves("Level26-palm_light.png", 0.2f + 0.2f * i, 1, i % 2 == 0);
}

void Level36BG::addLeaves(const std::string& picture, float x, float anchorY, bool flipped)
{
    GVLevel::addPicture(this, picture, 0, {x * size().width, size().height}, 0.5f * measure, {0.5f, anchorY})->setFlippedX(flipped);
}

void Level36BG::addHut()
{
    const Sprite* footer = GVLevel::addPicture(this, "Level36-footer.png", 0, {0, 0}, measure, {0.15f, 0.5f});
    // The hut's foot is set by the footer's height, so the footer has to be added first.
    hut = GVLevel::addPicture(this, "Level26-hut.png", 0, {0.1f * size().width, 0.42f * footer->boundingBox().height}, measure, {0.5f, 0.18f});
}

Vec2 Level36BG::moxPosition() const
{
    // The hut is anchored at its middle in x, so he stands at 0.5 + 0.09 = 0.59 of its width, and
    // at 0.9 of its height.
    const Rect box = hut->boundingBox();
    return {hut->position().x + 0.09f * box.width, box.y + 0.9f * box.height};
}

// The pile

void Level36BG::addBrains()
{
    // Called for each new run as well, so what is left of the old pile goes first and there are
    // three again.
    removeAllBrains();
    const Rect box = hut->boundingBox();
    for (const Vec2 place : pile) {
        BrainsCommon* brain = BrainsCommon::create(size().width, {box.x + place.x * box.width, box.y + place.y * box.height});
        brains.push_back(brain);
        add(brain);
    }
}

void Level36BG::removeBrain()
{
    // The pile must not be empty, as back() is undefined then; callers check the count first. The
    // node leaves the scene before its pointer is dropped.
    brains.back()->removeFromParent();
    brains.pop_back();
}

void Level36BG::removeAllBrains()
{
    while (!brains.empty())
        removeBrain();
}

void Level36BG::animateBrainBooster()
{
    for (BrainsCommon* brain : brains)
        effect::glow(brain, {.scale = 0.75f});
}

void Level36BG::stopAnimateBrainBooster()
{
    for (BrainsCommon* brain : brains)
        brain->removeChild(effect::glowTag);
}
