/*
 * Turns tables and version files into served text and back. Each decoder undoes its encoder's
 * steps in reverse with the same key, so the two must change together. A table's decoded bytes
 * still have to go through VerifiedBuffer, which pairs them with the schema of that name.
 */
#include "tables/store/TableFile.h"

#include "core/codec/Base64.h"
#include "core/codec/Zlib.h"
#include "core/settings/Settings.h"
#include "engine/system/Files.h"
#include "tables/store/Buffer.h"

namespace Table {

Core::Aes128Info TableKey() {
    return {Global::Settings().tableKey, Global::Settings().tableIv};
}

std::string TableFileName(const std::string& table, int version) {
    return Text::Format("{0}.{1}.bin", table, version);
}

std::string EncodeTableFile(std::string_view buffer, const Core::Aes128Info& key) {
    return Aes128::EncryptText(Zlib::Zip(Base64::Encode(buffer)), key.Key, key.IV);
}

std::string DecodeTableFile(std::string_view text, const Core::Aes128Info& key) {
    return Base64::Decode(Zlib::UnZip(Aes128::DecryptText(text, key.Key, key.IV)));
}

std::shared_ptr<const TBL::Buffer> VerifiedBuffer(std::string_view table, std::string bytes) {
    const TBL::Schema* schema = TBL::Schema::Find(table);
    // Without a schema the result is null rather than an exception, so ReadTableSet can go on with
    // the other tables of a set.
    return schema ? std::make_shared<TBL::Buffer>(*schema, std::move(bytes)) : nullptr;
}

std::string VersionFileName(const std::string& tableVersion) {
    return Text::Format("Version.{0}.bin", tableVersion);
}

std::string EncodeVersionFile(const TBL::Version& version, const Core::Aes128Info& key) {
    return Aes128::EncryptText(Json::Encode(version), key.Key, key.IV);
}

TBL::Version DecodeVersionFile(std::string_view text, const Core::Aes128Info& key) {
    TBL::Version version;
    Json::DecodeInto(Aes128::DecryptText(text, key.Key, key.IV), version);
    // One bad name refuses the whole list, before TableFileName can build a path from it.
    for (const auto& [name, item] : version)
        if (!Files::IsPlainName(name)) throw GameError("the version file has a bad table name: " + name);
    return version;
}

}  // namespace Table
