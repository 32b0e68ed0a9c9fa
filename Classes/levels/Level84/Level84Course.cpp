/*
 * Lays out the course in shares of the world's size and moves the birds along it. One table of 21
 * platforms is laid twice, the second time higher up, and each half gets a red and a blue bird
 * that keep step with the pair in the other half. Platforms are numbered in the order of adding;
 * the brains and the circling bird look them up by number, so addPlatforms must run first.
 */
#include "levels/Level84/Level84BG.h"

#include "FullBoundingBox.h"
#include "levels/shared/Boxes.h"

namespace {

// Places are shares of the world.

/// Platforms 1 to 21. The upper half repeats them, and the patrols.
constexpr Vec2 lowerHalf[] = {
    {0.30f, 0.05f},  {0.70f, 0.07f},  {0.18f, 0.09f},  {0.55f, 0.11f},  {0.28f, 0.13f},  {0.68f, 0.15f},  {0.44f, 0.17f},
    {0.70f, 0.19f},  {0.22f, 0.21f},  {0.45f, 0.235f}, {0.65f, 0.255f}, {0.48f, 0.275f}, {0.24f, 0.295f}, {0.45f, 0.315f},
    {0.75f, 0.335f}, {0.42f, 0.355f}, {0.20f, 0.375f}, {0.48f, 0.395f}, {0.71f, 0.415f}, {0.49f, 0.435f}, {0.30f, 0.455f},
};
// Platform 22 repeats platform 1 at 0.05 + 0.445 = 0.495, a little above platform 21 at 0.455.
constexpr float halfRises[] = {0, 0.445f};
constexpr Vec2 summit[] = {{0.52f, 0.92f}, {0.35f, 0.94f}};

constexpr struct { float left = 0.08f, right = 0.48f, y = 0.16f; } horizontalPatrol;
constexpr struct { float x = 0.70f, bottom = 0.21f, top = 0.235f; } verticalPatrol;
constexpr float turningMargin = 0.01f;          // of the window
constexpr int circledPlatform = 15;
constexpr float circleRadius = 0.15f;           // of the width
constexpr int brainPlatforms[] = {6, 26, 44};

}

void Level84BG::addPlatforms()
{
    Node* platformLayer = Layer::create();
    add(platformLayer);
    const auto addPlatform = [&](Vec2 shares) {
        platforms.push_back(Level84Platform::create(level84BgScale));
        platforms.back()->setPosition(at(shares));
        // The platform is already in the list, so the list's size is its number: the first gets
        // tag 1.
        platformLayer->add(platforms.back(), 0, static_cast<int>(platforms.size()));
    };
    for (int half = 0; half < 2; ++half) {
        const float rise = halfRises[half];
        for (const Vec2 place : lowerHalf)
            addPlatform({place.x, place.y + rise});
        horizontalBirds[half] = addBird(BirdMonster::red, {horizontalPatrol.left, horizontalPatrol.y + rise});
        verticalBirds[half] = addBird(BirdMonster::blue, {verticalPatrol.x, verticalPatrol.bottom + rise});
    }
    for (const Vec2 place : summit)
        addPlatform(place);
    circlingBird = addBird(BirdMonster::blue, lowerHalf[circledPlatform - 1]);
}

BirdMonster* Level84BG::addBird(BirdMonster::BirdMonsterColor color, Vec2 shares)
{
    BirdMonster* bird = BirdMonster::create(color);
    bird->setupInitialScale(size().width);
    bird->setPosition(at(shares));
    bird->animateFlying();
    // The sign of a red bird's scale is also its direction, negative for right. Both start at the
    // left end, so they start flipped.
    if (color == BirdMonster::red)
        bird->setScaleX(-bird->scaleX());
    add(bird);
    return bird;
}

void Level84BG::addBrains()
{
    for (const int number : brainPlatforms) {
        const Vec2 place = platform(number)->position() + Vec2{0, 0.75f * platform(1)->size().height};
        BrainsCommon* brain = brains.emplace_back(BrainsCommon::create(size().width, place));
        brain->animateBrainIdle();
        add(brain);
    }
}

void Level84BG::moveCirclingBird()
{
    const float radians = toRadians(circleAngle);
    const Vec2 direction{std::cos(radians), std::sin(radians)};
    circlingBird->setPosition(platform(circledPlatform)->position() + direction * (circleRadius * size().width));
    // The bird circles even while the world stands still, then by 1 degree a step. From an odd
    // angle the double step can pass 360, as 359 + 2 = 361, and that too starts again at 0.
    circleAngle += scrollSpeed() >= 2 * level84BgScale ? 2 : 1;
    if (circleAngle >= 360)
        circleAngle = 0;
}

void Level84BG::checkCollisions()
{
    Rect core = middleOf(fullBoundingBox(mox), 0.25f);
    // Mox is not a child of the world, so his box is shifted into its space: at y = 400, with the
    // world at -3000, he is at 3400. x needs no shift, as the world only moves up and down.
    core.y -= position().y;
    for (BirdMonster* bird : {verticalBirds[0], horizontalBirds[0], verticalBirds[1], horizontalBirds[1], circlingBird})
        birdHit |= fullBoundingBox(bird).intersects(core);
    for (BrainsCommon* brain : brains) {
        // Visibility doubles as the mark of a brain not yet taken; resetPosition shows them all
        // again.
        if (brain->isVisible() && fullBoundingBox(brain).intersects(core)) {
            brainFound = true;
            brain->setVisible(false);
        }
    }
}

// The patrols ease out: a step covers this share of the way that is left.

void Level84BG::moveHorizontalBirds(float share)
{
    const BirdMonster* leader = horizontalBirds[0];
    const float end = (leader->scaleX() < 0 ? horizontalPatrol.right : horizontalPatrol.left) * size().width;
    // At width 1000 and a share of 0.05, a bird at 80 bound for 480 moves 20, to 100. The steps
    // shrink with the way left, so it turns within 10 of the end instead of waiting to arrive.
    const float x = leader->position().x + (end - leader->position().x) * share;
    for (BirdMonster* bird : horizontalBirds) {
        bird->setX(x);
        if (std::abs(end - x) < turningMargin * size().width)
            bird->setScaleX(-bird->scaleX());
    }
}

void Level84BG::moveVerticalBirds(float share)
{
    const float y = verticalBirds[0]->position().y, margin = turningMargin * stage().windowSize().height;
    const float top = verticalPatrol.top * size().height, bottom = verticalPatrol.bottom * size().height;
    if (y > top - margin)
        verticalDirection = -1;
    else if (y < bottom + margin)
        verticalDirection = 1;
    // Both birds add the lower one's step, which keeps the rise between them. Setting one y for
    // both would pull the upper bird down into the lower half.
    const float way = verticalDirection * std::abs((verticalDirection > 0 ? top : bottom) - y) * share;
    for (BirdMonster* bird : verticalBirds)
        bird->setY(bird->position().y + way);
}
