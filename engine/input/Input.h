#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <functional>
#include <map>
#include <vector>

namespace engine {

class Node;

/// One finger, from down to up.
struct Touch {
    int finger = 0;
    Vec2 location;                              ///< in the window's points
    Vec2 previous;                              ///< where it was at the last report
    Vec2 start;                                 ///< where it came down
    int64_t startStep = 0;                      ///< and when: the stage's step
};

enum class Key { back, other };

/// What a listener hears, it hears while it is enabled and its node is on stage and not paused; hidden nodes hear too.
class Listener : public Object {
public:
    bool init() { return true; }
    void setEnabled(bool enable) { enabled = enable; }

private:
    friend class Input;
    Node* node = nullptr;
    int order = 0;
    bool enabled = true;
    int registration = 0;                       ///< counts up with each one; 0 while it is not registered
};

/// Follows one finger at a time. `began` answers whether it claims the touch: only then the rest of it arrives.
class TouchListener : public Listener {
public:
    static TouchListener* create() { return make<TouchListener>(); }

    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved;
    std::function<void(const Touch&)> ended;
    std::function<void(const Touch&)> cancelled;
    bool swallows = false;                      ///< a claimed touch goes no further
};

class KeyListener : public Listener {
public:
    static KeyListener* create() { return make<KeyListener>(); }
    std::function<void(Key)> released;
};

/// Every second step, in g; x to the right, y up.
class TiltListener : public Listener {
public:
    static TiltListener* create() { return make<TiltListener>(); }
    std::function<void(Vec2)> tilted;
};

/// Registers listeners and hands out what comes from the platform.
class Input {
public:
    /// In the order in which nodes are drawn, the front-most first.
    void add(Listener* listener, Node* node);
    /// After all drawn ones, lower numbers first, whatever is paused.
    void add(Listener* listener, int order);
    void remove(Listener* listener);            ///< harmless when it is not registered, or null
    void removeAll(Node* node);
    /// Takes the fingers that it has claimed from it, at once: it hears `cancelled` for each, and no more of them.
    void cancelTouches(TouchListener* listener);

    // From the platform, on any thread; handled in the next step
    void touchDown(int finger, Vec2 location);
    void touchMove(int finger, Vec2 location);
    void touchUp(int finger, Vec2 location);
    void touchCancel(int finger);
    void keyUp(Key key);
    void tilt(Vec2 gravity);                    ///< stays until the next reading

    /// Every second step, from the stage.
    void reportTilt();
    void clear();
    const Touch& latestTouch() const { return latest; }     ///< the last finger that came down, as it did; also for who hears it
    int listenerCount() const;                  ///< for leak tests

private:
    using Receivers = std::vector<Kept<Listener>>;

    void enlist(Listener* listener, Node* node, int order);
    /// All who may hear what comes now, the front-most first.
    template <class T> Receivers receivers() const;
    /// Gives each receiver its turn, unless a handler before it has removed, disabled or paused it.
    template <class T, class Turn> void deliver(const Receivers& receivers, const Turn& turn);
    static bool isInFront(const Listener& one, const Listener& other);
    void beginTouch(int finger, Vec2 location);
    void endTouch(int finger, Vec2 location, bool cancelled);

    struct Finger {
        Touch touch;
        Receivers claimers;
    };
    std::vector<Kept<Listener>> listeners;      ///< as registered
    std::map<int, Finger> fingers;
    Touch latest;
    int registrations = 0;
    Vec2 gravity;
};

Input& input();

}
