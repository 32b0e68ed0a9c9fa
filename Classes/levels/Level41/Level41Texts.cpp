/*
 * Puts words over the pictures: instructions, the countdown and short remarks beside taps.
 * Instructions and countdown are children of the level under fixed tags, by which they are
 * replaced, faded or cleared; remarks go to marksLayer and remove themselves after half a second,
 * so removeTexts does not touch them. An instruction fades in, waits, and then fades out together
 * with the others on show.
 */
#include "levels/Level41/Level41.h"

namespace {

constexpr int instructionTag = 2837, digitTag = 28371, countdownTextTag = 74840;
constexpr int instructionZ = 12, remarkZ = 10;

}

Label* Level41::createText(const std::string& text, Vec2 place, float fontSize) const
{
    return createGoldText(text, fontSize * size().height, place);
}

/// Also those that are still to come.
void Level41::removeTexts()
{
    stopActions(scriptTag);
    cancel(&Level41::animateTimerText);
    // Several instructions can be on show under the same tag, hence the inner loop until none is
    // left.
    for (const int tag : {instructionTag, digitTag, countdownTextTag})
        while (child(tag))
            removeChild(tag);
}

void Level41::addRemark(const std::string& text, Vec2 place)
{
    Label* remark = createText(text, place, 0.05f);
    remark->run(act::sequence(act::wait(0.2f), act::fadeOut(0.3f), act::removeSelf()));
    marksLayer->add(remark, remarkZ);
}

// Instructions show at half their font size.

Label* Level41::animateInstructionText(const std::string& text, float height, float fontSize, bool grows)
{
    Label* label = createText(text, at(0.5f, height), fontSize);
    // Lets the "10" that announceHunt puts inside its line fade along with it.
    label->setCascadesOpacity(true);
    label->setOpacity(0);
    label->setScale(grows ? 0 : 0.5f);
    label->run(act::sequence(act::together(act::scaleTo(0.5f, 0.5f), act::fadeIn(0.5f)), act::wait(0.7f),
                             act::call([this] { instructionTextAnimation(); })));
    add(label, instructionZ, instructionTag);
    return label;
}

void Level41::announceHunt()
{
    constexpr float fontSize = 0.18f;
    const auto widthOf = [this](const char* words) { return createText(words, {}, fontSize)->size().width; };
    removeCountdownText();
    Label* line = animateInstructionText("Now Spot      differences", 0.55f, fontSize);
    // The gap runs from the end of "Now Spot" to the start of "differences". With widths of 200
    // and 260 in a line of 600 it spans 200 to 340, and (200 + 600 - 260) / 2 gives its middle,
    // 270.
    const float gapMiddle = (widthOf("Now Spot") + line->size().width - widthOf("differences")) / 2;
    line->add(createText("10", {gapMiddle, line->size().height / 2}, 0.23f));
}

/// The first one that is through takes all others along.
void Level41::instructionTextAnimation()
{
    for (Node* text : children())
        if (text->tag() == instructionTag)
            text->run(act::sequence(act::fadeOut(0.9f), act::removeSelf()));
}

// The countdown

void Level41::startCountdown(int seconds)
{
    add(createText("Game will begin in", at(0.83f, 0.09f), 0.07f), instructionZ, countdownTextTag);
    countdownValue = seconds;
    // The count leaves out the first call: 5 seconds mean 4 repeats, so five calls, which show 5
    // down to 1.
    repeat(1, seconds - 1, 0.01f, &Level41::animateTimerText);
}

void Level41::animateTimerText()
{
    Label* digit = createText(std::to_string(countdownValue--), at(0.985f, 0.09f), 0.07f);
    digit->setAnchor(1, 0.5f);
    digit->run(act::sequence(act::wait(1), act::removeSelf()));
    removeChild(digitTag);
    add(digit, instructionZ, digitTag);
}

void Level41::timerTextAnimation()
{
    if (Node* digit = child(digitTag))
        digit->run(act::sequence(act::fadeOut(0.25f), act::removeSelf()));
}

void Level41::removeCountdownText()
{
    removeChild(countdownTextTag);
}
