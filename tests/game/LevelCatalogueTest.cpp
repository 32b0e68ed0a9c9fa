/*
 * Checks the order of the levels, the lookup of their records and the pictures for their cards,
 * all on a catalogue made for each test, without a stage or stored progress.
 */
#include "GVSingleton.h"

#include <gtest/gtest.h>

namespace {

TEST(LevelCatalogue, TheBonusLevelStandsSecondAndTheOthersFollowByType)
{
    const GVSingleton game;
    std::vector<int> types;
    // Follows the chain from the first level until -1 marks its end: 1, 999, 2, 3 and so on.
    for (int type = 1; type != -1; type = game.nextLevelId(type))
        types.push_back(type);
    std::vector<int> expected{1, 999};
    for (int type = 2; type < game.levelCount(); ++type)
        expected.push_back(type);
    EXPECT_EQ(types, expected);
    EXPECT_EQ(game.nextLevelId(82), -1);
}

TEST(LevelCatalogue, TheCurrentLevelIsAlwaysARecord)
{
    GVSingleton game;
    EXPECT_EQ(game.currentLevelData()->getLevelId(), 1);
    game.setCurrentLevelId(43);
    EXPECT_EQ(game.currentLevelData()->getLevelTitle(), "Level 44");
    // An unknown id falls back to a record with id 0, so callers needn't check for null; the
    // lookup by id below does return null.
    game.setCurrentLevelId(82);
    EXPECT_EQ(game.currentLevelData()->getLevelId(), 0);
    // The count is one past the last valid index.
    game.setCurrentLevelIndex(game.levelCount());
    EXPECT_EQ(game.currentLevelData()->getLevelId(), 0);
    EXPECT_EQ(game.levelDataWithLevelId(82), nullptr);
}

TEST(LevelCatalogue, TutorialPicturesFillTheFirstSlots)
{
    const GVSingleton game;
    const GVLevelData::TutorialImages bonus{"Level2_Tutorial1.png", "Level2_Tutorial2.png", "Level2_Tutorial3.png",
                                            "LevelBonus1_Tutorial4.png", "LevelBonus1_Tutorial5.png", "-1", "-1", "-1", "-1", "-1"};
    EXPECT_EQ(game.levelDataWithLevelId(999)->getTutorialImages(), bonus);

    // Without a list of pictures the instruction image takes the first slot, and "-1" marks the
    // empty ones.
    GVLevelData withoutPictures;
    withoutPictures.levelInstructionsImageName = "Intro.png";
    EXPECT_EQ(withoutPictures.getTutorialImages()[0], "Intro.png");
    EXPECT_EQ(withoutPictures.getTutorialImages()[1], "-1");
}

}
