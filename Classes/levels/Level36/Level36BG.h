#pragma once

#include "actors/BrainsCommon.h"

/// The jungle clearing, and at its left the hut with the pile of brains.
class Level36BG : public Layer {
public:
    static Level36BG* create() { return make<Level36BG>(); }
    bool init() override;

    float pictureScale() const { return measure; }  ///< sizes and speeds of the level are measured by it
    Vec2 moxPosition() const;                   ///< of his feet, on the roof

    // The pile
    void addBrains();                           ///< three, in place of what is left
    int brainCount() const { return static_cast<int>(brains.size()); }
    const Node* topBrain() const { return brains.back(); }
    void removeBrain();                         ///< the top one, which must be there
    void removeAllBrains();
    void animateBrainBooster();                 ///< each glows
    void stopAnimateBrainBooster();

private:
    void addPalmTrees();
    void addDarkLeaves();
    void addLightLeaves();
    void addLeaves(const std::string& picture, float x, float anchorY, bool flipped);
    void addHut();

    float measure = 1;
    Sprite* hut = nullptr;
    std::vector<BrainsCommon*> brains;          ///< the top one last
};
