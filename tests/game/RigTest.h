/*
 * Gives the tests of rigs and actors an empty scene on stage and the means to look into it. A test
 * enters a rig with enter, moves it, and then asks which sprites show, which picture a sprite
 * bears or which effects were played. The constructor takes the effects that are already waiting,
 * so a test counts only its own.
 */
#pragma once

#include "GVStorage.h"
#include "GameTest.h"

#include <algorithm>

/// Mox's rigs and the actors on an empty scene.
class RigTest : public GameTest {
protected:
    RigTest()
    {
        GVStorage::initialize();
        stage().show(scene);
        sound().takeEffects();
    }

    template <class Rig, class... Kind> Rig* enter(Kind... kind)
    {
        Rig* rig = Rig::create(kind...);
        scene->add(rig);
        return rig;
    }

    /// All sprites below a node that show, in drawing order.
    static std::vector<const Sprite*> shown(const Node* node)
    {
        std::vector<const Sprite*> found;
        for (const Node* child : node->children()) {
            if (!child->isVisible())
                continue;
            if (const auto* sprite = dynamic_cast<const Sprite*>(child))
                found.push_back(sprite);
            // A node comes before its children, and a hidden node was skipped above together with
            // all that lies below it.
            for (const Sprite* below : shown(child))
                found.push_back(below);
        }
        return found;
    }

    static bool shows(const Sprite* sprite, const std::string& picture)
    {
        const SpriteFrame* frame = SpriteFrame::find(picture);
        // Sprites do not keep a name to compare, so texture and part must both match; a picture
        // that is not found matches no sprite.
        return frame && sprite->frame()->texture() == frame->texture() && sprite->frame()->part() == frame->part();
    }

    /// The first sprite below a node with this picture, hidden or not, or null.
    static Sprite* part(const Node* node, const std::string& picture)
    {
        for (Node* child : node->children()) {
            auto* sprite = dynamic_cast<Sprite*>(child);
            if (sprite && shows(sprite, picture))
                return sprite;
            if (Sprite* below = part(child, picture))
                return below;
        }
        return nullptr;
    }

    // Taking the effects empties the list, so a second call hears only what was played since the
    // first.
    static int heard(const std::string& effect)
    {
        const std::vector<std::string> effects = sound().takeEffects();
        return static_cast<int>(std::count(effects.begin(), effects.end(), effect));
    }

    static constexpr const char* hurt = "misc_soundhurt.mp3";
    Scene* scene = Scene::create();
};

inline void expectNear(Vec2 actual, Vec2 expected)
{
    EXPECT_NEAR(actual.x, expected.x, 0.01);
    EXPECT_NEAR(actual.y, expected.y, 0.01);
}
