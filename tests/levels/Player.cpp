/*
 * Queues a gesture as one finger position per step and hands them to the driver one by one, as
 * `act` is called. The second half keeps the table of levels that have a player, filled by
 * `addPlayer` and looked up by class name.
 */
#include "tests/levels/Player.h"

#include <cxxabi.h>
#include <stdexcept>

void Player::act(Aim aim)
{
    // The player is asked first, so a gesture that he starts now has its first event in this same
    // step.
    aim == Aim::win ? play() : playToLose();
    if (!isBusy())
        return;
    moveFinger(gesture.front());
    gesture.pop_front();
}

void Player::letGo()
{
    // The queue is emptied first, because `lift` does nothing during a gesture.
    gesture.clear();
    lift();
    tilt(0);
}

void Player::tap(Vec2 point)
{
    drag({point}, 0);
}

void Player::swipe(Vec2 from, Vec2 way, int moves)
{
    drag({from, from + way}, moves);
}

void Player::drag(const std::vector<Vec2>& path, int movesPerLeg)
{
    if (isBusy())
        return;
    // A finger still held down would turn the first press into a drag.
    lift();
    // A tap is this press and the final lift; a swipe of three moves makes five events.
    gesture.push_back(path.at(0));
    for (size_t leg = 1; leg < path.size(); ++leg)
        for (int move = 1; move <= movesPerLeg; ++move)
            gesture.push_back(path[leg - 1] + (path[leg] - path[leg - 1]) * move / movesPerLeg);
    gesture.push_back(std::nullopt);
}

void Player::rest(float seconds)
{
    // Repeats the finger's present state, so a held finger stays down and a lifted one stays up.
    if (!isBusy())
        gesture.assign(std::lround(seconds * Stage::stepsPerSecond), down);
}

void Player::hold(Vec2 point)
{
    if (!isBusy())
        moveFinger(point);
}

void Player::lift()
{
    if (!isBusy())
        moveFinger(std::nullopt);
}

void Player::moveFinger(std::optional<Vec2> place)
{
    // The finger's state decides the event: a place is a press when it was up and a drag when it
    // was down. A release needs the last place, since an empty one names none.
    if (place)
        down ? driver.drag(*place) : driver.press(*place);
    else if (down)
        driver.release(*down);
    down = place;
}

void Player::tilt(float x, float y)
{
    driver.tilt({x, y});
}

// The levels that have one

namespace {

std::map<std::string, PlayedLevel>& playedLevels()
{
    // Made at the first call, because players register while globals are still being set up, in no
    // fixed order between files.
    static std::map<std::string, PlayedLevel> levels;
    return levels;
}

std::string nameOf(const std::type_info& type)
{
    // The demangled name is allocated with `malloc`, so it has to go back through `free`.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name.get();
}

}

const std::map<std::string, PlayedLevel>& PlayedLevel::all()
{
    return playedLevels();
}

const PlayedLevel& PlayedLevel::of(const std::type_info& levelClass)
{
    const auto found = all().find(nameOf(levelClass));
    if (found == all().end())
        throw std::logic_error(nameOf(levelClass) + " has no player");
    return found->second;
}

bool PlayedLevel::add(const std::type_info& levelClass, PlayedLevel level)
{
    level.name = nameOf(levelClass);
    // A second player for the same class is not taken: the first stays and the result is false.
    return playedLevels().emplace(level.name, level).second;
}
