#pragma once

#include "actors/BrainsCommon.h"

#include <array>
#include <optional>

/// The cliff with its rocks, traps, flying monsters and brains. It scrolls by itself at the speed that it is given, and
/// keeps Mox's place on it. All places and boxes are in its own points.
class Level35BG : public Layer {
public:
    enum class Hit { rock, enemy };

    /// Between two x, in shares of the window. The tilt is that at the first; at the second it is the opposite.
    struct Path { float first, second, tilt = 0; };
    struct Enemy { Node* node; Path path; };

    static Level35BG* create() { return make<Level35BG>(); }
    bool init() override;

    // The climb (Level35BG.cpp)
    void resetPosition();
    void normalSpeed() { setSpeed(0.0125f, 0.025f); }
    void sloDownSpeed() { setSpeed(0.01015625f, 0.021875f); }
    void increaseSpeed() { setSpeed(0.05f, 0.078125f); }
    void stopMovement() { scrollSpeed = 0; }
    bool isMoving() const { return scrollSpeed > 0; }
    void lowerMox(float way);                   ///< the cliff goes back with him, as far as its foot
    bool hasClimbed() const { return moxActualPosition.y > lowestY(); }
    Vec2 rigPosition() const;                   ///< in the window

    // What touches Mox
    std::optional<Hit> checkCollisions() const { return hitAt(moxActualPosition, false); }
    bool checkCollisionsRocket() const { return hitAt(moxActualPosition, true).has_value(); }   ///< with smaller boxes: may he land here?
    bool checkRockCollision(const Rect& box) const;
    Rect rockBox(Vec2 mox) const;
    Rect climbBox(Vec2 mox, bool isLanding = false) const;
    std::vector<Rect> boxesOf(const Enemy& enemy, bool isLanding = false) const;

    // The enemies' paths (Level35Course.cpp)
    void enableSlowMoOnMonsters() { restartPaths(true); }
    void disableSlowMoOnMonsters() { restartPaths(false); }

    Vec2 moxActualPosition;
    float level35BgScale = 1;
    std::vector<Enemy> enemies;                 ///< the traps, then the flying monsters
    std::array<BrainsCommon*, 3> brains{};

private:
    enum Wall { left, right };
    struct Rock { Sprite* sprite; Wall wall; int picture; };

    void update(float) override;
    void setSpeed(float share, float shareInTallWindows);
    float lowestY() const { return startHeight - 0.046875f * window.height; }
    std::optional<Hit> hitAt(Vec2 mox, bool isLanding) const;
    bool checkRockCollisionSubBounds(const Rock& rock, const Rect& box) const;

    float addWall(Wall wall);                   ///< gives its height
    void addVenusMonsters(float unit);
    void addFlyingMonsters(float unit);
    void addBrains();
    void restartPaths(bool slow);
    void createVenusMovementAnim(const Enemy& trap, bool slow) const;
    void createBugMovementAnim(const Enemy& monster, bool slow) const;

    static constexpr int venusTag = 989300, flyingTag = 989301;

    const Size window = stage().windowSize();
    std::vector<Rock> rocks;
    float scrollSpeed = 0;                      ///< points a step
    float startHeight = 0;                      ///< up to here nothing hits
};
