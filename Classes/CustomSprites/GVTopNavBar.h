#pragma once

#include "CustomSprites/GVTutorialGuide.h"

class GVTopNavBarDelegate {
public:
    virtual void topNavBarLeftButtonSelected() {}
    virtual void topNavBarRightButtonSelected() {}
};

/// The strip along the upper edge of a screen: a title between two buttons. It hears taps from `show` to `hide`, and
/// forgets its delegate when it leaves the stage.
class GVTopNavBar : public GVCustomSprite, public GVTutorialGuide {
public:
    static GVTopNavBar* create();               ///< already in its place in the window
    GVTopNavBar();
    GVTopNavBarDelegate* delegate = nullptr;

    void addTitle(const std::string& text);     ///< like the buttons, replaces the earlier one
    void addLeftButtonWithImageName(const std::string& imageName);
    void addRightButtonWithImageName(const std::string& imageName, bool enlarged);
    // A hidden button takes no taps.
    void showLeftButton() { leftButton->setVisible(true); }
    void hideLeftButton() { leftButton->setVisible(false); }
    void showRightButton() { rightButton->setVisible(true); }
    void hideRightButton() { rightButton->setVisible(false); }

    /// A hand and a message lead to the right button, until it is tapped.
    void viewShopTutorial();
    void addTutorialTippoHand(Vec2 position, Vec2 offset);

    void show() override;
    void hide() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void onExit() override { delegate = nullptr; }

private:
    float buttonSize() const { return 0.8f * size().height; }
    float buttonY() const { return (size().height - buttonSize()) / 2; }
    void setButton(Sprite*& button, const std::string& imageName, float side);

    Sprite* leftButton = nullptr;
    Sprite* rightButton = nullptr;
    Label* titleLabel = nullptr;
};
