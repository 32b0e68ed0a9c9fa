/*
 * Advances the run step by step and brings birds and brains into the sky. update goes through
 * tutorial, pace, rocket, brains, win and hint before it looks at the birds, while a timer calls
 * createChilds to add new ones. save and drown end a bird's flight, and the state they set keeps
 * checkBirds from handling the same bird twice. The count of saved birds drives the pace, the
 * brains, the rocket's end and the win.
 */
#include "levels/Level10/Level10Layer.h"

#include "GVSingleton.h"
#include "actors/BrainsCommon.h"

using State = Level10Bird::State;

/// A win goes before a loss in the same step.
void Level10Layer::update(float)
{
    if (lesson != Lesson::over)
        tutorialBirds();
    // Not an else, since tutorialBirds may have ended the lessons in this very step.
    if (lesson == Lesson::over)
        adjustSpeed();
    if (isRocketActive && birdsSaved >= rocketEndCount)
        disableRocket();
    if (birdsSaved >= nextBrain)
        addBrain();
    if (birdsSaved >= birdsToSave)
        return win();
    // No hint bird and nothing scheduled means that the delay is over but no bird was in view yet.
    if (isHintActive && !hintBird && !isScheduled(&Level10Layer::holdAndPoint))
        holdAndPoint();
    checkBirds();
}

// Birds come

bool Level10Layer::Coin::toss()
{
    const bool tossed = randomNumber() % 2 == 1;
    // A toss that would make three alike is turned round. With both memories false, as `sides`
    // starts a run, the first result is true either way, so the first bird comes from the right.
    const bool result = tossed == last && last == secondLast ? !tossed : tossed;
    secondLast = std::exchange(last, result);
    return result;
}

Level10Bird* Level10Layer::addBird(bool isBlue)
{
    const bool isTutorial = lesson != Lesson::over;
    Level10Bird* bird = Level10Bird::create({.isBlue = isBlue, .fromRight = sides.toss(), .isTutorial = isTutorial, .speed = birdSpeed()});
    sky->add(bird);
    return bird;
}

// The list is separate from the sky's own, so a bird may leave the sky while a caller goes through
// it.
std::vector<Level10Bird*> Level10Layer::birds() const
{
    std::vector<Level10Bird*> found;
    for (Node* child : sky->children())
        if (auto* bird = dynamic_cast<Level10Bird*>(child))
            found.push_back(bird);
    return found;
}

void Level10Layer::createChilds()
{
    // In slow motion about 30 of 100 turns bring no bird, on top of the tripled interval.
    const bool isSkipped = lesson != Lesson::over || (isSlowMotionActive && randomNumber() % 100 < 30);
    if (!isSkipped)
        addBird(kinds.toss());
}

/// Each colour comes again until one of it is saved.
void Level10Layer::tutorialBirds()
{
    // When a rocket ends, it removes birds that are still in danger. Without the test for a parent
    // the lesson would wait for such a bird without end.
    if (tutorialBird->isInDanger() && tutorialBird->parent())
        return;
    if (tutorialBird->state() == State::saved)
        lesson = lesson == Lesson::blueBird ? Lesson::redBird : Lesson::over;
    if (lesson != Lesson::over)
        tutorialBird = addBird(lesson == Lesson::blueBird);
    else
        resumeCreatingChilds();
}

/// At the tutorial's end, and with every tenth bird.
void Level10Layer::adjustSpeed()
{
    if (birdsSaved < nextSpeedUp)
        return;
    nextSpeedUp += birdsToSpeedUp;
    resumeCreatingChilds();
}

float Level10Layer::spawnInterval() const
{
    // The product is a float before the division, so no fraction is lost. Once ten birds are saved
    // nextSpeedUp is 20, which gives 0.76 seconds, or 2.28 in slow motion.
    const float interval = 1 - 0.12f * nextSpeedUp / birdsToSpeedUp;
    return isRocketActive ? 0.2f : isSlowMotionActive ? 3 * interval : interval;
}

// Birds go

void Level10Layer::checkBirds()
{
    const Rect lavaBox = lava->boundingBox();
    for (Level10Bird* bird : birds()) {
        if (bird->isPaused())
            continue;
        bird->keepSpeed(birdSpeed());
        if (bird->state() != State::flying)
            continue;
        if (isRocketActive && bird->position().y < 0.85f * size().height)
            save(bird);
        else if (lavaBox.contains(bird->position()))
            drown(bird);
    }
}

void Level10Layer::save(Level10Bird* bird)
{
    bird->birdSavedSuccessfully();
    playEffect("Level10-SFX-BirdSound.mp3");
    // This stands before the return for lessons, so that saving a tutorial bird ends a hint as
    // well.
    if (isHintActive)
        disableQuestion();
    if (lesson != Lesson::over)
        return;
    ++birdsSaved;
    showBirdsLeft();
}

void Level10Layer::drown(Level10Bird* bird)
{
    bird->drown();
    if (isPotionActive || isShieldActive) {
        playEffect("Level10-SFX-DrownSound.mp3");
        boosterShieldUsed();
    } else if (!isHintActive && !hasGrace()) {
        playEffect("Level10-SFX-HitSound.mp3");
        lose();
    }
}

// Brains

void Level10Layer::addBrain()
{
    // The mark moves on even when no brain follows, or update would come here again at each step.
    nextBrain += GVSingleton::getRandomIntegerBetween(10, 14);
    if (brainsDroped == 3)
        return;
    ++brainsDroped;
    const auto [width, height] = size();
    const float x = std::trunc(0.45f * width) + randomNumber() % static_cast<int>(0.2f * width);
    BrainsCommon* brain = BrainsCommon::create(width, {x, 1.2f * height});
    brain->setCascadesOpacity(true);
    brain->animateBrainIdle();
    brain->run(act::sequence(act::moveTo(6, {x, 0.45f * height}), act::fadeOut(0.5f), act::removeSelf()));
    sky->add(brain, 0, fallingBrainTag);
}

std::vector<Node*> Level10Layer::brains() const
{
    std::vector<Node*> found = sky->children();
    // A collected brain loses its tag at the tap, so it drops out here although it stays in the
    // sky for another second.
    std::erase_if(found, [](const Node* child) { return child->tag() != fallingBrainTag; });
    return found;
}
