/*
 * Builds the cave and lays out the whole course once, in init(), from left to right in a single
 * layer. Each position gets a rock or a mat, some also a bird with a brain or a board, and the
 * finish line comes last. Scrolling then only shifts the cave's parts and that layer by the same
 * distance. The names and tags given here are what the scan later goes by, so a new kind of item
 * needs a tag that it knows how to treat.
 */
#include "levels/Level23/Level23BG.h"

#include "GVLevel.h"
#include "GVSingleton.h"
#include "actors/Pterodactyl.h"

namespace {

// The course: in windows, and by position
constexpr float firstX = 1.25f, stepX = 0.6f;
constexpr int slowMatPosition = 6, fastMatPosition = 18, floatingBrainPosition = 21;
constexpr int birdPositions[] = {3, 15};
constexpr struct { int position; const char* text; } boards[] = {{7, "25% Done!"}, {15, "50% Done!"}, {23, "75% Done!"}};

Action* wink(float shut, float open)
{
    return act::sequence(act::hide(), act::wait(shut), act::show(), act::wait(open));
}

}

bool Level23BG::init()
{
    if (!Layer::init())
        return false;
    background = Backdrop::create("Level23-background.png", Backdrop::repeated);
    // This scale is used for the eyes, the platform and most pictures of the course, so it must be
    // set before any of them is made.
    measure = background->fitHeight();
    background->alignLeft();
    add(background);
    addEyes(background->size());

    platform = Backdrop::create("Level23-platform.png", Backdrop::mirrored, Backdrop::nothing);
    platform->setScale(measure);
    platform->alignLeft();
    platform->alignBottom();
    add(platform);

    add(obstacleLayer = Layer::create());
    addRocks();
    return true;
}

/// Two pairs on each copy of the picture; the left one blinks, on every other copy twice.
void Level23BG::addEyes(Size picture)
{
    eyes = Frieze::create({2 * picture.width, 0});
    eyes->setScale(measure);
    add(eyes);
    const auto addEye = [&](float x) { return GVLevel::addPicture(eyes, "Level23Eye.png", 0, {x * picture.width, 0.5f * picture.height}); };
    addEye(0.25f)->run(act::forever(wink(0.2f, 1.35f)));
    addEye(0.75f);
    // One round takes 0.15 + 0.2 + 0.15 + 1.5 = 2 s, against 1.55 s for the eye on the other copy,
    // so the two drift apart.
    addEye(1.25f)->run(act::forever(act::sequence(wink(0.15f, 0.2f), wink(0.15f, 1.5f))));
    addEye(1.75f);
}

void Level23BG::scroll(float seconds)
{
    if (!moving)
        return;
    // In a window 1000 wide, a speed of 0.5 and a step of 0.02 s give -0.25 * 1000 / 0.5 * 0.02 =
    // -10. The speed is a divisor and must never be 0.
    const Vec2 way{-0.25f * size().width / speed * seconds, 0};
    background->scrollBy(way);
    eyes->scrollBy(way);
    platform->scrollBy(way);
    obstacleLayer->setPosition(obstacleLayer->position() + way);
}

// The course

