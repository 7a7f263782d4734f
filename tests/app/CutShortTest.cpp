// Whatever cuts a first start, a link, a purchase or a claim short, at whatever message: there is one account, with
// everything in it, and one charge for one delivery. Each message of a deed is lost in turn, or its answer, or the game
// is killed at it.
#include "core/enums/AUTH_TYPE.h"
#include "engine/content/Scenes.h"
#include "engine/system/MemoryFiles.h"
#include "model/user/User.h"
#include "net/operations/Session.h"
#include "platform/manager/VRELManager.h"
#include "practice/account/Mailbox.h"
#include "screens/options/AccountLink.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tests/support/ServerTest.h"
#include "tests/support/Taps.h"
#include "ui/helpers/ProductSale.h"
#include "ui/helpers/Sales.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using Global::Data::User;
using Global::UI::Panel;
using Practice::Player;
using Practice::Trick;
using vrel::AuthV4::ProviderType;

constexpr int DIAMONDS = 1;  // a product
constexpr int PACKAGE_MAIL = 17;
constexpr char KEEP[] = "buttonOther";  // "Keep my party"

// A lost request is never carried out, while with a lost answer only the reply is missing.
// KILLED_BEFORE and KILLED_AT add a kill to these two; KILLED_AFTER kills without any loss.
NAMED_ENUM(Cut, REQUEST_LOST, ANSWER_LOST, KILLED_BEFORE, KILLED_AT, KILLED_AFTER);

bool IsShown(const char* path) {
    return !NodePath(path).Shown().empty();
}

// Somebody who plays on a device, and reads and presses what there is.
class Life : public OfflineServerTest {
public:
    explicit Life(int market) : market(market) {
        stepsConnection = false;
        Begin();
    }
    // GoogleTest leaves this pure virtual; it is defined so that a test can make a Life as a plain
    // object, one after another.
    void TestBody() override {}
    using OfflineServerTest::outside, OfflineServerTest::server, OfflineServerTest::StepUntil, EngineTest::TakeErrors;

    // Until the party fights and nobody waits for an answer.
    void PlayOn() {
        const auto isAnswered = [] {
            return ApiTrans::Inst().IsIdle() && !Panel().IsOpen(CONNECTING_PANEL) &&
                   !Panel().IsOpen(SMALL_CONNECTING_PANEL);
        };
        // At most 400 rounds of 0.4 seconds, with one press or restart in each, so that every
        // screen has time to change before it is looked at again.
        for (int rounds = 0; rounds < 400; ++rounds) {
            Loop::Run(0.4);
            if (Loop::IsQuitting())
                Restart();
            else if (IsShown(KEEP))
                Click(KEEP);
            else if (IsShown("GOAlertBtn"))
                Click("GOAlertBtn");
            else if (IsShown("goStart"))
                Click("goStart");
            else if (Panel().IsStageScene() && User().IsLoaded() && isAnswered())
                return;
        }
        ADD_FAILURE() << "there is no way on";
    }
    void Restart() {
        RestartClient();
        Begin();
    }
    // Starts again on a copy of the files as they stand now, whereas TakeNewDevice starts on empty
    // ones.
    void Kill() {
        Files::Use<MemoryFiles>(dynamic_cast<const MemoryFiles&>(Files::Inst()));
        Restart();
    }
    void TakeNewDevice() {
        Files::Use<MemoryFiles>();
        Restart();
        PlayOn();
    }
    // Drops the planned faults that have not been used up, so that what follows runs undisturbed.
    void Behave() {
        server.mischief.Clear();
        outside.ClearPlans();
    }

    // The messages that have gone out, to the server and to the publisher.
    std::map<std::string, int> Sent() const {
        std::map<std::string, int> sent;
        // Heartbeats belong to no deed and would blur the count. The counts are totals, so callers
        // compare them with an earlier call.
        for (const auto& entry : server.journal.entries)
            if (entry.api != App::Net::HeartBeat::Req::Api) ++sent[entry.api];
        for (const auto& topic : Practice::Topic::All())
            if (const size_t count = outside.CallsOf(topic.name).size(); count > 0 && !topic.name.starts_with("Ads."))
                sent[topic.name] = static_cast<int>(count);
        return sent;
    }

    int64_t Uid() {
        return Ask([](Player& player) { return player.Id(); });
    }
    int Delivered() {
        return Ask([](Player& player) {
            const auto& mails = player.notes.Page<Practice::Mailbox>().mails;
            return std::ranges::count(mails, PACKAGE_MAIL, &App::Net::InBox::category);
        });
    }
    int64_t Diamonds() {
        return Ask([](Player& player) { return player.Balance(ASSET::DIAMOND).IntValue(); });
    }

    template <class Question>
    int64_t Ask(Question question) {
        int64_t answer = 0;
        server.Edit([&](Player& player) { answer = question(player); });
        return answer;
    }

private:
    void Begin() {
        // Set at each start, before the first scene loads.
        Global::Settings().market = market;
        Scenes::Load("Logo");
    }
    const int market;
};

