#pragma once

#include "GVLevel.h"
#include "actors/BearTrap.h"
#include "actors/BrainsCommon.h"
#include "actors/HandCommon.h"
#include "actors/LaneSlide.h"
#include "characters/GVTTopAlt.h"
#include "levels/shared/Finger.h"

/// Lane slides: Mox walks to the right by himself, over six slides that glide up and down with him; a drag brings
/// their paths under his feet. The right edge wins; a trap, the spikes or a step into the lava loses.
class Level42 : public GVLevel {
public:
    static constexpr int noLane = -1;

    static Level42* create() { return make<Level42>(); }

    // Level42.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    int calculateCoins() const;                 ///< a reward by the time without hints; the win screen has its own

    // Level42Play.cpp: dragging, walking, and what he walks into
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override { finger.lift(touch); }
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }

    // Level42Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;

    // Level42Hand.cpp: the first move, and the hint
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    const std::vector<LaneSlide*>& slides() const { return laneSlides; }
    const std::vector<BrainsCommon*>& allBrains() const { return brains; }
    Vec2 getMoxCenter() const { return getMoxCollisionRect().center(); }
    int getLaneSlideForPoint(Vec2 point) const; ///< by its x; a border belongs to the left lane
    bool showsStartHand() const { return child(arrowTag); }
    bool isMoxCarried() const;                  ///< by a hint, the rocket or a rescue: the world waits, and no drag begins

protected:
    void update(float seconds) override;
    void levelWon() override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void removeOpeningHand() override;

private:
    struct SlidePlan;

    static constexpr int handActionTag = 40408, arrowTag = 9898989;
    static constexpr int rescueTag = 374842, flightTag = 38474;     ///< of Mox's moves
    static constexpr float snapSeconds = 0.05f;

    // The scene
    void setupWorldDetails();
    void setupBackgroundImage();
    void setupSlideSprites();
    void createLaneSlide(const SlidePlan& plan, float leftX);
    void setupEndPathNode();
    void setupBrainSprites();
    void createBrain(Vec2 point);
    void setupSpikeSprites();
    void createSpikeSprite(bool topRow, float x, bool dangerous);
    void setupMox();
    void resetPositions();
    void resetVariables();
    float laneWidth() const { return 256 * unitScale; }
    float midHeight() const { return size().height / 2; }

    // Play
    Rect getMoxCollisionRect() const { return boundingBoxConvertedToNodeSpace(mox, mox->getHeadSprite()); }
    bool isBeyondSlides() const { return getMoxCenter().x > slidesRightX; }
    void worldDetailUpdate(float seconds);
    void checkBrainCollision();
    void checkForCollisions();
    bool checkGround();                         ///< whether he has any; notes whether it is a path
    bool checkLaneSlideCollision(Vec2 point, const LaneSlide* slide) const;
    bool checkOnPathCollision(Vec2 point, const LaneSlide* slide) const;
    bool checkTrapCollision(const Rect& body, BearTrap* trap);          ///< whether he is hurt
    bool checkSpikeCollision(const Rect& body, const Node* spike);
    void moxFell();
    void moxHitObstacle(Vec2 bangAnchor);

    // Boosters
    bool isUntouchable() const { return isRocketActive || hasGrace(); }
    bool checkBoosterSaveFromFall();            ///< whether he is lost
    bool checkBoosterSaveFromCollision(const Node* trap);
    bool checkBoosterSaveFromCollisionForSpike(const Node* spike);
    Vec2 entryOf(int lane) const { return {slidesLeftX + lane * laneWidth(), midHeight()}; }
    void centerPath(int lane, float seconds);
    void resetMoxAndLane(float seconds = snapSeconds);
    void animateMoxBackFromFall();
    void animateMoxBackFromHitObstacle();
    bool isRocketUnderWay() const { return isScheduled(&Level42::endRocket); }
    void endRocket() { GVLevel::disableRocket(); }

    // The hand
    void setupHandSprite();
    void resetHand();
    void showStartHand();
    std::pair<float, float> hintWays() const;   ///< of Mox's slide and of the next one; 0 without one
    bool hasWayToShow() const;
    float yDistanceClosestPathToCenterForLane(const LaneSlide* slide) const;

    float unitScale = 1;                        ///< points for a pixel of the pictures
    std::vector<LaneSlide*> laneSlides;
    float slidesLeftX = 0, slidesRightX = 0;
    Node* endPathNode = nullptr;                ///< the only ground beyond the slides
    std::vector<BearTrap*> bearTraps;
    std::vector<BrainsCommon*> brains;
    std::vector<Sprite*> spikes;                ///< those that hurt
    GVTTopAlt* mox = nullptr;
    float moxScale = 1;
    HandCommon* hand = nullptr;

    Finger finger;
    int draggedLane = noLane;                   ///< while the finger is down
    bool onPath = false;
    bool lostByHit = false;
    const Node* lastSavedObstacle = nullptr;    ///< is harmless until he is saved from another
    bool startHandDone = false;
    float hintTime = 0;                         ///< seconds
};
