#pragma once

#include "actors/BrainsCommon.h"
#include "actors/MinecartTrack.h"

/// What stands along the boulder run's road, kind by kind. The nodes belong to their parent.
struct Level27Course {
    std::vector<Node*> boxes, helmets, flyers, spikes, slimes;
    std::vector<BrainsCommon*> brains;

    void remove();                              ///< all of them from their parent and from here
};

/// Lays the roads and the course of the boulder run. They are designed for a window 1536 high.
class Level27Tracks {
public:
    static constexpr int shortSections[] = {13, 22, 33, 44};

    /// `pictureScale` is that of the spikes' picture.
    Level27Tracks(Node* parent, float pictureScale);

    std::vector<MinecartTrack*> createTrackSequence(int count);     ///< straight, from x 0 on
    Level27Course createMonsters();

private:
    // Each takes the place of the road below it.
    Node* createMonsterBox(Vec2 ground);
    Node* createMonsterSpikes(Vec2 ground);
    Node* createMonsterFlying(Vec2 ground);
    Node* createMonsterHelmet(Vec2 ground);
    Node* createGroundSlime(Vec2 ground);
    BrainsCommon* createBrain(Vec2 ground);
    void monsterFlyingMotion(Node* flyer) const;
    template <class T> T* put(T* node, Vec2 ground, float above);

    Node* const parent;
    const float pictureScale;
    const float height = stage().windowSize().height;
    const float scale = height / 1536;
};
