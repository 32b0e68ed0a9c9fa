/*
 * Writes pictures and sprite sheets into a folder, loads them through the engine and compares what
 * is drawn or reported. What is drawn comes back as text, one letter for a field of 10 by 10
 * pixels and a dot where nothing shows. Damaged and missing files are told apart: the first are
 * reported in the log, the second are listed by name. Sheets and the log level outlive a test, so
 * tests that add a sheet take it away again, and those that change the level set it back.
 */
#include "DrawTest.h"
#include "UsedMemory.h"

#include <sstream>

namespace engine {

class DrawFilesTest : public DrawTest {
protected:
    using Save = int (*)(SDL_Surface*, const char*);

    /// The four fields, each of `side` pixels, as a file; returns its content.
    std::string writePicture(const std::string& name, int side = field, Save save = IMG_SavePNG) const
    {
        SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, 2 * side, 2 * side, 32, SDL_PIXELFORMAT_RGBA32);
        int i = 0;
        for (const Color color : {red, green, blue, white}) {
            // Fills row by row from the upper left: red and green, then blue and white below. The
            // default side makes a picture of 20 by 20 pixels, two by two letters in the text of
            // shown().
            const SDL_Rect place{i % 2 * side, i / 2 * side, side, side};
            SDL_FillRect(picture, &place, SDL_MapRGBA(picture->format, color.red, color.green, color.blue, 255));
            ++i;
        }
        save(picture, (folder / name).c_str());
        SDL_FreeSurface(picture);
        // The file's bytes are given back so that tests can cut or change a real file.
        std::ostringstream content;
        content << std::ifstream(folder / name, std::ios::binary).rdbuf();
        return content.str();
    }

    void writeSheet(const std::string& name, const std::string& frames, const std::string& picture = "sheet.png") const
    {
        // The entries go in as they are, without a check, so a test can also pass broken ones.
        write(name, "<?xml version=\"1.0\"?><plist version=\"1.0\"><dict><key>frames</key><dict>" + frames
                        + "</dict><key>metadata</key><dict><key>format</key><integer>2</integer><key>textureFileName</key><string>" + picture
                        + "</string></dict></dict></plist>");
    }
};

TEST_F(DrawFilesTest, aPicturesContentDecidesNotItsName)
{
    // PNG content stands under a .jpg name and JPEG content under a .png name, so choosing the
    // reader by name would fail for both.
    writePicture("picture.jpg");
    writePicture("picture.png", field, [](SDL_Surface* picture, const char* path) { return IMG_SaveJPG(picture, path, 100); });
    for (const char* name : {"picture.jpg", "picture.png"}) {
        Sprite* sprite = Sprite::create(name);
        ASSERT_TRUE(sprite) << name;
        sprite->setPosition(30, 30);
        scene->add(sprite);
        EXPECT_EQ(sprite->size(), (Size{20, 20}));
        EXPECT_EQ(shown(), "\n......\n......\n..RG..\n..BW..\n......\n......\n") << name;
        scene->removeChildren();
    }
}

TEST_F(DrawFilesTest, whatWasDrawnIsSavedAndReadAgainForEachSurface)
{
    scene->add(box(red, {0, 0, 30, 60}));
    scene->add(box(green, {20, 20, 40, 10}));
    const std::string before = shown();
    ASSERT_TRUE(savePicture(folder / "shown.png"));
    scene->removeChildren();
    Sprite* copy = Sprite::create("shown.png");
    // The saved picture is as large as the surface, 60 by 60, so centred here it covers the
    // surface exactly.
    copy->setPosition(30, 30);
    scene->add(copy);
    EXPECT_EQ(shown(), before);

    // Without a surface there is nothing to save. The new surface knows none of the old textures,
    // so the sprite's picture has to be read from its file again.
    surface.reset();
    EXPECT_FALSE(savePicture(folder / "none.png"));
    surface = Surface::offscreen(fields * field, fields * field);
    EXPECT_EQ(shown(), before);

    // Another picture has taken the file's place.
    writePicture("shown.png");
    surface.reset();
    surface = Surface::offscreen(fields * field, fields * field);
    // The sprite was made from 60 by 60 pixels and the file now has 20 by 20, so nothing is drawn.
    EXPECT_EQ(shown(), "\n......\n......\n......\n......\n......\n......\n");
}

TEST_F(DrawFilesTest, aPictureThatWasHandedOverIsNotKeptTwice)
{
    constexpr int side = 1024;
    constexpr size_t bytes = side * side * 4;
    writePicture("large.png", side / 2);
    Texture* texture = Texture::load("large.png");
    const size_t loaded = usedMemory();
    texture->handle();
    // Handing over may need some memory, but less than half of the picture's 4 MiB, so the pixels
    // can't be there a second time.
    EXPECT_LT(usedMemory(), loaded + bytes / 2);
}

