/*
 * Builds one picture of the hunt, either the correct one or the one to search, from a table of
 * scenery and a set of items laid over it. items[] ties the parts together: addAllItems() fills it
 * by difference, getDiffPosition() reads places from it, animateItem() plays a find and
 * setDiffPosition() takes one back. Sizes hang on bgScale, which addBg() measures from the first
 * row of the table, so the scenery has to come before the items. A shield or potion adds its look
 * around Mox's back and hat.
 */
#include "levels/Level41/Level41BG.h"

#include "GVLevel.h"
#include "actors/BirdFriend.h"
#include "actors/BoosterLooks.h"
#include "actors/GiraffeFriend.h"
#include "actors/MosquitoFriend.h"
#include "actors/SnakeMonster.h"
#include "actors/SpiderFriend.h"

namespace {

constexpr int lightTag = 1024, redGuyTag = 1033, bigFlowerTag = 1035, mosquitoBodyTag = 1;

// byHeight scales both axes by the window's height and the row's own scale. stretched does the
// same but then fits the width separately, and windowWide takes both axes from the width and
// ignores the row's scale.
enum Fit { byHeight, stretched, windowWide };
enum Form { both, correctOnly, playOnly };
constexpr Vec2 middle{0.5f, 0.5f};

/// Places are in shares of the window. The first one is the measure of all.
constexpr struct { const char* picture; Vec2 anchor, place; Fit fit; float scale; int z; Form form = both; int tag = Node::noTag; } scenery[] = {
    {"Level41-bgColor.png",          middle,    {0.5f, 0.5f},   stretched,  1,    1},
    {"Level41-centerBlackTree.png",  middle,    {0.5f, 0.5f},   byHeight,   1,    1},
    {"Level41_bg_header.png",        {0.5f, 1}, {0.5f, 1},      windowWide, 1,    1},
    {"Level41_bg_leftTreeRoot.png",  middle,    {0.22f, 0.65f}, byHeight,   1,    1},
    {"Level41_bg_rightTreeRoot.png", middle,    {0.83f, 0.7f},  byHeight,   1,    1},
    {"Level41_bg_leftTree.png",      {0, 0.5f}, {-0.03f, 0.7f}, byHeight,   1,    1},
    {"Level41_bg_treeBall1.png",     middle,    {0.1f, 0.7f},   byHeight,   1,    4},
    {"Level41_bg_treeRight.png",     {1, 0.5f}, {1.05f, 0.72f}, byHeight,   1,    1},
    {"Level41-footer.png",           middle,    {0.5f, 0.5f},   stretched,  1,    1},
    {"Level41_bg_smartLeaves.png",   middle,    {0.5f, 0.25f},  byHeight,   1,    1},
    {"Level41-centerTree.png",       middle,    {0.5f, 0.49f},  stretched,  1,    10},
    {"Level41_bg_string1.png",       {0.5f, 0}, {0.62f, 0.72f}, byHeight,   1,    1},
    {"Level41_bg_rightLeaves.png",   {1, 0},    {1.03f, -0.1f}, byHeight,   0.8f, 6},
    {"Level41_bg_blueGuys.png",      middle,    {0.25f, 0.4f},  byHeight,   1.1f, 10, correctOnly},
    {"Level41_bg_blueGuys1.png",     middle,    {0.27f, 0.4f},  byHeight,   1.1f, 10, playOnly},
    {"Level41_bg_bigFlower.png",     {0, 0},    {-0.01f, 0},    byHeight,   1,    11, both, bigFlowerTag},
    {"Level41_bg_leftBoot.png",      middle,    {0.38f, 0.35f}, byHeight,   1,    11},
    {"Level41_bg_rightBoot.png",     middle,    {0.65f, 0.33f}, byHeight,   1,    11},
    {"Level41-flower.png",           middle,    {0.37f, 0.5f},  byHeight,   0.7f, 15},
    {"Level41-upperLeaves.png",      {0.5f, 1}, {0.5f, 1.15f},  windowWide, 1,    15},
    {"Level41_bg_treeBall.png",      {0, 0.5f}, {0, 0.6f},      byHeight,   1,    15},
};

}

