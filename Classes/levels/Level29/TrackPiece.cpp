/*
 * Keeps a junction's setting, shows the matching rail and tells a cart which way it leaves.
 * `trackState` picks both the visible picture and the row of `dirs`, so rail and route agree.
 * `setDirs` has to come before the first cart, as it fills the table and turns the corners to
 * suit.
 */
#include "levels/Level29/TrackPiece.h"

namespace {

constexpr uint8_t usualLight = 125;

/// Carts that come by a side which the rail doesn't touch.
constexpr struct { int piece; TrackPiece::Way heading; int setting; } blocked[] = {
    {0, TrackPiece::right, 2}, {0, TrackPiece::up, 0}, {0, TrackPiece::left, 1},
    {1, TrackPiece::right, 2}, {1, TrackPiece::up, 0},
    {2, TrackPiece::left, 1},  {2, TrackPiece::down, 0},
    {3, TrackPiece::down, 0},  {3, TrackPiece::right, 1},
};

}

void TrackPiece::setupChildSprites()
{
    aura = addPart("Level29_Track_Aura.png");
    aura->setOpacity(usualLight);
    cornerA = addPart("Level29_Track_Corner.png", 0.5f);
    cornerB = addPart("Level29_Track_Corner.png", 0.5f);
    straight = addPart("Level29_Track_Straight.png");
    straight->setY(10);
    // Steps from 0 to 1, so a new piece shows its first corner until it is reset.
    changeTrack(false);
}

void TrackPiece::setDirs(const Dirs& table)
{
    dirs = table;
    // Ways are numbered clockwise, so a corner is turned by its first side alone: down, 2, gives
    // 225 degrees.
    cornerA->setRotation(45 + 90 * dirs[1][0]);
    cornerB->setRotation(45 + 90 * dirs[2][0]);
}

void TrackPiece::changeTrack(bool reset)
{
    trackState = reset ? 0 : (trackState + 1) % 3;
    straight->setVisible(trackState == 0);
    cornerA->setVisible(trackState == 1);
    cornerB->setVisible(trackState == 2);
    if (!reset)
        flash();
}

void TrackPiece::flash()
{
    Sprite* ring = addPart("Level29_Track_Aura.png");
    ring->run(act::sequence(act::together(act::scaleBy(0.5f, 3), act::fadeOut(0.5f)), act::removeSelf()));
}

TrackPiece::Way TrackPiece::returnDirection(Way heading) const
{
    // Asked first, because the rule below would find a way out even for a cart from an unjoined
    // side.
    for (const auto& row : blocked)
        if (row.piece == pieceIndex && row.heading == heading && row.setting == trackState)
            return nowhere;
    const auto [one, other] = dirs[trackState];
    // Opposite ways differ by 2. With down and left joined, a cart heading up, 0, enters by down,
    // 2, and leaves to the left.
    const bool entersByOne = std::abs(heading - one) == 2;
    return entersByOne ? other : one;
}

void TrackPiece::addBackgroundGlow()
{
    aura->run(act::forever(act::sequence(act::fadeTo(0.4f, 255), act::fadeTo(0.4f, usualLight))));
}

void TrackPiece::removeBackgroundGlow()
{
    // The pulsing may stop at any brightness, so the usual one is put back.
    aura->stopActions();
    aura->setOpacity(usualLight);
}
