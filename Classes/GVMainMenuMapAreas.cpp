/*
 * Stacks five tiled maps from the bottom up, sets a button on them for each level, and veils the
 * areas that are still locked. Places count on from one area to the next, and buttons holds each
 * button at its place minus 1. To find an area's own buttons, the later methods compare a button's
 * parent with the area's layer. blurLockedAreas() relies on that table, so it can run only after
 * initialiseMap().
 */
#include "GVMainMenuMap.h"

#include "GVSingleton.h"
#include "GVStorage.h"

// The five areas, their buttons, and the veil over those that are still locked.

void GVMainMenuMap::initialiseMap()
{
    startBonusLock();
    // Every place gets a slot at once, so a level that no map shows simply stays null.
    buttons.resize(GVSingleton::getInstance()->levelCount());
    int levelsBefore = 0;
    for (int i = 0; i < areaCount; ++i) {
        Area& area = areas[i];
        area.layer = Layer::create();
        // mapHeight is still the sum of the areas below: with heights of 1000 and 1200, the first
        // three layers stand at 0, 1000 and 2200.
        area.layer->setPosition(0, mapHeight);
        add(area.layer);
        // Without its file an area keeps an empty layer but adds neither height nor levels, so the
        // next one takes its place.
        if (!(area.map = getMapPart(i + 1)))
            continue;
        area.layer->add(area.map);
        mapHeight += area.map->boundingBox().height;
        levelsBefore = addLevelButtons(area, levelsBefore);
    }
    // Comes after the loop, because the hero is set on the button of his stored level.
    addMoxOnRaft();
    addBridge(24, 46, "MenuMap-bridge2.png");
    addBridge(28, 63, "MenuMap-bridge1.png");
    checkAnimateRecentBrainsCollection();
    after(brainAnimationDelay, &GVMainMenuMap::checkAnimateNextLevelUnlock);
}

TiledMap* GVMainMenuMap::getMapPart(int number) const
{
    TiledMap* part = TiledMap::create("MenuMap-Area" + std::to_string(number) + ".tmx");
    // Fitted to the window's width, so the areas join without gaps at the sides and each has the
    // height its shape gives.
    if (part)
        part->setScale(size().width / part->size().width);
    return part;
}

int GVMainMenuMap::addLevelButtons(const Area& area, int levelsBefore)
{
    const auto& levels = GVSingleton::getInstance()->levels;
    for (const MapGroup& group : area.map->groups()) {
        if (group.name != "levels")
            continue;
        for (const MapObject& object : group.objects) {
            // Objects are numbered within their own area: with 20 levels below, the object named 3
            // becomes place 23.
            const int place = static_cast<int>(object.number("name")) + levelsBefore;
            if (place < 1 || place > static_cast<int>(levels.size()))
                continue;
            // It goes to the middle of its object: an origin of (100, 200), a box of 40 by 40 and
            // a scale of 2 give (220, 420).
            auto* button = GVMapLevelButton::create(place, levels[place - 1]->getLevelId());
            // The map's scale goes for places, not for sizes.
            button->setPosition(object.box.origin() * area.map->scale() + Vec2{object.box.width, object.box.height} / 2);
            area.layer->add(button);
            buttons[place - 1] = button;
        }
        // Added only after the whole group, so all its objects count from the same start. Objects
        // skipped above are included.
        levelsBefore += static_cast<int>(group.objects.size());
    }
    return levelsBefore;
}

GVMapLevelButton* GVMainMenuMap::buttonAt(int place) const
{
    // Place 0, the start below the first level, and places past the end give null, so callers may
    // ask for a neighbour without checking the range.
    return place >= 1 && place <= static_cast<int>(buttons.size()) ? buttons[place - 1] : nullptr;
}

GVMapLevelButton* GVMainMenuMap::getButtonForLevelID(int levelId) const
{
    const auto found = std::find_if(buttons.begin(), buttons.end(), [=](const auto* button) { return button && button->levelId == levelId; });
    return mapDragged || found == buttons.end() ? nullptr : *found;
}

const GVLevelData* GVMainMenuMap::getDataForLevelID(int levelId) const
{
    // Goes through the button lookup, so this too gives null while the map is dragged.
    return getButtonForLevelID(levelId) ? GVSingleton::getInstance()->levelDataWithLevelId(levelId) : nullptr;
}

void GVMainMenuMap::addMoxOnRaft()
{
    moxRide = GVMoxRide::create();
    moxRidePosition = GVStorage::getMoxPositionOnMapLevel();
    const GVMapLevelButton* button = buttonAt(moxRidePosition);
    // Both shares are of the width, y as well, because the maps are scaled by width; the start
    // thus keeps its spot on the river in any window.
    moxRide->setPosition(button ? placeOnMap(button) : Vec2{0.22f * size().width, 0.095f * size().width});
    const GVMapLevelButton* next = buttonAt(moxRidePosition + 1);
    // True when the next level lies to the left. After the last level there is no next one, and
    // the result is false.
    moxRide->face(next && placeOnMap(next).x < moxRide->position().x);
    moxRide->adjustMoxRide(areaOfRide(), isAshore());
    add(moxRide, GVMoxRide::rideZ);
}

