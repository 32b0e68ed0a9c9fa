#pragma once

#include "Game.h"

/// A plainer head for the shell game, of four pictures. No level shows it at present.
class Head : public Node {
public:
    static Head* createWithRect(const Rect& rect) { return make<Head>(rect); }
    bool init(const Rect& rect);

    void eaysStartPos();                        ///< stops the part with the eyes and puts it back
    void gameOverSmile() { eaysStartPos(); }
    void particles();                           ///< a crystal's sparks, only in a window of 640 by 1136

private:
    Sprite* addSprite(Node* parent, int number, float widthDivisor, float heights);

    Sprite* face = nullptr;
};
