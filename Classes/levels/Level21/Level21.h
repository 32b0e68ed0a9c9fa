#pragma once

#include "GVLevel.h"
#include "characters/Level51GVTSide.h"
#include "levels/Level21/LaserBeam.h"
#include "levels/shared/Finger.h"

/// Laser beam: red diamonds are dragged from tile to tile until they reflect the beam onto the gem of the door. Then
/// Mox walks out and flies off. Nothing loses; brains on which the beam shines at that moment are his.
class Level21 : public GVLevel {
public:
    static Level21* create() { return make<Level21>(); }

    // Level21.cpp: the room and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level21Play.cpp: drags, the beam and the way out
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

    // Level21Boosters.cpp
    void enableRocket() override;
    void disableRocket() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees, or works out. Tiles go column by column, the left grid first.
    const std::vector<Sprite*>& allTiles() const { return tiles; }
    std::vector<Sprite*> emptyWinningTiles() const;
    std::vector<Sprite*> misplacedTiles() const;    ///< with a red diamond, though no winning tiles
    const LaserBeam& beam() const { return *laserBeam; }

protected:
    void update(float seconds) override;
    void levelLost() override;
    void levelTutorialViewPlayButtonClicked() override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override { return !acts(type) || flyingDiamonds == 0; }
    bool outlasts(GVBoosterType running, GVBoosterType coming) const override;

private:
    static constexpr int redTag = 99999, greyTag = 88888, brainTag = 99998;    ///< children of a tile
    static constexpr const char* redDiamond = "Level21-DiamondRed.png";

    // The room
    void setupWorldContent();
    Sprite* addFixture(const std::string& picture, float height, Vec2 anchor, int z, int tag);
    void addCap(const Node* background);
    Vec2 moxFloorPosition() const;
    void addGrid();
    void addBrain(Sprite* tile);
    void addRedDiamonds();
    static Sprite* addDiamond(Sprite* tile, int tag);
    static bool isFree(const Sprite* tile) { return !tile->child(redTag) && !tile->child(greyTag); }
    Sprite* addLooseDiamond(Vec2 place, int z);
    void initObstacleTiles(Sprite* wall);
    void initBrainTiles();

    // Play
    Sprite* dropTile() const;
    void moveMirror(const Sprite* from, Sprite* to);
    void hideGrid();
    void openDoor();
    void collectBrains();
    void playLevelWinAnimation();
    void walkOut();
    void dropCap();
    void flyOff();

    // Boosters
    static bool acts(GVBoosterType type) { return type == BoosterRocket || type == BoosterHint; }
    bool hasMoveToMake() const;
    const Sprite* getTileForDiamondMisplaced() const { return misplacedTiles().front(); }  ///< of that move, which must be there
    const Sprite* getCorrectionTile() const { return emptyWinningTiles().front(); }
    void sendDiamonds();
    void addHintHand(Vec2 source, Vec2 target);

    Layer* room = nullptr;                      ///< holds all of the world; each run has a new one
    Level51GVTSide* mox = nullptr;
    Sprite* door = nullptr;
    Sprite* gem = nullptr;
    Sprite* cap = nullptr;
    Sprite* capFan = nullptr;
    LaserBeam* laserBeam = nullptr;
    std::vector<Sprite*> tiles;
    std::vector<Sprite*> winningTiles;          ///< one solution, which the boosters know; the beam alone decides

    Finger finger;
    Sprite* pickedTile = nullptr;               ///< its diamond stays on it, dimmed, until the drop
    Sprite* dragSprite = nullptr;
    int flyingDiamonds = 0;                     ///< while there are any, the rocket cannot be called off
};
