/*
 * Shows the result of a won level, counts the score up and passes on the player's choice. show and
 * showForBonusLevel both go through open and then start their own count-up, which reads score and,
 * for a normal level, brainsFound, so these must be set first. The dial, the number, the group's
 * pulse and the brains run separate actions that keep together only because their durations agree.
 * restartCount puts them back to the start, and stopCount ends them when the screen hides. The
 * share buttons lie in a menu with its own listener.
 */
#include "CustomSprites/GVGameWinScreen.h"

#include "GVSingleton.h"
#include "GVSocialManager.h"
#include "GVSoundManager.h"
#include "GVStorage.h"

namespace {

/// The score and the share row stand this much to the right of the middle.
constexpr float shift = 80;

// The count-up: first the time's coins, then for each brain a pause and its points
constexpr float baseSeconds = 1.5f;
// Used twice for each brain, as the pause and as the time for its points, so a brain takes half a
// second.
constexpr float brainSeconds = 0.25f;
constexpr int brainPoints = 20;
constexpr float bonusLevelBrains = 80;          ///< fill the dial

const GVLevelData& currentLevel()
{
    return *GVSingleton::getInstance()->currentLevelData();
}

}

// Building

void GVGameWinScreen::initialize()
{
    dimWindow(150);
    addMenuButtons();
    addScoreLabels();
    addScoreGroup();
    addSocialMenu();
}

void GVGameWinScreen::addMenuButtons()
{
    const Size button{0.2f * size().width, 0.1f * size().height};
    // Three buttons leave four equal gaps: in a width of 1000 the buttons are 200 wide, the gaps
    // 100, and the starts 100, 400 and 700. The last button is stretched to 220 and runs into the
    // gap at its right.
    const float gap = (size().width - 3 * button.width) / 4;
    const auto addButton = [&](int index, float stretch, int z) {
        const Rect rect{gap + index * (gap + button.width), 50, stretch * button.width, button.height};
        auto* added = GVButton::createWithRectAndType(rect, ButtonIconAndTitle);
        add(added, z);
        return added;
    };
    homeButton = addButton(0, 1, 0);
    restartButton = addButton(1, 1, 0);
    nextLevelButton = addButton(2, 1.1f, 1);
}

void GVGameWinScreen::resetButtons()
{
    homeButton->restyle("Home", "PauseMenuHome.png");
    restartButton->restyle("Restart", "PauseMenuRestart.png");
    nextLevelButton->restyle("Next Level", "PauseMenuResume.png");
    nextLevelButton->animateJelly();
}

void GVGameWinScreen::addScoreLabels()
{
    const Size box{0.25f * size().width, 0.25f * size().height};
    const float x = (size().width - box.width) / 2 + shift;
    const auto addText = [&](float height, float fontShare, float y) {
        Label* label = createLabel("", fontShare * box.height, goldColor);
        label->setBox(box.width, height);
        label->setPosition(x, y);
        add(label);
        return label;
    };
    scoreLabel = addText(box.height, 0.9f, (size().height - box.height) / 2 + 0.04f * size().height);
    captionLabel = addText(0.6f * box.height, 0.48f, scoreLabel->boundingBox().maxY());
}

/// Mox looks out of a dial that has a slot for each brain at its upper right.
void GVGameWinScreen::addScoreGroup()
{
    scoreGroup = Node::create();
    scoreDial = ProgressMeter::create(GVSingleton::createCenteredSprite("WinScreen-ScoreBar.png"));
    scoreGroup->setSize(scoreDial->size());
    scoreGroup->setPosition(0.25f * size().width, 0.5f * size().height);
    scoreGroup->add(scoreDial);
    scoreGroup->add(GVSingleton::createCenteredSprite("WinScreen-ScoreBarBG.png"), -1);
    scoreGroup->add(GVSingleton::createCenteredSprite("WinScreen-Dadorazud.png"), 1);
    mox = GVSingleton::createCenteredSprite("WinScreen-Mox0.png");
    scoreGroup->add(mox, 3);

    const float diameter = scoreDial->size().width;
    for (int i = 0; i < 3; ++i) {
        // Gives 60, 30 and 0 degrees, and turns of 30, 60 and 90 for the slots. They hang by the
        // middle of their upper edge at 0.485 of the diameter, just within the rim.
        const float angle = 60 - 30 * i;
        Sprite* slot = GVSingleton::createSpriteWithImageName("MenuMap-BrainOrange.png");
        slot->setAnchor(0.5f, 1);
        slot->setScale(0.2f * diameter / slot->size().width);
        slot->setPosition(Vec2{std::cos(toRadians(angle)), std::sin(toRadians(angle))} * (0.485f * diameter));
        slot->setRotation(90 - angle);
        scoreGroup->add(slot, 2);

        brains[i] = GVSingleton::createCenteredSprite("brains.png");
        brains[i]->setPosition(slot->size().width / 2, slot->size().height / 2);
        // As a child of its slot a brain shares the slot's scale and visibility; other methods
        // reach the slot through `parent()`.
        slot->add(brains[i]);
    }
    add(scoreGroup);
}

