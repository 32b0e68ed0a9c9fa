/*
 * Turns taps into flights: brains go to the top bar and body parts to the outline. A part leaves
 * `partsLeft` and is counted the moment it is sent, but its picture on the silhouette appears only
 * when the flight ends. The arrival that finds the silhouette complete starts the closing scene,
 * in which the hidden rig jumps onto the raft and drifts off with it, and wins the level.
 */
#include "levels/Level1/Level1.h"

#include "GVSoundManager.h"

namespace {

CharacterBodyParts bodyPartOf(Level1::GameItemTypeLevel1 type)
{
    switch (type) {
    case Level1::brains: return CharacterBodyParts::brains;
    case Level1::hat:    return CharacterBodyParts::hat;
    case Level1::head:   return CharacterBodyParts::head;
    case Level1::legs:   return CharacterBodyParts::legs;
    case Level1::tShirt: return CharacterBodyParts::tShirt;
    default:             return CharacterBodyParts::hands;
    }
}

}

bool Level1::onTouchBegan(const Touch& touch)
{
    if (isHintActive)
        disableQuestion();
    // Comes before the test below, so brains can be picked up even while the rocket is collecting.
    findBrains(touch.location);
    if (isRocketActive || isDecided())
        return false;
    restartHintTimer();
    // Walks a copy, because sending erases from the list. Where parts overlap, one tap takes each
    // of them.
    for (const GameItemTypeLevel1 type : std::vector(partsLeft)) {
        const bool isLeft = std::ranges::count(partsLeft, type) > 0;    // a hand takes the other along
        // The order of the tests matters: a part already sent may have no node any more.
        if (isLeft && item(type)->boundingBox().contains(touch.location)) {
            playEffect("lvl1_itemPick_half.mp3");
            moveBodyPartToFillCharacter(type);
        }
    }
    return true;
}

void Level1::findBrains(Vec2 touch)
{
    for (BrainsCommon* brain : std::vector(brainsLeft)) {
        const bool isAtBird = brain->tag() == hiddenBrainTag;
        // The hidden brain also answers to a tap on the bird's head; the others need a hit on
        // their own box.
        if (!(isAtBird && item(birdHead)->boundingBox().contains(touch)) && !fullBoundingBox(brain).contains(touch))
            continue;
        // Off the list before it flies, so another tap can't count it twice.
        std::erase(brainsLeft, brain);
        inGameTopBar->newBrainFound();
        playEffect(isAtBird ? "Common-SFX-bird1.wav" : "lvl1_itemPick_half.mp3");
        const auto burst = [brain] {
            GVSoundManager::getInstance()->playBrainCollectedSound();
            brain->animateBrainTap();
            brain->setScale(2.5f);
        };
        brain->setVisible(true);
        brain->run(act::sequence(brainFlight(), act::call(burst), act::wait(1.25f), act::removeSelf()));
    }
}

void Level1::moveBodyPartToFillCharacter(GameItemTypeLevel1 type)
{
    sendItem(type);
    // `sendItem` has just ended the emission, so what shows is the rest of the trail where the
    // part lay. The second hand's trail stays hidden.
    if (Node* trail = world->child(trailTag + type))
        trail->setVisible(true);
    if (type == hand0 || type == hand1)
        sendItem(type == hand0 ? hand1 : hand0);
}

void Level1::sendItem(GameItemTypeLevel1 type)
{
    std::erase(partsLeft, type);
    ++fillCharacter->collectedPartsCount;
    Node* flying = item(type);
    // Keeps the node itself, since `item` finds nothing for this type once it is removed.
    const auto arrive = [=, this] {
        flying->removeFromParent();
        partArrived(bodyPartOf(type));
    };
    Action* flight = act::together(act::easeElasticInOut(act::moveTo(0.4f, outlinePosition()), 1), act::rotateBy(0.4f, 360));
    flying->run(act::sequence(act::easeSineInOut(flight), act::call(arrive)));
    if (auto* trail = world->child<Particles>(trailTag + type))
        trail->stopEmission();
}

void Level1::partArrived(CharacterBodyParts part)
{
    fillCharacter->enableBodyPartByType(part);
    playEffect("lvl1_item_click.mp3");
    // A part that lands after the decision is still shown, but can't win a second time.
    if (isDecided() || !fillCharacter->checkIfAllBodyPartsCollected())
        return;
    fillCharacter->setVisible(false);
    leaveOnTheRaft();
    inGameTopBar->stopTime();
    win(3);
}

void Level1::leaveOnTheRaft()
{
    // Ends the bobbing and drifting, which would otherwise mix with the last move.
    item(raft)->stopActions();
    moxRig->setVisible(true);
    playEffect("Common-SFX-jump2.wav");
    moxRig->animateJump();

    const Size body = moxRig->getBoundingBox().size();
    const Vec2 deck = getDefaultPositionForSpriteItem(raft) + Vec2{0.1f * body.width, 0.5f * body.height};
    // Mirrors him by changing the sign of his x scale, which keeps his size.
    const auto turn = [this] { moxRig->setScaleX(-moxRig->scaleX()); };
    const auto driftOff = [this] {
        moxRig->stopAnimateJump(false);
        // Raft and rider get the same way and time, so they stay together. With a scene 1000 wide
        // and a rig 200 high it is {-80, -250}.
        const Vec2 way{-0.08f * size().width, -1.25f * fullBoundingBox(moxRig).height};
        item(raft)->run(act::moveBy(2, way));
        moxRig->run(act::moveBy(2, way));
    };
    moxRig->run(act::sequence(act::wait(0.1f), act::call(turn), act::jumpTo(1, deck, 0.1f * size().width, 1), act::call(driftOff)));
}
