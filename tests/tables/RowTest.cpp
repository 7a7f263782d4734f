/*
 * Checks how rows, maps and constants read the compiled tables, and that a damaged buffer is
 * turned away before it is read. Most tests write their rows as JSON, let UseOnly compile and load
 * them, and read them back through the typed Reader. The last two work below that on TBL::Buffer
 * itself, with RowText turning what was read into text again.
 */
#include <gmock/gmock.h>

#include <random>

#include "tables/builder/Cells.h"
#include "tables/builder/TableCompiler.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCONST.h"
#include "tables/rows/CPlanet.h"
#include "tables/rows/CQuestRef.h"
#include "tables/rows/CSkillLvUp.h"
#include "tables/rows/CStageBG.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

namespace {

using Table::Reader;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using TestTables::UseOnly;

using Rows = EngineTest;

TEST_F(Rows, ReadEveryKindOfColumn) {
    UseOnly({{"SkillLvUp", R"([{"Level": 3, "Cost": [5, 9007199254740993], "TransSeal": -2}])"},
             {"QuestRef", R"([{"Lvl": 1, "QuestCost": "열", "CoolTime": 0.1}])"},
             {"StageBG", R"([{"MapID": 1, "KeyName": ["dawn", "dusk"], "KeyTime": [25]}])"}});
    const auto step = Reader().SkillLvUp[3];
    // The second cost is 2 to the power of 53 plus 1, which a double cannot hold, so it survives
    // only if it stays a 64-bit integer all the way.
    EXPECT_THAT(step.Cost(), ElementsAre(5, 9007199254740993));
    EXPECT_EQ(step.TransSeal(), -2);
    EXPECT_EQ(Reader().QuestRef[1].QuestCost(), "열");
    EXPECT_EQ(Reader().QuestRef[1].CoolTime(), 0.1);
    EXPECT_EQ(Reader().StageBG[1].KeyName(1), "dusk");
    EXPECT_EQ(Table::RowText(*TBL::Schema::Find("SkillLvUp"), step),
              R"({"Level": 3, "Cost": [5, 9007199254740993], "TransSeal": -2})");

    // The list has two entries, so 2 is the first index past it. 1 << 30 times the 8 bytes of a
    // cost wraps to 0 in 32 bits and would pass for the first entry in a careless range check.
    for (int outside : {-1, 2, 1 << 30}) {
        EXPECT_EQ(step.Cost(outside), 0);
        EXPECT_EQ(Reader().StageBG[1].KeyName(outside), "");
    }
}

TEST_F(Rows, AbsentColumnsReadAsNothingAndTheEmptyRowThrows) {
    // The first row has no Index and is found under 0. Its Name is absent, while the second row
    // has one that is empty, and HasName tells the two apart.
    UseOnly({{"Planet", R"([{}, {"Index": 1, "Name": ""}])"}});
    const auto bare = Reader().Planet[0];
    EXPECT_FALSE(bare.HasName());
    EXPECT_TRUE(Reader().Planet[1].HasName());
    EXPECT_EQ(bare.RequiredFuel(), 0);
    EXPECT_EQ(bare.BanDealerIDLength(), 0);
    EXPECT_EQ(bare.BanDealerID(0), 0);

    EXPECT_FALSE(Reader().Planet.Find(2));
    // Find itself does not throw for an unknown key; reading a column of the empty row does.
    EXPECT_THROW(Reader().Planet.Find(2).Index(), NullError);
}

TEST_F(Rows, MapsKeepFileOrderAndThrowForUnknownKeys) {
    // This must come before UseOnly, as long as no set is loaded.
    EXPECT_THROW(Reader(), NullError);
    UseOnly(
        {{"Arms", R"([{"ID": 7}, {"ID": -3}, {"ID": 5, "Grade": 2}])"},
         {"CONST", R"([{"Const": "Stage_Max", "Value": 99.9}, {"Const": "Bare"}, {"Const": "Huge", "Value": 1e30}])"}});
    EXPECT_THAT(Reader().Arms.Keys(), ElementsAre(7, -3, 5));
    EXPECT_EQ(Reader().Arms.ValueAt(2).Grade(), 2);
    EXPECT_THROW(Reader().Arms.ValueAt(3), GameError);
    EXPECT_THAT([] { Reader().Arms[0]; }, ThrowsMessage<GameError>(HasSubstr("Arms: 0")));
    EXPECT_FALSE(Reader().Monster.Contains(0));

    // Fractions are cut off, not rounded, and 1e30 is held to the largest int.
    EXPECT_EQ(Table::ConstInt("Stage_Max"), 99);
    EXPECT_EQ(Table::ConstInt("Huge"), std::numeric_limits<int>::max());
    // The fallback stands in only for a missing constant. Bare exists without a value and so reads
    // as 0, and names are matched by case.
    EXPECT_EQ(Table::ConstOr("Bare", 3), 0);
    EXPECT_EQ(Table::ConstOr("STAGE_MAX", 3), 3);
    EXPECT_THROW(Table::Const("STAGE_MAX"), GameError);
}

TEST_F(Rows, BadKeysRefuseTheSet) {
    EXPECT_THROW(UseOnly({{"Arms", R"([{"ID": 7}, {"ID": 7}])"}}), GameError);
    EXPECT_THROW(UseOnly({{"CONST", R"([{"Const": "A"}, {"Const": "A"}])"}}), GameError);
    // A missing text key refuses the set, whereas a missing number key reads as 0.
    EXPECT_THROW(UseOnly({{"CONST", R"([{"Value": 1}])"}}), GameError);
    EXPECT_FALSE(Table::Loaded());
}

TEST_F(Rows, FilesWithFewerOrMoreColumnsStillRead) {
    const TBL::Schema& schema = *TBL::Schema::Find("Planet");
    // Only Index and Name are left, which makes this schema stand for a client or a file with
    // fewer columns.
    const TBL::Schema older{schema.name, schema.columns.first(2)};
    const TBL::Buffer oldFile(schema, Table::CompileTable(older, R"({"Rows": [{"Index": 4, "Name": "Moon"}]})"));
    EXPECT_EQ(Table::RowText(schema, oldFile.Rows(0)), R"({"Index": 4, "Name": "Moon"})");

    const TBL::Buffer newFile(older, Table::CompileTable(schema, R"({"Rows": [{"Index": 4, "BanDealerID": [1]}]})"));
    EXPECT_EQ(Table::RowText(older, newFile.Rows(0)), R"({"Index": 4})");
}

// The address checker is the judge of those that pass.
TEST_F(Rows, ADamagedBufferIsRefusedOrSafeToRead) {
    const TBL::Schema& schema = *TBL::Schema::Find("StageBG");
    const std::string sound = Table::CompileTable(schema, R"({"Rows": [
        {"MapID": 1, "MapPrefab": "Vale", "KeyName": ["dawn", "dusk"], "KeyTime": [1, 2]}, {"MapID": 2}]})");
    const auto accepted = [&](std::string bytes) {
        try {
            const TBL::Buffer buffer(schema, std::move(bytes));
            // Turning each row into text reads its columns, so a bad offset that the buffer let
            // through is really followed here.
            for (int j = 0; j < buffer.RowsLength(); ++j) Table::RowText(schema, buffer.Rows(j));
            return true;
        } catch (const GameError& error) {
            // Refusal must come as this one error; another exception type would escape and fail
            // the test.
            EXPECT_THAT(error.what(), HasSubstr("damaged"));
            return false;
        }
    };

    ASSERT_TRUE(accepted(sound));
    // The last bytes may be mere padding, so only cuts of four bytes or more have to be refused.
    constexpr size_t PADDING = 4;
    for (size_t size = 0; size + PADDING <= sound.size(); ++size) EXPECT_FALSE(accepted(sound.substr(0, size))) << size;

    std::mt19937 random(1);
    int refused = 0;
    for (int round = 0; round < 3000; ++round) {
        std::string bytes = sound;
        // Flips one to three single bits. The seed is fixed, so a failing round comes back in the
        // next run.
        for (int flip = 0; flip <= round % 3; ++flip) bytes[random() % bytes.size()] ^= 1 << random() % 8;
        refused += !accepted(bytes);
    }
    // Without this floor a check that let every change pass could go unnoticed.
    EXPECT_GT(refused, 1000);
}

}  // namespace
