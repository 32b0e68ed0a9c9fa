/*
 * Drives a horizontal scroll view with made-up touches and checks its offset, its calls of
 * onScroll and its clipping. The view covers 400 by 200 points from (100, 100) and its content is
 * 1000 wide, so the offset rests between -600 and 0. Touches go through the stage's input and take
 * effect as steps pass. A drag ends with the finger held still, so that lifting it starts no
 * coasting.
 */
#include "StageTest.h"

#include "engine/draw/Surface.h"

namespace engine {

namespace {

class ScrollViewTest : public StageTest {
protected:
    ScrollViewTest()
    {
        showScene()->add(view);
        view->setPosition(100, 100);
        view->setContentSize({1000, 200});
        view->onScroll = [this] { ++scrolls; };
    }

    /// A finger that goes from one place to another in so many steps, and stays there for as long.
    static void drag(Vec2 from, Vec2 to, int count)
    {
        input().touchDown(0, from);
        // The last move lands exactly on the goal, as i / count is then 1.
        for (int i = 1; i <= count; ++i) {
            steps(1);
            input().touchMove(0, from + (to - from) * (static_cast<float>(i) / count));
        }
        steps(count);
    }

    static void lift()
    {
        // The finger goes up at the origin, far from where it was. That place must not count as a
        // movement.
        input().touchUp(0, {});
        steps(1);
    }

    ScrollView* view = ScrollView::create({400, 200}, ScrollView::Direction::horizontal);
    int scrolls = 0;
};

TEST_F(ScrollViewTest, TheContentFollowsTheFingerAndComesToRestWithinItsEnds)
{
    // The cases build on each other: the second starts at -100 and moves by -250 to -350, the
    // third reaches -700 and springs back to -600, and the fourth moves by 790 from there to 190.
    // The trembling finger moves by 5 points, too little to scroll.
    const struct {
        const char* name;
        Vec2 from, to;
        float held, rest;                       ///< where it is under the finger, and at last
    } cases[] = {
        {"along", {400, 200}, {300, 250}, -100, -100},
        {"further", {400, 200}, {150, 200}, -350, -350},
        {"beyond the far end", {400, 200}, {50, 200}, -700, -600},
        {"beyond the near end", {110, 200}, {900, 200}, 190, 0},
        {"across", {400, 200}, {400, 280}, 0, 0},
        {"a finger that trembles", {400, 200}, {396, 203}, 0, 0},
        {"from outside", {90, 200}, {400, 200}, 0, 0},
    };
    for (const auto& [name, from, to, held, rest] : cases) {
        const float before = view->offset().x;
        scrolls = 0;
        drag(from, to, 10);
        EXPECT_FLOAT_EQ(view->offset().x, held) << name;
        // onScroll must be called if the offset changes, and must stay silent if it doesn't.
        EXPECT_EQ(scrolls > 0, held != before) << name;
        lift();
        steps(120);
        EXPECT_EQ(view->offset(), Vec2(rest, 0)) << name;
    }
}

TEST_F(ScrollViewTest, AFlickCoastsUntilAFingerStopsIt)
{
    input().touchDown(0, {400, 200});
    for (int i = 1; i <= 5; ++i) {
        // There is no pause before the finger is lifted, so its speed of 10 points a step is kept.
        input().touchMove(0, {400.0f - 10 * i, 200});
        steps(1);
    }
    lift();
    steps(10);
    const float coasted = view->offset().x;
    // The finger itself accounts for 50 points, so more than 40 come from coasting.
    EXPECT_LT(coasted, -90);

    scrolls = 0;
    tap({300, 200});
    steps(10);
    EXPECT_EQ(view->offset().x, coasted);
    EXPECT_EQ(scrolls, 0);
}

TEST_F(ScrollViewTest, ALockedOneLetsTouchesPass)
{
    int touches = 0;
    TouchListener* beneath = TouchListener::create();
    beneath->began = [&](const Touch&) { ++touches; return false; };
    input().add(beneath, stage().scene());
    view->setLocked(true);
    drag({400, 200}, {300, 200}, 5);
    lift();
    EXPECT_EQ(view->offset().x, 0);
    EXPECT_EQ(touches, 1);

    view->setLocked(false);
    // Hiding the scene must keep the view inside it from scrolling too.
    stage().scene()->setVisible(false);
    drag({400, 200}, {300, 200}, 5);
    lift();
    EXPECT_EQ(view->offset().x, 0);

    stage().scene()->setVisible(true);
    drag({400, 200}, {300, 200}, 5);
    EXPECT_EQ(view->offset().x, -100);
}

TEST_F(ScrollViewTest, ItsContentShowsOnlyInside)
{
    const auto surface = Surface::offscreen(10, 10);
    // The sheet reaches beyond the view on all sides, so the clipping alone decides what is seen.
    Layer* sheet = ColorLayer::create(white, 255, {2000, 2000});
    sheet->setPosition(-100, -100);
    view->content()->add(sheet);
    RenderTexture* picture = RenderTexture::create(600, 400);
    picture->draw(view);
    const auto pixels = picture->read(0, 0, 600, 400);
    ASSERT_EQ(pixels.size(), 600u * 400);
    EXPECT_EQ(std::count_if(pixels.begin(), pixels.end(), [](const auto& pixel) { return pixel.alpha == 255; }), 400 * 200);
    // The count gives the size of the visible part. This pixel at (100, 100), the view's corner,
    // ties it to its place.
    EXPECT_EQ(pixels[100 * 600 + 100].alpha, 255);
}

}

}
