#include "GVLevel.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int iconZ = 199;
constexpr int purchaseScreenZ = 10000;
constexpr int purchaseScreenTag = 989;
constexpr float boosterSeconds = 10;
constexpr int meterBarTag = 9888989;
constexpr int meterActionTag = 8889999;
constexpr const char* meterName = "BoosterMeter";

/// Tags of the icons by booster type.
constexpr int iconTags[] = {0, 8889989, 8888989, 8898889, 8889889, 8988898, 8899898, 9888889};

void click()
{
    GVSoundManager::getInstance()->playButtonClickSound();
}

}

// How the player comes by them

void GVLevel::levelTutorialViewBoosterSelected(GVBoosterType type)
{
    click();
    GVStorage::incrementBoosterCountForType(-1, type);
    isIntroBoosterSelected = true;
    introBoosterType = type;
}

void GVLevel::levelTutorialViewBoosterUnSelected(GVBoosterType type)
{
    click();
    isIntroBoosterSelected = false;
    GVStorage::incrementBoosterCountForType(1, type);
}

void GVLevel::gamePauseScreenBoosterSelectedWithType(GVBoosterType type)
{
    addBoosterToLevel(type);
    click();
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
    GVStorage::incrementBoosterCountForType(-1, type);
    if (type == BoosterRespawn)
        LifeManager::getInstance()->incrementLife(1);
    if (type != BoosterSkip) {
        lostScreen->hide();
        reopenRun();
        addBoosterToLevel(BoosterRespawn);
    }
    if (type != BoosterRespawn)
        addBoosterToLevel(type);
    click();
}

void GVLevel::gameLostScreenBoosterNotAvailableSelectedWithType(GVBoosterType type)
{
    click();
    if (type == BoosterEmpty)
        return;
    lostScreen->removeTouchListener();
    addBoosterPurchase(type);
}

void GVLevel::addDelayToRespawnFromLostScreen()
{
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
    if (lostScreen && lostScreen->isVisible())
        lostScreen->addTouchListener();
}

// What they do in every level

void GVLevel::addBoosterToLevel(GVBoosterType type)
{
    notifications().post("ItemBought", {{"itemID", "1"}});
    disableAllBoosters();
    enableBooster(type);
}

void GVLevel::enableBooster(GVBoosterType type)
{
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
        enableQuestion();
        break;
    case BoosterSkip:
        if (GVSingleton::getInstance()->nextLevelId(getLevelType()) != -1)
            GVStorage::openLevelAfter(getLevelType());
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
    if (isRocketActive)
        disableRocket();
    if (isShieldActive)
        disableShield();
    if (isPotionActive)
        disablePotion();
    if (isHintActive)
        disableQuestion();
    if (isSlowMotionActive)
        disableSloMo();
    resumeEverythingOnScreen();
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
    removeBoosterButtonAnimation(BoosterRocket);
    if (hero)
        hero->stopAnimateRocket();
}

void GVLevel::enableShield()
{
    isShieldActive = true;
    addBoosterButtonAnimation(BoosterShield);
    shieldShows = true;
    if (hero)
        hero->animateShield();
}

void GVLevel::disableShield()
{
    cancel(&GVLevel::disableShield);
    isShieldActive = false;
    removeBoosterButtonAnimation(BoosterShield);
    stopShieldLook();
}

void GVLevel::stopShieldLook()
{
    // The hero is heard when his shield goes: once.
    if (std::exchange(shieldShows, false) && hero)
        hero->stopAnimateShield();
}

void GVLevel::boosterShieldUsed(float seconds)
{
    stopShieldLook();
    if (seconds <= 0)
        disableShield();
    else if (!isScheduled(&GVLevel::disableShield))
        after(seconds, &GVLevel::disableShield);
}

void GVLevel::enablePotion()
{
    addBoosterButtonAnimation(BoosterPotion);
    protect(boosterSeconds);
    if (hero)
        hero->animatePotion(boosterSeconds);
}

void GVLevel::disablePotion()
{
    cancel(&GVLevel::disablePotion);
    isPotionActive = false;
    removeBoosterButtonAnimation(BoosterPotion);
    if (hero)
        hero->stopAnimatePotion();
}

void GVLevel::protect(float seconds)
{
    isPotionActive = true;
    cancel(&GVLevel::disablePotion);
    after(seconds, &GVLevel::disablePotion);
}

