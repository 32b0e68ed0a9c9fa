/*
 * Carries out the blows of both sides. A strike runs from moxHitMonster through hammerHit to
 * MoxMoveBack and checkWin; an attack runs from monsterHitMox through throwGem to gemsLand. Both
 * are chains of actions on moxRig, and each starts by stopping the other and putting Mox back
 * home. That costs no count, because health changes before the animation and the bars catch up
 * later. Boosters and finished drags restart the attack timer.
 */
#include "levels/Level54/Level54.h"

#include "levels/shared/Effects.h"

namespace {

constexpr int gemZ = 18;
constexpr const char* hitSound = "Common-SFX-hitobstacle.wav";

/// The first has one gem and takes one health, the next two, the last three. Recoil is in widths of Mox.
constexpr struct { const char* gem; float recoil; } stages[] = {
    {"Level54-Gem2.png", 0.2f},
    {"Level54-Gem1.png", 0.3f},
    {"Level54-Gem0.png", 0.4f},
};
constexpr Vec2 gemPlaces[] = {{-2.5f, 0}, {-1.5f, 0}, {-2, 1}};     // from the monster, in gems

Action* swing(float direction)
{
    return act::rotateBy(0.1f, direction * 45);
}

}

// Mox's strike. It ends whatever he does, and so does an attack: a strike before the gems land puts a loss off.

void Level54::moxHitMonster(int chainLength)
{
    moxRig->stopActions();
    moxRig->setPosition(moxHome);
    showMoxHealth();                            // gems that this keeps from landing have hurt him all the same
    resetHammer();
    const Vec2 target = monster->position() - Vec2{0.4f * fullBoundingBox(moxRig).width, 0};
    // The jump rises with the chain: 0 for three pieces, 28 for four, 56 for five or more. The
    // rocket passes 0 and stays low.
    const float height = 28.0f * std::clamp(chainLength - 3, 0, 2);
    moxRig->run(act::sequence(act::jumpTo(1, target, height, 1), act::call([this] { hammerHit(); })));
}

void Level54::hammerHit()
{
    monster->animateMouth();
    if (isRocketActive)
        return hammerWithRocket();
    hammer->run(act::sequence(swing(1), swing(-1), act::call([this] {
        strikeEffect();
        const auto jolt = [](float way) { return act::moveBy(0.05f, {way, 0}); };
        monster->run(act::sequence(jolt(10), jolt(-10), jolt(-8), jolt(8)));
        MoxMoveBack();
    })));
}

void Level54::hammerWithRocket()
{
    // The health is halved at once and the rounds only act it out: 7 becomes 3 with three rounds,
    // and the chains that playBoard clears cost the monster nothing more. Health of 1 would give
    // no round, so acceptsBooster and enableRocket ask for more.
    const int rounds = monsterHealth / 2;
    monsterHealthBeforeHit = std::exchange(monsterHealth, rounds);
    const auto playBoard = [this] {
        if (monsterHealth > 1)
            board->solveSequnce();
    };
    Action* round = act::sequence(act::call(playBoard), swing(1), act::call([this] { strikeEffect(); }), swing(-1));
    hammer->run(act::sequence(act::repeat(round, rounds), act::call([this] { disableRocket(); })));
}

void Level54::strikeEffect()
{
    playEffect(hitSound);
    effect::blastBetween(world, moxRig->position(), monster->position(), effectZ);
}

void Level54::resetHammer()
{
    // Swings turn by relative angles, so one that is cut off would leave the hammer askew without
    // the fixed angle set here.
    hammer->stopActions();
    hammer->setRotation(hammerDegrees);
}

void Level54::MoxMoveBack()
{
    showMonsterHealth();
    restartAttackTimer();
    moxRig->stopActions();
    moxRig->run(act::sequence(act::moveTo(1, moxHome), act::call([this] { checkWin(); })));
    monster->stopAnimateMouth();
}

void Level54::checkWin()
{
    if (monsterHealth >= 1)
        return;
    monster->run(act::scaleTo(0.4f, 0));
    moxRig->run(act::sequence(act::wait(0.4f), act::moveTo(0.8f, {1.1f * stage().windowSize().width, moxRig->position().y})));
    win(1.6f);
}

// The monster's attacks

void Level54::restartAttackTimer()
{
    // Cancelling first keeps it to one timer, and the interval is read only here, so a change of
    // slow motion has to call this. With the monster at zero none starts, which leaves the winning
    // strike to reach checkWin.
    cancel(&Level54::monsterHitMox);
    if (!finger.isDown() && monsterHealth >= 1)
        every(isSlowMotionActive ? 8 : 4, &Level54::monsterHitMox);
}