void Level23BG::addRocks()
{
    const auto [width, height] = size();
    const auto xOf = [=](int position) { return (firstX + stepX * (position - 1)) * width; };
    std::optional<bool> lastIsTop, isTopBefore;
    for (int position = 1; position <= positions; ++position) {
        const float x = xOf(position);
        checkAndAddBirdWithBrain(position, x);
        checkAndAddBirdWithBoard(position, x);
        if (position == slowMatPosition || position == fastMatPosition) {
            const bool isFast = position == fastMatPosition;
            GVLevel::addPicture(obstacleLayer, isFast ? "Level23-FastMat.png" : "Level23-SlowMat.png", 0, {x, 0.1f * height}, 0.75f * measure)
                ->setTag(isFast ? fastMatTag : slowMatTag);
            // A mat stands in place of a rock and leaves the two remembered rocks as they are, so
            // the rule below reaches across it.
            continue;
        }
        bool isTop = randomNumber() % 1000 <= 500;
        // After two rocks of one kind the next is turned to the other. An empty optional equals
        // neither true nor false, so the first two rocks are never turned here.
        if (isTop == lastIsTop && isTop == isTopBefore)
            isTop = !isTop;
        // These come after the rule and may break it: 16, 17, 19 and 20 can all be bottom rocks.
        // As 19 and 20 always are, the rule makes 21 a top rock every time.
        if (position == 1 || position == fastMatPosition + 1 || position == fastMatPosition + 2)
            isTop = false;
        isTopBefore = std::exchange(lastIsTop, isTop);
        addRock(position, isTop, x);
    }
    Sprite* finish = GVLevel::addPicture(obstacleLayer, "Level19-finish_line.png", 0, {xOf(positions + 1), 0.495f * height});
    finish->setScale(height / finish->size().height);
    finish->setTag(finishTag);
}

void Level23BG::addRock(int position, bool isTop, float x)
{
    // A top rock hangs with its y at the window's height; the scan takes a y near that as the sign
    // that it hasn't fallen yet.
    Sprite* rock = isTop ? GVLevel::addPicture(obstacleLayer, "Level23-RockTop_rock.png", 0, {x, size().height}, 0.6f * measure, {0.5f, 0.55f})
                         : GVLevel::addPicture(obstacleLayer, "Level23-RockBottom.png", 0, {x, 0.07f * size().height}, 0.4f * measure, {0.5f, 0});
    rock->setTag(position);
    rock->setName(isTop ? topRock : bottomRock);
    if (isTop)
        GVLevel::addPicture(rock, "Level23-RockTop_blur.png", 0, {0, 0}, 1, {0, 0})->setTag(blurTag);
}

void Level23BG::checkAndAddBirdWithBrain(int position, float x)
{
    // It floats at 13.25 - 0.25 = 13 window widths. Its height of 0.45 must stay below half the
    // window, or touch() would leave it as it does the birds' brains.
    if (position == floatingBrainPosition)
        addBrain({x - 0.25f * size().width, 0.45f * size().height})->animateBrainIdle();
    if (std::ranges::count(birdPositions, position) == 0)
        return;
    Pterodactyl* bird = Pterodactyl::create();
    bird->setupInitialScale(size().width);
    bird->animateFlying();
    bird->setPosition(x, 0.78f * size().height);
    obstacleLayer->add(bird, 0, birdTag);
    const Rect box = fullBoundingBox(bird);
    // Only these pairs can be tapped; the floating brain isn't among them, and Mox takes it by
    // running into it.
    birds.push_back({bird, addBrain(bird->position() + Vec2{0.15f * box.width, -0.55f * box.height})});
}

BrainsCommon* Level23BG::addBrain(Vec2 place)
{
    BrainsCommon* brain = BrainsCommon::create(1.2f * size().width, place);
    obstacleLayer->add(brain, 0, brainTag);
    return brain;
}

void Level23BG::checkAndAddBirdWithBoard(int position, float x)
{
    for (const auto& [boardPosition, text] : boards) {
        if (boardPosition != position)
            continue;
        Sprite* board = GVLevel::addPicture(obstacleLayer, "Level23_CompletionBird.png", 0, {x, 0.3f * size().height}, 0.55f * measure, {0.5f, 0});
        board->setTag(boardTag);
        const auto [width, height] = board->size();
        // The letters take 70% of the label's box, which itself is 30% of the board's height.
        Label* label = GVSingleton::createAppLabel(text, 0.7f * 0.3f * height);
        label->setBox(std::trunc(0.9f * width), std::trunc(0.3f * height));
        label->setAlignment(Align::center, VerticalAlign::center);
        label->setColor(goldColor);
        label->setY(0.7f * height);
        board->add(label);
        GVLevel::addPicture(board, "Level25-rock.png", 0, {0, 0}, 0.5f, {0, 0.5f});
    }
}
