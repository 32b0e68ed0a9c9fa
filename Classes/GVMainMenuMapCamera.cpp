/*
 * Scrolls the level map with a finger and keeps the view and the music in step with the ride.
 * Touches move cameraTarget, and the follow action started in addCamera brings the map node after
 * it. A release leaves a speed and a direction, which coast spends from update, step by step. The
 * height of the ride among the area layers decides which theme plays.
 */
#include "GVMainMenuMap.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

// The finger that scrolls the map, the camera, and what changes from area to area.

namespace {

// Applied once a step in coast, whatever the step's length: after 14 steps just under half of the
// speed is left.
constexpr float slowDown = 0.95f;               ///< a step
constexpr float leastSpeed = 10;                ///< points a second
constexpr float mostSpeed = 10;                 ///< window heights a second

// Indexed by area, so it needs an entry for each of the areaCount areas.
constexpr const char* areaMusic[] = {
    "Common-BGM-sample2.mp3",
    "Common-BGM-spookie.mp3",
    "Common-BGM-misc3.mp3",
    "Common-BGM-sample3.mp3",
    "Common-BGM-sample2.mp3",
};

}

void GVMainMenuMap::update(float seconds)
{
    LifeManager::getInstance()->runTiming(seconds);
    if (std::exchange(GVSingleton::getInstance()->maxLivesChanged, false)) {
        menuTopBar->resetTopBar();
        logLine("top bar has been reset");
    }
    // The opposite of the map's own y holds the layer still on the screen: with the map at -300 it
    // goes to 300.
    hudLayer->setY(-position().y);
    if (coasting)
        coast(seconds);
    setThemeAccordingToArea();
    if (phase == Phase::riding)
        followRide();
    checkBonusLock();
}

// Touches

void GVMainMenuMap::enableTouch()
{
    auto* touches = TouchListener::create();
    touches->swallows = true;
    touches->began = [this](const Touch& touch) { return onTouchBegan(touch); };
    touches->moved = [this](const Touch& touch) { onTouchMoved(touch); };
    touches->ended = [this](const Touch& touch) { onTouchEnded(touch); };
    input().add(touches, this);
}

// touchConsumedIn is the step in which uncover or the add-life button last ran. A touch in that
// same step is refused, so that the tap which closed a screen doesn't also pick a level beneath
// it.
bool GVMainMenuMap::takesTouches() const
{
    return phase == Phase::open && touchConsumedIn != stage().stepCount() && !isShopTutorialDue() && !isLivesShopTutorialDue();
}

bool GVMainMenuMap::onTouchBegan(const Touch& touch)
{
    if (!takesTouches())
        return false;
    if (videoButton->boundingBox().contains(hudLayer->pointFromWorld(touch.location))) {
        topNavBarBottomLeftButtonSelected();
        return false;
    }
    finger = touch.finger;
    mapDragged = coasting = false;
    scrollDirection = 0;
    touchStartLocation = lastTouchLocation = touch.location;
    touchStartStep = stage().stepCount();
    return true;
}

void GVMainMenuMap::onTouchMoved(const Touch& touch)
{
    const float distance = touch.location.y - lastTouchLocation.y;
    if (touch.finger != finger || distance == 0 || !takesTouches())
        return;
    mapDragged = true;
    const float before = cameraTarget->position().y;
    pointCameraAt(before - distance);
    // A finger that pushes past the end has to come back before the map moves again.
    if (cameraTarget->position().y == before)
        return;
    const int direction = distance > 0 ? 1 : -1;
    // On a turn the measurement starts anew, so the release speed counts just the last stretch in
    // one direction.
    if (direction == -scrollDirection) {
        touchStartLocation = touch.location;
        touchStartStep = stage().stepCount();
    }
    scrollDirection = direction;
    lastTouchLocation = touch.location;
}

void GVMainMenuMap::onTouchEnded(const Touch& touch)
{
    if (touch.finger != finger)
        return;
    // Cleared before the check below, so that a refused release leaves no drag behind to hold up
    // rideOn.
    const bool wasDragged = std::exchange(mapDragged, false);
    if (!takesTouches())
        return;
    if (!wasDragged) {
        tapLevel(pointFromWorld(touch.location));
        return;
    }
    const float seconds = (stage().stepCount() - touchStartStep) * Stage::stepTime;
    const float distance = touchStartLocation.distance(touch.location);
    // 300 points in 0.25 seconds give 1200 points a second. At least one step is counted, which
    // keeps a release within the starting step from dividing by zero.
    scrollSpeed = std::min(distance / std::max(seconds, Stage::stepTime), mostSpeed * size().height);
    coasting = true;
}

// Camera

void GVMainMenuMap::addCamera()
{
    cameraTarget = Node::create();
    cameraTarget->setX(size().width / 2);
    add(cameraTarget);
    adjustCameraPosition();
    setPosition(0, -cameraBottomY());
    run(act::follow(cameraTarget, {0, 0, size().width, mapHeight}));
    startUpdate();
}

// Keeps the window inside the map: with a map of 5000 and a window of 1000, 200 becomes 500 and
// 4900 becomes 4500.
void GVMainMenuMap::pointCameraAt(float y)
{
    const float half = size().height / 2;
    cameraTarget->setY(std::max(std::min(y, mapHeight - half), half));
}

void GVMainMenuMap::followRide()
{
    if (!GVStorage::getLivesShopIntroPlay() && !GVStorage::getShopIntroPlay())
        adjustCameraPosition();
}

void GVMainMenuMap::coast(float seconds)
{
    const float wanted = cameraTarget->position().y - scrollSpeed * seconds * scrollDirection;
    pointCameraAt(wanted);
    scrollSpeed *= slowDown;
    // pointCameraAt stores a height within the range unchanged, so a difference means that the
    // map's end was reached, and the glide stops there.
    coasting = cameraTarget->position().y == wanted && scrollSpeed > leastSpeed;
}

// Areas

int GVMainMenuMap::areaOfRide() const
{
    const float y = moxRide->position().y;
    for (int i = 0; i < areaCount; ++i) {
        const float bottom = areas[i].layer->position().y;
        if (areas[i].map && y > bottom && y < bottom + areas[i].map->boundingBox().height)
            return i;
    }
    // Also the answer for a ride exactly on a border, as both comparisons are strict. The theme
    // then stays as it was.
    return -1;
}

void GVMainMenuMap::setThemeAccordingToArea()
{
    const int area = areaOfRide();
    if (area < 0 || area == currentArea)
        return;
    currentArea = area;
    GVSoundManager::getInstance()->playBackground(areaMusic[area]);
    moxRide->adjustMoxRide(area, isAshore());
}

std::string GVMainMenuMap::ownMusic() const
{
    const int area = areaOfRide();
    return area < 0 ? "" : areaMusic[area];
}
