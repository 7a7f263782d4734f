#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

// What the command line asks for.
struct Options {
    static const char* const USAGE;

    // Throws GameError on what it does not know.
    static Options Parse(std::span<char* const> arguments);

    bool help = false;
    bool headless = false;
    bool workshop = false;
    std::string script, shots = "shots", sound, data, settings, scene, templatePath;
    std::vector<std::string> outside;  // lines for the stand-ins
    int width = 0, height = 0;
    std::optional<uint64_t> seed;
};
