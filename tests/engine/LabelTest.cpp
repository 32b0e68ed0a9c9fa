/*
 * Measures and draws labels to check wrapping, boxes, shrinking, alignment, replaced fonts and the
 * reuse of textures. The fixture points files() at a temporary folder, so a font name such as
 * "Good.ttf" leads to a known file. Expected sizes are built from the widths of other labels in
 * the same font and size, so no number depends on the font itself.
 */
#include "engine/draw/Renderer.h"
#include "engine/draw/Surface.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/TemporaryFolder.h"

#include <fstream>

using namespace engine;

/// A folder with one good font, and one that is none.
class LabelTest : public StageTest {
protected:
    LabelTest()
    {
        std::filesystem::copy(TEST_FONT, folder / "Good.ttf");
        std::ofstream(folder / "Bad.ttf") << "not a font";
        files().setSearchFolders({folder / ""});
    }
    ~LabelTest() override
    {
        // files() is shared with other tests: neither the folder, which is about to go, nor the
        // names noted as missing may stay behind.
        files().setSearchFolders({});
        files().forgetMissing();
    }

    static Label* label(const std::string& text) { return Label::create(text, "Good.ttf", 32.5f); }
    static float width(const std::string& text) { return label(text)->size().width; }

    TemporaryFolder folder;
};

TEST_F(LabelTest, BlanksCount)
{
    EXPECT_GT(width("ab"), width("a"));
    // The blanks are two in front, three between and one at the end, six in all.
    EXPECT_EQ(width("  a   b "), width("a") + width("b") + 6 * width(" "));
}

TEST_F(LabelTest, WrapsByWords)
{
    const float lineHeight = label("a")->size().height;
    // A maxWidth of 0 means no limit, and a line that fits exactly stays whole: "a b c d e f"
    // breaks into "a b c" and "d e f". Blanks at a break don't count, but leading ones do. A word
    // wider than the limit isn't broken and sticks out. A newline at the end opens one more line,
    // and an empty text is still one line high.
    const struct { const char* text; float maxWidth; int lines; const char* longestLine; } cases[] = {
        {"two words", 0, 1, "two words"},
        {"two words", width("two words"), 1, "two words"},
        {"two words", width("two words") - 1, 2, "words"},
        {"two   words", width("words"), 2, "words"},
        {"  two words", width("  two"), 2, "words"},
        {"unbroken", width("un"), 1, "unbroken"},
        {"an unbroken", width("un"), 2, "unbroken"},
        {"a b c d e f", width("a b c"), 2, "a b c"},
        {"one\ntwo\n", 0, 3, "two"},
        {"", 0, 1, ""},
    };
    for (const auto& test : cases) {
        Label* wrapped = label(test.text);
        wrapped->setMaxWidth(test.maxWidth);
        EXPECT_EQ(wrapped->size().height, test.lines * lineHeight) << test.text;
        EXPECT_EQ(wrapped->size().width, width(test.longestLine)) << test.text;
    }
}

TEST_F(LabelTest, ABoxHasWholePointsAndLeavesFreeSidesToTheText)
{
    Label* boxed = label("two words");
    const float lineHeight = boxed->size().height;
    // The 0.9 is dropped, which leaves just the width of "words" and so forces two lines; the 0
    // lets the text choose the height. Below, the width is free instead, and 100.9 becomes 100.
    boxed->setBox(width("words") + 0.9f, 0);
    EXPECT_EQ(boxed->size(), (Size{width("words"), 2 * lineHeight}));
    boxed->setBox(0, 100.9f);
    EXPECT_EQ(boxed->size(), (Size{width("two words"), 100}));
}

TEST_F(LabelTest, ATextThatShrinksStaysInItsBox)
{
    const auto surface = Surface::offscreen(300, 240);
    const Kept<RenderTexture> canvas = RenderTexture::create(300, 240);
    const auto paintedPixels = [&](int x, int y, int width, int height) {
        const auto pixels = canvas->read(x, y, width, height);
        return std::count_if(pixels.begin(), pixels.end(), [](const RenderTexture::Pixel& pixel) { return pixel.alpha > 0; });
    };
    for (const char* text : {"unbroken1234567890", "many words that need more than a line", "a\nb\nc\nd"}) {
        Label* boxed = label(text);
        boxed->setAlignment(Align::center, VerticalAlign::center);
        boxed->setPosition(150, 120);
        boxed->setBox(100, 80);
        boxed->setShrinks(true);
        EXPECT_EQ(boxed->size(), (Size{100, 80}));
        canvas->clear();
        canvas->draw(boxed);
        // The box about (150, 120) covers x 100 to 200 and y 80 to 160. More than 100 painted
        // pixels there rule out an empty label, and the same count over the whole canvas shows
        // that nothing sticks out.
        EXPECT_GT(paintedPixels(100, 80, 100, 80), 100) << text;
        EXPECT_EQ(paintedPixels(100, 80, 100, 80), paintedPixels(0, 0, 300, 240)) << text;
    }
}

