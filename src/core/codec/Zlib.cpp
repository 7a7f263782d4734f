/*
 * Packs text as gzip inside Base64 and unpacks it again. Zip compresses in one call, into a buffer
 * that deflateBound makes large enough. UnZip starts from the size the stream claims and grows the
 * buffer while inflate fills it, up to the limit.
 */
#include "core/codec/Zlib.h"

#define ZLIB_CONST
#include <zlib.h>

#include "core/codec/Base64.h"
#include "core/codec/ByteOrderMark.h"
#include "engine/base/Error.h"

namespace Core::Zlib {
namespace {
// Adding 16 to the window bits makes zlib use the gzip header and trailer instead of its own.
constexpr int gzipWindow = 16 + MAX_WBITS;
constexpr int memoryLevel = 8;
constexpr size_t maxRatio = 1032;  // the best that the format can do

using Ending = std::unique_ptr<z_stream, int (*)(z_stream*)>;

z_stream StreamOver(std::string_view bytes) {
    if (bytes.size() > maxUnzippedSize) throw GameError("The text is too long for gzip.");
    z_stream stream{};
    stream.next_in = reinterpret_cast<const Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    return stream;
}

// Resizing may move the buffer, so the output pointer is worked out anew from total_out; size must
// not be less than that.
void WriteInto(z_stream& stream, std::string& out, size_t size) {
    out.resize(size);
    stream.next_out = reinterpret_cast<Bytef*>(out.data()) + stream.total_out;
    stream.avail_out = static_cast<uInt>(size - stream.total_out);
}

// The size that the last four bytes claim, as far as it is possible.
size_t ClaimedSize(std::string_view gzip) {
    // The trailer stores the size with its low byte first, hence the walk from the back: 10 27 00
    // 00 gives 0x2710, or 10000.
    size_t size = 0;
    for (size_t i = 1; i <= 4 && i <= gzip.size(); ++i) size = size << 8 | static_cast<uint8_t>(gzip[gzip.size() - i]);
    return std::min({size, gzip.size() * maxRatio, maxUnzippedSize});
}
}  // namespace

std::string Zip(std::string_view text) {
    z_stream stream = StreamOver(text);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, memoryLevel, Z_DEFAULT_STRATEGY) != Z_OK)
        throw GameError("gzip could not start.");
    const Ending ending(&stream, deflateEnd);

    std::string gzip;
    WriteInto(stream, gzip, deflateBound(&stream, text.size()));
    if (deflate(&stream, Z_FINISH) != Z_STREAM_END) throw GameError("gzip could not finish.");
    gzip.resize(stream.total_out);
    return Base64::Encode(gzip);
}

std::string UnZip(std::string_view base64Text) {
    const std::string gzip = Base64::Decode(base64Text);
    z_stream stream = StreamOver(gzip);
    if (inflateInit2(&stream, gzipWindow) != Z_OK) throw GameError("gzip could not start.");
    const Ending ending(&stream, inflateEnd);

    std::string text;
    // The extra byte keeps the buffer from being empty, since doubling 0 would never grow it.
    WriteInto(stream, text, ClaimedSize(gzip) + 1);
    for (int result; (result = inflate(&stream, Z_FINISH)) != Z_STREAM_END;) {
        // Only a full buffer is a reason to go on; with room left, inflate has run out of input or
        // met bad data.
        if (result != Z_BUF_ERROR || stream.avail_out > 0) throw GameError("The bytes are not a whole gzip stream.");
        if (text.size() > maxUnzippedSize) throw GameError("The gzip stream holds too long a text.");
        // The one byte past the limit lets a text of exactly the limit end without filling the
        // buffer.
        WriteInto(stream, text, std::min(text.size() * 2, maxUnzippedSize + 1));
    }
    text.resize(stream.total_out);
    return WithoutByteOrderMark(std::move(text));
}

}  // namespace Core::Zlib
