/*
 * Builds a dimmed sheet with a panel, a title, a message and three buttons, and reports the
 * player's choice to a delegate. The `show...` functions go through `build`, which stores the
 * settings and runs `initialize`, and then choose the visible buttons. A touch on one of these
 * calls the delegate and hides the box. A countdown box stays in its view after the answer and
 * keeps updating until the bonus level is unlocked, then answers by itself and goes.
 */
#include "CustomSprites/GVConfirmationBox.h"

#include "GVSingleton.h"
#include "GVStorage.h"

#include <cmath>

namespace {

constexpr int boxZ = 200;
constexpr int bonusLevelType = GVLevelData::bonusLevelId;

}

GVConfirmationBox* GVConfirmationBox::build(const std::string& title, const std::string& message, Node* view,
                                            GVConfirmationBoxDelegate* delegate, bool isCountdown, Vec2 boxPosition)
{
    auto* box = make<GVConfirmationBox>();
    if (!box)
        return nullptr;
    box->title = title;
    box->message = message;
    box->view = view;
    box->delegate = delegate;
    box->isCountdown = isCountdown;
    box->boxPosition = boxPosition;
    // Reads the fields set above, adds the box to `view` and shows it, so they all have to be
    // filled before and `view` must not be null.
    box->initialize();
    return box;
}

GVConfirmationBox* GVConfirmationBox::showWithTitleAndMessageInView(const std::string& title, const std::string& message,
                                                                    Node* view, GVConfirmationBoxDelegate* delegate)
{
    // The box is still built; without a delegate the first touch it accepts just closes it.
    if (!delegate)
        logError("Delegate cannot be nil");
    const Size window = stage().windowSize();
    auto* box = build(title, message, view, delegate, false, {0.5f * window.width, 0.5f * window.height});
    if (box)
        box->enableYesNo();
    return box;
}

GVConfirmationBox* GVConfirmationBox::showWithTitleAndMessageInViewWithOk(const std::string& title, const std::string& message,
                                                                          Node* view, GVConfirmationBoxDelegate* delegate,
                                                                          bool isCountdown, Vec2 boxPosition)
{
    auto* box = build(title, message, view, delegate, isCountdown, boxPosition);
    if (box)
        box->enableOk();
    return box;
}

GVConfirmationBox* GVConfirmationBox::showForSocialSharing(const std::string& title, const std::string& message, Node* view,
                                                           GVConfirmationBoxDelegate* delegate, const std::string&,
                                                           const std::string&, Vec2 boxPosition)
{
    auto* box = build(title, message, view, delegate, false, boxPosition);
    if (!box)
        return nullptr;
    box->setupForSocialSharing();
    box->enableOk();
    return box;
}

// Layout

void GVConfirmationBox::initialize()
{
    const Size window = stage().windowSize();
    setPart({{}, window});
    // 100 of 255, so the view behind shines through.
    setOpacity(100);
    setColor(black);

    const Size size{0.6f * window.width, 0.5f * window.height};
    panel = Sprite::create();
    panel->setAnchor(0, 0);
    panel->setColor(black);
    panel->setPosition((window.width - size.width) / 2, (window.height - size.height) / 2);
    panel->setPart({{}, size});
    add(panel);

    const Vec2 margin{0.05f * size.width, 0.1f * size.height};
    const float innerWidth = size.width - 2 * margin.x;
    // The four margins lie below the buttons, between buttons and message, between message and
    // title, and above the title. In a window of 1000 x 600 the panel is 600 x 300, the margins
    // are 30 and 180 remain; the buttons are 255 x 72.
    const float innerHeight = size.height - 4 * margin.y;
    const float buttonWidth = (innerWidth - margin.x) / 2;
    const float buttonHeight = 0.4f * innerHeight;
    noButton = addButton({margin.x, margin.y, buttonWidth, buttonHeight}, "No", "PauseMenuNo.png");
    yesButton = addButton({margin.x + buttonWidth + margin.x, margin.y, buttonWidth, buttonHeight}, "Yes", "PauseMenuYes.png");
    // Overlaps both other buttons, so Ok must not be visible together with them.
    okButton = addButton({margin.x + 0.5f * buttonWidth, margin.y, buttonWidth, buttonHeight}, "Ok", "PauseMenuYes.png");
    addLabels(margin, innerWidth, innerHeight, buttonHeight);

    view->add(this, boxZ, boxTag);
    // Kept so that the second half of a double tap on whatever opened the box is not taken for an
    // answer.
    openingTouch = input().latestTouch();
    addTouchListener();
    setPosition(boxPosition);
    show();
    if (isCountdown)
        startUpdate();
}

