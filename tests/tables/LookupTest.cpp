/*
 * Checks the lookups that are built from the raw tables when a set is loaded. UseOnly loads a set
 * in which just the named tables have the given rows; GenData then hands out the lookups, and Id
 * and Ids reduce the rows found to their numbers for comparison. The tests settle which row wins
 * when keys repeat, what order keys come in, and whether an unknown key throws, gives null or
 * gives an empty row. Some lookups also read the player's level at each call, which the fixture's
 * recorded player supplies.
 */
#include <gmock/gmock.h>

#include "core/settings/Settings.h"
#include "tables/Sounds.h"
#include "tables/lookups/AccountIconMap.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/lookups/AttendEventMap.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CDailyQuestBoard.h"
#include "tables/rows/CEffects.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CIAP.h"
#include "tables/rows/CMapReward.h"
#include "tables/rows/CMapReward2.h"
#include "tables/rows/CMineLevelData.h"
#include "tests/support/EngineTest.h"
#include "tests/support/RecordedPlayer.h"
#include "tests/support/TestTables.h"

namespace {

using Table::GenData;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using TestTables::UseOnly;
using namespace Table::Ganerate;

// Reads the first column as an int whatever the table, so it suits only tables that begin with a
// whole number, as those compared here do.
int Id(TBL::Row row) {
    return row.Read<int>(0);
}

std::vector<int> Ids(const auto& rows) {
    std::vector<int> ids;
    for (TBL::Row row : rows) ids.push_back(Id(row));
    return ids;
}

class Lookups : public EngineTest {
protected:
    // Lookups that depend on the level ask this player, so setting partyLv changes their answers
    // without loading the set again.
    RecordedPlayer& player = Core::Player::Use<RecordedPlayer>();
};

TEST_F(Lookups, GroupsAndIndexesFollowTableOrder) {
    UseOnly(
        {{"Active", R"([{"ID": 1, "CharIdx": 9}, {"ID": 2, "CharIdx": 4}, {"ID": 3, "CharIdx": 9}])"},
         {"Effects", R"([{"Idx": 1, "Skill": 5, "Name": "hit"}, {"Idx": 2, "Skill": 6}, {"Idx": 3, "Name": "hit"},
                             {"Idx": 4, "Skill": 5, "Name": "hit"}])"},
         {"Character", R"([{"ID": 1001, "UnitType": 1}, {"ID": 9990, "UnitType": 98}, {"ID": 9992, "UnitType": 98}])"},
         {"MineLevelData", R"([{"Idx": 1}, {"Idx": 2, "LevelID": 1}])"},
         {"CapsuleAttend", R"([{"Index": 1, "RewardGroup": 3, "RewardDay": 5}])"},
         {"DailyQuestBoard", R"([{"Index": 1, "QuestList": [12, 3, 7]}, {"Index": 2, "QuestList": [7, 12, 3]}])"}});
    // Keys stand in the order of their first row: 9 comes before 4, and the third row joins the
    // group of 9.
    EXPECT_THAT(GenData().Active.Keys(), ElementsAre(9, 4));
    EXPECT_THAT(Ids(GenData().Active[9]), ElementsAre(1, 3));
    EXPECT_THROW(GenData().Active[5], GameError);
    // The key is the skill, a dot and the name, so row 2 without a name gives "6.". Row 3 has no
    // skill and gets no key.
    EXPECT_THAT(GenData().Effect.Keys(), ElementsAre("5.hit", "6."));
    // Rows 1 and 4 share "5.hit": the later row replaces the value, while the key keeps its first
    // place.
    EXPECT_EQ(Id(GenData().Effect[SkillEventKey(5, "hit")]), 4);
    // Here the first row of a type wins, so 9990 stands for type 98 and 9992 is dropped.
    EXPECT_THAT(GenData().CharType.Values(), ElementsAre(1001, 9990));
    EXPECT_THAT(GenData().MineLevel.Keys(), ElementsAre(1));
    EXPECT_THAT(Ids(*GenData().AttendEvent.GetList(3, 5)), ElementsAre(1));
    // The group comes first and the day second; a pair without rows gives null and does not throw.
    EXPECT_EQ(GenData().AttendEvent.GetList(5, 3), nullptr);
    // The quests are sorted as numbers and then joined: 12, 3, 7 and 7, 12, 3 both become 3, 7, 12
    // and so "3712". Sorted as text they would give "1237".
    EXPECT_THAT(Ids(GenData().DailyQuestBoard["3712"]), ElementsAre(1, 2));
}

