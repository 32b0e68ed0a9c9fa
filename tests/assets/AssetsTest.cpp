/*
 * Runs the asset generator as a separate program on small text tables and reads the resulting
 * package with the engine, so that both are checked against each other. A test writes its tables,
 * calls make, points the engine's file search at the package and compares pictures, map objects,
 * files or complaints. One test skips the generator and loads the game's own package instead.
 */
#include "../engine/StageTest.h"
#include "../engine/TemporaryFolder.h"
#include "engine/draw/Surface.h"

#include <GLES2/gl2.h>

#include <cstdio>
#include <fstream>

namespace engine {

/// Makes packages from small tables and reads them with the engine.
class AssetsTest : public StageTest {
protected:
    // Gives every test the colours outline and red. A test that needs others writes common.txt
    // anew.
    AssetsTest()
    {
        std::filesystem::create_directories(folder / "source/tables");
        std::filesystem::create_directories(folder / "source/shaders");
        write("common.txt", "color outline #000000\ncolor red #ff0000\n");
    }

    // The searched folders and the list of missing files outlive the test, while its temporary
    // folder does not, so both are reset for the next one.
    ~AssetsTest() override
    {
        files().setSearchFolders({});
        files().forgetMissing();
    }

    // Replaces the whole table. The stream is a temporary that closes at the end of the statement,
    // so the text is on file before the generator starts.
    void write(const std::string& table, const std::string& text) const { std::ofstream(folder / ("source/tables/" + table)) << text; }

    /// What the generator complains about; empty when all went well.
    std::string make() const
    {
        const std::string command = std::string(MAKE_ASSETS) + " " + folder / "source" + " " + folder / "package" + " 2>&1";
        FILE* output = popen(command.c_str(), "r");
        std::string text;
        // An int, so that a byte of 255 is not taken for the end of the output.
        for (int sign; (sign = std::fgetc(output)) != EOF;)
            text += static_cast<char>(sign);
        const int result = pclose(output);
        // Complaints and a failing status must come together: a silent failure or a warning with
        // status 0 fails the test here.
        EXPECT_EQ(result == 0, text.empty()) << text;
        return text;
    }

