/*
 * Plays a film by counted steps instead of a clock. While it plays, the video has a child node
 * whose update counts the steps, leads the sound and reports changes of state, and whose draw
 * decodes up to the picture due at that count. play puts a new child in place, and endFilm takes
 * it away, whether the film was stopped or ran out. Events go through tell.
 */
#include "engine/video/Video.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/node/Stage.h"
#include "engine/video/FilmSound.h"
#include "engine/video/FilmStream.h"

extern "C" {
#include <libswscale/swscale.h>
}

#include <GLES2/gl2.h>

#include <cmath>

namespace engine {

/// What plays. A node of its own goes on with its steps while the video is paused, and can tell so.
class Video::Film : public Node {
public:
    static Film* create(const std::string& path) { return make<Film>(path); }
    bool init(const std::string& path);

protected:
    void update(float) override;
    void draw(Renderer& renderer, const Transform& world) override;

private:
    struct Free { void operator()(SwsContext* context) const { sws_freeContext(context); } };

    Video& video() const { return static_cast<Video&>(*parent()); }
    double seconds() const { return static_cast<double>(passed) / Stage::stepsPerSecond; }
    void show(const AVFrame& picture);

    std::unique_ptr<FilmStream> pictures;       ///< null for a film that cannot be played: it lasts one step
    std::unique_ptr<FilmSound> sound;
    int length = 1;                             ///< steps
    int passed = 0;
    Event state = Event::stopped;
    FilmStream::Frame coming;                   ///< the picture after the one that shows
    std::unique_ptr<SwsContext, Free> converter;
    std::vector<uint8_t> pixels;
    Kept<Texture> texture;
};

bool Video::Film::init(const std::string& path)
{
    // Comes before the early returns: a film that cannot be played needs its one step too, to
    // report that it is completed.
    startUpdate();
    if (path.empty())
        return true;
    auto stream = std::make_unique<FilmStream>(path, AVMEDIA_TYPE_VIDEO);
    if (!stream->isPlayable()) {
        logError("Unplayable film: %s", path.c_str());
        return true;
    }
    constexpr double tolerance = 0.001, day = 24 * 60 * 60;
    // The tolerance absorbs rounding: at 60 steps a second, 2.00001 s are 120.0006 steps, which
    // would round up to 121 without it. The limit of a day keeps a damaged file's length within an
    // int.
    length = static_cast<int>(std::ceil(std::min(stream->seconds(), day) * Stage::stepsPerSecond - tolerance));
    pictures = std::move(stream);
    sound = FilmSound::open(path);
    return true;
}

void Video::Film::update(float)
{
    const Event before = state;
    state = video().isPaused() ? Event::paused : Event::playing;
    // The count stands still during a pause. The sound isn't led on then either, which makes it
    // wait.
    if (state == Event::playing && ++passed >= length)
        state = Event::completed;
    if (sound && state == Event::playing)
        sound->follow(seconds());
    // Has to stay last: on completion, tell removes this very node.
    if (state != before)
        video().tell(state);
}

void Video::Film::draw(Renderer& renderer, const Transform& world)
{
    FilmStream::Frame due;
    // Pictures that are already outdated are decoded but not converted. With pictures at 0, 0.04
    // and 0.08 s and the film at 0.05, the second is shown and the third stays in `coming`.
    while (pictures && (coming || (coming = pictures->next())) && pictures->startOf(*coming) <= seconds())
        due = std::move(coming);
    if (due)
        show(*due);
    const Size room = video().fullScreen ? stage().windowSize() : video().size();
    if (!texture || room.width <= 0 || room.height <= 0)
        return;

    const Size picture = texture->size();
    Size shown = room;
    if (video().keepsAspect)
        shown = picture * std::min(room.width / picture.width, room.height / picture.height);
    // A 640 × 360 picture in a room of 960 × 960 is scaled by 1.5 to 960 × 540, with 210 left free
    // above and below.
    const Rect area{(room.width - shown.width) / 2, (room.height - shown.height) / 2, shown.width, shown.height};
    // Maps the area to 0 to 1 and turns it upside down, as the picture's first row is its top: y =
    // 750 in that example gives 0, y = 210 gives 1.
    const Transform toTexture{1 / area.width, 0, 0, -1 / area.height, -area.x / area.width, area.maxY() / area.height};
    renderer.rectangle(*this, video().fullScreen ? Transform{} : world, area, {texture}, toTexture);
}

void Video::Film::show(const AVFrame& picture)
{
    const int width = picture.width, height = picture.height;
    const auto format = static_cast<AVPixelFormat>(picture.format);
    // The old context is handed over: it comes back if size and format are the same, and is freed
    // otherwise. Hence release, not get.
    converter.reset(sws_getCachedContext(converter.release(), width, height, format, width, height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!converter)
        return;
    const int* const common = sws_getCoefficients(SWS_CS_DEFAULT);
    // The film's own colour matrix and range go in, full-range RGB comes out; 1 << 16 stands for a
    // factor of 1.
    sws_setColorspaceDetails(converter.get(), sws_getCoefficients(picture.colorspace), picture.color_range == AVCOL_RANGE_JPEG, common, 1, 0, 1 << 16, 1 << 16);
    constexpr size_t overrun = 64;              // the converter works in blocks
    pixels.resize(static_cast<size_t>(width) * height * 4 + overrun);
    uint8_t* const rows[] = {pixels.data()};
    const int rowLength[] = {width * 4};
    sws_scale(converter.get(), picture.data, picture.linesize, 0, height, rows, rowLength);
    if (!texture || texture->size() != Size{static_cast<float>(width), static_cast<float>(height)})
        texture = Texture::create(width, height, pixels.data());
    // Much faster than a new texture for each picture.
    glBindTexture(GL_TEXTURE_2D, texture->handle());
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
}

void Video::play()
{
    stop();
    const std::string path = files().find(source);
    if (path.empty())
        files().noteMissing(source);
    // An empty path goes in as well, so that a missing file still reports its completion.
    film = Film::create(path);
    add(film);
}

void Video::stop()
{
    if (!film)
        return;
    endFilm();
    // The video is kept until this runs. If play has started another film by then, or the node has
    // left the stage, nothing is told.
    stage().later([self = Kept<Video>(this)] {
        if (self->isOnStage() && !self->film)
            self->tell(Event::stopped);
    });
}

void Video::endFilm()
{
    film->removeFromParent();
    film = nullptr;
}

void Video::tell(Event event)
{
    // The film goes before the handler runs, so a handler can call play to repeat it without
    // causing a `stopped`.
    if (event == Event::completed)
        endFilm();
    // The handler may replace itself.
    if (const auto handler = onEvent)
        handler(event);
}

}
