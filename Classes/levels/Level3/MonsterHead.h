#pragma once

#include "levels/Level3/Crystal.h"

/// A head of the shell game: its upper half lifts off the jaw, and the eyes go along. It stands by its lower-left corner.
class MonsterHead : public Node {
public:
    static MonsterHead* createWithRect(const Rect& rect) { return make<MonsterHead>(rect); }
    bool init(const Rect& rect);

    void addCrystal(CrystalColor color);        ///< into the mouth, in place of the last one
    Crystal* getCurrentCrystal() const { return currentCrystal; }   ///< null before the first

    void openMouth();
    void closeMouth();
    void animateQuiver();                       ///< four nods in 0.8 s
    void animateEyes();                         ///< the same, and then a glance aside
    void startLaughing();
    void stopLaughing() { isLaughing = false; } ///< once it has come down again
    void stopAllRunningAnimations();            ///< its own jump as well; all stays where it is

    void animateFlashWhite() { showWhite(true); }
    void stopAnimateFlashWhite() { showWhite(false); }

private:
    void initialize();
    void updateFrames();
    void showWhite(bool shown);
    void liftTo(float y, float seconds);
    void rest(float seconds);
    Action* nod(float share, float seconds);    ///< up by this share of the upper head, and down again; so long each way
    void laughAnimation();

    Sprite* headSprite = nullptr;
    Sprite* mouthSprite = nullptr;              ///< the jaw
    Sprite* mouthBackSprite = nullptr;
    Sprite* eyesSprite = nullptr;
    Crystal* currentCrystal = nullptr;
    Vec2 headRestPosition;
    Vec2 eyesRestPosition;
    bool isLaughing = false;
};
