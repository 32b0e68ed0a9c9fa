/*
 * Writes small Tiled maps and tile sets to a temporary folder, loads them with TiledMap and checks
 * the picture and the objects. The usual path is writeTiles for the picture, mapOf for the map
 * around the given content, and look, which draws the map to a canvas and turns it into letters
 * that can be compared as text. Tests that draw hold an offscreen surface from their first line to
 * their end. Two tests feed in faulty input: damage to the map itself yields no map, while strange
 * tiles or tile sets yield a map that draws nothing.
 */
#include "engine/draw/Surface.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/TemporaryFolder.h"

#include <SDL_image.h>

#include <fstream>

using namespace engine;

class TiledMapTest : public StageTest {
protected:
    TiledMapTest() { files().setSearchFolders({folder / ""}); }
    ~TiledMapTest() override
    {
        files().setSearchFolders({});
        files().forgetMissing();
    }

    // The order matters: a texture counts as used while a map holds it, so the maps nobody kept
    // are swept before unused textures are forgotten. The base class then clears the stage, and
    // its destructor compares the number of live objects.
    void TearDown() override
    {
        sweepObjects();
        Texture::forgetUnused();
        StageTest::TearDown();
    }

    void write(const std::string& name, const std::string& content) { std::ofstream(folder / name) << content; }

