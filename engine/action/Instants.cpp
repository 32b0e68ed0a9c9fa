/*
 * Wraps a function as an action that takes no time: the deed runs in the first advance() and the
 * action is over.
 */
#include "engine/action/ActionRunner.h"
#include "engine/action/Parts.h"

namespace engine {

namespace {

class Instant : public Forward {
public:
    bool init(std::function<void(Node& node)> deed, std::function<Action*()> opposite)
    {
        this->deed = std::move(deed);
        this->opposite = std::move(opposite);
        return true;
    }
    float duration() const override { return 0; }
    Action* copy() const override { return make<Instant>(deed, opposite); }
    // An opposite may itself return null, as the one of place() does; then there is no way back.
    Action* reversed() const override { return opposite ? opposite() : copy(); }
    bool advance(Node& node, double&) override
    {
        // The seconds stay untouched, so a sequence spends the whole step on what follows.
        deed(node);
        return true;
    }

private:
    std::function<void(Node& node)> deed;
    std::function<Action*()> opposite;
};

}

Action* instant(std::function<void(Node& node)> deed, std::function<Action*()> opposite)
{
    return make<Instant>(std::move(deed), std::move(opposite));
}

namespace act {

Action* call(std::function<void()> callback)
{
    return instant([callback = std::move(callback)](Node&) { callback(); });
}

// Each names the other as a function that is called only when reversed, so creating one does not
// create the other without end.
Action* show() { return instant([](Node& node) { node.setVisible(true); }, hide); }
Action* hide() { return instant([](Node& node) { node.setVisible(false); }, show); }
Action* place(Vec2 position)
{
    return instant([=](Node& node) { node.setPosition(position); }, [] { return nullptr; });
}

Action* removeSelf() { return instant(ActionRunner::removeNode); }

}

}
