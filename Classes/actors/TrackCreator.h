#pragma once

#include "actors/MinecartTrack.h"

/// Lays roads.
class TrackCreator {
public:
    /// Lays sections end to end under `parent`, from x 0 on, the first one's lower end at `baseHeight`. Appends 0 and
    /// then each section's right end to `startXs`, and the sections to `sections`. Unknown types are left out.
    void createTrackSequence(Node* parent, float referenceWidth, float baseHeight,
                             const std::vector<MinecartTrack::TrackSectionType>& types,
                             std::vector<float>& startXs, std::vector<MinecartTrack*>& sections);
};
