/*
 * Makes one vine of the course and says what on it Mox touches. init takes the next number from
 * the shared Course, and setObstacles reads and updates that record to choose an obstacle, a brain
 * or nothing, so vines must be made in order. setObstacleImages adds the pictures as children
 * after the rope, and the level then asks checkObstacleCollsion about one child after another.
 */
#include "levels/Level43/Level43Obstacles.h"

#include "CollisionDetector.h"
#include "GVLevel.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Jungle.h"

namespace {

constexpr int ropeTag = 989091;

/// In heights of the window, from the top position down.
constexpr struct { float middle, noted; } heights[] = {{0.7f, 0.7f}, {0.49f, 0.5f}, {0.28f, 0.28f}};

// Every row of a type is added, so a flower gets petals and then a face. Tag 2 occurs twice, so it
// can't tell a face from a block.
constexpr struct { Level43Obstacles::OBSTACLE_TYPE type; const char* picture; const char* name; int tag; float scale; } items[] = {
    {Level43Obstacles::OBSTACLE_TYPE_SPIKE,  "Level43-red_obstacle.png",   "SpikeObstacle",      0, 1},
    {Level43Obstacles::OBSTACLE_TYPE_FLOWER, "Level43-flower0.png",        "FlowerObstacle",     1, 1},
    {Level43Obstacles::OBSTACLE_TYPE_FLOWER, "Level43-flower1.png",        "FlowerObstacleFace", 2, 1},
    {Level43Obstacles::OBSTACLE_TYPE_BLOCK,  "Level43-block_obstacle.png", "BlockObstacle",      2, 0.9f},
};

Level43Obstacles::OBSTACLE_POSITION randomPosition()
{
    return static_cast<Level43Obstacles::OBSTACLE_POSITION>(randomNumber() % 3);
}

}

bool Level43Obstacles::init(Course* course, float scale)
{
    if (!Layer::init())
        return false;
    pictureScale = scale;
    setTag(course->obstaclesCreated++);
    Sprite* rope = GVLevel::addPicture(this, "Level43-Rope.png", 0, {0, 0.5f * size().height}, scale, {0, 0.5f});
    rope->setTag(ropeTag);
    setSize({rope->boundingBox().width, size().height});
    setObstacles(*course);
    return true;
}

// What it carries

/// Every other vine has an obstacle, of another kind than the one before. The first is a spike at the bottom.
void Level43Obstacles::setObstacles(Course& course)
{
    const int number = course.obstaclesCreated;
    if (number == 1 || number == vineCount)
        return;
    const bool isForBrain = number == course.addBrainNumber;
    // A brain's vine carries no obstacle and counts as free: vine 2 has an obstacle, 3 none, 4 the
    // first brain, and 5 an obstacle again.
    hasObstacle = course.lastHadObstacle = !course.lastHadObstacle && !isForBrain;
    if (number == 2) {
        setObstacleImages(OBSTACLE_TYPE_SPIKE, OBSTACLE_POSITION_BOTTOM);
    } else if (hasObstacle) {
        // Adding 1 or 2 modulo 3 never gives the same kind: after a block, which is 2, comes 0 or
        // 1. This needs the three obstacle kinds to stay 0 to 2.
        course.lastObstacle = static_cast<OBSTACLE_TYPE>((course.lastObstacle + 1 + randomNumber() % 2) % 3);
        setObstacleImages(course.lastObstacle, randomPosition());
    } else if (isForBrain && course.brainsCreated < 3) {
        setObstacleImages(OBSTACLE_TYPE_BRAIN, randomPosition());
        // The second brain comes on vine 11 to 15, the third on 18 to 26. The number drawn after
        // that leaves one more vine bare, as the count is then 3.
        course.addBrainNumber += 7 + randomNumber() % 5;
        ++course.brainsCreated;
    }
}

void Level43Obstacles::setObstacleImages(OBSTACLE_TYPE type, OBSTACLE_POSITION position)
{
    const Vec2 place = getCorrectPosition(position);
    for (const auto& item : items) {
        if (item.type != type)
            continue;
        Sprite* picture = GVLevel::addPicture(this, item.picture, 0, place, item.scale * pictureScale);
        picture->setTag(item.tag);
        picture->setName(item.name);
    }
    updateFlowerSpeed(false);
    if (type != OBSTACLE_TYPE_BRAIN)
        return;
    brain = BrainsCommon::create(stage().windowSize().width, place);
    brain->setName("Brain");
    brain->animateBrainIdle();
    add(brain, 0, OBSTACLE_TYPE_BRAIN);
}

Vec2 Level43Obstacles::getCorrectPosition(OBSTACLE_POSITION position)
{
    obstacleHeight = heights[position].noted * size().height;
    return {0.5f * size().width, heights[position].middle * size().height};
}

void Level43Obstacles::updateFlowerSpeed(bool slow)
{
    Node* petals = child("FlowerObstacle");
    if (!petals)
        return;
    const float pace = slow ? 2 : 1;
    const Vec2 top = getCorrectPosition(OBSTACLE_POSITION_TOP);
    // Asked for last, since getCorrectPosition also sets obstacleHeight and the lowest height has
    // to be the one that stays.
    const Vec2 bottom = getCorrectPosition(OBSTACLE_POSITION_BOTTOM);
    for (Node* part : {petals, child("FlowerObstacleFace")}) {
        part->stopActions();
        part->run(act::forever(act::sequence(act::moveTo(1.25f * pace, top), act::moveTo(1.25f * pace, bottom))));
    }
    // The spin starts after the loop, because stopActions there would end it.
    petals->run(act::forever(act::rotateBy(0.1f * pace, -10)));
}

Vec2 Level43Obstacles::getRopeObstaclePosition() const
{
    return hasObstacle ? pointToWorld(children().back()->position()) : Vec2{};
}

// What Mox touches

Rect Level43Obstacles::obstacleBoundingBox(const Node* item) const
{
    const Rect whole = fullBoundingBox(item);
    return boxAround(item->boundingBox().center(), {0.8f * whole.width, 0.7f * whole.height});
}

bool Level43Obstacles::checkObstacleCollsion(Node* item, Node* mox, const Rect& moxRect)
{
    if (item->tag() == ropeTag)
        return false;
    if (item != brain) {
        // A block bars the way with its whole box, while spikes and flowers count only by the
        // middle 0.6 of both boxes.
        const float share = item->name() == "BlockObstacle" ? 1 : 0.6f;
        const Rect box = middleOf(fullBoundingBox(item), share);
        return collisionsEnabled && CollisionDetector::getInstance()->ifNodesCollide(item, mox, box, middleOf(moxRect, share));
    }
    const Rect box = obstacleBoundingBox(brain);
    if (brain->collected || !Rect(pointToWorld(box.origin()), box.size()).intersects(moxRect))
        return false;
    // Marks it as taken, so the next step finds nothing to collect.
    brain->collected = true;
    brain->setVisible(false);
    brain->animateBrainTap();
    return true;
}
