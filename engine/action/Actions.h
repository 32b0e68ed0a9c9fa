#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/node/Node.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

class SpriteFrame;

/// Something that a node does by itself over time. Made by the functions of `act`, started by `Node::run`.
/// An action belongs to one node; for another one take a copy.
class Action : public Object {
public:
    virtual float duration() const = 0;         ///< seconds; infinite for endless ones
    /// Gives a simple action another duration while it runs. The time that has passed stays, so the node jumps
    /// to where it would be by now. One made of others keeps its duration.
    virtual void setDuration(float seconds) { (void)seconds; }
    virtual Action* copy() const = 0;
    virtual Action* reversed() const = 0;       ///< the way back; null where there is none (moves to a place)
    int tag() const { return label; }
    void setTag(int tag) { label = tag; }

    // For the runner and for actions made of others
    /// This action, or a copy when it already runs or is part of another one.
    Action* take();
    void giveBack() { taken = false; }
    /// Makes it ready to begin, again if need be. What it starts from is read when it first goes on.
    virtual void start() = 0;
    /// Goes on by `seconds`. True when it has ended; `seconds` is then the time left over.
    virtual bool advance(Node& node, double& seconds) = 0;
    /// For easings, in place of `advance`: goes to any part of the way, which may lie before its start or behind its end.
    virtual void show(Node& node, float fraction) = 0;

private:
    bool taken = false;
    int label = Node::noTag;
};

/// An action whose pace may change while it runs; at 0 it stands still.
class Speed : public Action {
public:
    virtual float factor() const = 0;
    virtual void setFactor(float factor) = 0;
};

/// All actions, as functions. Seconds first, then what for.
namespace act {

// Moves, jumps and turns add to whatever else changes the node meanwhile, and end exactly on their target when undisturbed.
Action* moveTo(float seconds, Vec2 position);
Action* moveBy(float seconds, Vec2 distance);
Action* jumpTo(float seconds, Vec2 position, float height, int jumps);
Action* jumpBy(float seconds, Vec2 distance, float height, int jumps);
Action* bezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end);   ///< points in the parent's space
Action* rotateTo(float seconds, float degrees);     ///< the shorter way
Action* rotateBy(float seconds, float degrees);
Action* flipTurnBy(float seconds, float degrees);   ///< about the vertical axis, like a card

// These set their value; of two at a time the later started one wins.
Action* scaleTo(float seconds, float scale);
Action* scaleTo(float seconds, float x, float y);
Action* scaleBy(float seconds, float factor);
Action* scaleBy(float seconds, float x, float y);
Action* skewBy(float seconds, Vec2 degrees);
Action* fadeTo(float seconds, uint8_t opacity);
Action* fadeIn(float seconds);
Action* fadeOut(float seconds);
Action* tintTo(float seconds, Color color);
Action* tintBy(float seconds, int red, int green, int blue);
Action* blink(float seconds, int times);            ///< starts hidden, ends visible
Action* progress(float seconds, float from, float to);  ///< percent, on a ProgressMeter

/// Each frame shows for `secondsPerFrame`; the last one stays.
Action* frames(const std::vector<SpriteFrame*>& pictures, float secondsPerFrame);
/// Frames by name: from a sheet, or whole pictures. Missing ones are left out.
Action* frames(const std::vector<std::string>& names, float secondsPerFrame);

// Done in an instant
Action* call(std::function<void()> callback);
Action* show();
Action* hide();
Action* flipX(bool flipped);                        ///< on a Sprite
Action* flipY(bool flipped);
Action* place(Vec2 position);
Action* removeSelf();

Action* wait(float seconds);

// Made of others
Action* sequence(const std::vector<Action*>& steps);
template <class... More> Action* sequence(Action* first, More*... more) { return sequence(std::vector<Action*>{first, more...}); }
Action* together(const std::vector<Action*>& parts);    ///< as long as its longest part
template <class... More> Action* together(Action* first, More*... more) { return together(std::vector<Action*>{first, more...}); }
Action* repeat(Action* action, int times);
Action* forever(Action* action);
Speed* speed(Action* action, float factor);

/// Keeps `target` in the middle of the window by moving the node that runs it; inside `bounds` unless they are empty.
Action* follow(Node* target, const Rect& bounds = {});

// Another pace for an action with an end
Action* easeIn(Action* action, float rate);         ///< fraction ^ rate
Action* easeOut(Action* action, float rate);        ///< fraction ^ (1 / rate)
Action* easeInOut(Action* action, float rate);      ///< (2 t)^rate / 2, then the same mirrored
Action* easeSineInOut(Action* action);
Action* easeQuadIn(Action* action);
Action* easeQuadInOut(Action* action);
Action* easeQuartOut(Action* action);
Action* easeBackIn(Action* action);
Action* easeBackOut(Action* action);
Action* easeBackInOut(Action* action);
Action* easeBounceIn(Action* action);
Action* easeBounceOut(Action* action);
Action* easeBounceInOut(Action* action);
Action* easeElasticOut(Action* action, float period = 0.3f);
Action* easeElasticInOut(Action* action, float period = 0.3f);

}

}
