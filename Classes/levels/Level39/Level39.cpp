/*
 * Sets up each run and then tests Mox every frame against carts, brains and coins, in that order.
 * Only currentRow decides which carts can hit him, so whatever moves him between rows must keep it
 * up to date. A coin leaves its line at the touch but is counted when its flight ends, and the
 * last one counted brings the exit. clearRun() takes away the brains and the Mox that levelStart()
 * adds, and rebuilds the lines in full.
 */
#include "levels/Level39/Level39.h"

#include "levels/shared/Effects.h"

namespace {

constexpr int exitZ = 101, flyingCoinZ = 150;
// Has to match the coins in the table of Level39MonsterLayer, 1 + 2 + 1 + 2 + 3 + 1 = 10. With
// fewer there, the counter would never reach zero and no exit would appear.
constexpr int coinsToWin = 10;

/// In shares of the window. Each shows when the one before it is taken.
constexpr Vec2 brainPlaces[] = {{0.26f, 0.94f}, {0.5f, 0.06f}, {0.74f, 0.94f}};
constexpr Size brainReach{50, 50};

}

bool Level39::init()
{
    if (!GVLevel::init())
        return false;
    add(background = Level39BG::create());
    add(brainLayer = Layer::create());
    // The background comes first because its init() measures the scale that carts and coins are
    // built with.
    add(monsterLayer = Level39MonsterLayer::create(background->pictureScale()));
    return true;
}

void Level39::levelSetup()
{
    GVLevel::levelSetup();
    monsterLayer->stopMovement();
}

void Level39::addMox()
{
    hero = mox = GVTTop::create();
    mox->setPosition(0.25f * size().width, bottomY * size().height);
    mox->setupInitialScale(0.5f * size().width);
    mox->setRotation(facingUp);
    add(mox);
    currentRow = bottomRow;
}

void Level39::addBrain()
{
    int tag = firstBrainTag;
    for (const Vec2 place : brainPlaces) {
        BrainsCommon* brain = BrainsCommon::create(size().width, at(place));
        brain->setVisible(tag == firstBrainTag);
        brain->animateBrainIdle();
        brainLayer->add(brain, 0, tag++);
    }
    brainsFound = 0;
}

void Level39::addExit()
{
    exitArrow = ExitArrow::create();
    exitArrow->setScale(0.125f * size().height / exitArrow->size().height);
    const Rect box = exitArrow->boundingBox();
    exitArrow->setPosition(size().width - 0.6f * box.width, 0.6f * box.height);
    exitArrow->setShown(true);
    add(exitArrow, exitZ);
}

// The run

void Level39::levelStart()
{
    GVLevel::levelStart();
    coinsLeft = coinsToWin;
    setCounterText("Coins Left", coinsLeft);
    monsterLayer->setSpeed(Level39MonsMoveTime);
    monsterLayer->startMovement();
    addBrain();
    addMox();
    // The hand stops the carts that have just been set rolling, so it must come after
    // startMovement(). With the rocket they roll from the start.
    if (!startsWith(BoosterRocket))
        showTutorialLeft();
}

void Level39::clearRun()
{
    // Old lines go before new ones are added, since both carry the same tags and piecesIn() finds
    // a line by its tag.
    monsterLayer->removeAllLines();
    monsterLayer->addallMonsters();
    brainLayer->removeChildren();
    if (mox)
        mox->removeFromParent();
    if (exitArrow)
        std::exchange(exitArrow, nullptr)->removeFromParent();
}

void Level39::update(float)
{
    if (!isDecided() && !isRocketActive)
        checkMoxCollision();
    checkBrainPick();
    if (isDecided())
        return;
    mox->setX(std::clamp(mox->position().x, 0.0f, size().width));       // a knock ends at the edge

    const Rect box = fullBoundingBox(mox);
    if (const std::optional<Vec2> coin = monsterLayer->checkCoinCollision(box))
        playCoinCollectAnimation(*coin);
    fadeWhatCovers(box);
    if (currentRow == bottomRow || currentRow == topRow)
        mox->setRotation(currentRow == topRow ? facingDown : facingUp);
}

