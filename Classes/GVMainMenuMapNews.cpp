/*
 * Turns marks left in GVStorage into things the player sees: new brains pop in, an unlocked level
 * bursts, the hero rides on to his next level. A mark is cleared when it is handled, so its news
 * is shown once. brainAnimationDelay links the animations, as the unlock waits until the brains
 * have had their turn. The bonus level's timed lock is kept here too, started by startBonusLock
 * and then watched by checkBonusLock.
 */
#include "GVMainMenuMap.h"

#include "GVSingleton.h"
#include "GVStorage.h"

// What has changed since the last visit, and what the hero makes of it.

int GVMainMenuMap::heroLevel()
{
    // Places count from 1 and 0 means that none is stored, which gives level 1. Place 3 reads
    // levels[2].
    const int place = GVStorage::getMoxPositionOnMapLevel();
    return place == 0 ? 1 : GVSingleton::getInstance()->levels[place - 1]->getLevelId();
}

// Has to run before anything that waits for brainAnimationDelay: three new brains raise it from
// 0.01 to 0.76 seconds. The mark goes even when the level has no button.
void GVMainMenuMap::checkAnimateRecentBrainsCollection()
{
    brainAnimationDelay = 0.01f;
    const int level = GVStorage::getRecentCollectedBrainsLevel();
    if (level == 0)
        return;
    if (GVMapLevelButton* button = getButtonForLevelID(level))
        brainAnimationDelay = button->animateBrains(brainAnimationDelay);
    GVStorage::setRecentCollectedBrainsLevel(level, false);
}

void GVMainMenuMap::checkAnimateNextLevelUnlock()
{
    const int level = GVStorage::getRecentUnlockedLevel();
    if (level == 0)
        return;
    GVMapLevelButton* button = getButtonForLevelID(level);
    if (button && !GVStorage::isLevelLocked(level))
        button->animateUnlock();
    GVStorage::setRecentUnlockedLevel(level, false);
}

// Borrows the unlock mark to make the hero's own button pop, though nothing new was unlocked.
void GVMainMenuMap::popHeroButton()
{
    GVStorage::setRecentUnlockedLevel(heroLevel(), true);
    after(brainAnimationDelay, &GVMainMenuMap::checkAnimateNextLevelUnlock);
}

// Takes the auto-move mark and stores its level as the hero's place, even for callers that ignore
// the result and just want the mark gone. A level without a button uses up the mark but leaves the
// place alone.
const GVMapLevelButton* GVMainMenuMap::takeNextLevel()
{
    const int level = GVStorage::getAutoMoveToLevel();
    if (level == 0)
        return nullptr;
    GVStorage::setAutoMoveToNextLevel(level, false);
    const auto found = std::find_if(buttons.begin(), buttons.end(), [=](const auto* button) { return button && button->levelId == level; });
    if (found == buttons.end())
        return nullptr;
    GVStorage::setMoxPositionOnMapLevel((*found)->place());
    return *found;
}

void GVMainMenuMap::rideOn()
{
    if (phase == Phase::arriving)
        setPhase(Phase::open);
    // The mark is taken only in the open phase; otherwise it waits, and uncover calls again later.
    // A finger that is dragging the map cancels the ride after the mark is gone.
    const GVMapLevelButton* button = phase == Phase::open ? takeNextLevel() : nullptr;
    if (!button || mapDragged)
        return;
    const int level = button->levelId;

    // A shop's first visit comes first, but for a hero whom the win screen has sent on: he needs to know only one shop.
    const bool knowsShop = GVStorage::isShopActivated() && !GVStorage::getShopIntroPlay();
    const bool knowsLivesShop = GVStorage::isLivesShopActivated() && !GVStorage::getLivesShopIntroPlay();
    const bool isSentOn = GVStorage::getAutoOpenLevel() == level && (knowsShop || knowsLivesShop);
    if (isSentOn)
        GVStorage::setAutoLevelOpen(level, false);
    if (isSentOn || (!GVStorage::getShopIntroPlay() && !GVStorage::getLivesShopIntroPlay()))
        movemoxToLevelButton(button->place(), false);
}

