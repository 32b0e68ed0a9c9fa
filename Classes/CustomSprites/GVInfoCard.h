#pragma once

#include "CustomSprites/GVCustomSprite.h"

/// A dark card with a picture over two rows. The info button in its corner turns it over to a text.
class GVInfoCard : public GVCustomSprite {
public:
    bool touchedInfoButton(const Touch& touch) const;   ///< it takes touches in twice its size
    Vec2 getInfoButtonPosition() const { return pointToWorld(infoButton->position()); }
    Rect getInfoButtonSize() const { return infoButton->boundingBox(); }
    /// Says in place of a row that the player has all his lives.
    Sprite* addFullBar(int row);

protected:
    void placeCard(const Rect& rect);
    Rect pictureBox() const;
    Vec2 rowPlace(int row) const;               ///< 0 is the upper one
    Sprite* createRow(const std::string& picture, int row) const;
    /// A row that only tells something, in a box that is given in shares of it.
    Sprite* addNote(int row, const char* text, const Rect& box);
    Label* addText(const std::string& text, float y);
    void addInfo(const std::string& text);

    void turnOver();                            ///< takes 0.15 s
    bool isTurning() const { return turning; }
    bool isInfoVisible() const { return infoLabel->isVisible(); }
    virtual void showInfo(bool visible) { infoLabel->setVisible(visible); }     ///< or the rows
    void onExit() override;

private:
    void endTurn();
    void standBy(Vec2 anchor);                  ///< without moving the card

    Sprite* infoButton = nullptr;
    Label* infoLabel = nullptr;
    bool turning = false;
};
