// What the objects of the map become, and how they come into the scene and leave it.

#include "levels/Level51/Level51.h"

#include "GVSingleton.h"

namespace {

// Palms stand behind the ground, and obstacles in front of both.
constexpr int palmZ = 1, groundZ = 2, obstacleZ = 3;

// Goes by the picture's name that `createMapSprite` sets, so it holds for plain blocks and for
// those with spikes.
bool isBlock(const Node* node)
{
    return node->name().find("block") != std::string::npos;
}

/// Stands a block right against the next one on its right, if that is less than so many of its widths away.
template <class List>
void snapBlock(Node* block, const List& others, float widths)
{
    // With a width of 60 and 5 widths the limit is 300: a block at 100 whose neighbour stands at
    // 300 moves to 240. The limit shrinks to each nearer find, so the nearest wins, and a way of 0
    // leaves out the block itself. Positions are middles, so the two touch exactly only if they
    // are equally wide.
    const float width = block->boundingBox().width;
    float limit = widths * width;
    const Node* nearest = nullptr;
    for (const Node* other : others) {
        const float way = other->position().x - block->position().x;
        if (isBlock(other) && way > 0 && way < limit) {
            nearest = other;
            limit = way;
        }
    }
    if (nearest)
        block->setX(nearest->position().x - width);
}

}

// Mox must exist before this runs, because the ground level is worked out from his box or his
// position.
void Level51::loadMap()
{
    tiledMap = TiledMap::create("Level51-map.tmx");
    if (tiledMap) {
        // Has to be known before the objects are made, since `placeMapObject` multiplies by it.
        mapScaleY = size().height / tiledMap->size().height;
        // The map serves only as data here; the sprites made from it are what is seen.
        tiledMap->setVisible(false);
        add(tiledMap);
        createMapObjects();
        adjustWorldContent();
    } else {
        logLine("Level51 has no map");
    }

    for (const int tag : {baseGroundTag, stepBackTag, hutTag})
        if (!groundObject(tag))
            logLine("Level51's map has no object %d", tag);
    const Sprite* base = groundObject(baseGroundTag);
    // Without the base, the height he has now becomes the floor that `moxFall` keeps him above.
    groundLevelY = base ? standingY(base) : mox->position().y;
    const Sprite* measure = groundObject(stepBackTag);
    // With 0, a respawn puts him back at the distance where he was hit.
    stepBack = measure ? measure->boundingBox().width : 0;
}

void Level51::createMapObjects()
{
    for (const MapGroup& group : tiledMap->groups())
        for (const MapObject& object : group.objects)
            createMapObject(object);
}

void Level51::createMapObject(const MapObject& object)
{
    const float screenHeight = size().height;
    if (object.type == "venus") {
        VenusMonster* trap = venusTraps.emplace_back(VenusMonster::create());
        // The scale comes first, because the width handed to `placeMapObject` is read from the
        // scaled box.
        trap->setupInitialScale(2.35f * screenHeight);
        trap->animateHungry();
        trap->setRotation(180);
        placeMapObject(trap, object, trap->getBoundingBox().width, obstacleZ);
        // Lifts it by half a window above its place on the map; `moveVenusTraps` lets it down
        // again.
        trap->setY(trap->position().y + 0.5f * screenHeight);
    } else if (object.type == "bee") {
        BeeMonster* bee = bees.emplace_back(BeeMonster::create());
        bee->setupInitialScale(1.8f * screenHeight);
        bee->animateFlying();
        placeMapObject(bee, object, bee->getBoundingBox().width, obstacleZ);
    } else if (object.type == "flower") {
        MonsterFlower* flower = flowers.emplace_back(MonsterFlower::create());
        flower->setupInitialScale(1.6f * screenHeight);
        placeMapObject(flower, object, flower->getBoundingBox().width, obstacleZ);
    } else if (object.type == "brain") {
        // When the objects are made again for a respawn, a brain that he already has is left out.
        if (takenBrains.contains(static_cast<int>(object.number("name"))))
            return;
        BrainsCommon* brain = brains.emplace_back(BrainsCommon::create(stage().windowSize().width));
        brain->animateBrainIdle();
        // A width of 0 puts the brain's position on the object's left edge, instead of half a
        // width to the right of it.
        placeMapObject(brain, object, 0, obstacleZ);
    } else if (object.type == "hut") {
        createHut(object);
    } else {
        createMapSprite(object);
    }
}

void Level51::createHut(const MapObject& object)
{
    // Being among the ground objects, the hut can be landed on, and `groundObject` finds it for
    // the end of the run.
    Sprite* hut = groundObjects.emplace_back(GVSingleton::createCenteredSprite("Common-hut.png"));
    // The width is the picture's own, not the scaled one. Taking the scaled width instead would
    // shift the hut, and with it the door he walks to.
    placeMapObject(hut, object, hut->size().width, obstacleZ);
    hut->setName("Common-hut.png");
    hut->setScale(0.35f * size().height / hut->size().height);
    hut->setFlippedX(true);
}

