#pragma once

#include "actors/BrainsCommon.h"
#include "actors/GroundSlime.h"
#include "actors/MinecartTrack.h"
#include "actors/MonsterBox.h"
#include "actors/MonsterHelmet.h"

#include <array>

/// The course of the lane changer: three tracks that weave between three lanes, and what stands on them. It is laid out
/// for a window 1536 high, and is the same every time. Its pieces belong to the parent, in whose space all places are.
class Level28Tracks {
public:
    static constexpr int trackCount = 3;
    static constexpr float topLane = 782, middleLane = 422, bottomLane = 62;    ///< where a straight section stands
    static constexpr float roadHeight = 36;                                     ///< of its surface above that

    /// A place on a track.
    struct Road {
        float height;
        float degrees;
        bool isCurve;
        float shareOfSection;                   ///< that lies behind
    };

    void createTrackSequence(Node* parent, float referenceHeight);
    void createMonsters(Node* parent, float referenceHeight);

    float length() const { return tracks[0].startXs.back(); }      ///< of each track
    Road roadAt(int track, float x) const;      ///< beyond its ends, it goes on straight

    std::vector<MonsterBox*> monsterBoxes;
    std::vector<MonsterHelmet*> monsterHelmets;
    std::vector<GroundSlime*> groundSlimes;
    std::vector<BrainsCommon*> brains;          ///< the last one hangs in the loop, beyond the end

private:
    struct Track {
        std::vector<MinecartTrack*> sections;
        std::vector<float> startXs;             ///< and the end of the last
    };

    std::array<Track, trackCount> tracks;
};
