/*
 * Checks the filters for what players type: banned words are found and masked, special signs in
 * names are reported, and text for a mail link is escaped. Only the banned words need a loaded
 * table.
 */
#include "model/rules/BannedWords.h"

#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"
#include "ui/helpers/Inquiry.h"

using BannedWords = EngineTest;

TEST_F(BannedWords, AreFoundAndMaskedInAnyCase) {
    // "abc" stands before "abcd" and is what "abcd" reports, leaving the d unmasked. Stars count
    // letters, not bytes, so 바보 gets two.
    TestTables::UseOnly({{"BanKeyword", R"([{"Name": "abc"}, {"Name": "abcd"}, {"Name": "바보"}, {"Name": "ärg"}])"}});
    const struct {
        const char *text, *found, *masked;
    } CASES[] = {{"xxabcxxabc", "abc", "xx***xx***"}, {"xxABCxx", "abc", "xx***xx"}, {"abcd", "abc", "***d"},
                 {"너 바보야", "바보", "너 **야"},    {"ÄRGER", "ärg", "***ER"},     {"ab c", "", "ab c"}};
    for (const auto& [text, found, masked] : CASES) {
        EXPECT_EQ(Util::CheckProhibitText(text), *found != 0) << text;
        EXPECT_EQ(Util::GetCheckProhibitText(text), found);
        EXPECT_EQ(Util::CheckProhibitTextChange(text), masked);
    }
}

TEST_F(BannedWords, NamesHoldNoBlanksOrSpecialSigns) {
    for (const char* name : {"a b", "a#", "[a", "a\\b", "a@b", "가\u3000나"})
        EXPECT_TRUE(Util::CheckSpecialText(name)) << name;
    for (const char* name : {"a_b-c.d", "a],b", "등불", ""}) EXPECT_FALSE(Util::CheckSpecialText(name)) << name;
}

TEST(Inquiry, NothingInAMailCanBreakOutOfItsLink) {
    EXPECT_EQ(Util::EscapeURL("a b&c=+\né"), "a%20b%26c%3D%2B%0A%C3%A9");
}
