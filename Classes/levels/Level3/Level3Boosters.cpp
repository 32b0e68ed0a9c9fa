#include "levels/Level3/Level3.h"

#include "actors/HandCommon.h"
#include "levels/shared/RocketMox.h"

// What the base doesn't do. Slow motion is asked for when a turn begins.

namespace {

constexpr int handZ = 85, rocketZ = 86;
constexpr int flashTag = 99888;

}

bool Level3::acceptsBooster(GVBoosterType type) const
{
    return crystalsFound < crystalsToWin && (type != BoosterHint || !isHintActive);
}

/// A turn keeps the pace at which it began, and one with a hint needs no slow motion.
bool Level3::canBegin(GVBoosterType type) const
{
    if (type == BoosterSlowMo)
        return phase == Phase::judged && !isHintActive;
    return type != BoosterHint || phase == Phase::question || phase == Phase::forgiving;
}

void Level3::enableRespawn()
{
    prepareForShuffle();
    GVLevel::enableRespawn();
}

// Shield and potion forgive a wrong tap, and the heads flash meanwhile.

Action* Level3::flash(float seconds)
{
    const auto whiten = [this](bool white) {
        return act::call([=, this] {
            for (MonsterHead* head : monsters)
                white ? head->animateFlashWhite() : head->stopAnimateFlashWhite();
        });
    };
    return act::sequence(whiten(true), act::wait(seconds), whiten(false), act::wait(seconds));
}

void Level3::stopFlashing()
{
    stopActions(flashTag);
    for (MonsterHead* head : monsters)
        head->stopAnimateFlashWhite();
}

void Level3::showShield(bool shown)
{
    stopFlashing();
    if (shown)
        run(act::forever(flash(0.5f)), flashTag);
}

void Level3::enablePotion()
{
    GVLevel::enablePotion();
    run(act::forever(flash(0.5f)), flashTag);
    potionTurnsLeft = 2;
    setPotionProgress(100, 0.01f);
}

/// At each question. It lasts for two, and a little into the third.
void Level3::spendPotion()
{
    if (potionTurnsLeft > 0) {
        --potionTurnsLeft;
        return setPotionProgress(potionTurnsLeft == 1 ? 60 : 20, 1);
    }
    setPotionProgress(0, 2.5f);
    after(2.5f, &Level3::disablePotion);
    stopFlashing();
    run(act::repeat(flash(0.25f), 4), flashTag);
}

void Level3::disablePotion()
{
    GVLevel::disablePotion();
    cancel(&Level3::disablePotion);
    stopFlashing();
}

// The rocket plays half of the turns that are missing.

void Level3::enableRocket()
{
    GVLevel::enableRocket();
    RocketMox::flyIn(this, {.height = 0.8f, .from = {0, -1}, .to = {1, 1}, .z = rocketZ});
    rocketTurnsLeft = (crystalsToWin - crystalsFound + 1) / 2;
    prepareForShuffle();
}

void Level3::playRocketTurn()
{
    checkIfMonsterHasCrystal(crystalMonster);
    if (--rocketTurnsLeft == 0)
        disableRocket();
}

void Level3::disableRocket()
{
    GVLevel::disableRocket();
    RocketMox::flyOut(this);
}

// The hint: a hand taps the right head, in this question or, for the free one, in the first.

void Level3::enableQuestion()
{
    GVLevel::enableQuestion();
    if (phase == Phase::question || phase == Phase::forgiving)
        showHand();
}

void Level3::showHand()
{
    HandCommon* hand = HandCommon::create();
    hand->setupInitialScale(size().width);
    showCue(hand, handZ);
    hand->setPosition(crystalMonster->position() + Vec2{0, fullBoundingBox(hand).height});
    hand->animateTap();
}
