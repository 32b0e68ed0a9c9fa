/*
 * Runs short effects as action sequences that end by removing their node, so callers have nothing
 * to clean up. Blasts, crosses, splashes and new coins are added as passing children of the given
 * parent. The ways to beat an enemy take over an existing node instead: they go through one helper
 * that replaces what the node was doing with its exit.
 */
#include "levels/shared/Effects.h"

#include "GVLevel.h"
#include "GVSingleton.h"
#include "actors/CoinTop.h"

namespace effect {

namespace {

// A running action with this tag is itself the record that an enemy is beaten; there is no
// separate flag.
constexpr int beatenTag = 9899003;

float scaleFor(const Node* picture, float scale, float width)
{
    // A width of 60 for a picture 120 wide gives 0.5.
    return width > 0 ? width / picture->size().width : scale;
}

Sprite* addPassing(Node* parent, const std::string& picture, Vec2 place, int z, int tag = Node::noTag)
{
    Sprite* sprite = GVSingleton::createCenteredSprite(picture);
    sprite->setPosition(place);
    sprite->setName(GVLevel::passingName);
    parent->add(sprite, z, tag);
    return sprite;
}

void beat(Node* enemy, Action* end)
{
    // The first blow wins. A second would stop the exit under way and begin another.
    if (isBeaten(enemy))
        return;
    // Has to come before the run below, or it would stop the exit as well.
    enemy->stopActions();
    enemy->cancelTimers();
    enemy->run(act::sequence(end, act::removeSelf()), beatenTag);
}

}

void blast(Node* parent, const Blast& look)
{
    if (look.tag != Node::noTag && parent->child(look.tag))
        return;
    Sprite* star = addPassing(parent, "Common-BlastEffect.png", look.place, look.z, look.tag);
    star->setAnchor(look.anchor);
    // Keeps the star unseen during the delay, though its tag already holds off a second blast.
    star->setScale(0);
    star->run(act::sequence(
        act::wait(look.delay),
        act::together(act::scaleTo(look.pace.grow, scaleFor(star, look.scale, look.width)), act::rotateTo(look.pace.turn, 90)),
        act::scaleTo(look.pace.shrink, 0), act::removeSelf()));
}

void blastBetween(Node* parent, Vec2 one, Vec2 other, int z)
{
    blast(parent, {.place = (one + other) / 2, .width = 0.15f * stage().windowSize().width, .pace = slowBlast, .z = z});
}

void redCross(Node* parent, const Cross& look)
{
    // The cross is a frame of this sheet, so the sheet is loaded before the picture is asked for.
    sheets().add("Level41-Background.plist");
    Sprite* cross = addPassing(parent, "Level41-redX.png", look.place, look.z);
    cross->setScale(scaleFor(cross, look.scale, look.width));
    cross->run(act::sequence(act::wait(look.seconds), act::removeSelf()));
}

void splash(Node* parent, const Splash& look)
{
    sheets().add("Level15a.plist");
    splash(parent, pictures("level15-splash%d.png", 0, 2), look);
}

void splash(Node* parent, const std::vector<std::string>& pictures, const Splash& look)
{
    // Done before the new splash is added under the same tag, or the new one could be the one
    // removed.
    if (look.tag != Node::noTag)
        parent->removeChild(look.tag);
    // Takes the first picture, so the list must not be empty.
    Sprite* drops = addPassing(parent, pictures.front(), look.place, look.z, look.tag);
    drops->setScale(look.scale);
    drops->run(act::sequence(act::frames(pictures, look.secondsPerFrame), act::removeSelf()));
}

void flyingCoin(Node* level, const Coin& look, std::function<void()> counted)
{
    CoinTop* coin = CoinTop::create();
    coin->setupInitialScale(look.scale * stage().windowSize().width);
    coin->setAnchor(look.anchor);
    coin->setPosition(look.place);
    coin->setName(GVLevel::passingName);
    level->add(coin, look.z);
    Action* flight = coinFlight(std::move(counted));
    // The detour comes on top of the flight, so such a coin is counted after 0.7 s.
    coin->run(look.via ? act::sequence(act::moveTo(0.1f, *look.via), flight) : flight);
}

Action* coinFlight(std::function<void()> counted)
{
    const auto [width, height] = stage().windowSize();
    return act::sequence(
        act::wait(0.15f),
        act::together(act::easeBackInOut(act::moveTo(0.3f, {0.5f * width, 0.9f * height})), act::rotateTo(0.3f, 0)),
        act::scaleTo(0.05f, 1.1f), act::scaleTo(0.1f, 0), act::call(std::move(counted)), act::wait(0.1f), act::removeSelf());
}

void knockAway(Node* enemy, const Knock& knock)
{
    // The two run side by side and the enemy goes when the longer one ends: by default the turn is
    // over at 0.15 s and the arc at 0.4 s.
    beat(enemy, act::together(act::jumpBy(knock.seconds, knock.way, knock.height, 1), act::rotateBy(knock.turnSeconds, knock.degrees)));
}

void knockAway(Node* enemy)
{
    const auto [width, height] = stage().windowSize();
    knockAway(enemy, {.way = {width, 0}, .height = 0.2f * height, .degrees = 90});
}

void spinAway(Node* enemy, float delay)
{
    // The wait is part of the exit, so the enemy counts as beaten and stops its own actions at
    // once, even with a long delay.
    beat(enemy, act::sequence(act::wait(delay), act::together(act::rotateBy(0.2f, 1000), act::scaleTo(0.2f, 0.1f)), act::wait(0.1f)));
}

bool isBeaten(const Node* enemy)
{
    return enemy->isRunning(beatenTag);
}

}
