/*
 * Follows costumes through their sale: the order in the list, buying, wearing, running out, and
 * payment through a store. The fixture sets five rows whose dates lie around the start of the
 * clock, and gives the player more diamonds than 32 bits hold. Most tests open the panel, click
 * and call Settle before they compare the user's data, and in places the server's account, with
 * what was paid or put on. Purchases for money go to a store put in by the test, which answers
 * within the call.
 */
#include <gmock/gmock.h>

#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "model/units/PC.h"
#include "model/user/Links.h"
#include "model/user/User.h"
#include "platform/manager/VRELManager.h"
#include "screens/heroes/costumes/CostumeInfoPanel.h"
#include "screens/heroes/costumes/CostumeList.h"
#include "tests/support/KnownRows.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/widgets/ZYUIWrapContent.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using testing::ElementsAre;

constexpr int ALWAYS = 100101, NOW = 100102, OVER = 100103, SOON = 100104, FOR_MONEY = 100105;
// 31 days take the clock from 1 January to 1 February 2027, the day on which the sale of SOON
// begins.
constexpr int PRODUCT = 11, MONTH = 31 * 86400;
constexpr int64_t MANY = 5'000'000'000;  // more diamonds than 32 bits hold

// A store that answers at once, with what it is told to.
struct ToldStore : App::Data::StoreLink {
    // recv runs before BuyGoods returns, so a click has its answer without Settle. With "a crash"
    // recv is not called, and the caller has only the exception to go by.
    void BuyGoods(int productId, App::Net::OnNetRecv recv) override {
        asked.push_back(productId);
        if (answer == "a crash") throw GameError(answer);
        recv(answer, reply, nullptr);
    }
    std::vector<int> asked;
    std::string answer, reply;
};

// A hero with costumes of all kinds of sale, on 1 January 2027.
class Costumes : public ServerTest {
protected:
    Costumes() {
        // Doubled braces are Format's way to write one. The \n stays two characters in the raw
        // string and becomes a line break only when the JSON is read.
        const auto row = [](int id, int index, const char* more) {
            return Text::Format(R"({{"CostumeID": {0}, "CostumeGID": {0}, "Character": 1001, "CostumeIndex": {1},
                "Name": "Two\nlines", "PriceType": 2, "CharacterIcon": "hero_01_02", "SaleImg": "hero_01_02_sale", {2}}})",
                                id, index, more);
        };
        const std::string rows =
            "[" + row(ALWAYS, 1, R"("Saleperiod": 1, "Price": 600, "UseperiodType": 1, "UseperiodOpt": "7")") + "," +
            row(NOW, 2, R"("Saleperiod": 2, "Price": 600, "SaleStart": "2026-12-01", "SaleEnd": "2027-01-03")") + "," +
            row(OVER, 3, R"("Saleperiod": 2, "Price": 600, "SaleStart": "2026-12-01", "SaleEnd": "2026-12-31")") + "," +
            row(SOON, 4, R"("Saleperiod": 2, "Price": 600, "SaleStart": "2027-02-01", "SaleEnd": "2027-02-03")") + "," +
            row(FOR_MONEY, 5, R"("Saleperiod": 1, "BillingID": 11)") + "]";
        TestTables::UseWorld({{"Costume", rows}});
        Arrange([](Practice::Player& player) { player.SetBalance(ASSET::DIAMOND, MANY); });
        user.Init(account);
        server.journal.Clear();
    }

    void Open(int costume, Action onBought = nullptr) {
        panels.CloseAllSubPanel();
        panels.ShowPanel(CostumeInfoPanel::Opening{costume, std::move(onBought)});
        Loop::Run(0.6);
    }
    static void Click(const std::string& path) { NodePath(path).Single()->Send("OnClick"); }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }

    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(Costumes, HangInTheOrderOfTheirSalesAndExpiredOnesAreSoldAgain) {
    // What is on sale comes first, by falling CostumeIndex: 5, 2, 1; then what has ended, 3. SOON
    // is left out until its sale begins. A month later it is in with index 4, and NOW has gone to
    // the end behind OVER, 2 after 3.
    EXPECT_THAT(CostumeList::CostumesOf(HERO), ElementsAre(FOR_MONEY, NOW, ALWAYS, OVER));

    Open(ALWAYS);
    EXPECT_EQ(Read("titleLabel"), "Two lines");
    Click("btnBuy");
    // The second click comes before Settle and must not buy again: 600 are gone, not 1200.
    Click("btnBuy");
    Settle();
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), MANY - 600);
    Click("btnEquip");
    Settle();
    EXPECT_EQ(user.FindPC(HERO)->Costume(), ALWAYS);
    EXPECT_EQ(FetchAccount()->characters[HERO]->costume, ALWAYS);

    // Both clocks have to move, the server's and the game's. The costume has a limited time of
    // use, and Costume() falls to 0 by the clock alone, with no Settle in between.
    server.MoveClock(MONTH);
    Global::Utils().SetServerTime(START + MONTH);
    EXPECT_EQ(user.FindPC(HERO)->Costume(), 0);
    EXPECT_THAT(CostumeList::CostumesOf(HERO), ElementsAre(FOR_MONEY, SOON, ALWAYS, OVER, NOW));
    Open(ALWAYS);
    Click("btnBuy");
    Settle();
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), MANY - 1200);

    Open(OVER);
    EXPECT_TRUE(Shows("buttonNoneObj"));
}

