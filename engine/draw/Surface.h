#pragma once

#include "engine/base/Geometry.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {

/// What the stage is drawn onto. One exists at a time, and drawing needs one, pixel tests included;
/// without one, nodes and pictures can still be built and measured.
///
/// A platform's window derives from it: it makes an OpenGL ES 2 context with 8 stencil bits current in its
/// constructor, on the stage's thread. A frame is `stage().draw()`, then `present()`.
class Surface {
public:
    Surface();
    virtual ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    virtual Size pixels() const = 0;
    virtual void present() = 0;                 ///< shows what was drawn

    /// A picture in memory, for tests and play scripts; works without a display. Null when there is no OpenGL ES.
    static std::unique_ptr<Surface> offscreen(int width, int height);

    static Surface* current();                  ///< or null
    /// Called once, when something must be drawn and there is none: a program without a window can make one then.
    inline static std::function<void()> whenMissing;
    /// Another one for every surface: textures and programs of an earlier one are gone and must be made anew.
    static int generation();
};

/// Writes what was last drawn and not yet presented as a PNG file.
bool savePicture(const std::string& path);

}
