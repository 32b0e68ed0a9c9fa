/*
 * Runs three independent motions on one rock: swelling, turning and a blinking arrow. The arrow is
 * a child of rockSprite and so turns with it. The turn and the blink carry tags, so that each can
 * be stopped while the swelling goes on. The seconds that startRotation answers are for whoever
 * must turn in step.
 */
#include "levels/Level8/Level8Rock.h"

#include "GVLevel.h"
#include "actors/Loops.h"

namespace {

constexpr int turnTag = 98192, arrowTag = 84957;

}

bool Level8Rock::init(int id, std::vector<int> neighbours, bool isBlue)
{
    if (!PondRock::init("Level8-rock.png", id, std::move(neighbours)))
        return false;
    const auto [width, height] = rockSprite->size();
    arrowSprite = GVLevel::addPicture(rockSprite, "Level6-trail0.png", 0, {0.9f * width, 0.6f * height}, 0.6f * pond::pictureScale());
    arrowSprite->setRotation(arrowDegrees);
    hideArrow();
    blueRock = isBlue;
    if (blueRock)
        setBlueRock();
    breathe();
    return true;
}

void Level8Rock::breathe()
{
    const float seconds = (4 + randomNumber() % 4) / 10.0f;
    const auto swell = [=](float factor) { return act::easeIn(act::scaleTo(seconds, factor * pond::pictureScale()), seconds - 0.2f); };
    rockSprite->run(act::forever(act::sequence(swell(0.97f), act::wait(0.2f), swell(1.033f), act::wait(0.3f))));
}

float Level8Rock::startRotation(float quarterTurn)
{
    const float rotationDuration = blueRock ? 0.6f * quarterTurn : quarterTurn;
    // A second call replaces the turn; two at once would add up.
    rockSprite->stopAction(turnTag);
    rockSprite->run(act::forever(act::rotateBy(rotationDuration, 90)), turnTag);
    showArrow();
    return rotationDuration;
}

void Level8Rock::stopRotation()
{
    rockSprite->stopAction(turnTag);
    hideArrow();
}

int Level8Rock::getRockRotation() const
{
    // The remainder can be negative, so -15 becomes 345, and 725 becomes 5.
    return (static_cast<int>(rockSprite->rotation()) % 360 + 360) % 360;
}

void Level8Rock::showArrow()
{
    arrowSprite->stopAction(arrowTag);
    // The stopped blink may have left the arrow hidden.
    arrowSprite->setVisible(true);
    Action* grow = act::frames(pictures("Level6-trail%d.png", 0, 2), 0.25f);
    arrowSprite->run(act::forever(act::sequence(grow, act::hide(), act::wait(0.1f), act::show())), arrowTag);
}

void Level8Rock::hideArrow()
{
    arrowSprite->stopAction(arrowTag);
    arrowSprite->setVisible(false);
}
