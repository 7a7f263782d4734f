#include "engine/audio/AudioClip.h"

#include "engine/base/Error.h"
#include "engine/content/Resources.h"

namespace {

// The first page of a stream tells its samples per second, the last how many it has.
float LengthOf(const ResourceFile& file) {
    std::string bytes = file.Read();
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
