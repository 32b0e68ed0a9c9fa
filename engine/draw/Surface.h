#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// What the stage is drawn onto. One exists at a time, and drawing needs one, pixel tests included.
class Surface {
public:
    virtual ~Surface() = default;
    virtual Size pixels() const = 0;
    virtual void present() = 0;                 ///< shows what was drawn

    /// A picture in memory, for tests and play scripts; works without a display.
    static std::unique_ptr<Surface> offscreen(int width, int height);
};

/// Writes what was last drawn as a PNG file.
bool savePicture(const std::string& path);

}
