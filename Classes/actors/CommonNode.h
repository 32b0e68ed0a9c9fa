#pragma once

#include "actors/Loops.h"

/// The base of everything that is put together from parts and animated as one piece: actors, player rigs, the
/// collectible brain, the tutorial hands. A new one builds its parts, notes their home positions and goes to them.
/// Its owner sizes it, places it, adds it to a scene, starts its animations and stops or resets it.
class CommonNode : public Node {
public:
    static CommonNode* create() { return make<CommonNode>(); }
    bool init() override;

    virtual void setupChildSprites() {}         ///< creates the parts; the order of adding is the drawing order
    virtual void setupDefaultPositions() {}     ///< notes where the parts are at home
    virtual void resetPositions();              ///< puts them there
    /// Sets the own scale so that a part chosen by the class takes a fixed share of this width.
    virtual void setupInitialScale(float referenceWidth) { (void)referenceWidth; }
    virtual void reset();                       ///< stops all animations and puts the parts at home
    virtual void stopAnimations();              ///< of the object and its direct parts

    int randomInteger(int low, int high) const; ///< both included
    static void logRect(const Rect& rect, const std::string& label);
    static void logSize(Size size, const std::string& label);
    static void logVec2(Vec2 point, const std::string& label);

    Vec2 initialPosition;                       ///< for owners and subclasses to come back to

protected:
    /// Adds a part from a picture, anchored at its middle.
    Sprite* addPart(const std::string& picture, float scale = 1);
    /// Adds a part with a home, to which `resetPositions` brings it back; its turn stays.
    Sprite* addPart(const std::string& picture, Vec2 anchor, Vec2 home, float degrees = 0);
    /// Adds the all-white copy of a part just added: over it, in the same pose, hidden until it blinks. It runs copies
    /// of the part's loops (`runOnAll`).
    Sprite* addTwin(const Sprite* part, const std::string& picture);
    /// Adds the halo of the shield and the potion behind all parts, in place of an earlier one with this tag.
    /// `removeChild` ends it.
    Sprite* addGlow(int tag, Vec2 place);
    /// Scales the whole so that `part`, as it stands now, becomes this wide.
    void scaleToPartWidth(const Node* part, double width);
    /// How far a part reaches below the own position, in the parent's space: to stand the whole on something.
    float bottomOffset(const Node* part) const { return -part->boundingBox().minY() * scaleY(); }
    /// What counts in a collision, in the parent's space: an upright box so many times as large as a part, of which
    /// `anchor` lies at the own position.
    Rect hitBox(const Node* part, Vec2 times = {1, 1}, Vec2 anchor = {0.5f, 0.5f}) const;
    /// Starts a loop after a delay, or at once for none. A period above 0 becomes the loop's own.
    void startLoop(float delay, float period, float& ownPeriod, const std::function<void()>& loop);

private:
    struct Home {
        Sprite* part;
        Vec2 place;
    };
    std::vector<Home> homes;
};
