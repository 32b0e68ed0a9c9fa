#pragma once

#include "actors/BrainsCommon.h"

/// The shaft with its spikes, birds and brains, and the platform at its foot. The level moves it step by step.
class Level83BG : public Layer {
public:
    static constexpr int laneRows = 23;

    /// A bird's way across the window and back, without end.
    struct Crossing {
        float x = 0;
        float speed = 0;                        ///< points a step, to the left if negative

        void advance();
        void retime(float seconds);             ///< for the rest of this crossing
    };
    struct Bird { Node* node; int side; Crossing crossing; };

    static Level83BG* create() { return make<Level83BG>(); }
    bool init() override;

    void resetPosition();
    void moveBackground(float way) { setY(std::min(position().y + way, 0.0f)); }
    bool hasReachedEnd() const { return position().y >= 0; }
    void moveBirds();
    void updateBirdMovement(float seconds);

    // `mox` is a child of the shaft's parent.
    bool checkSpikeCollision(Node* mox) const;
    bool checkBirdCollision(Node* mox) const;
    int checkBrainCollision(const Node* mox);   ///< hides those that he touches, and gives their number
    int rowsAbove(const Node* mox) const;
    int checkHint(const Node* mox) const;       ///< away from the next row's nearest spike: -1 left, 1 right; 0 without one

    float level83BgScale = 1;
    float landingHeight = 0;
    std::vector<Sprite*> spikes;
    std::vector<Bird> birds;
    std::vector<BrainsCommon*> brains;

private:
    void addBirds();
    void addBrain(Vec2 place);
    bool touches(Node* enemy, Node* mox) const;

    float tileHeight = 0;
};
