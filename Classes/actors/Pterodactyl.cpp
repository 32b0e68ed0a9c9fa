/*
 * Builds a flying reptile from a body between two wings and swings both wings with the same period
 * and angle, so that they beat together.
 */
#include "actors/Pterodactyl.h"

void Pterodactyl::setupChildSprites()
{
    // The order of adding puts the body over the back wing and the front wing over the body. Both
    // wings are anchored at their lower left corner, the point about which they turn.
    backWing  = addPart("Common-Pterodactyl_wing_back.png",  {0, 0},       {-10.25f, -11.75f});
    body      = addPart("Common-Pterodactyl_body.png",       {0.5f, 0.5f}, {0, 0});
    frontWing = addPart("Common-Pterodactyl_wing_front.png", {0, 0},       {20.75f, -5});
}

void Pterodactyl::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body, referenceWidth * 0.15);
}

void Pterodactyl::animateFlying()
{
    animateWings();
}

void Pterodactyl::animateFlying(float delay, float period)
{
    startLoop(delay, period, this->period, [this] { animateFlying(); });
}

void Pterodactyl::animateWings()
{
    animateBackWing();
    animateFrontWing();
}

void Pterodactyl::animateBackWing()
{
    backWing->run(loop::swing(period, -15));
}

void Pterodactyl::animateFrontWing()
{
    frontWing->run(loop::swing(period, -15));
}
