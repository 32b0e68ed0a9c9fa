/*
 * Puts a head together from jaw, upper head, throat and eyes, and animates it by moving only the
 * upper head and the eyes. updateFrames stores their rest positions once; liftTo leaves them and
 * rest returns to them, and opening, quivering and laughing are built from these two. The moves
 * run on the sprites while the sequences that time them run on the head itself, so a full stop has
 * to reach all three nodes.
 */
#include "levels/Level3/MonsterHead.h"

#include "GVSingleton.h"

namespace {

constexpr int jawTwinTag = 98888, headTwinTag = 88889;
// Between the throat at 0 and the upper head at 10 and jaw at 11, so that the closed halves can
// cover it.
constexpr int crystalZ = 5;

Sprite* addPart(Node* parent, const std::string& picture, int z, int tag = Node::noTag)
{
    Sprite* part = GVSingleton::createSpriteWithImageName(picture);
    parent->add(part, z, tag);
    return part;
}

/// Gives the size that it has then.
Size fitWidth(Sprite* part, float width)
{
    part->setScale(width / part->size().width);
    return part->boundingBox().size();
}

}

bool MonsterHead::init(const Rect& rect)
{
    setPosition(rect.origin());
    // Needed before initialize, which derives the scale of every part from this width.
    setSize(rect.size());
    initialize();
    return true;
}

void MonsterHead::initialize()
{
    sheets().add("Level4-Monster.plist");
    mouthSprite = addPart(this, "Level4-Monster-Mouth.png", 11);
    // The white twins are children of their parts, so they take on scale and movement and flashing
    // only has to show or hide them.
    addPart(mouthSprite, "Level3-MonsterMouthWhite.png", 0, jawTwinTag);
    headSprite = addPart(this, "Level4-Monster-Head.png", 10);
    addPart(headSprite, "Level3-MonsterHeadWhite.png", 0, headTwinTag);
    mouthBackSprite = addPart(this, "Level4-Monster-MouthBack.png", 0);
    eyesSprite = addPart(this, "Level4-Monster-Eyes.png", 20);
    showWhite(false);
    updateFrames();
}

void MonsterHead::updateFrames()
{
    // For a width of 100 the jaw is 90 wide and starts at 5, the eyes are 33 wide and start at
    // 33.5, and the throat is 70 wide and starts at 15.
    const float width = size().width;
    const Size jaw = fitWidth(mouthSprite, 0.9f * width);
    mouthSprite->setPosition((width - jaw.width) / 2, 0);

    const Size head = fitWidth(headSprite, width);
    headRestPosition = {0, 0.3f * jaw.height};
    headSprite->setPosition(headRestPosition);

    const Size eyes = fitWidth(eyesSprite, 0.33f * head.width);
    eyesRestPosition = {(head.width - eyes.width) / 2, 0.45f * head.height};
    eyesSprite->setPosition(eyesRestPosition);

    const Size throat = fitWidth(mouthBackSprite, 0.7f * width);
    mouthBackSprite->setPosition((width - throat.width) / 2, 0.5f * jaw.height);
}

void MonsterHead::showWhite(bool shown)
{
    mouthSprite->child(jawTwinTag)->setVisible(shown);
    headSprite->child(headTwinTag)->setVisible(shown);
}

// The crystal, the open mouth and the glance are measured by the scaled box: a small head makes less of them.

void MonsterHead::addCrystal(CrystalColor color)
{
    if (currentCrystal)
        currentCrystal->removeFromParent();
    // The head's scale counts twice: at width 100 and scale 0.68 the side is 12.24, drawn as about
    // 8.3.
    const float side = 0.18f * boundingBox().width;
    const Rect jaw = mouthSprite->boundingBox();
    currentCrystal = Crystal::createWithColor(color, {side, side});
    currentCrystal->setPosition(0.5f * jaw.width, 0.65f * jaw.height);
    add(currentCrystal, crystalZ);
    currentCrystal->blink();
}

void MonsterHead::openMouth()
{
    liftTo(0.35f * boundingBox().height, 0.3f);
}

void MonsterHead::closeMouth()
{
    rest(0.2f);
}

void MonsterHead::liftTo(float y, float seconds)
{
    // The head goes to a fixed height and the eyes by the distance still missing, so opening a
    // mouth that is already open lifts neither any further.
    const Vec2 from = headSprite->position();
    headSprite->run(act::moveTo(seconds, {from.x, y}));
    eyesSprite->run(act::moveBy(seconds, {0, std::abs(y - from.y)}));
}

void MonsterHead::rest(float seconds)
{
    // Goes to the stored places rather than back by a distance, so an interrupted lift or glance
    // leaves no offset behind.
    headSprite->run(act::moveTo(seconds, headRestPosition));
    eyesSprite->run(act::moveTo(seconds, eyesRestPosition));
}

Action* MonsterHead::nod(float share, float seconds)
{
    // Heights are read when the step runs, not when the action is built. The waits are needed
    // because the sequence doesn't wait for moves started on the sprites.
    const auto up = [=, this] { liftTo(headSprite->position().y + share * headSprite->boundingBox().height, seconds); };
    const auto down = [=, this] { rest(seconds); };
    return act::sequence(act::call(up), act::wait(seconds), act::call(down), act::wait(seconds));
}

void MonsterHead::animateQuiver()
{
    run(act::repeat(nod(0.025f, 0.1f), 4));
}

void MonsterHead::animateEyes()
{
    animateQuiver();
    const Vec2 aside{0.05f * boundingBox().width, 0};
    // The 0.8 s are the four nods of 0.2 s; an earlier glance would be pulled back by their rest.
    eyesSprite->run(act::sequence(act::wait(0.8f), act::moveBy(0.5f, aside), act::wait(0.5f), act::moveBy(0.5f, -aside)));
}

void MonsterHead::startLaughing()
{
    isLaughing = true;
    laughAnimation();
}

void MonsterHead::laughAnimation()
{
    // Asked only between two nods, so stopLaughing lets the present one finish. Each round of 0.22
    // s starts the next.
    if (!isLaughing)
        return;
    stopAllRunningAnimations();
    run(act::sequence(nod(0.2f, 0.11f), act::call([this] { laughAnimation(); })));
}

void MonsterHead::stopAllRunningAnimations()
{
    // Also ends a laugh at once, since its next round is among the stopped actions. Nothing
    // returns to rest by itself; a caller has to open or close the mouth afterwards.
    headSprite->stopActions();
    eyesSprite->stopActions();
    stopActions();
}
