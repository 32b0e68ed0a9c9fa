#pragma once

#include "engine/action/Actions.h"

/// What the kinds of actions share. Only engine/action needs it.
namespace engine {

/// Goes from a start to an end in a fixed time.
class Tween : public Action {
public:
    float duration() const override { return static_cast<float>(span); }
    void start() override { begun = false; }
    bool advance(Node& node, double& seconds) override;
    void show(Node& node, float fraction) override;

protected:
    void last(float seconds) { span = std::max(0.0f, seconds); }
    /// Reads what it starts from.
    virtual void begin(Node& node) { (void)node; }
    /// Brings the node to a part of the way: 0 is the start, 1 exactly the end.
    virtual void apply(Node& node, float fraction) = 0;

private:
    bool begun = false;
    double span = 0;
    double elapsed = 0;
};

/// Can only go forward: where an easing turns back it stands still. So everything in it happens once.
class Forward : public Action {
public:
    void start() override { shown = 0; ended = false; }
    void show(Node& node, float fraction) override;

private:
    double shown = 0;                           ///< seconds
    bool ended = false;
};

/// Does something at once. Without an opposite it is its own way back.
Action* instant(std::function<void(Node& node)> deed, std::function<Action*()> opposite = {});

}
