#include "levels/Level6/Level6.h"

#include "actors/Cues.h"

// The level finds Mox a way: at every start, for the hint, and for each hop of the rocket.

namespace {

constexpr float lowestStone = 0.18f, lowestCoin = 0.25f;    // in heights of the window

}

std::optional<Level6::Target> Level6::getHint(bool forRocket) const
{
    for (const Node* platform : {forRocket ? platformUnderABrain() : nullptr, nearestCoinPlatform(), nextPlatform()})
        if (platform)
            return platform;
    if (currentColumn() == Level6Rocks::lastColumn && !forRocket)
        return nullptr;
    return std::nullopt;
}

/// Safe or not.
const Node* Level6::platformUnderABrain() const
{
    for (const Node* brain : rocks->brains()) {
        for (const Node* platform : rocks->platforms()) {
            const Vec2 place = placeOf(platform);
            if (place.y > lowestStone * size().height && place.y < size().height && place.distance(brain->position()) < 1)
                return platform;
        }
    }
    return nullptr;
}

/// Also behind him.
const Node* Level6::nearestCoinPlatform() const
{
    const Node* best = nullptr;
    float bestDistance = size().height;
    for (const Node* platform : rocks->platforms()) {
        const Vec2 place = placeOf(platform);
        const float distance = place.distance(moxRig->position());
        const bool hasCoin = platform != currentPlatform && platform->child(Level6Rocks::coinTag);
        if (hasCoin && place.y > lowestCoin * size().height && place.y < size().height && distance < bestDistance && checkSafeMove(place)) {
            best = platform;
            bestDistance = distance;
        }
    }
    return best;
}

/// The first one in a column ahead, or else one further up in his own.
const Node* Level6::nextPlatform() const
{
    const float lowest = lowestStone * size().height, moxY = moxRig->position().y;
    const Node* above = nullptr;
    for (const Node* platform : rocks->platforms()) {
        const Vec2 place = placeOf(platform);
        const int ahead = Level6Rocks::columnOf(platform) - currentColumn();
        if (ahead < 0 || platform == currentPlatform || place.y >= size().height || !checkSafeMove(place))
            continue;
        if (ahead > 0 && place.y > lowest)
            return platform;
        if (ahead == 0 && place.y > moxY && moxY > lowest)
            above = platform;
    }
    return above;
}

/// Whether boxes of his size, laid side by side along the straight way, meet no monster.
bool Level6::checkSafeMove(Vec2 target) const
{
    const Vec2 mox = moxRig->position();
    const Size box = fullBoundingBox(moxRig).size();
    const float step = std::max(1.0f, box.width);   // turned, his box may have next to no width
    for (const Node* monster : rocks->monsters()) {
        const Rect danger = Level6Rocks::boxOf(monster);
        for (float x = std::min(mox.x, target.x); x < std::max(mox.x, target.x); x += step) {
            const float y = mox.y + (x - mox.x) * (target.y - mox.y) / (target.x - mox.x);
            if (danger.intersects({{x, y}, box}))
                return false;
        }
    }
    return true;
}

// The hand. While it taps the river stands, and the next tap takes him where he faces.

void Level6::face(Target target)
{
    moxRig->stopActions(Level6Rocks::spinTag);
    moxRig->setRotation(bearingOf(placeOf(target)));
    adjustArrow();
}

void Level6::showHint(Target target)
{
    hintTarget = target;
    stopRiver();
    face(target);
    showCue(cue::tap(at(0.05f, 0.5f), size().width), guideZ);
}

void Level6::followHint()
{
    const Target target = *std::exchange(hintTarget, std::nullopt);
    if (isHintActive) {
        disableQuestion();
        protect(0.3f);
    }
    startRotateMox();
    moveMoxToRock(target);
}

/// Before his first jump he goes on facing his stone.
void Level6::removeOpeningHand()
{
    if (!std::exchange(hintTarget, std::nullopt))
        return;
    startRiver();
    if (moxRig->position() != startPoint())
        startRotateMox();
}

void Level6::enableQuestion()
{
    GVLevel::enableQuestion();
    if (isJumping()) {                          // he cannot wait in the air
        putMox(currentPlatform);
        startRotateMox();
    }
    const std::optional<Target> target = getHint();
    if (!target)
        return returnBooster(BoosterHint);
    showHint(*target);
    isPotionActive = true;
}

void Level6::disableQuestion()
{
    GVLevel::disableQuestion();
    disablePotion();
}
