// What a won run pays, and what it leaves in the records.

#include "CustomSprites/GVGameWinScreen.h"

#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

constexpr int fullTimeCoins = 40;
constexpr int slowTimeCoins = 20;
constexpr int coinsPerBrain = 20;

/// All coins up to the best possible time, fewer and fewer up to twice that, and a consolation beyond.
int coinsForTime(int elapsedSeconds, float bestPossibleTime)
{
    // Dividing floats by a best time of 0 gives infinity or, for 0/0, NaN instead of a trap. The
    // absolute value lets a negative elapsed time count by its size.
    const float ratio = std::abs(static_cast<float>(elapsedSeconds) / bestPossibleTime);
    // Negated on purpose: NaN fails `ratio < 2` too, so it takes this way out and does not reach
    // the cast to int below, which would be undefined for it.
    if (!(ratio < 2))
        return slowTimeCoins;
    // For a best time of 60 s, 60 s pays 40 coins, 90 s pays 40 * 0.5 = 20 and 105 s pays 10. A
    // run of 30 s would come to 60 and is cut to 40.
    return std::clamp(static_cast<int>(fullTimeCoins * (2.0 - ratio)), 0, fullTimeCoins);
}

}

void GVGameWinScreen::updateScreenWithInfo(int elapsedSeconds, int brains, int coinOverride, int level, float bestPossibleTime)
{
    // Both figures are set before the paying methods run, since those read the members and get
    // only the rest as arguments.
    levelId = level;
    brainsFound = brains;
    stopCount();
    // The pointer is emptied along with the removal, so a run without gains leaves it null and not
    // pointing at the board of the call before.
    if (rewardBoard)
        std::exchange(rewardBoard, nullptr)->removeFromParent();
    // Reading the flag also clears it, so it holds for one call and the next figures are paid as
    // an ordinary level's again.
    if (std::exchange(isBonusReward, false))
        updateCoinTotalBonusLevel(elapsedSeconds);
    else
        updateCoinTotal(elapsedSeconds, coinOverride, bestPossibleTime);
}

// Pays only the difference to the stored records. With 20 coins for the time and 2 brains the
// score is 20 + 2 * 20 = 60; if 40 coins and 1 brain are stored, 20 coins and 1 brain are added. A
// worse run gives a negative difference, which becomes 0.
void GVGameWinScreen::updateCoinTotal(int elapsedSeconds, int coinOverride, float bestPossibleTime)
{
    const int timeCoins = coinOverride != 0 ? coinOverride : coinsForTime(elapsedSeconds, bestPossibleTime);
    score = timeCoins + coinsPerBrain * brainsFound;

    const int storedCoins = GVStorage::getNumCoinsForLevel(levelId);
    const int storedBrains = GVStorage::getNumBrainsForLevel(levelId);
    const int newCoins = std::max(0, score - storedCoins);
    const int newBrains = std::max(0, brainsFound - storedBrains);
    if (newCoins > 0) {
        logLine("Coins Gained: %d, Current Coins Count: %d", score, storedCoins);
        GVStorage::incrementCoinCount(newCoins);
    }
    if (newBrains > 0) {
        logLine("Brains Gained: %d, Current Brains Count: %d", brainsFound, storedBrains);
        GVStorage::incrementBrainCount(newBrains);
    }
    if (newCoins > 0 || newBrains > 0)
        addRewardBoard(newCoins, newBrains);
    // Has to follow the reads and payments above: once the records hold this run's figures, the
    // differences would come out as 0.
    storeRecords(elapsedSeconds, score);
    playScoreAnimation();
}

// Adds the full number of brains without comparing it with the record, and hands 0 coins to the
// records. No reward board is built on this path.
void GVGameWinScreen::updateCoinTotalBonusLevel(int elapsedSeconds)
{
    score = brainsFound;
    scoreLabel->setText(std::to_string(score));
    GVStorage::incrementBrainCount(brainsFound);
    storeRecords(elapsedSeconds, 0);
}

