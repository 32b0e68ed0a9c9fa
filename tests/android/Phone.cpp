/*
 * Gives the Java tests an off-screen OpenGL ES 2 context and reads back what was drawn into it.
 * makeContext has to come first and on the thread that draws, because picture reads from whatever
 * context is current there.
 */
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES2/gl2.h>
#include <jni.h>

#include <cstdint>
#include <vector>

// The context that a phone's view would make. The engine learns of it only through the natives.

#define PHONE(type, method) extern "C" JNIEXPORT type JNICALL Java_com_quillet_grubwick_Phone_##method

PHONE(void, makeContext)(JNIEnv*, jclass, jint width, jint height)
{
    const EGLDisplay display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    eglInitialize(display, nullptr, nullptr);
    // On a repeated call the old surface and context are still current, so EGL only marks them for
    // deletion. They go once eglMakeCurrent below puts the new ones in their place.
    if (eglGetCurrentContext() != EGL_NO_CONTEXT) {
        eglDestroySurface(display, eglGetCurrentSurface(EGL_DRAW));
        eglDestroyContext(display, eglGetCurrentContext());
    }
    constexpr EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES2_BIT,
                                 EGL_RED_SIZE, 8, EGL_GREEN_SIZE, 8, EGL_BLUE_SIZE, 8, EGL_STENCIL_SIZE, 8, EGL_ALPHA_SIZE, 8, EGL_NONE};
    EGLConfig config = nullptr;
    EGLint found = 0;
    eglChooseConfig(display, wanted, &config, 1, &found);
    const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
    const EGLSurface surface = eglCreatePbufferSurface(display, config, size);
    constexpr EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 2, EGL_NONE};
    eglMakeCurrent(display, surface, surface, eglCreateContext(display, config, EGL_NO_CONTEXT, version));
}

PHONE(jintArray, picture)(JNIEnv* java, jclass, jint width, jint height)
{
    std::vector<uint8_t> bytes(static_cast<size_t>(width) * height * 4);
    // With four bytes a pixel every row is a multiple of four long, so OpenGL's default packing
    // adds no padding.
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
    std::vector<jint> colors;
    // OpenGL's row 0 is the lowest, so going from the last row to the first puts the top left
    // pixel at the start.
    for (int row = height - 1; row >= 0; --row) {
        for (int column = 0; column < width; ++column) {
            const uint8_t* pixel = &bytes[(static_cast<size_t>(row) * width + column) * 4];
            // Alpha is dropped: the bytes 255, 128, 0 become 0xFF8000.
            colors.push_back(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
        }
    }
    const jintArray result = java->NewIntArray(width * height);
    java->SetIntArrayRegion(result, 0, width * height, colors.data());
    return result;
}
