/*
 * Moves a platform along an endless path, one step for each call, and tests whether it would catch
 * a figure. start() must come before next(), since it turns seconds into the steps that next()
 * divides by.
 */
#include "levels/Level82/Level82Platform.h"

void Level82Platform::Motion::start(float slowMoSeconds)
{
    legStart = place;
    legSteps = (moveDuration + slowMoSeconds) * Stage::stepsPerSecond;
    stepsDone = kind == Kind::circle ? 1 : 0;
    leg = 0;
}

Vec2 Level82Platform::Motion::next()
{
    ++stepsDone;
    if (kind == Kind::circle) {
        stepsDone = std::fmod(stepsDone, 360.0f);
        // One degree a step. The radius is home's height above the centre, so degree 0 lies
        // straight above it.
        return place = away + Vec2{std::sin(toRadians(stepsDone)), std::cos(toRadians(stepsDone))} * (home.y - away.y);
    }
    const Vec2 swing{0, 0.02f * stage().windowSize().height};
    const Vec2 bounceEnds[] = {home + swing, home, home - swing, home}, shuttleEnds[] = {away, home, away, home};
    const Vec2* ends = kind == Kind::bounce ? bounceEnds : shuttleEnds;
    // The remainder carries over: with 15.5 steps to a leg, step 16 begins the next one at 0.5.
    if (stepsDone >= legSteps) {
        stepsDone -= legSteps;
        legStart = ends[leg];
        leg = (leg + 1) % 4;
    }
    return place = legStart + (ends[leg] - legStart) * (stepsDone / legSteps);
}

bool Level82Platform::init(const Motion& move, float scale)
{
    if (!Sprite::init())
        return false;
    setPicture("Level84-Platform.png");
    setScale(scale);
    motion = move;
    setPosition(motion.home);
    return true;
}

/// From its lower edge up to one height above it.
bool Level82Platform::takes(Vec2 mox, Vec2 place) const
{
    const auto [width, height] = size() * scale();
    const Vec2 way = mox - place;
    return std::abs(way.x) < width / 2 && way.y > -height / 2 && way.y < 1.5f * height;
}

float Level82Platform::leftEnd() const
{
    // A circle centred on x 300 with radius 100 reaches 200, less half the platform's width.
    const float x = motion.kind == Kind::circle ? motion.away.x - (motion.home.y - motion.away.y) : std::min(motion.home.x, motion.away.x);
    return x - size().width * scale() / 2;
}
