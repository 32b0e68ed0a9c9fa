/*
 * Builds the tall field of rocks, brains, lights and spikes from tables of shares, and moves it
 * past Mox. In a step the level first asks which rock catches him, then lets the field scroll,
 * look for hits and drop its spikes. Hits stay in two flags until the level clears them. Rocks
 * count from 1, so that 0 can mean the ground or no landing; tables and arrays are read at the
 * rock's number less 1.
 */
#include "levels/Level24/Level24BG.h"

#include "GVLevel.h"
#include "levels/shared/Boxes.h"

namespace {

// x in shares of the window, y of the field

/// `slide` is the time from one side to the other, where it slides.
constexpr struct { float x, y; float slide = 0; } rocks[Level24BG::lastRock] = {
    {0.3f, 0.05f},    {0.15f, 0.095f},      {0.4f, 0.14f},        {0.825f, 0.1625f}, {0.15f, 0.185f},  {0.4f, 0.23f},
    {0.15f, 0.275f},  {0.4f, 0.32f, 3},     {0.6f, 0.365f},       {0.825f, 0.41f, 2.5f}, {0.6f, 0.455f}, {0.825f, 0.5f},
    {0.55f, 0.545f},  {0.4f, 0.59f},        {0.15f, 0.635f, 2.2f}, {0.4f, 0.68f},    {0.65f, 0.7025f}, {0.15f, 0.725f},
    {0.35f, 0.77f, 2.1f}, {0.75f, 0.7925f}, {0.28f, 0.815f},      {0.15f, 0.86f},    {0.4f, 0.905f},   {0.125f, 0.935f},
};
// Seconds for a crossing in slow motion, the same for each sliding rock: rock 8 goes from 3 to 5,
// rock 19 from 2.1 to 5.
constexpr float slowSlide = 5;

constexpr struct { Vec2 place; bool mirrored; } lights[] = {{{0.595f, 0.08375f}, false}, {{0.595f, 0.185f}, false}, {{0.17f, 0.95f}, true}};
constexpr int brainRocks[] = {17, 21, 4};

/// A spike hangs under a rock, or else at its place. Its box is narrower than its picture by `margin` on each side.
constexpr struct { int trigger; int under; Vec2 place; float margin; bool wobbles; } spikePlans[] = {
    {4,  0,  {0.825f, 0.21875f}, 0.1f,  true},
    {5,  7,  {},                 0.1f,  true},
    {11, 13, {},                 0.05f, false},
    {15, 17, {},                 0.05f, false},
    {20, 0,  {0.75f, 0.96125f},  0.05f, false},
};
constexpr float firstSpikeInLowWindow = 0.2225f;
constexpr int wobbleTag = 847758;

Action* jiggle(float seconds)
{
    // Ends where it began, so repeats don't drift, and takes twice `seconds`.
    return act::sequence(act::moveBy(seconds, {6, 0}), act::moveBy(seconds, {-6, 0}));
}

Rect adjustedRect(const Rect& whole)
{
    return middleOf(whole, 0.25f);
}

}

bool Level24Platform::init(float scale)
{
    if (!Sprite::init())
        return false;
    setPicture("level24-platform.png");
    setScale(scale);
    return true;
}

bool Level24Platform::catches(Vec2 feet, bool isDrop) const
{
    const Rect box = boundingBox();
    // In shares of the rock's height, from its middle. With the middle at 500 and a height of 100,
    // a jump is caught between 480 and 510, a drop between 470 and 530.
    const float height = (feet.y - box.midY()) / box.height;
    const bool isInBand = isDrop ? height > -0.3f && height < 0.3f : height > -0.2f && height < 0.1f;
    return isInBand && feet.x > box.minX() && feet.x < box.maxX();
}

// Building

bool Level24BG::init()
{
    const float width = stage().windowSize().width;
    float top = 0;
    for (const std::string& picture : pictures("level24-background-0%d.png", 4, 1)) {
        // Anchored at its lower edge, each tile begins where the one below ends. The last tile's
        // scale is the one that stays for rocks, lights and spikes.
        Sprite* tile = GVLevel::addPicture(this, picture, 0, {0.5f * width, top}, 1, {0.5f, 0});
        level24BgScale = stage().windowSize().width / tile->size().width;
        tile->setScale(level24BgScale);
        top += tile->boundingBox().height;
    }
    // The size must be known before anything is placed in shares of it, and the rocks must stand
    // before spikes and brains read their positions.
    setSize({width, top});
    addPlatforms();
    addLights();
    addSpikes();
    addBrains();
    resetPosition();
    return true;
}

