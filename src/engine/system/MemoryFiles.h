#pragma once
#include <map>
#include <set>

#include "engine/system/Files.h"

// Files in memory. A test that restarts the engine keeps Files::Shared() and hands it to the next one's Files::Use.
class MemoryFiles : public Files {
public:
    explicit MemoryFiles(std::string persistentPath = "/data/files") : Files(std::move(persistentPath)) {}

    bool Exists(const std::string& path) const override;
    std::optional<std::string> Read(const std::string& path) const override;
    void Write(const std::string& path, std::string_view bytes) override;
    void AppendLine(const std::string& path, std::string_view line) override;
    void Delete(const std::string& path) override;
    bool FolderExists(const std::string& path) const override;
    void CreateFolder(const std::string& path) override;
    std::vector<std::string> List(const std::string& folder) const override;

    std::map<std::string, std::string> files;
    std::set<std::string> broken;  // reading, writing or deleting one of these paths fails

private:
    const std::string& Usable(const std::string& path) const;

    std::set<std::string> folders;
};
