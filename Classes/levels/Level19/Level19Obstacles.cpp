/*
 * Fills one row with obstacles or the finish line, carries it past the cart and notes in the
 * shared run what was touched. init counts the row first, and that number decides what goes into
 * it. From then on update moves the row and tests its children against the cart. It only sets
 * flags in the run and leaves the consequences to the reader of that state. Hazards and mats share
 * the row's armed flag, while a brain has its own collected flag.
 */
#include "levels/Level19/Level19Obstacles.h"

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "actors/MonsterCat.h"
#include "levels/shared/Boxes.h"

namespace {

using OBSTACLE_TYPE = Level19Obstacles::OBSTACLE_TYPE;
using OBSTACLE_POSITION = Level19Obstacles::OBSTACLE_POSITION;
using enum Level19Obstacles::OBSTACLE_TYPE;

constexpr int finishRow = 60;
constexpr int lessonMatRow = 4;
constexpr int rowsBetweenMats = 9;
constexpr int flyingBrainTag = 78498;
// The order is that of OBSTACLE_POSITION, with the middle last.
constexpr float laneHeights[] = {0.28f, 0.7f, 0.49f};       // by position, in shares of the row

/// Heights are in the level's units.
constexpr struct { OBSTACLE_TYPE type; const char* picture; float height; float anchorX; } looks[] = {
    {OBSTACLE_TRAP0,      "Level19-trap0.png",     104, 0.5f},
    {OBSTACLE_TRAP1,      "Level19-trap1.png",     104, 0.5f},
    {OBSTACLE_SPIKES,     "Level19-spikes.png",    65,  0.6f},
    {OBSTACLE_SPEED_UP,   "Level19-speedup.png",   104, 0.5f},
    {OBSTACLE_SPEED_DOWN, "Level19-speeddown.png", 104, 0.5f},
};

OBSTACLE_TYPE randomHazard(bool allowsCat, OBSTACLE_TYPE inPlaceOfCat)
{
    const auto type = static_cast<OBSTACLE_TYPE>(randomNumber() % 4);
    return type == OBSTACLE_CAT && !allowsCat ? inPlaceOfCat : type;
}

OBSTACLE_POSITION randomLaneBeside(OBSTACLE_POSITION lane)
{
    // Never the same lane: from 2 it gives 0 or 1.
    return static_cast<OBSTACLE_POSITION>((lane + 1 + randomNumber() % 2) % 3);
}

}

bool Level19Obstacles::init(Level19Run* run, const Node* cart, float bgScale)
{
    if (!Layer::init())
        return false;
    state = run;
    this->cart = cart;
    this->bgScale = bgScale;
    setSize({350 * bgScale, size().height});
    setPosition(1.05f * stage().windowSize().width, 0);
    ++state->obstaclesCreated >= finishRow ? addFinishLine() : setObstacles();
    startUpdate();
    return true;
}

// What stands in the lanes

void Level19Obstacles::addFinishLine()
{
    isFinishRow = state->finishLineDisplayed = true;
    Sprite* line = GVLevel::addPicture(this, "Level19-finish_line.png", 0, at(0.5f, 0.495f));
    line->setScale(0.6f * size().height / line->size().height);
    // This tag is no obstacle type, so touching the line does nothing; the row's position decides
    // the win in update.
    line->setTag(finishLineTag);
}

void Level19Obstacles::setObstacles()
{
    const int number = state->obstaclesCreated;
    const bool isLesson = state->forceSingle || state->forceSecond;
    const bool isMatRow = (number % rowsBetweenMats == 0 || number == lessonMatRow) && state->canSpeedUp();
    if (isMatRow)
        ++state->addBrainNumber;
    // A row with one obstacle is always followed by one with two. The lesson's mat needs two
    // because a mat is laid as the second obstacle; on other mat rows a draw of one leaves it out.
    const bool needsTwo = isLesson || state->lastObstaclesLayer == 1 || (isMatRow && number == lessonMatRow);
    obstacleCount = state->lastObstaclesLayer = needsTwo ? 2 : 1 + randomNumber() % 2;

    auto first = static_cast<OBSTACLE_POSITION>(randomNumber() % 3);
    OBSTACLE_POSITION second = randomLaneBeside(first);
    // With forceSingle set, the first row blocks middle and top and hands the flag on to
    // forceSecond. The next blocks bottom and top, and both flags are then off.
    if (isLesson) {
        first = state->forceSingle ? POSITION_MIDDLE : POSITION_BOTTOM;
        second = POSITION_TOP;
        state->forceSecond = std::exchange(state->forceSingle, false);
    }
    setObstacleImages(randomHazard(!isLesson, OBSTACLE_SPIKES), first);
    if (obstacleCount == 2)
        setObstacleImages(isMatRow ? nextMat() : randomHazard(!isLesson, OBSTACLE_TRAP1), second);
    // The positions add up to 3, so taking off the two drawn leaves the third: middle 2 and bottom
    // 0 give top 1. With one obstacle the second lane is empty as well.
    freeLane = static_cast<OBSTACLE_POSITION>(POSITION_BOTTOM + POSITION_TOP + POSITION_MIDDLE - first - second);

    if (state->takeDueBrain())
        setObstacleImages(OBSTACLE_BRAIN, obstacleCount == 1 || first == POSITION_MIDDLE ? first : second);
}

