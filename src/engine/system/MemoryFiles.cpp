/*
 * Keeps file contents in a map from whole path to bytes, with no tree behind it: a folder exists
 * when it was created or when some stored path begins with it. Paths pass Checked first, and
 * operations on contents also fail for the paths listed in `broken`.
 */
#include "engine/system/MemoryFiles.h"

#include "engine/base/Error.h"

namespace {
// The closing "/" keeps "/data/files/a" from matching "/data/files/ab/x".
std::string WithSeparator(const std::string& folder) {
    return folder.ends_with('/') ? folder : folder + "/";
}
}  // namespace

const std::string& MemoryFiles::Usable(const std::string& path) const {
    if (broken.contains(path)) throw GameError("The file cannot be used: " + path);
    return Checked(path);
}

// Asks Checked and not Usable, so a broken file still exists and is still listed.
bool MemoryFiles::Exists(const std::string& path) const {
    return files.contains(Checked(path));
}

std::optional<std::string> MemoryFiles::Read(const std::string& path) const {
    const auto file = files.find(Usable(path));
    return file == files.end() ? std::nullopt : std::optional(file->second);
}

void MemoryFiles::Write(const std::string& path, std::string_view bytes) {
    files[Usable(path)] = bytes;
}

void MemoryFiles::AppendLine(const std::string& path, std::string_view line) {
    files[Usable(path)].append(line).append("\n");
}

void MemoryFiles::Delete(const std::string& path) {
    files.erase(Usable(path));
}

bool MemoryFiles::FolderExists(const std::string& path) const {
    const auto inside = [folder = WithSeparator(Checked(path))](const std::string& other) {
        return other.starts_with(folder);
    };
    return path == PersistentPath() || std::ranges::any_of(folders, inside) ||
           std::ranges::any_of(files, [&](const auto& file) { return inside(file.first); });
}

void MemoryFiles::CreateFolder(const std::string& path) {
    folders.insert(WithSeparator(Usable(path)));
}

std::vector<std::string> MemoryFiles::List(const std::string& folder) const {
    const std::string start = WithSeparator(Checked(folder));
    std::vector<std::string> paths;
    for (const auto& [path, bytes] : files)
        if (path.starts_with(start) && path.find('/', start.size()) == path.npos) paths.push_back(path);
    return paths;
}
