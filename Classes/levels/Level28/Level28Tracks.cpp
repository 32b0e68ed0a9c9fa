/*
 * Holds the plan of the three tracks and of what stands on them, builds both into a parent node,
 * and tells where the road is at a given x. Plans are in units of a window 1536 high and are
 * scaled when built. createTrackSequence fills, for each track, the start of its sections and the
 * sections themselves, and roadAt searches these, so it must have run first. createMonsters works
 * from its own table and fills one list per sort of actor, which the level uses for collisions.
 */
#include "levels/Level28/Level28Tracks.h"

#include "actors/TrackCreator.h"

namespace {

using Tracks = Level28Tracks;

/// The numbers are `MinecartTrack::TrackSectionType`s.
const struct { float lane; std::vector<int> sections; } course[] = {
    {Tracks::topLane,    {8, 8, 2, 2, 14, 2, 1, 2, 16, 5, 2, 12, 10, 8, 8, 12, 2, 11, 2, 6, 2, 11, 0, 1, 0,
                          1, 0, 11, 0, 1, 0, 14, 5, 0, 11, 10, 0, 13, 0, 4, 0, 13, 0, 4, 8, 13, 8, 2}},
    {Tracks::middleLane, {8, 8, 12, 3, 12, 5, 1, 0, 14, 5, 4, 5, 11, 8, 0, 0, 8, 12, 0, 10, 0, 13, 0, 1, 0,
                          11, 8, 8, 0, 0, 4, 0, 13, 0, 1, 11, 8, 1, 0, 14, 2, 7, 0, 13, 5, 4, 2, 13, 0}},
    {Tracks::bottomLane, {8, 8, 3, 12, 10, 0, 13, 0, 4, 0, 13, 0, 10, 0, 13, 5, 8, 7, 0, 11, 0, 6, 8, 8, 0,
                          11, 0, 1, 0, 11, 14, 2, 7, 0, 5, 11, 2, 1, 0, 0, 12, 8, 8, 8, 5, 14, 0}},
};

// A tiltedBox goes into the same list as a box, and a loopBrain into that of the brains. They
// differ in how high they are placed and, for the box, in its rotation.
enum Kind { box, tiltedBox, helmet, slime, brain, loopBrain };
struct Piece { float x; Kind kind; int track = 0; };    // slime lies on a track

// The lane gives the height, but a slime's track is the index of the road that runs there. The two
// can differ as tracks weave: the slime at 20700 is at the height of the top lane and belongs to
// track 2. The loopBrain has to stay last, because the exit ride takes the last brain in the list.
const struct { float lane; std::vector<Piece> pieces; } placements[] = {
    {Tracks::topLane, {
        {3600, box}, {7320, helmet}, {8880, slime, 0}, {10500, helmet}, {15760, box}, {18540, helmet}, {20700, slime, 2}, {22680, box},
        {23940, helmet}, {24360, helmet}, {24780, slime, 2}, {25200, slime, 2}, {26040, slime, 2}, {26460, helmet}, {26880, helmet},
        {28860, box}, {30300, helmet}, {31740, helmet}, {32840, box}, {34660, helmet}, {37980, helmet}, {39600, box}, {41340, helmet},
        {45000, box}, {47280, helmet}}},
    {Tracks::middleLane, {
        {10800, helmet}, {12240, slime, 0}, {12720, helmet}, {14400, helmet}, {16920, box}, {17280, helmet}, {17700, box}, {34680, box},
        {37400, box}, {37920, brain}, {39240, helmet}, {43380, slime, 2}}},
    {Tracks::bottomLane, {
        {3160, helmet}, {4480, tiltedBox}, {7140, box}, {9000, helmet}, {10380, brain}, {12100, helmet}, {12540, slime, 2},
        {14100, tiltedBox}, {16380, helmet}, {18840, box}, {20280, helmet}, {22080, helmet}, {24820, tiltedBox}, {25980, helmet},
        {27480, box}, {28140, box}, {29400, box}, {29820, box}, {32600, slime, 2}, {33120, helmet}, {36816, box}, {37152, box},
        {37488, box}, {37824, box}, {41040, box}, {43020, helmet}, {45240, helmet}, {45640, helmet}, {47000, box}}},
    {Tracks::topLane, {{51120, loopBrain}}},
};

template <class Actor>
Actor* place(Node* parent, std::vector<Actor*>& list, float referenceWidth, Vec2 position)
{
    Actor* actor = list.emplace_back(Actor::create());
    actor->setupInitialScale(referenceWidth);
    actor->setPosition(position);
    parent->add(actor);
    return actor;
}

// The offset is asked for after place has set the scale, and then lifts the monster so that it
// stands on the ground instead of being centred there.
template <class Monster>
Monster* stand(Node* parent, std::vector<Monster*>& list, float referenceWidth, Vec2 ground)
{
    Monster* monster = place(parent, list, referenceWidth, ground);
    monster->setY(ground.y + monster->getBottomOffset());
    return monster;
}

}

