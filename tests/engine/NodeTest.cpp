/*
 * Checks the node tree: drawing order, look-ups, bounding boxes, conversion of points, and what
 * happens when nodes enter or leave the stage. Most tests are tables of named cases whose expected
 * values can be worked out by hand. The later ones change the tree while it is being walked or
 * while its hooks run, and compare the story that the nodes tell with the one expected.
 */
#include "StageTest.h"

namespace engine {

namespace {

class NodeTest : public StageTest {
protected:
    static Node* named(const std::string& name, int tag = Node::noTag)
    {
        Node* node = Node::create();
        node->setName(name);
        node->setTag(tag);
        return node;
    }

    static std::string namesBelow(const Node* parent)
    {
        std::string names;
        for (const Node* child : parent->children())
            names += child->name();
        return names;
    }

    std::string story;                          ///< the test's nodes write into it as long as they live
};

TEST_F(NodeTest, ChildrenStandByZThenInTheOrderAdded)
{
    Node* parent = Node::create();
    Node* a = named("a");
    Node* b = named("b");
    Node* c = named("c");
    Node* d = named("d");
    parent->add(a);
    parent->add(b, 2);
    parent->add(c);
    parent->add(d, -1);

    // The cases build on each other, on one parent. With equal z the order of adding decides, not
    // that of arriving: b, added second, lands between a and c when it comes down to 0, and a
    // returns to its old place. c goes behind even d, which was added later. Adding a again makes
    // it the newest, so it moves behind b in the list.
    const struct {
        const char* change;
        std::function<void()> make;
        const char* order;
    } cases[] = {
        {"none", [] {}, "dacb"},
        {"a later one comes down to the others", [&] { b->setZ(0); }, "dabc"},
        {"one goes up and comes back", [&] { a->setZ(5); a->setZ(0); }, "dabc"},
        {"one goes behind", [&] { c->setZ(-1); }, "cdab"},
        {"one is added again", [&] { parent->add(a); }, "cdba"},
        {"one leaves", [&] { d->removeFromParent(); }, "cba"},
    };
    for (const auto& [change, make, order] : cases) {
        make();
        EXPECT_EQ(namesBelow(parent), order) << change;
    }
}

// back is found first although it was added later, because its z is lower. deep is a grandchild,
// so neither look-up nor removeChild(8) reaches it. removeChild(7) takes one of the twins, and
// front, which is no Layer, gives null when asked for as one.
TEST_F(NodeTest, ALookUpFindsTheFirstDirectChildInDrawingOrder)
{
    Node* parent = Node::create();
    Node* front = named("twin", 7);
    Node* back = named("twin", 7);
    parent->add(front, 1);
    parent->add(back, 0);
    back->add(named("deep", 8));

    EXPECT_EQ(parent->child(7), back);
    EXPECT_EQ(parent->child("twin"), back);
    EXPECT_EQ(parent->child(8), nullptr);
    EXPECT_EQ(parent->child("deep"), nullptr);
    parent->removeChild(8);
    parent->removeChild(7);
    EXPECT_EQ(parent->child(7), front);
    EXPECT_EQ(parent->child<Layer>(7), nullptr);
}

TEST_F(NodeTest, ABoxIsTheUprightRectangleAroundTheNode)
{
    struct Place {
        Size size;
        Vec2 anchor;
        Vec2 scale{1, 1};
        float degrees = 0;
        bool byCorner = false;
    };
    // The node stands at (100, 50). By its middle, 100 - 0.5 * 40 gives x 80. A quarter turn
    // clockwise points the width of 40 downwards, so y runs from 10 to 50. 765 degrees are two
    // full turns and 45, with half a diagonal of 14.142. By its corner and doubled, it grows from
    // x 100 to 140 about its anchor at 120, and so covers 80 to 160.
    const struct {
        const char* name;
        Place place;
        Rect box;
    } cases[] = {
        {"plain", {{40, 20}, {0, 0}}, {100, 50, 40, 20}},
        {"by its middle", {{40, 20}, {0.5f, 0.5f}}, {80, 40, 40, 20}},
        {"by a point outside", {{40, 20}, {-0.5f, 2}}, {120, 10, 40, 20}},
        {"scaled", {{40, 20}, {0.5f, 0}, {2, 3}}, {60, 50, 80, 60}},
        {"mirrored", {{40, 20}, {0, 0}, {-1, 1}}, {60, 50, 40, 20}},
        {"a quarter turn clockwise", {{40, 20}, {0, 0}, {1, 1}, 90}, {100, 10, 20, 40}},
        {"an eighth turn", {{20, 20}, {0.5f, 0.5f}, {1, 1}, 765}, {100 - 14.142f, 50 - 14.142f, 28.284f, 28.284f}},
        {"without a size", {{}, {0.5f, 0.5f}, {2, 2}, 30}, {100, 50, 0, 0}},
        {"by its corner", {{40, 20}, {0.5f, 0.5f}, {1, 1}, 0, true}, {100, 50, 40, 20}},
        {"by its corner, scaled about its anchor", {{40, 20}, {0.5f, 0.5f}, {2, 2}, 0, true}, {80, 40, 80, 40}},
    };
    for (const auto& [name, place, box] : cases) {
        Node* node = Node::create();
        node->setPosition(100, 50);
        node->setSize(place.size);
        node->setAnchor(place.anchor);
        node->setScale(place.scale.x, place.scale.y);
        node->setRotation(place.degrees);
        node->setPlacedByCorner(place.byCorner);
        // Set in all cases, though no expected box allows for it: it must not change the result.
        node->setFlipTurn(40);
        const Rect found = node->boundingBox();
        EXPECT_NEAR(found.x, box.x, 0.001f) << name;
        EXPECT_NEAR(found.y, box.y, 0.001f) << name;
        EXPECT_NEAR(found.width, box.width, 0.001f) << name;
        EXPECT_NEAR(found.height, box.height, 0.001f) << name;
    }
}

// Levels compare sizes and places for equality, and divide by them.
TEST_F(NodeTest, ABoxThatIsNotTurnedIsExactWhereverItStands)
{
    Layer* layer = Layer::create();
    layer->setPosition(0.1f, 3333.3f);
    // Compared for equality on purpose: a height taken as the difference of two floats near 3333.3
    // could lose its last digits.
    EXPECT_EQ(layer->boundingBox(), Rect(Vec2{0.1f, 3333.3f}, stage().windowSize()));
}

TEST_F(NodeTest, TouchingRectanglesMeet)
{
    const Rect box{10, 10, 20, 20};
    const struct {
        const char* name;
        Rect other;
        bool meets;
    } cases[] = {
        {"over a corner", {25, 25, 20, 20}, true},
        {"along an edge", {30, 10, 5, 5}, true},
        {"at a corner", {0, 0, 10, 10}, true},
        {"a point on the border", {30, 20, 0, 0}, true},
        {"a point inside", {15, 15, 0, 0}, true},
        {"around it", {0, 0, 100, 100}, true},
        {"beside it", {30.01f, 10, 5, 5}, false},
        {"above it", {10, 31, 5, 5}, false},
    };
    for (const auto& [name, other, meets] : cases) {
        EXPECT_EQ(box.intersects(other), meets) << name;
        EXPECT_EQ(other.intersects(box), meets) << name;
    }
    EXPECT_TRUE(box.contains({30, 10}));
    EXPECT_FALSE(box.contains({30.01f, 10}));
}

TEST_F(NodeTest, APointFindsItsWayToTheWorldAndBack)
{
    Node* outer = Node::create();
    Node* inner = Node::create();
    outer->add(inner);
    outer->setPosition(100, 0);
    outer->setRotation(90);
    inner->setPosition(10, 0);
    inner->setScale(2, -1);
    inner->setSkew({10, 0});

    // The scale makes 5 into 10, and inner's position adds 10. Outer's quarter turn takes (20, 0)
    // to (0, -20), and its position gives (100, -20). The skew has no effect at y 0, so the way
    // back is tried with (3, 4).
    const Vec2 world = inner->pointToWorld({5, 0});
    EXPECT_NEAR(world.x, 100, 0.001f);
    EXPECT_NEAR(world.y, -20, 0.001f);
    const Vec2 back = inner->pointFromWorld(inner->pointToWorld({3, 4}));
    EXPECT_NEAR(back.x, 3, 0.001f);
    EXPECT_NEAR(back.y, 4, 0.001f);
}

TEST_F(NodeTest, AParentThatDiesLeavesAKeptChildAlone)
{
    Kept<Node> screen = named("screen");
    showScene()->add(screen);
    steps(1);
    // Another scene takes the place of the one that holds screen; from here on Kept alone keeps
    // screen alive.
    showScene();
    steps(1);
    EXPECT_EQ(screen->parent(), nullptr);
    EXPECT_FALSE(screen->isOnStage());
    EXPECT_EQ(screen->boundingBox(), Rect());

    stage().scene()->add(screen);
    EXPECT_TRUE(screen->isOnStage());
}

TEST_F(NodeTest, EnteringTheStageEndsAllPausesBelow)
{
    Scene* scene = Scene::create();
    Node* child = Node::create();
    Node* grandchild = Node::create();
    scene->add(child);
    child->add(grandchild);
    child->pause();
    grandchild->pause();
    stage().show(scene);
    EXPECT_FALSE(child->isPaused());
    EXPECT_FALSE(grandchild->isPaused());

    // A pause marks the node itself and not its children. Leaving and entering again ends it, just
    // as the first entrance did.
    child->pause();
    EXPECT_FALSE(grandchild->isPaused());
    child->removeFromParent();
    scene->add(child);
    EXPECT_FALSE(child->isPaused());
}

/// Tells when it enters and leaves, and then does what the test wants.
class Visitor : public Node {
public:
    static Visitor* create(const std::string& name, std::string& story) { return make<Visitor>(name, story); }
    bool init(const std::string& name, std::string& told)
    {
        setName(name);
        // Only a pointer is kept, so the string has to outlive the visitor.
        story = &told;
        return true;
    }
    std::function<void()> atEnter;
    std::function<void()> atExit;

protected:
    void onEnter() override
    {
        *story += "+" + name();
        // The hook is emptied before it runs, so it acts once even if it makes this node enter
        // again.
        if (atEnter)
            std::exchange(atEnter, nullptr)();
    }
    void onExit() override
    {
        *story += "-" + name();
        if (atExit)
            std::exchange(atExit, nullptr)();
    }

private:
    std::string* story = nullptr;
};

TEST_F(NodeTest, HooksMayTakeNodesAwayAndPutThemElsewhere)
{
    struct Family {
        Scene* scene;
        Node* shelf;                            ///< also on stage
        Visitor* parent;
        Visitor* first;
        Visitor* second;
    };
    // Children enter before their parent but leave after it: "+a+b+p", then "-p-a-b". Who is taken
    // away before entering tells nothing, so "+a-a" is the whole story when a removes p. If p
    // moves or comes back in its own exit hook, the story has "-p+p" and the children, still on
    // stage, notice nothing.
    const struct {
        const char* name;
        std::function<void(const Family&)> prepare;
        const char* story;                      ///< of an entrance and a removal
        const char* left;                       ///< who is on stage in the end
    } cases[] = {
        {"nothing special", [](const Family&) {}, "+a+b+p-p-a-b", ""},
        {"one removes itself as it enters",
         [](const Family& f) { f.first->atEnter = [=] { f.first->removeFromParent(); }; }, "+a-a+b+p-p-b", ""},
        {"one removes the next",
         [](const Family& f) { f.first->atEnter = [=] { f.second->removeFromParent(); }; }, "+a+p-p-a", ""},
        {"one removes its parent, which hasn't entered yet",
         [](const Family& f) { f.first->atEnter = [=] { f.parent->removeFromParent(); }; }, "+a-a", ""},
        {"one adds its parent again, which hasn't entered yet",
         [](const Family& f) { f.first->atEnter = [=] { f.scene->add(f.parent); }; }, "+a-a+a+b+p-p-a-b", ""},
        {"one removes itself as it leaves",
         [](const Family& f) { f.parent->atExit = [=] { f.parent->removeFromParent(); }; }, "+a+b+p-p-a-b", ""},
        {"one moves itself elsewhere as it leaves",
         [](const Family& f) { f.parent->atExit = [=] { f.shelf->add(f.parent); }; }, "+a+b+p-p+p", "abp"},
        {"one comes back as it leaves",
         [](const Family& f) { f.parent->atExit = [=] { f.scene->add(f.parent); }; }, "+a+b+p-p+p", "abp"},
        {"a child moves elsewhere as its parent leaves",
         [](const Family& f) { f.parent->atExit = [=] { f.shelf->add(f.second); }; }, "+a+b+p-p-b+b-a", "b"},
    };
    for (const auto& [name, prepare, expected, left] : cases) {
        const Family family{Scene::create(), Node::create(), Visitor::create("p", story), Visitor::create("a", story),
                            Visitor::create("b", story)};
        family.parent->add(family.first);
        family.parent->add(family.second);
        family.scene->add(family.shelf);
        stage().show(family.scene);
        // Visitors that the last case left on stage may have told of their leaving when the new
        // scene came.
        story.clear();
        prepare(family);
        family.scene->add(family.parent);
        family.parent->removeFromParent();
        EXPECT_EQ(story, expected) << name;

        std::string onStage;
        for (const Visitor* visitor : {family.first, family.second, family.parent}) {
            const Node* root = visitor;
            while (root->parent())
                root = root->parent();
            // isOnStage() has to agree with the tree itself, whatever the hooks did to it.
            EXPECT_EQ(visitor->isOnStage(), root == family.scene) << name;
            if (visitor->isOnStage())
                onStage += visitor->name();
        }
        EXPECT_EQ(onStage, left) << name;
        // Comes after the last use of the visitors, which are held here by plain pointers.
        steps(1);
    }
}

TEST_F(NodeTest, AllChildrenMayGoWhileTheyAreWalked)
{
    Scene* scene = showScene();
    for (int i = 0; i < 3; ++i)
        scene->add(named("x"));
    // The first pass already empties the scene, yet the loop goes on, so neither its list nor the
    // child at hand may vanish with the removal.
    for (Node* child : scene->children()) {
        scene->removeChildren();
        EXPECT_EQ(child->parent(), nullptr);
    }
    EXPECT_EQ(scene->childCount(), 0u);
}

}

}
