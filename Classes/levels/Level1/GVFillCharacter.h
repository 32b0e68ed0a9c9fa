#pragma once

#include "Game.h"

enum class CharacterBodyParts { brains, hands, hat, head, legs, tShirt, closedEyes };

/// What the silhouette and the scene around it have in common.
namespace silhouette {

bool isClassicLayout();                         ///< three windows have a picture and places of their own
float pictureScale();                           ///< of items and parts

}

/// The empty outline of Mox, on which his parts appear one by one.
class GVFillCharacter : public Sprite {
public:
    static constexpr int allParts = 7;          ///< each hand is one

    static GVFillCharacter* createWithRect(const Rect& rect);

    Vec2 getMoxEmptyBodyPosition() const { return outline->position(); }
    void enableBodyPartByType(CharacterBodyParts part);
    bool checkIfAllBodyPartsCollected();        ///< the outline then fades

    int collectedPartsCount = 0;                ///< on their way, or here

private:
    void addFillBatchNode();
    void createMox();

    Node* fillBatchNode = nullptr;
    Sprite* outline = nullptr;
    Sprite* closedEyes = nullptr;               ///< on the head
};
