/*
 * Checks the way to the social networks and back. Outwards, a button call becomes one request to
 * the platform, read as text from the driver. Inwards, a callback of the platform becomes a
 * notification that carries whether the post was shared.
 */
#include "GVSocialManager.h"
#include "GameTest.h"

namespace {

class SocialTest : public GameTest {};

TEST_F(SocialTest, EveryPostIsAnsweredUnderTheNameOfItsKind)
{
    const struct { const char* callback; const char* notification; int shared; } cases[] = {
        {"onPostSuccessFB", "Facebook_Post", 1}, {"onPostFailedFB", "Facebook_Post", 0},
        {"onPostSuccessTW", "Twitter_Post", 1}, {"onPostFailedTW", "Twitter_Post", 0},
        {"onPostSuccessFBCapacity", "Facebook_Post_Capacity", 1}, {"onPostFailedFBCapacity", "Facebook_Post_Capacity", 0},
        {"onPostSuccessTWCapacity", "Twitter_Post_Capacity", 1}, {"onPostFailedTWCapacity", "Twitter_Post_Capacity", 0},
    };
    // Listening to all four names at once also catches an answer that goes out under a wrong name
    // or twice.
    for (const char* name : {"Facebook_Post", "Twitter_Post", "Facebook_Post_Capacity", "Twitter_Post_Capacity"})
        listen(name, "has_shared");
    for (const auto& [callback, notification, shared] : cases) {
        heard.clear();
        // The 7 must not come through: the notification carries 1 or 0 according to the callback's
        // name, not its argument.
        EXPECT_TRUE(driver.callBack(callback, 7));
        EXPECT_EQ(heard, std::vector<std::string>{notification + std::string(" ") + std::to_string(shared)});
    }
    heard.clear();
    EXPECT_TRUE(driver.callBack("setGoogleLogInStatus", 1));
    // The callback is known and accepted, but it is no answer to a post, so none of the four names
    // may be heard.
    EXPECT_TRUE(heard.empty());
}

TEST_F(SocialTest, OnlyThePlainPostTakesTheExtraNumber)
{
    auto* social = GVSocialManager::getInstance();
    // The second argument chooses the kind of post: 1 is the plain one for both networks, and the
    // one with Capacity is reached with 2 on Facebook and 0 on Twitter. For the game centre the
    // last argument decides: 1 shows the board and 0 sends the score, of which only the name and
    // the 3 go out.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[=] { social->FBButtonClicked("Hi", 1, "a.png", 5); }, "shareOnFB Hi a.png 5"},
        {[=] { social->FBButtonClicked("Hi", 2, "a.png", 5); }, "shareOnFBCapacity Hi a.png"},
        {[=] { social->TwitterButtonClicked("Hi", 1, "a.png"); }, "shareOnTW Hi a.png"},
        {[=] { social->TwitterButtonClicked("Hi", 0, "a.png"); }, "shareOnTWCapacity Hi a.png"},
        {[=] { social->GameCenterButtonClicked("Main_", 3, 4, 5, 1); }, "showLeaderBoard"},
        {[=] { social->GameCenterButtonClicked("Main_", 3, 4, 5, 0); }, "sendScoreUpdate Main_ 3"},
    };
    for (const auto& [request, expected] : cases) {
        request();
        EXPECT_EQ(driver.lastRequest(), expected);
    }
}

}
