#include "engine/input/Input.h"

#include "engine/node/Node.h"
#include "engine/node/Stage.h"

#include <unordered_map>

namespace engine {

namespace {

/// Numbers the nodes that are listened for as they are drawn, the rearmost first.
void collect(Node* node, const std::function<bool(Node*)>& isListenedFor, std::unordered_map<Node*, int>& places)
{
    const std::vector<Node*> children = node->children();
    size_t next = 0;
    for (; next < children.size() && children[next]->z() < 0; ++next)
        collect(children[next], isListenedFor, places);
    if (isListenedFor(node))
        places.emplace(node, static_cast<int>(places.size()));
    for (; next < children.size(); ++next)
        collect(children[next], isListenedFor, places);
}

}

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
    remove(listener);
    listener->node = node;
    listener->order = order;
    listener->registered = true;
    if (node)
        ++node->listeners_;
    listeners.emplace_back(listener);
}

void Input::remove(Listener* listener)
{
    if (!listener || !listener->registered)
        return;
    listener->registered = false;
    if (listener->node)
        --listener->node->listeners_;
    listener->node = nullptr;
    for (auto& [number, finger] : fingers)
        std::erase_if(finger.claimers, [=](const auto& claimer) { return claimer.get() == listener; });
    std::erase_if(listeners, [=](const auto& entry) { return entry.get() == listener; });
}

void Input::removeAll(Node* node)
{
    const auto all = listeners;
    for (const auto& listener : all)
        if (listener->node == node)
            remove(listener);
}

bool Input::hears(const Listener& listener)
{
    if (!listener.registered || !listener.enabled)
        return false;
    return !listener.node || (listener.node->isOnStage() && !listener.node->isPaused());
}

template <class T>
Input::Receivers Input::receivers() const
{
    std::unordered_map<Node*, int> places;
    if (stage().scene())
        collect(stage().scene(), [](Node* node) { return node->listeners_ > 0; }, places);
    Receivers result;
    for (const auto& listener : listeners)
        if (dynamic_cast<T*>(listener.get()) && listener->enabled && (!listener->node || places.contains(listener->node)))
            result.push_back(listener);
    std::stable_sort(result.begin(), result.end(), [&](const auto& one, const auto& other) {
        if (!one->node || !other->node)
            return one->node ? true : !other->node && one->order < other->order;
        return places[one->node] > places[other->node];
    });
    return result;
}

void Input::touchDown(int finger, Vec2 location)
{
    stage().later([=, this] { beginTouch(finger, location); });
}

void Input::touchMove(int finger, Vec2 location)
{
    stage().later([=, this] {
        const auto found = fingers.find(finger);
        if (found == fingers.end() || found->second.touch.location == location)
            return;
        Touch& touch = found->second.touch;
        touch.previous = touch.location;
        touch.location = location;
        const Touch report = touch;
        const Receivers claimers = found->second.claimers;
        for (const auto& claimer : claimers) {
            const auto* listener = static_cast<TouchListener*>(claimer.get());
            if (hears(*listener) && listener->moved)
                listener->moved(report);
        }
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
    const Touch touch{finger, location, location, location};
    fingers[finger] = {touch, {}};
    for (const auto& receiver : receivers<TouchListener>()) {
        const auto* listener = static_cast<TouchListener*>(receiver.get());
        if (!hears(*listener) || !listener->began || !listener->began(touch))
            continue;
        // Its own handler may have taken it out, or the finger may be gone.
        const auto found = fingers.find(finger);
        if (found != fingers.end() && listener->registered)
            found->second.claimers.push_back(receiver);
        if (listener->swallows)
            return;
    }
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
    fingers.erase(found);
    for (const auto& claimer : claimers) {
        const auto* listener = static_cast<TouchListener*>(claimer.get());
        const auto& handler = cancelled ? listener->cancelled : listener->ended;
        if (hears(*listener) && handler)
            handler(touch);
    }
}

void Input::keyUp(Key key)
{
    stage().later([=, this] {
        for (const auto& receiver : receivers<KeyListener>()) {
            const auto* listener = static_cast<KeyListener*>(receiver.get());
            if (hears(*listener) && listener->released)
                listener->released(key);
        }
    });
}

void Input::tilt(Vec2 reading)
{
    stage().later([=, this] { gravity = reading; });
}

void Input::reportTilt()
{
    for (const auto& receiver : receivers<TiltListener>()) {
        const auto* listener = static_cast<TiltListener*>(receiver.get());
        if (hears(*listener) && listener->tilted)
            listener->tilted(gravity);
    }
}

void Input::clear()
{
    const auto all = listeners;
    for (const auto& listener : all)
        remove(listener);
    fingers.clear();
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