void Level24BG::addPlatforms()
{
    for (int i = 0; i < lastRock; ++i) {
        platforms[i] = Level24Platform::create(level24BgScale);
        platforms[i]->setPosition(at(rocks[i].x, rocks[i].y));
        add(platforms[i]);
    }
    platforms.back()->setVisible(false);        // the background shows a ledge there
}

void Level24BG::addLights()
{
    sheets().add("Level24.plist");
    for (const auto& [place, mirrored] : lights) {
        Sprite* light = GVLevel::addPicture(this, "level24-light1.png", 0, at(place), level24BgScale);
        light->setFlippedX(mirrored);
        light->run(loop::frames(pictures("level24-light%d.png", 1, 2), 0.125f));
    }
}

void Level24BG::addSpikes()
{
    for (size_t i = 0; i < spikes.size(); ++i) {
        const auto& plan = spikePlans[i];
        Spike& spike = spikes[i];
        spike.sprite = GVLevel::addPicture(this, "level24-rockspike.png", 0, {}, level24BgScale);
        // An `under` of 0 means a place of its own. Otherwise it is a rock's number: 7 reads
        // platforms[6].
        if (plan.under > 0)
            spike.home = platforms[plan.under - 1]->position() - Vec2{0, 0.5f * spike.sprite->boundingBox().height};
        else
            spike.home = {plan.place.x * size().width, plan.place.y * size().height};
    }
    if (stage().windowSize().height <= 640)
        spikes[0].home.y = firstSpikeInLowWindow * size().height;
}

void Level24BG::addBrains()
{
    for (size_t i = 0; i < brains.size(); ++i) {
        // The place is read once, so a brain would stay behind if its rock slid; rocks 17, 21 and
        // 4 stand still.
        const Node* rock = platforms[brainRocks[i] - 1];
        brains[i] = BrainsCommon::create(size().width, rock->position() + Vec2{0, 0.75f * rock->boundingBox().height});
        brains[i]->animateBrainIdle();
        add(brains[i]);
    }
}

void Level24BG::resetPosition()
{
    setPosition(0, 0);
    scrollSpeed = 0;
    brainTouched = spikeHit = false;
    for (BrainsCommon* brain : brains)
        brain->setVisible(true);
    spikeSpeed = normalSpikeFallSpeedValue;
    for (auto& [sprite, home, state] : spikes) {
        // A shake left running would set its spike falling after the reset, and a spike paused
        // during a text has to run again.
        sprite->stopActions();
        sprite->resume();
        sprite->setPosition(home);
        state = Spike::State::hanging;
    }
    setPlatformMovementSpeed(false);
}

// Rocks

void Level24BG::setPlatformMovementSpeed(bool slow)
{
    for (int i = 0; i < lastRock; ++i) {
        if (rocks[i].slide == 0)
            continue;
        const float seconds = slow ? slowSlide : rocks[i].slide;
        const auto slideTo = [&](float x) { return act::moveTo(seconds, {x * size().width, platforms[i]->position().y}); };
        // Without this the old slide would go on beside the new one. The new one first heads for
        // the left side from wherever the rock is, and takes the full time even for a short way.
        platforms[i]->stopActions();
        platforms[i]->run(act::forever(act::sequence(slideTo(0.1f), slideTo(0.9f))));
    }
}

int Level24BG::findLanding(const Node* mox, const Level24Climb& climb) const
{
    // He is caught only while he falls. Standing on a rock his speed is 0, so he doesn't land on
    // it again in each step.
    if (climb.moxJumpSpeed >= 0)
        return 0;
    const Rect whole = fullBoundingBox(mox);
    // Mox is the field's sibling, so the field's position is taken off. With his box's lower edge
    // at 300, a height of 100 and the field at -200, the feet are at 300 - 20 + 200 = 480.
    const Vec2 feet = Vec2{mox->position().x, whole.y - 0.2f * whole.height} - position();
    // From the top down, so the higher of two rocks wins.
    for (int rock = lastRock; rock > 0; --rock)
        if (rock != climb.skippedRock && platforms[rock - 1]->catches(feet, climb.flight == Level24Climb::Flight::drop))
            return rock;
    return 0;
}

void Level24BG::step(Node* mox, const Level24Climb& climb)
{
    // Scrolling moves Mox too, so his box is taken afterwards and then brought into the field's
    // space for the checks.
    scroll(mox, climb);
    const Rect own = adjustedRect(fullBoundingBox(mox));
    const Rect box{own.origin() - position(), own.size()};
    checkBrainCollision(box);
    checkSpikeCollision(box);
    checkSpikeTriggers(climb);
    for (const Spike& spike : spikes)
        if (spike.state != Spike::State::hanging && !climb.isTextOnScreen)
            spike.sprite->setY(spike.sprite->position().y - spikeSpeed);
}

