#pragma once
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

// An empty folder of the test's own, gone with all that is in it when the test ends.
struct ScratchFolder {
    ScratchFolder() {
        if (!mkdtemp(path.data())) throw std::runtime_error("no scratch folder");
    }
    ScratchFolder(const ScratchFolder&) = delete;
    ~ScratchFolder() { std::filesystem::remove_all(path); }

    std::string path = std::filesystem::temp_directory_path() / "lanternfolk-XXXXXX";
};
