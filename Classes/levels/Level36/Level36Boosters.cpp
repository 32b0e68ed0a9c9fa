#include "levels/Level36/Level36.h"

#include "actors/CommonRocketTop.h"
#include "actors/Cues.h"

namespace {

constexpr int shakeTag = 10001;
constexpr int missileZ = 10, missileTag = 47847;
constexpr const char* aimedAtName = "located";

}

/// Hint and slow motion don't free him from a grab.
bool Level36::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterHint)
        return !moxGrabbed && leftmostMonster();
    return type != BoosterSlowMo || !moxGrabbed;
}

void Level36::enableRespawn()
{
    rescueMox();
    GVLevel::enableRespawn();
    protect(2);
}

/// The attackers go, and the others come again from the right edge.
void Level36::rescueMox()
{
    const float width = size().width;
    for (Node* monster : monsterLayer->children()) {
        if (monster->tag() != goneTag && monster->position().x >= quarterLine * width)
            monster->setX(std::trunc(randomFloat(0.94f * width, 1.05f * width)));
        else
            monster->removeFromParent();
    }
    resetMox();
}

void Level36::enableSloMo()
{
    GVLevel::enableSloMo();
    updateMonsterSpeed();
}

void Level36::disableSloMo()
{
    GVLevel::disableSloMo();
    updateMonsterSpeed();
}

// Shield and potion glow around what the monsters are after.

void Level36::showGlow(bool shown)
{
    if (!shown) {
        slingMox->removeChild(effect::glowTag);
        levelBG->stopAnimateBrainBooster();
    } else if (brainsLeft() > 0) {
        levelBG->animateBrainBooster();
    } else {
        effect::glow(slingMox, {.anchor = {0.2f, 0}, .scale = 1.75f});
    }
}

// The rocket takes half of the monsters that are left, and the last one. Its missiles only show it: they die at a line.

void Level36::enableRocket()
{
    GVLevel::enableRocket();
    const Vec2 way{2 * levelBG->pictureScale(), 0};
    Action* shake = act::sequence(act::moveBy(0.1f, -way), act::moveBy(0.1f, way), act::moveBy(0.1f, way), act::moveBy(0.1f, -way));
    runOnAll({slingMox, rocketSprite}, act::repeat(shake, 100), shakeTag);
    rocketSprite->light();

    rocketsThrown = 0;
    for (size_t i = liveMonsters().size(); i > 0; --i)
        throwRocket();
    every(0.25f, &Level36::throwRocket);
    updateMonsterSpeed();
    rocketEndCount = monstersDestroyed + std::max(1, monstersLeft() / 2);
}

/// At the height of the newest monster, unless one has flown there already.
void Level36::throwRocket()
{
    const auto [width, height] = size();
    std::optional<float> aim;
    for (Node* monster : liveMonsters()) {
        if (monster->name() != aimedAtName)
            aim = monster->position().y;
        monster->setName(aimedAtName);
    }
    const Vec2 goal{std::trunc(1.1f * width), std::trunc(aim ? *aim : randomFloat(0.2f * height, 0.68f * height))};

    CommonRocketTop* missile = CommonRocketTop::create();
    missile->setupInitialScale(0.08f * width);
    missile->startAnimation();
    missile->setPosition(levelBG->moxPosition() + Vec2{-0.05f * width, 0.05f * height});
    missile->run(act::sequence(act::moveTo(0.7f, goal), act::removeSelf()));
    add(missile, missileZ, missileTag);
    ++rocketsThrown;
}

void Level36::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level36::throwRocket);
    while (child(missileTag))
        removeChild(missileTag);
    rocketSprite->putOut();
    rocketSprite->stopActions(shakeTag);
    rocketSprite->setPosition(levelBG->moxPosition());
    slingMox->stopActions(shakeTag);
    if (!moxGrabbed)
        slingMox->setPosition(levelBG->moxPosition());
    updateMonsterSpeed();
}

// The hand: the monsters wait under it. The opening one goes with any touch, the hint's with a shot at its monster.

void Level36::enableQuestion()
{
    GVLevel::enableQuestion();
    addHand();
}

void Level36::disableQuestion()
{
    GVLevel::disableQuestion();
    removeHand();
}

void Level36::addHand()
{
    Node* monster = leftmostMonster();
    if (!monster)
        return;
    const auto [width, height] = size();
    monster->setName(hintedName);
    add(cue::tap(monster->position() + Vec2{-0.07f * width, 0.07f * height}, 0.7f * width), 0, handTag);
    pauseActionsMonster();
}

void Level36::removeOpeningHand()
{
    cancel(&Level36::addHand);
    removeHand();
}

void Level36::removeHand()
{
    if (!showsHand())
        return;
    removeChild(handTag);
    if (Node* monster = monsterLayer->child(hintedName))
        monster->setName({});
    resumeActionsMonster();
}
