#include "levels/Level29/Level29.h"

#include "actors/HandCommon.h"

namespace {

constexpr int rocketTag = 988988;
constexpr int rocketCartsToABrain = 5;

}

/// The yard goes on as it was, without the cart that went wrong.
void Level29::enableRespawn()
{
    hintShowCount = 0;
    GVLevel::enableRespawn();
}

// The rocket flies home what is in the yard, and then half of all that is still to come: a cart each second.

void Level29::enableRocket()
{
    GVLevel::enableRocket();
    for (Minecart* cart : cartsOnRails())
        enableRocketOnCart(cart);
    const int work = cartsToCollect - cartsDelivered + brainCarts - inGameTopBar->brainsFound;
    Action* launch = act::sequence(act::call([this] { spawnNext(rocketCartsToABrain, true); }), act::wait(1));
    run(act::sequence(act::repeat(launch, std::max(1, (work + 1) / 2)), act::call([this] { disableRocket(); })), rocketTag);
}

void Level29::disableRocket()
{
    GVLevel::disableRocket();
    stopActions(rocketTag);
    spawnMonster();
}

// A cart with a force field flies home from a crash or a wrong cave. The shield covers those in the yard, and lasts as
// long as one of them; the potion covers new ones too.

void Level29::enableShield()
{
    GVLevel::enableShield();
    if (std::ranges::all_of(cartsOnRails(), &Minecart::deliveryHandled))
        spawnMonster();
    showForceFields(true);
}

void Level29::disableShield()
{
    GVLevel::disableShield();
    showForceFields(false);
}

void Level29::showForceFields(bool shown)
{
    for (Minecart* cart : carts())
        shown ? cart->addMoxBackgroundGlow() : cart->removeBackgroundGlow();
}

/// Whatever the speed was before; later speed-ups add to this.
void Level29::disableSloMo()
{
    GVLevel::disableSloMo();
    cartSpeed = 10;
}

// The hint: the yard stands until the next tap, and a hand taps on each junction. The first three of a run are the
// tutorial, with one large hand on the first junction while the others light up.

void Level29::enableQuestion()
{
    GVLevel::enableQuestion();
    const bool isTutorial = hintShowCount < tutorialPasses;
    for (TrackPiece* junction : junctions) {
        if (isTutorial && junction != junctions.front()) {
            junction->addBackgroundGlow();
            continue;
        }
        const Vec2 scale = level29Scale * (isTutorial ? 0.75f : 0.5f);
        HandCommon* hand = HandCommon::create();
        hand->setScale(scale.x, scale.y);
        hand->setPosition(junction->position() + inYard({-70, 70}));
        hand->animateTap();
        hintLayer->add(hand);
    }
    if (isTutorial)
        ++hintShowCount;
}

/// A cart that its tap has sent astray takes longer than the base's second.
void Level29::disableQuestion()
{
    GVLevel::disableQuestion();
    if (hasGrace())
        grantGrace(2);
    hintLayer->removeChildren();
    for (TrackPiece* junction : junctions)
        junction->removeBackgroundGlow();
}
