#pragma once

#include <string>

#include "engine/base/Ref.h"

struct ResourceFile;

// A sound of the content. It is decoded only when a speaker first plays it.
class AudioClip : public Object {
public:
    // Throws when the file is no Ogg Vorbis stream.
    AudioClip(const ResourceFile& file, float level);

    const ResourceFile& file;
    const std::string name;  // of its file: "coin"
    const float length;      // seconds
    const float level;       // its place in the mix (sounds/levels.tsv); every volume is multiplied by it
};
