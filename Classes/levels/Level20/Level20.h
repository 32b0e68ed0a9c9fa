#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "characters/GVTTop.h"
#include "levels/shared/Finger.h"

#include <optional>

/// Feed the gators: Mox is dragged up and down the shore, out of the way of cats that home in on him and run on into
/// the alligators. Twenty eaten cats win; one that touches him loses.
class Level20 : public GVLevel {
public:
    static Level20* create() { return make<Level20>(); }

    // Level20.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void levelPause() override;
    void clearRun() override;

    // Level20Play.cpp: the drag, and who touches whom
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

    // Level20Boosters.cpp: boosters and hands
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disableShield() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // What a player sees
    static constexpr float rowHeights[] = {0.2f, 0.35f, 0.5f, 0.65f, 0.8f};     ///< in shares of the window
    std::vector<Node*> cats() const { return catsLayer->children(); }
    std::vector<Node*> brains() const { return brainsLayer->children(); }

protected:
    void update(float seconds) override;
    void levelWon() override;
    void levelLost() override;
    void removeOpeningHand() override { endHand(); }

private:
    enum class Hand { none, tutorial, hint };

    static constexpr int catsToEat = 20;
    static constexpr int rows = std::size(rowHeights);
    static constexpr float usualInterval = 3;   ///< seconds between two cats

    // The scene
    void addAlligators();
    void addCircles();
    void addFlower();
    void addBrainWithFlower();
    void resetAlligators();
    void resetMox();
    void showCatsLeft() { setCounterText("Cats Left", catsToEat - catsEaten); }
    float rocketSpeed() const { return std::trunc(1.25f * size().height); }
    float topLimit() const { return 0.795f * size().height; }
    float bottomLimit() const { return 0.205f * size().height; }

    // Level20Cats.cpp: cats and running brains, and how the cats steer
    void scheduleCats(float seconds);           ///< the next one after a whole interval
    void addCats();
    void addCat(Vec2 place);
    void addRunningBrain(Vec2 place);
    int getRandomNumber();                      ///< of the spawn that brings the next brain
    float getRandomYForCats() const;
    void setMotionSpeed(Node* cat);
    static Speed* runOf(const Node* cat);       ///< null once it has ended
    void changeCatSpeed(float times);
    void followTheMox();
    int rowOf(const Node* node) const;          ///< the nearest one, from 0 at the bottom
    void moveActionCat(Node* cat, int direction);

    // Play
    void dragMox(float touchY);
    void takeFlowerBrain();
    void checkingBoundingBoxes();
    void checkMoxCollisionWithBrain(const Rect& mouth);
    void checkCatCollisionWithMox(const Rect& body);
    void checkCatCollisionWithGator();
    void eat(Node* cat, Node* alligator);

    // Boosters and hands
    void moveMoxWithRocket(float seconds);
    void showTutorial();
    void freezeWorld(Hand coming);
    Swipe wayOfEscape() const;
    void showTippoHand(Swipe direction);
    void endHand();

    GVTTop* moxRig = nullptr;
    Layer* gatorsLayer = nullptr;
    Layer* catsLayer = nullptr;
    Layer* markersLayer = nullptr;              ///< column by column, from the left
    Layer* brainsLayer = nullptr;
    Sprite* flowerSprite = nullptr;
    BrainsCommon* flowerBrain = nullptr;        ///< null once it is taken
    float level20BgScale = 1;
    int rowSpacing = 0;                         ///< in points

    int catsSpawned = 0;                        ///< with the running brains
    int catsEaten = 0;
    int brainSpawnBase = 0;
    int level20BrainNumber = 0;
    int level20BrainsFromRight = 0;
    bool shouldKillMox = true;                  ///< one contact counts between two spawns

    Finger finger;
    std::optional<float> lastTouchY;            ///< from the finger's first move on
    Hand hand = Hand::none;
    Swipe hintDirection = Swipe::up;
    int rocketEndCount = 0;
    float rocketVelocity = 0;                   ///< points a second, upwards
};
