/*
 * Builds a box from up to three children, a stretched background, an icon and a title, and lays
 * them out inside insets taken from its size. Setting the icon, the title or the type runs
 * `updateFrames`, which measures the insets, fits the icon and lets `placeTitle` put the title
 * beside it. A new background does not run it, so it has to be there before the title that must
 * fit it. The busy state lives in `loading` and in the icon's visibility; a new icon ends it.
 */
#include "CustomSprites/GVButton.h"

#include "DownloadedResources.h"
#include "GVSingleton.h"

namespace {

enum Tags { titleTag = 3300, iconTag = 6600, backgroundTag = 8500 };
constexpr int iconZ = 90;

constexpr Color menuTitleColor{88, 102, 32};
constexpr Color loadingTitleColor{206, 254, 25};
constexpr Color loadingBackgroundColor = menuTitleColor;
constexpr const char* loadingTitle = "Loading...";

}

GVButton* GVButton::createWithRectAndType(const Rect& rect, GVButtonType type)
{
    auto* button = make<GVButton>();
    if (!button)
        return nullptr;
    button->setPosition(rect.center());
    button->setSize(rect.size());
    button->buttonType = type;
    // Needs the size set above: the insets are measured from it.
    button->initialize();
    return button;
}

GVButton* GVButton::createMenuButton(const Rect& rect, const std::string& title, const std::string& icon, bool highlight)
{
    auto* button = createWithRectAndType(rect, ButtonIconAndTitle);
    if (button)
        button->restyle(title, icon, highlight);
    return button;
}

void GVButton::initialize()
{
    searchDownloadedResourcesFirst();
    measureInsets();
}

/// In the button's own points: a wobbling one is laid out as if it stood still.
void GVButton::measureInsets()
{
    // A button of 200 x 100 gets insets of 30 and 20, which leaves an `innerHeight` of 60.
    inset = {0.15f * size().width, 0.2f * size().height};
}

// Content

void GVButton::setBackgroundWithImageName(const std::string& imageName, const std::string& highlightImageName)
{
    removeChild(backgroundTag);
    background = GVSingleton::createSpriteWithImageName(imageName);
    const Size picture = background->size();
    // Width and height are stretched separately: a picture of 400 x 100 on a button of 200 x 100
    // is scaled by 0.5 and 1.
    background->setScale(size().width / picture.width, size().height / picture.height);
    add(background, 0, backgroundTag);
    if (highlightImageName.empty())
        return;

    Sprite* highlight = GVSingleton::createSpriteWithImageName(highlightImageName);
    highlight->setCascadesOpacity(true);
    // As a child of the background it shares its stretch and goes with it when the background is
    // replaced.
    background->add(highlight, 0, backgroundTag);
    highlight->run(act::forever(act::sequence(act::fadeOut(1.5f), act::fadeIn(1.5f))));
}

void GVButton::setButtonIconWithImageName(const std::string& imageName)
{
    removeChild(iconTag);
    // A new icon starts visible, so `isviwIconVisible` gives true again. If the picture cannot be
    // loaded there is no icon, and the cleared flag gives the same answer.
    loading = false;
    icon = Sprite::create(imageName);
    if (!icon)
        return;
    icon->setAnchor(0, 0);
    add(icon, iconZ, iconTag);
    updateFrames();
}

void GVButton::setButtonTitle(const std::string& title)
{
    setTitleLabel(title, 0.6f, 0);
}

void GVButton::setButtonTitleBooster(const std::string& title)
{
    setTitleLabel(title, 0.8f, size().width - 2 * inset.x);
}

void GVButton::setTitleLabel(const std::string& title, float heightShare, float width)
{
    titleText = title;
    titleWidth = width;
    removeChild(titleTag);
    // Uses the insets of the last measurement, so `initialize` has to measure before the first
    // title. With an `innerHeight` of 60 a share of 0.6 asks for a size of 36.
    titleLabel = GVSingleton::createAppLabel(title, heightShare * innerHeight());
    titleLabel->setColor(titleColor);
    titleLabel->setBox(titleWidth, innerHeight());
    updateFrames();
    add(titleLabel, 0, titleTag);
}

void GVButton::setButtonTitleColor(Color color)
{
    titleColor = color;
    if (titleLabel)
        titleLabel->setColor(color);
}

void GVButton::setButtonTitlePosition(Vec2 position)
{
    // Lasts until `updateFrames` places the title again.
    if (titleLabel)
        titleLabel->setPosition(position);
}

void GVButton::setButtonType(GVButtonType type)
{
    buttonType = type;
    updateFrames();
}

void GVButton::hideBackground()
{
    if (background)
        background->setVisible(false);
}

void GVButton::showBackground()
{
    if (background)
        background->setVisible(true);
}

void GVButton::setHidden(bool hidden)
{
    // Works through opacity, so the visible flags that `hideBackground` sets and
    // `isviwIconVisible` reads stay as they are.
    setOpacity(hidden ? 0 : 255);
}

void GVButton::setOpacity(uint8_t opacity)
{
    for (Node* part : {static_cast<Node*>(background), static_cast<Node*>(icon), static_cast<Node*>(titleLabel)})
        if (part)
            part->setOpacity(opacity);
}

// Layout

