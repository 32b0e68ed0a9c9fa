/*
 * Builds the river scene and starts and clears its runs. Raft and Mox hang on one deck, so moving
 * the deck steers both while each bobs by its own action. The background comes first in init,
 * because raft, Mox and the tilt picture take their scale from it. levelStart settles the speed
 * before it hands it to the river and the row timer.
 */
#include "levels/Level11/Level11.h"

#include "actors/Cues.h"

namespace {

Action* bobbing(float height)
{
    const Vec2 up{0, height};
    // The four moves add up to nothing, so the node doesn't drift: a height of 1 goes to 1, 0, -1
    // and back to 0 in 0.4 seconds. A negative height begins downwards, which sets Mox against the
    // raft.
    return act::forever(act::sequence(act::moveBy(0.1f, up), act::moveBy(0.1f, -up), act::moveBy(0.1f, -up), act::moveBy(0.1f, up)));
}

}

bool Level11::init()
{
    if (!GVLevel::init())
        return false;
    add(riverBackground = Level11BG::create());
    add(rowLayer = Layer::create());
    add(deck = Node::create(), craftZ);
    deck->setPosition(at(0.25f, 0.5f));
    addCraft();
    addMox();
    return true;
}

void Level11::addCraft()
{
    const float unit = riverBackground->pictureScale();
    craft = addPicture(deck, "Level11-raft.png", 0, {});
    const auto [width, height] = craft->size();
    // Makes the raft 100 units high at the background's scale: a picture 200 high with a unit of
    // 0.5 is scaled by 0.25 and stands 50 high. Its children below are placed in the unscaled
    // picture's measures.
    craft->setScale(100 * unit / height);
    craft->run(bobbing(unit));

    Sprite* waves = addPicture(craft, "Level11-raft_waves.png", -1, {width, 0}, 1, {0.65f, -0.05f});
    waves->run(act::forever(act::sequence(act::together(act::fadeTo(0.25f, 200), act::scaleTo(0.25f, 1.2f, 1)),
                                          act::together(act::fadeTo(0.15f, 255), act::scaleTo(0.15f, 1, 1)))));

    rocketFlame = CommonRocketTop::create();
    rocketFlame->setupInitialScale(0.15f * size().width);
    rocketFlame->startAnimation();
    rocketFlame->setPosition(-0.15f * width, 0.5f * height);
    rocketFlame->setVisible(false);
    craft->add(rocketFlame, -1);

    whiteCraft = addPicture(craft, "Level11-raft_white.png", 0, {}, 1, {0, 0});
    whiteCraft->setVisible(false);
}

void Level11::addMox()
{
    const float unit = riverBackground->pictureScale();
    moxRig = GVTTop::create();
    moxRig->setScale(0.1f * unit);
    moxRig->run(bobbing(-0.5f * unit));
    deck->add(moxRig, 1);
}

Rect Level11::craftBox() const
{
    const Size box = craft->boundingBox().size();
    // Centred on the deck and not on the raft, so the bobbing doesn't shift the box.
    return {deck->position() - Vec2{box.width, box.height} / 2, box};
}

std::vector<Level11Obstacles*> Level11::rows() const
{
    std::vector<Level11Obstacles*> all;
    for (Node* row : rowLayer->children())
        all.push_back(static_cast<Level11Obstacles*>(row));
    return all;
}

// The run

void Level11::levelStart()
{
    GVLevel::levelStart();
    // Gives 7 to 11.
    course = {.brainObstacle = 7 + static_cast<int>(randomNumber() % 5)};
    lastSpeedUpRowCount = coinsCollected = 0;
    setCounterText("Coins Gained", 0);
    // With a start rocket the speed stays as it is, and the tilt picture isn't marked as shown, so
    // a later run without one can still show it.
    if (!startsWith(BoosterRocket)) {
        Level11MoveSpeed = savedMoveSpeed = normalSpeed;
        if (!std::exchange(tiltTutorialShown, true))
            showTiltPicture(cue::tiltOnce({cue::phone::up, cue::phone::down, cue::phone::normal}));
    }
    riverBackground->setSpeed(Level11MoveSpeed);
    riverBackground->startMovement();
    addObstaclesLayer();
    restartRowTimer(Level11MoveSpeed);
    tilt.takeAnew();
}

void Level11::clearRun()
{
    // A move still running on the deck would carry it off again. The bobbing runs on raft and Mox
    // and goes on.
    deck->stopActions();
    deck->setPosition(at(0.25f, 0.5f));
    rowLayer->removeChildren();
}

void Level11::levelWon()
{
    disableAllBoosters();
    GVLevel::levelWon();
}

void Level11::gamePauseScreenResumeButtonSelected()
{
    GVLevel::gamePauseScreenResumeButtonSelected();
    // The phone may be held differently after a pause.
    tilt.takeAnew();
}

/// The phone that shows the tilt, at the start and as the hint.
void Level11::showTiltPicture(Sprite* picture)
{
    picture->setScale(0.7f * riverBackground->pictureScale());
    showCue(picture, craftZ);
}
