#pragma once

#include "actors/BrainsCommon.h"
#include "characters/GVTTopAlt.h"
#include "levels/Level58/Level58Hand.h"

#include <array>
#include <deque>

class Level58;

/// A cell of the maze: dark, or clear where it belongs to the square that is played.
class Level58GridTile : public ColorLayer {
public:
    static Level58GridTile* create(Size size) { return make<Level58GridTile>(black, darkOpacity, size); }

    static constexpr uint8_t darkOpacity = 100;

    Level58GridTile* parentTile = nullptr;      ///< through which the last search reached it
    Vec2 gridPos;
    bool walkable = false;                      ///< for the search; Mox walks wherever he is sent
};

/// The maze's board, and one sub-level on it. A cell is named by column and row, from the lower left.
class Level58Grid : public Layer {
public:
    enum class Phase { showing, hiding, playing, atHut, caught };

    static constexpr int gridSize = 6;
    static constexpr Vec2 noCell{-1, -1};

    static Level58Grid* create(Level58* level) { return make<Level58Grid>(level); }
    bool init(Level58* level);

    // Level58Grid.cpp: setting up a sub-level, in this order. These cells count from the corner of the active square.
    void reset();
    void setupGrid(int side);
    void createMox(Vec2 cell);
    void createBrain(Vec2 cell);                ///< `noCell`: on any free one
    void createHut(Vec2 cell);
    void createMonsters(int count);

    Vec2 getGridPos(Vec2 point) const;          ///< `noCell` beside the board
    Vec2 getMoxGridPos() const { return getGridPos(mox->position()); }
    Vec2 centerOf(Vec2 cell) const { return tileAt(cell)->boundingBox().center(); }
    bool isActive(Vec2 cell) const;
    bool monsterExists(Vec2 cell) const;
    bool hutExists(Vec2 cell) const { return getGridPos(hut->position()) == cell; }
    bool brainExists(Vec2 cell) const { return brainWaits && getGridPos(brain->position()) == cell; }

    // Level58GridPaths.cpp
    /// The cells after the start. It heads for the end and may take a long way round; where none leads there, it ends elsewhere.
    std::deque<Vec2> findPath(Vec2 start, Vec2 end);
    bool pathExists(Vec2 cell) const;           ///< a corridor keeps it free of monsters

    // Level58GridPlay.cpp
    void startLevel();
    void moveMox(Vec2 point);                   ///< a tap
    void showHint();
    void startRocketBooster();
    void stopRocketBooster();

    Phase phase = Phase::showing;
    bool owesFreeHint = false;                  ///< when play begins
    GVTTopAlt* mox = nullptr;
    Level58Hand* hand = nullptr;

private:
    enum Kind { redBird, blueBird, bee, mouth };
    struct Timing { float normal, rocket, slow; };      ///< seconds; no rocket's where it changes nothing

    // Setting up
    void createGrid();
    Level58GridTile* tileAt(Vec2 cell) const { return gridTiles[static_cast<int>(cell.x)][static_cast<int>(cell.y)]; }
    void placeUnseen(Node* piece, Vec2 cell) const;
    std::vector<Vec2> getAvailableSections() const;
    Vec2 getAvailableCell() const;              ///< `noCell` when none is free
    void createRandomMonster();
    void createMonster(Kind kind);
    static void fitIntoCell(Node* monster, const Rect& cell);
    float rotationTowards(Vec2 point) const;

    // Paths
    void createPath(Vec2 start, Vec2 end);
    std::deque<Vec2> search(Vec2 start, Vec2 end, bool crossesDisarmed);

    // Play
    float seconds(Timing timing) const;
    std::vector<Node*> hiddenPieces() const;    ///< the monsters, and a brain that waits
    void showMonsters(size_t next);
    void hideMonstersAndShowMox();
    void startPlay();
    float pitch() const;
    void goTo(Vec2 point, float turnSeconds, float secondsPerCell, std::function<void()> arrived);
    void stopMox();
    void moveMoxAlongPath();
    void checkCollisions();
    void playMonsterSound(const Node* monster);
    void addBangAnimation(Vec2 point);
    void disarm(Node* monster);
    void catchMox(Node* monster);
    void enterHut();

    Level58* level = nullptr;
    std::array<std::array<Level58GridTile*, gridSize>, gridSize> gridTiles{};   ///< by column, then row
    Vec2 activeOffset;
    int activeSize = 0;
    Sprite* hut = nullptr;
    BrainsCommon* brain = nullptr;
    bool brainWaits = false;
    std::vector<Node*> monsters;
    std::vector<Kept<Node>> disarmedMonsters;   ///< of this sub-level; each leaves the board after its flash
    std::vector<Kind> monsterKindBag;           ///< still to be drawn; it outlasts the sub-level
    std::vector<Vec2> reservedPathTiles;
    std::deque<Vec2> rocketPath;
};
