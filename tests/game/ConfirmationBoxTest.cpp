/*
 * Tests the box that asks a question or tells a message and reports the answer to a delegate. The
 * fixture is that delegate: it writes answers and touches of the owner into one list, told, whose
 * order and content the tests compare. Opening a box switches the owner's touch listener off and
 * the answer switches it on again, so the tests can see whether a tap went to the box, to the
 * owner or to both. They also cover boxes opened or removed from within an answer.
 */
#include "CustomSprites/GVConfirmationBox.h"
#include "ScreenTest.h"

namespace {

/// The screen that asks; it switches its own touches off and on as owners do.
class ConfirmationBoxTest : public ScreenTest, public GVConfirmationBoxDelegate {
protected:
    // Stands for the node below the box. It accepts every touch and passes it on to a function
    // that a test can replace.
    class Owner : public GVCustomSprite {
    public:
        bool onTouchBegan(const Touch&) override
        {
            whenTouched();
            return true;
        }
        std::function<void()> whenTouched;
    };

    ConfirmationBoxTest()
    {
        owner->whenTouched = [this] { told.push_back("touched"); };
        scene->add(owner);
        driver.steps(1);
    }

    // The listener goes off before the box is shown; answer() is what puts it back.
    void ask()
    {
        owner->removeTouchListener();
        GVConfirmationBox::showWithTitleAndMessageInView("Title", "Question", owner, this);
    }
    void tell()
    {
        owner->removeTouchListener();
        GVConfirmationBox::showWithTitleAndMessageInViewWithOk("Title", "Message", owner, this, false, middle);
    }
    void confirmationBoxAcceptSelected() override { answer("accept"); }
    void confirmationBoxDeclineSelected() override { answer("decline"); }
    // The listener is back on before the follow-up runs, so a follow-up that opens another box can
    // switch it off again and have the last word.
    void answer(const std::string& name)
    {
        told.push_back(name);
        owner->addTouchListener();
        // The function is taken out of the member before it is called. It therefore runs for one
        // answer only, and may itself set a new one.
        if (then)
            std::exchange(then, nullptr)();
    }

