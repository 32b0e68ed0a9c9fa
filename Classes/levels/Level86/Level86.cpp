/*
 * Builds the tightrope scene and brings each run to the moment when balancing begins. A new run
 * stands Mox upright at the start height and shows "READY" with the clock stopped; when that text
 * has ended, its callback sets levelStarted, starts the clock and lets him walk. Saving him or
 * respawning goes through the same standMox and startCountdown, but with the height and scale that
 * he fell from.
 */
#include "levels/Level86/Level86.h"

#include "levels/shared/Backdrop.h"

namespace {

constexpr Vec2 rigPlace{0, 200};                // in the holder, which leans about its origin
constexpr float brainHeights[] = {0.05f, 0.3f, 0.55f};

/// The first row that the window is high enough for.
constexpr struct { float windowHeight; int start; } startHeights[] = {{1536, 40}, {1242, 50}, {768, -80}, {750, -50}, {641, -100}, {0, -80}};

}

bool Level86::init()
{
    if (!GVLevel::init())
        return false;
    options.pausesMusic = true;
    options.boostersFollowClock = true;
    logLine("device  : %f", size().height);

    Backdrop* background = Backdrop::create("tightropebkgd.jpg");
    background->stretchOverWindow();
    add(background);
    add(brainLayer = Layer::create());
    setupBrainSprites();
    setupMox();
    setReadyText();
    return true;
}

float Level86::pathColumnX() const
{
    // A little left of the middle: in a window 2048 wide, 1024 - 90 / 1.4 is about 960.
    return size().width / 2 - 90 * (size().width / 2048) / 1.4f;
}

int Level86::setupMoxPosition() const
{
    // Rows must go from high to low, with 0 last so that one always matches. A height of 800
    // passes over 1536 and 1242, and takes -80 from the row for 768.
    return std::ranges::find_if(startHeights, [this](const auto& row) { return size().height >= row.windowHeight; })->start;
}

void Level86::setupBrainSprites()
{
    brainLayer->removeChildren();
    brainsTaken = 0;
    for (int i = 0; i < brainCount; ++i) {
        brains[i] = BrainsCommon::create(size().width / 2048 * 1920, {pathColumnX(), brainHeights[i] * size().height});
        brains[i]->animateBrainIdle();
        // Only the lowest shows at first; taking one reveals the next.
        brains[i]->setVisible(i == 0);
        brainLayer->add(brains[i]);
    }
}

void Level86::setupMox()
{
    add(moxHolder = Node::create());
    hero = moxRig = GVTTightrope::create();
    moxRig->setupInitialScale(size().width);
    moxRig->setOrigin(rigPlace);
    moxRig->setCascadesOpacity(true);
    moxHolder->add(moxRig);
    // Read before any walking, which shrinks him step by step, so that every new run starts at
    // full size.
    initialRigScale = moxRig->scale();
    standMox(setupMoxPosition(), initialRigScale);
}

void Level86::setReadyText()
{
    readyLabel = createGoldText("READY", 200, at(0.5f, 0.5f));
    readyLabel->setOpacity(0);
    add(readyLabel);
}

// The run

void Level86::levelStart()
{
    GVLevel::levelStart();
    tiltReference.takeAnew();
    standMox(setupMoxPosition(), initialRigScale);
    startCountdown();
}

void Level86::levelPause()
{
    GVLevel::levelPause();
    tiltReference.takeAnew();
}

void Level86::clearRun()
{
    setupBrainSprites();
}

void Level86::levelWon()
{
    logLine("numSeconds won: %f", inGameTopBar->currentTime);
    GVLevel::levelWon();
}

void Level86::standMox(float height, float scale)
{
    moxRig->reset();
    moxRig->setRotation(0);
    moxRig->setScale(scale);
    moxRig->setOpacity(255);
    // A turn or flight that still runs would go on moving the holder after it has been set
    // upright.
    moxHolder->stopActions();
    moxHolder->setRotation(0);
    moxHolder->setPosition(pathColumnX(), height);
    // walk also runs during the countdown, so a drift left over would carry him off before he may
    // balance.
    driftPerFrame = 0;
}

// The countdown

void Level86::startCountdown()
{
    levelStarted = false;
    inGameTopBar->stopTime();
    runAnimateText("READY", [this] { startBalancing(); });
}

void Level86::startBalancing()
{
    levelStarted = true;
    inGameTopBar->startTime();
    moxRig->animateWalk();
    runAnimateText("BALANCE!", [] {});
}

void Level86::runAnimateText(const std::string& text, std::function<void()> ended)
{
    // This also drops the old text's callback, so an interrupted "READY" can't start the balancing
    // later.
    readyLabel->stopActions();
    readyLabel->setText(text);
    readyLabel->setOpacity(0);
    readyLabel->setScale(2);
    // The callback comes after 0.7 + 0.7 + 0.5 + 0.5 = 2.4 seconds, as steps that run together
    // last as long as the longest.
    readyLabel->run(act::sequence(
        act::together(act::scaleTo(0.5f, 1), act::fadeIn(0.7f)), act::wait(0.7f),
        act::together(act::scaleTo(0.5f, 2), act::fadeOut(0.5f)), act::wait(0.5f), act::call(std::move(ended))));
}
