/*
 * Plays the tower's lobby as a user would: an account is arranged on the practice server, the
 * panel is opened, buttons are clicked by their node path, and what the nodes show is compared.
 * Open brings the client's User() in line with the edited account, so one test can go through
 * several accounts in turn. Time passes only where the loop is run, which lets a test stop in the
 * middle of a roll. Tests that need special floors or prizes replace the tables before they open
 * the panel. The last test needs no panel and reads the prize pool straight from such tables.
 */
#include <gmock/gmock.h>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "model/rules/CapsulePool.h"
#include "model/user/User.h"
#include "net/records/Dungeon.h"
#include "net/records/Kingdom.h"
#include "practice/account/Tower.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using Practice::Player, Practice::Tower;

class KingdomLobby : public ServerTest {
protected:
    using Capsules = std::vector<std::pair<int, bool>>;  // the weapon, and whether it is a main prize

    // The order matters: panels are closed before the account changes under them, and Reset drops
    // the earlier user before Init takes the new one. The final second lets the panel finish
    // opening.
    void Open(const std::function<void(Player&)>& edit) {
        panels.CloseAllSubPanel();
        Arrange(edit);
        User().Reset();
        User().Init(account);
        panels.ShowPanel(CK_PANEL);
        Settle();
        Loop::Run(1);
    }
    // Returns an edit for Open that replaces the capsules of the current floor. The list is
    // captured by value, so the edit does not depend on the caller's argument. An empty list
    // leaves the floor with no capsules, as before a first roll.
    static std::function<void(Player&)> Holding(const Capsules& capsules) {
        return [=](Player& player) {
            Tower::Of(player).place->rewards.clear();
            for (const auto& [weapon, main] : capsules) {
                const auto capsule = Make<App::Net::KingdomReward>();
                capsule->weaponIdx = weapon;
                capsule->main = main;
                Tower::Of(player).place->rewards.push_back(capsule);
            }
        };
    }
    // Sends the click straight to the node, then lets the answers arrive before the given seconds
    // of animation run. With 0 seconds the caller sees the roll at its start.
    static void Click(const std::string& path, double seconds = 0) {
        NodePath(path).Single()->Send("OnClick");
        Settle();
        Loop::Run(seconds);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Text(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }
    static App::Data::User& User() { return Global::Data::User(); }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(KingdomLobby, WhatItSaysAboutTheCapsules) {
    constexpr int A = 1001, B = 1002, C = 1003;
    // With three different weapons the first digit of the key is the number of main prizes plus
    // one; repeated weapons have keys of their own. The copies tell, capsule by capsule, how often
    // its weapon occurs among the three, so A, A, B reads 2, 2, 1.
    const struct {
        Capsules capsules;
        const char* key;
        std::vector<std::string> copies;
    } cases[] = {
        {{}, "01", {}},
        {{{A, false}, {B, false}, {C, false}}, "11", {"1", "1", "1"}},
        {{{A, true}, {B, false}, {C, false}}, "21", {"1", "1", "1"}},
        {{{A, true}, {B, true}, {C, false}}, "31", {"1", "1", "1"}},
        {{{A, true}, {B, true}, {C, true}}, "41", {"1", "1", "1"}},
        {{{A, true}, {A, true}, {B, false}}, "51", {"2", "2", "1"}},
        {{{A, true}, {B, false}, {B, false}}, "53", {"1", "2", "2"}},
        {{{A, false}, {A, false}, {A, false}}, "54", {"3", "3", "3"}},
        {{{A, true}, {A, true}, {A, true}}, "52", {"3", "3", "3"}},
    };
    for (const auto& test : cases) {
        Open(Holding(test.capsules));
        EXPECT_EQ(NodePath("labelBubble").Single()->Get<Label>()->Key(),
                  std::string("UI_Capsule_NPCScript_") + test.key);
        std::vector<std::string> copies;
        // The number is part of the sprite's name: what follows the prefix in icon_capsule_txt02
        // is "2".
        for (const Ref<Node>& number : NodePath("slotNumbers").Shown())
            copies.push_back(number->Get<Sprite>()->SpriteName().substr(std::string("icon_capsule_txt0").size()));
        EXPECT_EQ(copies, test.copies) << test.key;
        EXPECT_EQ(Shows("buttonNext/enabledSet"), !test.capsules.empty()) << test.key;
    }
    // The last case is still open here, three main prizes of one weapon, so the reset has to ask
    // first.
    Click("buttonReset", 0.5);
    EXPECT_TRUE(Shows("ConfirmPanel")) << "three of a kind are thrown away unasked";
}

TEST_F(KingdomLobby, ARollThatIsSkippedLeavesTheNextOneAlone) {
    // A roll costs one ticket, so 30 are enough for the twenty skipped ones and the one that runs
    // to its end.
    Open([](Player& player) { player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 30; });
    for (int roll = 0; roll < 20; ++roll) {
        // The skip comes 0 to 3.3 seconds into the roll, in steps of 0.3, to catch the reels in
        // different phases. From roll 12 on the waits start again at 0.
        Click("buttonReset", 0.3 * (roll % 12));
        if (Shows("buttonBackground")) Click("buttonBackground");
        EXPECT_FALSE(Shows("buttonBackground"));
        EXPECT_EQ(NodePath("slotNumbers").Shown().size(), 3) << roll;
    }
    // Nobody skips this roll. After 3 seconds it must still be turning with no number shown; a
    // callback left over from a skipped roll would show one too early. After 9 seconds it is over.
    Click("buttonReset", 3);
    EXPECT_TRUE(Shows("buttonBackground"));
    EXPECT_FALSE(Shows("slotNumbers")) << "a reel of an earlier roll was counted";
    Loop::Run(6);
    EXPECT_FALSE(Shows("buttonBackground"));
    EXPECT_EQ(NodePath("iconGrade").Shown().size(), 3);
}

// Of a floor without weapons the server keeps no key.
TEST_F(KingdomLobby, TurnsAlsoWithFewWeaponsOrNone) {
    // Fetches the account anew, so this is the server's count and not the one the client shows.
    const auto keys = [] { return FetchAccount()->dungeonTicket->_c; };
    for (const std::vector<int>& weapons : std::vector<std::vector<int>>{{}, {1003}, {1003, 1004, 1005}}) {
        const size_t count = weapons.size();
        std::vector<std::string> rows;
        // Three capsules are filled from the list in turn: one weapon lands in all three, three
        // weapons in one each. With an empty list the modulo is not evaluated, and the row carries
        // type 9 instead of the weapon type 13.
        for (size_t capsule = 0; capsule < 3; ++capsule)
            rows.push_back(Text::Format(R"({{"Index": {0}, "RewardID": 5, "RewardCategory": [2], "RewardRate": [10000],
                                             "RewardDataType": [{1}], "RewardDataValue": [{2}]}})",
                                        capsule + 1, count == 0 ? 9 : 13, count == 0 ? 1 : weapons[capsule % count]));
        TestTables::UseWorld({{"CapsuleKingdom", R"([{"Stage": 1, "Visible": 1, "BossID": 2311, "Reward": 5}])"},
                              {"CapsuleKingdomReward", "[" + Text::Join(rows, ",") + "]"}});
        Open([](Player& player) { player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 5; });
        Click("buttonReset", 8);
        EXPECT_FALSE(Shows("buttonBackground")) << count;
        EXPECT_EQ(NodePath("iconGrade").Shown().size(), count == 0 ? 0 : 3) << count;
        EXPECT_EQ(keys(), count == 0 ? 5 : 4) << count;
    }
}

