#pragma once

#include "actors/BrainsCommon.h"
#include "levels/shared/ExitArrow.h"

/// The lake in which pillars stand, as long as its world is. This node is the far picture and holds the splashes.
/// All else it adds to the world beside itself, so that a level's own pieces can lie in between: add it there first.
class Lake : public Node {
public:
    static constexpr int fishZ = 2, pillarZ = 3;    ///< in the world, between the two waters

    /// A strip along the lower edge.
    struct Water {
        float x;                                ///< of one copy's middle, in shares of the window
        float sway;                             ///< its first move, likewise
        float scale;                            ///< of the lake's
        float anchorY;
    };

    static Lake* create() { return make<Lake>(); }
    bool init() override;

    float pictureScale() const { return measure; }  ///< of all that is drawn to the picture's measure
    float pillarScale() const { return 1.5f * measure * (size().height / size().width); }

    // Building. Each x is in the world's points.
    void addWater(const Water& front, const Water& back);
    Rect addTree(float x, const Rect& bank);    ///< on that pillar; gives its box
    Sprite* addBird(float x, const Rect& tree);
    void addWaterObjects(float bottleX);        ///< a bottle and a wheel
    ExitArrow* addExit(float worldEnd);

    // Play
    bool tapBird(Vec2 touch);                   ///< in the window; a bird that is hit flaps and sings
    void dropFromBird(BrainsCommon* brain, float groundY) const;    ///< the one that it sits on, once in a run
    Action* brainFall(Vec2 ground) const;       ///< from the sky, with a bounce
    Action* brainLeaps(float way) const;        ///< out of the water, to and fro
    Node* createHand(bool toRight) const;       ///< shows a swipe
    static Action* finLoop();                   ///< for a fish
    void splash(float x);                       ///< the first four after `calm` are only heard
    void calm();                                ///< for a new run

private:
    Sprite* addStrip(const std::string& picture, const Water& water, int z, float seconds);

    float measure = 1;
    Sprite* bird = nullptr;
    int quietSplashesLeft = 0;
};
