/*
 * Looks at the running scene from outside: it finds a node by its text, counts the nodes and
 * writes the tree as lines. These walk down recursively from the stage's scene and give null, 0 or
 * an empty text when there is none. Texts are compared with their blanks evened out on both sides.
 */
#include "platform/desktop/Screen.h"

#include "engine/draw/Renderer.h"
#include "engine/node/Stage.h"
#include "engine/text/Label.h"

#include <cstdlib>
#include <cxxabi.h>
#include <filesystem>
#include <sstream>
#include <typeinfo>

namespace desktop {

using engine::Node;

namespace {

// Expects a text that is already single-spaced. It goes against the drawing order: with children
// at z -1, 0 and 2 it tries 2, 0, the node itself, then -1. A hidden node hides its whole subtree.
Node* frontMost(Node* node, const std::string& text)
{
    if (!node || !node->isVisible())
        return nullptr;
    const std::vector<Node*> children = node->children();
    // Drawn last is front-most; a negative z lies behind the node itself.
    auto child = children.rbegin();
    for (; child != children.rend() && (*child)->z() >= 0; ++child)
        if (Node* found = frontMost(*child, text))
            return found;
    const auto* label = dynamic_cast<engine::Label*>(node);
    // A label that is fully transparent on screen does not count as visible text.
    if (label && engine::renderer().shownOpacity(*label) > 0 && singleSpaced(label->text()) == text)
        return node;
    for (; child != children.rend(); ++child)
        if (Node* found = frontMost(*child, text))
            return found;
    return nullptr;
}

// Hidden nodes are counted too.
int count(const Node& node)
{
    int result = 1;
    for (const Node* child : node.children())
        result += count(*child);
    return result;
}

std::string content(const Node& node)
{
    if (const auto* label = dynamic_cast<const engine::Label*>(&node))
        return " text \"" + singleSpaced(label->text()) + '"';
    const auto* sprite = dynamic_cast<const engine::Sprite*>(&node);
    if (sprite && sprite->frame())
        return " picture " + std::filesystem::path(sprite->frame()->name()).filename().string();
    return {};
}

void describe(const Node& node, int depth, std::ostream& lines)
{
    // The opacity goes through int because a byte would be written as a character.
    lines << std::string(depth * 2, ' ') << className(&node) << " tag " << node.tag() << " name \"" << node.name() << "\" z " << node.z()
          << " at " << node.position().x << ',' << node.position().y << " size " << node.size().width << 'x' << node.size().height
          << " scale " << node.scaleX() << ',' << node.scaleY() << " rotation " << node.rotation() << " opacity " << int{node.opacity()}
          << (node.isVisible() ? " visible" : " hidden") << content(node) << '\n';
    for (const Node* child : node.children())
        describe(*child, depth + 1, lines);
}

}

std::string className(const engine::Object* object)
{
    if (!object)
        return {};
    // The demangled name is allocated with malloc and belongs to the caller, so it is copied and
    // then freed.
    char* readable = abi::__cxa_demangle(typeid(*object).name(), nullptr, nullptr, nullptr);
    const std::string full = readable;
    std::free(readable);
    const size_t colon = full.rfind(':');
    // "engine::Label" has its last colon at 7, so the name starts at 8: "Label".
    return colon == std::string::npos ? full : full.substr(colon + 1);
}

Node* nodeWithText(const std::string& text)
{
    return frontMost(engine::stage().scene(), singleSpaced(text));
}

int nodeCount()
{
    return engine::stage().scene() ? count(*engine::stage().scene()) : 0;
}

std::string sceneTree()
{
    std::ostringstream lines;
    if (engine::stage().scene())
        describe(*engine::stage().scene(), 0, lines);
    return lines.str();
}

// Reading word by word also drops blanks at both ends, and a text of blanks alone becomes empty.
std::string singleSpaced(const std::string& text)
{
    std::istringstream words(text);
    std::string result;
    for (std::string word; words >> word;)
        result += (result.empty() ? "" : " ") + word;
    return result;
}

}
