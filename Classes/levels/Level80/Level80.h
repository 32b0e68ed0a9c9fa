#pragma once

#include "GVLevel.h"
#include "actors/BoostedFlyer.h"
#include "actors/HandCommon.h"
#include "levels/Level80/Level80BG.h"
#include "levels/Level80/Level80Box.h"

#include <optional>

/// Bumper grid: a monster flies into a grid whose bumpers turn it, and the player taps the box through which it will
/// leave, before it reaches the first bumper. Ten monsters win; a wrong answer, or none, loses.
class Level80 : public GVLevel {
public:
    static Level80* create() { return make<Level80>(); }

    // Level80.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level80Play.cpp: the answer, the monster's flight and the brains
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;

    // Level80Boosters.cpp: they show on the monster
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void disableAllBoosters() override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // What a player sees
    static constexpr int rows = 4, columns = 12;
    struct Cell { int row = 0, column = 0; };   ///< from the upper left
    const Level80Box* box(Cell cell) const { return boxes[cell.row][cell.column]; }
    const Level80Box* exitBox() const { return box(exit); }
    std::vector<Node*> bumpers() const { return bumperLayer->children(); }
    const BoostedFlyer* flyingMonster() const { return monster; }
    const Node* pterodactylBrain() const { return brainLayer->child(pterodactylBrainName); }
    bool awaitsAnswer() const { return verdict == Verdict::open && !bumperHit; }
    bool showsHand() const { return hand != nullptr; }

protected:
    void update(float seconds) override;
    void levelLost() override;
    bool outlasts(GVBoosterType, GVBoosterType coming) const override { return coming == BoosterRespawn; }
    void showShield(bool shown) override;
    void showPotion(bool shown) override;
    void removeOpeningHand() override;

private:
    enum MOVE_DIRECTION { MOVE_LEFT = 1, MOVE_RIGHT, MOVE_UP, MOVE_DOWN };
    enum Kind { blueBird, redBird, bee };
    enum class Verdict { open, wrong, passes, replays };    ///< of a round

    static constexpr int monstersToPass = 10;
    static constexpr int brainTag = 16001;
    static constexpr const char* pterodactylBrainName = "PterodactylBrain";

    // The scene
    void adjustBoxes();
    void resetAllBoxes();
    void showMonstersLeft();
    Level80Box* boxAt(Cell cell) { return boxes[cell.row][cell.column]; }

    // Level80Rounds.cpp: bumpers, monster and brains of a round
    void createSequence(std::optional<Kind> replayKind = {});
    void resetSequence();
    void placeBumpers(int count);
    void addBumper(MOVE_DIRECTION outgoing, MOVE_DIRECTION incoming, Cell cell);
    static int getRandomRow(int row, MOVE_DIRECTION direction);         ///< beyond this one
    static int getRandomColumn(int column, MOVE_DIRECTION direction);
    static MOVE_DIRECTION getRandomDirectionForMonster();
    void addMonster(std::optional<Kind> replayKind);
    bool isGridBrainDue() const;
    void checkAndAddBrain();
    Vec2 getPositionForBrain() const;
    void addPterodactyl();

    // Play
    bool takePterodactylBrain(const Rect& tap);
    void checkClikedBox(const Rect& tap);
    Level80Box* boxUnder(const Rect& tap) const;
    bool forgiveMiss();                         ///< false without shield and potion
    void updateMonsterSpeed();
    void moveMonster(MOVE_DIRECTION direction, float seconds);  ///< for each stride
    void spinMonster();
    void checkBirdBumperCollision();
    void judgeAtBumper();
    void checkShieldBirdCollision();
    void replay();
    void checkBrainMonsterCollision();
    bool hasMonsterLeft() const;

    // Boosters
    void setPace(float seconds);
    void addHand();
    void removeHand();

    Level80BG* sky = nullptr;
    Level80Box* boxes[rows][columns] = {};
    Layer* bumperLayer = nullptr;               ///< a bumper's tag is its outgoing direction, until it is reached
    Layer* brainLayer = nullptr;
    HandCommon* hand = nullptr;                 ///< null while none shows

    float level80ObstacleMoveTime = 1;          ///< seconds for a stride of 0.15 of the window before the answer
    int level80MonstersCreated = 0;             ///< rounds begun, without the missed ones
    int brainsPlaced = 0;
    int rocketEndCount = 0;

    // The round
    BoostedFlyer* monster = nullptr;
    Kind monsterKind = blueBird;
    Rect monsterShape;                          ///< its full box at rest, around its position
    MOVE_DIRECTION monsterDirection = MOVE_LEFT;    ///< as it enters
    Cell firstBumper, exit;
    Verdict verdict = Verdict::open;
    bool bumperHit = false;
};
