// The pit: who falls in, who jumps out again, and the plants that wait there.

#include "levels/Level68/Level68.h"

namespace {

// Longer than the flight of one second, so win or loss comes 0.2 seconds after the team has
// landed.
constexpr float fallSeconds = 1.2f;
// Takes the rope back from the line: a loss at 28 steps goes on at 23, so checkWinOrLose() does
// not start the next fall at once.
constexpr int stepsOfARescue = 5;
constexpr float leastThrow = 0.2f, mostThrow = 0.5f;    // of the window's height

}

void Level68::animateEnemiesFallingIntoPit()
{
    playEffect("Common-SFX-clap.wav");
    throwIntoPit(monsters, 1);
    win(fallSeconds);
    spider->stopActions();
    for (const Figure& figure : heroes)
        animatePlayerSpriteJumpingUpAndDown(figure.node);
}

void Level68::animatePlayerFallingIntoPit()
{
    playEffect("Common-SFX-hitobstacle.wav");
    throwIntoPit(heroes, -1);
    // Runs only if the team is saved. enableRespawn() calls playerFallIntoPitComplete() itself and
    // spends no protection.
    loseUnlessSaved(fallSeconds, [this] {
        spendProtection();
        playerFallIntoPitComplete();
    });
}

void Level68::throwIntoPit(const std::vector<Figure>& team, float side)
{
    const auto [width, height] = size();
    for (const Figure& figure : team) {
        const Vec2 first{0.5f * width + side * scatter(), 0.75f * height + scatter()};
        const Vec2 second{0.5f * width + side * scatter(), 0.6f * height + scatter()};
        // Ends below the window, near its middle: at a height of 500 the team lands between 100
        // points to one side and 50 to the other.
        const Vec2 end{0.5f * width + side * (scatter() - leastThrow * height), -0.3f * height};
        figure.node->run(act::bezierTo(1, first, second, end), flightTag);
    }
    venusPlantsSnapping();
    // 0.8 seconds of waiting and 0.2 of sinking end together with the flight.
    plantsLower(0.2f, 0.8f);
}

/// In points: by so much each flight differs from the others.
float Level68::scatter() const
{
    // From 0 to 0.3 of the height, so 0 to 150 points at a height of 500.
    return (randomFloat(leastThrow, mostThrow) - leastThrow) * size().height;
}

void Level68::animatePlayerSpriteJumpingUpAndDown(Node* node)
{
    node->run(loop::bob(0.2f, {0, 20}), jumpingTag);
}

void Level68::playerFallIntoPitComplete()
{
    phase = Phase::rescuing;
    pullBalance = 0;
    // Has to come before the jump, whose target is read from ropeOffset().
    ropeSteps -= stepsOfARescue;
    venusPlantsHungry();
    plantsRaise(0.3f, 0);
    animatePlayerJumpingBackOutOfPit();
    updateForceBar();
}

void Level68::animatePlayerJumpingBackOutOfPit()
{
    const auto [width, height] = size();
    for (const auto& [node, base] : heroes) {
        const Vec2 first{0.5f * width + scatter(), 0.6f * height + scatter()};
        const Vec2 second{0.25f * width, 0.2f * height + scatter()};
        node->run(act::bezierTo(1, first, second, base + Vec2{ropeOffset(), 0}), flightTag);
    }
    // Slightly longer than the jump of one second, so no pull starts while a hero is still in the
    // air.
    run(act::sequence(act::wait(1.1f), act::call([this] { animatePlayerJumpingBackOutOfPitComplete(); })));
}

void Level68::animatePlayerJumpingBackOutOfPitComplete()
{
    phase = Phase::free;
    venusPlantsHungry();
}

// The plants

void Level68::venusPlantsSnapping()
{
    // The cast relies on setupPlants(), which puts nothing but VenusMonster into this list.
    for (const Figure& plant : plants)
        static_cast<VenusMonster*>(plant.node)->animateSnapping();
}

void Level68::venusPlantsHungry()
{
    for (const Figure& plant : plants)
        static_cast<VenusMonster*>(plant.node)->animateHungry();
}

void Level68::plantsLower(float duration, float delay)
{
    for (const Figure& plant : plants)
        plant.node->run(act::sequence(act::wait(delay), act::moveBy(duration, {0, -0.5f * size().height})));
}

void Level68::plantsRaise(float duration, float delay)
{
    // Moves to the base itself and not by a distance, so the plant ends in its place even if it
    // had not sunk all the way.
    for (const Figure& plant : plants)
        plant.node->run(act::sequence(act::wait(delay), act::moveTo(duration, plant.base)));
}
