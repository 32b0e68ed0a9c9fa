/*
 * Checks when two nodes, or a node and a point, count as touching. Each test lays squares of known
 * place and size in a scene and asks the shared CollisionDetector, either directly or through
 * collide(), which passes the full bounding boxes along. The cases keep the test by boxes and the
 * test by what is drawn apart, and also look at what a test does to the nodes it was given.
 */
#include "CollisionDetector.h"
#include "FullBoundingBox.h"
#include "GameTest.h"

namespace {

class CollisionTest : public GameTest {
protected:
    // The scene is made by its member initializer, which runs before this body, so it exists when
    // it is shown.
    CollisionTest() { stage().show(scene); }
    // The detector is shared by the whole program, so it is dropped after each test, before the
    // base fixture goes.
    ~CollisionTest() override { CollisionDetector::destroyInstance(); }

    /// A plain square by its lower-left corner.
    static Sprite* square(Node* parent, Vec2 place, float side = 100)
    {
        Sprite* sprite = Sprite::create();
        sprite->setAnchor(0, 0);
        sprite->setPart({0, 0, side, side});
        sprite->setPosition(place);
        parent->add(sprite);
        return sprite;
    }

    bool collide(Node* a, Node* b) { return detector->ifNodesCollide(a, b, fullBoundingBox(a), fullBoundingBox(b)); }

    Scene* scene = Scene::create();
    CollisionDetector* detector = CollisionDetector::getInstance();
};

TEST_F(CollisionTest, PicturesTouchWhereBothShow)
{
    // The turned case is centred at (265, 260) with half a diagonal of 70.7. Its box starts at
    // (194.3, 189.3) and so overlaps the still square, which ends at (200, 200). That corner is 65
    // + 60 = 125 from the centre along the axes, more than 70.7, so the pictures stay apart.
    const struct { Vec2 place; float degrees; bool boxesMeet, touch; } cases[] = {
        {{150, 150}, 0, true, true},
        {{300, 300}, 0, false, false},
        {{200, 100}, 0, true, false},           // edge to edge
        {{200, 130}, 45, true, false},          // only the turned one's box reaches the other
        {{-50, -50}, 0, false, false},
    };
    Sprite* still = square(scene, {100, 100});
    for (const auto& [place, degrees, boxesMeet, touch] : cases) {
        Sprite* other = square(scene, place);
        // Turned about its middle, the square needs the position of its middle; the others are
        // placed by their lower left corner.
        if (degrees) {
            other->setAnchor(0.5f, 0.5f);
            other->setPosition(place + Vec2{65, 130});
            other->setRotation(degrees);
        }
        // With false the answer follows the boxes alone, and a shared edge is enough; without it
        // the pictures have to overlap.
        EXPECT_EQ(detector->collidesWithNode(still, other, false), boxesMeet) << place.x;
        EXPECT_EQ(detector->collidesWithNode(still, other), touch) << place.x;
        EXPECT_EQ(collide(still, other), touch) << place.x;
        other->removeFromParent();
    }
}

TEST_F(CollisionTest, ARigTouchesWithAllItsParts)
{
    Node* rig = Node::create();
    rig->setPosition(400, 100);
    scene->add(rig);
    Node* arm = Node::create();
    rig->add(arm);
    // In the scene this is at (400 - 250, 100 + 50) = (150, 150), though rig and arm have no size
    // themselves. Black counts as showing here.
    square(arm, {-250, 50})->setColor(black);
    EXPECT_TRUE(collide(square(scene, {100, 100}), rig));
}

TEST_F(CollisionTest, WhatShowsFaintlyDoesNotCount)
{
    // The two ways of asking differ in strictness: at 252 collide() still finds a touch, while
    // collidesWithNode() does not.
    const struct { uint8_t opacity; bool touches, touchesStrictly; } cases[] = {{255, true, true}, {252, true, false}, {240, false, false}};
    Sprite* still = square(scene, {100, 100});
    Sprite* faint = square(scene, {150, 150});
    for (const auto& [opacity, touches, touchesStrictly] : cases) {
        faint->setOpacity(opacity);
        // The plus turns the uint8_t into an int, so that a failure prints a number and not a
        // character.
        EXPECT_EQ(collide(still, faint), touches) << +opacity;
        EXPECT_EQ(detector->collidesWithNode(still, faint), touchesStrictly) << +opacity;
    }
}

TEST_F(CollisionTest, AScaledParentMovesANodeButDoesNotEnlargeIt)
{
    Node* parent = Node::create();
    parent->setScale(2);
    scene->add(parent);
    Sprite* inside = square(parent, {100, 100});
    // The inside square starts at (200, 200) in the scene and is tested with its own side of 100,
    // up to 300. The square at 250 therefore meets it and the one at 350 does not, although with
    // the parent's scale it would reach 400.
    EXPECT_TRUE(collide(square(scene, {250, 250}), inside));
    EXPECT_FALSE(collide(square(scene, {350, 350}), inside));
    EXPECT_EQ(inside->position(), (Vec2{100, 100}));
}

TEST_F(CollisionTest, ATestLeavesTheStandardLook)
{
    Sprite* one = square(scene, {100, 100});
    Sprite* other = square(scene, {120, 120});
    Sprite* part = square(other, {0, 0});
    one->setShader(make<Shader>("", ""));
    part->setShader(make<Shader>("", ""));
    part->setBlend(Blend::add);
    collide(one, other);
    // Only the node that was handed in loses its shader. Its child loses the blend but keeps the
    // shader.
    EXPECT_EQ(one->shader(), nullptr);
    EXPECT_EQ(part->blend(), Blend::normal);
    EXPECT_NE(part->shader(), nullptr) << "a part keeps its own";
}

TEST_F(CollisionTest, APointHitsWhatShowsRedThere)
{
    const Size window = stage().windowSize();
    // Larger than the window, from -50 on, so that the points outside that are tried below miss
    // because of the window's edge and not the sprite's.
    Sprite* sprite = square(scene, {-50, -50}, window.width + 100);
    EXPECT_TRUE(detector->collidesWithPoint(sprite, {10, 10}));
    EXPECT_FALSE(detector->collidesWithPoint(sprite, {-10, 10}));
    EXPECT_FALSE(detector->collidesWithPoint(sprite, {10, window.height + 10}));
    // Without red the same point no longer hits.
    sprite->setColor({0, 255, 255});
    EXPECT_FALSE(detector->collidesWithPoint(sprite, {10, 10}));
}

TEST_F(CollisionTest, TheFullBoxTakesInHiddenAndScaledParts)
{
    Sprite* body = square(scene, {100, 100});
    EXPECT_EQ(fullBoundingBox(body), (Rect{100, 100, 100, 100}));
    Sprite* part = square(body, {-40, 0});
    part->setVisible(false);
    part->setScale(2);
    // The hidden part starts at 100 - 40 = 60 and is 200 wide at scale 2, so it covers 60 to 260
    // and 100 to 300, which takes in the body.
    EXPECT_EQ(fullBoundingBox(body), (Rect{60, 100, 200, 200}));
}

}
