/*
 * Moves and turns nodes. Move joins a property, which says how to read and set a value, with a
 * way, which says what lies between two values. It remembers what it last wrote and shifts its
 * ends by any difference it finds, so several moves on one node add up. TurnTo goes through
 * ActionRunner instead, because it has to end on a stated angle while other turns are going on.
 */
#include "engine/action/ActionRunner.h"
#include "engine/action/Parts.h"

namespace engine {

namespace {

// What moves

struct Place {
    static Vec2 of(const Node& node) { return node.position(); }
    static void set(Node& node, Vec2 position) { node.setPosition(position); }
};

struct Turn {
    static float of(const Node& node) { return node.rotation(); }
    static void set(Node& node, float degrees) { node.setRotation(degrees); }
};

struct CardTurn {
    static float of(const Node& node) { return node.flipTurn(); }
    static void set(Node& node, float degrees) { node.setFlipTurn(degrees); }
};

// The ways from one value to another. `origin` is where the way's own points count from.

template <class Value>
struct Straight {
    Value goal;

    Value between(Value from, Value to, Value, float fraction) const { return from + (to - from) * fraction; }
    Straight reversed() const { return {-goal}; }
};

struct Hops {
    Vec2 goal;
    float height;
    int count;

    Vec2 between(Vec2 from, Vec2 to, Vec2, float fraction) const
    {
        // How far the current hop has come, from 0 to 1. The parabola 4 * hop * (1 - hop) is 0 at
        // both ends and 1 in the middle: with 2 hops, fraction 0.25 is the top of the first.
        const float hop = fraction * count - std::floor(fraction * count);
        return from + (to - from) * fraction + Vec2{0, height * 4 * hop * (1 - hop)};
    }
    Hops reversed() const { return {-goal, height, count}; }
};

// Has no reversed() on purpose of the check in Move, which then returns null for it.
struct Bezier {
    Vec2 goal;
    Vec2 control1, control2;

    Vec2 between(Vec2 from, Vec2 to, Vec2 origin, float t) const
    {
        const float u = 1 - t;
        // The four weights add up to 1; halfway they are 1/8, 3/8, 3/8 and 1/8. The control points
        // count from the origin, the two ends do not.
        return from * (u * u * u) + (origin + control1) * (3 * u * u * t) + (origin + control2) * (3 * u * t * t) + to * (t * t * t);
    }
};

/// Takes a value along a way, and the way along with whatever else changes the value meanwhile.
template <class Property, class Way>
class Move : public Tween<Move<Property, Way>> {
public:
    using Value = decltype(Way::goal);

    bool init(float seconds, bool absolute, const Way& way)
    {
        // The base depends on the template parameters, so its members are found only through
        // this->.
        this->setDuration(seconds);
        this->absolute = absolute;
        this->way = way;
        return true;
    }
    Action* copy() const override { return make<Move>(this->duration(), absolute, way); }
    Action* reversed() const override
    {
        if constexpr (requires { way.reversed(); })     // a curve leads only to a place
            return absolute ? nullptr : make<Move>(this->duration(), false, way.reversed());
        return nullptr;
    }

    void begin(Node& node)
    {
        from = left = Property::of(node);
        to = absolute ? way.goal : from + way.goal;
    }
    void apply(Node& node, float fraction)
    {
        // Something else has changed the value since the last step. On a way from 0 to 100, left
        // at 50 and found at 60, the ends become 10 and 110. The property must therefore read back
        // exactly what was set, or each step would look like a change from outside.
        if (const Value now = Property::of(node); now != left) {
            from += now - left;
            to += now - left;
        }
        // The origin of a relative way is its start. For an absolute one it is zero plus all
        // shifts so far, so the control points are positions that move along with the ends.
        left = fraction == 1 ? to : way.between(from, to, absolute ? to - way.goal : from, fraction);
        Property::set(node, left);
    }

private:
    Value left{};                               ///< the value as this action left it
    Value from{};
    Value to{};
    Way way{};
    bool absolute = false;
};

/// Ends on a stated angle by the shorter way, and leaves room for other turns meanwhile.
class TurnTo : public Tween<TurnTo> {
public:
    bool init(float seconds, float degrees)
    {
        setDuration(seconds);
        to = degrees;
        return true;
    }
    Action* copy() const override { return make<TurnTo>(duration(), to); }
    Action* reversed() const override { return nullptr; }

    void begin(Node& node)
    {
        latest = ActionRunner::beginToSet(node, ActionRunner::rotation);
        turned = ActionRunner::turned(node);
        // Between -180 and 180, which is the shorter way. From 10 to 350 it is -20, not 340.
        way = std::remainder(to - node.rotation(), 360.0f);
    }
    void apply(Node& node, float fraction)
    {
        // Counts back from the goal, so that the last step gives exactly the stated angle. In the
        // example it begins at 370, which is the same direction as 10, and falls to 350.
        if (!ActionRunner::givesWay(node, ActionRunner::rotation, latest))
            ActionRunner::turn(node, to - way * (1 - fraction), turned);
    }

private:
    unsigned latest = 0;
    float turned = 0;
    float way = 0;
    float to = 0;
};

template <class Property, class Way>
Action* move(float seconds, bool absolute, const Way& way)
{
    return make<Move<Property, Way>>(seconds, absolute, way);
}

}

namespace act {

Action* moveTo(float seconds, Vec2 position) { return move<Place>(seconds, true, Straight{position}); }
Action* moveBy(float seconds, Vec2 distance) { return move<Place>(seconds, false, Straight{distance}); }
Action* jumpTo(float seconds, Vec2 position, float height, int jumps) { return move<Place>(seconds, true, Hops{position, height, jumps}); }
Action* jumpBy(float seconds, Vec2 distance, float height, int jumps) { return move<Place>(seconds, false, Hops{distance, height, jumps}); }
Action* bezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end) { return move<Place>(seconds, true, Bezier{end, control1, control2}); }
Action* rotateTo(float seconds, float degrees) { return make<TurnTo>(seconds, degrees); }
Action* rotateBy(float seconds, float degrees) { return move<Turn>(seconds, false, Straight{degrees}); }
Action* flipTurnBy(float seconds, float degrees) { return move<CardTurn>(seconds, false, Straight{degrees}); }

}

}
