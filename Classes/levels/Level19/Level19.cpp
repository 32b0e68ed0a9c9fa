/*
 * Builds the cart scene, resets it for a run and keeps the rows coming. One Level19Run is shared
 * by address with the background and the rows, so they all see the same speed and counts. Each row
 * queues the next through nextRowIn, until the finish line has been shown.
 */
#include "levels/Level19/Level19.h"

namespace {

constexpr int cartZ = 100, moxZ = 101;
constexpr float secondsBetweenRocketRows = 0.2f;

/// Up, down and back by so many points, without end.
Action* rattle(float way)
{
    const auto move = [](float y) { return act::moveBy(0.1f, {0, y}); };
    // The four moves add up to zero, so the rider stays true to its lane however long it rattles.
    return act::forever(act::sequence(move(way), move(-way), move(-way), move(way)));
}

}

bool Level19::init()
{
    if (!GVLevel::init())
        return false;
    add(background = Level19BG::create(&state));
    addCart();
    addMox();
    return true;
}

void Level19::addCart()
{
    cart = addPicture(this, "Level19-cart.png", cartZ, at(0.25f, 0.5f));
    cart->setScale(background->bgScale() * 130 * 0.9f / cart->size().height);
    cart->setTag(cartTag);
    cart->run(rattle(0.5f * background->bgScale()));

    rocketSprite = CommonRocketTop::create();
    rocketSprite->setupInitialScale(0.4f * size().width);
    rocketSprite->startAnimation();
    rocketSprite->setPosition(0, cart->size().height / 2);
    rocketSprite->setVisible(false);
    cart->add(rocketSprite, -1);

    whiteCart = addPicture(cart, "Level19-cart_white.png", 0, {0, 0}, 1, {0, 0});
    whiteCart->setVisible(false);
}

void Level19::addMox()
{
    mox = GVTTop::create();
    mox->setScale(0.15f * background->bgScale());
    mox->setPosition(cart->position());
    // The negative way makes Mox go down while the cart goes up.
    mox->run(rattle(-0.7f * background->bgScale()));
    add(mox, moxZ);
}

// The run

void Level19::levelStart()
{
    GVLevel::levelStart();
    // Assigned in place, so the pointers held elsewhere stay valid. It must come before the start
    // booster, as enableRocket writes into the state and also clears kShowTutorial.
    state = {};
    kShowTutorial = true;
    enableStartBooster();
    if (isRocketActive)
        state.forceSingle = false;
    addObstaclesLayer();
    state.addBrainNumber = 5 + randomNumber() % 5;

    for (Node* rider : std::initializer_list<Node*>{cart, mox}) {
        rider->stopActions(moveTag);
        rider->setPosition(at(0.25f, 0.5f));
    }
    moveBacktoRestState();
    background->startMovement();
}

void Level19::clearRun()
{
    // rows returns a list of its own, so removing nodes doesn't upset the loop.
    for (Node* row : rows())
        row->removeFromParent();
}

void Level19::levelWon()
{
    moveBacktoRestState();
    disableAllBoosters();
    GVLevel::levelWon();
}

void Level19::levelLost()
{
    moveBacktoRestState();
    if (isHintActive)                           // a hand has come in the step of the hit
        disableQuestion();
    GVLevel::levelLost();
}

// Rows

void Level19::addObstaclesLayer()
{
    if (state.finishLineDisplayed)
        return;
    Level19Obstacles* row = Level19Obstacles::create(&state, cart, background->bgScale());
    row->startMovement();
    add(row, 0, rowTag);
    if (!isRocketActive)
        nextRowIn(2.5f * state.levelMoveSpeed);
    else if (state.obstaclesCreated < rocketEndRow - 3)
        nextRowIn(secondsBetweenRocketRows);
}

void Level19::nextRowIn(float seconds)
{
    // Other methods queue rows too; cancelling first leaves at most one waiting.
    cancel(&Level19::addObstaclesLayer);
    after(seconds, &Level19::addObstaclesLayer);
}

std::vector<Level19Obstacles*> Level19::rows() const
{
    std::vector<Level19Obstacles*> found;
    for (Node* node : children())
        if (node->tag() == rowTag)
            found.push_back(static_cast<Level19Obstacles*>(node));
    return found;
}
