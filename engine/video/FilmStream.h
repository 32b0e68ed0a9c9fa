#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <memory>
#include <string>

namespace engine {

/// The pictures or the sound of a film, decoded one frame after the other. FFmpeg's own threads work ahead.
class FilmStream {
    template <auto release> struct Release {
        template <class T> void operator()(T* object) const { release(&object); }
    };

public:
    using Frame = std::unique_ptr<AVFrame, Release<av_frame_free>>;

    FilmStream(const std::string& path, AVMediaType kind);

    bool isPlayable() const { return decoder != nullptr; }
    double seconds() const;                     ///< the whole length
    Frame next();                               ///< null at the end
    double startOf(const AVFrame& frame) const; ///< seconds from the film's start

private:
    std::unique_ptr<AVFormatContext, Release<avformat_close_input>> file;
    std::unique_ptr<AVCodecContext, Release<avcodec_free_context>> decoder;
    AVStream* stream = nullptr;
};

}
