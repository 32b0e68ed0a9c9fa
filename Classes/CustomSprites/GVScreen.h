#pragma once

#include "CustomSprites/GVButton.h"
#include "OnlyOne.h"

/// The base of the screens that cover the window: a dimming layer, as a rule with a panel on it. It hears the back
/// key only while nothing lies over it, takes one choice at a time, and forgets its observers when it leaves the stage.
class GVScreen : public GVCustomSprite {
public:
    bool init() override;
    bool isOverlay() const override { return true; }
    void show() override;
    void hide() override;                       ///< with its open questions
    bool onTouchBegan(const Touch& touch) override;

protected:
    /// The window in black, this much of it.
    void dimWindow(uint8_t opacity);
    /// The popup picture stretched over `box`, and over it an unseen panel that holds the content.
    void addPanel(const Rect& box);
    void addPanel(float widthShare, float heightShare);     ///< in the middle of the window, in shares of it
    Sprite* panel = nullptr;
    Sprite* popupBackground = nullptr;

    // Rows of text, each below the one before
    float rowHeight = 0.06f;                    ///< shares of the panel's height
    float rowGap = 0.02f;
    float getLabelHeight() const { return rowHeight * panel->boundingBox().height; }
    void addLabelBelowLabel(Label* label, const Node* above);   ///< places it; the caller adds it
    Label* createLabel(const std::string& text, float size, Color color) const;
    /// A text as high as its row; without `above` the row is the panel's first.
    Label* addRow(const std::string& text, Color color, const Node* above = nullptr);

    /// One of `count` equal buttons that hang over the panel's lower edge, with equal gaps. Its size is in shares of
    /// the panel, `hanging` the share of its height below the edge. It has no look before its `restyle`.
    GVButton* addEdgeButton(int index, int count, Size share, float hanging = 0.5f);
    /// Mox's state, below a row and a little to the left.
    Sprite* addPictureBelow(const Node* above, const std::string& name, float scale);

    /// Shows "Loading..." on the tapped button and reports 0.2 s later. Until then `isChoosing` holds, and the
    /// screen takes neither a tap nor the back key.
    void choose(GVButton* button, std::function<void()> report);
    bool isChoosing() const { return choosing; }
    /// Is deaf in the same way for a moment: who was still playing when the screen came up hasn't seen it.
    void ignoreFirstTaps();
    bool isTapped(const GVButton* button, Vec2 point) const;    ///< visible, not busy, and hit

    virtual void backKeyReleased() {}
    virtual bool answersBackKey() const { return topOverlay() == this; }
    void onExit() override;

private:
    void removeBoxes();                         ///< questions and the loader

    Kept<KeyListener> keyListener;
    bool choosing = false;
};

constexpr Color titleColor{80, 80, 80};
constexpr Color goldColor{238, 195, 23};

/// A screen that exists once for the whole game and goes from scene to scene. It reports to the delegate of its last
/// owner, who attaches it first and then sets himself: leaving the old stage clears the delegate.
template <class Screen, class Delegate, class Base = GVScreen>
class GVSharedScreen : public Base {
public:
    static Screen* getInstance(Delegate* delegate)
    {
        Screen* screen = onlyOne<Screen>();
        screen->delegate = delegate;
        return screen;
    }
    static Screen* create()
    {
        auto* screen = make<Screen>();
        if (screen)
            screen->initialize();
        return screen;
    }
    void setDelegate(Delegate* newDelegate) { delegate = newDelegate; }

    bool onTouchBegan(const Touch& touch) override { return delegate && Base::onTouchBegan(touch); }

protected:
    bool answersBackKey() const override { return delegate && Base::answersBackKey(); }
    void onExit() override
    {
        delegate = nullptr;
        Base::onExit();
    }

    Delegate* delegate = nullptr;
};
