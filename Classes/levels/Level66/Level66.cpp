/*
 * Builds the egg sling's scene, starts and clears its runs, and throws the eggs. levelStart resets
 * the nests and counters before it brings in the first creature and egg. A throw sends off the egg
 * in the sling and loads the next at once, so `egg` moves on to the new one while the old is still
 * flying.
 */
#include "levels/Level66/Level66.h"

namespace {

constexpr int slingZ = 100, eggZ = 101, ropeZ = 102;
constexpr float coinsForAWin = 40;

}

bool Level66::init()
{
    if (!GVLevel::init())
        return false;
    // Comes first because measure() reads the background's scale, and Mox, the sling and the eggs
    // are sized by it.
    add(background = Level66BG::create());
    add(snakeLayer = Layer::create());
    add(birdLayer = Layer::create());
    add(brainLayer = Layer::create());
    addMox();
    addSling();
    showBirdsLeft();
    return true;
}

void Level66::addMox()
{
    moxSprite = addPicture(this, "Level66-Mox_Back.png", slingZ, {0.45f * size().width, 0}, measure(), {0.5f, 0.15f});
}

void Level66::addSling()
{
    const float x = 0.78f * size().width;
    slingSprite = addPicture(this, "Level66-Sling.png", slingZ, {x, 0}, measure(), {0.5f, 0.4f});
    add(eggLayer = Layer::create(), eggZ);
    ropeSprite = addPicture(this, "Level66-Sling_rope.png", ropeZ, {x, 0.35f * slingSprite->boundingBox().height}, measure(), {0.5f, 0.55f});
}

// The run

void Level66::levelStart()
{
    GVLevel::levelStart();
    nestState.fill(Nest::empty);
    lastObstacleKind = previousObstacleKind = Nest::snake;      // so a bird comes first
    birdsHit = eggsUsed = brainsAdded = 0;
    showBirdsLeft();
    addObstacles();
    addEgg();
    if (!hasStartBooster() || startsWith(BoosterSlowMo))
        addHand();
}

void Level66::clearRun()
{
    // The egg in the sling goes too, so addEgg has to run before the next throw.
    for (Layer* layer : {snakeLayer, birdLayer, brainLayer, eggLayer})
        layer->removeChildren();
}

void Level66::levelWon()
{
    // The float factor keeps the fraction until the cast: 12 birds give 40 coins, 13 give 43.
    inGameTopBar->setCoinBonusOverride(static_cast<int>(coinsForAWin * birdsHit / birdsToWin));
    GVLevel::levelWon();
}

// The sling

Vec2 Level66::slingPoint() const
{
    return ropeSprite->position() + Vec2{0.25f * ropeSprite->size().width * measure(), 0};
}

void Level66::animateMoxAndSling()
{
    for (Sprite* part : {moxSprite, ropeSprite, slingSprite}) {
        // Stopping and resetting first lets quick throws restart the recoil from rest; otherwise a
        // cut-off skewBy would leave a lasting slant.
        part->stopActions();
        part->setScale(measure());
        part->setSkew({});
        part->run(act::sequence(act::together(act::scaleTo(0.1f, 1.05f * measure()), act::skewBy(0.1f, {0, -7.5f})),
                                act::together(act::scaleTo(0.2f, measure()), act::skewBy(0.2f, {0, 7.5f}))));
    }
}

/// It rises into the sling from below the window.
void Level66::addEgg()
{
    egg = addPicture(eggLayer, "Level66-Egg.png", 0, {slingPoint().x, -0.15f * size().height}, measure());
    egg->run(act::moveTo(0.25f, slingPoint()));

    eggFlame = RocketFlame::create(RocketFlame::fast);
    eggFlame->setAnchor(0.8f, 1);
    eggFlame->setRotation(-90);
    eggFlame->setScale(1.2f);
    egg->add(eggFlame, 1);
    // Each egg has a flame of its own, so one loaded during a rocket must be lit here, and the
    // glow is likewise set anew.
    if (isRocketActive)
        eggFlame->light();
    showGlow(isShieldActive || isPotionActive);
}

void Level66::moveEggToLocation(Vec2 target)
{
    // Counted here and not in throwEgg, so a rocket's throw leaves eggsUsed alone.
    ++eggsUsed;
    throwEgg(act::moveTo(0.24f, target), 1.7f);
}

void Level66::moveEggToLocationForRocket(Vec2 target)
{
    throwEgg(act::together(act::rotateBy(0.05f, -70), act::moveTo(0.27f, target)), 1.2f);
}

/// It swells, and dwindles into the distance.
void Level66::throwEgg(Action* flight, float largest)
{
    // Takes 0.35 seconds against a flight of 0.24, so the egg still shrinks after reaching its
    // target; the sound follows at 0.45.
    Action* depth = act::sequence(act::scaleTo(0.175f, largest * measure()), act::scaleTo(0.175f, 0.2f * measure()));
    Action* eggHitSound = act::call([] { playEffect("Level66-EggHit.mp3"); });
    // A throw may come while the egg is still rising, so the rise is stopped and the egg set in
    // the sling.
    egg->stopActions();
    egg->setPosition(slingPoint());
    egg->run(act::sequence(act::together(depth, flight), act::wait(0.1f), eggHitSound, act::removeSelf()));
    // Has to be last, as it replaces `egg`.
    addEgg();
}