// The test runs prepare undisturbed, cuts act short, and calls goOn once the faults are cleared.
struct CutDeed {
    const char* name;
    void (*prepare)(Life&);
    void (*act)(Life&);
    void (*goOn)(Life&);  // what the player does when it was cut short
    // Stands for the deliveries as well: the test expects as many package mails as charges.
    int charges = 0;
    int market = 1;

    // GoogleTest finds this by its argument type and prints the name instead of raw bytes.
    friend void PrintTo(const CutDeed& deed, std::ostream* out) { *out << deed.name; }
};

void Nothing(Life&) {}

void BeEmber(Life& life) {
    // Gives the account something that could be lost, before PlayOn waits for the client to have
    // it loaded.
    life.server.Edit([](Player& player) {
        player.account->maxLv = 100;
        player.account->stage = 2;
        player.account->partyLv = 12;
        player.SetBalance(ASSET::DIAMOND, 250);
    });
    life.PlayOn();
}

template <ProviderType provider>
void Link(Life&) {
    LinkAccount(provider, {});
    // Leaves time for the confirm panel to appear.
    Loop::Run(0.6);
    Click("ConfirmPanel/buttonYes");
}

void MeetThistle(Life& life) {
    BeEmber(life);
    // The Facebook link already belongs to a second account when the deed comes to link Facebook.
    life.server.accounts->Create().links.push_back({+AUTH_TYPE::FACEBOOK, "facebook-20000000001"});
}

// The publisher changes over to him by itself.
void BeTakenForBramble(Life& life) {
    BeEmber(life);
    life.server.accounts->Create().links.push_back({+AUTH_TYPE::GUEST, "20000000002"});
    // Planned for the next sign-in, hence the restart. The deed starts where the player is asked
    // which party to keep.
    life.outside.Plan("AuthV4Helper.signIn", "changed");
    life.Restart();
    Life::StepUntil([] { return IsShown(KEEP); });
}

void LoseTheDevice(Life& life) {
    BeEmber(life);
    // The account stays on the server while the device knows nothing of it. It stops at the alert,
    // because pressing that is the deed itself.
    Files::Use<MemoryFiles>();
    life.Restart();
    Life::StepUntil([] { return IsShown("GOAlertBtn"); });
}

void SayYes(Life&) {
    Click("GOAlertBtn");
}

void KeepTheParty(Life&) {
    Click(KEEP);
}

void Buy(Life&) {
    ProductSale::Buy(DIAMONDS);
}

void BuyUntilItIsThere(Life& life) {
    for (int tries = 0; life.Delivered() == 0 && tries < 12; ++tries) {
        // The client must hold the product for paid exactly when the publisher has charged for it,
        // or the next Buy could charge twice.
        EXPECT_EQ(Util::IsPaid(Table::Reader().Billing[DIAMONDS]), life.outside.Charges() > 0);
        Buy(life);
        life.PlayOn();
    }
}

void BuyUnheard(Life& life) {
    life.outside.Plan("OneStore.requestPayment", "slow");  // the server hears of it a minute later
    Buy(life);
}

void PayOnly(Life& life) {
    BeEmber(life);
    // With both steps after the payment ignored, there is a charge and no delivery. The deed that
    // follows has to claim it without a second charge.
    life.server.mischief.Plan("_iap_verify_receipt", Trick::IGNORE, Practice::Mischief::ALWAYS);
    life.server.mischief.Plan("_iap_end_process", Trick::IGNORE, Practice::Mischief::ALWAYS);
    Buy(life);
    Life::StepUntil([&] { return life.outside.Charges() > 0; });
    Loop::Run(1);
    // Killed while the server still ignores the messages; were the plans cleared first, this
    // client could still finish the purchase by itself.
    life.Kill();
    life.Behave();
    life.PlayOn();
}

// The numbers at the end are the charges and the market. Deeds without them expect no charge and
// no delivery, in market 1.
const CutDeed CUT_DEEDS[] = {
    {"FirstStart", Nothing, Nothing, Nothing},
    {"Link", BeEmber, Link<ProviderType::VREL>, Nothing},
    {"LinkGoogle", BeEmber, Link<ProviderType::GOOGLE>, Nothing},
    {"Unlink", MeetThistle, Link<ProviderType::FACEBOOK>, Nothing},
    {"FindTheAccount", LoseTheDevice, SayYes, Nothing},
    {"KeepTheParty", BeTakenForBramble, KeepTheParty, Nothing},
    {"Buy", BeEmber, Buy, BuyUntilItIsThere, 1},
    {"Claim", PayOnly, Buy, BuyUntilItIsThere, 1},
    {"BuyInTheSecondStore", BeEmber, Buy, BuyUntilItIsThere, 1, 3},
    {"BuyFromASlowStore", BeEmber, BuyUnheard, BuyUntilItIsThere, 1, 3},
    {"ClaimInTheSecondStore", PayOnly, Buy, BuyUntilItIsThere, 1, 3},
};

