#pragma once

#include "actors/MonsterRed.h"

enum class Level9Direction { up, right, down, left };

/// One link of the snake. Its picture is drawn facing down.
class Level9SnakeSegment {
public:
    Level9SnakeSegment(Node* sprite, Level9Direction direction) : sprite(sprite) { setDirection(direction); }

    void setDirection(Level9Direction newDirection);
    Level9Direction getDirection() const { return direction; }
    Node* getSprite() const { return sprite; }
    Vec2 position() const { return sprite->position(); }

private:
    Node* sprite = nullptr;
    Level9Direction direction = Level9Direction::down;
};

/// The snake on its grid. Its segments stand whole cells apart and move alike, so all reach a grid point together; only
/// there do they turn. It lies as the window does.
class Level9Snake : public Node {
public:
    static constexpr int cell = 32;
    static constexpr Vec2 gridOrigin{160, 100};
    static Vec2 unit(Level9Direction direction);

    /// A head alone, on the first grid point from the window's middle on, looking down.
    static Level9Snake* create() { return make<Level9Snake>(); }
    bool init() override;

    const std::vector<Level9SnakeSegment>& segments() const { return links; }  ///< the head first
    int length() const { return static_cast<int>(links.size()); }
    Vec2 headPosition() const { return head->position(); }
    bool isOnGridPoint() const;

    void changeSnakeDirection(Vec2 point);      ///< asks for the quarter turn towards it
    void turnSegments();                        ///< on a grid point: each takes the direction of the one before it
    void moveSnake();                           ///< for one step
    void eat();                                 ///< it bites and grows
    int touchedSegment() const;                 ///< by the head; 0 for none

    void setFlashing(bool flashing);            ///< all over, for shield and potion
    void flashHit(int segment);

    Level9Direction requestedDirection = Level9Direction::down;
    int speed = 0;                              ///< half points a step; raise it only on a grid point, or it never meets one again

private:
    void addSnakeSegment();
    void showFlashes(bool shown);

    MonsterRed* head = nullptr;
    std::vector<Level9SnakeSegment> links;
};
