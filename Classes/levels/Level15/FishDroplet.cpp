/*
 * Makes one thing that falls, sets it falling and tells where it can be hit. Each type finds its
 * picture, time and hit box in one table, but the brain is built from three layers and has a box
 * of its own. The picture is a child of the droplet, so a blink on the picture doesn't disturb the
 * fall running on the droplet.
 */
#include "levels/Level15/FishDroplet.h"

#include "GVLevel.h"
#include "GVSingleton.h"
#include "actors/Loops.h"
#include "levels/shared/Boxes.h"

namespace {

/// By type. The hit box reaches right and up from the position: its size is in shares of the picture's, and it is
/// shifted by a share of its own width.
constexpr struct Kind { const char* picture; float fallSeconds; Size box; float shift; } kinds[] = {
    {"level15-Good Fish.png", 2,     {0.75f, 0.5f},  0.1f},
    {"level15-fish1.png",     1.75f, {0.55f, 0.3f}, -0.4f},
    {nullptr,                 2,     {},             0},
    {"level15-rock.png",      1.25f, {0.85f, 0.6f}, -0.45f},
};

constexpr float brainSide = 440;
constexpr struct { const char* picture; float width; } brainParts[] = {
    {"Common-brain_glow.png", 1.05f}, {"Common-qc_brains.png", 0.85f}, {"Common-brain_outline.png", 0.9f},
};

const Kind& kindOf(FishDropType type)
{
    // The rows must stand in the order of FishDropType. Of the brain's row just the fall time is
    // used.
    return kinds[static_cast<int>(type)];
}

}

bool FishDroplet::init(Vec2 position, FishDropType type)
{
    logLine("Droplet Position - X : %f  Y : %f", position.x, position.y);
    setPosition(position);
    dropType = type;
    if (type == FishDropType::brain)
        addBrain();
    else
        picture = GVLevel::addPicture(this, kindOf(type).picture, 0, {});
    if (type == FishDropType::badFish)
        picture->run(loop::frames(pictures("level15-fish%d.png", 1, 2), 0.3f + 0.05f * GVSingleton::getRandomIntegerBetween(1, 4)));
    setSize(picture->size());
    return true;
}

void FishDroplet::addBrain()
{
    picture = Node::create();
    // A plain node has no picture to take a size from, and init() passes this one on to the
    // droplet.
    picture->setSize({brainSide, brainSide});
    picture->setAnchor(0.5f, 0.5f);
    add(picture);
    for (const auto& [name, width] : brainParts) {
        Sprite* part = GVLevel::addPicture(picture, name, 0, {}, 1, {0, 0});
        // Brings each layer to its share of the side, whatever its picture measures: the glow to
        // 462, the brain to 374, the outline to 396.
        part->setScale(width * brainSide / part->size().width);
    }
    run(act::forever(act::sequence(act::easeElasticOut(act::scaleTo(0.5f, 0.4f, 0.5f), 0.6f), act::scaleTo(0.5f, 0.3f))));
}

void FishDroplet::setFallSpeed(bool slow)
{
    // A slow rock takes 4.25 s instead of 1.25.
    const float fallTime = kindOf(dropType).fallSeconds + (slow ? 3 : 0);
    // Its own height below the floor, so it is out of sight before it is removed.
    const Vec2 end{position().x, -size().height};
    // The time is fixed, so a higher start means a faster fall: 800 points in 2 s make 400 a
    // second.
    speed = position().distance(end) / fallTime;
    run(act::sequence(act::moveTo(fallTime, end), act::removeSelf()));
}

void FishDroplet::setScaleOnChildren(float scale)
{
    setScale(scale);
    picture->setScale(scale);
}

/// It cannot get brighter than it is, so the blink is dark.
void FishDroplet::playCollisionAnimation()
{
    picture->run(act::forever(act::sequence(act::tintBy(0.2f, 255, 255, 255), act::wait(0.2f),
                                            act::tintBy(0.2f, -255, -255, -255), act::wait(0.2f))));
}

Rect FishDroplet::hitBox() const
{
    if (dropType == FishDropType::brain)
        return partOf(fullBoundingBox(this), {0.15f, 0.1f, 0.7f, 0.8f});
    const Kind& kind = kindOf(dropType);
    const Rect whole = getChildSpriteBoundingBox();
    const float width = kind.box.width * whole.width;
    // A good fish at (300, 500) with a picture of 100 by 80 gets a box 75 wide and 40 high from
    // (307.5, 500).
    return {position().x + kind.shift * width, position().y, width, kind.box.height * whole.height};
}
