#pragma once

#include "Game.h"

#include <array>
#include <bitset>
#include <vector>

class Level54Piece : public Sprite {
public:
    enum Kind { none, coin, monster, cap, bird, brain };

    static Level54Piece* create(Kind kind) { return make<Level54Piece>(kind); }     ///< null for none
    bool init(Kind kind);
    std::string getName() const;
    static Kind getId(const std::string& name); ///< none for an unknown one

    Kind kind = none;
};

/// Ten columns of six cells, each with a piece. Cells are counted up each column in turn, from the lower left. The
/// board is final as soon as it changes; only the pictures take time to fall. It lies as the window does.
class Level54Board : public Node {
public:
    using Cells = std::vector<int>;
    static constexpr int columns = 10, rows = 6, cellCount = columns * rows;

    static Level54Board* create() { return make<Level54Board>(); }
    bool init() override;

    static int columnOf(int cell) { return cell / rows; }
    static int rowOf(int cell) { return cell % rows; }
    static Cells getNeighbours(int cell);       ///< diagonal ones too
    Rect boxOf(int cell) const { return holders[cell]->boundingBox(); }
    /// The cells that a square of this side meets. Each counts only by a cross, so that a finger can pass corners.
    Cells cellsAt(Vec2 point, float side) const;

    Level54Piece::Kind kindAt(int cell) const { return pieces[cell]->kind; }
    bool areAlike(const Cells& cells) const;
    Cells findSequnce() const;                  ///< a chain of three or more; empty when the search meets none

    Level54Piece* setPiece(int cell, Level54Piece::Kind kind);     ///< in place of the one that is there
    void commitSelection(Cells chain);          ///< takes it off; the rest falls, and new pieces come from above
    void solveSequnce();                        ///< the same for the first three of the chain that the search finds

private:
    using Marks = std::bitset<cellCount>;

    void addPieces();
    int nextOnWalk(int cell, const Marks& visited) const;   ///< -1 at its end
    void dropColumn(int cell, int cellsHigh);
    void addNewPiece(int cell, int span);

    std::array<Node*, cellCount> holders{};     ///< scaled like the tiles, and in front of them all
    std::array<Level54Piece*, cellCount> pieces{};
};
