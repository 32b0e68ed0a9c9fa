#pragma once

#include "actors/Loops.h"

#include <array>

/// A limb of a bone rig with its white twin, and the poses that they take. Either may be missing.
class GVTBodyPart {
public:
    struct GVTPositionData {
        Vec2 position;
        float rotation = 0;                     ///< degrees
        float scale = 1;
    };

    /// Adds the sprites to their parent, the twin hidden over the limb. Pictures are named without ".png".
    void setupBodyPart(Node* parent, const std::string& picture, const std::string& whitePicture);
    /// Writes the first poses; they show when they are applied.
    void setupPositionData(std::initializer_list<GVTPositionData> poses);

    // Poses go by their number, from 0. The first one is the pose at rest.
    void applyPositionData(int pose);
    /// From where the limb is to one pose and back to the other, each in so many seconds, without end.
    /// It replaces a loop that began from the same pose.
    void animateLooping(int from, int to, float seconds);
    void stopAnimateLooping(int from);
    static int getAnimationTag(int from);

    void setVisible(bool visible);              ///< hides the twin in any case

    Sprite* sprite = nullptr;
    Sprite* white = nullptr;
    bool noScale = false;                       ///< loops leave its scale alone
    bool spins = false;                         ///< its rig turns it: it takes no loop
    std::array<GVTPositionData, 4> positionData;
    std::vector<Node*> sprites() const;         ///< both, as far as they exist

private:
    Action* moveInto(const GVTPositionData& pose, float seconds) const;
};
