#pragma once

#include <string>

/// Shares posts and scores. A post's outcome comes as the notification "Facebook_Post" or "Twitter_Post", with
/// "_Capacity" behind it for the second kind; its "has_shared" reads 1 or 0.
class GVSocialManager {
public:
    static GVSocialManager* getInstance();

    /// Kind 1 is the plain post, any other one is for more lives.
    void FBButtonClicked(const std::string& message, int kind, const std::string& imageName, int extra);
    void TwitterButtonClicked(const std::string& message, int kind, const std::string& imageName);
    /// Shows the leaderboards, or sends the score to one; the stored coins and brains go nowhere.
    void GameCenterButtonClicked(const std::string& leaderboardId, int score, int coins, int brains, int show);
};
