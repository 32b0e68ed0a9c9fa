// Slow motion only lowers the wheel's speed, and what shield and potion do to a monster stands in `meetMonster`.

#include "levels/Level25/Level25.h"

#include "actors/Cues.h"
#include "actors/MonsterHelmet.h"

void Level25::enableRespawn()
{
    GVLevel::enableRespawn();
    jumpCount = 0;
    canJump = true;
    wheelBody->SetTransform(safePlace, 0);
    protect(1.5f);
    if (auto* driver = dynamic_cast<MonsterHelmet*>(hitObstacle))
        driver->scaleDownMonsterHead();
    else if (hitObstacle)
        hitObstacle->run(act::scaleBy(0.05f, 0.85f));
    startUpdate();
}

/// It ends over the first bottom road beyond half the way that is left, with a moment to jump before a long gap.
void Level25::enableRocket()
{
    GVLevel::enableRocket();
    const float way = endPoint.x - wheel->position().x;
    rocketEndX = wheel->position().x + (way > 0.8f * size().width ? way / 2 : 0);
}

void Level25::showShield(bool shown)
{
    shown ? rider->animateWhiteBrain() : rider->stopWhiteBrain();
    wheelGlow->setVisible(shown);
}

void Level25::disableShield()
{
    GVLevel::disableShield();
    shieldBounced = shieldSaved = false;
}

/// Over a gap the rocket keeps him in mid-air, and shield and potion bounce him out of it.
void Level25::helpVertically(bool groundBelow)
{
    const auto [width, height] = size();
    const float y = wheel->position().y;
    if (groundBelow) {
        if (!std::exchange(shieldSaved, false) && shieldBounced)
            boosterShieldUsed();
    } else if (isRocketActive) {
        if (y < 0.4f * height || y > 0.8f * height)
            push({0, (y < 0.4f * height ? 20 : -20) * height / 640});
    } else if (isShieldActive) {
        if (y < 0.18f * std::min(width, height)) {
            shieldBounced = true;
            shieldSaved = false;
            push(rescueImpulse());
        }
    } else if (isPotionActive && y < 0.25f * height) {
        push(rescueImpulse());
    }
}

Vec2 Level25::rescueImpulse() const
{
    if (isWindow(2048, 1536))
        return {32, 26};
    if (isWindow(1334, 750))
        return {15, 5};
    return {std::trunc(15 * size().width / 1136), std::trunc(5 * size().height / 640)};
}

// The hand: the wheel waits for a first tap.

void Level25::enableQuestion()
{
    obstacleHintPending = false;
    isHintActive = true;
    showCue(cue::tap(at(0.5f, 0.6f), -size().width));
    holdTimers();
}
