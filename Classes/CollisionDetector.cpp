/*
 * Settles touches by drawing: nodes go into one shared off-screen texture, and its pixels are read
 * back. The two-node tests first compare world rectangles, which is cheap, and draw only when
 * those overlap. Then one node is painted flat blue and the other flat red, and a pixel that holds
 * both colors counts as a touch. A test that draws clears the texture first, so nothing is left of
 * the one before.
 */
#include "CollisionDetector.h"

#include "FullBoundingBox.h"

namespace {

std::unique_ptr<CollisionDetector> instance;

Vec2 inWorld(const Node* node, Vec2 point)
{
    return node->parent() ? node->parent()->pointToWorld(point) : point;
}

/// Only the origin is converted.
Rect inWorld(const Node* node, const Rect& rect)
{
    return {inWorld(node, rect.origin()), rect.size()};
}

// The node is drawn without its parent, so its own position has to be its world position for that
// time. The old one, in the parent's space, is put back right after.
template <class Drawing>
void drawAtWorldPlace(Node* node, const Drawing& drawing)
{
    const Vec2 place = node->position();
    node->setPosition(inWorld(node, place));
    drawing();
    node->setPosition(place);
}

void resetLook(Node* node)
{
    if (auto* sprite = dynamic_cast<Sprite*>(node)) {
        sprite->setShader(nullptr);
        sprite->setBlend(Blend::normal);
    }
    for (Node* child : node->children())
        if (auto* part = dynamic_cast<Sprite*>(child))
            part->setBlend(Blend::normal);
}

}

CollisionDetector* CollisionDetector::getInstance()
{
    if (!instance)
        instance = std::make_unique<CollisionDetector>();
    return instance.get();
}

void CollisionDetector::destroyInstance()
{
    instance.reset();
}

CollisionDetector::CollisionDetector()
{
    const Size window = stage().windowSize();
    // World coordinates serve as pixel coordinates in the texture, hence the window's size. It is
    // taken once, at construction.
    renderTexture = RenderTexture::create(static_cast<int>(window.width), static_cast<int>(window.height));
}

bool CollisionDetector::ifNodesCollide(Node* nodeA, Node* nodeB, const Rect& rectA, const Rect& rectB)
{
    const Rect a = inWorld(nodeA, rectA);
    const Rect b = inWorld(nodeB, rectB);
    return a.intersects(b) && showsBothColors(nodeA, nodeB, a.common(b), 250);
}

bool CollisionDetector::collidesWithNode(Node* nodeA, Node* nodeB, bool pixelPerfect)
{
    const Rect a = inWorld(nodeA, fullBoundingBox(nodeA));
    const Rect b = inWorld(nodeB, fullBoundingBox(nodeB));
    return a.intersects(b) && (!pixelPerfect || showsBothColors(nodeA, nodeB, a.common(b), 253));
}

bool CollisionDetector::showsBothColors(Node* nodeA, Node* nodeB, const Rect& overlap, int strength)
{
    constexpr ColorF blue{0, 0, 1, 1}, red{1, 0, 0, 1};
    renderTexture->clear();
    for (const auto& [node, color] : {std::pair(nodeA, blue), std::pair(nodeB, red)}) {
        drawAtWorldPlace(node, [&] { renderTexture->drawFlat(node, color); });
        resetLook(node);
    }
    const auto pixels = renderTexture->read(static_cast<int>(overlap.x), static_cast<int>(overlap.y),
                                            static_cast<int>(overlap.width), static_cast<int>(overlap.height));
    return std::any_of(pixels.begin(), pixels.end(), [=](const RenderTexture::Pixel& pixel) {
        // With strength 250, a pixel of red 252 and blue 255 passes; the 253 of collidesWithNode
        // rejects it.
        return pixel.red > strength && pixel.blue > strength && pixel.alpha > 150;
    });
}

bool CollisionDetector::collidesWithPoint(Node* node, Vec2 point)
{
    const Vec2 place = inWorld(node, point);
    renderTexture->clear();
    drawAtWorldPlace(node, [&] { renderTexture->draw(node); });
    // Floor keeps a point just outside the window outside: −0.5 becomes −1, where a plain cast
    // would give 0 and test the edge pixel.
    const auto pixels = renderTexture->read(static_cast<int>(std::floor(place.x)), static_cast<int>(std::floor(place.y)), 1, 1);
    return !pixels.empty() && pixels.front().red != 0;
}