TEST_F(DrawFilesTest, damagedPicturesAreReportedAndGiveNothing)
{
    const std::string png = writePicture("whole.png");
    const std::string jpeg = writePicture("whole.jpg", field, [](SDL_Surface* picture, const char* path) { return IMG_SaveJPG(picture, path, 90); });
    std::vector<std::string> contents{"", "GIF89a", "\xFF\xD8\xFF", "P6 99999 99999 255 ", std::string(1000, '\0')};
    // Cuts each file after 3/16 to 12/16 of its length, so that its end is missing at different
    // depths.
    for (const size_t part : {3, 5, 8, 10, 12})
        for (const std::string& whole : {png, jpeg})
            contents.push_back(whole.substr(0, whole.size() * part / 16));
    // Its reader, which doesn't notice the end, would find this last chunk again and again.
    contents.push_back(png.substr(0, 33) + std::string("\0\0\0\1gAMA", 8) + "12345");
    std::string endless = png;                  // claims 2³¹ pixels a side
    // In a PNG the width starts at byte 16 and the height at byte 20, highest byte first. Before
    // them come 8 bytes of signature and the first chunk's length and name of 4 bytes each.
    endless[16] = endless[20] = '\x7F';
    contents.push_back(endless);
    endless = jpeg;
    const size_t frame = endless.find("\xFF\xC0");
    ASSERT_NE(frame, endless.npos);
    // After the marker come 2 bytes of length and 1 of sample depth, then height and width of 2
    // bytes each. Filled with 0xFF they claim 65535 pixels a side.
    for (size_t i = frame + 5; i < frame + 9; ++i)
        endless[i] = '\xFF';
    contents.push_back(endless);
    // Small, but each further scan costs as much time as the first one, and each text up to 8 MB.
    std::string scans = jpeg;
    // A scan's header has 2 bytes of marker, 2 of length, the count of colour parts and 2 bytes
    // for each part. With three parts, byte 11 is the first coefficient and byte 12 the last,
    // which is set to 0 below.
    const size_t scan = jpeg.find("\xFF\xDA");
    scans[frame + 1] = '\xC2';                  // progressive
    scans[scan + 12] = 0;                       // only the fields' mean colours
    // From the scan's header to the end of its data, without the 2 bytes of the end marker.
    const std::string again = scans.substr(scan, scans.size() - 2 - scan);
    std::string texts = png;
    for (int i = 0; i < 100; ++i) {
        scans.insert(scan, again);
        // Byte 33 is where the first chunk ends: 8 bytes of signature and 25 of chunk. The length
        // 15 has to be given because the text contains zero bytes, at which a plain conversion
        // would stop.
        texts.insert(33, {"\0\0\0\3zTXta\0\0crc!", 15});
    }
    contents.insert(contents.end(), {scans, texts});

    for (size_t i = 0; i < contents.size(); ++i) {
        const std::string name = "damaged" + std::to_string(i);
        write(name, contents[i]);
        testing::internal::CaptureStderr();
        EXPECT_FALSE(Texture::load(name)) << i;
        EXPECT_FALSE(Sprite::create(name)) << i;
        const std::string log = testing::internal::GetCapturedStderr();
        EXPECT_NE(log.find("Damaged picture: " + folder / name), log.npos) << i;
        // Two loads have failed above, but the second must not write the report again.
        EXPECT_EQ(log.find("Damaged picture", log.find("Damaged picture") + 1), log.npos) << "reported once";
    }
    // The files are there, only damaged, so none of their names may be listed as missing.
    EXPECT_TRUE(files().missing().empty());

    // Flipped bytes may leave a picture; they must not do harm.
    testing::internal::CaptureStderr();
    for (const std::string& whole : {png, jpeg}) {
        for (size_t at = 0; at < whole.size(); at += 7) {
            std::string content = whole;
            content[at] = static_cast<char>(~content[at]);
            // Each content needs a name not used before, as a texture already loaded under a name
            // would be given again. The length in the name separates PNG from JPEG.
            const std::string name = "flipped" + std::to_string(whole.size()) + "_" + std::to_string(at);
            write(name, content);
            const Texture* texture = Texture::load(name);
            EXPECT_TRUE(!texture || texture->size().width > 0);
        }
    }
    testing::internal::GetCapturedStderr();
}

