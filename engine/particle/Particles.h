#pragma once

#include "engine/base/Color.h"
#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

namespace pugi { class xml_node; }

namespace engine {

/// A particle system from a file. It emits from the moment it is on stage, hidden or not; its particles move with it.
class Particles : public Node {
public:
    static Particles* create(const std::string& file) { return make<Particles>(file); } ///< null when missing or damaged
    bool init(const std::string& file);

    void stopEmission() { setDuration(0); }     ///< living particles finish
    /// How long it emits, from its first step on; 0 stops it, a negative value never ends.
    void setDuration(float seconds) { duration = seconds; }
    bool isEmitting() const;
    int livingCount() const { return static_cast<int>(particles.size()); }
    void setRemovesItself(bool removes) { removesItself = removes; }    ///< when emission has stopped and the last particle is gone
    void setStartColor(ColorF color) { startColor = color; }            ///< of particles to come
    void setEndColor(ColorF color) { endColor = color; }

protected:
    void onEnter() override { startUpdate(); }
    void update(float seconds) override;
    void draw(Renderer& renderer, const Transform& world) override;

private:
    /// A value that differs from particle to particle, by up to `variance` either way.
    struct Spread { float middle = 0, variance = 0; };
    /// A value that changes evenly over a particle's life.
    struct Change {
        float from = 0, to = 0;
        float at(float share) const { return from + (to - from) * share; }
    };
    struct Particle {
        float age = 0, life = 0;
        Vec2 place, speed;
        float pull = 0, swirl = 0;              ///< accelerations away from the middle and around it
        float angle = 0, turnRate = 0;          ///< of an orbiting one around the middle, in radians
        Change radius;
        Change size, degrees;
        Change red, green, blue, alpha;
    };

    void read(const pugi::xml_node& settings);
    void emit();

    int most = 0;
    float duration = -1;
    Spread life, angle, speed, pull, swirl, turnRate, startRadius, endRadius;
    Spread startSize, endSize, startDegrees, endDegrees;
    Vec2 area;                                  ///< how far from the middle they start, at most
    Vec2 gravity;
    ColorF startColor, endColor, startVariance, endVariance;
    bool orbits = false;
    Blend blending = Blend::normal;
    Kept<Texture> picture;

    std::vector<Particle> particles;
    int steps = 0;
    float owed = 0;                             ///< particles due, and the share of the next one
    bool removesItself = false;
};

}