bool Level41BG::init(bool isCorrect)
{
    const Size window = stage().windowSize();
    // Clipping to one window hides what stands beyond the edge, such as the giraffe at 1.2 widths,
    // which would otherwise show up in the neighbouring picture during a slide.
    if (!ClipNode::init(ColorLayer::create(black, 255, window)))
        return false;
    setSize(window);
    // Must be set before addAllItems(), which chooses nearly every look by it.
    isCorrectImage = isCorrect;
    sheets().add("Level41-Background.plist");
    addAllItems();
    return true;
}

// Building it

void Level41BG::addAllItems()
{
    const bool correct = isCorrectImage;
    // From here until they are set below, items, back and the two white parts point to nodes that
    // have left the picture. addBg() also counts on an empty picture to know its first row.
    removeChildren();
    // A potion's timer from the last run would otherwise make the new white parts blink.
    cancelTimers();
    addBg();

    items[eyes] = addItem(correct ? "Level41_redeyes.png" : "Level41-eyes.png", at(0.1f, 0.5f), 1.2f);
    // The blue guy, like the flower further down, exists only in the picture to search. Their
    // entries in items must not be used in the correct one.
    if (!correct) {
        items[blueGuy] = addItem("Level41-blueGuy.png", at(0.21f, 0.32f), 0.9f);
        GVLevel::addPicture(items[blueGuy], "Level41-blueGuyLight.png", 1, {}, 1, {0, 0})->setTag(lightTag);
    }
    addActor(bird, BirdFriend::create(correct ? BirdFriend::plain : BirdFriend::second), at(0.67f, 0.77f), 0.55f);
    addActor(mosquito, MosquitoFriend::create(correct ? MosquitoFriend::first : MosquitoFriend::plain), at(0.95f, 0.8f), 0.9f);
    addMoxHat();
    items[leaf] = addItem("Level41-leave.png", at(0.8f, 0.1f), 1);
    if (correct)
        addRedGuy(at(0.81f, 0.22f));
    // In the picture to search the giraffe waits outside the right edge; a find brings it in by
    // 0.25 widths, to 0.95.
    addActor(giraffe, GiraffeFriend::create(GiraffeFriend::plain), at(correct ? 0.935f : 1.2f, 0.4f), 1);
    items[giraffe]->setRotation(correct ? -45 : -30);

    SpiderFriend* greenSpider = SpiderFriend::create(SpiderFriend::green);
    greenSpider->setupInitialScale(size().width);
    // addActor() multiplies by bgScale, so the division keeps the size that the spider chose for
    // itself: 0.6 with a bgScale of 1.5 is passed as 0.4 and ends as 0.6 again.
    addActor(spider, greenSpider, at(0.21f, 0.67f), greenSpider->scale() / bgScale);
    // The mirroring has to follow addActor(), whose setScale() would undo it.
    if (correct)
        greenSpider->setScaleX(-greenSpider->scaleX());
    else
        items[flower] = addItem("Level41-flower.png", at(0.04f, 0.8f), 0.8f);
    addActor(snake, SnakeMonster::create(correct ? SnakeMonster::twoFeathers : SnakeMonster::threeFeathers), at(0.45f, 0.65f), 0.8f);

    if (!correct)
        return;
    // In the correct picture these move from the start. In the other they stand still until
    // animateItem() is called for them, so the movement is part of the difference.
    for (const Difference moving : {eyes, bird, mosquito, spider, snake})
        animateItem(moving);
    static_cast<GiraffeFriend*>(items[giraffe])->animateHead();
}

