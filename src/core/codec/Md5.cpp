/*
 * Hashes the bytes in a single OpenSSL call and borrows the hexadecimal writer of Aes128 for the
 * digest.
 */
#include "core/codec/Md5.h"

#include <openssl/evp.h>

#include "core/codec/Aes128.h"
#include "engine/base/Error.h"

std::string Core::Md5::Hex(std::string_view bytes) {
    uint8_t digest[16];
    if (!EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr))
        throw GameError("MD5 is not available.");
    return Aes128::ByteArrayToHexString(digest);
}
