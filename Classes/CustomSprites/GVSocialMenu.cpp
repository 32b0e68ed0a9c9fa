/*
 * Lays out three share buttons, animates them and passes taps to the delegate. `showButtons`
 * starts the animation and the touch listener, and `hideButtons` removes the listener. Each button
 * drops in first and begins its endless pulse when the drop is over. The menu is shared, so
 * `getInstance` sets the delegate anew, and leaving the stage clears it.
 */
#include "CustomSprites/GVSocialMenu.h"

#include "CustomSprites/GVInGameTopBar.h"
#include "OnlyOne.h"

namespace {

constexpr int pulseTag = 7581;

/// Seconds between full size and 0.6 of it.
struct Pulse { float delay, grow, rest, shrink; };

void startPulse(GVButton* button, const Pulse& pulse)
{
    button->run(act::forever(act::sequence(act::wait(0.1f), act::easeIn(act::scaleTo(pulse.grow, 1), 0.2f),
                                           act::wait(pulse.rest), act::easeIn(act::scaleTo(pulse.shrink, 0.6f), 0.3f))),
                pulseTag);
}

void dropIn(GVButton* button, const Pulse& pulse)
{
    // Resets what an earlier run may have left. The drop is relative, so without the fresh height
    // each call would end 20 lower, and a pulse cut short would leave the button small.
    button->stopActions();
    button->setY(button->parent()->size().height / 2);
    button->setScale(1);
    for (Node* icon : button->children()) {
        icon->setOpacity(0);
        icon->run(act::fadeIn(2));
    }
    // The pulse waits for the drop and the delay. The callback copies the button pointer and the
    // pulse, as it runs after this function has returned.
    button->run(act::sequence(act::easeBounceInOut(act::moveBy(2, {0, -20})), act::wait(pulse.delay),
                              act::call([=] { startPulse(button, pulse); })));
}

}

GVSocialMenu* GVSocialMenu::getInstance(GVSocialMenuDelegate* delegate)
{
    auto* menu = onlyOne<GVSocialMenu>();
    menu->delegate = delegate;
    return menu;
}

GVSocialMenu* GVSocialMenu::create()
{
    auto* menu = make<GVSocialMenu>();
    if (!menu)
        return nullptr;
    menu->setAnchor(0, 0);
    menu->setSize({0.17f * stage().windowSize().width, 1.75f * GVInGameTopBar::height()});
    menu->initialize();
    return menu;
}

void GVSocialMenu::initialize()
{
    twitterButton = addButton(0, "btn_twitter.png");
    facebookButton = addButton(1, "btn_facebook.png");
    leaderboardButton = addButton(2, "btn_googlePlayGames.png");
}

/// The menu is as wide as two buttons; the third one stands partly beyond its edge.
GVButton* GVSocialMenu::addButton(int index, const char* icon)
{
    // The margin is 5 in a window 1136 wide and scales with it. There the menu is 193.12 wide and
    // a button (193.12 - 20) / 2 = 86.56, so the buttons start at 5, 101.56 and 198.12.
    const float marginX = 5.0f / 1136 * stage().windowSize().width;
    const float marginY = 5;
    const float width = (size().width - 4 * marginX) / 2;
    const Rect rect{marginX + index * (width + 2 * marginX), marginY, width, size().height - 2 * marginY};
    auto* button = GVButton::createWithRectAndType(rect, ButtonIcon);
    button->setButtonIconWithImageName(icon);
    add(button);
    return button;
}

void GVSocialMenu::showButtons()
{
    for (GVButton* button : {twitterButton, facebookButton, leaderboardButton})
        button->setVisible(true);
    animateButtons();
    addTouchListener();
}

void GVSocialMenu::hideButtons()
{
    for (GVButton* button : {twitterButton, facebookButton, leaderboardButton})
        button->setVisible(false);
    removeTouchListener();
}

void GVSocialMenu::animateButtons()
{
    dropIn(twitterButton, {0.3f, 0.3f, 0.7f, 0.3f});
    dropIn(facebookButton, {0, 0.3f, 0.8f, 0.5f});
    dropIn(leaderboardButton, {0, 0.5f, 0.55f, 0.4f});
}

// Ends only the tagged action, and restores the scale because the pulse may stop anywhere down to
// 0.6.
void GVSocialMenu::stopPulse(GVButton* button)
{
    button->stopAction(pulseTag);
    button->setScale(1);
}

// With a delegate set, each touch counts as taken, even one beside the buttons.
bool GVSocialMenu::onTouchBegan(const Touch& touch)
{
    if (!delegate)
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    const auto isHit = [=](const GVButton* button) { return button->isVisible() && button->boundingBox().contains(point); };
    if (isHit(facebookButton)) {
        logLine("Facebook Button Clicked");
        delegate->socialMenuFBButtonSelected();
    }
    if (isHit(twitterButton))
        delegate->socialMenuTWButtonSelected();
    if (isHit(leaderboardButton))
        delegate->socialMenuGCButtonSelected();
    return true;
}
