#include "levels/Level86/Level86.h"
#include "tests/levels/Player.h"

namespace {

/// Tilts against the lean that he saw 0.2 s ago, with a trembling hand, and walks towards the next brain.
class Level86Player : public PlayerOf<Level86> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr size_t reactionSteps = 12;

    void play() override
    {
        if (!level.isBalancing() || level.isRocketActive) {
            seen.clear();
            return tilt(0);
        }
        seen.push_back(level.lean());
        const bool isSettling = seen.size() <= reactionSteps;       // the level takes the phone's position meanwhile
        const float lean = seen[isSettling ? 0 : seen.size() - 1 - reactionSteps];
        const float tremble = 0.01f * std::sin(0.37f * seen.size());
        const Node* brain = level.nextBrain();
        const float forward = brain && brain->position().y < level.moxPoint().y ? -0.2f : 0.2f;
        tilt(-0.006f * lean + tremble, isSettling ? 0 : forward);
    }

    void playToLose() override { tilt(0.05f); }

    std::vector<float> seen;
};

const bool isKnown = addPlayer<Level86Player>(42, {.longestRun = 60, .midPlay = 5, .moreWindows = {{1136, 640}, {2048, 1536}}, .takesAllBrains = true, .waitAfterPlay = {BoosterRocket}});

}
