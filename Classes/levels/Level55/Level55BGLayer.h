#pragma once

#include "Game.h"

#include <array>
#include <optional>
#include <vector>

/// The tower: 29 rows of platforms with their blockades, one below the other. It scrolls as a whole.
/// The boxes that it is asked about are in the window's points.
class Level55BGLayer : public Layer {
public:
    static constexpr int lastStep = 29;

    static Level55BGLayer* create() { return make<Level55BGLayer>(); }
    bool init() override;

    // The measures of the whole level
    float backgroundScale() const { return pictureScale; }
    float stepHeight() const { return backgroundHeight / 3; }
    float platformHeight() const { return boardsHeight; }
    float rowY(int step) const { return size().height - step * stepHeight(); }     ///< unscrolled; the boards lie on it

    bool checkIfGap(const Rect& box, int step) const;       ///< whether its middle half lies over an opening of that row
    /// The middle of the first blockade's post that it touches; when `narrow`, with its middle fifth.
    std::optional<Vec2> checkIfBlockade(const Rect& box, bool narrow = false) const;
    std::optional<Vec2> checkIfPlatform(const Rect& box) const;     ///< where the first one stands that its upper nine tenths touch

private:
    void initialisePlatforms();
    void addStartBoards();
    void addFinish();

    float pictureScale = 1;
    float backgroundHeight = 0;
    float boardsHeight = 0;
    std::array<std::vector<Sprite*>, lastStep> rows;        ///< each from left to right
    std::vector<Rect> posts;
};