TEST_F(KingdomLobby, ClosesBeforeTheSeasonEndsAndAboveTheLastFloor) {
    // Without tickets the button for an advertisement stands in place of the reset.
    Open([](Player& player) { player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 0; });
    EXPECT_EQ(Text("labelAdsCount"), "3/3");
    EXPECT_TRUE(Shows("buttonAds"));
    EXPECT_FALSE(Shows("buttonReset"));

    // The seconds until one hour before the season ends, which is when the lobby closes. Both
    // clocks, the server's and the client's, are set one second short of that, and the 3 seconds
    // of the loop then cross the line with the panel open.
    const int64_t left = User().KingdomInfo->endTime - 3600 - Global::Utils().Secs();
    server.MoveClock(static_cast<double>(left) - 1);
    Global::Utils().SetServerTime(Global::Utils().Secs() + left - 1);
    Loop::Run(3);
    EXPECT_TRUE(Shows("buttonSetClose"));
    EXPECT_FALSE(Shows("buttonSetNormal"));
    EXPECT_FALSE(Shows("labelTimer"));

    Open([](Player& player) { Tower::Of(player).place->idx = 61; });
    EXPECT_TRUE(Shows("allClearGroup"));
    EXPECT_FALSE(Shows("assetKeyGroup"));
    EXPECT_EQ(Text("labelAllClear"), "You have seen every floor! The tower opens again on 2027-04-01.");
}

TEST_F(KingdomLobby, TheTowerMarksWhereThePlayerStands) {
    Open([](Player& player) { Tower::Of(player).place->idx = 12; });
    panels.ShowPanel(CK_INFO_PANEL);
    Loop::Run(2);
    EXPECT_TRUE(Shows("wrapContent/12/currentGroup"));
    EXPECT_TRUE(Shows("wrapContent/12/selectedObj"));
    EXPECT_TRUE(Shows("wrapContent/13/availableGroup"));
    EXPECT_TRUE(Shows("wrapContent/11/clearedGroup"));
    EXPECT_EQ(Text("detailGroup/labelTitle"), "Floor 12");
    // Choosing another floor moves the selection and the details with it.
    Click("wrapContent/11/button", 0.5);
    EXPECT_EQ(Text("detailGroup/labelTitle"), "Floor 11");
    EXPECT_FALSE(Shows("wrapContent/12/selectedObj"));
}

