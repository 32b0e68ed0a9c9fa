#include "engine/draw/Texture.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Surface.h"
#include "engine/file/Files.h"

#include <GLES2/gl2.h>
#include <SDL_image.h>

#include <cstring>
#include <optional>
#include <string_view>
#include <unordered_map>

namespace engine {

namespace {

/// What phones can show at once; a picture that claims more could take all memory.
constexpr int mostPixelsASide = 4096;

int textures = 0;

/// By full path; null for a damaged file, so that it is read and reported once.
std::unordered_map<std::string, Kept<Texture>> loaded;

int numberAt(std::string_view data, size_t at)
{
    return static_cast<uint8_t>(data[at]) << 8 | static_cast<uint8_t>(data[at + 1]);
}

std::optional<Size> ifBearable(int width, int height)
{
    if (width > mostPixelsASide || height > mostPixelsASide)
        return {};
    return Size{static_cast<float>(width), static_cast<float>(height)};
}

/// The size that a PNG claims, if it is bearable and the file has its end: its reader doesn't notice when the data are
/// over, and may go on for ever.
std::optional<Size> pngSize(std::string_view data)
{
    // Both sides take four bytes each.
    constexpr size_t width = 16, height = 20;
    if (data.size() < height + 4 || numberAt(data, width) || numberAt(data, height))
        return {};
    // Texts and profiles; its reader unpacks each of them, to as much as 8 MB.
    constexpr int mostExtras = 10;
    int extras = 0;
    // Chunks: length of the content in four bytes, kind in four, content, checksum in four.
    for (size_t at = 8, length = 0; at + 12 <= data.size(); at += 12 + length) {
        const std::string_view kind = data.substr(at + 4, 4);
        if (kind == "IEND")
            return ifBearable(numberAt(data, width + 2), numberAt(data, height + 2));
        if ((kind == "zTXt" || kind == "iTXt" || kind == "iCCP") && ++extras > mostExtras)
            return {};
        length = static_cast<size_t>(numberAt(data, at)) << 16 | static_cast<size_t>(numberAt(data, at + 2));
        if (length > data.size())
            return {};
    }
    return {};
}

/// The same for a JPEG, which must also have its end: its reader makes up what is cut off.
std::optional<Size> jpegSize(std::string_view data)
{
    if (data.rfind("\xFF\xD9") == data.npos)
        return {};
    // Each scan goes over the whole picture once more.
    constexpr int mostScans = 100;
    int scans = 0;
    for (size_t at = data.find("\xFF\xDA"); at != data.npos; at = data.find("\xFF\xDA", at + 2))
        if (++scans > mostScans)
            return {};
    // Segments: FF, kind, length in two bytes. The frame's kinds are C0 to CF but for three others.
    for (size_t at = 2; at + 9 < data.size() && data[at] == '\xFF'; at += 2 + numberAt(data, at + 2)) {
        const int kind = static_cast<uint8_t>(data[at + 1]);
        if (kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC)
            return ifBearable(numberAt(data, at + 7), numberAt(data, at + 5));
    }
    return {};
}

Picture emptyPicture(int width, int height)
{
    return Picture(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
}

/// Only the kinds that the game's pictures have: each further reader is a way in for a hostile file.
Picture decode(const std::string& data)
{
    SDL_RWops* file = SDL_RWFromConstMem(data.data(), static_cast<int>(data.size()));
    if (!file)
        return nullptr;
    Picture picture;
    if (IMG_isPNG(file) && pngSize(data))
        picture.reset(IMG_LoadPNG_RW(file));
    else if (IMG_isJPG(file) && jpegSize(data))
        picture.reset(IMG_LoadJPG_RW(file));
    SDL_RWclose(file);
    // Nearly every PNG has the format already.
    if (!picture || picture->format->format == SDL_PIXELFORMAT_RGBA32)
        return picture;
    return Picture(SDL_ConvertSurfaceFormat(picture.get(), SDL_PIXELFORMAT_RGBA32, 0));
}

}

void FreeSurface::operator()(SDL_Surface* surface) const
{
    SDL_FreeSurface(surface);
}

Texture* Texture::load(const std::string& file)
{
    const std::string path = files().find(file);
    if (path.empty()) {
        // Whoever asks for a file may go on to ask for a frame of that name.
        if (!file.empty() && !sheets().frame(file))
            files().noteMissing(file);
        return nullptr;
    }
    const auto known = loaded.find(path);
    if (known != loaded.end())
        return known->second;
    return loaded[path] = make<Texture>(path);
}

Texture* Texture::loadData(const std::string& data)
{
    return make<Texture>(decode(data));
}

void Texture::forgetUnused()
{
    std::erase_if(loaded, [](const auto& entry) { return !entry.second || !entry.second->isShared(); });
}

std::set<std::string> Texture::loadedFiles()
{
    std::set<std::string> paths;
    for (const auto& [path, texture] : loaded)
        if (texture && (texture->name || texture->pixels))
            paths.insert(path);
    return paths;
}

int Texture::loadedCount()
{
    return textures;
}

Texture::Texture()
{
    ++textures;
}

Texture::~Texture()
{
    --textures;
    if (name && generation == Surface::generation())
        glDeleteTextures(1, &name);
}

bool Texture::init(int width, int height, const uint8_t* rgba)
{
    if (width <= 0 || height <= 0)
        return false;
    Picture copy = emptyPicture(width, height);
    std::memcpy(copy->pixels, rgba, static_cast<size_t>(width) * height * 4);
    return init(std::move(copy));
}

bool Texture::init(Picture rgba)
{
    if (!rgba)
        return false;
    pixels = std::move(rgba);
    extent = {static_cast<float>(pixels->w), static_cast<float>(pixels->h)};
    // Four bytes a pixel leave no gap between the rows.
    auto* pixel = static_cast<uint8_t*>(pixels->pixels);
    const uint8_t* end = pixel + static_cast<size_t>(pixels->w) * pixels->h * 4;
    for (; pixel != end; pixel += 4)
        if (const int opacity = pixel[3]; opacity != 255)
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = static_cast<uint8_t>((pixel[channel] * opacity + 127) / 255);
    return true;
}

bool Texture::init(const std::string& path)
{
    source = path;
    if (decodesLate) {
        const std::string data = contentOf(path);
        if (const std::optional<Size> size = data.starts_with("\x89PNG") ? pngSize(data) : jpegSize(data)) {
            extent = *size;
            return true;
        }
    }
    return readFile();
}

bool Texture::readFile()
{
    if (init(decode(contentOf(source))))
        return true;
    logError("Damaged picture: %s", source.c_str());
    return false;
}

void Texture::unload()
{
    if (source.empty())
        return;
    if (name && generation == Surface::generation())
        glDeleteTextures(1, &name);
    name = 0;
    pixels = nullptr;
}

unsigned Texture::handle()
{
    if (name && generation == Surface::generation())
        return name;
    const Size known = extent;
    if (!pixels && (!readFile() || extent != known)) {
        // The file has changed since it was measured.
        extent = known;
        pixels = emptyPicture(static_cast<int>(known.width), static_cast<int>(known.height));
    }
    generation = Surface::generation();
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum direction : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, direction, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, static_cast<int>(extent.width), static_cast<int>(extent.height), 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels->pixels);
    if (!source.empty())
        pixels = nullptr;
    return name;
}

}
