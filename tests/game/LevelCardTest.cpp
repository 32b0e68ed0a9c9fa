/*
 * Checks the card shown before a level: picking boosters, Play and Home, the back key, and what
 * the card tells its delegate. The fixture is that delegate and writes each call as a short text
 * into the list that listen() also fills with shop requests, so one list shows the reports in
 * their order. A test acts, then compares taken(), which empties the list for the next check. The
 * card comes from getInstance() and moves from scene to scene, while map stays null until
 * something asks for the map scene.
 */
#include "CustomSprites/GVLevelTutorialView.h"
#include "GVSingleton.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "SceneTable.h"
#include "platform/desktop/Screen.h"

namespace {

constexpr int stoneJump = 2;                    // offers rocket, shield and potion
constexpr int eightPictures = 20;
constexpr int pictureTag = 56782;

class LevelCardTest : public GameTest, public GVLevelTutorialViewDelegate {
protected:
    LevelCardTest()
    {
        GVStorage::initialize();
        // Remembers the scene it makes, so a null map proves that nobody went there.
        sceneTable().map = [this] { return map = Scene::create(); };
        // The current level has to be set before openLevel(), because the card fills itself from
        // it.
        GVSingleton::getInstance()->setCurrentLevelId(stoneJump);
        openLevel();
        listen("ShowIAP", "itemID");
    }

    /// As a level does it, on a scene of its own.
    void openLevel()
    {
        Scene* level = Scene::create();
        stage().show(level);
        attachTo(level, this);
        card->fillForCurrentLevel();
        card->showPlayButton();
        card->backgroundFadeOut();
        card->stopAnimateLoading();
        card->show();
        driver.wait(0.3);
    }

    void attachTo(Scene* scene, GVLevelTutorialViewDelegate* delegate)
    {
        // The delegate is handed over twice, since the card may exist already when a scene asks
        // for it.
        card = GVLevelTutorialView::getInstance(delegate, false, false);
        card->addToParent(scene, 200);
        card->setDelegate(delegate);
    }

    void tapSlot(int slot)
    {
        // Slots lie an eighth of the window's width apart around slot 2 in the middle, so slot 1
        // is at 0.375 of the width and slot 3 at 0.625.
        const Size window = stage().windowSize();
        driver.tap(Vec2{(0.5f + 0.125f * (slot - 2)) * window.width, 0.24f * window.height});
    }

    std::vector<std::string> taken() { return std::exchange(heard, {}); }

    void levelTutorialViewPlayButtonClicked() override { heard.push_back("play"); }
    void levelTutorialViewHomeButtonClicked() override { heard.push_back("home"); }
    void levelTutorialViewBoosterSelected(GVBoosterType type) override { heard.push_back("take " + std::to_string(type)); }
    void levelTutorialViewBoosterUnSelected(GVBoosterType type) override { heard.push_back("return " + std::to_string(type)); }

