#pragma once

#include "actors/CommonNode.h"

/// A platform that slides up and down between two heights, seen from above. It has up to two places to stand on.
class LaneSlide : public CommonNode {
public:
    static LaneSlide* create(const std::string& picture) { return make<LaneSlide>(picture); }
    bool init(const std::string& picture);

    Size bodySize() const { return slideSprite->boundingBox().size(); }   ///< before its own scale

    // Places to stand on: empty nodes whose boxes count, null until they are set up. Points are the slide's own.
    void setupPathNodeA(Vec2 point) { pathNodeA = addPathNode(point); }
    void setupPathNodeB(Vec2 point) { pathNodeB = addPathNode(point); }
    Node* pathNodeA = nullptr;
    Node* pathNodeB = nullptr;

    /// It turns `range` above and below `start`, and begins `offset` above it with the next `reset`. Points a second.
    void setupInitialState(Vec2 start, float offset, float range, float speed, bool movingUp);
    virtual float updatePosition(float seconds);    ///< slides on; gives by how much it went down
    virtual void checkBounds();                     ///< takes it back between its two heights

    void setupChildSprites() override;
    void resetPositions() override { setPosition(initialPosition); }
    void setupInitialScale(float referenceWidth) override;
    void reset() override;

private:
    Node* addPathNode(Vec2 point);

    std::string picture;
    Sprite* slideSprite = nullptr;
    float upperTurn = 0;
    float lowerTurn = 0;
    float speed = 0;
    bool movingUp = false;
    bool startMovingUp = false;
};
