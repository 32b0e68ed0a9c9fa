/*
 * Slides a platform between two heights, one step per call of updatePosition. setupInitialState
 * fixes the limits, the speed and the start; reset brings back the starting direction.
 */
#include "actors/LaneSlide.h"

bool LaneSlide::init(const std::string& picture)
{
    this->picture = picture;
    return CommonNode::init();
}

void LaneSlide::setupChildSprites()
{
    slideSprite = addPart(picture);
}

void LaneSlide::setupInitialScale(float referenceWidth)
{
    setScale(referenceWidth / 2048);
    logLine("scale: %f", scale());
}

void LaneSlide::reset()
{
    CommonNode::reset();
    movingUp = startMovingUp;
}

Node* LaneSlide::addPathNode(Vec2 point)
{
    Node* area = Node::create();
    area->setAnchor(0.5f, 0.5f);
    area->setSize({256, 230});
    area->setPosition(point);
    add(area);
    return area;
}

void LaneSlide::setupInitialState(Vec2 start, float offset, float range, float speed, bool movingUp)
{
    initialPosition = start + Vec2{0, offset};
    upperTurn = start.y + range;
    lowerTurn = start.y - range;
    this->speed = speed;
    this->movingUp = startMovingUp = movingUp;
}

float LaneSlide::updatePosition(float seconds)
{
    const float before = position().y;
    setY(before + (movingUp ? speed : -speed) * seconds);
    // Tests only the limit ahead, so a slide that has overshot and turned does not turn again
    // while it is still beyond that limit.
    if (movingUp ? position().y > upperTurn : position().y < lowerTurn)
        movingUp = !movingUp;
    return before - position().y;
}

void LaneSlide::checkBounds()
{
    // The range must not be negative, as std::clamp needs the lower limit to be no greater than
    // the upper.
    setY(std::clamp(position().y, lowerTurn, upperTurn));
}
