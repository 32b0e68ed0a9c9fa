// The run stands while a hand shows the swipe: twice at its beginning, and before the monster that a hint warns of.

#include "levels/Level51/Level51.h"

#include "actors/Cues.h"

namespace {

constexpr float mapHeight = 640;
constexpr float warning = 0.3f, blockWarning = 0.24f;     // in heights of the window; blocks stand in pairs

}

void Level51::showLesson(Swipe swipe)
{
    askedSwipe = swipe;
    mox->stopActions(duckTag);                  // or it would swallow the one that is asked for
    mox->stopAnimateWalk();
    pauseEverthingOnScreen(Clock::stands);
    Node* hand = cue::swipe(swipe == Swipe::up ? -90 : 90, {.pace = {.sweep = 1, .rest = 0.45f}});
    hand->setPosition(at(0.8f, 0.5f));
    showCue(hand);
}

/// A lesson waits for its own swipe, and so does a hint that nobody has seen yet; later any swipe ends it. Whoever swipes
/// before the first lesson needs none.
bool Level51::leaveLesson(Swipe swipe)
{
    cancel(&Level51::showTutorialJump);
    const bool waitsForItsOwn = isHolding() && (!isHintActive || isHintNew());
    if (waitsForItsOwn && swipe != askedSwipe)
        return false;
    if (isHintActive) {
        disableQuestion();
    } else if (isHolding()) {
        resumeEverythingOnScreen();
        if (swipe == Swipe::up)
            after(2, &Level51::showTutorialDuck);
    }
    return true;
}

/// Any booster ends the lessons for good.
void Level51::removeOpeningHand()
{
    cancel(&Level51::showTutorialJump);
    cancel(&Level51::showTutorialDuck);
    if (!isJumping() && !isDucking())
        mox->animateWalk();
}

// The hint waits until a monster is near.

const MapObject* Level51::nextMonster() const
{
    if (!tiledMap)
        return nullptr;
    const float height = size().height;
    Rect band = mox->getBoundingBox();
    band.x += distanceCovered;
    band.y = band.y > height / 2 ? height / 2 : 0;

    const MapObject* nearest = nullptr;
    for (const MapObject& monster : tiledMap->objects("monsters")) {
        const float y = monster.box.y * height / mapHeight - (monster.type == "venus" ? 0.2f * height : 0);
        if (!band.intersects({band.x, y, 50, 50}))
            continue;
        const Node* bee = monster.type == "bee" ? child(static_cast<int>(monster.number("name"))) : nullptr;     // it has left its place
        const bool isAhead = bee ? mox->position().x < bee->position().x - band.width / 2 : band.x < monster.box.x * mapScale - band.width / 2;
        if (isAhead && (!nearest || monster.box.x < nearest->box.x))
            nearest = &monster;
    }
    return nearest;
}

const MapObject* Level51::monsterToWarnOf() const
{
    const MapObject* monster = isJumping() ? nullptr : nextMonster();
    const Node* node = monster ? child(static_cast<int>(monster->number("name"))) : nullptr;
    if (!node)
        return nullptr;
    const float reach = (monster->type == "blockwithspikes" ? blockWarning : warning) * size().height;
    return node->position().x - mox->position().x < reach ? monster : nullptr;
}

void Level51::enableQuestion()
{
    GVLevel::enableQuestion();
    const MapObject* monster = monsterToWarnOf();
    const float y = (monster->box.y / mapHeight + (monster->type == "bee" ? 0.1f : 0)) * size().height;
    showLesson(monster->type == "venus" || y > mox->position().y ? Swipe::down : Swipe::up);
    after(3, &Level51::disableQuestion);
}

void Level51::disableQuestion()
{
    GVLevel::disableQuestion();
    cancel(&Level51::disableQuestion);
    if (!isJumping())
        mox->animateWalk();
}
