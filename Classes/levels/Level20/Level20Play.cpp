// The drag, and who touches whom.

#include "actors/Alligator.h"
#include "levels/Level20/Level20.h"
#include "levels/shared/Boxes.h"

// The drag

bool Level20::onTouchBegan(const Touch& touch)
{
    cancel(&Level20::showTutorial);
    // This brain is taken by a touch alone. Mox's own check for brains skips it.
    if (flowerBrain && flowerSprite->boundingBox().contains(touch.location))
        takeFlowerBrain();
    return finger.press(touch);
}

void Level20::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch))
        return;
    dragMox(touch.location.y);
    const Swipe step = finger.takeStep({.upright = 0.04f * size().height});
    if (step == Swipe::none)
        return;
    step == Swipe::down ? moxRig->moveRight() : moxRig->moveLeft();
    // Any step ends the tutorial's hand, but a hint's hand goes only after a step in the direction
    // it shows.
    if (hand == Hand::tutorial || step == hintDirection)
        endHand();
}

void Level20::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch))
        return;
    // Without this the next drag would be measured from where the last one ended, and Mox would
    // jump.
    lastTouchY.reset();
    moxRig->setupDefaultPositions();
}

/// By whole points. A move that would reach a limit is not made at all.
void Level20::dragMox(float touchY)
{
    // The first move of a drag has no earlier touch and counts as 0. After that 2.7 points move
    // him by 2, and -2.7 by -2.
    const float y = moxRig->position().y + std::trunc(touchY - lastTouchY.value_or(touchY));
    // Kept up even when Mox may not move, so that he does not catch up in one leap once he may.
    lastTouchY = touchY;
    if (hand == Hand::none && y > bottomLimit() && y < topLimit())
        moxRig->setY(y);
}

void Level20::takeFlowerBrain()
{
    const Size flower = flowerSprite->boundingBox().size();
    brainCollectAnimation(flowerBrain->position() + Vec2{-flower.width, flower.height} / 2, flowerBrain->rotation());
    // The field is emptied in the same step, as later touches and the check for brains still
    // compare with it.
    std::exchange(flowerBrain, nullptr)->removeFromParent();
}

// Each step

void Level20::update(float seconds)
{
    // Eaten cats leave before the steering looks at the rest.
    checkingBoundingBoxes();
    followTheMox();
    if (isRocketActive)
        moveMoxWithRocket(seconds);
}

void Level20::checkingBoundingBoxes()
{
    const Rect whole = fullBoundingBox(moxRig);
    checkMoxCollisionWithBrain(partOf(whole, {0.2f, 0.1f, 0.6f, 0.8f}));
    // Cats must reach a strip 0.14 of his width, while brains are caught over 0.6 of it.
    checkCatCollisionWithMox(partOf(whole, {0.59f, 0.1f, 0.14f, 0.8f}));
    if (!isDecided())                           // or the last cat could be eaten after the loss, and never win
        checkCatCollisionWithGator();
}

void Level20::checkMoxCollisionWithBrain(const Rect& mouth)
{
    for (Node* brain : brains()) {
        if (brain == flowerBrain || !fullBoundingBox(brain).intersects(mouth))
            continue;
        brainCollectAnimation(brain->position(), brain->rotation());
        brain->removeFromParent();
    }
}

void Level20::checkCatCollisionWithMox(const Rect& body)
{
    if (!shouldKillMox || isRocketActive || hasGrace())
        return;
    const auto touchesHim = [&](const Node* cat) { return partOf(fullBoundingBox(cat), {0.2f, 0, 0.6f, 1}).intersects(body); };
    if (std::ranges::none_of(cats(), touchesHim))
        return;
    // An overlap lasts for many steps, and this makes it count once. Otherwise a single cat could
    // use up the shield and then lose the run in the next step. A potion spends the contact
    // without any effect.
    shouldKillMox = false;
    if (isShieldActive) {
        boosterShieldUsed();
    } else if (!isPotionActive) {
        lose();
        playEffect("Common-SFX-catcatch.wav");
    }
}

void Level20::checkCatCollisionWithGator()
{
    const std::vector<Node*> alligators = gatorsLayer->children();
    // The index is the row, here and in the loop below, so the alligators must stand in their
    // layer in the order of the rows, one for each.
    std::vector<Rect> jaws;
    for (const Node* alligator : alligators)
        jaws.push_back(fullBoundingBox(alligator));

    for (Node* cat : cats()) {
        const Rect whole = fullBoundingBox(cat);
        // A cat that has finished its run is given to the alligator of its nearest row, even if no
        // boxes meet.
        Node* eater = runOf(cat) ? nullptr : alligators[rowOf(cat)];    // in a tall window the run ends short of the jaws
        for (int row = 0; row < rows; ++row) {
            // The same box further to the right, where the cats come from: jaws at x 20 open for a
            // cat that reaches the box at x 50.
            const Rect ahead{{2.5f * jaws[row].x, jaws[row].y}, jaws[row].size()};
            if (ahead.intersects(whole))
                static_cast<Alligator*>(alligators[row])->setupHeadOpen();
            if (jaws[row].intersects(whole))
                eater = alligators[row];
        }
        // After all rows, so that a cat touching two pairs of jaws is eaten and counted once.
        if (eater)
            eat(cat, eater);
    }
}

void Level20::eat(Node* cat, Node* alligator)
{
    playEffect("Common-SFX-alligatorgrowl.wav");
    static_cast<Alligator*>(alligator)->setupHeadUnderWater();
    cat->removeFromParent();
    ++catsEaten;
    showCatsLeft();
    // The count goes up by one at a time, so it cannot skip the number at which the rocket ends.
    if (isRocketActive && catsEaten == rocketEndCount)
        disableRocket();
    if (catsEaten == catsToEat)
        win();
}
