/*
 * Touches, keys and tilt readings from the platform are wrapped in closures for the stage's
 * `later` and take effect when the stage runs them. An event collects the listeners that may hear
 * it, front-most first, and `deliver` checks each one again right before its turn, since handlers
 * may remove, disable or pause others. A touch is offered to listeners when it begins; those whose
 * `began` returns true become the finger's claimers, and its moves and its end go to them alone.
 */
#include "engine/input/Input.h"

#include "engine/node/Node.h"
#include "engine/node/Stage.h"

namespace engine {

void Input::add(Listener* listener, Node* node)
{
    if (node)
        enlist(listener, node, 0);
}

void Input::add(Listener* listener, int order)
{
    enlist(listener, nullptr, order);
}

void Input::enlist(Listener* listener, Node* node, int order)
{
    // Adding a registered listener again moves it: the old entry and its claims go first, so it
    // stands in the list once, with a new number.
    remove(listener);
    listener->node = node;
    listener->order = order;
    listener->registration = ++registrations;
    if (node)
        ++node->listeners_;
    listeners.emplace_back(listener);
}

void Input::remove(Listener* listener)
{
    if (!listener || !listener->registration)
        return;
    if (listener->node)
        --listener->node->listeners_;
    // Reset while `listeners` still keeps the object, since the erasures below may give up the
    // last reference to it.
    listener->node = nullptr;
    listener->registration = 0;
    for (auto& [number, finger] : fingers)
        std::erase(finger.claimers, listener);
    std::erase(listeners, listener);
}

void Input::removeAll(Node* node)
{
    // A copy, because `remove` erases from `listeners` during the loop.
    const auto all = listeners;
    for (const auto& listener : all)
        if (listener->node == node)
            remove(listener);
}

void Input::cancelTouches(TouchListener* listener)
{
    // The claims are given up before any handler runs, and the touches are copied, so a handler
    // may change `fingers` freely. Unlike `deliver`, this also reaches a disabled or paused
    // listener.
    std::vector<Touch> claimed;
    for (auto& [number, finger] : fingers)
        if (std::erase(finger.claimers, static_cast<Listener*>(listener)))
            claimed.push_back(finger.touch);
    for (const Touch& touch : claimed)
        if (listener->cancelled)
            listener->cancelled(touch);
}

bool Input::isInFront(const Listener& one, const Listener& other)
{
    // What is drawn later lies further in front, so the two nodes are compared the other way
    // round.
    if (one.node && other.node)
        return other.node->isDrawnBefore(*one.node);
    return one.node || (!other.node && one.order < other.order);
}

template <class T>
Input::Receivers Input::receivers() const
{
    Receivers result;
    for (const auto& listener : listeners)
        if (listener->enabled && (!listener->node || listener->node->onStage_) && dynamic_cast<T*>(listener.get()))
            result.push_back(listener);
    // Stable, so listeners of the same node or with the same order keep the order in which they
    // were registered.
    std::stable_sort(result.begin(), result.end(), [](const auto& one, const auto& other) { return isInFront(*one, *other); });
    return result;
}

template <class T, class Turn>
void Input::deliver(const Receivers& receivers, const Turn& turn)
{
    // With 7 registrations so far, a listener that a handler removes and adds again gets number 8
    // and is passed over in this round.
    const int newest = registrations;
    for (const auto& receiver : receivers) {
        const Node* node = receiver->node;
        // One that was removed and added again waits for the next event, like any new one.
        const bool isStillIn = receiver->registration != 0 && receiver->registration <= newest;
        if (isStillIn && receiver->enabled && (!node || (node->onStage_ && !node->isPaused())))
            turn(static_cast<T&>(*receiver));
    }
}

void Input::touchDown(int finger, Vec2 location)
{
    stage().later([=, this] { beginTouch(finger, location); });
}

void Input::touchMove(int finger, Vec2 location)
{
    stage().later([=, this] {
        const auto found = fingers.find(finger);
        // A finger without an entry has ended already, and one that has not moved is not worth a
        // report.
        if (found == fingers.end() || found->second.touch.location == location)
            return;
        Touch& touch = found->second.touch;
        touch.previous = touch.location;
        touch.location = location;
        // The claimers and the touch are copied because a handler may drop claims or clear all
        // fingers, and with them the entry that `touch` refers to.
        deliver<TouchListener>(Receivers(found->second.claimers), [report = touch](const TouchListener& listener) {
            if (listener.moved)
                listener.moved(report);
        });
    });
}

void Input::touchUp(int finger, Vec2 location)
{
    stage().later([=, this] { endTouch(finger, location, false); });
}

void Input::touchCancel(int finger)
{
    stage().later([=, this] {
        const auto found = fingers.find(finger);
        if (found != fingers.end())
            endTouch(finger, found->second.touch.location, true);
    });
}

void Input::beginTouch(int finger, Vec2 location)
{
    // A finger that is down already has been lost by the platform.
    endTouch(finger, location, true);
    const Touch touch{finger, location, location, location, stage().stepCount()};
    latest = touch;
    fingers[finger] = {touch, {}};
    bool swallowed = false;
    deliver<TouchListener>(receivers<TouchListener>(), [&](TouchListener& listener) {
        const int registration = listener.registration;
        if (swallowed || !listener.began || !listener.began(touch))
            return;
        // Only a listener that has claimed the touch can swallow it; one that declines lets it
        // pass to those behind.
        swallowed = listener.swallows;
        // Its own handler may have taken it out.
        if (listener.registration == registration)
            fingers[finger].claimers.emplace_back(&listener);
    });
}

void Input::endTouch(int finger, Vec2 location, bool cancelled)
{
    const auto found = fingers.find(finger);
    if (found == fingers.end())
        return;
    Touch touch = found->second.touch;
    touch.previous = touch.location;
    touch.location = location;
    const Receivers claimers = std::move(found->second.claimers);
    // The entry goes before the handlers run: one that calls `cancelTouches` now finds no claim on
    // this finger, so nobody hears its end twice.
    fingers.erase(found);
    deliver<TouchListener>(claimers, [&](const TouchListener& listener) {
        if (const auto& handler = cancelled ? listener.cancelled : listener.ended)
            handler(touch);
    });
}

void Input::keyUp(Key key)
{
    stage().later([=, this] {
        deliver<KeyListener>(receivers<KeyListener>(), [=](const KeyListener& listener) {
            if (listener.released)
                listener.released(key);
        });
    });
}

void Input::tilt(Vec2 reading)
{
    // Readings are not queued: the one handled last replaces those before it.
    stage().later([=, this] { gravity = reading; });
}

void Input::reportTilt()
{
    deliver<TiltListener>(receivers<TiltListener>(), [this](const TiltListener& listener) {
        if (listener.tilted)
            listener.tilted(gravity);
    });
}

void Input::clear()
{
    const auto all = listeners;
    for (const auto& listener : all)
        remove(listener);
    // `registrations` is not reset, so listeners added later still count as new to a delivery that
    // is under way.
    fingers.clear();
    latest = {};
    gravity = {};
}

int Input::listenerCount() const
{
    return static_cast<int>(listeners.size());
}

Input& input()
{
    static Input instance;
    return instance;
}

}
