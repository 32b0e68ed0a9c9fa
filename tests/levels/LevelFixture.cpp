/*
 * Takes a level from its card through the play to the win or lost screen, by touching the buttons
 * that show and letting a player act before each step of play. `openCard` has to come first, since
 * it makes the scene that the other methods read. Each touch of a button drops the player, and the
 * next `playUntil` makes a new one. What can't be done throws, with the state of the run in the
 * message.
 */
#include "tests/levels/LevelFixture.h"

#include "GVLevelData.h"
#include "GVSceneManager.h"

#include <filesystem>

namespace {

int stepsIn(double seconds)
{
    return static_cast<int>(std::lround(seconds * Stage::stepsPerSecond));
}

template <class Screen>
bool isOnTop()
{
    return dynamic_cast<Screen*>(topOverlay());
}

// Searches only the screen on top, and gives null without a screen or when the button is hidden.
const Node* buttonFor(GVBoosterType booster)
{
    if (!topOverlay())
        return nullptr;
    for (const GVBoosterButton* button : look::all<GVBoosterButton>(topOverlay()))
        if (button->boosterType == booster && look::isShown(button))
            return button;
    return nullptr;
}

}

std::string nameOf(Size window)
{
    return std::to_string(std::lround(window.width)) + 'x' + std::to_string(std::lround(window.height));
}

LevelFixture::LevelFixture(const PlayedLevel& played) : played(played)
{
    Texture::decodesLate = true;
    GVStorage::initialize();
    // Read in the constructor, so a test that sets `seed` itself still has the last word.
    if (const char* other = std::getenv("GRUBWICK_SEED"))
        seed = std::atoi(other);
}

void LevelFixture::TearDown()
{
    EXPECT_TRUE(mayMissFiles || files().missing().empty()) << "Missing: " << testing::PrintToString(files().missing());
}

// Throws where an EXPECT would go on: the steps that follow make no sense on the wrong screen.
void LevelFixture::require(bool holds, const std::string& what) const
{
    if (!holds)
        throw std::runtime_error(what + ": " + state());
}

std::string LevelFixture::state() const
{
    // The game may have gone on to another scene, and then the clock of the kept one says nothing
    // about what shows.
    if (!scene || stage().scene() != scene.get())
        return "the scene is \"" + desktop::className(stage().scene()) + '"';
    return (topOverlay() ? desktop::className(topOverlay()) : "no screen") + " shows at " + std::to_string(scene->inGameTopBar ? clock() : 0)
        + " s by the clock, with seed " + std::to_string(seed);
}

// The screens

void LevelFixture::enter(GVBoosterType startBooster)
{
    openCard();
    if (startBooster != BoosterNone)
        pick(startBooster);
    pressPlay();
}

void LevelFixture::openCard()
{
    // The player refers to the old scene, so he goes before it is replaced. The seed is set before
    // the new scene is made, so that its first draws repeat too.
    letGo();
    seedRandom(seed);
    played.type == PlayedLevel::noType ? GVSceneManager::goToLevelWithoutType(played.create) : driver.goToLevel(played.type);
    scene = dynamic_cast<GVLevel*>(stage().scene());
    require(desktop::className(scene.get()) == played.name, "The scene table has no " + played.name + " for type " + std::to_string(played.type));
    // Comes after the check of the class name, because `LevelTest` casts the scene without a check
    // of its own.
    entered();
    driver.wait(0.3);
}

void LevelFixture::pick(GVBoosterType booster)
{
    if (buttonFor(booster)) {
        touch(booster);
        return;
    }
    // Without a button, the use is booked in the storage and the choice is written into the scene
    // by hand.
    GVStorage::boosterUsedForType(booster);
    scene->isIntroBoosterSelected = true;
    scene->introBoosterType = booster;
}

void LevelFixture::pressPlay()
{
    touch("Play");
    awaitPlay();
}

void LevelFixture::pause()
{
    require(isPlaying(), "There is no run to pause");
    // The key is deaf for a tenth of a second after every screen.
    for (int tries = 0; tries < 10 && isPlaying(); ++tries) {
        driver.pressBack();
        step();
    }
    require(isOnTop<GVGamePauseScreen>(), "The back key doesn't pause");
    letGo();
}

void LevelFixture::resume()
{
    touch("Resume");
    // A run can be won or lost in the step in which it resumes, so that counts as going on too.
    awaitPlay([this] { return isWon() || isLost(); });
}

void LevelFixture::take(GVBoosterType booster)
{
    if (isPlaying())
        pause();
    // Has to be read before the touch. The lost screen may still show when the wait begins, and in
    // a rescue it must not be taken for the end of the run.
    const bool isRescue = isLost();
    touch(booster);
    require(!isOnTop<GVConfirmationBox>(), "The booster is locked, or on already");
    // Skip is not waited for, since no play has to follow it.
    if (booster != BoosterSkip)
        awaitPlay([=, this] { return isWon() || (isLost() && !isRescue); });
}

void LevelFixture::restart()
{
    if (isPlaying())
        pause();
    if (traits.isBonusLevel)
        GVStorage::setLevelLock(played.type, false);
    touch(isLost() ? "Play Again?" : "Restart");
    if (isOnTop<GVLevelQuitScreen>())
        touch("Yes");
    awaitPlay();
}

void LevelFixture::choose(const std::string& text)
{
    // The touch returns before the button's work is done, so this gives a loading text up to a
    // second to go away.
    touch(text);
    waitUntil([] { return !shows("Loading..."); }, 1);
}