void GVMainMenuMap::addBridge(int column, int row, const char* picture)
{
    const TiledMap* river = areas[0].map;
    if (!river)
        return;
    Sprite* bridge = GVSingleton::createSpriteWithImageName(picture);
    bridge->setScale(river->scale());
    // The first area starts at the scene's origin, so the scaled tile place needs no offset. As a
    // child of the scene, the bridge can be ordered against the ride by z.
    bridge->setPosition(river->tilePlace(column, row) * river->scale());
    add(bridge, GVMoxRide::bridgeZ);
}

// Locked areas

void GVMainMenuMap::blurLockedAreas()
{
    bool isFirstLocked = true;
    for (int i = 0; i < areaCount; ++i) {
        const Area& area = areas[i];
        // All veils go first, so that only those chosen below are seen, whatever the map file
        // shows.
        for (const char* layer : {"blurBlend", "blurredAreaPart2Blend", "blurredAreaPart1", "blurredAreaPart2"})
            showLayer(area, layer, false);

        // This check also hides the buttons of a locked area. The fog is tried for the first
        // locked area only, and where its map has none, showLayer() returns false and the plain
        // veil takes over.
        if (checkIfAreaLocked(i)) {
            // The first one begins in fog, where its map has some.
            if (!isFirstLocked || !showLayer(area, "blurBlend", true))
                showLayer(area, "blurredAreaPart1", true);
            showLayer(area, "blurredAreaPart2", true);
            isFirstLocked = false;
        } else if (const float half = area.map->boundingBox().height / 2; i == 3 && getMaxLevelPosition(i).y < area.layer->position().y + half) {
            // Reached by the fourth area when it is open but its highest button lies in its lower
            // half, so the rest is veiled. An area without a map has no buttons and counts as
            // locked, so map is not null here.
            showLayer(area, "blurredAreaPart2Blend", true);
            isFirstLocked = false;
            announceNewLevels(area, half);
        }
        // An area without any button has nothing to play yet. The label goes up only once, and the
        // loop runs upwards, so the lowest such spot gets it.
        if (std::none_of(buttons.begin(), buttons.end(), [&](const auto* button) { return button && button->parent() == area.layer; }))
            announceNewLevels(area, 0);
    }
}

bool GVMainMenuMap::showLayer(const Area& area, const char* name, bool visible)
{
    Node* layer = area.map ? area.map->layer(name) : nullptr;
    if (layer)
        layer->setVisible(visible);
    return layer;
}

void GVMainMenuMap::announceNewLevels(const Area& area, float y)
{
    if (newLevelsLabel)
        return;
    newLevelsLabel = GVSingleton::createAppLabel("New Levels Comming Soon", 0.1f * size().height);
    newLevelsLabel->setColor({238, 195, 23});
    // Relative to the area's layer: with y at 600 and a window 1000 high, the label stands 780
    // above the area's foot.
    newLevelsLabel->setPosition((size().width - newLevelsLabel->size().width) / 2, y + 0.18f * size().height);
    area.layer->add(newLevelsLabel);
}

bool GVMainMenuMap::checkIfAreaLocked(int area)
{
    // Collected first and hidden only after the loop, since one unlocked level opens the whole
    // area and must leave all its buttons alone. An area with no buttons counts as locked.
    std::vector<GVMapLevelButton*> own;
    for (GVMapLevelButton* button : buttons) {
        if (!button || button->parent() != areas[area].layer)
            continue;
        if (!GVStorage::isLevelLocked(button->levelId)) {
            logLine("Area not Locked: %d", button->place() - 1);
            return false;
        }
        own.push_back(button);
    }
    for (GVMapLevelButton* button : own)
        button->hideUnderBlur();
    return true;
}

Vec2 GVMainMenuMap::getMaxLevelPosition(int area) const
{
    const GVMapLevelButton* highest = nullptr;
    for (const GVMapLevelButton* button : buttons)
        if (button && button->parent() == areas[area].layer && (!highest || button->position().y > highest->position().y))
            highest = button;
    // Buttons are compared within their layer, but the result is a place in the scene, as
    // blurLockedAreas() needs. Without buttons it is the area's foot.
    return highest ? placeOnMap(highest) : areas[area].layer->position();
}

void GVMainMenuMap::blurLayer(Node* layer, int part)
{
    Sprite* picture = GVSingleton::createSpriteWithImageName("MenuMap-Part" + std::to_string(part) + ".png");
    picture->setPosition(layer->position());
    // If the shader cannot be loaded, the picture is still added, only without the blur.
    if (Shader* blur = Shader::load("", "blur.fsh")) {
        blur->setUniform("resolution", picture->size().width, picture->size().height);
        blur->setUniform("blurRadius", 14.0f);
        blur->setUniform("sampleNum", 10.0f);
        picture->setShader(blur);
    }
    add(picture, 1000);
}
