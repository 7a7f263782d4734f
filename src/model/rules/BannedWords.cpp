/*
 * Searches typed text for the words of the ban table and for signs not allowed in names. Text and
 * words are both put in capitals before they are compared, so letter case does not matter. Masking
 * works by position, which needs the capital form to have as many code points as the text.
 */
#include "model/rules/BannedWords.h"

#include <clocale>
#include <cwctype>

#include "engine/base/Text.h"
#include "tables/Tables.h"
#include "tables/rows/CBanKeyword.h"

namespace Util {
namespace {

// Used as a set of single signs, so their order and the opening bracket have no meaning of their
// own.
constexpr std::u32string_view SPECIAL = U"[~/!#$%^&*()=+|\\:;?\"<>'@";
constexpr std::u32string_view WHITE_SPACE =
    U" \t\n\v\f\r\x85\u00A0\u1680\u2000\u2001\u2002\u2003\u2004\u2005\u2006\u2007\u2008\u2009\u200A\u2028\u2029\u202F"
    U"\u205F\u3000";

// Capital letters of every script that has them, whatever the machine's language.
std::string Upper(std::string_view text) {
    // Made once and kept for the life of the program. Where the system lacks this locale,
    // Text::Upper does the work.
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    if (!unicode) return Text::Upper(text);
    std::u32string signs = Text::ToCodePoints(text);
    // Each sign is replaced by exactly one other, which keeps positions equal for
    // CheckProhibitTextChange.
    for (char32_t& sign : signs) sign = towupper_l(sign, unicode);
    return Text::FromCodePoints(signs);
}

// The banned words in a text, in the table's order.
std::vector<std::string> BannedWordsIn(std::string_view text) {
    const std::string upper = Upper(text);
    std::vector<std::string> found;
    // Empty names are skipped, as an empty word would be found in every text.
    for (const auto row : Table::Reader().BanKeyword.Values())
        if (const std::string word = row.Name(); !word.empty() && Text::Contains(upper, Upper(word)))
            found.push_back(word);
    return found;
}

}  // namespace

bool CheckProhibitText(std::string_view text) {
    return !BannedWordsIn(text).empty();
}

std::string GetCheckProhibitText(std::string_view text) {
    const std::vector<std::string> found = BannedWordsIn(text);
    return found.empty() ? "" : found.front();
}

// Masks the words in the capital form, then copies only the stars back, so the rest keeps its
// case. With BAD banned, "a Bad day" becomes "A *** DAY" and then "a *** day". Stars are counted
// in code points, not bytes, so a letter of two bytes gets one star.
std::string CheckProhibitTextChange(std::string_view text) {
    std::string upper = Upper(text);
    for (const std::string& word : BannedWordsIn(text))
        upper = Text::Replace(upper, Upper(word), std::string(Text::ToCodePoints(word).size(), '*'));
    std::u32string masked = Text::ToCodePoints(text);
    const std::u32string stars = Text::ToCodePoints(upper);
    for (size_t i = 0; i < masked.size(); ++i)
        if (stars[i] == U'*') masked[i] = U'*';
    return Text::FromCodePoints(masked);
}

bool CheckSpecialText(std::string_view text) {
    const std::u32string signs = Text::ToCodePoints(text);
    return signs.find_first_of(SPECIAL) != signs.npos || signs.find_first_of(WHITE_SPACE) != signs.npos;
}

}  // namespace Util
