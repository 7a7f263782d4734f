/*
 * Builds one folder of encoded table files for each language, together with a version file that
 * lists them. For each table, a digest of schema and sources is compared with the one in the
 * earlier version file, which decides whether the version rises and whether the file is written.
 * Encoded texts are shared between languages through textsByDigest. The steps at the end run in a
 * fixed order: tables first, then the version file, then the removal of old files.
 */
#include "tables/builder/ContentBuilder.h"

#include <filesystem>
#include <fstream>
#include <set>

#include "core/codec/Md5.h"
#include "engine/system/Files.h"
#include "tables/builder/TableCompiler.h"
#include "tables/store/Map.h"
#include "tables/store/TableFile.h"
#include "tables/store/TableSet.h"

namespace Table {
namespace {

namespace fs = std::filesystem;

// Through a rename, so that a running server never hands out half a file.
void WriteWholeFile(const std::string& path, const std::string& text) {
    if (fs::exists(path) && ReadWholeFile(path) == text) return;
    const std::string draft = path + ".new";
    // The flush brings a failed write to light before the rename can put the draft in place.
    if (!(std::ofstream(draft, std::ios::binary) << text << std::flush)) throw GameError("cannot write " + draft);
    fs::rename(draft, path);
}

bool IsIntact(const std::string& path, const std::string& digest) {
    return fs::exists(path) && Md5::Hex(ReadWholeFile(path)) == digest;
}

void RemoveOtherTableFiles(const std::string& folder, const std::set<fs::path>& kept) {
    for (const fs::directory_entry& file : fs::directory_iterator(folder))
        if (file.path().extension() == ".bin" && !kept.contains(file.path().filename())) fs::remove(file);
}

}  // namespace

ContentBuilder::ContentBuilder(std::string sourceFolder, std::string contentRoot)
    : sourceFolder(std::move(sourceFolder)), contentRoot(std::move(contentRoot)), key(TableKey()) {}

int ContentBuilder::Build() {
    int written = 0;
    for (const std::string& language : TableSources::Languages(sourceFolder)) written += BuildLanguage(language);
    return written;
}

int ContentBuilder::BuildLanguage(const std::string& language) {
    // The code comes from the sources and becomes part of a folder path, so it has to be a plain
    // name.
    if (!Files::IsPlainName(language)) throw GameError("bad language code: " + language);
    const std::string folder = TableFolder(contentRoot, BUILT_BRANCH, language) + "/";
    const std::string versionFile = VersionFileName(BUILT_TABLE_VERSION);
    fs::create_directories(folder);

    const TableSources sources(sourceFolder, language);
    const TBL::Version earlier = EarlierSet(folder + versionFile);
    TBL::Version set;
    std::set<fs::path> files{versionFile};
    int written = 0;
    for (const TBL::Schema& schema : TBL::Schema::All()) {
        const std::string table(schema.name);
        // Each item starts as a copy of its earlier entry, so an unchanged table carries its
        // version and digests over.
        TBL::Version::Item& item = set.Add(table, earlier.GetOr(table));
        // The schema text is part of the digest, so a changed column also gives a new version,
        // even when the rows stay the same.
        const std::string digest = Md5::Hex(SchemaText(schema) + sources.Digest(schema));
        const bool changed = item.md1 != digest;
        if (changed) ++item.version;

        const std::string file = TableFileName(table, item.version);
        files.insert(file);
        // An unchanged table whose file is missing or damaged is written again under the same
        // version.
        if (!changed && IsIntact(folder + file, item.md2)) continue;
        const std::string& text = FileText(schema, sources, digest);
        WriteWholeFile(folder + file, text);
        item.md1 = digest;
        item.md2 = Md5::Hex(text);
        ++written;
    }
    // Written after the tables it names and before the old files go, so at each moment the version
    // file in place has its files.
    WriteWholeFile(folder + versionFile, EncodeVersionFile(set, key));
    RemoveOtherTableFiles(folder, files);
    return written;
}

TBL::Version ContentBuilder::EarlierSet(const std::string& versionFile) const {
    try {
        return DecodeVersionFile(ReadWholeFile(versionFile), key);
    } catch (const GameError&) {
        return {};  // none yet, or made with another key
    }
}

const std::string& ContentBuilder::FileText(const TBL::Schema& schema, const TableSources& sources,
                                            const std::string& digest) {
    std::string& text = textsByDigest[digest];
    if (text.empty()) {
        const std::string bytes = CompileTable(schema, sources.Rows(schema));
        // Built for its check alone: the index is not used afterwards.
        const TBL::RowIndex keysAreUnique(VerifiedBuffer(schema.name, bytes));
        text = EncodeTableFile(bytes, key);
    }
    return text;
}

}  // namespace Table
