#pragma once

#include "levels/shared/Backdrop.h"

/// The jungle behind the run: copies of one picture, each a quarter of the window wide, that slide by without end.
class Level51TiledBackground : public Layer {
public:
    static Level51TiledBackground* create(const std::string& fileName) { return make<Level51TiledBackground>(fileName); }
    bool init(const std::string& fileName);

    void addTile(Sprite* sprite);               ///< placed and scaled already; it slides along, and comes round again
    void setSpeed(Vec2 velocity) { speed = velocity; }  ///< points a step

private:
    void createTiles(const std::string& fileName);
    void moveTiles();

    Backdrop* grid = nullptr;
    std::vector<Sprite*> tiles;                 ///< the added ones
    Size tileSize;
    Vec2 speed;
};
