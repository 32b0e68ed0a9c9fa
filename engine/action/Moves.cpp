#include "engine/action/Parts.h"

namespace engine {

namespace {

struct Place {
    using Value = Vec2;
    static Vec2 of(const Node& node) { return node.position(); }
    static void set(Node& node, Vec2 position) { node.setPosition(position); }
};

struct Turn {
    using Value = float;
    static float of(const Node& node) { return node.rotation(); }
    static void set(Node& node, float degrees) { node.setRotation(degrees); }
};

struct CardTurn {
    using Value = float;
    static float of(const Node& node) { return node.flipTurn(); }
    static void set(Node& node, float degrees) { node.setFlipTurn(degrees); }
};

/// Leads from one value to another and takes along whatever else changes the value meanwhile.
template <class Property>
class Share : public Tween {
public:
    using Value = typename Property::Value;

    bool init(float seconds, Value goal, bool absolute)
    {
        last(seconds);
        this->goal = goal;
        this->absolute = absolute;
        return true;
    }
    Action* copy() const override { return make<Share>(duration(), goal, absolute); }
    Action* reversed() const override { return absolute ? nullptr : make<Share>(duration(), -goal, false); }

protected:
    void begin(Node& node) override
    {
        from = left = Property::of(node);
        to = absolute ? goal : from + goal;
    }
    void apply(Node& node, float fraction) override
    {
        const Value moved = Property::of(node) - left;
        from += moved;
        to += moved;
        left = fraction == 1 ? to : between(fraction);
        Property::set(node, left);
    }
    virtual Value between(float fraction) const { return from + (to - from) * fraction; }

    Value goal{};
    bool absolute = false;
    Value from{};
    Value to{};

private:
    Value left{};                               ///< the value as this action left it
};

class Jump : public Share<Place> {
public:
    bool init(float seconds, Vec2 goal, bool absolute, float height, int jumps)
    {
        this->height = height;
        this->jumps = jumps;
        return Share::init(seconds, goal, absolute);
    }
    Action* copy() const override { return make<Jump>(duration(), goal, absolute, height, jumps); }
    Action* reversed() const override { return absolute ? nullptr : make<Jump>(duration(), -goal, false, height, jumps); }

private:
    Vec2 between(float fraction) const override
    {
        const float jump = fraction * jumps - std::floor(fraction * jumps);
        return Share::between(fraction) + Vec2{0, height * 4 * jump * (1 - jump)};
    }

    float height = 0;
    int jumps = 0;
};

class Bezier : public Share<Place> {
public:
    bool init(float seconds, Vec2 control1, Vec2 control2, Vec2 goal, bool absolute)
    {
        this->control1 = control1;
        this->control2 = control2;
        return Share::init(seconds, goal, absolute);
    }
    Action* copy() const override { return make<Bezier>(duration(), control1, control2, goal, absolute); }
    Action* reversed() const override
    {
        return absolute ? nullptr : make<Bezier>(duration(), control2 - goal, control1 - goal, -goal, false);
    }

private:
    void begin(Node& node) override
    {
        Share::begin(node);
        const Vec2 origin = absolute ? from : Vec2{};
        way1 = control1 - origin;
        way2 = control2 - origin;
    }
    Vec2 between(float t) const override
    {
        const float u = 1 - t;
        return from + way1 * (3 * u * u * t) + way2 * (3 * u * t * t) + (to - from) * (t * t * t);
    }

    Vec2 control1;
    Vec2 control2;
    Vec2 way1;                                  ///< from the start to the control points
    Vec2 way2;
};

/// Ends on a stated angle by the shorter way.
class TurnTo : public Share<Turn> {
public:
    Action* copy() const override { return make<TurnTo>(duration(), goal, true); }

private:
    void begin(Node& node) override
    {
        node.setRotation(goal - std::remainder(goal - node.rotation(), 360.0f));
        Share::begin(node);
    }
};

}

namespace act {

Action* moveTo(float seconds, Vec2 position) { return make<Share<Place>>(seconds, position, true); }
Action* moveBy(float seconds, Vec2 distance) { return make<Share<Place>>(seconds, distance, false); }
Action* jumpTo(float seconds, Vec2 position, float height, int jumps) { return make<Jump>(seconds, position, true, height, jumps); }
Action* jumpBy(float seconds, Vec2 distance, float height, int jumps) { return make<Jump>(seconds, distance, false, height, jumps); }
Action* bezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end) { return make<Bezier>(seconds, control1, control2, end, true); }
Action* bezierBy(float seconds, Vec2 control1, Vec2 control2, Vec2 end) { return make<Bezier>(seconds, control1, control2, end, false); }
Action* rotateTo(float seconds, float degrees) { return make<TurnTo>(seconds, degrees, true); }
Action* rotateBy(float seconds, float degrees) { return make<Share<Turn>>(seconds, degrees, false); }
Action* flipTurnTo(float seconds, float degrees) { return make<Share<CardTurn>>(seconds, degrees, true); }
Action* flipTurnBy(float seconds, float degrees) { return make<Share<CardTurn>>(seconds, degrees, false); }

}

}
