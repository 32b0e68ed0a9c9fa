/*
 * Puts a display of the booster stock on a shop page and hands both bar buttons to the delegate.
 * The booster view gets no delegate of its own, so it turns touches down.
 */
#include "CustomSprites/GVBankScreen.h"

void GVBankScreen::initialize()
{
    addPage("IconBack.png", "Bank");
    const Size window = size();
    boostersView = GVAllBoostersView::createWithRect({0.2f * window.width, 0.2f * window.height, 0.6f * window.width, 0.6f * window.height});
    add(boostersView);
}

void GVBankScreen::show()
{
    GVSharedScreen::show();
    // The stock may have changed since the page was last shown.
    boostersView->refreshBoosters();
}

void GVBankScreen::topNavBarLeftButtonSelected()
{
    if (delegate)
        delegate->bankScreenBackButtonSelected();
}

void GVBankScreen::topNavBarRightButtonSelected()
{
    if (delegate)
        delegate->bankScreenCancelButtonSelected();
}
