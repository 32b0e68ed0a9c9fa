/*
 * Builds the tug of war and puts it back to its start for each run. Every figure is kept as a node
 * with its base, the place it has while the rope is at the middle, and the pulls, falls and
 * rescues work out their targets from that base. init() has to create the figures before
 * resetPositions() can place them. A new run stops the tagged actions, returns the nodes to their
 * bases and sets the contest's counters to zero.
 */
#include "levels/Level68/Level68.h"

#include "actors/BeeMonster.h"
#include "actors/BirdFriend.h"
#include "actors/BirdMonster.h"
#include "actors/FriendYellowBird.h"
#include "actors/MonsterMouth.h"
#include "actors/SpiderFriend.h"

namespace {

constexpr Vec2 handPlace{0.2f, 0.6f};

// Turns round whatever scale the node has, so it comes after addFigure() has given the actor its
// size.
void mirror(Node* node)
{
    node->setScaleX(-node->scaleX());
}

}

bool Level68::init()
{
    if (!GVLevel::init())
        return false;
    options.pausesMusic = true;
    options.boostersFollowClock = true;
    // Has to come before resetPositions(), which goes through the figures that are made here.
    setupWorldDetails();
    resetPositions();
    return true;
}

void Level68::setupWorldDetails()
{
    setupBackgroundImage();
    setupBehindSprites();
    setupCharacterSprites();
    setupHandSprite();
    addForceBar();
}

void Level68::setupBackgroundImage()
{
    Sprite* background = addPicture(this, "Level68Background.png", 0, {0, 0}, 1, {0, 0});
    // Width and height are scaled apart, so the picture fills a window of any shape, at the cost
    // of its proportions.
    background->setScale(size().width / background->size().width, size().height / background->size().height);
}

void Level68::setupBehindSprites()
{
    const Vec2 base{0, 0.26f * size().height};
    Sprite* picture = addPicture(this, "rope1.png", 0, base, 1, {0, 0.5f});
    picture->setScale(size().width / picture->size().width);
    // The rope is a figure like the actors, so it moves with them by the same offset.
    rope = {picture, base};
}

void Level68::setupCharacterSprites()
{
    setupMonsters();
    setupFriends();
    setupPlants();
}

// Turns shares of the window into points once and keeps the result as the base: a share of 0.22 in
// a window 1000 wide gives 220. The base does not change afterwards; only the node moves.
Level68::Figure Level68::addFigure(CommonNode* actor, Vec2 place)
{
    const Vec2 base = at(place);
    actor->setupInitialScale(size().width);
    actor->setPosition(base);
    add(actor);
    return {actor, base};
}

void Level68::setupMonsters()
{
    BeeMonster* bee = BeeMonster::create();
    BirdMonster* redBird = BirdMonster::create(BirdMonster::red);
    BirdMonster* blueBird = BirdMonster::create(BirdMonster::blue);
    MonsterMouth* mouth = MonsterMouth::create();
    monsters = {
        addFigure(bee,      {0.7854f, 0.3f}),
        addFigure(redBird,  {0.925f,  0.3f}),
        addFigure(blueBird, {0.8738f, 0.3f}),
        addFigure(mouth,    {0.988f,  0.26f}),
    };
    bee->animateFlying();
    // Has no tag, so clearRun(), which stops actions by tag, lets it go on.
    bee->run(loop::bob(2, {0, 0.03f * size().height}));
    redBird->animateFlying();
    blueBird->animateFlying(0.4f, 0.8f);
    mouth->setHelmetVisibility(false);
    mouth->animateMouth();
    // Brains that the rope frees start from here, see checkForBrainDeployment().
    monsterMouth = mouth;
}

void Level68::setupFriends()
{
    FriendYellowBird* yellowBird = FriendYellowBird::create();
    SpiderFriend* spiderFriend = SpiderFriend::create(SpiderFriend::plain);
    BirdFriend* birdFriend = BirdFriend::create(BirdFriend::plain);
    GVTSide* player = GVTSide::create();
    heroes = {
        addFigure(yellowBird,   {0.0156f, 0.3f}),
        addFigure(spiderFriend, {0.0679f, 0.275f}),
        addFigure(birdFriend,   {0.127f,  0.26f}),
        addFigure(player,       {0.22f,   0.24f}),
    };
    mirror(yellowBird);
    yellowBird->animateRocking(0.3f, 1);
    spiderFriend->animateBounce();
    mirror(birdFriend);
    birdFriend->animateBobbingHead();
    player->run(act::sequence(act::wait(1), act::call([player] { player->animateTug(); })));
    spider = spiderFriend;
    hero = player;
}

/// They are out of step with each other.
void Level68::setupPlants()
{
    // The two last columns work independently: the first plant starts after 0.3 seconds, the
    // second at once and again after 0.5, the third at once only.
    constexpr struct { Vec2 place; float degrees; bool startsAtOnce; float startsAfter; } table[] = {
        {{0.418f, -0.1f},  -10, false, 0.3f},
        {{0.57f,  -0.1f},  20,  true,  0.5f},
        {{0.5f,   -0.05f}, 0,   true,  0},
    };
    for (const auto& row : table) {
        VenusMonster* plant = VenusMonster::create();
        plants.push_back(addFigure(plant, row.place));
        plant->setRotation(row.degrees);
        if (row.startsAtOnce)
            plant->animateHungry();
        if (row.startsAfter > 0)
            plant->run(act::sequence(act::wait(row.startsAfter), act::call([plant] { plant->animateHungry(); })));
    }
}

void Level68::setupHandSprite()
{
    // The figure that addFigure() returns is not kept, so neither the pulls nor resetPositions()
    // move the hand.
    hand = HandCommon::create();
    addFigure(hand, handPlace);
}

void Level68::addForceBar()
{
    forceBar = HealthBar::create(0.18f * size().width);
    forceBar->setPosition(0.5f * size().width, size().height - 0.5f * forceBar->boundingBox().height - 10);
    forceBar->setPercent(0);
    add(forceBar);
}

// What moves with the rope, and the rope itself. The plants are left out because they stay in the
// pit. The list is a copy, but its nodes are the real ones.
std::vector<Level68::Figure> Level68::pulledFigures() const
{
    std::vector<Figure> figures{rope};
    figures.insert(figures.end(), monsters.begin(), monsters.end());
    figures.insert(figures.end(), heroes.begin(), heroes.end());
    return figures;
}

// The run

void Level68::levelStart()
{
    GVLevel::levelStart();
    resetVariables();
    forceBar->setPercent(0);
    if (!hasStartBooster())
        hand->animateTap(2);
}

void Level68::clearRun()
{
    // Only the pull, jump and flight tags are stopped, so idle animations under other tags or none
    // run on. This must precede resetPositions(), or a move still under way would carry its figure
    // off again.
    for (const Figure& figure : pulledFigures())
        for (const int tag : {pullTag, jumpingTag, flightTag})
            figure.node->stopActions(tag);
    venusPlantsHungry();
    resetPositions();
}

void Level68::resetPositions()
{
    // The plants are included because a fall lowers them out of their places.
    for (const auto& figures : {pulledFigures(), plants})
        for (const auto& [node, base] : figures)
            node->setPosition(base);
}

void Level68::resetVariables()
{
    phase = Phase::free;
    // Makes update() skip its first step of the run.
    isFirstStep = true;
    ropeSteps = brainsReleased = boosterTally = 0;
    pullBalance = lastTapTime = 0;
    catchUpActive = false;
}

void Level68::levelWon()
{
    logLine("Numseconds: %f, tapCount: %i", inGameTopBar->currentTime, boosterTally);
    GVLevel::levelWon();
}