    /// Two tiles: one with a colour in each quarter, one yellow.
    void writeTiles(const std::string& name)
    {
        // The quarters are 4 pixels wide and high, the same as the step in look, so each shows up
        // as one letter. SDL_MapRGB sets full alpha, whereas the untouched picture would be clear.
        const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> picture(SDL_CreateRGBSurfaceWithFormat(0, 16, 8, 32, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
        const auto fill = [&](SDL_Rect rect, uint8_t red, uint8_t green, uint8_t blue) {
            SDL_FillRect(picture.get(), &rect, SDL_MapRGB(picture->format, red, green, blue));
        };
        fill({0, 0, 4, 4}, 255, 0, 0);
        fill({4, 0, 4, 4}, 0, 255, 0);
        fill({0, 4, 4, 4}, 0, 0, 255);
        fill({4, 4, 4, 4}, 255, 255, 255);
        fill({8, 0, 8, 8}, 255, 255, 0);
        IMG_SavePNG(picture.get(), (folder / name).c_str());
    }

    // Each call overwrites map.tmx, so a test has one map file at a time. The result is null if
    // the map is refused. The default size of 4 by 2 tiles of 8 pixels fills the canvas of look
    // exactly.
    TiledMap* mapOf(const std::string& content, const std::string& attributes = "width='4' height='2' tilewidth='8' tileheight='8'")
    {
        write("map.tmx", "<map " + attributes + ">" + content + "</map>");
        return TiledMap::create("map.tmx");
    }

    /// Two letters a tile in each direction; a blank is clear.
    static std::string look(Node* map)
    {
        const Kept<RenderTexture> canvas = RenderTexture::create(32, 16);
        canvas->clear();
        canvas->draw(map);
        std::string look;
        // Rows count upwards from the lower edge, so the text starts with the highest one to read
        // like the picture.
        for (int row = 3; row >= 0; --row) {
            for (int column = 0; column < 8; ++column) {
                // Reads one pixel from the middle of each 4 by 4 block, away from the edges
                // between colours.
                const auto pixel = canvas->read(column * 4 + 2, row * 4 + 2, 1, 1).at(0);
                constexpr char colors[] = "KBGCRMYW";
                // Red counts 4, green 2 and blue 1, and the division leaves 1 only for a full 255.
                // Yellow is 4 + 2 = 6, the letter Y. A half transparent or blended colour would
                // therefore show as a darker letter.
                look += pixel.alpha ? colors[(pixel.red / 255) * 4 + (pixel.green / 255) * 2 + pixel.blue / 255] : ' ';
            }
            look += '\n';
        }
        return look;
    }

    TemporaryFolder folder;
};

TEST_F(TiledMapTest, EveryEncodingShowsTheSameTiles)
{
    const auto surface = Surface::offscreen(32, 16);
    std::filesystem::create_directory(folder / "sets");
    writeTiles("sets/tiles.png");
    write("sets/tiles.tsx", "<tileset tilewidth='8' tileheight='8'><image source='tiles.png'/></tileset>");
    const std::string external = "<tileset firstgid='1' source='sets/tiles.tsx'/>";
    const std::string embedded = "<tileset firstgid='1' tilewidth='8' tileheight='8'><image source='sets/tiles.png'/></tileset>";
    // Plain, mirrored each way, axes swapped; empty, yellow, half a turn, a quarter turn clockwise
    const std::string numbers[] = {"1", "2147483649", "1073741825", "536870913", "0", "2", "3221225473", "2684354561"};
    std::string csv, elements;
    for (const std::string& number : numbers) {
        csv += (csv.empty() ? "\n" : ",\n") + number;
        elements += "<tile gid='" + number + "'/>";
    }
    // The first case has its tile set in a file of its own, whose picture is found relative to
    // that file: sets/tiles.tsx names just tiles.png. The embedded set names it from the map's
    // place.
    const std::string cases[] = {
        external + "<layer><data encoding='csv'>" + csv + "</data></layer>",
        embedded + "<layer><data>" + elements + "</data></layer>",
        embedded + "<layer><data encoding='base64'>\n AQAAAAEAAIABAABAAQAAIAAAAAACAAAAAQAAwAEAAKA=\n </data></layer>",
        embedded + "<layer><data encoding='base64' compression='zlib'>eNpjZGBgYGRgaABiByBWAHIZmCBiB4B4AQAY7AJJ</data></layer>",
        embedded + "<layer><data encoding='base64' compression='gzip'>H4sIAAAAAAACA2NkYGBgZGBoAGIHIFYAchmYIGIHgHgBAJQPod0gAAAA</data></layer>",
    };
    for (const std::string& content : cases) {
        TiledMap* map = mapOf(content);
        ASSERT_TRUE(map) << content;
        EXPECT_EQ(look(map), "RGGRBWRB\n"
                             "BWWBRGGW\n"
                             "  YYWBBR\n"
                             "  YYGRWG\n") << content;
    }
}

TEST_F(TiledMapTest, LayersDrawInOrderAndCanBeHidden)
{
    const auto surface = Surface::offscreen(32, 16);
    writeTiles("tiles.png");
    // With firstgid 5, number 5 is the coloured tile and 6 the yellow one, while 0 is empty. So
    // the fog covers the right half of the ground and leaves the left in sight.
    TiledMap* map = mapOf("<tileset firstgid='5' tilewidth='8' tileheight='8'><image source='tiles.png'/></tileset>"
                          "<layer name='ground'><data encoding='csv'>6,6</data></layer>"
                          "<layer name='fog'><data encoding='csv'>0,5</data></layer>"
                          "<layer name='night' visible='0'><data encoding='csv'>5,5</data></layer>",
                          "width='2' height='1' tilewidth='8' tileheight='8'");
    ASSERT_TRUE(map);
    EXPECT_EQ(map->size(), (Size{16, 8}));
    // The map is 16 by 8 pixels in the lower left corner of a canvas twice as wide and high, so
    // the upper two rows and the right half stay clear.
    const std::string empty = "        \n        \n";
    EXPECT_EQ(look(map), empty + "YYRG    \nYYBW    \n");
    map->layer("fog")->setVisible(false);
    map->layer("ground")->setOpacity(0);
    map->layer("night")->setVisible(true);
    EXPECT_EQ(look(map), empty + "RGRG    \nBWBW    \n");
    EXPECT_EQ(map->layer("day"), nullptr);
}

TEST_F(TiledMapTest, AMapThatIsMovedAndScaledShowsAllThatIsInSight)
{
    const auto surface = Surface::offscreen(32, 16);
    writeTiles("tiles.png");
    TiledMap* map = mapOf("<tileset firstgid='1' tilewidth='8' tileheight='8'><image source='tiles.png'/></tileset>"
                          "<layer><data encoding='csv'>1,2,1,1, 2,1,2,2, 1,2,1,1</data></layer>",
                          "width='4' height='3' tilewidth='8' tileheight='8'");
    ASSERT_TRUE(map);
    // The lowest row of tiles and the left 4 pixels move out of sight. The map is 32 pixels wide
    // and now ends at 28, which leaves the last column clear.
    map->setPosition(-4, -8);
    EXPECT_EQ(look(map), "GYYRGRG \n"
                         "WYYBWBW \n"
                         "YRGYYYY \n"
                         "YBWYYYY \n");
    map->setScale(2);
    // At twice the size the canvas shows 16 by 8 pixels of the map, from (4, 8) on: the middle
    // row, with half a yellow tile, the whole coloured one and another yellow half.
    map->setPosition(-8, -16);
    EXPECT_EQ(look(map), "YYRRGGYY\n"
                         "YYRRGGYY\n"
                         "YYBBWWYY\n"
                         "YYBBWWYY\n");
}

TEST_F(TiledMapTest, ObjectsStandAboveTheLowerEdgeInTheOrderStored)
{
    TiledMap* map = mapOf(
        "<objectgroup name='monsters'>"
        "  <object name='12' type='bee' x='10' y='20' width='30' height='40'/>"
        "  <object name='7' class='venus' gid='1' x='10' y='20' width='30' height='40'/>"
        "</objectgroup>"
        "<objectgroup name='flight'>"
        "  <object name='262' x='5' y='60'><polyline points='0,0 10.5,-300 20,1'/>"
        "    <properties><property name='speed' type='float' value='2.5'/><property name='note'>two\nlines</property></properties></object>"
        "</objectgroup>",
        "width='10' height='10' tilewidth='10' tileheight='10'");
    ASSERT_TRUE(map);
    ASSERT_EQ(map->groups().size(), 2u);
    EXPECT_EQ(map->groups()[0].name, "monsters");
    const std::vector<MapObject>& monsters = map->objects("monsters");
    ASSERT_EQ(monsters.size(), 2u);
    // The file counts y downwards, the engine upwards. The map is 10 * 10 = 100 high, so the lower
    // edge is at 100 - 20 - 40 = 40. With a gid, y is the lower edge already: 100 - 20 = 80.
    EXPECT_EQ(monsters[0].box, (Rect{10, 40, 30, 40}));
    EXPECT_EQ(monsters[0].type, "bee");
    EXPECT_EQ(monsters[0].number("name"), 12);
    // The property y gives the converted place, not the 20 in the file.
    EXPECT_EQ(monsters[0].number("y"), 40);
    EXPECT_EQ(monsters[1].box, (Rect{10, 80, 30, 40})) << "an object that shows a tile stands on its lower edge";
    EXPECT_EQ(monsters[1].type, "venus");

    const MapObject& flight = map->object("flight", "262");
    EXPECT_EQ(flight.box.origin(), (Vec2{5, 40}));
    // The points stay as the file has them, relative to the object and with y downwards; only the
    // origin is converted, 100 - 60 = 40.
    EXPECT_EQ(flight.points, (std::vector<Vec2>{{0, 0}, {10.5f, -300}, {20, 1}}));
    EXPECT_EQ(flight.number("speed"), 2.5f);
    EXPECT_EQ(flight.text("note"), "two\nlines");

    // What is missing reads as zero, an empty text or an empty list, so callers need no check.
    EXPECT_EQ(flight.number("missing"), 0);
    EXPECT_EQ(flight.text("missing"), "");
    EXPECT_EQ(map->object("flight", "missing").number("x"), 0);
    EXPECT_TRUE(map->objects("missing").empty());
    // The lower left corner of column 2 in row 1 from the top: 2 * 10 = 20 and 100 - 2 * 10 = 80.
    EXPECT_EQ(map->tilePlace(2, 1), (Vec2{20, 80}));
}

TEST_F(TiledMapTest, ADamagedMapIsNone)
{
    const std::string size = "width='2' height='1' tilewidth='8' tileheight='8'";
    // The map has room for 2 tiles, so 1 and 3 are both refused. The packed text used twice below
    // is the one that holds 8 tiles above. The huge map claims 4 * 10^18 tiles and has to be
    // refused without making room for them.
    const struct { const char* fault; std::string attributes; const char* content; } cases[] = {
        {"no size", "", ""},
        {"negative size", "width='-2' height='-1' tilewidth='8' tileheight='8'", ""},
        {"no tile size", "width='2' height='1'", ""},
        {"other shape", size + " orientation='isometric'", ""},
        {"too few tiles", size, "<layer><data encoding='csv'>1</data></layer>"},
        {"too many tiles", size, "<layer><data encoding='csv'>1,1,1</data></layer>"},
        {"no tiles", size, "<layer/>"},
        {"unknown encoding", size, "<layer><data encoding='hex'>00</data></layer>"},
        {"damaged text", size, "<layer><data encoding='base64'>A*AA</data></layer>"},
        {"damaged packing", size, "<layer><data encoding='base64' compression='zlib'>AQAAAAEAAIA=</data></layer>"},
        {"more packed than claimed", size, "<layer><data encoding='base64' compression='zlib'>eNpjZGBgYGRgaABiByBWAHIZmCBiB4B4AQAY7AJJ</data></layer>"},
        {"huge", "width='2000000000' height='2000000000' tilewidth='8' tileheight='8'", "<layer><data encoding='base64' compression='zlib'>eNpjZGBgYGRgaABiByBWAHIZmCBiB4B4AQAY7AJJ</data></layer>"},
        {"broken markup", size, "<layer>"},
    };
    for (const auto& test : cases)
        EXPECT_EQ(mapOf(test.content, test.attributes), nullptr) << test.fault;
    EXPECT_EQ(TiledMap::create("none.tmx"), nullptr);
    EXPECT_TRUE(files().missing().contains("none.tmx"));
}

TEST_F(TiledMapTest, StrangeTilesAndSetsDrawNothing)
{
    const auto surface = Surface::offscreen(32, 16);
    writeTiles("tiles.png");
    const std::string sets[] = {
        "",
        "<tileset firstgid='1' source='none.tsx'/>",
        "<tileset firstgid='1' source='../../tiles.tsx'/>",
        "<tileset firstgid='1' tilewidth='8' tileheight='8'><image source='none.png'/></tileset>",
        "<tileset firstgid='1' tilewidth='1e30' tileheight='-8' spacing='nan'><image source='tiles.png'/></tileset>",
        "<tileset firstgid='9' tilewidth='8' tileheight='8'><image source='tiles.png'/></tileset>",
    };
    for (const std::string& set : sets) {
        // 400000000 is less than 2^29, so it has no turning bits and is a plain number far beyond
        // the sets.
        TiledMap* map = mapOf(set + "<layer opacity='nan'><data encoding='csv'>1,2,3,400000000,1,2,3,4</data></layer>");
        ASSERT_TRUE(map) << set;
        // Makes the layer opaque, so that an empty picture is owed to the tiles and not to the odd
        // opacity in the file.
        map->children()[0]->setOpacity(255);
        EXPECT_EQ(look(map).find_first_not_of(" \n"), std::string::npos) << set;
    }
}
