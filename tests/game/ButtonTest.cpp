/*
 * Checks the menu button and the booster slot built on it: where background, icon and title stand,
 * how the button looks while busy, how it wobbles, and what a slot shows. The three parts are
 * fetched from a button by the tags listed here, and a slot's button is the first of its children.
 * Places are compared in the button's own coordinates, so the wobble, which scales the button,
 * must not affect them. The slot tests also change the stored number of boosters and put it back.
 */
#include "CustomSprites/GVBoosterButton.h"
#include "Ink.h"
#include "ScreenTest.h"

#include <filesystem>

namespace {

enum Parts { title = 3300, icon = 6600, background = 8500 };

class ButtonTest : public ScreenTest {
protected:
    template <class Widget>
    Widget* add(Widget* widget)
    {
        scene->add(widget);
        driver.steps(1);
        return widget;
    }

};

TEST_F(ButtonTest, IconAndTitleStandAsTheTypeSaysEvenWhileItWobbles)
{
    // For the first type the icon is 60 high in a button of 100, with a margin of 20 above and
    // below. The 7 is no known type: its icon keeps the full square and its title stays at the
    // origin.
    const struct { int type; Size size; const char* background; const char* icon; Vec2 title; } cases[] = {
        {ButtonIconAndTitle, {300, 100}, "0 0 300 100", "45 20 60 60", {150, 20}},
        {ButtonTitle, {300, 100}, "0 0 300 100", "0 0 100 100", {45, 20}},
        {ButtonIcon, {100, 100}, "0 0 100 100", "20 20 60 60", {0, 0}},
        {7, {300, 100}, "0 0 300 100", "0 0 100 100", {0, 0}},
    };
    for (const auto& [type, size, backgroundPlace, iconPlace, titlePlace] : cases) {
        auto* button = add(GVButton::createWithRectAndType({{100, 200}, size}, static_cast<GVButtonType>(type)));
        button->animateJelly();
        // Restyled three times, 25 steps apart, the button is caught at different scales. A layout
        // taken from the scaled size would drift, and parts added anew would raise the count of
        // three.
        for (int i = 0; i < 3; ++i) {
            button->restyle("Ok", "PauseMenuYes.png");
            EXPECT_EQ(button->childCount(), 3u);
            EXPECT_EQ(place(button->child(background)), backgroundPlace);
            EXPECT_EQ(place(button->child(icon)), iconPlace) << type;
            EXPECT_NEAR(button->child(title)->position().x, titlePlace.x, 0.01) << type;
            EXPECT_NEAR(button->child(title)->position().y, titlePlace.y, 0.01) << type;
            driver.steps(25);
        }
    }
}

TEST_F(ButtonTest, ALongTitleStaysBetweenIconAndEdge)
{
    for (const char* text : {"Ok", "Resume", "Play Again?", "Next Level", "Leaderboards"}) {
        auto* button = add(GVButton::createMenuButton({0, 0, 200, 92}, text, "PauseMenuYes.png"));
        // The box is in the button's coordinates, so its right end is compared with the width of
        // 200.
        const Rect words = button->child(title)->boundingBox();
        EXPECT_GT(words.minX(), button->child(icon)->boundingBox().maxX()) << text;
        EXPECT_LT(words.maxX(), 200) << text;
    }
}

TEST_F(ButtonTest, ShortAndLongTitlesStandOnOneLine)
{
    const auto letters = [this](int count) {
        return inkOf(add(GVButton::createMenuButton({0, 0, 200, 92}, std::string(count, 'H'), "PauseMenuYes.png"))->child(title));
    };
    const Rect one = letters(1);
    for (int count = 2; count < 9; ++count)
        EXPECT_NEAR(letters(count).midY(), one.midY(), 1.5) << count;
    // Eight letters do not fit at full size and are made smaller; they must still stand at the
    // same height as a single one.
    EXPECT_LT(letters(8).height, one.height);
}

TEST_F(ButtonTest, ABusyButtonIsNotReadyBeforeItsNextRestyle)
{
    for (const char* picture : {"PauseMenuYes.png", "missing.png"})
        for (const auto showLoading : {&GVButton::showLoading, &GVButton::showLoadingForTransitionScreens}) {
            auto* button = add(GVButton::createMenuButton({100, 200, 300, 100}, "Play", picture, true));
            EXPECT_TRUE(button->isviwIconVisible());
            (button->*showLoading)();
            // The icon's visibility tells whether the button is ready, and this must also hold
            // when its picture is missing.
            EXPECT_FALSE(button->isviwIconVisible());
            EXPECT_EQ(button->getButtonTitle(), "Loading...");
            button->restyle("Play", picture);
            EXPECT_TRUE(button->isviwIconVisible());
        }
    // A button made with a title only must get through this call too; nothing else is checked.
    add(GVButton::create(ButtonTitle))->showLoading();
}

TEST_F(ButtonTest, ABusyButtonHasItsTitleOverTheHiddenIcon)
{
    auto* button = add(GVButton::createMenuButton({100, 200, 300, 100}, "Play", "PauseMenuYes.png", true));
    button->showLoadingForTransitionScreens();
    EXPECT_NEAR(button->child(title)->position().x, 90, 0.01);
    EXPECT_EQ(button->child(title)->color(), Color(206, 254, 25));
    EXPECT_EQ(button->child(background)->color(), Color(88, 102, 32));
    EXPECT_EQ(button->child(background)->childCount(), 0u) << "a glow over the tint";
}

TEST_F(ButtonTest, TheWobbleStretchesOneWayWhenItShrinksTheOther)
{
    auto* button = add(GVButton::create(ButtonTitle));
    button->animateJelly();
    driver.steps(1);
    // One step is 1/60 s. The values fit 1.05 + 0.05 sin 2t across and 1.05 + 0.05 cos 2t upwards,
    // so the two are a quarter of a swing apart.
    EXPECT_NEAR(button->scaleX(), 1.0516664, 1e-5);
    EXPECT_NEAR(button->scaleY(), 1.0999722, 1e-5);
    // Now 2t has grown by a quarter turn: the width is near its greatest, 1.1, while the height
    // has come down to the middle, 1.05.
    driver.wait(M_PI / 4);
    EXPECT_NEAR(button->scaleX(), 1.1, 0.005);
    EXPECT_NEAR(button->scaleY(), 1.05, 0.005);
}

TEST_F(ButtonTest, OpacityGoesToThePartsOnly)
{
    auto* button = add(GVButton::createMenuButton({100, 200, 300, 100}, "Play", "PauseMenuYes.png"));
    button->setOpacity(100);
    // The button itself stays opaque; only its three parts take the value.
    EXPECT_EQ(button->opacity(), 255);
    for (const int part : {background, icon, title})
        EXPECT_EQ(button->child(part)->opacity(), 100);
}

// Booster slots

TEST_F(ButtonTest, ASlotCountsBoostersOnly)
{
    const Rect place{100, 100, 100, 100};
    // The slots are held here because each is taken out of the scene again before the next one is
    // tried.
    const std::pair<Kept<GVBoosterButton>, bool> cases[] = {
        {GVBoosterButton::createWithRectAndBoosterType(place, BoosterShield), true},
        {GVBoosterButton::createWithRectAndBoosterType(place, BoosterEmpty), false},
        {GVBoosterButton::createWithRectAndBoosterType(place, BoosterNone), false},
        {GVBoosterButton::createWithRectAndTreasureType(place, TreasureLives), false},
    };
    for (const auto& [slot, counts] : cases) {
        scene->removeChildren();
        add(slot.get());
        EXPECT_FALSE(shows("3"));
        slot->showBoosterCount(true);
        EXPECT_EQ(shows("3"), counts);
        GVStorage::boosterUsedForType(BoosterShield);
        // Using a booster changes only the stored number. The slot goes on showing 3 until it is
        // notified, and then shows 2.
        EXPECT_EQ(shows("3"), counts);
        slot->notificationUpdate(nullptr);
        EXPECT_EQ(shows("2"), counts);
        slot->showBoosterCount(false);
        EXPECT_FALSE(shows("2"));
        // Gives back the booster that was used, so that the next slot starts from 3 again.
        GVStorage::incrementBoosterCountForType(1, BoosterShield);
    }
}

TEST_F(ButtonTest, AnUnknownBoosterShowsALockAndAnUnknownTreasureNothing)
{
    const Rect place{100, 100, 100, 100};
    const std::pair<GVBoosterButton*, std::string> cases[] = {
        {GVBoosterButton::createWithRectAndBoosterType(place, BoosterNone), "IconBoosterLocked.png"},
        {GVBoosterButton::createWithRectAndTreasureType(place, TreasureLives), "IconLive.png"},
        {GVBoosterButton::createWithRectAndTreasureType(place, TreasureNone), ""},
    };
    for (const auto& [slot, picture] : cases) {
        const auto* shown = slot->children().front()->child<Sprite>(icon);
        // Without an icon there is no sprite to ask, which counts as an empty name, as expected
        // for the unknown treasure.
        EXPECT_EQ(shown ? std::filesystem::path(shown->frame()->name()).filename() : "", picture);
    }
}

TEST_F(ButtonTest, ASelectedSlotHasAnotherFrame)
{
    auto* slot = add(GVBoosterButton::createWithRectAndBoosterType({100, 100, 100, 100}, BoosterShield));
    // The sprite is looked up anew in each call, so the check holds even if selecting replaces it.
    const auto frame = [=] {
        const std::filesystem::path picture = slot->children().front()->child<Sprite>(background)->frame()->name();
        return picture.filename();
    };
    EXPECT_EQ(frame(), "BackgroundBoosterButton.png");
    slot->selectBooster();
    EXPECT_TRUE(slot->isSelected);
    EXPECT_EQ(frame(), "BackgroundBoosterButton_SelectedState.png");
    slot->unSelectBooster();
    EXPECT_FALSE(slot->isSelected);
    EXPECT_EQ(frame(), "BackgroundBoosterButton.png");
}

}
