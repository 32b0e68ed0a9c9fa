#pragma once

#include "GVLevel.h"
#include "actors/Bush.h"
#include "actors/CoinTop.h"
#include "levels/Level9/Level9Snake.h"

#include <optional>

/// Snake: each tap turns it a quarter towards the finger. It grows with every coin, and twenty win; the hedge around
/// the field and its own body lose.
class Level9 : public GVLevel {
public:
    static constexpr int coinsToWin = 20;
    static constexpr int padTag = 88899, brainTag = 88999;

    static Level9* create() { return make<Level9>(); }

    // Level9.cpp: the scene, its runs and the grid
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;
    void levelLost() override;

    // Level9Play.cpp: taps, speed, coins and what the head runs into
    bool onTouchBegan(const Touch& touch) override;
    void slowDownSnake();

    // Level9Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disablePotion() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // Level9Bushes.cpp: a hazard that no run plants by itself
    void createBush();                          ///< unless there is no room
    void growBushAndCreateNewBushIfFullyGrown();    ///< at every second call

    // What a player sees
    Level9Snake* snake = nullptr;               ///< null before the first run and after a win
    CoinTop* coin = nullptr;                    ///< the one on the field; hidden after the last
    int coinsCollected = 0;                     ///< those that have reached the counter
    bool isInEdgeZone(Vec2 point) const;

protected:
    void update(float seconds) override;
    void showShield(bool shown) override { snake->setFlashing(shown); }
    void showPotion(bool shown) override { snake->setFlashing(shown); }

private:
    static constexpr int startSpeed = 4, topSpeed = 16;
    static constexpr int coinZ = 100, bushZ = 101, handZ = 102;

    // The scene
    void setupBackgroundImage();
    void setupCoin();
    void setupSnake();
    void levelCleanup();
    /// Any grid point that is free, in a block of columns and rows.
    static std::optional<Vec2> drawGridPoint(const Rect& block, const std::function<bool(Vec2)>& isFree);
    std::vector<Rect> occupiedBoxes() const;    ///< of the snake, and of the bushes with their room to grow
    void createCoin();

    // Play
    bool isSnakeMoving() const { return !isHintActive && !isRocketActive; }
    bool hasEatenAll() const { return snake->length() > coinsToWin; }
    void checkSegmentsAgainstGrid();
    void speedUpSnake();
    void checkCollisions();
    void eatCoin();
    void playCoinCollectAnimation(Vec2 position);
    void checkOwnBody();
    bool isProtected() const { return isRocketActive || isShieldActive || isPotionActive || hasGrace() || isTurnedBack; }
    bool isAtEdge() const;
    void turnFromEdge();
    void touchHazard();

    // Level9Brains.cpp
    void introduceBrain();
    void floatBrainPad(Vec2 direction);
    bool tapBrainPad(Vec2 touch);
    void checkBrain();

    // Bushes
    bool areAllBushesFullyGrown() const;
    bool touchesBush();

    int gridRows = 0;
    int gridColumns = 0;
    int snakeSpeed = startSpeed;                ///< the snake's, but for slow motion
    int pendingSpeedUps = 0;                    ///< they wait for a grid point
    bool slowMotionRestorePending = false;      ///< one of them comes from the end of slow motion
    bool isTangled = false;                     ///< it touches itself since a time at which a booster protected it
    bool isTurnedBack = false;                  ///< at the edge, since a time at which a booster protected it
    int brainsIntroduced = 0;
    std::vector<Bush*> bushes;
    bool bushGrowthSkip = false;
};
