/*
 * Emits, moves and draws particles from settings in an XML property list. init reads the settings
 * once into middle values with variances, and emit draws a new particle's own values from them.
 * Each update ages and moves the living particles, drops the expired ones and then emits into the
 * room this leaves. draw works out size, colour, turn and orbit radius from the share of life gone
 * by, so update need not store them.
 */
#include "engine/particle/Particles.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Packed.h"
#include "engine/file/Xml.h"
#include "engine/node/Stage.h"

#include <pugixml.hpp>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <random>

namespace engine {

namespace {

constexpr float mostParticles = 10000;
constexpr size_t mostPictureBytes = 1 << 24;

/// -1 to 1. A source of their own, so that particles change none of the game's draws.
float randomSway()
{
    // Shared by all emitters and started from the default seed, so the same order of calls gives
    // the same sway in each run.
    static std::minstd_rand source;
    return static_cast<float>(source()) / (std::minstd_rand::max() / 2) - 1;
}

const char* textOf(const pugi::xml_node& settings, const std::string& key)
{
    return valueOf(settings, key).child_value();
}

ColorF readColor(const pugi::xml_node& settings, const std::string& name)
{
    // The key is put together from both parts: startColor and Red make startColorRed.
    const auto channel = [&](const char* color) { return toNumber(textOf(settings, name + color)); };
    return {channel("Red"), channel("Green"), channel("Blue"), channel("Alpha")};
}

Blend readBlend(const pugi::xml_node& settings)
{
    constexpr float one = 1;                    // OpenGL's GL_ONE
    // The destination factor decides first: unless it is one, the blend is normal whatever the
    // source says. The source then only chooses between the two adding blends.
    if (toNumber(textOf(settings, "blendFuncDestination")) != one)
        return Blend::normal;
    return toNumber(textOf(settings, "blendFuncSource")) == one ? Blend::addFull : Blend::add;
}

/// The picture is a file beside this one, or part of it.
Texture* readPicture(const pugi::xml_node& settings, const std::string& file)
{
    const std::string data = decodeBase64(textOf(settings, "textureImageData"));
    // Embedded data takes precedence; the file name counts only without it, and is looked up from
    // the folder of the settings file.
    if (data.empty())
        return Texture::load((std::filesystem::path(file).parent_path() / textOf(settings, "textureFileName")).string());
    const bool packed = data.starts_with("\x1f\x8b");
    Texture* picture = Texture::loadData(packed ? unpack(data, mostPictureBytes) : data);
    if (!picture)
        logError("Damaged picture in %s", file.c_str());
    return picture;
}

}

bool Particles::init(const std::string& file)
{
    pugi::xml_document document;
    if (!readXml(file, document))
        return false;
    const pugi::xml_node settings = document.child("plist").child("dict");
    read(settings);
    picture = readPicture(settings, file);
    if (most < 1)
        logError("Damaged particles: %s", file.c_str());
    return most >= 1;
}

void Particles::read(const pugi::xml_node& settings)
{
    const auto number = [&](const std::string& key) { return toNumber(textOf(settings, key)); };
    const auto spread = [&](const std::string& key, const std::string& variance) { return Spread{number(key), number(variance)}; };
    // The cap comes before the cast, as a float too large for an int has no defined conversion.
    // The cast drops fractions: 0.5 becomes 0, which init refuses, and 20000 becomes 10000.
    most = static_cast<int>(std::min(number("maxParticles"), mostParticles));
    duration = number("duration");
    life = spread("particleLifespan", "particleLifespanVariance");
    angle = spread("angle", "angleVariance");
    startSize = spread("startParticleSize", "startParticleSizeVariance");
    endSize = spread("finishParticleSize", "finishParticleSizeVariance");
    startDegrees = spread("rotationStart", "rotationStartVariance");
    endDegrees = spread("rotationEnd", "rotationEndVariance");
    area = {number("sourcePositionVariancex"), number("sourcePositionVariancey")};
    startColor = readColor(settings, "startColor");
    startVariance = readColor(settings, "startColorVariance");
    endColor = readColor(settings, "finishColor");
    endVariance = readColor(settings, "finishColorVariance");
    blending = readBlend(settings);

    // Chooses between two ways of moving: by speed and accelerations, or on a circle round the
    // place of emission. The settings of both are read either way.
    orbits = number("emitterType") == 1;
    speed = spread("speed", "speedVariance");
    gravity = {number("gravityx"), number("gravityy")};
    pull = spread("radialAcceleration", "radialAccelVariance");
    swirl = spread("tangentialAcceleration", "tangentialAccelVariance");
    // The radius runs from the maximum at birth to the minimum at the end of life.
    startRadius = spread("maxRadius", "maxRadiusVariance");
    endRadius = spread("minRadius", "minRadiusVariance");
    turnRate = spread("rotatePerSecond", "rotatePerSecondVariance");
}

// Counts emitting steps, not seconds: a duration of 2 emits in steps 0 to 119, thus 120 times. A
// negative duration never ends, and 0 never emits.
bool Particles::isEmitting() const
{
    // A time is over when less than a thousandth of a step is missing.
    return duration < 0 || static_cast<float>(steps) < duration * Stage::stepsPerSecond - 0.001f;
}

void Particles::emit()
{
    // A middle of 100 with a variance of 20 gives 80 to 120.
    const auto draw = [](Spread spread) { return spread.middle + spread.variance * randomSway(); };
    const auto positive = [&](Spread spread) { return std::max(draw(spread), 0.0f); };
    const auto channel = [&](float ColorF::* color) {
        // Each channel sways by itself, so the hue varies too. The clamp keeps both ends within 0
        // to 1, since draw turns them into bytes.
        const auto shade = [&](const ColorF& middle, const ColorF& variance) { return std::clamp(draw({middle.*color, variance.*color}), 0.0f, 1.0f); };
        return Change{shade(startColor, startVariance), shade(endColor, endVariance)};
    };
    Particle particle;
    // At least one step long, which also keeps the division by life in draw away from zero.
    particle.life = std::max(draw(life), Stage::stepTime);
    particle.place = {area.x * randomSway(), area.y * randomSway()};
    particle.angle = toRadians(draw(angle));
    particle.speed = Vec2{std::cos(particle.angle), std::sin(particle.angle)} * draw(speed);
    particle.pull = draw(pull);
    particle.swirl = draw(swirl);
    particle.turnRate = toRadians(draw(turnRate));
    particle.radius = {draw(startRadius), draw(endRadius)};
    particle.size = {positive(startSize), positive(endSize)};
    particle.degrees = {draw(startDegrees), draw(endDegrees)};
    particle.red = channel(&ColorF::red);
    particle.green = channel(&ColorF::green);
    particle.blue = channel(&ColorF::blue);
    particle.alpha = channel(&ColorF::alpha);
    particles.push_back(particle);
}

void Particles::update(float seconds)
{
    for (Particle& particle : particles) {
        particle.age += seconds;
        if (orbits) {
            // The radius follows from the age in draw, so only the angle has to move here.
            particle.angle += particle.turnRate * seconds;
            continue;
        }
        const Vec2 outwards = particle.place.normalized();
        // The outward direction turned a quarter to the left: (1, 0) becomes (0, 1). A positive
        // swirl thus drives particles anticlockwise, and a positive pull drives them away from the
        // origin.
        const Vec2 around{-outwards.y, outwards.x};
        particle.speed += (gravity + outwards * particle.pull + around * particle.swirl) * seconds;
        particle.place += particle.speed * seconds;
    }
    // Has to come before emission, which counts the living against the limit. It also means that
    // draw finds each age below its life.
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });

    if (isEmitting()) {
        ++steps;
        // Spreads the full number over one middle lifetime: 120 particles living 2 seconds make
        // one a step. The lower bound on the lifetime avoids a division by zero and lets at most
        // the full number fall due at once.
        owed += static_cast<float>(most) * seconds / std::max(life.middle, seconds);
        // What is due is used up even when there is no room, so no burst follows once particles
        // die. Fractions stay owed for later steps.
        for (; owed >= 1; --owed)
            if (livingCount() < most)
                emit();
    } else if (removesItself && particles.empty()) {
        removeFromParent();
    }
}

