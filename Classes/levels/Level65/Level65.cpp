/*
 * Sets up a course of swinging ropes and lets it grow as it scrolls into view. resetMox brings the
 * layers back to the origin, lays the first ropes and places Mox, both at the start and when a run
 * is cleared. levelStart sets the ropes swinging, and their steps drive updateMoxPosition.
 * extendCourse adds ropes until all are placed, then reports that the end is in view.
 */
#include "levels/Level65/Level65.h"

namespace {

constexpr int moxTag = 12002;

/// On the mirrored copy of the background and on the plain one; places in shares of a copy as it shows.
constexpr struct { const char* picture; float anchorX; Vec2 places[2]; } clouds[] = {
    {"Common-cloud1.png", 0, {{0, 0.65f}, {0, 0.5f}}},
    {"Common-cloud2.png", 1, {{0.75f, 0.3f}, {0.8f, 0.35f}}},
};

}

bool Level65::init()
{
    if (!GVLevel::init())
        return false;
    // Comes first, since the leaves and the ropes need the bgScale it sets.
    addBackground();
    for (Layer** layer : {&ropeLayer, &monsterLayer, &brainLayer})
        add(*layer = Layer::create());
    add(leafOverlay = jungle::createLeaves(bgScale, 1.45f, 1));
    hero = mox = MoxRope::create();
    mox->setupInitialScale(1.5f * size().width);
    add(mox, 0, moxTag);
    sheets().add("Common-Rope_Swing.plist");
    // Last, because it uses the layers, the leaves and Mox.
    resetMox();
    return true;
}

/// What stands on a copy takes its scale a second time.
void Level65::addBackground()
{
    sheets().add("Level26-Background.plist");
    Backdrop* picture = Backdrop::create("Level65-background.jpg");
    bgScale = picture->fitHeight();
    picture->setFlippedX(true);
    picture->alignLeft();
    const auto [width, height] = picture->boundingBox().size();
    Frieze* decoration = Frieze::create({2 * width, 0});
    for (int i = 0; i < 2; ++i) {
        Node* copy = Node::create();
        copy->setScale(bgScale);
        copy->setX(i * width);
        decoration->add(copy);
        // With a bgScale of 0.5 a cloud shows at 0.25 and the plant, given 1, at 0.5.
        for (const auto& [name, anchorX, places] : clouds)
            addPicture(copy, name, 0, {places[i].x * width, places[i].y * height}, bgScale, {anchorX, 0.5f});
        addPicture(copy, "Level26-palm.png", 1, {0.5f * width, 0}, 0.5f * bgScale, {0.5f, 0});
        addPicture(copy, "Level65-Plant.png", 2, {}, 1, {0, 0});
    }
    add(background = Node::create());
    background->add(picture);
    background->add(decoration);
}

// The run

void Level65::levelStart()
{
    GVLevel::levelStart();
    startRopes();
    if (!hasStartBooster()) {
        // Without a start booster the monsters wait while the hand shows the first move.
        pauseActionsMonster();
        addHand(checkForHint());
    }
    leafOverlay->run(act::moveBy(0.1f, {-400, 0}));
}

void Level65::clearRun()
{
    resetMox();
}

void Level65::levelWon()
{
    disableAllBoosters();
    GVLevel::levelWon();
}

void Level65::levelLost()
{
    disableAllBoosters();
    GVLevel::levelLost();
}

void Level65::resetMox()
{
    // A scroll still running would carry the layers away from the origin again.
    stopScrolling();
    background->setPosition(0, 0);
    leafOverlay->scrollBy({});
    for (Layer* layer : {ropeLayer, monsterLayer, brainLayer}) {
        layer->setPosition(0, 0);
        layer->removeChildren();
    }
    // The ropes went with their layer's children. The empty list also makes addObstacles begin at
    // a quarter of the width again.
    ropes.clear();
    courseEndInView = false;
    currentMoxOnRope = 0;
    addObstacles();
    placeMox();
    updateMoxPosition(0);
}

void Level65::placeMox()
{
    mox->stopActions();
    restMox();
    mox->setPosition(at(0.25f, 0.3f));
}

void Level65::stopScrolling()
{
    for (Node* node : scrollingNodes())
        node->stopActions();
}

// The course grows by four ropes, and with each four comes a brain.

void Level65::addObstacles()
{
    const float width = size().width;
    for (int i = 0; i < 4 && !allRopesPlaced(); ++i) {
        // In a window 1000 wide with ropes 200 wide, they hang at 250, 490, 730 and 970.
        courseX = ropes.empty() ? 0.25f * width : courseX + 1.2f * ropes.back()->size().width;
        Level65Rope* rope = Level65Rope::create(bgScale, ropes.size() % 2 == 0 ? 1 : 20, randomFloat(1.6f, 2.4f));
        rope->setPosition(courseX, 0);
        ropeLayer->add(rope, 0, std::ssize(ropes));
        ropes.push_back(rope);
    }
    if (!allRopesPlaced())
        return;
    // Reached once a run, as extendCourse stops before it when all ropes are placed; otherwise a
    // second temple would appear.
    addPicture(ropeLayer, "Level66-Temple.png", 0, {courseX + 0.25f * width, 0}, bgScale);
    courseX += 0.4f * width;
}

void Level65::startRopes()
{
    for (Level65Rope* rope : ropes)
        rope->startAnimation([this](float step) { updateMoxPosition(step); });
}

void Level65::extendCourse()
{
    // The sum is where the course ends in the window. At a width of 1000 and a courseX of 1450, a
    // layer at -300 gives 1150 and nothing happens; at -500 it gives 950 and the course grows.
    if (ropeLayer->position().x + courseX >= size().width)
        return;
    courseEndInView = allRopesPlaced();
    if (courseEndInView)
        return;
    addBrain();
    addObstacles();
    // Goes over all ropes, old and new.
    startRopes();
}
