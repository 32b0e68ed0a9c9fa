#pragma once

#include "GVLevel.h"
#include "levels/Level41/Level41BG.h"

#include <bitset>

/// Picture hunt: the player memorises a picture, and then taps the ten differences in a second one. The third miss
/// loses; the fewer taps, the more coins.
class Level41 : public GVLevel {
public:
    static Level41* create() { return make<Level41>(); }

    // Level41.cpp: the scene, its runs and their beginning
    bool init() override;
    void levelStart() override;
    void levelPause() override;
    void levelResume() override;
    void clearRun() override;
    void levelWon() override;

    // Level41Play.cpp: finds, misses and brains
    bool onTouchBegan(const Touch& touch) override;

    // Level41Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType) const override { return pictureReady; }
    void addBoosterToLevel(GVBoosterType type) override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    bool takesTaps() const { return pictureReady && !isHintActive && !isRocketActive && !isDecided(); }
    const Level41BG* playPicture() const { return differencePicture; }
    int getHint() const;                        ///< the first difference that is not found; −1 for none

    void timerTextAnimation();                  ///< the countdown's digit fades away

protected:
    void showShield(bool shown) override;
    void showPotion(bool shown) override { showShield(shown); }
    void removeOpeningHand() override { removeChild(handTag); }

private:
    static constexpr int attempts = 3;
    static constexpr int handTag = 1026, tickTag = 1027;
    static constexpr int scriptTag = 37484;     ///< of the level's sequences of texts: at the start, in a hint, at a loss

    void memorise();
    void stopInitialInstructions();
    void slideDifferenceImage();
    void slide(bool toCorrectPicture, const std::function<void()>& arrived);
    void showPicture(bool correct);
    void beginHunt();
    void addHand();

    // Level41Texts.cpp. Heights and font sizes are in shares of the window's height.
    Label* createText(const std::string& text, Vec2 place, float fontSize) const;
    Label* animateInstructionText(const std::string& text, float height, float fontSize, bool grows = true);
    void announceHunt();
    void instructionTextAnimation();
    void startCountdown(int seconds);
    void animateTimerText();
    void removeCountdownText();
    void removeTexts();
    void addRemark(const std::string& text, Vec2 place);
    void showAttempts() { setCounterText("Attempts Left", std::max(0, attempts - missCount)); }

    // Play
    int foundCount() const { return static_cast<int>(foundFlags.count()); }
    bool checkDiffCollision(Vec2 point);        ///< also true for one that was found before
    void find(int difference, Vec2 point);
    void placeTick(Vec2 point);
    bool isOnMark(Vec2 point) const;
    void miss(Vec2 point);
    void placeCross(Vec2 point);
    void generateWrongText(Vec2 place);
    void runOutOfChances();
    void addBrain();
    bool checkBrainPick(Vec2 point);            ///< also true where the brain has gone
    void animateBrain(Node* brain);

    // Boosters
    void doRocketWork();
    void addHandForRocket();
    void questionDismissAnimation();

    Level41BG* differencePicture = nullptr;
    Level41BG* correctPicture = nullptr;
    Layer* brainLayer = nullptr;                ///< a hidden one is tagged with its hiding place
    Layer* marksLayer = nullptr;

    bool pictureReady = false;                  ///< the first slide is over
    std::bitset<Level41BG::differenceCount> foundFlags;
    int missCount = 0;
    int tapCount = 0;                           ///< but for those under a shield or a potion
    int countdownValue = 0;
    int rocketFindsLeft = 0;
};
