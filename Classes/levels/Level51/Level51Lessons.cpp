// The run stands while a hand shows the swipe: twice at its beginning, and before the monster that a hint warns of.

#include "levels/Level51/Level51.h"

namespace {

constexpr float mapHeight = 640;

}

void Level51::showTutorial()
{
    if (tutorialStep == Lesson::over || tutorialStep == Lesson::hint)
        return;
    startLesson(Lesson::jump);
    showTutorialJump();
}

void Level51::startLesson(Lesson lesson)
{
    tutorialStep = lesson;
    tutorialPause = true;
    inGameTopBar->pauseTime();
    setBackgroundSpeed();
    mox->stopAnimateWalk();
}

void Level51::showLesson(float arrowDegrees, float handStart, float handWay)
{
    tutorialArrow->setRotation(arrowDegrees);
    tutorialArrow->setPosition(at(0.8f, 0.5f));
    tutorialArrow->setVisible(true);
    tutorialHand->setRotation(90);

    const Rect arrow = tutorialArrow->boundingBox();
    const Vec2 start = tutorialArrow->position() + Vec2{-tutorialHand->boundingBox().width / 2 - 0.6f * arrow.width, handStart * arrow.height};
    tutorialHand->setPosition(start);
    tutorialHand->run(act::forever(act::sequence(
        act::place(start), act::fadeIn(0.1f), act::easeQuadInOut(act::moveBy(1, {0, handWay * arrow.height})),
        act::wait(0.45f), act::fadeOut(0))), lessonTag);
}

/// Also calls off the duck lesson that is still to come.
void Level51::disableTutorial()
{
    cancel(&Level51::endUnansweredHint);
    stopActions(lessonTag);
    tutorialHand->stopActions(lessonTag);
    tutorialHand->setOpacity(0);
    tutorialArrow->setVisible(false);
    tutorialPause = false;
    inGameTopBar->resumeTime();
    setBackgroundSpeed();
}

/// Any booster ends the lessons for good.
void Level51::removeOpeningHand()
{
    if (tutorialStep != Lesson::noneYet)
        disableTutorial();
    skipTutorial();
    if (!isJumping() && !isDucking())
        mox->animateWalk();
}

// The hint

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

void Level51::enableQuestion()
{
    GVLevel::enableQuestion();
    hintTarget = nextMonster();
}

void Level51::disableQuestion()
{
    GVLevel::disableQuestion();
    hintTarget = nullptr;
}

void Level51::watchHintTarget()
{
    const Node* monster = hintTarget ? child(static_cast<int>(hintTarget->number("name"))) : nullptr;
    if (!monster || isDecided())
        return;
    float warning = 1.75f * monster->boundingBox().width;
    if (const auto* bee = dynamic_cast<const BeeMonster*>(monster))
        warning = 2.75f * bee->getBoundingBox().width;
    else if (const auto* flower = dynamic_cast<const MonsterFlower*>(monster))
        warning = 1.5f * flower->getBoundingBox().width;
    else if (const auto* trap = dynamic_cast<const VenusMonster*>(monster))
        warning = 1.5f * trap->getBoundingBox().width;
    if (monster->position().x - warning >= mox->position().x)
        return;
    logLine("hintobj x %f width %f mox x %f ", monster->position().x, monster->boundingBox().width, mox->position().x + mox->getBoundingBox().width);
    showHint();
}

void Level51::showHint()
{
    const MapObject& target = *hintTarget;
    disableQuestion();
    disableTutorial();
    startLesson(Lesson::hint);

    logLine("gonna hit a %s with id %d", target.type.c_str(), static_cast<int>(target.number("name")));
    const float y = (target.box.y / mapHeight + (target.type == "bee" ? 0.1f : 0)) * size().height;
    if (y > mox->position().y || target.type == "venus") {
        logLine("duck now!");
        showTutorialDuck();
    } else {
        logLine("jump now!");
        showTutorialJump();
    }
    after(3, &Level51::endUnansweredHint);
}

void Level51::endUnansweredHint()
{
    disableTutorial();
    if (!isJumping())
        mox->animateWalk();
}
