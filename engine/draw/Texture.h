#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

/// A picture ready to be drawn. Points and pixels are the same.
class Texture : public Object {
public:
    /// A picture file, loaded once and shared; null when it is missing or damaged. Its content, not its name, says what it is.
    static Texture* load(const std::string& file);
    /// From rows of RGBA bytes, the top one first.
    static Texture* create(int width, int height, const uint8_t* rgba);
    /// Forgets the pictures that nobody uses.
    static void forgetUnused();
    static int loadedCount();                   ///< for leak tests

    bool init(int width, int height, const uint8_t* rgba);
    Size size() const { return extent; }
    unsigned handle() const { return name; }

protected:
    ~Texture() override;

private:
    Size extent;
    unsigned name = 0;
};

}
