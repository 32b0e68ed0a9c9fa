/*
 * Changes scale, skew, opacity and colour over time, and adds two timed actions that need no goal:
 * blinking and plain waiting. A constant table entry per property holds the functions that read
 * and write it as three floats, so one class does the arithmetic for all four. The factories below
 * pick an entry and a kind of goal. When a change begins it reads the node and works out both
 * ends; each later step computes the value from those ends alone and writes it, unless
 * ActionRunner says it has to give way.
 */
#include "engine/action/ActionRunner.h"
#include "engine/action/Parts.h"

#include <array>

namespace engine {

namespace {

using Values = std::array<float, 3>;

// Properties with fewer than three numbers leave the rest at zero. The arithmetic runs over all
// three, but write takes only those that the property has.
struct Property {
    ActionRunner::Value value;
    Values (*read)(const Node& node);
    void (*write)(Node& node, const Values& values);
};

uint8_t channel(float value)
{
    // Clamps before narrowing, so that 300 ends as 255 and -20 as 0 instead of wrapping round.
    return static_cast<uint8_t>(std::clamp(std::lround(value), 0l, 255l));
}

constexpr Property scaling{ActionRunner::scale,
    [](const Node& node) { return Values{node.scaleX(), node.scaleY()}; },
    [](Node& node, const Values& values) { node.setScale(values[0], values[1]); }};
constexpr Property slant{ActionRunner::skew,
    [](const Node& node) { return Values{node.skew().x, node.skew().y}; },
    [](Node& node, const Values& values) { node.setSkew({values[0], values[1]}); }};
constexpr Property opacity{ActionRunner::opacity,
    [](const Node& node) { return Values{static_cast<float>(node.opacity())}; },
    [](Node& node, const Values& values) { node.setOpacity(channel(values[0])); }};
constexpr Property tint{ActionRunner::color,
    [](const Node& node) {
        const Color color = node.color();
        return Values{static_cast<float>(color.red), static_cast<float>(color.green), static_cast<float>(color.blue)};
    },
    [](Node& node, const Values& values) { node.setColor({channel(values[0]), channel(values[1]), channel(values[2])}); }};

enum class Goal { value, distance, factor };

/// Sets a value on its way to the goal, whatever else changes it.
class Change : public Tween<Change> {
public:
    bool init(float seconds, const Property* property, Goal kind, const Values& goal)
    {
        setDuration(seconds);
        this->property = property;
        this->kind = kind;
        this->goal = goal;
        return true;
    }
    Action* copy() const override { return make<Change>(duration(), property, kind, goal); }
    Action* reversed() const override
    {
        // The starting value is known only once the action begins, so a stated goal has no way
        // back. A factor of 2 turns back as 0.5, a distance of 30 as -30.
        if (kind == Goal::value)
            return nullptr;
        Values back;
        for (size_t i = 0; i < back.size(); ++i)
            back[i] = kind == Goal::factor ? 1 / goal[i] : -goal[i];
        return make<Change>(duration(), property, kind, back);
    }

    void begin(Node& node)
    {
        // The number identifies this change in every later call of givesWay, so it must be fetched
        // anew each time the action begins.
        latest = ActionRunner::beginToSet(node, property->value);
        from = property->read(node);
        // The end may lie outside the range of the property. A red of 60 tinted by -100 heads for
        // -40, and channel() holds it at 0 from fraction 0.6 on.
        for (size_t i = 0; i < to.size(); ++i)
            to[i] = kind == Goal::value ? goal[i] : kind == Goal::factor ? from[i] * goal[i] : from[i] + goal[i];
    }
    void apply(Node& node, float fraction)
    {
        if (ActionRunner::givesWay(node, property->value, latest))
            return;
        Values now = to;
        // The end is written as computed, without the rounding error of the interpolation.
        // Fractions below 0 or above 1, as some easings give, extrapolate.
        if (fraction != 1)
            for (size_t i = 0; i < now.size(); ++i)
                now[i] = from[i] + (to[i] - from[i]) * fraction;
        property->write(node, now);
    }

private:
    const Property* property = nullptr;
    unsigned latest = 0;
    Goal kind = Goal::value;
    Values goal{};
    Values from{};
    Values to{};
};

// The action keeps only the address of the property, so it must be one of the constants above or
// something else that outlives the action.
Action* change(float seconds, const Property& property, Goal kind, const Values& goal)
{
    return make<Change>(seconds, &property, kind, goal);
}

class Blink : public Tween<Blink> {
public:
    bool init(float seconds, int times)
    {
        setDuration(seconds);
        this->times = times;
        return true;
    }
    Action* copy() const override { return make<Blink>(duration(), times); }
    Action* reversed() const override { return copy(); }

    void apply(Node& node, float fraction)
    {
        const float blinks = fraction * times;
        // Each blink is hidden in its first half and visible in its second: with 2 blinks,
        // fraction 0.25 gives 0.5 and shows the node. The test for the end is needed because a
        // whole number of blinks has no remainder and would leave the node hidden.
        node.setVisible(fraction >= 1 || blinks - std::floor(blinks) >= 0.5f);
    }

private:
    int times = 0;
};

class Wait : public Tween<Wait> {
public:
    bool init(float seconds)
    {
        setDuration(seconds);
        return true;
    }
    Action* copy() const override { return make<Wait>(duration()); }
    Action* reversed() const override { return copy(); }

    // Nothing to apply: Tween counts the time and hands on what is left of it.
    void apply(Node&, float) {}
};

}

namespace act {

Action* scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
Action* scaleTo(float seconds, float x, float y) { return change(seconds, scaling, Goal::value, {x, y}); }
Action* scaleBy(float seconds, float factor) { return scaleBy(seconds, factor, factor); }
Action* scaleBy(float seconds, float x, float y) { return change(seconds, scaling, Goal::factor, {x, y}); }
Action* skewBy(float seconds, Vec2 degrees) { return change(seconds, slant, Goal::distance, {degrees.x, degrees.y}); }
Action* fadeTo(float seconds, uint8_t target) { return change(seconds, opacity, Goal::value, {static_cast<float>(target)}); }
// Starts from the opacity the node has, not from 0, and like every fade to a stated value it has
// no way back.
Action* fadeIn(float seconds) { return fadeTo(seconds, 255); }
Action* fadeOut(float seconds) { return fadeTo(seconds, 0); }
Action* tintTo(float seconds, Color color)
{
    return change(seconds, tint, Goal::value, {static_cast<float>(color.red), static_cast<float>(color.green), static_cast<float>(color.blue)});
}
Action* tintBy(float seconds, int red, int green, int blue)
{
    return change(seconds, tint, Goal::distance, {static_cast<float>(red), static_cast<float>(green), static_cast<float>(blue)});
}
Action* blink(float seconds, int times) { return make<Blink>(seconds, times); }
Action* wait(float seconds) { return make<Wait>(seconds); }

}

}