TEST_F(DrawFilesTest, aFileOfAGigabyteIsNoPicture)
{
    writePicture("huge.png");
    // The file still begins with the whole valid picture; only its size speaks against it.
    std::filesystem::resize_file(folder / "huge.png", 1 << 30);
    testing::internal::CaptureStderr();
    EXPECT_FALSE(Texture::load("huge.png"));
    EXPECT_NE(testing::internal::GetCapturedStderr().find("Damaged picture: " + folder / "huge.png"), std::string::npos);
}

TEST_F(DrawFilesTest, picturesAreLoadedOnceUntilNobodyUsesThem)
{
    writePicture("one.png");
    writePicture("other.png");
    // Textures may be left from earlier tests, so only the difference counts.
    const int before = Texture::loadedCount();
    const Kept<Sprite> sprite = Sprite::create("one.png");
    EXPECT_EQ(Texture::load("one.png"), sprite->frame()->texture());
    Texture::load("other.png");
    // Sweeping removes what nobody keeps, yet a loaded picture is held for later use until
    // forgetUnused(). The sprite keeps the first one, so just the other goes then.
    sweepObjects();
    EXPECT_EQ(Texture::loadedCount(), before + 2) << "an unused one stays at hand";
    Texture::forgetUnused();
    sweepObjects();
    EXPECT_EQ(Texture::loadedCount(), before + 1);
}

TEST_F(DrawFilesTest, aSheetThatNobodyShowsGivesUpItsPixelsUntilItIsDrawnAgain)
{
    writePicture("sheet.png");
    writeSheet("sheet.plist", "<key>frame.png</key><dict><key>frame</key><string>{{0,0},{9,9}}</string></dict>");
    ASSERT_TRUE(sheets().add("sheet.plist"));
    // Looks only after a sweep and unloadUnused(), so the answer is whether something still needs
    // the picture.
    const auto isLoaded = [] {
        sweepObjects();
        sheets().unloadUnused();
        return Texture::loadedFiles().contains(files().find("sheet.png"));
    };
    // The second round shows that the sheet's frame can still be used after its pixels were given
    // up, and gets them back.
    for (int round = 0; round < 2; ++round) {
        Kept<Sprite> sprite = Sprite::createWithFrame("frame.png");
        EXPECT_NE(sprite->frame()->texture()->handle(), 0u);
        EXPECT_TRUE(isLoaded());
        sprite = nullptr;
        EXPECT_FALSE(isLoaded());
    }
    sheets().remove("sheet.plist");
}

TEST_F(DrawFilesTest, aNameIsMissingWhenItIsNeitherFileNorFrame)
{
    logLevel = LogLevel::silent;
    writePicture("sheet.png");
    writeSheet("sheet.plist", "<key>frame.png</key><dict><key>frame</key><string>{{0,0},{9,9}}</string></dict>");
    ASSERT_TRUE(sheets().add("sheet.plist"));
    // The name is asked for as the wrong kind but exists as the other, so it must not enter the
    // missing list checked below.
    EXPECT_FALSE(Sprite::create("frame.png")) << "the caller goes on to ask for the frame";
    EXPECT_FALSE(Sprite::createWithFrame("sheet.png")) << "or for the file";
    EXPECT_TRUE(Sprite::createWithFrame("frame.png"));
    EXPECT_TRUE(files().missing().empty());
    EXPECT_FALSE(Sprite::create("none1.png"));
    EXPECT_FALSE(Sprite::createWithFrame("none2.png"));
    EXPECT_FALSE(SpriteFrame::find("none3.png"));
    EXPECT_FALSE(sheets().add("none4.plist"));
    // Files, frames and sheets that aren't found come together in this one list.
    EXPECT_EQ(files().missing(), (std::set<std::string>{"none1.png", "none2.png", "none3.png", "none4.plist"}));
    sheets().remove("sheet.plist");
    EXPECT_FALSE(sheets().frame("frame.png"));
    logLevel = LogLevel::errors;
}

