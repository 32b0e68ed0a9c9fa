#pragma once

#include "actors/WheeledMonster.h"

#include <optional>

/// The rows of the crossing: rails, the safe strip, six lines of carts and their ten coins. It knows nothing of Mox.
/// Places and boxes are in the window's points.
class Level39MonsterLayer : public Layer {
public:
    static constexpr int bottomRow = 0, safeRow = 5, topRow = 8;    ///< those without carts

    static Level39MonsterLayer* create(Vec2 pictureScale) { return make<Level39MonsterLayer>(pictureScale); }
    bool init(Vec2 pictureScale);

    void addallMonsters();                      ///< the lines with their carts and coins, as a run begins
    void removeAllLines();
    Vec2 getTrackPositionY(int row) const;
    static int directionOf(int row);            ///< of its carts: 1 to the right, -1 to the left, 0 without any

    void setSpeed(float seconds) { speed = seconds; }   ///< for a quarter of the window's width
    void startMovement() { setMoving(true); }
    void stopMovement() { setMoving(false); }   ///< wheels and coins stand too
    bool isMoving() const { return moving; }

    std::vector<Node*> piecesIn(int row) const; ///< coins, carts and what falls off the road
    std::vector<Node*> cartsIn(int row) const;  ///< those that can hit
    std::vector<Node*> coinsIn(int row) const;
    static Vec2 placeOf(const Node* piece) { return piece->parent()->pointToWorld(piece->position()); }
    static Rect boxOf(const Node* piece);

    std::optional<Vec2> checkCoinCollision(const Rect& playerBox);  ///< takes the first coin that it touches, and tells where
    void derailCart(Node* cart);                ///< a copy falls off the road; the cart comes again at the edge

protected:
    void update(float seconds) override;

private:
    struct Line;
    static const Line lines[6];

    void addRoadTracks();
    void createTrackSequence(Node* parent) const;
    void addLine(const Line& plan);
    WheeledMonster* createCart(bool isBox) const;
    void moveTowardsLeft(Node* cart, float step) const;
    void moveTowardsRight(Node* cart, float step) const;
    void setMoving(bool moving);

    Vec2 pictureScale;
    float speed = 1;
    bool moving = false;
};