void LevelFixture::touch(const std::string& text)
{
    require(shows(text), "There is no \"" + text + '"');
    touch(desktop::nodeWithText(text));
}

void LevelFixture::touch(GVBoosterType booster)
{
    require(buttonFor(booster), "The booster is not on offer");
    touch(buttonFor(booster));
}

/// Buttons act as the finger comes down. It lifts in the next step, which is the player's already.
void LevelFixture::touch(const Node* button)
{
    letGo();
    if (isWon() || isLost())
        driver.wait(0.5);                       // the screen doesn't hear at first
    const Vec2 point = look::middleOf(button);
    driver.press(point);
    // The press gets a step of its own. The release is only handed over here, and is heard in
    // whatever step comes next.
    step();
    driver.release(point);
}

/// A run may end in the very step in which it goes on.
void LevelFixture::awaitPlay(const Condition& orEnd)
{
    require(waitUntil([&] { return isPlaying() || (orEnd && orEnd()); }, 5), "The level doesn't go on");
}

// The player

void LevelFixture::playFor(double seconds)
{
    // The end is an absolute step count, but `playUntil` still stops at `longestRun` or when the
    // run ends, whichever is first.
    const int64_t end = stage().stepCount() + stepsIn(seconds);
    playUntil([=] { return stage().stepCount() >= end; });
}

bool LevelFixture::playUntil(const Condition& holds, Player::Aim aim)
{
    // The condition is asked before the other ways out. A win screen ends the play, yet
    // `playToWin` still gets true, because `isWon` already holds. When it holds at the start, no
    // step is made.
    for (int left = stepsIn(traits.longestRun); !holds(); --left) {
        if (left == 0 || !isPlaying())
            return false;
        // Made only when there is play to do, so that he starts from the scene as it is after the
        // last screen.
        if (!player)
            player = played.newPlayer(driver, *scene);
        player->act(aim);
        step();
    }
    return true;
}

void LevelFixture::playToMidPlay()
{
    playFor(traits.midPlay);
    // An opening hand that uses the hint's flag may outlast `midPlay`, so the play goes on until
    // it is gone.
    playUntil([this] { return !isOn(BoosterHint); });       // a hand of the level's own
    require(isPlaying() && !scene->isDecided(), "The run is over before mid-play");
}

testing::AssertionResult LevelFixture::playToWin()
{
    return testing::AssertionResult(playUntil([this] { return isWon(); })) << state();
}

testing::AssertionResult LevelFixture::playToLose()
{
    return testing::AssertionResult(playUntil([this] { return isLost(); }, Player::Aim::lose)) << state();
}

// The player lifts his finger and levels the phone before he is dropped; a new one assumes both.
// Without a player nothing is changed, not even a tilt that the test set itself.
void LevelFixture::letGo()
{
    if (player)
        player->letGo();
    player.reset();
}

bool LevelFixture::waitUntil(const Condition& holds, double seconds)
{
    // With 0 seconds the condition is asked once and no step is made.
    for (int left = stepsIn(seconds); !holds(); --left) {
        if (left == 0)
            return false;
        step();
    }
    return true;
}

void LevelFixture::step()
{
    driver.steps(1);
    listenToSounds();
}

void LevelFixture::swipe(Vec2 from, Vec2 way, int moves)
{
    driver.press(from);
    step();
    // The moves are even shares of the way: 90 points in three moves go to 30, 60 and 90. Each has
    // its own step, so the level hears them one by one.
    for (int move = 1; move <= moves; ++move) {
        driver.drag(from + way * move / moves);
        step();
    }
    driver.release(from + way);
    step();
}

// What there is to see and hear

// These are asked in every step, and the search for the top screen walks the whole scene: it comes last.

bool LevelFixture::isPlaying() const
{
    // In a running level this alone settles the answer, and the walk for the top screen is spared.
    // Without a bar, or when paused, only the absence of a screen counts as play.
    const bool isRunning = scene->inGameTopBar && !scene->isPaused;
    return scene->isOnStage() && (isRunning || !topOverlay());
}

bool LevelFixture::isWon() const
{
    return scene->isPaused && isOnTop<GVGameWinScreen>();
}

bool LevelFixture::isLost() const
{
    return scene->isPaused && isOnTop<GVGameLostScreen>();
}

bool LevelFixture::isOn(GVBoosterType booster) const
{
    switch (booster) {
    case BoosterRocket: return scene->isRocketActive;
    case BoosterShield: return scene->isShieldActive;
    case BoosterPotion: return scene->isPotionActive;
    case BoosterHint: return scene->isHintActive;
    case BoosterSlowMo: return scene->isSlowMotionActive;
    default: return false;
    }
}

bool LevelFixture::isOffered(GVBoosterType booster)
{
    return buttonFor(booster) && buttonFor(booster)->opacity() == 255;
}

void LevelFixture::listenToSounds()
{
    for (const std::string& effect : sound().takeEffects())
        ++sounds[effect];
}

int LevelFixture::timesHeard(const std::string& effect)
{
    // Steps made by `driver.wait` don't pass through `step`, so their sounds are fetched here
    // before the count is read.
    listenToSounds();
    return sounds[effect];
}

void LevelFixture::forgetSounds()
{
    // Fetches the waiting sounds first, or they would be counted after the clearing.
    listenToSounds();
    sounds.clear();
}

void LevelFixture::picture(const std::string& name)
{
    if (!pictureFolder())
        return;
    std::filesystem::create_directories(pictureFolder());
    EXPECT_TRUE(driver.savePicture(std::filesystem::path(pictureFolder()) / (played.name + '-' + nameOf(stage().windowSize()) + '-' + name + ".png")));
}
