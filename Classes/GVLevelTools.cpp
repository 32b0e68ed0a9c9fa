// What levels show of their world and their play: pictures, texts, counters and brains.

#include "GVLevel.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "actors/BrainsCommon.h"

namespace {

// Below the top bar at 151, so a brain passes behind it.
constexpr int flyingBrainZ = 150;
constexpr int counterZ = 150;
constexpr int textZ = 199;

}

float GVLevel::randomFloat(float low, float high)
{
    // A fraction of 0.25 between 2 and 6 gives 2 + 0.25 * 4 = 3.
    return low + randomFraction() * (high - low);
}

// Position and anchor count in the parent's coordinates. The returned sprite already belongs to
// the parent; it is handed back for further changes.
Sprite* GVLevel::addPicture(Node* parent, const std::string& name, int z, Vec2 position, float scale, Vec2 anchor)
{
    Sprite* sprite = GVSingleton::createCenteredSprite(name);
    sprite->setAnchor(anchor);
    sprite->setPosition(position);
    sprite->setScale(scale);
    parent->add(sprite, z);
    return sprite;
}

void GVLevel::playEffect(const std::string& file)
{
    GVSoundManager::getInstance()->playSoundEffect(file);
}

// Texts

Label* GVLevel::createGoldText(const std::string& text, float fontSize, Vec2 middle)
{
    // The label isn't added to anything yet; that is up to the caller.
    Label* label = GVSingleton::createAppLabel(text, fontSize);
    label->setColor(goldColor);
    label->setAnchor(0.5f, 0.5f);
    label->setPosition(middle);
    return label;
}

void GVLevel::animateText(const std::string& text)
{
    const Size window = stage().windowSize();
    // The large font is made for the scale of 0.5 that `textAnimation` ends at, so the text shows
    // at half this size.
    Label* label = createGoldText(text, 200, {0.5f * window.width, 0.8f * window.height});
    label->setName(passingName);
    add(label, textZ, textTag);
    textAnimationNode = label;
    textAnimation();
}

void GVLevel::textAnimation()
{
    // A text that has run its course has removed itself and has no parent any more, so there is
    // nothing to animate.
    if (!textAnimationNode || !textAnimationNode->parent())
        return;
    textAnimationNode->stopActions();
    textAnimationNode->setOpacity(0);
    textAnimationNode->setScale(0);
    // Growing and fading in run side by side, and the longer one sets the pace: 0.7 + 0.5 = 1.2
    // seconds until the text removes itself.
    textAnimationNode->run(act::sequence(act::together(act::scaleTo(0.5f, 0.5f), act::fadeIn(0.7f)), act::fadeOut(0.5f), act::removeSelf()));
}

void GVLevel::setCounterText(const std::string& text, int value)
{
    // The box and the label in it carry the same tag, one as a child of the level and one as a
    // child of the box. An existing counter only gets a new text and keeps the scale fitted when
    // it was added.
    if (const Node* box = counterBox())
        box->child<Label>(counterTag)->setText(text + ": " + std::to_string(value));
    else
        addCounterWithText(text, value);
}

GVCustomSprite* GVLevel::counterBox() const
{
    return child<GVCustomSprite>(counterTag);
}

void GVLevel::addCounterWithText(const std::string& text, int value)
{
    const Size window = stage().windowSize();
    const float height = GVInGameTopBar::height() - 10;
    // A level has one counter at a time, so a new one replaces the old.
    removeChild(counterTag);
    GVCustomSprite* box = GVCustomSprite::create();
    box->setSize({4 * height, height});
    // Centres a box four heights wide: with a height of 100 in a window 1000 wide it reaches from
    // 300 to 700. Its top edge lies 5 below the window's.
    box->setPosition(0.5f * window.width - 2 * height, window.height - height - 5);
    box->hasRoundedBackground = true;
    box->addRoundedCornerBlackBackground();
    add(box, counterZ, counterTag);

    Label* label = Label::create(text + ": " + std::to_string(value), "StartlingFont.ttf", 59);
    // The tighter of two limits wins. With a height of 100 and a label of 200 by 50, height allows
    // 68 / 50 = 1.36 and width 352 / 200 = 1.76, so the scale is 1.36.
    label->setScale(std::min(0.68f * height / label->size().height, 0.88f * box->size().width / label->size().width));
    label->setPosition(2 * height, 0.5f * height);
    label->setColor(goldColor);
    box->add(label, 0, counterTag);
}