    std::string content(const std::string& file) const
    {
        std::ifstream in(folder / ("package/" + file), std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }

    TemporaryFolder folder;
};

TEST_F(AssetsTest, theEngineReadsEveryFileOfTheGamesPackage)
{
    const auto surface = Surface::offscreen(100, 100);
    files().setSearchFolders({GRUBWICK_ASSETS "/"});
    Scene* scene = showScene();
    for (const auto& entry : std::filesystem::directory_iterator(GRUBWICK_ASSETS)) {
        const std::string name = entry.path().filename(), kind = entry.path().extension();
        if (kind == ".png" || kind == ".jpg") {
            EXPECT_TRUE(Texture::load(name)) << name;
            Texture::forgetUnused();
        } else if (kind == ".tmx") {
            TiledMap* map = TiledMap::create(name);
            ASSERT_TRUE(map) << name;
            scene->add(map);
        } else if (kind == ".plist") {
            // Two kinds of file share the ending .plist. One with a "frames" key is a sheet, any
            // other is taken for a particle effect.
            if (files().read(name).find("<key>frames</key>") != std::string::npos)
                EXPECT_TRUE(sheets().add(name)) << name;
            else
                EXPECT_TRUE(Particles::create(name)) << name;
            sheets().remove(name);
        }
    }
    // Drawing comes before the check, so that a file asked for only while drawing is also counted
    // as missing.
    stage().draw();
    EXPECT_TRUE(files().missing().empty());
    stage().clear();
    Texture::forgetUnused();
}

// The names in braces make two pictures from one recipe, and the sheet lists just the first of
// each pair. Packed and loose must therefore look alike down to the last pixel.
TEST_F(AssetsTest, aPackedPictureLooksLikeALooseOne)
{
    // The first two are trimmed, and the tall one is stored turned.
    write("a.txt", "shape mark: rect red 6 12 20 60 5; ellipse #00ff00 12 20 6\n"
                   "{tall,looseTall}.png 40 90: use mark 0 0\n"
                   "{wide,looseWide}.png 90 40: use mark 88 2 1 90\n"
                   "{full,looseFull}.png 30 30: rect red>#0000ff 0 0 w h\n"
                   "sheet a.plist: tall.png wide.png full.png\n");
    ASSERT_EQ(make(), "");
    files().setSearchFolders({folder / "package/"});
    const auto surface = Surface::offscreen(100, 100);
    stage().setWindowSize({100, 100});
    const auto pixelsOf = [](Sprite* sprite) {
        // A scene of its own for each sprite keeps the one before out of the picture.
        Scene* scene = showScene();
        sprite->setPosition(50, 50);
        scene->add(sprite);
        stage().draw();
        std::vector<uint8_t> pixels(100 * 100 * 4);
        glReadPixels(0, 0, 100, 100, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        return pixels;
    };
    ASSERT_TRUE(sheets().add("a.plist"));
    for (const auto& [packed, loose] : {std::pair("tall.png", "looseTall.png"), {"wide.png", "looseWide.png"}, {"full.png", "looseFull.png"}}) {
        Sprite* fromSheet = Sprite::createWithFrame(packed);
        Sprite* fromFile = Sprite::create(loose);
        ASSERT_TRUE(fromSheet && fromFile) << packed;
        // Trimming must not show in the size: tall.png still measures 40 by 90, though its mark
        // fills less.
        EXPECT_EQ(fromSheet->size(), fromFile->size()) << packed;
        EXPECT_TRUE(pixelsOf(fromSheet) == pixelsOf(fromFile)) << packed;
        // With no file of its own, the packed picture can only have come from the sheet.
        EXPECT_FALSE(files().exists(packed));
    }
    sheets().remove("a.plist");
    stage().clear();
    Texture::forgetUnused();
}

TEST_F(AssetsTest, aSheetGathersItsFramesFromAllTablesAndLeavesOthersTheirFiles)
{
    write("a.txt", "{cross,brain}.png 9 9: ellipse red 4 4 4\nsheet shared.plist: cross.png\n");
    const std::string own = "sheet shared.plist texture=both.png: hut.png brain.png cross.png\nhut.png 9 9 +white: ";
    write("b.txt", own + "rect red 0 0 9 9\n");
    ASSERT_EQ(make(), "");
    files().setSearchFolders({folder / "package/"});
    const std::string list = content("shared.plist"), texture = content("both.png");
    // cross.png and hut.png are listed by the table that makes them and lose their files.
    // brain.png is made in a.txt but listed only in b.txt, so it is in the sheet and keeps its
    // file too.
    for (const auto& [name, isFile] : {std::pair("cross.png", false), {"hut.png", false}, {"brain.png", true}}) {
        EXPECT_NE(list.find(name), std::string::npos) << name;
        // The first and the last place agree only if the name occurs once, although both tables
        // list cross.png.
        EXPECT_EQ(list.find(name), list.rfind(name)) << name;
        EXPECT_EQ(files().exists(name), isFile) << name;
    }
    // The mark +white makes a second picture, which no sheet lists, so it stays a file.
    EXPECT_TRUE(files().exists("hut_white.png"));

    // Only the drawing of hut.png changes, yet the texture it shares must be made again.
    write("b.txt", own + "ellipse red 4 4 2\n");
    ASSERT_EQ(make(), "");
    EXPECT_NE(content("both.png"), texture);
}

TEST_F(AssetsTest, aMapRepeatsObjectsAndHoldsPolylines)
{
    write("a.txt", "map a.tmx 100 20 32 32\n"
                   "  objects bees\n"
                   "  for row 0..1 for k 0..2 {200+row*3+k} 1000+k*400 300-row*100 60 40 speed={3+k}\n"
                   "  objects paths\n"
                   "  polyline flight 100 500  900 300  1800 540 pace=2\n");
    ASSERT_EQ(make(), "");
    files().setSearchFolders({folder / "package/"});
    const TiledMap* map = TiledMap::create("a.tmx");
    ASSERT_TRUE(map);
    // The map is 20 tiles of 32 high, which is 640, and its y is turned upward: 640 - 300 - 40
    // gives 300. Object 205 is row 1 and k 2, so x is 1000 + 800 and y is 640 - 200 - 40 = 400.
    EXPECT_EQ(map->object("bees", "200").box.origin(), Vec2(1000, 300));
    EXPECT_EQ(map->object("bees", "205").box.origin(), Vec2(1800, 400));
    EXPECT_EQ(map->object("bees", "205").number("speed"), 5);

    const MapObject& flight = map->object("paths", "flight");
    // The origin is turned like the boxes, 640 - 500 = 140. The points are offsets from the first
    // one and keep the table's direction: 900 - 100 = 800 and 300 - 500 = -200.
    EXPECT_EQ(flight.box.origin(), Vec2(100, 140));
    EXPECT_EQ(flight.points, (std::vector<Vec2>{{0, 0}, {800, -200}, {1700, 40}}));
    EXPECT_EQ(flight.number("pace"), 2);
}

TEST_F(AssetsTest, aChangedColorRemakesWhatUsesItAndARemovedPictureGoes)
{
    const std::string colors = "color outline #000000\ncolor red #ff0000\ncolor wood ";
    write("common.txt", colors + "#804000\n");
    // The colour wood reaches sign.png by way of plank.png and its shape, while ball.png does
    // without it.
    write("a.txt", "shape plank: rect wood 0 0 20 9\nplank.png 20 9: use plank 0 0\nsign.png 40 40: use plank.png 20 20\nball.png 9 9: ellipse red 4 4 4\n");
    ASSERT_EQ(make(), "");
    const std::string sign = content("sign.png"), ball = folder / "package/ball.png";
    const auto ballMade = std::filesystem::last_write_time(ball);

    write("common.txt", colors + "#a06000\n");
    ASSERT_EQ(make(), "");
    EXPECT_NE(content("sign.png"), sign);
    // An unchanged time shows that the picture was left alone, not made again with the same
    // content.
    EXPECT_EQ(std::filesystem::last_write_time(ball), ballMade);

    // The table no longer names ball.png, so the file from the last run has to go.
    write("a.txt", "plank.png 20 9: rect wood 0 0 20 9\n");
    ASSERT_EQ(make(), "");
    EXPECT_FALSE(std::filesystem::exists(ball));
}

TEST_F(AssetsTest, aMistakeStopsTheBuildAndTellsItsPlace)
{
    // Each message starts with the table and the line of the mistake, counted from 1. It is sought
    // as a part of the output, so more may follow it.
    constexpr std::pair<const char*, const char*> cases[] = {
        {"a.png 9 9\n  ellipse blue 1 1 1", "a.txt:2: unknown colour \"blue\""},
        {"a.png 9 9: elipse red 1 1 1", "a.txt:1: unknown command \"elipse\""},
        {"a.png 9 9: rect red 1 1 1", "a.txt:1: rect: the height is missing"},
        {"a.png 9 9: rect red 1 1 9 w+x", "a.txt:1: unknown name \"x\""},
        {"a.png 9 9: ellipse red 1 1 1 1 1", "a.txt:1: ellipse: \"1\" is too much"},
        {"a.png 9 9: use b 1 1", "a.txt:1: unknown shape \"b\""},
        {"shape b: use b 1 1", "a.txt:1: \"b\" uses itself"},
        {"a.png 9 9\na.png 9 9", "a.txt:2: \"a.png\" stands already in"},
        {"a.png 0 9", "a.txt:1: \"a.png\" needs a width"},
        {"sheet a.plist: a.png", "a.txt:1: unknown picture \"a.png\""},
        {"a.png 9 9\nsheet a.png: a.png", "a.txt:2: \"a.png\" stands already in"},
        {"a.png 9 9\nsheet a.plist texture=b.png: a.png\nsheet a.plist texture=c.png: a.png", "a.txt:3: the sheet has the texture \"b.png\""},
        {"map a.tmx 9 9 9 9: objects a\n  polyline b 0 0 9 9 9", "a.txt:2: a map holds"},
        {"map a.tmx 9 9 9 9: objects a\n  for k 0..1 b j 0", "a.txt:2: unknown name \"j\""},
        {"sound a.wav: piano C4 1", "a.txt:1: unknown voice \"piano\""},
    };
    for (const auto& [table, message] : cases) {
        write("a.txt", std::string(table) + "\n");
        EXPECT_NE(make().find(message), std::string::npos) << table;
    }
}

}
