// How the cliff scrolls, and what Mox runs into.

#include "levels/Level35/Level35BG.h"

#include "FullBoundingBox.h"

#include <span>

namespace {

constexpr float rigLift = 0.1171875f;           // over Mox's place, in heights of the window
constexpr float tallWindow = 1242;

/// A strip of a rock's outline, in its picture's pixels: how far it reaches out, and two depths below the upper edge.
struct Band { float reach, from, to; };

// Depths between two bands are left out, so the outline is a row of strips with gaps, as from 13
// to 43.
constexpr Band rock0Profile[] = {
    {43, 0, 13},     {103, 43, 61},   {120, 78, 101},  {167, 126, 140}, {179, 155, 169}, {226, 205, 224}, {246, 244, 266},
    {246, 293, 310}, {283, 344, 364}, {184, 372, 388}, {139, 410, 423}, {121, 460, 474}, {102, 498, 508}, {45, 540, 550},
};
constexpr Band rock1Profile[] = {
    {44, 0, 16},     {102, 44, 59},   {122, 77, 94},   {147, 97, 111},  {207, 112, 121}, {223, 128, 138}, {279, 155, 170},
    {301, 179, 193}, {305, 208, 218}, {349, 234, 249}, {225, 252, 263}, {172, 273, 283}, {102, 314, 325}, {44, 357, 367},
};
constexpr Band rock2Profile[] = {
    {43, 0, 13},     {102, 45, 60},   {122, 78, 102},  {117, 112, 122}, {124, 126, 137}, {157, 157, 169}, {172, 180, 193},
    {173, 208, 218}, {199, 236, 249}, {128, 254, 263}, {122, 271, 292}, {102, 314, 325}, {44, 357, 367},
};
// Rock::picture is the index here, so the order has to follow the pictures' numbers.
constexpr std::span<const Band> profiles[] = {rock0Profile, rock1Profile, rock2Profile};

}

void Level35BG::resetPosition()
{
    stopMovement();
    for (Node* brain : brains)
        brain->setVisible(true);
    setPosition(0, 0);
    moxActualPosition = {0.5f * window.width, lowestY()};
}

// Speeds are points a step: normalSpeed gives 12.5 in a window 1000 high, and 31.05 at 1242, where
// the second share begins.
void Level35BG::setSpeed(float share, float shareInTallWindows)
{
    scrollSpeed = (window.height >= tallWindow ? shareInTallWindows : share) * window.height;
}

Vec2 Level35BG::rigPosition() const
{
    // With the cliff scrolled to -500, Mox at 700 on it and a window 1000 high, he is drawn at
    // about 317.
    return position() + moxActualPosition + Vec2{0, rigLift * window.height};
}

void Level35BG::update(float)
{
    if (moxActualPosition.y >= size().height)
        return;
    const float step = scrollSpeed;
    // The climb has two stages. At the cliff's foot he rises on the screen up to 0.35 of the
    // window; from then on the cliff sinks by the same step, so he hangs still while his place on
    // it goes up.
    const bool risesOnScreen = position().y == 0 && rigPosition().y < 0.35f * window.height;
    moxActualPosition.y += step;
    if (risesOnScreen)
        return;
    const float topStop = window.height - size().height;
    setY(std::max(position().y - step, topStop));
    if (position().y == topStop)
        stopMovement();
}

void Level35BG::lowerMox(float way)
{
    // Each has its own limit: with the cliff at -30, a way of 100 brings it to 0 while Mox may
    // sink the full 100, so he also comes down on the screen.
    moxActualPosition.y = std::max(moxActualPosition.y - way, lowestY());
    setY(std::min(position().y + way, 0.0f));
}

Rect Level35BG::rockBox(Vec2 mox) const
{
    const Size box{0.04298f * window.width, 0.17f * window.height};
    return {{mox.x - 0.76f * box.width, mox.y + 0.1109375f * window.height - 0.65f * box.height}, box};
}

Rect Level35BG::climbBox(Vec2 mox, bool isLanding) const
{
    const Size box{0.08298f * window.width, (isLanding ? 0.15f : 0.23f) * window.height};
    const float x = mox.x + 0.01936619718309859f * window.width - 0.7f * box.width;
    // In a window of 1000 by 1000 the box runs from 4 below mox.y to 226 above it, and for a
    // landing from 16 to 166 above, so a landing asks for less room.
    return {{x, mox.y + 0.1109375f * window.height - (isLanding ? 0.63f : 0.5f) * box.height}, box};
}

/// The shares are tuned to the odd full boxes of turned and mirrored nodes. A trap has one for its body and one for its reach.
std::vector<Rect> Level35BG::boxesOf(const Enemy& enemy, bool isLanding) const
{
    const auto [x, y, w, h] = fullBoundingBox(enemy.node);
    if (enemy.node->tag() == flyingTag) {
        const bool isMirrored = enemy.node->scaleX() <= 0;
        // With x at 0 and a width of 100, the box covers -50 to 105 if the monster is mirrored,
        // and otherwise 15 to 65.
        return {isMirrored ? Rect{x - 0.5f * w, y + 0.15f * h, 1.55f * w, 0.5f * h} : Rect{x + 0.15f * w, y + 0.15f * h, 0.5f * w, 0.5f * h}};
    }
    if (enemy.node->rotation() == 270) {
        return {{x, y + 0.5f * h, 1.75f * w, 0.2f * h},
                {x - 0.165f * window.width, y + (isLanding ? 0.3f : 0.25f) * h, 0.8f * w, (isLanding ? 0.4f : 0.5f) * h}};
    }
    return {{x, y, 0.7f * w, h},
            {x + 0.65f * w, y - (isLanding ? 2 : 2.5f) * h, 0.25f * w, (isLanding ? 5.5f : 6.66f) * h}};
}

std::optional<Level35BG::Hit> Level35BG::hitAt(Vec2 mox, bool isLanding) const
{
    if (mox.y <= startHeight || mox.y >= size().height)
        return {};
    const Rect body = climbBox(mox, isLanding);
    const auto meetsBody = [&](const Rect& box) { return box.intersects(body); };
    // Enemies come before rocks, so a touch of both counts as an enemy.
    for (const Enemy& enemy : enemies) {
        // An enemy a window's width or more above or below is passed over before its boxes are
        // worked out.
        const bool isNear = std::abs(enemy.node->position().y - mox.y) < window.width;
        if (isNear && std::ranges::any_of(boxesOf(enemy, isLanding), meetsBody))
            return Hit::enemy;
    }
    if (checkRockCollision(rockBox(mox)))
        return Hit::rock;
    return {};
}

bool Level35BG::checkRockCollision(const Rect& box) const
{
    return std::ranges::any_of(rocks, [&](const Rock& rock) { return checkRockCollisionSubBounds(rock, box); });
}

bool Level35BG::checkRockCollisionSubBounds(const Rock& rock, const Rect& box) const
{
    const Rect picture{rock.sprite->position(), rock.sprite->size() * level35BgScale};
    if (!picture.intersects(box))
        return false;
    return std::ranges::any_of(profiles[rock.picture], [&](const Band& band) {
        const Size strip = Size{band.reach, band.to - band.from} * level35BgScale;
        // A rock on the right wall has its profile mirrored: a reach of 246 at a scale of 0.5
        // covers the 123 points next to its right edge.
        const float x = rock.wall == left ? picture.minX() : picture.maxX() - strip.width;
        return box.intersects({{x, picture.maxY() - band.from * level35BgScale}, strip});
    });
}
