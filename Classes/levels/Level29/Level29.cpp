/*
 * Runs the rail yard step by step: carts roll out of the entry, taps switch the junctions, and
 * cargo is counted home until forty monsters win. `levelStart` zeroes the counters, then `update`
 * drives the run: it moves the carts on rails and hands them to the checks for junctions, slime,
 * caves and crashes. Both spawning and speeding up compare `frameCount` with the step of the last
 * such event, so a pause is made by moving that mark along.
 */
#include "levels/Level29/Level29.h"

#include "levels/shared/Backdrop.h"

namespace {

using enum TrackPiece::Way;

constexpr Size plan{1334, 750};
// The order is that of `pieceIndex`, by which the junctions look up their blocked sides, so the
// rows can't be swapped freely. In a corner the second side follows the first clockwise, as
// `setDirs` expects.
constexpr struct { Vec2 place; TrackPiece::Dirs dirs; } junctionPlan[] = {
    {{525, 530}, {{{right, left}, {down, left}, {right, down}}}},
    {{825, 530}, {{{right, left}, {down, left}, {right, down}}}},
    {{525, 65},  {{{right, left}, {left, up},   {up, right}}}},
    {{825, 65},  {{{right, left}, {up, right},  {left, up}}}},
};
constexpr Vec2 cavePositions[] = {{1200, 530}, {1100, 65}, {135, 65}, {135, 530}};       // cats, red monsters, brains, the entry
constexpr Vec2 slimePosition{825, 300};

constexpr float baseSpeed = 15;
constexpr int speedUpInterval = 1125;
constexpr int firstSpawnInterval = 195, lastShrinkingInterval = 120;
constexpr int cartsToABrain = 8;
constexpr float tapReach = 50;                  // points to each side of a junction

}

bool Level29::init()
{
    if (!GVLevel::init())
        return false;
    Backdrop* background = Backdrop::create("Level29BG.png");
    background->stretchOverWindow();
    // Read after the stretching, since speeds, cave sizes and hands are all derived from it.
    level29Scale = {background->scaleX(), background->scaleY()};
    add(background, -2);

    add(tracksLayer = Layer::create());
    add(cartsLayer = Layer::create());
    add(hintLayer = Layer::create());
    for (int i = 0; i < std::ssize(junctions); ++i)
        spawnTrack(i);
    spawnSlime();
    return true;
}

Vec2 Level29::inYard(Vec2 drawn) const
{
    // In a window of 2668 x 1500 the junction drawn at (525, 530) stands at (1050, 1060).
    return {drawn.x / plan.width * size().width, drawn.y / plan.height * size().height};
}

Vec2 Level29::cavePosition(int cave) const
{
    return inYard(cavePositions[cave]);
}

void Level29::spawnTrack(int index)
{
    TrackPiece* junction = junctions[index] = TrackPiece::create();
    junction->setupInitialScale(0.2f * size().width);
    junction->setPosition(inYard(junctionPlan[index].place));
    junction->setDirs(junctionPlan[index].dirs);
    junction->pieceIndex = index;
    tracksLayer->add(junction);
}

void Level29::spawnSlime()
{
    slime = addPicture(this, "Level29_Slowslime.png", -1, inYard(slimePosition));
    slime->setRotation(90);
    slime->setScale(0.7f * level29Scale.x, 0.7f * level29Scale.y);
}

void Level29::resetTracks()
{
    for (TrackPiece* junction : junctions)
        junction->changeTrack(true);
}

// The run

void Level29::levelStart()
{
    GVLevel::levelStart();
    resetTracks();
    // Cut to a whole number. At scale 1 it is 15, which makes 9 points a step off the slime.
    cartSpeed = static_cast<int>(std::pow(level29Scale.x, 1.25f) * baseSpeed);
    spawnInterval = firstSpawnInterval;
    frameCount = lastSpeedUpFrame = 0;
    spawnsSinceBrain = brainCartsSpawned = monsterCartsSpawned = cartsDelivered = 0;
    hintShowCount = 0;
    showCartsLeft();
    cartsLayer->removeChildren();
    // Must follow the zeroing above, because `addCart` counts this cat and marks the step of the
    // last spawn.
    addCart(Minecart::cat);                     // straight on to its cave, as the tutorial's three taps leave it
    if (!hasStartBooster())
        after(0.5f, &Level29::beginTutorial);
}

/// The coins go by the carts that were spent on the forty, in place of the time. The fortieth is still in the yard.
void Level29::levelWon()
{
    GVLevel::levelWon();
    // Carts still in the layer aren't spent, but the fortieth is, hence the 1: with 45 monsters
    // sent and 4 carts left in the layer, 42 were spent.
    const int spent = monsterCartsSpawned - static_cast<int>(cartsLayer->childCount()) + 1;
    winScreen->updateScreenWithInfo(spent, inGameTopBar->brainsFound, inGameTopBar->coinBonusOverride, getLevelType(), cartsToCollect);
}

