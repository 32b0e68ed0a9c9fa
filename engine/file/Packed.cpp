/*
 * Turns packed text back into bytes: base64 through libavutil, gzip and zlib data through zlib.
 * The two functions are independent, and both answer damaged input with an empty string.
 */
#include "engine/file/Packed.h"

#include <zlib.h>
extern "C" {
#include <libavutil/base64.h>
}

#include <algorithm>
#include <cctype>

namespace engine {

std::string decodeBase64(const std::string& text)
{
    std::string letters;
    std::copy_if(text.begin(), text.end(), std::back_inserter(letters), [](unsigned char c) { return !std::isspace(c); });
    // Four letters hold three bytes, so 8 letters get 6, and one more.
    std::string bytes(AV_BASE64_DECODE_SIZE(letters.size()) + 1, '\0');
    const int length = av_base64_decode(reinterpret_cast<uint8_t*>(bytes.data()), letters.c_str(), static_cast<int>(bytes.size()));
    // A negative length reports damage and becomes 0.
    bytes.resize(std::max(length, 0));
    return bytes;
}

std::string unpack(const std::string& packed, size_t mostBytes)
{
    z_stream stream{};
    constexpr int gzipOrZlib = 32;
    if (inflateInit2(&stream, gzipOrZlib + MAX_WBITS) != Z_OK)
        return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    std::string content;
    int result = Z_OK;
    while (result == Z_OK && content.size() < mostBytes) {
        const size_t done = content.size();
        // The room starts at 65536 bytes, then the content doubles: 65536, 131072, 262144, but
        // never past `mostBytes`.
        const size_t room = std::min<size_t>(mostBytes - done, std::max<size_t>(done, 1 << 16));
        content.resize(done + room);
        stream.next_out = reinterpret_cast<Bytef*>(content.data() + done);
        stream.avail_out = static_cast<uInt>(room);
        result = inflate(&stream, Z_NO_FLUSH);
        content.resize(done + room - stream.avail_out);
    }
    inflateEnd(&stream);
    // Input that breaks off, or stops at the limit before its end, leaves another result and gives
    // nothing.
    return result == Z_STREAM_END ? content : std::string();
}

}