void GVGameWinScreen::storeRecords(int elapsedSeconds, int coins)
{
    if (!GVSingleton::getInstance()->levelDataWithLevelId(levelId))
        return;
    // The map lets new brains pop up on the level's button.
    if (brainsFound > GVStorage::getNumBrainsForLevel(levelId))
        GVStorage::setRecentCollectedBrainsLevel(levelId, true);
    // The comparison above has to come before the brain record is updated, or the run's brains
    // would no longer exceed it and the level would not be marked.
    GVStorage::updateNewTimeForLevel(elapsedSeconds, levelId);
    GVStorage::updateNumBrainsForLevel(brainsFound, levelId);
    GVStorage::updateNewCoinsForLevel(coins, levelId);
}

/// Stands at the right edge, a quarter of it outside, and more on tablets. Only what has been gained has a row.
void GVGameWinScreen::addRewardBoard(int newCoins, int newBrains)
{
    rewardBoard = GVSingleton::createSpriteWithImageName("ImageRewardBoard.png");
    const auto [width, height] = rewardBoard->size();
    rewardBoard->setScale(0.8f * size().height / height);
    const bool isTablet = size() == Size{1024, 768} || size() == Size{2048, 1536};
    // Uses the scaled bounding box, so the scale must be set first. The tablet share of 0.57
    // leaves 43% of the board's width beyond the edge.
    rewardBoard->setX(size().width - (isTablet ? 0.57f : 0.75f) * rewardBoard->boundingBox().width);
    add(rewardBoard);

    const float rowHeight = 0.09f * height;
    const auto addText = [&, width = width, height = height](const std::string& text, float y, float fontShare, float widthShare) {
        Label* label = createLabel(text, fontShare * height, goldColor);
        label->setAnchor(0, 0.5f);
        label->setBox(widthShare * width, rowHeight);
        label->setY(y);
        rewardBoard->add(label);
        return label;
    };
    // From here y walks down in the board's own unscaled space. For a height of 1000 the rows are
    // 90 high: the heading is at 950, "Reward" at 860 and the first gain at 747.5. The heading
    // keeps its line even when hidden.
    float y = 0.95f * height;
    addText("New Record", y, 0.08f, 0.5f)->setVisible(newCoins > 0);
    y -= rowHeight;
    addText("Reward", y, 0.08f, 0.5f);
    y -= 1.25f * rowHeight;

    const auto textWidth = [&, height = height](const std::string& text) { return createLabel(text, 0.068f * height, goldColor)->size().width; };
    const auto addRow = [&](int gain, Sprite* icon) {
        if (gain <= 0)
            return;
        const std::string number = std::to_string(gain);
        const std::string text = "     " + number;
        const float row = addText(text, y, 0.068f, 0.45f)->size().width;
        // A long number begins further to the left.
        const float numberX = (row + textWidth(text)) / 2 - textWidth(number);
        icon->setScale(rowHeight / icon->size().height);
        icon->setPosition(std::min(0.3f * row, numberX - icon->boundingBox().width), y - 0.6f * rowHeight);
        rewardBoard->add(icon);
        y -= rowHeight;
    };
    addRow(newCoins, GVSingleton::createSpriteCoin());
    addRow(newBrains, GVSingleton::createSpriteBrain());
}

std::string GVGameWinScreen::generateSocialMessage() const
{
    constexpr const char* cheers[][2] = {{"Hurrah!", "Hurray!"}, {"Yay!", "Woot!"}, {"Yippee!", "Rah-rah!"}};
    // Up to 30 points take the first pair of cheers, 31 to 75 the second and more the third; the
    // random bit picks one of the two.
    const int joy = score <= 30 ? 0 : score <= 75 ? 1 : 2;
    return std::string(cheers[joy][randomNumber() & 1]) + " Crushed " + GVSingleton::getInstance()->currentLevelData()->getLevelName()
        + ", got " + std::to_string(score) + " points. Can you beat it? Play Now! #Grubwick";
}
