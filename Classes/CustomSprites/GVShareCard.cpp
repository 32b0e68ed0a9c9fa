/*
 * Draws and runs one network's share card, with a daily row above and a one-time row below.
 * `initialize` builds the pictures of both rows once; from then on `showRows` alone decides which
 * are visible, from the stored flags, the turned side and `areLivesFull`. A tap only sends a post.
 * The reward comes later, when the notification that `listen` observes reports success, so a card
 * that doesn't listen credits nothing. `refresh` ends the daily wait, and `takeCapacityReward`
 * hands the lower row's reward to its caller.
 */
#include "CustomSprites/GVShareCard.h"

#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"
#include "GVSocialManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

// In seconds, as is the elapsed time in `refresh`: 24 * 60 * 60.
constexpr double timerDuration = 86400;
constexpr Color priceColor{88, 102, 32};

}

/// What differs from network to network.
struct GVShareCard::Texts {
    const char* name;
    const char* shortName;
    const char* logo;
    const char* info;
    const char* answer;                         ///< the notification; the lower row's ends in "_Capacity"
    // Stored keys
    const char* dailyShared;
    const char* shareTime;
    const char* capacityShared;
    const char* rewardPending;
};

// The rows stand in the order of `Network`, since the enum value is the index: facebook is 0,
// twitter 1. A new network needs its row at the matching place. The last four texts of a row are
// keys of stored settings, so renaming one makes the card forget what players have already shared
// or are still owed.
const GVShareCard::Texts& GVShareCard::texts() const
{
    static constexpr Texts all[] = {
        {"Facebook", "FB", "btn_facebook.png", "Earn Lives by sharing on Facebook", "Facebook_Post",
         "hasSharedOnFBTop", "prevTimeFBShare", "hasSharedOnFBBottom", "rewardPendingFBBottom"},
        {"Twitter", "TW", "btn_twitter.png", "Earn Lives by sharing on Twitter", "Twitter_Post",
         "hasSharedOnTWTop", "prevTimeTWShare", "hasSharedOnTWBottom", "rewardPendingTWBottom"},
    };
    return all[network];
}

GVShareCard* GVShareCard::create(const Rect& rect, Network network)
{
    auto* card = make<GVShareCard>();
    if (!card)
        return nullptr;
    // Set before `initialize`, which picks the logo and the info text through `texts()`. Set
    // later, a Twitter card would be built with Facebook's pictures, the default.
    card->network = network;
    card->placeCard(rect);
    card->initialize();
    return card;
}

// Layout

void GVShareCard::initialize()
{
    const Rect box = pictureBox();
    Sprite* logo = GVSingleton::createSpriteWithImageName(texts().logo);
    logo->setScale(box.width / logo->size().width, box.height / logo->size().height);
    logo->setPosition(box.origin());
    add(logo);
    addInfo(texts().info);

    // Pictures that share a row lie in the same place, and `showRows` lets at most one of them be
    // seen. The upper row has three, the lower two.
    dailyButton = addShareButton(0, "IconLive.png", 1);
    timerButton = addNote(0, "", {0.05f, 0.14f, 0.9f, 0.72f});
    fullBar = addFullBar(0);
    capacityButton = addShareButton(1, "IconLivesWithPlus.png", 1.3f);
    claimedButton = addNote(1, "Claimed", {0.025f, 0.1f, 0.95f, 0.8f});
    // `refresh` writes the remaining time here. The cast is unchecked, so the note's first child
    // has to stay its label.
    timerLabel = static_cast<Label*>(timerButton->children().front());
}

/// "1", what it is, "free".
Sprite* GVShareCard::addShareButton(int row, const char* iconName, float iconShare)
{
    Sprite* button = createRow("BackgroundIAPButton_2.png", row);
    add(button);
    const auto [width, height] = button->size();
    const float iconSide = 0.15f * width;
    const auto addText = [&, height = height](const char* text, float x, float textWidth) {
        Label* label = GVSingleton::createAppLabel(text, 0.35f * height);
        label->setColor(priceColor);
        label->setBox(textWidth, 0);
        label->setPosition(x, (height - label->size().height) / 2);
        button->add(label);
    };
    // Centres the "1", the icon and "free" as one group. With a button 200 wide the icon side is
    // 30 and the texts take 20 and 60, so the group starts at (200 - 30 - 80) / 2 = 45 and the
    // icon at 65.
    float x = (width - iconSide - 0.4f * width) / 2;
    addText("1", x, 0.1f * width);
    x += 0.1f * width;

    Sprite* icon = GVSingleton::createSpriteWithImageName(iconName);
    icon->setScale(iconShare * iconSide / icon->size().width);
    icon->setPosition(x, (height - iconSide) / 2);
    button->add(icon);
    // An icon drawn larger than its side needs more room after it: with a side of 30 the next text
    // starts 33 further on for a share of 1.3, and 27 for a share of 1.
    x += (iconShare > 1 ? 1.1f : 0.9f) * iconSide;
    addText("free ", x, 0.3f * width);
    return button;
}

// The rows

void GVShareCard::show()
{
    // The card comes up with its front side and as if lives weren't full; the owner's next
    // `refresh` corrects the latter.
    GVCustomSprite::show();
    showInfo(false);
    refresh(false);
}