void GVLevel::enableSloMo()
{
    isSlowMotionActive = true;
    addBoosterButtonAnimation(BoosterSlowMo);
    after(boosterSeconds, &GVLevel::disableSloMo);
}

void GVLevel::disableSloMo()
{
    cancel(&GVLevel::disableSloMo);
    isSlowMotionActive = false;
    removeBoosterButtonAnimation(BoosterSlowMo);
}

void GVLevel::enableQuestion()
{
    isHintActive = true;
    addBoosterButtonAnimation(BoosterHint);
}

void GVLevel::disableQuestion()
{
    isHintActive = false;
    removeBoosterButtonAnimation(BoosterHint);
}

// The icons of boosters at work

void GVLevel::addBoosterButtonAnimation(GVBoosterType type)
{
    if (!pauseScreen || type < BoosterRocket || type > BoosterSlowMo || type == BoosterSkip)
        return;
    pauseScreen->disableBoosterButton(type);
    removeChild(iconTags[type]);
    if (type == BoosterHint)
        return;

    float shownWidth = 0;
    for (const Node* child : children())
        if (std::find(std::begin(iconTags) + 1, std::end(iconTags), child->tag()) != std::end(iconTags))
            shownWidth += child->boundingBox().width;

    const bool isTimed = type == BoosterPotion || type == BoosterSlowMo;
    Node* icon = isTimed ? createMeter(type) : createRing(type);
    const Size window = stage().windowSize();
    icon->setScale(0.1f * window.width / icon->size().width);
    const Size size = icon->boundingBox().size();
    const float share = isTimed ? 0.6f : 0.525f;
    icon->setPosition(window.width - share * size.width - shownWidth, share * size.height);
    add(icon, iconZ, iconTags[type]);
    if (isTimed)
        setPotionProgress(0, boosterSeconds);
}

void GVLevel::removeBoosterButtonAnimation(GVBoosterType type)
{
    if (!pauseScreen || type < BoosterRespawn || type > BoosterSlowMo)
        return;
    removeChild(iconTags[type]);
    pauseScreen->enableBoosterButton(type);
}

namespace {

void addIconPicture(Node* icon, GVBoosterType type)
{
    Sprite* picture = GVSingleton::createCenteredSprite(GVSingleton::getImageNameForBoosterType(type));
    picture->setScale(0.6f * icon->size().width / picture->size().width);
    icon->add(picture);
}

}

Node* GVLevel::createMeter(GVBoosterType type)
{
    Node* icon = Node::create();
    icon->setName(meterName);
    auto* bar = ProgressMeter::create(GVSingleton::createCenteredSprite("BoosterMeterBar.png"));
    bar->setKind(ProgressMeter::Kind::bar);
    bar->setMidpoint({0.5f, 0.5f});
    bar->setChangeRate({1, 0});
    bar->setPercent(100);
    icon->setSize(bar->size());
    icon->add(bar, 0, meterBarTag);
    icon->add(GVSingleton::createCenteredSprite("BoosterMeterBG.png"), -1);
    addIconPicture(icon, type);
    return icon;
}

Node* GVLevel::createRing(GVBoosterType type)
{
    Node* icon = Node::create();
    Sprite* ring = GVSingleton::createCenteredSprite("ForceField0.png");
    icon->setSize(ring->size());
    icon->add(ring);
    addIconPicture(icon, type);
    ring->setScale(1.15f);
    ring->run(act::forever(act::frames({"ForceField1.png", "ForceField2.png", "ForceField3.png", "ForceField4.png"}, 0.3f)));
    return icon;
}

void GVLevel::setPotionProgress(float percent, float duration)
{
    // The meter added last: the one that has just started.
    Node* meter = nullptr;
    for (Node* child : children())
        if (child->name() == meterName)
            meter = child;
    auto* bar = meter ? meter->child<ProgressMeter>(meterBarTag) : nullptr;
    if (!bar)
        return;
    bar->stopActions(meterActionTag);
    meter->stopActions(meterActionTag);

    const float scale = meter->scale();
    meter->run(act::sequence(act::wait(7.5f), act::scaleTo(0.5f, 1.2f * scale), act::scaleTo(0.5f, scale)), meterActionTag);
    bar->setColor({255, 215, 0});
    bar->run(act::together(act::progress(duration, bar->percent(), percent),
                           act::sequence(act::tintTo(5, {255, 165, 0}), act::tintTo(2.5f, {255, 127, 80}), act::tintTo(2.5f, {255, 69, 0}))),
             meterActionTag);
}
