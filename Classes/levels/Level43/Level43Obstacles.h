#pragma once

#include "actors/BrainsCommon.h"

/// One vine, with what it carries: a spike, a flower that travels, a block, a brain or nothing. It is as wide as its
/// picture and stands on its lower-left corner. Its items are told apart by name.
class Level43Obstacles : public Layer {
public:
    enum OBSTACLE_TYPE { OBSTACLE_TYPE_SPIKE, OBSTACLE_TYPE_FLOWER, OBSTACLE_TYPE_BLOCK, OBSTACLE_TYPE_BRAIN = 4 };
    enum OBSTACLE_POSITION { OBSTACLE_POSITION_TOP, OBSTACLE_POSITION_MIDDLE, OBSTACLE_POSITION_BOTTOM };

    static constexpr int vineCount = 40;

    /// What the vines made so far mean for the next one.
    struct Course {
        int obstaclesCreated = 0;               ///< vines
        bool lastHadObstacle = false;
        OBSTACLE_TYPE lastObstacle = OBSTACLE_TYPE_SPIKE;
        int addBrainNumber = 4;                 ///< of a vine, from 1
        int brainsCreated = 0;
    };

    /// The course's next vine; its tag is its index.
    static Level43Obstacles* create(Course* course, float scale) { return make<Level43Obstacles>(course, scale); }
    bool init(Course* course, float scale);

    /// Whether Mox, whose full box this is, touches that child in a way that counts. A brain is taken by it.
    bool checkObstacleCollsion(Node* item, Node* mox, const Rect& moxRect);
    void updateFlowerSpeed(bool slow);
    Vec2 getRopeObstaclePosition() const;       ///< in the world; (0, 0) without an obstacle

    bool hasObstacle = false;
    float obstacleHeight = 0;                   ///< for the hint; a flower's is its lowest
    bool collisionsEnabled = true;

private:
    void setObstacles(Course& course);
    void setObstacleImages(OBSTACLE_TYPE type, OBSTACLE_POSITION position);
    Vec2 getCorrectPosition(OBSTACLE_POSITION position);    ///< notes the height too
    Rect obstacleBoundingBox(const Node* item) const;

    float pictureScale = 1;
    BrainsCommon* brain = nullptr;
};