void Level24BG::normalSpeed()
{
    const bool isHalfBehind = position().y + 0.5f * size().height <= 0;
    scrollSpeed = isHalfBehind ? 4 : 2 * level24BgScale;
}

/// It carries Mox along, and with the next step brings him back into a band of the window.
void Level24BG::scroll(Node* mox, const Level24Climb& climb)
{
    const float window = stage().windowSize().height;
    // The field stays between its start and the point where its top is 1.1 windows up: with a
    // window of 640 and a field of 6000, between 0 and -5296.
    const float y = std::min(0.0f, std::max(position().y - scrollSpeed, 1.1f * window - size().height));
    // Must come before setY, as it needs the field's old position.
    mox->setY(mox->position().y + y - position().y);
    setY(y);

    const bool hasLeftGround = climb.currentRock > 0;
    const bool stands = climb.flight == Level24Climb::Flight::none && !mox->isRunning(Level24Climb::hopTag);
    if (hasLeftGround && stands && rocks[climb.currentRock - 1].slide > 0)
        mox->setX(placeOf(climb.currentRock).x);
    const float height = mox->position().y;
    // How far he is outside the band: in a window of 640 it runs from 224 to 320, so at 400 the
    // field sinks by 80 in the next step, and at 200 it rises by 24. This replaces whatever speed
    // was asked for before.
    scrollSpeed = hasLeftGround && !climb.moxHasDied ? height - std::clamp(height, 0.35f * window, 0.5f * window) : 0;
}

// Brains and spikes

bool Level24BG::brainWaitsOver(int rock) const
{
    const int* found = std::ranges::find(brainRocks, rock);
    return found != std::end(brainRocks) && brains[found - brainRocks]->isVisible();
}

void Level24BG::checkBrainCollision(const Rect& mox)
{
    for (BrainsCommon* brain : brains) {
        if (!brain->isVisible() || !fullBoundingBox(brain).intersects(mox))
            continue;
        // Being hidden marks a brain as taken, so it counts once until resetPosition shows it
        // again.
        brain->setVisible(false);
        brainTouched = true;
    }
}

void Level24BG::checkSpikeCollision(const Rect& mox)
{
    for (size_t i = 0; i < spikes.size(); ++i) {
        if (spikes[i].state != Spike::State::falling)
            continue;
        const float margin = spikePlans[i].margin;
        if (!mox.intersects(partOf(spikes[i].sprite->boundingBox(), {margin, 0, 1 - 2 * margin, 1})))
            continue;
        // Ends the check for this spike, so it hits once; it still falls on.
        spikes[i].state = Spike::State::collided;
        spikeHit = true;
    }
}

/// While the text shows, the lower spikes wobble and then warn anew; the upper ones freeze.
void Level24BG::checkSpikeTriggers(const Level24Climb& climb)
{
    for (size_t i = 0; i < spikes.size(); ++i) {
        // The current rock stays the same while he is in the air, so jumping off doesn't call a
        // warning back.
        if (spikePlans[i].trigger != climb.currentRock || spikes[i].state != Spike::State::hanging)
            continue;
        Sprite* sprite = spikes[i].sprite;
        if (!climb.isTextOnScreen) {
            sprite->resume();
            sprite->stopActions(wobbleTag);
            // This runs in each step he spends here; a shake under way must not be started again.
            if (sprite->runningActions() == 0)
                shake(spikes[i]);
        } else if (!spikePlans[i].wobbles) {
            sprite->pause();
        } else if (!sprite->isRunning(wobbleTag)) {
            sprite->stopActions();
            sprite->run(act::forever(jiggle(0.2f)), wobbleTag);
        }
    }
}

void Level24BG::shake(Spike& spike)
{
    isFirstTimeUnderSpike = true;
    // The warning lasts 1.3 s: twice 0.4, twice 0.2 and a wait of 0.1. The call keeps a reference
    // into the spikes array, whose elements stay in place as long as the field lives.
    spike.sprite->run(act::sequence(jiggle(0.2f), jiggle(0.2f), jiggle(0.1f), jiggle(0.1f), act::wait(0.1f), act::call([&spike] {
        spike.state = Spike::State::falling;
        GVLevel::playEffect("Common-SFX-Slice.wav");
    })));
}