TEST_F(KingdomLobby, ItsPartyIsAlsoChosenInAPopupThatBarsWhomTheFloorBars) {
    // The floor bars hero 1003, whom the account both owns and has in its party. Opening the lobby
    // must already take that hero out.
    const std::string rows = R"([{"Stage": 1, "Visible": 1, "BossID": 2311, "Reward": 11, "BanChar": [0, 1003]}])";
    TestTables::UseWorld({{"CapsuleKingdom", rows}});
    Open([](Player& player) {
        for (const int hero : {1002, 1003}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
        Tower::Of(player).place->joins = {1001, 1003};
    });
    EXPECT_EQ(User().KingdomInfo->joins, std::vector{1001});

    // Picks the second hero of the popup, gives the answer and returns how many heroes were
    // listed. The list is read before the click, because the answer closes the popup.
    const auto choose = [&](UI_PANEL popup, const std::string& answer) {
        panels.ShowPanel(popup);
        Loop::Run(0.5);
        const auto heroes = NodePath("DGPartyListItem").Shown();
        heroes.at(1)->Send("ClickInPartyBtn");  // 1002
        Click(answer, 1);
        return heroes.size();
    };
    const size_t allowed = choose(CK_PARTY_PANEL, "CKPartyListPanel/buttonClose");
    EXPECT_EQ(User().KingdomInfo->joins, std::vector{1001}) << "closed without an answer";
    choose(CK_PARTY_PANEL, "CKPartyListPanel/buttonConfirm");
    EXPECT_EQ(User().KingdomInfo->joins, (std::vector{1001, 1002}));

    // The same choice for an ordinary dungeon, where the floor's ban must not reach: its popup
    // lists two heroes more than the tower's.
    User().CurrentDungeon = 1;
    User().GetDungeon(1)->_j = {1001};
    EXPECT_EQ(choose(DUNGEON_PARTY_SELECT_PANEL, "DgPartyListPanel/buttonConfirm"), allowed + 2)
        << "1003 and the helper";
    EXPECT_EQ(User().GetDungeon(1)->Joins(), (std::vector{1001, 1002}));
}

// Three heroes, of whom one has two weapons of a grade.
TEST_F(EngineTest, APoolHoldsEachWeaponOnceAndTheBestFirst) {
    using App::Data::CapsulePrize;
    TestTables::UseWorld({
        {"CapsuleKingdom", R"([{"Stage": 1, "Reward": 5}, {"Stage": 2, "Reward": 6}, {"Stage": 3, "Reward": 7}])"},
        {"CapsuleKingdomReward", R"([
            {"Index": 1, "RewardID": 5, "WhoseWeapon": [1001, 1003], "RewardCategory": [1, 2], "RewardDataType": [13, 2], "RewardDataValue": [1003, 2]},
            {"Index": 2, "RewardID": 5, "WhoseWeapon": [1001], "RewardCategory": [2], "RewardDataType": [2], "RewardDataValue": [3]},
            {"Index": 3, "RewardID": 5, "WhoseWeapon": [1001], "RewardCategory": [2], "RewardDataType": [9], "RewardDataValue": [4]},
            {"Index": 4, "RewardID": 5, "WhoseWeapon": [1001], "RewardCategory": [2], "RewardDataType": [2], "RewardDataValue": [5]},
            {"Index": 5, "RewardID": 6, "WhoseWeapon": [0, 0], "RewardCategory": [2], "RewardDataType": [2], "RewardDataValue": [6]}])"},
        {"Arms", R"([
            {"ID": 1002, "Type": 1, "RealGrade": 2}, {"ID": 3002, "Type": 3, "RealGrade": 2}, {"ID": 1003, "Type": 1, "RealGrade": 3},
            {"ID": 1013, "Type": 1, "RealGrade": 3}, {"ID": 1005, "Type": 1, "RealGrade": 5}, {"ID": 1006, "Type": 1, "RealGrade": 6},
            {"ID": 3006, "Type": 3, "RealGrade": 6}, {"ID": 9806, "Type": 98, "RealGrade": 6}])"},
    });
    const auto read = [](int floor) {
        std::vector<std::tuple<int, int, int>> prizes;
        for (const CapsulePrize& prize : App::Data::CapsulePool(floor))
            prizes.emplace_back(prize.weapon, prize.owner, prize.category);
        return prizes;
    };
    using testing::ElementsAre, testing::IsEmpty;
    // Weapon 1003 is named outright and also has the grade that the second row asks for. It
    // appears once, with the category 1 of its first mention, while 1013 of the same grade joins
    // with category 2. Grade 3 stands before grade 2.
    EXPECT_THAT(read(1), ElementsAre(std::tuple(1003, 1001, 1), std::tuple(1013, 1001, 2), std::tuple(1002, 1001, 2),
                                     std::tuple(3002, 1003, 2)));
    // Owner 0 stands for no particular hero, so weapons of types 1 and 3 both come in with owner
    // 0, while the one of type 98 stays out.
    EXPECT_THAT(read(2), ElementsAre(std::tuple(1006, 0, 2), std::tuple(3006, 0, 2)));
    // Floor 3 points to a reward without rows, and floor 4 is not in the table; both give an empty
    // pool.
    EXPECT_THAT(read(3), IsEmpty());
    EXPECT_THAT(read(4), IsEmpty());
}

}  // namespace
