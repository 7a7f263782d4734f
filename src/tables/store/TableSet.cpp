/*
 * Loads a table set from a folder: the version file first, since it names the tables and their
 * versions, then each table's file. One unreadable file throws and ends the whole load.
 */
#include "tables/store/TableSet.h"

#include <filesystem>
#include <fstream>

#include "tables/store/TableFile.h"

namespace Table {

std::string BuiltContentRoot() {
    // The link names the running program, so the working directory does not matter:
    // /opt/game/server gives /opt/game/cdn.
    return std::filesystem::read_symlink("/proc/self/exe").replace_filename("cdn");
}

std::string TableFolder(const std::string& root, const std::string& branch, const std::string& language) {
    return Text::Format("{0}/{1}/bin/{2}", root, branch, language);
}

std::string ReadWholeFile(const std::string& path) {
    std::error_code failure;
    const auto size = std::filesystem::file_size(path, failure);
    // On failure file_size returns the largest number there is, which must not become the length
    // of a string.
    std::string bytes(failure ? 0 : size, '\0');
    if (failure || !std::ifstream(path, std::ios::binary).read(bytes.data(), size))
        throw GameError("cannot read " + path);
    return bytes;
}

TBL::Version ReadTableSet(const std::string& folder, const std::string& tableVersion) {
    const Core::Aes128Info key = TableKey();
    TBL::Version set = DecodeVersionFile(ReadWholeFile(folder + "/" + VersionFileName(tableVersion)), key);
    for (auto& [name, item] : set) {
        item.local = folder + "/" + TableFileName(name, item.version);
        item.buf = VerifiedBuffer(name, DecodeTableFile(ReadWholeFile(item.local), key));
    }
    return set;
}

TBL::Version ReadBuiltTableSet(const std::string& language) {
    return ReadTableSet(TableFolder(BuiltContentRoot(), BUILT_BRANCH, language));
}

}  // namespace Table
