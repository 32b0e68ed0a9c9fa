#pragma once

#include "Game.h"

#include <functional>

/// Finding things in a level's world, at any depth, in the order in which they are drawn. Screens and the top bar are
/// not searched. A search walks all below its root: in every step, begin at a small one.
namespace look {

/// Everything below `root` for which `fits` holds.
std::vector<Node*> where(const Node* root, const std::function<bool(const Node*)>& fits);

template <class T = Node>
std::vector<T*> all(const Node* root)
{
    std::vector<T*> found;
    for (Node* node : where(root, [](const Node* node) { return dynamic_cast<const T*>(node); }))
        found.push_back(static_cast<T*>(node));
    return found;
}

// The first one, or null
template <class T>
T* first(const Node* root)
{
    const std::vector<T*> found = all<T>(root);
    return found.empty() ? nullptr : found.front();
}
Node* tagged(const Node* root, int tag);
Node* named(const Node* root, const std::string& name);
Sprite* showing(const Node* root, const std::string& picture);

std::string pictureOf(const Node* node);        ///< the name of its frame or file; empty for what is no sprite
bool isShown(const Node* node);                 ///< visible, like all above it; false for null
Rect boxOf(const Node* node);                   ///< its own rectangle, in the window's points
inline Vec2 middleOf(const Node* node) { return boxOf(node).center(); }

}
