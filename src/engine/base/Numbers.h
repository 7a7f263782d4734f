#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string_view>

#include "engine/base/Error.h"

// Cuts off the fraction; what does not fit saturates, and NaN is 0.
template <std::integral Integer>
Integer Saturate(double value) {
    using Limits = std::numeric_limits<Integer>;
    if (std::isnan(value)) return 0;
    if (value >= static_cast<double>(Limits::max())) return Limits::max();
    if (value <= static_cast<double>(Limits::min())) return Limits::min();
    return static_cast<Integer>(value);
}
inline int ToInt(double value) {
    return Saturate<int>(value);
}
inline int64_t ToInt64(double value) {
    return Saturate<int64_t>(value);
}

// To the nearest, halves to even.
inline int RoundToInt(double value) {
    return ToInt(std::nearbyint(value));
}
inline int FloorToInt(double value) {
    return ToInt(std::floor(value));
}
inline int CeilToInt(double value) {
    return ToInt(std::ceil(value));
}

// Integer division that throws on a zero divisor instead of ending the process.
template <std::integral A, std::integral B>
auto Divide(A dividend, B divisor) {
    if (divisor == 0) throw GameError("Attempted to divide by zero.");
    return std::is_signed_v<B> && divisor == static_cast<B>(-1) ? dividend * divisor : dividend / divisor;
}

// Unlike std::clamp, harmless when the bounds cross (the lower one wins) and for NaN (gives the lower one).
template <class T>
T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high) {
    return !(value >= low) ? low : value > high ? high : value;
}
inline float Clamp01(float value) {
    return Clamp(value, 0, 1);
}

// t is not clamped.
template <class T>
T Lerp(const T& from, const T& to, float t) {
    return from + (to - from) * t;
}

// The whole text, blanks around it aside, must be the number. The Parse forms throw where the Try forms give none.
std::optional<int> TryParseInt(std::string_view text);
std::optional<int64_t> TryParseInt64(std::string_view text);
std::optional<double> TryParseDouble(std::string_view text);
int ParseInt(std::string_view text);
int64_t ParseInt64(std::string_view text);
double ParseDouble(std::string_view text);
inline float ParseFloat(std::string_view text) {
    return static_cast<float>(ParseDouble(text));
}
