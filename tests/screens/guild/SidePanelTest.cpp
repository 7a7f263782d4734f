/*
 * Exercises the chat panel that slides out at the side of the screen, for members of a guild and
 * for players without one. Ann's client is the one being looked at, while Bo acts through requests
 * of their own, and server edits write the guild's news. The tests read what the panel shows, when
 * it opens or shuts by itself, and what it clears when the guild is lost. Pull works as a switch,
 * so each test has to know whether the panel is out before calling it.
 */
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/ScrollView.h"
#include "net/operations/Missions.h"
#include "screens/guild/chat/GuildChatItem.h"
#include "tests/screens/guild/GuildScreens.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/views/Data.h"
#include "ui/views/GuildChat.h"

namespace {

using App::Enum::GUILD_MSG_TYPE;
using testing::_;
using testing::ElementsAre;

class SidePanel : public GuildScreens {
protected:
    using Lines = std::vector<std::string>;

    static void Pull() { Click("buttonOpen"); }
    bool IsOut() { return panels.As<App::UI::IGuildChatingPanel>(GUILD_CHATING_PANEL)->IsOpen(); }
};

// Ann has founded a guild, and Bo is in it.
class MembersPanel : public SidePanel {
protected:
    // Bo is a data member and so exists before this body runs. Their request has to come before
    // the edit, which admits whichever player it is handed.
    MembersPanel() {
        Found("Wicks");
        panels.CloseAllSubPanel();
        bo.Ask<AccountGet>();
        server.Edit(
            [&](Player& player) { Practice::Guilds::In(player).ById(guild.Data()->gid).Admit(player.Id(), NORMAL); });
    }

    static bool HasBubble() {
        // Other marks may hang on the button as well, so the sprite's name decides; with no marks
        // shown the answer is false.
        const auto isBubble = [](const Ref<Node>& mark) { return mark->Get<Sprite>()->SpriteName() == "bubble"; };
        return std::ranges::any_of(NodePath("buttonOpen/notiObjs").Shown(), isBubble);
    }
    void Say(const std::string& words) {
        bo.Ask<GuildChatSend>(Make<GuildChatSend::Req>(words));
        Rest();
    }
    // News about Bo.
    void Tell(GUILD_MSG_TYPE type, const Lines& about = {}) {
        server.Edit([&](Player& player) {
            const Practice::Membership member(player);
            member.hall.Write(player, member.self, type, about);
        });
        Rest();
    }
    // What the rows say, from the highest to the lowest.
    static Lines Rows() {
        // Sorting by falling height gives the order on screen, whichever kind of label a row uses.
        // Two labels at the same height would share a key, and the later one would replace the
        // first.
        std::map<float, std::string, std::greater<>> rows;
        for (const char* label : {"labelNickname", "labelMessage", "labelSystemMessage"})
            for (const Ref<Node>& node : NodePath(std::string("GuildChatingPanel/GuildChatItem/") + label).Shown())
                rows[node->WorldPosition().y] = node->Get<Label>()->GetText();
        Lines texts;
        for (const auto& [height, text] : rows) texts.push_back(text);
        return texts;
    }

