#pragma once

#include "GVLevel.h"
#include "levels/Level99/Level99Solver.h"

#include <map>

/// Sliding puzzle: each swipe pushes a piece of the shuffled picture into the gap. It is won when all are home, and
/// nothing loses it. Brains lie under the pieces, and a pause shows the whole picture.
class Level99 : public GVLevel {
public:
    static Level99* create() { return make<Level99>(); }

    // Level99.cpp: the scene, its runs and the shuffle
    bool init() override;
    void levelStart() override;
    void levelPause() override;
    void levelResume() override;
    void clearRun() override;

    // Level99Play.cpp: swipes, brains and the win
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }

    // Level99Boosters.cpp: hands and the rocket
    void enableQuestion() override;
    void disableQuestion() override;
    void enableRocket() override;
    void disableRocket() override;

    // What a player sees
    static constexpr int brainTag = 88988, handTag = 98888, arrowTag = 88889;
    const Level99Board& board() const { return puzzlePieces; }
    Vec2 cellPosition(int cell) const;
    bool takesTouches() const { return touchesAllowed; }

protected:
    bool acceptsBooster(GVBoosterType) const override { return !puzzleStarted || !puzzlePieces.isSolved(); }
    bool canBegin(GVBoosterType) const override { return puzzleStarted; }
    void removeOpeningHand() override { removeTippoHand(); }

private:
    static constexpr float pieceMoveTime = 2;   ///< seconds for a way as long as the window's diagonal

    // The scene
    void addPuzzleImage();
    bool initialiseGrid();
    void updateGrid();                          ///< all pieces slide to their cells
    float secondsFor(float distance) const;
    void shuffleGrid();
    void shufflePieces();
    bool bringGapHome();
    void setDefinedPuzzle();
    void refreshGridAfterShuffle();
    void setAllowTouches();

    // Play
    int cellAt(Vec2 point) const;
    void slide(int cell, Swipe direction);
    void checkGameState();
    void hideBrains();
    void addBrainAt(Vec2 point);
    void checkBrainCollect(Vec2 point);

    // Boosters
    void showHint();
    void showNextHint();
    void followHint();
    void showTippoHand(int cell);               ///< on a neighbour of the gap
    void removeTippoHand();
    void rocketStep();
    void enterMoxRocket();
    void exitMoxRocket();

    Level99Board puzzlePieces;
    Level99Solver solver{&puzzlePieces};
    Layer* puzzleLayer = nullptr;
    Sprite* puzzleImage = nullptr;
    Size cellSize;

    bool puzzleStarted = false;                 ///< the shuffle is over
    bool touchesAllowed = false;
    Finger finger;
    int touchedCell = Level99Board::noCell;
    int hintMovesShown = 0;
    int rocketStartMisplaced = 0;
    std::map<Level99Board::Ids, int> rocketBoards;  ///< how often a step has ended on each
};