void Particles::draw(Renderer& renderer, const Transform& world)
{
    const float opacity = renderer.shownOpacity(*this);
    for (const Particle& particle : particles) {
        const float share = particle.age / particle.life;
        // Colours scale to 255, but alpha scales to the node's shown opacity, so the particles
        // fade with it: half alpha at opacity 128 gives 64.
        const auto channel = [&](const Change& change, float most = 255) { return static_cast<uint8_t>(change.at(share) * most); };
        const Vec2 orbit = Vec2{std::cos(particle.angle), std::sin(particle.angle)} * particle.radius.at(share);
        const Vec2 middle = orbits ? particle.place + orbit : particle.place;
        // Degrees count clockwise while sine and cosine turn anticlockwise, hence the minus.
        const float turn = toRadians(-particle.degrees.at(share));
        const Vec2 right = Vec2{std::cos(turn), std::sin(turn)} * (particle.size.at(share) / 2);
        // Both vectors are half an edge long. An unturned particle of size 20 has right (10, 0)
        // and up (0, 10), so its lower left corner lies at (-10, -10) from the middle.
        const Vec2 up{-right.y, right.x};
        const auto corner = [&](Vec2 point, float u, float v) {
            return Vertex{world.apply(point), u, v, channel(particle.red), channel(particle.green), channel(particle.blue), channel(particle.alpha, opacity)};
        };
        // The lower corners take v = 1 and the upper ones v = 0, as v grows downwards in the
        // picture.
        const Vertex corners[4] = {corner(middle - right - up, 0, 1), corner(middle + right - up, 1, 1),
                                   corner(middle - right + up, 0, 0), corner(middle + right + up, 1, 0)};
        renderer.quad({picture, nullptr, blending}, corners);
    }
}

}