    Fellow bo{server, "Bo"};
};

TEST_F(MembersPanel, ANameStandsOnceAboveItsLinesAndABubbleCallsWhoDoesNotLook) {
    EXPECT_FALSE(HasBubble());
    server.MoveClock(9 * 3600);
    Say("There is a light on the far bridge, and nobody knows who lit it");
    EXPECT_TRUE(HasBubble());
    Pull();
    EXPECT_FALSE(HasBubble());
    // A long message is broken into three rows, each with its trailing space kept, under a single
    // name. The next message gets the name again, even from the same speaker.
    EXPECT_THAT(Rows(), ElementsAre("Bo", "There is a light on the far ", "bridge, and nobody knows who ", "lit it"));
    Say("I do");
    EXPECT_FALSE(HasBubble());
    EXPECT_THAT(Rows(), ElementsAre("Bo", _, _, _, "Bo", "I do"));
    // Nine hours were added before Bo spoke, so the clock began at noon.
    EXPECT_EQ(Read("GuildChatingPanel/labelTime"), "27/01/01 21:00");
}

TEST_F(MembersPanel, ANameOpensItsOwnersSheetWhileTheyAreAMember) {
    Tell(GUILD_MSG_TYPE::JOIN);
    Say("I do");
    Pull();
    const auto tap = [&] {
        // The label only helps to find the row; the tap goes to the node of the chat item above
        // it.
        NodePath("GuildChatingPanel/labelNickname")
            .Shown()
            .at(0)
            ->GetAbove<GuildChatItem>()
            ->GetNode()
            ->Send("OnClick");
        Rest();
        return panels.IsOpen(GUILD_USER_INFO_PANEL);
    };
    EXPECT_TRUE(tap());
    EXPECT_EQ(Read("LBUserNick"), "Bo");
    // The sheet has to be closed again, or the second tap would find it open and prove nothing.
    panels.End(GUILD_USER_INFO_PANEL);
    Rest();
    bo.Ask<GuildOut>();
    Rest();
    EXPECT_FALSE(tap());
}

TEST_F(MembersPanel, WithoutItsNewsTheTalkStaysWhereItWasScrolledTo) {
    Pull();
    // Enough lines to scroll through. The JOIN_REQ is told before the rows are recorded, so
    // whatever it adds must survive the filter, unlike the five kinds of news in tellAll.
    for (int i = 0; i < 20; ++i) bo.Ask<GuildChatSend>(Make<GuildChatSend::Req>("Hm"));
    Tell(GUILD_MSG_TYPE::JOIN_REQ);
    const Lines talk = Rows();
    const auto tellAll = [&] {
        Tell(GUILD_MSG_TYPE::MIMIC_REWARD, {"1005", "1"});
        Tell(GUILD_MSG_TYPE::KINGDOM_JACKPOT, {"1", "1005"});
        Tell(GUILD_MSG_TYPE::RAID_OPEN, {"1"});
        Tell(GUILD_MSG_TYPE::RAID_CANCEL);
        Tell(GUILD_MSG_TYPE::RAID_KILL, {"1"});
    };
    tellAll();
    EXPECT_NE(Rows(), talk);
    Click("GuildChatingPanel/GOChatFilterGrp");
    EXPECT_EQ(Rows(), talk);

    const auto view = NodePath("GuildChatingPanel/scroll").Shown().at(0)->Get<ScrollView>();
    // Moves away from where new lines arrive and waits for the view to come to rest. From then on
    // hidden news must not shift it at all, hence the exact comparison, while a spoken line must.
    view->MoveBy({0, -280});
    Loop::Run(1);
    const float place = view->Amount();
    tellAll();
    Tell(GUILD_MSG_TYPE::EDIT_INFO);
    EXPECT_EQ(view->Amount(), place);
    Say("Hm?");
    EXPECT_NE(view->Amount(), place);
}

// An input method may take the focus from who types. What was asked for in the open panel does not open it again.
TEST_F(MembersPanel, ShutsWhenTheGameIsLeft) {
    // Losing the focus and getting it back at once is how leaving the game looks to the panel. It
    // shuts then, unless the text field is selected.
    const auto leave = [] {
        Loop::SetFocus(false);
        Loop::SetFocus(true);
    };
    const auto field = NodePath("GuildChatingPanel/GOGuildChatInput");
    Pull();
    field.Shown().at(0)->Get<TextInput>()->SetSelected(true);
    leave();
    EXPECT_TRUE(IsOut());
    field.Shown().at(0)->Get<TextInput>()->SetSelected(false);

    // The answer takes a second and the game is left after 0.2, so it arrives at a panel already
    // shut and must not bring it back.
    server.mischief.Plan("_raid_boss_info", Trick::Delay(1));
    NodePath("GuildChatingPanel/buttonRaid").Shown().at(0)->Send("OnClick");
    Loop::Run(0.2);
    leave();
    EXPECT_FALSE(IsOut());
    Rest();
    EXPECT_FALSE(IsOut());
}

TEST_F(MembersPanel, ShutsOnWhoIsSentAwayAndOffersOtherGuilds) {
    // Missions and a chat line are put in place first, since finding both lists empty afterwards
    // would otherwise say little.
    Global::Data::User().SetMissions(Ask<GuildMissionList>()->newMissionList);
    Pull();
    Say("Farewell");
    Meet(4, 1);
    const auto edit = Make<GuildMemEdit::Req>();
    edit->uuid = Member("Ann")->uuid;
    // Giving a member the grade QUIT is how they are sent away; here Bo does it to Ann.
    edit->grade = static_cast<int>(QUIT);
    EXPECT_EQ(bo.Ask<GuildMemEdit>(edit)->result, Result::SUCCESS);
    Rest();
    EXPECT_FALSE(IsOut());
    EXPECT_TRUE(Global::Data::User().Missions().empty());
    EXPECT_TRUE(Global::UI::Data().GuildChat().chatList.empty());
    Pull();
    EXPECT_TRUE(Shows("GOJoinButtonAble"));
    EXPECT_FALSE(Shows("buttonGuildInfo"));
}

TEST_F(MembersPanel, OreIsCountedOnAfterAnAnswerBetweenTwoSeasonsOrNone) {
    const auto isCountedOn = [&](const char* label) {
        server.Edit([&](Player& player) {
            // Ann is looked up as the guild's first member, because the player handed to the edit
            // need not be Ann.
            auto& ann = Practice::Guilds::In(player).ById(guild.Data()->gid).members.at(0);
            ann.AddCandy(guild.Season->idx, 7010, 44);
        });
        const std::string before = Read(label);
        // The ore is asked for about every ten seconds, so half a second more takes in one round.
        // The label was read before that and still shows the old count.
        Loop::Run(10.5);
        return Read(label) != before;
    };
    server.mischief.Plan("_guild_mimic_candy", Trick::Refuse("__guild_not_reward_period"));
    Pull();
    EXPECT_TRUE(isCountedOn("LBCandy1"));
    Click("buttonGuildInfo");
    for (const Trick& trick : {Trick::Refuse("__guild_not_reward_period"), Trick{Trick::IGNORE}}) {
        // With ALWAYS the trick lasts the whole minute instead of one request. After it is
        // cleared, ten seconds give the count time to start again, both after refusals and after
        // requests that got no answer.
        server.mischief.Plan("_guild_mimic_candy", trick, Practice::Mischief::ALWAYS);
        Loop::Run(60);
        server.mischief.Clear();
        Loop::Run(10);
        EXPECT_TRUE(isCountedOn("LBCandyInfoMy[1]"));
    }
    EXPECT_NE(Read("Hungry/lbOreTimeLeft"), "");
}

TEST_F(SidePanel, ReachesAsFarAsAWideScreenHasMore) {
    const auto body = [] { return NodePath("mainMenuPanel").Shown().at(0); };
    // The way grows by half of what the screen is wider than 1280 at a height of 720. 2340 by 1080
    // comes to 1560 by 720, so 280 more, and 476 + 140 = 616. 1920 by 1080 has the same shape as
    // 1280 by 720 and adds nothing.
    for (const auto& [width, height, way] :
         {std::tuple(1280, 720, 476.f), {1920, 1080, 476.f}, {1440, 720, 556.f}, {2340, 1080, 616.f}}) {
        SCOPED_TRACE(width);
        Screen::SetSize(width, height);
        Loop::Step();
        const float shut = body()->LocalPosition().x;
        Pull();
        EXPECT_FLOAT_EQ(shut - body()->LocalPosition().x, way);
        EXPECT_FLOAT_EQ(NodePath("leftPivotAnchorObject").Shown().at(0)->size.x, way);
        // Shuts the panel again, so that the next size is measured from the shut position too.
        Pull();
    }
}

TEST_F(SidePanel, GuildsAreForPartiesOfSomeLevel) {
    const auto grow = [&](int level) {
        // The level changes on the server first, then the client's user is set up anew and the
        // panel reloaded, as an open panel is not expected to notice by itself.
        Arrange([=](Player& player) { player.account->partyLv = level; });
        Global::Data::User().Init(account);
        panels.GetActiveBasePanel(GUILD_CHATING_PANEL)->Reload();
    };
    grow(1);
    Pull();
    // At level 1 all four buttons are tried, the disabled ones included; none may open a panel or
    // shut this one.
    for (const char* button : {"buttonJoin", "buttonCreate", "GOJoinButtonDisAble", "GOCreateButtonDisAble"}) {
        Click(button);
        EXPECT_TRUE(IsOut());
        EXPECT_EQ(panels.OpenSubPanels(), 0);
    }
    EXPECT_FALSE(Shows("GOJoinButtonAble") || Shows("GOCreateButtonAble"));
    grow(2);
    EXPECT_TRUE(Shows("GOJoinButtonAble") && Shows("GOCreateButtonAble"));
}

TEST_F(SidePanel, BothWaysToTheListEndInAGuild) {
    for (const char* way : {"buttonJoin", "GOJoinButtonAble"}) {
        SCOPED_TRACE(way);
        Pull();
        Click(way);
        EXPECT_FALSE(IsOut());
        Click("GuildJoinListItem[3]");
        Click("GOGulidJoinBtn");
        EXPECT_FALSE(panels.IsOpen(GUILD_JOIN_PANEL) || panels.IsOpen(GUILD_INFO_PANEL) || IsOut());
        Pull();
        EXPECT_TRUE(Shows("buttonGuildInfo"));
        // Leaves the guild so that the second way starts without one. This has to shut the panel
        // too, since the next Pull would otherwise close it instead of opening it.
        guild.Out(nullptr);
        Rest();
    }
}

}  // namespace
