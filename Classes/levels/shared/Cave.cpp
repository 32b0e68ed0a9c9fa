/*
 * Builds a cave from a wall, rocks and a torch column, and moves them left past the viewer at
 * different paces. init fixes heights and scales and leaves the sideways places to reset, which
 * also serves to start over. Rocks and their table are matched by index, so both must keep the
 * same order.
 */
#include "levels/shared/Cave.h"

#include "GVLevel.h"
#include "actors/Loops.h"

namespace {

/// x in shares of the window.
constexpr struct { float x; bool hangs; float scale; } rockPlaces[] = {
    {0.15f, true,  1},
    {0.5f,  true,  0.5f},
    {0.95f, true,  1},
    {0.3f,  false, 0.5f},
    {0.75f, false, 1},
};
// Beyond the right edge, so the column starts out of sight.
constexpr float columnStart = 1.2f;

Sprite* addTorch(Sprite* column, const std::string& picture, Vec2 place, float lift, float anchorX, float degrees)
{
    const auto [width, height] = column->size();
    Sprite* torch = GVLevel::addPicture(column, picture, 0, {place.x * width, place.y * height + lift}, 1, {anchorX, 0});
    torch->setRotation(degrees);
    torch->run(loop::frames(pictures("Common-light%d.png", 1, 2), 0.1f));
    return torch;
}

/// Stone that grows out of the floor or the ceiling: it goes on to the window's edge, also in a cave that is turned.
Sprite* createRooted(const std::string& picture)
{
    return Backdrop::create(picture, Backdrop::nothing, Backdrop::smeared);
}

}

Sprite* createTorchColumn(Vec2 leftTorch, Vec2 rightTorch, float stagger)
{
    sheets().add("Common-kolona-torch.plist");
    Sprite* column = createRooted("Common-kolona.png");
    addTorch(column, "Common-light1.png", leftTorch, -stagger / 2, 1, -15);
    addTorch(column, "Common-light2.png", rightTorch, stagger / 2, 0, 10)->setFlippedX(true);
    return column;
}

bool Cave::init(Backdrop* wall, const Plan& plan)
{
    // The size and plan are set first, since the rocks' heights and reset depend on them.
    this->wall = wall;
    this->plan = plan;
    setSize(stage().windowSize());
    add(wall);
    for (const auto& [x, hangs, scale] : rockPlaces) {
        Sprite* rock = rocks.emplace_back(createRooted("Common-rock0.png"));
        rock->setAnchor(0.5f, hangs ? 1 : 0);
        rock->setY(hangs ? plan.ceiling * size().height : 0);
        rock->setScale(scale * plan.rockScale);
        rock->setFlippedY(hangs);
        add(rock);
    }
    column = createTorchColumn();
    column->setAnchor(0, 0);
    column->setScale(plan.columnScale);
    add(column);
    reset();
    return true;
}

void Cave::advance(float way, bool columnReturns)
{
    wall->scrollBy({-plan.wallPace * way, 0});

    // The first rock has the largest scale in the table, so its width serves as the margin for the
    // smaller ones too.
    const float margin = rocks[0]->boundingBox().width;
    for (Sprite* rock : rocks) {
        const float x = rock->position().x - plan.rockPace * way;
        // Adding a fixed distance keeps the overshoot, and so the spacing between rocks: with
        // margin 100 and width 800, -105 becomes 795.
        rock->setX(x < -margin ? x + margin + size().width : x);
    }

    const float x = column->position().x - plan.columnPace * way;
    // While it may not return, the column just goes on to the left. The first call that allows it
    // again brings it back to the start.
    column->setX(columnReturns && x < -column->boundingBox().width ? columnStart * size().width : x);
}

void Cave::reset()
{
    wall->alignLeft();
    wall->alignBottom();
    for (size_t i = 0; i < rocks.size(); ++i)
        rocks[i]->setX(rockPlaces[i].x * size().width);
    column->setPosition(columnStart * size().width, plan.columnFoot * size().height);
}
