/*
 * Builds a tower of platform rows from two tables and tells callers where its openings and
 * blockades are. Places in the tables are sums of lengths, which become points once the pictures
 * have been measured, so the layout follows the window's width. The order in init matters: the
 * background yields the scale and height behind rowY, then the platforms fill rows and
 * boardsHeight, on which the start boards and the finish rest. The blockade test takes the layer's
 * scrolled position off the box; the gap test needs only x, which scrolling leaves alone.
 */
#include "levels/Level55/Level55BGLayer.h"

#include "GVLevel.h"
#include "GVSingleton.h"
#include "levels/shared/Backdrop.h"

#include <numeric>

namespace {

// Above the platforms, which are added at 0.
constexpr int blockadeZ = 1;
constexpr float postShare = 0.18f;              // of a blockade's width

/// An x as a sum of lengths: the window's width, an opening, platforms 1 to 4 and a blockade.
struct Sum {
    // The order is that of lengths in initialisePlatforms and of the constants below, so a change
    // to one must be made in all. W - q - w1 is stored as {1, -1, -1, 0, 0, 0, 0}.
    std::array<float, 7> times{};

    constexpr Sum operator+(Sum other) const
    {
        for (size_t i = 0; i < times.size(); ++i)
            other.times[i] += times[i];
        return other;
    }
    friend constexpr Sum operator*(double factor, Sum sum)
    {
        for (float& share : sum.times)
            share *= factor;
        return sum;
    }
    constexpr Sum operator-(Sum other) const { return *this + -1 * other; }
};
constexpr Sum zero{}, W{{1}}, q{{0, 1}}, w1{{0, 0, 1}}, w2{{0, 0, 0, 1}}, w3{{0, 0, 0, 0, 1}}, w4{{0, 0, 0, 0, 0, 1}}, wK{{0, 0, 0, 0, 0, 0, 1}};

// The part of the picture's height that hangs below the row's line, for pictures 1 to 4: of
// picture 2, 65 percent lies beneath it.
constexpr float platformAnchorY[] = {0, 0.65f, 0.5f, 0.5f};

/// From step 1 down; picture 0 ends a row.
constexpr struct { int picture; Sum x; } platformTable[Level55BGLayer::lastStep][4] = {
    {{3, -0.25 * w3}, {1, q + 0.75 * w3}, {4, q + 0.8 * w1 + 0.75 * w3}, {4, 2 * q + 0.8 * w1 + 0.75 * w3 + w4}},
    {{4, W - 4 * q - 2 * w3 - w4}, {3, W - 3 * q - 2 * w3}, {3, W - q - w3}},
    {{4, q}, {2, 2 * q + w4}, {4, 3 * q + w2 + w4}},
    {{4, W - 3 * q - w2 - 2 * w4}, {2, W - 2 * q - w2 - w4}, {4, W - q - w4}},
    {{4, -0.85 * w4}, {4, q + 0.15 * w4}, {2, 2 * q + 1.15 * w4}, {4, 3 * q + w2 + 1.15 * w4}},
    {{1, q}, {4, q + 0.9 * w1}, {2, 2 * q + 0.9 * w1 + w4}},
    {{4, W - 2 * q - w1 - w2 - w4}, {2, W - 2 * q - w1 - w2}, {1, W - q - w1}},
    {{4, zero}, {2, q + w4}, {4, q + 0.9 * w2 + w4}, {4, 2 * q + 0.9 * w2 + 2 * w4}},
    {{1, q}, {3, 2 * q + w1}},
    {{2, zero}, {1, q + w2}},
    {{4, -0.8 * w4}, {2, q + 0.2 * w4}, {4, q + 0.85 * w2 + 0.2 * w4}, {2, 2 * q + 0.85 * w2 + 1.2 * w4}},
    {{4, zero}, {1, q + w4}, {4, q + 0.9 * w1 + w4}, {4, 2 * q + 0.9 * w1 + 2 * w4}},
    {{4, -0.8 * w4}, {1, q + 0.2 * w4}, {4, q + 0.9 * w1 + 0.2 * w4}, {2, 2 * q + 0.9 * w1 + 1.2 * w4}},
    {{2, q}, {1, 3 * q + w2}},
    {{4, zero}, {1, q + w4}, {4, q + 0.9 * w1 + w4}, {4, 2 * q + 0.9 * w1 + 2 * w4}},
    {{4, -0.8 * w4}, {3, q + 0.2 * w4}, {1, 2 * q + w3 + 0.2 * w4}},
    {{4, q}, {2, 2 * q + w4}, {4, 3 * q + w2 + w4}},
    {{3, zero}, {4, q + w3}, {3, 2 * q + w3 + w4}},
    {{4, zero}, {1, q + w4}, {4, q + 0.9 * w1 + w4}, {4, 2 * q + 0.9 * w1 + 2 * w4}},
    {{4, -0.8 * w4}, {3, q + 0.2 * w4}, {4, 2 * q + w3 + 0.2 * w4}, {3, 3 * q + w3 + 1.2 * w4}},
    {{2, zero}, {4, q + w2}, {4, 2 * q + w2 + w4}},
    {{3, q}, {3, 2 * q + w3}, {4, 3 * q + 2 * w3}},
    {{2, q}, {4, q + 0.9 * w2}, {4, 2 * q + 0.9 * w2 + w4}},
    {{2, zero}, {1, q + w2}},
    {{4, -0.2 * w4}, {1, q + 0.8 * w4}, {2, 2 * q + w1 + 0.8 * w4}},
    {{4, zero}, {2, q + w4}, {4, q + 0.9 * w2 + w4}, {4, 2 * q + 0.9 * w2 + 2 * w4}},
    {{4, -0.2 * w4}, {2, q + 0.8 * w4}, {4, q + 0.6 * w2 + 0.8 * w4}, {2, 2 * q + 0.6 * w2 + 1.8 * w4}},
    {{3, q}, {4, 2 * q + w3}, {2, 3 * q + w3 + w4}},
    {{1, zero}, {1, 0.9 * w1}, {1, 1.8 * w1}, {4, 2.7 * w1}},
};

constexpr bool mirrored = true;
// Each entry names its own step, so a row may have none or several, as step 5 has two. The post
// stands at x, whichever way the blockade faces.
constexpr struct { int step; Sum x; bool isMirrored = false; } blockadeTable[] = {
    {3,  2.8 * q + w4},
    {4,  W - 3 * q - w2 - w4, mirrored},
    {5,  2 * q + 1.15 * w4},
    {5,  2 * q + w2 + 1.15 * w4, mirrored},
    {6,  2 * q + 0.9 * w1 + w4 + 1.5 * wK},
    {7,  q},
    {8,  2 * q + 0.9 * w2 + 2 * w4},
    {10, 0.5 * w2},
    {11, q + 0.65 * w2 + 0.2 * w4},
    {13, 2 * q + 0.9 * w1 + 0.25 * w2 + 1.2 * w4},
    {14, q + 0.25 * w2},
    {17, 2 * q + 0.5 * w2 + w4},
    {18, 0.5 * w3, mirrored},
    {20, q + 0.35 * w3 + 0.2 * w4, mirrored},
    {20, 3 * q + 1.25 * w3 + 1.2 * w4},
    {21, 0.35 * w2},
    {22, 3 * q + 2 * w3},
    {24, 0.65 * w2},
    {25, q + 0.35 * w1 + 0.8 * w4},
    {27, 2 * q + 0.85 * w2 + 1.8 * w4},
    {28, q + 0.35 * w3},
};

}

