#pragma once

#include "CustomSprites/GVInfoCard.h"

/// The lives shop's card for one social network. A post from its upper row gives a life, once a day; one from its lower
/// row a life and room for it, once and for all. What a post has earned is stored at once.
class GVShareCard : public GVInfoCard {
public:
    enum Network { facebook, twitter };
    static GVShareCard* create(const Rect& rect, Network network);

    void show() override;                       ///< the rows, as stored
    void refresh(bool areLivesFull);            ///< in each frame: the clock and the upper row
    /// Asks for a post, or turns the card over. False when nothing is hit.
    bool tap(const Touch& touch);

    /// Hears the answers to posts, and calls `earned` after each that has earned something.
    void listen(std::function<void()> earned);
    void stopListening() { notifications().forget(this); }
    /// True once for a post from the lower row. Whoever asks credits it.
    bool takeCapacityReward();

    void initialize() override;

    Sprite* dailyButton = nullptr;
    Sprite* capacityButton = nullptr;
    Sprite* fullBar = nullptr;                  ///< in place of the daily button

private:
    enum Kind { dailyKind = 1, capacityKind };
    struct Texts;
    const Texts& texts() const;
    Sprite* addShareButton(int row, const char* icon, float iconShare);
    void share(Kind kind);
    // False when a post earns nothing
    bool earnLife();
    bool earnCapacity();
    void showRows();
    void showInfo(bool visible) override;

    Network network = facebook;
    bool areLivesFull = false;
    Sprite* timerButton = nullptr;
    Label* timerLabel = nullptr;
    Sprite* claimedButton = nullptr;
};
