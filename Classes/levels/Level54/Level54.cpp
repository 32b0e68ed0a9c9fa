/*
 * Builds the scene of a fight and prepares it for each start. The background, the board, the layer
 * for marks and the two fighters hang on one node, `world`, so `clearRun` can drop them together
 * and build them again. `levelStart` fills up the health, clears the counters and adds the two
 * health bars to the same node, which is why it needs a world that is already built.
 */
#include "levels/Level54/Level54.h"

#include "levels/shared/Backdrop.h"

namespace {

constexpr int backgroundZ = 1, boardZ = 4, markZ = 8, foregroundZ = 9, monsterZ = 9, moxZ = 10;
constexpr float barWidth = 0.14f;               // of the window

}

bool Level54::init()
{
    if (!GVLevel::init())
        return false;
    buildWorld();
    return true;
}

void Level54::buildWorld()
{
    add(world = Node::create());
    Backdrop* background = Backdrop::create("Level54_Background.png");
    // The foreground uses the same scale, so the two pictures keep fitting together.
    bgScale = background->fitWidth();
    background->alignBottom();
    world->add(background, backgroundZ);

    world->add(board = Level54Board::create(), boardZ);
    world->add(markLayer = DrawNode::create(), markZ);
    markLayer->setBlend(Blend::add);

    const float ground = board->boxOf(Level54Board::rows - 1).maxY();
    addPicture(world, "Level54_Foreground.png", foregroundZ, {0.5f * size().width, ground}, bgScale, {0.5f, 0.696f});
    addFighters(ground);
}

void Level54::addFighters(float ground)
{
    hero = moxRig = GVTSide::create();
    // Scaled before it is measured, as the height below is that of the scaled figure.
    moxRig->setupInitialScale(1.4f * size().width);
    moxHome = {0.28f * size().width, ground + 0.35f * fullBoundingBox(moxRig).height};
    moxRig->setPosition(moxHome);
    world->add(moxRig, moxZ);
    // As a child of the rig the hammer moves and scales with him, and its offset is in the rig's
    // own units.
    hammer = addPicture(moxRig, "Common-MoxsJungleHammer.png", 10, {-54, -108}, 1.4f, {0, 0});
    resetHammer();

    monster = MonsterMouth::create();
    monster->setupInitialScale(size().width);
    monster->setPosition(0.72f * size().width, ground + 0.5f * fullBoundingBox(monster).height);
    world->add(monster, monsterZ);
}

void Level54::addMoxHealthBar()
{
    HealthBar* bar = moxHealthBar = HealthBar::create(barWidth * size().width);
    Sprite* icon = addPicture(bar, "Common-mox_jump_head.png", 0, {});
    icon->setScale(1.5f * bar->size().height / icon->size().height);
    const Size head = icon->boundingBox().size();
    // The head's middle lies 0.4 of its width beyond the end of the bar, so a tenth of the head
    // overlaps it: 5 points for a head 50 wide.
    icon->setX(-0.5f * bar->size().width - 0.4f * head.width);
    addBarBorder(bar, bar->boundingBox().width)->setPosition(icon->position().x, -0.1f * head.height);
}

void Level54::addMonsterHealthBar()
{
    HealthBar* bar = monsterHealthBar = HealthBar::create(barWidth * size().width, HealthBar::From::right);
    // A second monster serves as the icon, measured by its full box once it is scaled.
    MonsterMouth* icon = MonsterMouth::create();
    icon->setScale(1.8f * bar->size().height / fullBoundingBox(icon).height);
    const Size head = fullBoundingBox(icon).size();
    icon->setPosition(0.5f * bar->size().width + 0.4f * head.width, -0.25f * head.height);
    bar->add(icon);
    Sprite* border = addBarBorder(bar, size().width - bar->boundingBox().width);
    // Mirrors Mox's bar, but goes by the border's own width and not by the head's.
    border->setPosition(0.5f * bar->size().width + 0.4f * border->boundingBox().width, -0.1f * head.height);
}

Sprite* Level54::addBarBorder(HealthBar* bar, float x)
{
    Sprite* border = addPicture(bar, "Level54-HealthBarBorder.png", -2, {});
    border->setScale(2 * bar->size().height / border->size().height);
    // Hangs the bar below the top bar by half the border's height. The border is a child of the
    // bar, so its height must be multiplied by the bar's scale.
    bar->setPosition(x, size().height - GVInGameTopBar::height() - 0.5f * border->boundingBox().height * bar->scale());
    world->add(bar, effectZ);
    return border;
}

// The run

void Level54::levelStart()
{
    GVLevel::levelStart();
    moxHealth = moxHealthBeforeHit = moxFullHealth;
    monsterHealth = monsterHealthBeforeHit = monsterFullHealth;
    attackStage = brainsFound = 0;
    lastStepUndone = false;
    addMoxHealthBar();
    addMonsterHealthBar();
    // A touch or a drag left over from before must not reach into the new run.
    finger.cancel();
    endDrag();
    showHint();
}

void Level54::clearRun()
{
    // The health bars go with it, and `buildWorld` does not bring them back; `levelStart` does.
    // Pointers to the old board and fighters must not be used past this point, until `buildWorld`
    // has set them anew.
    world->removeFromParent();
    buildWorld();
}

void Level54::levelWon()
{
    GVLevel::levelWon();
    disableAllBoosters();
}

void Level54::levelLost()
{
    // The boosters and the mouth are stopped before the base class handles the loss, whereas
    // `levelWon` calls the base class first.
    disableAllBoosters();
    monster->stopAnimateMouth();
    GVLevel::levelLost();
    playEffect("Common-SFX-LevelLose.mp3");
}
