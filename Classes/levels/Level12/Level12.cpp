/*
 * Builds the scene of a bird's walk over a bridge and resets it for each run. init lays out river,
 * land, rocks and pads once and draws the pad that will be pink, so that pad stays the same in
 * later runs. levelStart puts out fresh brains and takes the neutral tilt, clearRun brings both
 * birds back to their first state, and levelWon turns the clock into coins. Places are shares of
 * the window, while the bobbing is in points.
 */
#include "levels/Level12/Level12.h"

#include "GVSoundManager.h"
#include "actors/BrainsCommon.h"
#include "actors/Cues.h"
#include "levels/shared/TimeReward.h"

namespace {

constexpr int floatingZ = 32, bridgeZ = 34, birdZ = 35;
constexpr float usualWidth = 0.07f;             // of birds, rocks and pads, in shares of the window

/// It bobs by so many points; places and widths are shares of the window.
constexpr struct { const char* picture; Vec2 place; float up, seconds, width; } rocks[] = {
    {"level12-rock.png",  {0.30f, 0.92f}, 35, 1.0f,  usualWidth},
    {"level12-rock.png",  {0.06f, 0.39f}, 38, 1.1f,  0.1f},
    {"level12-rock.png",  {0.45f, 0.58f}, 41, 0.9f,  usualWidth},
    {"level12-rock.png",  {0.74f, 0.58f}, 44, 1.2f,  usualWidth},
    {"level12-rock.png",  {0.69f, 0.06f}, 39, 1.05f, usualWidth},
    {"level12-rock1.png", {0.61f, 0.79f}, 35, 1.05f, usualWidth},
    {"level12-rock1.png", {0.89f, 0.87f}, 38, 1.12f, 0.1f},
    {"level12-rock1.png", {0.82f, 0.37f}, 41, 0.95f, usualWidth},
};

constexpr struct { Vec2 place; float degrees; Vec2 way; float seconds; } pads[] = {
    {{0.05f, 0.22f}, 270, {45, 0}, 1.0f},
    {{0.38f, 0.35f}, 270, {48, 0}, 1.1f},
    {{0.48f, 0.90f}, 0,   {0, 51}, 0.9f},
    {{0.21f, 0.09f}, 270, {54, 0}, 1.2f},
};

constexpr struct { int tag; Vec2 place; } pathBrains[] = {{Level12::firstBrainTag, {0.15f, 0.41f}}, {Level12::secondBrainTag, {0.82f, 0.80f}}};

constexpr TimeReward rewards[] = {{30, 40}, {35, 35}, {40, 30}, {45, 25}, {50, 20}, {55, 15}, {60, 10}, {65, 5}};

// The way back undoes the way out, so nothing wanders off over time. With 1.0 seconds a round
// takes 2.2; the differing times keep the rocks from bobbing in step.
Action* floating(Vec2 way, float seconds)
{
    return act::forever(act::sequence(act::moveBy(seconds, way), act::wait(0.1f), act::moveBy(seconds, -way), act::wait(0.1f)));
}

BrainsCommon* createBrain(float referenceWidth, Vec2 place)
{
    BrainsCommon* brain = BrainsCommon::create(referenceWidth, place);
    brain->setCascadesOpacity(true);
    return brain;
}

}

bool Level12::init()
{
    if (!GVLevel::init())
        return false;
    options.potionSeconds = 12.35f;
    options.winJingle = "";                     // it sounds when the bird touches its mother
    sheets().add("Level12a.plist");
    addRiver();
    loadWorldDetails();
    return true;
}

void Level12::addRiver()
{
    add(river = Frieze::create({0, 2 * size().height}));
    Sprite* background = addPicture(river, "Level12-background.png", 0, {}, 1, {0, 0});
    const Vec2 scale{size().width / background->size().width, size().height / background->size().height};
    background->setScale(scale.x, scale.y);

    const auto addLayer = [&](Node* parent, const char* picture, int z, Vec2 shares) {
        Sprite* layer = addPicture(parent, picture, z, at(shares), 1, {0, 0});
        // Layers take the background's scale rather than one of their own, so pictures drawn to
        // the same measure still fit together when the window stretches them unevenly.
        layer->setScale(scale.x, scale.y);
        return layer;
    };
    addLayer(river, "Level12-background-flip.png", 0, {0, 1});
    addLayer(this, "Level12-background-bridge-shadow.png", 0, {-0.02f, -0.02f})->setOpacity(96);
    addLayer(this, "Level12-background-land.png", 0, {});
    bridgeLayer = addLayer(this, "Level12-background-bridge.png", bridgeZ, {});
    logBorder = addLayer(this, "Level12Border.png", birdZ, {0.17f, 0.55f});
    logBorder->setRotation(-78);
}

