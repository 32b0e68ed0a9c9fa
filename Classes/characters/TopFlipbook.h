#pragma once

#include "characters/Grubwick.h"

/// Mox from above as one sprite that changes its picture. Under it lie the same pictures for the shield and the potion,
/// which follow the walk unseen.
class TopFlipbook : public Grubwick {
public:
    virtual void animateWalk();
    virtual bool isAnimateWalk() const;
    virtual void stopAnimateWalk();
    virtual void animateIdle();
    virtual void stopAnimateIdle();

    using Grubwick::animateShield;
    virtual void animateShield(float seconds) { (void)seconds; animateShield(); }
    using Grubwick::animatePotion;
    virtual void animatePotion() { addMoxBackgroundGlow(); }
    void stopAnimatePotion() override { stopAnimateShield(); }
    void animateFlashing() override;            ///< until it is stopped

    Sprite* getHeadSprite() const { return headSprite; }    ///< its box is the one that counts
    void setOrigin(Vec2 place) { initialPosition = place; } ///< `reset` puts him there

    void setupChildSprites() override;
    void resetPositions() override;
    void setupInitialScale(float referenceWidth) override;

protected:
    /// In what the flipbooks differ.
    struct Book {
        int glowTag;
        std::vector<std::string> walk;
        float secondsPerFrame;
        double width;                           ///< share of the reference width
    };
    explicit TopFlipbook(const Book& book);

    const Book book;
    Sprite* headSprite = nullptr;

private:
    Sprite* addOverlay(const std::string& picture, int z);

    Sprite* shieldSprite = nullptr;
    Sprite* potionSprite = nullptr;
};
