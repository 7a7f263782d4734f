/*
 * Checks the prices that the table manager works out for skills, grades and quests, each time on a
 * few rows made for the case. UseOnly empties all other tables, so a result can come only from the
 * rows in the test. At a limit the answer is -1, while a price missing below it throws.
 */
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

namespace {

using TestTables::UseOnly;

class Costs : public EngineTest {
protected:
    // The one manager of the running engine; UseOnly changes the tables beneath it, so the
    // reference stays good.
    Table::Manager& store = Table::Manager::Inst();
};

TEST_F(Costs, EachKindOfSkillHasItsOwnLimitAndFirstStep) {
    UseOnly(
        {{"SkillLvUp", R"([{"Level": 1, "Cost": [11, 12], "TransSeal": 1}, {"Level": 6, "Cost": [61], "TransSeal": 6},
                               {"Level": 10, "Cost": [101, 5000000000]}])"},
         {"Active", R"([{"ID": 1, "MaxLevel": 12, "StartGrade": 2, "StartPrice": 1, "PriceGroup": 2},
                            {"ID": 2, "MaxLevel": 9, "StartPrice": -3, "PriceGroup": 1}])"},
         {"Standby", R"([{"Index": 2, "MaxLevel": 9, "StartPrice": -3, "PriceGroup": 1}])"},
         {"Passive", R"([{"ID": 1, "MaxLevel": 5, "StartGrade": -1, "StartPrice": 1, "PriceGroup": 1},
                             {"ID": 2, "MaxLevel": 9, "StartPrice": -3, "PriceGroup": 1}])"}});
    // Level 9 plus StartPrice 1 leads to row 10, and PriceGroup 2 to its second cost, which needs
    // more than 32 bits. The limit is MaxLevel 12 less StartGrade 2, so level 10 gives -1. Level 5
    // leads to row 6, which has no second cost.
    EXPECT_EQ(store.GetActiveUpCost(1, 9), 5000000000);
    EXPECT_EQ(store.GetActiveUpCost(1, 10), -1);
    EXPECT_THROW(store.GetActiveUpCost(1, 5), GameError) << "a missing price must not be free";
    EXPECT_THROW(store.GetActiveUpCost(3, 0), GameError);

    // Level 0 with StartPrice -3 falls before the first row. Active costs and passive seals then
    // answer from row 1, passive and standby costs throw. Standby level 4 reaches row 1 by itself.
    EXPECT_EQ(store.GetActiveUpCost(2, 0), 11);
    EXPECT_EQ(store.GetPassiveUpTransSeal(2, 0), 1);
    EXPECT_THROW(store.GetPassiveUpCost(2, 0), GameError);
    EXPECT_THROW(store.GetStandbyUpCost(2, 0), GameError);
    EXPECT_EQ(store.GetStandbyUpCost(2, 4), 11);
    EXPECT_EQ(store.GetStandbyUpCost(2, 9), -1);

    EXPECT_EQ(store.GetPassiveUpCost(1, 0), 11);
    // The passive cost stops at MaxLevel 5, but the seals go on to 5 less StartGrade -1, which is
    // 6: level 5 still reads row 6.
    EXPECT_EQ(store.GetPassiveUpCost(1, 5), -1);
    EXPECT_EQ(store.GetPassiveUpTransSeal(1, 5), 6);
    EXPECT_EQ(store.GetPassiveUpTransSeal(1, 6), -1);
}

TEST_F(Costs, GradesAndLevelsAreBigNumbers) {
    UseOnly({{"Reborn", R"([{"Grade": 1, "Cost": "123456789012345678901234567890", "TransSeal": 4}])"},
             {"QuestRef", R"([{"Lvl": 1, "QuestCost": "5", "LvlUpCost": "7", "QuestReward": "9", "CoolTime": 2.5}])"}});
    EXPECT_EQ(store.GetGradeCost(1).ToNet(), "123456789012345678901234567890");
    EXPECT_EQ(store.GetOverGradeCost(1), 4);
    EXPECT_EQ(store.GetGradeCost(2), -1);
    EXPECT_EQ(store.GetOverGradeCost(2), -1);

    EXPECT_EQ(store.GetNeedHelperLvlUpCost(1), 5);
    EXPECT_EQ(store.GetNeedCharLvlUpCost(1), 7);
    EXPECT_EQ(store.GetQuestReward(1), 9);
    EXPECT_EQ(store.GetQuestCoolTime(1), 2.5);
    // Asked twice, so that a failed lookup cannot leave something behind that the second one
    // returns.
    for (int attempt : {1, 2}) EXPECT_THROW(store.GetQuestRef(2), GameError) << attempt;
}

TEST_F(Costs, TheQuestCurveJumpsAndShowsTheNextLevelsCosts) {
    UseOnly({{"Quest", R"([
        {"ID": 1, "JumpLvl": 1, "CurrentLevelCost": "100", "Par1": 2, "Par2": 1, "Reward": 3, "QuestCooltime": 4, "CharCostRatio": 2},
        {"ID": 2, "JumpLvl": 4, "CurrentLevelCost": "9000", "Par1": 1, "Reward": 1, "QuestCooltime": 8, "CharCostRatio": 1}])"}});
    std::vector<std::string> levels;
    const Table::Ganerate::Quest curve(Table::Reader().Quest);
    for (const auto& [lvl, item] : curve.Items)
        levels.push_back(Text::Format("{0} {1} {2} {3}", item.questCost.ToNet(), item.lvlUpCost.ToNet(),
                                      item.questReward.ToNet(), item.coolTime));
    // The steps are 400, 800, 1600; level 2 works out at 900 and level 3 at 2500.
    EXPECT_EQ(Text::Join(levels, " | "), "100 200 1200 4 | 2500 5000 2400 4 | 9000 9000 4800 4 | 9000 9000 9000 8");

    UseOnly({{"Quest", R"([{"ID": 2}])"}});
    // With neither a row 1 nor a jump level the curve has no beginning, and must throw instead of
    // coming out empty.
    EXPECT_THROW(Table::Ganerate::Quest{Table::Reader().Quest}, GameError);
}

}  // namespace
