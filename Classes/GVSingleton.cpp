/*
 * Holds the list of levels with an index to the current one, and makes the sprites, labels, time
 * texts and names of goods that screens use. The constructor fills the list from the catalogue,
 * and its order decides which level follows which. Lookups by id go through levelDataWithLevelId,
 * whose null result the other methods turn into -1 or the empty record. The sprite, text and goods
 * helpers are static and need no instance state.
 */
#include "GVSingleton.h"

#include "OnlyOne.h"

#include <iterator>

namespace {

// One shared record stands for the absence of a level, so callers can read its fields without a
// null check.
constexpr GVLevelData noLevel;

}

GVSingleton* GVSingleton::getInstance()
{
    return onlyOne<GVSingleton>();
}

GVSingleton::GVSingleton()
{
    // The list keeps pointers into the catalogue, hence the reference in the loop: a copy would
    // leave them dangling.
    for (const GVLevelData& record : GVLevelData::catalogue)
        addLevelData(record);
}

// Levels

void GVSingleton::setCurrentLevelIndex(int index)
{
    const bool exists = index >= 0 && index < levelCount();
    if (!exists)
        logError("setCurrentLevelIndex is out of bounds");
    // A bad index does not keep the previous level but leaves none, so currentLevelData then
    // answers noLevel.
    current = exists ? index : -1;
}

void GVSingleton::setCurrentLevelId(int levelId)
{
    // An unknown id gives a null pointer here. The list holds no nulls, so the search runs to the
    // end and the current level becomes -1.
    const auto found = std::find(levels.begin(), levels.end(), levelDataWithLevelId(levelId));
    if (found == levels.end())
        logError("Couldn't find level ID in setCurrentLevelId: %d", levelId);
    current = found == levels.end() ? -1 : static_cast<int>(found - levels.begin());
}

const GVLevelData* GVSingleton::currentLevelData() const
{
    return current < 0 ? &noLevel : levels[current];
}

const GVLevelData& GVSingleton::levelOrNone(int levelId) const
{
    const GVLevelData* level = levelDataWithLevelId(levelId);
    return level ? *level : noLevel;
}

const GVLevelData* GVSingleton::levelDataWithLevelId(int levelId) const
{
    const auto found = std::find_if(levels.begin(), levels.end(), [=](const auto* level) { return level->levelId == levelId; });
    return found == levels.end() ? nullptr : *found;
}

// An unknown id and the last level both give -1. With ids 10, 20 and 30 in the list, 20 gives 30
// and 30 gives -1.
int GVSingleton::nextLevelId(int levelId) const
{
    const auto found = std::find(levels.begin(), levels.end(), levelDataWithLevelId(levelId));
    const bool hasNext = found != levels.end() && std::next(found) != levels.end();
    return hasNext ? (*std::next(found))->levelId : -1;
}

// Sprites and labels

Sprite* GVSingleton::createSpriteWithImageName(const std::string& name)
{
    Sprite* sprite = createCenteredSprite(name);
    sprite->setAnchor(0, 0);
    return sprite;
}

Sprite* GVSingleton::createCenteredSprite(const std::string& name)
{
    // The picture file wins over a sheet frame of the same name.
    if (Sprite* sprite = Sprite::create(name))
        return sprite;
    if (Sprite* sprite = Sprite::createWithFrame(name))
        return sprite;
    // Whoever asked goes on to place it and to divide by its size.
    files().noteMissing(name);
    // The square has a size of its own, 64 by 64, so a division by its width or height stays
    // defined.
    Sprite* square = Sprite::create();
    square->setPart({0, 0, 64, 64});
    square->setColor({255, 0, 255});
    return square;
}

Label* GVSingleton::createAppLabel(const std::string& text, float size)
{
    Label* label = Label::create(text, "StartlingFont.ttf", size);
    label->setAnchor(0, 0);
    label->setAlignment(Align::center);
    label->setShrinks(true);
    return label;
}