// All levels

bool GVMainMenuMap::checkIfAllLevelsUnlocked() const
{
    return std::none_of(buttons.begin(), buttons.end(), [](const auto* button) {
        return button && button->levelId != bonusLevel && GVStorage::isLevelLocked(button->levelId);
    });
}

// The first call only sets the flag, so the box can come from the second call on.
void GVMainMenuMap::greet()
{
    if (!GVStorage::getShowAllLevelsUnlockGreeting()) {
        GVStorage::setShowAllLevelsUnlockGreeting(true);
    } else if (shopsMayOpen() && checkIfAllLevelsUnlocked()) {
        GVStorage::setBlockViewCongrats(true);
        showBox("Congratulations", "You've unlocked All the levels, New levels Comming Soon.", false);
    }
}

void GVMainMenuMap::checkAndSetNextLevelUnlocked()
{
    const int place = GVStorage::getMoxPositionOnMapLevel();
    const auto& levels = GVSingleton::getInstance()->levels;
    // levels[place] below is the next level, which the last place doesn't have. At place 3,
    // levels[2] is the hero's own level and levels[3] the next.
    if (place == 0 || place == GVSingleton::getInstance()->levelCount())
        return;
    const int level = levels[place - 1]->getLevelId();
    if (GVStorage::getNumCoinsForLevel(level) == 0 || !GVStorage::isLevelLocked(levels[place]->getLevelId()))
        return;
    GVStorage::setMoxPositionOnMapLevel(place + 1);
    GVStorage::unlockNextLevel(level);
}

// The bonus level's lock

void GVMainMenuMap::startBonusLock()
{
    // A start time of 0 means that the lock has never run: it begins now, with the level closed.
    if (GVStorage::getBonusLevelLockStartTime() == 0) {
        GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
        GVStorage::setLevelLock(bonusLevel, true);
    } else if (GVStorage::getElapsedTimeSinceBonusLevelLock() > GVStorage::bonusLevelLockSeconds) {
        GVStorage::setLevelLock(bonusLevel, false);
    }
    isBonusLocked = GVStorage::isLevelLocked(bonusLevel);
    // The game has ended in its film or in its run: the way on doesn't wait with it for hours.
    const int levelBehind = GVSingleton::getInstance()->nextLevelId(bonusLevel);
    if (isBonusLocked && GVMapLevelButton::isBonusLevelEarned() && GVStorage::isLevelLocked(levelBehind))
        GVStorage::unlockNextLevel(bonusLevel);
}

// Runs at each update, so the flag is asked first and the stored time is read only while a lock is
// known. Clearing the flag makes the opening happen once.
void GVMainMenuMap::checkBonusLock()
{
    if (!isBonusLocked || GVStorage::getElapsedTimeSinceBonusLevelLock() <= GVStorage::bonusLevelLockSeconds)
        return;
    isBonusLocked = false;
    // An open countdown box has been faster.
    if (!GVStorage::isLevelLocked(bonusLevel))
        return;
    GVStorage::setLevelLock(bonusLevel, false);
    GVStorage::setRecentUnlockedLevel(bonusLevel, true);
    after(brainAnimationDelay, &GVMainMenuMap::checkAnimateNextLevelUnlock);
}

void GVMainMenuMap::tapClosedBonusLevel()
{
    if (GVStorage::isLevelLocked(bonusLevel)) {
        const double rest = GVStorage::bonusLevelLockSeconds - GVStorage::getElapsedTimeSinceBonusLevelLock();
        showBox("You Can Play Next", GVSingleton::getTimeStringFromSecondsModified(static_cast<int>(rest)), true);
    } else {
        showBox("Bonus Level Locked", "First Win Collecting Drops Level", false);
    }
    // When the box is answered, boxAnswered starts the unlock animation, and this mark makes it
    // pop the hero's button.
    GVStorage::setRecentUnlockedLevel(heroLevel(), true);
}
