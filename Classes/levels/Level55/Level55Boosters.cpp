/*
 * Carries out the level's boosters: rocket, potion, slow motion and the hint, along with the
 * return after a loss. The rocket only sets a tilt here, which onAcceleration then uses up, and
 * update counts its steps down. Potion and brief protection share isPotionActive and end alike in
 * potionRunsOut. The search for the nearer opening serves both the rocket and the hint.
 */
#include "levels/Level55/Level55.h"

#include "actors/Cues.h"

namespace {

constexpr float rocketSteering = 0.08f;         // in g
constexpr int mostPushes = 20;

}

/// It drops over half of the steps that are left: of the last one, over none.
bool Level55::acceptsBooster(GVBoosterType type) const
{
    return GVLevel::acceptsBooster(type) && (type != BoosterRocket || stepsOfARocket() > 0);
}

void Level55::enableRespawn()
{
    rider->stopAnimateDeathFace();
    protectBriefly();
    // The tower moves down by one step while the rider keeps his height, so the scroll and the
    // step count must change together. On step 1 there is no row to return to.
    if (rider->getCurrentStep() > 1) {
        scrollBy(-tower->stepHeight());
        rider->goToPreviousStep();
    }
    GVLevel::enableRespawn();
}

// The rocket

void Level55::enableRocket()
{
    GVLevel::enableRocket();
    rider->landingBounceEnabled = false;
    rocketStepsLeft = stepsOfARocket();
}

void Level55::flyRocket()
{
    // The count falls when a drop begins, so the rocket ends during its last drop, and the rest of
    // that drop goes at the normal pace.
    if (rocketStepsLeft < 1) {
        disableRocket();
        protectBriefly();
    } else if (!rider->getMoveDown()) {
        const int side = sideOfNearerGap();
        // With equal distances it goes right if there is an opening there, otherwise left. The
        // strength must stay above leastTilt, or onAcceleration would ignore it.
        rocketTilt = rocketSteering * (side != 0 ? side : distanceToGap(right) ? right : left);
    }
}

void Level55::disableRocket()
{
    GVLevel::disableRocket();
    rider->landingBounceEnabled = true;
    // The rocket passes through posts, so the wheel may be inside one when it ends.
    pushOutOfBlockades();
    grantGrace(1);                              // the next booster may have cut it short beside a bird
}

/// Away from the post; towards the window's middle when that says nothing, or there is no room.
void Level55::pushOutOfBlockades()
{
    const Rect wheel = rider->wheelBox();
    const auto post = tower->checkIfBlockade(wheel);
    if (!post)
        return;
    int side = wheel.midX() > post->x ? right : left;
    const Rect atEdge{{side == right ? size().width - wheel.width : 0, wheel.y}, wheel.size()};
    // If the wheel would still touch the same post when pressed against the window's edge, there
    // is no room on that side. Equal centres mean the same post.
    if (wheel.midX() == post->x || tower->checkIfBlockade(atEdge) == post)
        side = wheel.midX() < size().width / 2 ? right : left;
    // A pass moves the wheel by 5 * 0.025 = 0.125 of its width, so 2.5 widths at most. The limit
    // ends the loop when the window's edge stops the wheel.
    for (int pass = 0; pass < mostPushes && tower->checkIfBlockade(rider->wheelBox()); ++pass)
        for (int i = 0; i < 5; ++i)
            rider->roll(side * 0.025f);
}

/// Only places count that the wheel can reach.
std::optional<float> Level55::distanceToGap(int side) const
{
    const Rect wheel = rider->wheelBox();
    const float edge = side == right ? size().width - wheel.width : 0;
    const float room = side * (edge - wheel.x);
    for (float distance = 0; distance < room;) {
        // The last stride is cut to the room left, so the place right at the edge is tested too.
        // With no room the loop does not run and the answer is empty.
        distance = std::min(distance + 0.04f * wheel.width, room);
        if (tower->checkIfGap({wheel.origin() + Vec2{side * distance, 0}, wheel.size()}, rider->getCurrentStep()))
            return distance;
    }
    return {};
}

int Level55::sideOfNearerGap() const
{
    const float none = std::numeric_limits<float>::infinity();
    const float toLeft = distanceToGap(left).value_or(none), toRight = distanceToGap(right).value_or(none);
    // Without an opening on either side both are infinite and thus equal, which gives 0.
    return toLeft == toRight ? 0 : toLeft < toRight ? left : right;
}

// The potion

void Level55::enablePotion()
{
    GVLevel::enablePotion();
    rider->animatePotion(options.potionSeconds);
}

void Level55::disablePotion()
{
    GVLevel::disablePotion();
    cancel(&Level55::potionRunsOut);
    rider->stopAnimatePotion();
}

void Level55::boosterTimeIsUp(GVBoosterType type)
{
    type == BoosterPotion ? potionRunsOut() : GVLevel::boosterTimeIsUp(type);
}

/// Like `protect`, but it runs out as the potion does.
void Level55::protectBriefly()
{
    isPotionActive = true;
    after(2, &Level55::potionRunsOut);
}

void Level55::potionRunsOut()
{
    disablePotion();
    // A bird that has just come to touch the wheel renews the protection instead of hurting. The
    // test also marks this contact as counted.
    if (birdsLayer->isBirdCollidingWithMox(rider->wheelBox(), false))
        protectBriefly();
}

// Slow motion and the hint

void Level55::enableSloMo()
{
    GVLevel::enableSloMo();
    birdsLayer->slowDownBirdsMovement();
}

void Level55::disableSloMo()
{
    GVLevel::disableSloMo();
    birdsLayer->speedUpBirdsMovement();
}

void Level55::enableQuestion()
{
    GVLevel::enableQuestion();
    removeOpeningHand();
    birdsLayer->pauseBirds();
    // 0 allows both directions, as onAcceleration refuses only the side opposite to this one.
    requiredTilt = sideOfNearerGap();
    if (requiredTilt == 0)
        showPhone(cue::tiltForever({cue::phone::normal, "device_tilt0.png", "device_tilt1.png"}));
    else
        showPhone(cue::tilt(requiredTilt == right ? "device_tilt0.png" : "device_tilt1.png"));
}

void Level55::disableQuestion()
{
    GVLevel::disableQuestion();
    requiredTilt = 0;
    birdsLayer->resumeBirds();
}
