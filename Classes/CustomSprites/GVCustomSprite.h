#pragma once

#include "Game.h"

/// The base of every overlay screen, bar, box and widget: a sprite that is shown and hidden, that may listen for
/// touches, and that may carry a black panel with round ends behind its content. Made by its own `create` it is
/// such a panel and nothing more.
///
/// A widget reports nothing: the screen that owns it tests the widget's box on a touch and calls its own delegate.
class GVCustomSprite : public Sprite {
public:
    static GVCustomSprite* create();

    virtual void show();                        ///< the base only makes it visible
    virtual void hide();
    virtual void initialize() {}                ///< builds the content; run once by each class's create
    virtual void updateFrames() {}              ///< lays the content out again

    /// True when the touch lies in the box of the visible sprite.
    virtual bool onTouchBegan(const Touch& touch);
    virtual void onTouchMoved(const Touch&) {}
    virtual void onTouchEnded(const Touch&) {}
    void addTouchListener();                    ///< replaces an earlier one; hears touches without stopping them
    void removeTouchListener();

    /// Its lower-left corner in the parent, and its size.
    void setRect(const Rect& rect);
    /// Moves the sprite to another parent; its running actions and timers end.
    void addToParent(Node* node, int z = 0);

    bool hasRoundedBackground = false;
    Sprite* backgroundBlack = nullptr;          ///< the panel's colour
    /// Builds the panel anew for the present size, if `hasRoundedBackground` is set.
    void addRoundedCornerBlackBackground();
    void setOpacityBackgroundBlack(float opacity);

    /// Screens, boxes and loaders lie over what is beneath them; bars and widgets belong to it.
    virtual bool isOverlay() const { return false; }
    /// Whether an overlay lies over the one that holds this sprite.
    bool isCovered() const;

    void adjustToNewScale(float scale);
    void adjustToNewScale(float x, float y);
    void printRect() const;

    /// Clips its children to a rectangle with round corners.
    static ClipNode* createRoundedRectMaskNode(Size size, float radius, float ignored, int segments);
    /// Writes `segments` points of the curve, from its start on and without its end.
    static void appendCubicBezier(int startIndex, std::vector<Vec2>& points, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, int segments);

protected:
    /// The present box size in the parent's space.
    Size boxSize() const { return boundingBox().size(); }

private:
    Kept<TouchListener> touchListener;
};

/// The front-most visible overlay of the running scene; null when nothing lies over it. It alone answers the back key.
GVCustomSprite* topOverlay();
/// True for the first who asks after a press of the back key: what it closes doesn't uncover a second answer.
bool takeBackKey();
/// Whether the two are a double tap.
bool isSecondTap(const Touch& touch, const Touch& first);
