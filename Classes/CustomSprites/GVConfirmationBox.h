#pragma once

#include "CustomSprites/GVButton.h"

class GVConfirmationBoxDelegate {
public:
    virtual void confirmationBoxAcceptSelected() {}
    virtual void confirmationBoxDeclineSelected() {}
};

/// Asks the player a question, or tells him something, over a dimmed window. Each call builds a new box, adds it to
/// `view` and shows it; the answer goes to the delegate and the box goes.
///
/// The box neither claims nor stops touches: its owner switches his own off first and back on in his answers.
class GVConfirmationBox : public GVCustomSprite {
public:
    static constexpr int boxTag = 980765;

    /// Yes calls accept, No decline.
    static GVConfirmationBox* showWithTitleAndMessageInView(const std::string& title, const std::string& message, Node* view,
                                                            GVConfirmationBoxDelegate* delegate);
    /// Ok calls decline. A countdown box shows how long the bonus level stays locked, also after it was answered; then
    /// it unlocks the level and calls accept and decline.
    static GVConfirmationBox* showWithTitleAndMessageInViewWithOk(const std::string& title, const std::string& message, Node* view,
                                                                  GVConfirmationBoxDelegate* delegate, bool isCountdown, Vec2 boxPosition);
    static GVConfirmationBox* showForSocialSharing(const std::string& title, const std::string& message, Node* view,
                                                   GVConfirmationBoxDelegate* delegate, const std::string& text,
                                                   const std::string& otherText, Vec2 boxPosition);

    void enableYesNo();
    void enableOk();
    void setupForSocialSharing() {}             ///< such a box has nothing of its own

    bool isOverlay() const override { return true; }
    void initialize() override;
    void hide() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void update(float seconds) override;
    void onExit() override;

private:
    static GVConfirmationBox* build(const std::string& title, const std::string& message, Node* view,
                                    GVConfirmationBoxDelegate* delegate, bool isCountdown, Vec2 boxPosition);
    void addLabels(Vec2 margin, float innerWidth, float innerHeight, float buttonHeight);
    GVButton* addButton(const Rect& rect, const char* title, const char* icon);
    void endCountdown();

    std::string title;
    std::string message;
    Sprite* panel = nullptr;
    Label* titleLabel = nullptr;
    Label* messageLabel = nullptr;
    GVButton* yesButton = nullptr;
    GVButton* noButton = nullptr;
    GVButton* okButton = nullptr;
    Vec2 boxPosition;
    Node* view = nullptr;
    GVConfirmationBoxDelegate* delegate = nullptr;
    bool isCountdown = false;
    Touch openingTouch;                         ///< a double tap on a price is no answer
};
