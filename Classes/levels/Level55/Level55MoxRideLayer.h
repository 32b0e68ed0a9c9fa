#pragma once

#include "characters/Level51GVTSide.h"
#include "levels/Level55/Level55BGLayer.h"

/// Mox in his wheel. He rolls, hops and drops when he is told to, and counts the steps.
class Level55MoxRideLayer : public Layer {
public:
    static Level55MoxRideLayer* create(const Level55BGLayer* tower) { return make<Level55MoxRideLayer>(tower); }
    bool init(const Level55BGLayer* tower);

    Rect wheelBox() const;                      ///< what counts in every test: it neither turns nor bounces
    int getCurrentStep() const { return currentStep; }
    void goToPreviousStep() { --currentStep; }  ///< he stays where he is: the tower comes to him

    void roll(float widths);                    ///< of the wheel, to the left if negative; at most to the window's edge
    void jump();                                ///< on the spot; not during a drop
    bool isMoxInJump() const { return hub->isRunning(hopTag); }

    void setMoveDown();                         ///< begins a drop, unless he hops or drops
    bool getMoveDown() const { return dropLeft > 0; }
    float moveDown();                           ///< one step of the drop; gives its length
    void moveUp(float distance) { hub->setY(hub->position().y + distance); }

    void animatePotion(float seconds);          ///< wheel and seat blink, at last faster
    void stopAnimatePotion();
    void animateDeathFace() { moxRig->animateDeath(); }
    void stopAnimateDeathFace() { moxRig->stopAnimateDeath(); }

    Level51GVTSide* moxRig = nullptr;
    bool landingBounceEnabled = true;

private:
    static constexpr int hopTag = 1;

    Sprite* addWithFlash(const std::string& name, Vec2 anchor);
    void blink(float seconds);
    void potionFaster() { blink(0.15f); }

    Node* hub = nullptr;                        ///< at the wheel's middle
    Node* looks = nullptr;                      ///< all that shows, on the hub
    Sprite* wheelSprite = nullptr;
    std::vector<Sprite*> flashes;
    Size wheelSize;
    float stepHeight = 0;
    float dropLeft = 0;
    int currentStep = 1;
};
