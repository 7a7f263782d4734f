/*
 * Stores files on disk through POSIX calls and std::filesystem, and reports failures as FileError
 * with the path and the system's reason. Paths given to the file operations pass through Checked()
 * before the disk is touched. OpenFile holds a handle for the length of one operation, and whole
 * files are replaced by way of a draft beside them.
 */
#include "engine/system/DiskFiles.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/Error.h"

namespace {
namespace fs = std::filesystem;

// The default argument reads errno at the point of the call, so call this straight after what
// failed, before anything else can change errno.
[[noreturn]] void Fail(const std::string& path, int error = errno) {
    throw FileError(path + ": " + std::strerror(error));
}

// An open file. New ones are for this user alone: the stored login is among them.
class OpenFile {
public:
    // The mode 0600 counts only when the file is created. O_CLOEXEC keeps the handle from programs
    // that the game starts.
    OpenFile(const std::string& path, int flags) : path(path), handle(open(path.c_str(), flags | O_CLOEXEC, 0600)) {
        if (handle < 0) Fail(path);
    }
    // A copy would close the same handle twice.
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() { close(handle); }

    std::string ReadAll() {
        std::string bytes;
        char block[65536];
        while (const ssize_t count = read(handle, block, sizeof block)) {
            // An interrupted read is tried again; a count of 0 is the end of the file.
            if (count < 0 && errno != EINTR) Fail(path);
            if (count > 0) bytes.append(block, count);
        }
        return bytes;
    }

    void Write(std::string_view bytes) {
        while (!bytes.empty()) {
            const ssize_t count = write(handle, bytes.data(), bytes.size());
            if (count < 0 && errno != EINTR) Fail(path);
            // One write may take just a part: if 4 of 10 bytes went out, the loop goes on with the
            // other 6.
            if (count > 0) bytes.remove_prefix(count);
        }
    }

    void Sync() {
        if (fsync(handle) != 0) Fail(path);
    }

private:
    std::string path;
    int handle;
};

void MakeFolder(const fs::path& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    if (error) Fail(folder, error.value());
}

std::string WholePath(const std::string& folder) {
    // The added separator makes "save" and "save/" come out alike; parent_path() then takes it off
    // again. "/srv/a/../save" becomes "/srv/save".
    return (fs::absolute(folder) / "").lexically_normal().parent_path();
}
}  // namespace

DiskFiles::DiskFiles(const std::string& persistentPath) : Files(WholePath(persistentPath)) {
    MakeFolder(PersistentPath());
}

std::string DiskFiles::UserDataFolder(std::string_view name) {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return fs::path(data) / name;
    const char* home = std::getenv("HOME");
    // Without HOME the folder lies under the current one.
    return fs::path(home ? home : ".") / ".local/share" / name;
}

bool DiskFiles::Exists(const std::string& path) const {
    std::error_code ignored;
    return fs::is_regular_file(Checked(path), ignored);
}

std::optional<std::string> DiskFiles::Read(const std::string& path) const {
    // A missing file gives no value, unlike an empty file, which gives an empty string. Other
    // failures go on to OpenFile, which throws.
    if (access(Checked(path).c_str(), F_OK) != 0 && (errno == ENOENT || errno == ENOTDIR)) return {};
    return OpenFile(path, O_RDONLY).ReadAll();
}

void DiskFiles::Replace(const std::string& path, std::string_view bytes, bool waits) {
    MakeFolder(fs::path(Checked(path)).parent_path());
    // The draft lies in the same folder because rename() cannot cross file systems. Until the
    // rename the old contents stay in place, so a failed write does not harm them.
    const std::string draft = path + ".new";
    try {
        OpenFile file(draft, O_WRONLY | O_CREAT | O_TRUNC);
        file.Write(bytes);
        // Must come before the rename, or the name could point to contents that have not reached
        // the disk.
        if (waits) file.Sync();
        if (rename(draft.c_str(), path.c_str()) != 0) Fail(path);
    } catch (const GameError&) {
        unlink(draft.c_str());
        throw;
    }
}

void DiskFiles::AppendLine(const std::string& path, std::string_view line) {
    MakeFolder(fs::path(Checked(path)).parent_path());
    OpenFile(path, O_WRONLY | O_CREAT | O_APPEND).Write(std::string(line) + "\n");
}

void DiskFiles::Delete(const std::string& path) {
    // A file that is already gone counts as deleted.
    if (unlink(Checked(path).c_str()) != 0 && errno != ENOENT) Fail(path);
}

bool DiskFiles::FolderExists(const std::string& path) const {
    std::error_code ignored;
    return fs::is_directory(Checked(path), ignored);
}

void DiskFiles::CreateFolder(const std::string& path) {
    MakeFolder(Checked(path));
}

void DiskFiles::SyncFolder(const std::string& path) {
    // Makes names in the folder durable, such as one from a rename; a file's contents need their
    // own Sync.
    OpenFile(Checked(path), O_RDONLY | O_DIRECTORY).Sync();
}

std::vector<std::string> DiskFiles::List(const std::string& folder) const {
    std::error_code ignored;
    std::vector<std::string> paths;
    // A folder that cannot be opened gives an empty list. Subfolders are not entered.
    for (const fs::directory_entry& entry : fs::directory_iterator(Checked(folder), ignored))
        if (entry.is_regular_file(ignored)) paths.push_back(entry.path());
    // The iterator's order is unspecified, so sorting makes the result repeatable.
    std::ranges::sort(paths);
    return paths;
}
