/*
 * Shows the hero as whole pictures on one sprite and gives two hidden overlays the matching
 * frames. A move passes through startMove, which forbids fidgeting and stops earlier actions, and
 * ends through endMove, which allows fidgeting again. Poses swap the picture through show, which
 * also records that a pose is held. Moves, poses and boosters share the single flag idleEnabled,
 * so the last of them to write it wins, and animateIdle makes further checks before it acts.
 */
#include "characters/Level51GVTSide.h"

#include "GVSingleton.h"

namespace {

constexpr int walkTag = 25358;
constexpr int jumpTag = 25359;
constexpr int duckTag = 25360;
constexpr int slideTag = 253678;
constexpr int idleTag = 8899898;
constexpr int potionTag = 584;
constexpr int shieldTag = 585;
constexpr int capTag = 38491;
constexpr int fanTag = 343951;

// Both the picture at rest and the mark by which show recognises that no pose is held.
constexpr const char* standing = "GVTSide_walk_0.png";

using Pictures = std::vector<std::string>;

/// Pictures of the body, or the same for one of the boosters.
Pictures body(const Pictures& poses, const std::string& booster = "")
{
    // The pose "walk_1" with the booster "_potion" becomes "GVTSide_walk_1_potion.png".
    Pictures names;
    for (const std::string& pose : poses)
        names.push_back("GVTSide_" + pose + booster + ".png");
    return names;
}

}

bool Level51GVTSide::init()
{
    if (!Grubwick::init())
        return false;
    idleEnabled = true;
    // The timer keeps calling; the conditions in animateIdle decide whether he fidgets.
    every(3, &Level51GVTSide::animateIdle);
    return true;
}

void Level51GVTSide::setupChildSprites()
{
    sheets().add("GVTSide.plist");
    sheets().add("GVTSideDuck.plist");
    characterSprite = addPart(standing);
    // Stacking by z: flame 1, character 2, overlays 3, and the propeller cap 5.
    characterSprite->setZ(2);
    addRocket(1.5f, {0.5f, 0.5f});
    // For a picture of 200 by 300 the flame sits at (-100, -66), at his back and a little below
    // the middle.
    rocketSprite->setPosition(-0.5f * characterSprite->size().width, -0.22f * characterSprite->size().height);
    rocketSprite->setZ(1);
    shieldSprite = addPart("GVTSide_walk_0_shield.png");
    potionSprite = addPart("GVTSide_walk_0_potion.png");
    for (Sprite* overlay : {shieldSprite, potionSprite}) {
        overlay->setVisible(false);
        overlay->setZ(3);
        overlay->setOpacity(0);
    }
}

void Level51GVTSide::setupDefaultPositions()
{
    // Going through show also clears holdsPose.
    show(standing);
    shieldSprite->setFrame(SpriteFrame::find("GVTSide_walk_0_shield.png"));
    potionSprite->setFrame(SpriteFrame::find("GVTSide_walk_0_potion.png"));
}

void Level51GVTSide::resetPositions()
{
    // Stopping leaves the picture on whatever frame it had reached; the caller has to show or run
    // the next one.
    for (const int tag : {walkTag, jumpTag, duckTag, slideTag, idleTag})    // a fade goes on
        characterSprite->stopActions(tag);
    potionSprite->stopActions(potionTag);
    shieldSprite->stopActions(shieldTag);
}

void Level51GVTSide::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(characterSprite, referenceWidth * 0.07);
}

void Level51GVTSide::show(const std::string& picture)
{
    // Any picture but the standing one blocks animateIdle until the standing one is shown or a
    // move starts or ends.
    holdsPose = picture != standing;
    characterSprite->setFrame(SpriteFrame::find(picture));
}

// Moves

void Level51GVTSide::startMove()
{
    idleEnabled = false;
    holdsPose = false;
    // Has to come before the new actions are run, because it stops the very tags they use.
    resetPositions();
}

void Level51GVTSide::endMove()
{
    idleEnabled = true;
    holdsPose = false;
    resetPositions();
}

