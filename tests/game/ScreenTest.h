#pragma once

#include "GVStorage.h"
#include "GameTest.h"
#include "platform/desktop/Screen.h"

#include <cmath>
#include <sstream>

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

    /// The node's box in its parent, as "x y width height" to a hundredth.
    static std::string place(const Node* node)
    {
        const Rect box = node->boundingBox();
        std::ostringstream text;
        for (const float number : {box.x, box.y, box.width, box.height})
            text << (text.tellp() > 0 ? " " : "") << std::round(number * 100) / 100 + 0.0;
        return std::move(text).str();
    }

    Kept<Scene> scene = Scene::create();
    Told told;
};
