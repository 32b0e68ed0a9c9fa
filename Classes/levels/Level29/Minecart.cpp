/*
 * Builds a cart with its cargo and carries out single steps for the level, which decides on
 * heading, halt and speed. Body and white twin lie on each other with one shown at a time, and
 * flickering swaps them. The glow's tag serves as the state of the force field.
 */
#include "levels/Level29/Minecart.h"

#include "actors/BrainsCommon.h"
#include "actors/MonsterCat.h"
#include "actors/MonsterRed.h"

namespace {

/// Monsters are drawn looking down; in the cart they look ahead.
template <class Monster>
Node* createMonster(float referenceWidth)
{
    Monster* monster = Monster::create();
    monster->setupInitialScale(referenceWidth);
    monster->setRotation(-90);
    monster->animateHead();
    return monster;
}

Node* createBrain(float referenceWidth)
{
    BrainsCommon* brain = BrainsCommon::create(referenceWidth);
    brain->animateBrainIdle();
    return brain;
}

}

void Minecart::setupChildSprites()
{
    whiteOverlay = addPart("Level29CartWhiteOverlay.png");
    whiteOverlay->setVisible(false);
    cartBody = addPart("Level29_Minecart.png");
    setCascadesOpacity(true);

    // Placed and sized by the cart's body, which therefore has to exist first.
    rocketFlame = RocketFlame::create(RocketFlame::fast);
    rocketFlame->setX(-0.6f * getCartBounds().width);
    rocketFlame->setScale(0.6f * getCartBounds().height / rocketFlame->size().height);
    add(rocketFlame, -1);
}

void Minecart::addMonster(Cargo cargo)
{
    // Meant to be called once for a cart, as it adds a cargo without removing another. The factors
    // are for reference widths, from which each actor works out its own size.
    cargoKind = cargo;
    const float width = cartBody->size().width;
    if (cargo == cat)
        add(createMonster<MonsterCat>(13.5f * width));
    else if (cargo == redMonster)
        add(createMonster<MonsterRed>(3.9f * width));
    else
        add(createBrain(8 * width));
}

Vec2 Minecart::moveVector() const
{
    // In the order of `Way`, from up at 0. `nowhere` is -1 and must not reach the table.
    constexpr Vec2 ways[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    return heading == TrackPiece::nowhere ? Vec2{} : ways[heading];
}

void Minecart::setSpeed(float pointsPerStep)
{
    if (!speedLocked)
        speed = pointsPerStep;
}

void Minecart::roll()
{
    // Also noted when the cart is halted, so that its probe shrinks to where it stands.
    cameFrom = position();
    if (!halted)
        setPosition(position() + moveVector() * speed);
}

void Minecart::addMoxBackgroundGlow()
{
    const Rect body = getCartBounds();
    effect::glow(this, {.height = 1.75f * std::min(body.width, body.height), .tag = glowTag});
}

// Flickering

void Minecart::beginShieldDeath()
{
    speed = 0;
    // The level sets a speed in each step, which would otherwise set the cart rolling again.
    speedLocked = true;
}

void Minecart::shieldDeath()
{
    // Ten flips at three steps each: the cart goes at the thirtieth call.
    if (flipsAfter(shieldFlashFrames) && ++shieldFlashes == 10)
        removeFromParent();
}

void Minecart::potionFlash()
{
    flipsAfter(potionFlashFrames);
}

void Minecart::endPotionFlash()
{
    // The flicker may stop on the white picture, so both are set outright.
    whiteOverlay->setVisible(false);
    cartBody->setVisible(true);
}

/// Counts a step; each third one swaps the body and its white twin.
bool Minecart::flipsAfter(int& frames)
{
    // The counter runs 1, 2, 0, and the swap comes at 0. Shield and potion pass counters of their
    // own.
    frames = (frames + 1) % 3;
    if (frames > 0)
        return false;
    whiteOverlay->setVisible(!whiteOverlay->isVisible());
    cartBody->setVisible(!cartBody->isVisible());
    return true;
}
