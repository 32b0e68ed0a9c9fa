/*
 * Shows the stored number of lives as bright and dim icons and plays the effects for a life won or
 * lost. `refreshNumberOfLives` sets the icons and, if the shared `lifeGained` flag is up, animates
 * the newest life. `playLostLifeAnimation` reads the same store, so the life must be taken off
 * before it is called. The effects are extra children with tags, by which they are found and
 * removed.
 */
#include "CustomSprites/GVLivesRow.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int fewestIcons = 5;
constexpr int fadeInTag = 1;

struct Place { int z, tag; };
constexpr Place gainedGlow{10, 23827};
constexpr Place lostGlow{10000, 23476};
constexpr Place lostParticles{10001, 3453};

}

GVLivesRow* GVLivesRow::create(const Rect& rect)
{
    auto* row = make<GVLivesRow>();
    if (!row)
        return nullptr;
    row->setRect(rect);
    row->hasRoundedBackground = true;
    row->initialize();
    return row;
}

void GVLivesRow::initialize()
{
    GVSpriteContainerView::initialize();
    // A maximum of 3 still gives five icons, and one above `mostLives` is cut to it. `mostLives`
    // must not be below `fewestIcons`, or the clamp is undefined.
    const int count = std::clamp(GVStorage::getMaxPossibleLives(), fewestIcons, LifeManager::mostLives);
    for (int i = 0; i < count; ++i) {
        lifeIcons.push_back(GVSingleton::createSpriteLive());
        addItem(lifeIcons.back());
    }
}

void GVLivesRow::refreshNumberOfLives()
{
    const int lives = GVStorage::getTotalRemainingLives();
    const int count = static_cast<int>(lifeIcons.size());
    // With 3 lives and 5 icons, the first three get 255 and the other two 100. A life still fading
    // in is left alone, as full opacity would cut its fade short.
    for (int i = 0; i < count; ++i)
        if (i >= lives || !lifeIcons[i]->isRunning(fadeInTag))
            lifeIcons[i]->setOpacity(i < lives ? 255 : 100);
    // The exchange clears the flag even when the count has no icon to animate, so a gain is played
    // at most once.
    if (std::exchange(GVSingleton::getInstance()->lifeGained, false) && lives >= 1 && lives <= count)
        playAnimation(lifeIcons[lives - 1]);
}

void GVLivesRow::playLostLifeAnimation()
{
    const int lives = GVStorage::getTotalRemainingLives();
    if (lives < 0 || lives >= static_cast<int>(lifeIcons.size()))
        return;
    // Icons count from zero, so after a drop from 4 lives to 3, index 3 is the icon that has just
    // gone out. With a full row there is none, and the test above returns.
    const Sprite* icon = lifeIcons[lives];
    Sprite* glow = GVSingleton::createCenteredSprite("IconLive.png");
    glow->setScale(icon->scaleX(), icon->scaleY());
    glow->setPosition(icon->boundingBox().center());
    add(glow, lostGlow.z, lostGlow.tag);

    const auto burst = [this, place = glow->position()] {
        if (Particles* particles = Particles::create("brain_take_5.plist")) {
            particles->setPosition(place + Vec2{10, 0});
            add(particles, lostParticles.z, lostParticles.tag);
        }
    };
    // The last stage lasts 0.9 seconds although the glow is gone after 0.7, which gives the sparks
    // a little longer before both are removed.
    glow->run(act::sequence(
        act::scaleBy(0.5f, 2.4f),
        act::together(act::fadeTo(0.7f, 150), act::scaleTo(0.7f, icon->scaleY() / 2)),
        act::together(act::scaleTo(0.7f, 0), act::call(burst), act::wait(0.9f)),
        act::call([this] { resetLifePosition(); })));
}

void GVLivesRow::resetLifePosition()
{
    removeChild(lostParticles.tag);
    removeChild(lostGlow.tag);
    logLine("Position reset!");
}

void GVLivesRow::playAnimation(Node* icon)
{
    const Rect box = icon->boundingBox();
    Sprite* glow = GVSingleton::createSpriteWithImageName("IconLive_glowing.png");
    glow->setScale(icon->scaleX(), icon->scaleY());
    glow->setPosition(box.x - box.width / 4, box.y - box.height / 4);
    add(glow, gainedGlow.z, gainedGlow.tag);

    Action* bounce = act::sequence(act::easeBounceIn(act::moveBy(1, {0, 20})), act::wait(0.25f),
                                   act::easeBounceOut(act::moveBy(1, {0, -20})), act::wait(0.25f));
    if (newLifeJumps) {
        // An action runs on one node only, so the icon gets a copy and the glow the original; both
        // then move in step.
        icon->run(bounce->copy());
    } else {
        icon->setOpacity(50);
        // The tag lets `refreshNumberOfLives` recognise this fade and leave it alone.
        icon->run(act::fadeIn(2), fadeInTag);
    }
    const auto sound = [] { GVSoundManager::getInstance()->playBrainCollectedSound(); };
    glow->run(act::sequence(act::together(act::call(sound), bounce), act::wait(0.25f), act::removeSelf()));
    logLine("animation played");
}

void GVLivesRow::stopAnimations()
{
    for (const Place& place : {gainedGlow, lostParticles, lostGlow})
        removeChild(place.tag);
    for (Sprite* icon : lifeIcons)
        icon->stopActions();
    // A jump stopped halfway leaves its icon off its place, so the layout comes after the
    // stopping.
    updateFrames();
}
