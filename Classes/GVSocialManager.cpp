/*
 * Passes share requests on to the Android bridge, choosing the call by the kind of post or by the
 * show flag. It keeps no state and returns nothing; an outcome arrives later as a notification.
 */
#include "GVSocialManager.h"

#include "Game.h"
#include "OnlyOne.h"
#include "SocialSharingAndroid.h"

GVSocialManager* GVSocialManager::getInstance()
{
    return onlyOne<GVSocialManager>();
}

void GVSocialManager::FBButtonClicked(const std::string& message, int kind, const std::string& imageName, int extra)
{
    // The second kind has no use for extra, which is dropped here.
    if (kind != 1)
        return SocialSharingAndroid::shareOnFBAndroidCapacity(message, imageName);
    logLine("Android Facebook Button Clicked");
    SocialSharingAndroid::shareOnFBAndroid(message, imageName, extra);
}

void GVSocialManager::TwitterButtonClicked(const std::string& message, int kind, const std::string& imageName)
{
    logLine(kind == 1 ? "Calling shareOnTWAndroid()" : "Calling shareOnTWAndroidCapacity()");
    if (kind == 1)
        SocialSharingAndroid::shareOnTWAndroid(message, imageName);
    else
        SocialSharingAndroid::shareOnTWAndroidCapacity(message, imageName);
}

// Any show value but 0 opens the leaderboards, and then neither the id nor the score is used. The
// unnamed parameters are accepted but ignored.
void GVSocialManager::GameCenterButtonClicked(const std::string& leaderboardId, int score, int, int, int show)
{
    if (show)
        SocialSharingAndroid::showLeaderBoard();
    else
        SocialSharingAndroid::sendScoreUpdate(leaderboardId, score);
}
