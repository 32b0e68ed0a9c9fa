#pragma once

#include "engine/node/Node.h"

#include <string>

namespace desktop {

/// An object's class without its namespace; empty for null.
std::string className(const engine::Object* object);

/// The front-most visible node that shows this text, or null. Line breaks count as blanks, and so do several blanks.
engine::Node* nodeWithText(const std::string& text);

/// The nodes of the running scene, itself included.
int nodeCount();

/// The running scene, a line a node, children indented below their parent in the order in which they are drawn.
std::string sceneTree();

/// The text with single blanks between its words.
std::string singleSpaced(const std::string& text);

}
