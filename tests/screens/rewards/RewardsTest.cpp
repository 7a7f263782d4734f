/*
 * Opens the reward panel with prepared lists and checks its lines, its order among other panels
 * and its scrolling, then checks the single reward card in both of its styles. Open and Close run
 * the loop for half a second, so that the panel has settled before anything is read or closed.
 * Close uses the back key and therefore acts on whatever is on top, which the tests about queued
 * panels depend on.
 */
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "screens/rewards/CRewardItem.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

namespace {

using namespace App::Enum;
using App::Net::RewardItem;
using App::Net::RewardList;
using Lines = std::vector<std::string>;

// The triples are written as type, value, count, but RewardItem takes the count before the value,
// so the last two change places here.
RewardList Won(std::initializer_list<std::array<int, 3>> items) {
    RewardList list;
    for (const auto& [type, value, count] : items) list.push_back(Make<RewardItem>(type, count, value));
    return list;
}

class Rewards : public ServerTest {
protected:
    Rewards() { Global::Data::User().Init(account); }

    void Open(const std::vector<RewardList>& lists, const std::string& karma = "") {
        panels.ShowPanel(App::UI::RewardsOpening{.rewards = lists, .karma = karma});
        Loop::Run(0.5);
    }
    void Close() {
        panels.BackBtnCtrl();
        Loop::Run(0.5);
    }
    static Lines Read(const std::string& path) {
        Lines texts;
        for (const Ref<Node>& node : NodePath(path).Shown()) texts.push_back(node->Get<Label>()->GetText());
        return texts;
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(Rewards, StandLineByLineWithBothKindsOfDiamondsAsOne) {
    // Types 4 and 40 are both diamonds and are added up within one list, at the place of the
    // first: 100 + 50 gives 150, ahead of the gold. Lists are not merged with each other, so the
    // single diamond of the second list keeps its own line. Karma is shortened without rounding
    // up: 12345 becomes 12.34a.
    const struct {
        std::vector<RewardList> lists;
        std::string karma;
        Lines shown;
    } cases[] = {
        {{}, "", {}},
        {{}, "12345", {"[-]Karma x 12.34a"}},
        {{Won({{4, 0, 100}, {5, 0, 7}, {40, 0, 50}}), Won({{4, 0, 1}})},
         "",
         {"[-]Diamond x 150", "[-]Gold x 7", "[-]Diamond x 1"}},
        {{Won({{40, 0, 50}})}, "", {"[-]Diamond x 50"}},
        {{Won({{2, 1003, 2}, {99, 101, 3}, {6, 1002, 1}})},
         "",
         {"[-][Epic]Strap Hinge x 2", "[-]Wooden Box x 3", "[-]Umbra x 1"}},
    };
    for (const auto& each : cases) {
        Open(each.lists, each.karma);
        EXPECT_EQ(Read("RewardInfoItem/label"), each.shown);
        Close();
    }
    // Adding up the diamonds must happen on a copy. The third case was given three items and must
    // still have three after it was shown with two lines for them.
    EXPECT_EQ(cases[2].lists[0].size(), 3u) << "the caller's own list was changed";
}

TEST_F(Rewards, TellTheOpenerOnceAndMayBeOpenedAgainByThen) {
    int told = 0;
    const auto show = [&](Action onClosed) { panels.ShowPanel(App::UI::RewardsOpening{.onClose = onClosed}); };
    // The callback opens the same panel again while the first one is still being closed. The
    // second opening gets no callback, so the count must stay at 1.
    show([&] { ++told, show(nullptr); });
    Loop::Run(0.5);
    // After the first Close the panel is open because of the callback's own opening; the second
    // Close ends that one.
    for (const bool isOpen : {true, false}) {
        Close();
        EXPECT_EQ(told, 1);
        EXPECT_EQ(panels.IsOpen(UI_PANEL::REWARD_INFO_PANEL), isOpen);
    }
}

TEST_F(Rewards, OfTwoAnswersAtOnceAreShownOneAfterTheOther) {
    Open({Won({{4, 0, 1}})});
    // The first panel is still open here, so this list has to wait its turn instead of replacing
    // or joining the first.
    Open({Won({{4, 0, 2}})});
    for (const char* line : {"[-]Diamond x 1", "[-]Diamond x 2"}) {
        EXPECT_EQ(Read("RewardInfoItem/label"), Lines{line});
        Close();
    }
}

TEST_F(Rewards, StayBehindAMessageUntilTheBackKeyHasClosedThat) {
    panels.ShowMessage("The line is slow.");
    Open({Won({{4, 0, 1}})});
    // The back key reaches the message first. Only when that is gone do the rewards stand open.
    Close();
    EXPECT_FALSE(panels.IsOpen(UI_PANEL::POPUP_PANEL));
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::REWARD_INFO_PANEL));
}

TEST_F(Rewards, AFewStandInTheMiddleAndMoreScrollFromTheTop) {
    for (const int count : {5, 11}) {
        // This makes one list for each item, since equal rewards within a single list might be
        // joined and give fewer lines.
        Open(std::vector(count, Won({{1, 0, 1}})));
        const auto view = NodePath("RewardInfoPanel/scrollView").Single()->Get<ScrollView>();
        // Five lines fit into the view and stay centred; with eleven the content is fixed to the
        // top and can be dragged.
        EXPECT_EQ(view->CanDrag(), count > 5);
        EXPECT_EQ(view->contentPivot, count > 5 ? Anchor::TOP : Anchor::CENTRE);
        Close();
    }
}

// Slots have the shop's pictures. Some kinds have none, and no name.
TEST_F(Rewards, ADaysCardShowsItsKindInTheStyleOfItsTemplate) {
    const struct {
        REWARD_TYPE type;
        int idx;
        std::string inSlot, inLine, name;
    } cases[] = {
        {REWARD_TYPE::PVP_COIN, 0, "icon_honor_01", "icon_pcoin01", "Duel Coin"},
        {REWARD_TYPE::FREE_DIAMOND, 0, "icon_dia_01", "icon_dia_01", "Diamond"},
        {REWARD_TYPE::ARMS_BOX, 101, "icon_box_wood", "icon_box_wood", "Wooden Box"},
        {REWARD_TYPE::ARMS, 1001, "pc1001_1_icon", "pc1001_1_icon", "Gatepost"},
        {REWARD_TYPE::GOLD, 0, "", "", ""},
        {REWARD_TYPE::COSTUME, 100101, "", "", ""},
    };
    for (const bool isSlot : {true, false}) {
        // One card serves all kinds in turn, so a picture or name left over from the kind before
        // would show up. Gold and the costume come last for that reason: they must clear what the
        // weapon has set.
        const Ref<Node> card = Instantiate(isSlot ? "UI/Reward/RewardSlot" : "UI/Reward/RewardLine", panels.UIRoot());
        for (const auto& each : cases) {
            card->Get<CRewardItem>()->Init(static_cast<int>(each.type), 7, each.idx);
            // Stays empty if none of the three groups is active, which is what the kinds without a
            // picture expect.
            std::string picture;
            for (const char* group : {"goCommonGrp", "spArmsBox", "goWeaponGrp"})
                if (const auto node = card->FindBelow(group); node->IsActive())
                    picture = node->GetBelow<Sprite>()->SpriteName();
            EXPECT_EQ(picture, isSlot ? each.inSlot : each.inLine);
            EXPECT_EQ(card->FindBelow("labelText")->Get<Label>()->GetText(), each.name);
            EXPECT_EQ(card->FindBelow("labelBonus")->Get<Label>()->GetText(), "X 7");
        }
        card->Destroy();
    }
}

}  // namespace
