/*
 * Flies a figure into a parent node, lets it hover in the middle and flies it out again. The
 * static entries find the figures by searching the parent's children, so a newcomer and one still
 * leaving can be there together. Each carries its own flight, from which enter() and leave() work
 * out positions and actions.
 */
#include "levels/shared/RocketMox.h"

#include "FullBoundingBox.h"
#include "GVLevel.h"

void RocketMox::flyIn(Node* parent, const RocketFlight& flight)
{
    // Must come before the newcomer is added, or it would be sent out too.
    flyOut(parent);
    RocketMox* mox = make<RocketMox>();
    mox->setName(GVLevel::passingName);
    parent->add(mox, flight.z);
    mox->flight = flight;
    mox->enter();
}

void RocketMox::flyOut(Node* parent, std::function<void()> gone)
{
    for (RocketMox* mox : allIn(parent))
        if (!mox->leaving)
            mox->leave(gone);
}

void RocketMox::remove(Node* parent)
{
    for (RocketMox* mox : allIn(parent))
        mox->removeFromParent();
}

std::vector<RocketMox*> RocketMox::allIn(const Node* parent)
{
    std::vector<RocketMox*> found;
    for (Node* child : parent->children())
        if (auto* mox = dynamic_cast<RocketMox*>(child))
            found.push_back(mox);
    return found;
}

void RocketMox::enter()
{
    setupInitialScale(flight.size * stage().windowSize().width);
    setPosition(placeOf(flight.from));
    animateRocket();
    const auto hover = [this] {
        const Vec2 way{flight.shake, 0};
        // The steps add up to zero, so he doesn't drift: a shake of 10 takes him to -10, +10 and
        // back to 0.
        run(act::forever(act::sequence(act::moveBy(0.1f, -way), act::moveBy(0.2f, way * 2), act::moveBy(0.1f, -way))));
    };
    run(act::sequence(act::moveTo(flight.seconds, placeOf({0.5f})), act::call(hover)));
}

void RocketMox::leave(std::function<void()> gone)
{
    leaving = true;
    stopActions();
    const auto end = [this, gone] {
        // Counted before the removal, while he is still among the children: 1 means himself alone.
        const bool isLast = allIn(parent()).size() == 1;
        removeFromParent();
        if (isLast && gone)
            gone();
    };
    run(act::sequence(act::moveTo(flight.seconds, placeOf(flight.to)), act::call(end)));
}

Vec2 RocketMox::placeOf(RocketSpot spot) const
{
    const auto [width, height] = stage().windowSize();
    return {spot.windows * width + spot.bodies * fullBoundingBox(this).width, flight.height * height};
}
