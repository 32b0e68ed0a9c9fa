/*
 * Builds the ring and the cave beyond the course and plays the winning ride through them. The
 * scenery scrolls with the course: the back lies in trackLayer and the front in frontLayer, which
 * have to move alike or the cave would come apart. When the course has run out, startExitRide
 * gives the cart one sequence of actions and both layers another, timed so that they fit together,
 * and reports the win for the moment the cart's sequence ends.
 */
#include "levels/Level28/Level28.h"

namespace {

constexpr float lane = Level28Tracks::bottomLane;       // where all tracks end
constexpr int roadPieces = 3;

}

/// Three pieces of road lead into the cave. A ring stands between the first two: the cart comes in behind it and leaves in front.
void Level28::setupExitScenery()
{
    const auto addPiece = [this](const char* picture, Vec2 place) { return addPicture(trackLayer, picture, 0, place, worldScale, {0, 0}); };
    const float end = tracks.length();
    // It is made before the road pieces, but its place depends on their width and is set at the
    // end.
    caveBackSprite = addPicture(trackLayer, "Level28-cave-back.png", 0, {}, 1.042f * worldScale, {0, 0});
    roadPieceWidth = addPiece("Common-road-6w.png", {end, units(lane)})->boundingBox().width;

    // The quarters are listed as the cart rides them: lower right, upper right, upper left, lower
    // left. The picture as drawn is the lower right one; the others are flipped. The ring's axis
    // stands where the first piece of road meets the second.
    constexpr struct { bool isLeft, isUpper; } quarters[] = {{false, false}, {false, true}, {true, true}, {true, false}};
    for (const auto& [isLeft, isUpper] : quarters) {
        Sprite* arc = addPiece("Common-road-arc.png", {});
        ringRadius = arc->boundingBox().width;
        arc->setPosition(end + roadPieceWidth - (isLeft ? ringRadius : 0), units(lane) + (isUpper ? ringRadius : 0));
        arc->setFlippedX(isLeft);
        arc->setFlippedY(isUpper);
    }
    for (int i = 1; i < roadPieces; ++i)
        addPiece("Common-road-6w.png", {end + i * roadPieceWidth, units(lane)});
    caveBackSprite->setPosition(end + roadPieces * roadPieceWidth - caveBackSprite->boundingBox().width, units(-460));
}

// It needs the place and scale of the cave's back, so setupExitScenery must have run.
void Level28::setupFrontSprites()
{
    add(frontLayer = Layer::create());
    const float scale = caveBackSprite->scale();
    const Rect front = addPicture(frontLayer, "Level28-cave-front.png", 0, caveBackSprite->position(), scale, {0, 0})->boundingBox();
    addPicture(frontLayer, "Level28-cave-top-half.png", 0, {front.x + 0.8f * front.width, front.maxY() - units(28)}, scale, {1, 0});
}

/// The world scrolls a quarter piece, waits while the cart loops, and scrolls on to the cave, into which the cart rolls.
void Level28::startExitRide()
{
    logLine("past end of track");
    const float piece = roadPieceWidth;
    const float pieceTime = piece / units(baseSpeed);
    // The ride begins on the first frame past the end, so the cart is already a little beyond it.
    // Taking this off puts the foot exactly under the ring: with a piece of 2000 units and an
    // overshoot of 10, it is at 250 - 10 + 1500 = 1740 units in the window.
    const float overshoot = coursePosition() - tracks.length();
    const Vec2 foot{cartOffsetX - overshoot + 0.75f * piece, moxCart->position().y};       // of the ring, in the window
    // What is left to scroll after the first quarter piece. It stops with the cave's right edge
    // beyond the window's, by cartOffsetX less the overshoot.
    const float lastScroll = caveBackSprite->boundingBox().maxX() - (tracks.length() + 0.25f * piece + size().width);
    const float scrollTime = lastScroll * pieceTime / piece;
    const float creep = scrollTime * pieceTime / piece;

    Action* ride = act::sequence(
        act::wait(0.25f * pieceTime), act::moveTo(0.75f * pieceTime, foot),
        act::together(loopTheLoop(foot, pieceTime), act::rotateBy(pieceTime, -360)),
        act::moveBy(scrollTime, {creep, 0}), act::moveBy((piece - creep) * pieceTime / piece, {piece - creep, 0}));
    moxCart->run(ride, exitTag);
    // The layers wait 1.75 piece times, which is the cart's 0.75 to the foot and 1 in the loop.
    // Then they scroll while the cart makes its next move. Changing one sequence means changing
    // the other.
    runOnAll({trackLayer, frontLayer}, act::sequence(act::moveBy(0.25f * pieceTime, {-0.25f * piece, 0}), act::wait(1.75f * pieceTime),
                                                     act::moveBy(scrollTime, {-lastScroll, 0})), exitTag);
    win(ride->duration());
}

/// The last brain hangs at the top, and every ride gets it.
Action* Level28::loopTheLoop(Vec2 foot, float seconds)
{
    // The cart runs on the inside of the ring, so its path is narrower than the ring by the height
    // of the road.
    const float side = ringRadius - units(Level28Tracks::roadHeight);
    const float bend = units(211.2f);
    const float bottom = units(lane);
    const float middle = bottom + ringRadius;
    const float top = middle + side;
    const float low = bottom + units(246), high = middle + units(154);
    // Points are given with x from the ring's axis and y as a height in the window. Each quarter
    // takes a fourth of the time, so the brain is taken halfway, at the top.
    const auto quarter = [&](Vec2 control1, Vec2 control2, Vec2 end) {
        const Vec2 axis{foot.x, 0};
        return act::bezierTo(seconds / 4, axis + control1, axis + control2, axis + end);
    };
    return act::sequence(
        quarter({bend, bottom}, {side, low}, {side, middle}),
        quarter({side, high}, {bend, top}, {0, top}),
        act::call([this] { takeBrain(tracks.brains.back()); }),
        quarter({-bend, top}, {-side, high}, {-side, middle}),
        quarter({-side, low}, {-bend, foot.y}, {0, foot.y}));
}
