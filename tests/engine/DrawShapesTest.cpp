/*
 * Draws filled shapes, clipped trees, meters, pictures drawn aside and sprites with their own
 * shader, and checks the colours that come out. Most results are read as letters from the stage by
 * shown(). What a RenderTexture holds is read back from it directly, lowest row first, or put on
 * the stage through a sprite. Shaders are first written as files into the test's folder, where the
 * engine searches for them.
 */
#include "DrawTest.h"

namespace engine {

TEST_F(DrawTest, aPolygonMayHaveBays)
{
    // The outline ends where it began, and the bay between x = 20 and x = 40 reaches down to y =
    // 20. Filling it as if it were convex would cover the bay.
    std::vector<Vec2> letterU{{0, 60}, {0, 0}, {60, 0}, {60, 60}, {40, 60}, {40, 20}, {20, 20}, {20, 60}, {0, 60}};
    for (const char* way : {"round to the left", "round to the right"}) {
        DrawNode* shape = DrawNode::create();
        shape->polygon(letterU, {1, 1, 1, 1});
        scene->add(shape);
        EXPECT_EQ(shown(), "\nWW..WW\nWW..WW\nWW..WW\nWW..WW\nWWWWWW\nWWWWWW\n") << way;
        scene->removeChildren();
        // The second round gets the same outline in the opposite direction, which must not change
        // what is filled.
        std::reverse(letterU.begin(), letterU.end());
    }
}

TEST_F(DrawTest, segmentsHaveRoundEndsAndNoOverlaps)
{
    DrawNode* shape = DrawNode::create();
    // The 14 is a radius: the field centre (15, 25) is about 7.1 from the left end and is covered,
    // while (5, 25) is about 15.8 away and is not. If an end overlapped the middle part, half of
    // red would be laid on twice and give about 191, a question mark instead of r.
    shape->segment({20, 30}, {40, 30}, 14, {1, 0, 0, 0.5f});
    scene->add(shape);
    EXPECT_EQ(shown(), "\n......\n......\n.rrrr.\n.rrrr.\n......\n......\n");
    shape->clear();
    // A segment without length is still a full disc. With radius 18 it covers (25, 15), about 15.8
    // from the middle, but not (15, 15), about 21.2 away.
    shape->segment({30, 30}, {30, 30}, 18, {0, 1, 0, 1});
    EXPECT_EQ(shown(), "\n......\n..GG..\n.GGGG.\n.GGGG.\n..GG..\n......\n");
}

TEST_F(DrawTest, clipsLieWithinClips)
{
    const auto stencil = [](const Rect& hole) {
        // Two that overlap count as one.
        Node* both = Node::create();
        both->add(box(white, hole));
        both->add(box(white, hole));
        return both;
    };
    ClipNode* outer = ClipNode::create(stencil({0, 0, 40, 40}));
    // On the stage the outer hole spans 10 to 50 both ways, and the inner one 20 to 70 across and
    // 20 to 40 up. Red shows only where both are open: 20 to 50 across, 20 to 40 up.
    ClipNode* inner = ClipNode::create(stencil({10, 10, 50, 20}));
    outer->setPosition(10, 10);
    scene->add(outer);
    outer->add(box(blue, {-10, -10, 60, 60}));
    outer->add(inner);
    inner->add(box(red, {-10, -10, 60, 60}));
    // Drawn after the inner clip, green shows that the outer one is in force again: it is cut at x
    // = 50 but no longer held to the inner hole. The white strip after it shows that no clip is
    // left outside.
    outer->add(box(green, {0, 0, 60, 10}));
    scene->add(box(white, {0, 0, 10, 60}));
    EXPECT_EQ(shown(), R"(
W.....
WBBBB.
WBRRR.
WBRRR.
WGGGG.
W.....
)");
    // A stencil that draws nothing lets nothing through, rather than everything.
    outer->stencil()->setVisible(false);
    EXPECT_EQ(shown(), "\nW.....\nW.....\nW.....\nW.....\nW.....\nW.....\n");
}

TEST_F(DrawTest, metersShowTheirShare)
{
    const Vec2 middle{0.5f, 0.5f}, left{0, 0.5f}, sideways{1, 0}, both{1, 1};
    using Kind = ProgressMeter::Kind;
    // A bar grows from its midpoint along the axes whose change rate is 1: at 50 percent along
    // both it shows half the width and half the height, a quarter of the area. A dial starts at
    // the top and runs clockwise, so 25 percent is the upper right quarter. Shares above 100 count
    // as 100.
    struct { Kind kind; Vec2 middle; Vec2 change; float percent; const char* picture; } cases[] = {
        {Kind::bar, left, sideways, 0, "\n......\n......\n......\n......\n......\n......\n"},
        {Kind::bar, left, sideways, 25, "\n......\n.R....\n.R....\n.B....\n.B....\n......\n"},
        {Kind::bar, middle, sideways, 50, "\n......\n..RG..\n..RG..\n..BW..\n..BW..\n......\n"},
        {Kind::bar, middle, both, 50, "\n......\n......\n..RG..\n..BW..\n......\n......\n"},
        {Kind::bar, left, sideways, 100, "\n......\n.RRGG.\n.RRGG.\n.BBWW.\n.BBWW.\n......\n"},
        {Kind::dial, middle, both, 0, "\n......\n......\n......\n......\n......\n......\n"},
        {Kind::dial, middle, both, 25, "\n......\n...GG.\n...GG.\n......\n......\n......\n"},
        {Kind::dial, middle, both, 75, "\n......\n...GG.\n...GG.\n.BBWW.\n.BBWW.\n......\n"},
        {Kind::dial, middle, both, 130, "\n......\n.RRGG.\n.RRGG.\n.BBWW.\n.BBWW.\n......\n"},
    };
    ProgressMeter* meter = ProgressMeter::create(fourFieldsSprite());
    meter->setPosition(30, 30);
    meter->setScale(2);
    scene->add(meter);
    // One meter serves all cases, so each must set every value or it would inherit the last one's.
    for (const auto& [kind, middle, change, percent, picture] : cases) {
        meter->setKind(kind);
        meter->setMidpoint(middle);
        meter->setChangeRate(change);
        meter->setPercent(percent);
        EXPECT_EQ(shown(), picture) << (kind == Kind::bar ? "bar at " : "dial at ") << percent;
    }
}

TEST_F(DrawTest, nodesAreDrawnAsideAndReadBack)
{
    RenderTexture* aside = RenderTexture::create(4, 4);
    Sprite* sprite = fourFieldsSprite();
    Node* parent = Node::create();
    // Far off on purpose: only the sprite's own position may count when it is drawn aside, not
    // that of its parent.
    parent->setPosition(1000, 1000);
    parent->add(sprite);

    sprite->setPosition(110, 110);
    // The sprite covers 100 to 120, and the 4 × 4 picture starts at (108, 108). The sprite's
    // middle at 110 therefore falls in the picture's middle, and each colour gets 2 × 2 pixels.
    aside->draw(sprite, {108, 108});
    // The area asked for is cut to the picture, so 16 pixels come back and not 10,000; index 12 is
    // the start of the top row.
    const auto corners = aside->read(-1, -1, 100, 100);
    ASSERT_EQ(corners.size(), 16u);
    // letter() reads three bytes from the address it gets, so green and blue must follow red
    // directly in a Pixel.
    const auto color = [](const RenderTexture::Pixel& pixel) { return letter(&pixel.red); };
    EXPECT_EQ(color(corners[0]), 'B') << "the lowest row comes first";
    EXPECT_EQ(color(corners[3]), 'W');
    EXPECT_EQ(color(corners[12]), 'R');
    EXPECT_EQ(color(aside->read(3, 3, 1, 1).front()), 'G');
    EXPECT_TRUE(aside->read(4, 0, 5, 5).empty());

    aside->clear();
    EXPECT_EQ(aside->read(0, 0, 1, 1).front().alpha, 0);
}

TEST_F(DrawTest, flatColoursAddUpWherePicturesOverlap)
{
    // Two boxes overlap in a third of the row, their pictures only in its middle.
    std::vector<uint8_t> pixels(40 * 4);
    for (size_t i = 0; i < 25 * 4; i += 4)
        pixels[i + 2] = pixels[i + 3] = 255;
    Texture* texture = Texture::create(40, 1, pixels.data());
    const auto tree = [&](float x, bool flipped) {
        Node* holder = Node::create();
        Sprite* sprite = Sprite::create(SpriteFrame::create(texture, {0, 0, 40, 1}));
        sprite->setAnchor(0, 0);
        sprite->setFlippedX(flipped);
        holder->setPosition(x, 0);
        holder->add(sprite);
        return holder;
    };
    RenderTexture* aside = RenderTexture::create(60, 1);
    aside->drawFlat(tree(0, false), {0, 0, 1, 1});
    // Only the shape is taken from the texture, which is blue, and the colour from the call.
    // Flipped and moved by 20, the 25 opaque pixels cover 35 to 59; the first tree covered 0 to
    // 24, and the ten between stay empty.
    aside->drawFlat(tree(20, true), {1, 0, 0, 1});
    std::string row;
    for (const RenderTexture::Pixel& pixel : aside->read(0, 0, 60, 1))
        row += letter(&pixel.red);
    EXPECT_EQ(row, "BBBBBBBBBBBBBBBBBBBBBBBBB..........RRRRRRRRRRRRRRRRRRRRRRRRR");
    // Red on the blue already there gives magenta, so flat colours are added and don't replace
    // each other.
    aside->drawFlat(tree(0, false), {1, 0, 0, 1});
    EXPECT_EQ(letter(&aside->read(0, 0, 1, 1).front().red), 'M');
}

TEST_F(DrawTest, aPictureDrawnAsideShowsUpright)
{
    RenderTexture* aside = RenderTexture::create(20, 20);
    Sprite* sprite = fourFieldsSprite();
    sprite->setAnchor(0, 0);
    aside->draw(sprite);
    // The rows of a texture drawn aside run from the bottom, those of a loaded picture from the
    // top. The copy must not come out upside down for that.
    Sprite* copy = Sprite::create(SpriteFrame::create(aside->texture(), {0, 0, 20, 20}));
    copy->setPosition(30, 30);
    scene->add(copy);
    EXPECT_EQ(shown(), "\n......\n......\n..RG..\n..BW..\n......\n......\n");
}

TEST_F(DrawTest, aSpriteHasAShaderOfItsOwn)
{
    // Red and blue change places, while green and white stay as they are. The level scales the
    // result: 255 leaves it whole, 128 halves it.
    write("swap.fsh", R"(
        precision mediump float;
        uniform sampler2D u_texture;
        uniform int u_level;
        varying vec2 v_texCoord;
        void main() { gl_FragColor = vec4(texture2D(u_texture, v_texCoord).bgr * float(u_level) / 255.0, 1.0); }
    )");
    write("broken.fsh", "void main() { this is no shader }");
    Shader* shader = Shader::load("", "swap.fsh");
    ASSERT_TRUE(shader);
    // Loading the same pair again gives the same shader, so a uniform set through one pointer
    // holds for the other too.
    EXPECT_EQ(Shader::load("", "swap.fsh"), shader);
    // The two failures are expected and would otherwise be logged as errors.
    logLevel = LogLevel::silent;
    EXPECT_FALSE(Shader::load("", "broken.fsh"));
    EXPECT_FALSE(Shader::load("none.vsh", "swap.fsh"));
    logLevel = LogLevel::errors;

    Sprite* sprite = fourFieldsSprite();
    sprite->setPosition(30, 30);
    sprite->setShader(shader);
    scene->add(sprite);
    shader->setUniform("u_level", 255);
    EXPECT_EQ(shown(), "\n......\n......\n..BG..\n..RW..\n......\n......\n");
    // The shader is already in use by the sprite; a new value must reach the next picture.
    shader->setUniform("u_level", 128);
    EXPECT_EQ(shown(), "\n......\n......\n..bg..\n..rw..\n......\n......\n");
}

}
