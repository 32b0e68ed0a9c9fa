/*
 * Builds a level's button from what GVStorage says at that moment, and plays its animations later.
 * init fixes the size first, because the picture and the brain slots are scaled from it, and the
 * labels in turn from the scaled picture. An ordinary locked level gets its picture alone, without
 * number or slots. New brains are built at scale 0 and stay unseen until animateBrains lets them
 * grow.
 */
#include "GVMapLevelButton.h"

#include "GVSingleton.h"
#include "GVStorage.h"
#include "actors/BrainsCommon.h"

namespace {

constexpr const char* greenPicture = "MenuMap-GreenButton.png";
constexpr int coinsForStar = 100;
constexpr float brainShare = 0.9f;              ///< of its slot's width

// The bonus level's brain, in widths of the picture
constexpr float openBrain = 12;
constexpr float lockedBrain = 20;

}

bool GVMapLevelButton::init(int place, int level)
{
    const float side = 0.1f * stage().windowSize().width;
    levelId = level;
    setTag(place);
    setSize({side, side});
    addPicture();
    if (levelId != bonusLevel && !GVStorage::isLevelLocked(levelId)) {
        addLabels();
        addBrainSlots();
    }
    return true;
}

bool GVMapLevelButton::isBonusLevelEarned()
{
    return !GVStorage::isLevelLocked(1) && GVStorage::getNumCoinsForLevel(1) > 0;
}

bool GVMapLevelButton::isGreen() const
{
    const bool isOpen = !GVStorage::isLevelLocked(levelId);
    if (levelId == bonusLevel)
        return isOpen && isBonusLevelEarned();
    // An ordinary level with 100 coins or more stays green even while it is locked.
    return isOpen || GVStorage::getNumCoinsForLevel(levelId) >= coinsForStar;
}

void GVMapLevelButton::addPicture()
{
    picture = GVSingleton::createCenteredSprite(isGreen() ? greenPicture : "MenuMap-GrayButton.png");
    const Size full = picture->size();
    if (levelId != bonusLevel && GVStorage::getNumCoinsForLevel(levelId) >= coinsForStar) {
        Sprite* star = GVSingleton::createCenteredSprite("MenuMap-LevelStar.png");
        star->setPosition(0.8f * full.width, 0.2f * full.height);
        star->setScale(0.4f * full.width / star->size().width);
        picture->add(star);
    }
    if (levelId == bonusLevel && isBonusLevelEarned()) {
        bonusBrain = BrainsCommon::create();
        bonusBrain->setupInitialScale((isGreen() ? openBrain : lockedBrain) * full.width);
        bonusBrain->setPosition(0.5f * full.width, 0.55f * full.height);
        if (isGreen())
            bonusBrain->animateBrainIdle();
        picture->add(bonusBrain);
    }
    // The star and the brain are laid out in the picture's full size and shrink with it here. In a
    // window 640 wide the button is 64 high and the picture about 43.5.
    picture->setScale(0.68f * size().height / full.height);
    add(picture);
}

void GVMapLevelButton::addLabels()
{
    const Size shown = picture->boundingBox().size();
    // The larger black number is added first and the smaller light one after it, which gives the
    // light one a dark edge.
    const struct { float fontShare, boxShare; Color color; } layers[] = {{0.45f, 0.55f, black}, {0.4f, 0.5f, {255, 243, 188}}};
    for (const auto& [fontShare, boxShare, color] : layers) {
        Label* label = GVSingleton::createAppLabel(std::to_string(levelId), fontShare * shown.width);
        label->setBox(boxShare * shown.width, boxShare * shown.height);
        label->setColor(color);
        const Size box = label->boundingBox().size();
        label->setPosition(-0.5f * box.width, -0.3f * box.height);
        add(label);
    }
}

void GVMapLevelButton::addBrainSlots()
{
    const bool isWon = GVStorage::getNumCoinsForLevel(levelId) > 0;
    // The mark must still be set when the buttons are built. checkAnimateRecentBrainsCollection
    // clears it, and brains built after that stand at full size at once.
    const bool areNew = GVStorage::getRecentCollectedBrainsLevel() == levelId;
    int found = GVStorage::getNumBrainsForLevel(levelId);
    // They fan out above the button.
    for (const float degrees : {-62, 0, 62}) {
        Sprite* slot = GVSingleton::createCenteredSprite(isWon ? "MenuMap-BrainGreen.png" : "MenuMap-BrainGray.png");
        const Size full = slot->size();
        slot->setOpacity(204);
        slot->setScale(0.38f * size().height / full.height);
        // The pivot lies one slot height below the slot's lower edge, so turning by -62, 0 and 62
        // degrees spreads the three along an arc.
        slot->setAnchor(0.5f, -1);
        slot->setRotation(degrees);
        add(slot);
        // Counts down over the slots from the left: with 2 found, the first two get a brain and
        // the third stays empty.
        if (found-- <= 0)
            continue;
        Sprite* brain = GVSingleton::createCenteredSprite("brains.png");
        brain->setPosition(full.width / 2, full.height / 2);
        brain->setScale(areNew ? 0 : brainShare * full.width / brain->size().width);
        slot->add(brain);
        brains.push_back(brain);
    }
}

bool GVMapLevelButton::isHit(Vec2 point) const
{
    // The whole square counts, which is larger than the visible picture and makes small buttons
    // easier to hit.
    return Rect(position() - Vec2{size().width, size().height} / 2, size()).contains(point);
}

// A brain overshoots to 1.25 of its size in 0.25 seconds and settles in 0.15, while the next one
// already begins. From a delay of 0.01 two brains start at 0.01 and 0.26, and 0.51 is returned.
float GVMapLevelButton::animateBrains(float delay)
{
    for (Sprite* brain : brains) {
        const float full = brainShare * brain->parent()->size().width / brain->size().width;
        brain->run(act::sequence(act::wait(delay), act::scaleTo(0.25f, 1.25f * full), act::scaleTo(0.15f, full)));
        delay += 0.25f;
    }
    return delay;
}

// Also plays for buttons that have long been open, as popHeroButton uses it for the hero's level.
void GVMapLevelButton::animateUnlock()
{
    // isGreen implies that the bonus level is earned, the condition under which addPicture makes
    // bonusBrain. The button must therefore have been built after that first win.
    if (levelId == bonusLevel && isGreen()) {
        picture->setPicture(greenPicture);
        bonusBrain->setupInitialScale(openBrain * picture->size().width);
        bonusBrain->animateBrainIdle();
    }
    Sprite* burst = GVSingleton::createCenteredSprite(levelId == bonusLevel ? "MenuMap-LevelUnlockPink.png" : "MenuMap-LevelUnlock.png");
    burst->setScale(2 * size().height / burst->size().height);
    // The burst shrinks to nothing in 1.5 seconds and then takes itself off the button, so
    // repeated calls leave none behind.
    burst->run(act::sequence(act::together(act::rotateBy(1.5f, 180), act::scaleTo(1.5f, 0)), act::removeSelf()));
    add(burst, -1);
    run(act::sequence(act::wait(0.25f), act::scaleTo(0.3f, 1.2f), act::scaleTo(0.3f, 1)));
}

void GVMapLevelButton::hideUnderBlur()
{
    picture->setPicture("MenuMap-TransparentButton.png");
    setVisible(false);
}