    Owner* owner = make<Owner>();
    std::function<void()> then;                 ///< what the owner does on the next answer
    const Vec2 middle = Rect({}, stage().windowSize()).center();
};

TEST_F(ConfirmationBoxTest, TheOwnerHearsTheAnswerAndNotItsTap)
{
    // The single Ok button reports through the decline call, as it accepts nothing.
    const std::pair<const char*, const char*> cases[] = {{"Yes", "accept"}, {"No", "decline"}, {"Ok", "decline"}};
    for (const auto& [button, expected] : cases) {
        told.clear();
        std::string(button) == "Ok" ? tell() : ask();
        driver.steps(1);
        EXPECT_TRUE(driver.tap(button));
        // The listener is already on again while this tap is being handled, yet the owner must not
        // hear of it. Only the next tap, in the middle, reaches the owner.
        EXPECT_EQ(told, Told{expected});
        EXPECT_FALSE(shows("Title"));
        driver.tap(middle);
        EXPECT_EQ(told, (Told{expected, "touched"}));
    }
}

TEST_F(ConfirmationBoxTest, ABoxAboutSharingOnlyTells)
{
    GVConfirmationBox::showForSocialSharing("Title", "Message", owner, this, "Post", "picture.png", middle);
    driver.steps(1);
    EXPECT_FALSE(shows("Yes"));
    EXPECT_TRUE(driver.tap("Ok"));
    EXPECT_EQ(told, Told{"decline"});
}

TEST_F(ConfirmationBoxTest, OnlyAVisibleButtonAnswers)
{
    ask();
    driver.steps(1);
    const Node* yes = desktop::nodeWithText("Yes")->parent();
    const Node* no = desktop::nodeWithText("No")->parent();
    // In a panel 600 wide the gap between the two buttons runs from 285 to 315, and the hidden
    // button covers 157.5 to 412.5, so the tap would hit it if hidden buttons could answer.
    driver.tap(yes->parent()->pointToWorld((yes->position() + no->position()) * 0.5f));   // Ok stands there, hidden
    driver.tap(Vec2{5, 5});
    EXPECT_EQ(told, Told{});
    EXPECT_TRUE(shows("Question"));
}

TEST_F(ConfirmationBoxTest, ANewBoxHearsNeitherTheTapThatOpenedItNorASecondOne)
{
    // A first box is opened only to learn where Ok stands; later taps go to that point whether a
    // box is there or not.
    tell();
    driver.steps(1);
    const Node* ok = desktop::nodeWithText("Ok");
    const Vec2 point = ok->pointToWorld({0, 0});
    driver.tap("Ok");
    told.clear();

    // From here a touch opens a box instead of being noted, so told holds answers only.
    owner->whenTouched = [this] { tell(); };
    driver.tap(point);
    driver.wait(0.1);
    driver.tap(point);
    EXPECT_EQ(told, Told{});
    EXPECT_TRUE(shows("Message"));

    // Now the answer itself opens the next box under the same finger. That box must outlive the
    // tap, which gives one decline and not two.
    then = [this] { tell(); };
    driver.wait(0.5);
    driver.tap(point);
    EXPECT_EQ(told, Told{"decline"});
    EXPECT_TRUE(shows("Message"));
    driver.wait(0.5);
    driver.tap(point);
    // The follow-up was used up by the answer before, so this time no new box opens.
    EXPECT_EQ(told, (Told{"decline", "decline"}));
    EXPECT_FALSE(shows("Message"));
}

TEST_F(ConfirmationBoxTest, ItsOwnerMayRemoveItOrLeaveTheStageWhileItAnswers)
{
    const std::function<void()> leaves[] = {
        [this] { owner->removeChild(GVConfirmationBox::boxTag); },
        [this] { owner->removeFromParent(); },
        [this] { stage().show(Scene::create()); },
    };
    // Keeps the owner alive while it has no parent, since it is looked at and put back afterwards.
    const Kept<Owner> kept = owner;
    for (const auto& leave : leaves) {
        told.clear();
        ask();
        driver.wait(0.5);
        // Runs inside answer(), so the owner or the stage changes while the box is still in its
        // call to the delegate.
        then = leave;
        driver.tap("Yes");
        EXPECT_EQ(told, Told{"accept"});
        EXPECT_EQ(owner->childCount(), 0u);
        // Goes to the scene now on the stage, because after the last case that is no longer the
        // one the fixture made.
        owner->addToParent(stage().scene());
    }
}

TEST_F(ConfirmationBoxTest, WithoutAnOwnerAnyTapClosesIt)
{
    GVConfirmationBox::showWithTitleAndMessageInView("Title", "Question", scene, nullptr);
    driver.wait(0.5);
    // Close to the corner and on no button: with a null delegate there is nobody to wait for, so
    // this is enough to close the box.
    driver.tap(Vec2{5, 5});
    EXPECT_FALSE(shows("Title"));
}

TEST_F(ConfirmationBoxTest, ThePanelHoldsTheTextsAboveTheButtons)
{
    stage().setWindowSize({1000, 600});
    auto* box = GVConfirmationBox::showWithTitleAndMessageInView("Title", "Question", scene, this);
    // The test relies on the order of children: the panel is the box's first, the three buttons
    // are the panel's first.
    const Node* panel = box->children().front();
    EXPECT_EQ(place(box), "0 0 1000 600");
    // The panel is centred: (1000 - 600) / 2 = 200 and (600 - 300) / 2 = 150. The texts below are
    // 600 - 2 * 30 = 540 wide and start at 132, above the buttons' top at 30 + 72 = 102.
    EXPECT_EQ(place(panel), "200 150 600 300");
    const char* buttons[] = {"30 30 255 72", "315 30 255 72", "157.5 30 255 72"};
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(place(panel->children()[i]), buttons[i]);
    const struct { const char* text; Vec2 place; float fontSize; } texts[] = {{"Question", {30, 132}, 32.4f}, {"Title", {30, 216}, 31.5f}};
    for (const auto& [text, place, fontSize] : texts) {
        const auto* label = dynamic_cast<Label*>(desktop::nodeWithText(text));
        EXPECT_EQ(label->position(), place);
        EXPECT_FLOAT_EQ(label->fontSize(), fontSize);
        EXPECT_EQ(label->size().width, 540);
    }
}

}
