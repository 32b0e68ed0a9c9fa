/*
 * Lays out a title and two image buttons in the top 15% of the window and turns taps on the
 * buttons into delegate calls. Title and buttons are made when first asked for, and a later call
 * takes the old node out before it puts in the new one. `show` and `hide` tie the touch listener
 * to the bar's visibility. A tap on the right button also ends the running tutorial, before the
 * delegate hears of it.
 */
#include "CustomSprites/GVTopNavBar.h"

#include "GVSingleton.h"

namespace {

constexpr Color barTitleColor{206, 254, 25};
constexpr float edge = 10;                      // from the window's edge to a button

}

GVTopNavBar::GVTopNavBar()
    : GVTutorialGuide(this, {.messagePlace = {0, 0.18f}, .shade = 150, .hasNextButton = false})
{
}

GVTopNavBar* GVTopNavBar::create()
{
    auto* bar = make<GVTopNavBar>();
    if (!bar)
        return nullptr;
    const Size window = stage().windowSize();
    bar->setRect({0, 0.85f * window.height, window.width, 0.15f * window.height});
    return bar;
}

void GVTopNavBar::show()
{
    GVCustomSprite::show();
    addTouchListener();
}

void GVTopNavBar::hide()
{
    GVCustomSprite::hide();
    removeTouchListener();
}

void GVTopNavBar::addTitle(const std::string& text)
{
    if (titleLabel)
        titleLabel->removeFromParent();
    titleLabel = GVSingleton::createAppLabel(text, 0.9f * buttonSize());
    titleLabel->setColor(barTitleColor);
    titleLabel->setMaxWidth(200);
    titleLabel->setPosition((size().width - titleLabel->size().width) / 2, buttonY());
    add(titleLabel);
}

void GVTopNavBar::setButton(Sprite*& button, const std::string& imageName, float side)
{
    // `button` refers to the member itself, so the caller finds the new sprite there and can place
    // it at once.
    if (button)
        button->removeFromParent();
    button = GVSingleton::createSpriteWithImageName(imageName);
    button->setScale(side / button->size().width, side / button->size().height);
    add(button);
}

void GVTopNavBar::addLeftButtonWithImageName(const std::string& imageName)
{
    setButton(leftButton, imageName, buttonSize());
    leftButton->setPosition(edge, buttonY());
}

void GVTopNavBar::addRightButtonWithImageName(const std::string& imageName, bool enlarged)
{
    // In a bar 100 high a button is 80 with its lower edge at 10. Enlarged it is 100 and starts at
    // -10, so it hangs out below the bar.
    const float side = enlarged ? 1.25f * buttonSize() : buttonSize();
    setButton(rightButton, imageName, side);
    rightButton->setPosition(size().width - side - edge, enlarged ? -buttonY() : buttonY());
}

bool GVTopNavBar::onTouchBegan(const Touch& touch)
{
    if (!GVCustomSprite::onTouchBegan(touch))
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    const auto isHit = [&](const Sprite* button) { return button && button->isVisible() && button->boundingBox().contains(point); };
    if (isHit(leftButton)) {
        if (delegate)
            delegate->topNavBarLeftButtonSelected();
    } else if (isHit(rightButton)) {
        endTutorial();
        if (delegate)
            delegate->topNavBarRightButtonSelected();
    }
    // A touch that hits neither button is claimed as well.
    return true;
}

// The way into the shop

void GVTopNavBar::viewShopTutorial()
{
    // The order counts: the old parts go first, and the hand has to exist before `tapFromBelow`
    // moves it. That move overrides `place`, which in the end decides only where the message
    // stands. The right button must have been added before.
    endTutorial();
    const Size window = stage().windowSize();
    const Vec2 place = rightButton->position() - Vec2{0.35f * rightButton->boundingBox().width, 0};
    addTutorialTippoHand(place, {-0.33f * window.width, -0.22f * window.height});
    tapFromBelow(rightButton->boundingBox().center());
    highlight({rightButton});
}

void GVTopNavBar::addTutorialTippoHand(Vec2 position, Vec2 offset)
{
    addTutorialTippoHandWithMessage(position, "Good Job! You've Found The Shop", false, offset);
}
