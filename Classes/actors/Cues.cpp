#include "actors/Cues.h"

#include "GVSingleton.h"

Node* cue::swipe(float degrees)
{
    Node* cue = Node::create();
    Sprite* arrow = GVSingleton::createCenteredSprite("Common-arrow.png");
    arrow->setRotation(degrees);
    cue->add(arrow);

    Sprite* hand = GVSingleton::createCenteredSprite("Common-hand.png");
    hand->setAnchor(0.2f, 0.8f);
    hand->setScale(0.5f);
    const Vec2 tip = Vec2{std::cos(toRadians(degrees)), -std::sin(toRadians(degrees))} * (arrow->size().width / 2);
    hand->setPosition(-tip);
    hand->run(act::forever(act::sequence(act::wait(0.1f), act::moveTo(0.15f, tip), act::wait(0.5f),
                                         act::hide(), act::moveTo(0.15f, -tip), act::show())));
    cue->add(hand);
    return cue;
}

Node* cue::tilt(const std::vector<std::string>& ways, bool endless)
{
    const std::string level = "Common-tilt_normal.png";
    Sprite* cue = GVSingleton::createCenteredSprite(level);
    const Size visible = stage().visibleSize();
    cue->setPosition(visible.width / 2, visible.height / 2);
    cue->setScale(0.15f * stage().windowSize().width / cue->size().width);

    std::vector<std::string> pictures;
    for (const std::string& way : ways)
        pictures.push_back("Common-tilt_" + way + ".png");
    Action* show = act::sequence(act::wait(0.2f), act::frames(pictures, 0.3f), act::fadeOut(0.2f));
    if (endless)
        cue->run(act::forever(act::sequence(show, act::call([=] { cue->setPicture(level); }), act::fadeIn(0.2f))));
    else
        cue->run(act::sequence(show, act::removeSelf()));
    return cue;
}
