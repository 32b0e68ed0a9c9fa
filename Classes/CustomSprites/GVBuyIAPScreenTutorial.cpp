/*
 * Leads the player through the first card as a chain of steps kept in `tutorialStep`.
 * `checkTriggerTutorial` sets up the first one when the page is shown, and `continueTutorial` gets
 * the touches and lets one pass only if it fits the present step. The brains price can be left by
 * the Next button or by a real purchase, whose answer in the page's confirmation methods shows the
 * way back.
 */
#include "CustomSprites/GVBuyIAPScreen.h"

#include "GVStorage.h"

// The tutorial explains the first card: its info button, its price in dollars and in brains, and the way back.

void GVBuyIAPScreen::checkTriggerTutorial()
{
    if (!GVStorage::getShopIntroPlay() || items.empty())
        return;
    const Size window = size();
    const GVBoosterIAPItem* card = items.front();
    endTutorial();
    // The button's place is given inside its card, so the card converts it. The hand goes an
    // eighth of the card's height above it: 50 for a card 400 high.
    const Vec2 slot = card->pointToWorld(card->boosterButton->position()) + Vec2{0, 0.125f * card->size().height};
    addTutorialTippoHandWithMessage(slot, "Each Booster is special", false, {0.14f * window.width, 0});
    highlight({scrollView});
    // This step ends with a tap on the info button, not with Next.
    tutorialNextButton->setVisible(false);
    pointAtInfoButton("Here you can see how each booster can help you in a level. For example...",
                      {0.08f * window.width, -0.23f * window.height});
    tutorialStep = infoStep;
}

void GVBuyIAPScreen::continueTutorial(const Touch& touch)
{
    GVBoosterIAPItem* card = items.front();
    const bool isNext = isNextTapped(pointFromWorld(touch.location));
    if (tutorialStep == infoStep && card->touchedInfoButton(touch)) {
        card->touchInfoButton(touch, false);
        pointAtInfoButton("", {});
        hideHand();
        // No branch answers this step, so taps during the two seconds of waiting are ignored and
        // the price is told once.
        tutorialStep = turnedStep;
        // The touch is captured by copy, because the reference is not good for use after this
        // call. `tellMoneyPrice` hands it to the card again.
        run(act::sequence(act::wait(2), act::call([=, this] { tellMoneyPrice(touch); })));
    } else if (tutorialStep == moneyStep && isNext) {
        tellBrainsPrice();
    } else if (tutorialStep == brainsStep && isNext) {
        showWayBack("You can go back to the shop page through here.");
    } else if (tutorialStep == brainsStep && canPayBrains() && card->touchedSecondButton(touch)) {
        hideHand();
        // The step stays at `brainsStep`, by which the confirmation answers know that the way back
        // comes next.
        buyIAPWithPackage(card->secondPackage);
    }
}

void GVBuyIAPScreen::pointAtInfoButton(const std::string& message, Vec2 offset)
{
    // From up there it points down at the button.
    const Vec2 reach{1.2f * tutorialHand->getTapSprite()->position().x * tutorialHand->scale(), -scrollView->position().y};
    addTutorialTippoHandWithMessage(items.front()->getInfoButtonPosition() - reach, message, true, offset);
}

void GVBuyIAPScreen::tellMoneyPrice(const Touch& touch)
{
    logLine("Touch Location (%f, %f)", touch.location.x, touch.location.y);
    GVBoosterIAPItem* card = items.front();
    card->touchInfoButton(touch, true);
    tutorialHand->setRotation(45);
    const Size button = card->getTopIAPButtonSize();
    // The amounts in this text are fixed and not read from `firstPackage`; both have to change
    // together.
    addTutorialTippoHandWithMessage(card->getTopIAPButtonPosition() + Vec2{0.25f * button.width, 1.3f * button.height},
                                    "You can get three of these boosters for only $0.99!", false, {0.59f * button.width, -button.height});
    hideHand();
    tutorialNextButton->setVisible(true);
    tutorialStep = moneyStep;
}

void GVBuyIAPScreen::tellBrainsPrice()
{
    const GVBoosterIAPItem* card = items.front();
    const Size hand = tutorialHand->handSize();
    const Vec2 place{card->position().x + 0.5f * card->size().width - 0.55f * hand.width,
                     card->getBottomIAPButtonPosition().y + 0.5f * card->getBottomIAPButtonSize().height + hand.height};
    const Size button = card->getTopIAPButtonSize();
    const Vec2 lower{0, 0.35f * hand.height};   // or its finger would end at the button above
    // The hand is lowered, and the message offset gets the same amount back.
    addTutorialTippoHandWithMessage(place - lower, "Or you can trade in 30 brains for 3 of these boosters.", true,
                                    lower + Vec2{0.59f * button.width, -button.height});
    tutorialHand->setVisible(true);
    if (!canPayBrains())
        hideHand();
    // Exactly one way on is offered: the hand at the button if the brains suffice, otherwise Next.
    tutorialNextButton->setVisible(!canPayBrains());
    tutorialStep = brainsStep;
}

bool GVBuyIAPScreen::canPayBrains() const
{
    // The exact price is enough. This reads the package, while the 30 in the message is fixed
    // text.
    return GVStorage::getTotalBrainCount() >= items.front()->secondPackage->price;
}

void GVBuyIAPScreen::showWayBack(const std::string& message)
{
    pointAtLeftButton(topNavBar, message, 0.4f);
    tutorialStep = wayBackStep;
}
