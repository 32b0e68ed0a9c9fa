#pragma once

#include "actors/SpiderFriend.h"

/// Ten huts on platforms in the sky, with the spiders that hang below them.
class Level26BG : public Layer {
public:
    static constexpr int hutCount = 10;

    static Level26BG* create() { return make<Level26BG>(); }
    bool init() override;

    float pictureScale() const { return skyScale; }     ///< taps and hits are measured in it
    Vec2 hutPosition(int hut) const;                    ///< of its floor
    Vec2 getBlueSpiderPosition() const { return pointToWorld(blueSpider->position()); }
    bool spiderBrainCollision(const Rect& tap) const;

    void showGlows(bool shown);                 ///< of the shield and the potion, behind every hut
    void potionFaster();                        ///< white frames blink around the huts

private:
    void addRocks();
    void addSpiders();
    SpiderFriend* addSpider(SpiderFriend::SpiderFriendColor color, float width, Vec2 place, bool mirrored);
    void addHuts();

    float skyScale = 1;
    float hutHeight = 0;
    SpiderFriend* blueSpider = nullptr;         ///< carries a brain
    Layer* whiteHutsLayer = nullptr;
    Node* glows = nullptr;
};
