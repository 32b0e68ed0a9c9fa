#pragma once

#include "actors/CommonNode.h"

/// A section of road. It stands by its lower-left corner; heights and places along it count from there, in the
/// parent's space.
class MinecartTrack : public CommonNode {
public:
    /// By width and, for slopes, height.
    enum TrackSectionType : int {
        flat2w, rise2w2h,
        flat3w, rise3w2h, rise3w3h,
        flat4w, rise4w2h, rise4w3h,
        flat6w, rise6w2h, rise6w3h,
        fall2w2h, fall3w2h, fall3w3h, fall4w2h, fall4w3h, fall6w2h, fall6w3h
    };
    enum SectionKind { straight, rising, falling };

    static MinecartTrack* create(TrackSectionType type) { return make<MinecartTrack>(type); }   ///< null for an unknown type
    bool init(TrackSectionType type);

    SectionKind getSectionKind() const { return sectionKind; }
    Size getTrackSize() const { return roadSprite->boundingBox().size() * scale(); }
    float straightHeight() const;               ///< of the road's surface at the low end

    float yPositionForMinecart(float x);        ///< height of the road's surface
    float rotationForMinecart() const { return minecartRotation; }  ///< where the height was last asked for, in degrees
    Vec2 getPointOnBezierForT(float x) const;   ///< on a slope: the point of the surface's curve for this place

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override { setScale(referenceWidth / 1536); }

private:
    float shareOfCurve(float x) const;

    TrackSectionType sectionType = flat2w;
    SectionKind sectionKind = straight;
    Sprite* roadSprite = nullptr;
    float minecartRotation = 0;
};
