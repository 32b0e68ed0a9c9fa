/*
 * Shows the box that counts down the lock of the bonus level, moves the clock, and checks when
 * level 999 opens and what the box tells its delegate. The fixture is that delegate and writes the
 * answers into a string, so their order and number can be compared. The lock starts at the current
 * time before the box is shown.
 */
#include "CustomSprites/GVConfirmationBox.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "platform/desktop/Screen.h"

#include <cmath>

namespace {

class BonusLockTest : public GameTest, public GVConfirmationBoxDelegate {
protected:
    BonusLockTest()
    {
        GVStorage::initialize();
        GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
        stage().show(Scene::create());
        const Size window = stage().windowSize();
        GVConfirmationBox::showWithTitleAndMessageInViewWithOk("Locked", "", stage().scene(), this, true, {window.width / 2, window.height / 2});
    }
    void confirmationBoxAcceptSelected() override
    {
        // With removesBox set, the box is removed from within its own call, before it can go on to
        // decline.
        answers += "accept ";
        if (removesBox)
            stage().scene()->removeChild(GVConfirmationBox::boxTag);
    }
    void confirmationBoxDeclineSelected() override { answers += "decline "; }

    std::string answers;
    bool removesBox = false;
};

TEST_F(BonusLockTest, TheBoxCountsDownAndThenUnlocksTheLevel)
{
    driver.later(3600);
    driver.wait(1);
    EXPECT_TRUE(desktop::nodeWithText("04 : 59 : 59"));
    // The lock lasts six hours: 3600 s, 1 s, these 17998 s and the last second make 21600.
    driver.later(5 * 3600 - 2);
    driver.steps(1);
    EXPECT_TRUE(GVStorage::isLevelLocked(999));
    driver.wait(1);
    EXPECT_FALSE(GVStorage::isLevelLocked(999));
    EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), 999);
    EXPECT_EQ(answers, "accept decline ");
    EXPECT_FALSE(desktop::nodeWithText("Locked"));
}

TEST_F(BonusLockTest, AnAnsweredBoxGoesOnCounting)
{
    driver.steps(1);
    EXPECT_TRUE(driver.tap("Ok"));
    EXPECT_EQ(answers, "decline ");
    driver.later(GVStorage::bonusLevelLockSeconds);
    driver.steps(1);
    EXPECT_FALSE(GVStorage::isLevelLocked(999));
    EXPECT_EQ(answers, "decline accept decline ");
}

TEST_F(BonusLockTest, ABoxThatItsOwnerRemovesSaysNoMore)
{
    removesBox = true;
    driver.later(GVStorage::bonusLevelLockSeconds);
    driver.steps(2);
    EXPECT_EQ(answers, "accept ");
    EXPECT_FALSE(GVStorage::isLevelLocked(999));
}

// A comparison with NaN is false, so a start like this must not leave the level locked for ever.
TEST_F(BonusLockTest, ALockWithoutAProperStartHasRunOut)
{
    GVStorage::setBonusLevelLockStartTime(std::nan(""));
    driver.steps(1);
    EXPECT_FALSE(GVStorage::isLevelLocked(999));
}

TEST_F(BonusLockTest, AClockThatWasSetBackStartsTheLockAgain)
{
    // The stored start now lies about eleven days in the future. It is set to the present, so that
    // the wait is no longer than one full lock.
    driver.later(-1e6);
    driver.steps(1);
    EXPECT_EQ(GVStorage::getBonusLevelLockStartTime(), GVStorage::currentTime());
}

}
