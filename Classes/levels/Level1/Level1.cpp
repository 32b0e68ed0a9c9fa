/*
 * Sets up the scene and rebuilds it for each new run. The background is made once and stays, while
 * items, trails, brains, silhouette and the hidden rig hang under one node that is thrown away and
 * built again. Places are stored as shares of the background and turned into points through its
 * box, so the background has to come first. The item's enumeration value is at once its table
 * index and its tag.
 */
#include "levels/Level1/Level1.h"

#include "levels/shared/Backdrop.h"

namespace {

/// In the order of the enumeration; places are in shares of the background.
constexpr struct { const char* picture; Vec2 anchor, classic, wide; } itemTable[] = {
    {"birdhead.png", {0.065f, 0.4f}, {0.258f, 0.824f}, {0.298f, 0.929f}},
    {"brains.png",   {0.5f, 0.5f},   {0.168f, 0.242f}, {0.223f, 0.278f}},
    {"hand0.png",    {0.5f, 1},      {0.674f, 0.668f}, {0.646f, 0.75f}},
    {"hand1.png",    {0.5f, 1},      {0.635f, 0.668f}, {0.621f, 0.75f}},
    {"hat.png",      {0.425f, 0.2f}, {0.087f, 0.436f}, {0.15f, 0.487f}},
    {"head.png",     {0.35f, 0},     {0.513f, 0.274f}, {0.515f, 0.314f}},
    {"legs.png",     {0.5f, 0.5f},   {0.924f, 0.317f}, {0.885f, 0.345f}},
    {"plaustas.png", {0.5f, 0.5f},   {0.75f, 0},       {0.708f, 0}},
    {"trunk.png",    {0.5f, 0.5f},   {0.297f, 0.724f}, {0.322f, 0.81f}},
    {"tshirt.png",   {0.5f, 0.5f},   {0.878f, 0.521f}, {0.818f, 0.59f}},
};
constexpr float raftY = 10;                     // points, in every window

}

bool Level1::init()
{
    if (!GVLevel::init())
        return false;
    options.music = "Level84-BGM.mp3";
    Backdrop* picture = Backdrop::create(silhouette::isClassicLayout() ? "bg.jpg" : "background_iphone5.jpg", Backdrop::smeared);
    picture->fitHeight();
    add(background = picture);
    buildScene();
    return true;
}

void Level1::levelSetup()
{
    GVLevel::levelSetup();
    settings().set("level1Played", true);
}

void Level1::levelStart()
{
    GVLevel::levelStart();
    animateScenery();
    restartHintTimer();
    // The clock stands while the opening hint is shown, and `disableQuestion` starts it again. A
    // run that begins with the rocket gets no hint and keeps its clock running.
    if (!startsWith(BoosterRocket)) {
        inGameTopBar->pauseTime();
        enableQuestion();
    }
}

void Level1::levelTutorialViewPlayButtonClicked()
{
    for (BrainsCommon* brain : brainsLeft)
        brain->animateBrainIdle();
    GVLevel::levelTutorialViewPlayButtonClicked();
    settings().set("BoostersHiddenForFirstRun", false);
    // Written out at once, so the choice outlasts a sudden end of the app.
    settings().flush();
}

void Level1::clearRun()
{
    // Takes all the run's nodes along. The pointers to them are stale until `buildScene` has set
    // them anew, so nothing may use them in between.
    world->removeFromParent();
    buildScene();
}

void Level1::buildScene()
{
    add(world = Node::create());
    // The order matters: the first brain takes its place from the bird's head, which `addSprites`
    // creates.
    addSprites();
    addBrainBonuses();
    addFillCharacter();
}

Vec2 Level1::onBackground(Vec2 shares) const
{
    const Rect box = background->boundingBox();
    // The picture may begin left of the window, so x counts from its edge: with the edge at -50
    // and a width of 1000, a share of 0.258 gives 208. Height counts from 0.
    return {box.x + shares.x * box.width, shares.y * box.height};
}

Vec2 Level1::getDefaultPositionForSpriteItem(GameItemTypeLevel1 type) const
{
    const Vec2 place = onBackground(silhouette::isClassicLayout() ? itemTable[type].classic : itemTable[type].wide);
    // The raft takes only its x from the table.
    return type == raft ? Vec2{place.x, raftY} : place;
}

void Level1::addSprites()
{
    sheets().add("sprites_level1_iPhone.plist");
    world->add(itemsBatchNode = Node::create(), 2);
    for (int type = birdHead; type <= tShirt; ++type) {
        const Vec2 place = getDefaultPositionForSpriteItem(static_cast<GameItemTypeLevel1>(type));
        addPicture(itemsBatchNode, itemTable[type].picture, 0, place, silhouette::pictureScale(), itemTable[type].anchor)->setTag(type);
    }
    // Both shifts are shares of the height: a trunk 100 high moves 12 left and 46.8 down.
    item(trunk)->setPosition(item(trunk)->position() - Vec2{0.12f, 0.468f} * item(trunk)->boundingBox().height);

    // These seven must agree with `GVFillCharacter::allParts`, or the silhouette is never
    // complete.
    partsLeft = {brains, hand0, hand1, hat, head, legs, tShirt};
    for (const GameItemTypeLevel1 type : partsLeft) {
        Particles* trail = Particles::create("fallow_effect.plist");
        // A part without a trail still works; `sendItem` looks before it stops one.
        if (!trail)
            continue;
        trail->setPosition(item(type)->position());
        trail->setRemovesItself(true);
        trail->setScale(2);
        trail->setVisible(false);
        world->add(trail, 1, trailTag + type);
    }
}

void Level1::addBrainBonuses()
{
    const auto [width, height] = size();
    // After a rebuild the old pointers lead to removed brains.
    brainsLeft.clear();
    for (const Vec2 place : {item(birdHead)->position(), Vec2{0.825f * width, 0.42f * height}, Vec2{0.1f * width, 0.1f * height}}) {
        BrainsCommon* brain = BrainsCommon::create(width, place);
        // The tags run 9001, 9002, 9003. The first marks the brain at the bird, which `findBrains`
        // treats differently, so that place must stay first.
        world->add(brain, 0, hiddenBrainTag + brainsLeft.size());
        brainsLeft.push_back(brain);
    }
    brainsLeft.front()->setVisible(false);
}

void Level1::addFillCharacter()
{
    world->add(fillCharacter = GVFillCharacter::createWithRect({800, 140, 0, 0}), 9);
    moxRig = Level51GVTSide::create();
    moxRig->setupInitialScale(2 * size().width);
    // The rig is a child of the world, not of the silhouette, so the outline's place is taken in
    // world coordinates.
    moxRig->setPosition(outlinePosition());
    moxRig->setVisible(false);
    world->add(moxRig, 3);
}