TEST_F(Costumes, FortyPassThroughFiveCardsEachWithItsOwnPicture) {
    std::string rows;
    // Even places get picture 02, odd ones 03. A card that is used again five places on must
    // therefore change its picture, and one that keeps the old is found out.
    for (int i = 0; i < 40; ++i)
        rows += Text::Format(R"({0}{{"CostumeID": {1}, "CostumeGID": {1}, "Character": 1001, "CostumeIndex": {2},
            "Name": "No. {2}", "Saleperiod": 1, "SaleImg": "hero_01_{3:00}_sale"}})",
                             i ? "," : "", 5000 + i, i, 2 + i % 2);
    TestTables::UseWorld({{"Costume", "[" + rows + "]"}});
    const auto page = Instantiate("UI/Info/CostumePage", panels.UIRoot())->Get<CostumeList>();
    page->Init(HERO);
    const auto list = NodePath("GOItemGrid").Single()->Get<ZYUIWrapContent>();
    const Ref<ScrollView> view = list->GetUIScrollView();
    std::set<int> seen;
    for (const float end : {-1, 1}) {
        view->Scroll(100 * end);
        // Looked at after each step and not just at the end, to catch a card that is right only
        // once the list stands still. HasFailure stops the loop at the first wrong one instead of
        // reporting it again frame after frame.
        do {
            Loop::Step();
            for (const Ref<Node>& card : list->GetNode()->ChildrenView()) {
                const int place = 39 - list->GetRealindex(card);  // the newest first
                seen.insert(place);
                EXPECT_EQ(card->FindBelow("labelTitle")->Get<Label>()->GetText(), Text::Format("No. {0}", place));
                EXPECT_EQ(card->FindBelow("costumeImage")->Get<Sprite>()->SpriteName(),
                          Text::Format("hero_01_{0:00}_sale", 2 + place % 2));
            }
        } while (view->IsMoving() && !HasFailure());
    }
    EXPECT_EQ(seen.size(), 40u);
    EXPECT_EQ(list->GetNode()->ChildCount(), 5);
}

