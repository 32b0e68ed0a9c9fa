/*
 * Lifting the finger fires the sling: the release tests a small box at the finger against the live
 * monsters and settles the outcome at once. Monsters hit are marked, killed and passed on as one
 * count, a miss gets a red mark, and the sling's picture goes back to rest after a short delay.
 */
#include "levels/Level36/Level36.h"

namespace {

constexpr Size shotSize{20, 20};                // to the right of the finger and above it
constexpr float rockSpeed = 200 / 0.015f;       // points a second

void fadeAway(Node* target)
{
    target->run(act::sequence(act::wait(0.4f), act::fadeOut(0.3f), act::removeSelf()));
}

}

bool Level36::onTouchBegan(const Touch&)
{
    if (isDecided() || moxGrabbed)
        return false;
    if (!isHintActive)
        removeOpeningHand();
    slingMox->setPicture("Level36-mox_slingshot1.png");
    return true;
}

void Level36::onTouchEnded(const Touch& touch)
{
    if (!moxGrabbed)
        slingMox->setPicture("Level36-mox_slingshot2.png");
    if (!isDecided())
        checkMonsterCollision({touch.location, shotSize});
    after(0.4f, &Level36::resetSling);
}

void Level36::resetSling()
{
    if (!moxGrabbed)
        slingMox->setPicture("Level36-mox_slingshot0.png");
}

/// The shot is decided here; the rock only shows it.
void Level36::checkMonsterCollision(const Rect& shot)
{
    if (isHintActive) {
        // During a hint, a shot that misses the hinted monster is dropped whole, without rock or
        // red mark, even when it covers another one.
        if (!fullBoundingBox(monsterLayer->child(hintedName)).intersects(shot))
            return;
        disableQuestion();
    }

    int hits = 0;
    for (Node* monster : liveMonsters()) {
        if (!fullBoundingBox(monster).intersects(shot))
            continue;
        addRock(shot.origin());
        addGreenTarget(monster);
        monsterDeadAction(monster);
        playEffect("Common-SFX-hitobstacle.wav");
        ++hits;
    }
    if (hits > 0)
        return countMonsters(hits);
    addRock(shot.origin());
    addRedTarget(shot.origin());
}

void Level36::addRock(Vec2 target)
{
    const Rect mox = slingMox->boundingBox();
    const Vec2 start = slingMox->position() + Vec2{0.55f * mox.width, 0.35f * mox.height};
    // Width plus height is longer than the diagonal, so a rock that starts in the window leaves it
    // in whatever direction it flies. At 1200 by 800 that is 2000 points in 0.15 seconds.
    const float outOfSight = size().width + size().height;
    Sprite* rock = addPicture(rockLayer, "Level36-rock.png", 0, start, 0.4f * levelBG->pictureScale());
    rock->run(act::sequence(act::moveBy(outOfSight / rockSpeed, (target - start).normalized() * outOfSight), act::removeSelf()));
}

void Level36::addRedTarget(Vec2 point)
{
    fadeAway(addPicture(rockLayer, "Level36-target-red.png", 0, point, 0.2f * levelBG->pictureScale()));
}

void Level36::addGreenTarget(Node* monster)
{
    // As a child of the monster the mark moves and scales with it, so the level's picture scale is
    // left out here.
    fadeAway(addPicture(monster, "Level36-target-green.png", 0, {}, 0.75f));
}
