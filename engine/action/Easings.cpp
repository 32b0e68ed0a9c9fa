/*
 * Bends the time of an action, so that it speeds up, slows down, swings or bounces on its way.
 * Ease wraps the action and runs as a tween of the same length; in each step it turns the share of
 * time into a share of the way and calls show() on the wrapped action, which is never advanced
 * directly. Every curve describes only the beginning of an easing, and at() derives the end and
 * the symmetrical form from it.
 */
#include "engine/action/Parts.h"

namespace engine {

namespace {

/// How an easing begins: the share of the way for a share of the time. Its end is the same curve turned round.
using Curve = float (*)(float time, float parameter);

float power(float time, float rate) { return std::pow(time, rate); }
float sine(float time, float) { return 1 - std::cos(time * pi / 2); }
/// Swings back first.
float back(float time, float swing) { return time * time * ((swing + 1) * time - swing); }
float elastic(float time, float period) { return -std::exp2(10 * (time - 1)) * std::sin((time - 1 - period / 4) * 2 * pi / period); }
/// Ever higher jumps; read backwards, a ball that drops and comes to rest.
float bounce(float time, float)
{
    // Each entry is one arc of a parabola: the time at which it ends, its middle and its height
    // there. For time 0.5, left is 0.5, the second arc applies, away is -0.125 and the result is
    // 0.25 - 0.0156, about 0.234.
    constexpr struct { float end, middle, height; } jumps[] = {
        {1 / 2.75f, 0, 1}, {2 / 2.75f, 1.5f / 2.75f, 1 / 4.0f}, {2.5f / 2.75f, 2.25f / 2.75f, 1 / 16.0f}, {1, 2.625f / 2.75f, 1 / 64.0f}};
    const float left = 1 - time;
    const auto* jump = jumps;
    // Stops within the table because the last arc ends at 1 and at() passes no time below 0.
    while (left > jump->end)
        ++jump;
    const float away = 2.75f * (left - jump->middle);
    return jump->height - away * away;
}

enum class Part { in, out, inOut };

class Ease : public Tween<Ease> {
public:
    bool init(float seconds, Action* eased, Curve curve, Part part, float parameter)
    {
        action = eased->take();
        setDuration(seconds);
        this->curve = curve;
        this->part = part;
        this->parameter = parameter;
        return true;
    }
    Action* copy() const override { return make<Ease>(duration(), action->copy(), curve, part, parameter); }
    Action* reversed() const override
    {
        Action* way = action->reversed();
        // On the way back the node must be at time t where it was at 1 - t, so in and out change
        // places. The symmetrical form is its own mirror image.
        const Part mirrored = part == Part::in ? Part::out : part == Part::out ? Part::in : part;
        return way ? make<Ease>(duration(), way, curve, mirrored, parameter) : nullptr;
    }

    void begin(Node&) { action->start(); }
    // An outer easing may overshoot, but the curves are made for 0 to 1 only; a power of a
    // negative time could be NaN.
    void apply(Node& node, float time) { action->show(node, at(std::clamp(time, 0.0f, 1.0f))); }

private:
    float at(float time) const
    {
        // Both ends are exact whatever the curve yields; the elastic one is not quite 0 at time 0.
        if (time == 0 || time == 1)
            return time;
        const bool out = part == Part::out || (part == Part::inOut && time > 0.5f);
        // The second half is the first one turned round. Squared in and out at 0.75: rest is 0.25,
        // the curve gives 0.25 for 0.5, half of that is 0.125, and the way is 0.875.
        const float rest = out ? 1 - time : time;
        const float way = part == Part::inOut ? curve(2 * rest, parameter) / 2 : curve(rest, parameter);
        return out ? 1 - way : way;
    }

    Kept<Action> action;
    Curve curve = power;
    Part part = Part::in;
    float parameter = 1;
};

constexpr float backSwing = 1.70158f;           ///< goes back by a tenth of the way

Action* ease(Action* action, Curve curve, Part part, float parameter = 0)
{
    return make<Ease>(action->duration(), action, curve, part, parameter);
}

}

namespace act {

Action* easeIn(Action* action, float rate) { return ease(action, power, Part::in, rate); }
// Uses the inverse power, not the curve turned round: at rate 2, a quarter of the time gives half
// of the way. easeQuartOut does turn its curve round.
Action* easeOut(Action* action, float rate) { return ease(action, power, Part::in, 1 / rate); }
Action* easeInOut(Action* action, float rate) { return ease(action, power, Part::inOut, rate); }
Action* easeSineInOut(Action* action) { return ease(action, sine, Part::inOut); }
Action* easeQuadIn(Action* action) { return ease(action, power, Part::in, 2); }
Action* easeQuadInOut(Action* action) { return ease(action, power, Part::inOut, 2); }
Action* easeQuartOut(Action* action) { return ease(action, power, Part::out, 4); }
Action* easeBackIn(Action* action) { return ease(action, back, Part::in, backSwing); }
Action* easeBackOut(Action* action) { return ease(action, back, Part::out, backSwing); }
// The symmetrical form halves the curve, so a larger swing is needed to go back by about a tenth
// of the way again.
Action* easeBackInOut(Action* action) { return ease(action, back, Part::inOut, backSwing * 1.525f); }
Action* easeBounceIn(Action* action) { return ease(action, bounce, Part::in); }
Action* easeBounceOut(Action* action) { return ease(action, bounce, Part::out); }
Action* easeBounceInOut(Action* action) { return ease(action, bounce, Part::inOut); }
Action* easeElasticOut(Action* action, float period) { return ease(action, elastic, Part::out, period); }
Action* easeElasticInOut(Action* action, float period) { return ease(action, elastic, Part::inOut, period); }

}

}