bool Level55BGLayer::init()
{
    if (!Layer::init())
        return false;
    Backdrop* background = Backdrop::create("Level55-Background.jpg", Backdrop::nothing, Backdrop::mirrored);
    pictureScale = background->fitWidth();
    backgroundHeight = background->boundingBox().height;
    // Puts the picture's top edge at the window's top, from which rowY counts down.
    background->setY(size().height - backgroundHeight / 2);
    add(background);
    initialisePlatforms();
    addStartBoards();
    addFinish();
    return true;
}

void Level55BGLayer::initialisePlatforms()
{
    const float scale = pictureScale / 2;
    const auto platform = [](int picture) { return "Level55-Platform" + std::to_string(picture) + ".png"; };
    const auto sizeOf = [&](const std::string& picture) { return GVSingleton::createCenteredSprite(picture)->size() * scale; };
    const Size blockade = sizeOf("Level55-Blockade.png");
    // Half a step's height, since a step is a third of the background's.
    const float gapWidth = backgroundHeight / 6;
    const float lengths[] = {size().width, gapWidth, sizeOf(platform(1)).width, sizeOf(platform(2)).width,
                             sizeOf(platform(3)).width, sizeOf(platform(4)).width, blockade.width};
    // The start value must be a float: with an int 0 each partial sum would be cut to a whole
    // number. With W = 320, q = 40 and w4 = 50, the sum W - q - w4 gives 230, so that platform
    // ends at 280 and leaves an opening of 40 at the right.
    const auto valueOf = [&](const Sum& sum) { return std::inner_product(sum.times.begin(), sum.times.end(), lengths, 0.0f); };
    boardsHeight = sizeOf(platform(1)).height;

    for (int step = 1; step <= lastStep; ++step) {
        for (const auto& [picture, x] : platformTable[step - 1]) {
            // Rows with fewer than four platforms are filled up with zeros by the language, which
            // gives the end mark.
            if (picture == 0)
                break;
            const Vec2 anchor{0, platformAnchorY[picture - 1]};
            // The anchor's x of 0 makes position().x the left edge. checkIfGap relies on that and
            // on the table's order from left to right.
            rows[step - 1].push_back(GVLevel::addPicture(this, platform(picture), 0, {valueOf(x), rowY(step)}, scale, anchor));
        }
    }
    for (const auto& [step, x, isMirrored] : blockadeTable) {
        const Vec2 foot{valueOf(x), rowY(step) + 0.69f * boardsHeight};
        // A negative scale flips the picture about its left anchor, so a mirrored blockade reaches
        // to the left of x.
        GVLevel::addPicture(this, "Level55-Blockade.png", blockadeZ, foot, scale, {0, 0})->setScaleX(isMirrored ? -scale : scale);
        const float width = postShare * blockade.width;
        // Only the strip next to x is solid, kept in the layer's unscrolled space. For a blockade
        // 100 wide at x = 200 it spans 200 to 218, or 182 to 200 when mirrored.
        posts.push_back({isMirrored ? foot.x - width : foot.x, foot.y, width, blockade.height});
    }
}

