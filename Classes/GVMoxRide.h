#pragma once

#include "Game.h"

class Level51GVTSide;
class MoxCart;

/// Mox on his way over the map: on the raft, in the cart or on foot, as the area wants it.
class GVMoxRide : public Node {
public:
    enum MapZ { rideZ = 100, bridgeZ, flightZ };    ///< he passes under the bridges, but flies over them

    static GVMoxRide* create() { return make<GVMoxRide>(); }
    bool init() override;

    void adjustMoxRide(int area, bool onLand);  ///< on land he has left the raft
    void face(bool left);
    void takeOff();                             ///< for a long way he takes the rocket
    void land();
    void jumpAshore(float seconds, std::function<void()> landed);
    void board();
    void walk();
    void stopWalking();
    void makeMoxJump();                         ///< on the spot

private:
    Sprite* raft = nullptr;
    Level51GVTSide* sideView = nullptr;
    MoxCart* cart = nullptr;
    bool flying = false;
};
