/*
 * Builds the pieces of the level and starts their motions. The init methods share setUp for
 * picture, place and anchor. A car's move and a wheel's turn each have a tag, by which a new
 * action takes the place of the last one and leaves others alone.
 */
#include "levels/Level31/Level31Pieces.h"

#include "GVSingleton.h"
#include "actors/Loops.h"

namespace {

constexpr int moveTag = 1, turnTag = 2;

void setUp(Sprite* piece, const std::string& picture, Vec2 position, Vec2 anchor)
{
    showLevel31Picture(piece, picture);
    piece->setPosition(position);
    piece->setAnchor(anchor);
}

void shrinkAway(Node* piece)
{
    // A turn or a bob without end would go on during the shrinking, so it is stopped first.
    piece->stopActions();
    piece->run(act::sequence(act::scaleTo(0.3f, 0), act::removeSelf()));
}

}

void showLevel31Picture(Sprite* sprite, const std::string& name)
{
    const Sprite* model = GVSingleton::createCenteredSprite(name);
    sprite->setFrame(model->frame());
    sprite->setPart(model->part());
    sprite->setColor(model->color());
}

bool Level31Car::init(Vec2 position)
{
    Sprite::init();
    setUp(this, "car1.png", position, {0, 0});
    // Each side follows the window by itself, so a car is stretched: 1000 by 750 gives scales of
    // 0.38 and 0.6.
    setScale(0.00038f * stage().windowSize().width, 0.0008f * stage().windowSize().height);
    return true;
}

void Level31Car::animateCartToPosition(float duration, Vec2 target, bool moveTo, bool forever)
{
    Action* move = moveTo ? act::moveTo(duration, target) : act::moveBy(duration, target);
    stopActions(moveTag);
    run(forever || !moveTo ? act::forever(move) : move, moveTag);
}

void Level31Car::startWheelAnimation(float speed, float seconds)
{
    for (Sprite* wheel : {rightWheel, leftWheel}) {
        if (!wheel)
            continue;
        wheel->stopActions(turnTag);
        // The angle is fixed when the turn starts, so a new scroll speed needs a new call: speed 5
        // gives 20 degrees a round.
        wheel->run(act::forever(act::rotateBy(seconds, 4 * speed)), turnTag);
    }
}

bool Level31Spike::init(Vec2 position)
{
    Sprite::init();
    setUp(this, "rock0a.png", position, {0, 0});
    setRotation(180);
    return true;
}

bool Level31Coin::init(Vec2 position)
{
    Sprite::init();
    setUp(this, "level31coin.png", position, {1, 0.5f});
    setScale(0.5f);
    startCoinAnimation();
    return true;
}

void Level31Coin::startCoinAnimation()
{
    run(act::forever(act::flipTurnBy(0.3f, 90)));
}

void Level31Coin::startCollectCoinAnimation()
{
    shrinkAway(this);
}

bool Level31Brain::init(Vec2 position)
{
    Sprite::init();
    setUp(this, "IconBrain.png", position, {0.5f, 0.5f});
    setScale(0.25f);
    return true;
}

void Level31Brain::startBrainAnimation()
{
    run(loop::bob(1.2f, {0, 30}));
}

void Level31Brain::startCollectBrainAnimation()
{
    shrinkAway(this);
}