// One that the deed sends to the server or to the publisher: so many of that name go before it.
struct Message {
    std::string name;
    int before;

    // Names of server calls begin with an underscore, as in _iap_verify_receipt; those of the
    // publisher do not, as in OneStore.requestPayment.
    bool IsToServer() const { return name.starts_with('_'); }
};

// Plays the deed once without faults and takes the difference in the counts. A name sent 3 times
// before the deed and 5 times after it gives two messages, with 0 and 1 before them.
std::vector<Message> MessagesOf(const CutDeed& deed) {
    Life life(deed.market);
    deed.prepare(life);
    auto before = life.Sent();
    deed.act(life);
    Loop::Run(6);
    std::vector<Message> messages;
    for (const auto& [name, count] : life.Sent())
        for (int i = 0; i < count - before[name]; ++i) messages.push_back({name, i});
    return messages;
}

void Lose(Life& life, const Message& message, bool isDone) {
    // Several sends in a row are lost, so that up to three repeats of the message fare no better.
    constexpr int SENDS = 4;
    if (message.IsToServer()) {
        // Lets the earlier messages of this name through, so that the fault meets the intended
        // one.
        if (message.before > 0) life.server.mischief.Plan(message.name, Trick::NONE, message.before);
        return life.server.mischief.Plan(message.name, isDone ? Trick::DROP : Trick::IGNORE, SENDS);
    }
    // The same for the publisher: the first outcome of a topic serves as the usual one for the
    // calls before.
    const std::string usual = Practice::Topic::Named(message.name).outcomes.front().name;
    if (message.before > 0) life.outside.Plan(message.name, usual, message.before);
    life.outside.Plan(message.name, isDone ? "unheard" : "silent");
}

class CutShort : public testing::TestWithParam<std::tuple<CutDeed, Cut>> {};

TEST_P(CutShort, LeavesOneAccountWithEverythingInItAndOneChargeForOneDelivery) {
    const auto& [deed, cut] = GetParam();
    for (const Message& message : MessagesOf(deed)) {
        SCOPED_TRACE(Text::Format("{0}, after {1} others", message.name, message.before));
        Life life(deed.market);
        deed.prepare(life);
        // If prepare sent 3 of this name and one more goes before the message, this is 4, and the
        // wait below ends with the fifth.
        const int sent = life.Sent()[message.name] + message.before;
        if (cut != Cut::KILLED_AFTER) Lose(life, message, cut == Cut::ANSWER_LOST || cut == Cut::KILLED_AT);
        deed.act(life);
        if (cut != Cut::REQUEST_LOST && cut != Cut::ANSWER_LOST) {
            ASSERT_TRUE(Life::StepUntil([&] { return life.Sent()[message.name] > sent; }));
            // Where nothing is lost an answer may arrive soon, so the kill comes almost at once.
            Loop::Run(cut == Cut::KILLED_AFTER ? 0.02 : 0.3);
            life.Kill();
        }
        // Played first with the faults still in place, then without them. TakeErrors drops what
        // they caused, and the last restart shows that the result lasts.
        life.PlayOn();
        life.Behave();
        life.TakeErrors();
        deed.goOn(life);
        life.Restart();
        life.PlayOn();

        const int64_t uid = life.Uid(), diamonds = life.Diamonds();
        EXPECT_EQ(uid, 1);
        // A further account may remain only if some sign-in leads to it.
        for (const int64_t other : {2, 3}) {
            const auto* file = life.server.accounts->Find(other);
            EXPECT_TRUE(!file || !file->links.empty()) << "an empty account stays";
        }
        EXPECT_EQ(life.outside.Charges(), deed.charges);
        EXPECT_EQ(life.Delivered(), deed.charges);
        for (const auto& identity : life.outside.saved.player.identities) {
            const int type = VRELManager::AuthTypeOf(static_cast<ProviderType>(identity.providerType));
            const auto* found = life.server.accounts->FindByLink(type, identity.providerUserId);
            // A sign-in without an account counts as 0 and fails as well.
            EXPECT_EQ(found ? found->uid : 0, uid) << "a sign-in leads elsewhere";
        }
        // With empty files only the sign-in can lead back, and it must find the same account and
        // diamonds.
        life.TakeNewDevice();
        EXPECT_EQ(life.Uid(), uid);
        EXPECT_EQ(life.Diamonds(), diamonds);
    }
}

INSTANTIATE_TEST_SUITE_P(Deeds, CutShort,
                         testing::Combine(testing::ValuesIn(CUT_DEEDS), testing::ValuesIn(EnumValues<Cut>())),
                         [](const auto& info) {
                             // GoogleTest allows only letters, digits and underscores here, which
                             // gives names like Buy_KILLED_AT.
                             return std::get<0>(info.param).name + ("_" + EnumName(std::get<1>(info.param)));
                         });

}  // namespace