Sprite* Level12::addToWorld(const std::string& picture, int z, Vec2 shares, float width)
{
    Sprite* sprite = addPicture(this, picture, z, at(shares));
    // The height follows in proportion: a share of 0.07 in a window 1000 wide makes a picture of
    // 140 points 70 wide, at scale 0.5.
    sprite->setScale(width * size().width / sprite->size().width);
    return sprite;
}

void Level12::loadWorldDetails()
{
    babyBird = addToWorld("birdbaby.png", birdZ, {}, usualWidth);
    // Has to be kept before setBabyBirdInitial, which applies it; the size below is measured after
    // that, with the bird's starting turn.
    birdScale = babyBird->scale();
    setBabyBirdInitial();
    birdSize = babyBird->boundingBox().size();

    rocketSprite = RocketFlame::create(RocketFlame::fast);
    rocketSprite->setAnchor(0.8f, 1);
    rocketSprite->setRotation(-90);
    // As a child of the bird the flame shares its moves, turns and scale.
    babyBird->add(rocketSprite);

    motherBird = addToWorld("level12-birdmother.png", birdZ, {0.95f, 0.29f}, usualWidth);
    motherBird->setRotation(90);
    motherScale = motherBird->scale();

    for (const auto& [picture, place, up, seconds, width] : rocks)
        addToWorld(picture, floatingZ, place, width)->run(floating({0, up}, seconds));

    std::vector<Sprite*> lilyPads;
    for (const auto& [place, degrees, way, seconds] : pads) {
        Sprite* pad = lilyPads.emplace_back(addToWorld("level12-LilyPad_01.png", floatingZ, place, usualWidth));
        pad->setRotation(degrees);
        pad->run(floating(way, seconds));
    }
    pinkPad = lilyPads[randomNumber() % lilyPads.size()];
}

void Level12::setBabyBirdInitial()
{
    babyBird->setPosition(at(0.1f, 0.75f));
    babyBird->setRotation(90);
    babyBird->setFlipTurn(0);
    babyBird->setScale(birdScale);
}

void Level12::addBrainsToLevel()
{
    const float reference = 1.7f * size().width;
    for (const auto& [tag, place] : pathBrains) {
        // A brain left over from the run before would otherwise stay beside the new one under the
        // same tag.
        removeChild(tag);
        add(createBrain(reference, at(place)), brainZ, tag);
    }

    pinkPad->removeChildren();
    pinkPad->setPicture("Level11-lilypad-pink-1.png");
    // The brain inherits the pad's scale, so the reference is divided by it: at pad scale 0.5 it
    // doubles. The size is read after the picture changes, which centres the brain on the pink
    // one.
    BrainsCommon* brain = createBrain(reference / pinkPad->scale(), Vec2{pinkPad->size().width, pinkPad->size().height} / 2);
    // The brain turns with its pad: 270 degrees and its own 90 make 360, so it stands upright.
    brain->setRotation(pinkPad->rotation() == 0 ? 0 : 90);
    brain->setVisible(false);
    pinkPad->add(brain, brainZ, padBrainTag);
}

// The run

void Level12::levelStart()
{
    GVLevel::levelStart();
    addBrainsToLevel();
    takeNeutralTilt();
    // The exchange comes first, so the flag is set even when a rocket start keeps the cue away.
    if (!std::exchange(tiltTutorialShown, true) && !startsWith(BoosterRocket))
        showCue(cue::tiltOnce({cue::phone::left, cue::phone::right, cue::phone::normal}), guideZ);
}

void Level12::levelResume()
{
    GVLevel::levelResume();
    removeChild(padHandTag);
    // The player may hold the device differently after a pause, so the old neutral reading no
    // longer fits.
    takeNeutralTilt();
}

void Level12::clearRun()
{
    // Actions stop before the reset; one still running would carry the bird away from its start
    // again. The mother's scale is restored because a stopped action can leave it halfway.
    babyBird->stopActions();
    setBabyBirdInitial();
    motherBird->stopActions();
    motherBird->setScale(motherScale);
}

void Level12::levelWon()
{
    // Set ahead of the base method, so the coins are in the top bar when it handles the win.
    inGameTopBar->setCoinBonusOverride(calculateCoins());
    GVLevel::levelWon();
}

int Level12::calculateCoins() const
{
    return coinsForTime(inGameTopBar->currentTime, rewards);
}

void Level12::levelLost()
{
    GVSoundManager::getInstance()->playHitObstacleSound();
    GVLevel::levelLost();
}
