/*
 * Plays scripts by running the small game's program as a child and judges its exit status and all
 * it prints. Most scripts carry their own expectations, so a good run prints nothing and gives 0,
 * while a fault gives 1 and names the script's line. Each call of play is a fresh process.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <string>
#include <sys/wait.h>

namespace {

struct Result {
    int status;
    std::string output;                         ///< errors included
};

/// Lets the program play a script with the small game.
Result play(const std::string& script)
{
    // The process number keeps test programs that run at the same time from sharing a file.
    const std::string file = testing::TempDir() + "grubwick-" + std::to_string(getpid()) + ".play";
    std::ofstream(file) << script;
    FILE* program = popen((SMALL_GAME " --script " + file + " 2>&1").c_str(), "r");
    Result result;
    char part[4096];
    // Reads to the end before closing, as closing the pipe early could kill a program that is
    // still writing.
    while (const size_t length = std::fread(part, 1, sizeof part, program))
        result.output.append(part, length);
    // pclose waits for the program and gives a wait status, from which the exit code has to be
    // taken.
    result.status = WEXITSTATUS(pclose(program));
    std::filesystem::remove(file);
    return result;
}

// In the first script 25% and 50% of a window of 1000 by 500 are the point 250, 250, and the tap
// takes four steps, three of them held. In the second, waiting 0.1 seconds is six steps. There,
// later moves the clock without a step, and steps in the background leave Age at 66.
TEST(PlayScript, commandsDoWhatTheySay)
{
    // In the third script, asking for the sounds also empties their list, so the second question
    // finds none. In the last, the 5 nodes are the scene and its four labels. The hidden text
    // counts as absent, and of the two labels "Buy" the tap must hit the one in front, since the
    // other buys nothing. No purchase is granted until the script itself calls onPurchaseSuccess.
    const char* scripts[] = {
        R"(
            window 1000 500
            seed 5
            time 1234567890
            store int Launches 6
            store bool Flag true
            store double Share 0.25
            start               # a comment
            expect int Launches 7
            expect int Draw 411
            expect double Clock 1234567890
            expect bool Flag true
            expect bool None false
            expect double Share 0.250
            expect double None 0.0
            tap 25% 50%
            expect int X 250
            expect int Y 250
            expect int StepsHeld 3
            expect int Age 4)",
        R"(
            start
            wait 0.1
            expect int Age 6
            wait 1
            expect int Age 66
            later 100
            expect int Age 66
            background
            steps 50
            expect int Age 66
            foreground
            steps 4
            expect int Age 70)",
        R"(
            start
            expect scene TitleScene
            press 10 220 3
            steps 9
            drag 30 220 3
            steps 1
            expect int MovedX 30
            release 30 220 3
            tilt 0.5 -1
            back
            steps 2
            expect int StepsHeld 10
            expect int Finger 3
            expect double TiltX 0.5
            expect int BackKeys 1
            level 7
            expect scene LevelScene
            expect music Common-BGM-river.mp3
            expect sounds Common-SFX-music_win.wav
            expect sounds
            map
            expect scene MapScene
            title
            expect scene TitleScene)",
        R"(
            start
            expect nodes 5
            expect text "Play the game" yes
            expect text Secret no
            expect text Stop no
            expect java
            tap Buy
            expect java purchaseItemAtIndex 9
            wait 5
            expect int Bought 0
            java onPurchaseSuccess 9
            expect int Bought 9
            expect music
            expect missing
            tap "Play the game"
            expect scene MapScene)",
    };
    for (const std::string script : scripts) {
        const Result result = play(script);
        EXPECT_EQ(result.status, 0) << script;
        EXPECT_EQ(result.output, "") << script;
    }
}

// Unsaved is set at launch without a flush. The first 1 survives because storing Kept writes the
// settings out, so the next launch makes it 2. That 2 is lost at the second restart, which counts
// from 1 to 2 again. The clock goes on through a restart: 500 seconds from later and one from 60
// steps give 1700000501.
TEST(PlayScript, restartLeavesNothingButTheStore)
{
    const Result result = play("start\nexpect int Launches 1\nexpect int Unsaved 1\nlater 500\nstore int Kept 1\nmap\nsteps 60\nrestart\n"
                               "expect scene TitleScene\nexpect int Launches 2\nexpect int LaunchesOfThisProcess 1\nexpect int Kept 1\n"
                               "expect int Unsaved 2\nexpect double Clock 1700000501\nrestart\nexpect int Unsaved 2\nexpect int Launches 3");
    EXPECT_EQ(result.status, 0);
    EXPECT_EQ(result.output, "");
}

TEST(PlayScript, aFaultNamesItsLineAndEndsWithOne)
{
    // Lines count from 1, with blank ones included and across a restart. Where the last text is
    // empty it matches any output, so such a row checks just the status and the line.
    const struct { const char* script; const char* line; const char* found; } cases[] = {
        {"start\nexpect scene MapScene\nmap", ":2: expect scene MapScene", "TitleScene"},
        {"start\nexpect int Launches 2\nrestart", ":2:", "found 1"},
        {"start\nrestart\nexpect scene", ":3:", "TitleScene"},
        {"start\nlevel 404\nexpect missing", ":3:", "no such file or frame: Nothing.png"},
        {"\nstart\n\ndance", ":4: dance", ""},
        {"start\ntap \"Play", ":2:", ""},
        {"start\ntap Secret", ":2:", ""},
        {"start\ntap 5 5 5", ":2:", ""},
        {"start\nsteps 5x", ":2:", "5x"},
        {"start\nstore bool A 1", ":2:", ""},
        {"start\nseed 5", ":2:", ""},
        {"level 5\nstart", ":1:", ""},
        {"start\nprint int", ":2:", ""},
        {"start\njava onNothing", ":2:", ""},
    };
    for (const auto& [script, line, found] : cases) {
        const Result result = play(script);
        EXPECT_EQ(result.status, 1) << script;
        EXPECT_NE(result.output.find(line), std::string::npos) << script << '\n' << result.output;
        EXPECT_NE(result.output.find(found), std::string::npos) << script << '\n' << result.output;
    }
    // A script without commands is no fault.
    EXPECT_EQ(play("").status, 0);
}

TEST(PlayScript, twoRunsPrintTheSame)
{
    // No seed is given, so the random number and the clock must be the same in both runs by
    // themselves.
    const std::string script = "start\nprint int Draw\nprint scene\ntree\ntap Buy\nprint java\nrestart\nprint double Clock\nlevel 3\ntree";
    const Result result = play(script);
    EXPECT_EQ(result.status, 0);
    EXPECT_EQ(result.output, play(script).output);
    // The first TitleScene is the answer to "print scene", the second opens the tree.
    EXPECT_NE(result.output.find("\nTitleScene\nTitleScene tag -1 name \"\" z 0 at 0,0 size 1334x750"), std::string::npos) << result.output;
    EXPECT_NE(result.output.find("text \"Play the game\"\n"), std::string::npos) << result.output;
    EXPECT_NE(result.output.find("hidden text \"Secret\"\n"), std::string::npos) << result.output;
    EXPECT_NE(result.output.find("\nLevelScene tag 3 "), std::string::npos) << result.output;
}

TEST(PlayScript, aPictureShowsTheCurrentFrame)
{
    const std::string file = testing::TempDir() + "grubwick-" + std::to_string(getpid()) + ".png";
    EXPECT_EQ(play("window 320 200\nstart\npicture " + file).status, 0);
    // Zeroed, so that a picture that was not written fails the comparisons below.
    char header[24] = {};
    std::ifstream(file, std::ios::binary).read(header, sizeof header);
    EXPECT_EQ(std::string(header + 1, 3), "PNG");
    // A PNG keeps its width in bytes 16 to 19, highest byte first. 320 is 0x0140, so the last two
    // are 01 and 40.
    EXPECT_EQ(std::string(header + 18, 2), std::string("\x01\x40"));    // the width
    std::filesystem::remove(file);
}

}
