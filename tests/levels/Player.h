#pragma once

#include "GVLevel.h"
#include "platform/desktop/Driver.h"
#include "tests/levels/Look.h"

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <typeinfo>

/// Plays one level as a person could: looks at the scene, and answers with one finger and the tilt of the phone.
/// A new one takes over after every screen, wherever the run stands, with no finger down and the phone level.
class Player {
public:
    enum class Aim { win, lose };

    explicit Player(desktop::Driver& driver) : driver(driver) {}
    virtual ~Player() = default;

    void act(Aim aim);                          ///< before each step
    void letGo();                               ///< lifts the finger and levels the phone

protected:
    // One of these is asked before each step, also during a gesture and once the run is decided.
    virtual void play() = 0;
    virtual void playToLose() {}                ///< where idling doesn't lose

    // Gestures, in the window's points. They return at once and go on over the next steps, one event in each; one
    // that is asked for meanwhile is dropped.
    bool isBusy() const { return !gesture.empty(); }
    void tap(Vec2 point);                       ///< down in the next step, up in the one after
    void swipe(Vec2 from, Vec2 way, int moves = 3);             ///< down, the moves, up
    void drag(const std::vector<Vec2>& path, int movesPerLeg);  ///< the same along several points
    void rest(float seconds);

    // The finger by hand, where it must answer what it sees. Not during a gesture.
    void hold(Vec2 point);                      ///< puts it down there, or moves it there, until `lift`
    void lift();                                ///< harmless when it is up
    std::optional<Vec2> finger() const { return down; }

    void tilt(float x, float y = 0);            ///< in g, from now on

    const Size window = stage().windowSize();

private:
    void moveFinger(std::optional<Vec2> place);

    desktop::Driver& driver;
    std::deque<std::optional<Vec2>> gesture;    ///< where the finger is in the steps to come; nowhere when it is up
    std::optional<Vec2> down;
};

template <class T>
class PlayerOf : public Player {
public:
    using Level = T;
    PlayerOf(desktop::Driver& driver, const Level& level) : Player(driver), level(level) {}

protected:
    const Level& level;
};

/// What the shared test must know of a level. An exception to its checks is a reason in words: null for none.
struct Traits {
    using Reason = const char*;
    struct Seed { int seed; Reason reason; };

    float longestRun = 120;                     ///< seconds in which the player wins, or loses
    float midPlay = 3;                          ///< seconds after Play: the lesson is over, and the end is not near
    std::vector<Size> moreWindows{};            ///< to be won in, besides 1334 x 750 and 1024 x 768
    bool takesAllBrains = false;                ///< in a run without boosters
    int randomPieces = 5;                       ///< nodes, or actions, by which one run's beginning may exceed another's
    std::function<int(const GVLevel&)> coinsPickedUp{};     ///< in this run, where a level stores each at once

    Reason cannotBeLost = nullptr;
    Reason hasNoRecord = nullptr;               ///< so every win pays in full
    Reason isBonusLevel = nullptr;              ///< Home and Restart are free and ask nothing; a win pays brains, and has no Restart
    Reason hintAsksNothing = nullptr;           ///< he looks on until it ends
    std::map<GVBoosterType, Seed> seeds{};                  ///< for a booster that leaves some draws without a way through
    std::map<GVBoosterType, Reason> actsAtOnce{};           ///< it costs one, though its flag is never seen on
    std::map<GVBoosterType, Reason> returnsUnused{};        ///< it comes on, and may still go back to the stock
    std::map<GVBoosterType, Reason> lastsToTheWin{};        ///< as an unused shield does anywhere
    // Boosters that have not begun a step after they were taken: a restart puts them back into the stock
    std::set<GVBoosterType> waitAfterPlay{};
    std::set<GVBoosterType> mayWaitInMidPlay{}; ///< as the draws have it
    bool timedOnesAwaitAMove = false;           ///< potion and slow motion from the card: they would run out under the opening hand
    const char* driftsOn = "nothing";           ///< part of the name of pictures that pass by whatever run it is
};

/// A level that has a player.
struct PlayedLevel {
    static constexpr int noType = 0;

    std::string name;                           ///< of its class
    int type = noType;
    Traits traits;
    std::function<Scene*()> create;
    std::function<std::unique_ptr<Player>(desktop::Driver&, const GVLevel&)> newPlayer;

    static const std::map<std::string, PlayedLevel>& all();     ///< by name
    static const PlayedLevel& of(const std::type_info& levelClass);     ///< throws for one without a player
    static bool add(const std::type_info& levelClass, PlayedLevel level);
};

/// Each player's file ends with `const bool isKnown = addPlayer<LevelNPlayer>(type, {traits});`.
template <class P>
bool addPlayer(int type, Traits traits = {})
{
    using Level = typename P::Level;
    const auto newPlayer = [](desktop::Driver& driver, const GVLevel& level) {
        return std::make_unique<P>(driver, dynamic_cast<const Level&>(level));
    };
    return PlayedLevel::add(typeid(Level), {{}, type, std::move(traits), [] { return Level::create(); }, newPlayer});
}
