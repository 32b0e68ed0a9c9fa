#pragma once

#include "CustomSprites/GVSoundSwitches.h"
#include "GVMenuLevelScroller.h"

class GVButton;
class Level51GVTSide;

/// The title screen: the way to the map, the story's first film, the leaderboards, and the switches for music and
/// sound. Once a day the hero earns a brain here: he jumps into the spider that swings under the logo.
class GVMainMenu : public Scene, public GVMenuLevelScrollerDelegate, public GVSoundSwitches {
public:
    static GVMainMenu* create() { return make<GVMainMenu>(); }
    bool init() override;

    // The buttons
    void videoButtonClicked();
    void gameCenterButtonClicked();

    // The hero
    void addMox();
    void addSpider();
    void addBlinkingStar();
    Vec2 getRandomPositionForStar() const;      ///< (0, 0) when another star holds the place
    void brainCollectAnimation(Vec2 point, float rotation);

    // A way past the map, which nothing opens
    void addScrollerView();
    void menuLevelScrollerSelectedLevel(int levelId) override;
    void playLevel(int levelId);

protected:
    void update(float seconds) override;
    void onExit() override { creditBonusBrain(); }

private:
    void initialize();
    void addLogo();
    void addTopButtons();
    void addPlayButton();
    void addSoundButtons();
    Switch addSwitch(const std::string& picture, float left);
    std::string ownMusic() const override;
    void addStatsBar();
    /// A centred picture, this share of the window high.
    Sprite* addSprite(const std::string& picture, float heightShare);

    bool onTouchBegan(const Touch& touch);
    void touchMox(Vec2 point);
    void jump(int tag, float seconds, Vec2 target, float height, std::function<void()> landed = {});
    void checkBonusBrain();
    void creditBonusBrain();                    ///< once it has arrived, or as he leaves before
    void play();

    Sprite* background = nullptr;
    Sprite* platform = nullptr;
    Sprite* logo = nullptr;
    Sprite* videoButton = nullptr;
    Sprite* leaderboardButton = nullptr;
    GVButton* playButton = nullptr;

    Sprite* spider = nullptr;
    Level51GVTSide* character = nullptr;        ///< null until the platform has arrived
    Vec2 restPoint;                             ///< where he stands on it
    bool hasLanded = false;
    bool isBrainFlying = false;                 ///< earned, but not yet counted
};
