#pragma once

#include "Game.h"

class GVLevelButton;

class GVMenuLevelScrollerDelegate {
public:
    virtual void menuLevelScrollerSelectedLevel(int levelId) { (void)levelId; }
};

/// All levels as tiles in two columns, to scroll through and to tap.
class GVMenuLevelScroller : public Node {
public:
    static GVMenuLevelScroller* createWithRect(const Rect& rect) { return make<GVMenuLevelScroller>(rect); }
    bool init(const Rect& rect);

    GVMenuLevelScrollerDelegate* delegate = nullptr;

private:
    void addLevelButtons();
    void onTouchEnded(const Touch& touch);

    ScrollView* scrollView = nullptr;
    std::vector<GVLevelButton*> tiles;          ///< in the order of levels
    bool dragged = false;                       ///< the touch scrolls, it chooses nothing
};
