/*
 * Provides the shared life cycle of nodes made of parts. `init` calls the subclass's setup hooks,
 * whose `addPart` calls create the sprites and may note homes for them. `resetPositions` later
 * returns those parts to their homes. Scales and collision boxes are derived from the current box
 * of one chosen part.
 */
#include "actors/CommonNode.h"

#include "GVSingleton.h"
#include "actors/BoosterLooks.h"

bool CommonNode::init()
{
    if (!Node::init())
        return false;
    setAnchor(0.5f, 0.5f);
    // The parts must exist before their homes can be noted, and the homes before the parts can go
    // there. Whatever a subclass's hooks read has to be set before `init` gets here.
    setupChildSprites();
    setupDefaultPositions();
    resetPositions();
    return true;
}

void CommonNode::resetPositions()
{
    for (const Home& home : homes)
        home.part->setPosition(home.place);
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

Sprite* CommonNode::addPart(const std::string& picture, Vec2 anchor, Vec2 home, float degrees)
{
    Sprite* part = addPart(picture);
    part->setAnchor(anchor);
    part->setPosition(home);
    part->setRotation(degrees);
    // The list holds plain pointers, so a part with a home must live as long as this node.
    homes.push_back({part, home});
    return part;
}

Sprite* CommonNode::addTwin(const Sprite* part, const std::string& picture)
{
    // The twin gets a home of its own, so a reset moves both alike.
    Sprite* twin = addPart(picture, part->anchor(), part->position(), part->rotation());
    twin->setVisible(false);
    return twin;
}

Sprite* CommonNode::addGlow(int tag, Vec2 place)
{
    return effect::glow(this, {.place = place, .tag = tag});
}

void CommonNode::scaleToPartWidth(const Node* part, double width)
{
    // The part's box leaves out this node's own scale, so repeated calls agree: 400 wide and 100
    // wanted gives 0.25. An empty box leaves the scale alone.
    const float present = part->boundingBox().width;
    if (present > 0)
        setScale(static_cast<float>(width) / present);
}

Rect CommonNode::hitBox(const Node* part, Vec2 times, Vec2 anchor) const
{
    const Rect box = part->boundingBox();
    const Size size{box.width * times.x * scaleX(), box.height * times.y * scaleY()};
    // A part of 100 by 50 at scale 0.5 gives 50 by 25, starting 25 left of and 12.5 below the
    // position. The node's rotation and the part's offset don't count.
    return {position() - Vec2{size.width * anchor.x, size.height * anchor.y}, size};
}

void CommonNode::startLoop(float delay, float period, float& ownPeriod, const std::function<void()>& loop)
{
    if (period > 0)
        ownPeriod = period;
    // The wait runs on this node, so `stopAnimations` also cancels a loop that hasn't started yet.
    if (delay > 0)
        run(act::sequence(act::wait(delay), act::call(loop)));
    else
        loop();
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
