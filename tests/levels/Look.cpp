/*
 * Walks the tree of nodes below a root and collects those that fit a test, each parent before its
 * children. The searches by tag, name and picture take the first of that list, so each still walks
 * the whole tree. The rest tells of a single node what it shows, whether it can be seen and where
 * it lies.
 */
#include "tests/levels/Look.h"

#include "CustomSprites/GVInGameTopBar.h"

namespace look {

namespace {

using Test = std::function<bool(const Node*)>;

bool isScreen(const Node* node)
{
    const auto* sprite = dynamic_cast<const GVCustomSprite*>(node);
    return sprite && (sprite->isOverlay() || dynamic_cast<const GVInGameTopBar*>(node));
}

void gather(const Node* parent, const Test& fits, std::vector<Node*>& found)
{
    for (Node* node : parent->children()) {
        // Only a root without a parent has its screens left out. A search that begins at a screen
        // itself therefore finds the buttons in it.
        if (!parent->parent() && isScreen(node))
            continue;
        if (fits(node))
            found.push_back(node);
        if (node->childCount() > 0)
            gather(node, fits, found);
    }
}

Node* firstWhere(const Node* root, const Test& fits)
{
    const std::vector<Node*> found = where(root, fits);
    return found.empty() ? nullptr : found.front();
}

}

std::vector<Node*> where(const Node* root, const Test& fits)
{
    std::vector<Node*> found;
    gather(root, fits, found);
    return found;
}

Node* tagged(const Node* root, int tag)
{
    return firstWhere(root, [=](const Node* node) { return node->tag() == tag; });
}

Node* named(const Node* root, const std::string& name)
{
    return firstWhere(root, [&](const Node* node) { return node->name() == name; });
}

Sprite* showing(const Node* root, const std::string& picture)
{
    return static_cast<Sprite*>(firstWhere(root, [&](const Node* node) { return pictureOf(node) == picture; }));
}

std::string pictureOf(const Node* node)
{
    const auto* sprite = dynamic_cast<const Sprite*>(node);
    if (!sprite || !sprite->frame())
        return {};
    const std::string& path = sprite->frame()->name();
    // Without a slash `rfind` gives `npos`, and adding 1 wraps it to 0, so the whole name is kept.
    return path.substr(path.rfind('/') + 1);
}

bool isShown(const Node* node)
{
    // Climbs to the root, since a node that is visible itself is still hidden by any parent that
    // is not.
    return node && node->isVisible() && (!node->parent() || isShown(node->parent()));
}

Rect boxOf(const Node* node)
{
    return node->toWorld().apply(Rect{{}, node->size()});
}

}
