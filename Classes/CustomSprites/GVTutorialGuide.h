#pragma once

#include "CustomSprites/GVButton.h"
#include "actors/HandCommon.h"

/// Explains a screen, or a bar: a message slides in beside what it is about, a hand may point there, and all that is
/// not highlighted lies in the shade. The next message slides the last one out.
///
/// A screen derives from it as well. Positions are its own.
class GVTutorialGuide {
public:
    /// The message comes to rest `offset` from its usual place beside `position`. An animated hand taps there; any
    /// other one only stands there, as visible as it was.
    void addTutorialTippoHandWithMessage(Vec2 position, const std::string& message, bool animate, Vec2 offset);

protected:
    /// In shares of the window
    struct Look {
        float fontHeight = 0.068f;
        Vec2 messagePlace{0.059f, 0.18f};       ///< of the message's upper left corner, from the hand
        uint8_t shade = 200;
        bool hasNextButton = true;
    };
    GVTutorialGuide(GVCustomSprite* screen, const Look& look) : guidedScreen(screen), look(look) {}

    /// Only these stand out of the shade from now on.
    void highlight(const std::vector<Node*>& nodes);
    bool isNextTapped(Vec2 point) const;
    /// The hand turns round and taps at the left button of a title bar; the message stands `drop` of the window lower.
    void pointAtLeftButton(Node* titleBar, const std::string& message, float drop);
    void tapFromBelow(Vec2 point);              ///< the hand, once it has been added
    void hideHand();
    void endTutorial();                         ///< all of it goes

    int tutorialStep = 0;                       ///< 0 while none runs
    HandCommon* tutorialHand = nullptr;
    Label* tutorialMessageLabel = nullptr;
    Sprite* tutorialShade = nullptr;
    GVButton* tutorialNextButton = nullptr;
    Node* shadeHolder = nullptr;                ///< what holds the nodes to highlight, if it isn't the screen

private:
    void placeHand(Vec2 position);
    void slideIn(const std::string& message, Vec2 place);
    void addShade();

    GVCustomSprite* guidedScreen;
    Look look;
    struct Highlight { Node* node; int z; };
    std::vector<Highlight> highlights;
};
