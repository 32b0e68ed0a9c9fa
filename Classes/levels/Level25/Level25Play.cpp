#include "levels/Level25/Level25.h"

#include "actors/MonsterBox.h"
#include "actors/MonsterHelmet.h"
#include "levels/shared/Boxes.h"

namespace {

// Metres a second in a window 1136 wide
constexpr float rollingSpeed = 15, slowMotionSpeed = 4, brakedSpeed = 2, rocketSpeed = 89;
constexpr float rockDamping = 18;
constexpr float protectionAfterRocket = 3;      // seconds
constexpr const char* passedName = "BrainHasPassed";

/// Of the jump and of the air jump: shares of the height in the tallest windows, else of its square over 640.
constexpr struct { float from1536, from1242, below; } jumpShares[] = {{0.159f, 0.065f, 0.05f}, {0.081f, 0.04f, 0.025f}};

Rect raised(Rect box)
{
    box.y += 0.1f * box.height;
    return box;
}

/// All of a monster that hurts.
Rect coreOf(const Node* monster)
{
    const Size whole = fullBoundingBox(monster).size();
    return {monster->position() - Vec2{0.1f * whole.width, 0.05f * whole.height}, whole * 0.1f};
}

/// Measuring an actor takes time, and none of them is wider than a few wheels.
bool isNear(const Node* actor, const Rect& wheelBox)
{
    return std::abs(actor->position().x - wheelBox.midX()) < 3 * wheelBox.width;
}

}

// Jumps

bool Level25::onTouchBegan(const Touch&)
{
    obstacleHintPending = false;
    if (isRocketActive || isDecided())
        return false;
    if (isHintActive)
        disableQuestion();
    if (!canJump)
        return true;

    const float impulse = jumpImpulse(jumpCount);
    if (jumpCount == 0) {
        wheelBody->SetLinearVelocity({wheelBody->GetLinearVelocity().x, 0});
        push({0, impulse});
    } else {
        push(ifMoxOnRock() ? Vec2{impulse, 2 * impulse} : Vec2{0, impulse});
        canJump = false;
    }
    ++jumpCount;
    shieldSaved |= isShieldActive;
    playEffect("Common-SFX-jump2.wav");
    return true;
}

float Level25::jumpImpulse(int number) const
{
    const float height = size().height;
    const auto& [from1536, from1242, below] = jumpShares[number];
    return std::trunc(height >= 1536 ? from1536 * height : (height >= 1242 ? from1242 : below) * height * height / 640);
}

// A step

void Level25::update(float seconds)
{
    syncWorld();
    readContacts();
    if (isDecided())
        return;
    if (obstacleHintPending && !isRocketActive && ifObstacle())    // no tap could end the hand during a flight
        enableQuestion();
    if (wheel->position().y < 0 && !isShieldActive && !isPotionActive && !isRocketActive)
        return crash(nullptr);

    const Surroundings found = passCourse(seconds);
    setSpeed(found);
    helpVertically(found.groundBelow);
}

void Level25::readContacts()
{
    bool isOnRock = false;
    bool isHome = wheel->position().x >= endPoint.x;
    for (const b2ContactEdge* edge = wheelBody->GetContactList(); edge; edge = edge->next) {
        const Node* other = nodeOf(edge->other);
        if (!other || !edge->contact->IsTouching())
            continue;
        const bool isAtWall = edge->contact->GetFixtureA() == caveWall || edge->contact->GetFixtureB() == caveWall;
        isOnRock |= other->tag() == rockTag;
        isHome |= isAtWall || (other == cave && wheel->boundingBox().contains(cave->position()));
    }

    wheelBody->SetLinearDamping(isOnRock ? rockDamping : 0);
    if (isOnRock) {
        jumpCount = 1;
        canJump = true;
    }
    if (isHome)
        win();
}

bool Level25::ifObstacle() const
{
    const Rect wheelBox = wheel->boundingBox();
    return std::ranges::any_of(worldLayer->children(), [&](const Node* node) {
        if (node->tag() == monsterTag)
            return wheelBox.contains(node->position());
        return node->tag() == slimeTag && isNear(node, wheelBox) && fullBoundingBox(node).intersects(wheelBox);
    });
}

/// The wheel's front is over a ground rock, and its middle below the peak.
bool Level25::ifMoxOnRock() const
{
    const float front = wheel->boundingBox().maxX();
    return std::ranges::any_of(worldLayer->children(), [&](const Node* node) {
        if (node->tag() != rockTag || node->position().y >= 0.5f * size().height)
            return false;
        const Rect rock = node->boundingBox();
        return front >= rock.minX() && front <= rock.maxX() && wheel->position().y < rock.maxY();
    });
}