void Level55BGLayer::addStartBoards()
{
    const float y = rowY(1) + boardsHeight;
    // Needs at least three platforms in the first row of the table.
    const Rect second = rows.front()[1]->boundingBox(), third = rows.front()[2]->boundingBox();
    GVLevel::addPicture(this, "Level55-StartBoard1.png", 0, {second.x, y}, pictureScale / 2, {0, 0});
    GVLevel::addPicture(this, "Level55-StartBoard2.png", 0, {third.x + 1.08f * third.width, y}, pictureScale / 2, {1, 0});
}

void Level55BGLayer::addFinish()
{
    const float width = size().width, y = rowY(lastStep);
    Sprite* line = GVLevel::addPicture(this, "Level55-finish_line.png", 0, {width, y}, pictureScale, {1, 0});
    // Set after the picture is made, as the shift depends on its scaled width: the line's right
    // edge ends 0.8 of that width short of the window's.
    line->setX(width - 0.8f * line->boundingBox().width);

    Sprite* front = GVLevel::addPicture(this, "Level28-cave-front.png", 0, {width, y}, 0.4f * pictureScale, {1, 0});
    front->setY(y - 0.16f * front->boundingBox().height);
    GVLevel::addPicture(this, "Level28-cave-back.png", blockadeZ, front->position(), 0.4f * pictureScale, {1, 0});

    for (Sprite* platform : rows.back())        // over the line's foot
        add(platform);
    for (const float x : {rows.back().back()->boundingBox().width, width - stepHeight()})
        GVLevel::addPicture(this, "Level55-ExitBoard.png", 0, {x, y + 0.95f * boardsHeight}, pictureScale / 2, {0, 0});
}

bool Level55BGLayer::checkIfGap(const Rect& box, int step) const
{
    // The last row never counts as open, so nothing drops off the tower's end. The test also keeps
    // the index into rows valid.
    if (step < 1 || step >= lastStep)
        return false;
    const float from = box.x + 0.25f * box.width, to = from + 0.5f * box.width;
    float edge = 0;                             // where the opening begins
    // Each pass tests the space between the previous platform's end and this one's start. With
    // platforms at 0 to 100 and 140 to 240, a box at 90 of width 60 has its middle half at 105 to
    // 135 and fits; at 80 it would begin at 95 and fail. Where platforms overlap, the space is
    // negative and nothing fits.
    for (const Sprite* platform : rows[step - 1]) {
        const float x = platform->position().x;
        if (from >= edge && to <= x)
            return true;
        edge = x + platform->size().width * platform->scale();
    }
    // What remains is the opening between the last platform and the window's right edge.
    return from >= edge && to <= size().width;
}

std::optional<Vec2> Level55BGLayer::checkIfBlockade(const Rect& box, bool narrow) const
{
    // Posts keep their unscrolled places, so the box is moved into the layer's space and the
    // answer back into the window's.
    Rect probe{box.origin() - position(), box.size()};
    if (narrow)
        probe = {probe.x + 0.4f * box.width, probe.y, 0.2f * box.width, box.height};
    for (const Rect& post : posts)
        if (post.intersects(probe))
            return post.center() + position();
    return {};
}

std::optional<Vec2> Level55BGLayer::checkIfPlatform(const Rect& box) const
{
    const Rect probe{box.origin() - position() + Vec2{0, 0.1f * box.height}, {box.width, 0.9f * box.height}};
    for (const auto& row : rows)
        for (const Sprite* platform : row)
            if (platform->boundingBox().intersects(probe))
                return platform->position() + position();
    return {};
}