TEST_F(DrawFilesTest, trimmedAndTurnedFramesKeepTheirPlace)
{
    // The fields lie upright at the left, and a quarter turn clockwise at the right.
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, 40, 20, 32, SDL_PIXELFORMAT_RGBA32);
    // Upright, red and green stand above blue and white. A quarter turn clockwise brings blue and
    // red to the top, with white and green below.
    const Color fieldsOfSheet[2][4] = {{red, green, blue, red}, {blue, white, white, green}};
    for (int i = 0; i < 8; ++i) {
        const SDL_Rect place{i % 4 * field, i / 4 * field, field, field};
        const Color color = fieldsOfSheet[i / 4][i % 4];
        SDL_FillRect(picture, &place, SDL_MapRGBA(picture->format, color.red, color.green, color.blue, 255));
    }
    IMG_SavePNG(picture, (folder / "sheet.png").c_str());
    SDL_FreeSurface(picture);

    // An offset leads from the middle of the untrimmed picture to that of the trimmed one, with y
    // upwards: {10,-10} puts the fields' middle at (40, 20), in columns and rows 4 and 5. The size
    // of a turned frame is given upright: 10 by 20 takes 20 by 10 pixels of the sheet from x 20
    // on, blue and red, which show as red above blue.
    struct { const char* what; const char* entries; const char* picture; } cases[] = {
        {"whole", "<key>frame</key><string>{{0,0},{20,20}}</string>", "\n......\n......\n..RG..\n..BW..\n......\n......\n"},
        {"turned", "<key>frame</key><string>{{20,0},{20,20}}</string><key>rotated</key><true/>", "\n......\n......\n..RG..\n..BW..\n......\n......\n"},
        {"trimmed", "<key>frame</key><string>{{0, 0}, {20, 20}}</string><key>offset</key><string>{10,-10}</string><key>rotated</key><false/>"
                    "<key>sourceColorRect</key><string>{{20,20},{20,20}}</string><key>sourceSize</key><string>{40,40}</string>",
         "\n......\n......\n......\n...RG.\n...BW.\n......\n"},
        {"trimmed and turned by a newer packer", "<key>spriteOffset</key><string>{0,10}</string><key>spriteSize</key><string>{10,20}</string>"
                    "<key>spriteSourceSize</key><string>{10,40}</string><key>textureRect</key><string>{{20,0},{10,20}}</string><key>textureRotated</key><true/>",
         "\n......\n..R...\n..B...\n......\n......\n......\n"},
    };
    for (const auto& [what, entries, expected] : cases) {
        writeSheet("sheet.plist", std::string("<key>it</key><dict>") + entries + "</dict>");
        ASSERT_TRUE(sheets().add("sheet.plist")) << what;
        Sprite* sprite = Sprite::createWithFrame("it");
        sprite->setPosition(30, 30);
        scene->add(sprite);
        EXPECT_EQ(shown(), expected) << what;
        scene->removeChildren();
        // Each case registers the same frame name, so the old sheet goes before the next one
        // comes.
        sheets().remove("sheet.plist");
    }
}

TEST_F(DrawFilesTest, damagedSheetsRegisterNothing)
{
    writePicture("sheet.png");
    const std::string good = "<key>good</key><dict><key>frame</key><string>{{0,0},{9,9}}</string></dict>";
    // Puts a good frame before the bad one, as a single bad entry has to keep the whole sheet out,
    // the good frame included.
    const auto with = [&](const std::string& frame, const std::string& more = "") {
        return good + "<key>bad</key><dict><key>frame</key><string>" + frame + "</string>" + more + "</dict>";
    };
    // The picture has 20 by 20 pixels, so a frame of 9 from x 15 on would end outside, at 24. A
    // source size of 4 by 4 is smaller than the frame that should have been cut from it.
    const std::string frames[] = {
        "", "<key>bad</key>", "<key>bad</key><string/>", with("{{0,0},{9}}"), with("{{0,0},{0,9}}"), with("{{0,0},{-9,9}}"), with("{{15,0},{9,9}}"),
        with("{{nan,0},{9,9}}"), with("{{0,0},{inf,9}}"), with("{{1e30,0},{1e30,9}}"), with("{{0,0},{9,9}}", "<key>offset</key><string>{1e9,0}</string>"),
        with("{{0,0},{9,9}}", "<key>sourceSize</key><string>{inf,inf}</string>"), with("{{0,0},{9,9}}", "<key>sourceSize</key><string>{4,4}</string>"),
    };
    logLevel = LogLevel::silent;
    for (const std::string& list : frames) {
        writeSheet("sheet.plist", list);
        EXPECT_FALSE(sheets().add("sheet.plist")) << list;
        EXPECT_FALSE(sheets().frame("good")) << list;
    }
    writeSheet("sheet.plist", good, "../sheet.png");
    EXPECT_FALSE(sheets().add("sheet.plist")) << "a picture outside";
    write("sheet.plist", "<plist><dict><key>frames</key><dict><key>good</key><dict><key>fra");
    EXPECT_FALSE(sheets().add("sheet.plist")) << "cut off";
    logLevel = LogLevel::errors;

    // The name is that of the refused sheets: a failure isn't held against the file once its
    // content is good.
    writeSheet("sheet.plist", good);
    EXPECT_TRUE(sheets().add("sheet.plist")) << "a mended one";
    EXPECT_TRUE(sheets().frame("good"));
    sheets().remove("sheet.plist");
}

}
