// The game dies while something is bought or claimed: before the server has heard of it, before its answer arrives, or
// right after it. What a letter holds comes once, and diamonds are paid for what there is.
#include "engine/content/Scenes.h"
#include "engine/journey/NodePath.h"
#include "engine/system/MemoryFiles.h"
#include "model/user/User.h"
#include "practice/account/Mailbox.h"
#include "screens/mail/MailEntry.h"
#include "screens/shop/BuyItemInfoPanel.h"
#include "screens/shop/buffs/BuffShopBuyPanel.h"
#include "tables/rows/CArmsShop.h"
#include "tests/support/ServerTest.h"
#include "tests/support/Taps.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using Global::Data::User;
using Global::UI::Panel;
using Practice::Player;
using Practice::Trick;

// The first two are played by the server's mischief: IGNORE loses the request, DROP the answer.
// For ANSWERED nothing is planned, and the client gets one more frame before it dies.
NAMED_ENUM(Moment, REQUEST_ON_ITS_WAY, ANSWER_ON_ITS_WAY, ANSWERED);

struct KilledDeed {
    const char* name;
    const char* api;
    int price;               // in diamonds; 0: it waits until it is claimed
    void (*act)();           // as the player's tap does it
    void (*goOn)() = [] {};  // what the player does after the restart

    friend void PrintTo(const KilledDeed& deed, std::ostream* out) { *out << deed.name; }
};

// Serves both as the deed and as what follows the restart. By then the letter may have been
// claimed and the button be gone, so the click depends on its being shown; otherwise nothing more
// is sent.
void ClaimAll() {
    OpenMailBox();
    Loop::Run(1);
    if (!NodePath("buttonClaimAll").Shown().empty()) Click("buttonClaimAll");
}

const KilledDeed KILLED_DEEDS[] = {
    {"Box", "_shop_buy_box", 40,
     [] { Open(BuyItemInfoPanel::Opening{.item = Table::Reader().ArmsShop[1011]}, "BuyItemInfoPanel/buttonBuy"); }},
    {"Buff", "_shop_buy_goods", 10, [] { Open(BuffShopBuyPanel::Opening{Table::Reader().Shop[3]}, "GOBuyBtn"); }},
    {"Speed", "_shop_buy_goods", 10, [] { Open(GAMESPEED_SHOP_PANEL, {}, "items[2]/buttonBuy"); }},
    {"Letter", "_inbox_accept", 0, ClaimAll, ClaimAll},
};

// Crosses four deeds with three moments. The server outlives the client, so its journal and
// balance can be held against what the restarted client shows.
class KilledClient : public OfflineServerTest, public testing::WithParamInterface<std::tuple<KilledDeed, Moment>> {
protected:
    KilledClient() {
        stepsConnection = false;
        server.Edit([](Player& player) {
            player.account->maxLv = 100;
            player.account->stage = 2;
            player.account->partyLv = 5;
            // Enough to pay the dearest deed twice, 2 x 40, so a second charge would show in the
            // balance instead of being refused for want of diamonds.
            player.SetBalance(ASSET::DIAMOND, 100);
            const auto mail = Make<App::Net::InBox>();
            mail->category = 5;
            mail->items.push_back(Make<App::Net::RewardItem>(static_cast<int>(REWARD_TYPE::STONE), 10, 0));
            player.notes.Page<Practice::Mailbox>().Deliver(mail);
        });
        Enter();
    }

    void Enter() {
        Scenes::Load("Logo");
        ASSERT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        Click("goStart");
        ASSERT_TRUE(StepUntil([] { return Panel().IsStageScene() && Panel().IsOpen(MAIN_PANEL); }));
        Loop::Run(1);
        Settle();
    }
    // Only what was on the disk by then is there at the next start.
    void Kill() {
        // The files are replaced before the restart, so that the new client reads this state. The
        // cast to a reference throws if another kind of Files is in use.
        Files::Use<MemoryFiles>(dynamic_cast<const MemoryFiles&>(Files::Inst()));
        RestartClient();
        // The restarted client's requests have to get through, whatever was planned for the old
        // one.
        server.mischief.Clear();
    }
    int Diamonds() {
        int diamonds = 0;
        server.Edit([&](Player& player) { diamonds = player.Balance(ASSET::DIAMOND).IntValue(); });
        return diamonds;
    }
};

TEST_P(KilledClient, HasWhatWasPaidForAndPaysOnce) {
    const auto& [deed, moment] = GetParam();
    const bool isLost = moment == Moment::REQUEST_ON_ITS_WAY, isFree = deed.price == 0;
    if (moment != Moment::ANSWERED) server.mischief.Plan(deed.api, isLost ? Trick::IGNORE : Trick::DROP);
    deed.act();
    ASSERT_TRUE(StepUntil([&] { return !server.journal.Arrived(deed.api).empty(); }));
    if (moment == Moment::ANSWERED) Loop::Step();
    Kill();
    Enter();
    deed.goOn();
    Settle();

    const auto arrived = server.journal.Arrived(deed.api);
    const size_t granted = std::ranges::count(arrived, "success", &Practice::Journal::Entry::result);
    // An ignored purchase costs nothing: Box ends with 0 granted and 100 diamonds, but with 1
    // granted and 60 if its answer was dropped. An ignored letter still waits at the server, so
    // goOn claims it: two requests arrive and one succeeds.
    EXPECT_EQ(granted, isLost && !isFree ? 0u : 1u);
    EXPECT_EQ(arrived.size(), isLost && isFree ? 2u : 1u);
    EXPECT_EQ(Diamonds(), 100 - deed.price * static_cast<int>(granted));
    EXPECT_EQ(User().Assets()[ASSET::DIAMOND]->Value(), Diamonds());
}

std::string NameOf(const testing::TestParamInfo<std::tuple<KilledDeed, Moment>>& info) {
    // The inner brackets make a std::string first, since two plain char pointers cannot be added.
    return std::get<0>(info.param).name + ("_" + EnumName(std::get<1>(info.param)));
}

INSTANTIATE_TEST_SUITE_P(Deeds, KilledClient,
                         testing::Combine(testing::ValuesIn(KILLED_DEEDS), testing::ValuesIn(EnumValues<Moment>())),
                         NameOf);

}  // namespace