void GVSingleton::setBackgroundForNodeWithFileNameAndImageName(Node* node, const std::string& fileName, const std::string& imageName)
{
    const std::string sheet = fileName + "_iPhone";
    // The sheet has to be registered before createWithFrame can find the image in it.
    sheets().add(sheet + ".plist");
    SpriteBatch* batch = SpriteBatch::create(sheet + ".pvr.ccz");
    Sprite* background = Sprite::createWithFrame(imageName);
    if (!batch || !background)
        return;
    const Size window = stage().windowSize();
    logLine("Screen Frame %f %f", window.width, window.height);
    logLine("Image Frame %f %f", background->size().width, background->size().height);
    background->setAnchor(0, 0);
    // Only the height is fitted and the width follows in proportion: an image 640 high in a window
    // 320 high gets scale 0.5, whatever its width.
    background->setScale(window.height / background->size().height);
    batch->add(background);
    node->add(batch);
}

// Times

namespace {

std::string timeText(std::initializer_list<int> fields)
{
    // The text is still empty only at the first field, which therefore gets no separator. Fields
    // 1, 5 and 42 give "01 : 05 : 42".
    std::string text;
    for (const int field : fields)
        text += (text.empty() ? "" : " : ") + std::string(field <= 9 ? "0" : "") + std::to_string(field);
    return text;
}

}

// The argument is in seconds, with a fraction, despite the name. 75.5 splits into 1 minute, 15
// seconds and 50 hundredths; each part is cut off, not rounded.
std::string GVSingleton::getTimeStringFromMilliSeconds(float time)
{
    const int minutes = static_cast<int>(time / 60);
    const int seconds = static_cast<int>(time) % 60;
    const int hundredths = static_cast<int>((time - seconds - minutes * 60) * 100);
    return timeText({minutes, seconds, hundredths});
}

std::string GVSingleton::getTimeStringFromSeconds(int seconds)
{
    // 3725 gives 1 hour, then 125 left over as 2 minutes and 5 seconds: "01 : 02 : 05". Hours are
    // not wrapped into days.
    return timeText({seconds / 3600, seconds % 3600 / 60, seconds % 60});
}

// Goods

namespace {

struct Good { const char* title; const char* icon; };

constexpr Good lockedSlot = {"", "IconBoosterLocked.png"};
// The numeric value of the booster type is the index, so the rows must keep the order of the enum.
constexpr Good boosters[] = {
    lockedSlot,
    {"Respawn", "IconBoosterRespawn.png"},
    {"Rocket", "IconBoosterRocket.png"},
    {"Shield", "IconBoosterShield.png"},
    {"Potion", "IconBoosterPotion.png"},
    {"Hint", "IconBoosterHint.png"},
    {"Skip", "IconBoosterSkip.png"},
    {"Slow-Mo", "IconBoosterSlowMo.png"},
};

constexpr Good nothing = {"", ""};
// Indexed by the treasure type in the same way.
constexpr Good treasures[] = {
    nothing,
    {"Live", "IconLive.png"},
    {"Coin", "IconCoin.png"},
    {"Brain", "IconBrain.png"},
};

const Good& goodFor(GVBoosterType type)
{
    // A type outside the table falls back to the locked slot, so the icon name is never null.
    return type >= 0 && type < static_cast<int>(std::size(boosters)) ? boosters[type] : lockedSlot;
}

const Good& goodFor(GVTreasureType type)
{
    return type >= 0 && type < static_cast<int>(std::size(treasures)) ? treasures[type] : nothing;
}

}

std::string GVSingleton::getImageNameForBoosterType(GVBoosterType type)
{
    return goodFor(type).icon;
}

std::string GVSingleton::getTitleForBoosterType(GVBoosterType type)
{
    return goodFor(type).title;
}

std::string GVSingleton::getImageNameForTreasureType(GVTreasureType type)
{
    return goodFor(type).icon;
}

std::string GVSingleton::getTitleForTreasurerType(GVTreasureType type)
{
    return goodFor(type).title;
}

int GVSingleton::getRandomIntegerBetween(int low, int high)
{
    if (high <= low)
        return low;
    // Counted in 64 bits because the span of two ints can exceed an int. From 3 to 5 the count is
    // 3, so a random 7 leaves remainder 1 and gives 4.
    const int64_t count = int64_t{high} - low + 1;
    return static_cast<int>(low + randomNumber() % count);
}
