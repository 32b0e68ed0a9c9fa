#pragma once

#include "GVStorage.h"
#include "GameTest.h"
#include "platform/desktop/Screen.h"

/// A screen over an empty scene, on the stored settings of a first run. What it reports goes to `told`.
class ScreenTest : public GameTest {
protected:
    using Told = std::vector<std::string>;

    ScreenTest()
    {
        GVStorage::initialize();
        stage().show(scene);
    }

    template <class Screen, class Owner>
    Screen* attach(Owner* owner)
    {
        Screen* screen = Screen::create();
        scene->add(screen, 200);
        screen->setDelegate(owner);
        return screen;
    }

    static bool shows(const std::string& text) { return desktop::nodeWithText(text); }

    Kept<Scene> scene = Scene::create();
    Told told;
};
