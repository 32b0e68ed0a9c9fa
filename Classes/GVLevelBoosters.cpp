/*
 * Takes a booster from the stock to its effect in the level and back again. Picks from the card,
 * the pause screen and the lost screen end in `enableWhenReady`, which begins the booster at once
 * or lets it wait until `canBegin` agrees; `enableBooster` then marks it as paid and calls the
 * matching enable method. Each disable method goes through `boosterEnded`, which clears that mark
 * and the icon. `boosterTimes` runs the durations under the booster's type as key, while
 * `runTimes` keeps the wait and the first second of a hint. What is refused, or replaced while it
 * still waits, returns to the stock.
 */
#include "GVLevel.h"

#include "BoosterDurationEffect.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int purchaseScreenZ = 10000;
constexpr int purchaseScreenTag = 989;
constexpr int graceKey = 100;                   // beside the booster types

void click()
{
    GVSoundManager::getInstance()->playButtonClickSound();
}

void announceStock()
{
    notifications().post("ItemBought", {{"itemID", "1"}});
}

void putBackInStock(GVBoosterType type)
{
    GVStorage::incrementBoosterCountForType(1, type);
    announceStock();
}

}

// How the player comes by them

void GVLevel::levelTutorialViewBoosterSelected(GVBoosterType type)
{
    // The booster leaves the stock as soon as it is picked, before the run begins. Unpicking it,
    // or `returnStartBooster` while it is not yet enabled, gives it back.
    click();
    GVStorage::incrementBoosterCountForType(-1, type);
    isIntroBoosterSelected = true;
    introBoosterType = type;
}

void GVLevel::levelTutorialViewBoosterUnSelected(GVBoosterType type)
{
    click();
    isIntroBoosterSelected = false;
    introBoosterType = BoosterNone;
    GVStorage::incrementBoosterCountForType(1, type);
}

void GVLevel::enableStartBooster()
{
    // Clearing the flag in the same step makes a second call harmless. `introBoosterType` stays as
    // it is, so `startsWith` still answers for it during the run. This path bypasses
    // `addBoosterToLevel`, so nothing that is already on gets disabled.
    if (!std::exchange(isIntroBoosterSelected, false))
        return;
    acceptsBooster(introBoosterType) ? enableWhenReady(introBoosterType) : putBackInStock(introBoosterType);
}

void GVLevel::returnStartBooster()
{
    // Only a booster that was never enabled is refunded; one that has begun, or was already
    // refused, has cleared the flag and just loses its type here.
    if (std::exchange(isIntroBoosterSelected, false))
        GVStorage::incrementBoosterCountForType(1, introBoosterType);
    introBoosterType = BoosterNone;
}

void GVLevel::gamePauseScreenBoosterSelectedWithType(GVBoosterType type)
{
    offerBooster(type);
    click();
}

void GVLevel::offerBooster(GVBoosterType type)
{
    // Without icons the pause screen offers those that are on, too. A second hint or unused shield would add nothing.
    const bool isOnAlready = waiting == type || (type == BoosterHint ? isHintActive : type == BoosterShield && isShieldActive && !isShieldUsed());
    // A decided run wastes whatever comes. A fall that is still open doesn't count as decided, so
    // there the choice is left to `acceptsBooster`, whose base version then takes shield and
    // potion.
    const bool isWasted = isDecided() || (options.boostersSideBySide && isOnAlready);
    if (type == BoosterSkip || (!isWasted && acceptsBooster(type)))
        addBoosterToLevel(type);
    else
        putBackInStock(type);
}

bool GVLevel::acceptsBooster(GVBoosterType type) const
{
    return !isLossOpen() || type == BoosterShield || type == BoosterPotion;
}

void GVLevel::returnBooster(GVBoosterType type)
{
    // The mark is cleared before the booster is disabled, so a second call can't refund it twice.
    // It also means that a returned hint leaves no grace, because `disableQuestion` finds it
    // unpaid.
    if (std::exchange(isPaid[type], false))
        putBackInStock(type);
    disableIfOn(type);
}

void GVLevel::gamePauseScreenBoosterNotAvailableSelectedWithType(GVBoosterType type)
{
    click();
    if (type != BoosterEmpty)
        addBoosterPurchase(type);
}