TEST_F(Lookups, StrictOnesRefuseTheSet) {
    // The first two cases repeat a key made of several columns; the others lack a value that the
    // lookup cannot do without.
    const std::pair<std::string, std::string> cases[] = {
        {"Guild_Raid",
         R"([{"Index": 1, "RaidGrade": 1, "RaidLevel": 2}, {"Index": 2, "RaidGrade": 1, "RaidLevel": 2}])"},
        {"IAP", R"([{"Index": 1, "Nation": "KO"}, {"Index": 2, "Nation": "KO"}])"},
        {"IAP", R"([{"Index": 1}])"},
        {"Billing", R"([{"ProductID": 1}])"},
        {"Shop", R"([{"ID": 1, "Type": 11}])"},  // without the speed constants
    };
    for (const auto& table : cases) EXPECT_THROW(UseOnly({table}), GameError) << table.second;
    // A set whose lookups cannot be built is not left behind half loaded.
    EXPECT_FALSE(Table::Loaded());
}

// Only rows with Use count, here 3 and 6. Levels 4 and 5 take the whole row of 3, although the
// table has a row for 4, and the unused row 9 does not lengthen the list.
TEST_F(Lookups, AccountLevelsFillGapsFromBelowAndFollowThePlayer) {
    UseOnly({{"AccountLv",
              R"([{"AccountLevel": 3, "Use": 1, "ArmsboxLv": 2, "CharLvMax": 30, "SoulIncrease": 0.5, "ArmsboxDesc": 4},
                               {"AccountLevel": 4, "CharLvMax": 40},
                               {"AccountLevel": 6, "Use": 1, "ArmsboxLv": 3, "CharLvMax": 60}, {"AccountLevel": 9}])"}});
    const AccountLvMap& levels = GenData().AccountLv;
    const auto at = [&](int level) {
        player.partyLv = level;
        return std::tuple(levels.PartyLv(), levels.ArmBoxLv(), levels.CharLvMax(), levels.SoulIncrease(),
                          levels.BoxDesc());
    };
    // Below the first used level the party level stays as it is, the box level is 1 and the rest
    // is 0.
    EXPECT_EQ(at(2), std::tuple(2, 1, 0, 0, 0));
    EXPECT_EQ(at(5), std::tuple(5, 2, 30, 0.5, 4));
    // A level above the last is cut to 6. The columns missing in row 6 read as 0 and are not
    // filled from row 3, since gaps are closed by whole rows.
    EXPECT_EQ(at(25), std::tuple(6, 3, 60, 0, 0));
    EXPECT_THAT(levels.Keys(), ElementsAre(3, 4, 5, 6));
}

// Level 1 has no Use and is left out, which leaves the 40 levels 10 to 400. Group 1 ends with 160
// and group 2 begins with 170, so 169 still belongs to group 1. Levels before the first or after
// the last icon fall into the nearest group.
TEST_F(Lookups, AccountIconsComeInSixteens) {
    std::vector<std::string> rows{R"({"AccountLevel": 1})"};
    for (int n = 1; n <= 40; ++n) rows.push_back(Text::Format(R"({{"AccountLevel": {0}, "Use": 1}})", n * 10));
    UseOnly({{"AccountLv", "[" + Text::Join(rows, ",") + "]"}});
    const AccountIconMap& icons = GenData().AccountIcon;
    EXPECT_THAT(icons.items.Values(), ElementsAre(SizeIs(16), SizeIs(16), SizeIs(8)));
    for (auto [level, group] : {std::pair{1, 1}, {169, 1}, {170, 2}, {999, 3}})
        EXPECT_EQ(icons.GetIconGrpNum(level), group) << level;
}

TEST_F(Lookups, BoxesTakeThePlayersLevelOrLevelOne) {
    UseOnly(
        {{"AccountLv",
          R"([{"AccountLevel": 2, "Use": 1, "ArmsboxLv": 2}, {"AccountLevel": 3, "Use": 1, "ArmsboxLv": 3}])"},
         {"ArmsBox", R"([{"EventID": 9, "BoxID": 6, "BoxLv": 2, "EventType": 3, "BoxType": 1000},
                             {"EventID": 1, "BoxID": 5, "BoxLv": 1}, {"EventID": 2, "BoxID": 5, "BoxLv": 1, "EventType": 3},
                             {"EventID": 3, "BoxID": 5, "BoxLv": 1}, {"EventID": 4, "BoxID": 5, "BoxLv": 2, "BoxType": 1000}])"},
         {"ArmsBoxDesc",
          R"([{"Idx": 1, "BoxID": 5, "BoxLv": 1}, {"Idx": 2, "BoxID": 5, "BoxLv": 2}, {"Idx": 3, "BoxID": 5, "BoxLv": 2}])"}});
    // Party level 2 means box level 2 by the AccountLv rows above, and both boxes have a row for
    // it.
    player.partyLv = 2;
    EXPECT_THAT(Ids(*GenData().ArmBox.GetBox(5)), ElementsAre(4));
    EXPECT_THAT(Ids(*GenData().ArmBox.GetBox(6)), ElementsAre(9));
    // Two rows describe box 5 at level 2, and the later one wins.
    EXPECT_EQ(Id(GenData().ArmsBoxDesc[5]), 3);

    player.partyLv = 3;
    // Box 5 has no level 3, so its rows of level 1 are used. Row 2 with its EventType comes after
    // rows 1 and 3, which have none.
    EXPECT_THAT(Ids(*GenData().ArmBox.GetBox(5)), ElementsAre(1, 3, 2));
    EXPECT_EQ(Id(GenData().ArmsBoxDesc[5]), 1);
    // Box 6 is known but has neither level 3 nor level 1, which is an error; box 7 is unknown and
    // gives null.
    EXPECT_THROW(GenData().ArmBox.GetBox(6), GameError);
    EXPECT_EQ(GenData().ArmBox.GetBox(7), nullptr);
    EXPECT_FALSE(GenData().ArmsBoxDesc[7]);
    // Boxes 5 and 6 both have a row with BoxType 1000, but that of box 6 also carries an EventType
    // and is not listed.
    EXPECT_THAT(GenData().InstOpenBox.Keys(), ElementsAre(5));
}

