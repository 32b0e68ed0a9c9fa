/*
 * Builds three figures for Mox, a raft, a side view and a cart, and switches between them as the
 * area changes. init creates all three once, and the other methods only show, mirror or animate
 * them, so init must have run first. The flying flag is shared: takeOff sets it, adjustMoxRide
 * reads it and land clears it.
 */
#include "GVMoxRide.h"

#include "GVSingleton.h"
#include "characters/Level51GVTSide.h"
#include "characters/MoxCart.h"

bool GVMoxRide::init()
{
    const float window = stage().windowSize().width;
    raft = GVSingleton::createCenteredSprite("MenuMap-Raft.png");
    const float raftHeight = raft->size().height;
    raft->setScale(0.068f * window / raft->size().width);
    add(raft);

    sideView = Level51GVTSide::create();
    sideView->setupInitialScale(11 * raft->boundingBox().width);
    const Size mox = sideView->getBoundingBox().size();
    sideView->setPosition(0.08f * mox.width, 0.0254f * raftHeight + 0.25f * mox.height);
    add(sideView);

    cart = MoxCart::create();
    cart->setupInitialScale(0.5f * window);
    cart->setPosition(0, -0.35f * raftHeight);
    add(cart);
    return true;
}

// Area 0 shows the side view, with the raft under it unless he is ashore or flying. Area 4 shows
// the side view alone, any other area the cart alone.
void GVMoxRide::adjustMoxRide(int area, bool onLand)
{
    const bool isRiver = area == 0;
    const bool isOnFoot = area == 4;
    raft->setVisible(isRiver && !onLand && !flying);
    sideView->setVisible(isRiver || isOnFoot);
    cart->setVisible(!isRiver && !isOnFoot);
}

void GVMoxRide::face(bool left)
{
    // Taking the absolute value first keeps the size and makes repeated calls harmless: a part at
    // -0.5 turned left again stays at -0.5.
    for (Node* part : children())
        part->setScaleX(left ? -std::abs(part->scaleX()) : std::abs(part->scaleX()));
}

void GVMoxRide::takeOff()
{
    flying = true;
    setZ(flightZ);
    raft->setVisible(false);
    // Both figures get the rocket, because adjustMoxRide may swap the visible one during the
    // flight.
    sideView->animateRocket();
    cart->animateRocket();
}

// The raft stays hidden here until adjustMoxRide or board shows it again.
void GVMoxRide::land()
{
    flying = false;
    setZ(rideZ);
    sideView->stopAnimateRocket();
    cart->stopAnimateRocket();
}

void GVMoxRide::jumpAshore(float seconds, std::function<void()> landed)
{
    const float window = stage().windowSize().height;
    raft->setVisible(false);
    sideView->animateJump();
    // The callback runs after the leap has ended, so landed must hold a callable function and this
    // node must still exist then.
    run(act::sequence(act::jumpBy(seconds, {0, 0.26f * window}, 0.05f * window, 1), act::call([=, this] {
        sideView->stopAnimateJump(true);
        landed();
    })));
}

void GVMoxRide::board()
{
    stopWalking();
    raft->setVisible(true);
}

void GVMoxRide::walk()
{
    sideView->animateWalk();
}

void GVMoxRide::stopWalking()
{
    sideView->stopAnimateWalk();
}

void GVMoxRide::makeMoxJump()
{
    if (!sideView->isVisible())
        return;
    // The second move is the exact negative of the first, so he ends where he began: at a width of
    // 1000 he goes up 50 and down 50.
    const Vec2 hop{0, 0.05f * stage().windowSize().width};
    sideView->animateJump();
    sideView->run(act::sequence(act::moveBy(0.5f, hop), act::moveBy(0.5f, -hop), act::call([this] { sideView->stopAnimateJump(false); })));
}
