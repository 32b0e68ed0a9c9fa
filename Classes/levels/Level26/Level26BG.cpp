/*
 * Draws the sky with its huts and spiders, and gives the level the places and scale it plays by.
 * The sky is fitted to the window's height first, because clouds, rocks, platforms and huts are
 * sized by the scale this yields; spiders go by the window's width. One table of huts serves the
 * pictures, the glows and, through hutPosition, the dwellers, so moving a hut there moves them
 * together.
 */
#include "levels/Level26/Level26BG.h"

#include "GVLevel.h"
#include "actors/BoosterLooks.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Clouds.h"

namespace {

// Places are in shares of the window.

constexpr Vec2 huts[Level26BG::hutCount] = {
    {0.23f, 0.25f},  {0.36f, 0.25f},  {0.63f, 0.25f},
    {0.195f, 0.53f}, {0.305f, 0.53f}, {0.59f, 0.51f}, {0.76f, 0.51f},
    {0.2f, 0.78f},   {0.4f, 0.78f},   {0.79f, 0.78f},
};

// `place` is the middle of the upper edge, so it shares its height with the huts it carries: the
// first, at (0.25, 0.53), lies under those at x 0.195 and 0.305.
constexpr struct { const char* picture; Vec2 place; } platforms[] = {
    {"Level26-platform1.png", {0.25f, 0.53f}},
    {"Level26-platform1.png", {0.81f, 0.78f}},
    {"Level26-platform4.png", {0.3f, 0.78f}},
    {"Level26-platform3.png", {0.68f, 0.51f}},
    {"Level26-platform2.png", {0.3f, 0.25f}},
    {"Level26-platform2.png", {0.68f, 0.25f}},
};

constexpr DriftingClouds::Cloud clouds[] = {
    {{-0.3f, 0.75f},  0.35f, 1},
    {{-0.4f, 0.35f},  0.25f, 1.5f},
    {{-0.55f, 0.65f}, 0.22f, 2},
    {{-0.2f, 0.2f},   0.1f,  2.25f},
};

}

bool Level26BG::init()
{
    if (!Layer::init())
        return false;
    sheets().add("Level26-Background.plist");
    Backdrop* sky = Backdrop::create("Level26-background.png");
    sky->setFlippedX(true);
    skyScale = sky->fitHeight();
    add(sky);
    add(DriftingClouds::create("level73_Cloud2.png", clouds, size(), 0.1f, skyScale));
    addRocks();
    addSpiders();
    for (const auto& [picture, place] : platforms)
        GVLevel::addPicture(this, picture, 1, at(place), 0.6f * skyScale, {0.5f, 1});
    addHuts();
    add(glows = Node::create());
    return true;
}

void Level26BG::addRocks()
{
    GVLevel::addPicture(this, "Level26-Rocks.png", 0, {size().width, 0}, skyScale, {1, 0});
    GVLevel::addPicture(this, "Level26-Rocks.png", 0, {0, 0}, skyScale, {0, 0})->setFlippedX(true);
}

void Level26BG::addSpiders()
{
    addSpider(SpiderFriend::green, 0.7f, {0.35f, 0.64f}, false)->animateSwing();
    SpiderFriend* second = addSpider(SpiderFriend::green, 0.7f, {0.8f, 0.64f}, true);
    second->animateBounce();
    second->animateSwing();
    blueSpider = addSpider(SpiderFriend::plain, 1, {0.7f, 0.35f}, true);
    blueSpider->animateBounce();
}

SpiderFriend* Level26BG::addSpider(SpiderFriend::SpiderFriendColor color, float width, Vec2 place, bool mirrored)
{
    SpiderFriend* spider = SpiderFriend::create(color);
    spider->setupInitialScale(width * size().width);
    spider->setPosition(at(place));
    if (mirrored)
        spider->setScaleX(-spider->scaleX());
    add(spider);
    return spider;
}

void Level26BG::addHuts()
{
    // A hut's place is its floor, 0.18 of the way up the picture. The larger white frame uses the
    // same point and so stays in line with its hut.
    constexpr Vec2 floor{0.5f, 0.18f};
    add(whiteHutsLayer = Layer::create());
    whiteHutsLayer->setVisible(false);
    for (const Vec2 hut : huts) {
        hutHeight = GVLevel::addPicture(this, "Level26-hut.png", 1, at(hut), 0.56f * skyScale, floor)->boundingBox().height;
        GVLevel::addPicture(whiteHutsLayer, "Level26-hut_white.png", 0, at(hut), 0.68f * skyScale, floor);
    }
}

Vec2 Level26BG::hutPosition(int hut) const
{
    return at(huts[hut]);
}

bool Level26BG::spiderBrainCollision(const Rect& tap) const
{
    // The box grows with the sky: at a scale of 0.5 it is 20 by 20 points. `tap` has to be in this
    // layer's own coordinates, as the spider's position is.
    return tap.intersects(boxAround(blueSpider->position(), Size{40, 40} * skyScale));
}

void Level26BG::showGlows(bool shown)
{
    // Cleared first, so a second call replaces the glows instead of doubling them; with `shown`
    // false the loop never starts and none are left.
    glows->removeChildren();
    for (int hut = 0; shown && hut < hutCount; ++hut)
        effect::glow(glows, {.place = hutPosition(hut) + Vec2{0, 0.25f * hutHeight}, .height = 1.8f * hutHeight, .tag = hut});
}

void Level26BG::potionFaster()
{
    // A repeated call starts the blinking afresh rather than running two at once, which would
    // fight over the layer's visibility.
    whiteHutsLayer->stopActions();
    whiteHutsLayer->run(act::forever(act::sequence(act::hide(), act::wait(0.25f), act::show(), act::wait(0.25f))));
}
