/*
 * A tiny game for testing the platform code around it. Its scenes write touches, keys, tilts and
 * steps into the stored settings, where the tests read them back under the same names. The
 * platform reaches it through theGame, which hands out the application and the ways to open a
 * scene. Launching counts itself in the settings and then shows the title.
 */
#include "engine/engine.h"
#include "platform/desktop/Game.h"

using namespace engine;

// A game of three scenes that keeps in its stored settings what happens to it.

namespace {

// Starts at 0 in each process, while Launches goes on from the store. The two together tell a
// restart in a new process from one in the same.
int launchesOfThisProcess = 0;
// Carries the chosen level into LevelScene, whose init reads it, so it has to be set before the
// scene is made.
int level = 0;

void store(const char* key, int value)
{
    settings().set(key, value);
    settings().flush();
}

class SmallScene : public Scene {
public:
    bool init() override
    {
        if (!Scene::init())
            return false;
        auto* touch = TouchListener::create();
        touch->began = [this](const Touch& finger) {
            // Remembers the scene's age at the touch. A touch at age 0 that ends at age 3 was held
            // for 3 steps.
            down = age;
            store("Finger", finger.finger);
            store("X", static_cast<int>(finger.location.x));
            store("Y", static_cast<int>(finger.location.y));
            return true;
        };
        touch->moved = [](const Touch& finger) {
            store("MovedX", static_cast<int>(finger.location.x));
            // The way since the last reported point, so moves that were joined show as one long
            // stride: from 340 to 400 gives 60.
            store("Stride", static_cast<int>(finger.location.x - finger.previous.x));
            store("Moves", settings().integer("Moves") + 1);
        };
        touch->ended = [this](const Touch& finger) {
            store("StepsHeld", age - down);
            // Comes last, as it may show another scene.
            touched(finger.location);
        };
        input().add(touch, this);
        auto* keys = KeyListener::create();
        // The comparison adds 1 for the back key and 0 for any other.
        keys->released = [](Key key) { store("BackKeys", settings().integer("BackKeys") + (key == Key::back)); };
        input().add(keys, this);
        auto* tilt = TiltListener::create();
        tilt->tilted = [](Vec2 gravity) {
            settings().set("TiltX", static_cast<double>(gravity.x));
            settings().set("TiltY", static_cast<double>(gravity.y));
        };
        input().add(tilt, this);
        startUpdate();
        return true;
    }

protected:
    void write(const char* text, Vec2 place, int z = 0)
    {
        auto* label = Label::create(text, "StartlingFont.ttf", 40);
        label->setPosition(place);
        add(label, z);
    }
    virtual void touched(Vec2) {}
    // Counts the steps of this scene alone, so a new scene begins again. It stands still while the
    // stage is halted.
    void update(float) override { settings().set("Age", ++age); }

private:
    int age = 0;
    int down = 0;
};

class MapScene : public SmallScene {
public:
    static MapScene* create() { return make<MapScene>(); }
};

class TitleScene : public SmallScene {
public:
    static TitleScene* create() { return make<TitleScene>(); }

    bool init() override
    {
        if (!SmallScene::init())
            return false;
        // The double blank and the line break are there for the tests, which look for this label
        // as "Play the game".
        write("Play  the\ngame", {900, 500});
        write("Buy", {200, 100});
        // Lies behind the other "Buy" and at a height that touched ignores, so tapping it by
        // mistake would show as a missing purchase.
        write("Buy", {200, 300}, -1);
        write("Secret", {600, 100});
        children().back()->setVisible(false);
        return true;
    }

private:
    // Above 400 lies the label that leads to the map, below 200 the one that buys item 9. From 200
    // to 400 a tap changes nothing.
    void touched(Vec2 place) override
    {
        if (place.y > 400)
            stage().show(MapScene::create());
        else if (place.y < 200)
            javaSide().call({"Shop", "purchaseItemAtIndex", "(I)V", {9}});
    }
};

class LevelScene : public SmallScene {
public:
    static LevelScene* create() { return make<LevelScene>(); }

    bool init() override
    {
        if (!SmallScene::init())
            return false;
        setTag(level);
        sound().playMusic("Common-BGM-river.mp3", true);
        sound().playEffect("Common-SFX-music_win.wav");
        // Level 404 asks for a picture that does not exist, which gives the list of missing files
        // an entry.
        if (level == 404)
            Sprite::create("Nothing.png");
        return true;
    }
};

class SmallApplication : public Application {
public:
    bool launched() override
    {
        store("Launches", settings().integer("Launches") + 1);
        store("LaunchesOfThisProcess", ++launchesOfThisProcess);
        store("Draw", static_cast<int>(randomNumber() % 1000));
        // The wall time is in microseconds. The whole division drops the fraction, so whole
        // seconds are stored.
        settings().set("Clock", static_cast<double>(wallTime() / 1'000'000));
        // Stands after the last flush of the launch, so this count is lost with the process unless
        // something flushes later.
        settings().set("Unsaved", settings().integer("Unsaved") + 1);
        stage().show(TitleScene::create());
        return true;
    }
    void enteredBackground() override
    {
        store("Backgrounds", settings().integer("Backgrounds") + 1);
        stage().halt();
    }
    void enteredForeground() override { stage().proceed(); }
};

}

const desktop::Game& desktop::theGame()
{
    // Made at the first call and kept to the end of the program, so the references handed out stay
    // valid. Being static, it needs no capture in the function below.
    static SmallApplication application;
    static const Game game{
        .application = []() -> Application& { return application; },
        .goToLevel = [](int type) { level = type; stage().show(LevelScene::create()); },
        .goToMap = [] { stage().show(MapScene::create()); },
        .goToTitle = [] { stage().show(TitleScene::create()); },
        .callbacks = {{"onPurchaseSuccess", [](int index) { store("Bought", index); }}},
    };
    return game;
}
