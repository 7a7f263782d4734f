#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "core/numbers/BigInteger.h"
#include "engine/base/NamedEnum.h"
#include "engine/base/Ref.h"

namespace App::Unit {
class GameUnit;
}

// One line for each thing that happens in a battle: the frame, a kind, and words.
//     BattleLog::Write("hit", attacker, *this, damage, "critical");   ->   "412 hit P1001 E10003.2 57 critical"
// A unit is the first letter of its side, its id, and which of that id it is. While the log is off, Write costs a test.
namespace BattleLog {

// Begins an empty log; with `echo` each line goes to the standard output too.
void Start(bool echo = false);
void Stop();
bool IsOn();

const std::vector<std::string>& Lines();

// The lines of that kind that hold all these words.
int Count(std::string_view kind, std::initializer_list<std::string_view> words = {});

std::string Word(const App::Unit::GameUnit& unit);
std::string Word(const BigInteger& number);
std::string Word(double number);
inline std::string Word(std::string_view text) {
    return std::string(text);
}

template <class T>
std::string WordOf(const T& value) {
    if constexpr (NamedEnum<T>)
        return std::string(EnumName(value));
    else if constexpr (std::integral<T> || std::is_enum_v<T>)
        return std::to_string(static_cast<int64_t>(value));
    else if constexpr (std::floating_point<T>)
        return Word(static_cast<double>(value));
    else if constexpr (std::convertible_to<T, std::string_view>)
        return Word(std::string_view(value));
    else if constexpr (requires { !value, *value; })
        return value ? WordOf(*value) : "-";
    else
        return Word(value);
}

void Append(std::string_view kind, std::initializer_list<std::string> words);

// Words may be units (also by pointer, Ref or Lease), numbers, enumerators and texts.
template <class... Words>
void Write(std::string_view kind, const Words&... words) {
    if (IsOn()) Append(kind, {WordOf(words)...});
}

}  // namespace BattleLog
