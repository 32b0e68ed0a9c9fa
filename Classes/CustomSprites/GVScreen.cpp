/*
 * Provides what the screens share: the back key, a panel with rows, pictures and edge buttons, and
 * protection against hasty taps. The layout helpers measure against the panel, so it has to exist
 * before they are called. While the choosing flag is set, neither touches nor the back key get
 * through; show and onExit clear it. Question boxes and loaders are removed whenever the screen is
 * shown, hidden or left.
 */
#include "CustomSprites/GVScreen.h"

#include "CustomSprites/GVConfirmationBox.h"
#include "CustomSprites/GVLoader.h"
#include "GVSingleton.h"

bool GVScreen::init()
{
    if (!GVCustomSprite::init())
        return false;
    setAnchor(0, 0);
    setSize(stage().windowSize());
    keyListener = KeyListener::create();
    keyListener->released = [this](Key key) {
        // takeBackKey comes last, so it is not even called while the screen is hidden, busy with a
        // choice or unwilling to answer.
        if (key == Key::back && isVisible() && !choosing && answersBackKey() && takeBackKey())
            backKeyReleased();
    };
    input().add(keyListener, this);
    return true;
}

void GVScreen::dimWindow(uint8_t opacity)
{
    setPart({{}, stage().windowSize()});
    setColor(black);
    setOpacity(opacity);
}

void GVScreen::addPanel(const Rect& box)
{
    popupBackground = GVSingleton::createSpriteWithImageName("popUBlackBg.png");
    popupBackground->setScale(box.width / popupBackground->size().width, box.height / popupBackground->size().height);
    popupBackground->setPosition(box.origin());
    add(popupBackground);

    // A node of its own over the same box: as a child of the stretched background, the content
    // would be stretched with it.
    panel = Sprite::create();
    panel->setAnchor(0, 0);
    panel->setPosition(box.origin());
    panel->setSize(box.size());
    add(panel);
}

void GVScreen::addPanel(float widthShare, float heightShare)
{
    const Size window = stage().windowSize();
    // Centers the panel: shares of 0.8 and 0.6 in a window of 1000 by 500 give a corner at 100,
    // 100 and a size of 800 by 300.
    addPanel({(1 - widthShare) / 2 * window.width, (1 - heightShare) / 2 * window.height, widthShare * window.width, heightShare * window.height});
}

// Only sizes and places the label; adding it to the panel is left to the caller. Without a node
// above, it goes below the panel's upper edge.
void GVScreen::addLabelBelowLabel(Label* label, const Node* above)
{
    const Size size = panel->boundingBox().size();
    const float height = getLabelHeight();
    const float top = above ? above->boundingBox().minY() : size.height;
    label->setBox(0.9f * size.width, height);
    label->setPosition(0.05f * size.width, top - rowGap * size.height - height);
}

Label* GVScreen::addRow(const std::string& text, Color color, const Node* above)
{
    Label* label = createLabel(text, 0.9f * getLabelHeight(), color);
    addLabelBelowLabel(label, above);
    panel->add(label);
    return label;
}

GVButton* GVScreen::addEdgeButton(int index, int count, Size share, float hanging)
{
    const Rect card = panel->boundingBox();
    const Size button{share.width * card.width, share.height * card.height};
    // The gaps at the sides equal those between the buttons. Two buttons of 300 on a card of 1000
    // leave gaps of 133.3, so the second starts 566.7 from the card's edge. A hanging of 0.5 puts
    // half a button below the card.
    const float gap = (card.width - count * button.width) / (count + 1);
    const Vec2 corner{card.x + gap + index * (button.width + gap), card.y - hanging * button.height};
    auto* added = GVButton::createWithRectAndType({corner, button}, ButtonIconAndTitle);
    add(added);
    return added;
}

Sprite* GVScreen::addPictureBelow(const Node* above, const std::string& name, float scale)
{
    const Size card = panel->size();
    Sprite* picture = GVSingleton::createSpriteWithImageName(name);
    picture->setScale(scale);
    const Size shown = picture->boundingBox().size();
    // The factor 1.2 shifts the picture a little left of the middle: one 200 wide on a panel of
    // 1000 starts at 380, not 400. The node above must not be null here.
    picture->setPosition((card.width - 1.2f * shown.width) / 2, above->boundingBox().minY() - 0.01f * card.height - shown.height);
    panel->add(picture);
    return picture;
}

Label* GVScreen::createLabel(const std::string& text, float size, Color color) const
{
    Label* label = GVSingleton::createAppLabel(text, size);
    label->setAlignment(Align::center, VerticalAlign::center);
    label->setColor(color);
    return label;
}

void GVScreen::choose(GVButton* button, std::function<void()> report)
{
    choosing = true;
    button->showLoadingForTransitionScreens();
    run(act::sequence(act::wait(0.2f), act::call([this, report = std::move(report)] {
        // Cleared before the report, which may begin another wait of its own. Clearing it
        // afterwards would cut that one short.
        choosing = false;
        report();
    })));
}

// Call it after show, which clears the flag. For 0.4 seconds the back key is ignored as well.
void GVScreen::ignoreFirstTaps()
{
    choosing = true;
    run(act::sequence(act::wait(0.4f), act::call([this] { choosing = false; })));
}

// The point has to be in the coordinates of the button's parent, as the bounding box is.
bool GVScreen::isTapped(const GVButton* button, Vec2 point) const
{
    return !choosing && button->isVisible() && button->isviwIconVisible() && button->boundingBox().contains(point);
}

void GVScreen::show()
{
    // A flag left over from before would make the screen deaf to taps and to the back key.
    choosing = false;
    removeBoxes();
    GVCustomSprite::show();
}

void GVScreen::hide()
{
    removeBoxes();
    GVCustomSprite::hide();
}

void GVScreen::removeBoxes()
{
    for (const int tag : {GVConfirmationBox::boxTag, GVLoader::loaderTag})
        while (child(tag))
            removeChild(tag);
}

bool GVScreen::onTouchBegan(const Touch& touch)
{
    return !choosing && GVCustomSprite::onTouchBegan(touch);
}

void GVScreen::onExit()
{
    choosing = false;
    // Observers that a screen registers may call back into it, so they must not outlast its stay
    // in the scene.
    notifications().forget(this);
    removeBoxes();
}
