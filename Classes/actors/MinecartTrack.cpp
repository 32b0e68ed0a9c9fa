/*
 * Gives the height and tilt of a road section at a place along it. Each type leads to a picture
 * and, for slopes, to a cubic Bezier curve in that picture's pixels, which is then scaled.
 * yPositionForMinecart also stores the tilt that rotationForMinecart returns, so the height has to
 * be asked for first.
 */
#include "actors/MinecartTrack.h"

namespace {

constexpr float surface = 36;                   // of a straight road, and of a slope's low end

/// In pixels of the picture.
struct Road {
    const char* picture;
    Vec2 control1, end, control2;               ///< of the surface's curve from (0, 36); nothing for a straight one

    Vec2 point(float t) const
    {
        const float u = 1 - t;
        return Vec2{0, surface} * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) + end * (t * t * t);
    }
    Vec2 direction(float t) const
    {
        // The derivative of the curve without its factor 3, which makes no difference as only the
        // angle is used.
        const float u = 1 - t;
        return (control1 - Vec2{0, surface}) * (u * u) + (control2 - control1) * (2 * u * t) + (end - control2) * (t * t);
    }
};

// Indexed by TrackSectionType, so the order must match the enum up to rise6w3h.
constexpr Road roads[] = {
    {"2w",   {}, {}, {}},
    {"2w2h", {308.666f, 36}, {720, 396},  {434.666f, 396}},
    {"3w",   {}, {}, {}},
    {"3w2h", {209, 36},      {960, 396},  {790, 396}},
    {"3w3h", {296.666f, 36}, {960, 756},  {664.666f, 756}},
    {"4w",   {}, {}, {}},
    {"4w2h", {267, 36},      {1200, 396}, {956.418f, 396}},
    {"4w3h", {373, 36},      {1200, 756}, {763, 756}},
    {"6w",   {}, {}, {}},
    {"6w2h", {303, 36},      {1680, 396}, {1445, 396}},
    {"6w3h", {339, 36},      {1680, 756}, {1270, 756}},
};

using Track = MinecartTrack;

/// What falls is a mirrored slope that rises.
constexpr Track::TrackSectionType mirrored[] = {
    Track::rise2w2h, Track::rise3w2h, Track::rise3w3h, Track::rise4w2h, Track::rise4w3h, Track::rise6w2h, Track::rise6w3h};

const Road& roadOf(Track::TrackSectionType type)
{
    // fall3w2h comes one after fall2w2h, so it takes mirrored[1], which is rise3w2h, and through
    // it the road "3w2h".
    return roads[type < Track::fall2w2h ? type : mirrored[type - Track::fall2w2h]];
}

}

bool MinecartTrack::init(TrackSectionType type)
{
    // Must come before roadOf, where a type outside the enum would index past the tables.
    if (type < flat2w || type > fall6w3h)
        return false;
    sectionType = type;
    sectionKind = type >= fall2w2h ? falling : roadOf(type).end.x > 0 ? rising : straight;
    return CommonNode::init();
}

void MinecartTrack::setupChildSprites()
{
    roadSprite = addPart(std::string("Common-road-") + roadOf(sectionType).picture + ".png", {0, 0}, {0, 0});
    roadSprite->setFlippedX(sectionKind == falling);
}

float MinecartTrack::straightHeight() const
{
    return surface * scale();
}

float MinecartTrack::shareOfCurve(float x) const
{
    const float share = x / getTrackSize().width;
    // A falling road runs through its curve backwards: x = 0 gives 1, the high end.
    return sectionKind == falling ? 1 - share : share;
}

Vec2 MinecartTrack::getPointOnBezierForT(float x) const
{
    const Vec2 point = roadOf(sectionType).point(shareOfCurve(x)) * scale();
    return sectionKind == falling ? Vec2{getTrackSize().width - point.x, point.y} : point;
}

float MinecartTrack::yPositionForMinecart(float x)
{
    if (sectionKind == straight) {
        minecartRotation = 0;
        return straightHeight();
    }
    const Vec2 way = roadOf(sectionType).direction(shareOfCurve(x));
    const float climb = toDegrees(std::atan2(way.y, way.x));
    // The climb is that of the rising curve in both cases: 30 degrees become 330 on a rise and
    // stay 30 on a fall.
    minecartRotation = sectionKind == rising ? 360 - climb : climb;
    return getPointOnBezierForT(x).y;
}
