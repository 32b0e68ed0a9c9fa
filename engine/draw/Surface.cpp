#include "engine/draw/Surface.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES2/gl2.h>
#include <SDL_image.h>

#include <utility>

namespace engine {

namespace {

Surface* currentSurface = nullptr;
int generations = 0;

/// An OpenGL ES context that draws into memory.
class Offscreen : public Surface {
public:
    Offscreen(int width, int height) : extent{static_cast<float>(width), static_cast<float>(height)}
    {
        const auto platformDisplay = reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
        display = platformDisplay ? platformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr) : eglGetDisplay(EGL_DEFAULT_DISPLAY);
        eglInitialize(display, nullptr, nullptr);
        eglBindAPI(EGL_OPENGL_ES_API);
        constexpr EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES2_BIT,
                                     EGL_RED_SIZE, 8, EGL_GREEN_SIZE, 8, EGL_BLUE_SIZE, 8, EGL_ALPHA_SIZE, 8, EGL_STENCIL_SIZE, 8, EGL_NONE};
        EGLConfig config = nullptr;
        EGLint found = 0;
        eglChooseConfig(display, wanted, &config, 1, &found);
        const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
        picture = eglCreatePbufferSurface(display, config, size);
        constexpr EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 2, EGL_NONE};
        context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
        works = eglMakeCurrent(display, picture, picture, context);
    }

    ~Offscreen() override
    {
        // The display stays for the next one.
        if (eglGetCurrentContext() == context)
            eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(display, context);
        eglDestroySurface(display, picture);
    }

    Size pixels() const override { return extent; }
    void present() override { glFinish(); }

    bool works = false;

private:
    Size extent;
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLSurface picture = EGL_NO_SURFACE;
    EGLContext context = EGL_NO_CONTEXT;
};

}

Surface::Surface()
{
    currentSurface = this;
    ++generations;
}

Surface::~Surface()
{
    if (currentSurface == this)
        currentSurface = nullptr;
    ++generations;
    renderer().forgetSurface();
}

std::unique_ptr<Surface> Surface::offscreen(int width, int height)
{
    auto surface = std::make_unique<Offscreen>(width, height);
    if (surface->works)
        return surface;
    logError("There is no OpenGL ES to draw with: EGL error %x", eglGetError());
    return nullptr;
}

Surface* Surface::current()
{
    if (!currentSurface && whenMissing)
        std::exchange(whenMissing, nullptr)();
    return currentSurface;
}

int Surface::generation()
{
    return generations;
}

bool savePicture(const std::string& path)
{
    if (!currentSurface)
        return false;
    const int width = static_cast<int>(currentSurface->pixels().width);
    const int height = static_cast<int>(currentSurface->pixels().height);
    // Without alpha: what shows through is the window's own black.
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_XBGR8888);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    for (int row = 0; row < height; ++row)
        glReadPixels(0, height - 1 - row, width, 1, GL_RGBA, GL_UNSIGNED_BYTE, static_cast<uint8_t*>(picture->pixels) + row * picture->pitch);
    const bool saved = IMG_SavePNG(picture, path.c_str()) == 0;
    SDL_FreeSurface(picture);
    return saved;
}

}