/// Whatever goes on here goes on from a rescue; only Respawn brings back the life as well.
void GVLevel::gameLostScreenBoosterSelected(GVBoosterType type)
{
    // With a potion, for example, one potion leaves the stock, the run reopens through Respawn
    // without a life being added, and then the potion is enabled. Skip leaves the lost screen and
    // the outcome alone, since it goes straight to the map.
    GVStorage::incrementBoosterCountForType(-1, type);
    if (type == BoosterRespawn)
        LifeManager::getInstance()->incrementLife(1);
    if (type != BoosterSkip) {
        lostScreen->hide();
        // This has to precede the boosters: one that must wait is released only while the outcome
        // is open.
        reopenRun();
        setAtStake(true);
        addBoosterToLevel(BoosterRespawn);
    }
    // The chosen booster follows the rescue because adding it may disable the others; in the
    // reverse order the rescue could end it at once.
    if (type != BoosterRespawn)
        addBoosterToLevel(type);
    click();
}

void GVLevel::gameLostScreenBoosterNotAvailableSelectedWithType(GVBoosterType type)
{
    click();
    if (type == BoosterEmpty)
        return;
    // The lost screen stays deaf underneath the purchase screen until `hideBoosterPurchaseScreen`
    // lets it listen again.
    lostScreen->removeTouchListener();
    addBoosterPurchase(type);
}

void GVLevel::addDelayToRespawnFromLostScreen()
{
    if (!lostScreen)
        return;
    LifeManager::getInstance()->incrementLife(1);
    lostScreen->addTouchListener();
    lostScreen->hide();
}

// Buying one in the level

void GVLevel::shouldShowPurchaseMenu(const Details& details)
{
    const int type = number(details, "itemID");
    if (type == BoosterEmpty)
        notifications().post("ShowPlayButton", {{"itemID", "0"}});
    else
        addBoosterPurchase(static_cast<GVBoosterType>(type));
}

void GVLevel::addBoosterPurchase(GVBoosterType type)
{
    // The screen comes from `getInstance`, so its parent, delegate and booster are set afresh each
    // time it is shown.
    auto* screen = GVBoosterPurchaseScreen::getInstance();
    screen->addToParent(this, purchaseScreenZ);
    screen->setTag(purchaseScreenTag);
    screen->setDelegate(this);
    screen->setLevel(type);
    screen->show();
}

void GVLevel::hideBoosterPurchaseScreen()
{
    logLine("Hide Purchase Screen");
    // A purchase may also be opened from the pause screen, when there is no lost screen or it is
    // hidden; then there is nothing to give touches back to.
    if (lostScreen && lostScreen->isVisible())
        lostScreen->addTouchListener();
}

// What they do in every level

void GVLevel::addBoosterToLevel(GVBoosterType type)
{
    announceStock();
    // Set only while the others are being disabled: `outlasts` is asked about it, and hint and
    // slow motion leave no grace when another booster replaces them. It must be cleared again
    // before the new one begins, or later endings would look like replacements.
    comingBooster = type;
    if (!options.boostersSideBySide)
        disableAllBoosters();
    comingBooster = BoosterNone;
    enableWhenReady(type);
}

void GVLevel::enableWhenReady(GVBoosterType type)
{
    if (type == BoosterRespawn || type == BoosterSkip || canBegin(type))
        return enableBooster(type);
    // There is room for one waiting booster, so an earlier one goes back to the stock before its
    // place is taken.
    returnWaitingBooster();
    waiting = type;
    addBoosterButtonAnimation(type);
    // During an open loss the booster goes on waiting even if `canBegin` would agree. `waiting` is
    // cleared before the booster is enabled, so that a later `returnWaitingBooster` can't refund
    // one that is already at work. Acceptance is asked again because the run has moved on since
    // the first answer.
    runTimes->await(boosterWait, [=, this] { return outcome == Outcome::open && canBegin(type); }, [=, this] {
        waiting = BoosterNone;
        removeBoosterButtonAnimation(type);
        acceptsBooster(type) ? enableBooster(type) : putBackInStock(type);
    });
}

void GVLevel::returnWaitingBooster()
{
    if (waiting == BoosterNone)
        return;
    // Without this the wait could still end and enable a booster that has just been refunded.
    runTimes->stopActions(boosterWait);
    removeBoosterButtonAnimation(waiting);
    putBackInStock(std::exchange(waiting, BoosterNone));
}