void GVGameWinScreen::addSocialMenu()
{
    const auto [width, height] = size();
    socialMenu = GVSocialMenu::getInstance(this);
    socialMenu->setAnchor(0, 0.5f);
    socialMenu->addToParent(this);
    const Size menu = socialMenu->boundingBox().size();
    // For a menu 100 high, a window of 768 gives room 526 and y (526 - 38.4) / 2 = 243.8; one of
    // 640 gives room 430 and y 215 + 6.4 = 221.4.
    const float room = 0.75f * height - 0.5f * menu.height;
    socialMenu->setPosition((width - menu.width) / 2 + shift, height > 750 ? (room - 0.05f * height) / 2 : room / 2 + 0.01f * height);

    const bool isLargePhone = size() == Size{2208, 1242};
    const float textHeight = (isLargePhone ? 0.065f : 0.08f) * height;
    Label* label = createLabel("Share:", 0.8f * textHeight, goldColor);
    label->setBox(0.2f * height, textHeight);
    const Vec2 place = socialMenu->position();
    label->setPosition(place.x - 0.9f * label->size().width,
                       isLargePhone ? place.y - 0.5f * label->size().height - 20 : place.y - 0.38f * menu.height);
    add(label);
}

// Showing

void GVGameWinScreen::show()
{
    open("Points", false);
    playScoreAnimation();
    // The level after this one is opened only if this one can be found by its id; a bonus level
    // goes without that test.
    if (GVSingleton::getInstance()->levelDataWithLevelId(currentLevel().getLevelId()))
        GVStorage::openLevelAfter(currentLevel().getLevelId());
}

void GVGameWinScreen::showForBonusLevel()
{
    open("Brains", true);
    playScoreAnimationForBonusLevel();
    GVStorage::unlockNextLevel(currentLevel().getLevelId());
}

void GVGameWinScreen::open(const char* caption, bool isBonusLevel)
{
    GVSharedScreen::show();
    ignoreFirstTaps();
    captionLabel->setText(caption);
    for (const Sprite* brain : brains)
        brain->parent()->setVisible(!isBonusLevel);
    resetButtons();
    restartButton->setVisible(!isBonusLevel);
    shareMessage = generateSocialMessage();
    socialMenu->setDelegate(this);
    socialMenu->showButtons();
    addTouchListener();
}

void GVGameWinScreen::hide()
{
    GVSharedScreen::hide();
    socialMenu->hideButtons();
    stopCount();
    removeTouchListener();
}

// The count-up

void GVGameWinScreen::playScoreAnimation()
{
    // Runs at each showing of a normal level that has a board. The last argument is false here and
    // true for the player's own tap on the button.
    if (const std::string board = currentLevel().getLeaderBoardId(); !board.empty())
        GVSocialManager::getInstance()->GameCenterButtonClicked(board, score, GVStorage::getTotalCoinCount(), GVStorage::getTotalBrainCount(), false);
    // Must come before the group's scale is read below: a pulse cut short would leave the group
    // too large, and that size would be taken for its resting one.
    restartCount();
    // For a score of 100 with 2 brains the base is 60. Dial and number get there in 1.5 seconds,
    // then go on to 80 by 2.0 and to 100 by 2.5.
    const int base = score - brainPoints * brainsFound;
    const int pops = std::min<int>(brainsFound, brains.size());

    std::vector<Action*> filling{act::progress(baseSeconds, 0, base)};
    std::vector<Action*> counting{countUp(base, baseSeconds, true)};
    std::vector<Action*> pulsing{act::wait(baseSeconds)};
    const float rest = scoreGroup->scale();
    for (int i = 0; i < pops; ++i) {
        const int before = base + i * brainPoints;
        // All three lists get half a second for a brain, a pause and then a move of the same
        // length. A change of time in one needs the same change in the others.
        filling.insert(filling.end(), {act::wait(brainSeconds), act::progress(brainSeconds, before, before + brainPoints)});
        counting.insert(counting.end(), {act::wait(brainSeconds), countUp(brainPoints, brainSeconds, false),
                                         act::call([] { GVSoundManager::getInstance()->playSoundEffect("misc_win.mp3"); })});
        pulsing.insert(pulsing.end(), {act::wait(brainSeconds), act::scaleTo(brainSeconds / 2, 1.15f * rest), act::scaleTo(brainSeconds / 2, rest)});
        // Makes the brain 0.9 times as wide as its slot. The slot's own scale is left out, since
        // it applies to both.
        const float full = 0.9f * brains[i]->parent()->size().width / brains[i]->size().width;
        // Grows along with the points: from 1.75 seconds for the first brain, 2.25 for the second
        // and 2.75 for the third.
        brains[i]->run(act::sequence(act::wait(baseSeconds + (2 * i + 1) * brainSeconds), act::scaleTo(brainSeconds, full)));
    }
    scoreDial->run(act::sequence(filling));
    scoreLabel->run(act::sequence(counting));
    scoreGroup->run(act::sequence(pulsing));
}

