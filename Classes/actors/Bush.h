#pragma once

#include "actors/CommonNode.h"

/// A bush that grows in three steps. A new one doesn't show yet.
class Bush : public CommonNode {
public:
    enum BushColor : int { green, red };

    static Bush* create(BushColor color) { return make<Bush>(color); }
    bool init(BushColor color);

    bool growBush();                            ///< by one step; gives whether it is fully grown then
    bool isFullyGrown() const { return grown == 3; }
    void animateInSmall() { animateIn(small); }
    void animateInMedium() { animateIn(medium); }
    void animateInLarge() { animateIn(large); }

    // Boxes in the sprites' own measure: the bush's scale doesn't count.
    Rect getActualBushBoundingBox() const;      ///< of its latest step, at its place; a point before the first one
    Rect getFullyGrownBushBoundingBox() const { return large->boundingBox(); }  ///< around (0, 0)
    /// The room to look for before a bush is placed.
    static Rect getBoundingBoxForBushAtPoint(Vec2 point) { return {point.x - 150, point.y - 150, 300, 300}; }

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    static void animateIn(Sprite* step);

    BushColor color = green;
    int grown = 0;                              ///< steps
    Sprite* small = nullptr;
    Sprite* medium = nullptr;
    Sprite* large = nullptr;
};
