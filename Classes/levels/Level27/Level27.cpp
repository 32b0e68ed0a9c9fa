/*
 * Builds the mine once in init and puts everything back to its start for each run in levelStart.
 * The order in init matters: the background gives the scale for the other pictures, and the main
 * road gives the width by which the cave and the upper tracks are placed. A new run resets the
 * world, the cart and the objects, whereas riding on after a fall uses resetCartAndBoulder alone
 * and leaves the world where it is.
 */
#include "levels/Level27/Level27.h"

namespace {

constexpr int caveBackZ = 80, cartZ = 90, worldZ = 100;
constexpr int mainSections = 81;

/// x in shares of the main road.
constexpr struct { float x; int sections; } upperTrackPlans[] = {{0.078f, 2}, {0.201f, 3}, {0.436f, 4}, {0.58f, 3}};

}

bool Level27::init()
{
    if (!GVLevel::init())
        return false;
    screenRatio = size().height / size().width;
    moxOffsetX = 0.5f * size().height;
    addBackground();
    boulder = addPicture(this, "Level27-boulder.png", 0, {}, 2.25f * level27BgScale * screenRatio);
    setupTrackSprites();
    addCave();
    insertSmallTrack();

    hero = cart = MoxCart::create();
    cart->setupInitialScale(1.35f * size().height);
    cartScale = cart->scale();
    add(cart, cartZ);
    // Must precede the next line, which measures from the boulder's start. In a window of 1200 by
    // 800 the cart stays at 400 and the boulder starts at 120, so a step is 35.
    resetPositions();
    boulderStep = (moxOffsetX - boulder->position().x) / boulderStepCount;
    // Until levelStart resets it, the cart waits its own width to the right of its riding place.
    cart->setX(moxOffsetX + fullBoundingBox(cart).width);
    return true;
}

void Level27::addBackground()
{
    Backdrop* wall = Backdrop::create("Level27-background.jpg", Backdrop::repeated);
    level27BgScale = size().width / wall->size().width;
    wall->stretchOverWindow(4 / 3.0f);
    background = Cave::create(wall, {.rockScale = level27BgScale, .columnScale = 1.2f * level27BgScale, .ceiling = 1.25f, .columnFoot = 0.12f,
                                     .wallPace = 0.5f, .rockPace = 0.75f, .columnPace = 0.7f});
    background->setRotation(10);
    add(background, -1);
}

Node* Level27::addTurnedLayer(int z)
{
    Node* layer = Node::create();
    layer->setRotation(slope);
    add(layer, z);
    return layer;
}

void Level27::setupTrackSprites()
{
    worldLayer = addTurnedLayer(worldZ);
    // Lies inside the turned layer, so changing its x alone moves it along the slope.
    worldLayer->add(trackLayer = Node::create());
    const std::vector<MinecartTrack*> mainTracks = builderFor(trackLayer).createTrackSequence(mainSections);
    // Measured before the golden rocks push sections back, so it is the length of the unbroken
    // road.
    totalTrackWidth = mainTracks.back()->position().x + mainTracks.back()->getTrackSize().width;
    roadHeight = mainTracks.front()->position().y + mainTracks.front()->straightHeight();
    insertingGoldenRocks(mainTracks);
}

void Level27::addCave()
{
    const Sprite* road = addPicture(trackLayer, "Common-road-6w.png", -1, {totalTrackWidth, 0.255f * size().height}, level27BgScale, {0, 0});
    caveRoadWidth = road->boundingBox().width;
    const Vec2 place{totalTrackWidth + caveRoadWidth, 0.25f * size().height};
    // The cave needs two layers because the cart drives between them: its back is below the cart
    // in z order, its front above. updateWorld keeps both at the same x.
    addTurnedLayer(caveBackZ)->add(caveBackLayer = Node::create());
    addPicture(caveBackLayer, "Level28-cave-back.png", 0, place, 1.042f * level27BgScale, {0.5f, 0.3f});
    addPicture(trackLayer, "Level28-cave-front.png", 100, place, 1.042f * level27BgScale, {0.5f, 0.3f});
}

/// Each short section is pushed back by half, which breaks the road behind its rock.
void Level27::insertingGoldenRocks(const std::vector<MinecartTrack*>& mainTracks)
{
    for (const int index : Level27Tracks::shortSections) {
        MinecartTrack* section = mainTracks[index];
        const float start = section->position().x;
        const float width = section->getTrackSize().width;
        // A section from 1000 to 1200 moves to 900 to 1100, which leaves a gap up to 1200; its
        // rock is placed at 1060.
        section->setX(start - 0.5f * width);
        goldenRocks.push_back(createRockSprite({start + 0.3f * width, 0.375f * size().height}));
    }
}

Sprite* Level27::createRockSprite(Vec2 position)
{
    const auto addPiece = [this](Node* parent, int z, Vec2 place) {
        return addPicture(parent, "Level27-rock-gold.png", z, place, level27BgScale, {0, 1});
    };
    Sprite* rock = addPiece(trackLayer, 0, position);
    for (const float x : {-0.2f, 0.5f})
        addPiece(rock, 1, {x * rock->size().width, 0.5f * rock->size().height});
    // The two side pieces are children of the rock, so this stretches them with it.
    rock->setScaleY(1.7f * level27BgScale);
    return rock;
}

void Level27::insertSmallTrack()
{
    for (const auto& [x, sections] : upperTrackPlans) {
        Node* holder = Node::create();
        builderFor(holder).createTrackSequence(sections);
        // The box is taken while the new holder is still at the origin, so it is relative to the
        // holder; adjustMoxOnTracks adds the current position.
        upperTracks.push_back({holder, {x * totalTrackWidth, 0.3f * size().height}, fullBoundingBox(holder)});
        worldLayer->add(holder);
    }
}

// The run

void Level27::levelStart()
{
    GVLevel::levelStart();
    resetPositions();
    setupCharacterSprites();
    lesson = hasStartBooster() ? Swipe::none : Swipe::up;
    onSlime = false;
    // The golden rocks outlive a run, so a remembered one would be passed over the next time he
    // reaches it.
    lastMonster = lastRock = nullptr;
    boulderStepTimer = 0;
}

void Level27::setupCharacterSprites()
{
    objects.remove();
    objects = builderFor(trackLayer).createMonsters();
}

void Level27::resetPositions()
{
    for (Node* layer : {trackLayer, caveBackLayer})
        layer->setPosition(ofWindow(-0.1f, 0.075f));
    for (UpperTrack& track : upperTracks) {
        track.holder->setPosition(track.start);
        track.passed = false;
    }
    resetCartAndBoulder();
}

/// Unhurt on the main road, wherever the world stands.
void Level27::resetCartAndBoulder()
{
    // Comes first, as a jump, landing or fall still running would go on moving the cart and
    // changing the flags after the reset.
    cart->stopActions();
    cart->setScale(cartScale);
    cart->setRotation(slope);
    cart->setPosition(groundRidePosition());
    cart->animateCartNormal();
    boulder->stopActions();
    boulder->setPosition(ofWindow(0.1f, 0.53f));
    jumping = descending = onUpperTrack = leavingUpperTrack = collidedWithGoldenRock = false;
    hitCount = 0;
}

void Level27::levelLost()
{
    GVLevel::levelLost();
    disableAllBoosters();
}
