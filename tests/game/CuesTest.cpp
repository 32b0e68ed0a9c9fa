/*
 * Checks the timing of the swipe and tilt cues by turning what is seen into a string, one letter
 * for each tenth of a second. watch() adds a cue to the scene and samples it through a given
 * function; watchPhone() supplies that function for phones. An expected string such as "ll--" can
 * then be read as a timeline.
 */
#include "RigTest.h"
#include "actors/Cues.h"

class CuesTest : public RigTest {
protected:
    /// Adds the cue and looks at it in the middle of each tenth of a second.
    std::string watch(Node* cue, int tenths, const std::function<char()>& look)
    {
        scene->add(cue);
        std::string seen;
        for (int i = 0; i < tenths; ++i) {
            // Six steps make a tenth of a second. Looking after three of them keeps the sample
            // 0.05 seconds away from changes that fall on a full tenth, so rounding cannot turn a
            // letter.
            driver.steps(3);
            seen += look();
            driver.steps(3);
        }
        return seen;
    }

    std::string watchPhone(Sprite* phone, int tenths)
    {
        // A phone leaves the scene at its end; holding it here lets the samples after that still
        // ask for its parent.
        const Kept<Sprite> kept = phone;
        return watch(phone, tenths, [=] {
            if (!phone->parent())
                return '-';
            // The order matters: a phone that fades is 'f' whatever picture it has, and 'n' is
            // left for one that shows neither tilt.
            return phone->opacity() < 255 ? 'f' : shows(phone, cue::phone::left) ? 'l' : shows(phone, cue::phone::right) ? 'r' : 'n';
        });
    }
};

TEST_F(CuesTest, TheHandSweepsItsLengthAtItsPaceOneWayOrBoth)
{
    for (bool twoWay : {false, true}) {
        Node* cue = cue::swipe(90, {.arrowScale = {0.5f, 1}, .length = 3, .pace = {0.1f, 0.3f, 0.2f, 0.1f}, .twoWay = twoWay});
        const Node* arrow = cue->children().front();
        const Node* hand = cue->children().back();
        // At the top, at the bottom, or between them with the arrow down or up
        const std::string seen = watch(cue, 11, [=] {
            if (!hand->isVisible())
                return '-';
            // Compared with a tolerance, as the hand's place is computed; both ends are 150 from
            // the cue's middle.
            if (std::abs(std::abs(hand->position().y) - 150) < 0.01f)
                return hand->position().y > 0 ? 'T' : 'B';
            return arrow->rotation() == 90 ? 'd' : 'u';
        });
        // One way, a round lasts 0.1 + 0.3 + 0.2 + 0.1 = 0.7 seconds, so the eighth look, at 0.75,
        // finds the hand at the top again. Its way back is hidden, while with twoWay it is shown
        // with the arrow turned.
        EXPECT_EQ(seen, twoWay ? "TdddBBuTTTd" : "TdddBB-Tddd");
    }
}

TEST_F(CuesTest, CuesGrowWithTheWindow)
{
    for (Size window : {Size{1024, 768}, Size{2400, 1080}}) {
        stage().setWindowSize(window);
        const Node* swipe = cue::swipe(0);
        for (const Rect& box : {swipe->toParent().apply(swipe->children().front()->boundingBox()), cue::tilt(cue::phone::up)->boundingBox()}) {
            // The width follows the window's: 153.6 at 1024 and 360 at 2400.
            EXPECT_NEAR(box.width, 0.15 * window.width, 0.01);
            expectNear(box.center(), {window.width / 2, window.height / 2});
        }
    }
}

TEST_F(CuesTest, APhoneStandsStillOrMovesOnceOrForever)
{
    using namespace cue::phone;
    EXPECT_EQ(watchPhone(cue::tilt(left), 4), "llll");
    EXPECT_EQ(watchPhone(cue::tilt(left, 0.2f), 4), "ll--");
    EXPECT_EQ(watchPhone(cue::tiltOnce({right, left}), 11), "nnrrrlllff-");
    EXPECT_EQ(watchPhone(cue::tiltForever({right}), 12), "nnrrrffffnnr");
    // Without a fade the last picture stays through the rest and the next wait, so 'l' is seen
    // four times: twice for its own turn and once for each of those.
    EXPECT_EQ(watchPhone(cue::tiltForever({right, left}, {.wait = 0.1f, .each = 0.2f, .fade = 0, .rest = 0.1f}), 9), "nrrllllrr");
}

TEST_F(CuesTest, APhoneIsGoneWhenItTellsOfItsEndAndSilentWhenRemoved)
{
    std::vector<size_t> childrenAtEnd;
    const auto ended = [&] { childrenAtEnd.push_back(scene->childCount()); };
    scene->add(cue::tiltOnce({cue::phone::left}, {.rest = 0.7f}, ended));
    scene->add(cue::tilt(cue::phone::left, 2, ended), 0, 1);
    driver.wait(1.3);
    EXPECT_TRUE(childrenAtEnd.empty());
    // The first phone ends between 1.3 and 1.5 seconds. The second would end at 2, but is removed
    // before that and must not call.
    driver.wait(0.2);
    scene->removeChild(1);
    driver.wait(1);
    // One call, made with one child left: the phone that ended was already out of the scene, the
    // other still in it.
    EXPECT_EQ(childrenAtEnd, std::vector<size_t>{1});
}
