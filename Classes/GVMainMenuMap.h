#pragma once

#include "CustomSprites/GVConfirmationBox.h"
#include "CustomSprites/GVLifeScreen.h"
#include "CustomSprites/GVMenuTopBar.h"
#include "CustomSprites/GVMoreLifeScreen.h"
#include "CustomSprites/GVShopScreen.h"
#include "CustomSprites/GVSoundSwitches.h"
#include "CustomSprites/GVTopNavBar.h"
#include "GVLevelData.h"
#include "GVMapLevelButton.h"
#include "GVMoxRide.h"

/// The level map: five areas on top of each other, which a finger scrolls. A tap on a level sends the hero there, and
/// the level opens. After a win the map shows what is new, and the hero rides on by himself.
///
/// Levels stand here by their place in the order of levels, from 1; the stored settings name them by their type.
class GVMainMenuMap : public Scene, public GVShopScreenDelegate, public GVMenuTopBarDelegate, public GVLifeScreenDelegate,
                      public GVMoreLifeScreenDelegate, public GVTopNavBarDelegate, public GVConfirmationBoxDelegate,
                      public GVSoundSwitches {
public:
    static GVMainMenuMap* create() { return make<GVMainMenuMap>(); }
    bool init() override;

    // What the screens and bars report
    void confirmationBoxAcceptSelected() override { boxAnswered(); }
    void confirmationBoxDeclineSelected() override { boxAnswered(); }
    void shopScreenCancelButtonPressed() override;
    void menuTopBarPlusButtonSelected() override;
    void menuTopBarAddLifeButtonSelected() override;
    void lifeScreenHomeButtonSelected() override;
    void lifeScreenPlayButtonSelected() override;
    void moreLifeScreenHomeButtonSelected() override;
    void topNavBarLeftButtonSelected() override;
    void topNavBarRightButtonSelected() override;
    void topNavBarBottomLeftButtonSelected();   ///< the film

    // Ready to use, though nothing calls them yet
    void blurLayer(Node* layer, int part);      ///< at run time, in place of the maps' blurred layers
    const GVLevelData* getDataForLevelID(int levelId) const;    ///< null without a button
    void checkAndSetNextLevelUnlocked();

protected:
    void update(float seconds) override;

private:
    static constexpr int areaCount = 5;
    static constexpr int bonusLevel = GVMapLevelButton::bonusLevel;
    struct Area {
        Layer* layer = nullptr;
        TiledMap* map = nullptr;                ///< null when its file is missing
    };

    /// What the player may use.
    enum class Phase {
        open,                                   ///< everything
        arriving,                               ///< the first moments: the bars and the back key, but not the map
        riding,                                 ///< only the way back
        covered,                                ///< only the screen or the loading card that lies over the map
        asking,                                 ///< only the box
    };

    // Building (GVMainMenuMapAreas.cpp)
    void initialiseMap();
    TiledMap* getMapPart(int number) const;
    int addLevelButtons(const Area& area, int levelsBefore);    ///< gives the levels up to here
    void addMoxOnRaft();
    void addBridge(int column, int row, const char* picture);
    void blurLockedAreas();
    static bool showLayer(const Area& area, const char* name, bool visible);    ///< false when there is none
    void announceNewLevels(const Area& area, float y);          ///< once
    bool checkIfAreaLocked(int area);           ///< a locked one loses its buttons
    Vec2 getMaxLevelPosition(int area) const;
    GVMapLevelButton* getButtonForLevelID(int levelId) const;   ///< null while the map is dragged
    GVMapLevelButton* buttonAt(int place) const;                ///< or null
    static Vec2 placeOnMap(const Node* button) { return button->parent()->position() + button->position(); }

    // The bars
    void addBars();
    void addTopNavBar();
    void addMenuTopBar();
    void addVideoButton();
    void enableBackKey();
    void leave();                               ///< to the title screen

    // What lies over the map (GVMainMenuMapScreens.cpp)
    static bool isShopTutorialDue();
    static bool isLivesShopTutorialDue();
    void setPhase(Phase next);
    bool shopsMayOpen() const { return phase == Phase::open || phase == Phase::arriving; }
    bool mayLeave() const { return shopsMayOpen() || phase == Phase::riding; }
    void pointAtLivesShop();                    ///< while it waits for its first visit
    void uncover();
    void coverWith(GVCustomSprite* screen, int z);
    void showBox(const char* title, const std::string& message, bool isCountdown);
    void boxAnswered();
    void addMoreLifeScreen();
    void addLifeScreen();
    void showLoadingCard();

    // Touches and camera (GVMainMenuMapCamera.cpp)
    void enableTouch();
    bool takesTouches() const;
    bool onTouchBegan(const Touch& touch);
    void onTouchMoved(const Touch& touch);
    void onTouchEnded(const Touch& touch);
    void addCamera();
    float cameraBottomY() const { return cameraTarget->position().y - size().height / 2; }
    void pointCameraAt(float y);                ///< as far as the map reaches
    void adjustCameraPosition() { pointCameraAt(moxRide->position().y); }
    void followRide();
    void coast(float seconds);
    void setThemeAccordingToArea();
    int areaOfRide() const;                     ///< -1 on a border
    std::string ownMusic() const override;

    // The ride to a level (GVMainMenuMapRide.cpp)
    void tapLevel(Vec2 point);
    void movemoxToLevelButton(int place, bool open);
    void moveOneStep(int target);
    void moveMoxToPosition(int place, float seconds);
    bool isAshore() const;
    void endRide(int place, bool open);
    static constexpr float loadingTime = 1.2f;  ///< seconds
    void startLevel();
    void enterLevel();
    void closeLoadingCard();

    // What is new (GVMainMenuMapNews.cpp)
    static int heroLevel();                     ///< the type of the level where he stands
    void checkAnimateRecentBrainsCollection();
    void checkAnimateNextLevelUnlock();
    void popHeroButton();
    void rideOn();                              ///< ends the first moments; waits until nothing covers the map
    /// The level that a win has sent the hero to becomes his stored place. Null when there is none, or the second time.
    const GVMapLevelButton* takeNextLevel();
    bool checkIfAllLevelsUnlocked() const;
    void greet();
    void startBonusLock();
    void checkBonusLock();
    void tapClosedBonusLevel();

    Area areas[areaCount];
    float mapHeight = 0;
    Label* newLevelsLabel = nullptr;
    std::vector<GVMapLevelButton*> buttons;     ///< by place from 0; null where the map has none
    GVMoxRide* moxRide = nullptr;
    int moxRidePosition = 0;                    ///< 0 is the start below the first level
    int currentArea = -1;                       ///< whose music plays
    Node* cameraTarget = nullptr;
    int selectedLevelId = 0;

    Layer* hudLayer = nullptr;
    GVTopNavBar* topNavBar = nullptr;
    GVMenuTopBar* menuTopBar = nullptr;
    GVShopScreen* shopScreen = nullptr;
    Sprite* videoButton = nullptr;
    Kept<KeyListener> backKeyListener;

    Phase phase = Phase::arriving;
    int64_t touchConsumedIn = -1;               ///< the step whose touch a bar or a closing screen has taken
    bool isBonusLocked = false;                 ///< the map is to show how the lock ends
    float brainAnimationDelay = 0;              ///< seconds until the new brains are in their places

    int finger = 0;                             ///< the last one that came down; others scroll and tap nothing
    bool mapDragged = false;
    bool coasting = false;
    float scrollSpeed = 0;                      ///< points a second
    int scrollDirection = 0;                    ///< 1 when the finger moves up
    Vec2 lastTouchLocation;
    Vec2 touchStartLocation;                    ///< where it last turned round
    int64_t touchStartStep = 0;
};
