#pragma once
#include <string>

namespace Core {

// Some writers put a mark before UTF-8 text; it is no part of the text.
inline std::string WithoutByteOrderMark(std::string text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

}  // namespace Core
