/*
 * Creates the animated halo and the rocket flame, both of which loop through numbered pictures.
 */
#include "actors/BoosterLooks.h"

#include "GVSingleton.h"
#include "actors/Loops.h"

namespace {

constexpr int flickerTag = 9899002;

}

Sprite* effect::glow(Node* wearer, const Glow& look)
{
    // Without this, a second call would leave two halos under one tag.
    wearer->removeChild(look.tag);
    Sprite* halo = GVSingleton::createCenteredSprite("ForceField0.png");
    halo->setPosition(look.place);
    halo->setAnchor(look.anchor);
    // For a height of 150, a picture 300 high is scaled by 0.5.
    halo->setScale(look.height > 0 ? look.height / halo->size().height : look.scale);
    halo->run(loop::frames(pictures("ForceField%d.png", 1, 4), 0.3f));
    wearer->add(halo, look.z, look.tag);
    return halo;
}

bool RocketFlame::init(float secondsPerFrame)
{
    if (!Sprite::init())
        return false;
    this->secondsPerFrame = secondsPerFrame;
    sheets().add("Common-rocket.plist");
    setFrame(SpriteFrame::find("Common-rocket1.png"));
    setVisible(false);
    return true;
}

void RocketFlame::light()
{
    setVisible(true);
    // A second loop on the same sprite would compete with the first.
    if (!isRunning(flickerTag))
        run(loop::frames(pictures("Common-rocket%d.png", 1, 6), secondsPerFrame), flickerTag);
}

void RocketFlame::putOut()
{
    setVisible(false);
    // Only the flicker ends; other actions the owner runs go on.
    stopActions(flickerTag);
}
