/*
 * Settles what a cart on the rails meets: a junction turns or halts it, a cave takes it in or
 * loses the level, slime slows it and another cart knocks it off. The `ride` state ties this
 * together: once a cart flies or falls, `cartsOnRails` leaves it out and its actions alone bring
 * it to its end. Both the caves and the rocket flight finish in `deliver`, where the cargo is
 * counted.
 */
#include "levels/Level29/Level29.h"

#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

/// Over the whole way of this step, so that no speed is too high for a junction.
Rect probeOf(const Minecart* cart)
{
    constexpr Size probe{25, 50};
    // A cart that goes from x 500 to 540 in one step still covers a junction at 525.
    return boxAround(cart->cameFrom, probe).united(boxAround(cart->position(), probe));
}

Rect approachSquareOf(const Minecart* cart)
{
    const Rect body = cart->getCartBounds();
    // The longer side, so that a cart notices a closed junction before its probe reaches the
    // middle. With a body of 100 x 60 at scale 0.5 this gives 50, against 15 for a crash.
    const float side = std::max(body.width, body.height) * cart->scale();
    return boxAround(cart->position(), {side, side});
}

Rect crashSquareOf(const Minecart* cart)
{
    const Rect body = cart->getCartBounds();
    const float side = std::min(body.width, body.height) / 2 * cart->scale();
    return boxAround(cart->position(), {side, side});
}

bool isLevel(TrackPiece::Way heading)
{
    return heading == TrackPiece::right || heading == TrackPiece::left;
}

}

/// Those that fly or fall move by that alone, and meet nothing.
std::vector<Minecart*> Level29::cartsOnRails() const
{
    std::vector<Minecart*> rolling = carts();
    std::erase_if(rolling, [](const Minecart* cart) { return cart->ride != Minecart::Ride::onRails; });
    return rolling;
}

// Junctions

void Level29::checkCartAndTrackColl(Minecart* cart)
{
    for (const TrackPiece* junction : junctions) {
        // Without this, a cart would be turned again by the junction it is just leaving.
        if (junction == cart->lastPiece)
            continue;
        if (probeOf(cart).contains(junction->position()))
            turn(cart, junction);
        else if (approachSquareOf(cart).contains(junction->position()))
            cart->halted = junction->returnDirection(cart->heading) == TrackPiece::nowhere;
    }
}

/// A junction that was switched against it at the last moment strands it.
void Level29::turn(Minecart* cart, const TrackPiece* junction)
{
    cart->lastPiece = junction;
    cart->halted = false;
    // Snaps to the middle, so that the cart follows the line of the next rail; `cameFrom` moves
    // too, so that the next probe starts from here.
    cart->setPosition(cart->cameFrom = junction->position());
    const TrackPiece::Way heading = junction->returnDirection(cart->heading);
    if (isLevel(heading) && isLevel(cart->heading))
        return;
    cart->heading = heading;
    const Vec2 way = cart->moveVector();
    // Down is (0, -1), an angle of -90, which becomes a rotation of 90.
    cart->run(act::rotateTo(0.25f, -toDegrees(std::atan2(way.y, way.x))));
}

// Caves

void Level29::checkCartAndCaveColl(Minecart* cart)
{
    // A new cart stands in the entry, which counts as a cave too and fits no cargo, so it would
    // lose at once. The flag keeps a cart that is still vanishing from being counted twice.
    if (cart->deliveryHandled || !cart->lastPiece)
        return;
    const Rect nose{cart->position(), Size{10, 10} * cart->scale()};
    for (int cave = 0; cave <= entry; ++cave) {
        if (!nose.intersects({cavePosition(cave), {250 * level29Scale.x, 100 * level29Scale.y}}))
            continue;
        cart->deliveryHandled = true;
        if (cave == cart->cargoKind) {
            if (cave != Minecart::brain)
                playEffect("lvl1_itemPick_half.mp3");
            deliver(cart, 0.25f);
        } else if (cart->isForceFieldActive() || hasGrace()) {
            playEffect("misc_soundhurt.mp3");
            enableRocketOnCart(cart);
        } else if (cartsDelivered < cartsToCollect) {
            cart->removeFromParent();
            lose();
        }
    }
}

/// Counts it, and lets it vanish in so many seconds.
void Level29::deliver(Minecart* cart, float seconds)
{
    if (cart->cargoKind == Minecart::brain)
        brainCollectAnimation(cart->position(), cart->rotation());
    else
        ++cartsDelivered;
    showCartsLeft();
    cart->run(act::sequence(act::together(act::scaleBy(seconds, 0), act::fadeOut(seconds)), act::removeSelf()));
}

void Level29::enableRocketOnCart(Minecart* cart)
{
    cart->ride = Minecart::Ride::inRocketState;
    cart->animateRocket();
    // The flight goes straight to the cave of its own cargo, so it can't end in a wrong one.
    cart->run(act::sequence(act::moveTo(0.9f, cavePosition(cart->cargoKind)), act::call([=, this] { deliver(cart, 0.125f); })));
}

// Slime

void Level29::checkCartAndSlimeColl(Minecart* cart)
{
    const bool isOnSlime = slime->boundingBox().intersects({cart->position(), {10, 10}});
    // At a speed of 15 that is 3 points a step on the slime and 9 elsewhere.
    cart->setSpeed((isOnSlime ? 0.2f : 0.6f) * cartSpeed);
}

// Crashes cost nothing but the carts.

void Level29::checkCartAndCartColl()
{
    for (Minecart* one : cartsOnRails())
        for (Minecart* other : cartsOnRails())
            if (one != other && one->ride == Minecart::Ride::onRails && crashSquareOf(one).intersects(crashSquareOf(other)))
                crash(one, other);
}

void Level29::crash(Minecart* one, Minecart* other)
{
    playEffect("Common-SFX-hitobstacle.wav");
    effect::blastBetween(this, one->position(), other->position());
    if (one->isForceFieldActive() || other->isForceFieldActive())
        playEffect("misc_soundhurt.mp3");
    // Each cart goes by its own force field: one may fly home while the other falls.
    for (Minecart* cart : {one, other})
        cart->isForceFieldActive() ? enableRocketOnCart(cart) : fallOutOfScreen(cart);
}

void Level29::fallOutOfScreen(Minecart* cart)
{
    cart->ride = Minecart::Ride::collided;
    // The time grows with the height: 0.5 s from 0.68 of the window, 0.25 s from half of that.
    const float seconds = 0.5f * cart->position().y / (0.68f * size().height);
    const Vec2 below{cart->position().x, -0.1f * size().height};
    cart->run(act::sequence(act::together(act::rotateBy(seconds, 180), act::moveTo(seconds, below)), act::removeSelf()));
}
