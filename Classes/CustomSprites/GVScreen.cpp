#include "CustomSprites/GVScreen.h"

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
        if (key == Key::back && isVisible() && !choosing && topOverlay() == this && takeBackKey())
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

    panel = Sprite::create();
    panel->setAnchor(0, 0);
    panel->setPosition(box.origin());
    panel->setSize(box.size());
    add(panel);
}

void GVScreen::addLabelBelowLabel(Label* label, const Node* above)
{
    const Size size = panel->boundingBox().size();
    const float height = getLabelHeight();
    label->setBox(0.9f * size.width, height);
    label->setPosition(0.05f * size.width, above->boundingBox().minY() - 0.02f * size.height - height);
}

Label* GVScreen::createLabel(const std::string& text, float size, Color color) const
{
    Label* label = GVSingleton::createAppLabel(text, size);
    label->setColor(color);
    return label;
}

void GVScreen::choose(GVButton* button, std::function<void()> report)
{
    choosing = true;
    button->showLoadingForTransitionScreens();
    run(act::sequence(act::wait(0.2f), act::call([this, report = std::move(report)] {
        choosing = false;
        report();
    })));
}

bool GVScreen::isTapped(const GVButton* button, Vec2 point) const
{
    return !choosing && button->isVisible() && button->isviwIconVisible() && button->boundingBox().contains(point);
}

void GVScreen::show()
{
    choosing = false;
    GVCustomSprite::show();
}

void GVScreen::onExit()
{
    choosing = false;
    notifications().forget(this);
    removeChild(GVLoader::loaderTag);
}