void Level51GVTSide::animateWalk()
{
    const Pictures steps{"walk_1", "walk_2"};
    startMove();
    characterSprite->run(loop::frames(body(steps), 0.12f), walkTag);
    potionSprite->run(loop::frames(body(steps, "_potion"), 0.12f), potionTag);
    shieldSprite->run(loop::frames(body(steps, "_shield"), 0.12f), shieldTag);
}

void Level51GVTSide::stopAnimateWalk()
{
    endMove();
    // endMove leaves him in the middle of a step, so the standing picture must be set by hand.
    show(standing);
}

void Level51GVTSide::animateDuck(float seconds)
{
    startMove();
    characterSprite->run(act::frames(pictures("GVTSide_duck_%d.png", 1, 14), seconds / 15), duckTag);
    duckOverlays(seconds);
}

void Level51GVTSide::animateDuckSlide(float seconds)
{
    startMove();
    // The 15 pictures fill the whole time: with 1.5 s each one shows for 0.1 s.
    characterSprite->run(act::frames(pictures("MoxSlide_%d.png", 1, 15), seconds / 15), slideTag);
    duckOverlays(seconds);
}

void Level51GVTSide::duckOverlays(float seconds)
{
    // The slide uses the duck's overlays too, under the same tags as the walk and the jump, so
    // that resetPositions catches them all.
    potionSprite->run(act::frames(pictures("GVTSide_duck_potion_%d.png", 1, 14), seconds / 15), potionTag);
    shieldSprite->run(act::frames(pictures("GVTSide_duck_shield_%d.png", 1, 14), seconds / 15), shieldTag);
}

void Level51GVTSide::stopAnimateDuck()
{
    endMove();
}

void Level51GVTSide::animateJump()
{
    const Pictures leap{"walk_0", "jump_1", "jump_2", "walk_0", "walk_0", "jump_3"};
    startMove();
    // The body goes through its six frames once, in 1.2 s, while the overlays repeat until
    // resetPositions stops them.
    characterSprite->run(act::frames(body(leap), 0.2f), jumpTag);
    potionSprite->run(loop::frames(body(leap, "_potion"), 0.2f), potionTag);
    shieldSprite->run(loop::frames(body(leap, "_shield"), 0.2f), shieldTag);
}

void Level51GVTSide::stopAnimateJump(bool walkAfter)
{
    const Pictures landing{"jump_3", "walk_0"};
    // Comes first because the landing runs under jumpTag, which this stops. Fidgeting is allowed
    // from here on, but the landing counts as a running action and holds it off.
    endMove();
    Action* land = act::frames(body(landing), 0.1f);
    // The landing takes 0.2 s. A move begun within that time stops jumpTag, and with it the walk
    // that was to follow.
    characterSprite->run(walkAfter ? act::sequence(land, act::call([this] { animateWalk(); })) : land, jumpTag);
    potionSprite->run(act::frames(body(landing, "_potion"), 0.1f), potionTag);
    shieldSprite->run(act::frames(body(landing, "_shield"), 0.1f), shieldTag);
}

void Level51GVTSide::animateIdle()
{
    // The end of a booster allows it, though he may be on his way, or dead.
    if (!idleEnabled || holdsPose || characterSprite->runningActions() > 0)
        return;
    // 14 frames of 0.14 s take 1.96 s, so one fidget is over before the timer calls again after 3
    // s.
    characterSprite->run(act::frames(pictures("Common-MoxIdle%d.png", 1, 14), 0.14f), idleTag);
    // The cap rocks for about 1.92 s alongside and ends at -15 degrees, the angle animatePropeller
    // gave it.
    if (Node* cap = child(capTag))
        cap->run(act::sequence(act::rotateTo(0.392f, -22), act::rotateTo(0.49f, -10), act::wait(0.15f),
                               act::rotateTo(0.4f, -22), act::rotateTo(0.492f, -15)));
}

void Level51GVTSide::stopAnimateIdle()
{
    idleEnabled = false;
    // Only the fidget is stopped; a walk or jump under another tag would go on changing the
    // picture.
    characterSprite->stopActions(idleTag);
}

// Poses

