/*
 * Sets up a wheel ride as a physics world with a scene of nodes on top, and copies the wheel's
 * body onto its nodes after each physics step. buildWorld makes both halves afresh for each run
 * and resets what the last run left behind. Physics counts in metres and nodes in points, 32 to a
 * metre, so places pass through toMetres or toPoints on their way across. Bodies carry a pointer
 * to their node, which is how a polygon finds the size it is given in shares of.
 */
#include "levels/Level25/Level25.h"

#include "GVSingleton.h"
#include "levels/shared/Backdrop.h"

namespace {

constexpr int backgroundZ = 1, signZ = 4, caveZ = 6, wheelZ = 9;
constexpr float gravity = -24.8f;
constexpr float friction = 0.5f;

}

bool Level25::init()
{
    if (!GVLevel::init())
        return false;
    logLine("device pixel ration is: %f", size().width / 1136);
    logLine("device height pixel ratio is: %f", size().height / 640);
    // Measured before the world is built, because the signs stand at the road's height.
    roadSize = GVSingleton::createCenteredSprite(roadPicture)->size();
    buildWorld();
    return true;
}

void Level25::buildWorld()
{
    jumpCount = 0;
    canJump = true;
    landingDelay = fullLandingDelay;
    // A node of the old course would be gone by now.
    hitObstacle = nullptr;
    obstacleHintPending = true;
    shieldBounced = shieldSaved = false;
    every(3, &Level25::backUpSafePlace);

    worldLayer = Layer::create();
    worldLayer->setAnchor(0, 0);
    add(worldLayer);
    // Replacing the world destroys the old one with its bodies, so wheelBody and caveWall have to
    // be set again below.
    world = std::make_unique<b2World>(b2Vec2{0, gravity});
    // A force on a body now acts in later steps too, until ClearForces is called; impulses are not
    // affected.
    world->SetAutoClearForces(false);

    addTracks();
    addBackground();
    // Comes before the cave, whose camera needs the target made here.
    addMoxWheel();
    addCaveExit();
    markStartAndEnd();
    addStartAndTopEdges();
}

void Level25::addBackground()
{
    Backdrop* wall = Backdrop::create("Level31Background.png", Backdrop::mirrored);
    wall->fitWidth();
    wall->alignLeft();
    wall->alignBottom();
    worldLayer->add(wall, backgroundZ);
}

void Level25::addMoxWheel()
{
    wheel = GVSingleton::createCenteredSprite("moxWheeler_Wheel.png");
    const Size picture = wheel->size();
    const float wheelScale = 0.22f * size().height / picture.height;
    // Two wheel widths in from the left. With a picture of 200 by 200 and a scale of 0.5 that is
    // (200, 72.5), 22.5 points of air under the wheel.
    const Vec2 start = Vec2{2 * picture.width, 0.725f * picture.height} * wheelScale;
    wheel->setScale(wheelScale);
    wheel->setPosition(start);
    wheelGlow = addPicture(wheel, "moxWheeler_WheelGlow.png", 0, {picture.width / 2, picture.height / 2});
    wheelGlow->setOpacity(128);
    wheelGlow->setVisible(false);

    ride = addPicture(worldLayer, "moxWheeler_Ride.png", wheelZ, start, 0.21f * size().height / picture.height);
    ride->setTag(rideTag);
    worldLayer->add(wheel, wheelZ, wheelTag);

    hero = rider = GVTSide::create();
    // The rider is the ride's child and takes on its scale, so he is fitted to the height of its
    // unscaled picture.
    rider->setScale(ride->size().height / fullBoundingBox(rider).height);
    rider->setPosition(0.45f * ride->size().width, 0.35f * ride->size().height);
    rider->showHelmet();
    ride->add(rider, -1, riderTag);

    b2BodyDef body;
    body.type = b2_dynamicBody;
    body.position = toMetres(start);
    // Keeps the wheel in the simulation even when it has come to rest.
    body.allowSleep = false;
    // Cast to Node first, because nodeOf reads the pointer back as a Node.
    body.userData.pointer = reinterpret_cast<uintptr_t>(static_cast<Node*>(wheel));
    wheelBody = world->CreateBody(&body);
    b2CircleShape circle;
    circle.m_radius = 0.5f * picture.width * wheelScale / pointsPerMetre;
    b2FixtureDef fixture;
    fixture.shape = &circle;
    fixture.density = 0.125f;
    fixture.friction = friction;
    fixture.restitution = 0.2f;
    wheelBody->CreateFixture(&fixture);
    // Gives a respawn a place before the first backup.
    safePlace = wheelBody->GetPosition();

    cameraTarget = Node::create();
    cameraTarget->setPosition(0.5f * size().width, 0);
    worldLayer->add(cameraTarget);
}

