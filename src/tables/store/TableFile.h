#pragma once

#include <string>
#include <string_view>

#include "core/codec/Aes128.h"
#include "tables/store/Version.h"

// The two kinds of file that a content server serves. Whatever cannot be decoded throws.
namespace Table {

// The table key and IV of the settings.
Core::Aes128Info TableKey();

// A table: Base64(AES(Base64(gzip(Base64(buffer))))).
std::string TableFileName(const std::string& table, int version);
std::string EncodeTableFile(std::string_view buffer, const Core::Aes128Info& key);
std::string DecodeTableFile(std::string_view text, const Core::Aes128Info& key);

// The verified buffer of a decoded table; none for a table that this client does not know.
std::shared_ptr<const TBL::Buffer> VerifiedBuffer(std::string_view table, std::string bytes);

// The list of a set's tables: Base64(AES(JSON)). Its names become parts of paths, so only plain ones are accepted.
std::string VersionFileName(const std::string& tableVersion);
std::string EncodeVersionFile(const TBL::Version& version, const Core::Aes128Info& key);
TBL::Version DecodeVersionFile(std::string_view text, const Core::Aes128Info& key);

}  // namespace Table
