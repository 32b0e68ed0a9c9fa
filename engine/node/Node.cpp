/*
 * Keeps the tree of nodes and carries placing, entering and leaving the stage, pausing and drawing
 * through it. A parent holds one reference to each child and keeps its children sorted by depth,
 * then arrival; drawing and input order both rest on that. The enter and exit hooks may change the
 * tree, so the code around them walks copies and checks the state again. Timers and actions end
 * when a node is removed or destroyed, but go on when `add` moves it to another parent.
 */
#include "engine/node/Node.h"

#include "engine/action/ActionRunner.h"
#include "engine/draw/Renderer.h"
#include "engine/event/Notifications.h"
#include "engine/input/Input.h"
#include "engine/node/Stage.h"
#include "engine/node/Timers.h"

namespace engine {

Node::~Node()
{
    endOwnWork();
    if (listeners_)
        input().removeAll(this);
    if (observed_)
        notifications().forget(this);
    // A child that is kept elsewhere outlives this node, so its pointer upwards is cleared before
    // the reference is given up.
    for (Node* child : below_) {
        child->above_ = nullptr;
        child->release();
    }
}

// Place

void Node::setAnchor(Vec2 anchor)
{
    pivot_ = anchor;
}

void Node::setSize(Size size)
{
    extent_ = size;
}

void Node::setScale(float x, float y)
{
    stretch_ = {x, y};
}

void Node::setSkew(Vec2 degrees)
{
    slant_ = degrees;
}

void Node::setFlipTurn(float degrees)
{
    cardDegrees_ = degrees;
}

void Node::setPlacedByCorner(bool byCorner)
{
    byCorner_ = byCorner;
}

Rect Node::boundingBox() const
{
    return toParent().apply(Rect{{}, extent_});
}

Transform Node::toParent() const
{
    Transform result{stretch_.x, 0, 0, stretch_.y, 0, 0};
    if (slant_ != Vec2{}) {
        result.b = stretch_.x * std::tan(toRadians(slant_.y));
        result.c = stretch_.y * std::tan(toRadians(slant_.x));
    }
    if (degrees_ != 0) {
        // The sign makes positive degrees turn clockwise where y goes up: 90 takes the x axis to
        // (0, -1).
        const float sine = std::sin(toRadians(-degrees_));
        const float cosine = std::cos(toRadians(-degrees_));
        result = result.then({cosine, sine, -sine, cosine, 0, 0});
    }
    // The shift puts the pivot on the position, or the unscaled corner if placed by it. With size
    // 100 by 50, pivot at the middle, scale 2 and position (200, 100), the corner lands on (100,
    // 50), or on (150, 75) when placed by its corner.
    const Vec2 pivot{pivot_.x * extent_.width, pivot_.y * extent_.height};
    // The difference comes first: what is placed by its corner then stands exactly on its position.
    const Vec2 corner = place_ + ((byCorner_ ? pivot : Vec2{}) - result.apply(pivot));
    result.tx = corner.x;
    result.ty = corner.y;
    return result;
}

// Goes from the inside outwards. It uses `toParent`, so a flip turn, which only `shownPlace` adds,
// has no effect here.
Transform Node::toWorld() const
{
    Transform result = toParent();
    for (const Node* node = above_; node; node = node->above_)
        result = result.then(node->toParent());
    return result;
}

// Tree

void Node::add(Node* child, int z)
{
    if (!child || child == this)
        return;
    // Kept before it leaves its old parent, whose reference may be the last one. This reference
    // then becomes the new parent's.
    child->keep();
    child->leaveParent();
    if (child->above_) {
        // A hook has put it elsewhere meanwhile.
        child->release();
        return;
    }
    static int arrivals = 0;
    child->above_ = this;
    child->depth_ = z;
    // A new number for each stay: it puts the child in front of siblings of equal depth and lets
    // `leaveParent` notice that a hook has added it again.
    child->arrival_ = ++arrivals;
    insert(child);
    if (onStage_)
        child->enterStage();
}

void Node::insert(Node* child)
{
    below_.insert(std::upper_bound(below_.begin(), below_.end(), child, isBehind), child);
}

bool Node::isBehind(const Node* one, const Node* sibling)
{
    return one->depth_ != sibling->depth_ ? one->depth_ < sibling->depth_ : one->arrival_ < sibling->arrival_;
}

bool Node::isDrawnBefore(const Node& other) const
{
    const auto path = [](const Node* node) {
        std::vector<const Node*> nodes;
        for (; node; node = node->above_)
            nodes.insert(nodes.begin(), node);
        return nodes;
    };
    const auto here = path(this);
    const auto there = path(&other);
    // Both paths start at the root, so the first difference is where the two branches part, and
    // the order there decides.
    const auto [mine, its] = std::mismatch(here.begin(), here.end(), there.begin(), there.end());
    // The other node is an ancestor or this node itself. As in `visit`, only a branch with
    // negative depth is drawn before its parent; a node is not drawn before itself.
    if (its == there.end())
        return mine != here.end() && (*mine)->depth_ < 0;
    return mine == here.end() ? (*its)->depth_ >= 0 : isBehind(*mine, *its);
}

void Node::removeFromParent()
{
    if (!above_)
        return;
    leaveParent();
    // When an exit hook has put the node under another parent, its timers and actions go on.
    if (!above_)
        endWork();
}

void Node::leaveParent()
{
    const int stay = arrival_;
    if (onStage_)
        leaveStage();
    // The hooks may have taken it out already, or put it elsewhere.
    if (!above_ || arrival_ != stay)
        return;
    std::erase(above_->below_, this);
    above_ = nullptr;
    release();
}

void Node::endWork()
{
    endOwnWork();
    for (Node* child : below_)
        child->endWork();
}

void Node::endOwnWork()
{
    if (actions_)
        ActionRunner::stopAll(*this);
    if (timers_)
        Timers::cancelAll(*this);
}

void Node::removeChild(int tag)
{
    if (Node* found = child(tag))
        found->removeFromParent();
}

void Node::removeChildren()
{
    // Removing one child may run hooks that move its siblings, so each is checked for still being
    // here.
    for (Node* child : children())
        if (child->above_ == this)
            child->removeFromParent();
}

std::vector<Node*> Node::children() const
{
    return below_;
}

Node* Node::child(int tag) const
{
    // Among children with the same tag, the one drawn first is found.
    for (Node* child : below_)
        if (child->tag_ == tag)
            return child;
    return nullptr;
}

Node* Node::child(const std::string& name) const
{
    for (Node* child : below_)
        if (child->name_ == name)
            return child;
    return nullptr;
}

void Node::setZ(int z)
{
    if (depth_ == z)
        return;
    // Taken out before the depth changes, because `insert` searches by halves and needs a sorted
    // list. The arrival number stays, so the node finds its old rank among siblings of equal
    // depth.
    if (above_)
        std::erase(above_->below_, this);
    depth_ = z;
    if (above_)
        above_->insert(this);
}

// Timers

void Node::setTimer(float seconds, int repeats, float firstDelay, Operation operation)
{
    Timers::set(*this, seconds, repeats, firstDelay, operation);
}

void Node::cancelTimer(Operation operation)
{
    Timers::cancel(*this, operation);
}

bool Node::hasTimer(Operation operation) const
{
    return Timers::has(*this, operation);
}

void Node::startUpdate()
{
    Timers::startUpdate(*this);
}

void Node::stopUpdate()
{
    Timers::stopUpdate(*this);
}

void Node::cancelTimers()
{
    Timers::cancelAll(*this);
}

// Stage

void Node::pause()
{
    // Asked before the flag is set, so the actions hear of a pause only when the node was running
    // until now.
    if (!isPaused())
        ActionRunner::nodePaused(*this);
    paused_ = true;
}

void Node::resume()
{
    // Clears only the node's own flag; `holds_` is counted separately.
    paused_ = false;
}

void Node::pauseAll()
{
    pause();
    for (Node* child : below_)
        child->pauseAll();
}

void Node::resumeAll()
{
    paused_ = false;
    for (Node* child : below_)
        child->resumeAll();
}

void Node::enterStage()
{
    onStage_ = true;
    // A pause set before the node came on stage does not last.
    paused_ = false;
    // Any hook may take this node off again, or even put it back.
    for (Node* child : children())
        if (onStage_ && child->above_ == this && !child->onStage_)
            child->enterStage();
    // Children enter before their parent's own hook. `entered_` prevents a second `onEnter` when a
    // child's hook has taken this node off and put it back.
    if (!onStage_ || entered_)
        return;
    entered_ = true;
    onEnter();
}

void Node::leaveStage()
{
    onStage_ = false;
    // Only a node whose `onEnter` was started hears `onExit`, and it does so before its children
    // leave, the reverse of entering.
    if (std::exchange(entered_, false))
        onExit();
    for (Node* child : children())
        if (!onStage_ && child->above_ == this && child->onStage_)
            child->leaveStage();
}

// Drawing

Transform Node::shownPlace() const
{
    if (cardDegrees_ == 0)
        return toParent();
    // 60 degrees halve the width, and more than 90 mirror it. With the pivot at x 50 the shift is
    // 25, so the pivot stays at 25 + 25 = 50.
    const float narrowed = std::cos(toRadians(cardDegrees_));
    const float pivotX = pivot_.x * extent_.width;
    return Transform{narrowed, 0, 0, 1, pivotX - narrowed * pivotX, 0}.then(toParent());
}

void Node::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!shown_)
        return;
    const Transform world = shownPlace().then(parentToWorld);
    // One index serves both loops because the children are sorted: depths -1, 0 and 2 draw as -1,
    // the node itself, 0, 2. `isDrawnBefore` must agree with this order.
    size_t next = 0;
    for (; next < below_.size() && below_[next]->depth_ < 0; ++next)
        below_[next]->visit(renderer, world);
    draw(renderer, world);
    for (; next < below_.size(); ++next)
        below_[next]->visit(renderer, world);
}

bool Layer::init()
{
    // The position means the lower-left corner, while scaling and turning still go around the
    // middle.
    setPlacedByCorner(true);
    setAnchor(0.5f, 0.5f);
    setSize(stage().windowSize());
    return true;
}

bool ColorLayer::init(Color color, uint8_t opacity, Size size)
{
    if (!Layer::init())
        return false;
    setColor(color);
    setOpacity(opacity);
    // Must follow `Layer::init`, which has set the window's size.
    setSize(size);
    return true;
}

void ColorLayer::draw(Renderer& renderer, const Transform& world)
{
    renderer.rectangle(*this, world, {{}, size()}, {});
}

}
