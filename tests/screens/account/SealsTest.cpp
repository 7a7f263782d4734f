#include "engine/draw/Sprite.h"
#include "tests/screens/account/AccountPage.h"

namespace {

class Seals : public AccountPage {
protected:
    Seals() {
        TestTables::UseWorld({{"CharSeal", R"([
            {"Index":1,"GroupID":5,"GroupName":"Ours","SealName":"a","SealDesc":"story","Icon":"profile_1001"},
            {"Index":2,"GroupID":2,"GroupName":"Theirs","SealName":"b","ReqCheckData":1,"ReqDataID":1},
            {"Index":3,"GroupID":5,"SealID":1,"SealName":"c","ReqCheckData":2,"ReqDataID":205,"ReqDataLevel":2,
             "SealDesc":"story","Icon":"profile_1002"},
            {"Index":4,"GroupID":5,"SealID":2,"SealName":"d","ReqCheckData":3,"SealDesc":"a riddle"}])"}});
    }
    static std::string PictureOf(const std::string& path) {
        return NodePath(path).Single()->Get<Sprite>()->SpriteName();
    }
};

TEST_F(Seals, StandInTheirGroupsAndSayWhatEarnsThem) {
    Arrange([](Player& player) { Progress(player, 205, 99); });
    account->achieves[205]->level = 1;
    Open("GOTabAccountProfile");
    EXPECT_EQ(Read("LBGroupName"), (Lines{"Ours", "Theirs"}));
    EXPECT_EQ(Read("LBGroupCount"), (Lines{"1 / 3", "0 / 1"}));

    Lines told;
    for (const char* seal : {"SealGroup[1]/SealItem[1]", "SealGroup[1]/SealItem[2]", "SealGroup[1]/SealItem[3]",
                             "SealGroup[2]/SealItem[1]"}) {
        Click(seal);
        told.push_back(Read("LBSealName")[0] + ": " + Read("LBSealDesc")[0] +
                       (NodePath("markLocked").Shown().empty() ? "" : ", locked"));
    }
    EXPECT_EQ(told, (Lines{"a: story", "c: For step 2 of “Dungeons walked to the end”, locked", "d: a riddle, locked",
                           "b: For reaching this goal: Spend the Gold, locked"}));

    account->achieves[205]->level = 2;
    Click("GOTabAccountInfo");
    Click("GOTabAccountProfile");
    EXPECT_EQ(Read("LBGroupCount")[0], "2 / 3");
}

TEST_F(Seals, AnUnknownOneCountsAsTheFirst) {
    Arrange([](Player& player) { player.account->currentSeal = 77; });
    Open("GOTabAccountProfile");
    EXPECT_EQ(PictureOf("SPAccountIcon"), "profile_1001");
    EXPECT_EQ(NodePath("GOSelectIcon").Shown().size(), 1u);
    EXPECT_EQ(Read("LBSealName"), Lines{"a"});
    EXPECT_FALSE(NodePath("markInUse").Shown().empty());
}

TEST_F(Seals, ANewOneIsWornOnThePageAndOnTheMainScreen) {
    Arrange([](Player& player) {
        Progress(player, 205, 99);
        player.account->achieves[205]->level = 2;
        player.account->currentSeal = 1;
    });
    user.Init(account);
    panels.ShowPanel(App::Enum::UI_PANEL::MAIN_PANEL);
    Open("GOTabAccountProfile");
    EXPECT_EQ(PictureOf("AccountIconGrp/icon"), "profile_1001");
    Click("SealGroup[1]/SealItem[2]");
    Click("buttonUse");
    Settle();
    EXPECT_EQ(PictureOf("SPAccountIcon"), "profile_1002");
    EXPECT_EQ(PictureOf("AccountIconGrp/icon"), "profile_1002");
}

TEST_F(Seals, ThePageOpensWhereSomethingCanBeClaimed) {
    const auto tab = [] {
        for (const char* page :
             {"accountDescriptionGroup", "accountUserProfileGroup", "achievementGroup", "tutorialGroup"})
            if (!NodePath(page).Shown().empty()) return std::string(page);
        return std::string();
    };
    Open();
    EXPECT_EQ(tab(), "accountDescriptionGroup");
    Arrange([](Player& player) { Progress(player, 102, 5); });
    Open();
    EXPECT_EQ(tab(), "achievementGroup");
    Arrange([](Player& player) { player.account->maxLv = 3; });
    Open();
    EXPECT_EQ(tab(), "tutorialGroup");
}

}  // namespace
