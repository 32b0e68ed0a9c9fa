#pragma once

#include "CustomSprites/GVSpriteContainerView.h"

/// An icon for each life that the player can have, lit for those that he has. A lost life swells and bursts, a gained
/// one comes with a glow.
class GVLivesRow : public GVSpriteContainerView {
public:
    static GVLivesRow* create(const Rect& rect);

    void refreshNumberOfLives();                ///< also greets a life that was gained meanwhile
    void playLostLifeAnimation();               ///< on the life that went last
    void stopAnimations();

    bool newLifeJumps = false;                  ///< with its glow; else it fades in

    void initialize() override;

private:
    void playAnimation(Node* icon);
    void resetLifePosition();

    std::vector<Sprite*> lifeIcons;             ///< left to right
};
