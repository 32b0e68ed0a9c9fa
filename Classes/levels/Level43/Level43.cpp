/*
 * Builds the scene and feeds a course of vines that scrolls from right to left past Mox. init and
 * clearRun both go through resetMox, which empties the layers and the course, before addObstacles
 * hangs the first five vines. From then on extendCourse, called in each update, adds bees and
 * vines as the last vine comes into the window. The course, the vine list and the layers must be
 * reset together.
 */
#include "levels/Level43/Level43.h"

#include "actors/BeeMonster.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int moxTag = 12002, beeTag = 13001, flightTag = 16001;

}

bool Level43::init()
{
    if (!GVLevel::init())
        return false;
    background = Backdrop::create("Level43-Background.jpg", Backdrop::repeated);
    bgScale = background->fitHeight();
    add(background);
    add(vineLayer = Layer::create());
    add(beeLayer = Layer::create());

    const float overlayScale = stage().windowSize().height / 640;
    leafOverlay = jungle::createLeaves(overlayScale, 1.25f, 0.8f);
    addPicture(leafOverlay, "Level65-Plant.png", 0, {}, overlayScale, {0, 0.2f});
    leafOverlay->scrollBy({-1000, 0});
    add(leafOverlay);

    addMox();
    resetMox();
    addObstacles();
    return true;
}

void Level43::addMox()
{
    hero = mox = MoxRope::create();
    mox->setupInitialScale(1.5f * size().width);
    add(mox, 0, moxTag);
    add(grip = Node::create());
}

// The run

void Level43::levelStart()
{
    GVLevel::levelStart();
    if (!hasStartBooster())
        checkForHint();
}

void Level43::clearRun()
{
    resetMox();
    addObstacles();
}

void Level43::resetMox()
{
    for (Node* node : std::initializer_list<Node*>{background, leafOverlay, vineLayer, beeLayer})
        node->stopActions();
    background->alignLeft();
    leafOverlay->scrollBy({});
    for (Layer* layer : {vineLayer, beeLayer}) {
        layer->setPosition(0, 0);
        layer->removeChildren();
    }
    // The list holds plain pointers to the children just removed, and the course numbers the
    // vines, so both start again with the layers; the next vine gets tag 0 for index 0.
    vines.clear();
    course = {};
    currentVine = 0;
    courseEndInView = false;
    hangMoxUpright();
    mox->setPosition(moxHome());
}

void Level43::hangMoxUpright()
{
    mox->hideDeathFace();
    mox->stopCrawling();
    mox->reset();
    mox->setRotation(0);
    grip->stopActions();
    grip->setPosition(moxHome());
}

// The course grows by five vines, and with each five comes a wave of bees.

void Level43::addObstacles()
{
    const auto [width, height] = size();
    for (int i = 0; i < 5 && !allVinesPlaced(); ++i) {
        const float x = vines.empty() ? moxHome().x : vines.back()->position().x + getRandomWidth() * width;
        Level43Obstacles* vine = vines.emplace_back(Level43Obstacles::create(&course, bgScale));
        vine->setX(x);
        vineLayer->add(vine);
        // The last vine gets the finish line, 0.12 of the width before it, and no tilt. From the
        // ninth on, 299 of 500 draws pick a tilt of -2.5, 0 or 2.5 degrees, so about two in five
        // hang askew.
        if (allVinesPlaced())
            addPicture(vineLayer, "Level19-finish_line.png", -1, {x - 0.12f * width, 0.5f * height}, 0.8f * bgScale);
        else if (vines.size() >= 9 && randomNumber() % 500 > 200)
            vine->setRotation(2.5f * (static_cast<int>(randomNumber() % 3) - 1));
    }
}

void Level43::extendCourse()
{
    if (worldXOf(vines.back()) >= 0.95f * size().width)
        return;
    courseEndInView = allVinesPlaced();
    if (courseEndInView)
        return;
    // This bee is placed by the old last vine, so it must come before addObstacles: with that vine
    // at 0.94 of the width, it starts at 1.04, beyond the right edge.
    addBee();
    repeat(1, randomNumber() % 3, 1.2f, &Level43::addBee);
    addObstacles();
}

void Level43::addBee()
{
    BeeMonster* bee = BeeMonster::create();
    bee->setupInitialScale(size().width);
    bee->setPosition(vines.back()->position().x + 0.1f * size().width, randomFloat(0.2f, 0.8f) * size().height);
    bee->animateFlying();
    beeLayer->add(bee, 0, beeTag);
    flyBee(bee);
    playEffect("Common-SFX-BeeBuzzing2.mp3");
}

void Level43::flyBee(Node* bee) const
{
    const float beeStepTime = isSlowMotionActive ? 0.25f : 0.1f;
    // Without this a change of pace would add a second flight to the first.
    bee->stopActions(flightTag);
    bee->run(act::forever(act::moveBy(beeStepTime, {-50 * bgScale, 0})), flightTag);
}

void Level43::updateMonsterSpeed()
{
    for (Node* bee : bees())
        if (!effect::isBeaten(bee))
            flyBee(bee);
    for (Level43Obstacles* vine : vines)
        vine->updateFlowerSpeed(isSlowMotionActive);
}