/// Any other type, the "rocketline" among them, makes no node.
void Level51::createMapSprite(const MapObject& object)
{
    // The values index `units` below, so both must keep the same order.
    enum Measure { ofMap, ofWidth, ofHeight };  // the share is of `mapScale`, or of a side of the window
    const struct Kind { const char* type; Objects<Sprite>& list; Measure measure; float share; float anchorY; int z; } kinds[] = {
        {"ground-bottom",   groundObjects, ofMap,    0.25f,  0.5f,  groundZ},
        {"ground-middle",   groundObjects, ofMap,    0.275f, 0.75f, groundZ},
        {"block",           groundObjects, ofWidth,  0.06f,  0.5f,  obstacleZ},
        {"blockwithspikes", spikeBlocks,   ofWidth,  0.1f,   0.5f,  obstacleZ},
        {"slow",            slowPatches,   ofHeight, 0.065f, 0.5f,  obstacleZ},
        {"palm",            palms,         ofHeight, 0.65f,  0.5f,  palmZ},
        {"plant",           plants,        ofHeight, object.box.height > 60 ? 0.16f : 0.12f, 0.5f, groundZ},
    };
    const Kind* kind = std::ranges::find(kinds, object.type, &Kind::type);
    if (kind == std::end(kinds))
        return;

    // The type names the picture, so a new row in the table needs a picture called after it.
    const std::string picture = "Level51-" + object.type + ".png";
    Sprite* sprite = GVSingleton::createCenteredSprite(picture);
    const float units[] = {mapScale, size().width / sprite->size().width, size().height / sprite->size().height};
    // A block takes 0.06 of the window's width whatever the size of its picture: in a window of
    // 960 it is 57.6 wide.
    sprite->setScale(kind->share * units[kind->measure]);
    sprite->setAnchor(0.5f, kind->anchorY);
    // Counts the palms before this one is added, so the second, the fourth and so on are mirrored.
    sprite->setFlippedX(object.type == "palm" && palms.size() % 2 == 1);
    sprite->setName(picture);
    placeMapObject(sprite, object, sprite->boundingBox().width, kind->z);
    kind->list.push_back(sprite);
}

/// A node so wide begins at the object's left edge, and stands at the height of its middle.
void Level51::placeMapObject(Node* node, const MapObject& object, float width, int z) const
{
    // The place is the one for a covered distance of 0; `setCurrentPosition` shifts it for any
    // other. An object at 100 with a scale of 1.5 and a width of 60 gets its middle at 180.
    node->setPosition(object.box.x * mapScale + width / 2, object.box.midY() * mapScaleY);
    node->setZ(z);
    // The object's name is read as a number. Bees, spiked blocks, flowers and traps share
    // `hitTags`, so a number used twice among them would leave the second one harmless.
    node->setTag(static_cast<int>(object.number("name")));
}

std::vector<Node*> Level51::mapObjects() const
{
    std::vector<Node*> all;
    const auto append = [&](const auto&... lists) { (all.insert(all.end(), lists.begin(), lists.end()), ...); };
    // A new kind of object needs its list here too, or `setCurrentPosition` would leave it behind.
    append(groundObjects, spikeBlocks, slowPatches, flowers, bees, venusTraps, plants, palms, brains);
    return all;
}

Sprite* Level51::groundObject(int tag) const
{
    // Looks through the whole list, so it also finds pieces that are not in the scene at the
    // moment.
    for (Sprite* ground : groundObjects)
        if (ground->tag() == tag)
            return ground;
    return nullptr;
}

template <class T>
void Level51::adjustContent(const Objects<T>& objects, float snapWidths)
{
    // In a window of 960 this is from -480 to 1440. What lies further right waits for its turn,
    // and what falls off on the left leaves the scene but stays in its list, so it can come back
    // when the world is carried backwards.
    const float left = -0.5f * size().width, right = 1.5f * size().width;
    for (Node* node : objects) {
        const float x = node->position().x;
        if (x >= left && x < right && !node->parent()) {
            add(node, node->z());
            // Snapping happens only on entering the scene; afterwards the blocks move on together.
            if (isBlock(node))
                snapBlock(node, objects, snapWidths);
        } else if (x < left && node->parent() && node->tag() != stepBackTag) {
            node->removeFromParent();
        }
    }
}

/// Only what is within half a window of the view is in the scene.
void Level51::adjustWorldContent()
{
    adjustContent(plants);
    adjustContent(palms);
    adjustContent(groundObjects, 5);
    adjustContent(venusTraps);
    adjustContent(bees);
    adjustContent(flowers);
    adjustContent(spikeBlocks, 3);
    adjustContent(slowPatches);
    adjustContent(brains);
}

/// Carries the whole world there at once, each object by the same way.
void Level51::setCurrentPosition(float position)
{
    // Going back from 5000 to 4200 gives 800, which moves the objects to the right.
    const float frameShift = distanceCovered - position;
    distanceCovered = position;
    for (Node* node : mapObjects())
        node->setX(node->position().x + frameShift);
    adjustWorldContent();
}
