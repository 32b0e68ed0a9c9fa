/*
 * Plays Level51 by looking through the level's children on each call of play() and swiping up or
 * down when one comes close ahead of the hero. A lesson goes first and gets the swipe it asks for.
 * Played to lose, he answers the lessons alone and runs on into whatever comes.
 */
#include "levels/Level51/Level51.h"
#include "tests/levels/Player.h"

namespace {

/// Answers what comes towards him, climbs to the upper ground and leaps for brains. Lengths are in heights of the window.
class Level51Player : public PlayerOf<Level51> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (level.isInLesson())
            return playToLose();
        for (const Node* node : level.children()) {
            const auto [ahead, above] = (node->position() - level.hero->position()) / window.height;
            if (ahead < 0 || ahead > 1)
                continue;
            // Without the check on isDucking() the swipe would be sent again on every call for as
            // long as the monster stays in range.
            if (callsForADuck(node, ahead, above) && !level.isDucking())
                move(-1);
            else if (callsForAJump(node, ahead, above) && !level.isJumping())
                move(1);
        }
    }

    void playToLose() override
    {
        if (level.isInLesson())
            move(level.isAskedToDuck() ? -1 : 1);
    }

    static bool callsForADuck(const Node* node, float ahead, float above)
    {
        const bool hangsOverHim = dynamic_cast<const BeeMonster*>(node) || dynamic_cast<const VenusMonster*>(node);
        return hangsOverHim && ahead < 0.4f && above > 0 && above < 0.4f;
    }

    bool callsForAJump(const Node* node, float ahead, float above) const
    {
        // He jumps once the left edge is within 0.3 heights, but only while the piece's own
        // position is still farther off than that.
        if (node->name() == "Level51-ground-middle.png")
            return above > 0.1f && above < 0.22f && node->boundingBox().minX() < level.hero->position().x + 0.3f * window.height && ahead > 0.3f;
        if (const auto* brain = dynamic_cast<const BrainsCommon*>(node))
            return !brain->collected && node->z() < level.hero->z() && ahead < 0.35f && above > 0.1f && above < 0.35f;
        // Whatever else is more than a fifth of the window above or below him needs no jump.
        if (std::abs(above) > 0.2f)
            return false;
        if (dynamic_cast<const MonsterFlower*>(node))
            return ahead < 0.35f;
        return node->name() == "Level51-blockwithspikes.png" && ahead < 0.25f;
    }

    void move(float way) { swipe({0.5f * window.width, 0.5f * window.height}, {0, way * 40}, 1); }
};

const bool isKnown = addPlayer<Level51Player>(31, {.midPlay = 5, .moreWindows = {{800, 480}, {960, 640}, {1136, 640}, {2048, 1536}}, .takesAllBrains = true, .waitAfterPlay = {BoosterHint}, .mayWaitInMidPlay = {BoosterHint}});

}
