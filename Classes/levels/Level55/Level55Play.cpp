/*
 * Runs the play itself: tilts roll the wheel, touches make it hop, and update handles openings,
 * drops, blockades, birds, brains and the win. Within an update the wheel is moved first and then
 * tested against birds and brains, so they see its new place. The tower, brains and birds scroll
 * together while the rider keeps his height in the window.
 */
#include "levels/Level55/Level55.h"

#include "levels/shared/Effects.h"

namespace {

constexpr float leastTilt = 0.05f, mostTilt = 0.22f;    // in g
constexpr float rollPerG = 0.45f;                       // widths of the wheel, for each reading
constexpr int rocketRolls = 6, rocketDropRounds = 5;

}

void Level55::onAcceleration(Vec2 gravity)
{
    // The rocket replaces the device's tilt; its value is used once, then waits for flyRocket to
    // set another.
    float tilt = isRocketActive ? std::exchange(rocketTilt, 0.0f) : gravity.x;
    const int side = tilt > 0 ? right : left;
    const bool isAccepted = std::abs(tilt) > leastTilt && requiredTilt != -side && !isHintNew();
    if (!isAccepted || isDecided())
        return;
    // Comes before the test for posts, so a tilt against a post still ends the hint.
    acceptTilt();
    if (!isRocketActive && isBlocked(side))
        return;
    // The clamp below still applies: in a hop 0.06 becomes 0.24 and is cut to 0.22.
    if (rider->isMoxInJump())
        tilt *= 4;
    for (int i = 0; i < (isRocketActive ? rocketRolls : 1); ++i)
        rider->roll(rollPerG * std::clamp(tilt, -mostTilt, mostTilt));
    hasSteered = true;
}

void Level55::acceptTilt()
{
    if (isHintActive)
        disableQuestion();
    cancel(&Level55::showInitialTutorial);
    // Readings keep coming, so the tag stops each one from starting the removal afresh.
    if (Node* phone = child(phoneTag); phone && !phone->isRunning(phoneTag))
        phone->run(act::sequence(act::wait(0.05f), act::removeSelf()), phoneTag);
    birdsLayer->resumeBirds();
}

/// A roll may end well inside a post, so the way back is always open.
bool Level55::isBlocked(int side) const
{
    const Rect wheel = rider->wheelBox();
    const auto post = tower->checkIfBlockade({wheel.origin() + Vec2{side * 0.04f * wheel.height, 0}, wheel.size()});
    // Only a post ahead of the wheel's middle blocks.
    return post && side * (post->x - wheel.midX()) > 0;
}

bool Level55::onTouchBegan(const Touch&)
{
    if (rider->isMoxInJump() || isRocketActive)
        return false;
    if (hasSteered)
        rider->jump();
    return true;
}

void Level55::update(float)
{
    if (isRocketActive)
        flyRocket();
    // Read before the drop begins; a hop carries the wheel over openings.
    const bool isRolling = !rider->isMoxInJump() && !rider->getMoveDown();
    if (isRolling && tower->checkIfGap(rider->wheelBox(), rider->getCurrentStep())) {
        rider->setMoveDown();
        if (isRocketActive)
            --rocketStepsLeft;
    }
    if (rider->isMoxInJump())
        avoidBlockade();
    if (rider->getMoveDown()) {
        drop();
        avoidBlockade();
    }
    checkBirds();

    const Rect wheel = rider->wheelBox();
    if (brainsLayer->isBrainCollidingWithMox(wheel))
        brainCollectAnimation(wheel.center());
    // The wheel's right edge must come within one wheel's width of the window's: with 400 and 50,
    // x must reach 300.
    if (rider->getCurrentStep() >= Level55BGLayer::lastStep && wheel.x + 2 * wheel.width >= size().width)
        win();
}

/// A post under the wheel holds it up. But for the last drop, Mox keeps his height in the window.
void Level55::drop()
{
    const Rect wheel = rider->wheelBox();
    // Leaving here keeps dropLeft, so the drop goes on in a later update once the wheel is clear.
    if (!isRocketActive && tower->checkIfBlockade({wheel.origin() - Vec2{0, 0.18f * wheel.height}, wheel.size()}, true))
        return;
    for (int round = 0; round < (isRocketActive ? rocketDropRounds : 1) && rider->getMoveDown(); ++round) {
        const float distance = rider->moveDown();
        if (rider->getCurrentStep() < Level55BGLayer::lastStep) {
            // Scrolling up by the distance and lifting the rider as much cancel out in the window.
            // On the last step he falls instead.
            scrollBy(distance);
            rider->moveUp(distance);
        }
    }
}

void Level55::scrollBy(float distance)
{
    for (Node* layer : std::initializer_list<Node*>{tower, brainsLayer, birdsLayer})
        layer->setY(layer->position().y + distance);
}

void Level55::avoidBlockade()
{
    const Rect wheel = rider->wheelBox();
    const auto post = tower->checkIfBlockade(wheel);
    // A post whose middle is above the wheel does not push, and one exactly in line gives no
    // direction.
    if (!post || isRocketActive || post->y > wheel.maxY() || post->x == wheel.midX())
        return;
    // At most 0.55 of the wheel's width, less at the window's edge.
    for (int i = 0; i < 5; ++i)
        rider->roll(std::copysign(0.11f, wheel.midX() - post->x));
}

void Level55::checkBirds()
{
    const Rect wheel = rider->wheelBox();
    const auto bird = birdsLayer->isBirdCollidingWithMox(wheel, isShieldActive || isPotionActive);
    if (!bird) {
        // The shield is spent at the first update without a new contact, so birds that come in
        // successive updates cost one shield together.
        if (std::exchange(shieldHit, false))
            boosterShieldUsed();
    } else if (isPotionActive) {
        playEffect("misc_soundhurt.mp3");
    } else if (isShieldActive) {
        shieldHit = true;
        effect::blastBetween(this, wheel.origin(), *bird);
    } else if (!isRocketActive && !isHintActive && !hasGrace() && !isDecided()) {
        rider->animateDeathFace();
        playEffect("Common-SFX-hitobstacle.wav");
        effect::blastBetween(this, wheel.origin(), *bird);
        lose(0.4f);
    }
}
