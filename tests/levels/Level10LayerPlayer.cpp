/*
 * Plays the bird level by script. Each call of play() makes at most one rescue, for the bird that
 * nextBird() picks, and goes for brains only when there is none. A losing run uses the same parts,
 * but steps in just where the level would otherwise stand still.
 */
#include "levels/Level10/Level10Layer.h"
#include "tests/levels/Player.h"

namespace {

/// Saves the lowest bird once it has begun to sink, and takes a brain when no bird is near it.
class Level10LayerPlayer : public PlayerOf<Level10Layer> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (const Level10Bird* bird = nextBird())
            return save(bird);
        for (const Node* brain : level.brains())
            if (brain->position().y < 0.6f * window.height)
                tap(brain->position());
    }

    void playToLose() override
    {
        // A hint, or a bird without running actions, waits for the player, so without a save no
        // bird would drown.
        if (level.isHintActive)
            play();
        else if (const Level10Bird* bird = nextBird(); bird && bird->runningActions() == 0)
            save(bird);
    }

    const Level10Bird* nextBird() const
    {
        const Level10Bird* lowest = nullptr;
        for (const Level10Bird* bird : level.birds()) {
            if (bird->state() == Level10Bird::State::pointedAt)
                return bird;
            // Starts from 0.7 of the height, so higher birds are left alone.
            if (bird->isInDanger() && bird->position().y < (lowest ? lowest->position().y : 0.7f * window.height))
                lowest = bird;
        }
        return level.isHintActive ? nullptr : lowest;
    }

    void save(const Level10Bird* bird)
    {
        // The stroke runs from one side of the bird to the other, centred on it.
        const Vec2 way{0.06f * window.width, 0.06f * window.width};
        bird->isBlue() ? tap(bird->position()) : swipe(bird->position() - way, way * 2, 6);
    }
};

const bool isKnown = addPlayer<Level10LayerPlayer>(10, {.midPlay = 9, .moreWindows = {{1136, 640}}, .timedOnesAwaitAMove = true});

}
