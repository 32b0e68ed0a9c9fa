#include "levels/Level39/Level39.h"

namespace {

constexpr float hopSeconds = 0.24f, hopInterval = 0.26f;

/// He comes back on the first of these whose limit lies above the hit. In shares of the window.
constexpr struct { float limit; int row; float y; } refuges[] = {{0.425f, 0, 0.04f}, {0.8f, 5, 0.615f}, {1, 8, 0.96f}};

}

void Level39::enableRespawn()
{
    const auto* refuge = std::ranges::find_if(refuges, [this](const auto& each) { return hitPosition.y < each.limit * size().height; });
    currentRow = refuge->row;
    mox->stopActions(moveTag);
    mox->setPosition(hitPosition.x, refuge->y * size().height);
    GVLevel::enableRespawn();
}

/// From the card, it leaves the first hand but spares the second.
void Level39::enableShield()
{
    GVLevel::enableShield();
    openingTutorial = false;
}

// Slow motion sets the carts going even under a hand.

void Level39::enableSloMo()
{
    GVLevel::enableSloMo();
    monsterLayer->setSpeed(Level39MonsMoveTimeSlomo);
    monsterLayer->startMovement();
}

void Level39::disableSloMo()
{
    GVLevel::disableSloMo();
    monsterLayer->setSpeed(Level39MonsMoveTime);
    monsterLayer->startMovement();
}

// The rocket hops to half of the coins that are left and lands on a platform. With none left it flies to the exit.

void Level39::enableRocket()
{
    GVLevel::enableRocket();
    mox->stopActions(knockTag);
    rocketHopsLeft = (coinsLeft + 1) / 2;
    if (rocketHopsLeft == 0) {
        currentRow = bottomRow;
        hopTo({exitX * size().width, bottomY * size().height}, &Level39::disableRocket);
        return;
    }
    every(hopInterval, &Level39::autoCollectCoin);
    autoCollectCoin();
}

void Level39::autoCollectCoin()
{
    for (int row = bottomRow; row <= topRow; ++row) {
        const std::vector<Node*> coins = monsterLayer->coinsIn(row);
        if (coins.empty())
            continue;
        currentRow = row;
        const bool isLast = --rocketHopsLeft == 0;
        if (isLast)
            cancel(&Level39::autoCollectCoin);
        hopTo(Level39MonsterLayer::placeOf(coins.front()), isLast ? &Level39::landRocket : nullptr);
        return;
    }
    landRocket();                               // the rest are on their way to the counter
}

void Level39::landRocket()
{
    const bool isLow = mox->position().y < 0.5f * size().height;
    currentRow = isLow ? bottomRow : topRow;
    hopTo({mox->position().x, (isLow ? bottomY : topY) * size().height});
    disableRocket();
}

/// A hop outlasts a rocket that is cut short, but nothing follows it then.
void Level39::hopTo(Vec2 place, void (Level39::*next)())
{
    runMove(act::sequence(act::moveTo(hopSeconds, place), act::call([=, this] {
        if (next && isRocketActive)
            (this->*next)();
    })));
}

void Level39::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level39::autoCollectCoin);
    grantGrace(1);
}
