#include "tables/store/TableCache.h"

#include "core/codec/Md5.h"
#include "core/log/AppLogger.h"
#include "engine/system/Files.h"
#include "tables/store/TableFile.h"

namespace Table {
namespace {

std::string FolderOf(const std::string& language) {
    if (!Files::IsPlainName(language)) throw GameError("bad language code: " + language);
    return Files::Inst().PathOf("TBL/" + language);
}

bool HasDigest(const std::string& text, const std::string& digest) {
    return Text::EqualsIgnoringCase(Md5::Hex(text), digest);
}

}  // namespace

TableCache::TableCache(const std::string& language) : folder(FolderOf(language)) {
    if (Files::Inst().FolderExists(folder)) return;
    AppLogger::Debug("TBL.Init.CreateDirectory. {0}", folder);
    Files::Inst().CreateFolder(folder);
}

bool TableCache::Read(const std::string& table, TBL::Version::Item& item) const {
    item.local = Text::Format("{0}/{1}.{2}.tbl", folder, table, item.version);
    const std::optional<std::string> text = Files::Inst().Read(item.local);
    if (!text || !HasDigest(*text, item.md2)) return false;
    item.buf = VerifiedBuffer(table, DecodeTableFile(*text, TableKey()));
    return true;
}

void TableCache::Store(const std::string& table, TBL::Version::Item& item, const std::string& text) const {
    Files::Inst().WriteCopy(item.local, text);  // a file that is torn differs from its digest and is fetched again
    // An odd digest must not lock players out: a file that decodes and verifies is used.
    if (!HasDigest(text, item.md2)) AppLogger::Warn("TBL.Init. {0} differs from its digest", table);
    item.buf = VerifiedBuffer(table, DecodeTableFile(text, TableKey()));
}

}  // namespace Table
