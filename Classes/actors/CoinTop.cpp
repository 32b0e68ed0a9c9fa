/*
 * Spins a coin under a tag, so that stopping it spares other actions.
 */
#include "actors/CoinTop.h"

namespace {

constexpr int spinTag = 98172;

}

void CoinTop::setupChildSprites()
{
    coin = addPart("Common-coin1.png");
}

void CoinTop::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(coin, referenceWidth * 0.07);
    // This size is in the node's own units, so the scale applies to it too.
    setSize(coin->size());
}

void CoinTop::startAnimationCoin()
{
    coin->run(loop::frames(pictures("Common-coin%d.png", 1, 4), 0.15f), spinTag);
}

void CoinTop::stopAnimationCoin()
{
    coin->stopActions(spinTag);
}
