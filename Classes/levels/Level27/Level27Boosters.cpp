#include "levels/Level27/Level27.h"

// What the base doesn't do. Shield and potion matter where something touches Mox, slow motion in his pace and jump.

bool Level27::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterHint && (type != BoosterSlowMo || !isStuck());     // it doesn't free him from a rock
}

/// The ride goes on from where he fell.
void Level27::enableRespawn()
{
    removeChild(bloodTag);
    resetCartAndBoulder();
    grantGrace(graceSeconds);
    GVLevel::enableRespawn();
}

/// At a golden rock it is used up at once.
void Level27::enableShield()
{
    GVLevel::enableShield();
    if (!isStuck())
        return;
    leaveRock();
    boosterShieldUsed();
}

void Level27::enablePotion()
{
    GVLevel::enablePotion();
    leaveRock();
}

/// Through half of the road that is left.
void Level27::enableRocket()
{
    GVLevel::enableRocket();
    leaveRock();
    const int half = static_cast<int>(totalTrackWidth + trackX()) / 2;
    rocketEndX = -static_cast<int>(totalTrackWidth - static_cast<float>(half));
}

void Level27::disableRocket()
{
    GVLevel::disableRocket();
    grantGrace(graceSeconds);
}