/// One that was paid for.
void GVLevel::enableBooster(GVBoosterType type)
{
    // Set before the enable method runs, so that overrides can already rely on it, as `isHintNew`
    // does. Levels that call an enable method directly leave the mark unset, which makes that
    // booster free: it is not refunded.
    isPaid[type] = true;
    switch (type) {
    case BoosterRespawn:
        playMusic();
        enableRespawn();
        break;
    case BoosterRocket:
        enableRocket();
        break;
    case BoosterShield:
        enableShield();
        break;
    case BoosterPotion:
        enablePotion();
        break;
    case BoosterHint:
        // Started ahead of `enableQuestion`, so that the hint already counts as new while the
        // override sets it up.
        runTimes->start(newHint, 1, [] {});
        enableQuestion();
        break;
    case BoosterSkip:
        // When no level follows, the Skip is refunded, but the player still leaves for the map.
        if (GVSingleton::getInstance()->nextLevelId(getLevelType()) != -1)
            GVStorage::openLevelAfter(getLevelType());
        else
            returnBooster(BoosterSkip);
        leaveForMap();
        break;
    case BoosterSlowMo:
        enableSloMo();
        break;
    default:
        break;
    }
}

/// The rocket first: many leave some protection behind, which ends with the potion.
void GVLevel::disableAllBoosters()
{
    // With no booster coming, as at a restart, all five end without `outlasts` being asked.
    // Otherwise a level can let a potion, say, run on beside a coming rocket.
    for (const GVBoosterType type : {BoosterRocket, BoosterShield, BoosterPotion, BoosterHint, BoosterSlowMo})
        if (comingBooster == BoosterNone || !outlasts(type, comingBooster))
            disableIfOn(type);
    returnWaitingBooster();
    removeOpeningHand();
    // A hint that outlasts the coming booster still needs the world held, so the holds stay with
    // it.
    if (!isHintActive)
        resumeEverythingOnScreen();
}

void GVLevel::disableIfOn(GVBoosterType type)
{
    if (type == BoosterRocket && isRocketActive)
        disableRocket();
    else if (type == BoosterShield && isShieldActive)
        disableShield();
    else if (type == BoosterPotion && isPotionActive)
        disablePotion();
    else if (type == BoosterHint && isHintActive)
        disableQuestion();
    else if (type == BoosterSlowMo && isSlowMotionActive)
        disableSloMo();
}

/// The next one of its kind may be free.
void GVLevel::boosterEnded(GVBoosterType type)
{
    isPaid[type] = false;
    removeBoosterButtonAnimation(type);
}

void GVLevel::startBoosterTime(GVBoosterType type)
{
    // Zero or less means no time limit: the booster then lasts until something disables it.
    const float seconds = boosterSeconds(type);
    const auto due = [=, this] { boosterTimeIsUp(type); };
    if (seconds <= 0) {
        boosterTimes->stopActions(type);
    } else if (options.boostersFollowClock) {
        // The start is cut to whole seconds of the level's clock: begun at 12.7, the booster
        // counts from 12. Since the condition reads that clock, the booster lasts longer whenever
        // the clock stands.
        const BoosterDurationEffect effect{.startTime = std::trunc(inGameTopBar->currentTime)};
        boosterTimes->await(type, [=, this] { return effect.exceedDuration(inGameTopBar->currentTime, seconds); }, due);
    } else {
        boosterTimes->start(type, seconds, due);
    }
}

void GVLevel::boosterTimeIsUp(GVBoosterType type)
{
    disableIfOn(type);
}

void GVLevel::enableRespawn()
{
    levelResume();
}

void GVLevel::enableRocket()
{
    isRocketActive = true;
    addBoosterButtonAnimation(BoosterRocket);
    if (hero)
        hero->animateRocket();
}

void GVLevel::disableRocket()
{
    isRocketActive = false;
    boosterEnded(BoosterRocket);
    if (hero)
        hero->stopAnimateRocket();
}

void GVLevel::enableShield()
{
    // A running time under this key is what marks a shield as used, so stopping it turns a used
    // shield into a fresh one.
    boosterTimes->stopActions(BoosterShield);
    isShieldActive = true;
    addBoosterButtonAnimation(BoosterShield);
    if (!std::exchange(shieldShows, true))
        showShield(true);
}

void GVLevel::disableShield()
{
    boosterTimes->stopActions(BoosterShield);
    isShieldActive = false;
    boosterEnded(BoosterShield);
    stopShieldLook();
}

