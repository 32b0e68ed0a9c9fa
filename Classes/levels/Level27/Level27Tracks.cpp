/*
 * Fills a parent node with the roads and actors of the boulder run and hands back pointers to
 * them. Places are kept in a table in design units; createMonsters scales each row to points and
 * passes it to the creator for its kind, which sets up the actor and lets put lift it off the
 * ground and add it to the parent. The returned lists let the caller reach the actors by kind and
 * take them away again with remove.
 */
#include "levels/Level27/Level27Tracks.h"

#include "GVSingleton.h"
#include "actors/GroundSlime.h"
#include "actors/MonsterBox.h"
#include "actors/MonsterFlying.h"
#include "actors/MonsterMouth.h"
#include "actors/TrackCreator.h"

namespace {

constexpr int flyerTag = 88888;

// In design units
constexpr float baseHeight = 400, upperHeight = 740, groundOffset = 40;

// Inside Level27Course::remove the name spikes means the member list, which hides this enumerator;
// in createMonsters it is the enumerator.
enum Kind { box, spikes, flying, helmet, slime, brain };

// A row without a third value stands on the lower road. Rows needn't be sorted by x, but each list
// in Level27Course keeps their order: the slime at 7200 is the last of the slimes, though the
// cart's road meets it first.
constexpr struct { Kind kind; float x; float level = baseHeight; } course[] = {
    {box, 4400},     {spikes, 5600},  {flying, 9480},  {spikes, 10700}, {spikes, 11700}, {box, 14160},    {helmet, 15740},
    {flying, 19540}, {spikes, 22680}, {spikes, 23680}, {slime, 25120},  {flying, 26580}, {helmet, 28160}, {helmet, 29660},
    {slime, 30640},  {helmet, 33280}, {box, 38860},    {spikes, 40500}, {brain, 20370},  {flying, 43140}, {box, 45040},
    {helmet, 48780}, {flying, 50000}, {brain, 50740},  {box, 52000},    {helmet, 53200}, {box, 54400},    {helmet, 55400},
    {flying, 56800}, {spikes, 58000}, {spikes, 59000}, {box, 60200},    {helmet, 61400}, {box, 62600},    {helmet, 64000},
    {flying, 65100}, {spikes, 66300}, {spikes, 67600}, {box, 68640},    {helmet, 69840}, {box, 71240},    {helmet, 72240},
    {slime, 7200},

    {brain, 7150, upperHeight + 0.08f * 1536},
    {spikes, 16560, upperHeight}, {helmet, 17540, upperHeight},
    {flying, 34840, upperHeight}, {helmet, 36480, upperHeight},
    {box, 45860, upperHeight},    {helmet, 47120, upperHeight},
};

}

void Level27Course::remove()
{
    // Looping over a braced list copies the vectors, which is harmless as they hold mere pointers.
    // The brains need their own loop because their vector has another element type.
    for (const auto& kind : {boxes, helmets, flyers, spikes, slimes})
        for (Node* node : kind)
            node->removeFromParent();
    for (Node* node : brains)
        node->removeFromParent();
    *this = {};
}

Level27Tracks::Level27Tracks(Node* parent, float pictureScale) : parent(parent), pictureScale(pictureScale) {}

std::vector<MinecartTrack*> Level27Tracks::createTrackSequence(int count)
{
    std::vector<MinecartTrack::TrackSectionType> types(count, MinecartTrack::flat3w);
    // The check keeps a short sequence within bounds: with a count of 20 just section 13 becomes
    // the short type, and 22, 33 and 44 are skipped.
    for (const int index : shortSections)
        if (index < count)
            types[index] = MinecartTrack::flat2w;
    std::vector<float> startXs;
    std::vector<MinecartTrack*> sections;
    TrackCreator().createTrackSequence(parent, height, baseHeight * scale, types, startXs, sections);
    return sections;
}

Level27Course Level27Tracks::createMonsters()
{
    Level27Course made;
    for (const auto& [kind, x, level] : course) {
        // From here on places are in points. In a window 768 high the scale is 0.5, so the box at
        // x 4400 gets the ground (2200, 220), from (400 + 40) * 0.5.
        const Vec2 ground = Vec2{x, level + groundOffset} * scale;
        // There is no default, so a new Kind needs a case here, and a new list needs a place in
        // remove as well.
        switch (kind) {
        case box:    made.boxes.push_back(createMonsterBox(ground)); break;
        case spikes: made.spikes.push_back(createMonsterSpikes(ground)); break;
        case flying: made.flyers.push_back(createMonsterFlying(ground)); break;
        case helmet: made.helmets.push_back(createMonsterHelmet(ground)); break;
        case slime:  made.slimes.push_back(createGroundSlime(ground)); break;
        case brain:  made.brains.push_back(createBrain(ground)); break;
        }
    }
    return made;
}

// Both ground and above are in points, already scaled. It returns the type it was given, so
// createBrain needs no cast.
template <class T>
T* Level27Tracks::put(T* node, Vec2 ground, float above)
{
    node->setPosition(ground.x, ground.y + above);
    parent->add(node);
    return node;
}

Node* Level27Tracks::createMonsterBox(Vec2 ground)
{
    MonsterBox* monster = MonsterBox::create();
    monster->setupInitialScale(1920 * scale);
    monster->animateMouth();
    return put(monster, ground, monster->getBottomOffset());
}

Node* Level27Tracks::createMonsterSpikes(Vec2 ground)
{
    Sprite* sprite = GVSingleton::createCenteredSprite("Level27-Monster_Spikes.png");
    sprite->setScale(1.25f * pictureScale);
    return put(sprite, ground, 0.2369f * height);
}

Node* Level27Tracks::createMonsterFlying(Vec2 ground)
{
    MonsterFlying* monster = MonsterFlying::create(MonsterFlying::pink);
    monster->setupInitialScale(height);
    monster->setTag(flyerTag);
    monster->animateFlying();
    monsterFlyingMotion(monster);
    return put(monster, ground, 0.4f * height);
}

void Level27Tracks::monsterFlyingMotion(Node* flyer) const
{
    // A flyer starts 0.4 of the height above the ground and dives to 0.1. The way back is the
    // exact opposite, so it doesn't drift over the 4.5 second cycles. The opening wait matters
    // too: no move has begun when put places the flyer after this call.
    const Vec2 dive{0, -0.3f * height};
    flyer->run(act::forever(act::sequence(act::wait(1.5f), act::moveBy(0.75f, dive), act::wait(1.5f), act::moveBy(0.75f, -dive))));
}

Node* Level27Tracks::createMonsterHelmet(Vec2 ground)
{
    MonsterMouth* monster = MonsterMouth::create();
    monster->setupInitialScale(1800 * scale);
    monster->setHelmetVisibility(true);
    return put(monster, ground, 0.03f * height);
}

Node* Level27Tracks::createGroundSlime(Vec2 ground)
{
    GroundSlime* patch = GroundSlime::create();
    patch->setupInitialScale(height);
    return put(patch, ground, 0);
}

BrainsCommon* Level27Tracks::createBrain(Vec2 ground)
{
    BrainsCommon* prize = BrainsCommon::create(1.7f * height);
    prize->animateBrainIdle();
    return put(prize, ground, 0.1f * height);
}
