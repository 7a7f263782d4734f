/*
 * Tests the rank screens with lists that are published as files for the day before, in the form in
 * which the client downloads them. Publish and PublishContest put them where the panel looks, so
 * they have to be called before it opens. A single row is tested on its own, then a hundred
 * players in nine reused rows together with the winners of two contests, and finally a list that
 * can't be read.
 */
#include <gmock/gmock.h>

#include "core/codec/Zlib.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Button.h"
#include "model/user/Zone.h"
#include "net/connection/TransQueue.h"
#include "net/records/RankTopList.h"
#include "practice/Server.h"
#include "screens/ranks/UserStageRankItem.h"
#include "tests/support/ScreenTest.h"
#include "ui/widgets/ZYUIWrapContent.h"

namespace {

using enum App::Enum::UI_PANEL;
using App::Net::RankTopList;
using Lines = std::vector<std::string>;

class Ranks : public ScreenTest {
protected:
    Ranks() {
        Global::Data::User().Init(account);
        // Lets queued transfers go on in each input phase, so that downloads advance while a test
        // runs the loop.
        Loop::At(Loop::Phase::INPUT).Add([] { App::Net::TransQueue::Inst().Next(); });
    }

    // Yesterday's winners of a contest, the first one first.
    void PublishContest(const std::string& contest, const Lines& nicks) {
        // Places count from 1, and a comma goes before each entry but the first. Two names give
        // two objects ranked 1 and 2.
        std::string entries;
        for (size_t place = 1; place <= nicks.size(); ++place)
            entries += Text::Format(R"({0}{{"ranking": {1}, "context": {{"nick": "{2}"}}}})", place == 1 ? "" : ",",
                                    place, nicks[place - 1]);
        server.content.Publish(Text::Format("/live/rank/{0}/{0}.2026-12-31", contest),
                               Zlib::Zip("{\"ranker\": [" + entries + "]}"));
    }
    // Yesterday's list of the story map.
    void Publish(const std::string& text) {
        // Takes the bytes as they are, so that a test can also publish something that isn't
        // packed; a valid list has to be zipped by the caller.
        server.content.Publish(Text::Format("/live/rank/stage/map1/stage.rank.info.global.top100.map1.zone{0}.261231",
                                            Util::GetGlobalZoneID()),
                               text);
    }
};

TEST_F(Ranks, ARowShowsWhatItsEntryHas) {
    const Ref<UserStageRankItem> row =
        Instantiate("UI/Rank/UserStageRankItem", panels.UIRoot())->Get<UserStageRankItem>();
    // A guild is shown when it has both a name and a usable emblem: with a flagcolor of 1000,
    // without an emblem or without a name it is "No guild". An unknown sealId falls back to
    // profile_3001. Laurel and ground exist for the first three places.
    const struct {
        const char* entry;
        std::string guild, face;
        int place;  // of the laurel and the ground; 0: none
    } cases[] = {
        {R"({"ranking": 1, "sealId": 3, "guildName": "Wicks",
             "guildEmblem": {"flagcolor": 1002, "pattern": 2001, "mark": 3001}})",
         "Wicks", "profile_1002", 1},
        {R"({"ranking": 3, "sealId": 99999, "guildName": "Wicks",
             "guildEmblem": {"flagcolor": 1000, "pattern": 2001, "mark": 3001}})",
         "No guild", "profile_3001", 3},
        {R"({"ranking": 4, "sealId": 3, "guildEmblem": {"flagcolor": 1002, "pattern": 2001, "mark": 3001}})",
         "No guild", "profile_1002", 0},
        {R"({"ranking": 1, "sealId": 3, "guildName": "Wicks"})", "No guild", "profile_1002", 1},
    };
    for (const auto& [entry, guild, face, place] : cases) {
        // A new entry for each case, as decoding leaves absent fields alone and the guild of the
        // case before would remain. The row is reused on purpose and has to clear itself.
        RankTopList::DailyStageAck::Summary item;
        Json::DecodeInto(entry, item);
        row->Init(item);
        EXPECT_EQ(Read("Grade"), guild) << entry;
        EXPECT_EQ(NodePath("Face").Single()->Get<Sprite>()->SpriteName(), face) << entry;
        EXPECT_EQ(Shows("Laurel"), place > 0) << entry;
        for (int ground = 1; ground <= 3; ++ground)
            EXPECT_EQ(Shows(Text::Format("Ground{0}", ground)), ground == place) << entry;
    }
}

