/*
 * Runs the steps of play: the jar moves by the last velocity, a full jar wins, and then the drops
 * are tested against the jar and Mox's head. The velocity comes from the tilt or, while the rocket
 * flies, from steerRocket(). Meanwhile rain() fills dropLayer, where drops() finds them by type. A
 * catch changes caughtCount, which checkingProgress() shows and judges one step later.
 */
#include "levels/Level15/Level15.h"

#include "GVSingleton.h"
#include "levels/shared/Effects.h"

using enum FishDropType;

namespace {

constexpr Jar::Stages waterStages{4, 12, 20, 30, 40};
constexpr int catchSplashTag = 87364, hitSplashTag = 895387;

/// By type; the small ones are for windows up to 640 high.
constexpr struct { float usual, small; } dropScales[] = {{0.85f, 0.5f}, {0.85f, 0.5f}, {0.4f, 0.25f}, {1.4f * 0.86f, 0.8f * 0.86f}};

// For a box of 100 by 80 this is 50 to the right of the node's position and 88 above it.
Vec2 splashPlaceOver(const Node* node)
{
    const Rect box = node->boundingBox();
    return node->position() + Vec2{0.5f * box.width, 1.1f * box.height};
}

}

void Level15::update(float)
{
    waterfall->scrollBy({0, -0.01875f * size().height});
    if (isDecided())
        return;
    updateCupMovement();
    checkingProgress();
    // The jar may just have been found full, and a bad fish must not empty it after that.
    if (isDecided())
        return;
    checkingBoundingBoxes();
    if (isRocketActive)
        steerRocket();
}

// Tilt

void Level15::onAcceleration(Vec2 gravity)
{
    if (isDecided() || isRocketActive)
        return;
    // In a window 568 wide a gravity.x of 0.3 gives 3: the jar moves 4.5 points a step and leans
    // by 1.2 * 3 = 3.6.
    jarVelocity = tiltAngle = gravity.x * (size().width / 56.8f);
    // Legs that are already moving are left alone, so a walk keeps the pace it began with even if
    // the tilt changes.
    if (std::abs(jarVelocity) > 1 && walker->runningActions() == 0)
        walker->run(act::frames(pictures("level15-walk-0%d.png", 1, 4), 0.25f - 0.025f * std::abs(gravity.x)));
}

void Level15::updateCupMovement()
{
    jar->setX(std::clamp(jar->position().x + 1.5f * jarVelocity, jar->leftEnd, jar->rightEnd));
    updateMoxPositionWithGlasscup();
    jar->setRotation(1.2f * tiltAngle);
    mox->setRotation(1.2f * tiltAngle);
}

// Rain

void Level15::rain()
{
    if (isDecided())
        return;
    const float x = getRandomX();
    const FishDropType type = drawDropType(x);
    const auto [usual, small] = dropScales[static_cast<int>(type)];
    FishDroplet* drop = FishDroplet::createWithPosition({x, size().height + 50}, type);
    drop->setFallSpeed(isSlowMotionActive);
    drop->setScaleOnChildren(size().height > 640 ? usual : small);
    dropLayer->add(drop);
    // The new drop is still above the window, so this can only find an older one. Without any, the
    // next rain looks again.
    if (isRocketActive && !rocketTargetDrop)
        moveMoxToLowerDrop();
}

float Level15::getRandomX() const
{
    // A whole number, because drawDropType() tells good from bad by whether x is odd. A width of
    // 568 gives 86 to 482.
    return GVSingleton::getRandomIntegerBetween(std::ceil(0.15f * size().width), std::floor(0.85f * size().width));
}

