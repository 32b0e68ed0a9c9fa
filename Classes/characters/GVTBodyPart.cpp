/*
 * Pairs a limb's sprite with a white twin and puts both through the same poses, so that they stay
 * on top of each other. Most methods go through sprites(), which leaves out a missing one. A loop
 * is known by the pose it starts from, and that number gives the tag to stop it by.
 */
#include "characters/GVTBodyPart.h"

#include "GVSingleton.h"

namespace {

Sprite* addSprite(Node* parent, const std::string& picture)
{
    if (picture.empty())
        return nullptr;
    Sprite* sprite = GVSingleton::createCenteredSprite(picture + ".png");
    parent->add(sprite);
    return sprite;
}

}

void GVTBodyPart::setupBodyPart(Node* parent, const std::string& picture, const std::string& whitePicture)
{
    sprite = addSprite(parent, picture);
    white = addSprite(parent, whitePicture);
    if (white)
        white->setVisible(false);
}

void GVTBodyPart::setupPositionData(std::initializer_list<GVTPositionData> poses)
{
    // Takes at most four poses, the size of the array; fewer leave the later ones as they were.
    std::copy(poses.begin(), poses.end(), positionData.begin());
}

std::vector<Node*> GVTBodyPart::sprites() const
{
    std::vector<Node*> both{sprite, white};
    std::erase(both, nullptr);
    return both;
}

void GVTBodyPart::applyPositionData(int pose)
{
    for (Node* each : sprites()) {
        each->setPosition(positionData[pose].position);
        each->setRotation(positionData[pose].rotation);
        each->setScale(positionData[pose].scale);
    }
}

int GVTBodyPart::getAnimationTag(int from)
{
    // Only loops from pose 0 and pose 2 have tags of their own, so loops should start from one of
    // these.
    return from == 0 ? 4553 : from == 2 ? 4555 : Node::noTag;
}

void GVTBodyPart::animateLooping(int from, int to, float seconds)
{
    if (spins)
        return;
    // Ends only a loop from the same pose. One from another pose goes on, and the caller has to
    // stop it first.
    stopAnimateLooping(from);
    runOnAll(sprites(), act::forever(act::sequence(moveInto(positionData[to], seconds), moveInto(positionData[from], seconds))),
             getAnimationTag(from));
}

Action* GVTBodyPart::moveInto(const GVTPositionData& pose, float seconds) const
{
    Action* move = act::together(act::moveTo(seconds, pose.position), act::rotateTo(seconds, pose.rotation));
    // With noScale set the loop doesn't touch the scale, which leaves it free for other code to
    // change.
    return noScale ? move : act::together(move, act::scaleTo(seconds, pose.scale));
}

void GVTBodyPart::stopAnimateLooping(int from)
{
    for (Node* each : sprites())
        each->stopAction(getAnimationTag(from));
}

void GVTBodyPart::setVisible(bool visible)
{
    if (sprite)
        sprite->setVisible(visible);
    // The twin belongs to the blink, which turns it on again itself; showing the limb must not
    // leave it white.
    if (white)
        white->setVisible(false);
}
