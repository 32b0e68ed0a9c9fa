#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <memory>
#include <set>
#include <string>

struct SDL_Surface;

namespace engine {

struct FreeSurface { void operator()(SDL_Surface* surface) const; };
using Picture = std::unique_ptr<SDL_Surface, FreeSurface>;  ///< decoded

/// A picture ready to be drawn. Points and pixels are the same.
class Texture : public Object {
public:
    /// A picture file, loaded once and shared; null when it is missing or damaged. Its content, not its name, says what it is.
    static Texture* load(const std::string& file);
    /// From a picture file's content; null when it is damaged.
    static Texture* loadData(const std::string& data);
    /// From rows of RGBA bytes, the top one first.
    static Texture* create(int width, int height, const uint8_t* rgba) { return make<Texture>(width, height, rgba); }
    /// Forgets the pictures that nobody uses.
    static void forgetUnused();
    static std::set<std::string> loadedFiles(); ///< those whose pixels take memory now, by full path; for leak tests
    static int loadedCount();                   ///< for leak tests
    /// For a run that seldom draws: files are only measured until they are drawn, and damaged pixels show then, as none.
    static inline bool decodesLate = false;

    Texture();
    bool init(int width, int height, const uint8_t* rgba);
    bool init(Picture rgba);                    ///< false when there is none
    bool init(const std::string& path);
    Size size() const { return extent; }
    const std::string& file() const { return source; }  ///< its full path, or empty
    /// The name that OpenGL knows it by; the first call on a surface hands the pixels over.
    unsigned handle();
    void unload();                              ///< frees the pixels of a file; it is read again when it is next drawn

protected:
    ~Texture() override;

private:
    bool readFile();

    Size extent;
    std::string source;                         ///< the file, which is read again when a new surface needs it
    Picture pixels;                             ///< colours already multiplied by their opacity
    unsigned name = 0;
    int generation = 0;                         ///< of the surface that `name` belongs to
};

}
