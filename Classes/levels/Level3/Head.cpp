/*
 * Puts a head together from four numbered pictures; the last hangs on the face and so moves along
 * with it.
 */
#include "levels/Level3/Head.h"

#include "GVSingleton.h"

bool Head::init(const Rect& rect)
{
    setPosition(rect.origin());
    setSize(rect.size());
    sheets().add("Level4_iPhone.plist");
    addSprite(this, 0, 2.095f, -1 / 10.0f)->setScaleX(1.05f);
    face = addSprite(this, 1, 2, 0);
    addSprite(this, 2, 2, -1 / 6.0f);
    addSprite(face, 3, 1.52f, 3);
    return true;
}

Sprite* Head::addSprite(Node* parent, int number, float widthDivisor, float heights)
{
    Sprite* part = GVSingleton::createCenteredSprite("cup" + std::to_string(number) + ".png");
    part->setAnchor(0.5f, 0);
    // The divisor 2 means the middle of the head, and heights count in the part's own: 3 lifts it
    // by three times its height. Its number also serves as z and tag.
    part->setPosition(size().width / widthDivisor, heights * part->size().height);
    parent->add(part, number, number);
    return part;
}

void Head::eaysStartPos()
{
    face->stopActions();
    // The same place that `init` gives it by the divisor 2 and no height.
    face->setPosition(size().width / 2, 0);
}

void Head::particles()
{
    Particles* sparks = Particles::create("Crislat_par.plist");
    if (!sparks || stage().windowSize() != Size{640, 1136})
        return;
    sparks->setScale(0.4f);
    sparks->setRemovesItself(true);
    add(sparks, 6);
}
