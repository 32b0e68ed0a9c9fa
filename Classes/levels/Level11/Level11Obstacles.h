#pragma once

#include "Game.h"

enum OBSTACLE_POSITION : int { POSITION_BOTTOM, POSITION_TOP, POSITION_MIDDLE };

/// The tags of a row's pieces. Those of a combo have none.
enum OBSTACLE_TYPE : int { OBSTACLE_MONSTER = 8, OBSTACLE_ALLIGATOR, OBSTACLE_ROCK, OBSTACLE_BRAIN, OBSTACLE_FINISH_LINE, OBSTACLE_COIN };

/// What the rows of one run hand on to the next.
struct Level11Course {
    static constexpr int finishRow = 60;

    int obstaclesCreated = 0;                   ///< rows
    int lastObstacle = -1;                      ///< the last row's layout
    int lastObstacleCount = 0;                  ///< of the last row that had lanes
    int brainObstacle = 0;                      ///< the row that gets the next brain
    int brainsCreated = 0;
    bool finishLineDisplayed = false;
};

/// One row in the raft's river: a combo of rocks and plants along one bank, or one or two obstacles in three lanes, with
/// a coin or a brain in the open water. A combo reaches beyond the row's own box. It begins right of the window.
class Level11Obstacles : public Layer {
public:
    static constexpr int comboLane = 10;

    /// The course's next one; `unit` is the river's scale.
    static Level11Obstacles* create(Level11Course& course, float unit) { return make<Level11Obstacles>(std::ref(course), unit); }
    bool init(Level11Course& course, float unit);

    void drift(float way) { setX(position().x - way); }
    void removeWhenGone();                      ///< may be asked in every step
    static bool isPickup(const Node* piece) { return piece->tag() == OBSTACLE_COIN || piece->tag() == OBSTACLE_BRAIN; }
    Rect obstacleBoundingBox(const Node* piece) const;      ///< the part of it that counts, in the window

    bool isFinishLine = false;
    bool canCollide = true;                     ///< it hits only once
    int emptyLane = POSITION_MIDDLE;
    int comboPlace = 0;                         ///< a combo's bank: 1 is the lower one, −1 the upper

private:
    Vec2 setObstacles(Level11Course& course);   ///< these three give the spot for the coin
    Vec2 adjustCombo(int number);
    Vec2 adjustNoCombo(Level11Course& course);
    void addFinishLine();
    void addObstacle(OBSTACLE_TYPE type, Vec2 place);
    Sprite* addPiece(const std::string& picture, Vec2 place, float times = 1);
    Vec2 getCorrectPosition(int lane) const;
    bool checkAndAddBrain(Level11Course& course, Vec2 place);
    void addCoin(Vec2 place);

    float unit = 1;
};
