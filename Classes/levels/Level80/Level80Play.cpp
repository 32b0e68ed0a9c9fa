// The answer, the monster's flight from bumper to bumper, and the brains on its way.

#include "levels/Level80/Level80.h"

namespace {

constexpr int reachedBumperTag = 14001;
// Separate tags let a new move replace the old one while the spin goes on.
constexpr int moveTag = 18001, spinTag = 19001, catchTag = 898989;

constexpr float stride = 0.15f;                 // of the window's width, also up and down
constexpr float rushShare = 0.2f;               // of the usual time for one

}

// The answer

bool Level80::onTouchBegan(const Touch&)
{
    if (isDecided())
        return false;
    // A hand that is still to come would pause the monster just as the player answers.
    cancel(&Level80::addHand);
    return true;
}

void Level80::onTouchEnded(const Touch& touch)
{
    // The square begins at the finger and reaches 20 points right and up, so its origin is the
    // exact point that boxUnder prefers.
    const Rect tap{touch.location, {20, 20}};
    // During the hint the hand outlasts a wrong tap; checkClikedBox takes it away once the exit
    // box is chosen.
    if (!isHintActive)
        removeHand();
    if (takePterodactylBrain(tap))
        return;
    awaitsAnswer() && !isRocketActive ? checkClikedBox(tap) : removeHand();
}

// A tap that takes the brain is used up and does not count as an answer.
bool Level80::takePterodactylBrain(const Rect& tap)
{
    Node* brain = brainLayer->child(pterodactylBrainName);
    if (!brain || !fullBoundingBox(brain).intersects(tap))
        return false;
    brain->removeFromParent();
    inGameTopBar->newBrainFound();
    playEffect("Common-SFX-brainpickup.wav");
    return true;
}

void Level80::checkClikedBox(const Rect& tap)
{
    Level80Box* chosen = boxUnder(tap);
    const bool isRight = chosen == exitBox();
    // Under the hint a wrong box is ignored, so the round stays open and costs nothing.
    if (!chosen || (isHintActive && !isRight))
        return;

    removeHand();
    chosen->showSelectedBox();
    if (isRight) {
        verdict = Verdict::passes;
        playEffect("Common-SFX-not_pos.mp3");
    } else if (forgiveMiss()) {
        chosen->showRedBox();
    } else {
        verdict = Verdict::wrong;
    }
    // Right or wrong, the monster now hurries to its bumper, where the round is judged. At the
    // usual pace of 1 second a stride takes 0.2 seconds.
    moveMonster(monsterDirection, rushShare * level80ObstacleMoveTime);
}

/// The box under the finger itself, or else the first that the tap's square meets.
Level80Box* Level80::boxUnder(const Rect& tap) const
{
    Level80Box* met = nullptr;
    for (const auto& row : boxes) {
        for (Level80Box* box : row) {
            if (box->tapArea().contains(tap.origin()))
                return box;
            if (!met && box->tapArea().intersects(tap))
                met = box;
        }
    }
    return met;
}

bool Level80::forgiveMiss()
{
    if (!isShieldActive && !isPotionActive)
        return false;
    // createSequence counts up again, so the same round returns: 7 becomes 6 here and 7 at the
    // replay.
    --level80MonstersCreated;
    verdict = Verdict::replays;
    boosterShieldUsed();
    return true;
}

// The flight

void Level80::update(float)
{
    if (!monster)
        return;
    // The catch is checked before the bumpers, so a monster caught in this frame is not turned
    // away by one.
    checkShieldBirdCollision();
    checkBirdBumperCollision();
    checkBrainMonsterCollision();
    if (!hasMonsterLeft())
        return;
    resetSequence();
    showMonstersLeft();
    createSequence();
}

bool Level80::hasMonsterLeft() const
{
    // A new monster starts beyond the side edge, at -60 in a window 400 wide, so the sides count
    // only after the first bumper.
    const auto [x, y] = monster->position();
    return y < 0 || y > size().height || (bumperHit && (x < 0 || x > size().width));
}

