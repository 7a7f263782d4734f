/*
 * Holds the account information panel against the rules that its figures come from. The first test
 * gives a player bought items, a worn weapon and a separate deck for returns, opens the panel and
 * compares the labels with what the battle mode, the karma bonus and the offline walk work out for
 * the same account. The second feeds rows of team levels from a case table through the same tab
 * and then through its detail panel. Texts are read by node path, and turned into numbers where
 * they go into a calculation.
 */
#include "core/enums/DECK_SLOT.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/rules/ReturnKarma.h"
#include "practice/account/Road.h"
#include "tests/screens/account/AccountPage.h"
#include "tests/support/Cases.h"
#include "tests/support/StageTest.h"

namespace {

using App::Enum::STATS;
using App::Enum::UI_PANEL;

std::string Read(const std::string& path) {
    return NodePath(path).Single()->GetBelow<Label>()->GetText();
}

// The line of the sheet with that title.
std::string Line(const std::string& title) {
    // Title and value are two labels under one parent, so the value is found by going up from the
    // matching title and down to its neighbour.
    for (const Ref<Node>& label : NodePath("combatInfoGroup/labelTitle").Shown())
        if (label->Get<Label>()->GetText() == title)
            return label->Parent()->FindChild("labelStats")->Get<Label>()->GetText();
    // This text does not begin with a number, so a missing title makes stof in Number throw
    // instead of passing as zero.
    return "no line " + title;
}

// stof takes the leading number and ignores the rest, so a text such as "40% more" gives 40.
float Number(const std::string& text) {
    return std::stof(text);
}

class Sheet : public StageTest {
protected:
    void Open() {
        panels.ShowPanel(UI_PANEL::ACCOUNT_INFO_PANEL);
        Loop::Run(1);
        NodePath("GOTabAccountInfo").Single()->Send("OnClick");
        Loop::Run(0.2);
    }
    static void Buy(Practice::Player& player, int item, int level) {
        const auto effect = Make<App::Net::Shop>();
        effect->_i = item;
        effect->_l = level;
        player.account->shops.Add(item, effect);
    }
};

TEST_F(Sheet, WhatItSaysIsWhatBattleReturnAndAbsenceGive) {
    constexpr int KARMA = 1, WALK = 7, WALK_ALONE = 8, LEVELS = 10;
    constexpr int WORN = 1002, FOR_RETURNS = 1001;
    tables["ArmsPassive"] = R"([{ID: 1, ArmIdx: 1001, OpenLevel: 1, Type: 14, Target: 3, EquipPossess: 1,
                                 BaseValue: [0.75]},
                                {ID: 2, ArmIdx: 1002, OpenLevel: 1, Type: 14, Target: 3, EquipPossess: 1,
                                 BaseValue: [0.25]}])";
    Start(20, 100, [](Practice::Player& player) {
        for (const int item : {KARMA, WALK, WALK_ALONE, LEVELS}) Buy(player, item, 10);
        // The worn weapon has 0.25 and the one in the return deck 0.75, so a figure taken from the
        // wrong weapon would differ.
        player.Grant(App::Enum::REWARD_TYPE::WEAPON, 1, WORN);
        player.Hero(HERO)->weapon = WORN;
        const auto deck = Make<App::Net::Deck>();
        deck->items.Add(HERO, Make<App::Net::Deck::EquipInfo>());
        deck->items[HERO]->weaponIdx = FOR_RETURNS;
        player.account->decks.Add(static_cast<int>(App::Enum::DECK_SLOT::RETURN), deck);
        player.account->reborn->last = 1;
        player.account->reborn->stagePerMin = 12;
    });
    // Dividing by one plus the hero's own bonus leaves the speed without it, and the percentage on
    // the sheet can then be multiplied back in below.
    const float bareSpeed = mode->MOVSPD(*Hero(), nullptr, 0) / (1 + Hero()->GameStats()[STATS::MOVSPD]);
    Open();

    // A bonus of N percent on 1000 is 10 * N, so a label of 50 would mean 1500.
    EXPECT_FLOAT_EQ(App::Game::ReturnKarma::WithBonus(1000, false).ToFloat(),
                    1000 + 10 * Number(Read("labelExpBonus")));
    // The extra levels on the sheet are added to the hero's own, and the health at that level has
    // to be what the mode already gives.
    const int level = Hero()->Level() + static_cast<int>(Number(Line("Party extra levels")));
    EXPECT_EQ(mode->MaxHP(*Hero(), nullptr), mode->maxHp(*Hero(), level, Hero()->Grade()));
    EXPECT_FLOAT_EQ(mode->MOVSPD(*Hero(), nullptr, 0), bareSpeed * (1 + Number(Line("Party walking speed")) / 100));

    EXPECT_EQ(Read("labelOffSpeed"), "40% faster, stages per minute: 1.4");
    server.Edit([&](Practice::Player& player) {
        App::Net::ScenarioBegin::Req report;
        report.stageNo = 20;
        report.maxLv = 500;
        report.golds = "0";
        const auto walked = Practice::Road::GrantOffline(Practice::Road::Track::OfStory(player), report, 3600);
        // 3600 seconds are 60 minutes, and at 1.4 stages each that is 84 stages, from 20 to 104.
        EXPECT_NEAR(walked->stageNo, 20 + 60 * 1.4, 1);
    });
}

using Levels = AccountPage;

TEST_F(Levels, GiveWhatTheTableSays) {
    for (const auto& each : Cases::Read("team-level.tsv")) {
        SCOPED_TRACE(each["case"]);
        const std::string& rows = each["level_rows"];
        // A case without rows passes an empty text. Otherwise the rows are wrapped in an object
        // under the table's name.
        Cases::UseTables({"AccountLv"}, rows.empty() ? "" : "{\"AccountLv\":" + rows + "}");
        account->partyLv = each.Int("level");
        Open("GOTabAccountInfo");
        // The leading :: picks the function at the top of this file, whatever the fixture's class
        // has under the same name.
        EXPECT_EQ(::Read("labelPartyLv"), each["shown_level"]);
        EXPECT_EQ(::Read("labelRebornExp"), each["karma_bonus"]);
        EXPECT_EQ(::Read("labelShopWeaponBonus"), each["box_bonus"]);
        EXPECT_EQ(::Read("labelUpgradeMax"), each["more_hero_levels"]);

        Click("levelBonusInfoGroup/buttonDetail");
        ASSERT_TRUE(panels.IsOpen(UI_PANEL::ACCOUNT_LEVEL_INFO_PANEL));
        const auto marked = NodePath("AccountLevelInfoItem/checkedBG").Shown();
        // A marked level of "0" stands for no marked row at all. With any other value exactly one
        // row may carry the mark.
        EXPECT_EQ(marked.size(), each["marked_level"] == "0" ? 0u : 1u);
        for (const Ref<Node>& mark : marked)
            EXPECT_EQ(mark->Parent()->FindChild("labelPartyLv")->Get<Label>()->GetText(), "LV" + each["marked_level"]);
    }
}

}  // namespace
