#pragma once

#include "GVLevelData.h"
#include "Game.h"

class BrainsCommon;

/// A level's button on the map: its number, a star for a rich win, and over it the brains found there. It stands on
/// its middle.
class GVMapLevelButton : public Node {
public:
    static constexpr int bonusLevel = GVLevelData::bonusLevelId;

    /// `place` is the level's in the order of levels, from 1.
    static GVMapLevelButton* create(int place, int levelId) { return make<GVMapLevelButton>(place, levelId); }
    bool init(int place, int levelId);

    int place() const { return tag(); }
    int levelId = 0;
    bool isHit(Vec2 point) const;               ///< in the parent's space

    /// The brains that it was built without, as they are new, pop in one after the other. Gives the delay for what follows.
    float animateBrains(float delay);
    void animateUnlock();
    void hideUnderBlur();

    /// The first win in the first level earns the bonus level.
    static bool isBonusLevelEarned();

private:
    void addPicture();
    void addLabels();
    void addBrainSlots();
    bool isGreen() const;

    Sprite* picture = nullptr;
    BrainsCommon* bonusBrain = nullptr;         ///< only on the bonus level, once it is earned
    std::vector<Sprite*> brains;                ///< the collected ones, from the left
};