void Level80::updateMonsterSpeed()
{
    // Past the first bumper the monster no longer flies in monsterDirection; starting that move
    // again would throw it off its path.
    if (monster && !bumperHit)
        moveMonster(monsterDirection, (verdict == Verdict::open ? 1 : rushShare) * level80ObstacleMoveTime);
}

void Level80::moveMonster(MOVE_DIRECTION direction, float seconds)
{
    // The order must match the values of MOVE_DIRECTION, which index this table. In a window 400
    // wide each stride is 60 points, up and down too.
    constexpr Vec2 ways[] = {{}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}};
    monster->stopActions(moveTag);
    monster->run(act::forever(act::moveBy(seconds, ways[direction] * stride * size().width)), moveTag);
}

void Level80::spinMonster()
{
    monster->stopActions(spinTag);
    monster->run(act::forever(act::rotateBy(0.1f * level80ObstacleMoveTime, -180)), spinTag);
}

// A bumper's tag holds the way out until the monster reaches it, then marks it as used. Without
// the mark the monster would be set back to the bumper's centre in every frame that it is still
// inside.
void Level80::checkBirdBumperCollision()
{
    if (monster->isRunning(catchTag))
        return;
    for (Node* bumper : bumpers()) {
        if (bumper->tag() == reachedBumperTag || !bumper->boundingBox().contains(monster->position()))
            continue;
        if (!std::exchange(bumperHit, true))
            judgeAtBumper();
        // Starting from the exact centre keeps the flight in line with the next bumper's row or
        // column.
        monster->setPosition(bumper->position());
        moveMonster(static_cast<MOVE_DIRECTION>(bumper->tag()), rushShare * level80ObstacleMoveTime);
        spinMonster();
        bumper->setTag(reachedBumperTag);
    }
}

/// Once a round, at its first bumper.
void Level80::judgeAtBumper()
{
    // No answer at all counts as a miss, just as a wrong one does, unless the rocket is flying.
    const bool isMissed = (verdict == Verdict::open || verdict == Verdict::wrong) && !isRocketActive;
    if (!isMissed || isDecided() || forgiveMiss())
        return;
    --level80MonstersCreated;
    boxAt(exit)->showRedBox();
    playEffect("Common-SFX-hitobstacle.wav");
    lose(0.9f);
}

// A forgiven miss: the exit box catches the monster, and the round is played again

void Level80::checkShieldBirdCollision()
{
    if (verdict != Verdict::replays || !bumperHit || monster->isRunning(catchTag))
        return;
    Level80Box* box = boxAt(exit);
    // The shape was measured before the flight, so the spin does not change its size here.
    const Rect shape{monsterShape.origin() + monster->position(), monsterShape.size()};
    if (!shape.intersects(box->catchSquare()) && !box->tapArea().contains(monster->position()))
        return;
    box->showNormalBox();
    box->addShield();
    // This ends the flight and the old spin together. The move to the box takes half a second, the
    // shrinking a whole one, and catchTag keeps both collision checks off until the replay.
    monster->stopActions();
    monster->run(act::moveTo(0.5f, box->position()));
    spinMonster();
    monster->run(act::sequence(act::scaleTo(1, 0), act::call([this] { replay(); })), catchTag);
}

void Level80::replay()
{
    // The verdict must be read before resetSequence opens it again. If the boosters were switched
    // off during the catch, it is no longer a replay and a new kind is drawn.
    const std::optional<Kind> replayKind = verdict == Verdict::replays ? std::optional(monsterKind) : std::nullopt;
    resetSequence();
    createSequence(replayKind);
}

// Brains

void Level80::checkBrainMonsterCollision()
{
    Node* brain = brainLayer->child(brainTag);
    if (!brain)
        return;
    const float scale = sky->pictureScale();
    const float side = (isRocketActive ? 60 : 40) * scale;
    // At scale 1 the square spans 20 points to each side of the brain; with the rocket it spans 40
    // to the left and down, but still 20 to the right and up.
    const float reach = (isRocketActive ? 40 : 20) * scale;     // to the left and down
    if (!Rect(brain->position() - Vec2{reach, reach}, {side, side}).intersects(fullBoundingBox(monster)))
        return;
    brainCollectAnimation(brain->position());
    brain->removeFromParent();
}
