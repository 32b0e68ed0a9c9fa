/*
 * Holds what overlay screens, bars and widgets share: touch listening, placing and scaling, and a
 * black panel with round ends. The listener calls the virtual handlers, so a subclass's overrides
 * get the touches. The panel is a black sprite clipped to an outline traced from four curves,
 * added under a fixed tag by which the next build finds and drops it. The free functions search
 * the scene for the front-most overlay and judge back key and double tap by the stage's step
 * count.
 */
#include "CustomSprites/GVCustomSprite.h"

#include "DownloadedResources.h"

#include <typeinfo>

namespace {

constexpr int backgroundTag = 4322;
constexpr int samplesPerCorner = 10;
/// How far a corner's control points stand from the corner, in shares of its radius.
constexpr float cornerControl = 0.44777155f;

/// The last one drawn is the front-most.
void findOverlay(const Node* node, GVCustomSprite*& found)
{
    for (Node* child : node->children()) {
        if (!child->isVisible())
            continue;
        auto* sprite = dynamic_cast<GVCustomSprite*>(child);
        if (sprite && sprite->isOverlay())
            found = sprite;
        // Runs after the test of the child itself, so an overlay nested in another replaces its
        // holder. A hidden child was skipped above with its whole subtree.
        findOverlay(child, found);
    }
}

}

GVCustomSprite* topOverlay()
{
    GVCustomSprite* found = nullptr;
    if (const Scene* scene = stage().scene())
        findOverlay(scene, found);
    return found;
}

bool takeBackKey()
{
    // The step of the latest call. A first call in step 500 finds an older number, stores 500 and
    // gets true; a second one in that step finds 500 and gets false.
    static int64_t answeredIn = -1;
    return std::exchange(answeredIn, stage().stepCount()) != stage().stepCount();
}

bool isSecondTap(const Touch& touch, const Touch& first)
{
    constexpr float longest = 0.4f, widest = 0.06f;     // seconds; share of the window's height
    // `touch` must be the later of the two, since a negative difference in steps passes as well.
    // In a window 1000 high the starts may lie 60 apart.
    return touch.startStep - first.startStep <= longest * Stage::stepsPerSecond
        && touch.start.distance(first.start) <= widest * stage().windowSize().height;
}

GVCustomSprite* GVCustomSprite::create()
{
    auto* sprite = make<GVCustomSprite>();
    if (!sprite)
        return nullptr;
    sprite->setAnchor(0, 0);
    searchDownloadedResourcesFirst();
    return sprite;
}

void GVCustomSprite::setRect(const Rect& rect)
{
    setAnchor(0, 0);
    setPosition(rect.origin());
    setSize(rect.size());
}

void GVCustomSprite::show()
{
    setVisible(true);
}

void GVCustomSprite::hide()
{
    setVisible(false);
}

bool GVCustomSprite::onTouchBegan(const Touch& touch)
{
    if (!parent())
        return false;
    const Vec2 point = parent()->pointFromWorld(touch.location);
    const Rect box = boundingBox();
    if (!box.contains(point))
        return false;
    logLine("View touched : %s", typeid(*this).name());
    logLine("Touch : (%f, %f) Frame : (%f, %f) (%f, %f)", point.x, point.y, box.x, box.y, box.width, box.height);
    return isVisible();
}

void GVCustomSprite::addTouchListener()
{
    // Without this a second call would leave two listeners registered, with only the later one
    // still reachable through the field.
    removeTouchListener();
    touchListener = TouchListener::create();
    touchListener->began = [this](const Touch& touch) { return onTouchBegan(touch); };
    touchListener->moved = [this](const Touch& touch) { onTouchMoved(touch); };
    touchListener->ended = [this](const Touch& touch) { onTouchEnded(touch); };
    input().add(touchListener, this);
}

void GVCustomSprite::removeTouchListener()
{
    input().remove(touchListener);
    touchListener = nullptr;
}

