#include "levels/Level66/Level66.h"

#include "actors/Cues.h"

// Slow motion only lengthens `stayTime`.

bool Level66::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterHint || (birdsHit < birdsToWin && (birdForHint() || !allNestsFull()));
}

/// The loss may have overtaken the last bird.
void Level66::enableRespawn()
{
    GVLevel::enableRespawn();
    grantGrace(eggSeconds);                     // for a second snake, at which an egg still flies
    after(0.2f, &Level66::checkEndConditions);
}

// Shield and potion glow around the egg.

void Level66::showGlow(bool shown)
{
    if (shown)
        effect::glow(egg, {.anchor = {0.27f, 0.225f}, .scale = 1.75f});
    else
        egg->removeChild(effect::glowTag);
}

// The rocket throws at every bird, with half of the twelve eggs that are not used yet, and hits one at least.

void Level66::enableRocket()
{
    GVLevel::enableRocket();
    rocketEggTarget = (birdsToWin + eggsUsed) / 2;
    rocketBirdTarget = birdsHit + 1;
    eggFlame->light();
    scheduleObstacles();
    every(2 * obstacleCreationTime(), &Level66::throwEggForRocket);
    throwEggForRocket();
}

void Level66::throwEggForRocket()
{
    for (int nest = 0; nest < Level66BG::nestCount; ++nest) {
        Node* bird = birdLayer->child(nest);
        if (!bird)
            continue;
        playEffect("Common-SFX-not_pos.mp3");
        moveEggToLocationForRocket(correctedNestPositionBird(nest));
        hitBird(bird);
        if (eggsUsed >= birdsToWin)
            checkEndConditions();
    }
}

void Level66::disableRocket()
{
    GVLevel::disableRocket();
    eggFlame->putOut();
    cancel(&Level66::throwEggForRocket);
    scheduleObstacles();
}

// The hand: the creatures wait under it. The opening one goes with any tap, the hint's with a tap on its bird.

void Level66::enableQuestion()
{
    GVLevel::enableQuestion();
    addHand();
}

void Level66::disableQuestion()
{
    GVLevel::disableQuestion();
    removeHand();
}

/// In the first nest that has one.
Node* Level66::birdForHint() const
{
    for (int nest = 0; nest < Level66BG::nestCount; ++nest)
        if (Node* bird = birdLayer->child(nest))
            return bird;
    return nullptr;
}

void Level66::addHand()
{
    removeHand();
    Node* bird = birdForHint();
    if (!bird && allNestsFull())
        return returnBooster(BoosterHint);
    if (!bird)
        bird = addBirds();
    const auto [width, height] = size();
    bird->setName(hintedName);
    add(cue::tap(correctedNestPosition(bird->tag()) + Vec2{-0.07f * width, 0.15f * height}, 0.7f * width), 0, handTag);
    after(0.2f, &Level66::freezeUnderHand);     // a new bird is up by then
}

void Level66::freezeUnderHand()
{
    hintedBird() ? pauseActionsMonster() : addHand();
}

void Level66::removeHand()
{
    if (!child(handTag))
        return;
    removeChild(handTag);
    cancel(&Level66::freezeUnderHand);
    if (Node* bird = hintedBird())
        bird->setName({});
    resumeActionsMonster();
}