TEST_F(Ranks, AHundredPlayersPassThroughNineRows) {
    RankTopList::DailyStageAck list;
    for (int place = 1; place <= 100; ++place) {
        const auto entry = list.ranker.emplace_back(Make<RankTopList::DailyStageAck::Summary>());
        entry->ranking = place;
        entry->nick = Text::Format("Wick{0}", place);
        // Players at odd places have no guild, which is what tells the rows apart by their Cloth
        // below.
        if (place % 2 == 1) continue;
        entry->guildName = "Wicks";
        entry->guildEmblem = Make<App::Net::Guild::Emblem>();
        Json::DecodeInto(R"({"flagcolor": 1002, "pattern": 2001, "mark": 3001})", *entry->guildEmblem);
    }
    Publish(Zlib::Zip(Json::Encode(list)));
    // Wick99 is found in one contest and Wick100 in the other, so the Medal and the Ring of the
    // last rows come from different lists.
    PublishContest("mine", {"Wick3", "Wick99"});
    PublishContest("cave", {"Wick100", "Wick2"});
    panels.ShowPanel(RANK_PANEL);
    Loop::Run(1);
    EXPECT_EQ(Read("UserStageRankItem[1]/Nick"), "Wick1");

    const Ref<Node> rows = NodePath("StageRows").Single();
    // Counts from 0, so 99 is the last of the hundred.
    rows->Get<ZYUIWrapContent>()->SetFocus(99);
    Loop::Run(3);
    EXPECT_EQ(rows->ChildCount(), 9);
    Lines last;
    for (const Ref<Node>& row : NodePath("UserStageRankItem").Shown()) {
        std::string text = row->FindBelow("Nick")->Get<Label>()->GetText();
        // The badges are added in this fixed order, so Wick100, with a guild and a won contest,
        // reads "Wick100 Cloth Ring".
        for (const char* badge : {"Cloth", "Medal", "Ring", "Laurel"})
            if (row->FindBelow(badge)->IsActiveInHierarchy()) text += Text::Format(" {0}", badge);
        last.push_back(text);
    }
    // The row that showed the first player has been given to another one.
    EXPECT_THAT(last, testing::Not(testing::Contains("Wick1")));
    // Further rows may be visible around these four, so the list is not compared as a whole.
    EXPECT_THAT(last, testing::IsSupersetOf({"Wick97", "Wick98 Cloth", "Wick99 Medal", "Wick100 Cloth Ring"}));
}

TEST_F(Ranks, AListThatCannotBeReadIsToldAndLeavesTheOthersUsable) {
    // Plain text instead of a packed list, so reading it fails after the download itself went
    // well.
    Publish("no list at all");
    panels.ShowPanel(RANK_PANEL);
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }));
    // The sign of a running download has to go in spite of the failure, or it would cover the
    // screen.
    EXPECT_FALSE(panels.IsOpen(SMALL_CONNECTING_PANEL));
    EXPECT_FALSE(Shows("UserStageRankItem"));
    panels.BackBtnCtrl();
    Loop::Run(0.6);
    Click("mapMenu/buttonOpen");
    Loop::Run(0.3);
    // Another map has a list of its own, which must still load after the first one failed.
    Click("Map2");
    Loop::Run(1);
    EXPECT_EQ(Read("UserStageRankItem[1]/Nick"), "Wickerwren");
}

}  // namespace