void Level29::showCartsLeft()
{
    setCounterText("Carts to Collect", std::max(0, cartsToCollect - cartsDelivered));
}

bool Level29::onTouchBegan(const Touch& touch)
{
    for (TrackPiece* junction : junctions) {
        const Vec2 off = touch.location - junction->position();
        if (std::abs(off.x) <= tapReach && std::abs(off.y) <= tapReach)
            junction->changeTrack(false);
    }
    // A tap anywhere ends the hint. In the tutorial the count goes 1, 2, 3 as hints open, so the
    // third tap finds it at 3 and opens no more.
    if (isHintActive && !isHintNew()) {
        disableQuestion();
        if (hintShowCount < tutorialPasses)
            enableQuestion();
    }
    return true;
}

// The flow of carts

void Level29::update(float)
{
    // Both counters grow together while a hint stands, so it uses up none of the time to the next
    // speed-up.
    if (isHintActive)
        ++lastSpeedUpFrame;
    if (++frameCount > lastSpeedUpFrame + speedUpInterval)
        speedUp();
    if (isSlowMotionActive)
        cartSpeed = 1;
    // Looks at all carts in the layer, flying ones too. An empty layer also ends the shield.
    if (isShieldActive && std::ranges::none_of(carts(), &Minecart::isForceFieldActive))
        disableShield();
    if (cartsDelivered >= cartsToCollect)
        return win();
    if (isRocketActive)
        return;

    // The wait for the next cart starts anew when the hint ends. In an empty yard it isn't held
    // back, so a cart can still come.
    if (isHintActive && cartsLayer->childCount() > 0)
        lastSpawnFrame = frameCount;
    if (frameCount > lastSpawnFrame + spawnInterval)
        spawnNext(cartsToABrain, false);
    // The list is a copy, so a check may remove a cart. The slime check comes last and sets the
    // speed for the next step's roll.
    for (Minecart* cart : cartsOnRails()) {
        if (!isHintActive)
            cart->roll();
        checkCartAndTrackColl(cart);
        checkCartAndSlimeColl(cart);
    }
    // Asked again for each cart, because a wrong cave may have just lost the level.
    for (Minecart* cart : cartsOnRails())
        if (!isDecided())
            checkCartAndCaveColl(cart);
    if (!isDecided())
        checkCartAndCartColl();
}

void Level29::speedUp()
{
    lastSpeedUpFrame = frameCount;
    // The interval goes from 195 by twos to 119, and from then on neither it nor the speed changes
    // here.
    if (spawnInterval < lastShrinkingInterval)
        return;
    const float speedUpAmount = level29Scale.x * level29Scale.x + level29Scale.y * level29Scale.y;
    spawnInterval -= 2;
    // At scale 1 the amount is 2, so a speed of 15 becomes 19.
    cartSpeed = static_cast<int>(cartSpeed + 2 * speedUpAmount);
    animateText("Speeding Up");
}

void Level29::spawnNext(int brainAfter, bool withRocket)
{
    // With 8 given, seven monsters go ahead and the eighth cart carries a brain, until the three
    // brains are out.
    const bool isBrainDue = spawnsSinceBrain + 1 >= brainAfter && brainCartsSpawned < brainCarts;
    if (!isBrainDue)
        return spawnMonster(withRocket);
    ++brainCartsSpawned;
    spawnsSinceBrain = 0;
    addCart(Minecart::brain, withRocket);
}

void Level29::spawnMonster(bool withRocket)
{
    addCart(randomNumber() % 2 == 0 ? Minecart::cat : Minecart::redMonster, withRocket);
}

Minecart* Level29::addCart(Minecart::Cargo cargo, bool withRocket)
{
    Minecart* cart = Minecart::create();
    cart->addMonster(cargo);
    cart->setupInitialScale(size().width);
    const float pace = withRocket ? 0.5f : 1;
    // The target is read here, before the scale is set to 0 below; the other way round the cart
    // would stay invisible.
    cart->run(act::together(act::fadeIn(0.25f * pace), act::scaleTo(0.3f * pace, cart->scale())));
    cart->setOpacity(0);
    cart->setScale(0);
    cart->setPosition(cart->cameFrom = cavePosition(entry));
    cartsLayer->add(cart);

    lastSpawnFrame = frameCount;
    if (cargo != Minecart::brain) {
        ++monsterCartsSpawned;
        ++spawnsSinceBrain;
    }
    if (withRocket)
        enableRocketOnCart(cart);
    if (isPotionActive)
        cart->addMoxBackgroundGlow();
    return cart;
}

std::vector<Minecart*> Level29::carts() const
{
    // The cast holds because `addCart` puts nothing but carts into this layer.
    std::vector<Minecart*> all;
    for (Node* cart : cartsLayer->children())
        all.push_back(static_cast<Minecart*>(cart));
    return all;
}
