#include "levels/Level5/Level5.h"
#include "tests/levels/Player.h"

namespace {

/// Watches fish and rafts until it knows their rounds. With the swipe drawn, it lifts the finger when the jump will
/// get through and land well. It turns back for the first brain, times a hop for the leaping one, and taps the bird.
class Level5Player : public PlayerOf<Level5> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr int stepsToWatch = 370;    // the last fish sets out after 111, and a round takes up to 240

    void play() override
    {
        watch();
        const int at = level.moxsPlatform();
        const int way = level.brainWaits() ? -1 : 1;
        if (level.isHintActive) {               // too short to be a jump as well
            swipe(grip, {way * (0.04f * window.width + 1), 0}, 1);
        } else if (!level.moxStands() || level.isRocketActive) {
            if (finger())
                hold(grip);                     // takes a drawn swipe back
            lift();
        } else if (at == Level5::lastPlatform) {
            swipe(grip, {200, 0}, 1);
        } else if (at == Level5::lastPlatform - 1 && !level.birdsBrain()->isVisible() && !level.birdsBrain()->collected) {
            tap(look::middleOf(bird));
        } else if (!finger() || finger()->x != grip.x + way * 200) {
            hold(finger() ? grip + Vec2{way * 200.0f, 0} : grip);
        } else if (watched >= stepsToWatch && (Level5::isRaft(at) || Level5::isRaft(at + way) ? canFly(at, way) : canHop(at, way))) {
            lift();
        }
    }

    /// To and fro at the first raft, without looking.
    void playToLose() override
    {
        const bool goesRight = level.isHintActive ? !level.brainWaits() : level.moxsPlatform() < 2;
        if (level.moxStands() || level.isHintActive)
            swipe(grip, {goesRight ? 200.0f : -200.0f, 0}, 20);
    }

    // What will be is what was a round ago.

    void watch()
    {
        const bool isUsualPace = !level.isHintActive && !level.isSlowMotionActive && !level.isRocketActive;
        watched = isUsualPace ? watched + 1 : 0;
        for (const Node* fish : level.fishes())
            seen[fish].push_back(fish->boundingBox());
        for (int tag = 0; tag <= Level5::lastPlatform; ++tag)
            seen[level.platform(tag)].push_back(level.platform(tag)->boundingBox());
        if (level.leapingBrain()->isVisible())
            seen[level.leapingBrain()].push_back(level.leapingBrain()->boundingBox());
    }

    Rect foreseen(const Node* node, int steps, int round = 240) const
    {
        const std::vector<Rect>& boxes = seen.at(node);
        return boxes.at(boxes.size() - 1 + steps - round);
    }

    bool meetsFish(Vec2 place, int steps) const
    {
        const Rect body{place.x - 0.35f * moxSize.width, place.y - 0.45f * moxSize.height, 0.4f * moxSize.width, 0.9f * moxSize.height};
        return std::ranges::any_of(level.fishes(), [&](const Node* fish) {
            Rect box = foreseen(fish, steps, fish->tag() <= 6 ? 90 : 240);
            box.width *= 0.7f;
            return box.intersects(body);
        });
    }

    // The jump begins in the next step, and Mox first moves in the one after.

    bool canHop(int at, int way) const
    {
        constexpr int steps = 18, brainsRound = 180;
        const Node* brain = level.leapingBrain();
        bool owesBrain = brain->isVisible() && at == 4 && way > 0;
        if (owesBrain && seen.at(brain).size() < brainsRound)
            return false;
        for (int step = 0; step <= steps; ++step) {
            const float part = static_cast<float>(step) / steps;
            const Vec2 place = mox->position() * (1 - part) + level.positionByTag(at + way) * part + arc(0.2f, part);
            if (meetsFish(place, step + 1))
                return false;
            if (owesBrain && foreseen(brain, step + 1, brainsRound).origin().distance(place) < 0.15f * moxSize.width)
                owesBrain = false;
        }
        return !owesBrain;
    }

    bool canFly(int at, int way) const
    {
        const Vec2 start = mox->position();
        const float deck = level.positionByTag(at + way).y;
        for (int step = 1; step <= 30; ++step) {
            const float part = (2 * step - 1) / 60.0f;
            const Vec2 place = start + Vec2{way * 0.32f * window.width, -start.y} * part + arc(0.48f, part);
            if (meetsFish(place, step + 2))
                return false;
            if (part < 0.5f || place.y >= deck)
                continue;
            const Rect target = foreseen(level.platform(at + way), step + 1);
            const float along = (place.x - target.x) / target.width;
            if (way < 0)
                return along > 0.12f && along < 0.7f;
            return along > 0.2f && along < (at + way == Level5::lastPlatform ? 0.45f : 0.8f);  // there, not beyond the bird's brain
        }
        return false;
    }

    Vec2 arc(float height, float part) const { return {0, height * window.height * 4 * part * (1 - part)}; }

    const Level51GVTSide* mox = look::first<Level51GVTSide>(&level);
    const Size moxSize{std::abs(mox->getBoundingBox().width), mox->getBoundingBox().height};
    const Node* bird = look::where(&level, [](const Node* node) { return look::pictureOf(node).starts_with("Level57-bird"); }).at(0);
    const Vec2 grip{0.4f * window.width, 0.75f * window.height};
    std::map<const Node*, std::vector<Rect>> seen;
    int watched = 0;                            ///< steps at the usual pace
};

const bool isKnown = addPlayer<Level5Player>(5, {
    .midPlay = 2,
    .moreWindows = {{1136, 640}, {2400, 1080}},
    .takesAllBrains = true,
    .mayWaitInMidPlay = {BoosterHint, BoosterSlowMo},
    .timedOnesAwaitAMove = true,
});

}