void Level28Tracks::createTrackSequence(Node* parent, float referenceHeight)
{
    // The rows of course must follow the track indices, 0 for top, 1 for middle and 2 for bottom,
    // as there is one per track and no other link between them.
    for (int i = 0; i < trackCount; ++i) {
        std::vector<MinecartTrack::TrackSectionType> types;
        for (const int code : course[i].sections)
            types.push_back(static_cast<MinecartTrack::TrackSectionType>(code));
        const float lane = course[i].lane * (referenceHeight / 1536);
        TrackCreator().createTrackSequence(parent, referenceHeight, lane, types, tracks[i].startXs, tracks[i].sections);
    }
}

void Level28Tracks::createMonsters(Node* parent, float referenceHeight)
{
    const float scale = referenceHeight / 1536;
    for (const auto& [lane, pieces] : placements) {
        for (const auto& [x, kind, track] : pieces) {
            // In units, added before scaling. In a window 768 high a brain hangs 50 points above
            // the road's surface, and a tilted box is raised by 18.
            const float lift = kind == tiltedBox ? 36 : kind == brain ? 100 : kind == loopBrain ? -50 : 0;
            const Vec2 spot = Vec2{x, lane + lift + roadHeight} * scale;
            if (kind == box || kind == tiltedBox) {
                MonsterBox* monster = stand(parent, monsterBoxes, 1920 * scale, spot);
                monster->setRotation(kind == tiltedBox ? -15 : 0);
                monster->animateMouth();
            } else if (kind == helmet) {
                stand(parent, monsterHelmets, 1640 * scale, spot);
            } else if (kind == slime) {
                place(parent, groundSlimes, referenceHeight, spot)->trackIndex = track;
            } else {
                place(parent, brains, 1920 * scale, spot)->animateBrainIdle();
            }
        }
    }
}

Level28Tracks::Road Level28Tracks::roadAt(int track, float x) const
{
    const auto& [sections, startXs] = tracks[track];
    // Finds the last section that starts at or before x. With starts of 0, 1000, 2000 and 3000 the
    // search covers 1000 and 2000: x 1500 gives index 1 and so does 1000 exactly. Leaving out the
    // first and last entries holds the index in range, so an x before the course gives 0 and one
    // far beyond it gives 2. There must be at least two starts.
    const size_t index = std::upper_bound(startXs.begin() + 1, startXs.end() - 1, x) - (startXs.begin() + 1);
    MinecartTrack* section = sections[index];
    const float way = x - startXs[index];
    const float height = section->position().y + section->yPositionForMinecart(way);
    // rotationForMinecart gets no x, so keep it after yPositionForMinecart, which does. The share
    // runs from 0 at the section's start to 1 at its end, and passes 1 for an x beyond the course.
    return {height, section->rotationForMinecart(), section->getSectionKind() != MinecartTrack::straight, way / section->getTrackSize().width};
}