void GVCustomSprite::addToParent(Node* node, int z)
{
    removeFromParent();
    node->add(this, z);
}

void GVCustomSprite::addRoundedCornerBlackBackground()
{
    if (!hasRoundedBackground)
        return;
    // The old black sprite goes with its mask. The new one doesn't take over an opacity set
    // before, so that has to be set again.
    removeChild(backgroundTag);
    const Size size = boxSize();
    backgroundBlack = Sprite::create();
    backgroundBlack->setAnchor(0, 0);
    backgroundBlack->setPart({{}, size});
    backgroundBlack->setColor(black);

    ClipNode* mask = createRoundedRectMaskNode(size, size.height / 2, 1, samplesPerCorner);
    mask->add(backgroundBlack);
    add(mask, 0, backgroundTag);
}

void GVCustomSprite::setOpacityBackgroundBlack(float opacity)
{
    // The fraction is dropped, so 127.9 becomes 127. Values must stay within 0 to 255, as 256
    // would wrap to 0.
    if (backgroundBlack)
        backgroundBlack->setOpacity(static_cast<uint8_t>(static_cast<unsigned>(opacity)));
}

bool GVCustomSprite::isCovered() const
{
    const Node* top = topOverlay();
    const Node* holder = this;
    // Climbs until it meets the top overlay or runs out of parents. Null at the end means that the
    // top overlay doesn't hold this sprite, which counts as covered if there is such an overlay.
    while (holder && holder != top)
        holder = holder->parent();
    return top && !holder;
}

void GVCustomSprite::adjustToNewScale(float scale)
{
    setScale(scale);
    updateFrames();
}

void GVCustomSprite::adjustToNewScale(float x, float y)
{
    setScale(x, y);
    updateFrames();
    addRoundedCornerBlackBackground();
}

void GVCustomSprite::printRect() const
{
    const Rect box = boundingBox();
    logLine("Rect : (%f, %f) (%f, %f)", box.x, box.y, box.width, box.height);
}

ClipNode* GVCustomSprite::createRoundedRectMaskNode(Size size, float radius, float, int segments)
{
    const float w = size.width;
    const float h = size.height;
    const float r = radius;
    // Leaves control arms of about 0.552 r, the usual cubic fit to a quarter circle. For r = 20, k
    // is about 8.96.
    const float k = cornerControl * r;
    const Vec2 corners[4][4] = {
        {{0, r}, {0, k}, {k, 0}, {r, 0}},
        {{w - r, 0}, {w - k, 0}, {w, k}, {w, r}},
        {{w, h - r}, {w, h - k}, {w - k, h}, {w - r, h}},
        {{r, h}, {k, h}, {0, h - k}, {0, h - r}},
    };
    // Corner i fills the entries from i * segments on: with 10 segments the second takes 10 to 19
    // of 41, and the last entry closes the outline. `segments` must be at least 1.
    std::vector<Vec2> outline(4 * segments + 1);
    for (int i = 0; i < 4; ++i) {
        appendCubicBezier(i * segments, outline, corners[i][0], corners[i][1], corners[i][2], corners[i][3], segments);
        outline[(i + 1) * segments - 1] = corners[i][3];    // else the sides lean
    }
    outline.back() = corners[0][0];

    DrawNode* shape = DrawNode::create();
    shape->polygon(outline, {1, 1, 1, 1});
    return ClipNode::create(shape);
}

void GVCustomSprite::appendCubicBezier(int startIndex, std::vector<Vec2>& points, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, int segments)
{
    float t = 0;
    for (int i = 0; i < segments; ++i) {
        const float rest = 1 - t;
        points[startIndex + i] = p0 * (rest * rest * rest) + p1 * (3 * rest * rest * t) + p2 * (3 * rest * t * t) + p3 * (t * t * t);
        // With 10 segments the last point written has t near 0.9, so p3 is left to the caller.
        t += 1.0f / segments;
    }
}
