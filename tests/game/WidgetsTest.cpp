/*
 * Covers the small building blocks of the screens: panels, rows, level tiles, the loader and
 * buttons. Nodes are put into a scene, the driver taps or lets steps pass, and the outcome is read
 * from positions, texts and numbers of children. place() gives a node's box as x, y, width and
 * height, which is how the layouts are compared.
 */
#include "CustomSprites/GVButton.h"
#include "CustomSprites/GVLevelButton.h"
#include "CustomSprites/GVLoader.h"
#include "CustomSprites/GVSpriteContainerView.h"
#include "DownloadedResources.h"
#include "ScreenTest.h"
#include "actors/BrainsCommon.h"
#include "actors/HandCommon.h"

namespace {

class WidgetsTest : public ScreenTest {
protected:
    /// Counts the touches that it takes.
    class Panel : public GVCustomSprite {
    public:
        bool onTouchBegan(const Touch& touch) override
        {
            // The base class's answer is added as 0 or 1, and false is returned whatever it was.
            taken += GVCustomSprite::onTouchBegan(touch);
            return false;
        }
        int taken = 0;
    };
};

TEST_F(WidgetsTest, APanelTakesTouchesUpToItsBorderWhileItShows)
{
    auto* panel = make<Panel>();
    panel->setAnchor(0, 0);
    panel->setSize({50, 20});
    panel->setScale(2);
    panel->setPosition(100, 100);
    scene->add(panel);
    panel->addTouchListener();
    panel->addTouchListener();
    driver.steps(1);
    // At scale 2 the panel covers 100 to 200 by 100 to 140. The first two points are its corners
    // and count, the others lie one unit outside. The sum of 2 also shows that the listener, added
    // twice, hears a tap once.
    for (const Vec2 point : {Vec2{100, 100}, Vec2{200, 140}, Vec2{99, 100}, Vec2{201, 140}})
        driver.tap(point);
    EXPECT_EQ(panel->taken, 2);
    panel->hide();
    driver.tap(Vec2{150, 120});
    panel->show();
    panel->removeTouchListener();
    panel->removeTouchListener();
    driver.tap(Vec2{150, 120});
    EXPECT_EQ(panel->taken, 2);
}

TEST_F(WidgetsTest, APanelOutlivesItsSceneAndHearsInTheNext)
{
    // This reference keeps the panel alive when its scene is replaced; the listener needs no
    // second registration.
    const Kept<Panel> panel = make<Panel>();
    panel->setSize({100, 100});
    panel->addToParent(scene);
    panel->addTouchListener();
    driver.steps(1);
    scene = Scene::create();
    stage().show(scene);
    driver.steps(1);
    panel->addToParent(scene, 3);
    EXPECT_EQ(panel->z(), 3);
    driver.tap(Vec2{10, 10});
    EXPECT_EQ(panel->taken, 1);
}

TEST_F(WidgetsTest, ThereIsOneRoundedBackgroundOfThePresentSize)
{
    auto* panel = GVCustomSprite::create();
    panel->addRoundedCornerBlackBackground();
    panel->setOpacityBackgroundBlack(80);
    EXPECT_EQ(panel->childCount(), 0u);
    panel->hasRoundedBackground = true;
    // The second size must replace the first background, not add another.
    for (const Size size : {Size{200, 40}, Size{300, 60}}) {
        panel->setSize(size);
        panel->addRoundedCornerBlackBackground();
        EXPECT_EQ(panel->childCount(), 1u);
        EXPECT_EQ(panel->backgroundBlack->size(), size);
    }
    panel->setOpacityBackgroundBlack(80.9f);
    EXPECT_EQ(panel->backgroundBlack->opacity(), 80);
}

TEST_F(WidgetsTest, TheDownloadedResourcesAreSearchedFirstAndOnce)
{
    GVCustomSprite::create();
    GVButton::create(ButtonTitle);
    const auto& folders = files().searchFolders();
    EXPECT_EQ(folders.front(), downloadedResourcesFolder());
    EXPECT_EQ(std::count(folders.begin(), folders.end(), downloadedResourcesFolder()), 1);
}

TEST_F(WidgetsTest, ARowStretchesItsItemsToSquaresWithEqualGaps)
{
    // An item is a square of 0.7 of the row's height: 42 for 60. Five take 210 of 300, and the
    // other 90 make six gaps of 15, so the second starts at 15 + 42 + 15 = 72. Two squares of 35
    // do not fit into 40: the gap is (40 - 70) / 3 = -10 and they overlap.
    const struct { Size row; std::vector<std::string> places; } cases[] = {
        {{300, 60}, {"15 9 42 42", "72 9 42 42", "129 9 42 42", "186 9 42 42", "243 9 42 42"}},
        {{200, 50}, {"82.5 7.5 35 35"}},
        {{40, 50}, {"-10 7.5 35 35", "15 7.5 35 35"}},
    };
    for (const auto& [size, places] : cases) {
        auto* row = GVSpriteContainerView::createWithRect({{}, size});
        row->updateFrames();
        for (size_t i = 0; i < places.size(); ++i) {
            Sprite* item = Sprite::create();
            item->setAnchor(0, 0);
            item->setPart({0, 0, 100, 50});
            item->setScale(1 + i);
            row->addItem(item);
        }
        // Read after the last item is in, as the gaps depend on their number. Child 0 is the
        // background.
        for (size_t i = 0; i < places.size(); ++i)
            EXPECT_EQ(place(row->children()[i + 1]), places[i]);
    }
}

TEST_F(WidgetsTest, ALevelTileShowsItsLockOrItsBestTime)
{
    GVStorage::updateNewTimeForLevel(75, 7);
    auto* tile = GVLevelButton::createWithRectAndLevel({0, 0, 200, 150}, 7);
    scene->add(tile);
    driver.steps(1);
    EXPECT_EQ(place(tile->children().front()), "0 0 200 150");
    EXPECT_FALSE(shows("Level 7 00 : 01 : 15"));
    GVStorage::setLevelLock(7, false);
    tile->refreshLockStatus();
    EXPECT_TRUE(shows("Level 7 00 : 01 : 15"));
}

TEST_F(WidgetsTest, ALoaderCoversTheWindowUntilItIsHidden)
{
    stage().setWindowSize({1024, 768});
    auto* loader = GVLoader::createForParent(scene);
    driver.steps(2);
    EXPECT_EQ(place(loader), "0 0 1024 768");
    const Node* popup = loader->children().front();
    // The popup's side is 0.35 of the height of 768, 268.8, and it is centred: (1024 - 268.8) / 2
    // = 377.6.
    EXPECT_EQ(place(popup), "377.6 249.6 268.8 268.8");
    const std::pair<double, double> parts[] = {{134.4, -6}, {215.04, 6}, {215.04, 0}};
    for (int i = 0; i < 3; ++i) {
        const Node* part = popup->children()[i];
        EXPECT_NEAR(part->size().height * part->scale(), parts[i].first, 1e-3);
        EXPECT_NEAR(part->rotation(), parts[i].second, 1e-3);
    }
    loader->hide();
    EXPECT_EQ(scene->childCount(), 0u);
}

TEST_F(WidgetsTest, NothingNeedsItsPictures)
{
    // Without folders no picture can be found, so the animations below run on nodes without one.
    files().setSearchFolders({});
    auto* button = GVButton::createMenuButton({0, 0, 300, 100}, "Play", "missing.png", true);
    button->showLoading();
    auto* brain = BrainsCommon::create();
    auto* hand = HandCommon::create();
    for (Node* node : {static_cast<Node*>(button), static_cast<Node*>(brain), static_cast<Node*>(hand)})
        scene->add(node);
    brain->animateBrainIdle();
    brain->animateBrainTap();
    hand->animateTap(0);
    auto* loader = GVLoader::createForParent(scene);
    driver.wait(1);
    loader->hide();
    EXPECT_FALSE(hand->isVisible());
}

}
