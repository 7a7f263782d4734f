/*
 * Turns message JSON into encrypted text and back, undoing the layers in reverse order with the
 * one key and IV it was made with.
 */
#include "net/protocol/Frame.h"

#include "core/codec/Zlib.h"
#include "core/settings/Settings.h"

namespace App::Net {

Frame::Frame() : Frame(Global::Settings().frameKey, Global::Settings().iv) {}

std::string Frame::Encode(std::string_view json) const {
    return Aes128::EncryptText(Zlib::Zip(json), cipher.Key, cipher.IV);
}

std::string Frame::Decode(std::string_view text) const {
    // Base64 has no "{", so a text starting with it is plain JSON.
    if (text.size() < 2 || text.front() == '{') return std::string(text);
    return Zlib::UnZip(Aes128::DecryptText(text, cipher.Key, cipher.IV));
}

}  // namespace App::Net
