#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Text to the Base64 of its AES-CBC cipher (PKCS#7), and back. Failures throw GameError; an empty text is one.
namespace Core::Aes128 {

// `key` is hexadecimal text; empty selects the default key. The IV is that of the settings.
std::string EncryptText(std::string_view plainText, std::string_view key);
std::string DecryptText(std::string_view encryptedString, std::string_view key);

// These two read no settings and may be called from any thread.
std::string EncryptText(std::string_view plainText, std::span<const uint8_t> key, std::span<const uint8_t> iv);
std::string DecryptText(std::string_view encryptedString, std::span<const uint8_t> key, std::span<const uint8_t> iv);

std::vector<uint8_t> HexStringToByte(std::string_view hex);
std::string ByteArrayToHexString(std::span<const uint8_t> bytes);

}  // namespace Core::Aes128

namespace Core {

// A key and an IV for callers that keep their own.
struct Aes128Info {
    Aes128Info(std::string_view key, std::string_view iv)
        : Key(Aes128::HexStringToByte(key)), IV(Aes128::HexStringToByte(iv)) {}

    std::vector<uint8_t> Key;
    std::vector<uint8_t> IV;
};

}  // namespace Core

namespace Aes128 = Core::Aes128;
