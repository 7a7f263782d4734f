#pragma once

#include <stdexcept>
#include <string>

namespace Practice {

// Ends a handler: its text is the result that the client gets, and the account is as it was before.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Results that many handlers give. Screens show a result as a text key, so prefer those that have a text.
inline constexpr char NOT_ENOUGH[] = "__not_enough_item_count";
inline constexpr char NOT_OWNED[] = "__not_owned";
inline constexpr char INVALID[] = "__invalid_request";  // for what no screen offers, unless its account is out of date

inline void Require(bool condition, const char* result = INVALID) {
    if (!condition) throw Refusal(result);
}

}  // namespace Practice
