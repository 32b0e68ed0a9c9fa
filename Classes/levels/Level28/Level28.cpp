/*
 * Builds the scene of the lane changer once and brings it back to its starting state for each run.
 * The setup methods hand members on to one another: the tracks give the exit scenery its place,
 * the cave's back gives the front its place, and the cart must exist before it can be set on a
 * road. resetPositions puts the layers, the cart and the blurred column at the start, while
 * levelStart restores what a run has changed on boxes and brains.
 */
#include "levels/Level28/Level28.h"

bool Level28::init()
{
    if (!GVLevel::init())
        return false;
    options.pausesMusic = true;
    options.boostersFollowClock = true;
    // This comes before all else that measures, since units multiplies by it. In a window 768 high
    // it is 0.5, and the cart stays 125 points from the left.
    worldScale = size().height / 1536;
    cartOffsetX = units(250);

    setupParallaxSprites();
    setupBehindSprites();
    setupCharacterSprites();
    setupFrontSprites();
    setupFrontParallaxLayer();
    resetPositions();
    return true;
}

void Level28::setupParallaxSprites()
{
    Backdrop* wall = Backdrop::create("Common-background1.png", Backdrop::repeated);
    wall->stretchOverWindow();
    parallaxLayer = Cave::create(wall, {.rockScale = worldScale, .columnScale = worldScale, .ceiling = 1, .columnFoot = 0,
                                        .wallPace = 0.2f, .rockPace = 0.4f, .columnPace = 0.7f});
    add(parallaxLayer);
}

void Level28::setupBehindSprites()
{
    add(trackLayer = Layer::create());
    // The course begins at x 0, but its layer starts cartOffsetX farther right; these pieces cover
    // the strip that would be bare.
    for (const float lane : {Level28Tracks::topLane, Level28Tracks::middleLane, Level28Tracks::bottomLane})
        addPicture(trackLayer, "Common-road-2w.png", 0, {0, units(lane)}, worldScale, {1, 0});
    tracks.createTrackSequence(trackLayer, size().height);
    logLine("total track width = %f", tracks.length());
    setupExitScenery();
}

void Level28::setupCharacterSprites()
{
    tracks.createMonsters(trackLayer, size().height);
    // All boxes are set up with the same reference width, so the first one's scale serves for
    // calmBoxes. It needs at least one box in the placements.
    boxScale = tracks.monsterBoxes.front()->scale();
    hero = moxCart = MoxCart::create();
    moxCart->setupInitialScale(size().height);
    add(moxCart);
}

void Level28::setupFrontParallaxLayer()
{
    Layer* frontParallaxLayer = Layer::create();
    frontParallaxLayer->setX(cartOffsetX);
    add(frontParallaxLayer);
    blurColumnSprite = addPicture(frontParallaxLayer, "Common-kolona-blur.png", 0, {}, worldScale, {0, 0});
}

// The run

/// The first run begins with the hand, a restart doesn't.
void Level28::levelTutorialViewPlayButtonClicked()
{
    GVLevel::levelTutorialViewPlayButtonClicked();
    if (!hasStartBooster())
        after(0.2f, &Level28::showOpeningHand);
}

void Level28::levelStart()
{
    GVLevel::levelStart();
    calmBoxes();
    onSlime = false;
    shieldedMonster = nullptr;
    // takeBrain hides a brain instead of removing it, so showing it again is enough.
    for (BrainsCommon* brain : tracks.brains)
        brain->setVisible(true);
    moxCart->run(act::sequence(act::wait(1), act::call([this] { moxCart->animateCartNormal(); })));
}

void Level28::clearRun()
{
    resetPositions();
}

void Level28::levelWon()
{
    logLine("numSeconds won: %f", inGameTopBar->currentTime);
    GVLevel::levelWon();
}

void Level28::resetPositions()
{
    // The exit ride and the rocket move these layers by actions. They must stop first, or they
    // would carry the layers on from the new place.
    for (Layer* layer : {trackLayer, frontLayer}) {
        layer->stopActions();
        layer->setX(cartOffsetX);
    }
    parallaxLayer->reset();
    blurColumnSprite->setX(2 * size().width);
    blurColumnSprite->setVisible(true);
    // changeMoxYAndAngle below reads this and the layer's x, so both have to be set before it.
    currentTrack = 1;
    stopJump();
    moxCart->reset();
    changeMoxYAndAngle();
}

/// Also one that is stopped in the midst of its triumph.
void Level28::calmBoxes()
{
    // The actions are stopped before scale and colour are restored, since a running one would
    // overwrite them again.
    for (MonsterBox* box : tracks.monsterBoxes) {
        box->stopAnimateMouth();
        box->stopAnimations();
        box->setScale(boxScale);
        box->setColor({255, 255, 255});
    }
}