void Level51GVTSide::animateDeath()
{
    // Without this the next frame of a fidget would replace the death picture.
    stopAnimateIdle();
    show("GVTSide_death.png");
}

void Level51GVTSide::stopAnimateDeath()
{
    idleEnabled = true;
    show(standing);
}

void Level51GVTSide::animateBoost()
{
    stopAnimateIdle();
    show("GVTSide_jump_2.png");
    if (Node* cap = child(capTag)) {
        // Ends the rocking from a fidget, which would turn the cap away from its new angle. The
        // fan has its own action and spins on.
        cap->stopActions();
        cap->setRotation(3);
    }
}

void Level51GVTSide::stopAnimateBoost()
{
    idleEnabled = true;
    show(standing);
    if (Node* cap = child(capTag))
        cap->setRotation(-15);
}

// Boosters

void Level51GVTSide::animateRocket()
{
    idleEnabled = false;
    Grubwick::animateRocket();
}

void Level51GVTSide::stopAnimateRocket()
{
    idleEnabled = true;
    Grubwick::stopAnimateRocket();
}

void Level51GVTSide::animateShield()
{
    idleEnabled = false;
    addMoxBackgroundGlow();
}

void Level51GVTSide::stopAnimateShield()
{
    idleEnabled = true;
    Grubwick::stopAnimateShield();
}

void Level51GVTSide::animatePotion()
{
    animateShield();
}

void Level51GVTSide::stopAnimatePotion()
{
    idleEnabled = true;
    // Unlike the end of a shield this is silent. Both boosters use one glow, so it also takes away
    // a shield's.
    removeBackgroundGlow();
}

void Level51GVTSide::addMoxBackgroundGlow()
{
    Sprite* glow = addGlow(looks.glowTag, {0, 0});
    // A picture 300 high and a glow 200 high give 1.65, that is 330 in the rig's own units.
    glow->setScale(1.1f * characterSprite->size().height / glow->size().height);
}

void Level51GVTSide::animatePropeller()
{
    // Takes off an earlier cap first, so that a repeated call doesn't leave two under one tag.
    stopAnimatePropeller();
    const Rect box = characterSprite->boundingBox();
    Sprite* cap = addPart("Level21-MoxCap.png");
    cap->setScale(0.75f * box.width / cap->size().width);
    // With a box from (-50, -80) of 100 by 160 the cap lands at (18, 54.4), right of the middle
    // and near the top.
    cap->setPosition(box.x + 0.68f * box.width, box.y + 0.84f * box.height);
    cap->setRotation(-15);
    cap->setZ(5);
    cap->setTag(capTag);

    Sprite* fan = GVSingleton::createCenteredSprite("Level21-MoxCapFan.png");
    // The fan is a child of the cap, so it is measured against the cap's unscaled size; the cap's
    // own scale then applies to both.
    fan->setScale(cap->size().width / fan->size().width);
    fan->setPosition(cap->size().width / 2, cap->size().height);
    fan->run(loop::frames(pictures("Level21-MoxCapFanSpin%d.png", 1, 2), 0.1f));
    cap->add(fan, 0, fanTag);
}

void Level51GVTSide::stopAnimatePropeller()
{
    removeChild(capTag);
}

Rect Level51GVTSide::getBoundingBox() const
{
    // Facing left, he has a box of negative width.
    const Size size{characterSprite->size().width * scaleX(), characterSprite->size().height * scaleY()};
    // The position counts as the centre. At x = 100 with a width of -40 the box starts at 120 and
    // reaches back to 80.
    return {position().x - size.width / 2, position().y - size.height / 2, size.width, size.height};
}

void Level51GVTSide::fadeOut(float seconds)
{
    // While the fade runs, animateIdle finds an action on the character and does nothing.
    for (Sprite* part : {characterSprite, potionSprite, shieldSprite, rocketSprite})
        part->run(act::fadeOut(seconds));
}

void Level51GVTSide::fadeIn(float seconds)
{
    // The overlays are left out, as fading in would raise the opacity that setup put at 0.
    for (Sprite* part : {characterSprite, rocketSprite}) {
        part->setOpacity(0);
        part->run(act::fadeIn(seconds));
    }
}