// Brains

void GVLevel::collectBrain(Node* brain)
{
    // The brain itself is only hidden, and a copy flies to the counter in its place.
    brain->setVisible(false);
    // The brain may sit deep inside other nodes, so its position goes through world coordinates
    // into the level's, where the copy is added.
    Node* copy = brainCollectAnimation(pointFromWorld(brain->parent()->pointToWorld(brain->position())), brain->rotation(), 0);
    // The flight takes 0.6 + 0.1 + 0.1 = 0.8 seconds and starts without delay, so the sound meets
    // the count. Changing `brainFlight` means changing this wait.
    copy->run(act::sequence(act::wait(0.8f), act::call([] { GVSoundManager::getInstance()->playBrainCollectedSound(); })));    // as it counts
}

Node* GVLevel::brainCollectAnimation(Vec2 position, float rotation, float delay)
{
    GVSoundManager::getInstance()->playSoundEffect("lvl1_itemPick_half.mp3");
    BrainsCommon* brain = BrainsCommon::create();
    brain->setPosition(position);
    brain->setRotation(rotation);
    brain->setName(passingName);
    // The tag marks a brain that isn't counted yet. If the run is won during the flight,
    // `countArrivals` finds it by this tag, removes it and counts it early.
    add(brain, flyingBrainZ, flyingBrainTag);

    const auto count = [=, this] {
        // Gives up the tag before counting, since the brain stays for another 0.5 seconds and
        // `countArrivals` would count it again.
        brain->setTag(noTag);
        inGameTopBar->newBrainFound();
        GVSoundManager::getInstance()->playSoundEffect("Common-SFX-brainpickup.wav");
        brain->animateBrainTap();
    };
    brain->run(act::sequence(act::wait(delay), brainFlight(), act::call(count), act::wait(0.5f), act::removeSelf()));
    return brain;
}

Action* GVLevel::brainFlight()
{
    const Size window = stage().windowSize();
    Action* way = act::easeBackInOut(act::moveTo(0.6f, {0.85f * window.width, 0.85f * window.height}));
    // Moving and straightening end together after 0.6 seconds, then the brain swells to 1.25 and
    // settles at 1.1. The scales are absolute, whatever size it had before.
    return act::sequence(act::together(way, act::rotateTo(0.6f, 0)), act::scaleTo(0.1f, 1.25f), act::scaleTo(0.1f, 1.1f));
}

void GVLevel::addBrainWithRect(const Rect& rect)
{
    GVSoundManager::getInstance()->playBrainCollectedSound();
    Sprite* icon = GVSingleton::createSpriteBrain();
    icon->setScale(50 / icon->size().width);
    // The icon becomes a child of the top bar, so the rect's origin, given in world coordinates,
    // is converted to the bar's own.
    icon->setPosition(inGameTopBar->pointFromWorld(rect.origin()));
    inGameTopBar->add(icon);
    // The bar is told at once and gets the icon with it, unlike a flying brain, which reports when
    // it arrives.
    inGameTopBar->newBrainFound(icon);
}

void GVLevel::drawDebugRect(const Rect& rect, float borderWidth, ColorF borderColor)
{
    if (!debugDrawNode)
        return;
    const Vec2 corners[] = {rect.origin(), {rect.maxX(), rect.minY()}, {rect.maxX(), rect.maxY()}, {rect.minX(), rect.maxY()}};
    // The corners go round in order and the remainder closes the outline: the last side runs from
    // corner 3 to (3 + 1) % 4 = 0.
    for (int i = 0; i < 4; ++i)
        debugDrawNode->segment(corners[i], corners[(i + 1) % 4], borderWidth, borderColor);
}
