#pragma once

#include "GVLevelData.h"
#include "Game.h"

#include <string>
#include <vector>

/// The state of the running game: its levels, the current one, and flags by which screens tell one another
/// about lives. Also the home of the sprites, labels and texts that all screens share.
class GVSingleton {
public:
    static GVSingleton* getInstance();
    GVSingleton();

    // Levels, in the order in which they stand on the map
    std::vector<const GVLevelData*> levels;
    void addLevelData(const GVLevelData& record) { levels.push_back(&record); }
    int levelCount() const { return static_cast<int>(levels.size()); }
    void setCurrentLevelIndex(int index);
    void setCurrentLevelId(int levelId);
    void clearCurrentLevel() { current = -1; }  ///< for a level without a record
    /// Never null: without a current level it is a record of type 0 that says nothing.
    const GVLevelData* currentLevelData() const;
    const GVLevelData* levelDataWithLevelId(int levelId) const;     ///< or null
    const GVLevelData& levelOrNone(int levelId) const;              ///< or that record of type 0
    int nextLevelId(int levelId) const;                             ///< or −1

    // Whoever reacts to a flag clears it
    bool livesChanged = false;
    bool levelActive = false;                   ///< a run is at stake: a kill costs a life
    bool maxLivesChanged = false;
    bool lifeGained = false;

    // Sprites and labels stand by their lower-left corner
    /// From a picture file, else from a sheet; what is missing shows as a plain square.
    static Sprite* createSpriteWithImageName(const std::string& name);
    static Sprite* createCenteredSprite(const std::string& name);   ///< the same, standing by its middle
    static Sprite* createSpriteBrain() { return createSpriteWithImageName("IconBrain.png"); }
    static Sprite* createSpriteLive() { return createSpriteWithImageName("IconLive.png"); }
    static Sprite* createSpriteCoin() { return createSpriteWithImageName("IconCoin.png"); }
    static Sprite* createMoxHead() { return createSpriteWithImageName("ImageMoxHead.png"); }
    static Label* createAppLabel(const std::string& text, float size);
    static void setBackgroundForNodeWithFileNameAndImageName(Node* node, const std::string& fileName, const std::string& imageName);

    static std::string getTimeStringFromMilliSeconds(float seconds);    ///< minutes : seconds : hundredths
    static std::string getTimeStringFromSeconds(int seconds);           ///< hours : minutes : seconds
    static std::string getTimeStringFromSecondsModified(int seconds) { return getTimeStringFromSeconds(seconds); }

    static std::string getImageNameForBoosterType(GVBoosterType type);
    static std::string getTitleForBoosterType(GVBoosterType type);
    static std::string getImageNameForTreasureType(GVTreasureType type);
    static std::string getTitleForTreasurerType(GVTreasureType type);

    static int getRandomIntegerBetween(int low, int high);          ///< both included
    static bool isOddNumber(int number) { return number % 2 == 1; } ///< negative ones never are
    static bool isInternetAvailable() { return true; }

private:
    int current = 0;                            ///< −1 for none
};
