#pragma once

#include <string>

/// The host activity of the application's Java side: posts to Facebook and Twitter, and the leaderboards.
/// A post is answered by one of the callbacks of its own kind; without the activity nothing happens.
class SocialSharingAndroid {
public:
    /// The image is a picture of the application.
    static void shareOnFBAndroid(const std::string& message, const std::string& imageName, int extra);
    static void shareOnFBAndroidCapacity(const std::string& message, const std::string& imageName);
    static void shareOnTWAndroid(const std::string& message, const std::string& imageName);
    static void shareOnTWAndroidCapacity(const std::string& message, const std::string& imageName);

    static void connectGoogleApiClient();
    static void showLeaderBoard();
    static void sendScoreUpdate(const std::string& leaderboardId, int score);
};
