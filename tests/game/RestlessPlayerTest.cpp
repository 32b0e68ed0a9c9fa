/*
 * Plays at random and lets the ledger look for a fault after each step and each native answer. The
 * test goes through a number of visits, and in each it does one thing after another until the
 * running scene changes. A deed is a touch, a key, a tilt, an answer from the Java side or a spell
 * in the background, followed by some steps. The first fault stops the stepping, and the test then
 * fails with the visit, the deed and the scene tree.
 */
#include "CustomSprites/GVBoosterButton.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "Ledger.h"
#include "LifeManager.h"
#include "NativeCallbacks.h"
#include "SceneTable.h"
#include "platform/desktop/Screen.h"

#include <random>

namespace {

/// A player who does anything at any time, on a phone whose Java side answers anything at any time. The parameter is
/// the seed, unless GRUBWICK_SEED names another: the same one plays the same game.
class RestlessPlayerTest : public GameTest, public testing::WithParamInterface<int> {
protected:
    // The game's own chance takes the same seed as the dice below; a run can be repeated only if
    // both do.
    RestlessPlayerTest() { seedRandom(seed()); }

    static int seed()
    {
        const char* named = std::getenv("GRUBWICK_SEED");
        // A seed named in the environment replaces the parameter in every instance, and text that
        // is no number counts as 0.
        return named ? std::atoi(named) : GetParam();
    }

    // Gives 0 to limit - 1, so limit must not be 0 and oneOf() needs something to choose from.
    int below(size_t limit) { return static_cast<int>(dice() % limit); }
    template <class Things>
    auto oneOf(const Things& things) { return *std::next(std::begin(things), below(std::size(things))); }

    /// Little enough that lives and goods run out.
    void refill()
    {
        LifeManager::getInstance()->addAllLives();
        LifeManager::getInstance()->incrementLife(-below(GVStorage::getMaxPossibleLives() + 1));
        // The first factor is 0 half of the time, so an empty purse is common; otherwise there are
        // up to 149 brains.
        GVStorage::updateBrainCount(below(2) * below(150));
        GVStorage::updateCoinCount(below(2) * below(1500));
        for (int type = BoosterRespawn; type < BoosterEmpty; ++type)
            GVStorage::updateBoosterCountForType(below(3), GVBoosterType(type));
    }

    void doSomething()
    {
        // The gaps between the limits are percentages: 45 for labels, 10 for booster buttons, 17
        // for sprites and so on, down to 3 for the background.
        const int choice = below(100);
        if (choice < 45)
            tap(somewhereOn<Label>());
        else if (choice < 55)
            tap(somewhereOn<GVBoosterButton>());
        else if (choice < 72)
            tap(somewhereOn<Sprite>());
        else if (choice < 80)
            swipe(below(2));
        else if (choice < 85)
            driver.pressBack();
        else if (choice < 90)
            driver.tilt({below(200) / 100.0f - 1, below(200) / 100.0f - 1});
        else if (choice < 97)
            answer(oneOf(nativeCallbacks()).first, below(16) - 1);
        else
            putThePhoneAway();
        // With 0 the next deed follows before the game has taken a step.
        steps(oneOf(std::array{0, 1, 5, 15, 40}));
    }

    Ledger ledger;
    std::string fault;                          ///< the first that the ledger has found

private:
    Vec2 anywhere()
    {
        const Size window = stage().windowSize();
        return {window.width * below(1000) / 1000, window.height * below(1000) / 1000};
    }

    template <class Kind>
    static void collectMiddles(const Node* node, std::vector<Vec2>& middles)
    {
        // A hidden node hides its children too, so the whole branch is left out.
        if (!node->isVisible())
            return;
        const Vec2 middle = node->pointToWorld({node->size().width / 2, node->size().height / 2});
        if (dynamic_cast<const Kind*>(node) && Rect{0, 0, stage().windowSize().width, stage().windowSize().height}.contains(middle))
            middles.push_back(middle);
        for (const Node* child : node->children())
            collectMiddles<Kind>(child, middles);
    }

    template <class Kind>
    Vec2 somewhereOn()
    {
        // One random point keeps the list from being empty and lets some taps go astray: with nine
        // labels in view, one tap in ten.
        std::vector<Vec2> middles{anywhere()};
        collectMiddles<Kind>(stage().scene(), middles);
        return oneOf(middles);
    }

    void steps(int count)
    {
        // Stops at the first fault, which a later look would otherwise overwrite.
        for (; count > 0 && fault.empty(); --count) {
            driver.steps(1);
            fault = ledger.findFault();
        }
    }

    void tap(Vec2 point)
    {
        driver.press(point);
        steps(3);
        driver.release(point);
        steps(1);
    }

    void answer(const std::string& name, int number)
    {
        driver.callBack(name, number);
        fault = ledger.findFaultAfter(name, number);
    }

    void swipe(int finger)
    {
        const Vec2 end = anywhere();
        driver.press(anywhere(), finger);
        steps(below(3));
        driver.drag(end, finger);
        // The other finger is still down here, so two touches overlap.
        if (finger > 0)
            tap(somewhereOn<Label>());
        driver.release(end, finger);
    }

    void putThePhoneAway()
    {
        driver.enterBackground();
        // One of the spans is negative: the clock may also have gone back.
        driver.later(oneOf(std::array{1, 1300, 90'000, -5000}));
        driver.enterForeground();
    }

    std::mt19937 dice{static_cast<uint32_t>(seed())};
};

TEST_P(RestlessPlayerTest, BreaksNothingAndIsNeverShutIn)
{
    constexpr int visits = 24;
    constexpr int patience = 5000;              // deeds without another scene

    driver.launch();
    GVStorage::setShopActivation(true);
    GVStorage::setLivesShopActivation(true);
    for (int visit = 0; visit < visits; ++visit) {
        refill();
        // Of four visits, one starts on the map and two in a level; the remaining one goes on from
        // wherever the last ended.
        if (visit % 4 == 1)
            driver.goToMap();
        if (visit % 4 >= 2)
            driver.goToLevel(oneOf(sceneTable().levels).first);
        // Opened after the refill and the change of scene, so that neither is held against the
        // game.
        ledger.open();
        // Holding the old scene keeps its address from being used for the next one, which would
        // make the loop miss the change.
        const Kept<Scene> scene = stage().scene();
        for (int deed = 0; stage().scene() == scene; ++deed) {
            ASSERT_LT(deed, patience) << desktop::sceneTree();
            doSomething();
            ASSERT_EQ(fault, "") << "visit " << visit << ", deed " << deed << '\n' << desktop::sceneTree();
        }
    }
    EXPECT_TRUE(files().missing().empty());
}

INSTANTIATE_TEST_SUITE_P(Seeds, RestlessPlayerTest, testing::Range(1, 5));

}
