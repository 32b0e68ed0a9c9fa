/*
 * Checks how names are looked up in an ordered list of search folders, on real files in a folder
 * of the process's own. The constructor lays out a package, an empty download folder and a file
 * outside both, then makes the package the only folder searched. The destructor puts the former
 * list back before it deletes the files.
 */
#include "StageTest.h"

#include <filesystem>
#include <fstream>

namespace engine {

namespace {

namespace fs = std::filesystem;

class FilesTest : public StageTest {
protected:
    FilesTest()
    {
        fs::remove_all(root);
        write("package/a.txt", "packaged");
        // The length is given because the text holds a zero byte, at which a plain literal would
        // end.
        write("package/sub/b.txt", std::string("b\0\n", 3));
        write("secret.txt", "secret");
        fs::create_directories(root / "downloads");
        files().setSearchFolders({root / "package"});
    }

    ~FilesTest() override
    {
        files().setSearchFolders(foldersBefore);
        files().forgetMissing();
        fs::remove_all(root);
    }

    void write(const std::string& name, const std::string& content)
    {
        fs::create_directories((root / name).parent_path());
        std::ofstream(root / name, std::ios::binary) << content;
    }

    const fs::path root = fs::path(testing::TempDir()) / ("files" + std::to_string(getpid()));
    // Filled before the constructor's body runs, so it holds the folders from before the test
    // changed them.
    const std::vector<std::string> foldersBefore = files().searchFolders();
};

TEST_F(FilesTest, TheFirstFolderWinsFromTheMomentItHasTheFile)
{
    EXPECT_EQ(files().read("a.txt"), "packaged");
    files().searchFirst(root / "downloads");
    files().searchFirst(root / "package");
    // A folder already in the list moves to the front and is not entered twice.
    files().searchFirst(root / "downloads");
    EXPECT_EQ(files().searchFolders(), (std::vector<std::string>{root / "downloads", root / "package"}));
    EXPECT_EQ(files().read("a.txt"), "packaged");
    write("downloads/a.txt", "downloaded");
    // The lookup before had passed over the download folder; that must not be remembered once the
    // file is there.
    EXPECT_EQ(files().read("a.txt"), "downloaded");
    fs::remove(root / "downloads/a.txt");
    EXPECT_EQ(files().read("a.txt"), "packaged");
    EXPECT_EQ(files().read("sub/b.txt"), std::string("b\0\n", 3));
}

TEST_F(FilesTest, ANameThatLeavesTheFoldersFindsNothing)
{
    // The secret file exists, so a path that got out would find it. The empty name and a folder's
    // name count as not found too.
    for (const std::string& name : {std::string("../secret.txt"), std::string("sub/../../secret.txt"), (root / "secret.txt").string(),
                                    std::string(), std::string("sub"), std::string("none.txt")}) {
        EXPECT_FALSE(files().exists(name)) << name;
        EXPECT_EQ(files().read(name), "") << name;
    }
}

}

}
