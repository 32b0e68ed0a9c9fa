/*
 * Runs the train: its cars, their wheels, and the coins and brains on the roofs. A car's place in
 * cars is its slot, and an item keeps its slot in its tag; carHome turns slots into points for
 * both. shiftTrain moves the train one slot back, addNewItem may fill the last car, and
 * checkCollectItem takes what touches Mox. loadCarts has to come first, since it measures carSize,
 * on which the places rest.
 */
#include "levels/Level31/Level31.h"

#include "actors/BrainsCommon.h"
#include "actors/CoinTop.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

constexpr float carGap = 40;
constexpr float wheelShare = 0.4f;              // of a car's width
constexpr float slideTime = 0.2f;
constexpr int slideTag = 2200;
constexpr int brainCoins[] = {4, 9, 14};        // a jump with so many coins brings the first, second, third brain
constexpr const char* collected = "collected";

/// In place of a slide that is still under way.
void slide(Node* node, Vec2 target, float seconds = slideTime)
{
    node->stopActions(slideTag);
    node->run(act::moveTo(seconds, target), slideTag);
}

}

// Cars

void Level31::loadCarts()
{
    carLayer->removeChildren();
    cars.clear();
    for (int slot = 0; slot < carCount; ++slot) {
        Level31Car* car = Level31Car::create({});
        // Measured before the car is placed, as carHome reckons with it.
        carSize = car->boundingBox().size();
        car->setPosition(carHome(slot));
        car->setName("TrainCar" + std::to_string(slot));
        carLayer->add(car, 0, slot);
        cars.push_back(car);

        car->leftWheel = addPicture(carLayer, "wheel1.png", 1, wheelHome(slot, false));
        car->rightWheel = addPicture(carLayer, "wheel1.png", 1, wheelHome(slot, true));
        for (Sprite* wheel : {car->leftWheel, car->rightWheel})
            wheel->setScale(wheelShare * carSize.width / wheel->size().width);
    }
}

Vec2 Level31::carHome(int slot) const
{
    // Slot 0 is out of sight on the left: cars of 190 stand at -230 in slot 0, at 0 in slot 1 and
    // at 230 in slot 2.
    return {(slot - 1) * (carSize.width + carGap), 0.1f * size().height};
}

Vec2 Level31::wheelHome(int slot, bool isFront) const
{
    return carHome(slot) + Vec2{(isFront ? 1 - wheelShare / 2 : wheelShare / 2) * carSize.width, 0};
}

void Level31::turnWheels()
{
    for (Level31Car* car : cars)
        car->startWheelAnimation(scrollSpeed(), 0.15f);
}

/// All go one slot back; the last car comes to the front at once, out of sight.
void Level31::shiftTrain()
{
    std::ranges::rotate(cars, cars.begin() + 1);
    for (int slot = 0; slot < carCount; ++slot) {
        // The car that went from the front of the list to its end takes no time; a slide would
        // carry it across the window.
        const float seconds = slot == carCount - 1 ? 0 : slideTime;
        cars[slot]->animateCartToPosition(seconds, carHome(slot), true, false);
        slide(cars[slot]->leftWheel, wheelHome(slot, false), seconds);
        slide(cars[slot]->rightWheel, wheelHome(slot, true), seconds);
    }
    for (const Layer* layer : {coinLayer, brainLayer}) {
        for (Node* item : layer->children()) {
            // An item that has come to Mox's slot stays there, while its car moves on.
            if (item->tag() <= moxSlot)
                continue;
            item->setTag(item->tag() - 1);
            slide(item, {itemSpot(item, item->tag()).x, item->position().y});
        }
    }
}

void Level31::driveOff()
{
    constexpr Vec2 way{50, 0};
    constexpr float seconds = 0.1f;
    std::vector<Node*> riders = coinLayer->children();
    std::ranges::copy(brainLayer->children(), std::back_inserter(riders));
    riders.push_back(moxRig);
    for (Level31Car* car : cars) {
        car->animateCartToPosition(seconds, way, false, true);
        riders.insert(riders.end(), {car->leftWheel, car->rightWheel});
    }
    // Wheels and items are not children of the cars, so they need the same step in the same time
    // to keep up: 500 points a second.
    runOnAll(riders, act::forever(act::moveBy(seconds, way)));
    turnWheels();
}

// Coins and brains

void Level31::addNewItem()
{
    // With 4 coins number is 0, so the first brain comes; at a second jump with 4, brainsSpawned
    // is 1 and a coin may come instead. A count that is not listed gives 3, past the end.
    const auto number = std::ranges::find(brainCoins, coinsCollected) - std::begin(brainCoins);
    if (number < std::ssize(brainCoins) && brainsSpawned <= number) {
        ++brainsSpawned;
        createBrain();
    } else if (static_cast<int>(randomFloat(1, 30)) < 7 || isRocketActive) {
        createCoin(carCount - 1);
    }
}

Vec2 Level31::itemSpot(const Node* item, int slot) const
{
    const Vec2 roof = carHome(slot) + Vec2{carSize.width / 2, carSize.height};
    const Rect whole = fullBoundingBox(item);
    return roof + (item->parent() == coinLayer ? Vec2{whole.width / 2, item->boundingBox().height} : Vec2{0, whole.height / 2});
}

void Level31::addItem(Node* layer, Node* item, int slot)
{
    // The layer comes first, since itemSpot tells a coin from a brain by the parent.
    layer->add(item, 0, slot);
    item->setPosition(itemSpot(item, slot));
}

void Level31::createCoin(int slot)
{
    CoinTop* coin = CoinTop::create();
    coin->setupInitialScale(size().width);
    addItem(coinLayer, coin, slot);
    coin->startAnimationCoin();
}

void Level31::createBrain()
{
    BrainsCommon* brain = BrainsCommon::create(size().width);
    addItem(brainLayer, brain, carCount - 1);
    brain->animateBrainIdle();
}

void Level31::checkCollectItem()
{
    const Rect body = moxRig->boundingBox();
    for (Node* coin : coinLayer->children()) {
        // A coin in flight can still be in the layer, so its name keeps it from being counted
        // again at the next step.
        if (coin->name() == collected || coinsCollected == coinsToCollect || !body.intersects(fullBoundingBox(coin)))
            continue;
        logLine("ddd %zd", std::ssize(coinLayer->children()));
        coin->setName(collected);
        playEffect("lvl1_itemPick_half.mp3");
        ++coinsCollected;
        coin->run(effect::coinFlight(onArrival([this] {
            playEffect("brain_pickup_2.mp3");
            showCoinsLeft();
        })));
    }
    for (Node* brain : brainLayer->children()) {
        const Rect whole = fullBoundingBox(brain);
        if (!body.intersects(middleOf(whole, 0.5f, 1)))
            continue;
        brainCollectAnimation(brain->position());
        brain->removeFromParent();
    }
}
