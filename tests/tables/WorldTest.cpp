// The game's own design data is whole.
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/content/Resources.h"
#include "tables/rows/CLanguage.h"
#include "tables/rows/CUIText.h"
#include "tables/store/Buffer.h"
#include "tests/support/EngineTest.h"
#include "tests/support/References.h"
#include "tests/support/TestTables.h"

namespace {

namespace fs = std::filesystem;

using World = EngineTest;

// What stands between each `before` and the next `after`.
std::set<std::string> Between(const std::string& text, std::string_view before, char after) {
    std::set<std::string> found;
    for (size_t at = text.find(before); at != text.npos; at = text.find(before, at)) {
        at += before.size();
        // If the closing sign is missing, find gives npos and the rest of the text is taken. "{0}
        // rang {1}" with braces gives "0" and "1"; repeats fold into one, as the result is a set.
        found.insert(text.substr(at, text.find(after, at) - at));
    }
    return found;
}

TEST_F(World, EveryReferenceLeadsToARow) {
    const TBL::Version set = Table::ReadBuiltTableSet();
    std::string rules;
    for (const auto& file : fs::directory_iterator(Resources::Root() + "/tables/design"))
        if (file.path().filename().string().starts_with("refs-")) rules += Table::ReadWholeFile(file.path()) + "\n";
    // Without this a renamed folder or an empty rule file would let the test pass with nothing
    // checked.
    ASSERT_THAT(rules, testing::HasSubstr("->"));
    for (const std::string& fault : Table::FindBrokenReferences(set, rules)) ADD_FAILURE() << fault;
}

// The stages and levels must run from 1 to their constants without a gap. ASSERT stops at the
// first missing one, so a short table does not report each number after it.
TEST_F(World, TheSeriesReachTheirLimits) {
    TestTables::UseWorld();
    for (int stage = 1; stage <= Table::ConstInt("Stage_Max"); ++stage)
        ASSERT_TRUE(Table::Reader().StageData_1.Contains(stage)) << stage;
    for (int level = 1; level <= Table::ConstInt("CHAR_MAX_LEVEL"); ++level)
        ASSERT_TRUE(Table::Reader().QuestRef.Contains(level)) << level;
    EXPECT_TRUE(Table::GenData().StillImage.Contains(Table::ConstInt("Init_StillImage_ID")));
    EXPECT_TRUE(Table::Reader().Character.Contains(Table::ConstInt("Init_Character_ID")));
    EXPECT_TRUE(Table::Reader().Effects.Contains(Table::ConstInt("RAGEMODE_EFFECT")));
}

TEST_F(World, EveryLanguageLoadsWithTheSameKeysAndPlaceholders) {
    // English gets a reader of its own because Use replaces the shared set with each language in
    // turn.
    const TBL::Reader english(Table::ReadBuiltTableSet());
    for (auto [code, language] : english.Language) {
        Table::Manager::Inst().Use(Table::ReadBuiltTableSet(code));
        // This has to be an ASSERT: the loop below looks up each key in English, and an unknown
        // key would throw there. The order of the keys must agree as well.
        ASSERT_EQ(Table::Reader().UIText.Keys(), english.UIText.Keys()) << code;
        for (auto [key, row] : Table::Reader().UIText) {
            EXPECT_NE(row.Text(), "") << code << " " << key;
            EXPECT_FALSE(key.starts_with("MSG_")) << key << " belongs to the previews: samples/texts.tsv";
            // Sets are compared, so a translation may move {0} behind {1} or repeat it, but may
            // not lose one or add its own.
            EXPECT_EQ(Between(row.Text(), "{", '}'), Between(english.UIText[key].Text(), "{", '}'))
                << code << " " << key;
        }
    }
}

TEST_F(World, EveryKeyThatATemplateOrTheCodeSpellsOutHasAText) {
    TestTables::UseWorld();
    int checked = 0;
    // Walks a folder with all its subfolders and takes what follows each opening up to the next
    // quote. The .tsv files are passed over.
    const auto check = [&](const std::string& folder, std::initializer_list<const char*> openings) {
        for (const auto& file : fs::recursive_directory_iterator(folder)) {
            if (!file.is_regular_file() || file.path().extension() == ".tsv") continue;
            const std::string text = Table::ReadWholeFile(file.path());
            for (const char* opening : openings)
                for (const std::string& key : Between(text, opening, '"')) {
                    if (!key.starts_with("UI_") || key.ends_with("_")) continue;  // no key, or only the start of one
                    EXPECT_TRUE(Table::Reader().UIText.Contains(key)) << key << " in " << file.path();
                    ++checked;
                }
        }
    };
    check(Resources::Root() + "/templates", {"text=\"", "hint=\""});
    check(Resources::Root() + "/../src", {"UIText(\""});
    // A bare quote as the opening also yields the stretches between two strings; the test for UI_
    // throws those out.
    check(Resources::Root() + "/../practice/outside", {"\""});
    // If the openings no longer matched anything, the loops would pass without having looked at a
    // single key.
    EXPECT_GT(checked, 0);
}

// Also shows that the generated column lists keep the slots and types of the schema files.
TEST_F(World, TheBuilderAgreesWithFlatc) {
    const TBL::Version set = Table::ReadBuiltTableSet();
    ASSERT_EQ(set.Size(), 156u);
    // Comparing inside EXPECT_TRUE makes a failure print the table's name and not two binary
    // files.
    for (const auto& [name, item] : set)
        EXPECT_TRUE(item.buf->bytes == Table::ReadWholeFile(Table::BuiltContentRoot() + "/../flatc/" + name + ".bin"))
            << name;
}

}  // namespace
