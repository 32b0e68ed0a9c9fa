#pragma once

#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

namespace engine {

/// A particle system from a file. It emits from the moment it is on stage; its particles move with its parent.
class Particles : public Node {
public:
    static Particles* create(const std::string& file) { return make<Particles>(file); } ///< null when missing or damaged
    bool init(const std::string& file);

    void stopEmission();                        ///< living particles finish
    bool isEmitting() const;
    int livingCount() const;
    void setRemovesItself(bool removes);        ///< when emission has stopped and the last particle is gone
    void setStartColor(ColorF color);
    void setEndColor(ColorF color);

protected:
    void onEnter() override;
    void update(float seconds) override;
    void draw(Renderer& renderer, const Transform& world) override;
};

}
