/*
 * Sets up a lake scene and supplies the moves played in it. `init` finds `measure`, the scale on
 * which the later pieces are based. Those pieces go into `parent()`, so the lake must be in its
 * world before they are added; only the backdrop and the splashes are its own children. `addBird`
 * must come before `tapBird` and `dropFromBird`, which use the bird it keeps. Actions for brains
 * and fish are returned for the caller to run.
 */
#include "levels/shared/Lake.h"

#include "GVLevel.h"
#include "actors/Cues.h"
#include "actors/Loops.h"
#include "levels/shared/Backdrop.h"

namespace {

constexpr int birdZ = 0, backWaterZ = 1, treeZ = 1, frontWaterZ = 4, exitZ = 1111;
constexpr int exitTag = 1111, splashTag = 88888;

}

bool Lake::init()
{
    setSize(stage().windowSize());
    Backdrop* picture = Backdrop::create("Level4-background.jpg");
    measure = picture->fitWidth();
    // Stretches the picture upright only where the fitted width leaves it too low. With a measure
    // of 1.5, a picture 500 high in a window 1000 high gets 2; `measure` itself stays 1.5.
    picture->setScaleY(std::max(measure, size().height / picture->size().height));
    add(picture);
    return true;
}

// Building

void Lake::addWater(const Water& front, const Water& back)
{
    addStrip("Common-waterwave_1.png", front, frontWaterZ, 2);
    addStrip("Common-waterwave_2.png", back, backWaterZ, 3)->setOpacity(120);
}

/// It sways so long each way.
Sprite* Lake::addStrip(const std::string& picture, const Water& water, int z, float seconds)
{
    Backdrop* strip = Backdrop::create(picture, Backdrop::repeated, Backdrop::nothing);
    const Vec2 home{water.x * size().width, 0};
    const Vec2 way{water.sway * size().width, 0};
    strip->setAnchor(0.5f, water.anchorY);
    strip->setPosition(home);
    strip->setScale(water.scale * measure);
    // The first move covers one sway, the later ones two in the same time, from one side of home
    // to the other. A negative sway sets off to the left.
    strip->run(act::forever(act::sequence(act::moveTo(seconds, home + way), act::moveTo(seconds, home - way))));
    parent()->add(strip, z);
    return strip;
}

Rect Lake::addTree(float x, const Rect& bank)
{
    return GVLevel::addPicture(parent(), "Common-tree.png", treeZ, {x, bank.maxY() - 0.2f * bank.width}, pillarScale(), {0, 0})->boundingBox();
}

Sprite* Lake::addBird(float x, const Rect& tree)
{
    bird = GVLevel::addPicture(parent(), "Level57-bird1.png", birdZ, {x, tree.maxY() - 0.12f * tree.width}, measure, {0.1f, 0});
    bird->setFlippedX(true);
    bird->run(act::forever(act::sequence(act::rotateBy(0.5f, 5), act::wait(0.5f), act::rotateBy(0.5f, -5))));
    return bird;
}

void Lake::addWaterObjects(float bottleX)
{
    const auto hop = [](float way) { return act::jumpBy(1.5f, {way, 0}, 5, 2); };
    Sprite* bottle = GVLevel::addPicture(parent(), "Common-bottle.png", pillarZ, {bottleX, 0}, measure, {0, 0});
    const float width = bottle->boundingBox().width;
    // Hops are relative and would add up, so the second undoes the first. The wheel's hop of 0
    // only goes up and down.
    bottle->run(act::forever(act::sequence(hop(width), hop(-width))));
    GVLevel::addPicture(parent(), "Common-wheel.png", pillarZ, {size().width / 1.5f, 0}, measure, {0, 0})->run(act::forever(hop(0)));
}

ExitArrow* Lake::addExit(float worldEnd)
{
    ExitArrow* arrow = ExitArrow::create();
    arrow->setPosition(worldEnd - arrow->size().width / 4, size().height / 2);
    arrow->setScale(0.8f * measure);
    parent()->add(arrow, exitZ, exitTag);
    return arrow;
}

// Play

bool Lake::tapBird(Vec2 touch)
{
    // The bird's box is in the parent's space, so the touch is converted to that first.
    if (!bird->boundingBox().contains(parent()->pointFromWorld(touch)))
        return false;
    bird->run(act::frames(pictures("Level57-bird%d.png", 2, 1), 0.1f));
    GVLevel::playEffect("Common-SFX-bird1.wav");
    return true;
}

void Lake::dropFromBird(BrainsCommon* brain, float groundY) const
{
    // A brain in sight or already collected has had its drop, so further taps on the bird change
    // nothing until it is hidden and uncollected again.
    if (brain->isVisible() || brain->collected)
        return;
    const Vec2 ground{bird->position().x + 0.1f * size().width, groundY};
    brain->setVisible(true);
    brain->setPosition(bird->position());
    brain->run(act::sequence(act::moveTo(0.5f, ground), act::moveBy(0.1f, {0, 0.025f * size().height}), act::moveTo(0.1f, ground)));
}

Action* Lake::brainFall(Vec2 ground) const
{
    return act::sequence(act::wait(0.5f), act::moveTo(0.5f, ground), act::moveBy(0.1f, {0, 0.05f * size().height}), act::moveTo(0.2f, ground));
}

Action* Lake::brainLeaps(float way) const
{
    const auto leap = [this](float by) { return act::jumpBy(1.5f, {by, 0}, 0.75f * size().height, 1); };
    // The leap back must be as long as the leap out, or the brain would drift a little with each
    // round.
    return act::forever(act::sequence(leap(way), leap(-way)));
}

Node* Lake::createHand(bool toRight) const
{
    Node* hand = cue::swipe(toRight ? 0 : 180, {.handScale = 0.5f});    // larger, it hides the next pillar
    hand->setPosition(at(0.3f, 0.5f));
    hand->setScale(measure);
    return hand;
}

Action* Lake::finLoop()
{
    return act::forever(act::sequence(act::wait(0.5f), act::frames({"Common-fish1.png", "Common-fish1.png", "Common-fish2.png"}, 0.1f)));
}

void Lake::splash(float x)
{
    GVLevel::playEffect("Common-SFX-fish.wav");
    // The count starts at 0, so without a `calm` even the first splash is seen.
    if (quietSplashesLeft > 0) {
        --quietSplashesLeft;
        return;
    }
    if (Particles* water = Particles::create("fish_particles.plist")) {
        water->setPosition(x, 0);
        water->setRemovesItself(true);
        add(water, 0, splashTag);
    }
}

void Lake::calm()
{
    // Several splashes can be in the air under the same tag, and each call removes one of them.
    while (child(splashTag))
        removeChild(splashTag);
    quietSplashesLeft = 4;
}
