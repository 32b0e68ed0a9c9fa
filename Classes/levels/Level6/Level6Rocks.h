#pragma once

#include "actors/CommonNode.h"

constexpr float Level6RotateSpeed = 0.3f;       ///< seconds for a quarter turn, of Mox and of the stones

/// What drifts down the crossing's river: five columns of spinning stones with monsters between them, coins on the
/// rocks and up to three brains. What leaves below comes again at the top, but for a brain. It lies as the window does.
class Level6Rocks : public Layer {
public:
    static constexpr int lastColumn = 5;
    static constexpr int totalCoins = 25;
    static constexpr int coinTag = 88888, spinTag = 88889;
    enum Kind { lilyPad = 2001, brownRock, blueRock, goldenRock, fishMonster, alligator };    ///< the tags

    static Level6Rocks* create(float riverScale) { return make<Level6Rocks>(riverScale); }
    bool init(float riverScale);

    void addAllRocks();                         ///< in place of the old ones; they stand still

    // Column by column, from the left
    const std::vector<Node*>& platforms() const { return stones; }
    const std::vector<Node*>& monsters() const { return creatures; }
    std::vector<Node*> brains() const { return brainLayer->children(); }
    static int columnOf(const Node* piece) { return piece->parent()->tag() - columnTags; }  ///< 1 to 5
    static Vec2 placeOf(const Node* piece) { return piece->parent()->position() + piece->position(); }
    static Rect boxOf(const Node* piece);       ///< its full box, without a ring of waves

    /// How far all goes in so many seconds of the river's full flow.
    float getSpeed(float seconds) const;
    void drift(float way);
    void watch(Vec2 mox);                       ///< the monsters turn to him, and open their mouths when he is near

    static void spin(Node* node, float secondsPerQuarter = Level6RotateSpeed);     ///< in place of an earlier spin
    void startRoatateAllRocks();
    void stopRoatateAllRocks();
    void speedUpLilypadRotation();
    void setSlowMotion(bool on);                ///< of the drift, and of the lily pads' spin

private:
    static constexpr int columnTags = 1000;

    void addCoulumns(int number);
    void addPlateform(Node* column, Kind kind, Vec2 place);
    void addFishMonster(Node* column, Vec2 place);
    void addAlligaor(Node* column, Vec2 place);
    Node* addMonster(Node* column, CommonNode* monster, Kind kind, Vec2 place);
    void addWaves(Node* owner);
    void addCoin(Node* platform);
    bool checkAndAddBrain(const Node* platform);
    void moveBrainOnRock(float way);
    void moveRocksInColumn(float way);
    void resetRocksOfColumn(Node* piece);

    float Level6BgScaleY = 1;
    std::vector<Node*> stones;
    std::vector<Node*> creatures;
    Layer* brainLayer = nullptr;
    int brainsPlaced = 0;
    int totalCoinsDrop = 0;
    bool slowMotionOn = false;
};
