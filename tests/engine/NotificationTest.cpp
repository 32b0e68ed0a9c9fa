/*
 * Checks who hears a posted name, in which order, and how details turn into numbers. Handlers made
 * by hears append their letter, and the itemID if there are details, to one string, so comparing
 * that string proves both the receivers and their order. A post runs its handlers before it
 * returns, so no step is needed before a check.
 */
#include "StageTest.h"

namespace engine {

namespace {

class NotificationTest : public StageTest {
protected:
    // Details that aren't empty must hold an itemID. What then does comes after the letter is
    // written, so its effects show up behind it.
    std::function<void(const Details&)> hears(char letter, std::function<void()> then = nullptr)
    {
        return [=, this](const Details& details) {
            heard += letter;
            heard += details.empty() ? "" : details.at("itemID");
            if (then)
                then();
        };
    }

    Kept<Node> one = Node::create();
    Kept<Node> two = Node::create();
    std::string heard;
};

TEST_F(NotificationTest, EachObserverHearsANameOnceAndAtOnce)
{
    notifications().observe(one, "ItemBought", hears('a'));
    notifications().observe(one, "ItemBought", hears('x'));
    notifications().observe(two, "ItemBought", hears('b'));
    notifications().observe(one, "ShowIAP", hears('c'));
    notifications().post("ItemBought", {{"itemID", "9"}});
    notifications().post("ShowIAP");
    notifications().post("Nobody");
    EXPECT_EQ(heard, "a9b9c");

    notifications().forget(one, "ItemBought");
    notifications().post("ItemBought");
    EXPECT_EQ(heard, "a9b9cb");

    // The registration goes with its node. After the step, the one for ShowIAP is left.
    two = nullptr;
    steps(1);
    EXPECT_EQ(notifications().observerCount(), 1);
}

TEST_F(NotificationTest, ObserversMayComeAndGoWhileOneIsPosted)
{
    // A forgotten observer loses its turn at once, while one added during a post waits for the
    // next. Starting anew thus gives a and b, then b and c, as the new registration stands behind
    // b. A nested post finishes first: a, d, b.
    const struct {
        const char* name;
        std::function<void()> handler;          ///< of the first observer
        const char* heard;                      ///< of two posts
    } cases[] = {
        {"forgets itself", [this] { notifications().forget(one); }, "abb"},
        {"forgets the next", [this] { notifications().forget(two); }, "aa"},
        {"starts itself anew", [this] { notifications().forget(one); notifications().observe(one, "news", hears('c')); }, "abbc"},
        {"posts another", [] { notifications().post("more"); }, "adbadb"},
    };
    for (const auto& [name, handler, expected] : cases) {
        notifications().forget(one, "news");
        notifications().forget(two, "news");
        // Two of the handlers forget every name of the first observer, so this one is registered
        // again for each case.
        notifications().observe(one, "more", hears('d'));
        notifications().observe(one, "news", hears('a', handler));
        notifications().observe(two, "news", hears('b'));
        heard.clear();
        notifications().post("news");
        notifications().post("news");
        EXPECT_EQ(heard, expected) << name;
    }
}

TEST(Details, AMissingEntryOrOneWithoutANumberReadsZero)
{
    const Details details{{"itemID", "12"}, {"word", "many"}};
    EXPECT_EQ(number(details, "itemID"), 12);
    EXPECT_EQ(number(details, "word"), 0);
    EXPECT_EQ(number(details, "other"), 0);
}

}

}
