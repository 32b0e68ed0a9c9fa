/*
 * Turns drags into moved mirrors, traces the beam in each step and plays the way out once it wins.
 * A drag shows a loose copy while the real diamond waits on its tile, so the beam does not change
 * before the drop. The first step that finds the laser in its winning state stops the updates,
 * collects the lit brains and starts a timed sequence, whose parts rely on one another's end
 * positions.
 */
#include "levels/Level21/Level21.h"

#include "GVSoundManager.h"

namespace {

constexpr int dragZ = 6;

// The way out, in seconds
constexpr float unlockTime = 1, doorTime = 2, walkTime = 2.25f, capTime = 1, flightTime = 2;

}

// Drags

bool Level21::onTouchBegan(const Touch& touch)
{
    // The finger is asked last, so a touch refused for another reason is not taken as held.
    if (isRocketActive || isDecided() || isHintNew() || !finger.press(touch))
        return false;
    if (isHintActive)
        disableQuestion();
    const auto isUnderFinger = [&](const Sprite* tile) { return tile->child(redTag) && tile->boundingBox().contains(touch.location); };
    if (const auto found = std::ranges::find_if(tiles, isUnderFinger); found != tiles.end()) {
        pickedTile = *found;
        // The child stays, so the tile is not free and cannot be chosen as a target for its own
        // diamond.
        pickedTile->child(redTag)->setOpacity(128);
        dragSprite = addLooseDiamond(touch.location, dragZ);
    }
    return true;
}

void Level21::onTouchMoved(const Touch& touch)
{
    if (finger.move(touch) && dragSprite)
        dragSprite->setPosition(touch.location);
}

void Level21::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch) || !dragSprite)
        return;
    Sprite* target = dropTile();
    // A diamond dropped on its own tile leaves the mirrors as they are.
    if (target != pickedTile)
        moveMirror(pickedTile, target);
    // Removed before the new one is added. When both tiles are the same, this swaps the dimmed
    // diamond for a bright one; the other way round the tile would hold two.
    pickedTile->removeChild(redTag);
    addDiamond(target, redTag);
    dragSprite->removeFromParent();
    dragSprite = pickedTile = nullptr;
}

/// The nearest free one that the dragged diamond overlaps, unless its own is as near.
Sprite* Level21::dropTile() const
{
    const auto distance = [this](const Sprite* tile) { return tile->position().distance(dragSprite->position()); };
    // Starting from its own tile makes that the answer when nothing else fits. A free tile must be
    // strictly nearer: 30 against 30 sends the diamond back.
    Sprite* best = pickedTile;
    for (Sprite* tile : tiles)
        if (isFree(tile) && tile->boundingBox().intersects(dragSprite->boundingBox()) && distance(tile) < distance(best))
            best = tile;
    return best;
}

// The beam

void Level21::moveMirror(const Sprite* from, Sprite* to)
{
    laserBeam->removeObstacleTile(from);
    laserBeam->addObstacleTile(to);
    laserBeam->drawBeam();
}

void Level21::update(float)
{
    laserBeam->drawBeam();
    // The laser gives null past its last brain tile, which ends the loop.
    for (int index = 0; Sprite* tile = laserBeam->getBrainTile(index); ++index)
        tile->setPicture(laserBeam->isBrainCollectable(index) ? "Level21-TileGreen.png" : "Level21-Tile.png");
    if (!laserBeam->isInWinningState())
        return;

    gem->setPicture("Level21-GemUnlocked.png");
    // Otherwise the next step would find the beam still winning and collect and win again.
    stopUpdate();
    inGameTopBar->pauseTime();
    if (isRocketActive)                         // the room was solved as it came
        returnBooster(BoosterRocket);
    disableQuestion();
    collectBrains();
    playLevelWinAnimation();
    // 8.25 seconds in all, so the win comes when the flight is over.
    win(unlockTime + doorTime + walkTime + capTime + flightTime);
}

void Level21::collectBrains()
{
    // Brains go one after the other, at 0.25, 1.25 and 2.25 seconds if all three are lit.
    float delay = 0.25f;
    for (int index = 0; const Sprite* tile = laserBeam->getBrainTile(index); ++index) {
        if (!laserBeam->isBrainCollectable(index))
            continue;
        Node* brain = tile->child(brainTag);
        brain->setVisible(false);
        brainCollectAnimation(tile->position(), brain->rotation(), delay);
        delay += 1;
    }
}

// The way out

void Level21::playLevelWinAnimation()
{
    // The door opens at 1 second, Mox walks at 3, the cap drops at 5.25 and they fly at 6.25. Each
    // part lasts as long as the pause after it.
    run(act::sequence(act::wait(unlockTime), act::call([this] { openDoor(); }),
                      act::wait(doorTime), act::call([this] { walkOut(); }),
                      act::wait(walkTime), act::call([this] { dropCap(); }),
                      act::wait(capTime), act::call([this] { flyOff(); })));
}

void Level21::hideGrid()
{
    for (Sprite* tile : tiles)
        tile->setVisible(false);
}

void Level21::openDoor()
{
    hideGrid();
    laserBeam->setVisible(false);
    // Down by the height of its top edge, which ends at the bottom of the window. The gem goes the
    // same way and stays on the door.
    runOnAll({door, gem}, act::moveBy(doorTime, {0, -door->boundingBox().maxY()}));
    playEffect("Level3-DoorOpen.mp3");
}

void Level21::walkOut()
{
    mox->animateWalk();
    mox->run(act::sequence(act::moveBy(walkTime, {0.3f * size().width, -0.05f * fullBoundingBox(mox).height}),
                           act::call([this] { mox->stopAnimateWalk(); })));
}

void Level21::dropCap()
{
    // Taken when the walk is over, so it is the place where he stands now.
    const Vec2 head = mox->position() + Vec2{0.3f * cap->boundingBox().width, 0.31f * fullBoundingBox(mox).height};
    cap->run(act::together(act::rotateBy(capTime, -200), act::moveTo(capTime, head)));
    playEffect("Common-SFX-falldown.wav");
}

void Level21::flyOff()
{
    capFan->run(loop::frames(pictures("Level21-MoxCapFanSpin%d.png", 1, 2), 0.1f));
    mox->setRotation(10);
    cap->setRotation(10);
    // Both get the one way worked out for Mox, which keeps the cap on his head until he is past
    // the right edge.
    runOnAll({mox, cap}, act::moveBy(flightTime, at(1.1f, 0.5f) - mox->position()));
    GVSoundManager::getInstance()->playSoundEffect("Common-SFX-birdfly.wav", true);
}
