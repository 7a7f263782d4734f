#pragma once

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Resources.h"
#include "tests/support/EngineTest.h"

// A test with a content folder of its own.
class OwnContentTest : public EngineTest {
protected:
    ~OwnContentTest() override { std::filesystem::remove_all(root); }

    // Call it once, before anything is loaded.
    void UseFiles(const std::map<std::string, std::string>& files) {
        for (auto& [name, text] : files) {
            std::filesystem::create_directories((root / name).parent_path());
            std::ofstream(root / name) << text;
        }
        std::filesystem::copy(Resources::Root() + "/look.xml", root);
        std::filesystem::copy(Resources::Root() + "/names", root / "names");
        Resources::SetRoot(root);
    }

    std::filesystem::path root = testing::TempDir() + "motion-" + std::to_string(getpid());
};

// The lines of a file beside the motion tests, each cut at its colon.
inline std::vector<std::pair<std::string, std::string>> Samples(const std::string& name) {
    std::vector<std::pair<std::string, std::string>> samples;
    std::ifstream file(Resources::Root() + "/../tests/engine/motion/" + name);
    for (std::string what, values; std::getline(file, what, ':') && std::getline(file, values);) {
        std::erase(values, ';');
        samples.emplace_back(what, values);
    }
    EXPECT_FALSE(samples.empty());
    return samples;
}
