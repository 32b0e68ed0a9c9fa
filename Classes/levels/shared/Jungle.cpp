/*
 * Builds two pieces for jungle scenes: a frieze with a dark and a light row of palms, and a hand
 * that shows a tap or a swipe.
 */
#include "levels/shared/Jungle.h"

#include "GVLevel.h"
#include "actors/Cues.h"

Frieze* jungle::createLeaves(float scale, float darkAnchorY, float lightAnchorY)
{
    const struct { const char* picture; int count; float step; float anchorY; } rows[] = {
        {"Level26-palm_dark.png",  11, 0.1f, darkAnchorY},
        {"Level26-palm_light.png", 6,  0.2f, lightAnchorY},
    };
    sheets().add("Level26-Background.plist");
    const Size strip = Size{1136, 640} * scale;
    Frieze* leaves = Frieze::create({strip.width, 0});
    for (const auto& [picture, count, step, anchorY] : rows) {
        for (int i = 0; i < count; ++i) {
            // Both rows run from 0.2 to 1.2 of the strip, as 10 * 0.1 and 5 * 0.2 are both 1. The
            // last palm thus stands a whole strip after the first, past the strip's end.
            const Vec2 place{(0.2f + i * step) * strip.width, strip.height};
            GVLevel::addPicture(leaves, picture, 0, place, 0.5f * scale, {0.5f, anchorY})->setFlippedX(i % 2 == 0);
        }
    }
    return leaves;
}

Node* jungle::createHand(Move move, float tapWidth, float swipeScale)
{
    const auto [width, height] = stage().windowSize();
    if (move == Move::tap)
        return cue::tap({0.15f * width, 0.7f * height}, tapWidth * width);
    // `tapWidth` plays no part for a swipe, and the hand gets no position here.
    Node* hand = cue::swipe(move == Move::swipeUp ? -90 : 90);
    hand->setScale(swipeScale);
    return hand;
}
