/*
 * Enciphers text to Base64 and deciphers it again through OpenSSL. Both directions share
 * Transform: encrypting encodes its output, while decrypting decodes the Base64 first and drops a
 * byte order mark last. The overloads with a text key turn key and IV from hexadecimal into bytes,
 * then call the byte overloads.
 */
#include "core/codec/Aes128.h"

#include <openssl/err.h>
#include <openssl/evp.h>

#include <charconv>

#include "core/codec/Base64.h"
#include "core/codec/ByteOrderMark.h"
#include "core/settings/Settings.h"

namespace Core::Aes128 {
namespace {
constexpr size_t blockSize = 16;

using Bytes = std::span<const uint8_t>;

// The key's length alone picks the AES variant; the block, and so the IV, stays at 16 bytes for
// all three.
const EVP_CIPHER* CipherFor(Bytes key) {
    switch (key.size()) {
        case 16: return EVP_aes_128_cbc();
        case 24: return EVP_aes_192_cbc();
        case 32: return EVP_aes_256_cbc();
        default: throw GameError("A cipher key has 16, 24 or 32 bytes.");
    }
}

std::string Transform(std::string_view input, Bytes key, Bytes iv, bool encipher) {
    if (input.empty()) throw GameError("The cipher was given an empty text.");
    // OpenSSL takes the length as an int, and the output may be a block longer than the input.
    if (input.size() > INT32_MAX - blockSize) throw GameError("The text is too long for the cipher.");
    // OpenSSL reads the IV through a bare pointer, so its length has to be checked here.
    if (iv.size() != blockSize) throw GameError("A cipher IV has 16 bytes.");

    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes: 5 bytes become 16, and 16 become 32.
    std::string output(input.size() + blockSize, '\0');
    auto* to = reinterpret_cast<uint8_t*>(output.data());
    const auto* from = reinterpret_cast<const uint8_t*>(input.data());
    int body = 0, tail = 0;
    if (!context || !EVP_CipherInit_ex(context.get(), CipherFor(key), nullptr, key.data(), iv.data(), encipher) ||
        !EVP_CipherUpdate(context.get(), to, &body, from, static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + body, &tail)) {
        // OpenSSL queues errors per thread; left there, they could be taken for those of a later
        // call.
        ERR_clear_error();
        throw GameError(encipher ? "The text cannot be enciphered."
                                 : "The text is damaged or was enciphered with another key.");
    }
    // Cuts the spare room: for 5 enciphered bytes, body is 0 and tail is 16.
    output.resize(body + tail);
    return output;
}

Aes128Info KeyOrDefault(std::string_view key) {
    const Settings& settings = Global::Settings();
    return {key.empty() ? settings.defaultKey : key, settings.iv};
}
}  // namespace

std::string EncryptText(std::string_view plainText, Bytes key, Bytes iv) {
    return Base64::Encode(Transform(plainText, key, iv, true));
}

std::string DecryptText(std::string_view encryptedString, Bytes key, Bytes iv) {
    return WithoutByteOrderMark(Transform(Base64::Decode(encryptedString), key, iv, false));
}

std::string EncryptText(std::string_view plainText, std::string_view key) {
    const Aes128Info info = KeyOrDefault(key);
    return EncryptText(plainText, info.Key, info.IV);
}

std::string DecryptText(std::string_view encryptedString, std::string_view key) {
    const Aes128Info info = KeyOrDefault(key);
    return DecryptText(encryptedString, info.Key, info.IV);
}

std::vector<uint8_t> HexStringToByte(std::string_view hex) {
    std::vector<uint8_t> bytes(hex.size() / 2);
    for (size_t i = 0; i < bytes.size(); ++i) {
        const char* pair = hex.data() + 2 * i;
        // Both characters must be digits: for "4g" the parse stops after the 4, and this throws.
        if (std::from_chars(pair, pair + 2, bytes[i], 16).ptr != pair + 2)
            throw GameError("The text is not hexadecimal.");
    }
    return bytes;
}

std::string ByteArrayToHexString(Bytes bytes) {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string hex;
    // The high half comes first: 0x3C gives "3c".
    for (const uint8_t byte : bytes) hex += {digits[byte >> 4], digits[byte & 15]};
    return hex;
}

}  // namespace Core::Aes128
