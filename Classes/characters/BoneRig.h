#pragma once

#include "characters/GVTBodyPart.h"
#include "characters/Grubwick.h"

/// A rig of limbs. Their white twins blink while a potion runs out.
class BoneRig : public Grubwick {
public:
    void stopAnimatePotion() override;

    void resetPositions() override;             ///< the first pose

protected:
    using Parts = std::vector<GVTBodyPart*>;

    using Grubwick::Grubwick;
    /// Adds a limb by its pictures, named without ".png"; later ones draw over earlier ones.
    void addLimb(GVTBodyPart& part, const std::string& picture, const std::string& whitePicture, Node* parent = nullptr);
    void addDeathFace();                        ///< a rig that adds one makes the next two public
    virtual void showDeathFace();               ///< in place of all limbs and looks
    virtual void hideDeathFace();
    void loopPoses(int from, int to, float secondsEach);
    void stopPoses(int from);
    void blink(const Parts& parts);             ///< the twins, each for as long as its limb shows
    void endBlink(const Parts& parts);
    static void show(const Parts& parts, bool visible = true);

    Parts bodyParts;
    Sprite* deathFace = nullptr;
};
