/*
 * Stacks the pictures into one tall world, furnishes it and slides it down step by step. The
 * pictures come first, because they set the scale and height by which clouds, platforms and finish
 * line are placed. Each update scrolls, turns the circling bird and tests for touches before it
 * moves the patrols, whose share grows with the scroll speed. The nodes given to carry must be set
 * before the first update.
 */
#include "levels/Level84/Level84BG.h"

#include "GVLevel.h"
#include "levels/shared/Clouds.h"

namespace {

constexpr const char* stack[] = {
    "Level84-Background_1.png", "Level84-Background_Blank.png", "Level84-Background_2.png", "Level84-Background_Blank2.png",
    "Level84-Background_3.png", "Level84-Background_Blank3.png", "Level84-Background_4.png",
};

constexpr DriftingClouds::Cloud cloudTable[] = {
    {{-0.3f,  0.75f}, 1,     1},
    {{-0.4f,  0.35f}, 0.8f,  1.5f},
    {{-0.55f, 0.65f}, 0.65f, 2},
    {{-0.2f,  0.2f},  0.5f,  2.25f},
};

constexpr float upperHalfSpeed = 4;             // points, in every window

}

bool Level84BG::init()
{
    if (!Layer::init())
        return false;
    addPictures();
    add(DriftingClouds::create("level73_Cloud2.png", cloudTable, size(), 0.1f, level84BgScale));
    addPlatforms();
    addBrains();
    startHeight = 0.0225f * size().height;
    finishHeight = 0.95f * size().height;
    startUpdate();
    return true;
}

void Level84BG::addPictures()
{
    float top = 0;
    for (const char* name : stack) {
        Sprite* picture = GVLevel::addPicture(this, name, 0, {0.5f * size().width, top}, 1, {0.5f, 0});
        // Only the first picture sets the scale, and the others share it: a picture 500 wide in a
        // world 1000 wide gives 2.
        if (top == 0)
            level84BgScale = size().width / picture->size().width;
        picture->setScale(level84BgScale);
        top += picture->boundingBox().height;
    }
    setSize({size().width, top});
}

void Level84BG::resetPosition()
{
    stopMovement();
    birdHit = brainFound = false;
    for (BrainsCommon* brain : brains)
        brain->setVisible(true);
    setPosition(0, 0);
}

float Level84BG::scrollSpeed() const
{
    switch (pace) {
    case Pace::slow:
        return level84BgScale;
    case Pace::normal:
        // The speed changes once the world's middle sinks to the window's lower edge: a world 8000
        // high switches at y = -4000.
        return position().y + size().height / 2 > 0 ? 2 * level84BgScale : upperHalfSpeed;
    case Pace::rocket:
        return 14 * level84BgScale;
    default:
        return 0;
    }
}

void Level84BG::update(float seconds)
{
    scroll();
    moveCirclingBird();
    checkCollisions();
    moveHorizontalBirds(seconds * scrollSpeed());
    moveVerticalBirds(seconds * scrollSpeed());
}

/// Until its top meets the window's.
void Level84BG::scroll()
{
    // With a world 8000 high at y = -6998 and a window 1000 high, 2 points are left, so the step
    // is at most 2.
    const float way = std::min(scrollSpeed(), position().y + size().height - stage().windowSize().height);
    for (Node* node : {mox, trail, static_cast<Node*>(this)})
        node->setY(node->position().y - way);
}
