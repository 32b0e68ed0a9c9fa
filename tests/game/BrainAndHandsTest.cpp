/*
 * Follows the brain to be collected and the hand that shows how to tap or swipe, step by step
 * through their animations. add() puts an actor into the scene and lets one step pass; after that
 * the tests either wait for a given moment or let watch() write down one letter per look. The
 * resulting string shows the whole course of an animation, including when it is hidden. Other
 * tests stop, restart or reset an actor halfway and check where it stands and which parts still
 * move.
 */
#include "ScreenTest.h"
#include "actors/BrainsCommon.h"
#include "actors/HandCommon.h"

namespace {

class BrainAndHandsTest : public ScreenTest {
protected:
    template <class Actor>
    Actor* add()
    {
        auto* actor = Actor::create();
        scene->add(actor);
        driver.steps(1);
        return actor;
    }

    /// What `look` tells every 0.15 s.
    std::string watch(int times, const std::function<char()>& look)
    {
        std::string seen;
        for (int i = 0; i < times; ++i) {
            // The changes come at multiples of 0.15 s, which is 9 steps. Starting with 5 steps
            // puts the looks at about 0.08, 0.23 and 0.38 s, well away from the changes.
            driver.steps(i == 0 ? 5 : 9);       // between two changes
            seen += look();
        }
        return seen;
    }
};

TEST_F(BrainAndHandsTest, TheBrainPulsesInsideRingsThatGrowAndFade)
{
    auto* brain = add<BrainsCommon>();
    brain->setupInitialScale(1280);
    const auto width = [=] { return brain->getBody()->boundingBox().width * brain->scale(); };
    const Node* glow = brain->children().front();
    EXPECT_NEAR(width(), 32, 0.01);
    brain->animateBrainIdle();
    for (int i = 0; i < 3; ++i) {
        // Half a pulse lasts 0.6 s. The body grows from 32 to 64 and shrinks again, while the ring
        // grows and fades to half its opacity.
        driver.wait(0.6);
        EXPECT_NEAR(width(), 64, 0.01);
        EXPECT_NEAR(glow->scale(), 1.3, 0.01);
        EXPECT_NEAR(glow->opacity(), 127, 2);
        driver.wait(0.6);
        EXPECT_NEAR(width(), 32, 0.01);
        EXPECT_NEAR(glow->scale(), 0.6, 0.03);
        EXPECT_GE(glow->opacity(), 252);
    }
}

TEST_F(BrainAndHandsTest, TheBrainTwinklesNowAndThenWithinItsPicture)
{
    auto* brain = add<BrainsCommon>();
    const Node* sparkle = brain->children().back();
    const Size half = brain->getBody()->size() * 0.5f;
    brain->animateBrainIdle();
    std::set<std::pair<float, float>> places;
    // These steps are 100 s. A set counts a place once however many steps the sparkle stays there,
    // so 12 to 50 places mean a new one every 2 to 8 s on average.
    for (int i = 0; i < 6000; ++i) {
        driver.steps(1);
        if (sparkle->opacity() > 0)
            places.insert({sparkle->position().x, sparkle->position().y});
    }
    EXPECT_GE(places.size(), 12u);
    EXPECT_LE(places.size(), 50u);
    for (const auto& [x, y] : places)
        EXPECT_TRUE(std::abs(x) <= half.width && std::abs(y) <= half.height) << x << ", " << y;
}

TEST_F(BrainAndHandsTest, ATakenBrainLeavesABurstAndComesBackWithAReset)
{
    auto* brain = add<BrainsCommon>();
    // A copy of the list, so the burst that is added later is not among these parts.
    const auto parts = brain->children();
    const auto isSeen = [](const Node* part) { return part->isVisible() && part->opacity() > 0; };
    brain->animateBrainIdle();
    driver.wait(0.5);
    brain->collected = brain->missed = true;
    brain->animateBrainTap();
    driver.wait(1);
    EXPECT_TRUE(std::none_of(parts.begin(), parts.end(), isSeen));
    const auto* burst = dynamic_cast<Particles*>(brain->children().back());
    ASSERT_TRUE(burst);
    // The burst no longer sends out particles, but some are still alive. It stays a child of the
    // brain until they are gone.
    EXPECT_FALSE(burst->isEmitting());
    EXPECT_GT(burst->livingCount(), 0);

    brain->animateBrainTap();
    driver.wait(1.3);
    // 1.3 s after the second tap there is one burst, not two, and a second later none, so they do
    // not pile up.
    EXPECT_EQ(brain->childCount(), parts.size() + 1);
    driver.wait(1);
    EXPECT_EQ(brain->childCount(), parts.size());

    brain->reset();
    EXPECT_FALSE(brain->collected || brain->missed);
    EXPECT_EQ(std::count_if(parts.begin(), parts.end(), isSeen), 3);
    EXPECT_EQ(brain->runningActions(), 0);
    EXPECT_EQ(brain->getBody()->scale(), 0.5f);
}

TEST_F(BrainAndHandsTest, TheHandTapsAndHides)
{
    auto* hand = add<HandCommon>();
    EXPECT_FALSE(hand->isVisible());
    // A tap takes five looks, or 0.75 s, so two taps fill ten and the eleventh finds the hand
    // hidden.
    hand->animateTap(2);
    // The mark shows from 0.3 to 0.45 s of each tap.
    EXPECT_EQ(watch(11, [=] { return !hand->isVisible() ? '-' : hand->getTapSprite()->isVisible() ? 'T' : 'h'; }), "hhThhhhThh-");
    EXPECT_NEAR(hand->position().x, 0, 1e-3);
    EXPECT_NEAR(hand->position().y, 0, 1e-3);
    EXPECT_NEAR(hand->rotation(), 30, 1e-3);
}

TEST_F(BrainAndHandsTest, TheHandIsStoppedOrStartedAgainInMidTapAndKeepsItsPlace)
{
    auto* hand = add<HandCommon>();
    const auto look = [=] { return !hand->isVisible() ? '-' : hand->getTapSprite()->isVisible() ? 'T' : 'h'; };
    hand->setPosition(300, 200);
    hand->animateTap(1);
    driver.wait(0.35);
    hand->stopAnimateTap();
    EXPECT_EQ(watch(3, look), "---");
    EXPECT_EQ(hand->position(), Vec2(300, 200));

    hand->animateTap(1);
    driver.wait(0.35);
    // Starting again in mid tap must put the hand back at its place first, or it would creep away
    // a little with each restart.
    hand->animateTap(2);
    EXPECT_EQ(hand->position(), Vec2(300, 200));
    EXPECT_EQ(watch(8, look), "hhThhhhT");

    // The hand is moved while a tap still runs, and the new place is the one it must return to.
    hand->setPosition(320, 190);
    hand->animateTap(1);
    EXPECT_EQ(watch(6, look), "hhThh-");
    EXPECT_LT(hand->position().distance({320, 190}), 0.01);
}

TEST_F(BrainAndHandsTest, TheHandSwipesUpAndThenDown)
{
    auto* hand = add<HandCommonSwipe>();
    const Node* finger = hand->children().front();
    const auto* arrow = dynamic_cast<Sprite*>(hand->children().back());
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(hand->isVisible());
        // The returned 1.5 s is the length of the whole swipe: the tenth look, at about 1.43 s,
        // still sees the hand and the eleventh, at 1.58 s, does not.
        EXPECT_EQ(hand->animateSwipe(), 1.5f);
        EXPECT_EQ(finger->position(), Vec2(0, -246));
        EXPECT_EQ(watch(11, [=] { return !hand->isVisible() ? '-' : arrow->isFlippedY() ? 'd' : 'u'; }), "uuuu--dddd-");
        EXPECT_EQ(finger->position(), Vec2());
    }
    hand->animateSwipe();
    // Stopped before any step has passed, the hand must stay hidden, without the downward half
    // coming later.
    hand->stopAnimateSwipe();
    EXPECT_EQ(watch(11, [=] { return hand->isVisible() ? 'h' : '-'; }), "-----------");
}

TEST_F(BrainAndHandsTest, AnActorStopsWithItsPartsButNotTheirs)
{
    auto* actor = add<CommonNode>();
    Node* part = Node::create();
    Node* smallPart = Node::create();
    actor->add(part);
    part->add(smallPart);
    for (Node* node : {static_cast<Node*>(actor), part, smallPart})
        node->run(act::moveBy(1, {60, 0}));
    actor->reset();
    driver.steps(1);
    EXPECT_EQ(actor->position(), Vec2());
    EXPECT_EQ(part->position(), Vec2());
    // The small part's own action goes on: 60 in one second is 1 in a step. Its position is
    // relative to its parent, which stands still.
    EXPECT_EQ(smallPart->position(), Vec2(1, 0));
}

}