FishDropType Level15::drawDropType(float x)
{
    const bool isRock = randomNumber() % 10 < (isSlowMotionActive ? 1 : 2);
    // Asked before the rocket's case, so brains fall during its flight too, but one at a time and
    // no more than brainsSpawned allows.
    if (brainsSpawned < 3 && randomNumber() % 12 == 1 && drops(brain).empty()) {
        ++brainsSpawned;
        return brain;
    }
    if (isRocketActive)
        return goodFish;
    // Apart from brains, about two drops in ten are rocks, one in slow motion; the others are
    // split about evenly by their x.
    return isRock ? rock : GVSingleton::isOddNumber(x) ? goodFish : badFish;
}

std::vector<FishDroplet*> Level15::drops(FishDropType type) const
{
    std::vector<FishDroplet*> found;
    // The cast is unchecked, so dropLayer may hold nothing but FishDroplets. Callers get a list of
    // their own and can fade drops while going through it.
    for (Node* child : dropLayer->children())
        if (auto* drop = static_cast<FishDroplet*>(child); drop->dropType == type)
            found.push_back(drop);
    return found;
}

void Level15::removeDroplets(FishDropType type)
{
    for (FishDroplet* drop : drops(type))
        drop->fadeDroplet();
}

// Catches and hits

void Level15::checkingProgress()
{
    jar->showPercent(percentCaught());
    jar->showWater(caughtCount, waterStages);
    if (caughtCount >= fishToWin)
        win();
}

/// A drop that is warded off, or a rock that hits, ends the step's catching.
void Level15::checkingBoundingBoxes()
{
    const Rect glass = jar->boundingBox();
    for (FishDroplet* fish : drops(goodFish))
        if (fish->hitBox().intersects(glass))
            catchGoodFish(fish);

    for (FishDroplet* fish : drops(badFish)) {
        if (!fish->armed || !fish->hitBox().intersects(glass))
            continue;
        if (wardsOff(fish))
            return;
        catchBadFish(fish);
    }

    for (FishDroplet* drop : drops(rock)) {
        // Rocks are measured against the head, not the jar, so they can fall past the glass
        // without effect.
        if (!drop->armed || !drop->hitBox().intersects(headBox()))
            continue;
        if (!wardsOff(drop))
            hitMox(drop);
        return;
    }

    for (FishDroplet* drop : drops(brain)) {
        if (!drop->hitBox().intersects(glass))
            continue;
        drop->fadeDroplet();
        brainCollectAnimation(drop->position(), drop->rotation());
    }
}

void Level15::catchGoodFish(FishDroplet* fish)
{
    fish->fadeDroplet();
    ++caughtCount;
    playEffect("Common-SFX-itemgot.wav");
    jar->flashLabel({255, 255, 0});
    if (!isRocketActive)
        return dropletAnimation();
    // This comes before the check for the end, since disableRocket() clears the target and a later
    // call would set it again.
    moveMoxToLowerDrop();
    if (caughtCount == rocketTargetCount)
        disableRocket();
}

void Level15::catchBadFish(FishDroplet* fish)
{
    dropletAnimation();
    fish->fadeDroplet();
    // All progress is lost, but the jar shows it only when checkingProgress() runs on the next
    // step.
    caughtCount = 0;
    playEffect("Level3-MonsterCloseMouth.mp3");
    jar->flashLabel({255, 0, 0}, 0.75f);
}

void Level15::hitMox(FishDroplet* drop)
{
    playEffect("Common-SFX-hitobstacle.wav");
    moxBloodAnimation();
    mox->showDeathFaceForLevel15();
    mox->setPosition(headBox().center());       // that face stands at his origin, which is behind the jar
    drop->playCollisionAnimation();
    lockPauseButton();
    lose(0.55f);
}

void Level15::dropletAnimation()
{
    effect::splash(this, {.place = splashPlaceOver(jar), .secondsPerFrame = 0.05f, .z = splashZ, .tag = catchSplashTag});
}

void Level15::moxBloodAnimation()
{
    effect::splash(this, {.place = splashPlaceOver(moxHead), .secondsPerFrame = 0.09f, .z = splashZ, .tag = hitSplashTag});
}
