/*
 * Tests the mailbox from delivery to reward: letters are put into the account on the practice
 * server, fetched into User(), claimed through the panel, and checked by the lines of the reward
 * window and the state of each letter. Deliver must come before Open, which fetches the box once
 * and shows it. Won reads a window and closes it, so it is called once for each claim. Planned
 * delays and refusals of the server show what a slow or broken claim leaves behind. The wording of
 * letters is tested without any panel.
 */
#include "core/time/CUtils.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "net/operations/Mail.h"
#include "practice/account/Mailbox.h"
#include "screens/mail/Letter.h"
#include "screens/mail/NoticeMailItem.h"
#include "screens/mail/RewardPanel.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using App::Net::InBox;
using App::Net::InBoxList;
using App::Net::RewardItem;
using Global::Data::User;
using Practice::Player;
using Practice::Trick;
using Lines = std::vector<std::string>;

class Mail : public ServerTest {
protected:
    Mail() { User().Init(account); }

    // Rewards as {kind, value, count}.
    void Deliver(int category, std::initializer_list<std::array<int, 3>> items, int copies = 1) {
        // The edit gets a vector, because an initializer_list does not keep its elements alive
        // when it is copied. Note the order below: the triples give the value before the count,
        // RewardItem takes the count first.
        server.Edit([=, items = std::vector(items)](Player& player) {
            for (int i = 0; i < copies; ++i) {
                const auto mail = Make<InBox>();
                mail->category = category;
                if (category == 17) mail->body = "101";
                for (const auto& [type, value, count] : items)
                    mail->items.push_back(Make<RewardItem>(type, count, value));
                player.notes.Page<Practice::Mailbox>().Deliver(mail);
            }
        });
    }
    void Open() {
        User().SetInBox(Ask<InBoxList>());
        panels.ShowPanel(UI_PANEL::REWARD_PANEL);
        Loop::Run(0.6);
    }
    // Takes the first node on show under that path; at(0) throws if there is none, so a hidden
    // button fails the test.
    void Click(const std::string& path) {
        NodePath(path).Shown().at(0)->Send("OnClick");
        Settle();
        Loop::Run(0.6);
    }
    // The lines of the reward window, which is then closed.
    Lines Won() {
        Lines lines;
        // Every line begins with the three characters "[-]", which are cut off by length.
        for (const Ref<Node>& node : NodePath("RewardInfoItem/label").Shown())
            lines.push_back(node->Get<Label>()->GetText().substr(std::string("[-]").size()));
        EXPECT_TRUE(panels.IsOpen(UI_PANEL::REWARD_INFO_PANEL));
        // Closing the window and running on would bring up another one that was queued, which the
        // check below then reports.
        panels.End(UI_PANEL::REWARD_INFO_PANEL);
        Loop::Run(0.6);
        EXPECT_FALSE(panels.IsOpen(UI_PANEL::REWARD_INFO_PANEL)) << "a second window was waiting";
        return lines;
    }
    // One digit for each letter in the order of the list: "211" means that the first is taken and
    // the other two are still open.
    static std::string States() {
        std::string states;
        for (const Ref<InBox>& mail : User().InboxList) states += std::to_string(mail->state);
        return states;
    }
    static std::string Read(const std::string& path) { return NodePath(path).Single()->GetBelow<Label>()->GetText(); }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(Mail, ThirtyLettersAreClaimedIntoOneWindowAndTheWalletAgreesWithTheServers) {
    // The letters add up to 10 + 9 + 1 + 1 + 8 + 1 = 30. Kinds 4 and 40 share one line, 10 x 10 +
    // 10 x 5 = 150 diamonds; the coins come to 9 x 3 = 27 and the boxes to 9 x 2 = 18.
    Deliver(5, {{4, 0, 10}, {40, 0, 5}, {2, 1001, 1}}, 10);
    Deliver(5, {{10, 0, 3}, {99, 101, 2}, {2, 1003, 1}}, 9);
    Deliver(5, {{6, 1003, 1}});
    Deliver(5, {{6, 1004, 1}, {11, 3, 1}});  // the effect is given, but has no line
    Deliver(3, {}, 8);                       // plain words
    Deliver(8, {});                          // a call to a raid, which stays
    Open();
    Click("buttonClaimAll");
    EXPECT_EQ(Won(), (Lines{"Wooden Box x 18", "Tavikoo x 1", "Sora x 1", "Diamond x 150", "Duel Coin x 27",
                            "[Epic]Strap Hinge x 9", "[Normal]Gatepost x 10"}));
    EXPECT_EQ(States(), std::string(30, '2'));
    for (const ASSET asset : {ASSET::DIAMOND, ASSET::PVP_COIN}) {
        // Kept before Reset, as the wallet is then built again from the server's account and the
        // two are compared.
        const BigInteger shown = User().Assets()[asset]->Value();
        User().Reset();
        User().Init(FetchAccount());
        EXPECT_EQ(shown, User().Assets()[asset]->Value());
    }
}

// Whichever page is in front; a claim that ends early leaves the lists right as well.
TEST_F(Mail, OneRefusedInTheMiddleTakesNothingFromTheOthers) {
    Deliver(5, {{4, 0, 10}}, 3);
    Deliver(17, {{99, 101, 1}});
    Open();
    Click("tabPackage");
    // The delay holds the first request back long enough to plan the refusal while it travels, so
    // the refusal meets the second one.
    server.mischief.Plan("_inbox_accept", Trick::Delay(0.1));
    // Sent to the node directly, because Click looks among the nodes on show and the package page
    // is in front.
    NodePath("RewardPanel").Single()->FindBelow("buttonClaimAll")->Send("OnClick");
    server.mischief.Plan("_inbox_accept", Trick::Refuse("__not_saved"));
    Settle();
    Loop::Run(0.6);
    // The first letter's 10 diamonds are shown although the claim broke off. The other two letters
    // stay open and give 2 x 10 = 20 when claimed again.
    EXPECT_EQ(Won(), Lines{"Diamond x 10"});
    EXPECT_EQ(States(), "211");

    Click("packageGroup/GOClaimBtn");
    EXPECT_EQ(Won(), Lines{"Wooden Box x 1"});
    EXPECT_EQ(User().InboxNoticeList[0]->state, InBox::TAKEN);
    Click("tabMail");
    Click("buttonClaimAll");
    EXPECT_EQ(Won(), Lines{"Diamond x 20"});
    EXPECT_EQ(States(), "222");
    EXPECT_FALSE(NodePath("buttonClaimAllDisabled").Shown().empty());
}

// The receipts of plain letters may still travel when everything is claimed.
TEST_F(Mail, ALetterIsNotAskedForTwice) {
    Deliver(3, {});
    Deliver(5, {{4, 0, 10}});
    // With answers 2 seconds late, the reward can be on show before the plain letter's receipt is
    // back. Two answers for two letters prove that neither was asked for twice.
    server.mischief.Plan("_inbox_accept", Trick::Delay(2));
    Open();
    Click("buttonClaimAll");
    EXPECT_EQ(Won(), Lines{"Diamond x 10"});
    EXPECT_EQ(server.journal.Answered("_inbox_accept").size(), 2u);
}

TEST_F(Mail, TheWholeBoxCanBeClaimedWithOneRequest) {
    Deliver(5, {{4, 0, 10}}, 2);
    Open();
    // Calls the panel's method instead of clicking. Rewards from this one request are listed
    // letter by letter, not added up as with the button.
    NodePath("RewardPanel").Single()->Get<RewardPanel>()->ClickAllRecv();
    Settle();
    Loop::Run(0.6);
    EXPECT_EQ(Won(), (Lines{"Diamond x 10", "Diamond x 10"}));
    EXPECT_EQ(States(), "22");
}

TEST_F(Mail, EachKindOfLetterHasItsOwnWords) {
    // Values in a body may be numbers or strings, as the two rankings show. A league without a
    // name appears as it was sent, grade 16 turns into Nightmare 1, and a body that holds no
    // values leaves gaps and Tier 0 instead of failing.
    const struct {
        int category;
        std::string body, title, contents, sender;
    } cases[] = {
        {5, "", "A present for you", "Thank you for keeping the lights on. Open it while it is warm.",
         "From the Troupe"},
        {7, R"({"league":"3","ranking":12})", "Your duel league",
         "Copper League, rank 12. Well fought! Here is your reward.", "From the duel stage"},
        {7, R"({"league":"99","ranking":"1"})", "Your duel league", "99, rank 1. Well fought! Here is your reward.",
         "From the duel stage"},
        {8, R"({"opener":"Oz","grade":"2"})", "The gate is open: Tier 2", "Oz opened the raid: Tier 2. Come and help!",
         "From Oz"},
        {8, R"({"opener":"Oz","grade":"16"})", "The gate is open: Nightmare 1",
         "Oz opened the raid: Nightmare 1. Come and help!", "From Oz"},
        {9, R"({"idx":"0","nick":"Oz"})",
         "Beaten: ", "The last blow was Oz's. This is for everybody who helped against .", "From Oz"},
        {10, R"({"nick":"Oz"})", "A present from a friend", "Oz thought of you.", "Oz"},
        {13, R"({"battleCount":"4","grade":"2"})", "The raid is over", "Tier 2, fights: 4. Here is your share.",
         "From Oz"},
        {14, "{}", "Back from a mission", "Your heroes are home, and their pockets are full.", "Guild"},
        {17, "101", "Wooden Box", "Bought 3h ago: Wooden Box. Enjoy it!", "From the shop"},
        {17, "", "unKnown", "unKnown", "From the shop"},
        {19, "Plain words", "UI_OK_NOT", "Plain words", "From Oz"},
        {8, "no values at all", "The gate is open: Tier 0", " opened the raid: Tier 0. Come and help!", "From Oz"},
    };
    for (const auto& each : cases) {
        InBox mail;
        mail.category = each.category;
        // A title that shows up again only in category 19; the other kinds must put their own
        // words in its place.
        mail.title = "UI_OK_NOT";
        mail.body = each.body;
        mail.name = "Oz";
        const Letter letter(mail, "3h ago");
        EXPECT_EQ(letter.title, each.title);
        EXPECT_EQ(letter.contents, each.contents);
        EXPECT_EQ(letter.sender, each.sender);
    }
}

TEST_F(Mail, ANoticeIsClaimedByItself) {
    Deliver(5, {{4, 0, 10}});
    User().SetInBox(Ask<InBoxList>());
    const Ref<InBox> mail = User().InboxList[0];
    // The sender's line must come out without the GM_ in front.
    mail->name = "GM_Oz";
    // The row stands directly under the UI root, outside any panel, so the test has to destroy it
    // itself at the end.
    const Ref<Node> row = Instantiate("UI/Reward/NoticeItem", panels.UIRoot());
    row->Get<NoticeMailItem>()->Init(mail);
    EXPECT_EQ(Read("NoticeItem/labelTime"), "0s ago");
    EXPECT_EQ(Read("NoticeItem/labelSenderName"), "From Oz");
    Click("buttonClaimReward");
    EXPECT_EQ(Won(), Lines{"Diamond x 10"});
    EXPECT_FALSE(NodePath("buttonSetReceived").Shown().empty());
    row->Destroy();
}

}  // namespace
