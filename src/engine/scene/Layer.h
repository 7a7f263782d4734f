#pragma once

#include <cstdint>
#include <string_view>

// Says which cameras draw a node and offer it touches. A name gets its number, 0 to 31, at its first use.
class Layer {
public:
    // "World".
    Layer() = default;
    static Layer Named(std::string_view name);

    int Number() const { return number; }
    uint32_t Bit() const { return 1u << number; }
    bool operator==(const Layer&) const = default;

private:
    uint8_t number = 0;
};