GVButton* GVConfirmationBox::addButton(const Rect& rect, const char* buttonTitle, const char* icon)
{
    auto* button = GVButton::createMenuButton(rect, buttonTitle, icon);
    panel->add(button);
    return button;
}

void GVConfirmationBox::addLabels(Vec2 margin, float innerWidth, float innerHeight, float buttonHeight)
{
    // With margins of 30, buttons 72 high and 180 to share, the message stands at 132 and the
    // title at 132 + 54 + 30 = 216.
    const float messageY = margin.y + buttonHeight + margin.y;
    messageLabel = GVSingleton::createAppLabel(message, 0.6f * 0.3f * innerHeight);
    messageLabel->setPosition(margin.x, messageY);
    messageLabel->setBox(innerWidth, 0);
    panel->add(messageLabel);

    titleLabel = GVSingleton::createAppLabel(title, 0.5f * 0.35f * innerHeight);
    titleLabel->setPosition(margin.x, messageY + 0.3f * innerHeight + margin.y);
    titleLabel->setBox(innerWidth, 0);
    panel->add(titleLabel);
}

void GVConfirmationBox::enableYesNo()
{
    // Visibility also decides which buttons `onTouchBegan` tests, so a hidden one cannot answer.
    yesButton->setVisible(true);
    noButton->setVisible(true);
    okButton->setVisible(false);
}

void GVConfirmationBox::enableOk()
{
    yesButton->setVisible(false);
    noButton->setVisible(false);
    okButton->setVisible(true);
}

void GVConfirmationBox::hide()
{
    GVCustomSprite::hide();
    removeTouchListener();
    // A countdown box has to stay in the view for its updates; `endCountdown` clears the flag
    // before it comes here. Without its listener it takes no second answer.
    if (!isCountdown)
        removeFromParent();
}

// The answer

bool GVConfirmationBox::onTouchBegan(const Touch& touch)
{
    if (isSecondTap(touch, openingTouch) || !GVCustomSprite::onTouchBegan(touch))
        return false;
    if (!delegate) {
        hide();
        return false;
    }
    // The buttons are children of the panel, so their bounds are in its coordinates.
    const Vec2 point = panel->pointFromWorld(touch.location);
    const auto isHit = [&](const GVButton* button) { return button->isVisible() && button->boundingBox().contains(point); };
    if (isHit(yesButton))
        delegate->confirmationBoxAcceptSelected();
    else if (isHit(noButton) || isHit(okButton))
        delegate->confirmationBoxDeclineSelected();
    else
        return false;
    hide();
    return false;
}

// The countdown

void GVConfirmationBox::update(float)
{
    const double elapsed = GVStorage::getElapsedTimeSinceBonusLevelLock();
    // NaN needs its own test: it fails every `>=` comparison and would reach the conversion to
    // `int` below, which is undefined for it.
    if (std::isnan(elapsed) || elapsed >= GVStorage::bonusLevelLockSeconds) {
        endCountdown();
        return;
    }
    // The time left comes from the storage and not from summed frames, so late updates do not make
    // it drift. Fractions are cut off: 99.5 seconds left are shown as 99.
    messageLabel->setText(GVSingleton::getTimeStringFromSecondsModified(static_cast<int>(GVStorage::bonusLevelLockSeconds - elapsed)));
}

void GVConfirmationBox::endCountdown()
{
    // The level is unlocked before the delegate hears of it, so its answers already find the new
    // state.
    GVStorage::setLevelLock(bonusLevelType, false);
    GVStorage::setRecentUnlockedLevel(bonusLevelType, true);
    stopUpdate();
    // Lets `hide` remove the box this time.
    isCountdown = false;
    // An owner who removes the box in the first answer takes the delegate with it.
    if (delegate)
        delegate->confirmationBoxAcceptSelected();
    // Asked again because the first answer may have cleared it through `onExit`. An owner whose
    // player already tapped Ok gets decline a second time here.
    if (delegate)
        delegate->confirmationBoxDeclineSelected();
    hide();
}

void GVConfirmationBox::onExit()
{
    // Once the box has left the view, the delegate is no longer called, so its owner may go.
    delegate = nullptr;
}
