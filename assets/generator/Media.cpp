/*
 * Encodes Cairo surfaces and sound samples into files, mostly through FFmpeg. Stills are converted
 * to a frame, encoded to one packet and written directly. Videos and MP3s go through a Film, which
 * joins an encoder to a container: frames are added in order of time, and finish() has to come
 * last. WAV files are written by hand. FFmpeg's objects are held by smart pointers, and its error
 * codes become exceptions in check().
 */
#include "Media.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>

namespace {

template <auto release> struct Release {
    // FFmpeg's free functions want the address of a pointer and set it to null; here that is the
    // parameter, a copy.
    template <class T> void operator()(T* object) const { release(&object); }
};
using Frame = std::unique_ptr<AVFrame, Release<av_frame_free>>;
using Packet = std::unique_ptr<AVPacket, Release<av_packet_free>>;
using Encoder = std::unique_ptr<AVCodecContext, Release<avcodec_free_context>>;

void check(int result, const std::string& file)
{
    // FFmpeg reports errors as negative numbers; zero and above is success.
    if (result < 0)
        throw std::runtime_error(file + ": cannot encode it (" + std::to_string(result) + ")");
}

Encoder newEncoder(const char* name)
{
    const AVCodec* codec = avcodec_find_encoder_by_name(name);
    if (!codec)
        throw std::runtime_error(std::string("FFmpeg has no encoder ") + name);
    return Encoder(avcodec_alloc_context3(codec));
}

/// A file in the making with one stream.
class Film {
public:
    Film(const std::string& file, Encoder given) : file(file), encoder(std::move(given))
    {
        check(avformat_alloc_output_context2(&context, nullptr, nullptr, file.c_str()), file);
        // Must be set before the encoder is opened: some containers want the codec's headers once
        // at the front instead of in the stream.
        if (context->oformat->flags & AVFMT_GLOBALHEADER)
            encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        // Keeps version marks of the libraries out of the file, so that it depends less on the
        // build that made it.
        encoder->flags |= AV_CODEC_FLAG_BITEXACT;
        context->flags |= AVFMT_FLAG_BITEXACT;
        check(avcodec_open2(encoder.get(), encoder->codec, nullptr), file);
        stream = avformat_new_stream(context, nullptr);
        stream->time_base = encoder->time_base;
        // Only after opening does the encoder have its final parameters and headers to copy.
        check(avcodec_parameters_from_context(stream->codecpar, encoder.get()), file);
        check(avio_open(&context->pb, file.c_str(), AVIO_FLAG_WRITE), file);
        check(avformat_write_header(context, nullptr), file);
    }
    // Closes the file without a trailer; that is written by finish().
    ~Film()
    {
        avio_closep(&context->pb);
        avformat_free_context(context);
    }
    // Two copies would free the same context twice.
    Film(const Film&) = delete;

    int frameSize() const { return encoder->frame_size; }

    /// Null ends the stream.
    void add(AVFrame* frame)
    {
        check(avcodec_send_frame(encoder.get(), frame), file);
        const Packet packet(av_packet_alloc());
        // An encoder may hold frames back, so one frame can yield no packet, one or several. The
        // loop ends when it wants more input or is drained.
        while (avcodec_receive_packet(encoder.get(), packet.get()) == 0) {
            // Writing the header may have changed the stream's time base, so times counted in the
            // encoder's are converted.
            av_packet_rescale_ts(packet.get(), encoder->time_base, stream->time_base);
            if (packet->duration == 0)
                packet->duration = av_rescale_q(1, encoder->time_base, stream->time_base);
            check(av_interleaved_write_frame(context, packet.get()), file);
        }
    }