TEST_F(Lookups, MapRewardsSplitByMapAndEveryRangeEnds) {
    UseOnly(
        {{"MapReward",
          R"([{"ID": 1, "MapID": 1, "Stage": 100}, {"ID": 2, "MapID": 3, "Stage": 100}, {"ID": 3, "MapID": 1, "Stage": 100}])"},
         {"MapReward2", R"([{"ID": 1, "MapID": 1, "StageMin": 10, "StageMax": 30, "EverynStage": 10},
                                {"ID": 2, "MapID": 1, "StageMin": 25, "StageMax": 39, "EverynStage": 5},
                                {"ID": 3, "MapID": 2, "StageMin": 7, "StageMax": 50},
                                {"ID": 4, "MapID": 3, "StageMin": 9, "StageMax": 8, "EverynStage": 1},
                                {"ID": 5, "MapID": 4, "StageMin": 2147483646, "StageMax": 2147483647, "EverynStage": 9}])"}});
    EXPECT_THAT(Ids(GenData().MapReward1[100]), ElementsAre(1, 3));
    EXPECT_THAT(Ids(GenData().MapReward3[100]), ElementsAre(2));
    // The first row gives 10, 20 and 30, the second 25, 30 and 35, as 40 lies beyond its end of
    // 39. Stage 30 is taken already and stays with row 1.
    EXPECT_THAT(GenData().MapRewardDesc1.Keys(), ElementsAre(10, 20, 30, 25, 35));
    EXPECT_EQ(Id(GenData().MapRewardDesc1[30]), 1);
    EXPECT_THAT(GenData().MapRewardDesc2.Keys(), IsEmpty()) << "a step of 0 leads nowhere";
    EXPECT_THAT(GenData().MapRewardDesc3.Keys(), IsEmpty());
    // Adding 9 to 2147483646 would overflow an int, so the walk has to end after its first stage
    // without computing the next.
    EXPECT_THAT(GenData().MapRewardDesc4.Keys(), SizeIs(1));
}

TEST_F(Lookups, ADungeonIsItsFirstRowWithTheLevelsOfItsLast) {
    UseOnly(
        {{"DungeonData",
          R"([{"ID": 1, "DungeonID": 7, "DungeonLevelSetID": 1}, {"ID": 2, "DungeonID": 7, "DungeonLevelSetID": 2}])"},
         {"DungeonLevelData",
          R"([{"ID": 1, "DungeonLevelSetID": 1, "Stage": 1}, {"ID": 2, "DungeonLevelSetID": 2, "Stage": 1},
                                      {"ID": 3, "DungeonLevelSetID": 2, "Stage": 1}])"}});
    const Dungeon& dungeons = GenData().Dungeon;
    // Two rows share DungeonID 7: the first is the one returned, while its levels come from set 2,
    // which the second names.
    EXPECT_EQ(Id(dungeons.Get(7, 9)), 1);
    EXPECT_FALSE(dungeons.Get(8, 1));
    // Set 2 has two rows for stage 1 and the first is found; row 1 belongs to set 1 and does not
    // appear.
    EXPECT_EQ(Id(dungeons.Levels[7].Find(0, 1)), 2);
    EXPECT_FALSE(dungeons.Levels[7].Find(1, 1));
}

TEST_F(Lookups, GameSpeedsMeetTheirReadersKeys) {
    UseOnly(
        {{"CONST", R"([{"Const": "Game_Speed_2", "Value": 1.3}, {"Const": "Game_Speed_3", "Value": 2}])"},
         {"Shop",
          R"([{"ID": 1, "Type": 11, "ShopPar": 1.3}, {"ID": 2, "Type": 11, "ShopPar": 2}, {"ID": 3, "Type": 11, "ShopPar": 10},
                          {"ID": 4, "Type": 16, "Lifetime": 5}, {"ID": 5, "Type": 16, "Lifetime": 60}])"}});
    const GameSpeed& speeds = GenData().GameSpeed;
    EXPECT_THAT(speeds.Keys(), ElementsAre("1.3", "2", "10"));
    // Speeds are keyed by their text, so GameSpeedKey must write 1.3 just as the lookup did. The
    // number is that of the constant with the same value: 1.3 is Game_Speed_2, 2 is Game_Speed_3,
    // and 10 matches none and gets 0.
    EXPECT_EQ(speeds[GameSpeedKey(1.3)].speed, 2);
    EXPECT_EQ(speeds["1.3"].realSpeed, 1.3f);
    EXPECT_EQ(speeds["2"].speed, 3);
    EXPECT_EQ(speeds["10"].speed, 0);
    EXPECT_EQ(GenData().GoodSleepLifeTime, 60);
}

TEST_F(Lookups, ProductsByKindSeriesAndStore) {
    // The adjust codes are picked while the set is being loaded, so each market needs a load of
    // its own. The pairs are copied out because the next load replaces the lookups.
    const auto useMarket = [](int market) {
        Global::Settings().market = market;
        UseOnly({{"IAP", R"([{"Index": 8, "Nation": "KO", "Market": 1, "ProductID": 3}])"}, {"Billing", R"([
            {"ProductID": 1, "Google": "a", "GoodsType": 6, "SeriesID": 5, "Saleperiod": 1, "ProductCode": "p", "Googleadjust": "g1", "Appleadjust": "a1"},
            {"ProductID": 2, "Google": "b", "GoodsType": 4, "SeriesID": 2, "Saleperiod": 1, "ProductCode": "p", "Googleadjust": "g2"},
            {"ProductID": 3, "Google": "a", "GoodsType": 3, "ProductCode": "q"}])"}});
        return std::vector(GenData().AdjustIap.begin(), GenData().AdjustIap.end());
    };
    EXPECT_THAT(useMarket(3), IsEmpty());
    EXPECT_THAT(useMarket(2), ElementsAre(Pair("p", "a1")));
    // Products 1 and 2 share the code "p", and the first one's "g1" is kept.
    EXPECT_THAT(useMarket(1), ElementsAre(Pair("p", "g1")));
    EXPECT_THAT(TakeErrors(), SizeIs(2));

    EXPECT_THAT(GenData().PeriodIap.Keys(), ElementsAre(1, 3));
    EXPECT_THAT(GenData().BillingSeries.Keys(), ElementsAre(5, 2));
    // Products 1 and 3 have the same store id "a", and here the later one wins.
    EXPECT_EQ(Id(GenData().Billing["a"]), 3);
    // The keys go from nation to market to product.
    EXPECT_EQ(Id(GenData().Iaps["KO"][1][3]), 8);
}

TEST_F(Lookups, SoundsAreFoundByTheirRow) {
    UseOnly({{"Sound", R"([{"Idx": 1, "Resource": "Sound/coin"}, {"Idx": 2, "Resource": "Sound/none"}])"}});
    EXPECT_TRUE(Table::Clip(1));
    // A row whose resource does not exist and a number without a row both give an empty clip and
    // do not throw.
    EXPECT_FALSE(Table::Clip(2));
    EXPECT_FALSE(Table::Clip(3));
}

}  // namespace
