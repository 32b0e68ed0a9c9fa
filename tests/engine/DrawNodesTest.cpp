/*
 * Builds small trees of sprites under the scene, draws them and compares what was drawn, read back
 * as letters, with an expected picture. A picture is drawn anew by every shown(), so a change made
 * between two calls shows in the second. Its first line is the top of the stage, while y grows
 * upwards. The tests of batching read the renderer's count of draw calls after shown(), because it
 * tells about the picture drawn last.
 */
#include "DrawTest.h"

#include <functional>

namespace engine {

TEST_F(DrawTest, aSpriteStandsTurnsAndMirrorsAsAsked)
{
    // The sprite is 20 × 20 and its anchor lands on (30, 30), so by default it covers 20 to 40
    // both ways: the third and fourth letters. With the anchor at (0, 1.5) the turning point lies
    // 10 above its upper-left corner. The sprite then reaches from 0 to 20 across and from -30 to
    // -10 up; a quarter turn clockwise makes that -30 to -10 across and -20 to 0 up, which is 0 to
    // 20 and 10 to 30 on the stage.
    struct { const char* what; std::function<void(Sprite&)> change; const char* picture; } cases[] = {
        {"in its middle", [](Sprite&) {}, R"(
......
......
..RG..
..BW..
......
......
)"},
        {"by its lower-left corner", [](Sprite& sprite) { sprite.setAnchor(0, 0); }, R"(
......
...RG.
...BW.
......
......
......
)"},
        {"a quarter turn clockwise", [](Sprite& sprite) { sprite.setRotation(90); }, R"(
......
......
..BR..
..WG..
......
......
)"},
        {"a quarter turn about a corner outside", [](Sprite& sprite) { sprite.setAnchor(0, 1.5f); sprite.setRotation(90); }, R"(
......
......
......
BR....
WG....
......
)"},
        {"flipped", [](Sprite& sprite) { sprite.setFlippedX(true); }, R"(
......
......
..GR..
..WB..
......
......
)"},
        {"upside down by a flag", [](Sprite& sprite) { sprite.setFlippedY(true); }, R"(
......
......
..BW..
..RG..
......
......
)"},
        {"stretched and mirrored by a negative scale", [](Sprite& sprite) { sprite.setScale(-2, 1); }, R"(
......
......
.GGRR.
.WWBB.
......
......
)"},
        {"turned like a card", [](Sprite& sprite) { sprite.setFlipTurn(180); }, R"(
......
......
..GR..
..WB..
......
......
)"},
        {"a part", [](Sprite& sprite) { sprite.setPart({10, 0, 10, 20}); sprite.setAnchor(0, 0); }, R"(
......
...G..
...W..
......
......
......
)"},
        {"beyond the picture its edge goes on", [](Sprite& sprite) { sprite.setPart({0, 0, 30, 30}); sprite.setAnchor(0, 0); }, R"(
...RGG
...BWW
...BWW
......
......
......
)"},
        {"tinted and half there", [](Sprite& sprite) { sprite.setColor({255, 255, 0}); sprite.setOpacity(128); }, R"(
......
......
..rg..
...y..
......
......
)"},
    };
    for (const auto& [what, change, picture] : cases) {
        Sprite* sprite = fourFieldsSprite();
        sprite->setPosition(30, 30);
        change(*sprite);
        scene->add(sprite);
        EXPECT_EQ(shown(), picture) << what;
        // Without this the next case would be drawn over the sprite of this one.
        scene->removeChildren();
    }
}

TEST_F(DrawTest, childrenLieByDepthThenInTheOrderAdded)
{
    // Children are placed from the parent's lower-left corner: green at (-10, -10) starts at (0,
    // 0) on the stage. Its negative depth puts it beneath the parent itself. Blue was added before
    // white and yellow but covers both, as depth counts before order.
    Sprite* parent = box(red, {10, 10, 40, 40});
    scene->add(parent);
    parent->add(box(green, {-10, -10, 20, 20}), -1);
    parent->add(box(blue, {20, 20, 20, 20}), 2);
    parent->add(box(white, {10, 10, 20, 20}), 1);
    parent->add(box({255, 255, 0}, {30, 30, 20, 20}), 1);
    EXPECT_EQ(shown(), R"(
....YY
.RRBBY
.RWBB.
.RWWR.
GRRRR.
GG....
)");
    parent->setVisible(false);
    EXPECT_EQ(shown(), "\n......\n......\n......\n......\n......\n......\n");
}

TEST_F(DrawTest, opacityAndColourReachChildrenOnlyWhereTheyAreLetThrough)
{
    Node* outer = Node::create();
    outer->setOpacity(128);
    outer->setColor(red);
    Node* inner = Node::create();
    inner->add(box(white, {0, 0, 60, 60}));
    outer->add(inner);
    scene->add(outer);
    // Index 0 of the text is a line break, so index 1 is the field at the top left.
    const auto corner = [this] { return shown()[1]; };
    EXPECT_EQ(corner(), 'W');
    outer->setCascadesOpacity(true);
    EXPECT_EQ(corner(), 'W') << "the node between stops it";
    inner->setCascadesOpacity(true);
    EXPECT_EQ(corner(), 'w');
    outer->setCascadesColor(true);
    inner->setCascadesColor(true);
    EXPECT_EQ(corner(), 'r');
}

TEST_F(DrawTest, blendingAddsWithOrWithoutOpacity)
{
    scene->add(box(red, {0, 0, 60, 60}));
    int x = 0;
    // Over red, half of green gives (127, 128, 0) when it replaces, read as y. Adding leaves red
    // at 255 and gives 128 of green, a mixture without a letter, hence the question marks. The
    // last way ignores the opacity and adds all of green, which makes yellow.
    for (const Blend blend : {Blend::normal, Blend::add, Blend::addFull}) {
        Sprite* above = box(green, {static_cast<float>(x), 0, 20, 60});
        above->setOpacity(128);
        above->setBlend(blend);
        scene->add(above);
        x += 20;
    }
    uint8_t pixel[4];
    stage().draw();
    // (30, 30) lies in the middle strip, from 20 to 40, whose exact mixture the letters can't
    // tell.
    glReadPixels(30, 30, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    EXPECT_EQ(pixel[0], 255);
    EXPECT_NEAR(pixel[1], 128, 1);
    EXPECT_EQ(shown().substr(1, 6), "yy??YY");
}

TEST_F(DrawTest, aSoftEdgeHasNoDarkRim)
{
    // White beside nothing, drawn large on white: what lies between must stay white.
    constexpr uint8_t pixels[] = {255, 255, 255, 255, 0, 0, 0, 0};
    // The centres of the two pixels come to lie at x = 15 and x = 45. With linear filtering, x =
    // 25 gets two thirds of both colour and alpha, and a third of the white behind fills it up to
    // 255. Weighting the colour by alpha once more would give 4/9 + 1/3, about 198, which reads as
    // a question mark.
    Sprite* sprite = Sprite::create(SpriteFrame::create(Texture::create(2, 1, pixels), {0, 0, 2, 1}));
    sprite->setScale(30, 60);
    sprite->setPosition(30, 30);
    scene->add(box(white, {0, 0, 60, 60}));
    scene->add(sprite);
    EXPECT_EQ(shown(), "\nWWWWWW\nWWWWWW\nWWWWWW\nWWWWWW\nWWWWWW\nWWWWWW\n");
}

TEST_F(DrawTest, aSpriteWithoutPictureDrawsNothingUntilItHasARectangle)
{
    Sprite* sprite = Sprite::create();
    sprite->setSize({60, 60});
    sprite->setPosition(30, 30);
    scene->add(sprite);
    EXPECT_EQ(shown()[1], '.');
    sprite->setPart({0, 0, 60, 60});
    EXPECT_EQ(shown()[1], 'W');
}

TEST_F(DrawTest, neighboursOfOneLookGoOutTogether)
{
    const Kept<Texture> shared = fourFields();
    const auto sprite = [&](Texture* texture) { return Sprite::create(SpriteFrame::create(texture, {0, 0, 10, 10})); };
    for (int i = 0; i < 50; ++i)
        scene->add(sprite(shared));
    shown();
    EXPECT_EQ(renderer().drawCalls(), 1);
    // fourFields() makes a new texture at each call, so this sprite can't join the fifty before
    // it. The next one has the shared texture again but must stay above this one, which makes
    // three calls instead of two.
    scene->add(sprite(fourFields()));
    scene->add(sprite(shared));
    shown();
    EXPECT_EQ(renderer().drawCalls(), 3);
    Sprite* glowing = sprite(shared);
    glowing->setBlend(Blend::add);
    scene->add(glowing);
    shown();
    EXPECT_EQ(renderer().drawCalls(), 4);
}

TEST_F(DrawTest, moreThanOneCallCanHold)
{
    // At four corners a box these are 68,000, more than the 65,536 a 16-bit index can tell apart.
    // The green box comes last to show that nothing is lost after the split.
    for (int i = 0; i < 17'000; ++i)
        scene->add(box(red, {0, 0, 10, 10}));
    scene->add(box(green, {50, 50, 10, 10}));
    EXPECT_EQ(shown(), "\n.....G\n......\n......\n......\n......\nR.....\n");
    EXPECT_EQ(renderer().drawCalls(), 2);
}

TEST_F(DrawTest, aNewSurfaceShowsTheSamePictures)
{
    Sprite* sprite = fourFieldsSprite();
    sprite->setPosition(30, 30);
    scene->add(sprite);
    const std::string before = shown();
    surface.reset();
    // Drawing without a surface must do no harm, and the texture must come back on the new surface
    // without being created again here.
    stage().draw();
    surface = Surface::offscreen(fields * field, fields * field);
    EXPECT_EQ(shown(), before);
}

}
