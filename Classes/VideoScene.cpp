#include "VideoScene.h"

#include "CustomSprites/GVButton.h"
#include "GVLevelData.h"
#include "GVSceneManager.h"
#include "GVSoundManager.h"
#include "GVStorage.h"

namespace {

/// What follows on a video.
struct Story {
    const char* file;
    void (*noteSeen)(bool);
    void (*goOn)();
};

constexpr Story stories[] = {
    {"IntroVideo.mp4", GVStorage::setMenuVideoPlayed, GVSceneManager::goToMenuMap},
    {"RealizationVideo.mp4", GVStorage::setMapVideoPlayed, GVSceneManager::goToMainMenu},
    {"BonusLevelVideo.mp4", GVStorage::setBonusVideoPlayed, [] { GVSceneManager::goToGameScene(GVLevelData::bonusLevelId); }},
};

const Story* storyOf(VideoType type)
{
    return type >= VideoIntro && type <= VideoBonusLevel ? &stories[type - VideoIntro] : nullptr;
}

}

bool VideoScene::init()
{
    if (!Scene::init())
        return false;
    initialize();
    return true;
}

void VideoScene::initialize()
{
    GVSoundManager::getInstance()->stopBackground();

    auto* touches = TouchListener::create();
    touches->swallows = true;
    touches->began = [this](const Touch& touch) { return touchBegan(touch); };
    input().add(touches, this);
    auto* keys = KeyListener::create();
    keys->released = [this](Key key) {
        if (key == Key::back)
            skipVideo();
    };
    input().add(keys, this);

    const Size window = stage().windowSize();
    const Size button{0.15f * window.width, 0.08f * window.height};
    constexpr float margin = 5;
    const Vec2 corner{window.width - button.width - margin, window.height - button.height - margin};
    skipButton = GVButton::createWithRectAndType({corner, button}, ButtonIconAndTitle);
    skipButton->setAsMenuButtonWithTitle("Skip", false);
    skipButton->setButtonIconWithImageName("PauseMenuResume.png");
    skipButton->setVisible(false);
    add(skipButton, 1);
}

void VideoScene::playVideo(VideoType type)
{
    videoType = type;
    // Part of the film, so the music switch doesn't silence it.
    if (type == VideoBonusLevel)
        sound().playMusic("music_realization.mp3", true);
    skipButton->setVisible(false);

    const Story* story = storyOf(type);
    videoPlayer = Video::create();
    videoPlayer->setFile(story ? story->file : "");
    videoPlayer->setFullScreen(true);
    videoPlayer->setKeepsAspect(true);
    videoPlayer->setAnchor(0, 1);
    videoPlayer->setSize(stage().windowSize() * 0.5f);
    videoPlayer->setPosition(0, stage().windowSize().height);
    videoPlayer->onEvent = [this](Video::Event event) { videoEventCallBack(event); };
    add(videoPlayer, -1);
    videoPlayer->play();
}

void VideoScene::setSkipButton(bool)
{
    skipButton->setVisible(true);
}

void VideoScene::skipVideo()
{
    if (isOver)
        return;
    isOver = true;
    if (videoPlayer)
        videoPlayer->stop();
    const Story* story = storyOf(videoType);
    if (!story)
        return;
    story->noteSeen(true);
    // Where no such scene can be made, the map is better than a film that is over.
    run(act::sequence(act::wait(0.1f), act::call(GVSceneManager::goToMainMenu)));
    story->goOn();
}

void VideoScene::videoEventCallBack(Video::Event event)
{
    if (event == Video::Event::completed)
        skipVideo();
}

bool VideoScene::touchBegan(const Touch& touch)
{
    if (!skipButton->isVisible() || !skipButton->boundingBox().contains(touch.location))
        return true;
    skipButton->setVisible(false);
    skipVideo();
    return false;
}