/// The two kinds take turns, but the lesson's speeds up whatever was drawn for it.
Level19Obstacles::OBSTACLE_TYPE Level19Obstacles::nextMat()
{
    int& last = state->lastMatNumber;
    // A negative value means no mat yet. If 0 is drawn in row 4, the lesson still gets a speed-up,
    // and the next mat turns to 1, a speed-up again.
    last = last < 0 ? randomNumber() % 2 : 1 - last;
    return last == 1 || state->obstaclesCreated == lessonMatRow ? OBSTACLE_SPEED_UP : OBSTACLE_SPEED_DOWN;
}

void Level19Obstacles::setObstacleImages(OBSTACLE_TYPE type, OBSTACLE_POSITION lane)
{
    const Vec2 place = getCorrectPosition(lane);
    const float windowWidth = stage().windowSize().width;
    if (type == OBSTACLE_CAT) {
        GVLevel::playEffect("Common-SFX-catmeow.wav");
        MonsterCat* cat = MonsterCat::create();
        cat->setupInitialScale(1.7f * windowWidth);
        cat->setRotation(90);
        cat->animateHead();
        cat->animateWalk();
        cat->setPosition(1.35f * size().width, place.y);
        // The cat walks within the row, so its pace adds to the row's own.
        cat->run(act::moveTo(7, {0, place.y}));
        add(cat, 0, type);
    } else if (type == OBSTACLE_BRAIN) {
        BrainsCommon* brain = BrainsCommon::create(windowWidth, {1.25f * size().width, place.y});
        brain->animateBrainIdle();
        add(brain, 0, type);
        // The brain stands beyond the old right edge, and update tests children only while the
        // row's box meets the cart.
        setSize({1.5f * size().width, size().height});
    } else {
        // A type that is missing from looks would be read past the table's end; cats and brains
        // are handled above.
        const auto* look = std::ranges::find_if(looks, [=](const auto& one) { return one.type == type; });
        Sprite* sprite = GVLevel::addPicture(this, look->picture, 0, place, 1, {look->anchorX, 0.5f});
        sprite->setScale(look->height * bgScale / sprite->size().height);
        sprite->setTag(type);
    }
}

Vec2 Level19Obstacles::getCorrectPosition(OBSTACLE_POSITION lane) const
{
    return {0.5f * size().width, laneHeights[lane] * size().height};
}

// Passing the cart

void Level19Obstacles::update(float seconds)
{
    if (moving)
        setX(position().x - state->wayIn(seconds));
    const Rect cartBox = cart->boundingBox();
    if (boundingBox().intersects(cartBox)) {
        for (Node* node : children())
            if (!state->boosterSaveFromKill || node->tag() == OBSTACLE_BRAIN)
                checkObstacleCollsion(node, cartBox);
    }
    if (isFinishRow && position().x <= 0.5f * stage().windowSize().width)
        state->gameEndedSuccessfully = true;
    // The extra half width leaves room for what stands beyond the row's edge. Removal comes last,
    // as the row may be gone after it.
    if (position().x + 1.5f * size().width <= 0)
        removeFromParent();
}

/// Cats and brains have no size: theirs is a point.
Rect Level19Obstacles::obstacleBoundingBox(const Node* node) const
{
    const Rect whole = node->boundingBox();
    return middleOf(whole, 0.4f, 0.3f);
}

void Level19Obstacles::checkObstacleCollsion(Node* node, const Rect& cartBox)
{
    const Rect own = obstacleBoundingBox(node);
    // Only the origin is converted, which holds as long as the row isn't scaled.
    const Rect box{pointToWorld(own.origin()), own.size()};
    if (!box.intersects(cartBox))
        return;
    switch (node->tag()) {
    case OBSTACLE_BRAIN:
        // The overlap lasts for many steps; the exchange lets just the first one count.
        if (auto* brain = static_cast<BrainsCommon*>(node); !std::exchange(brain->collected, true)) {
            state->brainCollected = pointToWorld(brain->position());
            brain->animateBrainTap();
        }
        break;
    case OBSTACLE_SPEED_UP:
        // In later steps armed is false, and a plain assignment would wipe out the flag before it
        // was read.
        state->speedMatFast |= std::exchange(armed, false);
        break;
    case OBSTACLE_SPEED_DOWN:
        state->speedMatslow |= std::exchange(armed, false);
        break;
    case OBSTACLE_TRAP0:
    case OBSTACLE_TRAP1:
    case OBSTACLE_SPIKES:
        // This is what lets him reach a brain behind a trap. The row stays armed, and a cat gives
        // no such pardon.
        if (cartBox.midX() >= box.midX())       // he has swerved in behind it
            break;
        [[fallthrough]];
    case OBSTACLE_CAT:
        if (std::exchange(armed, false)) {
            state->collidedWithObstacle = true;
            GVLevel::playEffect(node->tag() == OBSTACLE_CAT ? "Common-SFX-catcatch.wav" : "Common-SFX-hitobstacle.wav");
        }
        break;
    }
}

void Level19Obstacles::collectBrain(Vec2 point, float rotation)
{
    GVLevel::playEffect("lvl1_itemPick_half.mp3");
    BrainsCommon* brain = BrainsCommon::create();
    brain->setPosition(point);
    brain->setRotation(rotation);
    // The tag matches no obstacle type, so the cart can't collect this brain again.
    add(brain, 0, flyingBrainTag);

    const auto burst = [=] {
        GVLevel::playEffect("Common-SFX-brainpickup.wav");
        brain->animateBrainTap();
    };
    // The last half second gives the burst time to show before the brain is removed.
    brain->run(act::sequence(act::wait(0.25f), GVLevel::brainFlight(), act::call(burst), act::wait(0.5f), act::removeSelf()));
}
