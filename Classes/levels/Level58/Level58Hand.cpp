/*
 * Stands the hand upright and moves it up and down by its point for a number of taps, then hides
 * it.
 */
#include "levels/Level58/Level58Hand.h"

void Level58Hand::setupChildSprites()
{
    HandCommon::setupChildSprites();
    hand->setRotation(0);
}

void Level58Hand::setupDefaultPositions()
{
    const Rect box = hand->boundingBox();
    tapPosition = {0, 0};
    handPosition = {0.3f * box.width, -0.6f * box.height};
}

void Level58Hand::animateTap(int count)
{
    stopAnimateTap();
    setVisible(true);
    hand->run(act::repeat(act::sequence(act::easeBackIn(act::moveBy(0.5f, {0, 40})), act::easeBackOut(act::moveBy(0.5f, {0, -40}))), count));
    // 0.55 + 0.2 + 0.25 make one second, in step with the hand's two moves of 0.5.
    tapSprite->run(act::repeat(act::sequence(act::wait(0.55f), act::show(), act::wait(0.2f), act::hide(), act::wait(0.25f)), count));
    run(act::sequence(act::wait(count), act::hide()));
}
