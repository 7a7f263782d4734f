/*
 * Throws the errors for arguments that are missing or of the wrong type, with the index and count
 * or both type names.
 */
#include "engine/base/Args.h"

#include "engine/base/Text.h"

void Arg::ThrowWrongType(const std::type_info& wanted) const {
    throw GameError(Text::Format("an argument is {0}, not {1}", Text::TypeName(value.type()), Text::TypeName(wanted)));
}

const Arg& Args::operator[](size_t index) const {
    if (index >= list.size()) throw GameError(Text::Format("argument {0} of {1} is missing", index, list.size()));
    return list[index];
}
