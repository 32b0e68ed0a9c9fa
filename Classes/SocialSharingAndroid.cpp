#include "SocialSharingAndroid.h"

#include "Game.h"

namespace {

constexpr const char* twoTexts = "(Ljava/lang/String;Ljava/lang/String;)V";

void log(const char* line)
{
    javaSide().log("Debugging Social Bridge", line);
}

bool call(const char* method, const char* signature, const std::vector<std::variant<int, std::string>>& arguments = {})
{
    return javaSide().call({GRUBWICK_ACTIVITY, method, signature, arguments});
}

}

void SocialSharingAndroid::shareOnFBAndroid(const std::string& message, const std::string& imageName, int extra)
{
    log("Inside shareOnFBAndroid()");
    if (call("shareOnFB", "(Ljava/lang/String;Ljava/lang/String;I)V", {message, imageName, extra}))
        log("Inside shareOnFBAndroid(), In Function Call");
}

void SocialSharingAndroid::shareOnFBAndroidCapacity(const std::string& message, const std::string& imageName)
{
    call("shareOnFBCapacity", twoTexts, {message, imageName});
}

void SocialSharingAndroid::shareOnTWAndroid(const std::string& message, const std::string& imageName)
{
    log("Inside shareOnTWAndroid()");
    if (call("shareOnTW", twoTexts, {message, imageName}))
        log("Inside shareOnTWAndroid(), In Function Call");
}

void SocialSharingAndroid::shareOnTWAndroidCapacity(const std::string& message, const std::string& imageName)
{
    if (call("shareOnTWCapacity", twoTexts, {message, imageName}))
        log("Inside shareOnTWAndroidCapacity(), In Function Call");
}

void SocialSharingAndroid::connectGoogleApiClient()
{
    log("Inside connectGoogleApiClient()");
    if (call("connectGoogleApiClient", "()V"))
        log("Inside connectGoogleApiClient(), In Function Call");
}

void SocialSharingAndroid::showLeaderBoard()
{
    log("Inside showLeaderBoard()");
    if (call("showLeaderBoard", "()V"))
        log("Inside showLeaderBoard(), In Function Call");
}

void SocialSharingAndroid::sendScoreUpdate(const std::string& leaderboardId, int score)
{
    log("Inside sendScoreUpdate()");
    if (call("sendScoreUpdate", "(Ljava/lang/String;I)V", {leaderboardId, score}))
        log("Inside sendScoreUpdate(), In Function Call");
}