    void finish()
    {
        // Drains the frames still held back; the trailer may only follow after them.
        add(nullptr);
        check(av_write_trailer(context), file);
    }

private:
    std::string file;
    Encoder encoder;
    AVFormatContext* context = nullptr;
    AVStream* stream = nullptr;
};

Frame toFrame(cairo_surface_t* surface, AVPixelFormat format, bool isFullRange)
{
    Frame frame(av_frame_alloc());
    frame->width = cairo_image_surface_get_width(surface);
    frame->height = cairo_image_surface_get_height(surface);
    frame->format = format;
    check(av_frame_get_buffer(frame.get(), 0), "picture");
    // Cairo's 32-bit pixels lie in memory as blue, green, red and opacity on little-endian
    // machines. The 0 in the format means that the fourth byte is ignored.
    SwsContext* converter = sws_getContext(frame->width, frame->height, AV_PIX_FMT_BGR0, frame->width, frame->height, format,
                                           SWS_BILINEAR | SWS_ACCURATE_RND, nullptr, nullptr, nullptr);
    const int* table = sws_getCoefficients(SWS_CS_ITU601);
    // The source uses the full range from 0 to 255, the result only if asked. The last three
    // values leave brightness, contrast and saturation as they are.
    sws_setColorspaceDetails(converter, table, 1, table, isFullRange, 0, 1 << 16, 1 << 16);
    const uint8_t* pixels = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    sws_scale(converter, &pixels, &stride, 0, frame->height, frame->data, frame->linesize);
    sws_freeContext(converter);
    return frame;
}

/// Cairo multiplies colours by their opacity; files keep them whole.
Frame toStraightColors(cairo_surface_t* surface)
{
    Frame frame(av_frame_alloc());
    frame->width = cairo_image_surface_get_width(surface);
    frame->height = cairo_image_surface_get_height(surface);
    frame->format = AV_PIX_FMT_RGBA;
    check(av_frame_get_buffer(frame.get(), 0), "picture");
    for (int y = 0; y < frame->height; ++y) {
        const uint8_t* from = cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
        // Lines can be padded in both images, each in its own way, so every line starts from its
        // own stride.
        uint8_t* to = frame->data[0] + y * frame->linesize[0];
        for (int x = 0; x < frame->width; ++x, from += 4, to += 4) {
            const int opacity = from[3];
            for (int part = 0; part < 3; ++part)
                to[part] = static_cast<uint8_t>(opacity ? (from[2 - part] * 255 + opacity / 2) / opacity : 0);
            to[3] = static_cast<uint8_t>(opacity);
        }
    }
    return frame;
}

void saveStill(const Frame& frame, Encoder encoder, const std::string& file)
{
    encoder->width = frame->width;
    encoder->height = frame->height;
    encoder->pix_fmt = static_cast<AVPixelFormat>(frame->format);
    // A still has no time, but the encoder won't open without a time base.
    encoder->time_base = {1, 25};
    check(avcodec_open2(encoder.get(), encoder->codec, nullptr), file);
    check(avcodec_send_frame(encoder.get(), frame.get()), file);
    const Packet packet(av_packet_alloc());
    // Expects the packet right after the single frame. It is a complete PNG or JPEG file already,
    // so no container is needed.
    check(avcodec_receive_packet(encoder.get(), packet.get()), file);
    if (!std::ofstream(file, std::ios::binary).write(reinterpret_cast<const char*>(packet->data), packet->size))
        throw std::runtime_error(file + ": cannot write it");
}

void saveWave(const std::vector<float>& samples, const std::string& file)
{
    std::ofstream out(file, std::ios::binary);
    // The type of the number decides how many bytes are written, so the casts below are part of
    // the format. The bytes go out in the machine's order, and WAV wants little-endian.
    const auto write = [&](auto number) { out.write(reinterpret_cast<const char*>(&number), sizeof number); };
    const auto bytes = static_cast<uint32_t>(samples.size() * 2);
    out << "RIFF";
    // The size counts what follows it: 4 bytes for "WAVE", 24 for the format block, 8 for the
    // data's head, and the data. 1000 samples give 2000 + 36.
    write(bytes + 36);
    out << "WAVEfmt ";
    write(uint32_t(16));
    // Uncompressed samples, then one channel; further down come 2 bytes per sample and 16 bits.
    write(uint16_t(1));
    write(uint16_t(1));
    write(uint32_t(soundRate));
    write(uint32_t(soundRate * 2));
    write(uint16_t(2));
    write(uint16_t(16));
    out << "data";
    write(bytes);
    for (const float sample : samples)
        write(static_cast<int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)));
}

