/*
 * Makes a plant bob as a whole while its two jaws bite in mirrored turns. animateHungry and
 * animateSnapping differ just in the numbers they pass on. The bobbing runs inside a Bobbing,
 * which keeps count of its own lift, so that a change of pace can take that lift back and start
 * from the plant's true height.
 */
#include "actors/VenusMonster.h"

namespace {

constexpr int bobTag = 10;

/// An endless bobbing that knows its own share of a node's height, whatever else moves the node.
class Bobbing : public Action {
public:
    bool init(Action* loop)
    {
        moves = loop->take();
        return true;
    }
    float duration() const override { return moves->duration(); }
    // The copy starts with a lift of 0, since it has not moved a node yet.
    Action* copy() const override { return make<Bobbing>(moves->copy()); }
    Action* reversed() const override { return nullptr; }
    void start() override { moves->start(); }
    void show(Node&, float) override {}
    bool advance(Node& node, double& seconds) override
    {
        // Only the change made by the wrapped loop is counted. If it lifts the plant from 100 to
        // 108 and other code then adds 50, lift stays 8 and the height without bobbing is 158 - 8
        // = 150.
        const float before = node.position().y;
        const bool ended = moves->advance(node, seconds);
        lift += node.position().y - before;
        return ended;
    }

    float lift = 0;

private:
    Kept<Action> moves;
};

}

void VenusMonster::setupChildSprites()
{
    addPart("Common-monster0.png",                    {0.5f, 0.5f}, {0, 0});
    // The jaws are anchored at or near their inner lower corners, which act as hinges.
    leftJawSprite = addPart("Common-monster1.png",    {1, 0},       {-21.5f, 227});
    rightJawSprite = addPart("Common-monster2 2.png", {0.11f, 0},   {-26.5f, 226});
}

void VenusMonster::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(leftJawSprite, referenceWidth * 0.04);
}

void VenusMonster::animateHungry(float)
{
    animateUpAndDown(0.8f, 20);
    animateMouthBiting(0.8f, -10, leftJawSprite);
    animateMouthBiting(0.8f, 10, rightJawSprite);
}

void VenusMonster::animateSnapping(float)
{
    animateUpAndDown(0.4f, 40);
    animateMouthBiting(0.4f, -20, leftJawSprite);
    animateMouthBiting(0.4f, 20, rightJawSprite);
}

void VenusMonster::animateUpAndDown(float period, float distance)
{
    // This has to come before stopActions, which removes the Bobbing and its lift with it. Without
    // the correction each restart would begin from a shifted height.
    setY(position().y - distanceToResetMoveBy());
    stopActions();
    run(make<Bobbing>(loop::bob(period, {0, distance})), bobTag);
}

float VenusMonster::distanceToResetMoveBy() const
{
    const auto* bobbing = dynamic_cast<const Bobbing*>(action(bobTag));
    // Without a bobbing under the tag the cast gives null, and there is nothing to take back.
    return bobbing ? bobbing->lift : 0;
}

void VenusMonster::animateMouthBiting(float period, float degrees, Sprite* jaw)
{
    // Drops the earlier bite, so a new pace replaces it. The turns go to absolute angles, so the
    // jaw needs no reset.
    jaw->stopActions();
    jaw->run(act::forever(act::sequence(act::rotateTo(period / 2, degrees), act::rotateTo(period / 2, -degrees))));
}
