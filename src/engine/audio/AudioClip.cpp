#include "engine/audio/AudioClip.h"

#include <fstream>

#include "engine/base/Error.h"
#include "engine/content/Resources.h"

namespace {

// The file's beginning and its end; a page of a stream has at most so many bytes.
std::string ReadEnds(const std::string& file) {
    constexpr std::streamoff LONGEST_PAGE = 65307, HEAD = 128;
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    const std::streamoff size = in ? std::streamoff(in.tellg()) : 0, tail = std::min(size, LONGEST_PAGE);
    const std::streamoff head = std::min(size - tail, HEAD);
    std::string bytes(static_cast<size_t>(head + tail), '\0');
    in.seekg(0).read(bytes.data(), head);
    in.seekg(size - tail).read(bytes.data() + head, tail);
    return bytes;
}

// The first page of a stream tells its samples per second, the last how many it has.
float LengthOf(const ResourceFile& file) {
    const std::string bytes = ReadEnds(file.file);
    auto number = [&](size_t header, size_t offset, int size) {
        uint64_t value = 0;
        if (header == bytes.npos || header + offset + size > bytes.size()) return value;
        while (size--) value = value << 8 | uint8_t(bytes[header + offset + size]);
        return value;
    };
    uint64_t rate = number(bytes.find("\x01vorbis"), 12, 4);
    if (rate == 0) throw GameError(file.file + " is no Ogg Vorbis sound");
    return float(double(number(bytes.rfind("OggS"), 6, 8)) / double(rate));
}

}  // namespace

AudioClip::AudioClip(const ResourceFile& file, float level)
    : file(file), name(file.name), length(LengthOf(file)), level(level) {}
