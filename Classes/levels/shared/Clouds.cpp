/*
 * Moves two kinds of cloud layer: one drifts by elapsed time at a speed per cloud, the other is
 * placed from a shift handed in from outside.
 */
#include "levels/shared/Clouds.h"

#include "GVLevel.h"
#include "actors/Loops.h"

bool DriftingClouds::init(const std::string& picture, std::span<const Cloud> table, Size world, float drift, float scale)
{
    setSize(world);
    for (const Cloud& cloud : table) {
        const Vec2 start{cloud.start.x * world.width, cloud.start.y * world.height};
        // Points per second, signed: a drift of -0.5 over a world 1000 wide in 10 s gives -50.
        clouds.push_back({GVLevel::addPicture(this, picture, 0, start, cloud.scale * scale), start.x, drift * world.width / cloud.seconds});
    }
    startUpdate();
    return true;
}

void DriftingClouds::update(float seconds)
{
    for (const auto& [sprite, startX, speed] : clouds) {
        const float x = sprite->position().x + speed * seconds;
        // How far the cloud is past the edge it is heading for, whichever way it sails. It is
        // negative until then.
        const float beyond = speed > 0 ? x - size().width : -x;
        sprite->setX(beyond > sprite->boundingBox().width ? startX : x);
    }
}

bool ParallaxClouds::init(const std::string& series, const Five& x, const Five& divisors)
{
    constexpr Five y = {0.9f, 0.8f, 0.7f, 0.8f, 0.9f};
    const auto [width, height] = stage().windowSize();
    const std::vector<std::string> names = pictures(series, 0, 4);
    for (size_t i = 0; i < names.size(); ++i) {
        const Vec2 home{x[i] * width, y[i] * height};
        clouds.push_back({GVLevel::addPicture(this, names[i], 0, home, width * 0.07f / 200, {0, 0}), home.x, divisors[i]});
    }
    return true;
}

void ParallaxClouds::setShift(float points)
{
    shift = points;
    // Counted from home, not from the last place, so rounding doesn't add up and a shift of 0
    // restores the layout. A shift of 100 with divisor 4 moves a cloud 25 to the left.
    for (const auto& [sprite, homeX, divisor] : clouds)
        sprite->setX(homeX - shift / divisor);
}
