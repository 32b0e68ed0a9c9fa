#pragma once

#include "Game.h"

class GVButton;

enum VideoType : int { VideoIntro = 1, VideoRealization, VideoBonusLevel };

/// Plays one of the story's videos. When it ends, or is skipped by the button or the back key, the scene notes that
/// it has been seen and goes where the story goes on.
class VideoScene : public Scene {
public:
    static VideoScene* create() { return make<VideoScene>(); }
    bool init() override;

    void initialize();
    void playVideo(VideoType type);
    void setSkipButton(bool);                   ///< shows it, whatever the flag says
    void skipVideo();                           ///< only the first time counts

private:
    void videoEventCallBack(Video::Event event);
    bool touchBegan(const Touch& touch);

    VideoType videoType = VideoIntro;
    GVButton* skipButton = nullptr;
    Video* videoPlayer = nullptr;
    bool isOver = false;
};
