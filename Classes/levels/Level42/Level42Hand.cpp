#include "levels/Level42/Level42.h"

// While the hand runs its action, the world waits.

namespace {

constexpr float secondsPerPoint = 0.0075f, restSeconds = 0.5f, returnSeconds = 0.8f;
constexpr float shortestWay = 0.05f;            // in heights of the window

float secondsFor(float way)
{
    return std::abs(way) * secondsPerPoint;
}

Action* drag(float way)
{
    return act::moveBy(secondsFor(way), {0, way});
}

/// The way there when its time has come, and the way back when all has been shown.
void moveAndReturn(Node* node, float way, float start, float allShown)
{
    node->run(act::sequence(act::wait(start), drag(way), act::wait(allShown - start - secondsFor(way) + restSeconds),
                            act::moveBy(returnSeconds, {0, -way})));
}

}

void Level42::setupHandSprite()
{
    hand = HandCommon::create();
    hand->setupInitialScale(size().width);
    hand->initialPosition = {660 * unitScale, 0.75f * size().height};
    add(hand, 1);
}

void Level42::resetHand()
{
    hand->reset();
    hand->setRotation(-90);
    hand->setPosition(hand->initialPosition);
    hand->setVisible(false);
}

// Before the first run it strokes down an arrow, until the player touches the screen.

void Level42::showStartHand()
{
    Sprite* arrow = addPicture(this, "Common-arrow.png", 0, hand->position());
    arrow->setScale(0.15f * size().width / arrow->size().width);
    arrow->setRotation(90);
    arrow->setTag(arrowTag);
    const float length = arrow->boundingBox().height;

    hand->setVisible(true);
    hand->setRotation(0);
    hand->setPosition(hand->position() + Vec2{-fullBoundingBox(hand).width, length} * 0.41f);
    const Vec2 stroke{0, -0.8f * length};
    hand->run(act::forever(act::sequence(act::moveBy(1, stroke), act::hide(), act::moveBy(0.1f, -stroke), act::show())), handActionTag);
}

void Level42::removeOpeningHand()
{
    if (!showsStartHand())
        return;
    removeChild(arrowTag);
    resetHand();
}

// The hint drags Mox's slide until he is at mid-height, then the next one's path there, and puts both back.

void Level42::enableQuestion()
{
    GVLevel::enableQuestion();
    const int lane = getLaneSlideForPoint(getMoxCenter());
    LaneSlide* current = lane != noLane ? laneSlides[lane] : nullptr;
    LaneSlide* next = lane + 1 < std::ssize(laneSlides) ? laneSlides[lane + 1] : nullptr;
    const auto [firstWay, secondWay] = hintWays();
    const float secondStart = current ? secondsFor(firstWay) + restSeconds : 0;
    const float allShown = secondStart + secondsFor(secondWay);

    const auto gesture = [this](const Node* slide, float way) {
        return act::sequence(act::place({slide->position().x, midHeight()}), act::show(), drag(way), act::hide());
    };
    std::vector<Action*> steps;
    if (current) {
        moveAndReturn(mox, firstWay, 0, allShown);
        moveAndReturn(current, firstWay, 0, allShown);
        steps = {gesture(current, firstWay), act::wait(restSeconds)};
    }
    if (next) {
        moveAndReturn(next, secondWay, secondStart, allShown);
        steps.push_back(gesture(next, secondWay));
    }
    steps.push_back(act::wait(restSeconds + 1));
    steps.push_back(act::call([this] { GVLevel::disableQuestion(); }));
    hand->run(act::sequence(steps), handActionTag);
    hintTime += secondsFor(firstWay) + secondsFor(secondWay) + 1;
}

std::pair<float, float> Level42::hintWays() const
{
    const int lane = getLaneSlideForPoint(getMoxCenter());
    const bool hasNext = lane + 1 < std::ssize(laneSlides);
    return {lane != noLane ? midHeight() - getMoxCenter().y : 0, hasNext ? yDistanceClosestPathToCenterForLane(laneSlides[lane + 1]) : 0};
}

/// One that is over before anybody sees it is none.
bool Level42::hasWayToShow() const
{
    const auto [first, second] = hintWays();
    return std::max(std::abs(first), std::abs(second)) > shortestWay * size().height;
}

float Level42::yDistanceClosestPathToCenterForLane(const LaneSlide* slide) const
{
    const auto wayOf = [=, this](const Node* path) { return midHeight() - slide->position().y - path->position().y * slide->scale(); };
    const float wayA = wayOf(slide->pathNodeA);
    const float wayB = slide->pathNodeB ? wayOf(slide->pathNodeB) : wayA;
    return std::abs(wayA) < std::abs(wayB) ? wayA : wayB;
}

/// Before its end.
void Level42::disableQuestion()
{
    GVLevel::disableQuestion();
    if (!hand->isRunning(handActionTag))
        return;
    resetHand();
    mox->stopActions();
    resetMoxAndLane();
}
