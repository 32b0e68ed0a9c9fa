/*
 * Explains the lives shop in eight steps, each taken from a table that names the highlighted card,
 * the row pointed at and the message. The touch handler asks for the following step, counting from
 * the one remembered here. The eighth step runs by time instead, and at its end the intro is
 * marked as seen. Leaving before that step keeps the mark unset, so the next visit begins at step
 * one again.
 */
#include "CustomSprites/GVMoreLifeScreen.h"

#include "GVStorage.h"

// The first visit: Next leads from row to row, and two last words end the tutorial.

namespace {

constexpr int lastStep = 8;
constexpr int lastWordsTag = 1;
constexpr uint8_t fadedOpacity = 50;

}

void GVMoreLifeScreen::startTutorialAnimation()
{
    // A timed ending left from an earlier run would otherwise finish the new one in the middle.
    stopAction(lastWordsTag);
    endTutorial();
    homeButton->setOpacity(fadedOpacity);
    explain(1);
}

void GVMoreLifeScreen::explain(int step)
{
    struct Explanation {
        Sprite* row;                            ///< null for the life card's upper one
        float rise;                             ///< of the point above the row's lower edge, in shares of its height
        std::vector<Node*> shown;
        const char* message;
        Vec2 offset;                            ///< in shares of the window
    };
    const Explanation explanations[] = {
        {nullptr, 1.75f, {}, "Congratulations You've found the lives shop!", {0.131f, 0}},
        {nullptr, 0.5f, {lifePurchaseCard}, "You can purchase a full set of lives for $0.99 only ", {0.15f, 0.1f}},
        {facebookCard->dailyButton, 0.5f, {facebookCard}, "You can earn a Life by sharing on facebook once a day", {0.15f, 0.1f}},
        {facebookCard->capacityButton, 0.5f, {facebookCard},
         "You can increase your life capacity by one and earn an extra life by sharing on Facebook", {0.15f, 0.3f}},
        {twitterCard->dailyButton, 0.5f, {twitterCard}, "You can earn a Life by sharing on twitter once a day", {-0.4f, 0.1f}},
        {twitterCard->capacityButton, 0.5f, {twitterCard},
         "You can increase your life capacity by one and earn an extra life by sharing on Twitter", {-0.4f, 0.3f}},
        {facebookCard->fullBar, 0.5f, {facebookCard},
         "When you see this button, it means you've already got a full set of lives and you're good to play", {-0.45f, 0.18f}},
        {nullptr, 1.75f, {}, "Great! You're all set to play now!", {0.18f, -0.09f}},
    };
    // Steps count from 1 and the table from 0: step 3 reads entry 2, the daily post on Facebook.
    // The step is not checked, so it must be from 1 to 8.
    const auto& [row, rise, shown, message, offset] = explanations[step - 1];
    highlight(shown);
    // Only step 7 shows this bar, however many lives the player has.
    facebookCard->fullBar->setVisible(row == facebookCard->fullBar);
    say(message, row, rise, offset);
    tutorialStep = step;
    if (step == lastStep)
        sayLastWords();
}

void GVMoreLifeScreen::say(const char* message, const Sprite* row, float rise, Vec2 offset)
{
    // Both corners are in world coordinates, as pointFromWorld below expects. For a row 80 high, a
    // rise of 0.5 points 40 above its lower edge, into its middle, and 1.75 points 140 above it,
    // clear of the row.
    const Vec2 corner = row ? row->parent()->pointToWorld(row->position()) : lifePurchaseCard->getTopIAPButtonPosition();
    const float height = row ? row->boundingBox().height : lifePurchaseCard->getTopIAPButtonSize().height;
    addTutorialTippoHandWithMessage(pointFromWorld(corner) + Vec2{0, rise * height}, message, false,
                                    at(offset));
    hideHand();
}

void GVMoreLifeScreen::sayLastWords()
{
    constexpr float pause = 3;
    // The table has no ninth entry, so Next goes away and the clock takes over: three seconds, the
    // reminder, three more, the end.
    tutorialNextButton->setVisible(false);
    run(act::sequence(
            act::wait(pause),
            act::call([this] { say("Remember you can access the lives shop anytime from the Map", nullptr, 1.75f, {0.18f, 0}); }),
            act::wait(pause),
            act::call([this] { finishTutorial(); })),
        lastWordsTag);
}

void GVMoreLifeScreen::cutLastWords()
{
    // Once the sequence has run out, finishTutorial has done its work. A second call would find
    // tutorialShade null.
    if (!isRunning(lastWordsTag))
        return;
    stopAction(lastWordsTag);
    finishTutorial();
}

void GVMoreLifeScreen::finishTutorial()
{
    say("", nullptr, 1.75f, {0.25f, 0});
    std::exchange(tutorialShade, nullptr)->removeFromParent();
    homeButton->setOpacity(255);
    GVStorage::setLivesShopIntroPlay(false);
    logLine("Lives shop intro is now false/////////");
    // When the shop is being hidden, the updates stay off, and the next show starts them.
    if (isVisible())
        startUpdate();
}
