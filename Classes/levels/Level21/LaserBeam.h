#pragma once

#include "Game.h"

/// The laser: it leaves the emitter in its parent's background, is reflected by obstacles as by square mirrors, and ends
/// at the wall or the door. It only reads the sprites that it is told of, which stand in its parent's space.
class LaserBeam : public Layer {
public:
    enum Direction { rightDown = 1, leftDown, rightUp, leftUp };

    static constexpr int backgroundTag = 99888;
    static constexpr int doorTag = 88889, wallTag = 98888;     ///< an obstacle with any other tag is a mirror
    static constexpr int mostBrainTiles = 3;
    static constexpr int mostLegs = 80;         ///< mirrors may catch it in a circle

    static LaserBeam* create() { return make<LaserBeam>(); }
    bool init() override;
    static bool isTabletWindow();               ///< exactly 1024 x 768 or twice that: it has a background of its own

    void addObstacleTile(Sprite* tile) { obstacleTiles.emplace_back(tile); }
    void removeObstacleTile(const Sprite* tile);
    void setBrainTile(Sprite* tile);            ///< a fourth is ignored
    void setTargetGem(const Sprite* gem) { targetGem = gem; }

    void drawBeam();                            ///< traces it anew; it flickers from call to call

    // What the last trace found
    const std::vector<Vec2>& points() const { return beamPoints; }     ///< the emitter, each reflection, the end
    bool isInWinningState() const { return winningState; }
    Sprite* getBrainTile(int index) const { return isBrainTile(index) ? brainTiles[index].tile : nullptr; }
    bool isBrainCollectable(int index) const { return isBrainTile(index) && brainTiles[index].isLit; }

private:
    struct BrainTile { Sprite* tile; bool isLit; };

    bool isBrainTile(int index) const { return index >= 0 && index < std::ssize(brainTiles); }
    std::vector<Vec2> getBeamPoints(Direction direction, Vec2 start, Vec2 end, int depth);
    void adjustObstacleTiles(Vec2 origin);
    Vec2 endAtDoor(Direction direction, Vec2 touch);
    void setIfBrainCollectable();

    DrawNode* drawing = nullptr;
    std::vector<Vec2> beamPoints;
    std::vector<Kept<Sprite>> obstacleTiles;
    std::vector<BrainTile> brainTiles;
    const Sprite* targetGem = nullptr;
    bool winningState = false;
};