TEST_F(LabelTest, TheTextStandsWhereItIsAligned)
{
    const auto surface = Surface::offscreen(300, 240);
    constexpr int side = 240;
    Label* letter = label("H");
    letter->setAnchor(0, 0);
    letter->setBox(side, side);
    const Kept<RenderTexture> canvas = RenderTexture::create(side, side);
    for (const Align horizontal : {Align::left, Align::center, Align::right}) {
        for (const VerticalAlign vertical : {VerticalAlign::top, VerticalAlign::center, VerticalAlign::bottom}) {
            letter->setAlignment(horizontal, vertical);
            canvas->clear();
            canvas->draw(letter);
            // Each of the nine fields holds either the whole letter or nothing.
            for (int column = 0; column < 3; ++column) {
                for (int row = 0; row < 3; ++row) {
                    // Fields are 80 wide and high. Rows count from the top but the canvas from the
                    // bottom, so row 0 is read at y 160. Column and row match the values of the
                    // enums, with left and top as 0.
                    const auto pixels = canvas->read(column * side / 3, (2 - row) * side / 3, side / 3, side / 3);
                    const bool painted = std::any_of(pixels.begin(), pixels.end(), [](const auto& pixel) { return pixel.alpha == 255; });
                    EXPECT_EQ(painted, column == static_cast<int>(horizontal) && row == static_cast<int>(vertical)) << column << row;
                }
            }
        }
    }
}

// A damaged, missing or oddly placed font gives a label of the same size as the good one, and even
// without a search folder the text has a size.
TEST_F(LabelTest, AFontThatIsMissingOrDamagedIsReplaced)
{
    for (const char* font : {"Good.ttf", "Bad.ttf", "None.ttf", "../Good.ttf"})
        EXPECT_EQ(Label::create("text", font, 20)->size(), Label::create("text", "Good.ttf", 20)->size()) << font;
    EXPECT_TRUE(files().missing().contains("None.ttf"));

    files().setSearchFolders({});
    const Size size = Label::create("text", "Good.ttf", 20)->size();
    EXPECT_GT(std::min(size.width, size.height), 0);
}

TEST_F(LabelTest, OnlyANewLabelSearchesForItsFont)
{
    Label* clock = Label::create("0", "None.ttf", 20);
    files().setSearchFolders({});
    // Empties the list that creating the clock has filled; a new search for "None.ttf" would put
    // the name back on it.
    files().forgetMissing();
    clock->setText("10");
    clock->setFontSize(40);
    EXPECT_TRUE(files().missing().empty());
}

TEST_F(LabelTest, AnySizeGivesALabel)
{
    for (const float size : {0.0f, -5.0f, 1e9f, std::nanf("")}) {
        const Size measured = Label::create("text", "Good.ttf", size)->size();
        EXPECT_GT(std::min(measured.width, measured.height), 0) << size;
    }
}

TEST_F(LabelTest, AClockThatRunsNeedsNoNewTextures)
{
    const auto surface = Surface::offscreen(200, 100);
    Scene* scene = showScene();
    Label* clock = label("0123456789");
    scene->add(clock);
    scene->add(label("9876543210"));
    stage().draw();
    steps(1);
    // Counted after a draw that has already shown all ten digits, so the texts "0" to "49" need
    // nothing new. Both labels together have to fit into one draw call.
    const int textures = Texture::loadedCount();
    for (int hundredths = 0; hundredths < 50; ++hundredths) {
        clock->setText(std::to_string(hundredths));
        stage().draw();
        EXPECT_EQ(Texture::loadedCount(), textures);
        EXPECT_EQ(renderer().drawCalls(), 1);
    }
}
