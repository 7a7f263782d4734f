#pragma once
#include <optional>
#include <string>

#include "core/json/Record.h"

namespace Core {

// An int held as the Base64 text of its digits, as the account carries a unit's level and grade.
struct CText {
    CText() = default;
    explicit CText(int number) { SetValue(number); }

    void SetValue(int number);
    int ToInt() const;  // throws when there is no value, or it is not a number

    std::optional<std::string> value;
    HAS_FIELDS;
};

}  // namespace Core

using Core::CText;
