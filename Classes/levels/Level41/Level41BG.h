#pragma once

#include "Game.h"

#include <array>

/// The picture of the hunt: the correct one, whose creatures move, or the one with ten differences, where each stands
/// still until it is found. Its places are the window's while it stands at (0, 0). What reaches beyond its edges is
/// cut off, or it would cover the picture beside it.
class Level41BG : public ClipNode {
public:
    enum Difference { eyes, blueGuy, bird, mosquito, hat, leaf, giraffe, spider, flower, snake, differenceCount };

    static Level41BG* create(bool isCorrectImage) { return make<Level41BG>(isCorrectImage); }
    bool init(bool isCorrectImage);
    void addAllItems();                         ///< anew

    float pictureScale() const { return bgScale; }
    float pictureScaleX() const { return bgScaleX; }    ///< of what is stretched over the window
    const Node* item(int difference) const { return items[difference]; }    ///< null for one that this picture lacks
    Vec2 getDiffPosition(int difference) const;         ///< where to tap
    bool isOnGiraffe(Vec2 point) const;
    std::array<Rect, 3> brainHidingPlaces() const;      ///< the big flower, the mosquito, Mox's back

    void animateItem(int difference);           ///< it was found
    void setDiffPosition(int difference);       ///< as if it was not

    void enableShield();                        ///< a glow beside Mox
    void disableShield();
    void enablePotion(float seconds);           ///< he blinks white, faster in the last quarter
    void disablePotion();

private:
    Sprite* addItem(const std::string& picture, Vec2 place, float scale, int z = 15);
    void addActor(Difference difference, Node* actor, Vec2 place, float scale);
    void addBg();
    void addMoxHat();
    void addRedGuy(Vec2 place);
    void blinkWhite(float seconds);
    void potionFaster() { blinkWhite(0.15f); }

    bool isCorrectImage = false;
    float bgScale = 1, bgScaleX = 1;
    Node* items[differenceCount] = {};
    Sprite* back = nullptr;
    Sprite* whiteBack = nullptr;
    Sprite* whiteHat = nullptr;
};
