/*
 * Opens an mp4 file and decodes a single stream of it, pictures or sound. The constructor gets the
 * file, the stream and the decoder in this order and gives up at the first failure, so a decoder
 * exists only if all went well. That is what isPlayable tells, and it has to be asked before the
 * other methods, which use these pointers unchecked.
 */
#include "engine/video/FilmStream.h"

namespace engine {

FilmStream::FilmStream(const std::string& path, AVMediaType kind)
{
    av_log_set_level(AV_LOG_FATAL);
    // Other kinds may lead to further files, or into the net.
    AVDictionary* options = nullptr;
    av_dict_set(&options, "format_whitelist", "mp4", 0);
    AVFormatContext* opened = nullptr;
    const int error = avformat_open_input(&opened, path.c_str(), nullptr, &options);
    av_dict_free(&options);
    if (error)
        return;
    // Owned only from here: when opening fails, FFmpeg frees the context itself.
    file.reset(opened);
    const AVCodec* codec = nullptr;
    if (avformat_find_stream_info(opened, nullptr) < 0)
        return;
    const int index = av_find_best_stream(opened, kind, -1, -1, &codec, 0);
    if (index < 0)
        return;
    stream = opened->streams[index];
    // The demuxer then skips the packets of the other streams.
    for (unsigned other = 0; other < opened->nb_streams; ++other)
        opened->streams[other]->discard = static_cast<int>(other) == index ? AVDISCARD_DEFAULT : AVDISCARD_ALL;

    decoder.reset(avcodec_alloc_context3(codec));
    decoder->thread_count = 3;                  // enough to be ahead; more make a slow start
    decoder->max_pixels = 4096 * 4096;          // a damaged file may claim any size
    if (avcodec_parameters_to_context(decoder.get(), stream->codecpar) < 0 || avcodec_open2(decoder.get(), codec, nullptr) < 0)
        decoder.reset();
}

double FilmStream::seconds() const
{
    // Not every stream states its length; the file's own is in microseconds.
    if (stream->duration > 0)
        return static_cast<double>(stream->duration) * av_q2d(stream->time_base);
    return static_cast<double>(file->duration) / AV_TIME_BASE;
}

FilmStream::Frame FilmStream::next()
{
    Frame frame(av_frame_alloc());
    const std::unique_ptr<AVPacket, Release<av_packet_free>> packet(av_packet_alloc());
    for (bool isOver = false;;) {
        // Asks for a frame before feeding, as one packet may yield several. At the file's end a
        // null packet makes the decoder give out the frames it still holds; after that any error
        // ends the loop.
        const int result = avcodec_receive_frame(decoder.get(), frame.get());
        if (result == 0)
            return frame;
        if (result == AVERROR_EOF || isOver)
            return nullptr;
        // The decoder wants more, or has met something damaged, which is passed over.
        isOver = av_read_frame(file.get(), packet.get()) < 0;
        if (isOver || packet->stream_index == stream->index)
            avcodec_send_packet(decoder.get(), isOver ? nullptr : packet.get());
        av_packet_unref(packet.get());
    }
}

double FilmStream::startOf(const AVFrame& frame) const
{
    const int64_t first = stream->start_time == AV_NOPTS_VALUE ? 0 : stream->start_time;
    // With a time base of 1/12800 and a start at 1024, timestamp 1536 is 512 / 12800 = 0.04 s.
    return (static_cast<double>(frame.best_effort_timestamp) - static_cast<double>(first)) * av_q2d(stream->time_base);
}

}
