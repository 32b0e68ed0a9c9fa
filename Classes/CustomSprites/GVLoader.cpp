/*
 * Dims the whole window behind a small popup in which a propeller and the back circle turn without
 * end under a still front circle. Creation sizes the pictures from the window's height, adds the
 * layer to the node it covers and shows it. Hiding takes the layer out again with all its
 * pictures, so each wait needs a new loader.
 */
#include "CustomSprites/GVLoader.h"

#include "GVSingleton.h"

GVLoader* GVLoader::createForParent(Node* parent)
{
    auto* loader = make<GVLoader>();
    if (!loader)
        return nullptr;
    // Must be set before initialize, which adds the loader to this node.
    loader->covered = parent;
    loader->initialize();
    return loader;
}

void GVLoader::initialize()
{
    const Size window = stage().windowSize();
    setPart({{}, window});
    setOpacity(100);
    setColor(black);

    const float side = window.height * 0.35f;
    Sprite* popup = GVSingleton::createSpriteWithImageName("popUBlackBg.png");
    popup->setPosition((window.width - side) / 2, (window.height - side) / 2);
    popup->setPart({0, 0, side, side});
    add(popup);

    struct Part { const char* picture; float heightShare; float turn; };
    constexpr Part parts[] = {
        {"Loader_Propeller.png", 0.5f, -18},
        {"Loader_CircleBack.png", 0.8f, 18},
        {"Loader_CircleFront.png", 0.8f, 0},
    };
    for (const Part& part : parts) {
        Sprite* sprite = GVSingleton::createCenteredSprite(part.picture);
        // In a window 1000 high the popup's side is 350, so the propeller is scaled to a height of
        // 175.
        sprite->setScale(side * part.heightShare / sprite->size().height);
        sprite->setPosition(side / 2, side / 2);
        popup->add(sprite);
        if (part.turn != 0)
            sprite->run(act::forever(act::rotateBy(0.1f, part.turn)));
    }

    covered->add(this, 200);
    setPosition(window.width / 2, window.height / 2);
    show();
}

void GVLoader::hide()
{
    removeChildren();
    removeFromParent();
}
