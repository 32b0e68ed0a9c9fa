/*
 * Moves the hero, the spider and the stars of the title screen, and awards the daily brain. The
 * hero jumps in from the left, and the end of that jump sets hasLanded, without which
 * checkBonusBrain() does nothing. Taps then send him up, and when his upper body meets the
 * swinging spider a brain flies to the corner. isBrainFlying marks the time between earning and
 * counting.
 */
#include "GVMainMenu.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "actors/BrainsCommon.h"
#include "characters/Level51GVTSide.h"

// The hero on the title screen, and what swings and blinks around him.

namespace {

// jump() runs its action under one of these, and touchMox() asks for them to tell whether he
// stands, is in a first jump or in a second.
enum JumpTags { lowJump = 2019, highJump = 2021 };
constexpr int starTag = 88889;
constexpr int bonusBrainZ = 150;
constexpr double secondsPerBonusBrain = 86400;

}

void GVMainMenu::addMox()
{
    const auto [width, height] = size();
    character = Level51GVTSide::create();
    character->setupInitialScale(2.5f * width);
    // The platform's box is measured inside the background, while the hero is a child of the
    // scene, so the background's scale has to be multiplied in.
    const Size ground = platform->boundingBox().size() * background->scale();
    restPoint = {0.65f * ground.width, 0.45f * ground.height + 0.45f * character->getBoundingBox().height};
    // He starts out of sight, a quarter of the window to the left, and already at the height where
    // he will land.
    character->setPosition(-0.25f * width, restPoint.y);
    jump(lowJump, 0.6f, restPoint, 0.3f * height, [this] { hasLanded = true; });
    add(character);
}

void GVMainMenu::jump(int tag, float seconds, Vec2 target, float height, std::function<void()> landed)
{
    GVSoundManager::getInstance()->playSoundEffect("Common-SFX-jump2.wav");
    character->animateJump();
    character->run(act::sequence(act::jumpTo(seconds, target, height, 1), act::call([=, this] {
        if (landed)
            landed();
        character->stopAnimateJump(false);
    })), tag);
}

void GVMainMenu::touchMox(Vec2 point)
{
    // He may not exist yet when the first taps come. During a high jump taps are ignored, so there
    // is no third jump.
    if (!character || character->isRunning(highJump) || !character->getBoundingBox().contains(point))
        return;
    if (!character->isRunning(lowJump)) {
        jump(lowJump, 0.45f, character->position(), 0.125f * size().height);
        return;
    }
    // Out of a jump he rises as high above his place wherever he is.
    character->stopAction(lowJump);
    // Already 0.1 of the window above his place, he gets a jump of 0.35 - 0.1 = 0.25. The target
    // is restPoint, not where he is, or he would come down in mid-air.
    jump(highJump, 0.65f, restPoint, 0.35f * size().height - (character->position().y - restPoint.y));
}

void GVMainMenu::addSpider()
{
    spider = addSprite("spider.png", 0.18f);
    // Anchored at the middle of its upper edge, so that it turns about the point it hangs from.
    spider->setAnchor(0.5f, 1);
    spider->setPosition(logo->position() + Vec2{0.14f * logo->boundingBox().width, 0});
    // Half of the 50 degrees that each swing covers. The swings are relative, so this start makes
    // them run evenly from -25 to 25.
    spider->setRotation(-25);
    spider->run(act::forever(act::sequence(act::easeInOut(act::rotateBy(1, 50), 2), act::easeInOut(act::rotateBy(1, -50), 2))));
}

// Stars

Vec2 GVMainMenu::getRandomPositionForStar() const
{
    constexpr Vec2 places[] = {{0.15f, 0.8f}, {0.9f, 0.9f}, {0.6f, 0.6f}};
    const Vec2 share = places[randomNumber() % std::size(places)];
    const Vec2 place = at(share);
    // An exact comparison is enough, as stars stand still and take their places from the same
    // reckoning.
    for (const Node* node : children())
        if (node->tag() == starTag && node->position() == place)
            return {};
    return place;
}

void GVMainMenu::addBlinkingStar()
{
    const Vec2 place = getRandomPositionForStar();
    if (place == Vec2{})
        return;
    Sprite* star = GVSingleton::createSpriteWithImageName("star.png");
    star->setPosition(place);
    star->setOpacity(0);
    // A star lasts 3.6 s, and the last 1.5 s of it unseen. It still holds its place then, so no
    // new one lights up there at once.
    star->run(act::sequence(act::together(act::fadeTo(0.3f, 255), act::rotateBy(0.3f, 10)), act::wait(1.5f),
                            act::together(act::fadeTo(0.3f, 0), act::rotateBy(0.3f, 10)), act::wait(1.5f), act::removeSelf()));
    add(star, 0, starTag);
}

// The daily brain

void GVMainMenu::checkBonusBrain()
{
    if (!hasLanded)
        return;
    const double last = std::trunc(GVStorage::getBonusBrainLockStartTime());
    // 0 means that no brain has been earned yet. wallTime() is divided down to seconds; with 1000
    // stored, the next brain is due once the clock has passed 87400.
    if (last != 0 && wallTime() / 1e6 - last <= secondsPerBonusBrain)
        return;
    const Rect mox = character->getBoundingBox();
    // A band from 40% of his width to his right edge, and from 55% to 75% of his height: a box at
    // (0, 0) of 200 by 400 gives (80, 220), 120 by 80.
    const Rect upperBody{mox.x + 0.4f * mox.width, mox.y + 0.55f * mox.height, 0.6f * mox.width, 0.2f * mox.height};
    const Rect thread = spider->boundingBox();
    if (!upperBody.intersects(thread))
        return;
    // Stored before the brain flies, because the boxes still overlap at the next step and would
    // release another.
    GVStorage::setBonusBrainLockStartTime(GVStorage::currentTime());
    brainCollectAnimation({character->position().x + 0.85f * upperBody.width, spider->position().y - 0.65f * thread.height}, 0);
}

void GVMainMenu::brainCollectAnimation(Vec2 point, float rotation)
{
    isBrainFlying = true;
    GVSoundManager::getInstance()->playSoundEffect("lvl1_itemPick_half.mp3");
    auto* brain = BrainsCommon::create();
    brain->setPosition(point);
    brain->setRotation(rotation);
    add(brain, bonusBrainZ);

    const auto collect = [=, this] {
        creditBonusBrain();
        GVSoundManager::getInstance()->playSoundEffect("Common-SFX-brainpickup.wav");
        brain->animateBrainTap();
    };
    const Vec2 corner{0.85f * size().width, 0.85f * size().height};
    // The brain is counted 0.8 s after it sets off, then stays another 0.5 s for its tap
    // animation.
    brain->run(act::sequence(act::together(act::easeBackInOut(act::moveTo(0.6f, corner)), act::rotateTo(0.6f, 0)),
                             act::scaleTo(0.1f, 1.25f), act::scaleTo(0.1f, 1.1f), act::call(collect),
                             act::wait(0.5f), act::removeSelf()));
}

void GVMainMenu::creditBonusBrain()
{
    // Reads and clears the flag in one go, so arriving and then leaving the screen count one
    // brain, and leaving without one counts none.
    if (std::exchange(isBrainFlying, false))
        GVStorage::incrementBrainCount(1);
}
