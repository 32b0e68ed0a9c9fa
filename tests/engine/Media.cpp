/*
 * Encodes a sine tone, and on request a two-coloured film, into a media file with FFmpeg.
 * writeMedia() picks the codec by the file's ending, sets up a Track for each stream, writes the
 * header, lets the tracks encode their frames and closes with the trailer. Both kinds of track
 * fill one frame again and again and pass it to Track::write().
 */
#include "tests/engine/Media.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <stdexcept>
#include <vector>

namespace {

void check(int result)
{
    if (result < 0)
        throw std::runtime_error("The test's media file can't be written");
}

/// One stream of a file in the making.
struct Track {
    // Belongs to writeMedia(), which frees it after the tracks; it is declared first because
    // stream is made from it.
    AVFormatContext* file;
    AVCodecContext* encoder;
    AVStream* stream = avformat_new_stream(file, nullptr);
    AVFrame* frame = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();

    Track(AVFormatContext* file, const char* codec) : file(file), encoder(avcodec_alloc_context3(avcodec_find_encoder_by_name(codec)))
    {
        if (file->oformat->flags & AVFMT_GLOBALHEADER)
            encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    }
    ~Track()
    {
        av_packet_free(&packet);
        av_frame_free(&frame);
        avcodec_free_context(&encoder);
    }

    // Needs the encoder's settings and the frame's format and size to be filled in, so the derived
    // constructors call it last.
    void open()
    {
        check(avcodec_open2(encoder, encoder->codec, nullptr));
        check(avcodec_parameters_from_context(stream->codecpar, encoder));
        stream->time_base = encoder->time_base;
        check(av_frame_get_buffer(frame, 0));
    }
    // A frame may yield no packet or several, hence the loop. Null tells the encoder to hand out
    // what it still holds back.
    void write(AVFrame* next)
    {
        check(avcodec_send_frame(encoder, next));
        while (avcodec_receive_packet(encoder, packet) == 0) {
            // Writing the header may have changed the stream's time base from the one that open()
            // suggested.
            av_packet_rescale_ts(packet, encoder->time_base, stream->time_base);
            packet->stream_index = stream->index;
            // Without it the last picture would last no time.
            if (packet->duration == 0)
                packet->duration = av_rescale_q(1, encoder->time_base, stream->time_base);
            check(av_interleaved_write_frame(file, packet));
        }
    }
};

struct Tone : Track {
    static constexpr int mostSamples = 4608;    // in a frame of any of these kinds

    Tone(AVFormatContext* file, const char* codec) : Track(file, codec)
    {
        encoder->sample_rate = frame->sample_rate = 44100;
        const bool isLossless = encoder->codec_id == AV_CODEC_ID_PCM_S16LE || encoder->codec_id == AV_CODEC_ID_FLAC;
        encoder->sample_fmt = isLossless ? AV_SAMPLE_FMT_S16 : AV_SAMPLE_FMT_FLTP;
        encoder->ch_layout = frame->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
        encoder->time_base = {1, 44100};
        frame->format = encoder->sample_fmt;
        // The encoder's own frame size is known only once it is open, but open() also allocates
        // the buffer, so that gets room for the largest.
        frame->nb_samples = mostSamples;
        open();
    }
    void write(double seconds, double hertz)
    {
        const int count = static_cast<int>(seconds * 44100);
        // PCM reports a frame size of 0 and takes any, so one second becomes nine frames of 4608
        // samples and one of 2628.
        const int step = encoder->frame_size ? encoder->frame_size : mostSamples;
        for (int start = 0; start < count; start += step) {
            // The encoder may still refer to the last frame's buffer; then this gives the frame a
            // new one.
            check(av_frame_make_writable(frame));
            frame->nb_samples = std::min(step, count - start);
            frame->pts = start;
            for (int i = 0; i < frame->nb_samples; ++i) {
                // Counting from the start of the tone and not of the frame keeps the wave unbroken
                // between frames.
                const double sample = 0.5 * std::sin((start + i) * hertz * 2 * std::numbers::pi / 44100);
                for (int channel = 0; channel < 2; ++channel)
                    if (av_sample_fmt_is_planar(encoder->sample_fmt))
                        reinterpret_cast<float*>(frame->data[channel])[i] = static_cast<float>(sample);
                    else
                        reinterpret_cast<int16_t*>(frame->data[0])[2 * i + channel] = static_cast<int16_t>(sample * 32767);
            }
            Track::write(frame);
        }
        Track::write(nullptr);
    }
};

struct Pictures : Track {
    explicit Pictures(AVFormatContext* file) : Track(file, "mpeg4")
    {
        encoder->width = frame->width = 64;
        encoder->height = frame->height = 32;
        encoder->pix_fmt = AV_PIX_FMT_YUV420P;
        encoder->time_base = {1, 10};
        frame->format = encoder->pix_fmt;
        open();
    }
    void write(double seconds)
    {
        const int count = static_cast<int>(seconds * 10);
        for (int picture = 0; picture < count; ++picture) {
            check(av_frame_make_writable(frame));
            frame->pts = picture;
            const int red[] = {81, 90, 240}, blue[] = {41, 240, 110};
            // The colours hold one value for each plane, Y, U and V. The last two planes have half
            // the height, 16 rows. Of ten pictures, 0 to 4 are red and 5 to 9 blue.
            for (int plane = 0; plane < 3; ++plane)
                std::fill_n(frame->data[plane], frame->linesize[plane] * (plane ? 16 : 32), static_cast<uint8_t>((picture < count / 2 ? red : blue)[plane]));
            Track::write(frame);
        }
        Track::write(nullptr);
    }
};

}

void writeMedia(const std::string& path, double seconds, double hertz, bool pictures)
{
    av_log_set_level(AV_LOG_ERROR);
    AVFormatContext* file = nullptr;
    check(avformat_alloc_output_context2(&file, nullptr, nullptr, path.c_str()));
    file->flags |= AVFMT_FLAG_BITEXACT;         // an OGG gets a number by chance otherwise, and no page fits another one
    {
        const char* codec = path.ends_with(".wav") || path.ends_with(".mov") ? "pcm_s16le" : path.ends_with(".flac") ? "flac" : path.ends_with(".ogg") ? "libvorbis" : path.ends_with(".mp3") ? "libmp3lame" : "aac";
        // Both tracks must exist before the header is written, as it lists the streams. The sound
        // is stream 0, the film stream 1.
        Tone tone(file, codec);
        std::unique_ptr<Pictures> film(pictures ? new Pictures(file) : nullptr);
        check(avio_open(&file->pb, path.c_str(), AVIO_FLAG_WRITE));
        check(avformat_write_header(file, nullptr));
        // The film goes in as a whole before the tone; the interleaved writing sorts their packets
        // by time.
        if (film)
            film->write(seconds);
        tone.write(seconds, hertz);
        check(av_write_trailer(file));
    }
    // The inner block has ended, so the tracks are gone before their file is freed.
    avio_closep(&file->pb);
    avformat_free_context(file);
}
