#pragma once

#include "Game.h"

/// One of the twelve pieces of the picture.
class Level99PuzzlePiece : public Sprite {
public:
    /// The id is its home cell plus one. Null for any other than 1 to 12, and when its picture is missing.
    static Level99PuzzlePiece* create(int id) { return make<Level99PuzzlePiece>(id); }
    bool init(int id);

    int getID() const { return id; }
    std::string getImageName() const { return "Level99-PuzzlePart" + std::to_string(id) + ".png"; }

    // The solver's routes go round a locked piece
    void setLock(bool locked) { lock = locked; }
    bool checkLock() const { return lock; }
    void unlock() { lock = false; }

    // By a cell of a board that fills the window
    void moveRight() { moveByCells(1, 0); }
    void moveLeft() { moveByCells(-1, 0); }
    void moveUp() { moveByCells(0, 1); }
    void moveDown() { moveByCells(0, -1); }

private:
    void moveByCells(float right, float up);

    int id = 0;
    bool lock = false;
};
