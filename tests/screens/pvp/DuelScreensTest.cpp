// What the screens of duels say about a match and about the league.
#include <gmock/gmock.h>

#include "battle/tools/FieldScene.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "modes/pvp/PvP.h"
#include "screens/pvp/PvPRewardInfoItem.h"
#include "tables/Tables.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"

namespace {

using namespace App::Net;
using enum App::Enum::UI_PANEL;
using Global::Data::User;
using testing::ElementsAre;

std::string TextOf(const std::string& path) {
    return NodePath(path).Single()->Get<Label>()->GetText();
}

// False for a node that is hidden as well as for one that doesn't exist, so a misspelt path passes
// an EXPECT_FALSE unnoticed.
bool Shows(const std::string& path) {
    return !NodePath(path).Shown().empty();
}

TEST_F(ServerTest, ADuelsResultComparesWithTheLastOne) {
    // The 100 points are the base of all totals below: 112, 94 and 100.
    Arrange([](Practice::Player& player) {
        player.account->pvp->league = 1;
        player.account->pvp->points = 100;
        player.account->pvp->team = {1001};
    });
    User().Init(account);
    // The opponent is fetched and settled before the game starts, since the start is the start of
    // that match.
    User().PvPGetNext(nullptr);
    Settle();
    User().PvPGameStart(nullptr);
    Settle();
    const auto duel = Make<App::Game::PvP>();
    FieldScene::Create()->Play(duel);
    duel->Load();
    // Held here so that each case can put the same match back on the user before its panel opens.
    const Ref<PvPGameStartAck> match = User().pvpInfo;

    // A smaller rank is better: from 12 to 9 is a rise of 3 and from 9 to 12 a fall of 3. The rank
    // before comes from the match and the new one from the answer. A draw shows a green +0 as its
    // icon but a plain dash in the totals.
    const struct {
        int result, points, rankBefore, rank;
        const char *group, *icon, *gain, *total, *place;
    } cases[] = {
        {1, 12, 12, 9, "winGroup", "[37FF37]+12[-]", "X12", "Points:112 ([37FF37]▲ 12[-]) ",
         "Rank:9 ([37FF37]▲ 3[-]) "},
        {2, -6, 9, 12, "loseGroup", "[FF3737]-6[-]", "-6", "Points:94 ([FF3737]▼ 6[-]) ", "Rank:12 ([FF3737]▼ 3[-]) "},
        {3, 0, 5, 5, "drawGroup", "[37FF37]+0[-]", "X0", "Points:100 (-) ", "Rank:5 (-) "},
    };
    for (const auto& test : cases) {
        const auto ack = Make<PvPGameEnd::Ack>();
        ack->pvpResult = test.result;
        ack->point = test.points;
        ack->ranking = test.rank;
        ack->boxID = 101;
        ack->pvp = Make<PvP>();
        ack->pvp->points = 100 + test.points;
        ack->diamond = Make<Asset>();
        ack->diamond->cost = "5";
        User().pvpInfo = match;
        match->ranking = test.rankBefore;
        Global::UI::Panel().ShowPanel(App::UI::DuelResultOpening{ack});
        // Checks all three groups, so that the right one being visible doesn't hide a second one
        // left on.
        for (const std::string group : {"winGroup", "loseGroup", "drawGroup"})
            EXPECT_EQ(Shows(group), group == test.group) << test.result;
        EXPECT_THAT(std::vector({TextOf("labelPointIcon"), TextOf("labelPoint"), TextOf("labelPoints"),
                                 TextOf("labelRanks"), TextOf("labelDiamond"), TextOf("labelBuff")}),
                    ElementsAre(test.icon, test.gain, test.total, test.place, "X5", "X30s"));
        // The next case opens the same panel, so this one is ended and given time to go.
        Global::UI::Panel().End(PVP_RESULT_PANEL);
        Loop::Run(1);
    }
}

TEST_F(ServerTest, EachPlaceOfALeagueHasItsPay) {
    const auto item = Template::Find("UI/PvP/PvPRewardInfoItem").Instantiate(Node::Create("List"));
    // One item is filled again and again, with four, three and then two rewards, so a slot left
    // over from the row before would show up as an extra text.
    const auto shown = [&](int row) {
        item->Get<PvPRewardInfoItem>()->Init(Table::Reader().PvPReward[row]);
        std::vector<std::string> texts{TextOf("LBRanking")};
        for (const char slot : {'1', '2', '3', '4'})
            if (Shows(std::string("GOReward_") + slot)) texts.push_back(TextOf(std::string("LBCost_") + slot));
        return texts;
    };
    // A place of its own is a single number, a span has both ends, and the last row is open at the
    // top, with its trailing blank.
    EXPECT_THAT(shown(101), ElementsAre("1", "X 400", "X 25", "X 3", "X 1"));
    EXPECT_THAT(shown(106), ElementsAre("51 ~ 100", "X 200", "X 8", "X 1"));
    EXPECT_THAT(shown(109), ElementsAre("1001 ~ ", "X 110", "X 3"));
}

}  // namespace