void GVGameWinScreen::playScoreAnimationForBonusLevel()
{
    restartCount();
    // A score of 60 gives 60 / 80 * 100 = 75 percent. The constant is a float, so the division
    // keeps its fraction.
    scoreDial->run(act::progress(baseSeconds, 0, score / bonusLevelBrains * 100));
    scoreLabel->run(countUp(score, baseSeconds, false));
}

/// Ends where the seconds end. Without steps the seconds go by all the same.
Action* GVGameWinScreen::countUp(int steps, float seconds, bool clicks)
{
    if (steps <= 0)
        return act::wait(seconds);
    // The number lives in shownScore and not in the action, so a count goes on from where the one
    // before it ended. With clicks on, every fifth number sounds.
    const auto count = [=, this] {
        scoreLabel->setText(std::to_string(++shownScore));
        if (clicks && shownScore % 5 == 0)
            GVSoundManager::getInstance()->playSoundEffect("lvl1_itemPick_half.mp3");
    };
    // A number shows first and its wait follows: 60 steps in 1.5 seconds take 0.025 each, and the
    // last number stands for one such step before the action ends.
    return act::repeat(act::sequence(act::call(count), act::wait(seconds / steps)), steps);
}

void GVGameWinScreen::restartCount()
{
    // An old count left running would go on raising shownScore after the reset.
    stopCount();
    shownScore = 0;
    scoreLabel->setText("0");
    scoreDial->setPercent(0);
    // Brings the dial to 0.3 of the screen's width, whatever the picture's size, and undoes a
    // pulse that was cut short.
    scoreGroup->setScale(0.3f * size().width / scoreDial->size().width);
    for (Sprite* brain : brains)
        brain->setScale(0);
    moxIdleAnimation();
}

void GVGameWinScreen::stopCount()
{
    for (Node* part : {static_cast<Node*>(scoreDial), scoreGroup, static_cast<Node*>(scoreLabel)})
        part->stopActions();
    for (Sprite* brain : brains)
        brain->stopActions();
}

void GVGameWinScreen::moxIdleAnimation()
{
    std::vector<std::string> pictures;
    for (int i = 0; i < 14; ++i)
        pictures.push_back("WinScreen-Mox" + std::to_string(i) + ".png");
    // The loop has no end, so an earlier one must be stopped, or two would change the picture by
    // turns.
    mox->stopActions();
    mox->run(act::forever(act::sequence(act::frames(pictures, 0.14f), act::wait(1))));
}

// The player's choices

bool GVGameWinScreen::onTouchBegan(const Touch& touch)
{
    if (!GVSharedScreen::onTouchBegan(touch))
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    if (isTapped(homeButton, point)) {
        choose(homeButton, [this] {
            GVStorage::setAutoMoveToNextLevel(levelId, false);
            delegate->gameWinScreenHomeButtonSelected();
        });
    } else if (isTapped(restartButton, point)) {
        restartButton->showLoadingForTransitionScreens();
        delegate->gameWinScreenRestartButtonSelected();
    } else if (isTapped(nextLevelButton, point)) {
        // After the last level the id is -1, and a message takes the place of the delegate call.
        if (GVSingleton::getInstance()->nextLevelId(levelId) != -1)
            choose(nextLevelButton, [this] { delegate->gameWinScreenNextLevelButtonSelected(); });
        else
            tellThatAllLevelsAreUnlocked();
    } else {
        return false;
    }
    return true;
}

void GVGameWinScreen::tellThatAllLevelsAreUnlocked()
{
    // The menu listens on its own, so both listeners are taken off while the box is up;
    // enableTouches puts both back.
    removeTouchListener();
    socialMenu->removeTouchListener();
    GVConfirmationBox::showWithTitleAndMessageInViewWithOk("Congratulations", "You've Already unlocked All the levels, New levels Coming Soon.",
                                                           this, this, false, {size().width / 2, size().height / 2});
}

void GVGameWinScreen::enableTouches()
{
    addTouchListener();
    socialMenu->addTouchListener();
}

void GVGameWinScreen::backKeyReleased()
{
    delegate->gameWinScreenHomeButtonSelected();
}

// Sharing

void GVGameWinScreen::socialMenuFBButtonSelected()
{
    // Once a button of the screen has been chosen, a tap on a share button does nothing.
    if (isChoosing())
        return;
    logLine("FaceBook button Selected");
    GVSocialManager::getInstance()->FBButtonClicked(shareMessage, 1, currentLevel().getMenuImageName(), 1);
}

void GVGameWinScreen::socialMenuTWButtonSelected()
{
    if (isChoosing())
        return;
    logLine("TW button clicked");
    GVSocialManager::getInstance()->TwitterButtonClicked(shareMessage, 1, currentLevel().getMenuImageName());
}

void GVGameWinScreen::socialMenuGCButtonSelected()
{
    if (isChoosing())
        return;
    logLine("GC button clicked");
    GVSocialManager::getInstance()->GameCenterButtonClicked(currentLevel().getLeaderBoardId(), score, GVStorage::getTotalCoinCount(),
                                                            GVStorage::getTotalBrainCount(), true);
}
