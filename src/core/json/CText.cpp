/*
 * Converts between an int and its stored text; a missing value throws NullError, while zero is
 * stored as a digit.
 */
#include "core/json/CText.h"

#include "core/codec/Base64.h"
#include "engine/base/Numbers.h"

namespace Core {

FIELDS_OF(CText, value);

void CText::SetValue(int number) {
    value = Base64::Encode(std::to_string(number));
}

int CText::ToInt() const {
    if (!value) throw NullError("CText has no value");
    return ParseInt(Base64::Decode(*value));
}

}  // namespace Core