void GVButton::updateFrames()
{
    measureInsets();
    float titleX = inset.x;
    switch (buttonType) {
    case ButtonIcon:
        if (icon) {
            const float width = fitIcon();
            icon->setPosition((size().width - width) / 2, inset.y);
        }
        return;
    case ButtonIconAndTitle:
        if (icon) {
            // On a button of 200 x 100 a square icon becomes 60 wide, and the title starts at 30 +
            // 60 + 30 = 120. A hidden icon keeps its room.
            titleX += fitIcon() + inset.x;
            icon->setPosition(inset);
        }
        break;
    case ButtonTitle:
        break;
    default:
        return;
    }
    if (titleLabel)
        placeTitle(titleX);
}

void GVButton::placeTitle(float x)
{
    titleLabel->setAlignment(Align::center);
    // Back to the full box first, so that a title narrowed by an earlier layout is measured
    // afresh.
    titleLabel->setBox(titleWidth, innerHeight());
    titleLabel->setPosition(x, inset.y);

    // One that is too long for the picture behind it also takes half of the gaps beside it. If that is not
    // enough, it is written smaller, around the middle of the line on which it stood.
    const float half = inset.x / 2;
    // With a width of 200, an inset of 30 and x = 120 the room is 200 - 15 - 120 = 65. A wider
    // title gets a box of 80 from 105 to 185, which leaves 15 free at the right edge.
    const float room = size().width - half - x;
    if (!background || !background->isVisible() || titleLabel->size().width <= room)
        return;
    // Read before the box is cleared, because clearing it to measure one line changes the bounds.
    const float top = titleLabel->boundingBox().maxY();
    titleLabel->setBox(0, 0);
    const float line = titleLabel->size().height;
    titleLabel->setAlignment(Align::center, VerticalAlign::center);
    titleLabel->setBox(room + half, line);
    titleLabel->setPosition(x - half, top - line);
}

float GVButton::fitIcon()
{
    const Size present = icon->boundingBox().size();
    // The present height already contains the present scale, so the new scale builds on it and a
    // repeated call changes nothing: a picture 120 high goes to 0.5 for 60, then 60 / 60 * 0.5 is
    // 0.5 again. Zero height would divide by zero.
    if (present.height > 0)
        icon->setScale(innerHeight() / present.height * icon->scale());
    return icon->boundingBox().width;
}

void GVButton::adjustToNewScale(float x, float y)
{
    GVCustomSprite::adjustToNewScale(x, y);
    updateFrames();
}

// Looks and states

void GVButton::setAsMenuButtonWithTitle(const std::string& title, bool highlight)
{
    setBackgroundWithImageName("BackgroundMenuButton.png", highlight ? "BackgroundMenuButtonLightGreen.png" : "");
    setButtonTitle(title);
    setButtonTitleColor(menuTitleColor);
    // Enough for a button without an icon. One whose icon was hidden by `showLoading` stays busy
    // until it gets a new icon, as in `restyle`.
    loading = false;
}

void GVButton::restyle(const std::string& title, const std::string& iconName, bool highlight)
{
    setAsMenuButtonWithTitle(title, highlight);
    setButtonIconWithImageName(iconName);
}

void GVButton::setAsBrainButton()
{
    setButtonType(ButtonIcon);
    setBackgroundWithImageName("IconBrain.png", "");
}

void GVButton::setAsLivesButton()
{
    setButtonType(ButtonIcon);
    setBackgroundWithImageName("IconLive.png", "");
}

void GVButton::showLoading()
{
    loading = true;
    if (icon)
        icon->setVisible(false);
    // Before the new title is set: `placeTitle` narrows a title only over a visible background, so
    // this one keeps its full size.
    hideBackground();
    if (titleLabel) {
        const Size title = titleLabel->boundingBox().size();
        setPosition(position() - Vec2{title.width, title.height / 2});
    }
    setButtonTitleColor(loadingTitleColor);
    setButtonTitle(loadingTitle);
}

void GVButton::showLoadingForTransitionScreens()
{
    loading = true;
    if (icon)
        icon->setVisible(false);
    if (background) {
        background->setColor(loadingBackgroundColor);
        background->removeChildren();           // the glow would hide the tint
    }
    setButtonTitle(loadingTitle);
    // The background stays visible here, so the title has to fit. It moves into the place of the
    // hidden icon: with an inset of 30 it starts at 60 and not behind the icon's width.
    if (icon && buttonType == ButtonIconAndTitle)
        placeTitle(2 * inset.x);
    setButtonTitleColor(loadingTitleColor);
}

bool GVButton::isviwIconVisible() const
{
    return icon ? icon->isVisible() : !loading;
}

void GVButton::animateJelly()
{
    jellyClock = 0;
    startUpdate();
}

void GVButton::update(float seconds)
{
    jellyClock += seconds / 5;
    const float phase = 10 * jellyClock;
    // Both scales run between 1 and 1.1, a quarter swing apart: at phase 0 they are 1.05 and 1.1.
    // The phase grows by 2 a second, so one swing takes about 3.1 seconds.
    setScale(1 + 0.1 * (std::sin(phase) + 1) / 2, 1 + 0.1 * (std::cos(phase) + 1) / 2);
    if (jellyClock > 15.707963267948966)        // 25 whole swings: the movement goes on without a jump
        jellyClock = 0;
}
