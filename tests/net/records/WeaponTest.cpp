/*
 * Checks what weapons add to their owner's stats, from a single passive row up to the whole
 * inventory. A row gives a value by level and grade, an item lists the rows its level has opened,
 * and the inventory sums these with what the grades bring. That sum is kept until an item changes,
 * so the tests touch an item before they expect a new one.
 */
#include "net/records/WeaponInven.h"
#include "tables/Tables.h"
#include "tests/net/records/RecordTest.h"

using namespace App::Net;
using App::Enum::STATS;
using App::Enum::WEAPON_APPLY;

namespace {

struct WeaponTest : RecordTest {
    WeaponTest() {
        TestTables::UseOnly({
            {"Arms", R"([{"ID": 1, "Type": 6, "Grade": 4}, {"ID": 2, "Type": 6, "Grade": 4}, {"ID": 3, "Grade": 4}])"},
            {"ArmsLvUp", R"([{"Grade": 1}, {"Grade": 4, "LvCap": [10, 20], "ADHPar": [2, 1]}])"},
            {"ArmsTranscendence", R"([{"Grade": 4, "Type": [5, 6, 7], "Parameter": [1, 10, 100]}])"},
            {"ArmsPassive", R"([
              {"ID": 11, "ArmIdx": 1, "OpenLevel": 1, "Type": 4, "Target": 2, "EquipPossess": 2,
               "BaseValue": [5, 3], "UpgradeValue": [1, 2]},
              {"ID": 12, "ArmIdx": 1, "OpenLevel": 5, "Type": 2, "Target": 1, "EquipPossess": 2, "BaseValue": [5, 3]},
              {"ID": 21, "ArmIdx": 2, "OpenLevel": 1, "Type": 19, "Target": 2, "EquipPossess": 1, "BaseValue": [2.7]},
              {"ID": 91, "ArmIdx": 9999999, "Type": 2, "BaseValue": [8]}])"},
        });
    }
};

// A grade step lifts the level cap and adds its own BaseValue. Row 11 at level 15: step 0 stops at
// level 10 and gives 5 + 9 * 1 = 14, step 1 adds 3 + 5 * 2 and gives 27. Fractions are dropped, so
// 2.7 reads as 2.
TEST_F(WeaponTest, StatsGrowBandByBand) {
    const struct {
        int row, grade, level;
        float value;
    } cases[] = {
        {11, 0, 0, 0},  {11, 0, 1, 5}, {11, 0, 15, 14}, {11, 1, 15, 27},  {11, 1, 5, 12}, {11, 9, 99, 37},
        {11, -1, 5, 0}, {12, 0, 1, 5}, {12, 0, 3, 45},  {12, 1, 12, 513}, {21, 0, 1, 2},  {91, 3, 40, 8},
    };
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(App::Stats(Table::Reader().ArmsPassive[c.row]).GetValue(c.level, c.grade), c.value)
            << c.row << " at step " << c.grade << ", level " << c.level;
    // The level given here counts for a row without an OpenLevel; row 12 keeps its own 5.
    App::Stats ofSet(Table::Reader().ArmsPassive[91], 30);
    EXPECT_EQ(ofSet.OpenLevel(), 30);
    ofSet.Init(Table::Reader().ArmsPassive[91], 0);
    EXPECT_EQ(ofSet.OpenLevel(), 0);
    EXPECT_EQ(App::Stats(Table::Reader().ArmsPassive[12], 30).OpenLevel(), 5);
}

TEST_F(WeaponTest, ALevelOpensStatsAndIsAnnounced) {
    WeaponItem item(1, 4, 2);
    EXPECT_EQ(item.Type(), 6);
    EXPECT_EQ(item.GetStatList(WEAPON_APPLY::HAVE).ToString(), "<ID:11, OpenLevel:1>");
    int announced = 0;
    WeaponItem::LevelUpEvt().Add([&](WeaponItem& raised) { announced = raised.StatLevel(); });
    item.SetLevel(5);
    EXPECT_EQ(announced, 5);
    EXPECT_EQ(item.GetStatList(WEAPON_APPLY::HAVE).ToString(), "<ID:11, OpenLevel:1><ID:12, OpenLevel:5>");
    EXPECT_TRUE(item.GetStatList(WEAPON_APPLY::EQUIP).empty());
}

TEST_F(WeaponTest, CopiesAddUpAndNeverFallBelowNone) {
    WeaponInven inventory;
    inventory.Add(Make<WeaponItem>(1, 4, 1));
    inventory.Add(Make<WeaponItem>(1, 1, 1));
    EXPECT_THROW(inventory[1]->AddCount(-3), GameError);
    EXPECT_EQ(inventory[1]->Count(), 2);
    EXPECT_EQ(inventory[1]->Level(), 4);
}

TEST_F(WeaponTest, OwnedWeaponsGiveTheirStatsUnlessEquippedAndTheirTranscendenceAlways) {
    auto inventory = Read<WeaponInven>(R"({"1":{"_i":1,"_l":5,"_g":2},"2":{"_i":2,"_l":1,"_g":2,"_e":1}})");
    inventory.Init();
    // CRIT is weapon 1's row 11 at level 5 and step 1. Weapon 2 is equipped and gives the 2 of its
    // row 21. HIT is 10 from the second grade of each.
    EXPECT_EQ(NJson::Encode(inventory.GetHaveStats()), R"({"CRIT":12,"CPOW":2,"HIT":20})");

    const std::set<int> deck{1};
    EXPECT_EQ(inventory.GetHaveStats(&deck).Get(STATS::CRIT), 12) << "nothing changed, so nothing is computed";
    // Weapon 1 was not equipped before either, but the call discards the kept sum. Now the deck is
    // looked at, weapon 1 counts as equipped and its CRIT goes.
    inventory[1]->SetEquip(false);
    EXPECT_EQ(inventory.GetHaveStats(&deck).Get(STATS::CRIT), 0);

    inventory[1]->SetGrade(3);
    EXPECT_EQ(NJson::Encode(inventory.GetHaveStats()), R"({"CRIT":12,"CPOW":2,"HIT":20,"DOD":100})");
    inventory[1]->SetEquip(true);
    EXPECT_EQ(NJson::Encode(inventory.GetHaveStats()), R"({"CPOW":2,"HIT":20,"DOD":100})");
}

TEST_F(WeaponTest, AWeaponWithoutRowsDoesNotStopTheOthers) {
    auto inventory = Read<WeaponInven>(R"({"3":{"_i":3,"_l":1},"8":{"_i":8,"_l":1,"_g":1},"1":{"_i":1,"_l":1}})");
    inventory.Init();
    // Weapon 3 has no passive rows and weapon 8 not even a row in Arms; just the first is
    // reported.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("WeaponItem. idx:3, ex:__not_existed_passive")));
    EXPECT_EQ(inventory.GetHaveStats().Get(STATS::CRIT), 5);
    EXPECT_THROW(inventory[3]->Init(), GameError);
}

}  // namespace
