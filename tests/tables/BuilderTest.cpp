/*
 * Builds table files from small JSON sources in a temporary folder and reads them back, then tries
 * the rules that look for broken references between tables. The fixture writes a complete set of
 * sources, and each test changes some and builds again. What a build returns is the number of
 * files it wrote, which shows what was left alone. The reference tests need no folder: they put
 * rows into a copy of the empty set.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "core/settings/Settings.h"
#include "tables/builder/ContentBuilder.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CUIText.h"
#include "tables/store/Buffer.h"
#include "tests/support/EngineTest.h"
#include "tests/support/References.h"
#include "tests/support/TestTables.h"

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

// The fixture hides the builder of the same name, which is therefore written with its namespace.
class ContentBuilder : public EngineTest {
protected:
    ContentBuilder() {
        // mkdtemp fills in the X's inside `folder` itself, so from here on it holds the real path.
        fs::create_directories(mkdtemp(folder.data()) + std::string("/texts"));
        // Every table gets an empty source first; the lines below overwrite three of them and add
        // the Korean texts.
        for (const TBL::Schema& schema : TBL::Schema::All()) WriteRows(std::string(schema.name), "[]");
        WriteRows("Language", R"([{"CountryCode": "EN"}, {"CountryCode": "KO"}])");
        WriteRows("Arms", R"([{"ID": 1, "Name": "Gatepost", "InfoIconSize": 1.1}, {"ID": 2, "Name": "Loaf"}])");
        WriteRows("UIText", R"([{"Idx": "YES", "Text": "Yes"}])");
        WriteRows("texts/UIText.KO", R"([{"Idx": "YES", "Text": "네"}])");
        // Translates single members by table, row key and name. Row 2 is left out on purpose of
        // the test that expects its English name.
        Write("texts/Tables.KO", R"({"Arms": {"1": {"Name": "문기둥"}}})");
    }
    ~ContentBuilder() override { fs::remove_all(folder); }

    void Write(const std::string& name, const std::string& json) {
        // The temporary stream closes at the end of the statement, so the file is complete before
        // a build reads it.
        std::ofstream(folder + "/" + name + ".json") << json;
    }
    void WriteRows(const std::string& name, const std::string& rows) { Write(name, "{\"Rows\":" + rows + "}"); }
    int Build() { return Table::ContentBuilder(folder, folder + "/cdn").Build(); }
    std::string SetFolder(const std::string& language) { return folder + "/cdn/live/bin/" + language; }

    std::string folder = fs::temp_directory_path() / "tables-XXXXXX";
};

TEST_F(ContentBuilder, EachLanguageGetsItsTextsAndEnglishForTheRest) {
    // Two languages with 156 files each: 312 on the first build.
    EXPECT_EQ(Build(), 2 * 156);
    const TBL::Reader english(Table::ReadTableSet(SetFolder("EN")));
    const TBL::Reader korean(Table::ReadTableSet(SetFolder("KO")));
    EXPECT_EQ(english.Arms[1].Name(), "Gatepost");
    EXPECT_EQ(english.UIText["YES"].Text(), "Yes");
    EXPECT_EQ(korean.Arms[1].Name(), "문기둥");
    EXPECT_EQ(korean.Arms[1].InfoIconSize(), 1.1f);
    EXPECT_EQ(korean.Arms[2].Name(), "Loaf");
    EXPECT_EQ(korean.UIText["YES"].Text(), "네");
}

TEST_F(ContentBuilder, OnlyWhatChangedIsWrittenAndGetsANewVersion) {
    Build();
    EXPECT_EQ(Build(), 0);
    // Changes the Korean Arms only: row 2 gains a name and row 1 loses its own. With the English
    // Buff file removed below, two files are due.
    Write("texts/Tables.KO", R"({"Arms": {"2": {"Name": "빵"}}})");
    fs::remove(SetFolder("EN") + "/Buff.1.bin");
    EXPECT_EQ(Build(), 2);
    // A version belongs to a table in one language: English Arms stays at 1 while Korean goes to 2
    // and its old file disappears.
    EXPECT_EQ(Table::ReadTableSet(SetFolder("EN")).At("Arms").version, 1);
    EXPECT_EQ(Table::ReadTableSet(SetFolder("KO")).At("Arms").version, 2);
    EXPECT_FALSE(fs::exists(SetFolder("KO") + "/Arms.1.bin"));

    // The sources are the same, but every file is encrypted with the key, so all must be written
    // again.
    Global::Settings().tableKey = std::string(32, '1');
    EXPECT_EQ(Build(), 2 * 156);
}

TEST_F(ContentBuilder, SaysWhatIsWrongWithASource) {
    // Each pair holds the rows of Arms and a part of the message. The last one fails because the
    // Korean texts still translate row 1, which is gone.
    const std::pair<const char*, const char*> cases[] = {
        {R"([{"ID": 1, "Nmae": "x"}])", "Nmae"},
        {R"([{"ID": 1, "Grade": [2]}])", "Arms.json"},
        {R"([{"ID": 1}, {"ID": 1}])", "key already present in Arms"},
        {R"([{"ID": 2}])", "Arms has no row 1"},
    };
    for (const auto& [rows, message] : cases) {
        WriteRows("Arms", rows);
        EXPECT_THAT([&] { Build(); }, ThrowsMessage<GameError>(HasSubstr(message)));
    }
}

TEST_F(ContentBuilder, TheCommandLineToolsOpenItsFiles) {
    Build();
    // Undoes the layers from the outside in: base64, AES, base64, gzip, base64. The key and the
    // vector are handed to openssl as hex digits.
    const std::string command = Text::Format(
        "cd '{0}' && base64 -d Arms.1.bin | openssl enc -d -aes-128-cbc -K {1} -iv {2} | base64 -d | gunzip | base64 "
        "-d > bare",
        SetFolder("EN"), Global::Settings().tableKey, Global::Settings().tableIv);
    ASSERT_EQ(std::system(command.c_str()), 0);
    EXPECT_EQ(Table::ReadWholeFile(SetFolder("EN") + "/bare"),
              Table::ReadTableSet(SetFolder("EN")).At("Arms").buf->bytes);
}

TEST(References, NameEverythingThatIsMissing) {
    TBL::Version set = TestTables::Empty();
    TestTables::Replace(set, "LevelDesign", R"([{"LevelID": 1, "ID": [5, 0, 6]}])");
    TestTables::Replace(set, "Monster", R"([{"ID": 5}])");
    // Of 5, 0 and 6 the first exists, the rule allows 0, and 6 is reported. Monster 5 has no Ani,
    // which reads as 0, and that rule does not allow 0. Blank lines and text after # are ignored.
    EXPECT_THAT(
        Table::FindBrokenReferences(set, "LevelDesign.ID -> Monster 0 # gaps\n\nMonster.Ani -> Ani\nMonster has 5 7"),
        ElementsAre("LevelDesign.ID of row 1: Monster lacks 6", "Monster.Ani of row 5: Ani lacks 0",
                    "Monster lacks 7"));
    // An unknown column, an unknown table, a wrong arrow and a condition without values: a bad
    // rule must throw, not pass as nothing found.
    for (const char* rule :
         {"Monster.Nothing -> Ani", "Nothing has 1", "Monster.Ani => Ani", "Monster.Ani -> Ani if ID"})
        EXPECT_THROW(Table::FindBrokenReferences(set, rule), GameError) << rule;
}

TEST(References, FollowTheKindOfTheRowOrOfTheElement) {
    TBL::Version set = TestTables::Empty();
    TestTables::Replace(set, "ArmsBox", R"([{"EventID": 1, "EventType": 13, "ClassType": [7, 8]},
        {"EventID": 2, "EventType": 4, "ClassType": [9]}, {"EventID": 3, "EventType": 13}])");
    TestTables::Replace(set, "CapsuleKingdomReward",
                        R"([{"Index": 1, "RewardDataType": [2, 13], "RewardDataValue": [5, 6]}])");
    // Only the first element counts, so 8 is not reported. Row 2 has kind 4 and is passed over;
    // row 3 has no elements, and its missing first one counts as 0.
    EXPECT_THAT(
        Table::FindBrokenReferences(set, "ArmsBox.ClassType[0] -> Arms if EventType 12 13"),
        ElementsAre("ArmsBox.ClassType[0] of row 1: Arms lacks 7", "ArmsBox.ClassType[0] of row 3: Arms lacks 0"));
    // Here the kind is a list too and pairs up by position: 2 goes with 5 and 13 with 6, so only 6
    // is looked up.
    EXPECT_THAT(Table::FindBrokenReferences(set, "CapsuleKingdomReward.RewardDataValue -> Arms 0 if RewardDataType 13"),
                ElementsAre("CapsuleKingdomReward.RewardDataValue of row 1: Arms lacks 6"));
}

}  // namespace
