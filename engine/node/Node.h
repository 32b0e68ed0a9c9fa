#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

class Action;
class Renderer;

/// A place in the picture: it has a position, turn and scale of its own, carries children along, and runs
/// actions and timers while it is on stage. It draws nothing itself.
class Node : public Object {
public:
    static constexpr int noTag = -1;

    static Node* create() { return make<Node>(); }
    Node() = default;
    virtual bool init() { return true; }

    // Place. All in the parent's points; degrees turn clockwise and may exceed a full turn.
    Vec2 position() const { return place_; }
    void setPosition(Vec2 position) { place_ = position; }
    void setPosition(float x, float y) { setPosition({x, y}); }
    void setX(float x) { setPosition({x, place_.y}); }
    void setY(float y) { setPosition({place_.x, y}); }
    /// The point of the own rectangle that stands at the position, in shares of its size; (0, 0) is the lower left.
    Vec2 anchor() const { return pivot_; }
    void setAnchor(Vec2 anchor);
    void setAnchor(float x, float y) { setAnchor({x, y}); }
    Size size() const { return extent_; }
    virtual void setSize(Size size);
    Vec2 at(float x, float y) const { return {x * extent_.width, y * extent_.height}; }   ///< so many widths and heights
    Vec2 at(Vec2 shares) const { return at(shares.x, shares.y); }
    float scale() const { return stretch_.x; }   ///< the horizontal one where they differ
    float scaleX() const { return stretch_.x; }
    float scaleY() const { return stretch_.y; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);            ///< negative values mirror
    void setScaleX(float x) { setScale(x, stretch_.y); }
    void setScaleY(float y) { setScale(stretch_.x, y); }
    float rotation() const { return degrees_; }
    void setRotation(float degrees) { turned_ += degrees - degrees_; degrees_ = degrees; }
    Vec2 skew() const { return slant_; }         ///< degrees along each axis
    void setSkew(Vec2 degrees);
    /// A turn about the vertical axis, like a card's. It narrows and mirrors the picture; boxes and points stay.
    float flipTurn() const { return cardDegrees_; }
    void setFlipTurn(float degrees);
    /// Layers and scenes are placed by their lower-left corner, whatever their anchor; this switches it.
    void setPlacedByCorner(bool byCorner);

    /// The own rectangle in the parent's space: upright, never negative. A node without size is a point.
    Rect boundingBox() const;
    Transform toParent() const;
    Transform toWorld() const;
    Vec2 pointToWorld(Vec2 own) const { return toWorld().apply(own); }
    Vec2 pointFromWorld(Vec2 world) const { return toWorld().inverted().apply(world); }

    // Look
    bool isVisible() const { return shown_; }
    void setVisible(bool visible) { shown_ = visible; }
    uint8_t opacity() const { return opacity_; }
    virtual void setOpacity(uint8_t opacity) { opacity_ = opacity; }
    Color color() const { return color_; }
    virtual void setColor(Color color) { color_ = color; }
    /// Children take on this node's opacity or colour only after these are switched on.
    void setCascadesOpacity(bool cascades) { cascadesOpacity_ = cascades; }
    void setCascadesColor(bool cascades) { cascadesColor_ = cascades; }

    // Tree. Children draw by z, then in the order added; a negative z lies behind the parent's own picture.
    /// A child of another node leaves that one first; null adds nothing.
    void add(Node* child, int z = 0);
    void add(Node* child, int z, int tag) { if (child) child->setTag(tag); add(child, z); }
    /// Takes this node out of its parent and ends its actions and timers, and those of everything below it.
    /// Its listeners stay registered for the next time on stage.
    void removeFromParent();
    void removeChild(int tag);                  ///< the first one; a missing one is harmless
    void removeChildren();
    Node* parent() const { return above_; }
    std::vector<Node*> children() const;        ///< a list of its own, safe to walk while children come and go
    size_t childCount() const { return below_.size(); }
    Node* child(int tag) const;                 ///< the first direct child, or null
    Node* child(const std::string& name) const;
    template <class T> T* child(int tag) const { return dynamic_cast<T*>(child(tag)); }
    int z() const { return depth_; }
    void setZ(int z);
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    const std::string& name() const { return name_; }
    void setName(const std::string& name) { name_ = name; }

    // Actions (engine/action/Actions.h)
    /// Plays an action on this node from the next step on, or as soon as the node is on stage and not paused.
    Action* run(Action* action, int tag = noTag);
    Action* action(int tag) const;              ///< the first running one, or null
    bool isRunning(int tag) const { return action(tag) != nullptr; }
    int runningActions() const;                 ///< of this node, not of its children
    void stopAction(int tag);                   ///< the first one only
    void stopAction(Action* action);
    void stopActions(int tag);
    void stopActions();

