/*
 * Gives tests of the level map a common start: the constructor prepares storage and swaps the
 * level factories for empty scenes named "level", and open() then goes to the map. The static
 * helpers search the running scene afresh at each call, so they find parts of the map only while
 * it is on show.
 */
#pragma once

#include "GVMainMenuMap.h"
#include "GVSingleton.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "SceneTable.h"
#include "platform/desktop/Screen.h"

/// The level map on the settings of a first run, with test scenes for its levels.
class MapTest : public GameTest {
protected:
    MapTest()
    {
        GVStorage::initialize();
        GVStorage::setMapVideoPlayed(true);
        GVStorage::setBonusVideoPlayed(true);
        sceneTable().levels.clear();
        for (const GVLevelData* level : levels())
            sceneTable().levels[level->levelId] = [] {
                auto* scene = Scene::create();
                scene->setName("level");
                return scene;
            };
    }

    static const std::vector<const GVLevelData*>& levels() { return GVSingleton::getInstance()->levels; }
    static int lastPlace() { return static_cast<int>(levels().size()); }
    static void unlock(int count)
    {
        // Goes by the order of the list, so count must not exceed lastPlace().
        for (int i = 0; i < count; ++i)
            GVStorage::setLevelLock(levels()[i]->levelId, false);
    }

    /// By default until the map takes taps.
    void open(double seconds = 1.6)
    {
        driver.goToMap();
        driver.wait(seconds);
    }

    // Searches depth first, a parent before its children, and gives nullptr if nothing fits. The
    // default start is worked out at each call, not once.
    template <class T>
    static T* find(const std::function<bool(const T*)>& fits = [](const T*) { return true; }, Node* below = stage().scene())
    {
        if (auto* found = dynamic_cast<T*>(below); found && fits(found))
            return found;
        for (Node* child : below->children())
            if (T* found = find(fits, child))
                return found;
        return nullptr;
    }
    static GVMapLevelButton* button(int place)
    {
        return find<GVMapLevelButton>([=](const auto* button) { return button->place() == place; });
    }
    static Vec2 placeInWindow(const Node* node) { return node->pointToWorld({}); }
    static Vec2 heroPlace() { return find<GVMoxRide>()->position(); }
    // A button's position is relative to its parent, so the parent's own is added.
    static Vec2 placeOnMap(int place) { return button(place)->parent()->position() + button(place)->position(); }

    void tapLevel(int place) { driver.tap(placeInWindow(button(place))); }
    /// Brings what the window shows at one height to another one, and holds it there.
    void scroll(float from, float to)
    {
        const float x = 0.3f * stage().windowSize().width;
        driver.press({x, from});
        driver.drag({x, to});
        driver.steps(1);
        driver.release({x, to});
        // The second touch, begun and ended at one point, is what holds the map after the drag.
        driver.press({x, to});
        driver.steps(1);
        driver.release({x, to});
        driver.steps(1);
    }

    static constexpr Vec2 shopButton{1270, 690};
    static constexpr Vec2 plusButton{848, 703};

    static bool isInLevel() { return stage().scene()->name() == "level"; }
    static bool shows(const std::string& text) { return desktop::nodeWithText(text); }
};
