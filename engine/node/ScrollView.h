#pragma once

#include "engine/input/Input.h"
#include "engine/node/Node.h"

#include <functional>

namespace engine {

/// A window onto a larger content that a finger pulls along one direction; it springs back at the ends.
class ScrollView : public Node {
public:
    enum class Direction { horizontal, vertical };

    static ScrollView* create(Size size, Direction direction) { return make<ScrollView>(size, direction); }
    bool init(Size size, Direction direction);

    Node* content() const { return holder; }    ///< add to this
    void setContentSize(Size size);
    void setOffset(Vec2 offset);                ///< where the content's lower-left corner stands
    Vec2 offset() const;
    void setLocked(bool locked);                ///< a locked one doesn't scroll and swallows the touches it covers
    std::function<void()> onScroll;             ///< at every move of the content; a still tap moves nothing

private:
    Node* holder = nullptr;
    Direction direction = Direction::horizontal;
    Kept<TouchListener> listener;
};

}