TEST_F(Costumes, TheCardsTellHowLongASaleGoesOn) {
    const auto page = Instantiate("UI/Info/CostumePage", panels.UIRoot())->Get<CostumeList>();
    // NOW is the second card, and its sale ends 36 hours after START: a day later 12 hours are
    // left, and after two days it drops behind, so that ALWAYS moves up to the second place.
    const auto secondAfter = [&](int seconds) {
        Global::Utils().SetServerTime(START + seconds);
        page->Init(HERO);
        return Read("CostumeItem[2]/useTimeDesc");
    };
    EXPECT_THAT(secondAfter(0), testing::HasSubstr("another 1d 12h"));
    EXPECT_THAT(secondAfter(86400), testing::HasSubstr("another 12h"));
    EXPECT_EQ(secondAfter(2 * 86400), "Always on sale") << "what has ended hangs at the end";
}

TEST_F(Costumes, TheHelperDressesToo) {
    constexpr int HELPERS = 300101;
    // The constructor's five rows hold no costume 300101, so the table is set anew before the
    // account is given it.
    TestTables::UseWorld();
    Arrange([](Practice::Player& player) { player.Grant(REWARD_TYPE::COSTUME, 1, HELPERS); });
    user.Init(account);
    Open(HELPERS);
    for (const auto& [button, worn] : {std::pair("btnEquip", HELPERS), {"btnUnEquip", 0}}) {
        Click(button);
        Settle();
        EXPECT_EQ(user.FindPC(3001)->Costume(), worn);
        EXPECT_EQ(FetchAccount()->helpers[3001]->costume, worn);
    }
}

TEST_F(Costumes, ARefusedPurchaseClosesTheScreenAndTheEventStoreHearsOfAGrantedOne) {
    int told = 0;
    const Action tell = [&] { ++told; };
    Open(ALWAYS, tell);
    // Spoils one request only; the same purchase goes through further down and calls tell once.
    server.mischief.Plan("_costume_buy", Practice::Trick::Refuse("__not_enough_item_count"));
    Click("btnBuy");
    Settle();
    Loop::Run(1);
    EXPECT_FALSE(panels.IsOpen(COSUTME_INFO_PANEL));
    EXPECT_TRUE(panels.IsOpen(POPUP_PANEL));
    EXPECT_EQ(told, 0);

    Open(ALWAYS, tell);
    Click("btnBuy");
    Settle();
    EXPECT_EQ(told, 1);
}

TEST_F(Costumes, WhateverTheStoreAnswersTheGameGoesOn) {
    VRELManager::shared();  // it brings its own store
    // Put in after the manager has been made, or the manager's store would take its place.
    ToldStore& store = App::Data::StoreLink::Use<ToldStore>();
    for (const char* answer : {"__iap_cancel", "__expire_api_time", "a crash"}) {
        Open(FOR_MONEY);
        store.answer = answer;
        Click("btnBuyCash");
        Loop::Run(1);
        EXPECT_FALSE(panels.IsOpen(CONNECTING_PANEL)) << answer;
        EXPECT_FALSE(user.CostumeMap().IsValiate(FOR_MONEY));
    }
    TakeErrors();

    // Paid, and then the line broke: the card asks only to claim it.
    const auto paid = Make<App::Net::IAP>(PRODUCT);
    paid->_s = 2;
    user.IAPHistory().Add(PRODUCT, paid);
    const auto page = Instantiate("UI/Info/CostumePage", panels.UIRoot())->Get<CostumeList>();
    page->Init(HERO);
    EXPECT_TRUE(Shows("CostumeItem[1]/buttonReward"));
    store.answer = "success";
    // _result is JSON inside a JSON string, hence the escaped quotes. Its ttl lies far beyond the
    // clock of the test, so the costume counts as owned once it is claimed.
    store.reply = Text::Format(R"({{"iap": {{"_p": 11, "_s": 3}}, "rewardList": [{{"type": 12, "count": 1, "value": {0},
        "_result": "{{\"idx\": {0}, \"ttl\": 99999999999}}"}}]}})",
                               FOR_MONEY);
    Click("CostumeItem[1]/buttonReward");
    EXPECT_TRUE(user.CostumeMap().IsValiate(FOR_MONEY));
    page->UpdateAsset();
    EXPECT_TRUE(Shows("CostumeItem[1]/costumeOffGroup"));
}

}  // namespace
