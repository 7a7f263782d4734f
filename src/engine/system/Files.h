#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"
#include "engine/system/Replaceable.h"

// The device would not read or write a file: its disk may be full.
class FileError : public GameError {
public:
    using GameError::GameError;
};

// The files that outlive a run. Paths are whole and start with PersistentPath(); one that leads anywhere else is
// refused. Failures throw GameError. Until main() puts DiskFiles in place, files live in memory.
class Files : public Replaceable<Files> {
public:
    static std::shared_ptr<Files> MakeDefault();

    // Letters, digits and "_" only: the test for a name from outside that becomes part of a path.
    static bool IsPlainName(std::string_view name);

    // The persistent folder, without a separator at its end.
    const std::string& PersistentPath() const { return root; }
    std::string PathOf(std::string_view relative) const { return root + "/" + std::string(relative); }

    virtual bool Exists(const std::string& path) const = 0;
    virtual std::optional<std::string> Read(const std::string& path) const = 0;  // none when there is no such file
    // All or nothing: a crash leaves the old file. Makes missing folders, as AppendLine does.
    virtual void Write(const std::string& path, std::string_view bytes) = 0;
    // The same for what can be had again: it doesn't wait for the disk, so a loss of power may take the file.
    virtual void WriteCopy(const std::string& path, std::string_view bytes) { Write(path, bytes); }
    virtual void AppendLine(const std::string& path, std::string_view line) = 0;
    virtual void Delete(const std::string& path) = 0;  // a missing file is no failure

    virtual bool FolderExists(const std::string& path) const = 0;
    virtual void CreateFolder(const std::string& path) = 0;
    // What was written in the folder until now outlives a loss of power.
    virtual void SyncFolder(const std::string&) {}
    virtual std::vector<std::string> List(const std::string& folder) const = 0;  // its own files, whole paths, sorted

protected:
    explicit Files(std::string root) : root(std::move(root)) {}

    // Returns `path` when it lies in the persistent folder, or beside it under a name that starts with the folder's.
    const std::string& Checked(const std::string& path) const;

private:
    std::string root;
};