/// Counter and brains bar lie over the top platform.
void Level39::fadeWhatCovers(const Rect& box)
{
    GVCustomSprite* counter = counterBox();
    const uint8_t opacity = box.intersects(counter->boundingBox()) ? 80 : 255;
    counter->setCascadesOpacity(true);
    counter->setOpacityBackgroundBlack(opacity);
    counter->setOpacity(opacity);

    const Rect bar = inGameTopBar->getBrainBarRect();
    inGameTopBar->setBrainBarFade(box.intersects({inGameTopBar->pointToWorld(bar.origin()), bar.size()}));
}

// Carts: only those of his row count, and only his middle.

void Level39::checkMoxCollision()
{
    for (Node* cart : monsterLayer->cartsIn(currentRow)) {
        const Rect box = Level39MonsterLayer::boxOf(cart);
        if (!box.contains(mox->position()))
            continue;
        logLine("collion found in line %d", currentRow);
        effect::blastBetween(this, mox->position(), box.origin());
        // Potion and grace are asked before the shield, so no shield is spent while either lasts.
        // A derailed cart is hidden, and cartsIn() then leaves it out, so it does not hit again in
        // the next frame.
        if (isPotionActive || hasGrace()) {
            monsterLayer->derailCart(cart);
            playEffect("Common-SFX-hitobstacle.wav");
        } else if (isShieldActive) {
            monsterLayer->derailCart(cart);
            knockMoxBack(cart->position().x);
            boosterShieldUsed(0.3f, {.keepsGlow = true, .renews = true});
        } else {
            flingMox(cart->position().x);
        }
        return;
    }
}

void Level39::knockMoxBack(float cartX)
{
    const float x = mox->position().x;
    const float way = 0.14f * size().width;
    // On a line that rolls left he is pushed away from the cart. On one that rolls right he goes
    // right, even past a cart ahead, unless that would take him out of the window: at 1000 wide,
    // from 900 with the cart at 920, 900 + 140 is too far, so he ends at 760.
    const bool rollsLeft = Level39MonsterLayer::directionOf(currentRow) < 0;
    const bool toTheLeft = rollsLeft ? x <= cartX : x + way > size().width && x < cartX;
    mox->run(act::moveBy(0.1f, {toTheLeft ? -way : way, 0}), knockTag);
}

void Level39::flingMox(float cartX)
{
    playEffect("Common-SFX-hitobstacle.wav");
    // Kept before the jump moves him, because enableRespawn() chooses the row of his return by
    // this height. The jump itself ends at the window's lower edge.
    hitPosition = mox->position();
    const Vec2 way{(hitPosition.x < cartX ? -0.2f : 0.2f) * size().width, -hitPosition.y};
    runMove(act::together(act::jumpBy(0.26f, way, 0.2f * size().height, 1), act::rotateBy(0.26f, 180)));
    lose(0.3f);
}

/// In place of the last step or hop, to which it would add.
void Level39::runMove(Action* move)
{
    mox->stopActions(moveTag);
    mox->run(move, moveTag);
}

// Brains and coins

void Level39::checkBrainPick()
{
    Node* brain = nextBrain();
    // Both boxes start at their node's position, so they overlap when the two positions are less
    // than 50 points apart each way. A brain at (260, 940) is taken from (300, 900), but not from
    // (320, 940).
    if (!brain || !Rect(mox->position(), brainReach).intersects({brain->position(), brainReach}))
        return;
    brainCollectAnimation(brain->position());
    brain->removeFromParent();
    ++brainsFound;
    // The raised brainsFound makes nextBrain() look for the following tag, 5002 after 5001. After
    // the third it finds null.
    if (Node* next = nextBrain())
        next->setVisible(true);
}

void Level39::playCoinCollectAnimation(Vec2 place)
{
    effect::flyingCoin(this, {.place = place, .anchor = {0, 0}, .scale = 0.5f, .z = flyingCoinZ}, onArrival([this] {
        playEffect("lvl1_itemPick_half.mp3");
        setCounterText("Coins Left", --coinsLeft);
        if (coinsLeft == 0)
            addExit();
    }));
}
