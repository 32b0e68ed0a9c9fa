#include "levels/Level23/Level23.h"

#include "actors/Cues.h"

// What the base doesn't do. Shield and potion only matter when Mox touches a rock.

bool Level23::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterRocket)
        return rocketTarget() > world->rocksCrossed();
    return type != BoosterHint || !isHintActive;
}

/// Slow motion slows the rocks, but no jump that is under way, and a landing's grace is measured for their usual pace: it
/// waits for the end of both. A hint waits for its rock.
bool Level23::canBegin(GVBoosterType type) const
{
    return type == BoosterHint ? needsHand() : type != BoosterSlowMo || (isOnFoot() && !hasGrace());
}

/// The rock that he has touched does no more harm.
void Level23::enableRespawn()
{
    moxRig->stopActions();
    moxRig->setupDefaultPositions();
    moxRig->setPosition(moxSpot(0.24f));
    moxRig->setCascadesOpacity(true);
    moxRig->setOpacity(0);
    moxRig->run(act::fadeIn(0.9f));
    grantGrace(0);
    startWalking();
    GVLevel::enableRespawn();
}

// The rocket flies over half of what is left.

int Level23::rocketTarget() const
{
    return world->rocksCrossed() + (Level23BG::positions - world->rocksCrossed()) / 2;
}

void Level23::enableRocket()
{
    moxRig->stopActions();
    moxRig->setOpacity(255);                    // he may have been fading in
    moxRig->stopAnimateWalk();
    moxRig->run(act::moveTo(0.05f, moxSpot(0.55f)));
    GVLevel::enableRocket();
    rocketTargetRocks = rocketTarget();
    world->startMovement();
}

/// Cut short, it lands as well.
void Level23::disableRocket()
{
    GVLevel::disableRocket();
    if (!isLanding())
        landRocket();
}

void Level23::landRocket()
{
    grantGrace(1.6f * levelNormalMoveSpeed);    // until a rock that hangs just ahead has passed
    removeBoosterButtonAnimation(BoosterRocket);
    const auto touchDown = [this] {
        GVLevel::disableRocket();
        moxRig->stopActions(landingTag);
        startWalking();
    };
    moxRig->stopActions();
    moxRig->run(act::sequence(act::moveTo(0.1f, moxSpot(0.25f)), act::call(touchDown)), landingTag);
}

void Level23::disableSloMo()
{
    if (isJumping())                            // slowly, so he may come down on the next rock
        grantGrace(2 * riseSeconds());
    GVLevel::disableSloMo();
}

// The hint: the run stops before the next rock, until he jumps.

void Level23::showHint()
{
    stopWalking();
    showCue(cue::tap(at(0.5f, 0.6f), -size().width));
}

void Level23::disableQuestion()
{
    GVLevel::disableQuestion();
    startWalking();
}