// Ends the daily wait once more than a day has passed since the stored time, and otherwise updates
// the clock: after 86000 s it shows the remaining 400. The wait rests on stored wall time, so it
// also runs while the game is closed.
void GVShareCard::refresh(bool areFull)
{
    areLivesFull = areFull;
    if (settings().boolean(texts().dailyShared)) {
        const double elapsed = static_cast<double>(wallTime()) / 1e6 - settings().real(texts().shareTime);
        if (elapsed > timerDuration) {
            // Clearing the flag happens once per wait, so the flush doesn't recur in each frame.
            settings().set(texts().dailyShared, false);
            settings().flush();
        } else {
            timerLabel->setText(GVSingleton::getTimeStringFromSecondsModified(static_cast<int>(timerDuration - elapsed)));
        }
    }
    showRows();
}

// On the front the upper row shows exactly one picture: the clock if today's post is done, else
// the full bar if lives are full, else the button. The clock therefore wins when both hold. The
// lower row shows its button until the stored flag is set, then "Claimed". On the info side all
// five are hidden, which also keeps `tap` from hitting the buttons.
void GVShareCard::showRows()
{
    const bool isFront = !isInfoVisible();
    const bool isDailyShared = settings().boolean(texts().dailyShared);
    const bool isCapacityShared = settings().boolean(texts().capacityShared);
    timerButton->setVisible(isFront && isDailyShared);
    dailyButton->setVisible(isFront && !isDailyShared && !areLivesFull);
    fullBar->setVisible(isFront && !isDailyShared && areLivesFull);
    capacityButton->setVisible(isFront && !isCapacityShared);
    claimedButton->setVisible(isFront && isCapacityShared);
}

// The base goes first, because `showRows` asks `isInfoVisible` which side is up.
void GVShareCard::showInfo(bool visible)
{
    GVInfoCard::showInfo(visible);
    showRows();
}

// Posts

bool GVShareCard::tap(const Touch& touch)
{
    const Vec2 point = pointFromWorld(touch.location);
    const auto isHit = [&](const Sprite* button) { return button->isVisible() && button->boundingBox().contains(point); };
    // No tap counts in mid-turn, when the visible side is about to change.
    if (isTurning())
        return false;
    // Visibility is part of the hit test: a hidden button keeps its box, and the clock or the full
    // bar in its place must not send a post.
    if (isHit(dailyButton)) {
        share(dailyKind);
    } else if (isHit(capacityButton)) {
        share(capacityKind);
    } else if (touchedInfoButton(touch)) {
        logLine("%s Info button %s label is clicked!!!!!!!!", texts().shortName, isInfoVisible() ? "with" : "without");
        turnOver();
    } else {
        return false;
    }
    return true;
}

// Passes the kind on to the social manager along with the text and picture. Nothing is stored or
// credited here.
void GVShareCard::share(Kind kind)
{
    struct Post { const char* row; const char* message; const char* image; };
    static constexpr Post posts[] = {
        {"top", "Play Now! Help Mox in his quest to find his lost love. Play over 200 unique levels #GVT #Grubwick", "ImageThumbLevel31.jpg"},
        {"bottom", "Earned extra muscle to help Mox in this quest. Play Now! #GVT #Grubwick", "ImageThumbLevel32.jpg"},
    };
    // Kinds count from 1, the table from 0: `dailyKind` gives posts[0], `capacityKind` posts[1].
    const Post& post = posts[kind - dailyKind];
    logLine("%s %s button clicked!", texts().name, post.row);
    if (network == facebook)
        GVSocialManager::getInstance()->FBButtonClicked(post.message, kind, post.image, 0);
    else
        GVSocialManager::getInstance()->TwitterButtonClicked(post.message, kind, post.image);
}

// Observes two notifications, for example "Twitter_Post" for the upper row and
// "Twitter_Post_Capacity" for the lower. The inner lambda holds its own copies of `earn` and
// `earned`, since it runs long after this call has returned.
void GVShareCard::listen(std::function<void()> earned)
{
    const auto hear = [&](const std::string& answer, bool (GVShareCard::*earn)()) {
        notifications().observe(this, answer, [=, this](const Details& details) {
            // The order matters: the earning method runs only after a reported success, and its
            // false ends the matter before anything is flushed or announced.
            if (number(details, "has_shared") != 1 || !(this->*earn)())
                return;
            // Written out before `earned` runs, so the flags are already stored when the caller
            // reacts.
            settings().flush();
            showRows();
            earned();
        });
    };
    hear(texts().answer, &GVShareCard::earnLife);
    hear(std::string(texts().answer) + "_Capacity", &GVShareCard::earnCapacity);
}

bool GVShareCard::earnLife()
{
    // Asked before the flag is set: an answer that arrives while the wait is running leaves the
    // start of the wait as it was.
    if (!settings().boolean(texts().dailyShared))
        settings().set(texts().shareTime, GVStorage::currentTime());
    settings().set(texts().dailyShared, true);
    LifeManager::getInstance()->incrementLife(1);
    return true;
}

// Grants no life or room itself, but leaves `rewardPending` set for `takeCapacityReward`. As that
// mark is stored, the reward outlasts a restart between the post and its crediting.
bool GVShareCard::earnCapacity()
{
    if (settings().boolean(texts().capacityShared))
        return false;                           // a second post, sent before the first was answered
    if (network == twitter)
        GVSingleton::getInstance()->lifeGained = false;
    settings().set(texts().capacityShared, true);
    settings().set(texts().rewardPending, true);
    return true;
}

// Reading clears the mark, so a second call returns false. It doesn't flush: the caller has to do
// so after crediting.
bool GVShareCard::takeCapacityReward()
{
    const bool isPending = settings().boolean(texts().rewardPending);
    if (isPending)
        settings().set(texts().rewardPending, false);       // stored together with the reward
    return isPending;
}
