/*
 * Builds a level's tile in layers: the picture, a dark strip with number and best time, and a
 * shade with a lock over the whole tile. The rectangle and the level must be set before
 * `initialize`, which reads both, and strip and lock must exist before `refreshLockStatus` chooses
 * between them. The best time is read once while building, so a later record does not change the
 * label.
 */
#include "CustomSprites/GVLevelButton.h"

#include "GVLevelData.h"
#include "GVSingleton.h"
#include "GVStorage.h"

GVLevelButton* GVLevelButton::createWithRectAndLevel(const Rect& rect, int level)
{
    auto* button = make<GVLevelButton>();
    if (!button)
        return nullptr;
    button->setRect(rect);
    button->level = level;
    button->initialize();
    return button;
}

void GVLevelButton::initialize()
{
    const GVLevelData* data = GVSingleton::getInstance()->levelDataWithLevelId(level);
    picture = GVSingleton::createSpriteWithImageName(data ? data->getMenuImageName() : "");
    // Scales the two axes separately, so the picture fills the tile whatever its proportions are.
    picture->setScale(boxSize().width / picture->size().width, boxSize().height / picture->size().height);
    add(picture);
    addTopBlackBar();
    addLockView();
    refreshLockStatus();
}

Sprite* GVLevelButton::addShade(const Rect& rect)
{
    Sprite* shade = Sprite::create();
    shade->setAnchor(0, 0);
    shade->setPosition(rect.origin());
    shade->setPart({{}, rect.size()});
    shade->setColor(black);
    shade->setOpacity(150);
    add(shade);
    return shade;
}

void GVLevelButton::addTopBlackBar()
{
    const Size tile = boxSize();
    // The upper fifth: on a tile of 200 by 150 the strip is 30 high and starts at y = 120.
    const float height = tile.height * 0.2f;
    topBar = addShade({0, tile.height - height, tile.width, height});
    const Rect box = topBar->boundingBox();
    logLine("Top Black bar Rect : (%f, %f) (%f, %f)", box.x, box.y, box.width, box.height);
    addLevelNumberLabel();
    addBrains();
}

void GVLevelButton::addLevelNumberLabel()
{
    const Size box{topBar->size().width * 0.7f, topBar->size().height * 0.9f};
    const std::string time = GVSingleton::getTimeStringFromSeconds(GVStorage::getBestTimeForLevel(level));
    Label* label = GVSingleton::createAppLabel("Level " + std::to_string(level) + "  " + time, box.height * 0.7f);
    label->setColor({238, 195, 23});
    label->setBox(box.width, box.height);
    topBar->add(label);
}

void GVLevelButton::addLockView()
{
    const Size tile = boxSize();
    lockView = addShade({{}, tile});
    Sprite* lock = GVSingleton::createSpriteWithImageName("IconBoosterLocked.png");
    lock->setScale(tile.width * 0.2f / lock->size().width);
    // Measured after scaling, so the lock is centred by the size it is shown at, a fifth of the
    // tile's width.
    const Size icon = lock->boundingBox().size();
    lock->setPosition((tile.width - icon.width) / 2, (tile.height - icon.height) / 2);
    lockView->add(lock);
}

void GVLevelButton::refreshLockStatus()
{
    // Exactly one of the two is visible. Nothing here watches the storage, so this has to be
    // called again once a level has been unlocked.
    const bool isLocked = GVStorage::isLevelLocked(level);
    topBar->setVisible(!isLocked);
    lockView->setVisible(isLocked);
}
