/*
 * Plays Level27 by looking a few steps ahead. Each turn updates the flyers' phase, takes his
 * present box and then chooses at most one swipe: up when a jump begun now would meet something at
 * its top, down when spikes are close. Distances become steps by the pace at which objects
 * approach. Flyers also move up and down, so their path is simulated against that of a jump.
 */
#include "levels/Level27/Level27.h"
#include "tests/levels/Player.h"

namespace {

/// Jumps so that the top of the jump is over what stands on his road, and ducks just before spikes.
class Level27Player : public PlayerOf<Level27> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr float stepsToTop = 20;     // from his decision

    void play() override
    {
        // Must run on every turn, also on those that return early, because the phase of resting
        // flyers is known only by counting turns.
        watchFlyers();
        if (isBusy() || level.isDecided() || answersHand())
            return;
        mox = level.moxBox();
        if (level.isStuck() || (!level.isJumping() && mustJump()))
            flick(1);
        else if (mustDuck())
            flick(-1);
    }

    // Without an answer to the hand the road would stand still and nothing could hit him.
    void playToLose() override { answersHand(); }

    bool answersHand()
    {
        if (level.askedSwipe() != Swipe::none)
            flick(level.askedSwipe() == Swipe::up ? 1 : -1);
        return level.askedSwipe() != Swipe::none;
    }

    void flick(float up) { swipe({0.7f * window.width, 0.5f * window.height}, {0, up * 0.1f * window.height}, 1); }

    bool isAhead(const Node* object) const
    {
        const float distance = level.distanceTo(object);
        // In a window 1334 wide, from 133 points behind to 467 ahead.
        return distance > -0.1f * window.width && distance < 0.35f * window.width && object->isVisible();
    }

    /// All boxes but a rock's come faster than the road.
    float stepsFor(float way, float stretch = 1.3f) const { return way / (stretch * window.width / 120 * (level.isSlowMotionActive ? 0.69f : 1)); }
    bool isInHisWay(const Rect& box) const { return box.maxY() >= mox.minY() && box.minY() <= mox.maxY() && box.minX() > mox.maxX(); }
    // Measured from middle to middle. At 1334 wide a box comes 14.45 points a step, so it is due
    // within 289 points; a rock, with a stretch of 1, within 222.
    bool isDue(const Rect& box, float stretch = 1.3f) const { return isInHisWay(box) && stepsFor(box.midX() - mox.midX(), stretch) <= stepsToTop; }

    bool mustJump() const
    {
        const Level27Course& course = level.course();
        const auto any = [this](const auto& objects, auto holds) {
            return std::ranges::any_of(objects, [&](const Node* object) { return isAhead(object) && holds(object); });
        };
        const auto monsterIsDue = [this](const Node* monster) { return isDue(level.monsterBox(monster)); };
        // From the upper track no jump is made for high brains.
        const auto isOverhead = [this](const Node* brain) { return brain->position().y > 0.6f * window.height && !level.ridesUpperTrack(); };
        return any(course.boxes, monsterIsDue) || any(course.helmets, monsterIsDue) || any(course.brains, isOverhead)
            || any(course.flyers, [this](const Node* flyer) { return isDueOver(flyer); })
            || any(course.slimes, [this](const Node* slime) { return isDue(level.slimeBox(slime)); })
            || any(level.rocks(), [this](const Node* rock) { return isDue(level.rockBox(rock), 1); });
    }

    // All flyers dive and rise together: 90 steps up, 45 down, 90 low, 45 up.

    void watchFlyers()
    {
        const float depth = (flyerTop - level.course().flyers.front()->position().y) / (0.3f * window.height);
        const bool moves = depth > 0.001f && depth < 0.999f;
        // A moving flyer shows its phase: at depth 0.2 it is 99 going down and 261 coming up. On
        // the first look it is taken as 0 or 135. At rest the phase is counted, but stops at 90
        // and 225 until movement is seen; 134 and 269 may pass on, since there the flyer has just
        // arrived.
        if (moves && lastDepth)
            flyerPhase = std::lround(depth > *lastDepth ? 90 + 45 * depth : 270 - 45 * depth);
        else if (!lastDepth)
            flyerPhase = depth < 0.5f ? 0 : 135;
        else if (depthAt(flyerPhase + 1) == depthAt(flyerPhase) || flyerPhase % 135 == 134)
            ++flyerPhase;
        lastDepth = depth;
    }

    static float depthAt(int phase)
    {
        const float step = phase % 270;
        // Phase 100 gives 10 / 45, 135 to 225 are cut to 1, and 240 gives 30 / 45.
        return std::clamp(std::min(step - 90, 270 - step) / 45, 0.0f, 1.0f);
    }

    float jumpHeightAt(int step) const
    {
        // Rises for 18 steps and falls for 18; before the start and after the landing it is 0.
        const float fromTheGround = std::max(0, std::min(step, 36 - step)) / 18.0f;
        return std::pow(fromTheGround, 0.6f) * (level.isSlowMotionActive ? 0.3f : 0.25f) * window.height;
    }

    /// By how much he misses it if he swipes after so many steps; below 0 he is hit.
    float clearance(const Rect& flyer, int delay) const
    {
        float least = window.height;
        // Only the steps count in which flyer and man overlap sideways. If the flyer is already
        // past, none do, and the window's height is returned.
        const int first = std::max(0.0f, stepsFor(flyer.minX() - mox.maxX()));
        for (int step = first; step <= stepsFor(flyer.maxX() - mox.minX()) + 1; ++step) {
            const float flyerY = flyer.y - 0.9f * 0.3f * window.height * (depthAt(flyerPhase + step) - depthAt(flyerPhase));
            // He leaves the ground two steps after the swipe is decided, which with 18 steps of
            // rise makes the 20 of stepsToTop.
            const float moxY = mox.y + 0.9f * jumpHeightAt(step - delay - 2);
            // The larger of the gaps above and below him; both are negative when the boxes
            // overlap.
            least = std::min(least, std::max(flyerY - moxY - mox.height, moxY - flyerY - flyer.height));
        }
        return least;
    }

    bool isDueOver(const Node* flyer) const
    {
        const Rect box = level.monsterBox(flyer);
        const float now = clearance(box, 0);
        // A delay of 100 puts the jump beyond the flyer's passing, so this is the clearance
        // without one.
        const float staying = clearance(box, 100);
        if (staying > 0.01f * window.height || now <= staying)
            return false;
        // Waits as long as some later start would clear the flyer by more; on a tie he jumps now.
        for (int delay = 1; delay < 40; ++delay)
            if (clearance(box, delay) > now)
                return false;
        return true;
    }

    bool mustDuck() const
    {
        return !level.isDucking() && std::ranges::any_of(level.course().spikes, [this](const Node* spike) {
            // Ducking is judged by the spikes' front edge, at six steps, so that he isn't down too
            // early.
            return isAhead(spike) && isInHisWay(level.spikeBox(spike)) && stepsFor(level.spikeBox(spike).minX() - mox.maxX()) <= 6;
        });
    }

    Rect mox;
    const float flyerTop = (440 / 1536.0f + 0.4f) * window.height;     ///< of the first one
    std::optional<float> lastDepth;             ///< 0 at the top, 1 at the bottom
    int flyerPhase = 0;
};

const bool isKnown = addPlayer<Level27Player>(33, {.midPlay = 6, .takesAllBrains = true});

}