/// Once: the hero is heard when his shield goes.
void GVLevel::stopShieldLook()
{
    // The flag falls before `showShield` is called, so the potion's side no longer counts on the
    // shield's glow; `disablePotion` does the same for the shield.
    if (std::exchange(shieldShows, false))
        showShield(false);
}

void GVLevel::showShield(bool shown)
{
    if (!hero)
        return;
    shown ? hero->animateShield() : hero->stopAnimateShield();
    if (!shown && potionShows)                  // he has one glow for both
        hero->addMoxBackgroundGlow();
}

void GVLevel::boosterShieldUsed(float seconds, ShieldEnding ending)
{
    if (!isShieldActive)
        return;
    if (seconds <= 0)
        return disableShield();
    if (!ending.keepsGlow)
        stopShieldLook();
    if (!ending.keepsIcon)
        removeBoosterButtonAnimation(BoosterShield);
    // The flag stays on until the time is over. If hits at 0 s and 1 s both ask for 2 s, the
    // shield ends at 2 s, because the second finds it already used; only `renews` starts the time
    // again.
    if (ending.renews || !isShieldUsed())
        boosterTimes->start(BoosterShield, seconds, [this] { disableShield(); });
}

bool GVLevel::isShieldUsed() const
{
    return boosterTimes->isRunning(BoosterShield);
}

void GVLevel::enablePotion()
{
    isPotionActive = true;
    addBoosterButtonAnimation(BoosterPotion);
    startBoosterTime(BoosterPotion);
    potionShows = true;
    showPotion(true);
}

void GVLevel::disablePotion()
{
    boosterTimes->stopActions(BoosterPotion);
    isPotionActive = false;
    boosterEnded(BoosterPotion);
    if (std::exchange(potionShows, false))
        showPotion(false);
}

void GVLevel::showPotion(bool shown)
{
    if (!hero)
        return;
    if (shown) {
        options.potionSeconds > 0 ? hero->animatePotion(options.potionSeconds) : hero->addMoxBackgroundGlow();
        return;
    }
    hero->stopAnimatePotion();
    // Stopping the potion takes the shared glow away, so a shield that still shows has to put it
    // back.
    if (shieldShows)
        hero->addMoxBackgroundGlow();
}

void GVLevel::protect(float seconds)
{
    // `potionShows` is left alone, so when this time ends `disablePotion` drops the flag without
    // calling `showPotion`, unless a real potion is showing.
    isPotionActive = true;
    boosterTimes->start(BoosterPotion, seconds, [this] { disablePotion(); });
}

void GVLevel::grantGrace(float seconds)
{
    // The key lies outside the booster types, so no disable method stops a grace. The cast to void
    // gives both branches the same type.
    seconds > 0 ? void(boosterTimes->run(act::wait(seconds), graceKey)) : boosterTimes->stopActions(graceKey);
}

bool GVLevel::hasGrace() const
{
    return boosterTimes->isRunning(graceKey);
}

/// It changes the world's pace in the middle of a move, at both ends.
void GVLevel::enableSloMo()
{
    isSlowMotionActive = true;
    addBoosterButtonAnimation(BoosterSlowMo);
    startBoosterTime(BoosterSlowMo);
    grantGrace(1);
}

void GVLevel::disableSloMo()
{
    // At a restart or when its time is up no booster is coming, so the grace is given; a booster
    // that replaces it gets none from here.
    if (comingBooster == BoosterNone)
        grantGrace(1);
    boosterTimes->stopActions(BoosterSlowMo);
    isSlowMotionActive = false;
    boosterEnded(BoosterSlowMo);
}

void GVLevel::enableQuestion()
{
    isHintActive = true;
    addBoosterButtonAnimation(BoosterHint);
}

/// Who obeys a hint, or watches it to its end, needs a moment to find himself in play again.
void GVLevel::disableQuestion()
{
    // Must come before `boosterEnded`, which clears the paid mark that is read here.
    if (isPaid[BoosterHint] && comingBooster == BoosterNone)
        grantGrace(1);
    isHintActive = false;
    boosterEnded(BoosterHint);
    resumeEverythingOnScreen();
}

bool GVLevel::isHintNew() const
{
    // The countdown alone isn't enough: it may still run when a paid hint has ended early and a
    // free one has followed.
    return isPaid[BoosterHint] && runTimes->isRunning(newHint);
}
