/*
 * Builds the slingshot scene, starts and clears its runs, and counts the monsters down to the win.
 * The background comes first, because Mox, his flame and their scale are measured by it.
 * levelStart resets the count and sets the stream of monsters going. When countMonsters reaches
 * zero, the win sequence halts play and collects the brains that are left, one after another,
 * before the win takes effect.
 */
#include "levels/Level36/Level36.h"

namespace {

constexpr int flameZ = 1, moxZ = 2, instructionZ = 12;
constexpr float secondsPerBrain = 1.55f;        // its whole flight to the top bar

}

bool Level36::init()
{
    if (!GVLevel::init())
        return false;
    add(levelBG = Level36BG::create());
    addSlingMox();
    add(monsterLayer = Layer::create());
    add(rockLayer = Layer::create());
    showMonstersLeft();
    return true;
}

void Level36::addSlingMox()
{
    sheets().add("GVTSide.plist");              // for his picture when he is grabbed
    slingMox = addPicture(this, "Level36-mox_slingshot0.png", moxZ, {}, 1, {0.5f, 0});
    rocketSprite = RocketFlame::create(RocketFlame::slow);
    // The flame's lower right corner is at his feet, so it stretches out to the left.
    rocketSprite->setAnchor(1, 0);
    rocketSprite->setPosition(levelBG->moxPosition());
    rocketSprite->setScale(0.5f * levelBG->pictureScale());
    add(rocketSprite, flameZ);
    resetMox();
}

void Level36::resetMox()
{
    // Undoes a grab: the fall is stopped by its tag, and place and size are restored, since
    // showGrab has made him smaller.
    moxGrabbed = false;
    slingMox->stopActions(grabTag);
    slingMox->setPosition(levelBG->moxPosition());
    slingMox->setScale(0.6f * levelBG->pictureScale());
    resetSling();
}

// The run

void Level36::levelStart()
{
    GVLevel::levelStart();
    monstersDestroyed = 0;
    showMonstersLeft();
    enableStartBooster();
    addObstacles();
    // Wait a second, so that a monster has time to come into the window for the hand to point at.
    if (!hasStartBooster())
        after(1, &Level36::addHand);
}

void Level36::clearRun()
{
    rockLayer->removeChildren();
    monsterLayer->removeChildren();
    levelBG->addBrains();
    resetMox();
}

void Level36::levelLost()
{
    GVLevel::levelLost();
    playEffect("Common-SFX-hitobstacle.wav");
}

void Level36::showMonstersLeft()
{
    // The singular is used for 0 as well as for 1.
    setCounterText(monstersLeft() > 1 ? "Monsters Left" : "Monster Left", monstersLeft());
}

void Level36::countMonsters(int destroyed)
{
    monstersDestroyed += destroyed;
    showMonstersLeft();
    // More monsters may fall than are needed, as monstersLeft stops at 0; isDecided keeps the win
    // from starting twice.
    if (monstersLeft() == 0 && !isDecided())
        startWinSequence();
}

// The win: the brains that he has saved count as found.

void Level36::startWinSequence()
{
    disableAllBoosters();
    lockPauseButton();
    pauseActionsMonster();
    // Without updates no further monster is sent at the brains while they are being collected.
    stopUpdate();
    const int brains = brainsLeft();
    if (brains == 0) {
        animateInstructionText("No Brains Left");
        win(2.2f);
        return;
    }
    run(act::repeat(act::sequence(act::call([this] { brainEndAnimation(); }), act::wait(secondsPerBrain)), brains));
    // The win waits for the last flight: 3 brains take 3 * 1.55 = 4.65 seconds.
    win(brains * secondsPerBrain);
}

void Level36::brainEndAnimation()
{
    if (brainsLeft() == 0)                      // a monster was still diving for it
        return;
    // The place is read before the brain is removed; the next call then finds the one below on
    // top.
    brainCollectAnimation(levelBG->topBrain()->position());
    levelBG->removeBrain();
}

void Level36::animateInstructionText(const std::string& text)
{
    Label* label = createGoldText(text, 0.18f * size().height, at(0.5f, 0.55f));
    label->setOpacity(0);
    label->setScale(0);
    label->setName(passingName);
    add(label, instructionZ);
    // Takes 0.5 + 0.7 + 0.9 = 2.1 seconds, just within the 2.2 that startWinSequence gives it.
    label->run(act::sequence(act::together(act::scaleTo(0.5f, 0.5f), act::fadeIn(0.5f)), act::wait(0.7f), act::fadeOut(0.9f), act::removeSelf()));
}
