#pragma once

#include "CustomSprites/GVCustomSprite.h"

enum GVButtonType : int {
    ButtonTitle,                                ///< the title alone
    ButtonIconAndTitle,
    ButtonIcon,                                 ///< the icon alone, centred
};

/// A box with a stretched background, an icon and a one-line title. Build it in this order: create, menu style, icon,
/// then add it to its screen. A button that shows "Loading..." is busy: its screen asks `isviwIconVisible` before
/// it takes a tap.
class GVButton : public GVCustomSprite {
public:
    static GVButton* createWithRectAndType(const Rect& rect, GVButtonType type);    ///< centred in `rect`
    /// With icon and title, in the game's common look.
    static GVButton* createMenuButton(const Rect& rect, const std::string& title, const std::string& icon, bool highlight = false);
    static GVButton* createWithRect(const Rect& rect) { return createWithRectAndType(rect, ButtonTitle); }
    static GVButton* create(GVButtonType type) { return createWithRectAndType({0, 0, 20, 20}, type); }

    /// The game's common look. A highlighted one glows slowly.
    void setAsMenuButtonWithTitle(const std::string& title, bool highlight);
    /// The same with an icon; also brings a busy button back.
    void restyle(const std::string& title, const std::string& icon, bool highlight = false);
    void setAsBrainButton();
    void setAsLivesButton();

    /// A highlight picture pulses over the background; an empty name leaves it out.
    virtual void setBackgroundWithImageName(const std::string& imageName, const std::string& highlightImageName);
    virtual void setButtonIconWithImageName(const std::string& imageName);
    void setButtonTitle(const std::string& title);
    void setButtonTitleBooster(const std::string& title);       ///< larger, centred over the inner width
    void setButtonTitleColor(Color color);
    void setButtonTitlePosition(Vec2 position);
    void setButtonType(GVButtonType type);
    const std::string& getButtonTitle() const { return titleText; }
    void hideBackground();
    void showBackground();
    void setHidden(bool hidden);

    void showLoading();
    void showLoadingForTransitionScreens();
    bool isviwIconVisible() const;              ///< false while the button shows "Loading..."
    void animateJelly();                        ///< wobbles from here on

    void initialize() override;
    void updateFrames() override;
    void adjustToNewScale(float x, float y);
    /// Goes to background, icon and title; the button's own stays.
    void setOpacity(uint8_t opacity) override;

protected:
    void update(float seconds) override;

private:
    void measureInsets();
    float fitIcon();                            ///< gives its width after scaling
    float innerHeight() const { return size().height - 2 * inset.y; }
    void setTitleLabel(const std::string& title, float heightShare, float width);
    void placeTitle(float x);

    Sprite* background = nullptr;
    Sprite* icon = nullptr;
    Label* titleLabel = nullptr;
    std::string titleText;
    float titleWidth = 0;                       ///< of the title's box; 0 leaves it to the text
    Vec2 inset;
    Color titleColor = black;
    GVButtonType buttonType = ButtonTitle;
    bool loading = false;
    float jellyClock = 0;
};