void Level41BG::addBg()
{
    for (const auto& [picture, anchor, place, fit, scale, z, form, tag] : scenery) {
        // Rows for both pictures pass in either one; a row is skipped only if it belongs to the
        // other picture.
        if (form == (isCorrectImage ? playOnly : correctOnly))
            continue;
        Sprite* sprite = GVLevel::addPicture(this, picture, z, at(place.x, place.y), 1, anchor);
        const float across = size().width / sprite->size().width;
        // The first row has just been added. In a window of 1300 by 600, a first picture of 1000
        // by 500 gives bgScaleX 1.3 and bgScale 1.2.
        if (childCount() == 1) {
            bgScaleX = across;
            bgScale = size().height / sprite->size().height;
        }
        sprite->setScale(fit == windowWide ? across : scale * bgScale);
        if (fit == stretched)
            sprite->setScaleX(bgScaleX);
        sprite->setTag(tag);
    }
}

Sprite* Level41BG::addItem(const std::string& picture, Vec2 place, float scale, int z)
{
    return GVLevel::addPicture(this, picture, z, place, scale * bgScale);
}

void Level41BG::addActor(Difference difference, Node* actor, Vec2 place, float scale)
{
    actor->setPosition(place);
    actor->setScale(scale * bgScale);
    add(items[difference] = actor, 15);
}

void Level41BG::addMoxHat()
{
    const auto addPart = [this](const char* picture, Vec2 place, float scale, bool visible, int z = 15) {
        Sprite* part = addItem(picture, place, scale, z);
        // All four parts share this anchor, and each white one has the place and scale of its
        // coloured partner, so it covers it when it blinks.
        part->setAnchor(0.5f, 0.15f);
        part->setVisible(visible);
        return part;
    };
    const Vec2 backPlace = at(0.5f, 0.05f), hatPlace = backPlace + at(-0.01f, 0.14f);
    back = addPart("Level66-Mox_Back.png", backPlace, 0.4f, true);
    // The correct picture has the hat too, but invisible, so the entry is valid in both.
    items[hat] = addPart("Level41-moxHat.png", hatPlace, 1, !isCorrectImage);
    whiteBack = addPart("Level66-Mox_Back_white.png", backPlace, 0.4f, false);
    whiteHat = addPart("Level41-moxHat_White.png", hatPlace, 1, false);
}

void Level41BG::addRedGuy(Vec2 place)
{
    addItem("Level41-redGuy.png", place, 0.7f, 14)->setTag(redGuyTag);
}

// Where things are

Vec2 Level41BG::getDiffPosition(int difference) const
{
    // The check comes first because some entries of items are never filled in the correct picture.
    if (isCorrectImage)
        return {-1, -1};
    // Before it is found the giraffe's own position lies outside the window, so a fixed place near
    // the right edge stands for it.
    return difference == giraffe ? at(0.95f, 0.35f) : items[difference]->position();
}

bool Level41BG::isOnGiraffe(Vec2 point) const
{
    // The giraffe is tilted, and its parts' boxes are in its own space. Taking the point there
    // tests each part closely, where one upright box around the whole would also catch empty
    // corners.
    const Vec2 own = items[giraffe]->toParent().inverted().apply(point);
    return std::ranges::any_of(items[giraffe]->children(), [=](const Node* part) { return part->boundingBox().contains(own); });
}

std::array<Rect, 3> Level41BG::brainHidingPlaces() const
{
    const Rect body = items[mosquito]->child(mosquitoBodyTag)->boundingBox();
    // The factor of 1.05 moves the corner away from the picture's origin: (900, 500) becomes (945,
    // 525). The size is 0.3 of the body's, measured in the mosquito's own space.
    const Rect onMosquito{items[mosquito]->toParent().apply(body.origin()) * 1.05f, body.size() * 0.3f};
    Rect shoulders = back->boundingBox();
    // The origin stays, so this keeps the lower half of the box.
    shoulders.height /= 2;
    return {child(bigFlowerTag)->boundingBox(), onMosquito, shoulders};
}

// Finds