Level25::Surroundings Level25::passCourse(float seconds)
{
    const Rect wheelBox = wheel->boundingBox();
    Surroundings found;
    for (Node* node : worldLayer->children()) {
        switch (node->tag()) {
        case roadTag:
            meetRoad(node, wheelBox, seconds, found);
            break;
        case slimeTag:
            found.slowed |= isNear(node, wheelBox) && raised(wheelBox).intersects(middleOf(raised(fullBoundingBox(node)), 0.5f, 1));
            break;
        case monsterTag:
            meetMonster(node, wheelBox);
            [[fallthrough]];
        case harmlessMonsterTag:
            turnBox(node, node->position().x < wheel->position().x);
            break;
        case brainTag:
            meetBrain(static_cast<BrainsCommon*>(node), wheelBox);
            break;
        }
    }
    return found;
}

void Level25::meetRoad(const Node* road, const Rect& wheelBox, float seconds, Surroundings& found)
{
    const Rect box = road->boundingBox();
    const auto [x, y] = wheel->position();
    const bool isAbove = y > road->position().y;
    const bool endsAirJump = !canJump && jumpCount > 1 && isAbove && wheelBox.intersects(box);
    const bool endsJump = jumpCount == 1 && landingDelay <= 0 && isAbove && raised(wheelBox).intersects(box);

    if (road->name() == slopeName && !isRocketActive && middleOf(wheelBox, 0.5f, 1).contains(road->position())) {
        found.slowed = true;
    } else if (endsAirJump || endsJump) {
        jumpCount = 0;
        canJump |= endsAirJump;
        landingDelay = fullLandingDelay;
    } else if (jumpCount == 1 && landingDelay > 0 && !wheelBox.intersects(box)) {
        landingDelay -= seconds;                // once for each such road: it is gone in three steps
    }
    found.groundBelow |= isAbove && box.contains({x, 1});   // not at 0, which rounding may leave outside
    found.groundAhead |= isAbove && box.contains({x + 1.5f * columnWidth(), 1});
}

void Level25::meetMonster(Node* monster, const Rect& wheelBox)
{
    if (isRocketActive || !isNear(monster, wheelBox) || !wheelBox.intersects(coreOf(monster)))
        return;
    if (isShieldActive || isPotionActive) {
        monster->setTag(harmlessMonsterTag);
        boosterShieldUsed();
    } else {
        turnBox(monster, true);
        crash(monster);
    }
}

/// Boxes look after him; other monsters stay as they are.
void Level25::turnBox(Node* monster, bool toTheRight)
{
    if (monster->name() != (toTheRight ? boxName : flippedBoxName))
        return;
    auto* box = static_cast<MonsterBox*>(monster);
    toTheRight ? box->flipHead() : box->flipBackHead();
    box->setName(toTheRight ? flippedBoxName : boxName);
}

/// The rocket takes those that it passes itself, at any height.
void Level25::meetBrain(BrainsCommon* brain, const Rect& wheelBox)
{
    const bool isBehind = brain->position().x < wheel->position().x;
    if (isBehind && !isRocketActive)
        brain->setName(passedName);
    if (!wheelBox.contains(brain->position()) && (!isBehind || brain->name() == passedName))
        return;
    brain->setTag(takenBrainTag);
    brain->animateBrainTap();
    brain->run(act::sequence(act::wait(0.5f), act::removeSelf()));
    brainCollectAnimation(worldLayer->pointToWorld(brain->position()), brain->rotation());
}

/// Sideways only: up and down is left to the physics, and on a rock all of it.
void Level25::setSpeed(Surroundings found)
{
    const auto roll = [this](float speed) { wheelBody->SetLinearVelocity({speed * size().width / 1136, wheelBody->GetLinearVelocity().y}); };
    if (isRocketActive && found.groundBelow && found.groundAhead && wheel->position().x >= rocketEndX) {
        disableRocket();
        protect(protectionAfterRocket);
    } else if (isRocketActive) {
        roll(rocketSpeed);
    } else if (isHintActive) {
        return;
    } else if (found.slowed) {
        roll(brakedSpeed);
    } else if (isSlowMotionActive && jumpCount == 0) {     // a slow jump would clear no gap and no monster
        roll(slowMotionSpeed);
    } else if (!ifMoxOnRock()) {
        roll(rollingSpeed);
    }
}

// The end

/// Into this monster; null for a fall.
void Level25::crash(Node* obstacle)
{
    hitObstacle = obstacle;
    stopUpdate();
    GVSoundManager::getInstance()->stopBackground();
    playEffect("Common-SFX-hitobstacle.wav");
    lockPauseButton();
    if (auto* driver = dynamic_cast<MonsterHelmet*>(obstacle))
        driver->scaleUpMonsterHead();
    else if (obstacle)
        obstacle->run(act::scaleBy(0.3f, 1.2f));
    lose(0.8f);
}

/// Only on top of a road: the wheel's box also meets one from below, and from the side as it falls past.
void Level25::backUpSafePlace()
{
    const Rect wheelBox = wheel->boundingBox();
    for (const Node* node : worldLayer->children()) {
        if (node->tag() == roadTag && node->boundingBox().intersects(wheelBox) && wheel->position().y > node->boundingBox().maxY())
            safePlace = wheelBody->GetPosition();
    }
}

void Level25::moveMoxToCave()
{
    stopUpdate();
    wheel->run(act::moveTo(2, endPoint));
    ride->run(act::moveTo(2, endPoint));
    win(2);
}
