/*
 * Builds the scene of gliding lanes once and puts it back to its start for each run. unitScale is
 * set first, because slides, brains, spikes and Mox are measured by it; the slides are then laid
 * side by side, and the right edge they reach places the strip of ground behind them. init ends
 * with the same two resets as clearRun, so the first run starts like later ones.
 */
#include "levels/Level42/Level42.h"

#include "levels/shared/Backdrop.h"

/// Heights are in the picture's pixels, from its middle; 0 for none.
struct Level42::SlidePlan {
    const char* picture;
    bool movingUp;
    float pathA, pathB, trap;
};

bool Level42::init()
{
    if (!GVLevel::init())
        return false;
    options.boostersFollowClock = true;
    setupWorldDetails();
    resetPositions();
    resetVariables();
    return true;
}

void Level42::setupWorldDetails()
{
    unitScale = size().width / 2048;
    setupBackgroundImage();
    setupSlideSprites();
    setupEndPathNode();
    setupBrainSprites();
    setupSpikeSprites();
    setupMox();
    setupHandSprite();
}

void Level42::setupBackgroundImage()
{
    Backdrop* background = Backdrop::create("Level42-background.jpg");
    background->stretchOverWindow();
    add(background);
}

void Level42::setupSlideSprites()
{
    constexpr SlidePlan plans[] = {
        {"Level42-slide0.png", true,  -253, 0,    0},
        {"Level42-slide1.png", false, 237,  0,    -187.52f},
        {"Level42-slide2.png", true,  -387, 0,    510},
        {"Level42-slide3.png", false, 355,  -493, 78},
        {"Level42-slide4.png", true,  -293, 0,    -79},
        {"Level42-slide5.png", false, 275,  0,    0},
    };
    // The first lane width stays free of slides. In a window 1024 wide a lane is 128, so the six
    // slides span 128 to 896 and 128 remain for the end strip.
    slidesLeftX = slidesRightX = laneWidth();
    for (const SlidePlan& plan : plans) {
        createLaneSlide(plan, slidesRightX);
        slidesRightX += laneWidth();
    }
}

void Level42::createLaneSlide(const SlidePlan& plan, float leftX)
{
    const float width = size().width;
    LaneSlide* slide = LaneSlide::create(plan.picture);
    slide->setupInitialScale(width);
    const Size body = slide->bodySize() * unitScale;
    const float range = 0.35f * body.height;
    slide->setupInitialState({leftX + body.width / 2, midHeight()}, plan.movingUp ? -range : range, range, 200 * unitScale, plan.movingUp);
    slide->setupPathNodeA({0, plan.pathA});
    if (plan.pathB != 0)
        slide->setupPathNodeB({0, plan.pathB});
    if (plan.trap != 0) {
        BearTrap* trap = BearTrap::create();
        trap->setupInitialScale((width >= 1536 ? 0.75f : width == 1080 ? 0.8f : 1) * width);
        // As a child of the slide the trap glides along, and its height is in the slide's own
        // pixels, without unitScale.
        trap->setPosition(0, plan.trap);
        slide->add(trap);
        bearTraps.push_back(trap);
    }
    add(slide);
    // The index in this list is the lane number, so slides must be created from left to right.
    laneSlides.push_back(slide);
}

void Level42::setupEndPathNode()
{
    const Size strip{size().width - slidesRightX, 240 * size().height / 1536};
    endPathNode = Node::create();
    endPathNode->setAnchor(0.5f, 0.5f);
    endPathNode->setSize(strip);
    endPathNode->setPosition(slidesRightX + strip.width / 2, 755 * size().height / 1536);
    add(endPathNode);
}

void Level42::setupBrainSprites()
{
    // Keep these from left to right: the rocket visits the first two in list order, and would fly
    // backwards otherwise.
    constexpr struct { float pixelX, shareY; } places[] = {{639, 0.9f}, {1408, 0.1f}, {1899, 0.5f}};
    for (const auto& [pixelX, shareY] : places)
        createBrain({pixelX * unitScale, shareY * size().height});
}

void Level42::createBrain(Vec2 point)
{
    BrainsCommon* brain = BrainsCommon::create(1920 * unitScale, point);
    brain->animateBrainIdle();
    add(brain);
    brains.push_back(brain);
}

void Level42::setupSpikeSprites()
{
    // The dangerous pair begins at 256, where the slides do; the last harmless one stands at 1788,
    // next to their right edge at 1792.
    constexpr struct { float pixelX; bool dangerous; } row[] = {{-510, false}, {256, true}, {1022, true}, {1788, false}};
    for (const bool topRow : {true, false})
        for (const auto& [pixelX, dangerous] : row)
            createSpikeSprite(topRow, pixelX * unitScale, dangerous);
}

void Level42::createSpikeSprite(bool topRow, float x, bool dangerous)
{
    const float edge = topRow ? 1 : 0;
    Sprite* spike = addPicture(this, "Common-spikes_iphone.png", 0, {x, edge * size().height}, unitScale, {0, edge});
    spike->setFlippedY(!topRow);
    if (dangerous)
        spikes.push_back(spike);
}

void Level42::setupMox()
{
    hero = mox = GVTTopAlt::create();
    mox->setupInitialScale(size().width);
    mox->setOrigin({69 * unitScale, 0.485f * size().height});
    moxScale = mox->scale();
    add(mox);
}

// The run

void Level42::levelStart()
{
    GVLevel::levelStart();
    // The flag is set at the first start even when a start booster keeps the hand away, so the
    // hand is not shown at a later start instead.
    if (!std::exchange(startHandDone, true) && !hasStartBooster())
        showStartHand();
}

void Level42::clearRun()
{
    resetPositions();
    resetVariables();
}

void Level42::resetPositions()
{
    for (LaneSlide* slide : laneSlides)
        slide->reset();
    mox->reset();
    mox->setRotation(0);
    mox->setScale(moxScale);
    resetHand();
}

void Level42::resetVariables()
{
    finger.cancel();
    onPath = false;
    // An obstacle he was saved from would otherwise stay harmless in the next run.
    lastSavedObstacle = nullptr;
    hintTime = 0;
    for (BearTrap* trap : bearTraps)
        trap->setTrapOpen(true);
    for (BrainsCommon* brain : brains) {
        brain->collected = false;
        brain->setVisible(true);
    }
    mox->animateWalk();
}

void Level42::levelWon()
{
    logLine("numSeconds won: %f", inGameTopBar->currentTime);
    GVLevel::levelWon();
}

/// 40 within 20 s, and 5 fewer for each 5 s that have begun after that.
int Level42::calculateCoins() const
{
    // At 27 s, ceil(7 / 5) = 2 steps leave 30 coins; at 10 s the steps are -2 and the clamp holds
    // 40; past 55 s nothing is left. Brains are added outside the clamp, so they pay even then.
    const int lateSteps = static_cast<int>(std::ceil((inGameTopBar->currentTime - hintTime - 20) / 5));
    return std::clamp(40 - 5 * lateSteps, 0, 40) + 20 * inGameTopBar->brainsFound;
}