    GVLevelTutorialView* card = nullptr;
    Scene* map = nullptr;
};

using Reports = std::vector<std::string>;

TEST_F(LevelCardTest, OneBoosterIsPickedAtATime)
{
    tapSlot(1);
    EXPECT_EQ(taken(), Reports{"take 2"});
    tapSlot(2);
    // The old pick is returned before the new one is taken; a level that keeps count relies on
    // this order.
    EXPECT_EQ(taken(), (Reports{"return 2", "take 3"}));
    tapSlot(2);
    EXPECT_EQ(taken(), Reports{"return 3"});
    tapSlot(3);
    card->show();                               // forgets the pick without a word
    tapSlot(3);
    // Two takes without a return between them: after show() the same slot counts as not picked.
    EXPECT_EQ(taken(), (Reports{"take 4", "take 4"}));
}

TEST_F(LevelCardTest, ABoosterWithoutStockWaitsForThePurchase)
{
    GVStorage::updateBoosterCountForType(0, BoosterShield);
    tapSlot(2);
    // With an empty stock the tap asks for the shop. Until that is settled Play is gone and the
    // other slots are dead.
    EXPECT_EQ(taken(), Reports{"ShowIAP 3"});
    EXPECT_FALSE(driver.tap("Play"));
    tapSlot(1);
    EXPECT_EQ(taken(), Reports{});

    GVStorage::updateBoosterCountForType(3, BoosterShield);
    notifications().post("ItemBought");
    notifications().post("ShowPlayButton");
    // One tap leads to a take and not to a return, so the purchase itself has picked nothing.
    tapSlot(2);
    EXPECT_EQ(taken(), Reports{"take 3"});
    EXPECT_TRUE(driver.tap("Play"));
}

TEST_F(LevelCardTest, APickThatNobodyHearsIsReportedOnceToWhoeverComes)
{
    card->setDelegate(nullptr);
    card->checkAndUseBooster(BoosterShield);
    card->checkAndUseBooster(BoosterHint);      // not on this card
    driver.wait(1);
    card->setDelegate(this);
    // The report comes between 0.2 and 0.3 seconds after the new delegate, and the two seconds
    // below show that it isn't repeated.
    driver.wait(0.2);
    EXPECT_EQ(taken(), Reports{});
    driver.wait(0.1);
    EXPECT_EQ(taken(), Reports{"take 3"});
    driver.wait(2);
    EXPECT_EQ(taken(), Reports{});
}

TEST_F(LevelCardTest, ATappedButtonIsTheOnlyChoice)
{
    EXPECT_TRUE(driver.tap("Play"));
    // Both come after Play has been tapped and must have no effect, neither a report nor a way to
    // the map.
    driver.pressBack();
    driver.tap("Home");
    driver.wait(0.5);
    EXPECT_EQ(taken(), Reports{"play"});
    EXPECT_FALSE(map);
}

TEST_F(LevelCardTest, HomeReportsAndGoesToTheMap)
{
    EXPECT_TRUE(driver.tap("Home"));
    driver.wait(0.3);
    EXPECT_EQ(taken(), Reports{"home"});
    EXPECT_EQ(stage().scene(), map);
}

TEST_F(LevelCardTest, TheBackKeyReturnsThePickedBoosterAndGoesToTheMap)
{
    tapSlot(3);
    driver.pressBack();
    tapSlot(1);                                 // begins in the same step
    // The return has to come before leaving, or the booster would be lost to the player.
    EXPECT_EQ(taken(), (Reports{"take 4", "return 4"}));
    EXPECT_TRUE(map);
    EXPECT_EQ(stage().scene(), map);
}

TEST_F(LevelCardTest, TheBackKeyLeavesACardThatIsStillLoading)
{
    // With no delegate and a card still loading, the card itself has to find the way to the map.
    card->setDelegate(nullptr);
    card->animateLoading();
    driver.pressBack();
    driver.steps(2);
    EXPECT_TRUE(map);
    EXPECT_EQ(stage().scene(), map);
}

TEST_F(LevelCardTest, ALevelThatIsGoneHearsNothing)
{
    EXPECT_TRUE(driver.tap("Play"));
    Scene* next = Scene::create();
    stage().show(next);
    // Moves the card to the next scene without naming a new delegate; the old level must not hear
    // the tap on Home.
    card->addToParent(next);
    card->show();
    driver.wait(0.5);
    EXPECT_TRUE(driver.tap("Home"));
    driver.wait(0.5);
    EXPECT_EQ(taken(), Reports{});
    EXPECT_FALSE(map);
}

TEST_F(LevelCardTest, ALevelGoesOnWithTheMapsCardOrShowsItsOwn)
{
    GVSingleton::getInstance()->setCurrentLevelId(eightPictures);
    Scene* loading = Scene::create();
    stage().show(loading);
    // Nobody listens yet, as when the map shows the card while the level is loading.
    attachTo(loading, nullptr);
    card->setLevel(eightPictures);
    card->animateLoading();
    card->show();
    card->animateIn();
    driver.wait(1.2);                           // the last picture is still fading in
    const Node* panel = desktop::nodeWithText("Loading...")->parent();
    // A copy of the pointers: equal lists afterwards mean that the very same nodes are still there
    // and the card wasn't filled again.
    const std::vector<Node*> content = panel->children();
    openLevel();
    EXPECT_EQ(panel->children(), content);
    // The picture that was still fading in has to be at its full opacity of 250 like the others.
    for (const Node* part : content)
        EXPECT_TRUE(part->tag() != pictureTag || part->opacity() == 250);

    // Once hidden, the card must be filled anew, and its panel has to be back at full scale.
    card->hide();
    driver.wait(0.3);
    openLevel();
    EXPECT_NE(panel->children(), content);
    EXPECT_EQ(panel->scale(), 1);
    EXPECT_EQ(card->opacity(), 100);
}

TEST_F(LevelCardTest, OnLongPhonesThePictureGivesWayToTheBoosters)
{
    // The picture's share of the panel's width. It shrinks as windows get longer: 0.676 at 2 to 1
    // and 0.58 at 2400 by 1080. Size counts too, as the two windows of 16 to 9 get 0.7 and 0.8.
    const struct { Size window; float pictureShare; } cases[] = {
        {{1024, 768}, 0.7f}, {{1920, 1080}, 0.7f}, {{2732, 1536}, 0.8f}, {{2160, 1080}, 0.676f}, {{2400, 1080}, 0.58f},
    };
    for (const auto& [window, pictureShare] : cases) {
        stage().setWindowSize(window);
        auto* view = GVLevelTutorialView::create(false, false);
        stage().scene()->add(view, 300);
        view->fillForCurrentLevel();
        driver.wait(0.3);
        const Node* panel = desktop::nodeWithText("Select Booster")->parent();
        EXPECT_NEAR(panel->child(pictureTag)->boundingBox().width / panel->size().width, pictureShare, 0.01f) << window.width;
        // The last child of the panel is taken for a slot, so the order in which the panel is
        // filled matters here. Its lower edge has to stay above the Home button, give or take one
        // point.
        const float slotBottom = panel->pointToWorld(panel->children().back()->boundingBox().origin()).y;
        EXPECT_GT(slotBottom + 1, desktop::nodeWithText("Home")->parent()->boundingBox().maxY()) << window.width;
    }
}

TEST_F(LevelCardTest, ALevelWithoutRecordHasAnEmptyCard)
{
    // There is no record for 82, so the title of the level shown before has to disappear and
    // nothing may be asked of a missing picture file.
    card->setLevel(82);
    card->animateIn();
    driver.wait(0.5);
    EXPECT_FALSE(desktop::nodeWithText("Level 3"));
    tapSlot(1);
    EXPECT_EQ(taken(), Reports{"ShowIAP 8"});
    EXPECT_EQ(files().missing(), std::set<std::string>{});
}

}
