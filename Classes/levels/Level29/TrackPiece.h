#pragma once

#include "actors/CommonNode.h"

#include <array>

/// A junction of the rail yard. It joins two of its four sides, and each tap brings the next of its three settings.
class TrackPiece : public CommonNode {
public:
    /// A side of the piece, and a cart's heading.
    enum Way { nowhere = -1, up, right, down, left };
    using Dirs = std::array<std::array<Way, 2>, 3>;     ///< the joined sides of each setting; the first is straight

    static TrackPiece* create() { return make<TrackPiece>(); }

    void setDirs(const Dirs& table);
    void changeTrack(bool reset);               ///< to the next setting with a flash, or back to straight
    int setting() const { return trackState; }
    Way returnDirection(Way heading) const;     ///< of a cart that comes so; nowhere if it has to wait

    void addBackgroundGlow();                   ///< its ring lights up again and again
    void removeBackgroundGlow();

    int pieceIndex = 0;                         ///< in the yard

    void setupChildSprites() override;
    void resetPositions() override {}
    void setupInitialScale(float width) override { scaleToPartWidth(aura, width); }

private:
    void flash();

    Sprite* aura = nullptr;
    Sprite* cornerA = nullptr;
    Sprite* cornerB = nullptr;
    Sprite* straight = nullptr;
    int trackState = 0;
    Dirs dirs{};
};
