#pragma once
#include "engine/system/Files.h"

// Files on the disk, below a folder that is made when it is missing.
class DiskFiles : public Files {
public:
    explicit DiskFiles(const std::string& persistentPath);

    // Where the desktop keeps a program's data: $XDG_DATA_HOME/name, or ~/.local/share/name.
    static std::string UserDataFolder(std::string_view name);

    bool Exists(const std::string& path) const override;
    std::optional<std::string> Read(const std::string& path) const override;
    void Write(const std::string& path, std::string_view bytes) override { Replace(path, bytes, true); }
    void WriteCopy(const std::string& path, std::string_view bytes) override { Replace(path, bytes, false); }
    void AppendLine(const std::string& path, std::string_view line) override;
    void Delete(const std::string& path) override;
    bool FolderExists(const std::string& path) const override;
    void CreateFolder(const std::string& path) override;
    void SyncFolder(const std::string& path) override;
    std::vector<std::string> List(const std::string& folder) const override;

private:
    void Replace(const std::string& path, std::string_view bytes, bool waits);
};