void Level54::monsterHitMox()
{
    if (!path.empty() || isRocketActive)
        return;
    moxRig->stopActions();
    moxRig->setPosition(moxHome);
    showMonsterHealth();                        // a strike that this cuts short has counted,
    showMoxHealth();                            // and so have the gems of the last attack
    playEffect("Common-SFX-monster_growl.mp3");
    const Kept<Sprite> firstGem = throwGem(0);
    for (int index = 1; index <= attackStage; ++index)
        throwGem(index);
    monster->stopAnimateMouth();

    // Read before the stage moves on below: stage 1 throws two gems, costs two health and leads to
    // stage 2; stage 2 costs three and leads back to 0. A blocked attack costs nothing and keeps
    // its stage.
    const int loss = isShieldActive || isPotionActive ? 0 : attackStage + 1;
    const Vec2 recoil{-stages[attackStage].recoil * fullBoundingBox(moxRig).width, 0};
    // The wait of 0.5 matches the flight in throwGem. The first gem, whose place the blast needs,
    // removes itself only after 0.7.
    Action* landing = act::call([=, this] { gemsLand(firstGem, loss); });
    moxRig->run(act::sequence(act::wait(0.5f), landing, act::moveBy(0.18f, recoil), act::moveBy(0.18f, -recoil)));
    if (loss == 0)
        return;
    moxHealthBeforeHit = moxHealth;
    attackStageBeforeHit = attackStage;
    moxHealth -= loss;
    attackStage = loss % std::ssize(stages);
}

Sprite* Level54::throwGem(int index)
{
    Sprite* gem = addPicture(world, stages[attackStage].gem, gemZ, {}, 1.2f * moxRig->scale(), {0, 0});
    const Size own = gem->boundingBox().size();
    gem->setPosition(monster->position() + Vec2{gemPlaces[index].x * own.width, gemPlaces[index].y * own.height});

    Action* quarterTurn = act::rotateBy(0.2f, 90);
    gem->run(index < 2 ? act::forever(quarterTurn) : quarterTurn);
    // The same way for each gem, so the gaps between them stay as they were at the monster.
    const float way = monster->position().x - (moxHome.x + 0.5f * fullBoundingBox(moxRig).width);
    gem->run(act::sequence(act::moveBy(0.5f, {-way, 0}), act::wait(0.1f), act::moveTo(0.1f, {0.5f * size().width, size().height}),
                           act::removeSelf()));
    return gem;
}

/// A booster that was taken while they flew gives health and stage back.
void Level54::gemsLand(const Node* firstGem, int loss)
{
    // Health 5 with a loss of 3 fell to 2 at the throw and returns to 5 here. A booster already
    // active at the throw made the loss 0, so nothing is given back twice.
    if (loss > 0 && (isShieldActive || isPotionActive)) {
        moxHealth += loss;
        attackStage = attackStageBeforeHit;
    }
    if (isShieldActive)
        return boosterShieldUsed();
    if (isPotionActive)
        return playEffect("misc_soundhurt.mp3");
    playEffect(hitSound);
    showMoxHealth();
    effect::blastBetween(world, moxRig->position(), firstGem->position(), effectZ);
    if (moxHealth < 1)
        lose();
}

// Boosters

bool Level54::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterRocket)
        return monsterHealth > 1 && !isRocketActive;
    return monsterHealth >= 1 && (type != BoosterHint || !board->findSequnce().empty());
}

void Level54::addBoosterToLevel(GVBoosterType type)
{
    markLayer->clear();
    GVLevel::addBoosterToLevel(type);
    restartAttackTimer();
}

void Level54::enableRespawn()
{
    // Takes back the last hit on each side: 2 health lost to three gems comes back as 2. If a
    // strike had put off a deadly landing, he was below 1 even before the last hit and gets 3.
    moxHealth = moxHealthBeforeHit < 1 ? 3 : moxHealthBeforeHit;
    monsterHealth = monsterHealthBeforeHit;
    showMoxHealth();
    showMonsterHealth();
    moxRig->stopActions();
    moxRig->setPosition(moxHome);
    GVLevel::enableRespawn();
}

void Level54::enableRocket()
{
    if (monsterHealth <= 1)                     // the lost screen doesn't ask
        return returnBooster(BoosterRocket);
    removeOpeningHand();
    GVLevel::enableRocket();
    moxHitMonster(0);
}

void Level54::disableRocket()
{
    // The hammer's sequence ends with this call; if it comes sooner, resetHammer drops the rounds
    // that are left.
    GVLevel::disableRocket();
    resetHammer();
    MoxMoveBack();
}

void Level54::disablePotion()
{
    GVLevel::disablePotion();
    restartAttackTimer();
}

void Level54::enableSloMo()
{
    GVLevel::enableSloMo();
    restartAttackTimer();
}

void Level54::disableSloMo()
{
    GVLevel::disableSloMo();
    restartAttackTimer();
}
