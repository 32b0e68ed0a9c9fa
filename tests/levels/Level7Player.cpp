/*
 * Repeats the frog's sequence by reading it from the level, and takes the brain first when the
 * mouth holds one. It taps rocks only when the level awaits a hop. To lose, it picks the first
 * rock that is neither right nor taken.
 */
#include "levels/Level7/Level7.h"
#include "tests/levels/Player.h"

namespace {

/// Has a perfect memory, and takes the brain out of the alligator's mouth.
class Level7Player : public PlayerOf<Level7> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (const Node* brain = level.brainInMouth())
            tap(brain->position());
        else if (level.awaitsHop() && !level.isDecided())
            tap(level.rock(rightRock())->position());
    }

    void playToLose() override
    {
        if (!level.awaitsHop())
            return;
        int id = 1;
        while (id == rightRock() || id == level.frogsRock() || id == level.moxsRock())
            ++id;
        tap(level.rock(id)->position());
    }

    // The number of rocks already repeated is also the index of the next one; at() throws when
    // none is left.
    int rightRock() const { return level.shownRocks().at(level.repeatedRocks()); }
};

const bool isKnown = addPlayer<Level7Player>(3, {.longestRun = 70, .midPlay = 3.8f, .takesAllBrains = true, .waitAfterPlay = {BoosterHint}, .mayWaitInMidPlay = {BoosterHint}});

}
