#pragma once

#include "engine/action/Actions.h"
#include "engine/node/Stage.h"

/// What the kinds of actions share. Only engine/action needs it.
namespace engine {

/// A time is over when less than this is missing.
constexpr double tolerance = 0.001 / Stage::stepsPerSecond;

/// Goes from a start to an end in a fixed time. `Kind` is the class that derives from it. It has
///     void begin(Node& node);                  reads what it starts from
///     void apply(Node& node, float fraction);  brings the node to a part of the way; 1 is exactly the end
/// and is named here so that a step costs one virtual call only: thousands of moves may run.
template <class Kind>
class Tween : public Action {
public:
    float duration() const override { return static_cast<float>(span); }
    void setDuration(float seconds) override { span = std::max(0.0f, seconds); }
    void start() override { begun = false; }
    bool advance(Node& node, double& seconds) override
    {
        beginOnce(node);
        elapsed += seconds;
        if (elapsed + tolerance < span) {
            kind().apply(node, elapsed > tolerance ? static_cast<float>(elapsed / span) : 0);
            return false;
        }
        kind().apply(node, 1);
        seconds = elapsed - span;
        return true;
    }
    void show(Node& node, float fraction) override
    {
        beginOnce(node);
        kind().apply(node, fraction);
    }

protected:
    void begin(Node&) {}

private:
    Kind& kind() { return static_cast<Kind&>(*this); }
    void beginOnce(Node& node)
    {
        if (begun)
            return;
        begun = true;
        elapsed = 0;
        kind().begin(node);
    }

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
