#pragma once

#include "engine/input/Input.h"
#include "engine/node/Node.h"

#include <functional>

namespace engine {

/// A window onto a larger content that a finger pulls along one direction. A flick lets it coast; at its ends
/// it springs back.
class ScrollView : public Node {
public:
    enum class Direction { horizontal, vertical };

    static ScrollView* create(Size size, Direction direction) { return make<ScrollView>(size, direction); }
    bool init(Size size, Direction direction);

    Node* content() const { return holder; }    ///< add to this
    void setContentSize(Size size) { holder->setSize(size); }
    void setOffset(Vec2 offset);                ///< where the content's lower-left corner stands
    Vec2 offset() const { return holder->position(); }
    void setLocked(bool locked);                ///< a locked one stays where it is and lets all touches pass
    std::function<void()> onScroll;             ///< at every move of the content; a still tap moves nothing

protected:
    void update(float seconds) override;

private:
    bool grab(const Touch& touch);
    void pull(const Touch& touch);
    void drop(const Touch& touch);
    void scrollTo(float position);
    void place(Vec2 offset);

    Node* holder = nullptr;
    Kept<TouchListener> listener;
    float Vec2::*along = nullptr;               ///< the coordinate that scrolls
    float Size::*length = nullptr;
    int finger = 0;
    bool held = false;                          ///< by the finger
    bool pulled = false;                        ///< the finger has moved far enough to scroll
    float grabbedAt = 0;                        ///< where the content was when the finger came down
    float before = 0;                           ///< where it was a step ago
    float speed = 0;                            ///< points a step
};

}