void Level25::addCaveExit()
{
    cave = addPicture(worldLayer, "Level25-Cave.png", caveZ, endPoint);
    // addPolygon reads the node's scaled size, so this must come before the body gets its shapes.
    cave->setScale(size().height / cave->size().height);
    cave->setTag(caveTag);
    b2Body* body = addStaticBody(endPoint, cave);
    addPolygon(body, {{-0.14f, -0.5f}, {-0.5f, -0.18f}, {-0.05f, -0.18f}});
    caveWall = addPolygon(body, {{-0.05f, -0.18f}, {-0.05f, 0.5f}, {0, 0.5f}, {0, -0.5f}});
    // The camera stops a quarter of the cave's width past its middle.
    worldLayer->run(act::follow(cameraTarget, {0, 0, endPoint.x + 0.25f * cave->size().width, size().height}));
}

void Level25::markStartAndEnd()
{
    const auto addSign = [this](const std::string& picture, float windows) {
        Sprite* sign = addPicture(worldLayer, picture, signZ, {windows * size().width, roadSize.height}, 1, {0, 0});
        // A tenth of the window's height, whatever the picture's size.
        sign->setScale(0.1f * size().height / sign->size().height);
        return sign;
    };
    addSign("Level25-GoMox.png", 0.25f);
    Sprite* arrow = addSign("Level25-Arrow.png", backgroundScreens - 0.825f);
    const auto [width, height] = arrow->size();
    // Laid out in the arrow's own units, as its child: on an arrow 200 wide the text ends at 160
    // and is 138 wide.
    Sprite* text = addPicture(arrow, "Level25-ExitText.png", 0, {0.8f * width, 0.925f * height}, 1, {1, 1});
    text->setScale(0.69f * width / text->size().width);
}

void Level25::addStartAndTopEdges()
{
    const auto addEdge = [this](Vec2 from, Vec2 to) {
        b2EdgeShape edge;
        edge.SetTwoSided(toMetres(from), toMetres(to));
        // The body sits at the origin, so the edge's own coordinates are those of the world.
        addStaticBody({0, 0})->CreateFixture(&edge, 0);
    };
    const auto [width, height] = size();
    addEdge({0, height}, {endPoint.x + width * pointsPerMetre, height});
    addEdge({0, 0}, {0, height});
}

b2Body* Level25::addStaticBody(Vec2 place, Node* node)
{
    b2BodyDef body;
    body.position = toMetres(place);
    // Without a node this stores null, so nodeOf gives null for the edges.
    body.userData.pointer = reinterpret_cast<uintptr_t>(node);
    if (node)
        node->setPosition(place);
    return world->CreateBody(&body);
}

b2Fixture* Level25::addPolygon(b2Body* body, std::initializer_list<Vec2> corners)
{
    // The body must have a node here. In a box of 640 by 640, the corner (-0.5, -0.18) becomes
    // (-320, -115.2) points, or (-10, -3.6) metres.
    const Size box = nodeOf(body)->size() * nodeOf(body)->scale();
    std::vector<b2Vec2> vertices;
    for (const Vec2 corner : corners)
        vertices.push_back(toMetres({corner.x * box.width, corner.y * box.height}));
    b2PolygonShape polygon;
    // Box2D builds the convex hull of the corners and takes at most 8. CreateFixture copies the
    // shape, so it may be a local.
    polygon.Set(vertices.data(), static_cast<int>(vertices.size()));
    b2FixtureDef fixture;
    fixture.shape = &polygon;
    fixture.friction = friction;
    return body->CreateFixture(&fixture);
}

/// One step of the physics. Only the wheel's body ever moves.
void Level25::syncWorld()
{
    // The step is fixed at a sixtieth of a second, however long the frame took.
    world->Step(1.0f / 60, 8, 8);
    wheel->setPosition(toPoints(wheelBody->GetPosition()));
    // Box2D turns anticlockwise in radians, nodes clockwise in degrees: a quarter turn to the left
    // becomes -90. The ride gets the position alone and so stays upright.
    wheel->setRotation(-toDegrees(wheelBody->GetAngle()));
    ride->setPosition(wheel->position());
    // Half a window ahead, less half a wheel picture, which keeps the wheel near the left edge
    // while the camera is free to follow.
    cameraTarget->setX(wheel->position().x + 0.5f * size().width - 0.5f * wheel->size().width);
}

// The run

void Level25::levelSetup()
{
    GVLevel::levelSetup();
    // Puts the nodes where the body is before the run begins.
    syncWorld();
}

/// Without a click.
void Level25::levelTutorialViewPlayButtonClicked()
{
    startRun();
    enableStartBooster();
}

void Level25::levelStart()
{
    GVLevel::levelStart();
    obstacleHintPending = !hasStartBooster();
}

void Level25::clearRun()
{
    // The camera's follow action runs on this layer and goes with it; buildWorld then points the
    // members at new nodes.
    worldLayer->removeFromParent();
    buildWorld();
}

void Level25::gameLostScreenRestartButtonClicked()
{
    GVLevel::gameLostScreenRestartButtonClicked();
    const auto [width, height] = wheel->size() * wheel->scale();
    // SetTransform moves the body but leaves its velocity as it is. The wheel's lower edge is now
    // at 0, lower than at the start in addMoxWheel.
    wheelBody->SetTransform(toMetres({2 * width, 0.5f * height}), 0);
}
