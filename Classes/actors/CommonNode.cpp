#include "actors/CommonNode.h"

#include "GVSingleton.h"

bool CommonNode::init()
{
    if (!Node::init())
        return false;
    setAnchor(0.5f, 0.5f);
    setupChildSprites();
    setupDefaultPositions();
    resetPositions();
    return true;
}

void CommonNode::reset()
{
    stopAnimations();
    resetPositions();
}

void CommonNode::stopAnimations()
{
    for (Node* part : children())
        part->stopActions();
    stopActions();
}

Sprite* CommonNode::addPart(const std::string& picture, float scale)
{
    Sprite* part = GVSingleton::createCenteredSprite(picture);
    part->setScale(scale);
    add(part);
    return part;
}

void CommonNode::scaleToPartWidth(const Node* part, double width)
{
    const float present = part->boundingBox().width;
    if (present > 0)
        setScale(static_cast<float>(width) / present);
}

int CommonNode::randomInteger(int low, int high) const
{
    return GVSingleton::getInstance()->getRandomIntegerBetween(low, high);
}

void CommonNode::logRect(const Rect& rect, const std::string& label)
{
    logLine("%s, Rect: Origin: x: %f, y: %f, Size: W: %f, h: %f", label.c_str(), rect.x, rect.y, rect.width, rect.height);
}

void CommonNode::logSize(Size size, const std::string& label)
{
    logLine("%s, Size: W: %f, h: %f", label.c_str(), size.width, size.height);
}

void CommonNode::logVec2(Vec2 point, const std::string& label)
{
    logLine("%s, Vec2: x: %f, y: %f", label.c_str(), point.x, point.y);
}
