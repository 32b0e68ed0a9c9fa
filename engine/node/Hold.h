#pragma once

#include "engine/node/Node.h"

namespace engine {

/// Keeps nodes standing as `Node::pause` does, until it lets go or ends. Holds don't disturb each other: a node goes on
/// when nobody holds it any more, and not by `resume`.
class Hold {
public:
    Hold() = default;
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;
    ~Hold() { letGo(); }

    void add(Node* node);                       ///< this one alone; null adds nothing
    void addAll(Node* node);                    ///< with all that is below it now
    void letGo();
    bool isEmpty() const { return nodes.empty(); }

private:
    std::vector<Kept<Node>> nodes;
};

}
