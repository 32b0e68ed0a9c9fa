#pragma once

#include "GVLevel.h"
#include "levels/Level58/Level58Grid.h"

/// Memory maze: monsters show on a board and hide, then a tap in Mox's row or column walks him there. The sixth hut
/// wins; a hidden monster loses. The board plays each sub-level, this class says which.
class Level58 : public GVLevel {
public:
    static Level58* create() { return make<Level58>(); }

    // The scene and its runs
    bool init() override;
    void levelStart() override;
    void hutReached();                          ///< from the board
    int calculateCoins() const;
    bool onTouchBegan(const Touch& touch) override;

    // Boosters. Shield, potion and slow motion are the board's to read.
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableQuestion() override;
    void disableQuestion() override;

    Level58Grid* grid = nullptr;
    int currentSubLevel = 0;

protected:
    void levelWon() override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void removeOpeningHand() override;

private:
    void loadWorldDetails();
    void showSubLevelsLeft();
    void createSubLevel(bool withBrain = true);

    int rocketSubLevelsLeft = 0;                ///< after the current one
    bool hiddenBrainWaits = false;              ///< beside the board, where nothing shows it
};