    // Timers. An operation is a member function without arguments; a node has at most one timer for each.
    // Asking for one that is pending changes its interval and leaves its clock alone: cancel first to restart.
    template <class T> void every(float seconds, void (T::*operation)()) { schedule(seconds, forever, seconds, operation); }
    template <class T> void after(float seconds, void (T::*operation)()) { schedule(seconds, 0, seconds, operation); }
    /// The first call after `firstDelay`, then `repeats` more.
    template <class T> void repeat(float seconds, int repeats, float firstDelay, void (T::*operation)()) { schedule(seconds, repeats, firstDelay, operation); }
    template <class T> void cancel(void (T::*operation)()) { cancelTimer(static_cast<Operation>(operation)); }
    template <class T> bool isScheduled(void (T::*operation)()) const { return hasTimer(static_cast<Operation>(operation)); }
    void startUpdate();                         ///< `update` is called once a step
    void stopUpdate();
    void cancelTimers();                        ///< all of this node, its update included

    // Stage
    bool isOnStage() const { return onStage_; }
    /// Holds this node's actions, timers, update and listeners, not its children's.
    void pause();
    void resume();
    bool isPaused() const { return paused_ || holds_ > 0; }     ///< by `pause`, or by a `Hold`
    void pauseAll();                            ///< this node and everything below it
    void resumeAll();

protected:
    ~Node() override;

    virtual void update(float seconds) { (void)seconds; }
    /// When the node has come onto the stage, its children before it; everything below it runs, nothing is paused.
    virtual void onEnter() {}
    /// When the node leaves the stage, before its children; once for each onEnter.
    virtual void onExit() {}
    /// Draws the own picture. `world` leads from the own space to the window.
    virtual void draw(Renderer& renderer, const Transform& world) { (void)renderer; (void)world; }
    /// Draws the node with everything below it.
    virtual void visit(Renderer& renderer, const Transform& parentToWorld);

private:
    using Operation = void (Node::*)();
    static constexpr int forever = -1;

    template <class T> void schedule(float seconds, int repeats, float firstDelay, void (T::*operation)())
    {
        static_assert(std::is_base_of_v<Node, T>);
        setTimer(seconds, repeats, firstDelay, static_cast<Operation>(operation));
    }
    void setTimer(float seconds, int repeats, float firstDelay, Operation operation);
    void cancelTimer(Operation operation);
    bool hasTimer(Operation operation) const;
    void enterStage();
    void leaveStage();
    void insert(Node* child);
    static bool isBehind(const Node* one, const Node* sibling);
    bool isDrawnBefore(const Node& other) const;    ///< in the same tree
    void leaveParent();
    void endWork();
    void endOwnWork();
    Transform shownPlace() const;               ///< `toParent` with the turn about the vertical axis

    friend class ActionRunner;
    friend class Hold;
    friend class Input;
    friend class Notifications;
    friend class Renderer;
    friend class RenderTexture;
    friend class ClipNode;
    friend class Stage;
    friend class Timers;

    // Private names end in an underscore, so that a subclass may use the plain ones.
    // What moves in every step stands first.
    Vec2 place_;
    bool onStage_ = false;
    bool entered_ = false;                      ///< between onEnter and onExit
    bool paused_ = false;
    uint16_t holds_ = 0;
    bool shown_ = true;
    bool byCorner_ = false;
    bool cascadesOpacity_ = false;
    bool cascadesColor_ = false;
    uint8_t opacity_ = 255;
    Color color_;
    Vec2 stretch_{1, 1};
    float degrees_ = 0;
    Vec2 pivot_;
    Size extent_;
    Vec2 slant_;
    float cardDegrees_ = 0;
    int actions_ = 0;                           ///< running or waiting ones
    float turned_ = 0;                          ///< in all, but for the turns to an angle: they leave room for the others
    unsigned setBy_[5] = {};                    ///< the latest action that began to set a value (ActionRunner.h)
    int timers_ = 0;
    int listeners_ = 0;
    int observed_ = 0;                          ///< notifications it listens to

    Node* above_ = nullptr;
    std::vector<Node*> below_;                  ///< in the order in which they draw
    int depth_ = 0;
    int arrival_ = 0;                           ///< orders children of equal z
    int tag_ = noTag;
    std::string name_;
};

/// A node of the window's size, placed by its lower-left corner.
class Layer : public Node {
public:
    static Layer* create() { return make<Layer>(); }
    bool init() override;
};

/// A layer of a size of its own, filled with one colour.
class ColorLayer : public Layer {
public:
    static ColorLayer* create(Color color, uint8_t opacity, Size size) { return make<ColorLayer>(color, opacity, size); }
    bool init(Color color, uint8_t opacity, Size size);

protected:
    void draw(Renderer& renderer, const Transform& world) override;
};

/// What the stage shows, one at a time.
class Scene : public Layer {
public:
    static Scene* create() { return make<Scene>(); }
};

}
