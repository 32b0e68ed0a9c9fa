/*
 * Finds the button under a tap, brings the hero there and opens the level. movemoxToLevelButton
 * builds one sequence of single steps or a flight, which closes with endRide. That either opens
 * the map again or goes on to the life screen or the loading card, and from the card to startLevel
 * and enterLevel. moxRidePosition is the place reached so far, and selectedLevelId carries the
 * level over to the delayed calls.
 */
#include "GVMainMenuMap.h"

#include "CustomSprites/GVLevelTutorialView.h"
#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"

// From the tap on a level to its scene.

namespace {

constexpr float stepSeconds = 1;
constexpr int flightDistance = 6;               ///< levels; nearer ones he reaches one by one

// Where the river ends he goes ashore.
constexpr int lastRaftLevel = 11;
constexpr int firstLandLevel = 12;
constexpr int lastWalkLevel = 13;

}

void GVMainMenuMap::tapLevel(Vec2 point)
{
    // The point is in the map's space and a button's position in its layer's, so the layer's
    // position comes off first.
    const auto isHit = [&](const auto* button) { return button && button->isHit(point - button->parent()->position()); };
    const auto hit = std::find_if(buttons.begin(), buttons.end(), isHit);
    if (hit == buttons.end())
        return;
    const int level = (*hit)->levelId;
    const bool isBonus = level == bonusLevel;
    // The bonus level is closed by its timer or by not being earned yet, and both get a box. A tap
    // on another locked level does nothing.
    if (isBonus && (GVStorage::isLevelLocked(level) || !GVMapLevelButton::isBonusLevelEarned()))
        tapClosedBonusLevel();
    else if (!GVStorage::isLevelLocked(level))
        movemoxToLevelButton((*hit)->place(), true);
}

// The ride

void GVMainMenuMap::movemoxToLevelButton(int place, bool open)
{
    setPhase(Phase::riding);
    takeNextLevel();                            // the player's own choice comes first
    adjustCameraPosition();
    selectedLevelId = GVSingleton::getInstance()->levels[place - 1]->getLevelId();

    Action* end = act::call([=, this] { endRide(place, open); });
    const int distance = std::abs(moxRidePosition - place);
    if (distance < flightDistance) {
        // One action serves for the whole way, because moveOneStep reads moxRidePosition anew at
        // each repeat. From place 3 to 8 it runs five times; from 3 to 9 the distance is 6 and he
        // flies.
        Action* step = act::sequence(act::call([=, this] { moveOneStep(place); }), act::wait(stepSeconds));
        run(act::sequence(act::repeat(step, distance), end));
        return;
    }
    moxRide->takeOff();
    run(act::sequence(act::wait(stepSeconds), act::call([=, this] { moveMoxToPosition(place, stepSeconds); }), act::wait(stepSeconds), end));
}

// Must not be called at the target itself, where it would count upward and go one place too far.
// The repeat count in movemoxToLevelButton sees to that.
void GVMainMenuMap::moveOneStep(int target)
{
    const int from = moxRidePosition;
    const int next = from > target ? from - 1 : from + 1;
    if (from == lastRaftLevel && next == firstLandLevel) {
        // The jump and the move share the step's time, half each, so the sequence outside can keep
        // waiting a full step.
        moxRide->jumpAshore(stepSeconds / 2, [=, this] { moveMoxToPosition(next, stepSeconds / 2); });
        return;
    }
    if (from == firstLandLevel && next == lastRaftLevel)
        moxRide->board();
    else if (std::min(from, next) == firstLandLevel && std::max(from, next) == lastWalkLevel)
        moxRide->walk();
    moveMoxToPosition(next, stepSeconds);
}

void GVMainMenuMap::moveMoxToPosition(int place, float seconds)
{
    const GVMapLevelButton* button = buttonAt(place);
    if (!button)
        return;
    const Vec2 target = placeOnMap(button);
    moxRide->face(target.x < moxRide->position().x);
    moxRide->stopActions();
    moxRide->run(act::moveTo(seconds, target));
    // Set as the move begins, not on arrival, so isAshore already answers for the target.
    moxRidePosition = place;
}

bool GVMainMenuMap::isAshore() const
{
    return moxRidePosition >= firstLandLevel;
}

void GVMainMenuMap::endRide(int place, bool open)
{
    // His last move is a step or two behind, which in flight is a long way.
    moxRide->stopActions();
    if (const GVMapLevelButton* button = buttonAt(place))
        moxRide->setPosition(placeOnMap(button));
    followRide();
    // Puts the map in place at once instead of leaving it to the follow action.
    setY(-cameraBottomY());

    moxRide->stopWalking();
    moxRide->land();
    moxRide->adjustMoxRide(currentArea, isAshore());
    if (!open) {
        setPhase(Phase::open);
        return;
    }
    // Stored here for a ride the player chose; for one from rideOn, takeNextLevel has already done
    // it.
    GVStorage::setMoxPositionOnMapLevel(place);
    if (GVStorage::getTotalRemainingLives() <= 0) {
        addLifeScreen();
        return;
    }
    GVSoundManager::getInstance()->playButtonClickSound();
    showLoadingCard();
    after(loadingTime, &GVMainMenuMap::startLevel);
}

// The level

void GVMainMenuMap::startLevel()
{
    if (selectedLevelId == bonusLevel) {
        // The lock starts anew on entering the level, not on winning it.
        GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
        GVStorage::setLevelLock(selectedLevelId, true);
        if (!GVStorage::getBonusVideoPlayed()) {
            GVSceneManager::playBonusVideo(false);
            return;
        }
    }
    enterLevel();
}

void GVMainMenuMap::enterLevel()
{
    GVSceneManager::goToGameScene(selectedLevelId);
    // Only when there is no such scene is the map still here by then.
    after(0.1f, &GVMainMenuMap::closeLoadingCard);
}

void GVMainMenuMap::closeLoadingCard()
{
    GVLevelTutorialView::getInstance(nullptr, false, false)->hide();
    uncover();
}