void saveMp3(const std::vector<float>& samples, const std::string& file)
{
    Encoder encoder = newEncoder("libmp3lame");
    encoder->sample_rate = soundRate;
    encoder->sample_fmt = AV_SAMPLE_FMT_FLTP;
    encoder->ch_layout = AV_CHANNEL_LAYOUT_MONO;
    encoder->bit_rate = 64000;
    encoder->time_base = {1, soundRate};
    Film film(file, std::move(encoder));
    // Known only once the encoder is open, which the Film's constructor has done.
    const size_t step = film.frameSize();
    for (size_t start = 0; start < samples.size(); start += step) {
        const Frame frame(av_frame_alloc());
        frame->nb_samples = static_cast<int>(step);
        frame->format = AV_SAMPLE_FMT_FLTP;
        frame->ch_layout = AV_CHANNEL_LAYOUT_MONO;
        frame->sample_rate = soundRate;
        // Counted in samples, since the time base is one sample long.
        frame->pts = static_cast<int64_t>(start);
        check(av_frame_get_buffer(frame.get(), 0), file);
        const size_t count = std::min(step, samples.size() - start);
        // Fills the last frame up with silence: with a step of 1000, 2500 samples make three
        // frames, the third half empty.
        std::memset(frame->data[0], 0, step * sizeof(float));
        std::memcpy(frame->data[0], &samples[start], count * sizeof(float));
        film.add(frame.get());
    }
    film.finish();
}

}

void savePicture(cairo_surface_t* surface, const std::string& file)
{
    Encoder encoder = newEncoder(file.ends_with(".jpg") ? "mjpeg" : "png");
    // Several threads could delay the packet, and saveStill() asks for it after one frame.
    encoder->thread_count = 1;
    if (!file.ends_with(".jpg")) {
        encoder->compression_level = 1;
        return saveStill(toStraightColors(surface), std::move(encoder), file);
    }
    // JPEG has no opacity and uses the full range of values.
    const Frame frame = toFrame(surface, AV_PIX_FMT_YUVJ420P, true);
    // Asks for a fixed quality instead of a bit rate; a lower number means a finer picture and a
    // larger file.
    encoder->flags |= AV_CODEC_FLAG_QSCALE;
    encoder->global_quality = frame->quality = 3 * FF_QP2LAMBDA;
    saveStill(frame, std::move(encoder), file);
}

void saveSound(const std::vector<float>& samples, const std::string& file)
{
    // Any ending other than .wav is encoded as MP3.
    file.ends_with(".wav") ? saveWave(samples, file) : saveMp3(samples, file);
}

void saveVideo(int width, int height, int framesPerSecond, int count, const std::function<Surface(int)>& picture, const std::string& file)
{
    Encoder encoder = newEncoder("libx264");
    encoder->width = width;
    encoder->height = height;
    // Colours are stored at half the width and height, so both have to be even.
    encoder->pix_fmt = AV_PIX_FMT_YUV420P;
    encoder->time_base = {1, framesPerSecond};
    encoder->framerate = {framesPerSecond, 1};
    encoder->thread_count = 1;
    // The encoder's own options only count if set before the Film opens it.
    av_opt_set(encoder->priv_data, "preset", "ultrafast", 0);
    av_opt_set(encoder->priv_data, "profile", "baseline", 0);
    Film film(file, std::move(encoder));
    for (int index = 0; index < count; ++index) {
        // Called in order from 0, and each surface is released before the next is drawn, so long
        // videos don't pile up in memory.
        const Surface surface = picture(index);
        const Frame frame = toFrame(surface.get(), AV_PIX_FMT_YUV420P, false);
        // Counted in frames: at 25 a second, frame 50 is shown after two seconds.
        frame->pts = index;
        film.add(frame.get());
    }
    film.finish();
}
