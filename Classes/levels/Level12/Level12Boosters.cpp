/*
 * Blinks the bird under shield and potion, puts it back on the bridge before a respawn, and flies
 * it by rocket along a fixed chain of waypoints. The zone the bird is in gives the first and last
 * waypoint; each arrival then starts the next leg, until the count passes the last and the rocket
 * goes out. Blinks, turn, flight and rest run under tags of their own, so one can be stopped while
 * the others go on.
 */
#include "levels/Level12/Level12.h"

// What the base doesn't do. Under shield and potion the bird blinks, and is put back after a fall.

namespace {

constexpr int shieldTag = 237635, potionTag = 87345, flightTag = 376412;

/// In shares of the window.
constexpr Vec2 waypoints[] = {
    {0.07f, 0.68f}, {0.53f, 0.70f}, {0.54f, 0.50f}, {0.64f, 0.52f}, {0.71f, 0.73f}, {0.82f, 0.73f},
    {0.77f, 0.45f}, {0.58f, 0.32f}, {0.34f, 0.53f}, {0.22f, 0.30f}, {0.51f, 0.18f}, {0.90f, 0.26f},
};
constexpr int finalWaypoint = 11;
constexpr float landingRest = 0.5f;             // seconds: he may be steering still

/// The stretches of the path, and the waypoints of a flight that starts there.
constexpr struct { float left, right, bottom, top; int first, last; } zones[] = {
    {0.040732f, 0.194215f, 0.548387f, 0.635386f, 1, 6},
    {0.040732f, 0.49941f,  0.636364f, 0.845552f, 1, 6},
    {0.5f,      0.589138f, 0.44086f,  0.845552f, 2, 7},
    {0.589728f, 0.701889f, 0.44868f,  0.855327f, 4, 7},
    {0.702479f, 0.877214f, 0.632454f, 0.855327f, 5, 8},
    {0.773908f, 0.878985f, 0.378299f, 0.631476f, 6, 9},
    {0.702479f, 0.773318f, 0.343109f, 0.558162f, 7, 9},
    {0.576741f, 0.701299f, 0.282502f, 0.407625f, 7, 10},
    {0.474616f, 0.576151f, 0.282502f, 0.438905f, 8, 10},
    {0.341204f, 0.474616f, 0.347019f, 0.597263f, 8, 10},
    {0.194215f, 0.340024f, 0.346041f, 0.603128f, 9, 10},
    {0.134593f, 0.193625f, 0.249267f, 0.54741f,  9, 10},
    {0.194215f, 0.473436f, 0.139785f, 0.344086f, 10, 10},
    {0.475207f, 0.700708f, 0.130987f, 0.282502f, 11, 11},
    {0.700708f, 0.858324f, 0.144673f, 0.321603f, 11, 11},
    {0.858914f, 0.932704f, 0.14565f,  0.377322f, 11, 11},
};
// Used when the bird is in no zone; just its first waypoint, 9, is taken from it.
constexpr int fallbackZone = 11;

Action* blink(float rest)
{
    // One round lasts 0.2 s plus twice the rest: 1.2 s for a rest of 0.5, 0.7 s for 0.25.
    return act::sequence(act::fadeTo(0.1f, 128), act::wait(rest), act::fadeTo(0.1f, 255), act::wait(rest));
}

}

bool Level12::acceptsBooster(GVBoosterType type) const
{
    // Hints are refused at any time, a rocket just while another one burns.
    const bool isUseless = type == BoosterHint || (type == BoosterRocket && isRocketActive);
    return !isUseless && GVLevel::acceptsBooster(type);
}

void Level12::enableRespawn()
{
    // Works from the place where the bird sank and the fallVelocity that fall() has kept.
    putBadyBirdOnBridge();
    GVLevel::enableRespawn();
}

void Level12::showShield(bool shown)
{
    if (shown)
        babyBird->run(act::forever(blink(0.5f)), shieldTag);
    else
        stopBlinking(shieldTag);
}

void Level12::showPotion(bool shown)
{
    if (!shown)
        return stopBlinking(potionTag);
    // 7 rounds of 1.2 s, then 6 quicker ones of 0.7 s: 12.6 s together.
    Action* potionEffect1 = act::repeat(blink(0.5f), 7);
    Action* potionEffect2 = act::repeat(blink(0.25f), 6);       // the potion ends within the last one
    babyBird->run(act::sequence(potionEffect1, potionEffect2), potionTag);
}

void Level12::stopBlinking(int tag)
{
    babyBird->stopActions(tag);
    // A fade stopped halfway would leave the bird half transparent.
    babyBird->setOpacity(255);
}

// The rocket flies from waypoint to waypoint, over water too.

Vec2 Level12::waypoint(int number) const
{
    return at(waypoints[number]);
}

int Level12::findCurrentZone() const
{
    // Zones are in shares of the window and their borders don't count as inside. A bird at (0.1,
    // 0.6) is in zone 0 and flies waypoints 1 to 6; one at x 0.4997 falls between two zones and
    // gets -1.
    const float x = babyBird->position().x / size().width, y = babyBird->position().y / size().height;
    for (int i = 0; i < std::ssize(zones); ++i)
        if (x > zones[i].left && x < zones[i].right && y > zones[i].bottom && y < zones[i].top)
            return i;
    return -1;
}

void Level12::enableRocket()
{
    GVLevel::enableRocket();
    rocketSprite->light();
    const int zone = findCurrentZone();
    if (zone >= 0)
        rocketLastWaypoint = zones[zone].last;
    rocketWaypoint = zones[zone >= 0 ? zone : fallbackZone].first;

    const Vec2 target = waypoint(rocketWaypoint);
    // From the last zones the flight is a single short leg: from x 0.6 towards waypoint 11 at
    // (0.90, 0.26) it ends at x 0.75 and y 0.2418.
    const Vec2 halfway{(babyBird->position().x + target.x) / 2, 0.93f * target.y};
    flyTo(rocketWaypoint == finalWaypoint ? halfway : target);
}

void Level12::flyTo(Vec2 target)
{
    // The number goes up before it is compared, so the last waypoint is still flown to: from 1 to
    // 6 makes six legs of a second each, and 7 ends the flight.
    const auto arrive = [this] { ++rocketWaypoint > rocketLastWaypoint ? disableRocket() : flyTo(waypoint(rocketWaypoint)); };
    babyBird->stopActions(turnTag);
    babyBird->run(turnTowards(target - babyBird->position()), turnTag);
    babyBird->run(act::sequence(act::moveTo(1, target), act::call(arrive)), flightTag);
}

void Level12::disableRocket()
{
    GVLevel::disableRocket();
    // Needed when the mother is met in mid-flight, or the next arrival would fly on.
    babyBird->stopActions(flightTag);
    rocketSprite->putOut();
    // An empty wait used as a timer: while it runs, update() doesn't move the bird, though it
    // still checks what is under it.
    babyBird->run(act::wait(landingRest), restTag);
}
