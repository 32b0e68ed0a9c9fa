/*
 * Runs the birds' fall, frame by frame, once the lesson is over. Each update moves the jar and the
 * rocket's bird, refreshes the brains and then looks at the score; only while the round is
 * undecided does it test what the bird touches. A catch removes the bird and sets a timer for the
 * next, so currentBirdie is null in between and has to be checked before use. The boosters' flags
 * decide whether a block or a missed jar costs the round.
 */
#include "levels/Level85/Level85.h"

#include "GVSoundManager.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int birdZ = 40;
constexpr int bangZ = 41, bangTag = 397485;
constexpr int splashZ = 100, splashTag = 47595;
constexpr float outcomeDelay = 0.3f;
constexpr int mostDraws = 1000;                 // as little as a hundredth of the window may be free

constexpr Jar::Stages waterStages = {1, 2, 5, 7, 9};

/// Seconds that a fall takes, for every three catches.
constexpr struct { float least, most; } fallTimes[] = {{9, 11}, {6, 8}, {4, 5}};

}

void Level85::update(float)
{
    if (tutorialStep != Tutorial::over)
        return;
    // This makes only the first bird. Later ones come from the timer after a catch, or straight
    // from birdFinished.
    if (!hasSpawnedBirdie)
        createBirdie();
    clouds->setShift(jar->position().x);
    updateCupMovement();
    moveBirdTowardsCup();
    showUncoveredBrains();
    if (!isDecided())
        checkingProgress();
    // Asked again, because checkingProgress may just have won the round.
    if (!isDecided() && currentBirdie)
        checkingBoundingBoxes();
}

void Level85::updateCupMovement()
{
    jar->slide(isRocketActive ? 0 : tiltSpeed);
}

void Level85::checkingProgress()
{
    jar->showPercent(100 * caughtCount / birdsToWin);
    jar->showWater(caughtCount, waterStages);
    // The rocket ends at the first catch beyond its target. With 2 caught of 9, the target is 2 +
    // 7 / 2 = 5, so it ends at the sixth.
    if (isRocketActive && caughtCount > rocketTargetCount) {
        disableRocket();
        protect(2);
    }
    if (caughtCount < birdsToWin)
        return;
    GVSoundManager::getInstance()->stopBackground();
    playEffect("music_win.mp3");
    stopUpdate();
    win(outcomeDelay);
}

// A bird comes

void Level85::createBirdie()
{
    // A bird can be made early while the timer is still due. Without this, the timer would then
    // replace it in mid-fall.
    cancel(&Level85::createBirdie);
    removeBirdie();
    hasSpawnedBirdie = true;
    // It needs a body before its column is drawn, since drawSpawnX measures that body against the
    // markers.
    currentBirdie = Birdie::createWithPosition({0, size().height + 50});
    // The draw is done before either value changes, so it still compares with the last two
    // columns.
    previousSpawnX = std::exchange(lastSpawnX, drawSpawnX());
    currentBirdie->setBirdiePosition({lastSpawnX, size().height + 50});
    add(currentBirdie, birdZ);

    // Whole division picks the row: 0 to 2 catches use the first, 3 to 5 the second, and 6 or more
    // stay on the third.
    const auto [least, most] = fallTimes[std::min(caughtCount / 3, 2)];
    // Under the rocket it gets no fall speed, as moveBirdTowardsCup carries it instead.
    if (!isRocketActive)
        currentBirdie->setFallSpeed(isSlowMotionActive, least, most);
    if (isPotionActive)
        currentBirdie->addShield();
    else if (isShieldActive)
        showShield(true);
    else if (isRocketActive)
        currentBirdie->animateRocket();
}

void Level85::removeBirdie()
{
    shieldedBlock = nullptr;
    if (currentBirdie)
        std::exchange(currentBirdie, nullptr)->removeFromParent();
}

/// Never under a marker, and if it can be, not near the last two birds.
float Level85::drawSpawnX()
{
    const Rect body = currentBirdie->getBodyBoundingBox();
    float free = 0.72f * size().width;          // in the widest gap between the markers
    for (int i = 0; i < mostDraws; ++i) {
        const float x = getRandomX();
        if (isUnderMarker({x - body.width / 2, body.y, body.width, body.height}))
            continue;
        // Kept even when it is near an earlier column. If no draw passes both tests, the last one
        // clear of the markers stands.
        free = x;
        if (!isInRange(x, lastSpawnX) && !isInRange(x, previousSpawnX))
            break;
    }
    return free;
}

bool Level85::isUnderMarker(const Rect& body) const
{
    return std::ranges::any_of(spawnMarkers, [&](const Rect& marker) { return marker.intersects(body); });
}

// And what it meets

void Level85::checkingBoundingBoxes()
{
    const Rect body = currentBirdie->getBodyBoundingBox();
    // Blocks are tested against this smaller core, the jar against the whole body, so a graze
    // costs nothing and a near catch counts.
    const Rect core = middleOf(body, 0.7f);
    const Vec2 impact{core.midX(), core.y};
    if (currentBirdie->isFinished)
        return birdFinished(impact);

    const auto block = std::ranges::find_if(blocks, [&](const Node* each) { return each->boundingBox().intersects(core); });
    if (block != blocks.end() && !isPotionActive && !isRocketActive)
        birdMeetsBlock(*block, impact);
    if (jar->boundingBox().intersects(body))
        catchBird();
}

void Level85::birdFinished(Vec2 impact)
{
    if (!isPotionActive && !isShieldActive && !isRocketActive)
        return loseBird(impact);
    if (!isPotionActive)
        boosterShieldUsed();
    createBirdie();
}

// A shield lasts through one block, however many frames the bird spends in it. A different block
// uses it up and marks the bird as finished, which the next frame's check picks up.
void Level85::birdMeetsBlock(const Level85Block* block, Vec2 impact)
{
    if (isShieldActive && !shieldedBlock) {     // it looks spent, but holds for this block
        shieldedBlock = block;
        showShield(false);
        removeBoosterButtonAnimation(BoosterShield);
    } else if (isShieldActive && block == shieldedBlock) {
        return;
    } else if (isShieldActive || isRespawned) {
        boosterShieldUsed();
        currentBirdie->isFinished = true;
    } else {
        playEffect("lvl10_hitobstacle.mp3");
        loseBird(impact);
    }
}

void Level85::loseBird(Vec2 impact)
{
    GVSoundManager::getInstance()->stopBackground();
    currentBirdie->stopFall();
    effect::blast(this, {.place = impact, .width = 0.1f * size().width, .z = bangZ, .tag = bangTag});
    lose(outcomeDelay);
}

void Level85::catchBird()
{
    // This has to come before removeBirdie, which clears shieldedBlock and with it the sign that
    // the shield has been spent.
    if (shieldedBlock)
        boosterShieldUsed();
    playSplashAnimation();
    playEffect("misc_not-pos1.mp3");
    jar->flashLabel({255, 255, 0});
    ++caughtCount;
    removeBirdie();
    after(0.2f, &Level85::createBirdie);
}

void Level85::playSplashAnimation()
{
    const Vec2 brim = jar->position() + Vec2{0, 1.1f * jar->boundingBox().height};
    effect::splash(this, pictures("Level2-splash%d.png", 0, 8),
                   {.place = brim, .scale = 0.6f, .secondsPerFrame = 0.05f, .z = splashZ, .tag = splashTag});
}
