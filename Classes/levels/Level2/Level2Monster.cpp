#include "levels/Level2/Level2.h"

void Level2::addMonster()
{
    if (monster)
        monster->removeFromParent();
    monsterUp = false;
    monsterTapped = false;
    monster = addPicture(worldBatch, "Level2-monster_2.png", 0, {0, 0}, 1, {0, 0});
    const auto [width, height] = monster->size();
    monster->setScale(0.08f * size().width / width);
    monster->setPosition(getRandomX(), -height);
    addMonsterPart("Level2-monster_0.png", 0.1f);
    addMonsterPart("Level2-monster_1.png", 0.85f);
    addMonsterAnimation();
}

void Level2::addMonsterPart(const std::string& picture, float x)
{
    Sprite* part = addPicture(monster, picture, -1, {x * monster->size().width, monster->size().height});
    part->setScale(monster->boundingBox().width / part->size().width);
}

/// It comes up at ever new places, until it has been tapped.
void Level2::addMonsterAnimation()
{
    const float x = monster->position().x;
    const float depth = -monster->boundingBox().height;
    monster->run(act::sequence(
        act::moveTo(2, {x, 10}), act::call([this] { monsterUp = true; }), act::wait(2), act::moveTo(1, {x, depth}),
        act::call([=, this] {
            monsterUp = false;
            monster->setPosition(getRandomX(), depth);
        }),
        act::wait(0.5f),
        act::call([this] {
            if (!monsterTapped)
                addMonsterAnimation();
        })));
}

bool Level2::onTouchBegan(const Touch& touch)
{
    if (monsterTapped || !monsterUp || !monster->boundingBox().contains(touch.location))
        return true;
    monsterTapped = true;
    playEffect("Common-SFX-monster_growl.mp3");

    // A brain leaps across the river.
    const auto [width, height] = size();
    const bool isLeft = monster->position().x < 0.5f * width;
    fallBrain(monster->position(), act::jumpBy(2.5f, {(isLeft ? 0.4f : -0.4f) * width, 40}, (isLeft ? 0.8f : 0.6f) * height, 1));
    return true;
}
