/*
 * Turns a tap into an egg from the sling and settles what it hits. onTouchBegan() tests the tap
 * against birds, snakes and brains, and hit() gives each one struck a new tag and a delayed end
 * that replaces its own sequence. Those ends lead to checkEndConditions() for a bird and, unless a
 * potion was on at the tap, to checkLoseConditions() for a snake.
 */
#include "levels/Level66/Level66.h"

#include "levels/shared/Effects.h"

namespace {

constexpr int blastZ = 100, blastTag = 57483;

// The squares that a tap hits lie to the right of it and above. In the pictures' pixels.
constexpr Size birdReach{80, 80}, usualReach{50, 50};

}

/// What it hits is decided now; the egg only shows it.
bool Level66::onTouchBegan(const Touch& touch)
{
    const Vec2 tap = touch.location;
    if (isRocketActive || isDecided())
        return false;
    if (!isHintActive) {
        removeHand();
    } else if (const Node* bird = hintedBird()) {
        // With the hint on, a tap that misses its bird is refused before an egg is thrown.
        if (!hitsBird(bird, tap))
            return false;
        disableQuestion();
    }

    checkBirdCollision(tap);
    checkSnakeCollision(tap);
    checkBrainCollision(tap);
    animateMoxAndSling();
    moveEggToLocation(tap);
    playEffect("Level66SlingUsed.mp3");
    return true;
}

std::vector<Node*> Level66::unhitIn(const Node* layer)
{
    // A copy, so erasing leaves the layer as it is. Creatures already hit drop out, which keeps a
    // second egg from counting the same bird twice.
    std::vector<Node*> creatures = layer->children();
    std::erase_if(creatures, [](const Node* creature) { return creature->tag() == hitTag; });
    return creatures;
}

bool Level66::hitsBird(const Node* bird, Vec2 tap) const
{
    Rect box = fullBoundingBox(bird);
    box.width *= 1.5f;
    // The reach is scaled like the pictures: at a measure of 0.5 the 80 pixels become 40.
    return box.intersects({tap, birdReach * measure()});
}

bool Level66::hits(const Node* snakeOrBrain, Vec2 tap) const
{
    return fullBoundingBox(snakeOrBrain).intersects({tap, usualReach * measure()});
}

/// It waits for the egg before its end begins.
void Level66::hit(Node* creature, Action* end)
{
    // This also stops the leave() at the end of the creature's own sequence, so `end` has to
    // remove the creature.
    creature->stopActions();
    creature->setTag(hitTag);
    creature->run(act::sequence(act::wait(eggSeconds), end));
}

void Level66::checkBirdCollision(Vec2 tap)
{
    for (Node* bird : birds())
        if (hitsBird(bird, tap))
            hitBird(bird);
}

void Level66::hitBird(Node* bird)
{
    // The hit counts at once, but the win is asked for only when the bird has shrunk and left.
    hit(bird, act::sequence(shrink(), leave(bird, [this] { checkEndConditions(); })));
    ++birdsHit;
    showBirdsLeft();
}

void Level66::checkSnakeCollision(Vec2 tap)
{
    // Holds the tap by value, as it runs after this method has returned.
    const auto blast = [=, this] {
        playEffect("Common-SFX-hitobstacle.wav");
        effect::blast(this, {.place = tap, .width = 0.1f * size().width, .z = blastZ, .tag = blastTag});
    };
    const auto bite = [this] { checkLoseConditions(); };
    for (Node* snake : snakes()) {
        if (!hits(snake, tap))
            continue;
        // The boosters are asked here to choose the snake's end, and again in
        // checkLoseConditions() when the bite comes, which is after the egg's flight. A potion
        // goes first, so with both on the shield is not spent.
        if (isPotionActive) {
            hit(snake, act::sequence(act::call(blast), shrink(), leave(snake)));
        } else if (isShieldActive) {
            hit(snake, act::sequence(act::call(blast), shrink(), leave(snake, bite)));
        } else {
            playEffect("Level3-MonsterLaugh.mp3");
            hit(snake, act::sequence(act::call(bite), leave(snake)));
        }
    }
}

void Level66::checkBrainCollision(Vec2 tap)
{
    for (Node* brain : brains()) {
        if (!hits(brain, tap))
            continue;
        brainCollectAnimation(brain->position());
        hit(brain, act::sequence(shrink(), act::removeSelf()));
    }
}

void Level66::checkEndConditions()
{
    if (birdsHit >= birdsToWin)
        win();
}

void Level66::checkLoseConditions()
{
    if (isShieldActive)
        boosterShieldUsed();
    else if (!isPotionActive && !hasGrace())
        lose(0.02f);
}
