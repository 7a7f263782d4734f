#pragma once

#include <string>
#include <string_view>

#include "core/codec/Aes128.h"

namespace App::Net {

// The layers around a message's JSON, the same in both directions: Base64(AES(Base64(gzip(JSON)))).
class Frame {
public:
    Frame();  // with the frame key and the IV of the settings
    Frame(std::string_view key, std::string_view iv) : cipher(key, iv) {}

    std::string Encode(std::string_view json) const;

    // A text that starts with "{" or is a single character passes as it is. Throws when a layer is broken.
    std::string Decode(std::string_view text) const;

private:
    Core::Aes128Info cipher;
};

}  // namespace App::Net
