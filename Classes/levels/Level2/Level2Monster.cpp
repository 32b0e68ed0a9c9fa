/*
 * Keeps one monster in the river, replacing any earlier one, and turns a successful tap into a
 * leaping brain.
 */
#include "levels/Level2/Level2.h"

void Level2::addMonster()
{
    if (monster)
        monster->removeFromParent();
    monster = RiverMonster::create([this] { return getRandomX(); });
    river->add(monster);
}

bool Level2::onTouchBegan(const Touch& touch)
{
    if (monster->tap(touch.location))
        fallBrain(monster->position(), monster->brainLeap());
    return true;
}
