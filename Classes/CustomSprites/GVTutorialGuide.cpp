/*
 * Runs a tutorial on top of a screen with up to four nodes: a hand, a message, a shade and a Next
 * button. Each is made when first needed and kept in a member, so later calls move or rewrite what
 * is there until `endTutorial` removes it and clears the members. Highlighting works by depth: the
 * shade covers the screen, and highlighted nodes are lifted just above it until the next
 * `highlight` puts them back.
 */
#include "CustomSprites/GVTutorialGuide.h"

#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"

namespace {

enum TutorialZ { shadeZ = 137, highlightZ, messageZ, handZ };
constexpr float slideSeconds = 0.25f;
constexpr int taps = 100;

}

void GVTutorialGuide::addTutorialTippoHandWithMessage(Vec2 position, const std::string& message, bool animate, Vec2 offset)
{
    placeHand(position);
    // The tap waits for as long as one slide takes. The action hangs on the hand, so `hideHand`
    // also stops a tap that has not begun.
    if (animate)
        tutorialHand->run(act::sequence(act::wait(slideSeconds), act::call([hand = tutorialHand] { hand->animateTap(taps); })));
    const Size window = stage().windowSize();
    slideIn(message, position + offset + Vec2{look.messagePlace.x * window.width, look.messagePlace.y * window.height});
    if (!tutorialShade)
        addShade();
    if (look.hasNextButton && !tutorialNextButton) {
        const Size box{0.2f * window.width, 0.1f * window.height};
        const float margin = 0.01f * window.width;
        // In a window of 1000 by 500 the button measures 200 by 50 and stands at (790, 10), in the
        // lower right corner.
        tutorialNextButton = GVButton::createMenuButton({{window.width - box.width - margin, margin}, box}, "Next", "PauseMenuResume.png");
        guidedScreen->add(tutorialNextButton, handZ);
    }
}

void GVTutorialGuide::placeHand(Vec2 position)
{
    if (!tutorialHand) {
        tutorialHand = HandCommon::create();
        tutorialHand->setupInitialScale(stage().windowSize().width);
        tutorialHand->setRotation(30);
        tutorialHand->setVisible(true);
        guidedScreen->add(tutorialHand, handZ);
    }
    // `hideHand` ends the earlier tap but also hides the hand. The visibility is saved around it,
    // so a hand that was hidden on purpose stays hidden when it moves.
    const bool isVisible = tutorialHand->isVisible();
    hideHand();
    tutorialHand->setVisible(isVisible);
    tutorialHand->setPosition(position);
}

void GVTutorialGuide::tapFromBelow(Vec2 point)
{
    // The hand is placed backwards from the end of its tap: turned as at the lowest point, it is
    // measured from its origin to its tap mark, then set so that mark and dip together land on
    // `point`. With a reach of (60, 90), a point at (500, 400) puts the hand at (400, 350). Only
    // then does it turn back to its starting angle.
    constexpr float degrees = -80;
    // At the lowest point of a tap, where its mark flashes
    constexpr float turn = 30;
    constexpr Vec2 dip{40, -40};
    tutorialHand->setRotation(degrees + turn);
    const Vec2 reach = tutorialHand->pointToWorld(tutorialHand->getTapSprite()->position()) - tutorialHand->pointToWorld({});
    tutorialHand->setPosition(point - reach - dip);
    tutorialHand->animateTap(taps);
    tutorialHand->setRotation(degrees);
}

void GVTutorialGuide::hideHand()
{
    tutorialHand->stopActions();
    tutorialHand->stopAnimations();
    tutorialHand->getTapSprite()->setVisible(false);
    tutorialHand->setVisible(false);
}

void GVTutorialGuide::slideIn(const std::string& message, Vec2 place)
{
    const Size window = stage().windowSize();
    const float width = 0.3f * window.width;
    // In a window 1000 wide the box is 300 wide and starts at -300, just out of sight on the left.
    const Vec2 start{-width, place.y};
    if (!tutorialMessageLabel) {
        tutorialMessageLabel = GVSingleton::createAppLabel(message, look.fontHeight * window.height);
        tutorialMessageLabel->setColor(goldColor);
        tutorialMessageLabel->setAnchor(0, 1);
        tutorialMessageLabel->setBox(width, 0);
        tutorialMessageLabel->setPosition(start);
        tutorialMessageLabel->run(act::moveTo(slideSeconds, place));
        guidedScreen->add(tutorialMessageLabel, messageZ);
        return;
    }
    // Stops a slide still under way together with its pending change of text, so that the latest
    // message wins. The old text then leaves on the right, is replaced out of sight, and comes in
    // again from the left. The callback holds copies of message and place, since it runs after
    // this method has returned.
    tutorialMessageLabel->stopActions();
    tutorialMessageLabel->run(act::sequence(
        act::moveTo(slideSeconds, {window.width + width, tutorialHand->position().y}),
        act::call([=, label = tutorialMessageLabel] {
            label->setText(message);
            label->setPosition(start);
        }),
        act::moveTo(slideSeconds, place)));
}

void GVTutorialGuide::addShade()
{
    Node* holder = shadeHolder ? shadeHolder : guidedScreen;
    tutorialShade = Sprite::create();
    tutorialShade->setAnchor(0, 0);
    tutorialShade->setPart({{}, stage().windowSize()});
    // Cancels the holder's own offset: in a holder whose box begins at (0, 850) the shade stands
    // at (0, -850) and so starts at the window's corner.
    tutorialShade->setPosition(-holder->boundingBox().origin());
    tutorialShade->setColor(black);
    tutorialShade->setOpacity(look.shade);
    holder->add(tutorialShade, shadeZ);
}

void GVTutorialGuide::highlight(const std::vector<Node*>& nodes)
{
    // Earlier nodes go back before new depths are noted. Otherwise a node highlighted twice
    // running would be remembered with `highlightZ` as its own depth. The list holds plain
    // pointers, so a highlighted node must live until the next call.
    for (const auto& [node, z] : highlights)
        node->setZ(z);
    highlights.clear();
    for (Node* node : nodes) {
        highlights.push_back({node, node->z()});
        node->setZ(highlightZ);
    }
}

void GVTutorialGuide::pointAtLeftButton(Node* titleBar, const std::string& message, float drop)
{
    const Size window = stage().windowSize();
    highlight({titleBar});
    addTutorialTippoHandWithMessage({0.08f * window.width, 0.9f * window.height}, message, true, {0, -drop * window.height});
    // Negating both scales equals half a turn. The hand keeps its scale until `endTutorial`, so a
    // second call on the same hand would turn it back.
    tutorialHand->setScale(-tutorialHand->scaleX(), -tutorialHand->scaleY());
    tutorialHand->setVisible(true);
    tutorialNextButton->setVisible(false);
}

bool GVTutorialGuide::isNextTapped(Vec2 point) const
{
    // `point` has to be in the space of the guided screen, which holds the button.
    return tutorialNextButton && tutorialNextButton->isVisible() && tutorialNextButton->boundingBox().contains(point);
}

void GVTutorialGuide::endTutorial()
{
    // Depths are restored first, then the parts go. Parts that were never made are skipped, so
    // this may be called when no tutorial runs.
    highlight({});
    for (Node* part : {static_cast<Node*>(tutorialHand), static_cast<Node*>(tutorialMessageLabel),
                       static_cast<Node*>(tutorialShade), static_cast<Node*>(tutorialNextButton)})
        if (part)
            part->removeFromParent();
    tutorialHand = nullptr;
    tutorialMessageLabel = nullptr;
    tutorialShade = nullptr;
    tutorialNextButton = nullptr;
    tutorialStep = 0;
}
