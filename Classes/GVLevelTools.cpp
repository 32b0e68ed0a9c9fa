#include "GVLevel.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "actors/BrainsCommon.h"

namespace {

constexpr int flyingBrainZ = 150;
constexpr int counterZ = 150;
constexpr int textZ = 199;

}

float GVLevel::randomFloat(float low, float high)
{
    return low + randomFraction() * (high - low);
}

// Texts

void GVLevel::animateText(const std::string& text)
{
    const Size window = stage().windowSize();
    textAnimationNode = Sprite::create();
    textAnimationNode->setPosition(0.5f * window.width, 0.8f * window.height);
    add(textAnimationNode, textZ);
    textAnimationLabel = GVSingleton::createAppLabel(text, 200);
    textAnimationLabel->setColor(goldColor);
    textAnimationLabel->setAnchor(0.5f, 0.5f);
    textAnimationNode->add(textAnimationLabel);
    textAnimation();
}

void GVLevel::textAnimation()
{
    textAnimationNode->stopActions();
    textAnimationNode->setOpacity(0);
    textAnimationNode->setScale(0);
    textAnimationNode->setCascadesOpacity(true);
    textAnimationNode->run(act::sequence(act::together(act::scaleTo(0.5f, 0.5f), act::fadeIn(0.7f)), act::fadeOut(0.5f), act::removeSelf()));
}

void GVLevel::addCounterWithText(const std::string& text, int value)
{
    const Size window = stage().windowSize();
    const float scale = stage().visibleSize().height / 1536;
    float height = 170 * scale;
    if (window.width == 960)
        height = 150 * scale;
    else if (scale == 1 || scale == 0.5f)
        height = 120 * scale;
    height -= 10;

    counterBox = GVCustomSprite::create();
    counterBox->setSize({4 * height, height});
    counterBox->setPosition(0.5f * window.width - 2 * height, window.height - height - 5);
    counterBox->hasRoundedBackground = true;
    counterBox->addRoundedCornerBlackBackground();
    add(counterBox, counterZ);

    counterLabel = Label::create(text + ": " + std::to_string(value), "StartlingFont.ttf", 59);
    counterLabel->setScale(0.68f * height / counterLabel->size().height);
    counterLabel->setPosition(2 * height, 0.5f * height);
    counterLabel->setColor(goldColor);
    counterBox->add(counterLabel);
}

void GVLevel::setCounterText(const std::string& text, int value)
{
    if (counterLabel)
        counterLabel->setText(text + ": " + std::to_string(value));
    else
        addCounterWithText(text, value);
}

// Brains

void GVLevel::brainCollectAnimation(Vec2 position, float rotation, float delay)
{
    GVSoundManager::getInstance()->playSoundEffect("lvl1_itemPick_half.mp3", false);
    BrainsCommon* brain = BrainsCommon::create();
    brain->setPosition(position);
    brain->setRotation(rotation);
    add(brain, flyingBrainZ, flyingBrainTag);

    const Size window = stage().windowSize();
    const auto count = [this] {
        inGameTopBar->newBrainFound(GVSingleton::createSpriteBrain());
        GVSoundManager::getInstance()->playSoundEffect("Common-SFX-brainpickup.wav", false);
        if (auto* first = child<BrainsCommon>(flyingBrainTag))
            first->animateBrainTap();
    };
    brain->run(act::sequence(
        act::wait(delay),
        act::together(act::easeBackInOut(act::moveTo(0.6f, {0.85f * window.width, 0.85f * window.height})), act::rotateTo(0.6f, 0)),
        act::scaleTo(0.1f, 1.25f), act::scaleTo(0.1f, 1.1f), act::call(count), act::wait(0.5f), act::removeSelf()));
}

void GVLevel::addBrainWithRect(const Rect& rect)
{
    GVSoundManager::getInstance()->playBrainCollectedSound();
    Sprite* icon = GVSingleton::createSpriteBrain();
    icon->setScale(50 / icon->boundingBox().width);
    icon->setPosition(inGameTopBar->pointFromWorld(rect.origin()));
    inGameTopBar->add(icon);
    inGameTopBar->newBrainFound(icon);
}

void GVLevel::drawDebugRect(const Rect& rect, float borderWidth, ColorF borderColor)
{
    if (!debugDrawNode)
        return;
    const Vec2 corners[] = {rect.origin(), {rect.maxX(), rect.minY()}, {rect.maxX(), rect.maxY()}, {rect.minX(), rect.maxY()}};
    for (int i = 0; i < 4; ++i)
        debugDrawNode->segment(corners[i], corners[(i + 1) % 4], borderWidth, borderColor);
}
