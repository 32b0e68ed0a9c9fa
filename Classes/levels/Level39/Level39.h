#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "characters/GVTTop.h"
#include "levels/Level39/Level39BG.h"
#include "levels/Level39/Level39MonsterLayer.h"
#include "levels/shared/ExitArrow.h"
#include "levels/shared/Finger.h"

/// Mine-cart crossing: a swipe takes Mox one row up or down, a drag along his row. Ten coins between six lines of carts
/// open the exit at the lower right; a cart that touches him loses.
class Level39 : public GVLevel {
public:
    static Level39* create() { return make<Level39>(); }

    // Level39.cpp: the scene and its runs; carts, coins and brains that touch him
    bool init() override;
    void levelSetup() override;
    void levelStart() override;
    void clearRun() override;

    // Level39Play.cpp: swipes and drags
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

    // Level39Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableShield() override;
    void enableSloMo() override;
    void disableSloMo() override;

    // Level39Hands.cpp: the opening lesson and the hint
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    const Level39MonsterLayer& rows() const { return *monsterLayer; }
    int row() const { return currentRow; }      ///< where Mox stands, or steps to
    Swipe hand() const { return handDirection; }    ///< the move that it asks for; none while none shows
    bool showsExit() const { return exitArrow; }

protected:
    void update(float seconds) override;
    void removeOpeningHand() override { removeHand(); }

private:
    static constexpr int bottomRow = Level39MonsterLayer::bottomRow, safeRow = Level39MonsterLayer::safeRow, topRow = Level39MonsterLayer::topRow;
    static constexpr float bottomY = 0.04f, topY = 0.96f;   ///< the platforms, in shares of the window
    static constexpr float exitX = 0.95f;
    static constexpr float facingUp = -90, facingDown = 90;
    static constexpr float Level39MonsMoveTime = 3, Level39MonsMoveTimeSlomo = 6;   ///< seconds for a quarter of the window
    static constexpr int moveTag = 1, knockTag = 2;         ///< of what moves Mox
    static constexpr int firstBrainTag = 5001;

    // The scene
    void addMox();
    void addBrain();
    void addExit();
    Node* nextBrain() const { return brainLayer->child(firstBrainTag + brainsFound); }    ///< null after the third
    void checkMoxCollision();
    void knockMoxBack(float cartX);
    void flingMox(float cartX);
    void checkBrainPick();
    void playCoinCollectAnimation(Vec2 place);
    void fadeWhatCovers(const Rect& box);

    // Play
    void dragMox(Swipe way);
    void stepMox(Swipe way);
    void noteHandMove();
    void moveMox(bool up);
    void runMove(Action* move);

    // Boosters
    void autoCollectCoin();
    void landRocket();
    void hopTo(Vec2 place, void (Level39::*next)() = nullptr);

    // Hands
    void showTutorialLeft();
    void showTutorialUp() { showTippoHand(Swipe::up); }
    void showTippoHand(Swipe direction);
    void removeHand();
    Swipe checkDirection() const;
    float nearestIn(int row) const;

    Level39BG* background = nullptr;
    Layer* brainLayer = nullptr;
    Level39MonsterLayer* monsterLayer = nullptr;
    GVTTop* mox = nullptr;                      ///< each run has its own
    ExitArrow* exitArrow = nullptr;             ///< once all coins are counted

    int currentRow = bottomRow;
    int coinsLeft = 0;                          ///< with those that still fly to the counter
    int brainsFound = 0;
    Vec2 hitPosition;                           ///< where a cart got him
    int rocketHopsLeft = 0;

    Finger finger;
    bool swipeOpen = false;                     ///< until this touch has swiped up or down
    Swipe handDirection = Swipe::none;
    bool openingTutorial = false;               ///< the first hand shows, and a second may follow it
    bool handMoveDone = false;                  ///< in this touch; the hand goes when it ends
};
