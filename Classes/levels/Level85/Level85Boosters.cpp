#include "levels/Level85/Level85.h"

#include "actors/Cues.h"

namespace {

constexpr float hintSeconds = 2;
constexpr int phoneZ = 150;                     // over the world, under the screens

}

void Level85::enableRespawn()
{
    GVLevel::enableRespawn();
    isRespawned = true;
    for (Node* node : std::initializer_list<Node*>{jar, moxRig}) {
        node->setCascadesOpacity(true);
        node->setOpacity(0);
        node->run(act::sequence(act::wait(0.1f), act::fadeIn(0.5f)));
    }
    createBirdie();
}

/// After a booster that held the bird: the rest of its way, at about this pace.
void Level85::restartFall(float wholeWaySeconds)
{
    if (!currentBirdie)
        return;
    const float rest = std::max(0.0f, currentBirdie->birdiePosition().y - Birdie::floorY) / (size().height - Birdie::floorY);
    currentBirdie->setFallSpeed(false, rest * wholeWaySeconds, 1.2f * rest * wholeWaySeconds);
}

// Shield and potion show on the bird.

void Level85::enableShield()
{
    shieldedBlock = nullptr;
    GVLevel::enableShield();
}

void Level85::showShield(bool shown)
{
    if (!currentBirdie)
        return;
    currentBirdie->birdieBlinking(shown ? 3 : -1);
    shown ? currentBirdie->addShield() : currentBirdie->removeShield();
}

/// A bird that the rocket or a shield in use takes through a block would be lost inside it. So all wait for the rocket, and
/// those that don't protect keep the shield.
bool Level85::outlasts(GVBoosterType running, GVBoosterType coming) const
{
    const bool protects = coming != BoosterSlowMo && coming != BoosterHint;
    return running == BoosterRocket || (running == BoosterShield && shieldedBlock && !protects);
}

void Level85::enablePotion()
{
    GVLevel::enablePotion();
    showShield(true);
    after(3, &Level85::blinkFaster);
    after(6, &Level85::blinkFastest);
}

void Level85::blinkFaster()
{
    if (currentBirdie)
        currentBirdie->birdieBlinking(6);
}

void Level85::blinkFastest()
{
    if (currentBirdie)
        currentBirdie->birdieBlinking(9);
}

void Level85::disablePotion()
{
    GVLevel::disablePotion();
    cancel(&Level85::blinkFaster);
    cancel(&Level85::blinkFastest);
    showShield(false);
}

void Level85::enableSloMo()
{
    GVLevel::enableSloMo();
    if (currentBirdie)
        currentBirdie->setFallSpeed(true, 0, 1);
}

void Level85::disableSloMo()
{
    GVLevel::disableSloMo();
    restartFall(8.5f);
}

// The rocket puts the jar in the middle, and slides about half of the birds that are missing into it.

void Level85::enableRocket()
{
    GVLevel::enableRocket();
    rocketTargetCount = caughtCount + (birdsToWin - caughtCount) / 2;
    jar->setX(0.5f * size().width);
    if (!currentBirdie)
        return;
    currentBirdie->animateRocket();
    currentBirdie->stopFall();
}

void Level85::moveBirdTowardsCup()
{
    if (!isRocketActive || !currentBirdie)
        return;
    rotateBird();
    currentBirdie->moveForRocket();
}

/// Head first towards the middle.
void Level85::rotateBird()
{
    const float aside = std::round(currentBirdie->birdiePosition().x - 0.5f * size().width);
    currentBirdie->shouldRotate(aside > 0 ? 30 : aside < 0 ? -30 : 0);
}

void Level85::disableRocket()
{
    GVLevel::disableRocket();
    if (!currentBirdie)
        return;
    currentBirdie->resetRotate();
    currentBirdie->stopAnimateRocket();
    restartFall(7);
}

// The hint holds the bird, and shows what it needs next: a block out of its way, or the jar under it.

void Level85::enableQuestion()
{
    GVLevel::enableQuestion();
    if (!currentBirdie)                         // the one that is due
        createBirdie();
    currentBirdie->stopFall();
    showHint();
    after(hintSeconds, &Level85::disableQuestion);
}

void Level85::showHint()
{
    const Level85Block* block = blockInTheWay();
    if (!block)
        return showPhone();
    const Rect box = block->boundingBox();
    const auto isTaken = [&](float widths) { return overlapsOther(block, {box.x + widths * box.width, box.y, 0.4f * box.width, box.height}); };
    const bool isLeftTaken = isTaken(-4.05f), isRightTaken = isTaken(1.05f);
    isLeftTaken && !isRightTaken ? swipeRightHint(block->position()) : swipeLeftHint(block->position());
}

/// It turns as the jar goes, or who obeys would carry the jar past the bird.
void Level85::showPhone()
{
    Sprite* phone = cue::tilt(tiltToBird());
    const auto turn = [=, this] {
        if (currentBirdie)
            phone->setPicture(tiltToBird());
    };
    phone->run(act::forever(act::sequence(act::wait(0.1f), act::call(turn))));
    showCue(phone, phoneZ);
}

std::string Level85::tiltToBird() const
{
    const Rect glass = jar->boundingBox();
    const float x = currentBirdie->birdiePosition().x;
    if (x > glass.minX() && x < glass.maxX())
        return cue::phone::normal;
    return x > glass.midX() ? "device_tilt0.png" : "device_tilt1.png";
}

const Level85Block* Level85::blockInTheWay() const
{
    for (const Level85Block* block : blocks) {
        Rect column = block->boundingBox();
        column.height *= column.height;         // far above the window
        if (column.intersects(currentBirdie->getBodyBoundingBox()))
            return block;
    }
    return nullptr;
}

void Level85::disableQuestion()
{
    GVLevel::disableQuestion();
    cancel(&Level85::disableQuestion);
    restartFall(7.5f);
}
