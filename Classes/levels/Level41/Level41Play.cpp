/*
 * Judges each tap in the hunt. onTouchBegan asks both whether the tap met a difference and whether
 * it met a brain's hiding place; when neither holds and no tick or cross lies there, it becomes a
 * miss. foundFlags gathers the finds, and the tap that completes them wins, while missCount runs
 * towards the loss. Ticks and crosses stay in marksLayer, where isOnMark looks them up.
 */
#include "levels/Level41/Level41.h"

#include "actors/BrainsCommon.h"
#include "levels/shared/Effects.h"

namespace {

constexpr const char* taunts[] = {"Nope!", "It's not it", "No! Keep looking"};

/// By hiding place, in shares of the window.
constexpr Vec2 brainPlaces[] = {{0.1f, 0.1f}, {0.95f, 0.85f}, {0.6f, 0.1f}};

}

bool Level41::onTouchBegan(const Touch& touch)
{
    if (!takesTaps())
        return false;
    removeChild(handTag);
    if (!isShieldActive && !isPotionActive)
        ++tapCount;
    // Both checks run before either result is used, since each also acts: one tap can find a
    // difference and uncover a brain.
    const bool isOnDifference = checkDiffCollision(touch.location);
    const bool isOnBrain = checkBrainPick(touch.location);
    if (!isOnDifference && !isOnBrain && !isOnMark(touch.location))
        miss(touch.location);

    // find itself does not check for the win. The rocket, which also calls it, takes half of what
    // is left, rounded down (1 of 3), so the last one still needs a tap.
    if (foundFlags.all())
        win(0.3f);
    return true;
}

// Finds

/// The giraffe is found where the correct picture shows it, and may be found together with one other.
bool Level41::checkDiffCollision(Vec2 point)
{
    const float scale = differencePicture->pictureScale();
    const Rect tap{point, Size{8, 8} * scale};
    const Rect giraffeArea{at(0.88f, 0.05f), Size{200, 250} * scale};
    bool isOnDifference = giraffeArea.intersects(tap) || correctPicture->isOnGiraffe(point);
    if (isOnDifference && !foundFlags[Level41BG::giraffe]) {
        logLine("Diff %d found", Level41BG::giraffe);
        find(Level41BG::giraffe, point);
    }

    for (int difference = 0; difference < Level41BG::differenceCount; ++difference) {
        if (difference == Level41BG::giraffe || !fullBoundingBox(differencePicture->item(difference)).intersects(tap))
            continue;
        isOnDifference = true;
        // One already found still makes the tap a hit, yet the loop goes on, so an open difference
        // overlapping it can be found; the first open one ends the search.
        if (!foundFlags[difference]) {
            find(difference, point);
            break;
        }
    }
    return isOnDifference;
}

void Level41::find(int difference, Vec2 point)
{
    foundFlags[difference] = true;
    differencePicture->animateItem(difference);
    placeTick(point);
    if (isRocketActive)
        return;
    addRemark("Spot On!", point + at(0, 0.076f));
    playEffect("Common-SFX-itemgot.wav");
}

void Level41::placeTick(Vec2 point)
{
    addPicture(marksLayer, "Level41-tick.png", 0, point, 0.65f * differencePicture->pictureScale())->setTag(tickTag);
}

/// The second tap of a double tap is no answer of its own: what was found may have moved away, and one mistake costs once.
bool Level41::isOnMark(Vec2 point) const
{
    return std::ranges::any_of(marksLayer->children(), [=](const Node* mark) {
        const bool isCross = mark->name() == passingName;
        return (isCross || mark->tag() == tickTag) && mark->boundingBox().contains(point);
    });
}

// Misses

/// A tap near the pause button is none. The shield goes with either, and saves no attempt.
void Level41::miss(Vec2 point)
{
    const Vec2 corner = at(1, 1) - Vec2{250 * differencePicture->pictureScaleX(), 100 * differencePicture->pictureScale()};
    if (point.x >= corner.x && point.y >= corner.y) {
        --tapCount;
    } else {
        ++missCount;
        showAttempts();
        placeCross(point);
        // Misses under the potion still count, so missCount may be past attempts when it ends;
        // with >= the next miss then loses.
        if (missCount >= attempts && !isPotionActive)
            runOutOfChances();
    }
    boosterShieldUsed();
}

void Level41::placeCross(Vec2 point)
{
    playEffect("Common-SFX-hitobstacle.wav");
    effect::redCross(marksLayer, {.place = point, .scale = differencePicture->pictureScale()});
    generateWrongText(point + at(0, 0.075f));
}

void Level41::generateWrongText(Vec2 place)
{
    addRemark(taunts[randomNumber() % std::size(taunts)], place);
}

void Level41::runOutOfChances()
{
    lockPauseButton();
    animateInstructionText("Out of Chances!", 0.79f, 0.16f);
    // Under scriptTag, so that removeTexts, which a respawn calls, also stops this line before it
    // appears.
    run(act::sequence(act::wait(0.7f), act::call([this] { animateInstructionText("You couldn't spot all differences", 0.6f, 0.12f); })), scriptTag);
    lose(2.9f);
}

// Brains

void Level41::addBrain()
{
    brainLayer->removeChildren();
    for (int place = 0; place < std::ssize(brainPlaces); ++place) {
        BrainsCommon* brain = BrainsCommon::create(size().width, at(brainPlaces[place].x, brainPlaces[place].y));
        brain->setVisible(false);
        // The tag is the index of the hiding place, by which checkBrainPick looks the brain up;
        // brainPlaces must therefore keep the order of brainHidingPlaces.
        brainLayer->add(brain, 5, place);
    }
}

bool Level41::checkBrainPick(Vec2 point)
{
    const Rect tap{point, Size{10, 10} * differencePicture->pictureScale()};
    const std::array hidingPlaces = differencePicture->brainHidingPlaces();
    bool isOnOne = false;
    for (int place = 0; place < std::ssize(hidingPlaces); ++place) {
        if (!hidingPlaces[place].intersects(tap))
            continue;
        // A hiding place stays a hit after its brain is gone, so tapping it again costs no
        // attempt.
        isOnOne = true;
        if (Node* brain = brainLayer->child(place))
            animateBrain(brain);
    }
    return isOnOne;
}

void Level41::animateBrain(Node* brain)
{
    const auto collect = [=, this] {
        brainCollectAnimation(brain->position(), brain->rotation());
        brain->removeFromParent();
    };
    // Without its tag the brain is no longer found by its place, so a second tap during these 0.9
    // seconds cannot collect it twice.
    brain->setTag(noTag);
    brain->setVisible(true);
    brain->run(act::sequence(act::moveBy(0.4f, at(0, 0.1f)), act::wait(0.5f), act::call(collect)));
}