void Level41BG::animateItem(int difference)
{
    Node* item = items[difference];
    switch (difference) {
    case eyes:
        // Only the height changes, so the eyes shut and open without getting narrower.
        item->run(act::forever(act::sequence(act::scaleTo(0.5f, item->scaleX(), 0), act::scaleTo(0.5f, item->scaleX(), 0.8f * bgScale))));
        break;
    case blueGuy:
        item->child(lightTag)->run(act::forever(act::sequence(act::fadeOut(0.25f), act::fadeIn(0.25f))));
        break;
    case bird:
        static_cast<BirdFriend*>(item)->animateBobbingHead();
        break;
    case mosquito:
        static_cast<MosquitoFriend*>(item)->animateBobbingHead();
        break;
    case hat:
        // During a potion the white hat may be blinking; left alone, it would stay in the air
        // while the real one falls.
        whiteHat->stopActions();
        whiteHat->setVisible(false);
        whiteHat->setY(-0.1f * size().height);
        item->run(act::moveBy(1, at(0, -0.4f)));
        break;
    case leaf:
        // He comes out from under the leaf and ends at (0.81, 0.22), where the correct picture has
        // him from the start. His tag lets setDiffPosition() remove him again.
        addRedGuy(at(0.76f, 0.16f));
        child(redGuyTag)->run(act::moveBy(0.4f, at(0.05f, 0.06f)));
        break;
    case giraffe:
        item->run(act::moveBy(0.3f, at(-0.25f, 0)));
        break;
    case spider:
        static_cast<SpiderFriend*>(item)->animateBounce();
        break;
    case flower:
        item->run(act::moveBy(0.4f, at(0, -0.23f)));
        break;
    case snake:
        static_cast<SnakeMonster*>(item)->animateHead();
        break;
    }
}

// Stops what animateItem() began and, for the five differences named below, also restores the size
// or place or takes away what was added.
void Level41BG::setDiffPosition(int difference)
{
    Node* item = items[difference];
    item->stopActions();
    // Some animations run on a part and not on the item, as the blue guy's light does, so stopping
    // the item alone would leave them going.
    for (Node* part : item->children())
        part->stopActions();
    if (difference == eyes)
        item->setScale(0.8f * bgScale);
    else if (difference == hat)
        item->setPosition(back->position() + at(-0.012f, 0.13f));
    else if (difference == leaf)
        removeChild(redGuyTag);
    else if (difference == giraffe)
        item->setPosition(at(1.2f, 0.23f));
    else if (difference == flower)
        item->setPosition(at(0.04f, 0.8f));
}

// Boosters

void Level41BG::enableShield()
{
    // One layer below the back and the hat, so that the glow shines from behind them.
    effect::glow(this, {.place = at(0.585f, 0.09f), .scale = 1.25f * bgScale, .z = 14});
}

void Level41BG::disableShield()
{
    removeChild(effect::glowTag);
}

void Level41BG::enablePotion(float seconds)
{
    blinkWhite(0.3f);
    // Has to follow blinkWhite(), which cancels this very timer through disablePotion(). For a
    // potion of 8 seconds the change comes after 6.
    after(0.75f * seconds, &Level41BG::potionFaster);
}

void Level41BG::blinkWhite(float seconds)
{
    // Ends the blinking in progress first, or the old and the new loop would both switch the same
    // parts.
    disablePotion();
    Action* blink = act::forever(act::sequence(act::hide(), act::wait(seconds), act::show(), act::wait(seconds)));
    whiteBack->run(blink);
    // The hat sits at about 0.19 of the height and falls to -0.21 when found, so below 0.1 it
    // counts as gone and its white copy stays hidden. The hat needs its own copy of the action, as
    // the first already runs on the back.
    if (items[hat]->position().y > 0.1f * size().height)
        whiteHat->run(blink->copy());
}

void Level41BG::disablePotion()
{
    // Without this, the timer could start the blinking again after the potion has ended.
    cancel(&Level41BG::potionFaster);
    for (Sprite* white : {whiteBack, whiteHat}) {
        white->stopActions();
        white->setVisible(false);
    }
}
