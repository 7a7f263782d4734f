/*
 * Checks what a client reports at the end of a stage. The first test gathers gold actions in the
 * shared AssetApplyGold, moves them into a MapEnd request with Clone() and compares the encoded
 * text. The second plays strings of battles through an EndReportCounter and compares which ones it
 * reports.
 */
#include "net/operations/Stages.h"

#include "core/json/NJson.h"
#include "tests/support/EngineTest.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/RecordedPlayer.h"

using namespace App::Net;

namespace {

using StagesTest = EngineTest;

TEST_F(StagesTest, GoldActionsLeaveOnceInOrderInsideTheEndReport) {
    auto& battle = Core::RunningBattle::Use<RecordedBattle>();
    Core::Player::Use<RecordedPlayer>().rebornCount = 3;
    using Action = AssetApplyGold::Req::Action;

    battle.stageNo = 7;
    // The stage is noted when an action is added, so this one keeps 7 after the battle moves on to
    // 8.
    AssetApplyGold::Inst().Add(Action::MONSTER, 2001, "15");
    battle.stageNo = 8;
    AssetApplyGold::Inst().Add(Action::LEVEL_UP, 1001, "-10", 5);
    const auto report = Make<MapEnd::Req>();
    report->goldSync = AssetApplyGold::Inst().Clone();
    report->goldSync->golds = "5";
    report->goldSync->SetHelperLv(9);
    // Added after the clone was taken, so it must wait for the next one and not show up in this
    // report.
    AssetApplyGold::Inst().Add(Action::HELPER_QUEST, 1, "1");

    EXPECT_EQ(NJson::Encode(report),
              R"({"tid":0,"api":"_map_end","reborn":0,"stageNo":0,"bClear":0,"bDance":0,)"
              R"("goldSync":{"tid":0,"api":"_asset_apply_gold","reborn":3,"golds":"5","actions":[)"
              R"({"stage":7,"type":1,"idx":2001,"param":0,"value":"15"},)"
              R"({"stage":8,"type":4,"idx":1001,"param":5,"value":"-10"}],"helper":null}})");
    // Clone() also empties the pending list: the first call takes the late action and the second
    // finds nothing.
    EXPECT_EQ(AssetApplyGold::Inst().Clone()->actions.size(), 1u);
    EXPECT_TRUE(AssetApplyGold::Inst().Clone()->actions.empty());
}

// With an interval of 3 the first win is reported and then each third one. A box, candy or a dance
// is reported at once, and after a box the count starts again: "wwbwww" gives "x.x..x". Plain
// losses are neither reported nor counted, so "wlllwww" waits for the third win after them.
TEST_F(StagesTest, PlainClearsAreReportedEveryNthTime) {
    // w: won, l: lost, b: won with a box, m: won with candy, e: won with an empty entry, D: won dance, d: lost dance
    const std::pair<std::string, std::string> cases[] = {{"wwwwwww", "x..x..x"},
                                                         {"wwbwww", "x.x..x"},
                                                         {"wmeew", "xx..x"},
                                                         {"wlllwww", "x.....x"},
                                                         {"wdwDwww", "xx.x..x"}};
    for (const auto& [battles, expected] : cases) {
        EndReportCounter counter;
        std::string reported;
        for (const char kind : battles) {
            // The other kinds pass no reward at all. Kind 'e' passes one with both flags off,
            // which must count as a plain win.
            Ref<StageReward> reward = kind == 'b' || kind == 'm' || kind == 'e' ? Make<StageReward>() : nullptr;
            if (reward) reward->_b = kind == 'b', reward->_m = kind == 'm';
            const bool won = kind != 'l' && kind != 'd';
            reported += counter.ShouldReport(won, kind == 'd' || kind == 'D', reward, 3) ? 'x' : '.';
        }
        EXPECT_EQ(reported, expected) << battles;
    }
}

}  // namespace
